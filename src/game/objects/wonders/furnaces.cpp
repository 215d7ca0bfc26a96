// Furnaces take the weapon out of the hero's hand. Their clip lets it sink, and shows when something else comes up.
#include <algorithm>

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/objects/item_pickable.h"
#include "game/objects/state_item.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_base.h"

// Swallow puts the weapon under "item" and starts the clip, and the subclass adds what shall come
// out, still hidden. The clip then calls DropWeaponComplete, which shows the result and destroys
// the old weapon, and after it RiseWeaponComplete, which takes the result out of "item" and lets
// it be picked up.
class Furnace : public RGStateItem {
public:
    Ref<Object> item;  // holds what goes in and what comes out, while the clip moves it
    // Used both on the way in, in the layer "Wall", and on the way out, in "Character".
    int weaponSortOrder = 1;
    Sound drop_clip, rise_clip;
    // Set by Swallow and emptied by Melted. If ItemFurnace has cast nothing, it keeps pointing to
    // the weapon that comes up again.
    Ref<RGWeapon> oldWeapon;

    void WhenCreated() override {
        item = Find("item");
        totalState = 2;
    }
    // One weapon at a time: whoever else asks in the same moment keeps his.
    bool CanUse() override { return std::exchange(can_use, false); }
    virtual void DropWeaponComplete() = 0;
    virtual void RiseWeaponComplete() = 0;

protected:
    bool Swallow(const Ref<RGController>& hero);  // false if the hero has nothing to give
    // Needs an oldWeapon. The field is emptied along with the destruction, so a second
    // DropWeaponComplete finds nothing and returns at once.
    void Melted() {
        Destroy(std::exchange(oldWeapon, {})->object());
        Talk::Play(rise_clip);
    }
    // A thing without a collider is left as it is.
    static void LetBeTaken(const Ref<Object>& thing) {
        if (const Ref<Collider> reach = thing->Get<Collider>()) reach->SetEnabled(true);
    }
};

// Returns true once the weapon lies in the furnace and the clip has been started. The callers pay
// and cast only after that, so an empty hand costs nothing.
bool Furnace::Swallow(const Ref<RGController>& hero) {
    if (const Ref<Animator> work = Get<Animator>(); item->ChildCount() > 0 || work->IsState("works")) {
        // Where the host is, the last one has come up already, and somebody may have it.
        DropWeaponComplete();
        // Has to follow DropWeaponComplete: it empties "item" without asking whether the old
        // weapon is still in there.
        RiseWeaponComplete();
        // ItemFurnace's RiseWeaponComplete has just set the flag again, but this use is still
        // going on.
        can_use = false;
        work->Play("burns");
    }
    oldWeapon = hero->hand->DropWeapon();
    // Gives back the flag that CanUse clears as it answers. Otherwise one empty hand would close
    // the furnace for good.
    if (!oldWeapon) return can_use = true, false;
    // What the weapon carries as weapon_item is dropped first, before the weapon goes in and is
    // destroyed.
    if (oldWeapon->weapon_item) oldWeapon->weapon_item->Drop({});
    oldWeapon->SpriteLayerSetting(weaponSortOrder, std::string("Wall"));
    // The parent comes first, since the local position is measured from it.
    oldWeapon->object()->SetParent(item);
    oldWeapon->object()->SetLocalPosition({});
    oldWeapon->AdjustAnchor();
    // Weapon and furnace both stay out of reach until RiseWeaponComplete or the hand-over deals
    // with their colliders.
    oldWeapon->Get<Collider>()->SetEnabled(false);
    Get<Collider>()->SetEnabled(false);
    Get<Animator>()->SetTrigger("open");
    return true;
}

// Casts another weapon of the same kind, for twice as many coins each time.
class ItemFurnace : public Furnace {
public:
    Template special_weapon;  // if set, it casts nothing else
    // Counts successful uses only. In the tutorial, one of them ends the lesson.
    int use_count = 0;
    Ref<Object> cast;  // hidden until the clip shows it

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void DropWeaponComplete() override;
    void RiseWeaponComplete() override;

protected:
    // SetAside stands last, so coins are set aside only for a hero who holds a weapon and may
    // still use the furnace.
    bool Triggerable(Ref<RGController> controller) override {
        return !LessonOver() && controller->hand->Held() && Coins::SetAside(object(), GetItemValue());
    }
    void OnItemTriggerState(int) override { ShowTap(Coins::Offer(Talk::Words("object/furnace_talk"), GetItemValue()), false); }
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    bool LessonOver() const { return RGGameProcess::Inst()->InAdvToturial() && use_count > 0; }
    // The finished weapon that nobody has taken yet. RiseWeaponComplete puts it under "item_rise".
    Ref<RGWeapon> Waiting() const { return Find("item_rise")->GetInChildren<RGWeapon>(); }
    std::string DrawWeapon();
    void Cast();
};

