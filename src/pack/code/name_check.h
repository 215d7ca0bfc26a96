// Whatever the code asks for by name has been packed.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "pack/code/asked_names.h"

class Mistakes;

struct PackedNames {
    std::set<std::string> things;  // templates and documents
    std::set<std::string> terms;   // in small letters
    std::set<std::string> sounds, pictures;
};

std::vector<Source> ReadSources(const std::vector<std::string>& folders);  // their .h and .cpp files

// Of a name that code puts together only the beginning is known: something must begin so.
void CheckAskedNames(const std::vector<Source>& code, const PackedNames& packed, Mistakes& mistakes);
