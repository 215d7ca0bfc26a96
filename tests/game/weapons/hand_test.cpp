/*
 * Checks what a hand carries and in which order as weapons are picked up, loaded from a saved
 * list, switched, removed or replaced. Lying puts a weapon on the floor for PickUpItem or
 * ItemTrigger, while SetUpWeapon fills a hand from names as a new level does. Carried then reads
 * the result as one line with the weapon in front first, so a single comparison covers both
 * content and order. Talents and factors of the run decide how many places there are and which
 * weapons are let in.
 */
#include "game/foundation/lists/talents_and_factors.h"
#include "range.h"

namespace {

class HandTest : public Range {
protected:
    static Ref<RGWeapon> Lying(const std::string& name) {
        const Ref<Object> weapon = Clone(ResourcesUtil::Load(name));
        // The clone is given the plain name because the tests compare names and cut them at a
        // fixed position.
        weapon->name = name;
        return weapon->Get<RGWeapon>();
    }
    static std::string Carried(const Ref<RGHand>& hand) {
        std::string all;
        // Drops the seven letters of "weapon_", so that weapon_026 reads as 026. A shorter name
        // would throw.
        for (const Ref<RGWeapon>& weapon : hand->GetAllWeapons()) all += (all.empty() ? "" : " ") + weapon->Name().substr(7);
        return all;
    }
};

TEST_F(HandTest, WhatOneCanCarry) {
    struct Case {
        std::vector<emBuff> buffs;
        std::vector<emBattleFactor> factors;
        std::string carried;
    };
    // With two places, 026 takes the place of 008, which was in front, and 000 stays on the back.
    // A third place keeps 008 as well, behind 000, and with a single place only the last weapon
    // taken remains.
    for (const Case& c :
         {Case{{}, {}, "026 000"}, Case{{emBuff::MasterWeapon}, {}, "026 000 008"}, Case{{}, {emBattleFactor::OneWeapon}, "026"}}) {
        World::Clear();
        BattleData::data().buffs = c.buffs;
        BattleData::data().factors = c.factors;
        const Ref<RGHand> hand = MakeHand();
        std::vector<Ref<RGWeapon>> weapons;
        for (const char* name : {"weapon_000", "weapon_008", "weapon_026"}) {
            weapons.push_back(Lying(name));
            hand->PickUpItem(weapons.back()->object(), false);
        }
        EXPECT_EQ(Carried(hand), c.carried);
        for (const Ref<RGWeapon>& weapon : weapons) {
            const bool carried = c.carried.find(weapon->Name().substr(7)) != std::string::npos;
            // A weapon left behind has to forget its holder and get its collider back; otherwise
            // it could not be picked up again.
            EXPECT_EQ(bool(weapon->controller), carried) << weapon->Name();
            EXPECT_EQ(weapon->Get<BoxCollider>()->Enabled(), !carried) << "only what lies on the floor can be taken";
        }
    }
}

TEST_F(HandTest, SwitchingGoesAround) {
    BattleData::data().buffs = {emBuff::MasterWeapon};
    const Ref<RGHand> hand = MakeHand();
    hand->SetUpWeapon({{"weapon_000", {}, 0}, {"weapon_008", {}, 0}, {"weapon_token_ticket", {}, 0}, {"weapon_026", {}, 2}});
    // The ticket in the list is no weapon to carry, so it takes no place and leaves no gap.
    EXPECT_EQ(Carried(hand), "000 008 026");
    std::string fronts;
    for (int i = 0; i < 3; ++i) {
        // Attacking before each switch shows that the weapon going to the back is stopped and does
        // not go on firing there.
        hand->SetAttack(true);
        hand->SwitchWeapon();
        fronts += hand->GetWeaponKey().substr(7) + " ";
    }
    EXPECT_EQ(fronts, "008 026 000 ");
    for (const Ref<RGWeapon>& weapon : hand->GetBackWeapons()) EXPECT_FALSE(weapon->atk_b());
    EXPECT_TRUE(hand->RemoveWeapon("weapon_026"));
    EXPECT_EQ(Carried(hand), "000 008");
}

TEST_F(HandTest, WhatIsLeftOnTheBackHangsInTheFirstPlace) {
    BattleData::data().buffs = {emBuff::MasterWeapon};
    const Ref<RGHand> hand = MakeHand();
    hand->SetUpWeapon({{"weapon_000", {}, 0}, {"weapon_008", {}, 0}, {"weapon_026", {}, 0}});
    // The hand is now empty and both weapons hang on the back. When 008 comes forward, 026 has to
    // move up to the first place, whose offset is zero.
    hand->RemoveWeapon("weapon_000");  // as a meal ends, or a ride
    hand->SwitchWeapon();
    EXPECT_EQ(Carried(hand), "008 026");
    EXPECT_EQ(hand->GetBackWeapon(true)->object()->LocalPosition(), Vec2());
}

TEST_F(HandTest, ATicketThatWasInHandLeavesItsPlaceToTheNextWeapon) {
    const Ref<RGHand> hand = MakeHand();
    hand->SetUpWeapon({{"weapon_token_ticket", {}, 0}, {"weapon_008", {}, 0}});
    ASSERT_TRUE(hand->front_weapon);
    EXPECT_EQ(hand->front_weapon->Name(), "weapon_008");
}

// What takes no place on the back takes none from the next level's first moment on, in the hand neither.
TEST_F(HandTest, WhatWasCarriedComesAlong) {
    for (const std::vector<const char*>& taken : {std::vector{"weapon_000", "weapon_008", "weapon_058"},
                                                  {"weapon_058", "weapon_000", "weapon_008"},
                                                  {"weapon_000", "weapon_046", "weapon_008", "weapon_058"},
                                                  {"weapon_000", "weapon_008", "weapon_026"}}) {
        World::Clear();
        const Ref<RGHand> hand = MakeHand();
        for (const char* name : taken) hand->PickUpItem(Lying(name)->object(), false);
        // Switches once for each weapon taken, so that a weapon without a place on the back is
        // saved both while in front and while behind. Each time, a new hand filled from the saved
        // list must show the same weapons in the same order.
        for (std::size_t turn = 0; turn < taken.size(); ++turn) {
            std::vector<BattleData::WeaponInBattle> saved;
            // The order matters: the first name saved is the one that ends up in front.
            for (const Ref<RGWeapon>& weapon : hand->GetAllWeapons()) saved.push_back({weapon->Name(), {}, 0});
            const Ref<RGHand> next = MakeHand();
            next->SetUpWeapon(saved);
            EXPECT_EQ(Carried(next), Carried(hand));
            hand->SwitchWeapon();
        }
    }
}

TEST_F(HandTest, MeleeOnly) {
    BattleData::data().factors = {emBattleFactor::MelleOnly};
    const Ref<RGHand> hand = MakeHand();
    hand->SetUpWeapon({{"weapon_000", {}, 0}, {"weapon_008", {}, 0}});
    // Neither saved gun is allowed, and instead of leaving the hand empty the hero gets one
    // shovel.
    EXPECT_EQ(Carried(hand), "shovel");
}

TEST_F(HandTest, OneOfTwoWhoAskGetsIt) {
    const Ref<RGWeapon> weapon = Lying("weapon_000");
    // Asking is also claiming: the first call reserves the weapon, so the second is refused until
    // DropWeapon frees it again. A call made only to look would therefore change the outcome.
    EXPECT_TRUE(weapon->CanUse());
    EXPECT_FALSE(weapon->CanUse());
    weapon->DropWeapon(2);
    EXPECT_TRUE(weapon->CanUse());
}

// Walks onto a weapon, takes it, and leaves the old one where the hands are full.
TEST_F(HandTest, TakenFromTheFloor) {
    BattleData::data().factors = {emBattleFactor::OneWeapon};
    const Ref<RGHand> hand = MakeHand();
    const Ref<RGController> hero = hand->controller;
    hand->SetUpWeapon({{"weapon_000", {}, 0}});
    // Keep the old weapon here, since front_weapon will point to the new one after the pickup.
    const Ref<RGWeapon> old = hand->front_weapon, found = Lying("weapon_026");
    found->SetPosition({5, 0});
    Run(.1);
    // The weapon lies five units away, so nothing is on offer until the hero stands on it.
    EXPECT_FALSE(hero->in_item());
    hero->SetPosition({5, 0});
    Run(.1);
    ASSERT_TRUE(hero->CompareItem(found->object()));
    found->ItemTrigger(hero);
    EXPECT_EQ(hand->front_weapon, found);
    EXPECT_TRUE(found->has_picked);
    EXPECT_FALSE(old->controller);
    EXPECT_FALSE(hero->CompareItem(found->object()));
    // Frames have to pass before the hero notices the weapon that was just put down.
    Run(.1);
    EXPECT_TRUE(hero->CompareItem(old->object())) << "the old one lies at the hero's feet";
}

}  // namespace
