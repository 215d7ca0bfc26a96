// The game without a window, with its real content: how most tests of its rooms begin.
#pragma once

#include "game/data/saves/battle_data.h"
#include "game/game.h"

// Once for all tests of a program, unless one wants it anew. True when it has just begun.
inline bool OpenGame(bool anew = false) {
    if (!anew && Application::Given().shipped == Application::PackedFolder()) return false;
    Options options;
    options.headless = true;
    options.seed = 7;
    Application::Start(options);
    Content::LoadNow("common");
    return true;
}

// Nothing but a new run.
inline void OpenEmptyWorld() {
    OpenGame();
    World::Clear();
    Time::SetScale(1);
    BattleData::SetData(std::make_shared<BattleData>());
}
