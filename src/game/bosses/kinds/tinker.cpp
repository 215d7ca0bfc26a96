/*
 * Runs a boss whose attack number also picks the weapon in its hand. StartAttack swaps the weapon,
 * triggers the clip and books the next attack straight away; the clip's events then fire through
 * the InAtk methods. Two attacks keep count across calls: the volley repeats until InAtk01 has
 * made enough passes over its muzzles, and the falling things book themselves through CreateShit.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/flight/parabola.h"

// A boss with four weapons, of which it holds the one it attacks with: a long volley, a lobbed fan, a heavy shot, and things that fall
// around its target. It walks on meanwhile.
class BossAI23 : public BossAI {
public:
    Template bullet01, bullet02, bullet03, bullet04;  // of each weapon
    // Must not be empty, because InAtk01 reads an entry by at(), which throws, and wraps its index
    // by the size.
    std::vector<Ref<Object>> weapon1_points;          // the first one's muzzles, which fire in turn
    Ref<Object> weapon3_point;
    Ref<Object> h1, h2, h3, h4;    // the weapons in its hand
    Ref<Object> back_w1, back_w3;  // the first and the third on its back
    int shit_count = 0;            // things dropped so far; 0: none are falling

    BossAI23() { habits = {.sounds = 4, .turns_while_shooting = true, .rests_from_choice = true, .walks_on = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands = {h1, h3};
        ChangeWeapon(volley);
    }
    int ChooseAttack(int draw) override {
        // While things are still falling that attack is left out, as a second series would share
        // the counter with the first.
        if (shit_count != 0) return AttackOf(draw, {{32, volley}, {65, lobbed_fan}, {99, heavy_shot}});
        return AttackOf(draw, {{24, volley}, {49, lobbed_fan}, {74, heavy_shot}, {99, droppings}});
    }
    void StartAttack(int index) override {
        ChangeWeapon(index);
        if (index == volley) {
            // Both counts start afresh, since a volley that was cut short may have left them
            // midway.
            atk01_count = atk01_loop_count = 0;
            SetAtkAniBool(volley, true);
            anim->SetFloat("atk_1_speed", angry ? 1.2f : .9f);
        }
        if (index == droppings) PlayClip(droppings_sound);
        TriggerAttack(index);
        ShootAgainLater();
    }
    void ChildDead() override { ChangeWeapon(nothing); }

    // Shows one weapon in the hand and hides the other three. With 3, h3 is held and back_w1
    // shows; with 2, h2 is held and both back weapons show; with 4, neither does.
    void ChangeWeapon(int weapon_idx) {
        // A wrong number is only logged. It then matches no weapon, so everything is hidden, just
        // as with nothing.
        if (weapon_idx != nothing && (weapon_idx < volley || weapon_idx > droppings)) LogError("无该武器");
        // The list has to keep the enum's order, because index counts along with it from volley.
        for (int index = volley; const Ref<Object>& weapon : {h1, h2, h3, h4}) weapon->SetActive(index++ == weapon_idx);
        back_w1->SetActive(weapon_idx == lobbed_fan || weapon_idx == heavy_shot);
        back_w3->SetActive(weapon_idx == volley || weapon_idx == lobbed_fan);
    }
    void SetAtkAniBool(int atk_idx, bool in_atk) { anim->SetBool("in_atk_" + std::to_string(atk_idx), in_atk); }
    void PreAtk02() { ChangeWeapon(lobbed_fan); }
    void PreAtk03() { ChangeWeapon(heavy_shot); }
    void InAtk01() {
        const Ref<Object> muzzle = weapon1_points.at(atk01_count);
        ShotAtTarget(bullet01, muzzle->Position(), {.angle = AimOf(muzzle), .damage = angry ? 4 : 3, .speed = angry ? 13.f : 10.f});
        PlayClip(volley_sound);
        atk01_count = (atk01_count + 1) % weapon1_points.size();
        // A pass is counted only when the index wraps to 0. With three muzzles the sixth pass ends
        // on the 18th shot, and the flag that StartAttack raised goes down.
        if (atk01_count == 0 && ++atk01_loop_count >= 6) SetAtkAniBool(volley, false);
    }
    void InAtk02() {
        // Runs for each shot by itself, so they come down at different spots.
        const auto land = [this](Ref<RGBullet> shot) { shot->Get<BulletParabola>()->SetTargetPosition(Scattered()); };
        Ring(bullet02, h2->Position(),
             {.count = angry ? 3 : 2, .angle = Aim(), .step = 22, .damage = angry ? 3 : 2, .speed = 6, .prepare = land});
        PlayClip(lob_sound);
    }
    void InAtk03() {
        ShotAtTarget(bullet03, weapon3_point->Position(),
                     {.angle = AimOf(weapon3_point), .damage = angry ? 4 : 3, .speed = angry ? 14.f : 12.f});
        PlayClip(heavy_sound);
    }
    void InAtk04() { CreateShit(); }
    void CreateShit() {
        StrikeAt(bullet04, Scattered(), {.damage = 4});
        // Three things fall, or five when angry, .2 seconds apart. Setting the count back to 0
        // afterwards lets ChooseAttack draw this attack again.
        if (++shit_count < (angry ? 5 : 3)) return CallLater("CreateShit", .2f);
        shit_count = 0;
    }

private:
    enum { nothing = -1, volley = 1, lobbed_fan, heavy_shot, droppings };
    enum { volley_sound, lob_sound, heavy_sound, droppings_sound };
    std::size_t atk01_count = 0;  // the next muzzle
    int atk01_loop_count = 0;     // passes over all muzzles

    Vec2 Scattered() { return Near(TargetOrSelf(), target_obj ? 8 : 4); }
};

CLASS(BossAI23, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, weapon1_points, weapon3_point, h1, h2, h3, h4, back_w1, back_w3);
    METHODS(InAtk01, InAtk02, InAtk03, InAtk04, PreAtk02, PreAtk03, ChangeWeapon, CreateShit);
    CLIP_EVENTS("InAtk01", "InAtk02", "InAtk03", "InAtk04");
}
