// What a press does is decided on the hero's own device. Here another one stands still meanwhile, hears of several presses at once, and has
// to come to the same end.
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_hand.h"
#include "game/companions/summons/battery_controller.h"
#include "game/companions/wild_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/weapon_item_base.h"
#include "ledger.h"

namespace {

// --- In a device ---

// All that a press could leave behind, of every hero.
std::string Heroes() {
    std::string all;
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        const Ref<RGController> hero = player->controller;
        const Ref<RGWeapon> held = hero->hand->front_weapon;
        IWeaponSpecial* const special = held ? held->weaponSpecial() : nullptr;
        all += Format("{0} holds {1}in way {2}, {3}, rides {4}, ",
                      {hero->Class().name, WeaponsOf(player->netId), std::to_string(special ? special->WayNow() : 0),
                       held && held->object()->ActiveSelf() ? "shown" : "hidden", hero->mount ? hero->mount->Name() : "nothing"});
        all += Format("{0}, pace {1}, slides {2}, feet {3}\n",
                      {hero->SkillRuns() ? "casts" : "rests", std::to_string(std::lround(100 * hero->role_attribute->speed_rate)),
                       std::to_string(std::lround(100 * hero->GetFriction())), std::to_string(hero->rigibody->IsKinematic())});
    }
    return all;
}

int Turrets() {
    return int(std::ranges::count_if(FindAllOfType<RGBatteryController>(), [](const auto& turret) { return !turret->dead; }));
}

void Tap(bool pressed) { OwnHero()->SetItemtf({}), OwnPlayer()->RoleAtk(pressed); }
// As a kill does for the Assassin, which her copies don't hear of.
void Cast() {
    OwnHero()->role_attribute->ReflashSkillCd();
    for (const bool pressed : {true, false}) OwnPlayer()->RoleSkill(pressed);
}
void Special() {
    for (const bool pressed : {true, false}) OwnPlayer()->WeaponSpecial(pressed, emSpecialBtnType::Special);
}

void Do(int deed) {
    if (deed == 0 || deed == 3) Cast();
    if (deed == 1) Special();
    if (deed == 2) OwnPlayer()->SwitchWeapon();
    if (deed > 3) Tap(deed == 4);
}

// --- In the test ---

class Presses : public InALevel {
protected:
    void Meet(const std::vector<std::string>& heroes, const std::string& options = "--until 17") {
        company.Host(int(heroes.size()), options + " --hero " + heroes[0]);
        for (std::size_t k = 1; k < heroes.size(); ++k) company.Join(options + " --hero " + heroes[k]);
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        company.TakeOver();
        company.Run(2);
    }
    // `late` misses what `deed` does, and hears of it in one frame.
    void WhileStill(Device& late, double seconds, const std::function<void()>& deed) {
        late.stalled = true;
        deed();
        company.Run(seconds);
        late.stalled = false;
    }
};

TEST_F(Presses, ACopyCastsWhenItsHeroDoes) {
    Meet({"engineer", "engineer", "elves", "werewolf"});
    Device &elf = company[2], &wolf = company[3];
    for (Device* late : {&host(), &elf}) {
        const int before = Agreed([] { return Turrets(); });
        WhileStill(*late, 3, [&] { guest().Ask([] { Cast(); }), company.Run(1), guest().Ask([] { Cast(); }); });
        company.Run(1);
        EXPECT_EQ(Agreed([] { return Turrets(); }), before + (late == &host() ? 2 : 1)) << "he has three at most";
    }
    // She is stunned when she presses, and walks on afterwards.
    elf.Ask([] { OwnHero()->Dizzy(.5f), Cast(); });
    company.Run(1);
    EXPECT_NE(Agreed([] { return Heroes(); }).find("rests"), std::string::npos);
    // A wolf has no hand for the weapon key. To a late friend he is none yet, or still one.
    Put("weapon_005", "pistol"), Put("weapon_001", "other");
    wolf.Ask([] { Use("/pistol"); });
    company.Run(.5);
    for (Device* late : {&host(), &elf}) {
        WhileStill(*late, 3, [&] { wolf.Ask([] { Cast(); }), company.Run(.6), wolf.Ask([] { OwnPlayer()->SwitchWeapon(); }); });
        company.Run(6);
        Agreed([] { return Heroes(); });
    }
    wolf.Ask([] { Use("/other"); });
    company.Run(.5);
    Agreed([] { return Heroes(); });
    Agreed([] { return Ledger(); });
}

TEST_F(Presses, AWolfIsSeenToStrikeWhateverHeStandsAt) {
    Meet({"knight", "werewolf"});
    Put("weapon_005", "pistol");
    guest().Ask([] { Cast(); });
    company.Run(1);
    guest().Ask([] { OwnHero()->SetItemtf(FindObject("/pistol")), OwnPlayer()->RoleAtk(true); });
    company.Run(.3);
    EXPECT_TRUE(Agreed([] { return HeroOf(2)->anim->GetBool("skill_atk"); }));
}

