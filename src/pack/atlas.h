// Puts all drawings on as few pictures as possible.
#pragma once

#include <string>
#include <vector>

#include "engine/content/bundle.h"
#include "pack/art/kit/kit.h"

struct Atlases {
    std::vector<engine::BundleFile::Atlas> files;
    std::vector<engine::SpritePlace> places;
};

// Writes NAME-0.png and so on into the folder; files that wouldn't change stay as they are.
Atlases WriteAtlases(const art::Sprites& sprites, const std::string& folder, const std::string& name);

// What the drawings say about themselves, without any atlas.
std::vector<engine::SpritePlace> Places(const art::Sprites& sprites);
