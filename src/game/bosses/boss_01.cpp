// Two hands: one aims, the other guards and fires rings.
#include "game/bosses/boss_controller.h"
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/foundation/run/music_manager.h"

// What both kinds share.
class BossTwoHands : public RGEBossController {
public:
    Template bullet01, bullet02, bullet03, bullet04;
    Ref<Object> h2, point_1, point_2;

    void FixedRotation() override {
        const Vec2 aim = AimAt();
        Face(aim.x);
        fixed_angle = AngleTo(aim);
        if (!weapon_lock_target) return;
        if (hand_tf) hand_tf->SetLocalRotation(fixed_angle);
        if (both_hands_aim && h2) h2->SetLocalRotation(fixed_angle);
    }

protected:
    bool both_hands_aim = false;

    // With `facing` other than 1 the angle is mirrored about the vertical: 30 becomes 150, and -20
    // becomes 200.
    float Aim(const Ref<Object>& point) const { return facing == 1 ? point->Angle() : 180 - point->Angle(); }
    Ref<Object> Fire(const Template& kind, const Ref<Object>& point, float angle, int damage, float speed) {
        const Ref<Object> made = Clone(kind, point->Position(), angle, Hits::TempObjects());
        made->Get<RGBullet>()->UpdateAttribute(object(), damage, speed, false, 3);
        BulletFactory::OnBulletTaken(made);
        return made;
    }
    void Pair(const Template& kind, const Ref<Object>& point, float aim, float beside, int damage, float speed) {
        Fire(kind, point, aim - beside, damage, speed);
        Fire(kind, point, aim + beside, damage, speed);
    }
    void Ring(const Template& kind, const Ref<Object>& point, int count, float from, int damage, float speed) {
        // Starts half a turn before `from` and spaces the shots evenly: 6 from 0 go out at -180,
        // -120, -60, 0, 60 and 120. A count of 0 fires nothing.
        for (int i = 0; i < count; ++i) Fire(kind, point, from - 180 + float(i) * 360 / float(count), damage, speed);
    }
    void Sound(std::size_t index) {
        if (index < boss_clip.size()) RGMusicManager::GetInstance()->PlayEffect(boss_clip[index]);
    }
    void StraightenHands() {
        // The lock has to go as well, or the next FixedRotation would turn the hands back to the
        // aim.
        weapon_lock_target = false;
        for (const Ref<Object>& each : {hand_tf, h2})
            if (each) each->SetLocalRotation({});
    }
    void Begin(const char* attack, bool aims) {
        if (aims)
            weapon_lock_target = true;
        else
            StraightenHands();
        anim->SetTrigger(attack);
    }
    // Whether it attacks now, and not again for a while.
    bool MayAttack() const { return can_shoot && !dead && !dizzy; }
    void Rest() {
        can_shoot = false;
        CallLater("TurnCanShoot", shoot_cd);
    }
};

class BossAI01 : public BossTwoHands {
public:
    void WhenCreated() override {
        BossTwoHands::WhenCreated();
        h2 = Find("img/h2");
        point_1 = Find("img/h1/weapon/point_1");
        point_2 = Find("img/h2/shield/point_2");
    }
    void ShootReflection() override {
        if (MayAttack()) {
            const int luck = rg_random.Range(0, 100);
            // Draws run from 0 to 99, so the attacks 1 to 4 have 18, 18, 19 and 45 chances in a
            // hundred.
            AttackCommand(luck <= 17 ? 1 : luck <= 35 ? 2 : luck <= 54 ? 3 : 4);
        }
        // Reached whether or not it attacked, so the cycle doesn't wait for the attack to finish.
        EndCycle();
    }
    void StartAttack(int index) override {
        // The rest begins before the index is checked, so one outside 1 to 4 costs the cool-down
        // and triggers nothing. Attacks 1 and 4 follow the aim, while 2 and 3 straighten the hands
        // first.
        Rest();
        constexpr const char* attacks[] = {"atk_1", "atk_2", "atk_3", "atk_4"};
        if (index >= 1 && index <= 4) Begin(attacks[index - 1], index == 1 || index == 4);
    }

