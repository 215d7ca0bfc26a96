/*
 * Adds up, frame by frame, how a boss fight feels to the hero: the time without a threat, and the
 * part of the screen that shows rock. Frame asks SomethingThreatens, which goes through bosses,
 * shots, spikes and beams, and either ends the present pause or lengthens it. The totals run on
 * over several fights, while a new fight only starts the pause afresh.
 */
#include "player/boss_watch.h"

#include <algorithm>

#include "game/bosses/boss_controller.h"
#include "game/bosses/kinds/eclipse_moons.h"
#include "game/bullets/damage_carrier.h"
#include "game/bullets/offensive_interface.h"
#include "game/bullets/takes_sides.h"
#include "game/characters/controller.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/enemy_maker.h"

constexpr float beside_hero = 4;

// A foe's, and near the hero or about to pass him.
static bool Comes(const Ref<DamageCarrier>& harm, Vec2 hero) {
    if (harm->IsPlayerBullet()) return false;
    const Ref<Body> body = harm->Get<Body>();
    // The time until the shot is nearest to the hero. From 0,0 with speed 5,0 and the hero at 10,3
    // it is 50 / 25 = 2 seconds, and it will pass at a distance of 3, which counts. One that flies
    // away is judged by where it is now, and one at rest mustn't divide by 0.
    const Vec2 speed = body ? body->Velocity() : Vec2(), way = hero - harm->Position();
    const float nearest_in = speed == Vec2() ? 0 : std::max(0.f, Dot(way, speed) / Dot(speed, speed));
    if (Distance(way, speed * nearest_in) > beside_hero) return false;
    // The sender named by the interface goes before the one in bulletInfo. Harm without a sender
    // counts as a foe's; harm from something with an RGController doesn't.
    const Ref<OffensiveInterface> sent = harm->Get<OffensiveInterface>();
    const Ref<Object> source = sent ? sent->GetSourceObject() : harm->bulletInfo.sourceObject;
    return !source || !source->Get<RGController>();
}

// Spikes that come up beside him are no shots. They warn, stand and shatter within a second.
static bool RisesNear(const Ref<HurtsAround>& harm, Vec2 hero) {
    const Behaviour* const thing = dynamic_cast<const Behaviour*>(harm.Get());
    // Spikes count only while their breaking is still to come.
    return harm->hit_player && thing && thing->IsCallPending("InBroken") && Distance(thing->Position(), hero) < beside_hero;
}

// A sign above its head, a pose, or a charge.
static bool Prepares(const Ref<RGEBossController>& boss) {
    // An awake, living boss has to have a child "warning" with a renderer, as neither is checked.
    return boss->awake && !boss->dead &&
           (boss->Find("warning")->Get<SpriteRenderer>()->Enabled() || boss->anim->State().starts_with("atk"));
}

static bool SomethingThreatens(Vec2 hero) {
    return std::ranges::any_of(FindAllOfType<RGEBossController>(), Prepares) ||
           std::ranges::any_of(FindAllOfType<BossAI06Child>(), &BossAI06Child::free_move) ||
           std::ranges::any_of(FindAllOfType<DamageCarrier>(), [&](const auto& harm) { return Comes(harm, hero); }) ||
           std::ranges::any_of(FindAllOfType<HurtsAround>(), [&](const auto& harm) { return RisesNear(harm, hero); }) ||
           FindOfType<EnemyBeam>() || FindOfType<TargetEffect>();
}

static float RockOnScreen(const RGRoomX& hall) {
    constexpr float wall = 1;
    const Rect view = Camera::Main()->View();
    // Whole numbers are the middles of cells, so the hall with its wall begins at -1.5 and is two
    // units larger than its cells each way.
    const Vec2 low = hall.Position() + hall.CellPosition({-.5f - wall, -.5f - wall});
    const Vec2 high = low + Vec2{float(hall.room_width), float(hall.room_height)} + Vec2{2 * wall, 2 * wall};
    const float seen_wide = std::min(view.Max().x, high.x) - std::max(view.x, low.x);
    const float seen_high = std::min(view.Max().y, high.y) - std::max(view.y, low.y);
    // Each side is held at 0 or above, or two negative ones would multiply to a false area. A view
    // of 20 by 10 with 150 units of hall in it gives 1 - 150 / 200 = 0.25.
    return 1 - std::max(0.f, seen_wide) * std::max(0.f, seen_high) / (view.w * view.h);
}

void BossWatch::Frame(const RGRoomX& hall, Vec2 hero) {
    seconds += Time::Delta();
    if (Camera::Main()) rock += Time::Delta() * RockOnScreen(hall);
    if (SomethingThreatens(hero)) {
        since = 0;
        return;
    }
    idle += Time::Delta();
    constexpr double long_one = 4;
    // Asked before `since` grows in the next line, so that a long pause is counted once, in the
    // frame in which it passes 4 seconds.
    const bool was_long = since > long_one;
    pause = std::max(pause, since += Time::Delta());
    long_pauses += !was_long && since > long_one;
}
