/*
 * Sets a loaded scene going: the map first, then the heroes with their mounts and perhaps a
 * weapon, then the pets, and from there on keeps whether there is a fight. WhenStarted normally
 * leads through SetupInstance to CreatePlayer or CreateMultiPlayer, and these call for the pets
 * half a second later. When a networked run continues, only the map is built at first, and the
 * heroes wait for CreateMultiRoomPlayers. The steps are tied together by delays and by object
 * names such as p1, so a change to either must be followed through the later steps.
 */
#include "game/run/game_scene_manager.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/hero_template.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/joining.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager_level.h"
#include "game/enemies/after_the_fight.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/windows/window.h"

namespace {

// The middle that heroes and pets are placed around. It falls back to the origin when there is no
// map, so BuildMap has to come before anything that asks for it.
Vec2 Centre() {
    const Ref<MapManager> map = MapManager::Instance();
    return map ? map->centerPoint : Vec2();
}

void ShowUp(Vec2 position, Vec2 scale) {
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up)) Clone(effect, position)->SetLocalScale(scale);
}

// The mount that the hero rode when the last level ended. Without it the hero walks, and so does a builder: he has tools in his hands.
void BringMount(const BattleData& run, const Ref<RGController>& hero) {
    if (run.mountName.empty() || run.IsSandboxEditing()) return;
    // A mount that can't be made costs only the mount: the error is logged here, and the caller
    // goes on with the rest of the scene.
    try {
        const Template prefab = ResourcesUtil::Load(run.mountName);
        if (!prefab) throw std::runtime_error("there is no mount " + run.mountName);
        const Ref<Object> made = Clone(prefab, hero->Position());
        made->name = run.mountName;
        const Ref<RGMountController> mount = made->Get<RGMountController>();
        mount->attribute->hp = run.mountHp;
        mount->SetUp(hero);
        if (run.IsDefenceMode() && run.levelIndex > 0) mount->SyncHp(run.mountHp);  // it goes on, and that is no new level
    } catch (const std::exception& error) { LogError(error.what()); }
}

}  // namespace

// Searches the scene only while no instance is held, so a scene without a manager is searched
// again at each call.
Ref<RGGameSceneManager> RGGameSceneManager::GetInstance() {
    if (!instance) instance = FindOfType<RGGameSceneManager>();
    return instance;
}

static void BuildMap() {
    const std::string map = RGGameProcess::Inst()->GetManagerName();
    Log("Load MapManager:" + map);
    if (const Template prefab = ResourcesUtil::Load(map)) Clone(prefab)->name = "map_manager";
}

void RGGameSceneManager::WhenStarted() {
    Audio::SetLively(false, 0);  // the last scene may have ended in a fight
    if (!NetControllerManager::netContinue || DataUtil::IsHeroRoom()) return SetupInstance();
    // The heroes come when the waiting room has set up its players.
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas && !DataUtil::IsMultiRoom()) {
        const Ref<Object> wait = Clone(ResourcesUtil::Load("next_level_wait"), canvas->object());
        wait->name = "next_level_wait";
        // The reason is taken and set back to meant_to in one step, so that the next wait doesn't
        // show an old one.
        wait->Find("words")->Get<Text>()->SetText(Words(std::exchange(RGNetWorkManager::why_here, WhyHere::meant_to)));
        RGUIWindow::SelectFirst(wait);
        if (const Ref<NetPlayerController> own = GetLocalController()) own->WaitForNextLevel();
    }
    // This way skips SetupInstance, which builds the map on the other one; a scene gets its map
    // from just one of the two.
    BuildMap();
}

bool RGGameSceneManager::isLevelMode() const { return ModeTraits::Of(BattleData::data().gameMode).HasLevels(); }

void RGGameSceneManager::SetupInstance() {
    game_state = idle;
    temp_objects_parent = Object::Make("temp_objects_parent");

    BuildMap();

    if (GameUtil::IsMultiGame()) {
        // A copy of the list, which CreateMultiPlayer may thin out and sort without disturbing the
        // manager's own.
        net_controllers = NetControllerManager::Inst()->controllers;
        if (!DataUtil::IsHeroRoom()) CallLater("CreateMultiPlayer", 1);
        return;
    }
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    // The hero room, index 0, gets no hero from here; a level such as 7 and the tutorials at -1
    // and -3 do.
    if (process->this_index >= 1 || process->InTutorial()) CallLater("CreatePlayer", 1);
}

