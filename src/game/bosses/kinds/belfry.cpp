/*
 * Runs a rooted boss together with the face that floats near it. AttackCommand sends the face off
 * to the point of the chosen attack, and the clip's events then call the InAtk methods that send
 * shocks, summon, drop stones or open the trial. The trial raises is_god before its circles appear
 * and lowers it in EndAtk02, so its clip has to reach that event. The list of safe areas is shared
 * by the whole game and also decides whether another trial may be drawn.
 */
#include "game/bosses/boss_ai.h"
#include "game/bosses/boss_spoils.h"
#include "game/bosses/safe_area.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/dungeon/room.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_maker.h"

enum class TrackMode { Bezier, Follow };

// A face that floats beside its boss, and goes over an arc to another point for each attack.
class SoulFace : public Behaviour {
public:
    Ref<Object> target;
    float lerp_val = 3;            // share of the way that it makes in a second
    std::vector<Sprite> face_arr;  // shown in turn
    Sprite dead_face;
    TrackMode track_mode = TrackMode::Follow;

    void WhenStarted() override {
        if (target) start_pos = mid_pos = end_pos = target->Position();
    }
    void EveryFrame() override {
        if (!target) return;
        // At .02 seconds a frame this is .06 of the way still left, so the face slows as it comes
        // near. The clamp keeps a long frame from carrying it past its goal.
        const float share = Clamp01(Time::Delta() * lerp_val);
        if (track_mode == TrackMode::Follow) return SetPosition(Lerp(Position(), target->Position(), share));
        // The arc comes from moving its own points: the start chases the middle, the middle chases
        // the end, and the face lies between the two. From (0,0) to (4,0) the middle begins at
        // (2,3); a share of .5 gives (1,1.5) and (3,1.5), and the face goes to (2,1.5). The start
        // must move first, as it uses the middle's old place.
        start_pos = Lerp(start_pos, mid_pos, share);
        mid_pos = Lerp(mid_pos, end_pos, share);
        SetPosition(Lerp(start_pos, mid_pos, share));
        if (Distance(Position(), target->Position()) <= .1f) track_mode = TrackMode::Follow;
    }
    void MoveToTarget(Ref<Object> target_obj) {
        ChangeFace();
        // The new target is stored in either case. An arc is laid out just for a changed target in
        // Bezier mode; in Follow mode EveryFrame simply chases the new one.
        if (std::exchange(target, target_obj) == target_obj || track_mode == TrackMode::Follow) return;
        start_pos = Position();
        end_pos = target->Position();
        mid_pos = Lerp(start_pos, end_pos, .5f) + Vec2{0, 3};
    }
    void ChangeFace() {
        if (face_arr.empty()) return;
        Show(face_arr[cur_face_idx]);
        // Wraps round to the first face; the empty list was turned away above, so the remainder
        // never divides by zero.
        cur_face_idx = (cur_face_idx + 1) % face_arr.size();
    }
    void ShowDeadFace(Ref<Object> target_obj) {
        target = target_obj;
        Show(dead_face);
    }

private:
    Vec2 start_pos, mid_pos, end_pos;  // of the arc
    std::size_t cur_face_idx = 0;

    void Show(const Sprite& face) { Find("img")->Get<SpriteRenderer>()->sprite = face; }
};

static constexpr const char *left_hand = "img/arm_l/root_arm_l/forearm_l/hand_l/fire_point",
                            *right_hand = "img/arm_r/root_arm_r/forearm_r/hand_r/fire_point";

// A boss that never moves. Its hands send shock waves; it summons, drops stones, and holds a trial in which it can't be hurt and heroes
// must reach a safe circle. Two turrets in its room's walls wake and die with it.
class BossAI22 : public BossAI {
public:
    Template stone1, stone2;
    Template safe_area, invers_buff;  // the circle; what a hero outside gets
    Template enemy_obj01, enemy_obj02;
    Template shake_obj, move_shake_obj;    // the shock wave that stands, the one that travels
    // In the order of the attack numbers, which start at 1: summons uses the first point, trial
    // the second, stones the third.
    std::vector<Ref<Object>> face_points;  // where the face goes for each attack
    Ref<Object> dead_face_point;
    // Raising a rate therefore makes the first kind rarer: at 50, a draw of 51 gives stone1 and a
    // draw of 50 gives stone2.
    int stone1_rate = 50, enemy_obj01_rate = 50;  // a draw above it gives the first kind
    bool is_god = false;                          // hits pass it by

