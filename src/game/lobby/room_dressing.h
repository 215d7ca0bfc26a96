// What dresses the hero room: holiday sets, the dark around a choice, and furniture that changes with its owner.
#pragma once

#include "game/foundation/lists/item_kinds.h"
#include "game/game.h"

class ItemRoomDecorate;
class RGWeapon;

// Replaces the room's furniture by a set for the season.
class RoomDecorator : public Behaviour {
public:
    void SetDecorate(int decorate);  // emRoomDecorate
    void DoDecorate();
    int GetDefaultDecorate() { return int(emRoomDecorate::Common); }
};
struct RoomDecorateInfo {
    std::string room_decorate_name;
};

// Reacts to a piece of furniture that was put up or taken away.
class RoomDecorateEffect : public Behaviour {
public:
    virtual void OnDecorated(Ref<ItemRoomDecorate>) { Log(TypeName() + ".OnDecorated Not Impl"); }
    virtual void OnUnDecorated(Ref<ItemRoomDecorate>) { Log(TypeName() + ".OnUnDecorated Not Impl"); }

private:
    std::string TypeName() const;
};

// The edges of the room lie in the dark until a hero has been chosen. Outwards it deepens in steps.
class RoomBlackArea : public Behaviour {
public:
    Template strip;
    Vec2 whole, middle;  // how far it reaches, and what it leaves free
    Vec2 step;           // from one shade to the next
    int shades = 0;
    std::vector<Ref<SpriteRenderer>> black_area;
    Colour light_color{1, 1, 1, 0}, dark_color{1, 1, 1, 1};
    float fade_dur_time = .3f;

    void WhenCreated() override;
    void WhenStarted() override;
    void DoBlack() { FadeAll(black_area, dark_color, fade_dur_time); }
    void DoWhite() { FadeAll(black_area, light_color, fade_dur_time); }

    static void FadeAll(const std::vector<Ref<SpriteRenderer>>& pieces, const Colour& to, float seconds);
};

// One evening in twenty, those who own the right heroes find them at a game.
class RoomTable : public Behaviour {
public:
    std::vector<int> mahjongHeros = {3, 4, 13, 8};  // emHero

    void WhenCreated() override;
    void WhenStarted() override;  // now the heroes stand in the hall, too
    void ChangeToMahjong();

private:
    bool tonight = false;
};

class VisibleInRoomLevel : public Behaviour {
public:
    int roomLevel = 0;
    bool isVisible = true;  // from that level on; else only below it

    void WhenStarted() override;
};
