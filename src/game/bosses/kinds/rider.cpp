/*
 * Runs a mounted boss that splits in two when angry. The rider picks from his own attacks or the
 * horse's while he rides; once angry, he spends a turn in DevideHead, which creates the horse as a
 * boss of its own and hands it his target point. From then on the two choose their attacks
 * separately. Clip events fire the shots in both classes, and a beam has to be ended both by its
 * clip and on death.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/hits.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/hud/bars.h"

// The horse that an angry rider lets go: bombs, a beam and a charge, without a cool-down. It shares its rider's bar, and leaves gate and
// chest to him.
class BossAI16Horse : public BossAI {
public:
    Template bullet01, bullet02;  // the bomb, the beam
    Ref<RGEBossController> master;
    bool inAtk03 = false;  // it charges: hits and pushes pass it by

    BossAI16Horse() { habits = {.sounds = 5, .drifts = true, .aims_at_hit_point = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        GetTheMaker();
        AddExtraEnemy(1);
    }
    void WhenStarted() override { SetUpAttribution(); }
    void SetUpAttribution() override {
        BossAI::SetUpAttribution();
        // The rider sets `master` only after Clone has returned, so a call before that stops here.
        // With a master the horse takes over his hp as it stands at that moment and registers on
        // his bar.
        if (!master) return;
        role_attribute->hp = master->role_attribute->hp;
        boss_info = master->boss_info;
        if (boss_info) boss_info->RegisterBoss(this);
    }
    void StartEnemyAI() override {
        if (!temp_enemy && (start_awake || !the_maker || RoomFights())) awake = true;
        if (awake)
            StartAttack(charge);
        else
            rigibody->SetKinematic(true);
        // Stopped first, so that a second call to StartEnemyAI doesn't leave two of these routines
        // running.
        StopRoutine("SendingPosition");
        StartRoutine(SendingPosition());
    }
    int ChooseAttack(int draw) override { return AttackOf(draw, {{29, beam}, {64, bombs}, {99, charge}}); }
    void StartAttack(int index) override {
        if (index == bombs) {
            TriggerAttack(bombs);
            // The cycle ends while the clip still plays; InAttack01 throws the bombs later.
            return EndCycle();
        }
        PlayClip(neigh_sound);
        Stand();
        if (index == charge) return anim->SetBool("atk_3", true);
        PlayClip(gather_sound);
        Halt();
        HandLockTarget();
        TriggerAttack(beam);
        shooting = true;
        weapon_lock_target = false;
    }
    void GetHurt(int damage, Ref<Object> source_object) override {
        // The flag goes up at the InAtk03 event, not in StartAttack, so the horse can still be hit
        // while it neighs.
        if (!inAtk03) BossAI::GetHurt(damage, source_object);
    }
    void GetForce(Vec2 direction, float force) override {
        if (!inAtk03) BossAI::GetForce(direction, force);
    }
    void Dizzy(float duration, bool) override { StunInPlace(duration); }
    void BossAngry() override {
        // Both DevideHead and Angry lead here, and the test keeps a second call from turning it
        // angry again.
        if (!angry) TurnAngry();
    }
    void ChildDead() override { EndBeams(hand_tf); }
    void OnBossRoomClear() override {}
    void Angry() { BossAngry(); }
    void SetTargetPoint(Vec2 targetPoint) { target_point = targetPoint; }

    void InAttack01() {
        PlayClip(bomb_sound);
        Lob(bullet01, hand_tf->Position(), {.count = 3, .angle = Aim(), .step = 25, .damage = 2, .speed = 9});
    }
    void InAtk02() {
        PlayClip(beam_sound);
        Halt();
        StartBeam(bullet02, hand_tf, 5);
    }
    void EndAttack02() {
        EndBeams(hand_tf);
        shooting = false;
        EndCycle();
    }
    void InAtk03() {
        PlayClip(gallop_sound);
        BeginCharge(16);
        inAtk03 = true;
    }
    void EndAtk03() {
        inAtk03 = false;
        EndCharge();
    }

private:
    enum { bombs = 1, beam, charge };
    enum { bomb_sound, gather_sound, beam_sound, neigh_sound, gallop_sound };
};

// A rider: marked shots, fans and chains of rings of his own, bombs and a beam from his horse. Angry, he lets the horse go and fights on
// foot. Every peer draws his attacks for itself.
class BossAI16 : public BossAI {
public:
    Template aim, bullet01;           // the line that warns of a marked shot; that shot
    Template bullet02_1, bullet02_2;  // of the fan that flies, of the one that stands
    Template bullet03, bullet04;      // of the chain's rings and fans
    Template bullet05, bullet06;      // the bomb, the beam
    Template horsePrefab;
    Ref<BossAI16Horse> horse;  // once it is let go

    BossAI16() { habits = {.sounds = 5, .aims_at_hit_point = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        gun_point = Find("img/h1/weapon/point_1");
        horse_img = Find("img/horse/img");
        horse_hand = horse_img->Find("h");
    }
    int ChooseAttack(int draw) override {
        // The first draw picks whose attacks to use, 60 in 100 for his own; `draw` then picks one
        // of them. A draw of 50 means fans from his list, but bombs from the horse's. Angry, he
        // has no use for the horse's list.
        if (angry || DrawPercent() >= 40) return AttackOf(draw, {{32, marked_shots}, {65, fans}, {99, rings}});
        return AttackOf(draw, {{65, bombs}, {99, beam}});
    }
    void ShootReflection() override {
        if (!MayAttack()) return EndCycle();
        // Letting the horse go takes the place of an attack in this turn.
        if (angry && !horse) return DevideHead();
        const int attack = ChooseAttack(DrawPercent());
        can_shoot = false;
        TriggerAttack(attack);
        // Relies on the order of the enum: his own attacks, which aim with the hand, come before
        // the horse's.
        if (attack <= rings) weapon_lock_target = true;
        if (attack == marked_shots) {
            Stand();
            Halt();
        }
        if (attack == fans) StraightenHands();
        if (attack == bombs) RestAndWalkOn();
        if (attack == beam) StartAtk06();
    }
    void ChildDead() override {
        // Emptying the slots as well keeps a late InAtk01 from firing along a line that is gone.
        for (Ref<Object>& line : the_aims) Destroy(std::exchange(line, {}));
        EndBeams(horse_hand->Child(0));
    }

    void StartAtk01(int index) {
        if (dead) return;
        // With the third and last line the hand stops following the target.
        if (index == 2) shooting = true, weapon_lock_target = false;
        const float way = Mirrored(hand_tf->Angle() + float(Random::Range(-20, 20)), facing) + Parallax(gun_point->Position());
        // The index must be 0, 1 or 2, since `at` throws on others.
        the_aims.at(std::size_t(index)) = Clone(aim, gun_point->Position(), way, Hits::TempObjects());
    }
    void InAtk01(int index) {
        // Takes the line out of its slot, so one warning gives one shot. The shot uses the line's
        // place and angle, not a new aim: a target that has moved off the line is missed. An empty
        // slot fires nothing.
        const Ref<Object> line = std::exchange(the_aims.at(std::size_t(index)), {});
        if (!line) return;
        StrikeAt(bullet01, line->Position(), {.angle = line->Angle(), .damage = 4});
        Destroy(line);
        PlayClip(shot_sound);
    }
    void EndAtk01() {
        shooting = false;
        ReleaseHands();
        FinishAttack();
    }
    void InAtk02(int index) {
        PlayClip(fan_sound);
        if (index == 0) FanAtTarget(bullet02_1, gun_point->Position(), {.count = 13, .angle = Aim(), .step = 15, .damage = 3, .speed = 12});
        if (index == 1) Fan(bullet02_2, gun_point->Position(), {.count = 7, .angle = Aim(), .step = 30, .damage = 3});
    }
    void EndAtk2() {
        ReleaseHands();
        RestAndWalkOn();
    }
    // A ring with a gap behind him.
    void InAtk03(int index) {
        PlayClip(shot_sound);
        const float middle = Mirrored(hand_tf->Angle() - 10, facing);
        // Sixteen shots 20 degrees apart span 300 degrees, which leaves 60 open.
        Fan(bullet03, gun_point->Position(), {.count = 16, .angle = middle, .step = 20, .damage = 4, .speed = 9});
        if (index != 1) return;
        // Index 1 marks the ring that decides how the chain goes on. A draw of 30 ends it, 60
        // brings more rings and 80 a fan, after which EndAtk04 may return to the rings. The
        // attacks are triggered directly, so the hands stay locked until EndAtk2 releases them.
        const int next = AttackOf(DrawPercent(), {{49, none}, {74, rings}, {99, chained_fan}});
        if (next == none)
            EndAtk2();
        else
            TriggerAttack(next);
    }
    void InAtk04() {
        PlayClip(shot_sound);
        FanAtTarget(bullet04, gun_point->Position(), {.count = 9, .angle = AimOf(hand_tf), .step = 20, .damage = 4, .speed = 9});
    }
    void EndAtk04() {
        if (DrawPercent() >= 50)
            TriggerAttack(rings);
        else
            EndAtk2();
    }
    void InAttack05() {
        can_shoot = true;
        PlayClip(bomb_sound);
        Lob(bullet05, hand_tf->Position(), {.count = 3, .angle = Aim(), .step = 25, .damage = 2, .speed = 9});
    }
    void InAtk06() {
        PlayClip(beam_sound);
        Halt();
        StartBeam(bullet06, horse_hand->Child(0), 5);
    }
    void EndAttack06() {
        horse_img->SetLocalRotation({});
        EndBeams(horse_hand->Child(0));
        shooting = false;
        RestAndWalkOn();
    }

private:
    enum { none, marked_shots, fans, rings, chained_fan, bombs, beam };
    // Indexes for PlayClip, as many as habits.sounds announces.
    enum { fan_sound, shot_sound, bomb_sound, neigh_sound, beam_sound };
    Ref<Object> gun_point, horse_img, horse_hand;
    std::array<Ref<Object>, 3> the_aims;

    void RestAndWalkOn() {
        ShootAgainLater();
        EndCycle();
    }
    void StartAtk06() {
        FixedRotation();
        PlayClip(bomb_sound);
        PlayClip(neigh_sound);
        Stand();
        Halt();
        horse_hand->SetLocalRotation(fixed_angle);
        shooting = true;
        weapon_lock_target = false;
    }
    void DevideHead() {
        horse_img->Get<SpriteRenderer>()->SetEnabled(false);
        const Vec2 saddle = body_render->object()->LocalPosition();
        // Moves body and hand down from the saddle by the same amount, so they keep their places
        // relative to each other. With the body at (0, 1) and the hand at (.5, 1.2), they end at
        // (0, 0) and (.5, .2).
        for (const Ref<Object>& part : {body_render->object(), hand_tf}) part->SetLocalPosition(part->LocalPosition() - saddle);
        horse = Clone(horsePrefab, Position(), {}, object()->Parent())->Get<BossAI16Horse>();
        // Has to be set before the horse sets up its attributes, or it would not get his hp and
        // bar.
        horse->master = this;
        horse->SetTargetPoint(target_point);
        horse->StartEnemyAI();
        horse->BossAngry();
        EndCycle();
    }
};

CLASS(BossAI16Horse, BossAI) {
    FIELDS(bullet01, bullet02);
    METHODS(InAttack01, InAtk02, EndAttack02, InAtk03, EndAtk03, Angry);
    CLIP_EVENTS("InAttack01", "InAtk02", "EndAttack02", "InAtk03", "EndAtk03");
    PATHS("img/h1");
}
CLASS(BossAI16, BossAI) {
    FIELDS(aim, bullet01, bullet02_1, bullet02_2, bullet03, bullet04, bullet05, bullet06, horsePrefab);
    METHODS(StartAtk01, InAtk01, EndAtk01, InAtk02, EndAtk2, InAtk03, InAtk04, EndAtk04, InAttack05, InAtk06, EndAttack06);
    CLIP_EVENTS("StartAtk01", "InAtk01", "EndAtk01", "InAtk02", "EndAtk2", "InAtk03", "InAtk04", "EndAtk04", "InAttack05", "InAtk06",
                "EndAttack06");
    PATHS("img/h1/weapon/point_1", "img/horse/img/h");
}
