/*
 * Puts a hero on mounts and takes him off again, mostly through the same buttons a player uses,
 * and checks weapons, damage, collisions and the screen on the way. Ride places a mount in the
 * middle and GetOn mounts it with the attack key; the skill key gets him off. OnFoot writes the
 * hero's state as text, so that a snapshot from before a ride can be compared with one from after
 * it. The foe's losses only add up, so the cases compare them with a count taken just before an
 * attack. Game time passes only through calls such as Run, Press and Eventually, and their lengths
 * leave room for shots to land and blasts to end.
 */
#include <sstream>

#include "camp.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/mech_infos.h"
#include "game/companions/mounts/mount_parts.h"
#include "game/companions/mounts/multi_hand.h"
#include "game/companions/mounts/special_attacks.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/mech_cockpit.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/windows/setting_bar.h"

namespace {

class Mounts : public Camp {
protected:
    // Stands the hero 1.2 below the mount and lets contact register before the attack key, which
    // then mounts instead of firing. A failure is reported but does not stop the case: the mount
    // is returned even if nobody sits on it.
    Ref<RGMountController> GetOn(const Ref<RGMountController>& mount) {
        hero->SetPosition(mount->Position() + Vec2{0, -1.2f});
        Run(.08);
        Press(attack);
        Run(.1);
        EXPECT_TRUE(hero->mount == mount);
        return mount;
    }
    Ref<RGMountController> Ride(const std::string& name) { return GetOn(Put<RGMountController>(name, {})); }

    // Takes a world position, unlike Put and PutFoe, which count from the middle. That is why foes
    // near a mount are given as a position minus middle while walls are not. The position is the
    // centre: a wall at height 2 that is 2 high begins at 1.
    static Ref<Object> PutWall(Vec2 at, Vec2 size) {
        const Ref<Object> wall = Object::Make("wall");
        wall->tag = "Wall", wall->layer = layer_wall;
        wall->SetPosition(at);
        wall->Add<BoxCollider>()->SetSize(size);
        return wall;
    }

    // All that riding changes of a hero.
    std::string OnFoot() const {
        std::ostringstream out;
        // Three fixed decimals keep the small float error that is left after a bonus is added and
        // taken off again from making two snapshots differ.
        out << std::fixed;
        out.precision(3);
        const Ref<BoxCollider> body = hero->Get<BoxCollider>();
        out << "speed " << 1 + hero->role_attribute->speed_rate << ", body " << body->size.x << " x " << body->size.y << " at "
            << body->offset.y << ", feet at " << hero->Find("collider")->Get<Collider>()->offset.y << ", shadows "
            << hero->shadow_lock->Enabled() << hero->bodyRenderer->shadow << ", camera on";
        for (const CameraFollow::Target& target : Camera::Main()->Get<CameraFollow>()->targets)
            if (target.object) out << " " << target.object->Path();
        // A set sorts the names, so switching weapons during a ride does not change the text.
        // Whether a weapon is hidden is part of its entry, so one that stays unseen after the ride
        // does.
        std::set<std::string> weapons;
        for (const Ref<RGWeapon>& weapon : hero->hand->GetAllWeapons())
            weapons.insert(weapon->Name() + (weapon->object()->Active() ? "" : " hidden"));
        for (const std::string& weapon : weapons) out << ", " << weapon;
        const Ref<UICanvas> canvas = UICanvas::GetInstance();
        out << ", button shows the front weapon "
            << (canvas->weapon_icon->sprite == hero->hand->front_weapon->Find("w")->Get<SpriteRenderer>()->sprite) << ", special "
            << canvas->btnSpecial->ActiveSelf() << ", rides " << bool(hero->mount) << ", cockpit " << bool(UIMech::instance);
        return out.str();
    }

