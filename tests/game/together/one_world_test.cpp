// Whatever one player does with the dungeon's things, weapons and foes, every device ends up with the same.
#include <random>

#include "game/companions/mount_controller.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/chests.h"
#include "game/dungeon/scenery.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/language/text_util.h"
#include "game/objects/coin.h"
#include "game/objects/given.h"
#include "game/objects/item_pickable.h"
#include "game/objects/pots.h"
#include "game/weapons/weapon_item_base.h"
#include "game/windows/window.h"
#include "in_a_level.h"

namespace {

// --- In a device ---

std::multiset<std::string> given;
// Every device has its own copy of these variables, and so keeps its own notes. The ids stay in
// here from room to room, so Approach() offers a thing once in the whole test.
std::set<std::uint64_t> tried;

// Called on every device before anything is built. From then on each device notes what it sees
// given, apart from keepsakes, which are allowed to differ.
void Prepare() {
    OnGiven().Add([](Ref<Object> thing, Given) {
        if (!thing->Get<ItemPickable>()) given.insert(thing->Path());
    });
    // This goes over all heroes and not just the own one, so that a copy has the same health as
    // its original, and enough of it to outlast the foes.
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
        player->controller->role_attribute->hp = player->controller->role_attribute->max_hp = 5000;
}

// Rooms stand ten in a row, 50 apart, starting at 300: number 23 comes to 450/100. The notes on
// what was given are emptied, so Seen() speaks of this room alone, and the own hero enters with
// 5000 coins, against which payments are measured later.
void BuildRoom(const std::string& name, int number) {
    given.clear();
    const Ref<Object> room = Clone(ResourcesUtil::Load(name), Vec2(300 + 50 * (number % 10), 50 * (number / 10)));
    // With this name, the path "/" + name finds the room on every device.
    room->name = name;
    OwnHero()->SetPosition(room->Position() + Vec2{20, 16});
    Coins() = 5000;
}

// That all players can use: keepsakes are each one's own.
std::vector<Ref<Collider>> ThingsIn(const std::string& room) {
    const Vec2 middle = MiddleOf(FindObject("/" + room)->Get<RGRoomX>());
    std::vector<Ref<Collider>> things = Physics::OverlapCircleList(middle, 20);
    // Also leaves out what hangs on a hero, such as the weapon in its hand, since the hero stands
    // within the circle.
    std::erase_if(things, [](const Ref<Collider>& reach) {
        return !reach->Get<ItemInterface>() || reach->Get<ItemPickable>() || reach->GetInParents<RGController>();
    });
    return things;
}

// Goes to something in the room that it hasn't tried, and answers its path.
std::string Approach(const std::string& room) {
    for (const Ref<Collider>& reach : ThingsIn(room)) {
        // The id is noted before the thing is used, so one that does nothing is not offered again.
        // Ids are used because several things may share one path.
        if (!tried.insert(reach->object()->Id()).second) continue;
        OwnHero()->SetPosition(reach->Position() - Vec2{0, .7f});
        return reach->object()->Path();
    }
    return {};
}

// Goes to any of them, whoever else does.
std::string ApproachAny(const std::string& room, int number) {
    // The empty case must go first, as the remainder below can't be taken by zero. With three
    // things, number 7 leads to index 1.
    const std::vector<Ref<Collider>> things = ThingsIn(room);
    if (things.empty()) return {};
    const Ref<Collider> reach = things[number % things.size()];
    OwnHero()->SetPosition(reach->Position() - Vec2{0, .7f});
    return reach->object()->Path();
}

// CountCoins() is called before the presses and PaidForNothing() after them. Coins that went down
// while grants stayed the same mean that the hero paid and got nothing.
int coins_before = 0, grants_before = 0;
void CountCoins() { coins_before = Coins(), grants_before = OwnPlayer()->grants; }
bool PaidForNothing() { return Coins() < coins_before && OwnPlayer()->grants == grants_before; }

void CloseWindows() {
    for (const Ref<RGUIWindow>& window : FindAllOfType<RGUIWindow>())
        if (window->awake) window->CloseBtnClick();
}

// Runs on every device, so each makes its own foe. The parent and the name give it the same path
// everywhere, and the same seed lets its draws agree. As a child of the room's group it is also
// found by FellFoes() and Under().
void BringFoe(const std::string& kind, const std::string& room) {
    const Ref<Object> group = FindObject("/" + room + "/enemy_group");
    const Ref<RGEController> foe = Clone(ResourcesUtil::Load<RGEController>(kind), group->Position() + Vec2{22, 22}, {}, group);
    foe->object()->name = kind;
    foe->start_awake = true;
    foe->SetRGRandomSeed(7);
    OwnHero()->role_attribute->RestoreHealth(5000, false);
}

// Coins and temporary foes are looked for in the whole scene, since they need not hang under the
// room and would otherwise stay behind for the next one.
void TidyUp(const std::string& room) {
    Destroy(FindObject("/" + room));
    for (const Ref<RGCoin>& coin : FindAllOfType<RGCoin>()) Destroy(coin->object());
    for (const Ref<RGEController>& foe : FindAllOfType<RGEController>())
        if (foe->temp_enemy) Destroy(foe->object());
}

// Sleeping foes are left alone, so one call may not be enough. Callers repeat it in waves, with
// time between them for others to wake or appear.
void FellFoes(const std::string& room) {
    for (const Ref<RGEController>& foe : FindObject("/" + room)->GetAllInChildren<RGEController>())
        if (foe->awake && !foe->dead) foe->GetHurt(99999, OwnHero()->object());
}

// The lines come out of the multiset sorted, so the order in which a device happened to find
// things does not matter.
std::string Joined(const std::multiset<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return text;
}

// Foes that are dead or temporary don't count. What remains is what the players could still meet
// or pick up.
std::string Under(const Ref<Object>& place) {
    std::multiset<std::string> lines;
    for (const Ref<RGEController>& foe : place->GetAllInChildren<RGEController>())
        if (!foe->dead && !foe->temp_enemy) lines.insert("lives: " + foe->object()->Path());
    for (const Ref<RGWeapon>& weapon : place->GetAllInChildren<RGWeapon>()) lines.insert("lies: " + weapon->object()->Path());
    return Joined(lines);
}

// Each hero's line holds its weapons, what it rides and its blessing, as in "weapon_008 on foot,
// statue 0". The space before "on" comes from WeaponsOf().
std::string Heroes() {
    std::multiset<std::string> lines{"hired: " + BattleData::data().mercenary.mercenaryName};
    for (const std::string& pet : BattleData::data().petAdditions) lines.insert("follows: " + pet);
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        const Ref<RGController> hero = player->controller;
        lines.insert(
            Format("{0}: {1}on {2}, statue {3}", {hero->Name(), WeaponsOf(player->netId), hero->mount ? hero->mount->Name() : "foot",
                                                  std::to_string(player->battleData->statueIndex)}));
    }
    return Joined(lines);
}

