/*
 * Fills a room with enemies in waves and clears it once they are dead. SetRGRandomSeed starts it
 * all: the level gives a stock of points, which is fitted to the players and the run, and
 * CreatePart then spends it on random enemies until the wave's room size or the stock is used up.
 * Dying enemies report back and lower this_count; when it runs out, the next wave or the clearing
 * follows. Later waves come through TargetEffect, which shows a sign first and makes the enemy
 * afterwards. Gates and delayed waking stand apart from this count.
 */
#include "game/enemies/enemy_maker.h"

#include <algorithm>

#include "game/bosses/boss_controller.h"
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/arena.h"
#include "game/multiplayer/players_in_level.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/screens/story/pointers.h"

void EnemyMaker::WhenCreated() {
    enemy_group = Find("enemy_group");
    the_room = Get<RGRoomX>();
    if (all_badass) always_badass = true;
}

Ref<MapManagerLevel> EnemyMaker::mapManagerLevel() { return MapManagerLevel::Instance(); }

void EnemyMaker::SetRGRandomSeed(int seed) {
    // The seed has to be in place first, because StartEnemyMaker already rolls the points and may
    // make the first wave.
    rg_random.SetRandomSeed(seed);
    StartEnemyMaker();
}

static bool IsEnemy(const Template& kind) { return kind && kind->Get<RGEController>(); }

// One usable template in the whole list is enough. CreatePart relies on this check: with none,
// CreateEnemy would use up no room size and its loop would not end.
bool EnemyMaker::HasWhomToMake() {
    const Ref<MapManagerLevel> map = mapManagerLevel();
    return map && std::ranges::any_of(map->enemy_infos, [](const auto& info) { return IsEnemy(info.enemy) || IsEnemy(info.exEnemy); });
}

// Halves of a level for each side's length.
static int LevelOfSize(int width, int height) {
    // Each side gives 0 to 3 steps, so the level runs from 1 to 4. A room of 22 by 16 gives 2 and
    // 1 steps, and (2 + 2 + 1) / 2 is 2.
    const auto steps = [](int length) { return (length >= 16) + (length >= 22) + (length >= 26); };
    return (2 + steps(width) + steps(height)) / 2;
}

void EnemyMaker::StartEnemyMaker() {
    AddDelegate();
    if (the_room && the_room->random_room && level > 0) level = LevelOfSize(the_room->room_width, the_room->room_height);
    if (level == 0 || !HasWhomToMake()) {
        level = 0;
        SetEnemyPoint(0);
        return;
    }
    // Row level - 1 holds the range, its upper end left out: level 3 rolls 24 to 35 points.
    constexpr int points[][2] = {{8, 15}, {15, 24}, {24, 36}, {36, 44}, {44, 52}};
    if (level > 5)
        SetEnemyPoint(60);
    else if (level > 0)
        SetEnemyPoint(rg_random.Range(points[level - 1][0], points[level - 1][1]));
    else if (level == -1)
        SetEnemyPoint(9999);

    // FitToPlayers also enlarges max_room_size, so it must run before the next line multiplies it.
    // From 10 at level 2, adding 3 per level gives 16, and a factor of 1.5 makes 24.
    const float more = std::min(FitToPlayers(), 3.f);
    max_room_size = int(more * float(max_room_size));
    SetEnemyPoint(int(more * float(enemy_point())));
    CreateFirstPart();
}

// Returns the factor for points and room size, and changes max_room_size and badass_rate on the
// way, so a second call would add to them again. Three players bring a factor of 1 + 2 / 3. The
// rate is measured against a roll of 0 to 199, so 20 means one enemy in ten.
float EnemyMaker::FitToPlayers() {
    const BattleData& run = BattleData::data();
    const int players = PlayersInLevel();
    const int experience = PlayerSaveData::index_difficalty(), difficulty = PlayerSaveData::difficulty;
    max_room_size += level * (players == 0 && experience + difficulty >= 8 ? 4 : 3);
    float more = 1;
    if (run.isBadass()) {
        more = 1.5f;
        badass_rate = 20;
    }
    if (RGGameProcess::Inst()->this_index <= 2) more *= .8f;
    if (always_badass) more *= .8f;
    if (players > 0)
        more *= 1 + float(players - 1) / 3;
    else
        badass_rate = int(.5f * float(difficulty) + float(badass_rate) + .75f * float(experience));
    if (run.CompareFactor(emBattleFactor::Intensive)) more *= run.isBadass() ? 1.5f : 2;
    if (run.CompareFactor(emBattleFactor::ExEnemy)) badass_rate += 20;
    return more;
}

