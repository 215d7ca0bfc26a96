// What becomes of all that a hero carries, rides and has paid for, on each way out of the hall, and on each way back.
#include <algorithm>

#include "at_home.h"
#include "game/characters/role_attribute_player.h"
#include "game/cloud/mail_box.h"
#include "game/companions/joining.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/forge.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/lobby/lobby_exit.h"
#include "game/lobby/lobby_object.h"
#include "game/lobby/machines/token_machine.h"
#include "game/lobby/paid_ahead.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/modes/mode_gate.h"
#include "game/run/game_scene_manager.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/title/title.h"
#include "game/weapons/weapon_item_base.h"
#include "game/windows/dialog.h"
#include "game/workshop/slot_window.h"

namespace {

using Strings = std::vector<std::string>;

// The fixture fills a hero's hands, bay and purse through GetEverything, then reads two global
// records to see who holds the goods: InTheRun looks at BattleData, InTheHouse at ItemData. A
// thing that shows up in both has been doubled, and one that shows up in neither is lost.
class Goods : public AtHome {
public:
    // The forged weapon, a grown one to eat, a mech, a companion, a blessing, and a ticket for a hero who isn't the player's.
    void GetEverything() {
        // A reference to the global record, so assigning a blank ItemData clears what earlier
        // tests left behind and the lines below go on writing to the same object. All of it is
        // saved before ComeHome builds the hall.
        ItemData& own = ItemData::data();
        own = ItemData();
        own.AddMaterial(ItemData::TryTicketName, 1);
        own.AddMaterial(RGGameConst::MAT_TICKET_BOSSRUSH, 1);
        own.plants[0] = std::make_shared<PlantInfo>(PlantInfo{"plant_shallot", 3, false, false});
        own.plants[1] = std::make_shared<PlantInfo>(PlantInfo{"plant_mandrake", 2, false, false});
        ItemData::Save();
        SetGems(5000);
        ComeHome(emHero::Paladin);
        // The weapon he starts with has to go first: the lists compared later name weapon_008 and
        // weapon_shallot as his only two.
        hero->DropWeapon();
        const Ref<ItemForge> forge = FindOfType<ItemForge>();
        forge->CreateWeapon("weapon_008");
        // Forging hangs the weapon on the rack as a child of slot_0, named after itself. The rack
        // is blank at this point, so the first slot is where it must be.
        forge->trRight->Find("slot_0/weapon_008")->Get<RGWeapon>()->ItemTrigger(hero);
        // Pot 0 yields the weapon_shallot of the later lists, pot 1 the mandrake_pet, which is
        // noted in BattleData's petAdditions and not among the weapons.
        for (const int pot : {0, 1}) ItemPlantPot::GetPotById(pot)->plant->ItemTrigger(hero);
        const Ref<Object> statue = Clone(ResourcesUtil::Load("mysterious_statue"), Vec2{0, 40});
        Application::Run(.1);
        for (int press = 0; press < 2; ++press) statue->Get<ItemInterface>()->ItemTrigger(hero);
        const Ref<ItemMechRoom> bay = ItemMechRoom::GetInstance();
        // The assignment is itself the argument, so the name in the record and the mech that is
        // built can't differ.
        bay->CreateMech(ItemData::data().mechInRoom = "m_mech_0");
        ItemData::Save();
        Application::Run(.1);
        // Riding comes last, once both weapons are in his hands, because a rider's weapons are
        // hidden. The short run before it lets the new mech settle in the bay.
        bay->container->GetInChildren<RGMountController>()->Mount(hero);
        Application::Run(.2);
    }

    // Flattens the run's record into one sorted list of names. Which blessing it is varies, so any
    // index but 0 becomes the one word "blessing"; tests that care about the kind read statueIndex
    // themselves.
    static Strings InTheRun() {
        const BattleData& run = BattleData::data();
        Strings goods;
        for (const WeaponInBattle& weapon : run.weapons) goods.push_back(weapon.weaponName);
        goods.insert(goods.end(), run.petAdditions.begin(), run.petAdditions.end());
        if (!run.mountName.empty()) goods.push_back(run.mountName);
        if (run.statueIndex != 0) goods.push_back("blessing");
        return Sorted(goods);
    }
    // Looks for two weapon names only, and by their whole text: "weapon_008 wi_ember" would not
    // count as weapon_008. Each copy adds an entry, so a rack with two of weapon_008 gives the
    // name twice and fails the comparison. Tickets add one entry, however many there are.
    static Strings InTheHouse() {
        const ItemData& own = ItemData::data();
        Strings goods;
        for (const std::string weapon : {"weapon_008", "weapon_shallot"})
            for (int k = int(std::ranges::count(own.forgeWeapons, std::optional(weapon))); k > 0; --k) goods.push_back(weapon);
        if (!own.mechInRoom.empty()) goods.push_back(own.mechInRoom);
        if (own.GetMaterialCount(ItemData::TryTicketName) > 0) goods.push_back("ticket");
        return Sorted(goods);
    }
    // Works on a copy, so the caller's list keeps its order. The comma makes the sort happen
    // before the list is returned.
    static Strings Sorted(Strings list) { return std::ranges::sort(list), list; }

