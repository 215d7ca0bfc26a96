/*
 * Checks that files and preferences survive failures whole, with the old content or the new, for a
 * single save as for a frame's files together. Failures come in two ways: Files::BreakAt makes
 * steps fail inside the running test, and a forked child is killed, after which the parent looks
 * at what it left. Loops move the failure one step later each time until nothing is interrupted.
 * FrameJournal::Recover and Preferences::Reload stand for the next start and drop what is only in
 * memory, so they come before the device's content is judged.
 */
#include "engine/storage/storage.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <set>

#include "engine/core/scene.h"
#include "engine/storage/disk.h"
#include "engine/storage/frame_journal.h"
#include "engine/storage/keeping.h"
#include "scratch.h"

using namespace engine;

namespace {

// Each test keeps its files in a folder of its own.
class StorageTest : public testing::Test {
protected:
    void SetUp() override {
        const std::string made = NewFolder("storage");
        folder = made;
        Files::SetFolder(folder);
        Preferences::Reload();
    }
    void TearDown() override {
        // A test that stops at a failed assertion may leave breaking on, which would spoil the
        // tests after it.
        Files::BreakAt(0);
        std::filesystem::remove_all(folder);
    }
    std::string folder;
};

TEST_F(StorageTest, FilesComeBackAsTheyWereWritten) {
    // The length is given because the text begins with a zero byte, at which a plain literal would
    // end.
    const std::string bytes("\0\r\n\xff", 4), path = folder + "/a/b/c.data";
    EXPECT_FALSE(Files::Read(path));
    ASSERT_TRUE(Files::Write(path, bytes));
    EXPECT_EQ(Files::Read(path), bytes);
    ASSERT_TRUE(Files::Write(path, ""));
    EXPECT_EQ(Files::Read(path), "");
    EXPECT_EQ(Files::List(folder + "/a/b"), std::vector<std::string>{"c.data"});  // nothing is left beside it
    EXPECT_EQ(Files::List(folder, true), std::vector<std::string>{"a"});
    EXPECT_FALSE(Files::Write(path + "/under_a_file", "x"));
}

TEST_F(StorageTest, WhatIsSetAsideNeverCoversAnother) {
    const std::string path = folder + "/battle.data";
    std::set<std::string> names;
    for (std::string text : {"first", "second", "third"}) {
        Files::Write(path, text);
        const std::string aside = Files::SetAside(path);
        EXPECT_TRUE(names.insert(aside).second);
        EXPECT_EQ(Files::Read(aside), text);
        EXPECT_FALSE(Files::Exists(path));
    }
    EXPECT_EQ(Files::SetAside(path), "");  // there is none
}

// The power fails before each single step of a save in turn, until one save needs no more steps.
TEST_F(StorageTest, AnInterruptedSaveLeavesTheOldOrTheNew) {
    // Different lengths and letters, so that a mixture of the two or a file cut short equals
    // neither.
    const std::string path = folder + "/game.data", old(70000, 'o'), fresh(90000, 'n');
    bool saved = false, seen_old = false, seen_new_unconfirmed = false;
    for (int step = 1; !saved; ++step) {
        ASSERT_LT(step, 50);
        ASSERT_TRUE(Files::Write(path, old));
        Files::BreakAt(step);
        saved = Files::Write(path, fresh);
        Files::BreakAt(0);
        const auto left = Files::Read(path);
        ASSERT_TRUE(left == old || left == fresh) << "after step " << step;
        EXPECT_TRUE(!saved || left == fresh);
        seen_old |= left == old;
        // Some step must fail after the new file has taken its place: Write then says false
        // although the new bytes are there. False means unconfirmed, not unchanged.
        seen_new_unconfirmed |= !saved && left == fresh;
    }
    EXPECT_TRUE(seen_old && seen_new_unconfirmed);
}

TEST_F(StorageTest, InterruptedPreferencesKeepAllOldOrAllNewValues) {
    bool saved = false;
    for (int step = 1; !saved; ++step) {
        ASSERT_LT(step, 50);
        Preferences::SetInt("gems", 100);
        Preferences::SetText("hero", "knight");
        ASSERT_TRUE(Preferences::Save());
        Files::BreakAt(step);
        Preferences::SetInt("gems", 40);
        Preferences::SetText("hero", "ranger");
        saved = Preferences::Save();
        Files::BreakAt(0);
        Preferences::Reload();  // as the next start does
        const int gems = Preferences::GetInt("gems");
        const std::string hero = Preferences::GetText("hero");
        EXPECT_TRUE((gems == 100 && hero == "knight") || (gems == 40 && hero == "ranger")) << gems << hero << " after step " << step;
        EXPECT_TRUE(!saved || gems == 40);
    }
}

// What the device holds after a frame that sells a lamp's worth of wood, makes a file and removes one.
class FrameTest : public StorageTest {
protected:
    void SetUp() override {
        StorageTest::SetUp();
        Fill();
    }
    void Fill() {
        Files::Write(folder + "/gems", "500");
        Files::Write(folder + "/run", "open");
        Files::Remove(folder + "/goods");
    }
    void TearDown() override {
        FrameJournal::Recover();
        StorageTest::TearDown();
    }
    // Leaves the frame open, for the tests differ in how it ends. Gems are written twice, and the
    // later 100 counts.
    void Change() {
        FrameJournal::Begin();
        Files::Write(folder + "/gems", "300");
        Files::Write(folder + "/goods", "lamp");
        Files::Write(folder + "/gems", "100");
        Files::Remove(folder + "/run");
    }
    std::string Found() {
        std::string all;
        for (const char* name : {"gems", "goods", "run"}) all += Files::Read(folder + "/" + name).value_or("none") + " ";
        return all;
    }
    static constexpr const char *before = "500 none open ", *after = "100 lamp none ";
};

// A real process dies at real moments.
TEST_F(FrameTest, KilledAtAnyStepLeavesAllItsFilesAsTheyWere) {
    for (int step = 1;; ++step) {
        const pid_t program = fork();
        if (program == 0) {
            // Counts down to the fatal step: with step = 3 two calls pass and the third kills.
            // Once step is more than the frame needs, the child exits with 0 and the loop ends.
            FrameJournal::each_step = [left = step]() mutable { --left > 0 || raise(SIGKILL); };
            Change();
            _exit(FrameJournal::End() ? 0 : 1);
        }
        int status = 0;
        ASSERT_EQ(waitpid(program, &status, 0), program);
        FrameJournal::Recover();
        if (status == 0) break;
        ASSERT_TRUE(WIFSIGNALED(status));
        ASSERT_EQ(Found(), before) << "at step " << step;
    }
    EXPECT_EQ(Found(), after);
    // With true, List gives folders: gems and goods lie here and don't count, so empty means that
    // the journal has cleared its own away.
    EXPECT_TRUE(Files::List(folder, true).empty());
}

// Also while finished files take their places.
TEST_F(FrameTest, APowerCutLeavesAllOrNothingAndWhatWasConfirmedStays) {
    int undone = 0;
    for (int step = 1;; ++step) {
        ASSERT_LT(step, 100);
        Change();
        Files::BreakAt(step);
        const bool confirmed = FrameJournal::End();
        // Files answers from what waits in memory, so the game goes on with its changes even if
        // none has reached the device.
        EXPECT_EQ(Found(), after) << "in the running game, at step " << step;
        // Asked before Recover, which would finish or clear up what is left and make each round
        // look like the last.
        const bool over = !FrameJournal::Waiting() && Files::List(folder, true).empty();
        Files::BreakAt(0);
        FrameJournal::Recover();
        ASSERT_TRUE(Found() == after || (!confirmed && Found() == before)) << Found() << "at step " << step;
        undone += Found() == before;
        if (over) break;
        Fill();
    }
    EXPECT_GT(undone, 5);
}

// As long as the device is full, everything waits, what later frames change as well; a restart goes back to the last whole frame.
TEST_F(FrameTest, OnAFullDeviceGoodsAndPriceWaitForEachOther) {
    for (const bool restarts : {false, true}) {
        Fill();
        Change();
        // Steps fail from the fifth on until BreakAt(0), so the second End fails too.
        Files::BreakAt(5);
        EXPECT_FALSE(FrameJournal::End());
        EXPECT_TRUE(FrameJournal::Waiting());
        FrameJournal::Begin();
        Files::Write(folder + "/goods", "two lamps");
        EXPECT_FALSE(FrameJournal::End());
        EXPECT_EQ(Files::Read(folder + "/goods"), "two lamps");
        Files::BreakAt(0);
        if (restarts) {
            FrameJournal::Recover();
            EXPECT_EQ(Found(), before);
        } else {
            // An empty frame is enough to bring out all that waited: gems and run from the first,
            // goods from the second. Recover afterwards shows that it is on the device and not
            // just in memory.
            FrameJournal::Begin();
            EXPECT_TRUE(FrameJournal::End());
            EXPECT_FALSE(FrameJournal::Waiting());
            FrameJournal::Recover();
            EXPECT_EQ(Found(), "100 two lamps none ");
        }
    }
}

// Earlier versions kept a frame's old files instead of its new ones.
TEST_F(FrameTest, OfAnEarlierVersionIsUndoneToo) {
    std::filesystem::create_directory(folder + "/unfinished_frame");
    // A name with .was holds a file's old bytes and one with .none marks a file that didn't exist,
    // so gems goes back to 700 and run is removed. The folder of a finished frame is thrown away
    // unused, and its 900 must not appear.
    Files::Write(folder + "/unfinished_frame/gems.was", "700");
    Files::Write(folder + "/unfinished_frame/run.none", "");
    std::filesystem::create_directory(folder + "/finished_frame");
    Files::Write(folder + "/finished_frame/gems.was", "900");
    FrameJournal::Recover();
    EXPECT_EQ(Found(), "700 none none ");
    EXPECT_TRUE(Files::List(folder, true).empty());
}

TEST_F(FrameTest, ThePreferencesOfAKilledOneAreUndoneAloneAndWithOtherFiles) {
    // With "nothing" the frame writes what goods already holds, so the preferences are its only
    // change; with "lamp" both must go together.
    for (const std::string goods : {"nothing", "lamp"}) {
        Files::Write(folder + "/goods", "nothing");
        Preferences::SetInt("gems", 500);
        Preferences::Save();
        for (int step = 1;; ++step) {
            const pid_t program = fork();
            if (program == 0) {
                FrameJournal::each_step = [left = step]() mutable { --left > 0 || raise(SIGKILL); };
                FrameJournal::Begin();
                Preferences::SetInt("gems", 300);
                Files::Write(folder + "/goods", goods);
                // Saves the changed preferences, as nothing here calls Save; it runs inside the
                // journal's frame, so they are undone along with goods.
                World::Frame(.02);
                FrameJournal::End();
                _exit(0);
            }
            int status = 0;
            ASSERT_EQ(waitpid(program, &status, 0), program);
            FrameJournal::Recover();
            Preferences::Reload();
            ASSERT_EQ(Preferences::GetInt("gems"), status == 0 ? 300 : 500) << "at step " << step;
            ASSERT_EQ(Files::Read(folder + "/goods"), status == 0 ? goods : "nothing") << "at step " << step;
            if (status == 0) break;
        }
    }
}

// A host hears its own messages when the frame ends, and may buy something then.
TEST_F(FrameTest, HoldsPreferencesThatChangeAtItsEnd) {
    Preferences::SetInt("gems", 500);
    Preferences::Save();
    const pid_t program = fork();
    if (program == 0) {
        // Registered in the child, so the parent's World stays without it. Both changes come while
        // World::Frame is ending, and the journal has to take them in, since its own End comes
        // later.
        World::At(World::frame_end, [this](float) {
            Preferences::SetInt("gems", 300);
            Files::Write(folder + "/goods", "lamp");
        });
        FrameJournal::Begin();
        World::Frame(.02);
        FrameJournal::End();
        raise(SIGKILL);
    }
    ASSERT_EQ(waitpid(program, nullptr, 0), program);
    FrameJournal::Recover();
    Preferences::Reload();
    EXPECT_EQ(Files::Read(folder + "/goods"), "lamp");
    EXPECT_EQ(Preferences::GetInt("gems"), 300);
}

TEST_F(StorageTest, AKilledWriterLeavesWholeFiles) {
    const std::string path = folder + "/run.data";
    // Each file tells its own length and is filled with one letter: i = 1 gives 1000 + 7919 = 8919
    // times b. A torn or mixed file betrays itself, whichever i was the last.
    auto content = [](int i) {
        const int size = 1000 + i * 7919 % 200000;
        return std::to_string(size) + ":" + std::string(size, char('a' + i % 26));
    };
    ASSERT_TRUE(Files::Write(path, content(0)));
    for (int round = 0; round < 25; ++round) {
        int under_way[2];  // the writer says so after its first round: a slow disk mustn't keep it from ever saving
        ASSERT_EQ(pipe(under_way), 0);
        const pid_t writer = fork();
        if (writer == 0) {
            for (int i = 1;; ++i) {
                Files::Write(path, content(i));
                Preferences::SetInt("a", i);
                Preferences::SetInt("b", -i);
                Preferences::Save();
                if (i == 1) close(under_way[1]);
            }
        }
        ASSERT_GT(writer, 0);
        // The parent's copy has to be closed, or read would go on waiting: it returns 0 once
        // nobody holds the writing end, that is when the child has saved and closed its own.
        close(under_way[1]);
        char nothing;
        EXPECT_EQ(read(under_way[0], &nothing, 1), 0);
        close(under_way[0]);
        // From 0 to under 23 ms, different from round to round, so the kill falls on varying
        // moments of a save.
        usleep(round * 1733 % 23000);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);

        const auto left = Files::Read(path);
        ASSERT_TRUE(left && left->find(':') < left->size());
        const std::string body = left->substr(left->find(':') + 1);
        EXPECT_EQ(body, std::string(std::stoi(*left), body.front()));
        Preferences::Reload();
        EXPECT_EQ(Preferences::GetInt("a"), -Preferences::GetInt("b"));
        EXPECT_GT(Preferences::GetInt("a"), 0);
        for (auto& name : Files::List(folder)) EXPECT_EQ(name.find(".broken"), std::string::npos) << name;
    }
}