void EnemyMaker::CreateFirstPart() {
    // Enemies already counted at the start stand for the first wave; the next is made when they
    // are dead.
    if (this_count == 0)
        CreatePart(-1);
    else
        part = 1;
}

void EnemyMaker::CreatePart(int totalSize) {
    if (!HasWhomToMake()) return;
    room_size = totalSize == -1 ? max_room_size : totalSize;
    while (room_size > 0) {
        const int before = enemy_total_count;
        CreateEnemy();
        // Counted by the difference, because CreateEnemy may return without making anybody.
        // Enemies still waiting behind a sign count at once, so the wave cannot seem beaten before
        // they appear.
        this_count += enemy_total_count - before;
        // The last enemy may cost more than is left, so both the points and room_size can end
        // below zero.
        if (enemy_point() <= 0) break;
    }
    if (part != 0) {
        RGMusicManager::GetInstance()->PlayEffect(Sound::Named("wave"));
        CallLater("ShowUpEffect", .8f);
    }
    ++part;
    if (RGGameProcess::Inst()->InFirstTutorial()) UITeaching::StopForWave();
}

void EnemyMaker::CreateEnemy() {
    const int luck = rg_random.Range(0, 200);
    const std::vector<Vec2>& floor = the_room->floor_list;
    // With an empty floor list this roll goes unused and the middle of the room is taken instead.
    const int cell = rg_random.Range(0, int(floor.size()));
    const std::vector<MapManagerLevel::EnemyInfo>& infos = mapManagerLevel()->enemy_infos;
    const MapManagerLevel::EnemyInfo& info = infos[rg_random.Range(0, int(infos.size()))];
    const bool stronger = always_badass || luck < badass_rate;
    Template kind = stronger ? info.exEnemy : info.enemy;
    // A row may hold just one of the two kinds; the other then steps in, whatever the roll said.
    if (!IsEnemy(kind)) kind = stronger ? info.enemy : info.exEnemy;
    if (!IsEnemy(kind)) return;

    const Vec2 free = floor.empty() ? Vec2(float(the_room->room_width / 2), float(the_room->room_height / 2)) : floor[cell];
    const Vec2 place = the_room->CellPosition(free);
    const std::string name = object()->name + "_" + std::to_string(++enemy_total_count);
    const Template sign = part == 0 ? Template() : PrefabManager::GetPrefab(PrefabName::target);
    if (!sign) {
        const Ref<Object> enemy = Clone(kind, enemy_group);
        enemy->Get<RGEController>()->SetRGRandomSeed(rg_random.Range(0, 2147483647));
        enemy->name = name;
        enemy->SetLocalPosition(place);
        OnCreateEnemy(enemy);
    } else {
        const Ref<Object> marker = Clone(sign, enemy_group);
        marker->SetLocalPosition(place);
        marker->Get<TargetEffect>()->SetTarget(kind, name, rg_random.Range(0, 1000));
        // Adding the listener after SetTarget is early enough, since SetTarget makes nothing yet
        // and Released runs 1.2 seconds later.
        marker->Get<TargetEffect>()->onCreate.Add(this, &EnemyMaker::OnCreateEnemy);
    }
    // The cost is read from the template, because behind a sign there is no enemy yet to ask.
    const Ref<RGEController> costs = kind->Get<RGEController>();
    SetEnemyPoint(enemy_point() - costs->consume);
    room_size -= costs->e_size;
}

void EnemyMaker::Clear() {
    the_room->ClearRoom();
    if (const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance()) scene->OnGameStateChange(RGGameSceneManager::idle);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowSignpost();
}

void EnemyMaker::EnemyDead() {
    --this_count;
    GameUtil::CameraShake(1);
    // Points left over buy another full wave: with 12 points and nobody alive, CreatePart runs
    // again, and with 0 or fewer the room is cleared.
    if (this_count >= 1) return;
    if (enemy_point() > 0 && HasWhomToMake())
        CreatePart(-1);
    else
        Clear();
}

void EnemyMaker::BossDead() {
    --this_count;
    GameUtil::CameraShake(1);
    if (this_count >= 1) return;
    // Unlike EnemyDead, this ignores points that are left, so no wave follows the last boss.
    for (const Ref<RGEBossController>& boss : object()->GetAllInChildren<RGEBossController>(true)) boss->OnBossRoomClear();
    Clear();
}

void EnemyMaker::GuardDead() {
    --this_count;
    GameUtil::CameraShake(1);
    if (this_count >= 1) return;
    if (const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance()) scene->OnGameStateChange(RGGameSceneManager::idle);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowSignpost();
    the_room->ClearRoom();
}

