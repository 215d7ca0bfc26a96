/*
 * The hand holds one weapon in front_weapon and keeps the others as children of the back. Presses
 * go to the front weapon, and press_taken remembers whether a held key has reached it. Picking up,
 * switching and dropping move weapons between hand, back and floor, and all of them must keep
 * front_weapon, the weapon's parent and the local player's button in step. The last part rebuilds
 * what a saved run had carried. Several methods rely on a destroyed weapon being taken off the
 * hand or back first, because it lasts until the frame ends.
 */
#include "game/weapons/hand.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/get_path.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/weapon_catalogue/odd/mount_token.h"
#include "game/weapons/fusion.h"
#include "game/weapons/weapon_item_base.h"

// An empty hand turns with the aim as well.
bool RGBaseHand::NeedLock() { return !front_weapon || front_weapon->need_lock; }
bool RGBaseHand::Point(float angle) {
    const bool turns = NeedLock() || handTarget;
    object()->SetLocalRotation({turns ? angle : 0});
    // A weapon that is elsewhere for the moment, such as a meal at the mouth, isn't moved.
    if (!front_weapon || front_weapon->object()->Parent() != object()) return turns;
    // Beside its holder a gun that points down would shoot past whoever stands there: it is held before him.
    const float beside = turns && !front_weapon->is_melee ? 1.2f * object()->LocalPosition().x : 0;
    // With the hand at x 0.5, beside is 0.6: an aim straight down puts the gun at y -0.6, and any
    // aim upwards leaves it at 0, because the minimum cuts off positive values.
    front_weapon->object()->SetLocalPosition({front_weapon->object()->LocalPosition().x, beside * std::min(0.f, Direction(angle).y)});
    return turns;
}
std::string RGBaseHand::GetWeaponKey() { return front_weapon ? front_weapon->Name() : std::string(); }
std::string RGBaseHand::GetWeaponName() { return front_weapon ? front_weapon->GetItemName() : std::string(); }
int RGBaseHand::GetWeaponLevel() { return front_weapon ? front_weapon->item_level : 0; }

void RGHand::WhenCreated() {
    RGBaseHand::WhenCreated();
    // The back is looked for beside the hand, under their common parent. Without it, back_tf stays
    // empty and the lists of back weapons are empty too.
    if (const Ref<Object> parent = object()->Parent()) back_tf = parent->Find("back");
}

// The front weapon at work.

void RGHand::SetAttack(bool down) {
    // A weapon that a skill has hidden gets the press when it is back.
    if (!front_weapon || (down && !front_weapon->object()->ActiveSelf())) return;
    // Noted before the weapon gets the press, since the attack may end in StopWeapon or a change
    // of weapon, which reset it. That is also why front_weapon is checked again below.
    press_taken = down && front_weapon->TakesHeldKey();
    front_weapon->SetAttack(down, true);
    // Some strike once without energy, and begin when it is back.
    if (front_weapon && !front_weapon->atk_b() && !front_weapon->Affordable()) press_taken = false;
}
// True while a held key has still to be handed over: there is no weapon, it is hidden, or it
// hasn't taken the press. A weapon whose TakesHeldKey is false, such as the placing tool with
// counted uses, doesn't wait for one while it is shown, so holding the key doesn't repeat it.
bool RGHand::AwaitsPress() {
    if (!front_weapon || !front_weapon->object()->ActiveSelf()) return true;
    // Without energy it has stopped by itself.
    if (!front_weapon->atk_b() && !front_weapon->Affordable()) press_taken = false;
    return !press_taken && front_weapon->TakesHeldKey();
}
void RGHand::StartWeapon() {
    if (!front_weapon) return;
    front_weapon->StartUseWeapon();
    front_weapon->CheckAutoAttack();
}
void RGHand::StopWeapon() {
    // A key that is still held can then be given to the weapon anew.
    press_taken = false;
    if (!front_weapon) return;
    front_weapon->StopWeapon();
    // Stopping may have cost the hand its weapon, so it is checked a second time.
    if (!front_weapon || front_weapon->object()->Parent() == object()) return;
    // A meal that is cut short goes back from the mouth into the hand.
    front_weapon->object()->SetParent(object(), false);
    front_weapon->object()->SetLocalPosition({});
    front_weapon->FlushIcon();
}
void RGHand::DeadWeapon() {
    StopWeapon();
    for (const Ref<RGWeapon>& weapon : GetBackWeapons()) weapon->DeadBack();
}
void RGHand::HideWeapon() {
    if (!front_weapon) return;
    // Stopped while it is still active; ShowWeapon goes the other way and wakes it before starting
    // it.
    StopWeapon();
    front_weapon->object()->SetActive(false);
}
void RGHand::ShowWeapon() {
    if (!front_weapon) return;
    front_weapon->object()->SetActive(true);
    StartWeapon();
}
bool RGHand::IsMelee() { return front_weapon && front_weapon->is_melee; }
// Needs a weapon in the hand, unlike the questions around it.
int RGHand::GetWeaponConsume() { return front_weapon->consume; }
void RGHand::LockedWeaponProcess(float angle) {
    if (front_weapon) front_weapon->LockedProcess(angle);
}

