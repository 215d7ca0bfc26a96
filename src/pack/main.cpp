#include <cstdlib>
#include <iostream>

#include "pack/packer.h"

int main(int count, char** words) try {
    if (count != 3) {
        std::cerr << "duskward-pack CONTENT OUT   turns what authors wrote into what the game loads\n";
        return 2;
    }
    const PackResult result = Pack(words[1], words[2]);
    for (const std::string& mistake : result.mistakes) std::cerr << mistake << '\n';
    if (!result.mistakes.empty()) std::cerr << result.mistakes.size() << " mistakes in the content; the rest is packed\n";
    std::cerr.flush();
    std::_Exit(result.mistakes.empty() ? 0 : 1);  // thousands of templates needn't be taken apart
} catch (const std::exception& e) {
    std::cerr << "duskward-pack: " << e.what() << '\n';
    return 1;
}
