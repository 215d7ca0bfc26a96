/*
 * Sets an enemy up, wakes it, moves its body and ties it to its room. SetUpAttribution joins the
 * room first, then fits the numbers to the run, fills the health and starts the thinking. An enemy
 * that still sleeps is woken later by the game state listeners, if its maker's room is the one
 * that fights. From then on each physics step turns the wanted direction and any push into a
 * velocity. `awake` gates both walking and aiming, and a corpse clears it once it has come to
 * rest.
 */
#include "game/enemies/enemy_controller.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/enemy_weapon.h"
#include "game/enemies/way_points.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/hud/bars.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"

void RGEController::WhenCreated() {
    anim = Get<Animator>();
    rigibody = Get<Body>();
    role_attribute = Get<RoleAttribute>();
    if (const Ref<Object> body = Find("img/body")) body_render = body->Get<SpriteRenderer>();
    if (const Ref<Object> mark = Find("shadow_lock")) shadow_lock = mark->Get<SpriteRenderer>();
    hand_tf = Find("img/h1");
    if (hand_tf) hand = hand_tf->Get<RGEHand>();
}

void RGEController::TellOfDeath(Ref<RGEController> dead) {
    // Takes either event type, fills in the id and only then raises it. Bosses and common foes
    // raise different types.
    const auto tell = [&](auto fallen) { fallen.enemeyId = dead->enemy_id, SimpleEventManager::Raise(fallen); };
    if (dead->isBoss())
        tell(BossDeadEvent());
    else
        tell(EnemyDeadEvent());
}

void RGEController::JoinRoom() {
    onEnemyDead.Add(TellOfDeath);
    // A summoned enemy gets neither maker nor listeners here, so no room's fight wakes it;
    // StartTempEnemyAI does. The maker has to be known before StartEnemyAI asks RoomFights.
    if (!temp_enemy) {
        the_maker = GetInParents<EnemyMaker>(true);
        AddDelegate();
    }
    GenNetId();
}

void RGEController::AdaptToRun() {
    const BattleData& run = BattleData::data();
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const bool alone = GameUtil::IsSingleGame();
    // Badass rules replace the difficulty: a cooldown of 3 seconds becomes 1.5. Otherwise a single
    // player's difficulty of 2 gives the factor 2 - 2 / 5 = 1.6, so 4.8 seconds.
    if (run.isBadass()) {
        shoot_cd *= .5f;
        scout_rate *= .5f;
    } else if (alone)
        shoot_cd *= 2 - float(PlayerSaveData::difficulty) / 5;
    HeedRules();
    if (run.CompareFactor(emBattleFactor::EnemyBuffImmune)) buff_immune *= .5f;
    if (!alone) {
        // Multiplies what HeedRules may have doubled already, and drops the fraction. `hp` is
        // filled only afterwards, so it needs no change here.
        role_attribute->max_hp = int(players->GetHpFactor() * float(role_attribute->max_hp));
        shoot_cd *= players->GetShootSpeedFactor();
    }
}

// Multiplies the fields in place, so a second call on the same enemy would apply the factors
// twice.
void RGEController::HeedRules() {
    const BattleData& run = BattleData::data();
    if (run.CompareFactor(emBattleFactor::EnemyDoubleHp)) {
        role_attribute->max_hp *= 2;
        reward_value[3] *= 2;
    }
    if (run.CompareFactor(emBattleFactor::FastEnemy)) {
        role_attribute->speed *= 1.5f;
        shoot_cd *= .75f;
    }
    // Scout idles when a draw from 0 to 9 is below ai_level, so with 0 it never idles.
    if (run.CompareFactor(emBattleFactor::AggressiveEnemy)) ai_level = 0;
}

void RGEController::SetUpAttribution() {
    JoinRoom();

    if (!HasTag(emEnemyTag::Copy)) AdaptToRun();  // a copy has its origin's numbers
    // Has to follow AdaptToRun, or the enemy would start with the health of its template.
    role_attribute->hp = role_attribute->max_hp;

    if (!rigibody) rigibody = Get<Body>();
    // A sleeper's body is kinematic, so pushes don't move it. StartEnemyAI comes after this
    // because it may wake the enemy and free the body again.
    if (rigibody && !rigibody->IsKinematic() && !awake) rigibody->SetKinematic(true);
    StartEnemyAI();
    StartRoutine(CheckPositionValid());
    // Stopped first, so that a repeated set-up doesn't leave two of these routines running.
    StopRoutine("SendingPosition");
    StartRoutine(SendingPosition());
    OffLock();
    HitBack();
    ProcessEnemyTag();
}

void RGEController::ProcessEnemyTag() {
    if (!HasTag(emEnemyTag::CannotCopy)) SetHittable(true);
}

void RGEController::WakeUp() {
    awake = true;
    if (rigibody && rigibody->IsKinematic()) rigibody->SetKinematic(false);
}

// An enemy whose template already says `awake` scouts here even without a fight. One that stays
// asleep waits for OnGameStateChange.
void RGEController::StartEnemyAI() {
    const bool fight = !temp_enemy && RoomFights();
    if (start_awake || fight) WakeUp();
    if (awake) Scout();
}

