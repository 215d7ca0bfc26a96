/*
 * The command line of the packer. It shows pictures, tells about sounds or packs a content folder,
 * whichever the first word asks for. The exit code is 0 if all went well, 1 after mistakes or an
 * error, and 2 if the words make no sense.
 */
#include <cstdlib>
#include <iostream>

#include "engine/core/log.h"
#include "pack/files.h"
#include "pack/packer.h"
#include "pack/picture.h"
#include "pack/sounds.h"

int main(int count, char** words) try {
    const std::vector<std::string> args(words + 1, words + count);
    // The first word is the option and the last the file to write; with "--sheet a b x.png" the
    // names are a and b.
    if (args.size() > 2 && args[0] == "--sheet") {
        WriteFile(args.back(), Sheet({args.begin() + 1, args.end() - 1}).Png());
        return 0;
    }
    if (args.size() == 3 && args[0] == "--hear") {
        std::cout << Hear(args[1], args[2]);
        return 0;
    }
    // An option with the wrong number of words, or an unknown one, also ends here.
    if (args.size() < 2 || args[0].starts_with("--")) {
        std::cerr << "duskward-pack CONTENT OUT [CODE...]    turns what authors wrote into what the game loads,\n"
                     "                                       and looks for the names that the sources in CODE ask for\n"
                     "duskward-pack --sheet NAMES... PNG     shows the pictures whose names begin so, enlarged\n"
                     "duskward-pack --hear CONTENT NAME      tells about the sounds and tunes whose names begin so\n";
        return 2;
    }
    const PackResult result = Pack(args[0], args[1], {args.begin() + 2, args.end()});
    for (const std::string& mistake : result.mistakes) std::cerr << mistake << '\n';
    if (!result.mistakes.empty())
        std::cerr << result.mistakes.size() << (result.mistakes.size() == 1 ? " mistake" : " mistakes")
                  << " in the content; the rest is packed\n";
    // _Exit flushes no streams and runs no destructors, so the messages must be out before it.
    std::cerr.flush();
    const bool good = result.mistakes.empty() && engine::ErrorsLogged() == 0;  // two classes of one name, say
    std::_Exit(good ? 0 : 1);                                                  // thousands of templates needn't be taken apart
} catch (const std::exception& e) {
    std::cerr << "duskward-pack: " << e.what() << '\n';
    return 1;
}