// All fifteen, four at a time, with either skill. They press whatever there is while another device stands still.
class EveryHero : public Presses, public testing::WithParamInterface<std::tuple<int, int>> {};

TEST_P(EveryHero, IsSeenAsHeIs) {
    const auto [group, skill] = GetParam();
    std::vector<std::string> heroes;
    for (int hero = 4 * group; hero < std::min(hero_count, 4 * group + 4); ++hero) heroes.push_back(LowerCase(NameOf(emHero(hero))));
    ASSERT_NO_FATAL_FAILURE(Meet(heroes, "--until 17 --trained 7 --skill " + std::to_string(skill)));
    for (std::size_t who = 0; who < heroes.size(); ++who)
        for (std::size_t late = 0; late < heroes.size(); ++late) {
            if (late == who) continue;
            SCOPED_TRACE(heroes[who] + " presses, and the device of " + heroes[late] + " is late");
            WhileStill(company[int(late)], .5, [&] {
                for (int deed = 0; deed < 6; ++deed) company[int(who)].Ask([](int deed) { Do(deed); }, deed), company.Run(.7);
            });
            company.Run(12);
            Agreed([] { return Heroes(); });
            Agreed([] { return Ledger(); });
        }
}
INSTANTIATE_TEST_SUITE_P(DISABLED_All, EveryHero, testing::Combine(testing::Range(0, 4), testing::Values(0, 1)));

// The last word speaks once, the gloves' dash ends, and the cudgel grows as often as its hero wants.
TEST_F(Presses, ACopyStrikesAsItsHeroDoes) {
    Begin(3);
    for (const std::string kind : {"weapon_135", "weapon_207", "weapon_192", "weapon_217"})
        for (Device* late : {&host(), &company[2]}) {
            SCOPED_TRACE(kind + (late == &host() ? ", the host is late" : ", a friend is late"));
            Put(kind, kind);
            guest().Ask([](std::string path) { Use(path); }, "/" + kind);
            guest().Ask([] { OwnHero()->SetPosition(MapManager::Instance()->centerPoint + Vec2{0, 4}); });  // no dash leads through a door
            company.Run(.5);
            WhileStill(*late, .5, [&] {
                guest().Ask([] { Special(); }), company.Run(.3), guest().Ask([] { Special(); });
                guest().Ask([] { Tap(true); }), company.Run(2.5), guest().Ask([] { Tap(false); });
            });
            company.Run(4);
            const std::string heroes = Agreed([] { return Heroes(); });
            EXPECT_EQ(heroes.find("weapon_135 "), std::string::npos) << heroes;
            Agreed([] { return Ledger(); });
        }
}

TEST_F(Presses, ACopyFiresWithWhatItsHeroHasJustGained) {
    Begin(2);
    Put("weapon_006", "dear");
    guest().Ask([] { Use("/dear"); });
    company.Run(1);
    guest().Ask([] { OwnHero()->role_attribute->SetEnergy(1); });
    company.Run(.2);
    guest().Ask([] { OwnHero()->role_attribute->RestoreEnergy(20, false, false), OwnPlayer()->RoleAtk(true); });
    company.Run(.1);
    EXPECT_TRUE(Agreed([] { return HeroOf(2)->hand->front_weapon->atk_b(); }));
}

// The skill's button gets him off, but not in the moment when he has got on. A late friend hears of both in one frame.
TEST_F(Presses, ACopyRidesWhatItsHeroRides) {
    Begin(3);
    Put("m_mech_0", "mech");
    WhileStill(company[2], 1, [&] {
        guest().Ask([] { Use("/mech"); }), company.Run(.5);
        EXPECT_TRUE(guest().Ask([] { return bool(OwnHero()->mount); }));
        guest().Ask([] { Cast(); });
    });
    company.Run(1);
    EXPECT_FALSE(Agreed([] { return bool(HeroOf(2)->mount); }));
    Agreed([] { return Heroes(); });
    Agreed([] { return Ledger(); });
}

// He presses at a mech, and calls his own before the host has answered.
TEST_F(Presses, ACalledMechIsThereForAll) {
    Meet({"knight", "engineer", "ranger"}, "--until 17 --trained 7 --skill 1");
    Put("m_mech_0", "mech");
    guest().Ask([] {
        Use("/mech");
        Cast();
    });
    company.Run(1);
    EXPECT_NE(Agreed([] { return Heroes(); }).find("rides m_mech_0(Clone), casts"), std::string::npos);
    Agreed([] { return Ledger(); });
}

