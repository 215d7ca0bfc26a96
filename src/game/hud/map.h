// The little map in the corner: what has been seen of the level.
#pragma once

#include <array>

#include "game/game.h"

class RGRoomX;

class UIMap : public Behaviour {
public:
    Ref<Animator> anim;
    Ref<Object> map_manager;                            // its children are the rooms, "room2_2"
    std::array<std::array<int, 5>, 5> room_relation{};  // [x][y]: 0 nothing, else the place in the level's chain
    Sprite boss_logo, special_logo, chest_logo, home_logo, cage_logo;
    Colour color_0;  // where the hero is, and the boss
    Colour color_1;  // rooms that were entered, and the ways between them
    Colour color_2;  // rooms that are known of
    Ref<Text> text_level;

    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;

    void AddDelegate();
    void RemoveDelegate();
    void OnGameStateChange(int state);
    void ShowMap();
    void HideMap();
    void SetMiniIcon(int x, int y);
    void UpdateMap();

private:
    Ref<RGRoomX> Room(int x, int y) const;
    Ref<Object> Cell(int x, int y) const;
    void Redraw();
    void Reveal(int x, int y);
};