void RGGameSceneManager::CreatePlayer() {
    const BattleData& run = BattleData::data();
    const Template prefab = ResourcesUtil::Load(run.gameMode == emGameMode::RacingCar ? "c_racing" : HeroTemplateName(run.playerIndex));
    if (!prefab) return;
    const Ref<Object> hero = Clone(prefab, Centre());
    StartRoutine(CreateWeapon(hero->Position() + Vec2{0, -2}, 1));
    // CreatePet looks the hero up as "/p1" to give the pets their master, so the two names must
    // change together.
    hero->name = "p1";
    const Ref<RGController> made = hero->Get<RGController>();
    if (!made) return LogError("RGController==null");
    controller = made;
    controller->skinIndex = run.skinIndex;
    ShowUp(hero->Position(), {2, 3});
    BringMount(run, controller);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->SetUpJoyController();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::ShowUp);
    CallLater("CreatePet", .5f);
}

// Takes the list afresh, since players may have come after the scene began, and makes their heroes
// at once instead of a second later.
void RGGameSceneManager::CreateMultiRoomPlayers() {
    net_controllers = NetControllerManager::Inst()->controllers;
    CreateMultiPlayer();
}

void RGGameSceneManager::CreateMultiPlayer() {
    const bool waiting = DataUtil::IsMultiRoom();
    std::erase(net_controllers, nullptr);  // somebody may have left since the scene began
    // The highest netId stands first, so the places in the row follow from the ids and not from
    // the order in which the players came. The empty entries must be gone by now, because the
    // comparison reads netId from both sides.
    std::stable_sort(net_controllers.begin(), net_controllers.end(), [](const auto& a, const auto& b) { return a->netId > b->netId; });
    for (std::size_t k = 0; k < net_controllers.size(); ++k) {
        const Ref<NetPlayerController>& player = net_controllers[k];
        // Passes over whoever has a hero already, which lets a later call add only the missing
        // ones, and whoever has no data, hasn't entered or hasn't chosen a hero (-1). Their places
        // in the row stay empty, as k counts them too.
        if (player->controller || !player->battleData || !player->battleData->enter_multi_room || player->battleData->playerIndex == -1)
            continue;
        const std::string name = HeroTemplateName(player->battleData->playerIndex);
        Log("Player/" + name);
        const Template prefab = ResourcesUtil::Load(name);
        if (!prefab) continue;
        const Vec2 middle = waiting ? Vec2() : Centre();
        // Three apart and centred: two players stand at -1.5 and 1.5, three at -3, 0 and 3.
        const Ref<Object> hero = Clone(prefab, middle + Vec2{(float(k) - (float(net_controllers.size()) - 1) / 2) * 3, 0});
        hero->name = "p" + std::to_string(player->netId);
        StartRoutine(CreateWeapon(hero->Position() + Vec2{0, -2}, 1));
        ShowUp(hero->Position(), {2, 3});
        if (player == GetLocalController()) {
            controller = hero->Get<RGController>();
            Log(hero->name);
        }
        player->SetUpControler();
        // The mount comes from the player's own data, not from this device's run, and only once
        // SetUpControler has left him with a controller.
        if (player->controller) BringMount(*player->battleData, player->controller);
    }
    if (!waiting) CallLater("CreatePet", .5f);
    CallLater("SetUpJoyController", 1);
}

void RGGameSceneManager::SetUpJoyController() {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->SetUpNetJoyController();
}

// Lays a weapon beside a hero at the start of an area, that is at levels 1, 6, 11 and 16, if the
// run has the GainWeapon factor. It is started once for each hero made, so company gets one weapon
// apiece.
Routine RGGameSceneManager::CreateWeapon(Vec2 position, float delay) {
    if (!isLevelMode() || !RGGameProcess::Inst()->BeginsArea() || !GameUtil::HasFactor(emBattleFactor::GainWeapon)) co_return;
    co_await Seconds{delay};
    const Ref<MapManagerLevel> map = MapManagerLevel::Instance();
    if (!map) co_return;
    // Both the drop level and the weapon are drawn from the map's own rg_random. One more draw
    // here would shift all that is drawn from it afterwards.
    const std::string path = WeaponDropInfo::GetWeaponWithDropLevel(map->chestLevel() + map->rg_random.Range(1, 3), map->rg_random);
    const Template prefab = ResourcesUtil::Load(path);
    if (!prefab) co_return;
    Clone(prefab, position)->name = path;
    ShowUp(position, {1, 1});
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::ShowUp);
}

// Makes one companion and gives it a first master: the host's hero in company, p1 alone. The
// result is empty if the prefab can't be loaded, and callers must check for that.
Ref<Object> RGGameSceneManager::CreatePet(std::string path, Vec2 position) {
    const Template prefab = ResourcesUtil::Load(path);
    if (!prefab) return {};
    const Ref<Object> pet = Clone(prefab, position);
    if (const Ref<RGPetController> companion = pet->Get<RGPetController>()) {
        if (GameUtil::IsMultiGame()) {
            const Ref<NetPlayerController> host = NetControllerManager::Inst()->serverController;
            companion->master_tf = host && host->controller ? host->controller->object() : Ref<Object>();
        } else
            companion->master_tf = FindObject("/p1");
    }
    ShowUp(position, {1, 1});
    return pet;
}