    // Gives up after 1500 steps, so a way that leads nowhere ends in a failed assertion instead of
    // a hang. The name is checked again after the extra .2, which also catches a scene that has
    // already moved on.
    static bool ComesTo(const std::string& scene) {
        for (int i = 0; i < 1500 && (Scene::Name() != scene || Scene::Loading()); ++i) Application::Step();
        Application::Run(.2);
        return Scene::Name() == scene;
    }
    // Finds a component by the name of its class, for kinds that are only known here as text. The
    // first match wins, and an empty Ref means there is none; the callers use the result at once,
    // so the thing has to be in the hall.
    static Ref<Behaviour> Called(const char* kind) {
        for (const Ref<Behaviour>& thing : FindAllOfType<Behaviour>())
            if (thing->Class().name == kind) return thing;
        return {};
    }
    // Some exits want more than one press. Three is the limit, and the loop stops as soon as the
    // exit is taken, so no press falls into a departure that is under way.
    void Press(const Ref<Object>& thing) {
        for (int press = 0; press < 3 && !LobbyExit::Taken(); ++press) thing->Get<ItemInterface>()->ItemTrigger(hero);
    }

    using AtHome::ComeHome;
    using AtHome::hero;
};

// --- The ways out ---

void Portal(Goods& at) { at.hero->mount->SetPosition({0, 3.2f}); }
// Being a template, each mode yields a plain function that fits the pointer in Way. If no gate has
// the mode, nothing is pressed and the ComesTo that follows reports it.
template <emGameMode mode> void Gate(Goods& at) {
    for (const Ref<ModeGate>& gate : FindAllOfType<ModeGate>())
        if (gate->mode == mode) at.Press(gate->object());
}
void BossRush(Goods& at) {
    // The flag has to be up before the door is pressed, since the press is what starts the
    // departure.
    RGGameProcess::Inst()->use_br_ticket_flag = true;
    at.Press(FindObject("/room")->Find("objects/npc_bossrush_mgr/bossrush_door"));
}
// A string literal can't be a template argument, but a named array with static storage can. That
// is why the class names stand as constants on the next line.
template <const char* kind> void Thing(Goods& at) { at.Press(Goods::Called(kind)->object()); }
constexpr char sandbox[] = "SBEnterGate", dummy[] = "PracticeDummy", trainer[] = "AdvanceToturialManager";

// --- The ways back ---

void ByTheDoor() { Goods::Called("PracticeDoor")->Get<ItemInterface>()->ItemTrigger(Focus::OwnHero()); }
void ByTheLastLesson() { RGGameProcess::Inst()->NextScene(); }
// Expects the title to be loaded and returns without waiting for the hall; the caller does that
// with ComesTo("HeroRoom"). The dialog is confirmed only if it is there, because not every way
// back leaves something that could be continued.
void BeginAnew() {
    PlayerSaveData::has_tutorial = 1;  // nothing to learn first
    Application::Run(1);
    FindOfType<UITitle>()->BtnNewGameClick();
    Application::Run(.5);
    if (const Ref<UIWindowDialog> question = FindOfType<UIWindowDialog>()) question->Confirm();  // the race could go on
}
// A failed ASSERT leaves only this function, not the test that called it. The test then stops at
// its own wait for HeroRoom.
void ByLeaving() {
    UICanvas::GetInstance()->BtnRetryClick();
    ASSERT_TRUE(Goods::ComesTo("Title"));
    BeginAnew();
}
// Taps its way through the statement, four times at most, and stops once the scene has changed, so
// that no key press reaches the next scene.
void ReadStatement() {
    ASSERT_TRUE(Goods::ComesTo("Statements"));
    for (int tap = 0; tap < 4 && Scene::Name() == "Statements"; ++tap) PressAndWait("return"), Application::Run(1);
}
void ByFalling() { RGGameProcess::Inst()->GameFail(), ReadStatement(); }
void ByEndingIt() { UICanvas::GetInstance()->BtnRetryClick(), ReadStatement(); }
// The longest way back: from the editor into his own map, death there, the statement, then a level
// once more, and from that one out by the title.
void ByFallingOnHisMap() {
    // The scene's name alone isn't enough. The hero has to exist and be awake before he can be
    // made to do anything, and he is looked up anew at each step because a new scene brings a new
    // one.
    const auto in_the_level = [] {
        for (int i = 0; i < 1500 && !(Scene::Name() == "Scene_Game" && Focus::OwnHero() && Focus::OwnHero()->awake); ++i)
            Application::Step();
    };
    in_the_level();
    FindOfType<UIWindowSandbox>()->OnClick_Play();
    // The editor and the map it starts are both called Scene_Game. Without seeing Loading in
    // between, the next wait would be satisfied by the level he is just leaving.
    ASSERT_TRUE(Goods::ComesTo("Loading"));
    in_the_level();
    // Set before the blow falls, so that he counts as already reborn when he dies and the
    // statement is what comes next.
    PlayerSaveData::has_reborn = true;
    Focus::OwnHero()->Dead({});
    ReadStatement();
    in_the_level();
    ByLeaving();
}
// Stands for closing the game and starting it again. Both records in memory are dropped before the
// title loads, so whatever comes back afterwards must have been saved.
void ByAnotherStart() {
    BattleData::ResetData(), ItemData::ResetData();
    Scene::Load("Title");
    ASSERT_TRUE(Goods::ComesTo("Title"));
    BeginAnew();
}

// One exit of the hall. The test reaches it by calling out, waits for leads_to, and then judges by
// back: an empty list means a run that takes the goods along, any other means that they must be
// waiting at home.
struct Way {
    const char *name, *leads_to;
    void (*out)(Goods&);
    std::vector<void (*)()> back;  // none: all of it comes along
};

// The first four ways are real runs and the other five have three ways back each, so the test
// calls GetEverything 4 + 5 * 3 = 19 times. The position in the list is what a failure prints:
// "back by way 1" under "sandbox" is ByLeaving.
const Way ways[] = {
    {"portal", "Scene_Game", Portal, {}},
    {"boss rush", "Scene_Game", BossRush, {}},
    {"defence", "Scene_Plot_Defence", Gate<emGameMode::Defence>, {}},
    {"arena", "Scene_Game", Gate<emGameMode::Endless>, {}},
    {"match", "Scene_Game", Gate<emGameMode::Soccer>, {ByFalling, ByEndingIt, ByAnotherStart}},
    {"sandbox", "Scene_Game", Thing<sandbox>, {ByFallingOnHisMap, ByLeaving, ByAnotherStart}},
    {"race", "Scene_Game", Gate<emGameMode::RacingCar>, {ByFalling, ByEndingIt, ByAnotherStart}},
    {"practice", "Scene_Practice", Thing<dummy>, {ByTheDoor, ByLeaving, ByAnotherStart}},
    {"training", "Scene_Tutorial", Thing<trainer>, {ByTheLastLesson, ByLeaving, ByAnotherStart}},
};

TEST_F(Goods, ComeAlongOrWaitAtHome) {
    // Written in sorted order, because InTheRun sorts. The underscore comes before the small
    // letters, which puts m_mech_0 ahead of mandrake_pet. The ticket isn't listed since InTheRun
    // doesn't look for it; that it is spent shows in the empty house.
    const Strings brought = {"blessing", "m_mech_0", "mandrake_pet", "weapon_008", "weapon_shallot"};
    for (const Way& way : ways) {
        SCOPED_TRACE(way.name);
        if (way.back.empty()) {
            GetEverything();
            way.out(*this);
            ASSERT_TRUE(ComesTo(way.leads_to));
            BattleData::Load();  // as whoever continues it does
            EXPECT_EQ(InTheRun(), brought);
            EXPECT_EQ(InTheHouse(), Strings());
            ComeHome();
            EXPECT_EQ(BattleData::data().statueIndex, 0) << "the run has used it";
        }
        for (std::size_t i = 0; i < way.back.size(); ++i) {
            SCOPED_TRACE("back by way " + std::to_string(i));
            GetEverything();
            // The statue may give any of several blessings, so the index is remembered here and
            // the very same one is expected after the return.
            const int blessing = BattleData::data().statueIndex;
            way.out(*this);
            ASSERT_TRUE(ComesTo(way.leads_to));
            // Applies to Scene_Game only and is true for the other scenes. The string_view makes
            // it a comparison of text instead of pointers. What it rules out is a hero whose one
            // weapon has no name.
            EXPECT_TRUE(way.leads_to != std::string_view("Scene_Game") || InTheRun() != Strings{""}) << "his hands are empty";
            // The blessing is laid aside while he is away, so that a visit which isn't a run can't
            // use it up.
            EXPECT_EQ(BattleData::data().statueIndex, 0);
            way.back[i]();
            ASSERT_TRUE(ComesTo("HeroRoom"));
            // The harvested weapon_shallot hangs on the rack like the forged one, although it came
            // from a pot. The mech he rode is back in its bay.
            EXPECT_EQ(InTheHouse(), (Strings{"m_mech_0", "ticket", "weapon_008", "weapon_shallot"}));
            EXPECT_EQ(BattleData::data().statueIndex, blessing);
            // The companion is checked on its own: it is kept in BattleData, where InTheHouse
            // doesn't look.
            EXPECT_EQ(BattleData::data().petAdditions, Strings{"mandrake_pet"});
        }
    }
}

TEST_F(Goods, WhoLeavesTheHallIsToldWhatHeWouldLose) {
    // Clicks the way home in the pause window and tells whether a question came up. If none does,
    // the click has already sent him off to the title.
    const auto asked = [&] {
        const Ref<UIWindowPause> pause = FindOfType<UIWindowPause>(true);
        pause->ShowWindow();
        Application::Run(.3);
        pause->BtnHomeClick();
        return pause->btn_bar2->ActiveSelf();
    };
    ComeHome();
    EXPECT_FALSE(asked());
    ASSERT_TRUE(ComesTo("Title"));

    GetEverything();
    EXPECT_TRUE(asked());
    // A second goes by so that a departure which didn't wait for the answer would show in the
    // scene's name.
    Application::Run(1);
    ASSERT_EQ(Scene::Name(), "HeroRoom");
    FindOfType<UIWindowPause>()->BtnYesClick();
    ASSERT_TRUE(ComesTo("Title"));
    ComeHome();
    EXPECT_EQ(InTheRun(), Strings{"weapon_000"}) << "he has given it up";
}

TEST_F(Goods, AFullHouseLosesNothing) {
    // Five weapons for a rack of four slots, and further down two mechs for one bay. The list is
    // in sorted order, as it is compared with the result of Sorted.
    const Strings forged = {"weapon_008", "weapon_009", "weapon_026", "weapon_027", "weapon_028"};
    ItemData::data() = ItemData();
    ItemData::data().forgeWeapons = {"weapon_008", "weapon_009", "weapon_026", "weapon_027"};
    ItemData::data().mechInRoom = "m_mech_0";
    ItemData::Save();
    ComeHome();
    // Holds on to the weapon before it is taken, because afterwards the slot no longer has it. Its
    // name is returned so that the test knows what went along.
    const auto take = [&](int slot) {
        const Ref<Object> weapon = FindOfType<ItemForge>()->trRight->Child(slot)->Child(0);
        weapon->Get<RGWeapon>()->ItemTrigger(hero);
        return weapon->name;
    };
    // One is in his hand, another takes its place; and he rides while the bay has been filled again.
    take(0);
    FindOfType<ItemForge>()->CreateWeapon("weapon_028");
    const Ref<ItemMechRoom> bay = ItemMechRoom::GetInstance();
    bay->container->GetInChildren<RGMountController>()->Mount(hero);
    bay->CreateMech("m_mech_1");
    Application::Run(.1);
    Press(Called(dummy)->object());
    ASSERT_TRUE(ComesTo("Scene_Practice"));

    // What has no place comes out as soon as another has gone into a run.
    ComeHome();
    EXPECT_TRUE(FindOfType<ItemForge>()->trRight->Find("slot_0/weapon_008")) << "he looks for what he has just had in his hands";
    // The mech's name is read before he mounts and leaves, since the record will name the other
    // one once this has gone into the run.
    const std::string used = take(1), ridden = ItemData::data().mechInRoom;
    ItemMechRoom::GetInstance()->container->GetInChildren<RGMountController>()->Mount(hero);
    Portal(*this);
    ASSERT_TRUE(ComesTo("Scene_Game"));
    ComeHome();
    // The weapon that went into the run plus the four on the rack must be the five of the start. A
    // lost weapon makes the list too short, a doubled one makes it differ.
    Strings all = {used};
    const Ref<Object> rack = FindOfType<ItemForge>()->trRight;
    for (int slot = 0; slot < rack->ChildCount(); ++slot)
        if (rack->Child(slot)->ChildCount()) all.push_back(rack->Child(slot)->Child(0)->name);
    EXPECT_EQ(Sorted(all), forged);
    EXPECT_EQ(Sorted({ridden, ItemData::data().mechInRoom}), (Strings{"m_mech_0", "m_mech_1"}));
}

// A closed window is no answer to a question.
TEST_F(Goods, AClosedWindowLosesNothing) {
    GetEverything();
    // He hasn't left the hall: the weapons are in his hands and he sits on the mech. They have to
    // come back from what was saved while he was still there.
    ByAnotherStart();
    ASSERT_TRUE(ComesTo("HeroRoom"));
    EXPECT_EQ(InTheHouse(), (Strings{"m_mech_0", "ticket", "weapon_008", "weapon_shallot"}));
    EXPECT_NE(BattleData::data().statueIndex, 0);
}

// Nor does it bring back what was used up before.
TEST_F(Goods, WhatIsDoneInTheHouseOutlastsItsWindow) {
    ItemData::data() = ItemData();
    ItemData::data().forgeWeapons = {"weapon_008", "weapon_139"};
    ItemData::data().mechInRoom = "m_mech_0";
    ItemData::Save();
    ComeHome();
    const Ref<ItemForge> forge = FindOfType<ItemForge>();
    const Ref<ItemMechRoom> bay = ItemMechRoom::GetInstance();
    const auto take = [&](const char* weapon) { FindObject(weapon)->Get<RGWeapon>()->ItemTrigger(hero); };
    // Read from the run's record and not from the hero, because it is compared again after a
    // restart, when another hero object stands in the hall.
    const auto strength = [] { return BattleData::data().GetAdditionAttribute(emRoleAttribute::MaxHp); };

    // A meal that makes him stronger.
    take("weapon_139");
    hero->role_attribute->hp = hero->role_attribute->max_hp;
    for (const Ref<IWeaponSpecial>& special : hero->hand->front_weapon->object()->GetAll<IWeaponSpecial>()) special->WeaponSpecial(true);
    // The meal takes a while to work. The loop ends as soon as the bonus is noted, or after 300
    // steps, and then the check below fails.
    for (int i = 0; i < 300 && strength() == 0; ++i) Application::Step();
    const int eaten = strength();
    EXPECT_GT(eaten, 0);
    // Drops the copy in memory, so that the count on the next line is taken from what has been
    // saved.
    ItemData::ResetData();
    EXPECT_EQ(std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>("weapon_139")), 0)
        << "whoever kills the game now can eat it again";
    // A rider's weapons are hidden, and while he rides his mech another is built.
    take("weapon_008");
    bay->container->GetInChildren<RGMountController>()->Mount(hero);
    forge->CreateWeapon("weapon_009");
    bay->CreateMech("m_mech_1");
    // Four things must survive at this point: weapon_008 hidden in the rider's hands, weapon_009
    // on the rack, the mech under him and the one in the bay. KeepAll is called after the last of
    // them exists.
    KeptAtHome::KeepAll();
    ByAnotherStart();
    ASSERT_TRUE(ComesTo("HeroRoom"));
    EXPECT_EQ(strength(), eaten);
    Strings all;
    // Counts what really hangs in the hall and not what the record says, so a weapon that is noted
    // but never built would be missed here.
    for (const Ref<WeaponOfTheRack>& weapon : FindAllOfType<WeaponOfTheRack>()) all.push_back(weapon->Name());
    EXPECT_EQ(Sorted(all), (Strings{"weapon_008", "weapon_009"}));