// While a finished weapon waits, the hero's coming is passed on to it, so that he deals with that
// weapon and not with the furnace.
void ItemFurnace::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGWeapon> weapon = Waiting())
        weapon->TriggerEnter(other);
    else
        Furnace::TriggerEnter(other);
    if (LessonOver()) triggerState = 100;  // no offer: the next press is refused at once
}
// Asks Waiting() anew: if the weapon has been taken since the hero came, his leaving goes to the
// furnace.
void ItemFurnace::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGWeapon> weapon = Waiting())
        weapon->TriggerExit(other);
    else
        Furnace::TriggerExit(other);
}

void ItemFurnace::OnItemTriggerFail(Ref<RGController> controller) {
    Furnace::OnItemTriggerFail(controller);
    // Of the three conditions in Triggerable, only the coins are left to have failed here.
    if (!LessonOver() && controller->hand->Held()) return Coins::Refuse(controller);
    Talk::Say(controller->object(), LessonOver() ? "item/use_max" : "I_no_weapon");
}

// The order matters: the price is paid before it doubles, and Cast needs the oldWeapon that
// Swallow has set. A value of 20 becomes 40 after one use and 80 after two.
void ItemFurnace::OnItemTriggerSuccess(Ref<RGController> controller) {
    Furnace::OnItemTriggerSuccess(controller);
    if (!Swallow(controller)) return;
    Coins::Pay(controller, GetItemValue());
    if (controller->IsLocalPlayer()) Talk::Play(drop_clip);
    Cast();
    // If nothing could be cast, the old weapon itself is promised, as it is what comes up.
    Ware::Promise(cast ? cast : oldWeapon->object(), controller);
    item_value *= 2;
    GameUtil::RaseTriggerSuccess(Class().name, object());
    ++use_count;
}

// A weapon of level 5 has an even chance to go beyond: a draw of 30 takes one of drop level 6, a
// draw of 70 another of its type and level. Lower levels skip that draw. The name is drawn even if
// special_weapon replaces it, so rg_random moves on alike in both cases.
std::string ItemFurnace::DrawWeapon() {
    const bool beyond = oldWeapon->item_level == 5 && rg_random.Range(0, 100) < 50;
    const std::string drawn = beyond ? WeaponDropInfo::GetWeaponWithDropLevel(6, rg_random)
                                     : WeaponInfo::GetWeaponWithType(oldWeapon->weapon_type, oldWeapon->item_level, rg_random);
    return special_weapon ? special_weapon->name : drawn;
}

void ItemFurnace::Cast() {
    const std::string name = DrawWeapon();
    Log("The furnace casts " + name + " of a " + NameOf(oldWeapon->weapon_type));
    // An empty name also clears the cast of the use before, which would otherwise be taken for
    // this one's.
    cast = name.empty() ? Ref<Object>() : Ware::Prepare(Ware::Display(ResourcesUtil::Load(name), item));
}

void ItemFurnace::DropWeaponComplete() {
    if (!oldWeapon) return;
    // With nothing to cast, the old weapon comes up again.
    const Ref<RGWeapon> weapon = cast ? cast->Get<RGWeapon>() : oldWeapon;
    // If the weapon has left "item" already, somebody has it, and neither its state nor its layer
    // may be changed.
    if (weapon && weapon->object()->Parent() == item) {
        weapon->object()->SetActive(true);
        weapon->SpriteLayerSetting(weaponSortOrder, std::string("Character"));
    }
    // Without a cast the old weapon is the result and must survive.
    if (cast) Melted();
}

void ItemFurnace::RiseWeaponComplete() {
    can_use = true;
    Get<Collider>()->SetEnabled(true);
    // Goes backwards, because each SetParent takes a child out of "item" and would shift the ones
    // behind it.
    for (int i = item->ChildCount() - 1; i >= 0; --i) {
        LetBeTaken(item->Child(i));
        item->Child(i)->SetParent(Find("item_rise"));
    }
}

// Breaks one weapon down into about a third of what it is made of. It asks for nothing.
class ItemInverseFurnace : public Furnace {
public:
    void DropWeaponComplete() override;
    void RiseWeaponComplete() override;

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerState(int) override { ShowTap("item/furence_inverse_talk", true); }
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    OrderedMap<std::string, int> DrawMaterials();
    void BreakDown(const Ref<RGController>& feeder);
};