// Sets out the player's own pet, then the joined ones in a row, then the mercenary. It runs after
// the heroes are made, because it looks for them as masters.
void RGGameSceneManager::CreatePet() {
    const BattleData& run = BattleData::data();
    if (run.gameMode == emGameMode::RacingCar || !Joining::Allowed()) return;
    const Vec2 centre = Centre();
    if (!RGGameProcess::Inst()->InAdvToturial())
        if (const Ref<Object> own = CreatePet("pet", centre + Vec2{-2, 0})) own->name = "pet";

    // They stand in a row, the mercenary last. Among friends everybody's come along, each with the hero whom it has joined.
    struct Joined {
        std::string name, look;
        Ref<Object> master;
    };
    std::vector<Joined> row;
    const auto join = [&](const BattleData& his, const Ref<Object>& hero) {
        for (const std::string& name : his.petAdditions) row.push_back({name, his.petAdditionSkin, hero});
    };
    if (GameUtil::IsSingleGame()) join(run, FindObject("/p1"));
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
        if (player && player->controller) join(*player->battleData, player->controller->object());
    const bool hired = !run.mercenary.mercenaryName.empty();
    // Gaps between neighbours, one fewer than those who stand there. Two joined pets and a
    // mercenary make 2 gaps of 3, at -3, 0 and 3. Seven in the row make 6 gaps, which shrink to 12
    // / 6 = 2 and reach from -6 to 6. With nobody it is -1, but then no place is asked for.
    const int extra = int(row.size()), gaps = extra + hired - 1;
    const float gap = gaps > 4 ? 12.f / float(gaps) : 3;  // the room is 15 wide
    const auto place = [&](int k) { return (float(k) - float(gaps) / 2) * gap; };
    for (int k = 0; k < extra; ++k) {
        const auto& [name, look, master] = row[k];
        const Ref<Object> joined = CreatePet(name, centre + Vec2{place(k), 2});
        if (!joined) continue;
        joined->name = name;
        // Replaces the first master from CreatePet, which in company is the host's hero, with the
        // hero whom this one has joined.
        if (const Ref<RGPetController> companion = joined->Get<RGPetController>()) companion->SetMaster(master);
        // Only this kind wears the saved look; the others keep the animator of their prefab, and
        // so does this one if the look can't be found.
        if (name != RGGameConst::WILD_PET_BATTLE) continue;
        Log("petAdditionSkin " + name + "," + look);
        const Controller looks = Controller::Named(look);
        if (!looks)
            LogError("Cannot load animController named " + look + " ,please add common AssetBundle tag");
        else if (const Ref<Animator> animator = joined->Get<Animator>())
            animator->SetController(looks);
    }
    if (hired) {
        // He takes the place after the last joined pet, which is why the gaps above count him in.
        if (const Ref<Object> mercenary = CreatePet(run.mercenary.mercenaryName, centre + Vec2{place(extra), 0})) {
            mercenary->name = run.mercenary.mercenaryName;
            if (const Ref<NpcMercenaryController> fighter = mercenary->Get<NpcMercenaryController>()) {
                fighter->awake = true;
                fighter->SetUpWeapon();
            }
            Destroy(mercenary->Find("talk"));
        }
    }
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::ShowUp);
}

Ref<NetPlayerController> RGGameSceneManager::GetLocalController() { return NetControllerManager::Inst()->localController; }
std::vector<Ref<NetPlayerController>> RGGameSceneManager::GetAnotherController() {
    return NetControllerManager::Inst()->GetOtherControllers();
}

// Without a scene manager there is no fight, so this may be asked anywhere.
bool RGGameSceneManager::FightIsOn() {
    const Ref<RGGameSceneManager> scene = GetInstance();
    return scene && scene->game_state == fight;
}

void RGGameSceneManager::OnGameStateChange(int state) {
    // The new state is stored before anything else happens, so whoever asks FightIsOn while being
    // told gets the new answer. Only the step from fight to idle clears what the foes sent; idle
    // after idle doesn't.
    if (std::exchange(game_state, state) == fight && state == idle) PutOutWhatFoesSent();
    Audio::SetLively(state == fight, state == fight ? .3f : 2);
    // Listeners hear of every call, even one that repeats the state, so they mustn't take it for a
    // change.
    GSDelegate(state);
}

CLASS(RGGameSceneManager, Behaviour) {
    METHODS(CreatePlayer, CreateMultiPlayer, SetUpJoyController);
    // CreatePet has two forms, so the signature picks the one without parameters, which is the one
    // that CallLater starts by name.
    METHOD(CreatePet, void(Self::*)());
}
