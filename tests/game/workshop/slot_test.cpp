/*
 * Plays the slot machine in two ways: the bare draw many times over against its chances, and the
 * window in the hero room with the outcome forced. Spin lets the window draw and pay the stake,
 * overwrites the result while the reels still turn, and reads off the pictures where they stop.
 * The other tests follow the gems, weapons, armour and windows that result from this. They need
 * Enter first, which sets the stake to its lowest level.
 */
#include "game/characters/role_attribute_player.h"
#include "game/weapons/weapon.h"
#include "game/workshop/shop_window.h"
#include "game/workshop/slot_window.h"
#include "workshop.h"

static constexpr std::array paid{0, 1000, 500, 200, 0, 0};  // gems, by the symbol

class AtTheSlotMachine : public InTheWorkshop {
protected:
    // Answers what the reels showed when the last one stopped.
    static std::vector<Sprite> Spin(const Ref<UISlot>& slot, std::array<int, 3> symbols) {
        slot->RollBtnClick();
        // RollBtnClick has just written its own draw here, so the wanted symbols must be put in
        // after it and before the reels stop.
        slot->reslut = symbols;
        slot->CloseBtnClick();
        EXPECT_TRUE(slot->awake) << "it closed while it spun";
        for (int frame = 0; frame < 600 && !slot->can_roll; ++frame) Application::Step();
        Application::Run(.05);
        std::vector<Sprite> seen;
        // Child answers an empty Ref past the last picture, which ends the inner loop. The picture
        // within 10 of the reel's middle is the one that shows.
        for (const Ref<UISlotTap>& reel : slot->object()->GetAllInChildren<UISlotTap>())
            for (int i = 0; const Ref<Object> picture = reel->object()->Child(i); ++i)
                if (picture->LocalPosition().Length() < 10) seen.push_back(picture->Get<Image>()->sprite);
        return seen;
    }
    static int Gems() { return RGSaveManager::Inst()->GetGem(); }
};

TEST(SlotMachine, AHundredThousandSpinsMeetTheChancesOfEachStake) {
    constexpr int spins = 100000;
    for (int level = 1; level <= 5; ++level) {
        std::array<double, 6> first{};
        double wins = 0, gems = 0;
        for (int i = 0; i < spins; ++i) {
            const auto [a, b, c] = UISlot::Draw(level);
            first.at(a) += 1. / spins;
            wins += double(a == b && b == c) / spins;
            gems += a == b && b == c ? double(paid.at(std::size_t(a))) / spins : 0;
        }
        // Level 1 gives p = .5 and .5 * (.5 + .5 / 6) + .5 / 36 = .306 wins, level 5 gives p = .9
        // and .828. The tolerance of .007 is over four standard deviations at this number of
        // spins.
        const double p = .4 + .1 * level;
        EXPECT_NEAR(wins, p * (p + (1 - p) / 6) + (1 - p) / 36, .007) << level;
        EXPECT_LT(gems, 50 * level) << "nobody gets rich here";
        for (int symbol = 0; const double chance : {.30, .05, .08, .12, .20, .25}) EXPECT_NEAR(first[symbol++], chance, .007);
    }
}

TEST_F(AtTheSlotMachine, TheReelsShowWhatIsPaid) {
    Enter();
    const std::vector<Sprite> symbols = Sprite::Frames("slot_symbol");
    for (int symbol = 5; symbol >= 0; --symbol) {
        // Exactly the stake of level 1, so what is left after the spin is the prize alone.
        Hold(ItemData::GemName, 50);
        const std::size_t weapons = FindAllOfType<RGWeapon>().size();
        const int armour = Hero()->Get<RoleAttributePlayer>()->armor;
        const Ref<UISlot> slot = Show<UISlot>("window_slot");
        EXPECT_EQ(Spin(slot, {symbol, symbol, symbol}), std::vector<Sprite>(3, symbols[symbol])) << symbol;
        EXPECT_EQ(Gems(), paid[symbol]);
        EXPECT_EQ(DismissGains(), paid[symbol] > 0);
        EXPECT_EQ(FindAllOfType<RGWeapon>().size() > weapons, symbol >= UISlot::fine_weapon);
        Application::Run(.6);
        EXPECT_EQ(Hero()->Get<RoleAttributePlayer>()->armor < armour, symbol == UISlot::bomb);
        EXPECT_TRUE(!slot && Hero()->awake);
    }
}

TEST_F(AtTheSlotMachine, WhatWasDrawnIsPaidAlsoIfTheGameEndsBeforeTheReelsStop) {
    Enter();
    const Ref<UISlot> slot = Show<UISlot>("window_slot");
    const auto gems_are_won = [&] { return slot->reslut == std::array{3, 3, 3}; };
    // Forcing can_roll starts the next draw without waiting for the reels, and the purse is
    // refilled before each. The loop ends right after the winning roll, with its stake of 50 taken
    // and its prize still unpaid.
    for (slot->reslut = {}; !gems_are_won(); slot->RollBtnClick()) slot->can_roll = true, Hold(ItemData::GemName, 1000);
    const int left = Gems();
    Enter();
    EXPECT_EQ(Gems(), left);
    // The first visit pays the 200 that are owed, and the second must not pay them again.
    for (const int visit : {1, 2}) {
        Show<UISlot>("window_slot");
        EXPECT_EQ(Gems(), left + 200) << visit;
        DismissGains();
    }
}

TEST_F(AtTheSlotMachine, TheStakeIsKeptAndWhoeverCannotPayFindsTheShop) {
    Enter();
    Ref<UISlot> slot = Show<UISlot>("window_slot");
    // From level 1 four clicks reach level 5, and the rest must change nothing: the spin below
    // costs 250, from 499 to 249.
    for (int i = 0; i < 6; ++i) slot->OnAddClick();
    slot->CloseBtnClick();
    slot = Show<UISlot>("window_slot");
    Hold(ItemData::GemName, 499);
    Spin(slot, {1, 1, 2});
    EXPECT_TRUE(slot->awake && Gems() == 249);
    // One gem short of the stake: the shop opens, no reel turns and nothing is taken.
    slot->RollBtnClick();
    EXPECT_TRUE(FindOfType<UIWinodwShop>() && slot->can_roll && Gems() == 249);
}

TEST_F(AtTheSlotMachine, AHeroWhomTheBombFellsCanPlayOn) {
    Enter();
    Destroy(FindObject("/room/objects/static/rest"));  // it would heal him while the reels turn
    Hold(ItemData::GemName, 50);
    // Without armour the bomb meets the single hp directly.
    Hero()->Get<RoleAttributePlayer>()->armor = 0, Hero()->Get<RoleAttributePlayer>()->max_armor = 0;
    Hero()->Get<RoleAttributePlayer>()->hp = 1;
    Spin(Show<UISlot>("window_slot"), {0, 0, 0});
    Application::Run(.5);
    ASSERT_TRUE(Hero()->dead);
    Application::Run(6);
    EXPECT_EQ(Scene::Name(), "HeroRoom");
    EXPECT_TRUE(!Hero()->dead && Hero()->awake);
}
