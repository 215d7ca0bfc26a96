// Evenings at home that end at any moment: what the player owned when the last frame was over, the next start finds, no less and no more.
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <nlohmann/json.hpp>

#include "at_home.h"
#include "game/companions/mount_controller.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/forge.h"
#include "game/lobby/machines/token_machine.h"
#include "game/lobby/paid_ahead.h"
#include "game/modes/mode_gate.h"
#include "game/weapons/weapon_item_base.h"
#include "game/workshop/chest_window.h"
#include "game/workshop/forge_window.h"

namespace {

using Wealth = std::map<std::string, int>;

// What outlasts a life.
struct Testament {
    // Plain arrays, because the struct lies in memory that several processes share: a std::string
    // would keep its characters on the heap of the one that dies.
    char wealth[1 << 16], carried[1 << 12], story[1 << 12], complaints[1 << 16];
    bool in_a_run;  // it has ended there, with what he carried
    int price;      // of the way there
};
// Cuts what doesn't fit and always ends with a zero: copy returns the number of characters
// written, at most size - 1. The text may be built from the target itself, since it is a finished
// string by then.
template <std::size_t size> void Write(char (&to)[size], const std::string& text) { to[text.copy(to, size - 1)] = 0; }
template <std::size_t size> void Write(char (&to)[size], const Wealth& all) { Write(to, nlohmann::json(all).dump()); }
// An untouched Testament is all zeros, so empty text means that nobody has lived yet. Anything
// else has to be whole JSON, or parse throws.
Wealth Read(const char* text) { return *text ? nlohmann::json::parse(text).get<Wealth>() : Wealth(); }

// Borrows the helpers of the fixture without being run by gtest: the test below makes one in each
// child process and calls Live, hence the empty overrides. The Testament belongs to the parent and
// is the only thing handed from one life to the next, apart from the game's own files.
class OneLife : public AtHome {
public:
    OneLife(Testament& testament, int seed) : last(testament), seed(seed) { random.SetRandomSeed(seed); }
    void SetUp() override {}
    void TearDown() override {}
    void TestBody() override {}

    // Never returns: it ends by SIGKILL, or by an exception that the child's catch block turns
    // into a complaint.
    [[noreturn]] void Live(const std::string& folder) {
        Options options;
        options.headless = true;
        options.seed = seed;
        options.files = folder;
        options.scene = "Title";
        PrepareGame(options);
        Application::Start(options);
        Application::Run(.2);
        // Only the first life finds the record empty. Later ones must live on what the files in
        // the folder hold.
        if (!*last.wealth) BeRich();
        // Both are needed: the last life set out for a run, and a save of that run exists. If he
        // was killed before it was saved, what he carried must be found at home instead.
        Wealth run = last.in_a_run && PlayerSaveData::has_save_date ? OfTheRun() : Wealth();
        // The run counts for the first homecoming only. After practice the loop comes round with
        // it cleared, or its things would be added twice.
        for (bool goes_on = true; goes_on; run.clear()) {
            ComeHome();
            Compare(run);
            // Emptied only after Compare, which quotes the story of the previous evening in its
            // complaints.
            Write(last.story, std::string());
            for (int left = Below(9); left > 0; --left) DoSomething();
            goes_on = Leave();
        }
        // SIGKILL can't be caught, so no destructor or exit handler gets to save anything. The
        // _exit after it is there for [[noreturn]], as raise itself may return.
        raise(SIGKILL);
        _exit(1);
    }

private:
    Testament& last;
    int seed;
    RGRandom random;

    // From 0 to end - 1; the callers use it as an index.
    int Below(int end) { return random.Range(0, end); }
    void Tell(const std::string& words) { Write(last.story, last.story + words + ", "); }