    // Fills up the energy first, so a miss cannot be put down to an empty bar. The key is held
    // until the foe loses something, for 2 seconds at most, and is let go even after a failure.
    // The closing 1.2 seconds keep late hits out of the caller's next count.
    void ExpectToHurt(const Ref<RGEController>& foe, const char* key) {
        hero->role_attribute->SetEnergy(150);
        const int before = Lost(foe);
        Input::PressKey(key, true);
        EXPECT_TRUE(Eventually([&] { return Lost(foe) > before; }, 2)) << "key " << key;
        Input::PressKey(key, false);
        Run(1.2);
    }
};

std::vector<std::string> AllMounts() {
    std::vector<std::string> names;
    for (const std::string& name : Content::Templates())
        if (ResourcesUtil::Load<RGMountController>(name)) names.push_back(name);
    return names;
}

// Asks about the weapon in front at this moment, so the answer can change with each switch. It
// needs a front weapon; callers therefore test useControllerWeapon first, and the short circuit
// spares mounts that fire the rider's own weapon.
bool EndsItsMech(const Ref<MultiHand>& hand) { return hand->front_weapon->object()->Get("GunMechBoom") != nullptr; }

}  // namespace

TEST_F(Mounts, EachIsRiddenFiredHurtAndLeftByTheButtons) {
    hero->hand->PickUpItem(Put("weapon_009", {}), false);
    const Ref<RGEController> foe = PutFoe({2.7f, .2f});
    Run(1);
    const std::string on_foot = OnFoot();
    // Stops the case if too few mounts are found, since a loop over an empty list would pass
    // without checking anything.
    ASSERT_GE(AllMounts().size(), 18u);
    for (const std::string& name : AllMounts()) {
        SCOPED_TRACE(name);
        const Ref<RGMountController> mount = Ride(name);
        EXPECT_LT(Distance(mount->Position(), middle), .01f);
        EXPECT_LT(Distance(hero->Position(), mount->drivePosition->Position()), .01f);
        EXPECT_EQ(bool(UIMech::instance), mount->IsMech());
        EXPECT_EQ(UICanvas::GetInstance()->btnSpecial->ActiveSelf(), mount->HasSpecialAttack());

        const auto in_use = [&] { return mount->useControllerWeapon ? hero->hand->front_weapon : mount->hand->front_weapon; };
        const Ref<RGWeapon> first = in_use();
        int switches = 0;
        do {
            SCOPED_TRACE(in_use()->Name());
            // Bounds the loop, which would otherwise run forever if the first weapon never came
            // round again. Passes with 0 to 3 earlier switches are allowed, so a mount may offer
            // up to four weapons.
            ASSERT_LT(switches++, 4);
            if (mount->useControllerWeapon || !EndsItsMech(mount->hand)) ExpectToHurt(foe, attack);
            Press(switch_weapon);
        } while (in_use() != first);
        if (mount->HasSpecialAttack()) ExpectToHurt(foe, special);

        const RoleAttributePlayer &rider = *hero->role_attribute, &own = *mount->attribute;
        // These are copies from before the blow, while rider and own are references that follow
        // it. A mount with health takes the blow itself, less its defence: with a defence of 1, a
        // blow of 3 costs it 2 and the rider nothing. On a mount without health the rider loses
        // all 3.
        const int riders = rider.armor, mounts = own.hp + own.armor;
        hero->GetHurt(3, {});
        EXPECT_EQ(riders - rider.armor, mount->hasHp ? 0 : 3);
        EXPECT_EQ(mounts - own.hp - own.armor, mount->hasHp ? 3 - mount->defence : 0);
        // Brings the armor back to the value that the check after the mount's death compares with.
        hero->role_attribute->armor = riders;
        Run(.7);

        // Round 0 uses the ride that is already going on. The remainders by 3 and by 4 mix weapon
        // switches with held keys: round 7 switches and then holds attack, if that is safe, while
        // round 10 switches and holds the special key.
        for (int round = 0; round < 20; ++round) {
            if (round) GetOn(mount);
            if (round % 3 == 1) Press(switch_weapon);
            // Now and then he gets off with a finger on a button.
            const bool safe = mount->useControllerWeapon || !EndsItsMech(mount->hand);
            const char* held = round % 4 == 2 ? special : round % 4 == 3 && safe ? attack : "z";
            Input::PressKey(held, true);
            Run(.04);
            // He gets off while the other key is still down, and it is let go only afterwards.
            // Nothing may stay pressed or keep firing because its release reached a hero on foot.
            Press(skill);
            Input::PressKey(held, false);
            Run(.02);
            // An assertion, because the next round can only mount a hero who is properly on foot.
            ASSERT_EQ(OnFoot(), on_foot) << "round " << round;
            EXPECT_FALSE(mount->HasSpecialAttack() && mount->mountSpecialAttack->IsSpecialAttacking());
        }

        GetOn(mount);
        // A mount with health dies of the damage dealt to its rider; one without has to be told to
        // die.
        mount->hasHp ? hero->GetHurt(1000, {}) : mount->Dead();
        Run(1.2);
        EXPECT_EQ(OnFoot(), on_foot);
        EXPECT_EQ(hero->role_attribute->armor, riders) << "its blast hurt the rider";
        EXPECT_FALSE(hero->in_item());
        // A Ref tests false once its object has been destroyed, which a dying mount may have seen
        // to already.
        if (mount) DestroyNow(mount->object());
        Run(1);
    }
}

