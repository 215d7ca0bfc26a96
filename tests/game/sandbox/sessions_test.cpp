// Evenings in the editor, drawn by lot: what he builds, opens, downloads and gives up, with a full disk, and ends of every kind. What each
// slot holds, and what comes back, is compared with a model.
#include <random>

#include "building_site.h"
#include "engine/storage/frame_journal.h"

namespace {

using Things = std::set<std::pair<int, int>>;  // where its crates stand; nothing else is ever built
// What is on the screen, together with the saved map it began from. The second tells whether
// saving would wipe out something he has not seen.
struct Draft {
    std::optional<Things> grown_from;  // none: a file
    Things things;
};

// Each deed works the real editor and then changes the model in the same way; Compare holds the
// two against each other after it. The model must follow the order of the program's own steps,
// since a full disk or a sudden end leaves things halfway.
class Session : public BuildingSite, public testing::WithParamInterface<int> {
protected:
    static constexpr int slots = 3;  // of the six

    // Seeded once for each session, so a failing seed can be played again.
    std::mt19937 dice;
    // The first is what the program holds in memory, the second what a restart would find. They
    // part only while the disk is full.
    std::vector<Things> held = std::vector<Things>(slots), on_device = held;
    std::map<int, Draft> drafts;
    Draft edited;
    bool changed = false, full = false;
    int slot = 0, slot_on_device = 0;
    // The files that can be imported, with what they contain. An empty set marks one that has to
    // be refused.
    std::map<std::string, Things> friends;
    std::string story;

    int Draw(int from, int to) { return std::uniform_int_distribution(from, to)(dice); }
    bool Likely() { return Draw(1, 5) > 1; }

    // Places are kept as a set, so two crates on one spot count once and their order does not
    // matter. A thing without x or y throws, which Play turns into a failure.
    static Things In(const SandboxMapData& map) {
        Things things;
        for (const SandboxObjectData& each : map.objectDatas) things.emplace(std::stoi(each.datas.at("x")), std::stoi(each.datas.at("y")));
        return things;
    }
    SandboxMapData Built(int count) {
        SandboxMapData map;
        while (count-- > 0) map.objectDatas.push_back(Thing("crate", Draw(20, 180), Draw(20, 180)));
        return map;
    }

    // --- What ought to happen ---

    bool Replaces() const { return !held[slot].empty() && edited.grown_from != held[slot] && edited.things != held[slot]; }
    // With a full disk not even the removal of a draft goes through. Its file stays, and OpenSlot
    // may come upon it later.
    void DropDraft() {
        if (!full) drafts.erase(slot);
    }
    void KeepDraft() {
        if (changed && !full) drafts[slot] = edited;
    }
    // A draft comes before the saved map and counts as unsaved work. One that equals the saved map
    // has nothing to add and is dropped.
    void OpenSlot() {
        edited = {held[slot], held[slot]}, changed = false;
        if (!drafts.contains(slot)) return;
        if (drafts[slot].things == held[slot]) return DropDraft();
        edited = drafts[slot], changed = true;
    }
    void Saved() {
        KeepDraft();
        // The slot changes in memory even if the disk is full. From here on the draft counts as
        // grown from what was just saved, so saving again asks nothing.
        held[slot] = edited.things, edited.grown_from = edited.things;
        if (full && held == on_device) changed = EditedMap().hasChanged;  // there may be nothing to write
        if (full) return;
        on_device = held, slot_on_device = slot;
        drafts.erase(slot), changed = false;
    }

