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

static std::string NameAndItem(const Ref<Object>& weapon) {
    const Ref<RGWeapon> made = weapon->Get<RGWeapon>();
    return weapon->name + (made && made->weapon_item ? " " + made->weapon_item->Name() : "");
}

Ref<Object> ItemForge::PutWeapon(const Ref<Object>& slot, const std::string& kept) {
    const std::vector<std::string> names = Split(kept, ' ');
    Ref<Object> made;
    if (const Template prefab = ResourcesUtil::Load(names[0])) try {
            made = Clone(prefab, slot);
            made->name = names[0];
            made->SetLocalPosition({});
            made->SetLocalRotation({});
            const Ref<BoxCollider> box = made->Get<BoxCollider>();
            box->SetOffset({});
            box->SetSize({3.3f, 3.3f});
            made->Get<RGWeapon>()->SetWeaponItems({names.begin() + 1, names.end()}, false);
            made->Get<RGWeapon>()->SpriteLayerSetting(12, false);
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

void ItemForge::GiveToPlayer(const Ref<Object>& weapon, bool stays) {
    if (!weapon || !weapon->Get<RGWeapon>()) return;
    if (!weapon->Get<WeaponOfTheRack>()) weapon->Add<WeaponOfTheRack>()->stays = stays;
    KeptAtHome::KeepAll();
    ItemData::Save();
}

void ItemForge::CreateWeapon(const std::string& weaponName) {
    if (trRight->Child(0)->ChildCount()) return;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    PutWeapon(trRight->Child(0), weaponName);
    KeptAtHome::KeepAll();
    ItemData::Save();  // with its price
}

static std::vector<std::string> put_away;  // weapons, and mechs

void ItemForge::MakeRoom() {
    if (!trRight->Child(0)->ChildCount()) return;
    Ref<Object> place = GetEmptyPlace(1);
    if (!place) {  // the others move on, and the oldest goes
        const int last = trRight->ChildCount() - 1;
        const Ref<Object> oldest = trRight->Child(last)->Child(0);
        put_away.push_back(NameAndItem(oldest));
        DestroyNow(oldest);
        for (int i = last; i > 1; --i) Move(trRight->Child(i - 1)->Child(0), trRight->Child(i));
        place = trRight->Child(1);
    }
    Move(trRight->Child(0)->Child(0), place);
}

std::string ItemForge::LabelText() {
    return RGItem::LabelText() +
           (put_away.empty() ? "" : "\n" + Format(ScriptLocalization::Get("home/put_away"), {std::to_string(put_away.size())}));
}
Vec2 ItemForge::LabelPlace() { return trMiddle->Position() + Vec2{.5f, label_height}; }

bool ItemForge::Triggerable(Ref<RGController> controller) { return controller == Focus::OwnHero(); }

void ItemForge::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    MakeRoom();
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

// --- What is kept ---

static bool IsWeapon(const std::string& name) { return name.starts_with("weapon"); }
static bool IsHis(const RGMountController& mech) {  // and none that a skill has called
    return mech.IsMech() && mech.canTakeoff && !mech.inBuild && !mech.dead;
}

static std::string Next(bool weapon) {
    const auto next = std::ranges::find(put_away, weapon, IsWeapon);
    if (next == put_away.end()) return {};
    const std::string name = *next;
    put_away.erase(next);
    return name;
}

void KeptAtHome::TakeOut() {
    ItemData& own = ItemData::data();
    const Ref<ItemForge> forge = FindOfType<ItemForge>();
    std::vector<std::string> hanging(std::size_t(forge->trRight->ChildCount()));
    put_away.clear();
    for (std::size_t i = 0; i < own.forgeWeapons.size(); ++i)
        if (const std::string name = own.forgeWeapons[i].value_or(""); i < hanging.size() && IsWeapon(name))
            hanging[i] = name;
        else if (!name.empty())
            put_away.push_back(name);
    for (std::size_t i = 0; i < hanging.size(); ++i) {
        if (hanging[i].empty()) hanging[i] = Next(true);
        if (!hanging[i].empty()) ItemForge::PutWeapon(forge->trRight->Child(int(i)), hanging[i]);
    }
    if (forge->GetEmptyPlace(1)) forge->MakeRoom();
    if (own.mechInRoom.empty()) own.mechInRoom = Next(false);
}

void KeptAtHome::TidyUp() {
    const Ref<ItemForge> forge = FindOfType<ItemForge>();
    const Ref<Object> rack = forge->trRight;
    for (const Ref<WeaponOfTheRack>& weapon : FindAllOfType<WeaponOfTheRack>(true)) {
        if (!weapon || weapon->object()->IsChildOf(rack) || weapon->Held() || !weapon->stays) continue;
        Ref<Object> place = forge->GetEmptyPlace(1);  // the first one is for new weapons, as long as there are others
        if (!place) place = forge->GetEmptyPlace(0);
        if (!place) forge->MakeRoom(), place = rack->Child(0);  // he looks for what he has just had in his hands
        Move(weapon->object(), place);
    }
    const Ref<Object> bay = ItemMechRoom::GetInstance()->container;
    for (const Ref<RGMountController>& mech : FindAllOfType<RGMountController>()) {
        if (!IsHis(*mech) || mech->driver || mech->object()->IsChildOf(bay)) continue;
        if (bay->ChildCount() == 0) {
            mech->object()->SetParent(bay, false);
            mech->object()->SetLocalPosition({});
        } else {
            put_away.push_back(mech->Name());
            DestroyNow(mech->object());
        }
    }
}

static std::vector<std::optional<std::string>> Hanging(const Ref<Object>& rack) {
    std::vector<std::optional<std::string>> weapons;
    for (int i = 0; i < rack->ChildCount(); ++i)
        weapons.push_back(rack->Child(i)->ChildCount() ? std::optional(NameAndItem(rack->Child(i)->Child(0))) : std::nullopt);
    return weapons;
}

void KeptAtHome::Keep() {
    ItemData& own = ItemData::data();
    own.forgeWeapons = Hanging(FindOfType<ItemForge>()->trRight);
    own.forgeWeapons.insert(own.forgeWeapons.end(), put_away.begin(), put_away.end());
}

void KeptAtHome::KeepAll() {
    const Ref<ItemForge> forge = FindOfType<ItemForge>();
    if (!forge) return;
    auto kept = Hanging(forge->trRight);
    for (const Ref<WeaponOfTheRack>& weapon : FindAllOfType<WeaponOfTheRack>(true)) {  // those of a rider are hidden
        if (weapon->object()->IsChildOf(forge->trRight) || !(weapon->stays || weapon->Held())) continue;
        if (const auto place = std::ranges::find(kept, std::optional<std::string>()); place != kept.end())
            *place = NameAndItem(weapon->object());
        else
            kept.insert(kept.begin(), NameAndItem(weapon->object()));
    }
    std::string parked;
    for (const Ref<RGMountController>& mech : FindAllOfType<RGMountController>()) {
        if (!IsHis(*mech)) continue;
        if (parked.empty())
            parked = mech->Name();
        else
            kept.emplace_back(mech->Name());
    }
    kept.insert(kept.end(), put_away.begin(), put_away.end());
    ItemData& own = ItemData::data();
    const std::pair before(own.forgeWeapons, own.mechInRoom);
    own.forgeWeapons = std::move(kept);
    if (!parked.empty()) own.mechInRoom = parked;
    if (before != std::pair(own.forgeWeapons, own.mechInRoom)) ItemData::Save();
}

CLASS(WeaponOfTheRack, Behaviour) {}
CLASS(ItemForge, RGItem) {
    FIELDS(audio_clip);
    PATHS("right", "middle");
}
CLASS(ItemMechRoom, RGItem) { PATHS("container"); }
