/*
 * Runs a standing boss through turns: Scout either lets a turn pass or starts the one attack clip,
 * whose event InAtk01 draws a pattern and fires it. The rings and the cross schedule the end of
 * the turn themselves, while the spiral goes on by calling itself after InAtk01 has returned.
 * atk2_count tells whether a spiral runs, and ChooseAttack reads it together with angry. BossAngry
 * takes effect once and changes the choice of patterns, the spiral's step and where the gas comes
 * from.
 */
#include "game/bosses/boss_ai.h"
#include "game/bosses/boss_presence.h"

// A boss that never walks and never aims: rings, a spiral, a cross, and gas. Anger brings out a figure in its crown and four around it.
class BossAI07 : public BossAI {
public:
    Sprite angry_body;                      // of "img/body/b1"
    Template bullet01, bullet02, bullet03;  // of the first ring, the spiral, the cross
    Template bullet04;                      // what the first ring leaves when it is angry
    Template bullet05, bullet06;            // of the second ring; the gas
    int atk2_count = 0;                     // volleys of the spiral so far; 0: none runs

    BossAI07() { habits = {.sounds = 4}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        child_elf = Find("img/body/b2");
    }
    void EveryStep() override {
        if (!awake) return;
        if (dead)
            LieStill();
        else
            FixedRotation();
    }
    void FixedRotation() override {
        Face(AimAt().x, false);
        child_elf->SetLocalFlip(facing < 0);
        fixed_angle = AngleTo(AimAt());
        if (weapon_lock_target) HandLockTarget();
    }
    void Scout() override {
        if (!MayScout()) return;
        FindNearestHero(20, {});
        if (rg_random.Range(0, 10) < ai_level)
            EndCycleLater();
        else
            ShootReflection();
    }
    void ShootReflection() override {
        if (!MayAttack()) return EndCycleLater();
        can_shoot = false;
        anim->SetTrigger("atk01");
    }
    // A row whose pattern is barred falls back to the first ring: the spiral while one still runs,
    // the cross until anger. ShowPattern and InAtk01 both choose here, so that pose and shot
    // follow the same table.
    int ChooseAttack(int draw) override {
        return AttackOf(
            draw, {{9, first_ring}, {39, atk2_count == 0 ? spiral : first_ring}, {69, angry ? cross : first_ring}, {99, second_ring}});
    }
    int GetDropCoinNum() override { return reward_value[3]; }
    void BossAngry() override {
        // A second pass would drop orbs again and start another gas routine beside the first.
        if (angry) return;
        Enrage(1.2f);
        child_elf->SetActive(true);
        Trunk()->sprite = angry_body;
        for (int i = 1; i <= 4; ++i) Find("img/t" + std::to_string(i))->SetActive(true);
        TellFigures("show");
        PlayClip(anger_sound);
        DropOrbs();
        StartRoutine(CreatingGas());
    }
    void ChildDead() override {
        TellFigures("dead");
        child_elf->SetActive(false);
        Trunk()->SetSortingLayer("Shadow");
    }

    // One clip serves all patterns, and the draw comes at its end.
    void ShowPattern() {
        const int pattern = ChooseAttack(ComingDraws().Range(0, 100));
        Get<BossPresence>()->Pose(pattern == first_ring ? "swells"
                                  : pattern == spiral   ? "whirls"
                                  : pattern == cross    ? "stamps"
                                                        : "gathers");
    }
    void InAtk01() {
        const int pattern = ChooseAttack(DrawPercent());
        if (pattern == first_ring) CreateBullet1();
        if (pattern == cross) CreateBullet3();
        if (pattern == second_ring) CreateBullet4();
        if (pattern != spiral) return;
        PlayClip(spiral_sound);
        CreateBullet2();
        // Called here and not in CreateBullet2, which runs once for each of the 24 volleys.
        FinishAttack();
    }
    void CreateBullet1() {
        TurnedRing(bullet01, 2);
        if (angry) Leave(bullet04, Position());
    }
    void CreateBullet2() {
        const float turn = angry ? 12 : 8;
        // Volley n is turned by n steps: the tenth, with atk2_count 9, by 72 degrees at speed 4
        // when calm, by 108 at speed 6 when angry. A dizzy boss fires nothing, but the count below
        // still advances, so those volleys are lost and not put off.
        if (!dizzy) Ring(bullet02, Position(), {.count = 4, .angle = turn * float(atk2_count), .damage = 3, .speed = turn / 2});
        // Back at 0 after 24 volleys, .2 seconds apart, which both stops the calls and lets
        // ChooseAttack pick the spiral again.
        atk2_count = (atk2_count + 1) % 24;
        if (atk2_count != 0) CallLater("CreateBullet2", .2f);
    }
    void CreateBullet3() {
        PlayClip(cross_sound);
        Ring(bullet03, Position(), {.count = 4, .angle = 45, .damage = 4, .speed = 8});
        EndCycleLater();
        ShootAgainLater();
    }
    void CreateBullet4() {
        TurnedRing(bullet05, 3);
        // Once angry, CreatingGas lays the gas on its own clock instead.
        if (!angry) CreateBullet6();
    }
    void CreateBullet6() { LeaveGas(bullet06, Position()); }

private:
    enum { first_ring = 1, spiral, cross, second_ring };
    enum { cross_sound, spiral_sound, ring_sound, anger_sound };
    Ref<Object> child_elf;

    Ref<SpriteRenderer> Trunk() const { return Find("img/body/b1")->Get<SpriteRenderer>(); }
    void EndCycleLater() { CallLater("EndCycle", PartOfCycle()); }
    void TurnedRing(const Template& kind, int damage) {
        PlayClip(ring_sound);
        // Eighteen bullets stand 20 degrees apart, so a random turn within 20 degrees can put the
        // gaps anywhere.
        Ring(kind, Position(), {.count = 18, .angle = float(rg_random.Range(0, 20) - 180), .damage = damage, .speed = 12});
        EndCycleLater();
        TurnCanShoot();
    }
    void TellFigures(const char* trigger) {
        for (int i = 1; i <= 4; ++i) Find("img/t" + std::to_string(i))->Child(0)->Get<Animator>()->SetTrigger(trigger);
    }
    Routine CreatingGas() {
        while (!dead) {
            if (!dizzy) CreateBullet6();
            co_await Seconds{6};
        }
    }
};

CLASS(BossAI07, BossAI) {
    FIELDS(angry_body, bullet01, bullet02, bullet03, bullet04, bullet05, bullet06);
    METHODS(ShowPattern, InAtk01, CreateBullet1, CreateBullet2, CreateBullet3, CreateBullet4);
    CLIP_EVENTS("InAtk01");
    PATHS("img/body/b1", "img/body/b2", "img/t1", "img/t2", "img/t3", "img/t4");
}