TEST_F(Mounts, AKeyThatStaysDownGoesOnFiringWhateverComesBetween) {
    const Ref<RGEController> foe = PutFoe({2.7f, .2f});
    for (const std::string& name : AllMounts()) {
        const Ref<RGMountController> mount = Ride(name);
        if (!mount->useControllerWeapon && EndsItsMech(mount->hand)) continue;
        // The order matters: the first entry presses the attack key and nothing lets it go until
        // the loop is over. Each later entry disturbs the fire and relies on the key still being
        // down.
        const std::pair<const char*, std::function<void()>> between[] = {
            {"the press", [&] { Input::PressKey(attack, true); }},
            {"a stun", [&] { hero->Dizzy(.4f); }},
            {"its special attack", [&] { Press(special, .5); }},
            {"a moment without energy",
             [&] {
                 hero->role_attribute->SetEnergy(0);
                 Run(1);
             }},
        };
        for (const auto& [what, happens] : between) {
            happens();
            hero->role_attribute->SetEnergy(150);
            Run(.5);
            // Filled up again because half a second of steady fire has used energy since the last
            // time. Counting starts only after that pause, so hits from before or during the
            // disturbance are less likely to be taken for new fire.
            hero->role_attribute->SetEnergy(150);
            const int before = Lost(foe);
            EXPECT_TRUE(Eventually([&] { return Lost(foe) > before; }, 3)) << name << " after " << what;
        }
        Input::PressKey(attack, false);
        mount->hasHp ? hero->GetHurt(1000, {}) : mount->Dead();
        Run(1.2);
        if (mount) DestroyNow(mount->object());
        Run(1);
    }
}

TEST_F(Mounts, AKeyThatIsLetGoDuringTheSpecialAttackFiresNoMore) {
    for (const char* name : {"m_mech_2", "m_mech_5"}) {
        const Ref<RGMountController> mount = Ride(name);
        Input::PressKey(attack, true);
        Run(1);
        Input::PressKey(special, true);
        Run(.2);
        EXPECT_FALSE(mount->hand->IsAttacking) << name << " fires both";
        // The attack key goes up while the special one is still down and the hand is idle. The
        // hand must take note of it anyway, or it would start firing again once the special attack
        // ends.
        Input::PressKey(attack, false);
        Run(.1);
        Input::PressKey(special, false);
        Run(2);
        EXPECT_FALSE(mount->hand->IsAttacking) << name;
        Press(skill);
        DestroyNow(mount->object());
    }
}

TEST_F(Mounts, ARiderTurnsWalksAndStopsAtWallsLikeAnyHero) {
    for (const char* way : {"w", "a", "s", "d"}) {
        const auto walk = [&] {
            Press(way, 2);
            return FeetOf(hero->object());
        };
        const Vec2 off_the_doors{3.6f, 3.6f};
        hero->SetPosition(middle + off_the_doors);
        // The walk on foot sets the mark. The ride starts from the same spot and lasts the same
        // two seconds, and the feet must end within .2 of it.
        const Vec2 on_foot = walk();
        const Ref<RGMountController> mount = GetOn(Put<RGMountController>("m_mech_0", off_the_doors));
        EXPECT_LT(Distance(walk(), on_foot), .2f) << way;
        EXPECT_NEAR(mount->hpBar->Position().x, mount->Position().x, .01);
        // A rider who walks to the left is mirrored, but his mount's health bar must not be.
        EXPECT_FALSE(mount->hpBar->object()->WorldRotation().flip);
        Press(skill);
        EXPECT_LT(Distance(hero->Position(), on_foot), .2f) << way;
        DestroyNow(mount->object());
    }
}

