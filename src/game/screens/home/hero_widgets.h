// What stands around the heroes in the hero room, and in the window that chooses one.
#pragma once

#include "game/game.h"

class UIChoseHero;

// Health, armour, energy and critical chance of a hero: a bar and a number each.
class UIHeroInfo : public Behaviour {
public:
    std::vector<Ref<Image>> img_list;
    std::vector<Ref<Text>> text_list;
    static const std::vector<std::array<int, 4>> hero_info, hero_value;  // by emHero: bars, in quarters; and what they stand for

    void WhenCreated() override;
    void GetChoice(int hero, int level);
};

// A hero's level, in stars.
class UILevelBar : public Behaviour {
public:
    std::vector<Ref<Image>> star_list;
    Ref<Image> img_bg;
    std::vector<Colour> color_list;  // by emHero

    void WhenCreated() override;
    void ShowLevelBar(int level, int color_index);
};

// A figure whose hero isn't owned yet is grey.
class RGCharGray : public Behaviour {
public:
    int index = 0;  // emHero

    void WhenStarted() override;
    void UnLockChar();
};

// A tap on a figure of the hero room.
class UIBtnChoseHero : public Behaviour {
public:
    Ref<UIChoseHero> chose_hero;
    int index = 0;  // emHero; -1 for the pet

    void WhenStarted() override;
    void BtnClick();
};

class UIBtnStart : public Behaviour {
public:
    void EveryFrame() override;
    void OnBtnClick();
};

// A row of portraits, and a frame around the chosen one.
class UIChoiceBar : public Behaviour {
public:
    int item_count = 8;
    std::vector<Ref<Place>> items;
    Ref<Place> the_tag;
    std::vector<Ref<Image>> char_img_list;

    void WhenCreated() override;
    void WhenStarted() override;
    void GetChoice(int index);
    void GetUnLock(int index);
};
