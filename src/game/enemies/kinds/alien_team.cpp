/*
 * Summons a team of five, has it fire in volleys, and takes it away again. The parent sets marks
 * on the floor; each alien that comes out of one enters itself with the parent when it is created,
 * and the parent's orders go through those entries. The aliens hold their place and shoot only
 * when ordered, and followers borrow the captain's aim. An old team has to be recalled before a
 * new one is called, since both would share the same entries.
 */
#include "game/enemies/kinds/alien_team.h"

#include "game/bullets/prefab_pool.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/enemy_weapon.h"

void EnemyAiAlienParent::WhenStarted() {
    // A run that was lost during a call has left its followers in the list, and IsEndAtk would wait for them for ever.
    std::erase_if(alien2_list, [](const Ref<Object>& alien) { return !alien; });
    SetUpRGRandom();
}

void EnemyAiAlienParent::CallAlienTeam() {
    // The old routine must stop first, or its remaining orders and its recall would strike the new
    // team.
    StopRoutines();
    CallBackAlienTeam();
    StartRoutine(CallAlien());
}

Routine EnemyAiAlienParent::CallAlien() {
    constexpr float gap = 2.1f;
    const float x = rg_random.Range(-1.f, 1.f), y = rg_random.Range(-1.f, 1.f);
    const float middle_x = rg_random.Range(15.f, 25.f), middle_y = rg_random.Range(15.f, 25.f);
    for (int i = -2; i <= 2; ++i) {
        // Five places in a row through the middle, in a random direction and relative to the
        // parent. With the middle at (20, 20) and the direction (1, 0), x runs 15.8, 17.9, 20,
        // 22.1, 24.2.
        const Vec2 place = Vec2{middle_x, middle_y} + Vec2{x, y}.Normalized() * (gap * float(i));
        alien_effect_list.push_back(CreateAlien(i == 0 ? alien1_obj : alien2_obj, place));
        co_await Seconds{.1f};
    }
    co_await Seconds{2.2f};
    // Reaches only those who have come out of their marks by now.
    AlienShoot();
    co_await Seconds{4};
    AlienShoot();
    // Asked after the second volley, so anger that began during the attack still adds a third.
    if (angry) {
        co_await Seconds{4};
        AlienShoot();
    }
    co_await Seconds{2};
    CallBackAlienTeam();
}

Ref<Object> EnemyAiAlienParent::CreateAlien(Template kind, Vec2 local_position) {
    const Ref<Object> marker = Clone(PrefabManager::GetPrefab(PrefabName::target), object());
    marker->Get<TargetEffect>()->SetTarget(kind);
    marker->SetLocalPosition(local_position);
    return marker;
}

void EnemyAiAlienParent::AlienShoot() {
    if (alien1) alien1->Get<EnemyAIAlien>()->Shoot();
    for (const Ref<Object>& follower : alien2_list)
        if (follower) follower->Get<EnemyAIAlien>()->Shoot();
}

static void Recall(const Ref<Object>& alien) {
    if (!alien) return;
    PrefabPool::Inst()->Take(PrefabManager::GetPrefab(PrefabName::effect_show_out), alien->Position());
    alien->SetActive(false);  // or it might still shoot in this frame
    Destroy(alien);
}

void EnemyAiAlienParent::CallBackAlienTeam() {
    // The exchange empties the list at once, ready for the next team, while the old marks are
    // walked through.
    for (const Ref<Object>& marker : std::exchange(alien_effect_list, {})) {
        // It lasts until the frame ends, and might still bring somebody whom nobody would recall.
        if (marker) marker->Get<TargetEffect>()->CancelCalls();
        Destroy(marker);
    }
    Recall(alien1);
    for (const Ref<Object>& follower : std::exchange(alien2_list, {})) Recall(follower);
}

void EnemyAIAlien::WhenCreated() {
    RGEController::WhenCreated();
    if (is_captain) {
        EnemyAiAlienParent::AddAlien1(object());
        captain_ai = this;
    } else
        EnemyAiAlienParent::AddAlien2(object());
}

void EnemyAIAlien::WhenStarted() {
    RGEController::WhenStarted();
    SetHittable(false);
}

void EnemyAIAlien::EveryStep() {
    if (!awake) return;
    // It stands still: the velocity is cleared in every step, so a push changes inertial_vel
    // without carrying it along.
    rigibody->SetVelocity({});
    if (inertial_vel > 1 && !kinematic)
        inertial_vel *= friction;
    else if (dead)
        LieStill();
}

// Once it has a target, its cycle waits for the leader's order.
void EnemyAIAlien::RunReflection() {
    if (target_obj)
        target_point = target_obj->Position();
    else
        CallLater("EndCycle", PartOfCycle());
}

void EnemyAIAlien::Shoot() {
    if (need_tap) SetTapAtk();
    // The warning lasts half the scout rate: with a rate of 1, the shot follows after .5 seconds.
    CallLater("ShootReflection", scout_rate * .5f);
}

void EnemyAIAlien::ShootReflection() {
    if (CanAct() && !shooting && can_shoot) {
        hand->SetAttackTrigger();
        StartCooldown();
    }
    // Reached even if it could not shoot, or an alien with a target would go on waiting.
    EndCycle();
}

// Without a captain, a follower falls back on its own aim.
void EnemyAIAlien::FixedRotation() { TurnAndAim(captain_ai && !is_captain ? captain_ai->AimAt() : AimAt(), !shooting); }

CLASS(EnemyAiAlienParent, RandomBehaviour) { FIELDS(alien1_obj, alien2_obj); }
CLASS(EnemyAIAlien, RGEController) {
    FIELDS(need_tap, is_captain);
    PATHS("img/body", "img/h1");
}