// What is carried.

// Other things may hang on a back too: wings, a cloak.
static std::vector<Ref<RGWeapon>> WeaponsOn(const Ref<Object>& back) {
    // Lists the back's direct children in their order, which decides what SwitchWeapon brings
    // forward next. An empty back gives an empty list.
    std::vector<Ref<RGWeapon>> weapons;
    for (int i = 0; back && i < back->ChildCount(); ++i)
        if (const Ref<RGWeapon> weapon = back->Child(i)->Get<RGWeapon>()) weapons.push_back(weapon);
    return weapons;
}

std::vector<Ref<RGWeapon>> RGHand::GetBackWeapons() {
    return back_tf ? back_tf->GetAllInChildren<RGWeapon>(true) : std::vector<Ref<RGWeapon>>();
}

Ref<RGWeapon> RGHand::GetBackWeapon(bool includeInvisible) {
    const std::vector<Ref<RGWeapon>> carried = WeaponsOn(back_tf);
    const auto at = [&](std::size_t i) { return i < carried.size() ? carried[i] : Ref<RGWeapon>(); };
    const Ref<RGWeapon> first = at(0);
    // An invisible weapon is passed over once: the second is returned as it is, or nothing if
    // there is none.
    return !first || includeInvisible || !first->IsInvisibleWeapon() ? first : at(1);
}

std::vector<Ref<RGWeapon>> RGHand::GetAllWeapons() {
    std::vector<Ref<RGWeapon>> all = GetBackWeapons();
    // The front weapon leads the list, so a search by name finds it before one of the same name on
    // the back.
    if (front_weapon) all.insert(all.begin(), front_weapon);
    return all;
}

static Ref<RGWeapon> Named(const std::vector<Ref<RGWeapon>>& weapons, const std::string& name) {
    for (const Ref<RGWeapon>& weapon : weapons)
        if (weapon->Name() == name) return weapon;
    return {};
}
bool RGHand::HasWeapon(const std::string& name) { return bool(Named(GetAllWeapons(), name)); }
bool RGHand::ContainsBackWeapon(const Ref<RGWeapon>& weapon) { return weapon && back_tf && weapon->object()->Parent() == back_tf; }

int RGHand::BackCapacity() {
    const BattleData& run = BattleData::data();
    // The conditions count as 0 or 1: normally there is one place, two with the buff MasterWeapon,
    // none with the factor OneWeapon, and a sandbox run adds three.
    return 1 + run.HasBuff(emBuff::MasterWeapon) - run.CompareFactor(emBattleFactor::OneWeapon) + (run.IsSandbox() ? 3 : 0);
}
bool RGHand::IsBackFull() {
    int carried = 0;
    for (const Ref<RGWeapon>& weapon : GetBackWeapons())
        carried += !weapon->IsInvisibleWeapon() && !weapon->HasTag(emWeaponTag::NotOccupied);
    // With a capacity of 0 the back is full even when nothing hangs there.
    return carried >= BackCapacity();
}

// The first weapon lies on top, the next two one layer below it. There are three places; a fourth
// weapon, which the sandbox has room for, keeps the position it has.
void RGHand::ResetBackWeaponPositions() {
    const struct {
        Vec2 place;
        float angle;
        int layer;
    } places[] = {{{}, -30, back_layer}, {{1, 0}, -150, back_layer - 1}, {{}, -90, back_layer - 1}};
    const std::vector<Ref<RGWeapon>> carried = WeaponsOn(back_tf);
    for (std::size_t i = 0; i < std::min(carried.size(), std::size(places)); ++i)
        carried[i]->SetBackPosition(places[i].place, places[i].angle, places[i].layer);
}

// From hand to back and floor.

static void SayName(RGHand& hand) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas && hand.controller && hand.controller->IsLocalPlayer())
        canvas->ShowTextTalk(hand.object(), hand.GetWeaponName(), 2.5f, 1, hand.GetWeaponLevel());
}
static void ClearButton() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    canvas->ChangeWeaponIcon({}, 0);
    canvas->ChangeWeaponItemIcon({});
    canvas->ShowBtnSpecial(false, false);
}

