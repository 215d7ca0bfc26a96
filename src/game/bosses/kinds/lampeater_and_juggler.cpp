/*
 * Fires the wedges, fans and rings of two gunners that share a base class. A chosen attack goes
 * through Begin, which sets the aim lock and triggers the attack; from there clip events call the
 * InAtk methods, which shoot, and the EndAtk methods, which let the hands go or lead on to another
 * attack. Such a follow-up starts no new cooldown. FindParts has to run before the first shot,
 * because it fills in the muzzles that the shots leave from.
 */
#include "game/bosses/boss_ai.h"

// What the two-handed gunners share: wedges from the first hand, rings from the second, and fans that may lead on to another attack.
class BossTwoHands : public BossAI {
public:
    Template bullet01, bullet02, bullet03, bullet04;

    BossTwoHands() { habits = {.sounds = 3, .turns_while_shooting = true, .walks_on = true}; }

protected:
    enum { ring_sound, slow_ring_sound, aimed_sound };
    Ref<Object> h2, point_1, point_2;

    void FindParts(const char* second_muzzle) {
        h2 = Find("img/h2");
        point_1 = Find("img/h1/weapon/point_1");
        point_2 = Find(second_muzzle);
    }
    // With `aims` the hands stay as they are and the weapon is locked on the target; without it
    // they are released before the attack is triggered.
    void Begin(int attack, bool aims) {
        if (!aims) ReleaseHands();
        weapon_lock_target = aims;
        TriggerAttack(attack);
    }
    // Six pairs in two straight flanks: the nearer to the aim, the faster.
    void WedgeFlanks(const Ref<Object>& muzzle, float outer_speed) {
        // Dividing by the cosine is what keeps a flank straight: shots at equal speed would form
        // an arc. With an outer speed of 8, the pair at 60 flies at 8 / Cos(0) = 8 and the pair at
        // 10 at 8 / Cos(50), about 12.4. A tip at 0 fits the same line at 8 / Cos(60) = 16.
        for (float beside = 60; beside > 0; beside -= 10)
            PairAtTarget(bullet01, muzzle->Position(),
                         {.angle = AimOf(point_1), .step = beside, .damage = 5, .speed = outer_speed / Cos(60 - beside)});
    }
    void WedgeTip(const Template& kind, const Ref<Object>& muzzle, float speed) {
        const Ref<Object> tip = ShotAtTarget(kind, muzzle->Position(), {.angle = AimOf(point_1), .damage = 5, .speed = speed});
        // Multiplying keeps the scale the shot came with, and a negative facing turns it upside
        // down.
        tip->SetLocalScale(tip->LocalScale() * Vec2{1, float(facing)});
        PlayClip(aimed_sound);
    }
    void WideFan(const Template& kind, float speed) {
        PlayClip(aimed_sound);
        FanAtTarget(kind, point_1->Position(), {.count = 9, .angle = AimOf(hand_tf), .step = 20, .damage = 4, .speed = speed});
    }
    void SlowRing() {
        PlayClip(slow_ring_sound);
        Ring(bullet02, point_2->Position(), {.count = 6, .angle = object()->Angle() - 180, .damage = 4, .speed = 6});
    }
    // Six times in ten.
    bool Likely() { return rg_random.Range(0, 10) <= 5; }
};

// A boss with a weapon that aims and a shield that fires rings.
class BossAI01 : public BossTwoHands {
public:
    void WhenCreated() override {
        BossTwoHands::WhenCreated();
        FindParts("img/h2/shield/point_2");
    }
    int ChooseAttack(int draw) override { return AttackOf(draw, {{17, wedge}, {35, ring}, {54, slow_ring}, {99, fan}}); }
    void StartAttack(int index) override {
        StartCooldown();
        Begin(index, index == wedge || index == fan);
    }

    void InAtk01() {
        WedgeFlanks(point_1, 8);
        WedgeTip(bullet01, point_1, 16);
    }
    void EndAtk01() { ReleaseHands(); }
    void InAtk02() {
        PlayClip(ring_sound);
        Ring(bullet03, point_2->Position(), {.count = 18, .angle = -180, .damage = 4, .speed = 12});
    }
    void InAtk03() {
        SlowRing();
        if (angry) InAtk02();
    }
    void InAtk04() { WideFan(bullet04, 10); }
    void EndAtk04() {
        ReleaseHands();
        // Two draws in a row: 40 times in 100 the chain stops here, 36 times a wedge follows and
        // 24 times a ring. Begin is called directly, so the cooldown from StartAttack goes on
        // unchanged.
        if (!Likely()) return;
        const int next = Likely() ? wedge : ring;
        Begin(next, next == wedge);
    }

private:
    enum { wedge = 1, ring, slow_ring, fan };
};

