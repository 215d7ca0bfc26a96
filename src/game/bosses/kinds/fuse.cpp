#include "game/bosses/boss_ai.h"
#include "game/data/saves/player_save_data.h"

static constexpr const char* head_path = "img/body/body1/body2/body3/body4/body5/body6/head/point";

// A boss of six segments and a head, which dives into the ground and is faster there. The same triggers serve above and below: its
// animator knows where it is.
class BossAI11 : public BossAI {
public:
    Template bullet01, bullet02;  // of the aimed volley, of the spray
    Template bullet03, bullet04;  // what a strike of its head leaves standing; the burst around the head
    Template bullet05, bullet06;  // of the eruption; of the angry burst
    bool in_ground = false;

    BossAI11() { habits = {.sounds = 2, .strafes_seldom = true, .turns_left_if_locked = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands.clear();
        head_point = Find(head_path);
    }
    int ChooseAttack(int draw) override {
        return in_ground ? AttackOf(draw, {{59, strike}, {99, come_out}}) : AttackOf(draw, {{29, volley}, {49, spray}, {99, dive}});
    }
    void StartAttack(int index) override {
        if (index == strike) weapon_lock_target = false;
        if (index == come_out || index == dive) {
            Stand();
            in_ground = index == dive;
            role_attribute->speed_rate += in_ground ? 1.f : -1.f;
        }
        TriggerAttack(index < volley ? index : index - 2);
        StartCooldown();
    }
    void ChildDead() override { PlayerSaveData::magic_stone_index = 0; }

    void InAtk01() {
        FanAtTarget(bullet01, head_point->Position(),
                    {.count = angry ? 3 : 1, .angle = Aim(), .step = 25, .damage = 5, .speed = 14, .repel = 4, .pooled = true});
        EndCycle();
        PlayClip(shot_sound);
    }
    void InAtk02() {
        for (int i = 0; i < (angry ? 12 : 8); ++i) {
            const float off = float(Random::Range(-60, 60)), speed = float(10 + Random::Range(-5, 5));
            Shot(bullet02, head_point->Position(), {.angle = Aim() + off, .damage = 4, .speed = speed, .repel = 4, .pooled = true});
        }
        EndCycle();
        PlayClip(shot_sound);
    }
    void InAtk03() {
        weapon_lock_target = true;
        Shot(bullet03, head_point->Position(), {.angle = angry ? 45.f : 0.f, .damage = 3, .repel = 4});
        IntAtkIn();
        CallLater("EndCycle", .5f);
    }
    void IntAtkIn() {
        if (angry) HeadRing(bullet06, 2);
        Leave(bullet04, head_point->Position());
    }
    void InAtkOut() {
        IntAtkIn();
        HeadRing(bullet05, 3);
        PlayClip(eruption_sound);
        CallLater("EndCycle", .5f);
    }

private:
    enum { strike = 1, come_out, volley, spray, dive };
    enum { shot_sound, eruption_sound };
    Ref<Object> head_point;

    void HeadRing(const Template& kind, int damage) {
        Ring(kind, head_point->Position(), {.count = 12, .angle = -180, .damage = damage, .speed = 10, .pooled = true});
    }
};

CLASS(BossAI11, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05, bullet06);
    METHODS(InAtk01, InAtk02, InAtk03, InAtkOut, IntAtkIn);
    CLIP_EVENTS("InAtk01", "InAtk02", "InAtk03", "InAtkOut");
    PATHS(head_path);
}