    void Compare() {
        Application::Run(.05);  // the frame's files
        // Once the frame's files are written, the device has caught up with memory. This also
        // covers the slot he changed to and maps held back by a full disk.
        if (!full) on_device = held, slot_on_device = slot;
        ASSERT_EQ(SandboxConfigData::data().mapIndex, slot);
        ASSERT_TRUE(editor);
        ASSERT_EQ(In(AsItStands()), edited.things);
        ASSERT_EQ(EditedMap().hasChanged, changed);
        for (int i = 0; i < slots; ++i) ASSERT_EQ(In(SandboxMaps::data().GetMapData(i)), held[i]) << "slot " << i;
        for (int i = 0; i < slots; ++i) ASSERT_EQ(Files::Exists(DraftOf(i)), drafts.contains(i)) << "slot " << i;
    }
    static std::string DraftOf(int slot) { return Files::Folder() + "/sandbox_drafts/" + std::to_string(slot) + ".data"; }

    // --- What he does ---

    // Answers what is asked, if it is what he should be asked.
    bool Agrees(const std::string& expected) {
        const bool asked = editor && Dialog();  // or the next scene is there already
        // A question that is not expected fails here just like one that is missing.
        EXPECT_EQ(asked ? Question() : "", expected.empty() ? "" : Words(expected));
        if (!asked) return expected.empty();
        // The gold button should be the harmless one: cancel where work would be lost, otherwise
        // confirm. An import loses something only if there are unsaved changes; an export or a
        // plain farewell loses nothing.
        const bool loses = expected == "sb/ui_import_dialog" ? changed : expected != "sb/ui_export_dialog" && expected != "sb/quit_dialog";
        const Sprite suggested = Dialog()->Find(loses ? "btn_cancel/face" : "btn_confirm/face")->Get<Image>()->sprite;
        EXPECT_EQ(suggested.Name(), "ui_button_gold") << expected;
        const bool yes = Likely();
        story += yes ? " (yes)" : " (no)";
        Answer(yes);
        return yes;
    }
    // The mode and the editing flag must be set before the scene is loaded, so that it opens as
    // the editor and not as a game.
    void Reopen() {
        BattleData::data().gameMode = emGameMode::Sandbox;
        BattleData::data().SetSandboxEditing(true);
        RGGameProcess::Inst()->this_index = 1;
        AssetBundleLoader::Inst()->LoadScene("Scene_Game");
        Arrive();
    }