void RGHand::SetWeaponFront(Ref<RGWeapon> w, bool isPick) {
    front_weapon = w;
    // A key that is still held counts as new for this weapon, so AwaitsPress can ask for it again.
    press_taken = false;
    handTarget = {};
    w->SetWeaponFront(object(), target_layer);
    w->OnSwitchWeapon(true, isPick);
    // While the hero rides a mount with weapons of its own, the button isn't changed for this one.
    if (controller && controller->IsLocalPlayer() && !HasOwnWeapons(controller->mount)) w->FlushIcon();
}

void RGHand::SetWeaponBack(Ref<RGWeapon> weapon) {
    if (!weapon) return ResetBackWeaponPositions();  // one may have come from there all the same
    weapon->SetWeaponBack(back_tf);
    // Comes after the weapon has been hung up, so that it gets a place too.
    ResetBackWeaponPositions();
    weapon->OnSwitchWeapon(false, false);
}

void RGHand::SwitchWeapon() {
    ++switches;
    // The old weapon is kept here because SetWeaponFront overwrites front_weapon.
    const Ref<RGWeapon> next = GetBackWeapon(true), old = front_weapon;
    if (next) {
        // The next one leaves the back before the old one arrives; the other way round, both would
        // be counted when the places are given out.
        SetWeaponFront(next, false);
        SetWeaponBack(old);
        SayName(*this);
        RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::Switch);
    } else if (old && old->IsInvisibleWeapon()) {
        // With nothing to change to, an invisible weapon can still be put away, which leaves the
        // hand empty. A visible one stays.
        SetWeaponBack(old);
        front_weapon = {};
    }
    if (front_weapon) front_weapon->object()->SetActive(true);
}

void RGHand::Turn(int by) {
    const int carried = int(WeaponsOn(back_tf).size()) + bool(front_weapon);
    if (carried < 2) return;
    // Brings any number into the range from 0 to one less than what is carried: with three
    // weapons, -1 becomes 2 steps forward, and 3 becomes none.
    for (int left = (by % carried + carried) % carried; left > 0; --left) {
        const Ref<RGWeapon> next = GetBackWeapon(true), old = front_weapon;
        SetWeaponFront(next, true);
        // From an empty hand, the first step just takes a weapon and has nothing to put back.
        if (!old) continue;
        // A skill may have hidden what is in the hand.
        next->object()->SetActive(old->object()->ActiveSelf());
        // Being hidden belongs to the place in the hand: the new weapon takes it over, and the old
        // one is seen on the back.
        old->object()->SetActive(true);
        SetWeaponBack(old);
    }
}

Ref<RGWeapon> RGHand::Held() const { return front_weapon && !front_weapon->IsInvisibleWeapon() ? front_weapon : Ref<RGWeapon>(); }
// Gives nothing if the hand is empty or holds an invisible weapon, which can't be dropped this
// way.
Ref<RGWeapon> RGHand::DropWeapon() { return Held() ? DropWeapon(front_weapon) : Ref<RGWeapon>(); }
Ref<RGWeapon> RGHand::DropWeapon(Ref<RGWeapon> weapon) {
    weapon->DropWeapon(back_layer);
    weapon->object()->SetActive(true);
    // A weapon from the back leaves hand and button as they are.
    if (weapon != front_weapon) return weapon;
    front_weapon = {};
    if (controller && controller->IsLocalPlayer() && !HasOwnWeapons(controller->mount)) ClearButton();
    return weapon;
}

void RGHand::SetNewWeaponActive(Ref<Object> weapon) {
    if (controller && controller->mount) return controller->mount->SetNewWeaponActive(weapon, front_weapon);
    // While the front weapon is hidden, what replaces it is hidden too.
    weapon->SetActive(!front_weapon || front_weapon->object()->ActiveSelf());
}

// Hangs a weapon on the back without asking whether there is room.
void RGHand::PushWeapon(Ref<RGWeapon> weapon) {
    weapon->object()->SetActive(!front_weapon || front_weapon->object()->ActiveSelf());
    SetWeaponBack(weapon);
    weapon->SetController(controller);
}