    // Only one fits into the bay. The other comes when the first has gone into a run.
    Strings mechs;
    // Each visit notes the mech in the bay and rides it into a run. Which one comes first is left
    // open; that they are two different ones is what the sorted list proves.
    for (const int visit : {1, 2}) {
        SCOPED_TRACE(visit);
        ComeHome();
        mechs.push_back(ItemData::data().mechInRoom);
        ItemMechRoom::GetInstance()->container->GetInChildren<RGMountController>()->Mount(hero);
        Portal(*this);
        ASSERT_TRUE(ComesTo("Scene_Game"));
    }
    EXPECT_EQ(Sorted(mechs), (Strings{"m_mech_0", "m_mech_1"}));
}

// The rules may have been accepted after all of it was paid for.
TEST_F(Goods, WhatARunsRulesForbidWaitsForTheNextOne) {
    GetEverything();
    // The shallot was picked up last, so weapon_008 is the one at his back. With an attachment,
    // the house notes a weapon as its name, a space and the item.
    hero->hand->GetBackWeapon(true)->SetWeaponItems({"wi_ember"}, false);
    // Puts a particular blessing in place of the one the statue gave. AllAlone holds this one
    // back, while MelleOnly lets it through, as the two runs below show.
    BattleData::data().statueIndex = Joining::blessing;
    BattleData::data().factors = {emBattleFactor::MelleOnly, emBattleFactor::AllAlone};
    const auto gun = [] { return std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>("weapon_008 wi_ember")); };
    EnterALevel();
    // MelleOnly keeps weapon_008 at home, AllAlone the companion and the blessing. What neither
    // rule touches, the mech and the shallot, goes along.
    EXPECT_EQ(InTheRun(), (Strings{"m_mech_0", "weapon_shallot"}));
    EXPECT_FALSE(FindOfType<RGPetController>());
    // The attachment has to stay on its weapon at home and not turn up in the level by itself.
    EXPECT_FALSE(FindOfType<WeaponItemBase>());
    EXPECT_EQ(gun(), 1);

    ComeHome();
    EXPECT_EQ(BattleData::data().petAdditions, Strings{"mandrake_pet"});
    EXPECT_EQ(BattleData::data().statueIndex, Joining::blessing);
    EXPECT_EQ(gun(), 1);
    hero->DropWeapon();
    FindObject("weapon_008")->Get<RGWeapon>()->ItemTrigger(hero);
    // Without AllAlone the companion and the blessing may come now. The weapon is forbidden still,
    // so weapon_shovel is listed in its stead, and the mech is missing because the first run had
    // it.
    BattleData::data().factors = {emBattleFactor::MelleOnly};
    EnterALevel();
    EXPECT_EQ(InTheRun(), (Strings{"blessing", "mandrake_pet", "weapon_shovel"}));
    EXPECT_EQ(gun(), 1);
}