// The text by which devices are compared after a room has been used: the state of the room, what
// was given, what can still be taken, who lives and the heroes. It starts from a copy of the
// notes, so asking twice gives the same answer.
std::string Seen(const std::string& name) {
    const Ref<Object> room = FindObject("/" + name);
    std::multiset<std::string> things = given;
    for (const Ref<Collider>& reach : ThingsIn(name))
        if (reach->Get<RGWeapon>() || reach->Get<WeaponItemBase>() || reach->Get<Pot>() || reach->Get<RGMountController>())
            things.insert("to be taken: " + reach->Name());
    return "room " + std::to_string(room->Get<RGRoomX>()->process) + "\n" + Joined(things) + Under(room) + Heroes();
}

// Rooms with an unstable gate are left out, because using one would take the company away in the
// middle of the round. The rift has a test of its own.
std::string NamesOf(const std::vector<ObjectDistribution>& rooms) {
    std::string names;
    for (const ObjectDistribution& entry : rooms)
        if (entry.IsValid() && !entry.gameObject->GetInChildren<ItemUnstableGate>(true)) names += entry.gameObject->name + " ";
    return names;
}

// --- In the test ---

class OneWorld : public InALevel {
protected:
    // SetUp() reads this, so a class for more players has to change it earlier, in its
    // constructor.
    int players = 2;

