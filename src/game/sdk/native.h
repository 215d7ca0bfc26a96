// What the device itself offers: passing a picture on, and asking for a word in the shop.
#pragma once

#include "game/game.h"

struct NativeShare {
    static void Init() {}
    static void ShareTexture(const std::shared_ptr<Texture>& picture);  // also tells where the picture lies
};

struct NativeReviewRequest {
    static void RequestReview() {}  // this build asks nobody
};