// The host falls silent while she draws.
TEST_F(Presses, WhatIsLetGoEndsWithoutTheHostToo) {
    Meet({"knight", "elves"}, "--until 17 --trained 7 --skill 1");
    guest().Ask([] { OwnPlayer()->RoleSkill(true); });
    company.Run(.5);
    EXPECT_TRUE(Agreed([] { return HeroOf(2)->SkillRuns(); }));
    WhileStill(host(), 0, [&] {
        company.Run(7);
        guest().Ask([] { OwnPlayer()->RoleSkill(false); });
        EXPECT_FALSE(guest().Ask([] { return OwnHero()->SkillRuns(); }));
    });
    company.Run(1);
    EXPECT_FALSE(Agreed([] { return HeroOf(2)->SkillRuns(); }));
}

// In a fight somebody takes a weapon, and keeps the key down. The one that he has put down lies at his feet.
TEST_F(Presses, AKeyThatHasTakenSomethingGoesOnOnAllDevices) {
    Begin(2);
    company.AskAll([] {
        const Vec2 middle = MapManager::Instance()->centerPoint;
        Clone(ResourcesUtil::Load("enemy_snuffer"), middle + Vec2{4, 4})->Get<RGEController>()->SetEnabled(false);
        RGGameSceneManager::GetInstance()->game_state = RGGameSceneManager::fight;
    });
    const auto fires = [](int player) { return HeroOf(player)->hand->front_weapon->atk_b(); };
    for (const int player : {1, 2})
        for (const std::string kind : {"weapon_009", "weapon_001"}) {
            SCOPED_TRACE(kind + " of player " + std::to_string(player));
            Device& own = company[player - 1];
            const std::string name = kind + "_" + std::to_string(player);
            Put(kind, name);
            own.Ask([](std::string path) { OwnHero()->SetPosition(FindObject(path)->Position()); }, "/" + name);
            company.Run(.3);
            own.Ask([] { OwnPlayer()->RoleAtk(true); });
            company.Run(1);
            EXPECT_TRUE(Agreed(fires, player));
            EXPECT_NE(Agreed([](int player) { return WeaponsOf(player); }, player).find(name), std::string::npos);
            own.Ask([] { OwnPlayer()->RoleAtk(false); });
            company.Run(.5);
            EXPECT_FALSE(Agreed(fires, player));
            own.Ask([] { OwnHero()->SetPosition(MapManager::Instance()->centerPoint - Vec2{0, 3}); });
            company.Run(.3);
        }
}

TEST_F(Presses, WhatAnAnimalEatsIsGoneOnAllDevices) {
    Begin(3);
    Put("wild_pet", "den"), Put("weapon_005", "pistol");
    const std::string food = guest().Ask([] { return FindOfType<RGWildController>()->food_infos.at(0)->name; });
    Put(food, food);
    guest().Ask([](std::string path) { Use(path); }, "/" + food);
    company.Run(.5);
    company.AskAll([] { HeroOf(2)->hand->front_weapon->SetWeaponItems({"wi_feather"}, false); });
    guest().Ask([] {
        Use(FindOfType<RGWildController>()->object());
        Use("/pistol");
    });
    company.Run(1);
    EXPECT_EQ(Agreed([] { return WeaponsOf(2); }).find(food), std::string::npos);
    Agreed([] { return Ledger(); });
}

Ref<NpcMercenaryController> Mercenary() { return FindOfType<NpcMercenaryController>(); }
std::string ItsWeapon() { return Mercenary()->hand->front_weapon->Name(); }
void Takes(const std::string& path) { RGGameInfo::Inst()->SendMercenaryPickWeapon(RGGetPath::GetNetId(Mercenary()->object()), IdOf(path)); }

// One device hears that the mercenary has taken what it hasn't built yet. Two reach for a weapon at once, and one of them has it.
TEST_F(Presses, AMercenaryHoldsTheSameOnAllDevicesAndFightsOnlyWithThat) {
    Begin(3);
    Put("npc_1", "npc_1"), Put("weapon_005", "pistol");
    company.AskAll([] {
        Mercenary()->SetMaster(HeroOf(1)->object());
        Mercenary()->GetMercenary();
    });
    company.Run(1);
    const auto put = [] { Clone(ResourcesUtil::Load("weapon_005"), OwnHero()->Position() + Vec2{0, 9})->name = "late"; };
    for (Device* each : {&host(), &guest()}) each->Ask(put);
    company.Run(.2);
    host().Ask([] { Takes("/late"); });
    company.Run(.5);
    company[2].Ask(put);
    company.Run(.5);
    EXPECT_EQ(Agreed([] { return ItsWeapon(); }), "late");

    host().Ask([] {
        Use("/pistol");
        Takes("/pistol");
    });
    company.Run(.5);
    EXPECT_EQ(Agreed([] { return ItsWeapon(); }), "late");
    EXPECT_NE(Agreed([] { return WeaponsOf(1); }).find("pistol"), std::string::npos);

    // What it has let go strikes no more.
    company.AskAll([] {
        Mercenary()->hand->DropWeapon();
        Mercenary()->hand->SetAttackTrigger();
    });
    company.Run(1);
}

}  // namespace