// A finger's press comes before the frame's physics.
TEST_F(Mounts, WhoeverGetsOffAndOnBesideAWallStaysOnHisSide) {
    const Ref<RGMountController> mount = Ride("mboar2");
    const Ref<Object> wall = PutWall(mount->Position() + Vec2{0, -3}, {16, 1});
    for (const char* key : {"s", "a"}) Input::PressKey(key, true);
    Run(.6);
    Press(skill);
    ASSERT_FALSE(hero->mount);
    // Called directly instead of through a key press, so he mounts between two steps while both
    // direction keys are down. The single step of .08 then moves him with the mount's body already
    // in place.
    hero->TriggerItem();
    Application::Step(.08);
    Run(.2);
    for (const char* key : {"s", "a"}) Input::PressKey(key, false);
    EXPECT_TRUE(hero->mount);
    // Measured against the wall's centre line: the wall lies 3 below the mount's starting place
    // and reaches .5 to either side of that line.
    EXPECT_GT(FeetOf(hero->object()).y, wall->Position().y);
}

TEST_F(Mounts, AMechsLastResortEndsItAndTheFoeFeelsIt) {
    const Ref<RGEController> foe = PutFoe({3, 0});
    Run(1);
    const std::string on_foot = OnFoot();
    for (const char* name : {"m_mech_4", "m_mech_5"}) {
        const Ref<RGMountController> mech = Ride(name);
        const int before = Lost(foe);
        // The second weapon is the one that destroys the mech, so it has to be in front before the
        // attack.
        Press(switch_weapon), Press(attack);
        EXPECT_TRUE(Eventually([&] { return Lost(foe) >= before + 60; }, 6)) << name;
        EXPECT_TRUE(!mech || mech->dead);
        EXPECT_EQ(OnFoot(), on_foot);
    }
    // Neither blast may have cost the rider any armor, though he sat on the mech when it was set
    // off.
    EXPECT_EQ(hero->role_attribute->armor, hero->role_attribute->max_armor);
}

TEST_F(Mounts, ASkillsMechDrainsAndCannotBeLeftForAnother) {
    const Ref<RGMountController> mech = Put<RGMountController>("m_mech_0", {}), goose = Put<RGMountController>("mgoose", {4, 0});
    int deaths = 0;
    // Set before mounting, so the skill key pressed below must not get him off. With only 2 hp the
    // drain can be followed to its end: 1 is left after about two seconds, and none within three
    // more.
    mech->canTakeoff = false;
    mech->onDead = [&] { ++deaths; };
    mech->attribute->armor = 1, mech->attribute->hp = 2;
    mech->Mount(hero);
    mech->StartConsumingHp();
    Run(.5);
    Press(skill);
    ASSERT_TRUE(goose->CanUse());
    // Triggers the goose directly while he still sits on the mech. The refusal has to leave the
    // goose as it was, for a half-finished attempt would keep it occupied.
    goose->SyncItemTrigger(hero, "");
    EXPECT_TRUE(hero->mount == mech);
    EXPECT_TRUE(goose->CanUse()) << "nobody could ever ride it";
    Run(1.6);
    EXPECT_EQ(mech->attribute->hp, 1);
    Run(3);
    EXPECT_EQ(deaths, 1);
    EXPECT_FALSE(hero->mount);
}

TEST_F(Mounts, OnlyItsRidersDeviceTellsOfAMountsHealth) {
    const Ref<RGMountController> mech = Ride("m_mech_0");
    const Ref<RGNetWorkManager> network = RGNetWorkManager::Inst();
    network->networkPort = 0;
    ASSERT_TRUE(network->StartHost());
    const Ref<NetPlayerController> own = NetControllerManager::Inst()->localController;
    own->controller = hero, own->set_controller = true;
    // One above the controller's netId makes the hero another player's, so the blow must leave
    // mount_hp at 0. With the matching index below, the next blow is passed on.
    hero->p_index = own->netId + 1;
    mech->GetHurt(5, {});
    EXPECT_EQ(own->mount_hp, 0);
    hero->p_index = own->netId;
    mech->GetHurt(1, {});
    EXPECT_EQ(own->mount_hp, mech->attribute->hp);
    // Undone before the case ends, so that the following ones do not run as a network host.
    own->ReSetNetController();
    network->StopHost();
}