TEST_F(Goods, NoCompanionIsSoldOrHarvestedWhereNobodyMayCome) {
    ItemData::data() = ItemData();
    ItemData::data().plants[1] = std::make_shared<PlantInfo>(PlantInfo{"plant_mandrake", 2, false, false});
    ItemData::Save();
    ComeHome();
    const Ref<ItemPlant> plant = ItemPlantPot::GetPotById(1)->plant;
    // The order matters: the refusal has to come first, because it must leave the plant standing
    // for the second pass, which harvests it.
    for (const bool alone : {true, false}) {
        // The bool serves as a count: true puts the factor in once, false leaves the list empty.
        BattleData::data().factors.assign(alone, emBattleFactor::AllAlone);
        plant->ItemTrigger(hero);
        EXPECT_EQ(BattleData::data().petAdditions.empty(), alone);
    }
    BattleData::data().factors = {emBattleFactor::AllAlone};
    std::set<int> blessings;
    // Sixty seeds, 1 to 60, each with a full purse, no blessing and a fresh statue, so that no
    // purchase depends on the one before. The statue is destroyed at once to make room for the
    // next.
    for (int day = 0; day < 60; ++day) {
        SetGems(5000);
        BattleData::data().statueIndex = 0;
        PlayerSaveData::SetInt("statue_random_seed", day + 1);
        const Ref<Object> statue = Clone(ResourcesUtil::Load("mysterious_statue"), Vec2{0, 40});
        Application::Run(.04);
        for (int press = 0; press < 2; ++press) statue->Get<ItemInterface>()->ItemTrigger(hero);
        blessings.insert(BattleData::data().statueIndex);
        DestroyNow(statue);
    }
    // Of the numbers 1 to 8 only 2 is missing. There is no 0 either, so each of the sixty
    // purchases did give something.
    EXPECT_EQ(blessings, (std::set{1, 3, 4, 5, 6, 7, 8}));
}

