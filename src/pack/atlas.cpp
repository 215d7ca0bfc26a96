#include "pack/atlas.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <stdexcept>
#include <unordered_map>

#include "pack/files.h"

using engine::SpritePlace;
using engine::Vec2;

namespace {

constexpr int side = 2048;  // as much as old phones take

// Colours are numbers in the order of the palette; 0 is clear. Such a file is small, and quick to open.
const std::array<std::uint8_t, 256>& Numbers() {
    static const auto numbers = [] {
        std::array<std::uint8_t, 256> all{};
        for (std::size_t i = 0; i < art::palette().size(); ++i) all[std::uint8_t(art::palette()[i].first)] = std::uint8_t(i + 1);
        return all;
    }();
    return numbers;
}

std::string Png(const std::vector<std::uint8_t>& pixels, int w, int h) {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(w);
    png.height = png_uint_32(h);
    png.format = PNG_FORMAT_RGBA_COLORMAP;
    std::vector<std::uint8_t> colours(4);
    for (const auto& [letter, c] : art::palette()) colours.insert(colours.end(), {c.r, c.g, c.b, c.a});
    png.colormap_entries = png_uint_32(colours.size() / 4);
    png_alloc_size_t size = 0;
    std::string bytes;
    if (png_image_write_to_memory(&png, nullptr, &size, 0, pixels.data(), 0, colours.data())) {
        bytes.resize(size);
        if (png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels.data(), 0, colours.data())) return bytes.substr(0, size);
    }
    throw std::runtime_error(std::string("The atlas can't be written: ") + png.message);
}

SpritePlace Describe(const std::string& name, std::size_t frame, const art::Art& a) {
    SpritePlace s;
    s.name = frame ? name + '.' + std::to_string(frame) : name;
    s.w = std::uint16_t(a.w);
    s.h = std::uint16_t(a.h);
    const auto [px, py] = a.marks.at("pivot");
    s.pivot = {float(px), float(a.h - py)};
    for (const auto& [mark, at] : a.marks) {
        if (mark == "stretch")
            s.border_low.x = float(at.first), s.border_high.y = float(at.second);
        else if (mark == "stretch_end")
            s.border_high.x = float(a.w - at.first), s.border_low.y = float(a.h - at.second);
        else if (mark != "pivot")
            s.marks.emplace_back(mark, Vec2{float(at.first - px), float(py - at.second)} / engine::pixels_per_unit);
    }
    return s;
}

}  // namespace

std::vector<SpritePlace> Places(const art::Sprites& sprites) {
    std::vector<SpritePlace> all;
    for (const auto& [name, frames] : sprites)
        for (std::size_t i = 0; i < frames.size(); ++i) all.push_back(Describe(name, i, frames[i]));
    return all;
}

Atlases WriteAtlases(const art::Sprites& sprites, const std::string& folder, const std::string& name) {
    Atlases out;
    out.places = Places(sprites);
    struct Drawing {
        const art::Art* art;
        SpritePlace* place;
        std::string pixels;
    };
    std::vector<Drawing> drawings;
    for (const auto& [who, frames] : sprites)
        for (const auto& art : frames) {
            Drawing& d = drawings.emplace_back(Drawing{&art, &out.places[drawings.size()], std::string(std::size_t(art.w) * art.h, 0)});
            for (int y = 0, i = 0; y < art.h; ++y)
                for (int x = 0; x < art.w; ++x, ++i) d.pixels[i] = char(Numbers()[std::uint8_t(art.at(x, y))]);
        }
    std::stable_sort(drawings.begin(), drawings.end(), [](const auto& a, const auto& b) { return a.art->h > b.art->h; });

    // Rows of falling height, with a clear pixel around each, so that none takes colour from the next. Equal drawings lie there once.
    std::vector<std::vector<std::uint8_t>> pictures;
    std::unordered_map<std::string, const SpritePlace*> known;
    int x = side, y = side, row = 0, bottom = 0;
    const auto finish = [&] {
        if (pictures.empty()) return;
        pictures.back().resize(std::size_t(bottom) * side);
        const std::string file = name + '-' + std::to_string(pictures.size() - 1) + ".png";
        WriteFile(folder + '/' + file, Png(pictures.back(), side, bottom));
        out.files.push_back({file, side, bottom});
    };
    for (auto& [art, place, pixels] : drawings) {
        if (art->w + 2 > side || art->h + 2 > side) throw std::runtime_error("The drawing " + place->name + " is too large.");
        const auto [same, fresh] = known.emplace(std::to_string(art->w) + ':' + pixels, place);
        if (!fresh) {
            place->atlas = same->second->atlas, place->x = same->second->x, place->y = same->second->y;
            continue;
        }
        if (x + art->w + 1 > side) x = 1, y += row, row = art->h + 1;
        if (y + art->h + 1 > side) {
            finish();
            pictures.emplace_back(std::size_t(side) * side);
            x = 1, y = 1, row = art->h + 1;
        }
        place->atlas = std::uint16_t(pictures.size() - 1), place->x = std::uint16_t(x), place->y = std::uint16_t(y);
        for (int j = 0; j < art->h; ++j)
            std::copy_n(pixels.begin() + std::ptrdiff_t(j) * art->w, art->w, pictures.back().begin() + std::ptrdiff_t(y + j) * side + x);
        x += art->w + 1;
        bottom = y + row;
    }
    finish();
    return out;
}