    void SetUp() override {
        Begin(players);
        company.AskAll([] { Prepare(); });
    }

    // Lets one player use up to eight things in the room, one after another, and then fells the
    // foes that this has brought. Who uses them is the caller's choice; the other devices just
    // hear of it.
    void UseAllIn(const std::string& room, Device& user) {
        for (int things = 0; things < 8; ++things) {
            const std::string thing = user.Ask([](std::string room) { return Approach(room); }, room);
            if (thing.empty()) break;
            // One press may not be the end of it: a first one can ask or open, a later one buy or
            // take. CompareItem() is asked before each press, since an earlier one may have used
            // the thing up or put another in its place.
            for (int presses = 0; presses < 3; ++presses) {
                company.Run(.25);
                user.Ask([](std::string thing) { OwnHero()->CompareItem(FindObject(thing)) ? Use(thing) : void(); }, thing);
            }
            company.Run(1);
            // A window that stayed open could keep the next press from reaching the room.
            company.AskAll([] { CloseWindows(); });
        }
        // Three waves, a second apart, catch foes that wake late or come after others have fallen.
        for (int waves = 0; waves < 3; ++waves) {
            company.Run(1);
            user.Ask([](std::string room) { FellFoes(room); }, room);
        }
        company.Run(.5);
    }

    // The guest fells it with one blow, after it has fought for a while.
    void Fell(const std::string& kind, int number) {
        SCOPED_TRACE(kind);
        // All these rooms are built from "room_rest", so each gets a name of its own in the same
        // call. Otherwise paths would lead to the wrong room.
        const std::string room = "room_" + std::to_string(number);
        company.AskAll([](std::string room, int number) { BuildRoom("room_rest", number), FindObject("/room_rest")->name = room; }, room,
                       number);
        company.Run(.3);
        company.AskAll([](std::string kind, std::string room) { BringFoe(kind, room); }, kind, room);
        company.Run(4);
        // Only the guest strikes, and the host has to learn of each fall from it. The later waves
        // are for foes that were still asleep or have come out of the first.
        for (int waves = 0; waves < 3; ++waves) {
            guest().Ask([](std::string room) { FellFoes(room); }, room);
            company.Run(.5);
        }
        // The answer is not needed here: Agreed() itself fails the test if the devices see
        // different things.
        Agreed([](std::string room) { return Seen(room); }, room);
        company.AskAll([](std::string room) { TidyUp(room); }, room);
    }

    // The lists depend on the level index. It is set to 4 just for reading them and put back to 0
    // within the same call, so no turn of the host runs with the wrong one.
    std::vector<std::string> SideRooms() {
        const std::string rooms = host().Ask([] {
            BattleData::data().levelIndex = 4;
            const Ref<MapManagerLevel> level = MapManagerLevel::Instance();
            const std::string names = NamesOf(level->room_chest_distributions) + NamesOf(level->room_special_distributions);
            return BattleData::data().levelIndex = 0, names;
        });
        std::vector<std::string> names = Split(rooms, ' ');
        // Each name ends with a space, so splitting leaves an empty entry, which would otherwise
        // be built as a room.
        std::erase(names, "");
        return names;
    }

    // One player uses everything in each side room while the other looks on, and afterwards both
    // must see the same. The rooms are built on all devices under the same number, and so at the
    // same place.
    void VisitSideRooms(Device& user, Device& other) {
        int number = 0;
        for (const std::string& room : SideRooms()) {
            SCOPED_TRACE(room);
            company.AskAll([](std::string room, int number) { BuildRoom(room, number); }, room, number++);
            company.Run(.5);
            UseAllIn(room, user);
            Agreed([](std::string room) { return Seen(room); }, room);
            const bool round = room == "room_bar";  // its drink works on all heroes
            // BuildRoom() gave both 5000 coins. The one who only looks on must still have them,
            // except in the bar, where less than that is expected.
            EXPECT_EQ(other.Ask([] { return Coins(); }) < 5000, round) << "else only the buyer pays";
            company.AskAll([](std::string room) { FindObject("/" + room)->SetActive(false); }, room);
        }
        // An empty list would pass the loop without a single comparison.
        EXPECT_GT(number, 20);

        // What was bought has to survive the change of level too, and be the same on both devices
        // there.
        LeaveLevel();
        ASSERT_TRUE(company.AllReach("Loading"));
        ChooseTalent();
        company.Run(1);
        Agreed([] { return Heroes(); });
    }
};