void EnemyMaker::ShowUpEffect() { RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::ShowUp); }
void EnemyMaker::AddDelegate() { RGGameSceneManager::Listen(this, &EnemyMaker::OnGameStateChange); }
void EnemyMaker::RemoveDelegate() { RGGameSceneManager::StopListening(this, &EnemyMaker::OnGameStateChange); }

void EnemyMakerZombie::EnemyDead() {
    --this_count;
    GameUtil::CameraShake(1);
    // There is no room to clear and no next wave here; the arena above is told instead, and
    // without one nothing more happens.
    if (const Ref<MapManagerEndless> arena = GetInParents<MapManagerEndless>(); arena && this_count < 1) arena->OnEnemyClear();
}

void TargetEffect::WhenCreated() { anim = Get<Animator>(); }

void TargetEffect::SetTarget(Template obj) { SetTarget(obj, obj_name, obj_random_seed); }
void TargetEffect::SetTarget(Template obj, std::string name) { SetTarget(obj, std::move(name), obj_random_seed); }
void TargetEffect::SetTarget(Template obj, std::string name, int seed) {
    target_obj = obj;
    obj_name = std::move(name);
    obj_random_seed = seed;
    if (anim) anim->SetTrigger("play");
    // The light comes .3 seconds before the enemy does.
    CallLater("CreateEffect", .9f);
    CallLater("Released", 1.2f);
}
void TargetEffect::SetTarget(Template obj, Ref<Object> source) {
    target_obj = obj;
    source_obj = source;
    if (anim) anim->SetTrigger("play");
    CallLater("CreateEffect", .9f);
    CallLater("ReleasedAtk", 1.2f);
}
void TargetEffect::PlayAnimation(float time) {
    if (anim) anim->SetTrigger("play");
    Destroy(object(), time);
}

void TargetEffect::CreateEffect() {
    const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up);
    if (!effect) return;
    // Heroes appear in a cool light, foes in a red one.
    for (const Ref<SpriteRenderer>& light : Clone(effect, Position())->GetAllInChildren<SpriteRenderer>(true))
        light->colour = {.9f, .1f, .1f};
}

void TargetEffect::Released() {
    if (target_obj) {
        const Ref<Object> made = Clone(target_obj, Position(), {}, object()->Parent());
        if (!obj_name.empty()) made->name = obj_name;
        // -1 stands for no seed given, and the new object then keeps its own.
        if (obj_random_seed != -1)
            if (const Ref<RGRandomInterface> random = made->Get<RGRandomInterface>()) random->SetRGRandomSeed(obj_random_seed);
        // Called last, so listeners get an object that already has its name and seed.
        onCreate(made);
    }
    Destroy(object(), .3f);
}

void TargetEffect::ReleasedAtk() {
    if (target_obj) {
        const Ref<Object> made = Clone(target_obj, Position(), {}, object()->Parent());
        // What is made here is credited to source_obj; unlike Released, this path passes on no
        // seed and does not call onCreate.
        Hits::Credit(made, source_obj);
        if (!obj_name.empty()) made->name = obj_name;
    }
    Destroy(object(), .3f);
}

// Picks are not taken off the list, so the same kind can come again and the gate goes on for as
// long as the list has entries.
Routine EnemyGate::GenEnemy() {
    while (!enemies.empty()) {
        const Template kind = enemies[rg_random.Range(0, int(enemies.size()))];
        if (kind) {
            const Ref<Object> enemy = Clone(kind, Position(), {}, object()->Parent());
            if (const Ref<RGEController> controller = enemy->Get<RGEController>()) controller->SetRGRandomSeed(rg_random.Range(0, 1000));
        }
        // Stands outside the check so that an empty entry waits as well; a list of nothing but
        // empty entries would otherwise loop without a pause.
        co_await Seconds{1.5f};
    }
}

void DelayAwakeEnemy::OnAwake() {
    const Ref<RGEController> enemy = Get<RGEController>();
    // An enemy killed before its delay is over must not start to think or get the layer of a
    // living one.
    if (!enemy || enemy->dead) return;
    if (enemy->temp_enemy)
        enemy->StartTempEnemyAI();
    else
        enemy->StartEnemyAI();
    object()->layer = layer_body_e;
}

CLASS(EnemyMaker, Behaviour) {
    FIELDS(level, this_count, max_room_size, all_badass);
    METHODS(ShowUpEffect);
}
CLASS(EnemyMakerZombie, EnemyMaker) {}
CLASS(TargetEffect, Behaviour) { METHODS(CreateEffect, Released, ReleasedAtk); }
CLASS(EnemyGate, Behaviour) { FIELDS(enemies); }
CLASS(DelayAwakeEnemy, Behaviour) {
    FIELDS(delay);
    METHODS(OnAwake);
}
