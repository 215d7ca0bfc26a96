// What blows do to an enemy, and what it leaves behind.
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/coin.h"
#include "game/objects/dropper.h"
#include "game/objects/given.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

static Ref<RGController> HeroOf(const Ref<Object>& source) { return PartOf<RGController>(source); }

// A blow dealt by a hero counts on the device where that hero is the local player; one with no
// hero behind it counts on the server or in a single game. HurtSomeOne runs before that answer, so
// the hero hears of the hit even where it is then ignored.
bool RGEController::HitCountsHere(const Ref<Object>& source) {
    const Ref<RGController> hero = HeroOf(source);
    if (!hero) return IsServerOrSingle();
    hero->HurtSomeOne();
    return hero->IsLocalPlayer();
}

int RGEController::AfterDefence(int damage) {
    // The bound at 0 keeps a weak blow from healing: with the factor on, damage 3 becomes 2, while
    // damage 0 becomes -1 and is raised to 0.
    return std::max(BattleData::data().CompareFactor(emBattleFactor::EnemyDefence) ? damage - 1 : damage, 0);
}

void RGEController::LoseHp(int damage) {
    role_attribute->hp -= damage;
    ShowDamage(damage, Name());
}

// Numbers with the same label add up.
void RGEController::ShowDamage(int damage, const std::string& label) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextHurt(object(), damage, 2, label);
}

void RGEController::Flash() {
    if (body_render) body_render->material = RGBaseController::hit_material();
}

void RGEController::DieIfSpent(const Ref<Object>& source) {
    const bool killed = role_attribute->hp < 1;
    // Cut off before OnHpChanged reads it: 3 hp less a blow of 5 is reported as 0, not as -2.
    if (killed) role_attribute->hp = 0;
    role_attribute->OnHpChanged(float(role_attribute->hp), float(role_attribute->max_hp));
    if (!killed) return;
    friction = .95f;
    Dead(source, false);
}

void RGEController::SendHurt(int damage) {
    if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendHurtEnemyMessage(RGGetPath::GetNetId(object()), damage);
}

// The number that SendHurt passes on is the one taken off here, after defence and
// onEnemyDamageProcess have changed it. SyncGetHurt takes its number as it stands and does not go
// through AfterDefence.
void RGEController::GetHurt(int damage, Ref<Object> source_object) {
    if (!awake || dead || !HitCountsHere(source_object)) return;
    GetHurtEvent(source_object);
    const int lost = OnEnemyDamageProcess(AfterDefence(damage), true);
    LoseHp(lost);
    Flash();
    DieIfSpent(source_object);
    EndFlashSoon();
    SendHurt(lost);
}

// LoseHp subtracts, so a damage of -3 would add 3 hp; hence the refusal. The source stays empty,
// so a death from here credits no hero, and the answer of onEnemyDamageProcess is dropped because
// the hp is already gone.
void RGEController::SyncGetHurt(int damage) {
    if (damage < 0) {
        LogWarning("A hit that heals was refused");
        return;
    }
    LoseHp(damage);
    DieIfSpent({});
    OnEnemyDamageProcess(damage, false);
    EndFlashSoon();
}

int RGEController::OnEnemyDamageProcess(int damage, bool local) {
    return onEnemyDamageProcess ? onEnemyDamageProcess(damage, local) : damage;
}

void RGEController::GetForce(Vec2 direction, float force) {
    if (!awake || dizzy || !IsServerOrSingle()) return;
    // A negative force pulls instead of pushing, and the speed stops at 30: force -45 along (1, 0)
    // becomes direction (-1, 0) at speed 30.
    force_direction = force < 0 ? -direction : direction;
    inertial_vel = std::min(std::abs(force), 30.f);
    SendForce();
}

void RGEController::Dizzy(float duration, bool isFreeze) {
    if (dead) return;
    dizzy = true;
    HitBack();
    ReSetAtk();
    if (anim) anim->SetBool("run", false);
    SetMoveDirection({});
    if (rigibody) rigibody->SetVelocity({});
    if (isFreeze) inertial_vel = 0;
    // A new stun replaces what is left of the old one, even if it is shorter: one of 3 seconds
    // followed at once by one of 1 second ends after 1. Without the cancelling, the earlier call
    // would end a longer new stun too soon.
    CancelCalls("EndDizzy");
    CallLater("EndDizzy", duration);
}
void RGEController::EndDizzy() {
    can_shoot = true;
    dizzy = false;
}

// In a multiplayer game an enemy that is not temporary does not die on its own account: the
// message goes out, Dead stops there, and dead stays false. A later call of Dead with sync set
// does the work. Temporary enemies and single games skip the asking.
bool RGEController::AsksHostToDie(const Ref<Object>& source, bool sync) {
    if (GameUtil::IsSingleGame() || temp_enemy || sync) return false;
    SendForce();
    RGGameInfo::Inst()->SendDeadMessage(RGGetPath::GetNetId(object()), RGGetPath::GetNetId(source));
    return true;
}

