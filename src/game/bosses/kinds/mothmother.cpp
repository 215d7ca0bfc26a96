/*
 * Runs the attack and the death of a boss whose clip events drive it. StartAttack only triggers
 * the clip; InAtk01 then throws either four lobbed things or one big egg, and InAtk02 starts a
 * spray that lasts while `shooting` is up. The big egg reports back through a callback when it
 * comes down, and a chain of delayed calls drops fireballs there.
 */
#include "game/bosses/kinds/mothmother.h"

#include "game/bullets/flight/delayed_bullets.h"
#include "game/bullets/hits.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"

enum { lob_sound, flutter_sound, spray_sound };

void BossAI19::WhenCreated() {
    BossAI::WhenCreated();
    back_point = Find("img/back/back_point");
}

void BossAI19::StartAttack(int index) {
    can_shoot = false;
    TriggerAttack(index);
}

void BossAI19::EndCycle() {
    DropDecision();  // the rain of fireballs ends at any time
    BossAI::EndCycle();
}

void BossAI19::StartAtk01() {
    shooting = true;
    Halt();
    EndCycle();
}

void BossAI19::InAtk01() {
    PlayClip(lob_sound);
    // Comes before the draw, so that the early return for the big egg doesn't skip it.
    ShootAgainLater();
    if (DrawPercent() < 30) return SendBigEgg();
    // The dead must go first, since ChooseLobbed compares the count with its limit. Eggs in flight
    // aren't counted: with six hatchlings alive and a limit of seven, all four throws may still be
    // eggs.
    egg_dic.ForgetTheDead();
    for (const float beside : {-33.f, -11.f, 11.f, 33.f})
        Lob(ChooseLobbed(), back_point->Position(), {.angle = Aim() + beside, .damage = 2, .speed = 7});
}

void BossAI19::EndAtk01() {
    shooting = false;
    EndCycle();
}

Template BossAI19::ChooseLobbed() {
    const int call_egg_count = angry ? 3 : 7;
    std::vector kinds = {bullet01, bullet02, bullet03};
    if (egg_dic.Count() < call_egg_count && DrawPercent() > 34)
        kinds = angry ? std::vector{bullet04, bullet05, bullet09, bullet10} : std::vector{bullet04, bullet05};
    return RandomUtil::GetRandomObject(kinds, rg_random);
}

void BossAI19::SendBigEgg() {
    const Ref<RGBMoveToSpawn> egg = Clone(bullet07, back_point->Position(), {}, Hits::TempObjects())->Get<RGBMoveToSpawn>();
    egg->SetTargetPos(Position() + Vec2{0, big_egg_offset_y});
    egg->SetSpawnPos(TargetOrSelf());
    // The egg may land after its mother has died or gone, so the callback holds a Ref and tests it
    // before use.
    egg->SetEndMoveCB([mother = Ref<BossAI19>(this)](Vec2 place) {
        if (mother && !mother->dead) mother->SpawnFireBall(place);
    });
}

void BossAI19::SpawnFireBall(Vec2 spawn_pos) {
    atk_fire_ball_count = 0;
    tmp_pos = spawn_pos;
    CreateFireBall();
}

void BossAI19::CreateFireBall() {
    // Each place is picked near the last one, not near the landing point, so the fire wanders.
    // Calm, two fireballs fall .2 seconds apart; angry, three.
    tmp_pos = Near(tmp_pos, 4);
    StrikeAt(bullet08, tmp_pos, {.damage = 10});
    if (++atk_fire_ball_count < (angry ? 3 : 2))
        CallLater("CreateFireBall", .2f);
    else
        EndCycle();
}

void BossAI19::InAtk02() {
    PlayClip(spray_sound);
    weapon_lock_target = false;
    // Must be up before the routine starts, because its loop tests it first. EndAtk02 takes it
    // down, and the routine itself then ends the cycle through EndAtk04.
    shooting = true;
    Halt();
    StartRoutine(Spraying());
}

Routine BossAI19::Spraying() {
    while (!dead && shooting) {
        SprayShot(bullet03, point_1->Position());
        co_await Seconds{.05f};
    }
    EndAtk04();
}

void BossAI19::CreateBullet() {
    SprayShot(bullet03, point_1->Position());
    if (shooting && !dead) CallLater("CreateBullet", .05f);
}

void BossAI19::EndAtk02() {
    shooting = false;
    StraightenHands();
}

void BossAI19::EndAtk03() {
    TrunWeaponLock();
    if (rg_random.Range(0, 10) >= 5 || dead) return EndCycle();
    TriggerAttack(1);
    weapon_lock_target = true;
}

void BossAI19::InAtk04() { PlayClip(flutter_sound); }

void BossAI19::EndAtk04() {
    TrunWeaponLock();
    EndCycle();
}

void BossAI19::Dead(Ref<Object> source_object, bool sync) {
    // Read before the base class handles the death, which may change the layer.
    dead_sorting_layer_name = body_render->sorting_layer;
    BossAI::Dead(source_object, sync);
}

void BossAI19::ShowDeadAnimation() {
    if (!the_maker) return BossAI::ShowDeadAnimation();
    anim->Play("staggers");  // or the clip of its attack would go on firing
    StartRoutine(DeathWalk());
}

// The last step is to the right, so that it falls facing that way.
Routine BossAI19::DeathWalk() {
    Halt();
    const Vec2 middle = the_maker->Position() + RGRoomX::middle;
    for (float left = 4; left >= 3; --left) {
        const Vec2 goal = middle - Vec2{left, 0};
        while (Distance(goal, Position()) > .1f) {
            const Vec2 way = goal - Position();
            object()->SetLocalFlip(way.x <= 0);
            // The step is capped at the distance left, or a fast boss would overshoot the goal and
            // swing about it without coming within .1.
            object()->Translate(way.Normalized() * std::min(role_attribute->speed * Time::Delta(), way.Length()));
            co_await NextFrame{};
        }
    }
    co_await Seconds{1};
    Halt();
    BossAI::ShowDeadAnimation();
}

CLASS(BossAI19, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05, bullet07, bullet08, bullet09, bullet10, big_egg_offset_y, point_1);
    METHODS(InAtk01, EndAtk01, InAtk02, EndAtk02, StartAtk01, EndAtk03, InAtk04, EndAtk04, CreateFireBall, CreateBullet);
    CLIP_EVENTS("InAtk01", "EndAtk01", "InAtk02", "EndAtk02");
    PATHS("img/h1", "img/back/back_point");
}