void RGEController::StartTempEnemyAI() {
    if (temp_enemy) WakeUp();
    if (awake) Scout();
}

// Doesn't free the body itself: the second listener does, and so it also works for kinds that
// override this one.
void RGEController::OnGameStateChange(int game_state) {
    if (game_state != RGGameSceneManager::fight || !RoomFights()) return;
    awake = true;
    FixedRotation();
    Scout();
}

void RGEController::OnGameStateChangePhysics(int game_state) {
    if (game_state != RGGameSceneManager::fight || !RoomFights()) return;
    if (rigibody && rigibody->IsKinematic() && !kinematic) rigibody->SetKinematic(false);
}

void RGEController::EveryStep() { Walk(true, false); }

// The host steers it. What was summoned for a fight goes on by itself.
bool RGEController::AwaitsHost() const { return !temp_enemy && NetControllerManager::Inst()->HostIsSilent(); }

// While nothing comes from the host, the last direction would lead it into a wall.
Vec2 RGEController::WalkVelocity() const {
    // Only its own walking stops; Walk still adds a push on top.
    if (AwaitsHost()) return {};
    // A speed of 4 with a speed_rate of .25 gives 5 units a second.
    return move_direction().Normalized() * role_attribute->speed * (1 + role_attribute->speed_rate);
}

void RGEController::Walk(bool can_be_pushed, bool rests) {
    if (!awake) return;
    const Vec2 walking = WalkVelocity();
    // Comes before the test for death, so a corpse still slides. With a friction of .9 a push of
    // 10 acts for 22 steps until it falls below 1; a friction of 1 would never let it end.
    if (can_be_pushed && inertial_vel > 1) {
        rigibody->SetVelocity(walking + force_direction.Normalized() * inertial_vel);
        inertial_vel *= friction;
    } else if (!dead)
        rigibody->SetVelocity(walking);
    else {
        rigibody->SetVelocity({});
        // The first still step switches the collider off, the next one ends the walking. Without a
        // collider the first step ends it at once.
        if (bodyCol() && bodyCol()->Enabled())
            bodyCol()->SetEnabled(false);
        else {
            awake = false;
            if (rests) SetEnabled(false);
        }
    }
}

void RGEController::WalkOrLieStill(bool can_be_pushed) {
    // A corpse that is still pushed goes on through Walk, and lies down in the first step after
    // the push has faded.
    if (awake && dead && !(can_be_pushed && inertial_vel > 1))
        LieStill();
    else
        Walk(can_be_pushed, true);
}

void RGEController::LieStill() {
    rigibody->SetVelocity({});
    awake = false;
    if (bodyCol()) bodyCol()->SetEnabled(false);
    SetEnabled(false);
}

// Its room's middle lies at (20, 20).
Routine RGEController::CheckPositionValid() {
    // Enemies without such a maker may roam, so the routine ends at once.
    if (!the_maker || !the_maker->keeps_enemies_in || !the_maker->the_room) co_return;
    while (!dead) {
        co_await Seconds{10};
        // Asked again, because ten seconds have passed and the maker or its room may be gone.
        if (!awake || !the_maker || !the_maker->the_room) continue;
        const Vec2 off = object()->LocalPosition() - RGRoomX::middle;
        const Ref<RGRoomX> room = the_maker->the_room;
        // Allows half a unit beyond the wall: in a room 17 wide the limit is 9, so an offset of
        // 9.5 gives 19 > 18 and it jumps back.
        if (std::abs(off.x) * 2 > float(room->room_width + 1) || std::abs(off.y) * 2 > float(room->room_height + 1)) InstantMove();
    }
}

void RGEController::InstantMove() {
    Vec2 there;
    if (HasRoomReference()) {
        const Ref<RGRoomX> room = RoomReference();
        // HasRoomReference has made sure that the list isn't empty. The draw comes from the
        // enemy's own stream, so an additional jump shifts its later draws.
        const Vec2 cell = room->floor_list[rg_random.Range(0, int(room->floor_list.size()))];
        there = room->CellPosition(cell);
    } else {
        // Without a room only the defence mode offers a place; elsewhere the enemy stays where it
        // is. The provider is looked up once and kept.
        const Ref<MapManager> map = BattleData::data().IsDefenceMode() ? MapManager::Instance() : Ref<MapManager>();
        if (!map) return;
        if (const Ref<Object> places = _positionProvider ? Ref<Object>() : map->Find("items/position_provider"))
            _positionProvider = places->Get<PositionProvider>();
        if (!_positionProvider) return;
        there = _positionProvider->GetPosition();
    }
    const auto show = [&](PrefabName effect) {
        if (const Template prefab = PrefabManager::GetPrefab(effect)) PrefabPool::Inst()->Take(prefab, Position());
    };
    // The effects appear at the current position, so the move has to stand between them: one marks
    // the old place, the other the new.
    show(PrefabName::effect_show_out);
    object()->SetLocalPosition(there);
    show(PrefabName::effect_show_up);
}

