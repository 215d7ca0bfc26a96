// Watches a boss fight: how long nothing threatens the hero, and how much rock the screen shows beside the hall.
#pragma once

#include "game/game.h"

class RGRoomX;

class BossWatch {
public:
    double seconds = 0;  // of the fight
    double idle = 0;     // of them, with nothing on its way and nothing that is being prepared
    double pause = 0;    // the longest such stretch
    int long_pauses = 0;
    double rock = 0;  // seconds times the share of the screen

    void NewFight() { since = 0; }               // the figures go on
    void Frame(const RGRoomX& hall, Vec2 hero);  // while it is on

private:
    double since = 0;  // seconds that the present stretch has lasted
};
