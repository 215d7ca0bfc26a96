#include "game/lobby/forge.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/screens/home/hero_choice.h"
#include "game/weapons/weapon.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/open_window.h"

// Weapons hang with their points down. Blades are held at a slant, which their slot makes up for.
static void Hang(const Ref<Object>& slot, const Ref<Object>& weapon) {
    const Ref<Animator> anim = weapon->Get<Animator>();
    if (anim) anim->Play("idle");
    const Ref<Object> picture = weapon->Find("w");
    slot->SetLocalAngle(270 - (picture ? picture->LocalAngle() : 0));
}

static void Move(const Ref<Object>& weapon, const Ref<Object>& slot) {
    weapon->SetParent(slot, false);
    weapon->SetLocalPosition({});
    weapon->SetLocalRotation({});
    Hang(slot, weapon);
}

bool WeaponOfTheRack::Held() const { return bool(GetInParents<RGController>(true)); }

void ItemForge::WhenCreated() {
    trRight = Find("right");
    trMiddle = Find("middle");
    label_height = 3;
}

Ref<Object> ItemForge::PutWeapon(const Ref<Object>& slot, const std::string& weaponName) {
    Ref<Object> made;
    if (const Template prefab = ResourcesUtil::Load(weaponName)) try {
            made = Clone(prefab, slot);
            made->name = weaponName;
            made->SetLocalPosition({});
            made->SetLocalRotation({});
            const Ref<BoxCollider> box = made->Get<BoxCollider>();
            box->SetOffset({});
            box->SetSize({3.3f, 3.3f});
            made->Get<RGWeapon>()->SpriteLayerSetting(12, false);
            made->Add<WeaponOfTheRack>();
            Hang(slot, made);
            return made;
        } catch (const std::exception& error) {
            LogError(weaponName + " can't lie on the rack: " + error.what());
            if (made) DestroyNow(made);
        }
    else
        LogError("The rack keeps a place for " + weaponName + ", which can't be loaded");
    made = Object::Make(weaponName, slot);
    made->SetLocalPosition({});
    return made;
}

Ref<Object> ItemForge::GetEmptyPlace(int startIndex) {
    for (int i = startIndex; i < trRight->ChildCount(); ++i)
        if (!trRight->Child(i)->ChildCount()) return trRight->Child(i);
    return {};
}

using KeptWeapons = std::vector<std::optional<std::string>>;

KeptWeapons& ItemForge::Stored() const {
    KeptWeapons& kept = ItemData::data().forgeWeapons;
    kept.resize(std::size_t(trRight->ChildCount() + put_away));
    return kept;
}

void ItemForge::TakeOut() {
    KeptWeapons& kept = ItemData::data().forgeWeapons;
    const int slots = trRight->ChildCount();
    for (int free = 0; free < slots && slots < std::ssize(kept); ++free)
        if (!kept[std::size_t(free)]) {
            kept[std::size_t(free)] = kept[std::size_t(slots)];
            kept.erase(kept.begin() + slots);
        }
    put_away = std::max(0, int(kept.size()) - slots);
}

void ItemForge::TidyUp() {
    KeptWeapons& kept = Stored();
    for (const Ref<WeaponOfTheRack>& weapon : FindAllOfType<WeaponOfTheRack>(true)) {
        if (weapon->object()->IsChildOf(trRight) || weapon->Held() || !weapon->stays) continue;
        Ref<Object> place = GetEmptyPlace(1);  // the first one is for new weapons, as long as there are others
        if (!place) place = GetEmptyPlace(0);
        if (place) {
            Move(weapon->object(), place);
            continue;
        }
        kept.emplace_back(weapon->Name());
        ++put_away;
        DestroyNow(weapon->object());
    }
}

void ItemForge::KeepAll() {
    const KeptWeapons before = ItemData::data().forgeWeapons;
    KeepWeapons(trRight);
    KeptWeapons& kept = Stored();
    for (const Ref<WeaponOfTheRack>& weapon : FindAllOfType<WeaponOfTheRack>(true)) {  // those of a rider are hidden
        if (weapon->object()->IsChildOf(trRight) || !(weapon->stays || weapon->Held())) continue;
        if (const auto place = std::ranges::find(kept, std::optional<std::string>()); place != kept.end())
            *place = weapon->Name();
        else
            kept.emplace_back(weapon->Name());
    }
    if (kept != before) ItemData::Save();
}