    void Builds() {
        const std::pair place{Draw(20, 180), Draw(20, 180)};
        StandAt({float(place.first), float(place.second)});
        Attack();
        edited.things.insert(place), changed = true;
    }
    void Saves() {
        // Worked out before the button is pressed, as saving changes the answer. He is asked if
        // the slot holds a map that this one neither grew from nor equals: with a crate at 30, 30
        // saved and an imported file showing one at 50, 50, he must be asked.
        const std::string question = Replaces() ? "sb/replace_dialog" : "";
        Bar("save_button");
        if (Agrees(question)) Saved();
    }
    void Exports() {
        const bool replaces = Replaces();
        Bar("export_button");
        // A no means two things here. To the question about replacing, it skips the saving but the
        // export goes on; to the plain question, it ends the matter.
        if (Agrees(replaces ? "sb/replace_dialog" : "sb/ui_export_dialog"))
            Saved();
        else if (!replaces)
            return;
        Tap("window_file_picker/panel/btn_save");
        // The same slot may have been exported before, and then the picker asks about the existing
        // file.
        if (Dialog()) Answer(true);
        if (full) return;
        const std::string file = SharedFile("map_" + std::to_string(slot) + ".dwmap");
        EXPECT_EQ(In(MapCheck::Import(*Files::Read(file))), edited.things);
    }
    void Imports() {
        const auto& [file, things] = *std::next(friends.begin(), Draw(0, int(friends.size()) - 1));
        Bar("import_button");
        if (!Agrees("sb/ui_import_dialog")) return;
        Tap("window_file_picker/panel/files/view/content/" + file + "/file");
        story += " " + file;
        // The broken file leaves all as it was: the slot, the draft and what is on the screen.
        if (things.empty()) return;
        Arrive();
        DropDraft();
        // An imported map has no saved map behind it, so the next save into a slot that holds
        // something else will ask. It does not count as changed yet.
        edited = {{}, things}, changed = false;
    }
    void ChangesSlot() {
        const int to = Draw(0, slots - 1);
        story += " to " + std::to_string(to);
        Bar("map_index_button");
        Tap("panel/sub_panels/map_index_sub_panel/button_map_" + std::to_string(to));
        // Choosing the slot he is in asks nothing and leads nowhere; the panel is then closed by
        // hand, as after a no.
        const bool goes = Agrees(to != slot && changed ? "sb/quit_dialog_unsave" : "") && to != slot;
        if (!goes) return editor->HideSubPanel();
        Arrive();
        // The draft belongs to the slot he leaves, so it goes before the number changes.
        DropDraft();
        slot = to;
        OpenSlot();
    }
    void Clears() {
        Bar("reset_button");
        if (Agrees("sb/reset_dialog")) edited.things.clear(), changed = true;
    }
    void Tries() {
        Bar("play_button");
        Arrive();
        // Trying a map out writes the draft first, so the work survives if the game ends during
        // the trial, as it does one time in four.
        KeepDraft();
        if (Draw(0, 3) == 0) return Ends();
        UICanvas::GetInstance()->BtnRetryClick();
        Arrive();
    }
    void Pauses() {
        World::Pause(true), World::Pause(false);
        // A pause may be the last the program hears before it is ended, so the draft must be
        // written by then.
        KeepDraft();
        Application::Run(.5);
        RGUIWindow::Uppermost()->CloseBtnClick();  // the game waits for him
        Application::Run(.5);
    }
    void Ends() {
        const bool quits = Draw(0, 1);
        story += quits ? " and quits" : " and is killed";
        // Only an orderly end keeps the draft. If the game is killed, what he built since the
        // draft was last written is gone.
        if (quits) MapManagerSandbox::Instance()->WhenQuit(), KeepDraft();
        StartAgain();
    }
    void StartAgain() {
        Files::BreakAt(0), full = false;
        // The journal has to be brought to an end before the stores are loaded, or they would read
        // files that are only half replaced.
        FrameJournal::Recover();
        SandboxConfigData::Load(), SandboxMaps::Load();
        // What was only in memory is lost, so the model falls back to what the device held.
        held = on_device, slot = slot_on_device;
        Reopen();
        OpenSlot();
    }
    // What was saved is there, or else at least what was kept before.
    void IsKilledWhileHeSaves() {
        if (full || Replaces()) return;
        // Half the time there is a written draft that is older than the screen. This is the case
        // in which it could wrongly come back over the newer save.
        if (Draw(0, 1)) Builds(), MapManagerSandbox::Instance()->KeepDraft(), KeepDraft(), Builds();
        const int step = Draw(1, 30);
        story += " at step " + std::to_string(step);
        const Things before = held[slot];
        const std::optional<Draft> draft = drafts.contains(slot) ? std::optional(drafts[slot]) : std::nullopt;
        // Files break off at this step; 1 stands for a full disk elsewhere and 0 for none, so a
        // higher number lets more of the save through.
        Files::BreakAt(step);
        FrameJournal::Begin();
        SandboxMaps::Save(true);
        // Copied now, because StartAgain overwrites the model's own.
        const Draft now = edited;
        const bool had_changed = changed;
        StartAgain();
        const Things kept = In(SandboxMaps::data().currentMap()), shown = In(AsItStands());
        if (kept == now.things) {
            EXPECT_EQ(shown, now.things) << "an older draft comes over what was saved";
            edited = {kept, kept}, changed = false;
        } else {
            // The save is whole or has not happened: the slot holds the old map, and the screen
            // shows the newest work, the older draft, or the old map if there was no draft.
            EXPECT_EQ(kept, before);
            EXPECT_TRUE(shown == now.things || shown == (draft ? draft->things : before));
            edited = shown == before ? Draft{before, before} : Draft{now.grown_from, shown}, changed = shown != before && had_changed;
        }
        // Either ending is allowed, so the model takes over the one that came about and goes on
        // from there.
        held[slot] = kept;
        drafts.erase(slot);
        if (changed) drafts[slot] = edited;
    }
    void Downloads() {
        Bar("close_button");
        if (!Agrees(changed ? "sb/quit_dialog_unsave" : "sb/quit_dialog")) return;
        ASSERT_TRUE(ComesTo("Title"));
        DropDraft();
        if (Likely()) {
            SandboxMaps cloud;
            // The downloaded maps take the place of all three slots, some of them perhaps empty.
            for (Things& things : held) things = In(cloud.maps.emplace_back(Built(Draw(0, 2))));
            SandboxMaps::SetData(cloud);
            SandboxMaps::Save(false);
        }
        Reopen();
        OpenSlot();
        Application::Run(1.1);
        // With room on the disk his draft went when he left. So the message is due only if a full
        // disk kept the draft's file and it differs from a map that is not empty.
        EXPECT_EQ(Message(), changed && Replaces() ? Words("sb/hidden_map") : "")
            << "whoever looks for what he has downloaded finds his draft";
    }
    void FillsOrEmptiesTheDisk() {
        full = !full;
        Files::BreakAt(full ? 1 : 0);
        story += full ? " is full" : " has room";
        if (full) return;
        // All that was held back must go through now; Compare then takes the device to be level
        // with memory.
        EXPECT_TRUE(FrameJournal::WriteNow()) << "something holds up all files";
    }

