// All that heroes can use in company. One device stands still while somebody uses a thing, and the host takes the portal: what the use has
// changed holds for all, and whoever paid has what he paid for.
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/objects/shops/stands.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "ledger.h"

namespace {

// --- In a device ---

constexpr int purse = 500, opens_a_gate = 6;

// Whoever has come into this level is as new, but armed.
void BeginAnew() {
    // Each device runs this for the controllers of all the players, not for its own alone, so the
    // copies of the run start out equal and a later difference comes from the use that is tried.
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        BattleData& run = *player->battleData;
        run.buffsAddtion.clear(), run.drinks.clear(), run.marks.clear(), run.attributeAddition.clear();
        run.mercenary = {}, run.statueIndex = 0, run.buffCount = 5;
        if (run.buffs.empty()) run.buffs = {emBuff::ShieldGas};  // something to forget
        run.levelIndex = 1;
        const Ref<RGController> hero = player->controller;
        for (const Ref<RGWeapon>& weapon : hero->hand->GetAllWeapons()) hero->hand->RemoveWeapon(weapon);
        for (const char* pistol : {"weapon_001", "weapon_005"})
            hero->PickUpItem(Gift::Put(ResourcesUtil::Load(pistol), hero->Position()), false);
        // 4 of 9 leaves room for healing, and the fixed maximum gives Health() the same start in
        // each row.
        hero->role_attribute->max_hp = 9, hero->role_attribute->hp = 4;  // a potion does something
        hero->role_attribute->SetEnergy(0);
    }
    RGGameProcess::Inst()->this_index = 1;
    // HasPaid() measures against this same amount, so a single coin less counts as paid.
    Coins() = purse;
    for (int hero = 0; hero < int(emHero::Count); ++hero) DataUtil::SetHeroUnlock(hero, true);  // guests speak to their players only
}

// A side room, or some things side by side.
void Build(const std::string& room, const std::string& things) {
    // Either way the parent is called "place" and the things hang below it, so WakeAndCompare can
    // remove the lot by one path.
    const Ref<Object> place = room.empty() ? Object::Make("place") : Clone(ResourcesUtil::Load(room), Vec2{300, 0});
    place->name = "place";
    float x = 320;
    // In a room the things are already there and their names only serve to find them. Without a
    // room they are cloned in a row: the first at x 320, the second at 326, each named after its
    // kind so that Found() can look for it.
    for (const std::string& each : Split(things, ' ')) {
        if (room.empty()) Clone(ResourcesUtil::Load(each), Vec2{x, 16}, {}, place)->name = each;
        x += 6;
    }
    OwnHero()->SetPosition(Vec2{320, 12});
}

// Ordered by id, so that contains() asks whether it is the same object, not whether it looks
// alike. It lives in the device between two calls: LookAround() fills it before the use,
// TakeWhatCame() reads it afterwards.
std::set<Ref<Object>, bool (*)(const Ref<Object>&, const Ref<Object>&)> known([](const auto& a, const auto& b) {
    return a->Id() < b->Id();
});
void LookAround() {
    known.clear();
    for (const Ref<Object>& thing : UsableThings()) known.insert(thing);
}

// The slash ties the name to the start of a step in the path, but not to its end: "weapon" also
// finds "/weapon_001". The first match wins, and the result is empty if there is none.
Ref<Object> Found(const std::string& name) {
    for (const Ref<Object>& thing : UsableThings())
        if (thing->Path().find("/" + name) != std::string::npos) return thing;
    return {};
}
// The first press may only tell the price.
void UseTwice(const std::string& name) {
    // The thing is looked up once and both presses go to it, even if the first one changes what
    // else can be used. If it is gone already, nothing is pressed.
    if (const Ref<Object> thing = Found(name)) Use(thing), Use(thing);
}
// What has come since he looked around, by what he has used.
void TakeWhatCame() {
    // Takes one thing at most and returns. Only if nothing new can be used does it turn to
    // keepsakes, and then only to those right of x 290, where Build() has put the room (300) or
    // the row (from 320).
    for (const Ref<Object>& thing : UsableThings())
        if (!known.contains(thing)) return Use(thing);
    for (const Ref<ItemPickable>& keepsake : FindAllOfType<ItemPickable>())
        if (keepsake->Position().x > 290) return Use(keepsake->object());
}