// He has left it in the machine.
TEST_F(Goods, AnAttachmentThatWasDrawnForAWeaponGoesAlongWithIt) {
    ComeHome();
    FindOfType<ItemTokenMachine>()->CreateReward("token_equipment_none_1");
    // The name is noted while the hall still stands. He never picks the attachment up, yet it has
    // to be on his weapon in the level.
    const std::string drawn = FindOfType<ItemTokenMachine>()->itemContainer->Child(0)->name;
    EnterALevel();
    EXPECT_EQ(hero->hand->front_weapon->GetWeaponItems(), Strings{drawn});
}

// An egg's weapon is bought, too. What he leaves lying would only fill the rack.
TEST_F(Goods, AnEggsWeaponIsHisWhoHoldsIt) {
    ItemData::data() = ItemData();
    ItemData::data().forgeWeapons.clear();
    ItemData::Save();
    ComeHome();
    for (const char* weapon : {"weapon_026", "weapon_027"}) {
        Hold(weapon);
        // The same false that RandomVisits::Get passes for a prize, a weapon that is his only if
        // he carries it when he leaves.
        ItemForge::GiveToPlayer(hero->hand->front_weapon->object(), false);
    }
    Press(Called(dummy)->object());
    ASSERT_TRUE(ComesTo("Scene_Practice"));
    EXPECT_EQ(std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>("weapon_026")), 0)
        << "the second took its place";
    EXPECT_EQ(std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>("weapon_027")), 1);
}

// In a run it is soon gone from the floor.
TEST_F(Goods, AHauntedWeaponOfHisStaysInTheHouse) {
    ItemData::data() = ItemData();
    ItemData::data().forgeWeapons = {"weapon_219"};
    ItemData::Save();
    for (int visit = 0; visit < 2; ++visit) {
        ComeHome();
        FindObject("weapon_219")->Get<RGWeapon>()->ItemTrigger(hero);
        // Dropped on the first visit only, and left lying for ten seconds. The second visit proves
        // that it is still there, as it must be found to be taken again.
        if (visit == 0) hero->DropWeapon(), Application::Run(10);
    }
    EnterALevel();
    const Ref<RGWeapon> sheet = hero->DropWeapon();
    EXPECT_EQ(sheet->Name(), "weapon_219");
    Application::Run(10);
    // The Ref reads as empty once the weapon is gone.
    EXPECT_FALSE(sheet);
}

