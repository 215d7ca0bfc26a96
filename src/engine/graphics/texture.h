// Pictures for the graphics card. They get there when something is first painted with them; before that they may not even be decoded,
// so that a game without a screen never touches a card.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct Texture {
    using Pixels = std::vector<std::uint8_t>;  // four bytes a pixel (red, green, blue, alpha), from the upper left corner

    int width, height;

    Texture(int width, int height) : width(width), height(height) {}
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    void Write(int x, int y, int w, int h, const void* rgba);  // a part of it anew: letters that join others
    Pixels Read() const;                                       // what is on it now

    // For the engine's own drawing.
    unsigned Name() const;    // on the card
    unsigned Canvas() const;  // to draw on it
    std::function<Pixels()> source;
    bool target = false;

private:
    void Forget() const;
    mutable Pixels pixels;
    mutable int changed_from = 0, changed_to = 0;  // rows
    mutable unsigned name = 0, canvas = 0, stencil = 0;
    mutable int card = 0;
};

std::shared_ptr<Texture> MakeTexture(int width, int height, const void* rgba = nullptr);             // copies the pixels
std::shared_ptr<Texture> MakeTexture(int width, int height, std::function<Texture::Pixels()> make);  // asked when they are needed
std::shared_ptr<Texture> LoadTexture(const std::string& png);  // none, with a line in the log, if there is no such picture
std::shared_ptr<Texture> MakeTarget(int width, int height);    // for cameras to draw on
bool SaveTexture(const Texture& texture, const std::string& png);
bool SavePicture(const Texture::Pixels& pixels, int width, int height, const std::string& png);

}  // namespace engine