TEST_F(Mounts, StablesHoldOnlyCreaturesThatThePlayerKnowsAndOneInFourAMech) {
    const auto visit = [&] {
        std::map<std::string, int> found;
        for (int i = 0; i < 80; ++i) {
            const Ref<Object> stall = Put("stable_stall", {0, 4});
            Run(.06);
            ++found[stall->GetInChildren<RGMountController>()->Name()];
            DestroyNow(stall);
        }
        return found;
    };
    std::map<std::string, int> found = visit();
    // The sum of 80 proves that no other creature turned up. Reading a missing name through
    // operator[] yields 0, so a kind that never appeared cannot break the addition.
    EXPECT_EQ(found["mgoose"] + found["mmoth"] + found["m_mech_0"], 80);
    // One in four of 80 is 20, and the margin accepts 8 to 32. The standard deviation is the root
    // of 80 * .25 * .75, about 3.9, so chance alone rarely fails this.
    EXPECT_NEAR(found["m_mech_0"], 20, 12);
    ItemData::data().ResearchBlueprint("mvaken");
    EXPECT_GT(visit()["mvaken"], 0);
}

TEST_F(Mounts, NobodyGetsOnInAFight) {
    Put("mgoose", {0, 1.2f});
    Run(.1);
    ASSERT_TRUE(hero->in_item());
    // The fight begins after contact has been made, so the mount on offer must be withdrawn and
    // not merely kept from being offered.
    scene->OnGameStateChange(RGGameSceneManager::fight);
    Press(attack);
    EXPECT_FALSE(hero->mount || hero->in_item());
}

TEST_F(Mounts, AWeaponTakenInAMechWaitsUnseenUntilItsDriverGetsOut) {
    Ride("m_mech_0");
    const Ref<RGWeapon> rifle = Put<RGWeapon>("weapon_009", {0, .5f});
    Run(.1);
    // With an item in reach the attack key picks it up. The rifle comes to the front of the hero's
    // hand but stays inactive, and the button goes on showing the mech's gun.
    Press(attack);
    ASSERT_TRUE(hero->hand->front_weapon == rifle);
    EXPECT_FALSE(rifle->object()->Active());
    EXPECT_EQ(UICanvas::GetInstance()->weapon_icon->sprite.Name(), "mech_gatling");
    Press(skill);
    EXPECT_TRUE(rifle->object()->Active());
}

TEST_F(Mounts, WhatComesToStandBesideAStunnedHeroIsMountedAfterwards) {
    hero->Dizzy(.3f);
    // Placed on the hero during his .3 seconds of stun, so contact begins while he cannot respond.
    // It must still count as his item once he has recovered.
    const Ref<Object> mech = Put("m_mech_0", {});
    Run(.5);
    EXPECT_TRUE(hero->CompareItem(mech));
}

TEST_F(Mounts, ATalentLeavesAMechsGunOnTheButton) {
    hero->hand->PickUpItem(Put("weapon_186", {}), false);  // throwing stars, of which there are more then
    Run(.1);
    Ride("m_mech_0");
    // Learned while he is driving. What it changes about the weapon in his own hand must not reach
    // the button, which belongs to the mech for now.
    run().LearnBuff(emBuff::MasterShotgun, true);
    EXPECT_EQ(UICanvas::GetInstance()->weapon_icon->sprite.Name(), "mech_gatling");
}

TEST_F(Mounts, TheDragonflysDroneFightsOnlyWhileSomebodyDrives) {
    const Ref<RGEController> foe = PutFoe({4, 0});
    Ride("m_mech_3");
    scene->OnGameStateChange(RGGameSceneManager::fight);
    // No attack key is pressed, so this loss comes from something that fights by itself.
    EXPECT_TRUE(Eventually([&] { return Lost(foe) > 0; }, 6));
    Press(skill);
    // Gives shots that are already on their way a second to land before the count is taken.
    Run(1);
    const int before = Lost(foe);
    Run(4);
    EXPECT_EQ(Lost(foe), before);
}