TEST_F(OneWorld, AGuestUsesAllThatStandsInSideRooms) { VisitSideRooms(guest(), host()); }
// The same round with the roles exchanged, kept out of normal runs by its prefix.
TEST_F(OneWorld, DISABLED_TheHostUsesAllThatStandsInSideRooms) { VisitSideRooms(host(), guest()); }

// Its litter is for the eye alone, and each device shows another one. Rich ore has grown by the time when a guest hears of the room's seed.
TEST_F(OneWorld, FurnitureStandsAlikeWhateverLitterAndOreEachShows) {
    // Positions are taken relative to the room's floor, so they don't depend on where the room
    // stands.
    const auto furniture = [](std::string room) {
        std::multiset<std::string> lines;
        const Ref<Object> floor = FindObject("/" + room)->Get<RGRoomX>()->floor_group;
        for (int k = 0; k < floor->ChildCount(); ++k)
            lines.insert(Format("{0} at {1}/{2}", {floor->Child(k)->name, std::to_string(floor->Child(k)->LocalPosition().x),
                                                   std::to_string(floor->Child(k)->LocalPosition().y)}));
        return Joined(lines);
    };
    company.AskAll([] { MapManager::Instance()->Get<Scenery>()->things = {ResourcesUtil::Load("dead_tree")}; });  // tall ones
    for (const std::string room : {"room_study", "room_ore"}) {
        std::string all;
        // Sixteen seeds for each kind of room. The seed is set in the same call that builds the
        // room, before it, so that all devices start from the same one.
        for (int number = 0; number < 16; ++number) {
            const auto build = [](std::string room, int number) {
                RGGameInfo::Inst()->SetSampleRandomSeed(number);  // which ore is rich goes by it
                BuildRoom(room, number);
            };
            company.AskAll(build, room, number);
            // For the first .2 seconds the host is held, and the guest's room lives on without a
            // word from it. Then the host runs again and the news arrives. Only after both are the
            // rooms compared.
            for (const bool late : {true, false}) {
                host().stalled = late;
                company.Run(.2);
            }
            all += Agreed(furniture, room);
            company.AskAll([](std::string room) { TidyUp(room); }, room);
            company.Run(.1);
        }
        // A single room may well be bare. If all sixteen were, the comparisons above would have
        // compared nothing with nothing.
        EXPECT_NE(all, "") << "no " << room << " had any";
    }
}

class OneWorldOfThree : public OneWorld {
protected:
    // The constructor runs before SetUp(), so the company begins with three.
    OneWorldOfThree() { players = 3; }
};

