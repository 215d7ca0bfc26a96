// A sheet of drawings, in the palette's colours.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pack/art/kit/kit.h"

class Picture {
public:
    Picture(int w, int h, char colour = '.');
    void Draw(const art::Art& art, int x, int y, int zoom = 1);
    void Cut(int height);
    std::string Png() const;

private:
    int w, h;
    std::vector<std::uint8_t> pixels;  // numbers in the order of the palette, from 1; 0 is clear: such files are small, and quick to open
};

// What is called so, enlarged, on the colour of the floor: "moth" shows moth_idle, moth_run and so on.
Picture Sheet(const std::vector<std::string>& names);
