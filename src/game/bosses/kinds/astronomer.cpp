/*
 * Runs a boss that picks attacks by a percent draw and carries them out in steps set off by its
 * animation. StartAttack sets a trigger or a flag on the animator, the clip's events call the
 * InAtk methods, and rings and pairs then book their own repeats by name through CallLater. Beside
 * this cycle runs a routine of fans that starts with the first wound and loops until death. The
 * team is called through a leader looked up among the boss's parents; without one, that attack is
 * not drawn.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/flight/task_bullet.h"
#include "game/data/saves/player_save_data.h"
#include "game/enemies/kinds/alien_team.h"
#include "game/enemies/turning.h"

// A boss that calls a team, and walks on while it attacks: curving rings, paired shots, and a charge that bounces off the walls. From its
// first wound on it also fires a fan every few seconds.
class BossAI21 : public BossAI {
public:
    Template bullet01;            // of the rings: a bullet with tasks
    Template bullet02, bullet03;  // of the pairs; the shock that its charge leaves at a wall
    Template laser_bullet2;       // of the fans
    Template explode_obj;         // of its death
    bool in_atk03 = false;        // it charges: pushes pass it by

    BossAI21() { habits = {.sounds = 4, .drifts = true, .turns_while_shooting = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands.clear();
        // Filled in number order, because HandPoint turns a point's number into a place in this
        // list: number 4 is hands[3].
        for (int n = 1; n <= 7; ++n) hands.push_back(Find("img/h1/point" + std::to_string(n)));
        GetInChildren<CollisionSpecial>()->onCollision = [this](const Contact& contact) { Bounce(contact); };
    }
    // Each number is the top of a band: a draw of 40 is above 32 and within 65, so it gives pairs.
    int ChooseAttack(int draw) override { return AttackOf(draw, {{32, rings}, {65, pairs}, {99, charge}}); }
    void ShootReflection() override {
        if (MayAttack()) AttackCommand(CallsTeam() ? team : ChooseAttack(DrawPercent()));
        EndCycle();
    }
    void EndCycle() override {
        DropDecision();  // a charge ends at any time
        BossAI::EndCycle();
    }
    // A team call returns before the cool-down and the animator are touched. The charge is a flag
    // that stays up, unlike the triggers of the other attacks, so ShowDeadAnimation lowers it in
    // case death comes in mid-charge.
    void StartAttack(int index) override {
        if (index == team) return CallTeam();
        StartCooldown();
        if (index == charge)
            anim->SetBool("atk_3", true);
        else
            TriggerAttack(index);
        if (index == rings) weapon_lock_target = true;
        if (index == charge) Stand();
    }
    void GetHurt(int damage, Ref<Object> source_object) override {
        if (!awake || dead) return;
        BossAI::GetHurt(damage, source_object);
        // A killing hit gets here too; FiringFans tests `dead` before its first wait.
        FirstHurt();
    }
    void GetForce(Vec2 direction, float force) override {
        if (!in_atk03) BossAI::GetForce(direction, force);
    }
    void Dizzy(float duration, bool) override { StunInPlace(duration); }
    void ShowDeadAnimation() override {
        anim->SetBool("atk_3", false);
        BossAI::ShowDeadAnimation();
    }
    void ChildDead() override {
        PlayerSaveData::magic_stone_index = 4;
        for (const float delay : {.2f, .4f, .6f}) CallLater("CreateDeadExplode", delay);
        const Ref<EnemyAiAlienParent> leader = GetInParents<EnemyAiAlienParent>();
        if (!leader) return;
        leader->StopRoutines();  // or a call that has just begun would go on bringing pupils
        leader->CallBackAlienTeam();
    }

    void FirstHurt() {
        // std::exchange gives back the old value, so the routine starts on the first call and
        // later wounds don't add a second one.
        if (!std::exchange(has_hurt, true)) StartRoutine(FiringFans());
    }
    void CreateDeadExplode() {
        const int x = rg_random.Range(-2, 1), y = rg_random.Range(-2, 0);
        Leave(explode_obj, Position() + Vec2(float(x), float(y)));
    }
    void InAtk01() {
        Halt();
        // A ring still booked by an earlier attack would run beside the new series and share its
        // counter, so it is cancelled before the count goes back to zero.
        CancelCalls("CreateAtk01Bullet");
        EndCreateAtk01Bullet();
        CreateAtk01Bullet();
        PlayClip(ring_sound);
    }
    void EndCreateAtk01Bullet() {
        atk01_count = 0;
        shooting = false;
    }
    void CreateAtk01Bullet() {
        const float first = float(rg_random.Range(0, 30) - 180);
        // `angry` is read anew for each ring, so a boss that loses its temper halfway fires the
        // rest of the series in the stronger form.
        const Volley ring = {.count = angry ? 16 : 14, .angle = first, .damage = angry ? 3 : 2, .speed = angry ? 8.f : 6.f};
        for (const Ref<Object>& shot : FireRing(object(), bullet01, HandPoint(4)->Position(), ring)) {
            const Ref<RGTaskBullet> steered = shot->Get<RGTaskBullet>();
            steered->AddTask(std::make_shared<ChangeDirTask>(ChangeDirParam{BulletRunType::Relative, 90, 3}));
            steered->SetupTasks();
        }
        // The first ring comes at once and the others .3 seconds apart: five when calm, the last
        // after 1.2 seconds, or six when angry, the last after 1.5.
        if (++atk01_count < (angry ? 6 : 5)) CallLater("CreateAtk01Bullet", .3f);
    }
    void InAtk02() {
        atk02_count = 0;
        CreateAtk02Bullet();
    }
    void CreateAtk02Bullet() {
        // The repeat was booked .4 seconds earlier, and the boss may have died since.
        if (dead) return;
        PlayClip(pair_sound);
        // Both muzzles fire together, but each takes its own aim, so the two paths are not
        // parallel copies of one angle.
        for (const Ref<Object>& muzzle : {HandPoint(2), HandPoint(6)})
            Shot(bullet02, muzzle->Position(), {.angle = AimOf(muzzle), .damage = 4, .speed = angry ? 9.f : 7.f, .repel = 2});
        if (++atk02_count < (angry ? 3 : 2)) CallLater("CreateAtk02Bullet", .4f);
    }
    void InAtk03() {
        BeginCharge(17);
        in_atk03 = true;
        PlayClip(charge_sound);
    }
    void EndAtk03() {
        in_atk03 = false;
        // Cleared here so that the next charge can again leave its shocks at the walls.
        atk03_count = 0;
        EndCharge();
    }

private:
    enum { rings = 1, pairs, charge, team };
    enum { ring_sound, pair_sound, charge_sound, call_sound };
    bool has_hurt = false;
    int atk01_count = 0, atk02_count = 0;  // rings and pairs of this attack
    int atk03_count = 0;                   // walls that this charge has struck

    Ref<Object> HandPoint(int number) const { return hands[std::size_t(number - 1)]; }
    bool CallsTeam() {
        const Ref<EnemyAiAlienParent> leader = GetInParents<EnemyAiAlienParent>();
        // The test of `leader` must stand before IsEndAtk(), which is called through it.
        return rg_random.Range(0, 10) <= 4 && leader && leader->IsEndAtk();
    }
    void CallTeam() {
        const Ref<EnemyAiAlienParent> leader = GetInParents<EnemyAiAlienParent>();
        if (!leader) return;
        // Handed over before the call, so that the leader already has the boss's mood when it
        // brings the team.
        leader->angry = angry;
        leader->CallAlienTeam();
        PlayClip(call_sound);
    }
    void Bounce(const Contact& contact) {
        if (contact.other->GetInParents<RGPetController>()) return;
        const std::string& tag = contact.OtherObject()->tag;
        // The count goes up last in this chain, so just walls struck by a living boss in a charge
        // are counted. The first and second leave a shock; the third makes the count 3 and leaves
        // none. The turn below happens for other contacts too, charging or not.
        if (in_atk03 && !dead && tag == "Wall" && ++atk03_count <= 2)
            Shot(bullet03, Find("img/h1/col_shoot_point")->Position(), {.angle = (target_point - Position()).Angle(), .damage = 3});
        TurnTo(contact.normal);
    }
    bool MayFireFan() const { return awake && CanAct() && target_obj; }
    Routine FiringFans() {
        while (!dead) {
            // The two waits add up to 2.5 seconds a round, however long the warning is.
            co_await Seconds{2.5f - notice};
            if (MayFireFan()) Foretell("fans");
            co_await Seconds{notice};
            // Asked a second time because the target or the power to act may have been lost during
            // the warning; the round is then dropped without a shot.
            if (!MayFireFan()) continue;
            FanAtTarget(laser_bullet2, hand_tf->Position(),
                        {.count = angry ? 5 : 3, .angle = AimOf(HandPoint(4)), .step = 20, .damage = angry ? 5 : 3, .speed = 12});
        }
    }
};

CLASS(BossAI21, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, laser_bullet2, explode_obj);
    // CallLater and CancelCalls take these names as strings, so a renamed method must be changed
    // there as well as here.
    METHODS(InAtk01, InAtk02, InAtk03, EndAtk03, FirstHurt, CreateAtk01Bullet, CreateAtk02Bullet, CreateDeadExplode, EndCreateAtk01Bullet);
    CLIP_EVENTS("InAtk01", "InAtk02", "InAtk03", "EndAtk03");
    PATHS("img/h1/point1", "img/h1/point2", "img/h1/point3", "img/h1/point4", "img/h1/point5", "img/h1/point6", "img/h1/point7",
          "img/h1/col_shoot_point");
}
