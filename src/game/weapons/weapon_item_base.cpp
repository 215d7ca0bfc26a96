/*
 * Moves a weapon item between the floor and a weapon, and shows its name and description to the
 * player who walks up to it. Triggerable tests it against the hero's front weapon, and
 * OnItemTriggerSuccess hands it over to that weapon. SetWeapon links item and weapon both ways
 * before MakeEffect, while Drop calls RemoveEffect before it cuts the links, so that effects can
 * work through owner. The collider is off from SetWeapon until Falling has ended.
 */
#include "game/weapons/weapon_items.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/sight.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"

void WeaponItemBase::WhenCreated() {
    // Without a child named wi there is no renderer, so the later steps test spriteRenderer before
    // they use it.
    if (const Ref<Object> picture = Find("wi")) spriteRenderer = picture->Get<SpriteRenderer>();
    if (spriteRenderer) weapon_item_sprite = spriteRenderer->sprite;
    col = Get<Collider>();
}

std::string WeaponItemBase::GetItemName() { return ScriptLocalization::Get("weapon_item/" + item_name); }

void WeaponItemBase::ShowItemInfo() {
    const std::string text = ScriptLocalization::Get("wi_desc/" + item_name);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance(); canvas && !text.empty()) canvas->ShowItemInfo(text);
}

void WeaponItemBase::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    // Heroes of other players get the item as their current object too; only the labels below are
    // for the local one.
    hero->SetItemtf(object());
    if (!hero->IsLocalPlayer()) return;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        canvas->ShowObjectInfo(Position() + Vec2{0, 1}, GetItemName(), GetItemLevel());
    ShowItemInfo();
}

void WeaponItemBase::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

bool WeaponItemBase::IsSupport(Ref<RGWeapon> weapon, emWeaponItemSuit& suit_state) {
    suit_state = WeaponItem::IsSupport({Name(), item_level, supportWeaponList, byWeapon, processName}, weapon);
    return suit_state == emWeaponItemSuit::fit;
}

bool WeaponItemBase::Triggerable(Ref<RGController> controller) {
    emWeaponItemSuit suit{};
    if (IsSupport(controller->hand->front_weapon, suit)) return true;
    const std::string why = suit == emWeaponItemSuit::already ? "I_weapon_item_already_have" : "I_weapon_item_notfit";
    if (controller->IsLocalPlayer()) Focus::Say(controller->object(), ScriptLocalization::Get(why));
    return false;
}

void WeaponItemBase::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (controller == Focus::OwnHero()) Focus::HideLabels();
    controller->hand->front_weapon->AddWeaponItem(this);
    RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::PickWeapon);
}

void WeaponItemBase::OnItemTriggerFail(Ref<RGController> controller) {
    if (controller != Focus::OwnHero()) return;
    Focus::HideLabels();
    controller->SetItemtf({});
}

void WeaponItemBase::SetWeapon(Ref<RGWeapon> weapon, bool isSetup) {
    owner = weapon;
    if (spriteRenderer) spriteRenderer->SetEnabled(false);
    if (col) col->SetEnabled(false);
    weapon->weapon_item = this;
    MakeEffect(isSetup);
}

void WeaponItemBase::Drop(Vec2 position) {
    RemoveEffect();
    object()->SetParent(Hits::TempObjects());
    // Zero asks for a free spot: the first of left, right, up and down with nothing in the way for
    // 3 units. With all four blocked it stays zero, and an owned item lands half a unit above its
    // weapon.
    if (position == Vec2())
        for (const Vec2 way : {Vec2{-3, 0}, Vec2{3, 0}, Vec2{0, 3}, Vec2{0, -3}})
            if (!PhysicsUtil::HitObstacle(Position(), Position() + way)) {
                position = Position() + way;
                break;
            }
    if (owner) {
        if (position == Vec2()) position = owner->Position() + Vec2{0, .5f};
        owner->weapon_item = {};
        if (const Ref<WeaponOfTheRack> his = owner->Get<WeaponOfTheRack>()) his->item = this;
    }
    owner = {};
    StartRoutine(Falling(position));
}

Routine WeaponItemBase::Falling(Vec2 target) {
    const Vec2 start = Position();
    if (spriteRenderer) {
        spriteRenderer->SetEnabled(true);
        spriteRenderer->order = 8;
        spriteRenderer->sorting_layer = "Character";
    }
    // Takes half a second, so elapsed * 2 runs from 0 to 1; min holds a late frame at 1, as .52
    // would give 1.04. At .25 the item is halfway and turned by 180 degrees.
    for (float elapsed = 0; elapsed < .5f;) {
        co_await NextFrame();
        elapsed += Time::Delta();
        const float t = Eased(Ease::in_out_circ, std::min(elapsed * 2, 1.f));
        const Vec2 next = Lerp(start, target, t);
        // An obstacle ends the flight before the move, so the item stays at the last free point.
        if (Physics::OverlapCircle(next, .5f, PhysicsUtil::AllObstacleMask)) break;
        SetPosition(next);
        object()->SetAngle(360 * t);
    }
    object()->SetAngle(0);
    if (col) col->SetEnabled(true);
    if (spriteRenderer) spriteRenderer->order = 1;
}

RECORD(SupportWeapon) { FIELDS(id, weaponType, supportWeaponScripts); }
CLASS(WeaponItemBase, RGItem) { FIELDS(supportWeaponList, byWeapon, processName, item_level, show_level); }
