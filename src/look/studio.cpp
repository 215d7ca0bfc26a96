/*
 * Builds a level around a wished room, or loads a bare scene, and then moves it on at a fixed
 * sixty frames a second. Open has to come first, since it finds the middle from which everything
 * is placed and, in a level, the hero and the room. RunUntil then drives Frame, which presses
 * buttons and deals out buffs, wounds and boss states by the frame counter. That counter moves
 * only in Frame, so the time that Open and PutTargets spend isn't part of a subject's time.
 */
#include "look/studio.h"

#include <nlohmann/json.hpp>
#include <sstream>

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/objects/coin.h"
#include "game/objects/item_interface.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/windows/ui_util.h"

namespace {

constexpr int frames_a_second = 60;
constexpr Vec2 hero_stands{-5, -.6f};

// The level itself, or the first one that lies in that place.
std::string LevelOn(const std::string& floor) {
    // An id has to match whole, but the beginning of a place is enough: "gard" finds the garden.
    for (const Data& row : *Content::Document("table/maps"))
        if (const std::string id = row.at("id"), place = row.at("place"); id == floor || place.starts_with(floor)) return id;
    throw std::runtime_error("There is no level or place \"" + floor + "\".");
}

// The level that ends with this hall; for any other room the first.
std::string LevelOf(const std::string& room) {
    // The closing quote belongs to the search, so that a name ending in 1 isn't found in one
    // ending in 10. A row without "ends" dumps as null and never matches.
    for (const Data& row : *Content::Document("table/maps"))
        if (row.value("ends", Data()).dump().find(room + '"') != std::string::npos) return row.at("id");
    return "A1";
}

}  // namespace

void Studio::Open(const std::string& room_name) {
    UiUtil::SwitchLanguage(wishes.language);
    Time::SetScale(1);
    Random::Seed(wishes.seed);
    if (wishes.scene.empty()) return OpenLevel(room_name);
    Scene::Load(wishes.scene);
    Application::Run(2);
    // A bare scene keeps its own camera and zoom and only lends the camera's position. Hero and
    // room stay empty here, which Put, Foes and Frame allow for.
    if (const Ref<Camera> camera = Camera::Main()) middle = camera->Position();
}

void Studio::OpenLevel(const std::string& room_name) {
    const std::string level = wishes.floor.empty() ? LevelOf(room_name) : LevelOn(wishes.floor);
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    // Comes before the wishes are written, so that the reset can't undo them.
    process->ReSetInfo(true);
    BattleData& run = BattleData::data();
    // "B7" becomes index 7 on branch "B". A level that begins with G has no number read from it:
    // it counts as 16 on branch "A".
    run.levelIndex = process->this_index = level[0] == 'G' ? 16 : std::stoi(level.substr(1));
    run.branchIndex = level[0] == 'G' ? "A" : level.substr(0, 1);
    run.playerIndex = wishes.hero, run.skinIndex = wishes.skin, run.skillIndex = wishes.skill, run.heroLevel = wishes.trained;
    run.buffsAddtion = wishes.talents;
    DataUtil::SetHeroLevel(wishes.hero, wishes.trained);
    DataUtil::SetSkinUnlock(wishes.hero, wishes.skin, true);
    RGSaveManager::Inst()->SetCurrentSkin(wishes.hero, wishes.skin);
    RGSaveManager::Inst()->SetSkillIndex(wishes.hero, wishes.skill);
    run.InitWeapons(RGController::GetInitWeaponName(emHero(wishes.hero), wishes.skin));
    // A wished weapon goes in after the hero's usual one, through the same call.
    if (!wishes.weapon.empty()) run.InitWeapons(wishes.weapon);
    RGGameInfo::Inst()->SetMapRandomSeed(wishes.seed);
    // Changed on the loaded template and before the scene loads, so that the map begins with the
    // wished room. The code below relies on this when it takes the first room as the subject's.
    ResourcesUtil::Load("map_" + level)->Get<MapManagerLevel>()->room_start_list = {ResourcesUtil::Load(room_name)};
    Scene::Load("Scene_Game");
    Application::Run(1.2);

    const Ref<MapManagerLevel> map = MapManagerLevel::Instance();
    hero = RGGameSceneManager::GetInstance()->controller;
    if (!map || map->all_room.empty() || !hero) throw std::runtime_error("The level " + level + " can't be built.");
    room = map->all_room.front();
    // Counts in cells from 0, hence the -1: a room 17 wide has its middle at cell 8, one 10 wide
    // at 4.5, between two cells.
    middle = room->Position() + room->CellPosition(Vec2(float(room->room_width - 1), float(room->room_height - 1)) / 2);
    // Called off before the next run, so that no pet joins the picture.
    RGGameSceneManager::GetInstance()->CancelCalls("CreatePet");
    hero->SetPosition(middle + hero_stands);
    Application::Run(1.3);  // the hero's arrival fades

    const Ref<Camera> camera = Camera::Main();
    camera->Get<CameraFollow>()->SetEnabled(wishes.follow);
    if (!wishes.follow) camera->SetPosition(middle);
    // Without a zoom the whole room fits, with 2.5 to spare above and below: a height of 15 gives
    // 10.
    camera->size = wishes.zoom > 0 ? wishes.zoom : float(room->room_height) / 2 + 2.5f;
    // The parts turn transparent but stay where they are. The loop ends at the first index without
    // a child.
    if (!wishes.hud)
        for (int i = 0; const Ref<Object> part = UICanvas::GetInstance()->object()->Child(i); ++i) part->GetOrAdd<CanvasGroup>()->alpha = 0;
}

