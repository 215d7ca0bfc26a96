/*
 * Exercises hired companions: what the run records about them, which weapons they take up, whom
 * they shoot at and how they grow. Hire puts a mercenary into the camp, gives it the hero as
 * master and sends the hiring message; the cases then let game time pass and compare the
 * mercenary's state with run().mercenary. Whatever shapes a newcomer, such as level, buffs or the
 * prisoner flag, is set before its first short Run. Scene, hero and run are shared by the rounds
 * of a loop, so several cases destroy what they put down.
 */
#include <algorithm>

#include "camp.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/pet_hand.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/objects/cage.h"

namespace {

class Mercenaries : public Camp {
protected:
    // Returns the mercenary whether or not the hiring worked: under the AllAlone factor the
    // message goes out just the same, but awake stays false. A caller that depends on a working
    // companion has to check this.
    Ref<NpcMercenaryController> Hire(const std::string& name, bool prisoner = false) {
        const Ref<NpcMercenaryController> hired = Put<NpcMercenaryController>(name, {-1.5f, 0});
        hired->escape_from_cage = prisoner;
        Run(.04);
        hired->SetMaster(hero->object());
        hired->object()->Send("GetMercenary");
        return hired;
    }
};

}  // namespace

TEST_F(Mercenaries, AreRememberedFromHireToDeathButHeroesAreNot) {
    // The declarators are initialised left to right, so npc_5 is hired first. The record must stay
    // with it when npc_knight joins and also when npc_knight falls.
    const Ref<NpcMercenaryController> cook = Hire("npc_5"), knight = Hire("npc_knight");
    EXPECT_EQ(run().mercenary.mercenaryName, "npc_5");
    EXPECT_EQ(run().mercenary.weapon.weaponName, "weapon_002");
    knight->GetHurt(1000);
    EXPECT_EQ(run().mercenary.mercenaryName, "npc_5");
    cook->GetHurt(cook->role_attribute->hp);
    EXPECT_EQ(run().mercenary.mercenaryName, "");

    run().factors = {emBattleFactor::AllAlone};
    EXPECT_FALSE(Hire("npc_0")->awake);
    EXPECT_EQ(run().mercenary.mercenaryName, "");
}

TEST_F(Mercenaries, WhoeverStillLivesIsRememberedWhenAnotherFalls) {
    // With true npc_3 falls first, with false npc_5. Each round ends with both dead and an empty
    // record, so the second starts like the first.
    for (const bool last_hired_falls : {true, false}) {
        const Ref<NpcMercenaryController> first = Hire("npc_5"), last = Hire("npc_3");
        const Ref<NpcMercenaryController> fallen = last_hired_falls ? last : first, other = last_hired_falls ? first : last;
        fallen->GetHurt(1000);
        EXPECT_EQ(run().mercenary.mercenaryName, other->Name());
        EXPECT_EQ(run().mercenary.weapon.weaponName, other->hand->front_weapon->Name());
        other->GetHurt(1000);
        EXPECT_EQ(run().mercenary.mercenaryName, "");
    }
}

TEST_F(Mercenaries, APrisonerComesUnarmedButTheRunRemembersItsWeapon) {
    const Ref<NpcMercenaryController> freed = Hire("npc_2", true);
    Run(.1);
    EXPECT_FALSE(freed->hand->front_weapon);
    // The record names the weapon that npc_2 carries after an ordinary hiring, although its hand
    // is empty here.
    EXPECT_EQ(run().mercenary.weapon.weaponName, "weapon_025");
    const Ref<RGEController> foe = PutFoe({4, 0});
    scene->OnGameStateChange(RGGameSceneManager::fight);
    Run(4);
    EXPECT_EQ(Lost(foe), 0);
}

TEST_F(Mercenaries, WhoFightsByHandLeavesAStandingMasterForAFoe) {
    const Ref<RGEController> foe = PutFoe({5, 0});
    for (const char* name : {"npc_0", "npc_1", "npc_2", "summon_warrior", "summon_skeleton_0"}) {
        SCOPED_TRACE(name);
        const Ref<RGPetController> fighter = Put<RGPetController>(name, {-.5f, 0});
        fighter->SetMaster(hero->object());
        Run(.04);
        if (!fighter->awake) fighter->object()->Send("GetMercenary");
        scene->OnGameStateChange(RGGameSceneManager::fight);
        // The foe stays for all five rounds and its losses add up, so each fighter is measured
        // against the count at its own start.
        const int before = Lost(foe);
        EXPECT_TRUE(Eventually([&] { return Lost(foe) > before; }, 5));
        DestroyNow(fighter->object());
        scene->OnGameStateChange(RGGameSceneManager::idle);
    }
}