void RGHand::PickUpItem(Ref<Object> picked, bool fusion) {
    const Ref<RGWeapon> weapon = picked->Get<RGWeapon>();
    // After a fusion the picked weapon may be used up, and the result has come into the hand
    // through a call of this same method, with fusion off.
    if (fusion && TryFusion(weapon)) return;
    // Turns past invisible weapons, so that a visible one is in front to be put away or dropped.
    // The count of back weapons limits the turns, in case all are invisible.
    for (std::size_t i = WeaponsOn(back_tf).size(); i > 0 && front_weapon && !Held(); --i) SwitchWeapon();
    SetNewWeaponActive(picked);
    if (IsBackFull() && !weapon->HasTag(emWeaponTag::NotOccupied)) {
        // A weapon that takes a place has to go.
        for (std::size_t i = WeaponsOn(back_tf).size(); i > 0 && (!Held() || front_weapon->HasTag(emWeaponTag::NotOccupied)); --i)
            SwitchWeapon();
        // Asked again, because turning may have made room. Suppose there is one place, a light
        // weapon is in the hand and a heavy one on the back: after the switch the light one hangs
        // there and doesn't count, so the heavy one can join it and nothing is dropped.
        if (Held() && IsBackFull()) {
            if (front_weapon->weapon_item) front_weapon->weapon_item->Drop({});
            DropWeapon(front_weapon);
        } else
            SetWeaponBack(front_weapon);
    } else
        SetWeaponBack(front_weapon);
    // Set before the weapon comes to the front, where it is told of the change.
    weapon->SetController(controller);
    SetWeaponFront(weapon, true);
    RGGetPath::GetNetId(picked);  // a new one has its number from here: when it starts, it may hang on a back, or lie on the floor
    SayName(*this);
    if (controller && controller->IsLocalPlayer()) BattleData::data().has_weapon = true;
}

bool RGHand::TryFusion(Ref<RGWeapon> weapon) {
    if (RGGameProcess::Inst()->this_index == 0) return false;
    std::vector<Ref<RGWeapon>> weapons = GetAllWeapons();
    // The new weapon leads the list, so the recipes that lie on it are tried first.
    weapons.insert(weapons.begin(), weapon);
    // The question itself does the work: Fusion returns false without touching anything it can't
    // complete, and the first recipe that succeeds ends the search.
    return bool(FindFusion(weapons, [&](WeaponFusion& recipe) { return recipe.Fusion(weapons, Ref<RGHand>(this)); }));
}

void RGHand::RemoveMountWeapon(Ref<RGWeapon> linked) {
    for (const Ref<RGWeapon>& weapon : GetAllWeapons()) {
        const Ref<GunMount> token = weapon->Get<GunMount>();
        if (!token || token->linkWeapon != linked) continue;
        // Noted before DropWeapon, which clears front_weapon.
        const bool in_front = weapon == front_weapon;
        Destroy(DropWeapon(weapon)->object());
        if (!in_front) return ResetBackWeaponPositions();
        front_weapon = {};
        // A token from the hand is replaced by the next weapon from the back; one from the back
        // just leaves its place to the others.
        return SwitchWeapon();
    }
}

bool RGHand::RemoveWeapon(const std::string& name) {
    const Ref<RGWeapon> weapon = Named(GetAllWeapons(), name);
    return weapon && RemoveWeapon(weapon);
}
bool RGHand::RemoveWeapon(Ref<RGWeapon> weapon) {
    // A weapon that belongs to somebody else isn't removed.
    if (!weapon || weapon->controller != controller) return false;
    if (weapon == front_weapon) {
        // The hand stays empty here; nothing from the back moves up.
        front_weapon = {};
        if (controller && controller->IsLocalPlayer()) RemoveWeaponFlush();
    }
    // It may be in the middle of its own attack, as food is, and lasts until the frame ends; but it is carried no more.
    if (weapon->hasAddSpeed) weapon->RGWeapon::AttackStop();
    // Off its parent, it is no longer found among the carried weapons.
    weapon->object()->SetParent({});
    Destroy(weapon->object());
    return true;
}
void RGHand::RemoveWeaponFlush() {
    if (controller->mount) return controller->mount->UIFlushNullWeapon();
    ClearButton();
}

// What a run had carried when it was saved.

void RGHand::SetUpWeapon(Ref<Object> weapon) {
    const Ref<RGWeapon> w = weapon->Get<RGWeapon>();
    w->SetController(controller);
    SetWeaponFront(w, true);
}

// A name that the table doesn't know may come along. A ranged weapon stays behind when the run
// allows melee only.
bool RGHand::MustStay(const std::string& weapon) {
    const WeaponInfoRow* row = WeaponInfo::info().Find(weapon);
    return row && !row->isMelle && BattleData::data().CompareFactor(emBattleFactor::MelleOnly);
}