void ItemForge::GiveToPlayer(const Ref<Object>& weapon, bool stays) {
    if (!weapon) return;
    weapon->Add<WeaponOfTheRack>()->stays = stays;
    if (const Ref<ItemForge> forge = FindOfType<ItemForge>()) forge->KeepAll();
    ItemData::Save();
}

bool ItemForge::RearrangeWeapons() {
    const Ref<Object> first = trRight->Child(0);
    if (!first->ChildCount()) return true;
    const Ref<Object> place = GetEmptyPlace(1);
    if (!place) return false;
    Move(first->Child(0), place);
    return true;
}

void ItemForge::CreateWeapon(const std::string& weaponName) {
    if (trRight->Child(0)->ChildCount()) return;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    PutWeapon(trRight->Child(0), weaponName);
    KeepAll();
    ItemData::Save();  // with its price
}

void ItemForge::KeepWeapons(const Ref<Object>& rack) {
    KeptWeapons& kept = ItemData::data().forgeWeapons;
    const std::size_t slots = std::size_t(rack->ChildCount());
    if (kept.size() < slots) kept.resize(slots);  // what a smaller rack has no place for stays
    for (std::size_t i = 0; i < slots; ++i) {
        const Ref<Object> slot = rack->Child(int(i));
        kept[i] = slot->ChildCount() ? std::optional(slot->Child(0)->name) : std::nullopt;
    }
}

Vec2 ItemForge::LabelPlace() { return trMiddle->Position() + Vec2{.5f, label_height}; }

bool ItemForge::Triggerable(Ref<RGController> controller) { return controller == Focus::OwnHero(); }

void ItemForge::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (!RearrangeWeapons()) return ShowTalk(controller->object(), ScriptLocalization::Get("object/forge_full"));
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

static bool IsHis(const RGMountController& mech) {  // and none that a skill has called
    return mech.IsMech() && mech.canTakeoff && !mech.inBuild && !mech.dead;
}

void ItemMechRoom::TakeOut() {
    put_away = others;
    std::string& bay = ItemData::data().mechInRoom;
    if (!bay.empty() || put_away.empty()) return;
    const std::size_t end = put_away.find(' ');
    bay = put_away.substr(0, end);
    put_away.erase(0, end + 1);
    others = put_away;
}

void ItemMechRoom::TidyUp() {
    for (const Ref<RGMountController>& mech : FindAllOfType<RGMountController>()) {
        if (!IsHis(*mech) || mech->driver || mech->object()->IsChildOf(container)) continue;
        if (container->ChildCount() == 0) {
            mech->object()->SetParent(container, false);
            mech->object()->SetLocalPosition({});
        } else {
            put_away += mech->Name() + ' ';
            DestroyNow(mech->object());
        }
    }
    others = put_away;
}

void ItemMechRoom::KeepAll() {
    std::string first, rest = put_away;
    for (const Ref<RGMountController>& mech : FindAllOfType<RGMountController>()) {
        if (!IsHis(*mech)) continue;
        if (first.empty())
            first = mech->Name();
        else
            rest += mech->Name() + ' ';
    }
    others = rest;
    if (std::string& bay = ItemData::data().mechInRoom; !first.empty() && std::exchange(bay, first) != first) ItemData::Save();
}

Ref<ItemMechRoom> ItemMechRoom::GetInstance() {
    const Ref<Object> bay = FindObject("/room/objects/static/research/mech");
    return bay ? bay->Get<ItemMechRoom>() : Ref<ItemMechRoom>();
}

std::string ItemMechRoom::GetMechName() {
    const Ref<ItemMechRoom> bay = GetInstance();
    if (!bay) return {};
    std::array<Hit, 64> near;
    const int found = Physics::CircleCastAll(bay->container->Position(), 7, {}, 0, near, ~0u);
    for (int i = 0; i < found; ++i) {
        const Ref<RGMountController> mount = near[std::size_t(i)].object()->GetInParents<RGMountController>();
        if (!mount || mount->isCreature || mount->inBuild || !mount->canTakeoff) continue;
        Log("Fount Mech:" + mount->Name());
        return mount->Name();
    }
    return {};
}

void ItemMechRoom::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (hero && !hero->mount && !container->ChildCount()) RGItem::TriggerEnter(other);
}

void ItemMechRoom::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    UICanvas::Inst()->Find("ui_chose")->Get<UIChoseHero>()->GetChoiceMech(container);
}

CLASS(WeaponOfTheRack, Behaviour) {}
CLASS(ItemForge, RGItem) {
    FIELDS(audio_clip);
    PATHS("right", "middle");
}
CLASS(ItemMechRoom, RGItem) { PATHS("container"); }