// Each at something in the room, or at the same thing. SEED=3 presses otherwise.
TEST_F(OneWorldOfThree, DISABLED_WhoPressAtOnceInSideRoomsPayForWhatTheyGet) {
    // Numbers are drawn in the test and handed to the devices. A run can therefore be repeated
    // with the same SEED, which is 1 if none is given.
    std::mt19937 dice(std::getenv("SEED") ? std::atoi(std::getenv("SEED")) : 1);
    int number = 0;
    for (const std::string& room : SideRooms()) {
        SCOPED_TRACE(room);
        company.AskAll([](std::string room, int number) { BuildRoom(room, number); }, room, number++);
        company.Run(.5);
        // Six times in each room, so that later presses meet things which somebody has already
        // used or bought. Two players who draw the same thing compete for it.
        for (int times = 0; times < 6; ++times) {
            std::vector<std::string> things;
            for (Device* each : company.Running())
                things.push_back(each->Ask([](std::string room, int any) { return ApproachAny(room, any); }, room, int(dice() % 1000)));
            // After all have walked to their things and before the first press, so that just the
            // effect of the presses is measured.
            company.AskAll([] { CountCoins(); });
            for (int presses = 0; presses < 3; ++presses) {
                company.Run(.25);
                // Within one round all three press before any device gets another turn, so nobody
                // can have heard of the others' presses yet.
                for (std::size_t k = 0; k < things.size(); ++k)
                    if (!things[k].empty())
                        company[k].Ask([](std::string thing) { OwnHero()->CompareItem(FindObject(thing)) ? Use(thing) : void(); },
                                       things[k]);
            }
            company.Run(1);
            company.AskAll([] { CloseWindows(); });
            // The bar is excepted, because there coins can go down through somebody else's drink,
            // without a grant of one's own.
            for (std::size_t k = 0; k < things.size(); ++k)
                EXPECT_TRUE(room == "room_bar" || !company[k].Ask([] { return PaidForNothing(); }))
                    << "device " << k << " at " << things[k];
            Agreed([](std::string room) { return Seen(room); }, room);
        }
        company.AskAll([](std::string room) { FindObject("/" + room)->SetActive(false); }, room);
    }
}

TEST_F(OneWorld, TheBigChestOpensWhenTwoStandOnItsButtons) {
    Put("chest_big", "chest");
    const auto step_on = [](std::string button) { OwnHero()->SetPosition(FindObject("/chest/" + button)->Position()); };
    const auto weapons = [] { return int(FindObject("/chest")->GetAllInChildren<RGWeapon>().size()); };
    // One hero alone must not open the chest, so nothing may lie there after a second. The guest
    // stays on its button while the host steps on the other.
    guest().Ask(step_on, std::string("button1"));
    company.Run(1);
    EXPECT_EQ(Agreed(weapons), 0);
    host().Ask(step_on, std::string("button2"));
    company.Run(1);
    EXPECT_EQ(Agreed(weapons), 3);
}

// The guest alone uses the gate, and both devices must then build the same other kind of place,
// with the same foes and weapons in it, counted as level 2.
TEST_F(OneWorld, ARiftTakesAllToTheSamePlace) {
    company.AskAll([] { BuildRoom("room_rift_1", 0); });
    company.Run(.5);
    guest().Ask([] { Use(FindOfType<ItemUnstableGate>()->object()->Path()); });
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    EXPECT_NE(Agreed([] { return MapManager::Instance()->Class().name; }), "MapManagerLevel");
    Agreed([] { return Under(MapManager::Instance()->object()); });
    EXPECT_EQ(Agreed([] { return Level(); }), 2);
}

TEST_F(OneWorld, TheSameFoesComeOutOfAGate) {
    company.AskAll([] {
        Clone(ResourcesUtil::Load("room_survive"))->name = "haunted";
        // Each device starts its common random numbers elsewhere, so the foes can't agree just
        // because both devices have drawn alike.
        Random::Seed(OwnPlayer()->netId);  // what sparks and coins draw differs
    });
    company.Run(9);
    // The names are not sorted here: the foes must also have come in the same order.
    const std::string foes = Agreed([] {
        std::string kinds;
        for (const Ref<RGEController>& foe : FindObject("/haunted")->GetAllInChildren<RGEController>()) kinds += foe->Name() + " ";
        return kinds;
    });
    // The space after the last name adds an empty entry, so more than five entries mean at least
    // five foes.
    EXPECT_GT(Split(foes, ' ').size(), 5u);
}

TEST_F(OneWorld, ABossFelledWithOneBlowPaysTheSameOnEveryDevice) { Fell("boss_crucible", 0); }

int shots = 0;