    BossAI22() { habits = {.sounds = 1, .rests_from_choice = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        follow_face = Find("follow_face")->Get<SoulFace>();
        danger_sr = Find("danger_area")->Get<SpriteRenderer>();
        light_sr = Find("img/head/light")->Get<SpriteRenderer>();
    }
    void SetUpAttribution() override {
        BossAI::SetUpAttribution();
        rigibody->SetKind(Body::static_body);
        // The list is static, so circles left in it from before would keep ChooseAttack from
        // drawing a trial.
        SafeArea::SafeAreaList().clear();
        if (!the_maker) return;
        const Ref<Object> first = the_maker->Find("wall_group/e_malphite03_temp"),
                          second = the_maker->Find("wall_group/e_malphite03_temp2");
        // Both turrets or neither: if one is not found the list stays empty, and the loop in
        // OnGameStateChange has nothing to do.
        if (first && second) turrets = {first->Get<RGEController>(), second->Get<RGEController>()};
    }
    void OnGameStateChange(int game_state) override {
        BossAI::OnGameStateChange(game_state);
        for (const Ref<RGEController>& turret : turrets) {
            if (!turret || turret->dead) continue;
            turret->GetTheMaker();  // temporary foes don't look for theirs, and nobody wakes without one
            turret->OnGameStateChange(game_state);
        }
    }
    // It has no walk to make, so it just waits. Which call follows is settled now, by whether
    // there is a target at this moment, not when the wait is over.
    void RunReflection() override { CallLater(target_obj ? "ShootReflection" : "EndCycle", PartOfCycle()); }
    void FixedRotation() override { fixed_angle = AngleTo(AimAt()); }
    int ChooseAttack(int draw) override {
        // While circles are still open no second trial may start, and its share goes to the other
        // two: a draw of 40 gives summons here but a trial below.
        if (!SafeArea::SafeAreaList().empty()) return AttackOf(draw, {{49, summons}, {99, stones}});
        return AttackOf(draw, {{32, summons}, {65, trial}, {99, stones}});
    }
    void AttackCommand(int index) override {
        BossAI::AttackCommand(index);
        // Must be set before MoveToTarget, which lays out an arc in this mode alone.
        follow_face->track_mode = TrackMode::Bezier;
        follow_face->ChangeFace();
        if (index <= int(face_points.size())) follow_face->MoveToTarget(face_points[std::size_t(index - 1)]);
    }
    void StartAttack(int index) override {
        TriggerAttack(index);
        ShootAgainLater();
    }
    void GetHurt(int damage, Ref<Object> source_object) override {
        if (!is_god) BossAI::GetHurt(damage, source_object);
    }
    void ChildDead() override {
        if (const Ref<RGRoomX> hall = RoomReference()) LetMinionsFall(hall->wall_group);  // its turrets, and their copies
        // The fade booked by InAtk02 may still be waiting when the boss dies.
        HideDanger();
        // ShowDeadFace changes the target but not the mode, so the face is set to follow first;
        // otherwise it could go on along an old arc.
        follow_face->track_mode = TrackMode::Follow;
        follow_face->ShowDeadFace(dead_face_point);
    }

    void InAtk01() {
        const bool crowded = Crowd() >= 10;
        // With ten or more about, no foe is added and the hand sends a travelling wave instead. An
        // angry boss below that number does both.
        if (!crowded) MarkFloorCell(DrawPercent() > enemy_obj01_rate ? enemy_obj01 : enemy_obj02);
        HandDoShock(left_hand, crowded || angry);
    }
    void BeginAtk02() { SetGod(true); }
    void InAtk02_1() { HandDoShock(right_hand, true); }
    void InAtk02() {
        // Anger gives more circles but less time: eleven for 2 seconds instead of nine for 3.
        const float seconds = angry ? 2 : 3;
        for (int left = angry ? 11 : 9; left > 0; --left) {
            const Ref<SafeArea> circle = Clone(safe_area, AboutTheMiddle(), {}, Hits::TempObjects())->Get<SafeArea>();
            circle->delay_end_time = seconds;
            // The circle may outlast the boss, so the callback holds a Ref and tests it rather
            // than using a bare `this`. OnSafeAreaEndCB then also turns away a boss that is there
            // but dead.
            circle->SafeAreaEndCallback = [boss = Ref<BossAI22>(this)](Ref<RGController> hero) {
                if (boss) boss->OnSafeAreaEndCB(hero);
            };
        }
        Fade(danger_sr, .14f, .4f);
        // The same number of seconds as the circles have, so that the warning colour goes when
        // they end.
        CallLater("HideDanger", seconds);
    }
    void OnSafeAreaEndCB(Ref<RGController> rgctrl) {
        if (!dead) AttachBuff(invers_buff, rgctrl->object(), false, object());
    }
    void HideDanger() { Fade(danger_sr, 0, .2f); }
    void InAtk03() {
        for (int left = angry ? 4 : 3; left > 0; --left) {
            // Drawn for each stone, so one attack can mix both kinds.
            const Template kind = DrawPercent() > stone1_rate ? stone1 : stone2;
            StrikeAt(kind, AboutTheMiddle(), {.damage = 10});
        }
    }
    void InAtk03_1() { HandDoShock(left_hand, false); }
    void InAtk03_2() { HandDoShock(right_hand, false); }
    void EndAtk01() { FinishAttack(); }
    void EndAtk02() {
        SetGod(false);
        FinishAttack();
    }
    void EndAtk03() { FinishAttack(); }

private:
    enum { summons = 1, trial, stones };
    std::vector<Ref<RGEController>> turrets;
    Ref<SoulFace> follow_face;
    Ref<SpriteRenderer> danger_sr, light_sr;  // over the whole room during a trial; over itself while it can't be hurt

    static void Fade(const Ref<SpriteRenderer>& sprite, float alpha, float seconds) {
        // An older fade would go on writing the same alpha beside the new one. SetTarget below
        // ties the tween to this object so that it can be found here, and starting from the
        // present alpha avoids a jump when a fade is cut short.
        KillTweens(sprite->object());
        TweenValue(sprite->colour.a, alpha, seconds, [sprite](float now) { sprite->SetAlpha(now); }).SetTarget(sprite->object());
    }
    void SetGod(bool on) {
        is_god = on;
        Fade(light_sr, on ? .8f : 0, .2f);
    }
    // With a maker the centre is the middle of the room, reckoned from the parent's position;
    // without one it is the boss itself.
    Vec2 AboutTheMiddle() { return Near(the_maker ? object()->Parent()->Position() + RGRoomX::middle : Position(), 8); }
    void HandDoShock(const char* hand_path, bool travels) {
        // Measured from the hand and not from the body, so the left and right waves meet at the
        // target.
        const Vec2 from = Find(hand_path)->Position(), way = target_obj ? target_obj->Position() - from : AimAt();
        if (travels)
            Shot(move_shake_obj, from, {.angle = way.Angle(), .damage = 3, .speed = angry ? 9.f : 7.f, .repel = 2});
        else
            Leave(shake_obj, from);
        PlayClip(0);
    }
};

CLASS(SoulFace, Behaviour) {
    FIELDS(target, face_arr, dead_face);
    PATHS("img");
}
CLASS(BossAI22, BossAI) {
    FIELDS(stone1, stone2, safe_area, invers_buff, enemy_obj01, enemy_obj02, shake_obj, move_shake_obj, face_points, dead_face_point,
           stone1_rate, enemy_obj01_rate);
    METHODS(InAtk01, EndAtk01, BeginAtk02, InAtk02_1, InAtk02, EndAtk02, InAtk03, InAtk03_1, InAtk03_2, EndAtk03, HideDanger);
    CLIP_EVENTS("InAtk01", "EndAtk01", "BeginAtk02", "InAtk02_1", "InAtk02", "EndAtk02", "InAtk03", "InAtk03_1", "InAtk03_2", "EndAtk03");
    PATHS("follow_face", "danger_area", "img/head/light", left_hand, right_hand);
}