    // A wedge: its middle is the fastest.
    void InAtk01() {
        const float aim = Aim(point_1);
        // Dividing by the cosine of the angle to the outermost shot makes each side of the wedge
        // fly as a straight line. At 60 degrees the speed is 8 / cos 0 = 8, at 10 it is 8 / cos
        // 50, about 12.4. The middle's 16 is 8 / cos 60, which puts the tip on both lines.
        for (int beside = 60; beside >= 10; beside -= 10) Pair(bullet01, point_1, aim, float(beside), 5, 8 / Cos(60 - float(beside)));
        const Ref<Object> middle = Fire(bullet01, point_1, aim, 5, 16);
        // An aim to the left turns the picture by about 180 degrees; the y scale, negated when
        // `facing` is -1, keeps it upright.
        middle->SetLocalScale(middle->LocalScale() * Vec2{1, float(facing)});
        Sound(2);
    }
    void EndAtk01() { StraightenHands(); }
    void InAtk02() {
        Sound(0);
        Ring(bullet03, point_2, 18, 0, 4, 12);
    }
    void InAtk03() {
        Sound(1);
        Ring(bullet02, point_2, 6, object()->Angle(), 4, 6);
        // Anger adds the whole of InAtk02: 18 more shots at twice the speed, and its sound.
        if (angry) InAtk02();
    }
    void InAtk04() {
        Sound(2);
        const float aim = Aim(hand_tf);
        Fire(bullet04, point_1, aim, 4, 10);
        for (int beside = 20; beside <= 80; beside += 20) Pair(bullet04, point_1, aim, float(beside), 4, 10);
    }
    void EndAtk04() {
        StraightenHands();
        // Draws run from 0 to 9, so 6 in 10 end here. Of the other 4, the next draw gives atk_2 on
        // 6 to 9 and atk_1 otherwise: in all 16 and 24 in a hundred.
        if (rg_random.Range(0, 10) > 5) return;
        const bool ring = rg_random.Range(0, 10) > 5;
        // atk_1 aims, so it needs the lock that StraightenHands has just released.
        if (!ring) weapon_lock_target = true;
        anim->SetTrigger(ring ? "atk_2" : "atk_1");
    }
};

class BossAI01_2 : public BossTwoHands {
public:
    Template bullet05;

    BossAI01_2() { both_hands_aim = true; }
    void WhenCreated() override {
        BossTwoHands::WhenCreated();
        h2 = Find("img/h2");
        point_1 = Find("img/h1/weapon/point_1");
        point_2 = Find("img/h2/weapon_2/point_2");
    }
    void ShootReflection() override {
        if (MayAttack()) {
            const int luck = rg_random.Range(0, 100);
            Rest();
            // The bands give atk_4, atk_2, atk_3 and atk_5 in that order 24, 36, 20 and 20 chances
            // in a hundred.
            if (luck <= 23)
                Begin("atk_4", false);
            else if (luck <= 59)
                Begin("atk_2", true);
            else if (luck <= 79)
                Begin("atk_3", false);
            else
                Begin("atk_5", true);
        }
        EndCycle();
    }