TEST_F(Mounts, TheDragonflysNeedlesMeetWhoeverStandsHigherOrLower) {
    const Ref<RGMountController> dragonfly = Ride("m_mech_3");
    // Switched off so that its hits cannot make up for needles that miss.
    dragonfly->Find("img/hands/hutch")->SetActive(false);
    int shots = 0, hits = 0;
    dragonfly->hand->front_weapon->onBulletCreate.Add([&](Ref<Object>) { ++shots; });
    for (const float height : {-1.5f, 0.f, 1.1f, 1.5f}) {
        const Ref<RGEController> foe = PutFoe({4, height});
        Run(.3);
        // Both counters start anew for each height, after the foe has settled. More than five
        // shots are demanded below, since hits >= shots would also hold if nothing were fired.
        shots = hits = 0;
        foe->onEnemyHurted.Add([&](Ref<Object>) { ++hits; });
        Press(attack, 2);
        Run(.5);
        EXPECT_GT(shots, 5);
        EXPECT_GE(hits, shots) << height;
        DestroyNow(foe->object());
    }
}

TEST_F(Mounts, AMechHitsWhoStandsCloseToItOnAnySide) {
    const Ref<RGEController> foe = PutFoe({1, 0});
    Run(1);
    for (const char* name : {"m_mech_0", "m_mech_1", "m_mech_2", "m_mech_3", "m_mech_4", "m_mech_5"}) {
        const Ref<RGMountController> mech = Put<RGMountController>(name, {});
        mech->Mount(hero);
        for (int angle = 0; angle < 360; angle += 45) {
            // Measured from the feet, because a rider's own position lies higher, at the seat. The
            // foe is set .9 away at eight angles from 0 to 315.
            foe->SetPosition(FeetOf(hero->object()) + Direction(float(angle)) * .9f);
            Run(.2);
            const int before = Lost(foe);
            Press(attack, .8);
            Run(.5);
            EXPECT_GT(Lost(foe), before) << name << " at " << angle;
        }
        mech->Land();
        DestroyNow(mech->object());
    }
}

TEST_F(Mounts, AVolleyThatCannotBePaidIsNotFired) {
    const Ref<RGEController> foe = PutFoe({3, 0});
    const Ref<RGMountController> stove = Ride("m_mech_1");
    ASSERT_EQ(stove->hand->GetConsume(), 2);
    // The volley costs 2 and only 1 is there. Nothing may be fired, not even the part that could
    // be paid for.
    hero->role_attribute->SetEnergy(1);
    Press(attack, .5);
    EXPECT_EQ(Lost(foe), 0);
}

TEST_F(Mounts, AnUpgradeSeatsTheDriverInTheBetterMech) {
    const Ref<RGMountController> old = Ride("m_mech_2");
    old->Get<MechUpdate>()->UpdateMount();
    Run(1);
    ASSERT_TRUE(hero->mount && !old);
    EXPECT_EQ(hero->mount->GetItemName(), "The Crab★");
    EXPECT_FALSE(hero->mount->Get<MechUpdate>());
    EXPECT_LT(Distance(hero->mount->Position(), middle), .01f);
    // Equality shows that the old mech's speed was taken off before the new one's was added;
    // otherwise the two would sum up.
    EXPECT_NEAR(hero->role_attribute->speed_rate, hero->mount->speedRate, .001);
    EXPECT_EQ(FindAllOfType<UIMech>().size(), 1u);
}

TEST_F(Mounts, AStationLandsOnlyItsOwnMount) {
    const Ref<Object> station = Object::Make("station"), platform = Object::Make("platform");
    station->SetPosition(middle), platform->SetPosition(middle + Vec2{4, 0});
    station->Add<BoxCollider>()->SetTrigger(true);
    const Ref<AutoLandMount> stop = station->Add<AutoLandMount>();
    stop->land_pos_go = platform;
    const Ref<RGMountController> goose = Ride("mgoose");
    // Named only after the hero has mounted within the station's trigger. GetOn's check has thus
    // shown that a station without this name leaves him seated; with it, the goose is moved to the
    // platform and he is set down.
    stop->target_mech_name = "mgoose";
    Run(.1);
    EXPECT_FALSE(hero->mount);
    EXPECT_LT(Distance(goose->Position(), platform->Position()), .01f);
}