TEST_F(OneWorld, AHerosCopyFiresWhatTheHeroFires) {
    // Counts the bullets of player 2's weapon on each device: the guest counts its own hero's, the
    // host those of the copy.
    company.AskAll([] { HeroOf(2)->hand->front_weapon->onBulletCreate.Add([](Ref<Object>) { ++shots; }); });
    // The key is down for two seconds. The two after its release give the last shots time to reach
    // the host.
    for (const bool pressed : {true, false}) {
        guest().Ask([](bool pressed) { OwnPlayer()->RoleAtk(pressed); }, pressed);
        company.Run(2);
    }
    const int fired = guest().Ask([] { return shots; });
    // More than one shot, or the comparison would say little. The copy may be one off, since it
    // hears of the key a little later.
    EXPECT_GT(fired, 1);
    EXPECT_NEAR(host().Ask([] { return shots; }), fired, 1);
}

TEST_F(OneWorld, AFriendsPiggyBankFiresWhileTheFriendCanPay) {
    Put("weapon_201", "weapon_201");
    // The host has no coins and the guest has 50. If the copy went by the purse of the device it
    // stands on, it would not fire here.
    host().Ask([] { Coins() = 0; });
    guest().Ask([] { Coins() = 50, Use("/weapon_201"); });
    company.Run(.5);
    // Added after the weapon has been taken, because it is bound to whatever is in front in the
    // hand at this time.
    company.AskAll([] { HeroOf(2)->hand->front_weapon->onBulletCreate.Add([](Ref<Object>) { ++shots; }); });
    guest().Ask([] { OwnPlayer()->RoleAtk(true); });
    company.Run(4);
    guest().Ask([] { OwnPlayer()->RoleAtk(false); });
    company.Run(.5);
    const int fired = guest().Ask([] { return shots; });
    EXPECT_GT(fired, 3);
    EXPECT_NEAR(host().Ask([] { return shots; }), fired, 3);
}

TEST_F(OneWorld, TheWidowIsGoneOnAllDevicesOrOnNone) {
    company.AskAll([] { BuildRoom("room_rest", 0); });
    company.Run(.3);
    company.AskAll([] { BringFoe("boss_widow", "room_rest"); });
    int gone = 0, differs = 0;
    // 600 looks, .05 seconds apart, make 30 seconds.
    for (int sample = 0; sample < 600; ++sample) {
        company.Run(.05);
        const auto faded = [] { return int(FindObject("/room_rest/enemy_group/boss_widow")->Get<Animator>()->GetBool("fade")); };
        const int here = host().Ask(faded), there = guest().Ask(faded);
        // Counts how long she is gone on the host, and how often the two devices disagree about
        // it.
        gone += here, differs += here != there;
    }
    // She must have been gone for more than 2.5 seconds in all, or there was nothing to compare.
    // Fewer than 30 differing looks allow 1.5 seconds in total for messages on their way.
    EXPECT_GT(gone, 50);
    EXPECT_LT(differs, 30);
}

int cuts = 0;

// The copies hear of the key going down and up, and of nothing between.
TEST_F(OneWorld, AKeyThatStaysDownCutsOnEveryDevice) {
    company.AskAll([] { BuildRoom("room_rest", 0); });
    // A target that stays in reach and outlasts the blows: its controller is off, its body can't
    // be pushed, and it has far more health than three seconds of cutting can take. It counts as
    // awake, although it does nothing.
    company.AskAll([] {
        const Ref<Object> room = FindObject("/room_rest");
        const Ref<RGEController> foe =
            Clone(ResourcesUtil::Load<RGEController>("enemy_snuffer"), room->Position() + Vec2{21, 16}, {}, room);
        foe->object()->name = "foe";
        foe->temp_enemy = foe->awake = true;
        foe->SetEnabled(false);
        foe->Get<Body>()->SetKinematic(true);
        foe->role_attribute->hp = foe->role_attribute->max_hp = 100'000;
        HeroOf(2)->PickUpItem(Clone(ResourcesUtil::Load("weapon_009"), room->Position()), false);  // a blade cuts nobody
        // Counts blows and not hits, on the guest's hero and on its copy alike.
        HeroOf(2)->OnRoleAttack.Add([] { ++cuts; });
    });
    company.Run(.5);
    guest().Ask([] { OwnPlayer()->RoleAtk(true); });
    company.Run(3);
    guest().Ask([] { OwnPlayer()->RoleAtk(false); });
    company.Run(.5);
    const int own = guest().Ask([] { return cuts; });
    // Three seconds with the key down must give many cuts. One or two would also come from a copy
    // that reacts just to the press itself.
    EXPECT_GE(own, 9);
    EXPECT_NEAR(host().Ask([] { return cuts; }), own, 2);
}

