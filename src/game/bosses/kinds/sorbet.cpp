#include "game/bosses/boss_ai.h"
#include "game/bullets/flight/task_bullet.h"
#include "game/bullets/hits.h"
#include "game/run/game_util.h"
#include "game/weapon_catalogue/charged/reload_clip.h"

// A boss that answers hits with minions, and when it is angry every tenth with a blast. It fires rings that slow and curve, a burst with
// gas from its feet, and diamonds that grow.
class BossAI20 : public BossAI {
public:
    Template bullet01, bullet02;  // the minion, the blast
    Template bullet03;            // of the curving rings: a bullet with tasks
    Template bullet04, bullet05;  // of the burst; its gas
    Template bullet06;            // of the diamonds
    Template reload_clip;         // shows how near the next blast is
    int max_count_slim = 10;      // with more minions than that alive, none comes
    float unit_angle = 8;         // degrees that each ring curves more than the last

    BossAI20() { habits = {.sounds = 3, .turns_while_shooting = true, .rests_from_choice = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        the_reload_clip = Clone(reload_clip, Find("img/head")->Position() - Vec2{0, 2}, {}, object());
        the_reload_clip->SetActive(false);
    }
    void RunReflection() override {
        const Vec2 way = ChooseLeg();
        SetOff(in_atk01 ? Vec2{} : way);
    }
    void FixedRotation() override {
        BossAI::FixedRotation();
        if (the_reload_clip) the_reload_clip->SetLocalFlip(facing < 0);
    }
    int ChooseAttack(int draw) override { return AttackOf(draw, {{32, curving_rings}, {65, burst}, {99, diamonds}}); }
    void StartAttack(int index) override {
        TriggerAttack(index);
        ShootAgainLater();
    }
    void GetHurt(int damage, Ref<Object> source_object) override {
        BossAI::GetHurt(damage, source_object);
        if (dead) return;
        ++hurt_count;
        if (angry) {
            the_reload_clip->SetActive(true);
            the_reload_clip->Get<ReloadClip>()->SetReloadProgress(float(hurt_count % 10 + 1) / 10);
            if (hurt_count % 10 == 0) Leave(bullet02, Position());
        }
        if (awake && !std::exchange(has_hurt, true)) CallLater("CreateSlime", 2);
    }
    void ChildDead() override {
        Destroy(the_reload_clip);
        for (float i = 0; i < 7; ++i) {
            CallLater("CreateDeadExplode", .2f + .5f * i);
            CallLater("CreateSlime", 2 + .05f * i);
        }
    }

    void CreateSlime() {
        has_hurt = false;
        slime_dic.ForgetTheDead();
        if (slime_dic.Count() <= max_count_slim) slime_dic.Add(Clone(bullet01, Position(), {}, Hits::TempObjects())->Get<RGEController>());
    }
    void CreateDeadExplode() {
        const int x = rg_random.Range(-2, 2), y = rg_random.Range(0, 3);
        Leave(bullet02, Position() + Vec2(float(x), float(y)));
    }
    void InAtk01() {
        Halt();
        Stand();
        PlayClip(rings_sound);
        CreateAtk1Bullet();
        in_atk01 = true;
    }
    void CreateAtk1Bullet() {
        if (count == 0) rnd_angle = rg_random.Range(0, 30);
        const Volley ring = {.count = 18, .angle = float(rnd_angle - 180), .damage = 2, .speed = angry ? 15.f : 13.f};
        // Neighbours curve towards each other, and all slow down to a crawl.
        float curve = -(unit_angle * float(count + 1) + 20);
        for (const Ref<Object>& shot : FireRing(object(), bullet03, Find("img/h1/point_1")->Position(), ring)) {
            const Ref<RGTaskBullet> steered = shot->Get<RGTaskBullet>();
            steered->AddTask(std::make_shared<ChangeSpeedTask>(ChangeSpeedParam{BulletRunType::Relative, 1 - steered->speed, 1.5f}));
            steered->AddTask(std::make_shared<ChangeDirTask>(ChangeDirParam{BulletRunType::Relative, curve, 1.5f}));
            steered->SetupTasks();
            curve = -curve;
        }
        if (++count < 4) return CallLater("CreateAtk1Bullet", .15f);
        count = 0;
        EndCycle();
        in_atk01 = false;
    }
    void InAtk02() {
        const Vec2 feet = Find("img/bottom_point")->Position();
        for (int k = 0; k < 30; ++k) {
            const int off = rg_random.Range(-8, 8), faster = rg_random.Range(-3, 3);
            const float way = Mirrored(float(12 * k - 180), facing) + float(off);
            Shot(bullet04, feet, {.angle = way, .damage = 3, .speed = float(12 + faster), .repel = 2});
        }
        LeaveGas(bullet05, feet);
        PlayClip(burst_sound);
        GameUtil::CameraShake(2);
        EndCycle();
    }
    // Each shot is as fast as it starts far from the middle, so the diamond keeps its shape.
    void IntAtk03() {
        const int per_side = (angry ? 7 : 5) + 2 * atk03_count;
        for (int i = 0; i < per_side; ++i) {
            const float along = .1f * float(i) / float(per_side);
            for (const float side : {0.f, 90.f, 180.f, 270.f}) {
                const Vec2 offset = Rotated({.1f - along, along}, side);
                Shot(bullet06, hand_tf->Position() + offset,
                     {.angle = offset.Angle(), .damage = angry ? 5 : 3, .speed = 100 * offset.Length()});
            }
        }
        PlayClip(diamond_sound);
        atk03_count = (atk03_count + 1) % 2;
        if (atk03_count == 0) CallLater("EndCycle", .5f);
    }

private:
    enum { curving_rings = 1, burst, diamonds };
    enum { rings_sound, burst_sound, diamond_sound };
    Ref<Object> the_reload_clip;
    Minions slime_dic;
    bool has_hurt = false;  // a minion is on its way
    int hurt_count = 0;
    bool in_atk01 = false;  // it stands for its rings
    int count = 0;          // rings of this attack
    int rnd_angle = 0;      // degrees by which they are turned
    int atk03_count = 0;    // diamonds of this attack
};

CLASS(BossAI20, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05, bullet06, reload_clip, max_count_slim, unit_angle);
    METHODS(InAtk01, InAtk02, IntAtk03, CreateAtk1Bullet, CreateSlime, CreateDeadExplode);
    CLIP_EVENTS("InAtk01", "InAtk02", "IntAtk03");
    PATHS("img/head", "img/h1/point_1", "img/bottom_point");
}
