#include "engine/storage/storage.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <set>

#include "engine/core/scene.h"
#include "engine/storage/frame_journal.h"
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
        Files::BreakAt(0);
        std::filesystem::remove_all(folder);
    }
    std::string folder;
};

TEST_F(StorageTest, FilesComeBackAsTheyWereWritten) {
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

// A real process dies at real moments.
TEST_F(StorageTest, AFrameThatIsKilledAtAnyStepLeavesAllItsFilesAsTheyWere) {
    const auto found = [&] {
        std::string all;
        for (const char* name : {"gems", "goods", "run"}) all += Files::Read(folder + "/" + name).value_or("none") + " ";
        return all;
    };
    Files::Write(folder + "/gems", "500");
    Files::Write(folder + "/run", "open");
    for (int step = 1;; ++step) {
        const pid_t program = fork();
        if (program == 0) {
            FrameJournal::each_step = [left = step]() mutable { --left > 0 || raise(SIGKILL); };
            FrameJournal::Begin();
            Files::Write(folder + "/gems", "300");
            Files::Write(folder + "/goods", "lamp");
            Files::Write(folder + "/gems", "100");
            Files::Remove(folder + "/run");
            FrameJournal::End();
            _exit(0);
        }
        int status = 0;
        ASSERT_EQ(waitpid(program, &status, 0), program);
        FrameJournal::UndoUnfinished();
        if (status == 0) break;
        ASSERT_EQ(found(), "500 none open ") << "at step " << step;
    }
    EXPECT_EQ(found(), "100 lamp none ");
    EXPECT_TRUE(Files::List(folder, true).empty());
}

// The preferences are a frame's last file: alone they do without the journal, behind another file they must not.
TEST_F(StorageTest, PreferencesOfAKilledFrameAreUndoneAloneAndWithOtherFiles) {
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
                World::Frame(.02);
                FrameJournal::End();
                _exit(0);
            }
            int status = 0;
            ASSERT_EQ(waitpid(program, &status, 0), program);
            if (goods == "nothing") { EXPECT_TRUE(Files::List(folder, true).empty()) << "a journal at step " << step; }
            FrameJournal::UndoUnfinished();
            Preferences::Reload();
            ASSERT_EQ(Preferences::GetInt("gems"), status == 0 ? 300 : 500) << "at step " << step;
            ASSERT_EQ(Files::Read(folder + "/goods"), status == 0 ? goods : "nothing") << "at step " << step;
            if (status == 0) break;
        }
    }
}

// A host hears its own messages when the frame ends, and may buy something then.
TEST_F(StorageTest, PreferencesChangedAtAFramesEndLastTogetherWithItsFiles) {
    Preferences::SetInt("gems", 500);
    Preferences::Save();
    const pid_t program = fork();
    if (program == 0) {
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
    FrameJournal::UndoUnfinished();
    Preferences::Reload();
    EXPECT_EQ(Files::Read(folder + "/goods"), "lamp");
    EXPECT_EQ(Preferences::GetInt("gems"), 300);
}

TEST_F(StorageTest, AKilledWriterLeavesWholeFiles) {
    const std::string path = folder + "/run.data";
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
        close(under_way[1]);
        char nothing;
        EXPECT_EQ(read(under_way[0], &nothing, 1), 0);
        close(under_way[0]);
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

TEST_F(StorageTest, UnreadablePreferencesAreKeptAside) {
    const std::string path = folder + "/preferences.json";
    for (std::string broken : {"{\"gems\": 12", "[]", "", "{\"gems\": {\"x\": 1}}"}) {
        Files::Write(path, broken);
        Preferences::Reload();
        EXPECT_EQ(Preferences::GetInt("gems", 5), 5);
        Preferences::SetInt("gems", 1);
        ASSERT_TRUE(Preferences::Save());
        bool kept = false;
        for (auto& name : Files::List(folder))
            kept |= name.starts_with("preferences.json.broken") && Files::Read(folder + "/" + name) == broken;
        EXPECT_TRUE(kept) << broken;
    }

    // If it can't be moved away, it isn't written over either.
    Files::Write(path, "precious");
    Files::BreakAt(1);
    Preferences::Reload();
    Preferences::SetInt("gems", 7);
    EXPECT_FALSE(Preferences::Save());
    Files::BreakAt(0);
    EXPECT_EQ(Files::Read(path), "precious");
    EXPECT_TRUE(Preferences::Save());
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("gems"), 7);
}

TEST_F(StorageTest, ChangesAreSavedWhenTheFrameEnds) {
    Preferences::SetInt("gems", 3);
    World::Frame(.02);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("gems"), 3);
}

}  // namespace