    // Names a weapon together with the item fitted to it, or else with a loose item that has no
    // owner. OfTheRun looks these names up with ones it spells from the saved run, so the two
    // spellings must agree.
    static std::string Kept(const Ref<WeaponOfTheRack>& his) {
        const Ref<WeaponItemBase> fitted = his->Get<RGWeapon>()->weapon_item;
        return "home " + (fitted                           ? fitted->KeptWith(his->Name())
                          : his->item && !his->item->owner ? his->item->KeptWith(his->Name())
                                                           : his->Name());
    }
    static void AddPaid(Wealth& all) {
        const BattleData& run = BattleData::data();
        if (run.statueIndex) all["blessing"] = run.statueIndex;
        for (const std::string& pet : run.petAdditions) ++all["companion " + pet];
    }
    // Flattens all he has into one map from name to number, whatever store it comes from, so that
    // two moments can be compared entry by entry.
    static Wealth Owned() {
        const ItemData& own = ItemData::data();
        Wealth all = {{"gems", Gems()}};
        for (const auto* store : {&own.materials, &own.tokenTickets, &own.seeds})
            for (const auto& [name, count] : *store) all[name] = count;
        // The status stands in for a count, so a blueprint that changes its status shows up as a
        // difference too.
        for (const auto& [name, status] : own.blueprints) all[name] = int(status);
        for (const char* kind : {"unopened_room_egg", "unopened_postmans_parcel"}) all[kind] = Preferences::GetInt(kind);
        // A weapon of his counts if it stays or is held, and not once it is destroyed.
        for (const Ref<WeaponOfTheRack>& his : FindAllOfType<WeaponOfTheRack>(true))
            if (!his->object()->Destroyed() && his->IsHis() && (his->stays || his->Held())) ++all[Kept(his)];
        for (const std::string& kept : FindOfType<ItemForge>()->put_away) ++all["home " + kept];
        for (const Ref<RGMountController>& mech : FindAllOfType<RGMountController>())
            if (mech->IsMech() && mech->canTakeoff && !mech->inBuild) ++all["home " + mech->Name()];
        if (PaidAhead::Any()) AddPaid(all);
        // Makes a count of zero the same as no entry.
        std::erase_if(all, [](const auto& one) { return one.second == 0; });
        return all;
    }
    // As whoever continues it has it; and it has been paid for.
    Wealth OfTheRun() const {
        BattleData::Load();
        const BattleData& run = BattleData::data();
        const Wealth carried = Read(last.carried);
        // The price of the way was taken from the gems at home. Added back, it balances the record
        // made before he paid: with 1000 gems and a price of 300, home has 700 and the run is
        // worth 300.
        Wealth all = {{"gems", last.price}};
        std::vector<std::string> names = {"home " + run.mountName};
        for (const BattleData::WeaponInBattle& weapon : run.weapons)
            names.push_back("home " + weapon.weaponName + (weapon.weaponItems.empty() ? "" : " " + weapon.weaponItems[0]));
        // Weapons and mounts found during the run are left out, as only what he took from home was
        // in the record. Two of the same name in the run count as two. Without a mount the name is
        // just "home ", which matches nothing.
        for (const std::string& name : names)
            if (carried.contains(name)) ++all[name];
        AddPaid(all);
        return all;
    }
    // Sets what is owned now, plus what the run holds, against the last record, and then makes a
    // new record. It must come before any deed of the new evening.
    void Compare(const Wealth& run) {
        const Wealth before = Read(last.wealth);
        Wealth now = Owned();
        for (const auto& [name, count] : run) now[name] += count;
        last.in_a_run = false;
        std::string changes;
        const auto count = [](const Wealth& all, const std::string& name) { return all.contains(name) ? all.at(name) : 0; };
        Wealth names = before;
        // insert leaves existing entries alone, which is fine here: only the names matter, and
        // this gives every name of both sides once.
        names.insert(now.begin(), now.end());
        for (const auto& [name, any] : names)
            if (const int had = count(before, name), has = count(now, name); had != has)
                changes += Format("{0} was {1}, is {2}; ", {name, std::to_string(had), std::to_string(has)});
        // With no earlier record there is nothing to compare, so the first life can't complain.
        // Complaints pile up over all lives.
        if (!before.empty() && !changes.empty()) Write(last.complaints, last.complaints + ("After " + (last.story + changes)) + "\n");
        // Without the run, which has now been counted and must not be expected again.
        Write(last.wealth, Owned());
    }

    // --- What he does ---

