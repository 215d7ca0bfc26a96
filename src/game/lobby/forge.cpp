/*
 * Keeps the player's weapons and mechs between visits to the hero room, and shows them there.
 * KeptAtHome::LayOut reads the inventory's list, hangs weapons in the rack's slots, parks a mech
 * and leaves the rest in put_away. WriteDown goes the other way and gathers rack, floor, hands,
 * mechs and put_away into that list. Object names carry the data between the two, so a renamed
 * weapon would be saved under its new name. Forging a weapon, or giving one while a forge is
 * there, ends in WriteDown and a save.
 */
#include "game/lobby/forge.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/run/music_manager.h"
#include "game/screens/home/hero_choice.h"
#include "game/weapons/weapon.h"
#include "game/weapons/weapon_item_base.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/open_window.h"

// Weapons hang with their points down. Blades are held at a slant, which their slot makes up for.
static void Hang(const Ref<Object>& slot, const Ref<Object>& weapon) {
    const Ref<Animator> anim = weapon->Get<Animator>();
    if (anim) anim->Play("idle");
    const Ref<Object> picture = weapon->Find("w");
    // The slot's angle and the picture's own add up to 270: a picture held at 45 hangs in a slot
    // turned to 225.
    slot->SetLocalAngle(270 - (picture ? picture->LocalAngle() : 0));
}

static void Move(const Ref<Object>& weapon, const Ref<Object>& slot) {
    weapon->SetParent(slot, false);
    weapon->SetLocalPosition({});
    weapon->SetLocalRotation({});
    Hang(slot, weapon);
}

bool WeaponOfTheRack::Held() const { return bool(GetInParents<RGController>(true)); }
// A lent weapon counts while it has an attachment fitted, or while the item drawn for it has no
// owner.
bool WeaponOfTheRack::IsHis() const { return !lent || Get<RGWeapon>()->weapon_item || (item && !item->owner); }

void ItemForge::WhenCreated() {
    trRight = Find("right");
    trMiddle = Find("middle");
    label_height = 3;
}

// "weapon_008 wi_ember"
static std::string AsKept(const Ref<Object>& weapon) {
    // Placeholders from PutWeapon lack this component. Their name is the whole kept text, so an
    // entry that couldn't be made is written back unchanged.
    const Ref<WeaponOfTheRack> his = weapon->Get<WeaponOfTheRack>();
    if (!his) return weapon->name;
    if (const Ref<WeaponItemBase> fitted = weapon->Get<RGWeapon>()->weapon_item) return fitted->KeptWith(weapon->name);
    return his->item && !his->item->owner ? his->item->KeptWith(weapon->name) : weapon->name;
}
static bool IsWeapon(const std::string& kept) { return kept.starts_with("weapon"); }
// Either may be of a later version. Then neither is touched.
static bool IsKnown(const std::string& kept) {
    return std::ranges::all_of(Split(kept, ' '), [](const std::string& name) { return Content::HasTemplate(name); });
}

Ref<Object> ItemForge::PutWeapon(const Ref<Object>& slot, const std::string& kept) {
    Ref<Object> made;
    // If a step throws, the half-made weapon is destroyed. As with an unknown name, the
    // placeholder below then keeps the entry's slot.
    if (IsKnown(kept)) try {
            const std::vector<std::string> names = Split(kept, ' ');
            made = Clone(ResourcesUtil::Load(names[0]), slot);
            made->name = names[0];
            made->SetLocalPosition({});
            made->SetLocalRotation({});
            const Ref<BoxCollider> box = made->Get<BoxCollider>();
            box->SetOffset({});
            box->SetSize({3.3f, 3.3f});
            const Ref<RGWeapon> weapon = made->Get<RGWeapon>();
            if (names.size() > 1) {  // it was fitted, whatever the table has come to say since
                const Ref<Object> item = Clone(ResourcesUtil::Load(names[1]), made);
                item->name = names[1];
                item->Get<WeaponItemBase>()->SetWeapon(weapon, true);
            }
            weapon->SpriteLayerSetting(12, false);
            made->Add<WeaponOfTheRack>();
            Hang(slot, made);
            return made;
        } catch (const std::exception& error) {
            LogError(kept + " can't lie on the rack: " + error.what());
            if (made) DestroyNow(made);
        }
    else
        LogError("The rack keeps a place for " + kept + ", which can't be loaded");
    made = Object::Make(kept, slot);
    made->SetLocalPosition({});
    return made;
}

Ref<Object> ItemForge::GetEmptyPlace(int startIndex) {
    for (int i = startIndex; i < trRight->ChildCount(); ++i)
        if (!trRight->Child(i)->ChildCount()) return trRight->Child(i);
    return {};
}