Ref<RGWeapon> RGHand::Remake(const BattleData::WeaponInBattle& saved, bool front) {
    std::string name = saved.weaponName;
    const BattleData& run = BattleData::data();
    const WeaponInfoRow* row = WeaponInfo::info().Find(name);
    if (row) {
        // In the hand a shovel takes its place; on the back there is no substitute.
        if (MustStay(name)) name = front ? "weapon_shovel" : "";
        if (run.CompareFactor(emBattleFactor::ReforgeWeapon) && RGGameProcess::Inst()->this_index != 16)
            if (const Ref<MapManager> map = MapManager::Instance()) {
                // The name may have been changed just above, so its row is looked up again. The
                // new weapon is drawn by that row's type and level from the map's random numbers.
                row = WeaponInfo::info().Find(name);
                name = WeaponInfo::GetWeaponWithType(row ? row->type : emWeaponType::Strange, row ? row->level : 0, map->rg_random);
                if (RGController::IsLocalPlayer(controller)) RGGameProcess::Inst()->StatisticObtainObject(name);
            }
    }
    const Template found = name.empty() ? Template() : ResourcesUtil::Load(name);
    // Nothing to load gives no weapon, and SetUpWeapon goes on without it.
    if (!found) return {};
    const Ref<Object> copy = Clone(found);
    copy->name = name;
    const Ref<RGWeapon> weapon = copy->Get<RGWeapon>();
    weapon->SetController(controller);
    weapon->additionLevel = saved.additionLevel;
    // The weapon isn't in the hand or on the back yet, so it doesn't find itself. Spent uses are
    // stored once for each name, and the first of that name takes them over; a second begins with
    // its full count.
    if (!HasWeapon(name)) weapon->GoOnWithUses();
    weapon->AdjustColliderAnchor();
    weapon->SetWeaponItems(saved.weaponItems, true);
    return weapon;
}

void RGHand::SetUpWeapon(const std::vector<BattleData::WeaponInBattle>& saved) {
    std::vector<BattleData::WeaponInBattle> weapons = saved;
    // A ticket has gone back to the player's things; the weapon from the back takes its place.
    std::erase_if(weapons, [](const auto& weapon) { return weapon.weaponName.starts_with("weapon_token"); });
    // While a sandbox is edited, the box replaces everything that was saved.
    if (BattleData::data().IsSandboxEditing()) weapons = {{"weapon_box", {}, 0}};
    Guarded(this, "SetUpWeapon", [&] {
        // The first entry is the weapon in the hand, and an empty name there stands for an empty
        // hand. The rest belong on the back.
        const Ref<RGWeapon> front = weapons.empty() || weapons[0].weaponName.empty() ? Ref<RGWeapon>() : Remake(weapons[0], true);
        if (front)
            SetWeaponFront(front, true);
        else if (controller && controller->IsLocalPlayer())
            ClearButton();
        // A light one takes no place on the back, and in the hand it leaves room for one more there.
        int places = BackCapacity() + (front && front->HasTag(emWeaponTag::NotOccupied));
        for (std::size_t i = 1; i < weapons.size(); ++i) {
            const Ref<RGWeapon> weapon = Remake(weapons[i], false);
            if (!weapon) continue;
            // A light weapon doesn't reach the countdown. With one place, the first heavy weapon
            // brings it to 0 and is hung up; the second brings it to -1 and lies at the hero's
            // feet without a holder.
            if (!weapon->HasTag(emWeaponTag::NotOccupied) && --places < 0) {
                weapon->SetController({});
                weapon->SetPosition(controller->Position());
            } else
                SetWeaponBack(weapon);
        }
    });
    // What a mech hides before it starts would have its number from here for its own player, and for others from where it is dropped.
    for (const Ref<RGWeapon>& weapon : GetAllWeapons()) RGGetPath::GetNetId(weapon->object());
}

void RGHand::AtkCut(int facing, int atk, int critical) {
    // No cut while the game's time stands still.
    if (Time::Scale() == 0) return;
    const Template strike = PrefabManager::GetPrefab(PrefabName::sword_0);
    // For a hero facing left the angle is negated here, and the sword's picture is flipped below
    // by a scale of -1.
    const float angle = facing > 0 ? controller->fixed_angle : -controller->fixed_angle;
    BulletInfo cut;
    cut.SetUp(strike, controller->object(), 0, Position(), angle, controller->camp());
    const Ref<Object> sword =
        BulletFactory::TakeBullet(cut.SetBulletSize(1.5f), DamageInfo().SetUp(strike, atk, critical, 2, controller->camp()));
    if (sword) sword->SetLocalScale({float(facing), 1});
    RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::Sword);
}

CLASS(RGBaseHand, Behaviour) {}
CLASS(RGHand, RGBaseHand) {}