// With all that the run counts.
std::string CountedRun() {
    std::string text = SharedRun();
    for (const auto& [mark, times] : BattleData::data().marks)
        if (mark != "talent_level") text += mark + " " + std::to_string(times) + "\n";  // the host's: he chooses
    return text;
}

// What the player has to show for his coins and his health.
std::string Belongings() {
    // Try() compares this text from before and after the use. It need not tell what was bought,
    // only differ when anything was: a weapon, something fitted to one, a blessing, a mark, an
    // attribute or a ticket.
    const BattleData& run = BattleData::data();
    std::string text = CountedRun() + WeaponsOf(OwnPlayer()->netId) + "\nblessing " + std::to_string(run.statueIndex);
    for (const Ref<RGWeapon>& weapon : OwnHero()->hand->GetAllWeapons())
        for (const std::string& fitted : weapon->GetWeaponItems()) text += "+" + fitted;
    return text + "\n" + std::to_string(run.attributeAddition.size()) + ", tickets " +
           std::to_string(ItemData::data().GetMaterialCount(RGGameConst::MAT_TICKET_BOSSRUSH));
}

// The most that each may have.
std::string Health() {
    std::string text;
    for (const int player : {1, 2, 3}) text += std::to_string(HeroOf(player)->role_attribute->max_hp) + " ";
    return text;
}

// Asked of the host, who keeps the count for player 2, the buyer. It only grows, so callers
// compare it with an earlier value or know where it began.
int GrantsOfBuyer() { return NetControllerManager::Inst()->id2Controllers.at(2)->grants; }
// Some things are paid for with health: then the purse is still 500, but the addition to the
// maximum is below zero.
bool HasPaid() {
    const BattleData& run = BattleData::data();
    return run.coinValue < purse || run.GetAdditionAttribute(emRoleAttribute::MaxHp) < 0;
}

// --- In the test ---

enum Moment { friend_sleeps, buyer_sleeps, nobody_leaves };
// In the order of Moment, whose values are used as indices here for the names of the tests.
const char* const moments[] = {"AFriendStandsStill", "TheBuyerStandsStill", "AFriendStandsStillAndAllStay"};

struct Row {
    std::string room, things;  // the last one is tried, after he has used the others
    bool sells = true;         // at once; else what it gives lies there to be taken, or is drunk
    bool for_each = false;     // everybody may use it once
};

class Uses : public InALevel, public testing::WithParamInterface<Moment> {
protected:
    void SetUp() override { Begin(3); }