TEST_F(StorageTest, PreferencesKeepTheirKindsAndBytes) {
    const std::string odd("\xff\0\"\n", 4);
    Preferences::SetInt("i", -2147483647 - 1);
    Preferences::SetFloat("f", .1f);
    // A whole number, which must not come back as an int just because it can be written like one.
    Preferences::SetFloat("whole", 3);
    Preferences::SetText("t", "骑士 \"=\"\n");
    Preferences::SetText("odd", odd);
    Preferences::SetInt("gone", 1);
    Preferences::Remove("gone");
    ASSERT_TRUE(Preferences::Save());
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("i"), -2147483647 - 1);
    EXPECT_EQ(Preferences::GetFloat("f"), .1f);
    EXPECT_EQ(Preferences::GetFloat("whole"), 3);
    EXPECT_EQ(Preferences::GetInt("whole", 8), 8);  // a float is no int
    EXPECT_EQ(Preferences::GetText("t"), "骑士 \"=\"\n");
    EXPECT_EQ(Preferences::GetText("odd"), odd);
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_EQ(Preferences::Keys().size(), 5u);
}

// With nothing missing, whatever has happened to the file.
TEST_F(StorageTest, UnreadablePreferencesComeFromTheirSecondCopyAndAreKeptAside) {
    const std::string path = folder + "/preferences.json";
    int kept = 0;
    // Cut off, no object, empty, and twice a value of a kind that preferences don't have. In the
    // fourth gems could be read, but half a file must not be used.
    for (std::string broken : {"{\"gems\": 12", "[]", "", "{\"gems\": 9, \"hero\": true}", "{\"gems\": {\"x\": 1}}"}) {
        // Saved twice, so that a copy one save behind would show as knight500.
        for (const auto& [gems, hero] : {std::pair{500, "knight"}, {100, "ranger"}}) {
            Preferences::SetInt("gems", gems);
            Preferences::SetText("hero", hero);
            ASSERT_TRUE(Preferences::Save());
        }
        Disk::Write(path, broken);
        for (int start = 0; start < 2; ++start) {  // the next one finds the same, although nothing was saved
            Preferences::Reload();
            EXPECT_EQ(WherePreferencesCameFrom(), PreferencesSource::second_copy);
            EXPECT_EQ(Preferences::GetText("hero") + std::to_string(Preferences::GetInt("gems")), "ranger100");
        }
        Preferences::SetInt("gems", 1);
        ASSERT_TRUE(Preferences::Save());
        // Only this round's text is counted; five texts, each kept once, make the 5 below.
        for (auto& name : Files::List(folder))
            kept += name.starts_with("preferences.json.broken") && Files::Read(folder + "/" + name) == broken;
        Disk::Write(path, broken);
        Preferences::Reload();
        EXPECT_EQ(Preferences::GetInt("gems"), 1) << "the damaged file has become the copy";
    }
    EXPECT_EQ(kept, 5);
}

