/*
 * Runs a boss whose attacks are timed by its animation. StartAttack only stops further shooting
 * and fires a trigger; the clip then calls an InAtk method to do the work, and for most attacks an
 * EndAtk method to finish. The two lists of tombstones feed back into the choice: they are cleared
 * of the dead before each one, and when both are full the tombstone attack is left out.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/flight/delayed_bullets.h"
#include "game/bullets/hits.h"
#include "game/data/saves/player_save_data.h"

// A boss without a cool-down that raises two kinds of tombstone, sets down turning beams, and fires from the weapon in its hand.
class BossAI18 : public BossAI {
public:
    Template bullet02;            // makes the turning beams after a delay
    Template bullet03, bullet05;  // the shot that moves by itself; the aimed one
    Template tombstone_obj01, tombstone_obj02;
    int tombstone01_max = 4, tombstone02_max = 4;  // it raises no more while so many of both stand
    Minions spawn_tombstone01_dic, spawn_tombstone02_dic;

    BossAI18() { habits = {.sounds = 4}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        point_1 = Find("img/h1/weapon/point_1");
    }
    int ChooseAttack(int draw) override {
        UpdateAllTombStoneDic();
        // Both kinds must be at their limit. With four of one and three of the other the attack
        // stays open, and as the kind is drawn at random, the fuller one may still grow.
        if (spawn_tombstone01_dic.Count() >= tombstone01_max && spawn_tombstone02_dic.Count() >= tombstone02_max)
            return AttackOf(draw, {{29, shot}, {65, beams}, {99, aimed_shots}});
        return AttackOf(draw, {{24, shot}, {49, beams}, {69, tombstones}, {99, aimed_shots}});
    }
    void StartAttack(int index) override {
        can_shoot = false;
        TriggerAttack(index);
    }
    void ChildDead() override { PlayerSaveData::magic_stone_index = 1; }

    void InAtk01() {
        PlayClip(shot_sound);
        ShotAtTarget(bullet03, point_1->Position(), {.angle = Aim(), .damage = 3});
        // This attack has no closing event of its own, so it finishes as soon as the shot is out.
        FinishAttack();
    }
    void InAtk02() {
        const Ref<RGBDelayCreate> maker = Clone(bullet02, hand_tf->Position(), {}, Hits::TempObjects())->GetInChildren<RGBDelayCreate>();
        maker->len = angry ? 8 : 6;
        // The beams appear only after a delay, so their maker has to carry the boss as their
        // source until then.
        maker->SetSourceObject(object());
        PlayClip(beams_sound);
    }
    void EndAtk02() {
        shooting = false;
        StraightenHands();
        FinishAttack();
    }
    void InAtk03() {
        PlayClip(tombstone_sound);
        for (int left = angry ? 1 : 2; left > 0; --left) GetRandomTombStone();
    }
    void EndAtk03() {
        StraightenHands();
        rg_random.Range(0, 10);  // unused, but every peer's stream counts on it
        FinishAttack();
    }
    void InAtk04() {
        PlayClip(aimed_sound);
        // Angry, it fires three shots 15 degrees apart, 30 degrees in all; calm, a single one.
        FanAtTarget(bullet05, point_1->Position(),
                    {.count = angry ? 3 : 1, .angle = Aim(), .step = 15, .damage = 4, .speed = angry ? 10.f : 8.f, .repel = 1});
    }
    void EndAtk04() {
        TrunWeaponLock();
        EndCycle();
    }
    void EndAtk05() { EndAtk04(); }
    void UpdateAllTombStoneDic() {
        spawn_tombstone01_dic.ForgetTheDead();
        spawn_tombstone02_dic.ForgetTheDead();
    }

private:
    enum { shot = 1, beams, tombstones, aimed_shots };
    enum { shot_sound, beams_sound, tombstone_sound, aimed_sound };
    Ref<Object> point_1;

    Ref<Object> GetRandomTombStone() {
        // Draws of 0 to 4 give the first kind, 5 to 9 the second, an even chance.
        const bool first = rg_random.Range(0, 10) < 5;
        Vec2 place = FloorCell();
        if (!the_maker) place += Vec2(float(Random::Range(-1, 1)), float(Random::Range(-1, 1)));
        // The stone stands beside the boss under the same parent, so it stays put when the boss
        // walks.
        const Ref<Object> stone = Clone(first ? tombstone_obj01 : tombstone_obj02, place, {}, object()->Parent());
        (first ? spawn_tombstone01_dic : spawn_tombstone02_dic).Add(stone->Get<RGEController>());
        return stone;
    }
};

CLASS(BossAI18, BossAI) {
    FIELDS(bullet02, bullet03, bullet05, tombstone_obj01, tombstone_obj02, tombstone01_max, tombstone02_max);
    METHODS(InAtk01, InAtk02, EndAtk02, InAtk03, EndAtk03, InAtk04, EndAtk04, EndAtk05, UpdateAllTombStoneDic);
    // The clips call these by name at set moments; a name changed here must change in the clips
    // too.
    CLIP_EVENTS("InAtk01", "InAtk02", "EndAtk02", "InAtk03", "EndAtk03", "InAtk04", "EndAtk04");
    PATHS("img/h1/weapon/point_1");
}