Ref<Object> Studio::Put(const std::string& name, Vec2 from_middle) {
    // Being a child of the room matters: Foes and the room's searches find only what hangs below
    // it.
    const Ref<Object> made = Clone(ResourcesUtil::Load(name), middle + from_middle, {}, room ? room->object() : Ref<Object>());
    if (const Ref<RGEController> foe = made->Get<RGEController>()) {
        foe->start_awake = !wishes.asleep && !made->Get<ItemInterface>();  // a mimic sleeps until somebody opens it
        foe->temp_enemy = !foe->isBoss();                                  // a temporary boss would sleep on
    }
    if (const Ref<RandomBehaviour> seeded = made->Get<RandomBehaviour>()) seeded->SetRGRandomSeed(wishes.seed);
    return made;
}

void Studio::PutTargets() {
    for (const Vec2 at : {Vec2{-2.2f, -.6f}, Vec2{2.5f, 1}, Vec2{5, -1.6f}}) {
        const Ref<RGEController> target = Put("enemy_snuffer", at)->Get<RGEController>();
        // Switched off, the target doesn't act by itself, and a kinematic body isn't pushed about
        // by hits.
        target->SetEnabled(false);
        target->Get<Body>()->SetKinematic(true);
        target->awake = true;
        target->Get<RoleAttribute>()->hp = target->Get<RoleAttribute>()->max_hp = 1000000;
    }
    Application::Run(.4);  // the hero takes aim
}

void Studio::PutBeside() {
    for (std::string wish : wishes.beside) {
        std::ranges::replace(wish, ',', ' ');
        std::string name;
        Vec2 at;
        // "gas,2,-1" has become "gas 2 -1", which reads as a name and two numbers. With fewer
        // parts the reading fails and the wish is refused.
        if (!(std::istringstream(wish) >> name >> at.x >> at.y)) throw std::runtime_error("--beside wants NAME,X,Y.");
        const Ref<OffensiveInterface> area = Put(name, at)->Get<OffensiveInterface>();
        // An area put there counts as the hero's.
        if (area && hero) area->SetSourceObject(hero->object());
    }
}

std::vector<Ref<RGEController>> Studio::Foes() const {
    return room ? room->object()->GetAllInChildren<RGEController>() : std::vector<Ref<RGEController>>();
}

// Seconds count from frame 0: 1.5 runs until 90 frames are done. A moment that has passed, or a
// negative one, runs nothing.
void Studio::RunUntil(double seconds) {
    while (frames < seconds * frames_a_second) Frame();
}

// Called in every frame for each boss while a state is wished. It holds the boss in place and
// aimed at the hero throughout, but starts the state only once.
void Studio::Direct(const Ref<RGEController>& boss) {
    boss->CancelCalls("ShootReflection");
    boss->SetMoveDirection({});
    boss->target_obj = hero->object();
    boss->target_point = hero->Position();
    // What it drops would hide it.
    if (wishes.hurt) {
        for (const Ref<RGCoin>& coin : FindAllOfType<RGCoin>()) Destroy(coin->object());
        for (const Ref<ItemPickable>& loot : FindAllOfType<ItemPickable>()) Destroy(loot->object());
    }
    if (boss->dead) return;
    // An exact frame, so that the state isn't restarted: 2, or 120 with --hurt, a second after the
    // blow at frame 60. A state that the animator lacks is passed over.
    if (frames != (wishes.hurt ? 2 * frames_a_second : 2) || !boss->anim->HasState(wishes.state)) return;
    boss->weapon_lock_target = true;
    for (const char* holds : {"holds_3", "holds_4"}) boss->anim->SetBool(holds, false);  // or the state would end at once
    boss->anim->Play(wishes.state);
}

// Wishes are carried out before the step, so what happens at frame 0 already shows in the first
// one.
void Studio::Frame() {
    if (hero) {
        // Refilled before every step, so wounds don't add up from frame to frame.
        hero->role_attribute->hp = hero->role_attribute->max_hp = 99;
        if (hero->role_attribute->energy() < 30) hero->role_attribute->RestoreEnergy(hero->role_attribute->max_energy, false, false);
        if (frames == 0 && wishes.attack) hero->BtnAtkClick(true);
        // Only the direction counts: 3,4 becomes .6,.8, no faster than any other.
        if (wishes.walks != Vec2()) hero->RoleMove({wishes.walks.Normalized(), 1});
        // Cut down to a whole frame: .51 seconds are 30.6 frames, so the button goes up at 30.
        if (wishes.release && frames == int(*wishes.release * frames_a_second)) {
            if (wishes.attack)
                hero->BtnAtkClick(false);
            else
                hero->BtnSkillUp();
        }
    }
    if (frames == 2 && !wishes.buff.empty())
        for (const Ref<RGEController>& foe : Foes()) AttachBuff(ResourcesUtil::Load(wishes.buff), foe->object(), true, {});
    if (frames == frames_a_second && wishes.hurt && hero)
        for (const Ref<RGEController>& foe : Foes())
            foe->GetHurt(int(std::ceil(foe->Get<RoleAttribute>()->max_hp * *wishes.hurt)), hero->object());
    if (frames == frames_a_second && wishes.hurt && hero && hero->mount) {
        const RoleAttributePlayer& health = *hero->mount->attribute;
        // Armour is added on top so that it doesn't use up the share: with armour 4 and 10 health,
        // .5 deals 9.
        hero->mount->GetHurt(health.armor + int(std::ceil(health.max_hp * *wishes.hurt)), {});
    }
    // Direct uses the hero without asking, so it is called only when there is one.
    if (!wishes.state.empty() && hero)
        for (const Ref<RGEController>& foe : Foes())
            if (foe->isBoss()) Direct(foe);
    Application::Step(1. / frames_a_second);
    ++frames;
}
