// A level of a boss rush: where the heroes arrive, a room to rest or buy in, and a boss that they haven't met in this run.
#pragma once

#include "game/dungeon/room_variants.h"

class MapManagerBR : public MapManagerPattern {
public:
    Template boss_room_obj;  // any: the boss's room goes to its cell; none: it stays where its template has it

    void WhenStarted() override;
    void CreateMap() override;

private:
    Template DrawBossRoom();
};
