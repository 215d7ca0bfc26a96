/*
 * Moves one ball between its place on the ring and the points it hunts from, and fires its three
 * kinds of shot. EveryStep steers by two flags: free_move picks the goal, get_target says whether
 * it is held there or still flying. While hunting, arrival triggers an attack, the attack
 * schedules GetNextPoint, and that clears get_target for the next flight. BackToParent breaks this
 * loop and sends the ball home by the same steering.
 */
#include "game/bosses/kinds/eclipse_moons.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/hits.h"
#include "game/enemies/volley.h"
#include "game/run/music_manager.h"

void BossAI06Child::WhenCreated() {
    rigibody2d = Get<Body>();
    gun_point = Find("point");
}

void BossAI06Child::SetParentPoint(Ref<Object> value, Ref<RGEController> value2) {
    parent_point = value;
    controller = value2;
}

void BossAI06Child::SetAngrySprite(Sprite value) { Find("img")->Get<SpriteRenderer>()->sprite = value; }

void BossAI06Child::EveryStep() {
    if (!parent_point) return Destroy(object());
    const Vec2 goal = free_move ? target_point : parent_point->Position();
    if (get_target)
        SetPosition(goal);
    else if (Distance(goal, Position()) < 1)
        GetToTarget();
    else
        rigibody2d->SetVelocity((goal - Position()).Normalized() * speed);
    if (free_move && lock_target && target) object()->SetAngle((target->Position() - Position()).Angle());
}

void BossAI06Child::GetToTarget() {
    get_target = true;
    rigibody2d->SetVelocity({});
    // Out hunting, it attacks on arrival with the aimed shot or the fan. Both call HopLater, which
    // keeps the hunt moving; the energy ball doesn't, so it isn't drawn here.
    if (free_move) {
        SetPosition(target_point);
        return Attack(Random::Range(0, 2));
    }
    object()->SetParent(parent_point, false);
    object()->SetLocalPosition({});
    object()->SetLocalRotation({});
    object()->SetLocalScale(1);
}

void BossAI06Child::SetFreeMove() {
    // Off the ring, or the turning and flipping of the boss would drag it along.
    object()->SetParent(Hits::TempObjects());
    free_move = true;
    speed = 10;
    target_point = Position();  // where it stays if nobody is near
    FindTarget();
    GetNextPoint();
}

void BossAI06Child::FindTarget() {
    std::array<Hit, 8> detect_list;
    const int count = Physics::CircleCastAll(Position(), 20, {}, 0, detect_list, MaskOf(layer_body_p));
    target = nullptr;
    // Keeps the nearest of at most eight found within 20 units. It is looked for once a hunt, not
    // at each hop.
    for (int i = 0; i < count; ++i) {
        const Ref<Object> seen = detect_list[i].object();
        if (!target || Distance(seen->Position(), Position()) < Distance(target->Position(), Position())) target = seen;
    }
}

void BossAI06Child::GetNextPoint() {
    // A hop scheduled during the hunt can come due after the ball was called home, and must not
    // send it off again.
    if (!free_move || !target) return;
    const int x = Random::Range(-4, 4), y = Random::Range(-4, 4);
    target_point = target->Position() + Vec2(float(x), float(y));
    get_target = false;
}

void BossAI06Child::BackToParent() {
    speed = 20;
    free_move = get_target = false;
    // Taking the warning line away also calls off the aimed shot that waits on it.
    Destroy(std::exchange(the_aim, {}));
}

void BossAI06Child::Attack(int value) {
    if (value == aimed_shot) StartRoutine(Atk1());
    if (value == fan) Atk02();
    if (value == energy_ball) StartRoutine(Atk03());
}

Routine BossAI06Child::Atk1() {
    lock_target = false;
    Destroy(the_aim);
    const Ref<Object> line = the_aim = Clone(aim, gun_point);
    co_await Seconds{.6f};
    // The line is this shot's permit: a newer aimed shot or the call home destroys it, and the
    // older routine ends without firing.
    if (!line || line->Destroyed()) co_return;
    const int camp = controller->camp();
    BulletFactory::TakeBullet(BulletInfo().SetUp(bullet01, object(), 0, gun_point->Position(), line->Right().Angle(), camp),
                              DamageInfo().SetBullet(bullet01).SetDamage(5).SetRepel(3).SetCamp(camp));
    lock_target = true;
    HopLater();
    RGMusicManager::GetInstance()->PlayEffect(atk_clip1);
    Destroy(line);
}

void BossAI06Child::Atk02() {
    FireFan(object(), bullet02, gun_point->Position(),
            {.count = 5, .angle = Pointing(), .step = 20, .damage = 4, .speed = 6, .pooled = true});
    HopLater();
    RGMusicManager::GetInstance()->PlayEffect(atk_clip2);
}

Routine BossAI06Child::Atk03() {
    const Ref<Object> ball = Clone(bullet03, object());
    ball->name = "energy_ball";
    ball->Get<DamageCarrier>()->bulletInfo.sourceObject = object();
    ball->GetInChildren<RGBulletTrigger>()->SetInfo(DamageInfo().SetDamage(4).SetRepel(3).SetCamp(controller->camp()));
    in_atk3 = true;
    CallLater("EndAtk03", 3.6f);
    // About 20 shots in 3.6 seconds. The angle is read anew for each, so a turning ring sweeps the
    // stream round.
    while (in_atk3) {
        FireOne(object(), bullet02, gun_point->Position(), {.angle = Pointing(), .damage = 4, .speed = 6});
        co_await Seconds{.18f};
    }
}

void BossAI06Child::EndAtk03() {
    in_atk3 = false;
    Destroy(Find("energy_ball"));
}

CLASS(BossAI06Child, Behaviour) {
    FIELDS(aim, bullet01, bullet02, bullet03, atk_clip1, atk_clip2);
    METHODS(GetNextPoint, EndAtk03);
    PATHS("img", "point");
}
