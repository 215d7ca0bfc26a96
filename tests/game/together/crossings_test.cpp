// Evenings at which everything happens at once. Three heroes can't leave two shops alone, ride, cast, change weapons, are stunned
// and fall, with few coins, while one device after the other stands still. When all has been heard, everybody has the same everywhere.
#include <random>

#include "game/data/tables/weapon_info.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "ledger.h"

namespace {

// --- In a device ---

constexpr Vec2 shops{side_rooms, 0};
bool restless = false;

void PressAndLetGo(const std::function<void(bool)>& button) {
    for (const bool pressed : {true, false}) button(pressed);
}

// Acts in about one of twelve frames. `what` then picks the deed: 0 to 39 uses a thing, 40 to 54
// casts, 55 to 64 changes weapons and so on; 98 and 99 do nothing. A draw of 94 makes a guest
// fall, but where the server runs it goes on to RestoreEnergy, so the host doesn't fall by this.
void Fidget(std::mt19937& dice) {
    const Ref<NetPlayerController> player = OwnPlayer();
    const Ref<RGController> hero = OwnHero();
    const auto one_in = [&](int count) { return int(dice() % count) == 0; };
    // For a dead hero `||` stops before one_in and no number is drawn. How far the dice have come
    // thus depends on the game as well as on the seed.
    if (hero->dead || !one_in(12)) return;
    const int what = int(dice() % 100);
    if (what < 40) {
        const std::vector<Ref<Object>> things = UsableThings();
        if (things.empty()) return;
        const Ref<Object> thing = things[dice() % things.size()];
        for (int presses = one_in(2) ? 2 : 1; presses > 0; --presses) Use(thing);
    } else if (what < 55) {
        if (one_in(2)) hero->role_attribute->ReflashSkillCd();
        PressAndLetGo([&](bool pressed) { player->RoleSkill(pressed); });
    } else if (what < 65)
        player->SwitchWeapon();
    else if (what < 72)
        PressAndLetGo([&](bool pressed) { player->WeaponSpecial(pressed, emSpecialBtnType::Special); });
    else if (what < 82)
        hero->SetItemtf({}), player->RoleAtk(true);
    else if (what < 92)
        player->RoleAtk(false);
    else if (what < 94)
        hero->Dizzy(.5f);
    else if (what < 95 && !NetworkServer::active())
        Fall();
    else if (what < 98)
        hero->role_attribute->RestoreEnergy(200, false, false);
}
void BeRestless(int seed) {
    // The callback owns the generator, and `mutable` lets it go on from frame to frame. The hero
    // is looked for each time, because Fidget reads OwnHero without a check of its own.
    World::At(World::frame_end, [dice = std::mt19937(seed)](float) mutable {
        if (restless && OwnHero()) Fidget(dice);
    });
}

// Rooms lie 60 apart; the things stand in a row 3 apart, so eight of them reach from 20 to 41
// beyond shops.x. Player 1 starts at 21 and player 3 at 23, a little below the row. All that is
// cloned here hangs under "place", by which name TidyUp destroys it.
void BuildShops(const std::string& rooms, const std::string& things, int coins) {
    const Ref<Object> place = Object::Make("place");
    Vec2 at = shops;
    for (const std::string& room : Split(rooms, ' ')) Clone(ResourcesUtil::Load(room), at, {}, place), at += Vec2{0, 60};
    float x = shops.x + 20;
    for (const std::string& each : Split(things, ' ')) Clone(ResourcesUtil::Load(each), Vec2{x, 16}, {}, place)->name = each, x += 3;
    Coins() = coins;
    OwnHero()->SetPosition(shops + Vec2{20.f + float(OwnPlayer()->netId), 12});
}

void TidyUp() {
    OwnPlayer()->RoleAtk(false);
    // An elf stands and aims until she is told otherwise, and uses nothing meanwhile.
    if (OwnHero()->aiming()) PressAndLetGo([](bool pressed) { OwnPlayer()->RoleSkill(pressed); });
    Destroy(FindObject("/place"));
    for (const Ref<Object>& thing : UsableThings()) Destroy(thing);
    for (const Ref<RGMountController>& mount : FindAllOfType<RGMountController>()) Destroy(mount->object());
}

// The players come in the order of `controllers`, so another order on one device counts as a
// difference too. "health" is max_hp, and the way is 0 for empty hands or a weapon without a
// special.
std::string Limits() {
    std::string text = Ledger();
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        const Ref<RoleAttributePlayer> state = player->controller->role_attribute;
        const Ref<RGWeapon> held = player->controller->hand->front_weapon;
        IWeaponSpecial* const special = held ? held->weaponSpecial() : nullptr;
        text += Format("player {0}: {1}, health {2}, {3}, {4}, way {5}\n",
                       {std::to_string(player->netId), player->controller->Class().name, std::to_string(state->max_hp),
                        player->controller->SkillRuns() ? "casts" : "rests", player->controller->dead ? "lies" : "stands",
                        std::to_string(special ? special->WayNow() : 0)});
    }
    return text + SharedRun();
}