TEST_F(StorageTest, LostPreferencesSaySoAndAreNeverWrittenOver) {
    const std::string path = folder + "/preferences.json";
    Preferences::GetInt("gems");
    EXPECT_EQ(WherePreferencesCameFrom(), PreferencesSource::whole);  // nobody has played yet
    // This is no JSON, and nothing was saved before, so there is no second copy to fall back on.
    Files::Write(path, "precious");
    Files::BreakAt(1);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("gems", 5), 5);
    EXPECT_EQ(WherePreferencesCameFrom(), PreferencesSource::lost);
    Preferences::SetInt("gems", 7);
    EXPECT_FALSE(Preferences::Save());  // it can't be moved away
    Files::BreakAt(0);
    EXPECT_EQ(Files::Read(path), "precious");
    EXPECT_TRUE(Preferences::Save());
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("gems"), 7);
}

// The system lets go of a folder when its program ends, in whatever way.
TEST_F(StorageTest, AFolderIsOneProgramsAtATime) {
    int claimed[2];
    ASSERT_EQ(pipe(claimed), 0);
    const pid_t first = fork();
    if (first == 0) {
        const char answer = FolderClaim::Take(folder) ? 'y' : 'n';
        write(claimed[1], &answer, 1);
        // The child has to live on, for its claim ends with it.
        for (;;) pause();
    }
    char answer = 0;
    ASSERT_EQ(read(claimed[0], &answer, 1), 1);
    EXPECT_EQ(answer, 'y');
    EXPECT_FALSE(FolderClaim::Take(folder));
    EXPECT_TRUE(FolderClaim::Take(folder + "/another"));
    kill(first, SIGKILL);
    // The signal is only sent by kill; the claim is surely gone when the child has been waited
    // for.
    waitpid(first, nullptr, 0);
    EXPECT_TRUE(FolderClaim::Take(folder));
    EXPECT_TRUE(FolderClaim::Take(folder)) << "a game that begins anew in the same program";
    FolderClaim::Release();
}

TEST_F(StorageTest, ChangesAreSavedWhenTheFrameEnds) {
    Preferences::SetInt("gems", 3);
    World::Frame(.02);
    // Forgets what is in memory, so the 3 can only come from what was saved at the frame's end.
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("gems"), 3);
}

}  // namespace