// Leaves slot 0 empty. If there is a gap further back, the front weapon alone moves there.
// Otherwise the row shifts: A, B, C in three slots become empty, A, B, and C goes to the front of
// put_away.
void ItemForge::FreeFirstPlace() {
    const Ref<Object> first = trRight->Child(0);
    if (!first->ChildCount()) return;
    if (const Ref<Object> place = GetEmptyPlace(1)) return Move(first->Child(0), place);
    // The others move on, and the oldest hangs in the last place.
    const int last = trRight->ChildCount() - 1;
    const Ref<Object> oldest = trRight->Child(last)->Child(0);
    // The name is read before the weapon is destroyed, and that happens before the moves, since
    // they take Child(0) of a slot for its single weapon.
    put_away.insert(put_away.begin(), AsKept(oldest));
    DestroyNow(oldest);
    // From the back, so that each weapon moves into a slot that has just been emptied.
    for (int i = last; i > 0; --i) Move(trRight->Child(i - 1)->Child(0), trRight->Child(i));
}

void ItemForge::CreateWeapon(const std::string& weaponName) {
    FreeFirstPlace();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    PutWeapon(trRight->Child(0), weaponName);
    KeptAtHome::KeepAll();
    ItemData::Save();  // its price, also if it hangs where one like it did
}

std::string ItemForge::LabelText() {
    if (put_away.empty()) return RGItem::LabelText();
    return RGItem::LabelText() + "\n" + Format(ScriptLocalization::Get("home/put_away"), {std::to_string(put_away.size())});
}
Vec2 ItemForge::LabelPlace() { return trMiddle->Position() + Vec2{.5f, label_height}; }

bool ItemForge::Triggerable(Ref<RGController> controller) { return controller == Focus::OwnHero(); }

void ItemForge::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    OpenWindow<UIForge>("window_forge")->ShowWindow(this);
}

void ItemMechRoom::WhenCreated() { container = Find("container"); }

void ItemMechRoom::CreateMech(const std::string& mechName) {
    if (mechName.empty()) return;
    const Template prefab = ResourcesUtil::Load(mechName);
    if (!prefab) throw std::runtime_error("the mech " + mechName + " can't be loaded");
    const Ref<Object> mech = Clone(prefab, container);
    mech->name = mechName;
    mech->SetLocalPosition({});
}

Ref<ItemMechRoom> ItemMechRoom::GetInstance() {
    const Ref<Object> bay = FindObject("/room/objects/static/research/mech");
    return PartOf<ItemMechRoom>(bay);
}

void ItemMechRoom::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (hero && !hero->mount && !container->ChildCount()) RGItem::TriggerEnter(other);
}

void ItemMechRoom::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    UICanvas::Inst()->Find("ui_chose")->Get<UIChoseHero>()->GetChoiceMech(container);
}

// --- What is kept ---

static bool IsHis(const RGMountController& mech) {  // and none that a skill has called
    return mech.IsMech() && mech.canTakeoff && !mech.inBuild && !mech.dead;
}

// Takes the first of those that wait and can be made; no text if there is none.
static std::string Next(std::vector<std::string>& waiting, bool weapon) {
    // Entries whose templates are unknown are passed over but stay in the list, and so are saved
    // again.
    const auto next = std::ranges::find_if(waiting, [&](const std::string& kept) { return IsWeapon(kept) == weapon && IsKnown(kept); });
    if (next == waiting.end()) return {};
    const std::string kept = *next;
    waiting.erase(next);
    return kept;
}

void KeptAtHome::LayOut() {
    for (const Ref<WeaponOfTheRack>& his : FindAllOfType<WeaponOfTheRack>(true))  // with the old furniture
        if (his->stays && !his->Held()) DestroyNow(his->object());
    const ItemData& own = ItemData::data();
    const Ref<ItemForge> forge = FindOfType<ItemForge>();
    const Ref<Object> rack = forge->trRight;
    // A reference: whatever finds no room below remains in put_away, for the label and for the
    // next WriteDown.
    std::vector<std::string>& waiting = forge->put_away;
    // Goes in before the list's own entries, so the mech that stood in the bay comes before others
    // saved there.
    if (!own.mechInRoom.empty()) waiting.push_back(own.mechInRoom);
    std::vector<std::string> hanging(std::size_t(rack->ChildCount()));
    // A weapon goes to the slot of its index if the rack is long enough; other entries wait. With
    // three slots and the list A, none, C, D, a mech, slots 0 and 2 get A and C. D and the mech
    // wait, and D then fills slot 1.
    for (std::size_t i = 0; i < own.forgeWeapons.size(); ++i)
        if (const std::string kept = own.forgeWeapons[i].value_or(""); i < hanging.size() && IsWeapon(kept))
            hanging[i] = kept;
        else if (!kept.empty())
            waiting.push_back(kept);

    for (std::size_t i = 0; i < hanging.size(); ++i) {
        if (hanging[i].empty()) hanging[i] = Next(waiting, true);
        if (!hanging[i].empty()) ItemForge::PutWeapon(rack->Child(int(i)), hanging[i]);
    }
    // Keeps the front free for what is forged next, but only if there is a gap further back: on a
    // full rack FreeFirstPlace would put a weapon away.
    if (forge->GetEmptyPlace(1)) forge->FreeFirstPlace();
    ItemMechRoom::GetInstance()->CreateMech(Next(waiting, false));
}

