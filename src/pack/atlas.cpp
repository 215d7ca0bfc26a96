/*
 * Packs drawings into PNG pictures and records where each one lies, with its size, pivot and
 * marks. WriteAtlases has Places describe the frames first, then sorts the drawings by height,
 * lays them out in rows and fills in atlas, x and y through pointers into out.places. The order of
 * out.places stays that of the sprites, whatever the sorting does.
 */
#include "pack/atlas.h"

#include <algorithm>
#include <stdexcept>
#include <unordered_map>

#include "pack/files.h"
#include "pack/picture.h"

using engine::SpritePlace;
using engine::Vec2;

namespace {

constexpr int side = 2048;  // as much as old phones take

SpritePlace Describe(const std::string& name, std::size_t frame, const art::Art& a) {
    SpritePlace s;
    s.name = frame ? name + '.' + std::to_string(frame) : name;
    s.w = std::uint16_t(a.w);
    s.h = std::uint16_t(a.h);
    const auto [px, py] = a.marks.at("pivot");
    // Rows are counted from the top in a drawing and from the bottom here: row 8 of 11 becomes 3.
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
    // Filled before the pointers into it are taken and not resized afterwards, or they would
    // dangle.
    out.places = Places(sprites);
    struct Drawing {
        const art::Art* art;
        SpritePlace* place;
        std::string letters;
    };
    std::vector<Drawing> drawings;
    for (const auto& [who, frames] : sprites)
        for (const auto& art : frames) {
            // places[drawings.size()] is worked out before the new element is in, so it is the
            // matching place. The width leads the letters, as 2 by 3 and 3 by 2 could otherwise
            // read alike.
            Drawing& d = drawings.emplace_back(Drawing{&art, &out.places[drawings.size()], std::to_string(art.w) + ':'});
            for (int i = 0; i < art.w * art.h; ++i) d.letters += art.at(i % art.w, i / art.w);
        }
    std::stable_sort(drawings.begin(), drawings.end(), [](const auto& a, const auto& b) { return a.art->h > b.art->h; });

    // Rows of falling height, with a clear pixel around each, so that none takes colour from the next. Equal drawings lie there once.
    std::vector<Picture> pictures;
    std::unordered_map<std::string, const SpritePlace*> known;
    // Starting at the far corner makes the first drawing open the first picture.
    int x = side, y = side, row = 0, bottom = 0;
    const auto finish = [&] {
        if (pictures.empty()) return;
        pictures.back().Cut(bottom);
        const std::string file = name + '-' + std::to_string(pictures.size() - 1) + ".png";
        WriteFile(folder + '/' + file, pictures.back().Png());
        out.files.push_back({file, side, bottom});
    };
    for (auto& [art, place, letters] : drawings) {
        // One clear pixel on both sides leaves 2046 at most.
        if (art->w + 2 > side || art->h + 2 > side) throw std::runtime_error("The drawing " + place->name + " is too large.");
        // An equal drawing takes the spot of the first, which is set by then; its own name, pivot
        // and marks stay.
        const auto [same, fresh] = known.emplace(letters, place);
        if (!fresh) {
            place->atlas = same->second->atlas, place->x = same->second->x, place->y = same->second->y;
            continue;
        }
        // Heights fall, so the first drawing of a row is its tallest and sets the height of the
        // row.
        if (x + art->w + 1 > side) x = 1, y += row, row = art->h + 1;
        if (y + art->h + 1 > side) {
            finish();
            pictures.emplace_back(side, side);
            x = 1, y = 1, row = art->h + 1;
        }
        place->atlas = std::uint16_t(pictures.size() - 1), place->x = std::uint16_t(x), place->y = std::uint16_t(y);
        pictures.back().Draw(*art, x, y);
        x += art->w + 1;
        bottom = y + row;
    }
    // The last picture is still unwritten here; with no drawings at all, finish does nothing.
    finish();
    return out;
}