    static void BeRich() {
        ItemData& own = ItemData::data();
        for (const char* material : {"gear", "wood", "iron", "battery", "magic_red", "magic_blue"})
            own.materials[std::string("material_") + material] = 300;
        for (const char* kind : {"weapon", "material", "seed", "blueprint", "equipment"})
            own.tokenTickets[Format("token_{0}_none_1", {kind})] = 30;
        own.itemUnlock = {"fence_grotto"};
        own.UnlockRoomDecorateItem(emRoomDecorateItem::ObjectMysteriouStatue, 0, true);
        for (const WeaponInfoRow& row : WeaponInfo::info().weapons) StatisticData::data().AddObtainTimes(row.name, 3, false);
        StatisticData::Save();
        PlayerSaveData::room_level = 10, PlayerSaveData::first_in_room = 5, PlayerSaveData::has_tutorial = 1;
        SetGems(100'000);
    }

    // Picks any row but the first: with 4 children the index runs from 1 to 3. With fewer than 2
    // there is nothing to choose from.
    void Forge() {
        StandAt({-23, 1}), Use();
        const Ref<UIForge> window = FindOfType<UIForge>();
        window->MoveToolbar(-20), window->MoveToolbar(Below(9));
        const Ref<Object> rows = window->GetInChildren<ScrollView>(true)->content->object();
        if (rows->ChildCount() < 2) return;
        window->OnClickButton(ResourcesUtil::Load<RGWeapon>(rows->Child(1 + Below(rows->ChildCount() - 1))->name));
        window->OnClick_DetailConfirm();
    }
    void UseTicket() {
        StandBefore("static/machines/token_machine"), Use(), Application::Run(.4);
        const Ref<UITokenTicket> window = FindOfType<UITokenTicket>();
        if (!window || !window->awake) return;
        const auto& tickets = ItemData::data().tokenTickets;
        window->OnSelectTicket(std::next(tickets.begin(), Below(int(tickets.size())))->first), window->OnClickConfirm();
    }
    // Below(3) is nonzero two times out of three; otherwise the egg stays unopened and has to be
    // there at the next start.
    void BuyEgg() {
        StandBefore("static/machines/roomdecorateslot_egg_machine"), Use(2), Application::Run(1);
        if (const Ref<Object> egg = FindObject("/room_egg(Clone)"); egg && Below(3)) StandAt(egg->Position() - Vec2{0, .3f}), Use(), Use();
    }
    void Buy() { StandBefore(Below(2) ? "static/machines/gem_shop/weapons" : "static/machines/gem_shop/materials"), Use(); }
    void Pray() { StandBefore("static/garden/roomdecorateslot_mysteriou_statue"), Use(3); }
    void TakeFromTheRack() { StandAt({FindOfType<ItemForge>()->trRight->Child(Below(4))->Position().x, 1}), Use(); }
    // Lands if he is riding. Otherwise it confirms up to twice, the second time only if the choice
    // is still open.
    void BuildOrRide() {
        const Ref<ItemMechRoom> bay = ItemMechRoom::GetInstance();
        if (hero->mount) return hero->mount->Land();
        StandAt(bay->Position()), Use(), Application::Run(.3);
        const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
        for (int step = 0; step < 2 && choice->awake; ++step) choice->BtnConfirm(), Application::Run(.4);
    }
    void TakePost() {
        if (Thing("postman")->Active()) StandBefore("postman"), Use(2);
    }
    void Eat() {
        if (!hero->hand->front_weapon) return;
        for (const Ref<IWeaponSpecial>& special : hero->hand->front_weapon->object()->GetAll<IWeaponSpecial>())
            special->WeaponSpecial(true);
    }

    void DoSomething() {
        static constexpr std::pair<const char*, void (OneLife::*)()> deeds[] = {
            {"forges", &OneLife::Forge},      {"uses a ticket", &OneLife::UseTicket},
            {"has an egg", &OneLife::BuyEgg}, {"buys", &OneLife::Buy},
            {"prays", &OneLife::Pray},        {"goes to the rack", &OneLife::TakeFromTheRack},
            {"rides", &OneLife::BuildOrRide}, {"takes the post", &OneLife::TakePost},
            {"eats", &OneLife::Eat}};
        const auto& [name, deed] = deeds[Below(int(std::size(deeds)))];
        // Told before it is done, so that the story names the deed even if the program dies in the
        // middle of it.
        Tell(name);
        (this->*deed)();
        Application::Run(random.Range(.1f, 1.f));
        CloseWindows();
    }

    // --- How it ends ---

    void Press(const Ref<Object>& thing) {
        for (int press = 0; press < 2; ++press) thing->Get<ItemInterface>()->ItemTrigger(hero);
    }
    // False if the game is over.
    bool Leave() {
        static constexpr const char* ways[] = {"the portal", "the arena", "the defence", "practice", "nowhere"};
        const int way = Below(int(std::size(ways)));
        Tell(std::string("goes to ") + ways[way]);
        // 2 seconds for every way but "nowhere", which takes 1.1.
        Application::Run(way < 4 ? 2 : 1.1f);  // until the ticket has its reward, and the thrown away is forgotten
        // The record the next life is measured against, made before anything is paid for the way.
        Write(last.wealth, Owned());
        if (way == 4) return false;
        // Practice ends no life: Live comes home again in the same process and compares with the
        // record just made.
        if (way == 3) {
            Press(Thing("static/research/dummy"));
            Application::Run(2);
            return true;
        }
        Wealth carried;
        for (const Ref<WeaponOfTheRack>& his : FindAllOfType<WeaponOfTheRack>(true))
            if (his->Held() && his->IsHis()) ++carried[Kept(his)];
        if (hero->mount) ++carried["home " + hero->mount->Name()];
        Write(last.carried, carried);
        // Noted before he sets out, since the kill may come at any moment after. Whether the run
        // really began is left to has_save_date at the next start.
        last.in_a_run = true, last.price = 0;
        // The mount is what has to be moved if he rides one.
        if (way == 0) (hero->mount ? hero->mount->object() : hero->object())->SetPosition({0, 3.2f});
        for (const Ref<ModeGate>& gate : FindAllOfType<ModeGate>())
            if (way > 0 && gate->mode == (way == 1 ? emGameMode::Endless : emGameMode::Defence))
                last.price = gate->GetItemValue(), Press(gate->object());
        // Half of the lives end within half a second, in the midst of leaving; the others have up
        // to 6 seconds.
        Application::Run(Below(2) ? random.Range(0.f, .5f) : random.Range(0.f, 6.f));
        return false;
    }
};

// LIVES asks for more of them.
TEST(LivesAtHome, LoseNothingAndDoubleNothing) {
    const std::string folder = OwnPath("lives");
    std::filesystem::remove_all(folder);
    // MAP_SHARED lets the parent and later children see what a child wrote, even after it was
    // killed.
    void* const shared = mmap(nullptr, sizeof(Testament), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    Testament& testament = *new (shared) Testament{};
    const auto setting = [](const char* name, int otherwise) { return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise; };
    // Each life has its own seed, for its deeds and for the game: FIRST=10 with LIVES=3 plays the
    // seeds 10, 11 and 12.
    for (int life = 0; life < setting("LIVES", 12); ++life) {
        // fork copies unwritten output into the child, where it could be printed a second time.
        std::fflush(stdout);
        // A real process for each life, so that nothing in memory survives into the next start.
        const pid_t program = fork();
        if (program == 0) try {
                OneLife(testament, setting("FIRST", 1) + life).Live(folder);
            } catch (const std::exception& error) {
                // Caught here, because an exception leaving this block would let the child run on
                // as a second test program.
                Write(testament.complaints, testament.complaints + std::string(error.what()));
                _exit(1);
            }
        int status = 0;
        waitpid(program, &status, 0);
        // Any other end, be it a crash or the _exit after an exception, stops the test and shows
        // the story so far.
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << testament.story << testament.complaints;
    }
    EXPECT_STREQ(testament.complaints, "");
    munmap(shared, sizeof(Testament));
    std::filesystem::remove_all(folder);
}

}  // namespace
