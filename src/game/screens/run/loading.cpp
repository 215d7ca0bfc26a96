/*
 * Prepares the next level while the loading screen stands. WhenStarted settles the target scene
 * and shows a talent offer or a tip. StartLoad draws the seeds if that hasn't been done and runs
 * LoadScene, which loads the bundles, picks the branch and waits for the other players. Whoever
 * plays alone then gets the scene from here; a guest's routine ends, and a host goes on sending
 * the sample seed. After the long waits it stops if the company has gone.
 */
#include "game/screens/run/loading.h"

#include <climits>

#include "engine/content/checks.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/random/fresh_stream.h"
#include "game/foundation/random/rg_random.h"
#include "game/hud/buff_bar.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/net_sync_var.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

namespace {

// The way through the next area. It stays until the area ends.
std::string DrawBranch(int levelIndex) {
    RGRandom random = FreshStream();
    // An area that begins at level 0 or 5 has one way more to draw from than the others.
    return std::string(1, char(random.Range('A', levelIndex == 0 || levelIndex == 5 ? 'D' : 'C')));
}

// Where the levels of a boss rush's group may end, and on which way; the letters run up to, and without, the last.
OrderedMap<std::string, char> BossRooms(int group, char last) {
    OrderedMap<std::string, char> rooms;
    for (char letter = 'A'; letter < last; ++letter) {
        // Way 'B' of group 2 is "map_B2_BR". A map that doesn't exist adds nothing. A room name
        // found on two ways counts once, with the later letter.
        const std::string map = std::string("map_") + letter + std::to_string(group) + "_BR";
        const Template prefab = Content::HasTemplate(map) ? ResourcesUtil::Load(map) : Template();
        if (const Ref<MapManagerLevel> level = prefab ? prefab->Get<MapManagerLevel>() : nullptr)
            for (const Template& room : level->room_end_list) rooms[room->name] = letter;
    }
    return rooms;
}

// Each level of a group leads to a boss that hasn't fallen yet.
[[maybe_unused]] const bool checked = AddContentCheck("boss rush", [](ContentReport& report) {
    for (int group = 1; group <= 3; ++group) {
        const OrderedMap<std::string, char> rooms = BossRooms(group, group == 3 ? 'C' : 'D');
        // A group without a single room passes, so content that has no boss rush maps isn't
        // reported.
        if (!rooms.empty() && int(rooms.size()) < RGGameProcess::BR_PER_LEVEL_COUNT)
            report.Wrong(std::string("map_") + rooms.begin()->second + std::to_string(group) + "_BR",
                         "The levels of this group need four last rooms of different names, all ways together");
    }
});

// Of a boss rush: a way with more bosses that still stand is the likelier one.
std::string DrawBossBranch(const BattleData& run) {
    RGRandom random = FreshStream();
    // With four levels to a group, level 5 gives 5 / 4 + 1 = 2. A level of -1 divides to 0 and so
    // falls in group 1.
    const int group = run.levelIndex / RGGameProcess::BR_PER_LEVEL_COUNT + 1;
    const OrderedMap<std::string, char> rooms = BossRooms(group, run.levelIndex < 0 || run.levelIndex > 7 ? 'C' : 'D');
    std::vector<char> letters;
    // A letter goes in once for each room that hasn't fallen: three standing on A and one on B
    // give three As and one B to draw from.
    for (const auto& [room, letter] : rooms)
        if (std::find(run.killed_br_boss.begin(), run.killed_br_boss.end(), room) == run.killed_br_boss.end()) letters.push_back(letter);
    // Empty when all have fallen or no map was found; branchIndex is then empty too.
    return letters.empty() ? "" : std::string(1, RandomUtil::GetRandomObject(letters, random));
}

}  // namespace

void UILoading::WhenCreated() {
    RGGameInfo::Inst()->bundleLoaded = false;
    // Kept from the start, because Deserted needs it to tell a lost company from a run begun
    // alone.
    in_company = GameUtil::IsMultiGame();
}

bool UILoading::Deserted() const { return in_company && GameUtil::IsSingleGame(); }

