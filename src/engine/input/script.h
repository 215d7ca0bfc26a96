// Touches and keys written down with their moments, so that a test or a measurement plays like a person.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "engine/input/controls.h"

namespace engine {

class InputScript {
public:
    // `wrong` tells what can't be read, and where; nothing is played then.
    bool Load(const std::string& file, std::string& wrong);
    void Play();  // hands on what is due

private:
    struct Line {
        double at;  // seconds since the script was loaded
        InputChange change;
    };
    std::vector<Line> lines;
    std::size_t next = 0;
    double began = 0;
};

}  // namespace engine
