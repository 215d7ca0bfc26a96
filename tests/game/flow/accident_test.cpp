// What is paid while something goes wrong: at each step of writing in turn the program is killed, or the device takes nothing more.
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>

#include <csignal>
#include <filesystem>

#include "../start_game.h"
#include "engine/storage/frame_journal.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/run/game_process.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/sdk/bridge/order_book.h"
#include "game/sdk/purchases.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/with_store.h"
#include "scratch.h"

namespace {

constexpr int pack = 5000;

enum Accident { kill, full, full_for_a_while };
constexpr const char* accidents[] = {"killed", "full", "full for a while"};

// What the store knows, and the test.
struct Outside {
    int gems = 0, gems_later = 0, product = 0;
    bool paid = false, confirmed = false, met = false;  // met: there was such a step at all
    // Holds an order's id in one test and a report in the other. It is a plain array, since a
    // string's heap memory would stay behind in the process that wrote it.
    char words[1 << 12] = {};
};

// Each start of the game is a process of its own that ends by SIGKILL; what it learns comes back
// through its files and the shared memory behind outside.
class Accidents : public testing::Test {
protected:
    void SetUp() override {
        folder = NewFolder("orders");
        // No constructor runs on this memory: it begins as zeroes, which is just what the members'
        // initial values are.
        outside = static_cast<Outside*>(mmap(nullptr, sizeof(Outside), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
        Live([this] {
            outside->gems = Gems();
            outside->product = std::stoi(PurchaseConfig::Products().at(std::to_string(pack)).productId);
        });
        // Copied only after the first life is over, so that no process is still writing there;
        // each purchase starts from this copy.
        pristine = folder + "-before";
        std::filesystem::copy(folder, pristine, std::filesystem::copy_options::recursive);
    }
    void TearDown() override {
        munmap(outside, sizeof(Outside));
        std::filesystem::remove_all(folder);
        std::filesystem::remove_all(pristine);
    }

    static int Gems() { return RGSaveManager::Inst()->GetGem(); }

    // One start of the game, which ends as hard as it can.
    void Live(const std::function<void()>& play) {
        const pid_t program = fork();
        if (program == 0) try {
                Bridge::OnCall().Add(
                    [this](const std::string& call, const Bridge::Arguments&) { outside->confirmed |= call == "confirmOrder"; });
                const WithStore there;
                StartGame("Title", folder);
                Application::Run(.7);  // open orders are delivered
                play();
                // Finishes the frame, so that what play did gets its chance to be written; after
                // the kill neither destructors nor exit handlers run.
                Application::Step();
                raise(SIGKILL);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s\n", error.what());
                _exit(1);
            }
        int status = 0;
        waitpid(program, &status, 0);
        // Only a SIGKILL is a proper end: an exception leaves with status 1 and fails here.
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << status;
    }

    void Buy(Accident accident, int step) {
        SDKManager::Inst()->BuyCoin(std::to_string(pack), {});
        Application::Run(.3);
        const std::string id = OrderBook::Load().orders.back().id;
        outside->words[id.copy(outside->words, sizeof outside->words - 1)] = 0;
        FrameJournal::Begin();  // what a finger does belongs to the next frame
        FindOfType<BridgeWindow>()->Answer(0);
        outside->paid = true;
        if (accident == kill)
            FrameJournal::each_step = [this, step]() mutable {
                // With step 3, two steps pass and the third kills. met is noted first, since
                // nothing runs after the signal; if fewer steps are written than asked for, the
                // count stays above zero and met stays false.
                if (--step == 0) outside->met = true, raise(SIGKILL);
            };
        else
            Files::BreakAt(step);
        Application::Run(.5);
        // A full device kills nobody, so there the accident shows by a journal that still waits to
        // be written.
        outside->met = outside->met || FrameJournal::Waiting();
        if (accident == full_for_a_while) {
            // Zero lifts the break; the journal then has up to 30 tries, .1 seconds of real time
            // apart, to catch up.
            Files::BreakAt(0);
            for (int i = 0; i < 30 && FrameJournal::Waiting(); ++i) {
                usleep(100000);
                Application::Step();
            }
            EXPECT_FALSE(FrameJournal::Waiting());
        }
    }

    // The real one doesn't lie on this device: nothing undoes what it has heard.
    void TellTheStore() {
        Files::SetFolder(folder);
        const TestOrder::State state = outside->confirmed ? TestOrder::confirmed : TestOrder::accepted;
        // Replaces the whole book by this one order, whatever the killed program had managed to
        // write of it.
        OrderBook{{{outside->words, std::to_string(outside->product), "", state}}, 1}.Save();
    }

    std::string folder, pristine;
    Outside* outside = nullptr;
};

// The store keeps an accepted order open until it is confirmed, and may forget that it was.
TEST_F(Accidents, LeaveAnOrderPaidOutOnceAtWhateverStep) {
    const int before = outside->gems;
    int tried = 0;
    for (const Accident accident : {kill, full, full_for_a_while})
        for (int step = 1;; step += accident == kill ? 1 : 3) {
            // Kills are tried at each step, full devices at each third: 1, 4, 7 and so on.
            SCOPED_TRACE(std::string(accidents[accident]) + " at step " + std::to_string(step));
            std::filesystem::remove_all(folder);
            std::filesystem::copy(pristine, folder, std::filesystem::copy_options::recursive);
            outside->paid = outside->confirmed = outside->met = false;
            Live([&] { Buy(accident, step); });
            ASSERT_TRUE(outside->paid);
            const bool met = outside->met;
            TellTheStore();
            Live([this] {
                // By now Live has given open orders time to be delivered, so the pack must be
                // there, whether it was paid in the first life or in this one. Delivering the same
                // order again must add nothing.
                outside->gems = Gems();
                Bridge::Deliver("onRestoreOrders",
                                std::string(outside->words) + ";" + std::to_string(outside->product));  // the store has forgotten all
                outside->gems_later = Gems();
            });
            ASSERT_EQ(outside->gems, before + pack);
            ASSERT_EQ(outside->gems_later, before + pack);
            ASSERT_TRUE(outside->confirmed);
            // Beyond the last step nothing goes wrong any more; the break comes after the checks,
            // so the undisturbed purchase is checked too.
            if (!met) break;
            ++tried;
        }
    // Guards against loops that end at once because hardly a step was met.
    EXPECT_GT(tried, 10);
}

void SellWood() {
    ItemData::data().ConsumeMaterial("material_wood", 5);
    ItemData::data().AddMaterial(ItemData::GemName, 1000);
}
void EndTheRun() {
    PlayerSaveData::has_save_date = false;
    RGGameProcess::Inst()->StateMents();
}

// What the next start finds.
std::string Found() {
    // First the journal brings the files up to date, then they are read again; the other way
    // round, values from before the recovery would be reported.
    FrameJournal::Recover();
    Preferences::Reload();
    ItemData::ResetData(), BattleData::ResetData();
    std::string found = Format("{0} gems, {1} wood, {2} iron, ",
                               {std::to_string(PlayerSaveData::gems), std::to_string(ItemData::data().GetMaterialCount("material_wood")),
                                std::to_string(ItemData::data().GetMaterialCount("material_iron"))});
    found += PlayerSaveData::has_save_date ? "a run that goes on" : "no run";
    return found + ", " + std::to_string(BattleData::data().gotPickables.size()) +
           " things found, ended: " + Preferences::GetText("ended_run");
}

// In each copy of one game the device takes nothing more from another step on.
TEST_F(Accidents, OfAFullDeviceLeaveASaleAndARunsEndWholeOrUndone) {
    // Forks the running game, so each act starts from the same memory and leaves this process as
    // it was; only the files and the shared words remain.
    const auto in_a_copy = [this](const std::function<std::string()>& act) {
        if (const pid_t copy = fork())
            waitpid(copy, nullptr, 0);
        else {
            const std::string words = act();
            outside->words[words.copy(outside->words, sizeof outside->words - 1)] = 0;
            raise(SIGKILL);
        }
        return std::string(outside->words);
    };
    for (const auto& [deed, act] : {std::pair<const char*, void (*)()>{"a sale", SellWood}, {"a run's end", EndTheRun}}) {
        std::string complaints;
        Live([&] {
            const Ref<RGGameProcess> run = RGGameProcess::Inst();
            run->ReSetInfo(true);
            run->this_index = 3;
            run->finds.got_pickable = {{emItemType::Material, "material_iron", 3}};
            PlayerSaveData::has_save_date = true;
            // As much wood as SellWood takes.
            ItemData::data().AddMaterial("material_wood", 5);
            Application::Step();
            std::filesystem::remove_all(pristine);
            std::filesystem::copy(folder, pristine);
            const std::string before = in_a_copy(Found);
            std::vector<std::string> left;
            for (std::string written; written.empty();) {
                std::filesystem::remove_all(folder);
                std::filesystem::copy(pristine, folder);
                written = in_a_copy([&] {
                    FrameJournal::Begin();
                    act();
                    Preferences::Save();
                    // Set after act and Save, so that the break hits only what is written from End
                    // on. The first try breaks at step 1, the next at 2, until End gets through
                    // and the loop ends.
                    Files::BreakAt(int(left.size()) + 1);
                    return std::string(FrameJournal::End() ? "all" : "");
                });
                left.push_back(in_a_copy(Found));
            }
            // The last try wrote everything, so its finding is the whole deed; each other one must
            // equal this or the state before.
            const std::string after = left.back();
            if (after == before || left.size() < 8) complaints = "nothing happened: " + after;
            for (const std::string& found : left)
                if (found != before && found != after) complaints += found + "\n";
            // Written last, since in_a_copy uses the same words for its own answers; without
            // complaints this empties them.
            outside->words[complaints.copy(outside->words, sizeof outside->words - 1)] = 0;
        });
        EXPECT_STREQ(outside->words, "") << deed;
    }
}

}  // namespace