// The weapon that it gave has gone with the last hall, though what was paid for waits.
TEST_F(Goods, TheStoneOfGiftsGivesAgainAfterAVisitWithoutARun) {
    for (int visit = 0; visit < 2; ++visit) {
        ComeHome();
        EXPECT_EQ(StaticCustomFactorManager::CurrentFactorId(), "");
        StandBefore("static/gates/stone_of_gifts");
        Use(2);
        EXPECT_TRUE(hero->HoldingWeapon("weapon_003"));
        // The status is set before the note is taken, so the visit ends with something on record
        // and without a run. The next one must begin without a factor all the same, and the stone
        // must give again.
        BattleData::data().SetStatus(3), PaidAhead::Note();
    }
}

// However he came by it. The house gives its own weapons anew at each visit.
TEST_F(Goods, WhatIsPaidForIsHisAndWhatIsLentIsNot) {
    const auto take = [&](const char* weapon) { FindObject(weapon)->Get<RGWeapon>()->ItemTrigger(hero); };
    // Makes an attachment and puts it straight onto the weapon in front. The clone is given the
    // item's own name, as that is the text expected in the house's record.
    const auto fit = [&](const char* item) {
        const Ref<Object> made = Clone(ResourcesUtil::Load(item), hero->Position());
        made->name = item;
        hero->hand->front_weapon->AddWeaponItem(made->Get<WeaponItemBase>());
        Application::Run(.1);
    };
    // One way to come by a weapon. The rack holds a single weapon at the start or an empty name,
    // item is the text expected behind the weapon's name afterwards, with its leading space, and
    // his tells whether the house keeps it at all.
    struct Source {
        const char *name, *rack;
        std::function<void()> get;
        std::string item{};  // fitted to it
        bool his = true;
    };
    const Source sources[] = {
        {"pedlar", "", [&] { StandBefore("static/machines/gem_shop/weapons"), Use(); }},
        {"slot machine", "",
         [&] {
             StandBefore("static/machines/slot_machine"), Use();
             Application::Run(.6);
             const Ref<UISlot> slot = FindOfType<UISlot>();
             slot->RollBtnClick();
             // Three weapons are written over whatever was rolled, so chance plays no part. This
             // has to follow the click, which would otherwise roll over it.
             slot->reslut = {UISlot::weapon, UISlot::weapon, UISlot::weapon};
             Application::Run(8), Use();
         }},
        {"the postman's parcel", "",
         [&] {
             Clone(ResourcesUtil::Load("daily_package"), rug + Vec2{0, .8f});
             Application::Run(.1), StandAt(rug), Use(), Application::Run(1), Use();
         }},
        {"a letter's gift", "",
         [] {
             const Mail letter = BaseEmail::CreatBaseEmail("A letter", "With a gift.", {{"weapon_008", 1}});
             MailBoxManager::Instance().AddEmail(letter);
             MailBoxManager::Instance().GetAward(letter, {});
             MailBoxManager::Instance().RemoveEmail(letter);
             Application::Run(1), PressAndWait("return"), Application::Run(1);
         }},
        {"an attachment on his own", "weapon_008", [&] { take("weapon_008"), fit("wi_ember"); }, " wi_ember"},
        {"an attachment on the hero's", "",
         [&] { FindOfType<ItemTokenMachine>()->CreateReward("token_equipment_none_1"), fit("wi_ember"); }, " wi_ember"},
        {"an older one on the hero's", "", [&] { fit("wi_ember"); }, "", false},
        {"a better weapon", "weapon_001", [&] { take("weapon_001"), fit("wi_gold_leaf"); }},
        {"what was in a painted egg", "weapon_143",
         [&] {
             take("weapon_143");
             for (const Ref<IWeaponSpecial>& special : hero->hand->front_weapon->object()->GetAll<IWeaponSpecial>())
                 special->WeaponSpecial(true);
             Application::Run(3);
         }},
        {"the hero's first", "", [] {}, "", false},
        {"the garden's", "", [&] { take("weapon_shovel"); }, "", false},
        {"the chest's", "", [&] { StandBefore("static/chest"), Use(), Application::Run(1), Use(); }, "", false},
    };
    for (const Source& source : sources) {
        SCOPED_TRACE(source.name);
        ItemData::data() = ItemData();
        ItemData::data().forgeWeapons = {source.rack};
        ItemData::Save();
        PlayerSaveData::furniture_chest = 1;
        SetGems(5000);
        ComeHome();
        source.get();
        // Read only after get(), since a source can leave another weapon in his hand than the one
        // the rack held, as the painted egg does.
        const std::string weapon = hero->GetHoldingWeaponName();
        // The names of the sources take part in the test: those containing "the hero's", and no
        // others, must leave weapon_000 in his hand. Renaming a source can break this.
        EXPECT_EQ(weapon == "weapon_000", std::string_view(source.name).find("the hero's") != std::string_view::npos);
        Press(Called(dummy)->object());
        ASSERT_TRUE(ComesTo("Scene_Practice"));
        ComeHome();
        // All kept names are joined without a separator, so one weapon too many spoils the
        // comparison. For the attachment on his own weapon the text is "weapon_008 wi_ember"; for
        // a lent weapon it must be empty.
        std::string all;
        for (const auto& kept : ItemData::data().forgeWeapons) all += kept.value_or("");
        EXPECT_EQ(all, source.his ? weapon + source.item : "");
        // The record could name an attachment that the weapon doesn't carry, so the one that hangs
        // there is asked, too.
        if (const Ref<WeaponOfTheRack> hangs = FindOfType<WeaponOfTheRack>()) {
            EXPECT_EQ(hangs->Get<RGWeapon>()->GetWeaponItems().size(), source.item.empty() ? 0u : 1u);
        }
    }
}

