// The first weapons of the Werewolf and the Viking. Each blow takes its holder along.
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/first/two_hands.h"
#include "game/weapon_catalogue/melee/spear.h"
#include "game/weapon_catalogue/melee/thrust.h"

// A claw. The glint around it, the child at effect_path, is larger for those who have mastered long blades.
class GunInitWerewolf : public AlreadyAPair<Gun015> {
public:
    // The path comes from a virtual method, so a subclass with a different tree reuses this code.
    // The scale is set, not multiplied, and a claw without such a child is left as it is.
    void WhenCreated() override {
        Gun015::WhenCreated();
        if (const Ref<Object> glint = Find(effect_path()); glint && BattleData::data().HasBuff(emBuff::MasterSwordRange))
            glint->SetLocalScale(RGGameConst::BUFF_LARGE_SWORD_SCALE);
    }

private:
    virtual const char* effect_path() const { return "effect"; }
};

// A claw on each hand.
class GunMasterWerewolf : public InTwoHands<GunInitWerewolf> {
public:
    // The base call comes first, as the right hand is used right after it. That hand needs at
    // least two children: the second is where attacks start.
    void WhenCreated() override {
        InTwoHands::WhenCreated();
        gun_point = right->Child(1);
    }

private:
    const char* effect_path() const override { return "h1/effect"; }
};

// Two axes: a blow from the right, one from the left, and one from below.
class GunInitBaserker : public InTwoHands<AlreadyAPair<RGWeapon>>, public WeaponInterface {
public:
    Template bullet_up;
    int up_repel = 0;
    int atk_force = 10;
    // With this set, each blade must have a second child with particles.
    bool isMaster2 = false;  // sparks fly from both blades

    emWeaponType default_type() override { return emWeaponType::Sword; }
    void WhenCreated() override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    void SpriteLayerSetting(int target_layer, bool is_pet) override;

    // The three blows differ in template, starting point and push. The one from below starts at
    // the right blade again, but has its own template and up_repel, and is flipped.
    void Attack() override { Strike(bullet(), gun_point, repel(), false); }
    void Attack2() { Strike(bullet(), gun_point2, repel(), false); }
    void Attack3() { Strike(bullet_up, gun_point, up_repel, true); }

private:
    void Strike(const Template& kind, const Ref<Object>& from, int push, bool mirrored);

    Ref<Object> gun_point2;
    Ref<Particles> particleR, particleL;
};

// Each hand holds a blade as its first child, and the blade's first child is the point its blows
// come from. This order in the tree must be kept, as nothing here is found by name.
void GunInitBaserker::WhenCreated() {
    InTwoHands::WhenCreated();
    gun_point = right->Child(0)->Child(0);
    gun_point2 = left->Child(0)->Child(0);
    // Without the flag both particle references stay empty, so the methods below check it before
    // they touch them.
    if (!isMaster2) return;
    particleR = right->Child(0)->Child(1)->Get<Particles>();
    particleL = left->Child(0)->Child(1)->Get<Particles>();
}

void GunInitBaserker::StartUseWeapon() {
    InTwoHands::StartUseWeapon();
    if (isMaster2) particleR->Play(), particleL->Play();
}

void GunInitBaserker::StopWeapon() {
    InTwoHands::StopWeapon();
    if (isMaster2) particleR->Stop(), particleL->Stop();
}

void GunInitBaserker::SpriteLayerSetting(int target_layer, bool is_pet) {
    InTwoHands::SpriteLayerSetting(target_layer, is_pet);
    if (!isMaster2) return;
    // The orders are read after the base call, so they follow what it has set. A blade at order 5
    // gets its sparks at 4, just behind it.
    particleR->order = right_renderer->order - 1;
    particleL->order = left_renderer->order - 1;
}

// Shared by all three blows. The template goes into both the bullet and the damage record, so the
// two agree, and the position is that of the given blade.
void GunInitBaserker::Strike(const Template& kind, const Ref<Object>& from, int push, bool mirrored) {
    const Ref<Object> strike =
        Stab(*this, GetBulletInfo().SetBullet(kind).SetPosition(from->Position()), GetDamageInfo().SetBullet(kind).SetRepel(push));
    // The height is set to -1, not negated, while the width is kept: (1.2, 1) becomes (1.2, -1).
    if (mirrored) strike->SetLocalScale({strike->LocalScale().x, -1});
    // The holder is carried along with this strike, by the force in atk_force.
    Lunge(*this, strike, float(atk_force));
    PlayAttackSound();
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

CLASS(GunInitWerewolf, Gun015) {}
// The parent named here is the claw itself; the InTwoHands layer between them in C++ is left out.
CLASS(GunMasterWerewolf, GunInitWerewolf) {}
CLASS(GunInitBaserker, RGWeapon) {
    FIELDS(bullet_up, up_repel, atk_force, isMaster2);
    METHODS(Attack, Attack2, Attack3);
    // The animation picks the blow: each event name runs the method of that name, so these must
    // match METHODS.
    CLIP_EVENTS("Attack", "Attack2", "Attack3");
}
