/*
 * Kills the holder's target outright, or breaks a box close by when a local hero has no target.
 * Attack first settles whether this device may decide, and then goes to Kill or BreakBox. The cost
 * is paid in Kill alone, after the enemy has passed its checks, so a refused target or a broken
 * box costs nothing.
 */
#include "game/bosses/boss_controller.h"
#include "game/characters/controller.h"
#include "game/companions/mercenary_controller.h"
#include "game/effects/buffs/marks.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/box.h"
#include "game/weapons/weapon.h"

// A book: whoever is written into it dies, bosses excepted. With nobody to write of, it breaks a box.
class GunDeadNote : public RGWeapon {
public:
    Ref<SpriteRenderer> note, pan;  // the book and its pen
    std::array<Hit, 16> hit_list;

    void WhenCreated() override {
        RGWeapon::WhenCreated();
        note = PictureRenderer();
        pan = Find("w/pan")->Get<SpriteRenderer>();
    }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        // The base class has set the orders by now; one above the pen draws the book over it.
        if (note && pan) note->order = pan->order + 1;
    }
    std::string GetDescAttack() override { return "∞"; }
    std::array<std::string, 4> texts() override { return {GetDescAttack(), GetDescConsume(), GetDescCritic(), GetDescDeviation()}; }
    void Attack();
    void PlayAudio() { PlayAttackSound(); }

private:
    void BreakBox();
    void Kill(const Ref<RGEController>& enemy);
};

void GunDeadNote::Attack() {
    if (!controller) return;
    // One device decides, and the death reaches the others from there.
    const bool own_hero = RGController::IsLocalPlayer(Hero());
    // A mercenary has no player of its own, so whichever device is not a client decides for it.
    const bool hosted_mercenary = controller->Get<NpcMercenaryController>() && !NetControllerManager::Inst()->isClient();
    if (!own_hero && !hosted_mercenary) return;
    if (const Ref<Object> target = GetControllerTarget())
        Kill(target->Get<RGEController>());
    else if (own_hero)
        BreakBox();
}

void GunDeadNote::BreakBox() {
    const int found = Physics::CircleCastAll(controller->Position(), 1.5f, {}, 0, hit_list, MaskOf(layer_obstacle));
    // Obstacles that are no boxes are passed over, and the return ends the search at the first
    // box: one attack breaks one.
    for (int i = 0; i < found; ++i)
        if (const Ref<RGBox> box = hit_list[i].collider->Get<RGBox>()) return box->BoxDestroy(controller->object());
}

void GunDeadNote::Kill(const Ref<RGEController>& enemy) {
    // Sleeping enemies are spared as well as dead ones, and so is a target that is no enemy at
    // all.
    if (!enemy || !enemy->awake || enemy->dead || enemy->Get<RGEBossController>()) return;
    enemy->Dead(controller->object(), false);
    const Ref<Object> mark = Clone(bullet(), enemy->object());
    mark->name = bullet()->name;
    mark->Get<BuffDeadNote>()->SetSourceObject(controller->object());
    MakeConsume();
    AfterAttackEvent();
}

CLASS(GunDeadNote, RGWeapon) {
    METHODS(Attack, PlayAudio);
    PATHS("w/pan");
    CLIP_EVENTS("Attack");
}
