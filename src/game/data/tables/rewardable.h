#pragma once

#include "game/game.h"

// Something that can be given to the player, and shown while it is.
class IRewardable {
public:
    virtual ~IRewardable() = default;
    virtual void GetReward(bool showUi) = 0;
    virtual int GetCount() const { return -1; }  // -1: not counted
    virtual std::string GetName() const = 0;
    virtual Sprite GetSprite() const = 0;
    virtual Sprite GetFlag() const { return {}; }  // a small badge
};