// A boss with a weapon in each hand. Every peer draws its attacks for itself.
class BossAI01_2 : public BossTwoHands {
public:
    Template bullet05;  // of the dense ring

    void WhenCreated() override {
        BossTwoHands::WhenCreated();
        FindParts("img/h2/weapon_2/point_2");
        // The second weapon aims too, so it joins the hands; the shield of BossAI01 doesn't.
        hands.push_back(h2);
    }
    int ChooseAttack(int draw) override { return AttackOf(draw, {{23, fan}, {59, twin_wedge}, {79, dense_ring}, {99, slow_ring}}); }
    void ShootReflection() override {
        if (MayAttack()) {
            const int attack = ChooseAttack(DrawPercent());
            StartCooldown();
            // The slow ring aims nowhere itself, but the stream that its clips lead to does.
            Begin(attack, attack == twin_wedge || attack == slow_ring);
        }
        EndCycle();
    }

    // The stream: its clips lead to it from the slow ring.
    void InAtk01() {
        PlayClip(aimed_sound);
        CreateBullet01();
    }
    void CreateBullet01() {
        for (const Ref<Object>& muzzle : {point_1, point_2})
            ShotAtTarget(bullet01, muzzle->Position(), {.angle = AimOf(muzzle), .damage = 5, .speed = 16});
        // The call renews itself without a condition, about 15 times a second, so EndAtk01 has to
        // cancel it.
        CallLater("CreateBullet01", .067f);
    }
    void EndAtk01() {
        ReleaseHands();
        CancelCalls("CreateBullet01");
    }
    void InAtk02() {
        WedgeFlanks(point_1, 6);
        WedgeFlanks(point_2, 12);
        WedgeTip(bullet02, point_1, 12);
        WedgeTip(bullet02, point_2, 18);
    }
    void InAtk03() {
        PlayClip(slow_ring_sound);
        Ring(bullet05, hand_tf->Position(),
             {.count = 24, .angle = -180, .damage = 3, .speed = angry ? 14.f : 10.f, .repel = 8, .pooled = true});
    }
    void EndAtk03() {
        StraightenHands();
        const bool eager = rg_random.Range(0, 10) < 5;
        // Calm, both draws must succeed: .5 * .6, or 30 times in 100. Anger makes the first one
        // irrelevant, which gives 60.
        if ((eager || angry) && Likely()) Begin(twin_wedge, true);
    }
    void InAtk04(int hand_idx) { WideFan(hand_idx == 1 ? bullet03 : bullet04, (hand_idx == 1 ? 10.f : 12.f) + (angry ? 4.f : 0.f)); }
    void EndAtk04() {
        ReleaseHands();
        if (Likely() && Likely()) TriggerAttack(fan);
    }
    void InAtk05() {
        SlowRing();
        if (angry) InAtk03();
    }

private:
    // Starts at 2 because these numbers go to TriggerAttack, and 1 belongs to the stream, which is
    // never drawn.
    enum { twin_wedge = 2, dense_ring, fan, slow_ring };
};

CLASS(BossTwoHands, BossAI) { FIELDS(bullet01, bullet02, bullet03, bullet04); }
CLASS(BossAI01, BossTwoHands) {
    METHODS(InAtk01, EndAtk01, InAtk02, InAtk03, InAtk04, EndAtk04);
    CLIP_EVENTS("InAtk01", "EndAtk01", "InAtk02", "InAtk03", "InAtk04", "EndAtk04");
    PATHS("img/h1/weapon/point_1", "img/h2/shield/point_2");
}
CLASS(BossAI01_2, BossTwoHands) {
    FIELDS(bullet05);
    METHODS(InAtk01, EndAtk01, InAtk02, InAtk03, EndAtk03, InAtk04, EndAtk04, InAtk05, CreateBullet01);
    CLIP_EVENTS("InAtk01", "EndAtk01", "InAtk02", "InAtk03", "EndAtk03", "InAtk04", "EndAtk04", "InAtk05");
    PATHS("img/h1/weapon/point_1", "img/h2/weapon_2/point_2");
}