TEST_F(Mounts, TheCockpitFlashesBelowHalfHealthAndKeepsOffTheControls) {
    // Changed on the template before Ride, because the cockpit is made from it.
    const Meanwhile all_gauges(ResourcesUtil::Load<UIMech>("ui_mech")->toggleAmount, 1.f);
    const Ref<RGMountController> mech = Ride("m_mech_2");
    Run(1);
    const Ref<UIMech> cockpit = UIMech::instance;
    // Without enough gauges the overlap checks below would pass on next to nothing.
    ASSERT_GE(cockpit->mechItems.size(), 10u);
    const Ref<UICanvas> hud = UICanvas::GetInstance();
    std::vector<Ref<Object>> controls = {hud->stateBar, hud->infoBar, hud->Find("map_info_root"), hud->btnSpecial};
    for (const Ref<Selectable>& button : hud->object()->GetAllInChildren<Selectable>()) controls.push_back(button->object());
    // A boss's bar is cloned into the canvas, so its areas can be measured without a boss in the
    // scene.
    const Ref<Object> boss_bar = Clone(Content::FindTemplate("boss_koi_info"), hud->object())->Find("boss_hp");
    std::vector<Rect> boss;
    for (const char* part : {"frame", "boss_0", "boss_1"}) boss.push_back(boss_bar->Find(part)->Get<Place>()->ScreenArea());
    for (const Ref<UIMechItem>& gauge : cockpit->mechItems) {
        for (const Rect& part : boss) EXPECT_FALSE(part.Overlaps(gauge->Get<Place>()->ScreenArea())) << gauge->Name() << " on a boss's bar";
        for (const Ref<Object>& control : controls) {
            const Rect area = control->Get<Place>()->ScreenArea();
            // The stick hears half of the screen, and the settings show only in the pause.
            if (area.w < 400 && !control->IsChildOf(hud->ui_setting_bar->object())) {
                EXPECT_FALSE(area.Overlaps(gauge->Get<Place>()->ScreenArea())) << gauge->Name() << " on " << control->Path();
            }
        }
    }

    // Armor is emptied so that the blows reach the health. The first takes away half of it at
    // most, which does not count as hurt yet; one point more must tip it over.
    mech->attribute->armor = 0;
    mech->GetHurt(mech->attribute->max_hp / 2, {});
    EXPECT_FALSE(cockpit->isHurt);
    mech->GetHurt(1, {});
    Run(.1);
    EXPECT_LT(cockpit->background->colour.b, .1f);
    Run(.2);
    // A tenth of a second after the blow the background has lost its blue, and .2 later the mech's
    // own colour is back. Alpha is set to 1 so that only the hue is compared.
    EXPECT_EQ(cockpit->background->colour.Alpha(1), cockpit->mechNameColorDict[2]);
    Press(skill);
    Run(.5);
    EXPECT_FALSE(cockpit);
}

// He sits a unit above the floor, where a wall behind him begins.
TEST_F(Mounts, ARiderWithHisBackToAWallSeesAndHitsAndHisShotsStillEndAtWalls) {
    for (const char* name : {"mgoose", "m_mech_0", "m_mech_1", "m_mech_2", "m_mech_4", "m_mech_5"})
        for (const Vec2 away : {Vec2{5, -.3f}, Vec2{3, -4}}) {
            SCOPED_TRACE(name + std::string(away.y < -1 ? ", below" : ", along the wall"));
            const Ref<RGMountController> mount = Ride(name);
            const Ref<Object> wall = PutWall(mount->Position() + Vec2{0, 2}, {16, 2});
            Press("w", .6);
            // Placed from where the mount stands after the push against the wall, not from where
            // the ride began.
            const Ref<RGEController> foe = PutFoe(mount->Position() + away - middle);
            Run(.2);
            EXPECT_TRUE(hero->target_obj == foe->object());
            Press(attack, 1.5);
            EXPECT_GT(Lost(foe), 0);

            DestroyNow(foe->object());                                                             // it may burn on
            const Ref<RGEController> hidden = PutFoe(mount->Position() + Vec2{0, 6.5f} - middle);  // beyond a shell's blast, too
            // Turns him to face the wall again, so that the shots go towards the hidden foe.
            Press("w", .3);
            Press(attack, 1);
            EXPECT_FALSE(hero->target_obj);
            EXPECT_EQ(Lost(hidden), 0);
            Press(skill);
            for (const Ref<Object>& used : {wall, hidden->object(), mount->object()}) DestroyNow(used);
        }
}