    // One row from a fresh start to the comparison. The buyer uses the thing while one device is
    // stalled; then either the host leaves through the gate and the next level is compared, or
    // nobody leaves and the sleeper catches up where he is.
    void Try(const Row& row) {
        const Moment moment = GetParam();
        if (row.for_each && moment == nobody_leaves) return;  // the others can still use it
        SCOPED_TRACE(row.room + " " + row.things);
        company.AskAll([] { BeginAnew(); });
        company.AskAll([](std::string room, std::string things) { Build(room, things); }, row.room, row.things);
        company.Run(.3);
        company.AskAll([] { SimpleEventManager::Raise(ClearRoomEvent{}); });  // for the cage
        // When the buyer himself sleeps, both names mean the same device; otherwise the third one
        // stands still.
        Device &buyer = guest(), &still = moment == buyer_sleeps ? buyer : company[2];
        const std::vector<std::string> things = Split(row.things, ' ');
        const auto use = [&](const std::string& thing) { buyer.Ask([](std::string name) { UseTwice(name); }, thing); };
        // Everything but the last thing is only preparation: for "npc_0 mercenary_trainer" the
        // npc_0 is used and given a second, and the trainer is what the test is about.
        for (std::size_t first = 0; first + 1 < things.size(); ++first) use(things[first]), company.Run(1);

        // Taken after the preparation, so that its gains and grants are not mistaken for those of
        // the thing that is tried.
        const std::string before = buyer.Ask([] { return LookAround(), Belongings(); });
        const int grants = host().Ask([] { return GrantsOfBuyer(); });
        // A stalled buyer can't press, so he does it now and gets a tenth of a second before he
        // stops. The loop below is skipped for him.
        if (moment == buyer_sleeps) use(things.back()), company.Run(.1);
        still.stalled = true;
        // The second round is for things that want more than one visit. After each, 2.8 seconds
        // let the thing bring out what it gives before the buyer takes it.
        for (int uses = 0; uses < 2 && moment != buyer_sleeps; ++uses) {
            use(things.back());
            company.Run(2.8);
            buyer.Ask([] { TakeWhatCame(); });
            company.Run(.3);
        }
        // Without this a row whose thing was not found would pass, since nothing would have
        // changed anywhere.
        EXPECT_GT(host().Ask([] { return GrantsOfBuyer(); }), grants) << "nobody has used it";
        if (moment == nobody_leaves) return WakeAndCompare(still);

        // The sleeper wakes only half a second after the host has used the gate, so the use and
        // the departure reach him together.
        Put("transfer_gate", "gate");
        host().Ask([] { Use("/gate"); });
        company.Run(.5);
        still.stalled = false;
        ASSERT_TRUE(company.AllReach("Loading"));
        const bool paid = buyer.Ask([] { return HasPaid(); });
        ChooseTalent();
        company.Run(.5);
        Agreed([] { return CountedRun(); });
        Agreed([] { return Records(); });
        Agreed([] { return Health(); });
        Agreed([] { return Ledger(); });
        // A row that doesn't sell at once may leave nothing to show, so only the shared state is
        // compared for it. The buyer began with two pistols; a new weapon may take the place of
        // one, but he must not end with fewer than two.
        if (paid && row.sells) {
            EXPECT_NE(buyer.Ask([] { return Belongings(); }), before) << "paid for nothing";
            EXPECT_GE(buyer.Ask([] { return int(OwnHero()->hand->GetAllWeapons().size()); }), 2);
        }
    }

private:
    void WakeAndCompare(Device& still) {
        still.stalled = false;
        company.Run(4);
        Agreed([] { return CountedRun(); });
        Agreed([] { return Health(); });
        Agreed([] { return Ledger(); });
        // Nobody has left, so the next row is built in this same level. What remains of this one
        // would be found by its names or taken for something new.
        company.AskAll([] {
            Destroy(FindObject("/place"));
            for (const Ref<Object>& thing : UsableThings()) Destroy(thing);
        });
        company.Run(.1);
    }
};

const Row some[] = {
    {"room_shop", "weapon"},
    {"room_shop", "book"},
    {"room_leech", "book"},
    {"room_conjurer", "left"},
    {"room_conjurer", "conjurer", false},
    {"room_cafe", "waiter"},
    {"", "furnace"},
    {"", "wishing_well", false},
    {"", "npc_0 mercenary_trainer"},
    {"", "rush_engineer"},
    {"", "drink_potion"},
};
const Row rest[] = {
    {"room_shop", "potion", false},
    {"room_leech", "weapon"},
    {"room_bar", "bar", false},
    {"", "showcase_of_weapons"},
    {"", "showcase_of_drinks"},
    {"", "vending_machine", false},
    {"", "vending_machine_of_potions", false},
    {"", "inverse_furnace", false},
    {"", "smith"},
    {"", "mount_seller", false},
    {"", "giver_of_potion", false},
    {"", "giver_of_equipment", false},
    {"", "giver_for_health", false},
    {"", "giver_of_weapon", false},
    {"", "npc_0"},
    {"", "statue_1"},
    {"", "nest_egg", false},
    {"", "cage_obj", false},
    {"", "coin_game", false},
    {"", "water_dispenser", false, true},
    {"", "dinner_table", false, true},
    {"", "drink_juice"},
    {"", "drink_night_syrup"},
    {"", "buff_book"},
    {"", "buff_book_blank"},
    {"", "chest01", false},
    {"", "chest_boss", false},
    {"", "chest_material", false},
    {"", "chest_gold_single_big", false},
    {"", "daily_package", false},
    {"", "m_mech_0", false},
    {"", "health_pot", false},
    {"", "weapon_023", false},
};