// --- In the test ---

const char* const rooms[] = {"room_shop", "room_leech", "room_cafe", "room_conjurer", "room_bar"};
// BuildShops gets the drawn names as one text split at blanks, so no name in these lists may
// contain one.
const char* const usable[] = {"furnace",
                              "wishing_well",
                              "npc_0",
                              "npc_1",
                              "mercenary_trainer",
                              "smith",
                              "mount_seller",
                              "m_mech_0",
                              "statue_1",
                              "statue_7",
                              "vending_machine",
                              "inverse_furnace",
                              "giver_for_health",
                              "giver_of_equipment",
                              "health_pot",
                              "drink_juice",
                              "drink_potion",
                              "buff_book",
                              "chest01",
                              "showcase_of_weapons",
                              "hero_guest_0",
                              "coin_game",
                              "wild_pet",
                              "nest_egg"};
const char* const odd[] = {"weapon_136", "weapon_138", "weapon_143", "weapon_070", "weapon_101", "weapon_250",
                           "weapon_135", "weapon_207", "weapon_192", "weapon_217", "weapon_023", "weapon_025"};

class Crossings : public InALevel, public testing::WithParamInterface<int> {
protected:
    std::mt19937 dice{std::uint32_t(GetParam())};
    int Any(int count) { return int(dice() % count); }

    void SetUp() override {
        const auto options = [&] {
            const std::string hero = LowerCase(NameOf(emHero(Any(hero_count))));
            return "--until 17 --trained 7 --hero " + hero + " --skill " + std::to_string(Any(2));
        };
        company.Host(3, options());
        for (int guest = 1; guest < 3; ++guest) company.Join(options());
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        company.TakeOver();
        company.Run(2);
        // The shift leaves 31 of the 32 bits, so that the seed fits into an int without turning
        // negative. `restless` is still false, so nothing stirs before the first round has been
        // built.
        for (Device* each : company.Running()) each->Ask([](int seed) { BeRestless(seed); }, int(dice() >> 1));
    }
};

TEST_P(Crossings, EndTheSameOnAllDevices) {
    for (int round = 1; round <= 4 && !HasFailure(); ++round) {
        const std::string two = std::string(rooms[Any(5)]) + " " + rooms[Any(5)];
        std::string things;
        for (int count = 0; count < 6; ++count) things += (count ? " " : "") + std::string(usable[Any(std::size(usable))]);
        for (int count = 0; count < 2; ++count) {
            // The number is drawn here but reduced to the table's length in the host, where the
            // table is read. One device names the weapon for all, so that they build the same row.
            const auto any = [](unsigned drawn) { return WeaponInfo::info().weapons[drawn % WeaponInfo::info().weapons.size()].name; };
            things += " " + (Any(2) ? std::string(odd[Any(std::size(odd))]) : host().Ask(any, unsigned(dice())));
        }
        // Any(100) stands inside the loop: each device gets its own purse of 0 to 99 coins, while
        // rooms and things are the same for all.
        for (Device* each : company.Running())
            each->Ask([](std::string rooms, std::string things, int coins) { BuildShops(rooms, things, coins); }, two, things, Any(100));
        company.AskAll([](int talent) { BattleData::data().LearnBuffAddition(talent ? emBuff::ExpertShop : emBuff::ExpertPot, true); },
                       Any(2));
        company.Run(1);
        company.AskAll([] { restless = true; });
        company.Run(Any(30) / 10.);
        // It may be the host as well as a guest. With the pause before, of 0 to 2.9 seconds, the
        // standstill of 1 to 4.9 and the 2 seconds after it, a round has 3 to 9.8 restless
        // seconds.
        Device& late = company[Any(3)];
        const double still = 1 + Any(40) / 10.;
        SCOPED_TRACE(Format("round {0}: {1} and {2}; player {3} stands still for {4} s", {std::to_string(round), two, things,
                                                                                          std::to_string(&late == &company[0]   ? 1
                                                                                                         : &late == &company[1] ? 2
                                                                                                                                : 3),
                                                                                          std::to_string(still)}));
        late.stalled = true;
        company.Run(still);
        late.stalled = false;
        company.Run(2);
        // Fidget may have left the attack pressed, since press and release are separate draws
        // there.
        company.AskAll([] { restless = false, OwnPlayer()->RoleAtk(false); });
        company.Run(14);
        Agreed([] { return Limits(); });
        // Riders get off before TidyUp destroys the mounts, and the second that follows lets the
        // landing reach the other devices.
        company.AskAll([] {
            if (OwnHero()->mount && OwnHero()->mount->canTakeoff) OwnHero()->mount->Land();
        });
        company.Run(1);
        company.AskAll([] { TidyUp(); });
        company.Run(1);
    }
    if (HasFailure()) return;
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    company.Run(.5);
    Agreed([] { return Records(); });
    Agreed([] { return Limits(); });
}
// Google Test passes over names that begin with DISABLED_ unless told otherwise. Range leaves out
// its end, so the seeds are 1 to 200.
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, Crossings, testing::Range(1, 201));

}  // namespace