void RGEController::TurnTo(Vec2 normal) {
    // The push keeps its strength and only changes direction. On a client the walking direction
    // stays the host's, unless the enemy is a summoned one.
    SetMoveDirection(Reflect(move_direction(), normal));
    force_direction = Reflect(force_direction, normal);
}

void RGEController::CreateHpBar() {
    const Template bar = ResourcesUtil::Load("ui_enemy_hp_bar");
    if (!bar) return;
    const Ref<Object> made = Clone(bar, object());
    hpBar = made->Get<UIHpBar>();
    if (const Ref<UIFollowWorldObject> follow = made->Get<UIFollowWorldObject>()) follow->offset = {0, isBoss() ? 3.25f : 1.5f};
    // Fills the bar once by hand; after that OnHpChanged keeps it up to date.
    UpdateHpBar(float(role_attribute->hp), float(role_attribute->max_hp));
    role_attribute->OnHpChanged.Add(this, &RGEController::UpdateHpBar);
}
void RGEController::UpdateHpBar(float value, float max) {
    if (hpBar) hpBar->UpdateHpBar(value, max, true);
}

void RGEController::SetMoveDirection(Vec2 direction) {
    // A client's other enemies ignore the request without a word, so callers needn't ask who
    // steers.
    if (IsServerOrSingle() || temp_enemy) _move_direction = direction;
}
bool RGEController::IsServerOrSingle() { return !NetControllerManager::Inst()->isClient(); }

void RGEController::SetDefaultTarget(Ref<Object> target) {
    _defaultTarget = target;
    // With a place to go it no longer idles. Taking the target away doesn't bring the old ai_level
    // back.
    if (target) ai_level = 0;
}

void RGEController::SetAtkAddition(int value) {
    _atkAddition = value;
    if (!hand_tf) return;
    // Reaches only the weapons that the hand holds now; one added later has to be given the value
    // separately.
    for (const Ref<RGEWeapon>& weapon : hand_tf->GetAllInChildren<RGEWeapon>(true)) weapon->atkAddition = value;
}

Ref<Collider> RGEController::bodyCol() {
    if (!_bodyCol)
        if (const Ref<Object> body = Find("collider")) _bodyCol = body->Get<CircleCollider>();
    return _bodyCol;
}

Ref<EnemyMaker> RGEController::GetTheMaker() {
    // Also finds the maker of a summoned enemy, which JoinRoom leaves out.
    if (!the_maker) the_maker = GetInParents<EnemyMaker>(true);
    return the_maker;
}
bool RGEController::RoomFights() const { return the_maker && the_maker->the_room && the_maker->the_room->FightIsOn(); }
// The maker's room goes before enemyRoom. RoomFights looks at the maker's alone.
Ref<RGRoomX> RGEController::RoomReference() { return the_maker && the_maker->the_room ? the_maker->the_room : enemyRoom; }
bool RGEController::HasRoomReference() {
    const Ref<RGRoomX> room = RoomReference();
    return room && !room->floor_list.empty();
}

void RGEController::HitBack() {
    // Puts the shared material back, which ends a flash; the set-up uses it for the first look as
    // well.
    if (body_render) body_render->material = RGBaseController::sample_material();
}
void RGEController::BeLock() {
    if (shadow_lock) shadow_lock->SetEnabled(true);
    is_lock = true;
}
void RGEController::OffLock() {
    if (shadow_lock) shadow_lock->SetEnabled(false);
    is_lock = false;
}

void RGEController::AddDelegate() {
    RGGameSceneManager::Listen(this, &RGEController::OnGameStateChange);
    RGGameSceneManager::Listen(this, &RGEController::OnGameStateChangePhysics);
}
void RGEController::RemoveDelegate() {
    RGGameSceneManager::StopListening(this, &RGEController::OnGameStateChange);
    RGGameSceneManager::StopListening(this, &RGEController::OnGameStateChangePhysics);
    // The health listener exists only if a bar was made, so the bar tells whether there is one to
    // remove.
    if (hpBar) role_attribute->OnHpChanged.Remove(this, &RGEController::UpdateHpBar);
}

ENUM(emEnemyTag) { FLAG_VALUES(Hit, Melle, Remote, Static, Boss, Friendly, Reptile, Copy, CannotCopy); }
CLASS(RGEController, RandomBehaviour) {
    FIELDS(clip_dead, awake, temp_enemy, start_awake, enemyTag, destory_on_dead, intensive, exEnemy, weapon_lock_target, enemy_id, ai_level,
           consume, e_size, reward_rate, reward_value, shoot_cd, friction, kinematic, dead_destory_delay_time, scout_rate, buff_immune,
           ImmunSting, invincible_mode, can_award, dead_sorting_layer_name);
    // CallLater is given names such as EndCycle and TurnCanShoot as strings, so a renamed method
    // has to change here and in those strings.
    METHODS(EndCycle, ShootReflection, TurnCanShoot, TurnCanHit, HitBack, EndDizzy, InAttack, EndAttack, AwakeTimeOut, SyncDead,
            SyncDeadNoSource);
}
