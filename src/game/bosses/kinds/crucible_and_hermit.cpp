#include "game/bosses/boss_ai.h"
#include "game/bullets/prefab_pool.h"
#include "game/hud/bars.h"
#include "game/hud/hud_canvas.h"

// What the two crabs share. They walk three times as fast sideways, hurt by touch, lunge again and again with a ring at each end, raise
// waves of spikes, and have a stance in which hits heal them.
class BossCrab : public BossAI {
public:
    Template bullet01, bullet04;  // of the rings: calm, angry
    Template bullet02, bullet03;  // the spike, the aimed shot

    BossCrab() { habits = {.sounds = 4, .strafes_seldom = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands.clear();
        h2 = Find("img/h2");
    }
    void EveryStep() override {
        BossAI::EveryStep();
        if (awake && !dead && !shooting) rigibody->SetVelocity(WalkVelocity() * Vec2{3, 1});
    }
    void TriggerEnter(Ref<Collider> other) override { HitUnit(other, 3, 1.5f); }
    int ChooseAttack(int draw) override {
        return AttackOf(draw, {{19, low_lunge}, {39, high_lunge}, {59, stance}, {79, spikes}, {99, aimed_shot}});
    }
    void StartAttack(int index) override {
        Begin(index);
        StartCooldown();
    }
    void GetHurt(int damage, Ref<Object> source_object) override {
        if (!awake || dead) return;
        if (anim->GetBool("atk_3"))
            Heal();
        else
            BossAI::GetHurt(damage, source_object);
    }
    void Dizzy(float duration, bool isFreeze) override {
        BossAI::Dizzy(duration, isFreeze);
        if (!dead) HoldStance(false);
    }
    void ChildDead() override { anim->SetBool("dead_b", true); }
    void OnGameStateChange(int game_state) override {
        const bool slept = !awake;
        BossAI::OnGameStateChange(game_state);
        if (slept) HoldStance(false);
    }
    // Outside a boss room it fights as soon as it has its small bar, whether that comes before its start or after.
    void CreateHpBar() override {
        BossAI::CreateHpBar();
        WakeUp();
        HoldStance(false);
        DropDecision();
        Scout();
    }
    void StartEnemyAI() override {
        DropDecision();
        BossAI::StartEnemyAI();
    }

    void EndAtk03() {
        HoldStance(false);
        EndCycle();
    }
    void InAtk04() {
        Stand();
        atk_4_count = 0;
        atk_4_center_pos = Position();
        CreateIcicle();
    }
    void CreateIcicle() {
        RaiseWave(atk_4_count, 4 * atk_4_count + 6);
        PlayClip(slam_sound);
        if (!dead && ++atk_4_count < Waves())
            CallLater("CreateIcicle", float(atk_4_count) * wave_pause);
        else
            EndCycle();
    }
    void InAtk05() {
        RingAtTarget(bullet03, Position() + Vec2{0, 1}, {.count = angry ? 3 : 1, .angle = Aim(), .damage = 3, .speed = 8, .repel = 4});
        PlayClip(shot_sound);
        EndCycle();
    }

protected:
    enum { low_lunge = 1, high_lunge, stance, spikes, aimed_shot };
    enum { slam_sound, shot_sound, heal_sound = 3 };
    Ref<Object> h2;
    float stance_time = 2.5f;  // seconds
    int healing = 4;           // for each hit in the stance
    float wave_pause = .33f;   // seconds after the first wave; twice that after the second
    Vec2 atk_4_center_pos;     // where it stood for the first wave

    virtual int Waves() const { return 3; }
    virtual void RaiseWave(int wave, int count) = 0;
    void RaiseSpike(Vec2 centre, float distance, int angle, bool mirrored) {
        Leave(bullet02, centre + Direction(float(angle)) * distance)->SetLocalScale({mirrored ? -1.f : 1.f, 1});
    }
    void LandingRing(const Ref<Object>& muzzle, Volley ring) {
        ring.speed = 10;
        Ring(angry ? bullet04 : bullet01, muzzle->Position(), ring);
        PlayClip(slam_sound);
    }
    void LowRing() { LandingRing(h2, {.count = 18, .angle = -180, .damage = angry ? 4 : 3}); }
    void MaybeLungeAgain(int next) {
        if (dead || DrawPercent() < 51)
            EndCycle();
        else
            Begin(next);
    }

private:
    int atk_4_count = 0;  // waves so far

    void HoldStance(bool on) { anim->SetBool("atk_3", on); }
    void Begin(int attack) {
        if (attack == stance || attack == aimed_shot) Stand();
        if (attack == low_lunge || attack == high_lunge) Lunge();
        if (attack != stance) return TriggerAttack(attack);
        HoldStance(true);
        CallLater("EndAtk03", stance_time);
    }
    void Heal() {
        role_attribute->hp = std::min(role_attribute->hp + healing, role_attribute->max_hp);
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextHp(Position(), healing, 2, Name());
        if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_health)) Clone(effect, object());
        PlayClip(heal_sound);
        if (boss_info) boss_info->UpdateBossHp();
    }
};

// The crab whose spikes come up anywhere around it.
class BossAI10 : public BossCrab {
public:
    void InAtk01() {
        LowRing();
        MaybeLungeAgain(high_lunge);
    }
    void InAtk02() {
        LandingRing(hand_tf, {.count = 18, .angle = -180, .damage = 3});
        MaybeLungeAgain(low_lunge);
    }

private:
    int Waves() const override { return angry ? 4 : 3; }
    void RaiseWave(int wave, int count) override {
        for (int i = 0; i < count; ++i) {
            const float distance = Random::Range(2.75f * float(wave), 2.75f * float(wave + 1));
            const int angle = Random::Range(0, 360);
            RaiseSpike(Position(), distance, angle, angle >= 91 && angle <= 269);
        }
    }
};

// The crab with one claw of a size of its own, whose spikes come up in even circles.
class BossAI10_2 : public BossCrab {
public:
    Template bullet05;  // what the claw throws at the end of a lunge
    float h2_scale_factor = 1;

    BossAI10_2() { stance_time = 2, healing = 5, wave_pause = .4f; }
    void WhenCreated() override {
        BossCrab::WhenCreated();
        h2_scale_factor = rg_random.Range(1.3f, 1.8f);
        h2->SetLocalScale(h2_scale_factor);
    }

    void InAtk01() {
        LowRing();
        ShotAtTarget(bullet05, h2->Position(), {.angle = Aim(), .damage = 3, .speed = 10, .repel = 4, .through = true});
        MaybeLungeAgain(high_lunge);
    }
    void InAtk02(int num) {
        LandingRing(hand_tf, {.count = 12, .angle = 30 * float(num) - 180, .damage = 3});
        MaybeLungeAgain(low_lunge);
    }

private:
    void RaiseWave(int wave, int count) override {
        for (int i = 0; i < count; ++i) {
            const int angle = 360 * i / count;
            RaiseSpike(atk_4_center_pos, 3 * float(wave) + 2.75f, angle, angle < 91 || angle > 269);
        }
    }
};

CLASS(BossCrab, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04);
    METHODS(InAtk04, InAtk05, EndAtk03, CreateIcicle);
    CLIP_EVENTS("InAtk04", "InAtk05");
    PATHS("img/h1", "img/h2");
}
CLASS(BossAI10, BossCrab) {
    METHODS(InAtk01, InAtk02);
    CLIP_EVENTS("InAtk01", "InAtk02");
}
CLASS(BossAI10_2, BossCrab) {
    FIELDS(bullet05);
    METHODS(InAtk01, InAtk02);
    CLIP_EVENTS("InAtk01", "InAtk02");
}