TEST_F(Mercenaries, DontShootAtTheFallen) {
    const Ref<NpcMercenaryController> hired = Hire("npc_5");
    PutFoe({-7, 0});
    scene->OnGameStateChange(RGGameSceneManager::fight);
    for (int i = 0; i < 8; ++i) {
        const Ref<RGEController> near = PutFoe({4, 0});
        // Waits for the moment just after a shot at the near foe: it is the target and can_atk has
        // dropped. The foe then dies while it is still being aimed at.
        ASSERT_TRUE(Eventually([&] { return hired->target_obj == near->object() && !hired->can_atk; }, 10));
        near->Dead({}, false);
        hired->TurnToCanAtk();
        Ref<Object> aim;
        // While can_atk holds, each poll stores the current target and answers false. Once the
        // shot clears can_atk, aim is left alone and so keeps the target seen last before the
        // shot.
        const auto shoots = [&] { return !hired->can_atk || (aim = hired->target_obj, false); };
        EXPECT_TRUE(Eventually(shoots, 5));
        EXPECT_FALSE(aim == near->object());
        DestroyNow(near->object());
    }
}

TEST_F(Mercenaries, GrowWithTrainingAndTalent) {
    run().mercenary.level = 3;
    run().buffs = {emBuff::ExpertPet};
    for (const auto& [name, talent] : {std::pair{"npc_2", 35}, {"npc_3", 25}}) {
        const Ref<NpcMercenaryController> trained = Put<NpcMercenaryController>(name, {3, 0});
        // Read between Put and the first Run, before training and talent are applied, so that the
        // checks below measure only the gain.
        const int health = trained->role_attribute->max_hp;
        const float hand = trained->hand_tf->LocalPosition().y, decides = trained->scout_rate;
        trained->atk_cd = 2;
        Run(.04);
        // The 45 is common to both, the rest is each one's own: npc_2 gains 45 + 35 = 80, npc_3
        // gains 45 + 25 = 70. The attack pause shrinks by a tenth, from 2 to 1.8.
        EXPECT_EQ(trained->role_attribute->hp, health + 45 + talent);
        EXPECT_NEAR(trained->atk_cd, 1.8f, .01);
        EXPECT_LE(trained->scout_rate, decides);
        EXPECT_NEAR(trained->body_render->object()->LocalScale().x, 1.225f, .001);
        EXPECT_NEAR(trained->hand_tf->LocalPosition().y - hand, .1125f, .001);
    }
}

TEST_F(Mercenaries, TakeOnlyWhatSuitsThemAndStaysLying) {
    enum Interruption { nothing, walks_off, hero_takes_it };
    const struct {
        const char* weapon;
        Interruption meanwhile;
        bool taken;
    } cases[] = {{"weapon_026", nothing, true},
                 {"weapon_028", nothing, false},  // too good for a beginner
                 {"weapon_009", nothing, false},  // no blade
                 {"weapon_026", walks_off, false},
                 {"weapon_026", hero_takes_it, false}};
    for (const auto& one : cases) {
        SCOPED_TRACE(std::string(one.weapon) + " " + std::to_string(one.meanwhile));
        const Ref<NpcMercenaryController> bell = Hire("npc_2");
        const Ref<RGWeapon> own = bell->hand->front_weapon, lying = Put<RGWeapon>(one.weapon, {-2, .5f});
        // The interruption comes after this second, so the expected results need a pick-up to take
        // longer than that.
        Run(1);
        if (one.meanwhile == walks_off) bell->SetPosition(middle + Vec2{1.5f, 0});
        if (one.meanwhile == hero_takes_it) lying->ItemTrigger(hero);
        Run(5);  // long enough to take its old one back
        EXPECT_TRUE(bell->hand->front_weapon == (one.taken ? lying : own));
        EXPECT_EQ(run().mercenary.weapon.weaponName, one.taken ? one.weapon : "weapon_025");
        // After an exchange the old weapon may be left over, so both weapons go along with their
        // holder; otherwise the next npc_2 could find them.
        for (const Ref<Object>& each : {own->object(), lying->object(), bell->object()}) DestroyNow(each);
    }
}

