// Whatever the code asks for by name has been packed.
#pragma once

#include <set>
#include <string>
#include <vector>

class Mistakes;

struct PackedNames {
    std::set<std::string> things;  // templates and documents
    std::set<std::string> terms;   // in small letters
    std::set<std::string> sounds, pictures;
};

// Reads the .h and .cpp files of these folders. Of a name that code puts together only the beginning is known: something must begin so.
void CheckAskedNames(const std::vector<std::string>& code, const PackedNames& packed, Mistakes& mistakes);