// The rows share one company: SetUp() begins once per moment, and each row goes on in the level
// where the one before has ended.
TEST_P(Uses, OfThingsCountWhoeverStandsStill) {
    for (const Row& row : some) Try(row);
}
// GoogleTest skips names that begin with DISABLED_ unless it is told to run them too.
TEST_P(Uses, DISABLED_OfEverythingElseCountToo) {
    for (const Row& row : rest) Try(row);
    for (int guest = 0; guest < 15; ++guest)
        if (guest != opens_a_gate) Try({"", "hero_guest_" + std::to_string(guest), false});
}
INSTANTIATE_TEST_SUITE_P(While, Uses, testing::Values(friend_sleeps, buyer_sleeps, nobody_leaves),
                         [](const auto& info) { return std::string(moments[info.param]); });

// --- One purse, and a host who is late ---

// What the dearer of two costs buys one of them.
void PurseForOneOf(const std::string& names) {
    // With prices of 30 and 50 the purse holds 50: enough for either, but not for the 80 of both.
    // Each name must be found here.
    int most = 0;
    for (const std::string& name : Split(names, ' ')) most = std::max(most, Found(name)->Get<ItemInterface>()->GetItemValue());
    Coins() = most;
}

class Purse : public InALevel {
protected:
    void SetUp() override {
        Begin(3);
        company.AskAll([] { BeginAnew(), Build("room_shop", ""); });
        company.Run(.3);
    }
    // Hides the free Use() inside this class. The tenth of a second lets one request go out before
    // the next, which fixes the order in which they are made.
    void Use(Device& buyer, const std::string& thing) {
        buyer.Ask([](std::string name) { UseTwice(name); }, thing);
        company.Run(.1);
    }
    // The count since the level began, not since the last call: in the second test it stays 1 when
    // the potion is refused.
    int Bought() {
        company.Run(1);
        return host().Ask([] { return GrantsOfBuyer(); });
    }
};

TEST_F(Purse, BuysOneThingIfItCoversOneHoweverLateTheHostIs) {
    guest().Ask([] { PurseForOneOf("weapon potion"); });
    // While the host is silent the guest knows of no answer to his first request. The second must
    // not spend the same coins again.
    host().stalled = true;
    Use(guest(), "weapon"), Use(guest(), "potion");
    host().stalled = false;
    EXPECT_EQ(Bought(), 1);
    Agreed([] { return Ledger(); });
}

TEST_F(Purse, IsFreeAgainWhenAnotherWasFasterOrNobodyAnswers) {
    guest().Ask([] { PurseForOneOf("weapon book"); });
    host().stalled = true;
    // The third player asks first, so the guest gets nothing for his book and the count stays 0.
    // That his weapon is granted afterwards shows that the refused price was given back.
    Use(company[2], "book"), Use(guest(), "book");
    host().stalled = false;
    EXPECT_EQ(Bought(), 0);
    Use(guest(), "weapon");
    EXPECT_EQ(Bought(), 1);

    guest().Ask([] { PurseForOneOf("potion"); });
    // Emptied on the host alone: the guest still sees a potion and asks for it, but no grant
    // follows.
    host().Ask([] { Found("potion")->Get<ItemSellPlace>()->commodity = {}; });
    Use(guest(), "potion");
    EXPECT_EQ(Bought(), 1);
    // The purse holds just the potion's price, and that is still set aside, so not even one coin
    // is free. Within ten seconds without a grant it has to be free again.
    EXPECT_FALSE(guest().Ask([] { return Coins::Cover(1); }));
    company.Run(10);
    EXPECT_TRUE(guest().Ask([] { return Coins::Cover(1); }));
}

}  // namespace