TEST_F(Mercenaries, HoldABowUntilItIsDrawnAlsoInALaterLevel) {
    run().SetMercenary("npc_3", "weapon_023", {}, 0, 0);
    // Builds the companion from the record written above instead of hiring one. The object at
    // "/pet" is removed, which leaves luna to fight without it.
    scene->CreatePet();
    DestroyNow(FindObject("/pet"));
    const Ref<NpcMercenaryController> luna = FindOfType<NpcMercenaryController>();
    PutFoe({5, 0});
    scene->OnGameStateChange(RGGameSceneManager::fight);
    const Ref<RGWeapon> bow = luna->hand->front_weapon;
    ASSERT_TRUE(Eventually([&] { return bow->atk_b(); }, 5));
    const double drawn = Time::Now();
    ASSERT_TRUE(Eventually([&] { return !bow->atk_b(); }, 5));
    EXPECT_NEAR(Time::Now() - drawn, 1.1 * bow->ChargeTime(), .05);
}

TEST_F(Mercenaries, CanFightWithWhateverTheyMayTake) {
    // Gathers the kinds that npc_0 to npc_5 accept. Duplicates do no harm, as the list is only
    // asked whether a kind occurs in it.
    std::vector<emWeaponType> taken;
    for (int i = 0; i < 6; ++i)
        for (const emWeaponType type : ResourcesUtil::Load<NpcMercenaryController>("npc_" + std::to_string(i))->validWeaponType)
            taken.push_back(type);
    const std::set<std::string> only_for_heroes = {"GunNuclear", "GunPhantom", "GunSummon01"};
    hero->can_hurt = false;
    hero->SetPosition(middle - Vec2{5, 0});
    for (const std::string& name : Content::Templates()) {
        const Ref<RGWeapon> kind = name.starts_with("weapon_") ? ResourcesUtil::Load<RGWeapon>(name) : Ref<RGWeapon>();
        if (!kind || !std::ranges::count(taken, kind->weapon_type)) continue;
        const Ref<RGEController> foe = PutFoe({1, 0});
        const Ref<NpcMercenaryController> cook = Hire("npc_5");
        // npc_5 is handed the weapon directly and so tries kinds that only one of the other five
        // may accept.
        cook->PickWeapon(Put<RGWeapon>(name, {}));
        cook->state = 1;
        // Rings that circle their holder, and notes that wander, may never meet the foe.
        int shots = 0;
        cook->hand->front_weapon->onBulletCreate.Add([&](Ref<Object>) { ++shots; });
        const bool fights = Eventually([&] { return Lost(foe) > 0 || shots > 0; }, 15);
        EXPECT_TRUE(fights || only_for_heroes.contains(kind->Class().name)) << name << ", a " << kind->Class().name;
        // std::exchange stores the new count and returns the old one, so errors logged under one
        // weapon are not blamed on the next.
        EXPECT_EQ(std::exchange(errors, ErrorsLogged()), ErrorsLogged()) << name;
        DestroyNow(foe->object());
        while (const Ref<Object> left = scene->temp_objects_parent->Child(0)) DestroyNow(left);
    }
}

TEST_F(Mercenaries, WaitToBeHiredOutOfACageWhileAnimalsComeAlong) {
    for (const auto& [name, follows] : {std::pair{"npc_1", false}, {"captive_lamp", true}, {"captive_fox", true}}) {
        const Ref<CageItem> cage = Put<CageItem>("cage_obj", {0, 4});
        // All three lists get the same single entry, so the cage holds this creature whichever
        // list it draws from.
        cage->mercenary_distributions = cage->mount_distributions = cage->other_npc_distributions = {{ResourcesUtil::Load(name), 1, {}}};
        Run(.04);
        cage->SyncItemTrigger(hero, "");
        Run(1);
        EXPECT_EQ(bool(cage->the_npc->Get<RGPetController>()->master_tf), follows) << name;
    }
}