void UILoading::WhenStarted() {
    if (const Ref<Object> canvas = FindObject("/Canvas_Loading")) canvas_anim = canvas->Get<Animator>();
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    // Index 0 and -2 reset the run and keep the target as it was set, unless this is a defence
    // run.
    if ((process->this_index != 0 && process->this_index != -2) || BattleData::data().IsDefenceMode())
        target_scene_name = "Scene_Game";
    else
        process->ReSetInfo(true);
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    if (players->localController) players->localController->battleDataReady = true;

    int tip = 0;
    const bool offers = AddBuff();
    if (offers && canvas_anim)
        canvas_anim->SetBool("show", true);
    else if (!offers)
        tip = Random::Range(1, tipsCount + 1);
    // Whoever may choose loads after the choice; a guest hears of the host's.
    if (!offers || players->isClient()) CallLater("StartLoad", 1.5f);

    char term[16];
    // Tip 7 gives "I_tip_07". With an offer tip stays 0, so whoever plays alone then reads
    // "I_tip_00".
    std::snprintf(term, sizeof term, "I_tip_%02d", tip);
    const char* words = !offers || !in_company ? term : players->isClient() ? "multi/host_chooses" : "multi/choose_for_all";
    if (const Ref<Object> text = FindObject("/Canvas_Loading/Tip")) text->Get<Text>()->SetText(ScriptLocalization::Get(words));
}

bool UILoading::AddBuff() {
    // A guest goes by whether the hub holds talents, not by his own run.
    if (NetControllerManager::Inst()->isClient()) return RGGameInfo::Inst()->hub().talents().has_value();
    return !BattleData::data().IsSandbox() && UIBuffBar::NeedAddBuff();
}

void UILoading::UpdateRandomSeed() {
    DrawSeeds();
    seeds_drawn = true;
}

void UILoading::DrawSeeds() {
    const Ref<RGGameInfo> seeds = RGGameInfo::Inst();
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    // A guest draws nothing, as he follows the host's seeds. In company NetSyncVar renews both;
    // alone they are two draws from one stream.
    if (players->isClient()) return;
    if (GameUtil::IsMultiGame()) {
        NetSyncVar::GetInstance()->UpdateSampleRandomSeed();
        return NetSyncVar::GetInstance()->UpdateMapRandomSeed();
    }
    RGRandom random = FreshStream();
    seeds->SetMapRandomSeed(random.Range(INT_MIN, INT_MAX));
    seeds->SetSampleRandomSeed(random.Range(INT_MIN, INT_MAX));
}

void UILoading::StartLoad() {
    // The talents draw them, once their offer is made, which goes by the old ones. Where nothing is offered they may not even have woken.
    if (!seeds_drawn) UpdateRandomSeed();
    StartRoutine(LoadScene());
}

Routine UILoading::LoadBundle() {
    const Ref<AssetBundleLoader> loader = AssetBundleLoader::Inst();
    loader->EnterBattle();
    loader->UnloadRooms();
    co_await loader->LoadBundle(AssetBundleLoader::LevelCommon);
    co_await loader->LoadBundle(AssetBundleLoader::LevelObjects);
    AssetBundleLoader::UnloadCache();
}

Routine UILoading::LoadScene() {
    co_await EndOfFrame{};
    co_await LoadBundle();
    if (Deserted()) co_return;

    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const Ref<RGGameInfo> info = RGGameInfo::Inst();
    BattleData& run = BattleData::data();
    // In a normal run the branch is drawn at the first level of an area and then kept; a boss rush
    // draws anew at each level up to 11. A guest doesn't draw.
    const bool normal = run.IsNormalMode() && run.levelIndex % RGGameProcess::PER_LEVEL_COUNT == 0;
    if (!players->isClient() && (normal || (run.IsBossRushMode() && run.levelIndex <= 11))) {
        Log("BattleData levelIndex: " + std::to_string(run.levelIndex));
        run.branchIndex = normal ? DrawBranch(run.levelIndex) : DrawBossBranch(run);
        Log("BattleData branchIndex: " + run.branchIndex);
    }

    if (players->playerCount >= 2) {
        players->UpdateBattleData();
        // A copy, since the list may change while this waits. An empty entry counts as ready, and
        // after five seconds it goes on without the rest.
        const std::vector<Ref<NetPlayerController>> awaited = players->controllers;
        const auto ready = [](const Ref<NetPlayerController>& player) { return !player || player->battleDataReady; };
        for (float left = 5; left > 0 && !std::all_of(awaited.begin(), awaited.end(), ready); left -= Time::Delta()) co_await NextFrame{};
        if (Deserted()) co_return;
    }
    info->bundleLoaded = true;
    if (players->isClient()) co_return;  // the host's seeds lead on
    if (players->playerCount >= 2) {
        CheckP2RandomSeed();
        co_return;
    }
    AssetBundleLoader::Inst()->LoadScene(target_scene_name);
}

void UILoading::CheckP2RandomSeed() {
    RGGameInfo::Inst()->SendSampleSeedMessage();
    // Books itself again, so the seed goes out every 20 seconds while this object lasts.
    CallLater("CheckP2RandomSeed", 20);
}

// CallLater gets both by these names.
CLASS(UILoading, Behaviour) { METHODS(StartLoad, CheckP2RandomSeed); }