void RGEController::SetHittable(bool hittable) {
    if (const Ref<BoxCollider> box = Get<BoxCollider>()) box->SetEnabled(hittable);
}

void RGEController::CountKill() { RGGameProcess::Inst()->StatisticObtainObject(enemy_id, 1); }

void RGEController::CreditKiller(const Ref<Object>& source) {
    if (const Ref<RGController> killer = HeroOf(source)) killer->KillSomeOne();
}

void RGEController::Dead(Ref<Object> source_object, bool sync) {
    if (dead || AsksHostToDie(source_object, sync)) return;
    // Set before anything else, so that a handler further down that calls Dead again is turned
    // away and the kill and the reward are not given twice.
    dead = true;
    shooting = false;  // or it would slide on
    SetHittable(false);
    RemoveDelegate();
    ShowDeadAnimation();
    ReSetAtk();
    CancelCalls();
    OnDeadBeforeMakerTrigger();
    if (intensive) Destroy(Find("intensive"));
    if (hand) hand->DestroyWeapon();
    if (!temp_enemy && !enemy_id.empty() && !HasTag(emEnemyTag::Copy)) CountKill();
    // This can make the next wave or clear the room at once, so both may have happened by the time
    // the killer is credited and the reward falls.
    EnemyMakerDeadTrigger();
    if (destory_on_dead || Share(enemyTagRunTime, emEnemyTagRunTime::ChangeShape)) Destroy(object(), dead_destory_delay_time);
    BuffDestroy();
    HitBack();
    if (body_render) body_render->SetSortingLayer(dead_sorting_layer_name);
    CreditKiller(source_object);
    OnDeadEvent();
    if (can_award) GetReward();
    PlaySound(clip_dead);
    ChildDead();
}

void RGEController::ShowDeadAnimation() {
    if (anim) anim->SetTrigger("dead");
    Hits::Spark(ResourcesUtil::Load("foe_burst"), Position() + Vec2{0, .5f});
}
void RGEController::OnDeadBeforeMakerTrigger() { StaticCustomFactorManager::EventDispatch("EnemyDead", object()); }
bool RGEController::IsCounted() const { return the_maker && !temp_enemy; }
void RGEController::EnemyMakerDeadTrigger() {
    if (!IsCounted()) return;
    if (isBoss())
        the_maker->BossDead();
    else
        the_maker->EnemyDead();
}
void RGEController::AddExtraEnemy(int extraCount) {
    if (IsCounted()) the_maker->AddExternalEnemyCount(extraCount);
}
void RGEController::OnDeadEvent() {
    onEnemyDeadAnim(this);
    onEnemyDead(this);
}

void RGEController::BuffDestroy() {
    for (const char* name : buffs_ended_by_death)
        if (const Ref<Object> child = Find(name))
            if (const Ref<RGBuff> buff = child->Get<RGBuff>()) buff->BuffEnd();
}

// Coins and orbs hop out of whoever drops them.
static void Toss(const Template& kind, Vec2 from, RGRandom& random, bool shared) {
    // Rolled before the check for a missing template, so that a drop that cannot be made uses up
    // as many numbers as one that can, and the drops after it stay the same.
    const float x = random.Range(-1.f, 1.f), y = random.Range(-1.f, 1.f);
    const int speed = random.Range(5, 15);
    if (!kind) return;
    const Ref<Object> made = Clone(kind, from);
    if (const Ref<RGCoin> coin = made->Get<RGCoin>()) coin->GetForce(x, y, float(speed));
    if (shared) OnGiven()(made, Given::to_take);
}
void TossOut(const Template& kind, Vec2 from, RGRandom& random) { Toss(kind, from, random, true); }

void RGEController::GetReward() {
    // How much of the stream a foe has used up in its life differs from device to device. What it leaves must not.
    if (GameUtil::IsMultiGame()) rg_random.SetRandomSeed(rg_random.seed);
    // Both are rolled whether needed or not, which keeps the later draws in step. With a
    // reward_rate of 30, a coin roll of 45 fails in an ordinary run but passes in defence mode,
    // where the limit is 50.
    const int energy = rg_random.Range(0, 100), coins = rg_random.Range(0, 100);
    const BattleData& run = BattleData::data();
    const bool shared = !temp_enemy;  // every device has summoned foes of its own
    if (energy < reward_rate)
        for (int i = 0; i < reward_value[3]; ++i) Toss(PrefabManager::GetPrefab(PrefabName::energy), Position(), rg_random, shared);
    if (run.dropCoin() && coins < reward_rate + (run.IsDefenceMode() ? 20 : 0))
        for (int kind = 0; kind < 3; ++kind)
            for (int i = 0; i < reward_value[kind]; ++i) Toss(PrefabManager::GetCoin(kind), Position(), rg_random, shared);
    if (const Ref<RGDropper> dropper = Get<RGDropper>()) {
        if (intensive) dropper->DoublePosibility();
        dropper->DropItem(rg_random);
    }
}
