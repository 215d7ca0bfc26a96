// Orders that are paid while something goes wrong: at each step of writing in turn, the program is killed, or the device takes nothing
// more. The store keeps an accepted order open until it is confirmed, and may forget that it was. In the end the gems are there once.
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>

#include <csignal>
#include <filesystem>

#include "../start_game.h"
#include "engine/storage/frame_journal.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/sdk/bridge/order_book.h"
#include "game/sdk/purchases.h"
#include "game/sdk/purchases/catalogue.h"
#include "scratch.h"

namespace {

constexpr int pack = 5000;

enum Accident { kill, full, full_for_a_while };
constexpr const char* accidents[] = {"killed", "full", "full for a while"};

// What the store knows, and the test.
struct Outside {
    int gems = 0, product = 0;
    bool paid = false, confirmed = false, met = false;  // met: there was such a step at all
};

class Orders : public testing::Test {
protected:
    void SetUp() override {
        folder = NewFolder("orders");
        outside = static_cast<Outside*>(mmap(nullptr, sizeof(Outside), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
        Live([this] {
            outside->gems = Gems();
            outside->product = std::stoi(PurchaseConfig::Products().at(std::to_string(pack)).productId);
        });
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
                StartGame("Title", folder);
                Application::Run(1.5);
                play();
                Application::Step();
                raise(SIGKILL);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s\n", error.what());
                _exit(1);
            }
        int status = 0;
        waitpid(program, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << status;
    }

    void Buy(Accident accident, int step) {
        SDKManager::Inst()->BuyCoin(std::to_string(pack), {});
        Application::Run(.3);
        FrameJournal::Begin();  // what a finger does belongs to the next frame
        FindOfType<BridgeWindow>()->Answer(0);
        outside->paid = true;
        if (accident == kill)
            FrameJournal::each_step = [this, step]() mutable {
                if (--step == 0) outside->met = true, raise(SIGKILL);
            };
        else
            Files::BreakAt(step);
        Application::Run(.5);
        outside->met = outside->met || FrameJournal::Waiting();
        if (accident == full_for_a_while) {
            Files::BreakAt(0);
            for (int i = 0; i < 30 && FrameJournal::Waiting(); ++i) {
                usleep(100000);
                Application::Step();
            }
            EXPECT_FALSE(FrameJournal::Waiting());
        }
    }

    // The real one doesn't lie on this device: nothing undoes what it has heard.
    void TellTheStore(bool it_forgets) {
        Files::SetFolder(folder);
        OrderBook book;
        book.Add(std::to_string(outside->product)).state = outside->confirmed && !it_forgets ? TestOrder::confirmed : TestOrder::accepted;
        book.Save();
    }

    std::string folder, pristine;
    Outside* outside = nullptr;
};

TEST_F(Orders, ArePaidOutOnceWhateverHappensAtWhateverStep) {
    const int before = outside->gems;
    int tried = 0;
    for (const Accident accident : {kill, full, full_for_a_while})
        for (int step = 1;; step += accident == kill ? 1 : 3) {
            SCOPED_TRACE(std::string(accidents[accident]) + " at step " + std::to_string(step));
            std::filesystem::remove_all(folder);
            std::filesystem::copy(pristine, folder, std::filesystem::copy_options::recursive);
            outside->paid = outside->confirmed = outside->met = false;
            Live([&] { Buy(accident, step); });
            ASSERT_TRUE(outside->paid);
            const bool met = outside->met;
            for (const bool forgets : {true, false}) {
                TellTheStore(forgets);
                Live([this] { outside->gems = Gems(); });
                ASSERT_EQ(outside->gems, before + pack);
                ASSERT_TRUE(outside->confirmed);
            }
            if (!met) break;
            ++tried;
        }
    EXPECT_GT(tried, 10);
}

}  // namespace