// These two take minutes: run them after a change to many weapons or foes.
TEST_F(OneWorld, DISABLED_AGuestFightsWithEveryWeapon) {
    // Only the number of rows is fetched here, and each name when its turn comes.
    const int count = host().Ask([] { return int(WeaponInfo::info().weapons.size()); });
    company.AskAll([] { BuildRoom("room_rest", 0); });
    for (int row = 0; row < count; ++row) {
        const std::string weapon = host().Ask([](int row) { return WeaponInfo::info().weapons[row].name; }, row);
        SCOPED_TRACE(weapon);
        // On every device a weapon and a foe are put beside the heroes, with energy and health
        // filled up so that none runs short over the many rows. The row in the foe's name keeps
        // its path apart from that of an earlier one.
        const auto arrange = [](std::string weapon, int row) {
            const Ref<Object> room = FindObject("/room_rest");
            Clone(ResourcesUtil::Load(weapon), room->Position() + Vec2{20, 25})->name = weapon;
            const Ref<Object> foe = Clone(ResourcesUtil::Load("enemy_snail"), room->Position() + Vec2{22, 17}, {}, room);
            foe->name = "foe_" + std::to_string(row);
            foe->Get<RGEController>()->start_awake = true;
            OwnHero()->SetPosition(room->Position() + Vec2{20, 17});
            OwnHero()->role_attribute->RestoreEnergy(999, false, false);
            OwnHero()->role_attribute->RestoreHealth(5000, false);
        };
        company.AskAll(arrange, weapon, row);
        company.Run(.2);
        guest().Ask([](std::string weapon) { Use("/" + weapon); }, weapon);
        // The waiting comes before the key changes: after .4 seconds it goes down, and 1.2 seconds
        // later up, so weapons that need to be charged get some time.
        for (const bool pressed : {true, false}) {
            company.Run(pressed ? .4 : 1.2);
            // The hero's item is cleared first. With one set, the button could pick up what lies
            // there instead of attacking.
            guest().Ask([](bool pressed) { OwnHero()->SetItemtf({}), OwnPlayer()->RoleAtk(pressed); }, pressed);
        }
        company.Run(.7);
        host().Ask([] { FellFoes("room_rest"); });
        company.Run(.3);
        // Some things taken up this way are ridden and not held, so the mount is compared together
        // with the hand.
        Agreed([] { return WeaponsOf(2) + (HeroOf(2)->mount ? "rides" : ""); });
        // Removes the weapons that lie about, but not those which somebody carries, so that the
        // next row begins with a clear floor.
        company.AskAll([] {
            for (const Ref<RGWeapon>& lying : FindAllOfType<RGWeapon>())
                if (!lying->GetInParents<RGBaseController>(true) && lying->can_use) Destroy(lying->object());
        });
    }
}

TEST_F(OneWorld, DISABLED_EveryFoeFallsAlikeAndLeavesTheSame) {
    // Takes the foes from the templates, so a new one is included without being listed here.
    // Variants, temporary foes and the battery that belongs to a chest are left out.
    const std::string foes = host().Ask([] {
        std::string names;
        for (const std::string& name : Content::Templates()) {
            const Ref<RGEController> foe = Content::FindTemplate(name)->Get<RGEController>();
            const bool variant = name.ends_with("_ex") || name.ends_with("_young") || name.starts_with("rush_"),
                       part_of_chest = bool(foe && foe->object()->Get("EnemyAIChestBattery"));
            if (foe && !foe->temp_enemy && !variant && !part_of_chest) names += name + " ";
        }
        return names;
    });
    // Each foe gets a number and so a room and a place of its own. The empty entry after the last
    // space is skipped and uses no number.
    for (int number = 0; const std::string& kind : Split(foes, ' '))
        if (!kind.empty()) Fell(kind, number++);
}

}  // namespace