// All of it, or without what the hero has with him. What has lain about or been in his hands hangs in front. True if anything is new.
static bool WriteDown(bool all) {
    // Without a forge in the scene the inventory's list stays as it was.
    const Ref<ItemForge> forge = FindOfType<ItemForge>();
    if (!forge) return false;
    std::vector<std::optional<std::string>> kept;
    for (int i = 0; i < forge->trRight->ChildCount(); ++i) {
        const Ref<Object> weapon = forge->trRight->Child(i)->Child(0);
        // Empty slots are written as gaps, which keeps the other weapons at their index.
        kept.push_back(weapon ? std::optional(AsKept(weapon)) : std::nullopt);
    }
    for (const Ref<WeaponOfTheRack>& his : FindAllOfType<WeaponOfTheRack>(true)) {  // a rider's are hidden
        const Ref<Object> weapon = his->object();
        if (weapon->Destroyed() || weapon->IsChildOf(forge->trRight)) continue;
        if (!his->IsHis() || (his->Held() ? !all : !his->stays)) continue;
        // A gap is filled first. Without one the weapon goes to the front and pushes the rest
        // back: H before A, B, C gives four entries, and with three slots C has to wait at the
        // next LayOut.
        if (const auto place = std::ranges::find(kept, std::optional<std::string>()); place != kept.end())
            *place = AsKept(weapon);
        else
            kept.insert(kept.begin(), AsKept(weapon));
    }
    std::vector<std::string> waiting = forge->put_away;
    // Mechs that stand in the hall go before the waiting ones, so that one of them gets the bay's
    // entry below.
    for (const Ref<RGMountController>& mech : FindAllOfType<RGMountController>())
        if (IsHis(*mech) && (all || !mech->driver)) waiting.insert(waiting.begin(), mech->Name());
    const auto parked = std::ranges::find_if_not(waiting, IsWeapon);
    const std::string mech = parked == waiting.end() ? "" : *parked;
    if (!mech.empty()) waiting.erase(parked);
    kept.insert(kept.end(), waiting.begin(), waiting.end());

    ItemData& own = ItemData::data();
    if (own.forgeWeapons == kept && own.mechInRoom == mech) return false;
    own.forgeWeapons = kept;
    own.mechInRoom = mech;
    return true;
}

void KeptAtHome::Keep() { WriteDown(false); }
void KeptAtHome::KeepAll() {
    if (WriteDown(true)) ItemData::Save();
}

void ItemForge::GiveToPlayer(const Ref<Object>& thing, bool stays) {
    if (!thing || !FindOfType<ItemForge>()) return;  // what is won in a run belongs to that
    // The exchange marks the keepsake as counted and tells whether it was so before: giving it
    // twice adds it once.
    if (const Ref<ItemPickable> keepsake = thing->Get<ItemPickable>(); keepsake && !std::exchange(keepsake->counted, true))
        ItemData::data().AddPickable({keepsake->itemType, keepsake->Name(), keepsake->count});
    if (!thing->Get<RGWeapon>()) return;
    // The argument matters only for a weapon that is new to the player; one that has the component
    // keeps its own value.
    if (!thing->Get<WeaponOfTheRack>()) thing->Add<WeaponOfTheRack>()->stays = stays;
    WriteDown(true);
    ItemData::Save();  // with its price
}
void ItemForge::GiveWith(const Ref<WeaponItemBase>& item, const Ref<Object>& weapon) {
    // Asked before GetOrAdd, after which the component would be there in any case. The |= below
    // keeps a weapon lent that already was.
    const bool lent = !weapon->Get<WeaponOfTheRack>();
    const Ref<WeaponOfTheRack> his = weapon->GetOrAdd<WeaponOfTheRack>();
    his->lent |= lent;
    his->item = item;
    GiveToPlayer(weapon);
}
void ItemForge::PassOn(const Ref<Object>& weapon, const Ref<Object>& becomes) {
    // Without the component the old weapon wasn't the player's, so the new one isn't given either.
    if (const Ref<WeaponOfTheRack> his = weapon->Get<WeaponOfTheRack>()) GiveToPlayer(becomes, his->stays);
}

CLASS(WeaponOfTheRack, Behaviour) {}
CLASS(ItemForge, RGItem) {
    FIELDS(audio_clip);
    PATHS("right", "middle");
}
CLASS(ItemMechRoom, RGItem) { PATHS("container"); }