// The house lends him another one tomorrow.
TEST_F(Goods, ALentWeaponIsHisOnlyWithWhatHisTicketHasPaidFor) {
    // Both cases fit the same drawn item and differ in when weapon_008 is taken. Taken before, it
    // receives the item and the lent weapon is not kept. Taken after, the item sits on weapon_000,
    // which is then kept as a third weapon even though he no longer holds it.
    for (const bool moves_on : {false, true}) {
        SCOPED_TRACE(moves_on);
        ItemData::data() = ItemData();
        ItemData::data().forgeWeapons = {"weapon_008", "weapon_009"};
        ItemData::Save();
        ComeHome();
        const auto take = [&](const char* weapon) { FindObject(weapon)->Get<RGWeapon>()->ItemTrigger(hero), Application::Run(.1); };
        const Ref<ItemTokenMachine> machine = FindOfType<ItemTokenMachine>();
        machine->CreateReward("token_equipment_none_1");
        const Ref<WeaponItemBase> item = machine->itemContainer->Child(0)->Get<WeaponItemBase>();
        const std::string fitted = " " + item->Name();
        if (moves_on) take("weapon_008");
        hero->hand->front_weapon->AddWeaponItem(item);
        if (!moves_on) take("weapon_008"), take("weapon_009");  // which leaves no hand for the lent one
        Press(Called(dummy)->object());
        ASSERT_TRUE(ComesTo("Scene_Practice"));
        Strings all;
        for (const auto& kept : ItemData::data().forgeWeapons)
            if (kept) all.push_back(*kept);
        EXPECT_EQ(Sorted(all),
                  moves_on ? (Strings{"weapon_008" + fitted, "weapon_009"}) : (Strings{"weapon_000" + fitted, "weapon_008", "weapon_009"}));
    }
}

// A visit as players have them: some deeds in any order, and then any way out. What is his is known from what he did alone.
class RandomVisits : public Goods {
public:
    struct Own {
        std::string item;  // fitted to it
        bool prize = false;
    };
    std::map<std::string, Own> weapons;  // no two of a name
    // A multiset, because mechs are built from three names and the same one can come again.
    std::multiset<std::string> mechs;
    RGRandom random;
    std::size_t made = 0;

    static Strings Kept() {
        Strings all;
        for (const auto& kept : ItemData::data().forgeWeapons)
            if (kept) all.push_back(*kept);
        if (!ItemData::data().mechInRoom.empty()) all.push_back(ItemData::data().mechInRoom);
        return Sorted(all);
    }
    Strings Expected() const {
        Strings all(mechs.begin(), mechs.end());
        for (const auto& [name, own] : weapons) all.push_back(name + (own.item.empty() ? "" : " " + own.item));
        return Sorted(all);
    }

    // Walks through the table round and round; made remembers the place between calls. Rows that
    // can't be forged and names he already owns are skipped, which is what lets the map use the
    // name as its key. It ends only if such a row exists.
    std::string NewName() {
        const std::vector<WeaponInfoRow>& all = WeaponInfo::info().weapons;
        for (;;)
            if (const WeaponInfoRow& row = all[made++ % all.size()]; row.forgeable && !weapons.contains(row.name)) return row.name;
    }
    // Null means that the weapon in his hand is lent or that he holds none, so the deed leaves the
    // model alone. The pointer stays valid while other weapons are added, as a map doesn't move
    // its entries.
    Own* Held() {
        const auto held = weapons.find(hero->GetHoldingWeaponName());
        return held == weapons.end() ? nullptr : &held->second;
    }
    Ref<Object> Lay(const std::string& name) {
        const Ref<Object> thing = Clone(ResourcesUtil::Load(name), hero->Position());
        thing->name = name;
        return thing;
    }
    void Take(const Ref<Object>& weapon) { weapon->Get<RGWeapon>()->ItemTrigger(hero); }

    void Forge() {
        const std::string name = NewName();
        FindOfType<ItemForge>()->CreateWeapon(name);
        weapons[name];
    }
    void Get(bool prize) {
        const Ref<Object> weapon = Lay(NewName());
        // Range leaves out its upper end: 0 or 1 here, so he picks it up about half the time and
        // otherwise leaves it on the floor.
        if (random.Range(0, 2)) Take(weapon);
        ItemForge::GiveToPlayer(weapon, !prize);
        weapons[weapon->name].prize = prize;
    }
    void TakeFromTheRack() {
        const Ref<Object> slot = FindOfType<ItemForge>()->trRight->Child(random.Range(0, 4));
        if (slot->ChildCount()) Take(slot->Child(0));
    }
    void Fit() {
        // Looked up before the item is used, so that it is the weapon the item would go to. The
        // model notes it only if the item has ended up on the hero; one that was refused stays
        // where it lay.
        Own* const own = Held();
        const Ref<Object> item = Lay(random.Range(0, 2) ? "wi_lucky_moth" : "wi_spare_light");
        item->Get<WeaponItemBase>()->ItemTrigger(hero);
        if (own && item->IsChildOf(hero->object())) own->item = item->name;
    }
    void ThrowAway() {
        const Ref<RGWeapon> weapon = hero->DropWeapon();
        if (!weapon) return;
        // Erasing by name does nothing for a lent weapon, which the model doesn't know.
        weapons.erase(weapon->Name());
        Destroy(weapon->object());
    }
    // One key for three states: a rider gets off, a mech in the bay is mounted, and an empty bay
    // gets a new one. Only the last changes what he owns.
    void BuildOrRide() {
        const Ref<ItemMechRoom> bay = ItemMechRoom::GetInstance();
        if (hero->mount) return hero->mount->Land();
        if (const Ref<RGMountController> mech = bay->container->GetInChildren<RGMountController>()) return mech->Mount(hero);
        bay->CreateMech("m_mech_" + std::to_string(random.Range(0, 3)));
        mechs.insert(bay->container->Child(0)->name);
        KeptAtHome::KeepAll();
    }

