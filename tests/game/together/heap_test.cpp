// Three who can't leave a heap of weapons alone, over a line that loses and delays: they take, change, fire, eat and drink, and some fall.
// When all has been heard, every weapon is in the same hand, or lies on the same floor.
#include <random>

#include "game/data/tables/weapon_info.h"
#include "ledger.h"
#include "relay.h"

namespace {

// --- In a device ---

bool rummages = false;

Ref<Object> AnyOfTheHeap(std::mt19937& dice) {
    std::vector<Ref<Object>> lying;
    for (const Ref<RGWeapon>& weapon : FindAllOfType<RGWeapon>())
        if (!weapon->controller && weapon->Name().starts_with("heap")) lying.push_back(weapon->object());
    return lying.empty() ? nullptr : lying[dice() % lying.size()];
}

// Half of them are gone, or other ones, when they have worked.
std::string AnyWeapon(unsigned drawn) {
    const char* const odd[] = {"weapon_136", "weapon_138", "weapon_143", "weapon_070", "weapon_101", "weapon_250"};
    const std::vector<WeaponInfoRow>& all = WeaponInfo::info().weapons;
    return drawn % 2 ? odd[drawn / 2 % std::size(odd)] : all[drawn / 2 % all.size()].name;
}

void Rummage(int seed) {
    World::At(World::frame_end, [dice = std::mt19937(seed)](float) mutable {
        const Ref<RGController> hero = OwnHero();
        if (!rummages || !hero || hero->dead || dice() % 15 > 0) return;
        const int what = int(dice() % 50);
        hero->SetItemtf(what < 20 ? AnyOfTheHeap(dice) : nullptr);
        if (what == 49 && !NetworkServer::active())
            Fall();  // the host stays, or the run would end
        else if (what > 40)
            OwnPlayer()->SwitchWeapon();
        else if (what > 35)
            for (const bool pressed : {true, false}) OwnPlayer()->WeaponSpecial(pressed, emSpecialBtnType::Special);
        else
            for (const bool pressed : {true, false}) OwnPlayer()->RoleAtk(pressed);
    });
}

void TidyUp() {
    for (const Ref<RGWeapon>& weapon : FindAllOfType<RGWeapon>(true))
        if (!weapon->controller) Destroy(weapon->object());
    for (const int player : {1, 2, 3}) HeroOf(player)->DoReborn(false);
    OwnHero()->role_attribute->RestoreEnergy(999, false, false);
}

// --- In the test ---

class Heap : public InALevel, public testing::WithParamInterface<int> {
protected:
    std::mt19937 dice{std::uint32_t(GetParam())};
    std::deque<Relay> relays;

    void SetUp() override {
        const std::string options = "--sturdy --until 17";
        company.Host(3, options);
        for (const int port = company.port; relays.size() < 2; company.Join(options))
            company.port = relays.emplace_back(port, dice(), Line{.slowest = .25}).Port();
        company.after_turns = [this] {
            for (Relay& relay : relays) relay.Turn(company.Now());
        };
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        company.TakeOver();
        for (Device* each : company.Running()) each->Ask([](int seed) { Rummage(seed); }, int(dice() >> 1));
    }
};

TEST_P(Heap, EndsUpTheSameOnAllDevices) {
    for (int round = 1; round <= 6 && !HasFailure(); ++round) {
        std::string heap;
        for (int number = 1; number <= 6; ++number) {
            const std::string kind = host().Ask([](unsigned drawn) { return AnyWeapon(drawn); }, unsigned(dice()));
            heap += kind + " ";
            Put(kind, Format("heap_{0}_{1}_{2}", {std::to_string(round), std::to_string(number), kind}));
        }
        SCOPED_TRACE(heap);
        company.AskAll([] { rummages = true; });
        company.Run(8);
        company.AskAll([] { rummages = false; });
        company.Run(8);
        Agreed([] { return Ledger(); });
        company.AskAll([] { TidyUp(); });
        company.Run(1);
    }
}
INSTANTIATE_TEST_SUITE_P(Few, Heap, testing::Values(1));
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, Heap, testing::Range(2, 40));

}  // namespace