// Its picture covers his eyes, his seat or only his weapon.
TEST_F(Mounts, ARiderBesideABlockSeesAndHits) {
    const Ref<RGMountController> mount = Ride("mgoose");
    const Ref<RGEController> foe = PutFoe(mount->Position() + Vec2{4, 0} - middle);
    const Ref<Object> bow = Put("weapon_023", {});
    hero->PickUpItem(bow, false);
    // Centres of a 1 x 1 block relative to the mount. The second, for example, covers .36 to 1.36
    // across and .79 to 1.79 up, while the foe stands at {4, 0}.
    for (const Vec2 block : {Vec2{0, 1.29f}, Vec2{.86f, 1.29f}, Vec2{.2f, 1.79f}, Vec2{.2f, -.53f}}) {
        SCOPED_TRACE("the block is at " + std::to_string(block.x) + ", " + std::to_string(block.y));
        const Ref<Object> wall = PutWall(mount->Position() + block, {1, 1});
        Run(.3);
        EXPECT_TRUE(hero->target_obj == foe->object());
        const int before = Lost(foe);
        // The bow is drawn while the key is down. The time after it lets the arrow fly before the
        // losses are compared.
        Press(attack, 1);
        Run(.8);
        EXPECT_GT(Lost(foe), before);
        DestroyNow(wall);
    }
}

// His seat is as high as the block.
TEST_F(Mounts, WhatARiderPutsDownLiesBeforeHisFoeAndNotBehindABlock) {
    const Ref<RGMountController> mount = Ride("mgoose");
    const Vec2 feet = mount->Position();
    PutFoe(feet + Vec2{4, 0} - middle);
    const Ref<Object> sundial = Put("weapon_299", {});
    hero->PickUpItem(sundial, false);
    // Returns where the frost lands relative to the mount's first position, and destroys it so
    // that the next search finds the new one. If there is none, the failure is reported and an
    // empty place returned, so nothing is read from a null reference.
    const auto put_down = [&] {
        Run(.3);
        Press(attack, .3);
        const Ref<Object> frost = FindObject("frost(Clone)");
        EXPECT_TRUE(frost);
        const Vec2 place = frost ? frost->Position() - feet : Vec2();
        if (frost) DestroyNow(frost);
        return place;
    };
    EXPECT_LT(Distance(put_down(), {4, 0}), .5f);
    // The block is 1 wide around 1.2, so its near side is at .7. The frost must land before that
    // line, although the foe stands beyond it at 4.
    PutWall(feet + Vec2{1.2f, .29f}, {1, 1});
    Run(3);
    EXPECT_LT(put_down().x, .7f);
}

TEST_F(Mounts, ARidersSightsReachAlongTheWallBehindHim) {
    const Ref<RGMountController> mount = Ride("mgoose");
    PutWall(mount->Position() + Vec2{0, 2}, {16, 2});
    Press("w", .6);
    const Ref<Object> rifle = Clone(ResourcesUtil::Load("weapon_182"), hero->Position());
    rifle->name = "weapon_182";
    hero->PickUpItem(rifle, false);
    PutFoe(mount->Position() + Vec2{5, -.3f} - middle);
    Run(.3);
    const Ref<Object> sights = rifle->Find("w/gun_point/aim");
    sights->SetActive(true);
    Run(.1);
    // The foe is 5 away along the wall. Sights that ended at the wall behind the rider would stay
    // much shorter than 3.
    EXPECT_GT(sights->LocalScale().x, 3);
}