    void InAtk01() { CreateBullet01(); }
    // Fires from both points, then schedules itself again, about 15 times a second, until EndAtk01
    // cancels the pending call by the same name.
    void CreateBullet01() {
        for (const Ref<Object>& point : {point_1, point_2}) {
            const Ref<Object> made = Fire(bullet01, point, 0, 5, 16);
            // The angle of 0 given to Fire is replaced here by the point's rotation in the world,
            // which needs no mirroring through Aim.
            made->SetWorldRotation(point->WorldRotation());
            BulletFactory::OnBulletTaken(made);
        }
        CallLater("CreateBullet01", .067f);
    }
    void EndAtk01() {
        StraightenHands();
        CancelCalls("CreateBullet01");
    }
    // A wedge from each hand, the second one faster.
    void InAtk02() {
        const float aim = Aim(point_1);
        for (int k = 0; k <= 5; ++k) {
            // The geometry is that of the wedge in BossAI01: from the first point 6 / cos 0 = 6 at
            // 60 degrees, and 6 / cos 50, about 9.3, at 10. The pairs from the second point go
            // twice as fast.
            const float beside = 60 - 10 * float(k), slant = Cos(10 * float(k));
            Pair(bullet01, point_1, aim, beside, 5, 6 / slant);
            Pair(bullet01, point_2, aim, beside, 5, 12 / slant);
        }
        for (const auto& [point, speed] : {std::pair{point_1, 12.f}, {point_2, 18.f}}) {
            const Ref<Object> middle = Fire(bullet02, point, aim, 5, speed);
            middle->SetLocalScale(middle->LocalScale() * Vec2{1, float(facing)});
            Sound(2);
        }
    }
    void InAtk03() {
        Sound(1);
        for (int i = 0; i < 24; ++i) {
            const Ref<Object> made = PrefabPool::Inst()->Take(bullet05, hand_tf->Position());
            // A pooled bullet can still hold the trail of its last flight; without Clear a streak
            // could run from there to the hand.
            if (const Ref<TrailRenderer> trail = made->GetInChildren<TrailRenderer>(true)) trail->Clear();
            made->SetParent(Hits::TempObjects());
            // 24 shots, 15 degrees apart, from -180 to 165.
            made->SetAngle(float(i * 15 - 180));
            made->Get<RGBullet>()->UpdateAttribute(object(), 3, angry ? 14 : 10, false, 8);
            BulletFactory::OnBulletTaken(made);
        }
    }
    void EndAtk03() {
        StraightenHands();
        const int mood = rg_random.Range(0, 10);
        // When calm it goes on in 3 of 10 cases, 5 in 10 times 6 in 10; when angry in 6 of 10, as
        // `mood` is drawn but doesn't matter.
        if ((mood < 5 || angry) && rg_random.Range(0, 10) <= 5) Begin("atk_2", true);
    }
    void InAtk04(int hand_idx) {
        Sound(2);
        const Template& kind = hand_idx == 1 ? bullet03 : bullet04;
        // `hand_idx` picks the bullet and its speed: 10 for 1, otherwise 12, and 14 or 16 when
        // angry. The nine shots span 160 degrees around the aim.
        const float speed = (hand_idx == 1 ? 10.f : 12.f) + (angry ? 4.f : 0.f), aim = Aim(hand_tf);
        Fire(kind, point_1, aim, 4, speed);
        for (int beside = 20; beside <= 80; beside += 20) Pair(kind, point_1, aim, float(beside), 4, speed);
    }
    void EndAtk04() {
        StraightenHands();
        // Two draws of 6 in 10 make 36 in a hundred, and each repeat can lead to another.
        if (rg_random.Range(0, 10) <= 5 && rg_random.Range(0, 10) <= 5) anim->SetTrigger("atk_4");
    }
    void InAtk05() {
        Sound(1);
        Ring(bullet02, point_2, 6, object()->Angle(), 4, 6);
        if (angry) InAtk03();
    }
};

CLASS(BossTwoHands, RGEBossController) { FIELDS(bullet01, bullet02, bullet03, bullet04); }
CLASS(BossAI01, BossTwoHands) {
    METHODS(InAtk01, EndAtk01, InAtk02, InAtk03, InAtk04, EndAtk04);
    PATHS("img/h1/weapon/point_1", "img/h2/shield/point_2");
}
CLASS(BossAI01_2, BossTwoHands) {
    FIELDS(bullet05);
    // CallLater and CancelCalls name CreateBullet01 by a string, so a new name has to change there
    // and here alike.
    METHODS(InAtk01, EndAtk01, InAtk02, InAtk03, EndAtk03, InAtk04, EndAtk04, InAtk05, CreateBullet01);
    PATHS("img/h1/weapon/point_1", "img/h2/weapon_2/point_2");
}