    // Ways 0 to 3 bring everything home: the practice, the race, the title and a killed game. Only
    // way 4 is a real run, which takes what he carries and rides out of the model.
    void Leave(int way) {
        // Has to be settled while the hero still stands in the hall. A prize that he doesn't carry
        // is lost, and the others become ordinary property.
        std::erase_if(weapons, [&](const auto& own) { return own.second.prize && !hero->HasWeapon(own.first); });
        for (auto& [name, own] : weapons) own.prize = false;
        if (way == 0) Press(Called(dummy)->object()), ComesTo("Scene_Practice");
        if (way == 1) Gate<emGameMode::RacingCar>(*this), ComesTo("Scene_Game");
        if (way == 2) UICanvas::GetInstance()->BtnRetryClick(), ComesTo("Title");
        // Nothing here asks for a save, so what he did must have been put on record while the time
        // ran.
        if (way == 3) Application::Run(1.1), ItemData::ResetData();  // the game is killed
        if (way < 4) return;
        for (const std::string& name : Names(hero->hand->GetAllWeapons())) weapons.erase(name);
        // Erases through the iterator, which removes a single mech. Erasing by name would take all
        // of that name out of the model, with the one at home among them.
        if (hero->mount) mechs.erase(mechs.find(hero->mount->Name()));
        EnterALevel();
    }
    static Strings Names(const std::vector<Ref<RGWeapon>>& list) {
        Strings names;
        for (const Ref<RGWeapon>& weapon : list) names.push_back(weapon->Name());
        return names;
    }
};

TEST_F(RandomVisits, NeitherLoseNorDoubleAnything) {
    // A fixed seed, so a failure comes again in the same way.
    random.SetRandomSeed(1);
    ItemData::data() = ItemData();
    ItemData::data().forgeWeapons.clear();
    ItemData::Save();
    SetGems(5000);
    // Stops at the first failure, since the model and the house have parted by then and later
    // visits would only repeat it.
    for (int visit = 0; visit < 60 && !HasFailure(); ++visit) {
        ComeHome();
        // The story lists the deeds by number: "visit 4 0 5, out by way 3" would mean that he
        // forged a weapon, fitted an item and had the game killed.
        std::string story = "visit " + std::to_string(visit);
        // Checked on arrival as well as after leaving, which tells whether a thing went astray on
        // the way in or on the way out.
        ASSERT_EQ(Kept(), Expected()) << story;
        for (int deeds = random.Range(1, 7); deeds > 0; --deeds) {
            const int deed = random.Range(0, 8);
            story += " " + std::to_string(deed);
            if (deed == 0) Forge();
            if (deed == 1 || deed == 2) Get(deed == 2);
            if (deed == 3 || deed == 4) TakeFromTheRack();
            if (deed == 5) Fit();
            if (deed == 6) ThrowAway();
            if (deed == 7) BuildOrRide();
            Application::Run(.1f);
        }
        const int way = random.Range(0, 5);
        Leave(way);
        // Read afresh from what was saved, whichever way he took.
        ItemData::ResetData();
        EXPECT_EQ(Kept(), Expected()) << story << ", out by way " << way;
    }
}

TEST_F(Goods, WhoeverMashesTheKeyAgreesToNothingAndTakesNoWeaponBack) {
    ItemData::data().plants[0] = std::make_shared<PlantInfo>(PlantInfo{"plant_shallot", 1, false, false});
    ItemData::Save();
    ComeHomeTomorrow();
    SetGems(5000);
    // Each press is .08 down and .08 up, so twelve of them take a little under two seconds without
    // a longer pause in between.
    const auto mash = [](int times) {
        while (times-- > 0)
            for (const bool down : {true, false}) Input::PressKey("j", down), Application::Run(.08);
    };
    // He starts to the left of the stands and walks past them with the key held down, so the
    // presses fall on one offer after another.
    StandAt(Thing("static/machines/gem_shop/materials")->Position() - Vec2{5, 1});
    Input::PressKey("d", true);
    mash(12);
    Input::PressKey("d", false);
    EXPECT_EQ(Gems(), 5000) << "he has only walked along the stands";
    StandBefore("static/garden/fence_grotto");
    mash(12);
    EXPECT_EQ(Gems(), 5000);
    // The same key does buy once it has rested for a moment. A single press after the pause is
    // enough, which shows that it was the haste that was refused and not the purchase.
    Application::Run(.2);
    PressAndWait("j");
    EXPECT_LT(Gems(), 5000) << "now he has read it";

    Hold("weapon_shovel");
    StandBefore("static/garden/land_root/pot_0");
    mash(8);
    EXPECT_TRUE(ItemPlantPot::GetPotById(0)->plant) << "it wasn't to be dug out";

    // Both hands are full, so picking up one of the two weapons at his feet lays down weapon_025.
    // The further presses must not swap it back.
    Hold("weapon_009"), Hold("weapon_025");
    StandAt(rug);
    for (const std::string name : {"weapon_004", "weapon_012"}) Clone(ResourcesUtil::Load(name), hero->Position())->name = name;
    Application::Run(.3);
    mash(8);
    EXPECT_FALSE(hero->HasWeapon("weapon_025")) << "it was laid down";
    Application::Run(.3);
    PressAndWait("j");
    EXPECT_TRUE(hero->HoldingWeapon("weapon_025")) << "now he has seen it";
}

}  // namespace