// False for an empty hand, and for a weapon whose materials all have a count of zero or less.
static bool MadeOfSomething(const Ref<RGWeapon>& weapon) {
    return weapon && std::ranges::any_of(weapon->GetMaterials(), [](const auto& material) { return material.second > 0; });
}

bool ItemInverseFurnace::Triggerable(Ref<RGController> controller) { return MadeOfSomething(controller->hand->Held()); }

void ItemInverseFurnace::OnItemTriggerFail(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return;
    Furnace::OnItemTriggerFail(controller);
    // A hero whose weapon yields no materials is refused too, but without these words.
    if (!controller->hand->Held()) Talk::Say(controller->object(), "I_no_weapon");
}

void ItemInverseFurnace::OnItemTriggerSuccess(Ref<RGController> controller) {
    Furnace::OnItemTriggerSuccess(controller);
    if (!Swallow(controller)) return;
    // Reads the materials from oldWeapon, so it must run before the clip's event destroys that
    // weapon.
    BreakDown(controller);
    Talk::Play(drop_clip);
    GameUtil::RaseTriggerSuccess(Class().name, object());
}

// Gives a third of each count, the remainder deciding by chance on one more: 7 gives 2, and in one
// case of three 3. If everything comes to nothing, as a single piece often does, it draws again. A
// weapon made of nothing ends the loop at once and gives an empty map.
OrderedMap<std::string, int> ItemInverseFurnace::DrawMaterials() {
    OrderedMap<std::string, int> saved;
    // Another player may have changed weapons while the host was asked.
    while (saved.empty() && MadeOfSomething(oldWeapon))
        for (const auto& [name, count] : oldWeapon->GetMaterials()) {
            // A count divisible by three draws no number: 6 always gives 2.
            const bool one_more = count % 3 > 0 && rg_random.Range(0.f, 1.f) < float(count % 3) / 3;
            if (const int third = count / 3 + one_more; third > 0) saved[name] = third;
        }
    return saved;
}

void ItemInverseFurnace::BreakDown(const Ref<RGController>& feeder) {
    OrderedMap<std::string, int> saved = DrawMaterials();
    // Cleared after the draw and not instead of it, so rg_random has moved on equally far.
    if (GameUtil::NotNeedDropMat()) saved.clear();
    for (const auto& [name, count] : saved)
        if (const Ref<Object> material = Ware::Prepare(Ware::Display(ResourcesUtil::Load(name), item), feeder)) {
            const Ref<BoxCollider> reach = material->Get<BoxCollider>();
            reach->SetSize(reach->size + Vec2{0, 1.5f});
            // One object carries the whole count, so "item" gets one child for each kind of
            // material.
            material->Get<ItemPickable>()->count = count;
        }
}

void ItemInverseFurnace::DropWeaponComplete() {
    if (!oldWeapon) return;
    // The old weapon is among these children; Melted removes it right after.
    for (int i = 0; i < item->ChildCount(); ++i) item->Child(i)->SetActive(true);
    Melted();
}

// Unlike ItemFurnace's, this sets neither can_use nor the furnace's collider again, so the furnace
// stays closed after its one weapon.
void ItemInverseFurnace::RiseWeaponComplete() {
    // Taken before the loop, since ChildCount falls with each material that leaves and the angles
    // need the full number.
    const int count = item->ChildCount();
    for (int i = count - 1; i >= 0; --i) {
        const Ref<Object> material = item->Child(i);
        LetBeTaken(material);
        material->SetParent(Hits::TempObjects());
        // Spreads the materials evenly around: four go at 0, 90, 180 and 270 degrees, three at
        // -30, 90 and 210. The force grows with their number, 6 for three of them, and a single
        // one just stays.
        const Vec2 way = Direction((float(i) - (count % 2 ? .25f : 0)) / float(count) * 360);
        if (const Ref<ItemPickable> pickable = material->Get<ItemPickable>())
            pickable->GetForce(way.x, way.y, count == 1 ? 0 : float(count + 3));
    }
}

CLASS(Furnace, RGStateItem) {
    PATHS("item");
    FIELDS(weaponSortOrder, drop_clip, rise_clip);
    // The clip calls both by these names, so a rename has to reach the clip as well.
    METHODS(DropWeaponComplete, RiseWeaponComplete);
    CLIP_EVENTS("DropWeaponComplete", "RiseWeaponComplete");
}
CLASS(ItemFurnace, Furnace) {
    PATHS("item_rise");
    FIELDS(special_weapon);
}
CLASS(ItemInverseFurnace, Furnace) {}
