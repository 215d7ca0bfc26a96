/*
 * Turns drawings made of letters into a PNG with a colour table. Sheet picks the sprites asked
 * for, lays them out in rows, then makes a Picture of the height that came out and draws them into
 * it. Letters become palette numbers as they are drawn, and Png writes those numbers beside the
 * colours they stand for.
 */
#include "pack/picture.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <stdexcept>

static std::uint8_t Number(char letter) {
    static const auto numbers = [] {
        std::array<std::uint8_t, 256> all{};
        // A letter that the palette lacks keeps 0 and so comes out clear.
        for (std::size_t i = 0; i < art::palette().size(); ++i) all[std::uint8_t(art::palette()[i].first)] = std::uint8_t(i + 1);
        return all;
    }();
    return numbers[std::uint8_t(letter)];
}

Picture::Picture(int w, int h, char colour) : w(w), h(h), pixels(std::size_t(w) * h, Number(colour)) {}

void Picture::Draw(const art::Art& art, int x, int y, int zoom) {
    for (int j = 0; j < art.h * zoom; ++j)
        for (int i = 0; i < art.w * zoom; ++i)
            if (const char c = art.at(i / zoom, j / zoom); c != '.') pixels.at(std::size_t(y + j) * w + x + i) = Number(c);
}

void Picture::Cut(int height) { pixels.resize(std::size_t(h = height) * w); }

std::string Picture::Png() const {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(w);
    png.height = png_uint_32(h);
    png.format = PNG_FORMAT_RGBA_COLORMAP;
    // These four zero bytes are entry 0, the clear colour, so that the palette's first colour
    // lands on entry 1, as Number counts.
    std::vector<std::uint8_t> colours(4);
    for (const auto& [letter, c] : art::palette()) colours.insert(colours.end(), {c.r, c.g, c.b, c.a});
    png.colormap_entries = png_uint_32(colours.size() / 4);
    png_alloc_size_t size = 0;
    std::string bytes;
    // The first call has no memory to write to and only finds the size; the second one writes.
    if (png_image_write_to_memory(&png, nullptr, &size, 0, pixels.data(), 0, colours.data())) {
        bytes.resize(size);
        if (png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels.data(), 0, colours.data())) return bytes.substr(0, size);
    }
    throw std::runtime_error(std::string("The picture can't be written: ") + png.message);
}

Picture Sheet(const std::vector<std::string>& names) {
    constexpr int zoom = 4, width = 320, gap = 4;
    struct Placed {
        const art::Art* art;
        int x, y;
    };
    std::vector<Placed> placed;
    int x = gap, y = gap;
    std::size_t row = 0;
    // Tops are known only when a row is full, because its drawings share a lower edge. With y = 4
    // and heights 10 and 16, the tops are 10 and 4, and the next row begins at 24.
    const auto end_row = [&] {
        int height = 0;
        for (std::size_t i = row; i < placed.size(); ++i) height = std::max(height, placed[i].art->h);
        for (; row < placed.size(); ++row) placed[row].y = y + height - placed[row].art->h;
        x = gap, y += height + gap;
    };
    for (const auto& wanted : names)
        for (const auto& [name, frames] : art::all_sprites()) {
            // The underscores make whole words match: "moth" finds moth and moth_idle, but not
            // mother_idle.
            if (!(name + "_").starts_with(wanted + "_")) continue;
            for (const auto& art : frames) {
                // The first drawing of a row stays there even if it is too wide, or an empty row
                // would be ended.
                if (x > gap && x + art.w > width) end_row();
                placed.push_back({&art, x, 0});
                x += art.w + 2;
            }
            x += gap;
        }
    if (placed.empty()) throw std::runtime_error("No picture is called so.");
    end_row();
    Picture sheet(std::max(width, 320) * zoom, y * zoom, '3');
    for (const auto& p : placed) sheet.Draw(*p.art, p.x * zoom, p.y * zoom, zoom);
    return sheet;
}