    void Play(int seed) {
        using Deed = std::pair<const char*, void (Session::*)()>;
        // One of the 17 is drawn with equal chances, so a deed listed three times comes up three
        // times as often.
        static constexpr Deed deeds[] = {{"He builds", &Session::Builds},
                                         {"He builds", &Session::Builds},
                                         {"He builds", &Session::Builds},
                                         {"He saves", &Session::Saves},
                                         {"He saves", &Session::Saves},
                                         {"He exports", &Session::Exports},
                                         {"He imports", &Session::Imports},
                                         {"He imports", &Session::Imports},
                                         {"He changes", &Session::ChangesSlot},
                                         {"He changes", &Session::ChangesSlot},
                                         {"He clears the map", &Session::Clears},
                                         {"He tries it", &Session::Tries},
                                         {"He takes a call", &Session::Pauses},
                                         {"He goes to bed", &Session::Ends},
                                         {"He is killed while he saves", &Session::IsKilledWhileHeSaves},
                                         {"He downloads", &Session::Downloads},
                                         {"The disk", &Session::FillsOrEmptiesTheDisk}};
        dice.seed(seed);
        SandboxConfigData::Save();  // he has seen the help
        for (const char* name : {"a.dwmap", "b.dwmap"}) {
            const SandboxMapData map = Built(2);
            friends[name] = In(map);
            Files::Write(SharedFile(name), MapCheck::Export(map));
        }
        friends["broken.dwmap"] = {};
        Files::Write(SharedFile("broken.dwmap"), "no map");
        Reopen();
        // Stops at the first failure, since from then on model and editor disagree and later
        // failures would say nothing new.
        for (int deed = 0; deed < 25 && !HasFailure(); ++deed) {
            const auto& [name, act] = deeds[Draw(0, std::size(deeds) - 1)];
            story += std::string("\n") + name;
            try {
                (this->*act)();
                if (!HasFailure()) Compare();
            } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
        }
        if (HasFailure()) std::printf("%s\n", story.c_str());
        // The broken disk would otherwise stay for the next test.
        Files::BreakAt(0);
    }
};

TEST_P(Session, NoMapIsLostUnasked) { Play(GetParam()); }
INSTANTIATE_TEST_SUITE_P(Few, Session, testing::Range(1, 4));
// The upper end is left out: seeds 4 to 403, which run only when disabled tests are asked for.
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, Session, testing::Range(4, 404));

}  // namespace
