/*
 * Carries a weapon between floor, hand and back, and keeps its numbers and what is told about it.
 * Being held means having a controller: SetController stores it, fires onPickup and switches the
 * collider, while other methods set parent, pose and sorting order. Changes to bullets are written
 * into the records themselves, but attack speed is a product of separate factors that
 * ResetWeaponSpeed hands to the animator. StopWeapon has to run before the weapon leaves the hand,
 * because it still needs the holder and the aim.
 */
#include "game/weapons/weapon.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/effects/strikes/sword.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/weapons/hand.h"
#include "game/weapons/life_counter.h"
#include "game/weapons/weapon_item_kinds.h"
#include "game/weapons/weapon_items.h"
#include "game/weapons/weapon_modifier.h"

// Life.

void RGWeapon::WhenCreated() {
    anim = Get<Animator>();
    gun_point = Find("w/gun_point");
    PlaceMuzzle();
    if (const Ref<WeaponItemConfig> own = Get<WeaponItemConfig>()) {
        // Exists only for a weapon with a config of its own, so no list at all can be told from a
        // list with nothing in it.
        supported_items.emplace();
        for (const Template& item : own->supportItems)
            if (item) supported_items->insert(item->name);
        itemDecidedByWeaponConfig = own->itemDecidedByWeaponConfig;
    }
    // A kind set in the data wins; default_type() is asked only while the field still says
    // Default.
    if (weapon_type == emWeaponType::Default) weapon_type = default_type();
}

void RGWeapon::WhenStarted() {
    RGGetPath::RegisterTransform(object());
    rg_random.SetRandomSeed(RGGameInfo::Inst()->sample_random_seed);

    BattleData& run = BattleData::data();
    const bool fast = run.CompareFactor(emBattleFactor::FastShooter), slow = run.CompareFactor(emBattleFactor::SlowShooter);
    // With both factors on, the two rates cancel out. This assigns and does not multiply, so it
    // must come before QuickenByTalent, which multiplies its own share in.
    _speedFactor = (fast ? FactorSpeedRate() : 1) * (slow ? 1 / FactorSpeedRate() : 1);
    QuickenByTalent();
    // Damage pays for the speed: the fast factor halves it and the slow one doubles it.
    // ChangeDamage rounds up, so 5 becomes 3 when halved.
    ChangeAtk((fast ? .5f : 1) * (slow ? 2 : 1), emChangeValueType::Multiply);
    ChangeCritical(run.CompareFactor(emBattleFactor::DoubleCritic) ? 2 : 1, emChangeValueType::Multiply);

    energyWarn = PlayerSaveData::GetInt("energy_warn") < 3;
    run.OnBuffChanged.Add(this, &RGWeapon::ResetBuffEffect);
}

// Undoes the subscription made in WhenStarted, so that a change of buffs does not call a weapon
// that is gone.
void RGWeapon::WhenDestroyed() { BattleData::data().OnBuffChanged.Remove(this, &RGWeapon::ResetBuffEffect); }

void RGWeapon::QuickenByTalent() {
    const float quick = BattleData::data().HasBuff(emBuff::MasterSpeedAtk) ? RGGameConst::BUFF_ATK_SPEED : 1;
    SetWeaponSpeed(quick / std::exchange(quickened, quick), 0);
}
void RGWeapon::ResetBuffEffect() {
    QuickenByTalent();
    for (const Ref<WeaponModifier>& modifier : object()->GetAll<WeaponModifier>()) modifier->BuffModify();
}

// Its bullets.

template <class Change> void RGWeapon::ChangeBullets(emDamageType filter, Change change) {
    // The filter None takes every record; with another filter one shared flag is enough.
    for (BulletInfoInspector& record : bulletsInfo)
        if (filter == emDamageType::None || Share(record.GetDamageInfo().damageType, filter)) change(record);
}

static void Change(float& field, float value, emChangeValueType type) {
    field = type == emChangeValueType::Set ? value : type == emChangeValueType::Add ? field + value : field * value;
}
// A bullet that hurts goes on hurting, however weak it becomes.
static void ChangeDamage(int& damage, float value, emChangeValueType type) {
    // Set and Add cut the value to a whole number and may take damage to 0 or below. Multiply
    // rounds up with a floor of 1, so 3 times 0.1 gives 1, while damage of 0 stays 0 and a
    // harmless bullet does not begin to hurt.
    if (type == emChangeValueType::Set)
        damage = int(value);
    else if (type == emChangeValueType::Add)
        damage += int(value);
    else if (damage > 0)
        damage = std::max(1, int(std::ceil(float(damage) * value)));
}

void RGWeapon::ChangeBulletSpeed(float value, emChangeValueType type, emDamageType filter) {
    ChangeBullets(filter, [=](BulletInfoInspector& record) { Change(record.speed, value, type); });
}
void RGWeapon::ChangeAtk(float value, emChangeValueType type, emDamageType filter) {
    ChangeBullets(filter, [=](BulletInfoInspector& record) { ChangeDamage(record.damage, value, type); });
}
// For one record only, and the filter still counts: if the record's type does not share a flag
// with it, nothing changes.
void RGWeapon::ChangeAtk(float value, int bulletIndex, emChangeValueType type, emDamageType filter) {
    BulletInfoInspector& record = bulletsInfo.at(bulletIndex);
    if (filter == emDamageType::None || Share(record.GetDamageInfo().damageType, filter)) ChangeDamage(record.damage, value, type);
}
void RGWeapon::ChangeCritical(float value, emChangeValueType type, emDamageType filter) {
    ChangeBullets(filter, [=](BulletInfoInspector& record) {
        // Unlike damage, a multiplied critical is cut off and has no floor: 5 times 1.5 gives 7,
        // and 1 times 0.5 gives 0.
        if (type == emChangeValueType::Set)
            record.critic = int(value);
        else if (type == emChangeValueType::Add)
            record.critic += int(value);
        else
            record.critic = int(float(record.critic) * value);
    });
}
void RGWeapon::ChangeThrough(int value, emDamageType filter) {
    ChangeBullets(filter, [=](BulletInfoInspector& record) { record.throughCount += value; });
}
void RGWeapon::ChangeBulletSize(float value, emChangeValueType type, emDamageType filter) {
    ChangeBullets(filter, [=](BulletInfoInspector& record) { Change(record.size, value, type); });
}
void RGWeapon::ChangeBulletSize(float value, int bulletIndex, emChangeValueType type, emDamageType filter) {
    BulletInfoInspector& record = bulletsInfo.at(bulletIndex);
    if (filter == emDamageType::None || Share(record.GetDamageInfo().damageType, filter)) Change(record.size, value, type);
}

// The type is read from the template once and remembered under its identity, also as None when it
// has no DamageCarrier. A type changed on the template later is therefore not noticed here.
bool RGWeapon::HasDamageType(Template bullet, emDamageType flags) {
    if (!bullet) return false;
    const auto [known, first] = bullet2DmgType.try_emplace(bullet.Identity(), emDamageType::None);
    if (first)
        if (const Ref<DamageCarrier> carrier = bullet->Get<DamageCarrier>()) known->second = carrier->damageType;
    return Share(known->second, flags);
}

Template RGWeapon::GetBulletHitObject() {
    const Template proto = bulletsInfo.empty() ? Template() : bullet();
    if (!proto) return {};
    // A bullet trigger goes before a sword trigger, so the latter is looked for only when there is
    // none of the former.
    if (const Ref<RGBulletTrigger> trigger = proto->GetInChildren<RGBulletTrigger>(true)) return trigger->hit_object;
    const Ref<RGSwordTrigger> strike = proto->GetInChildren<RGSwordTrigger>(true);
    return strike ? strike->hit_object : Template();
}

// Speed.

float RGWeapon::FactorSpeedRate() { return RGGameConst::CHALLENGE_WEAPON_SPEED_RATE; }

// Multiplies the animator's speed together from its parts each time instead of scaling what is
// there: 1 * 1.2 * 2 * 1.5 gives 3.6. Whoever changes one of the parts has to call this, or the
// animator keeps the old speed. Without a hero the holder's share is 1.
void RGWeapon::ResetWeaponSpeed() {
    float holders = 1;
    if (const Ref<RGController> hero = Hero(); hero && hero->role_attribute) holders = hero->role_attribute->atk_speed;
    if (anim) anim->speed = weapon_speed * holders * _speedFactor * _buffAtkSpeedFactor;
    OnWeaponSpeedChanged();
}

// Multiplies its factor in and later divides the same one out, so boosts that overlap stack: 2 and
// 1.5 make 3, and 1.5 is left when the first ends. The factor must not be 0, since it could not be
// divided out again.
Routine RGWeapon::FasterFor(float factor, float duration) {
    _speedFactor *= factor;
    ResetWeaponSpeed();
    co_await Seconds{duration};
    _speedFactor /= factor;
    ResetWeaponSpeed();
}
// Meant so: a boost replaces the one before, and whichever ends first ends both.
Routine RGWeapon::BuffedFor(float factor, float duration) {
    _buffAtkSpeedFactor = factor;
    ResetWeaponSpeed();
    co_await Seconds{duration};
    _buffAtkSpeedFactor = 1;
    ResetWeaponSpeed();
}

// A duration of 0 or less makes a change that stays until a caller multiplies by the inverse. A
// timed one runs as a routine of the holder, so without a holder it does nothing.
void RGWeapon::SetWeaponSpeed(float factor, float duration) {
    if (duration > 0) {
        if (controller) controller->StartRoutine(FasterFor(factor, duration));
    } else {
        _speedFactor *= factor;
        ResetWeaponSpeed();
    }
}
// A lasting change goes into _speedFactor like any other; a timed one goes into
// _buffAtkSpeedFactor, where it replaces and does not stack.
void RGWeapon::BuffSetWeaponSpeed(float factor, float duration) {
    if (duration <= 0)
        SetWeaponSpeed(factor, duration);
    else if (controller)
        controller->StartRoutine(BuffedFor(factor, duration));
}

// Where it is.

Ref<SpriteRenderer> RGWeapon::PictureRenderer() const {
    // Only the first child is looked at, so the picture has to stay first among the weapon's
    // children.
    const Ref<Object> first = object()->Child(0);
    return PartOf<SpriteRenderer>(first);
}
Sprite RGWeapon::Picture() const {
    const Ref<SpriteRenderer> renderer = PictureRenderer();
    return renderer ? renderer->sprite : Sprite();
}
void RGWeapon::ChangeSprite(Sprite sprite) {
    if (const Ref<SpriteRenderer> renderer = PictureRenderer()) renderer->sprite = sprite;
}

// From the middle of the picture to the grip, in units.
static Vec2 GripFromMiddle(const Sprite& sprite) { return sprite ? sprite->pivot / pixels_per_unit - sprite.Size() / 2 : Vec2(); }

// Also called with no holder when the weapon is dropped: onPickup fires then too, and last_camp
// keeps the camp of whoever held it last. Listeners of onPickup already find the new controller,
// but the collider is switched after them.
void RGWeapon::SetController(Ref<RGBaseController> holder) {
    controller = holder;
    if (holder) last_camp = holder->camp();
    onPickup();
    if (holder)
        HideBoxCollider();
    else
        ShowBoxCollider();
    // What a friend has held is still to be found.
    if (holder && (!Hero() || Hero()->IsLocalPlayer())) has_picked = true;
}

static void PlayEffect(const Ref<Object>& weapon, bool on) {
    const Ref<Particles> effect = weapon->GetInChildren<Particles>(true);
    if (!effect) return;
    if (on)
        effect->Play();
    else
        effect->Stop();
}

void RGWeapon::StartUseWeapon() {
    if (has_effect) PlayEffect(object(), true);
}

void RGWeapon::StopWeapon() {
    if (atk_b()) AttackStop();
    // hasAddSpeed tells whether atk_move_speed is in the holder's rate now, so it is taken off
    // once, however often the weapon is stopped. This needs the controller, which must not be
    // cleared before.
    if (hasAddSpeed && controller) controller->attribute()->speed_rate -= atk_move_speed;
    hasAddSpeed = false;
    if (anim) anim->SetTrigger("stop");
    attackPressed = false;
    if (has_effect) PlayEffect(object(), false);
}

// Empty for no item and for one that is not a WISwitchWeapon, so the callers simply do nothing
// then.
static Ref<WISwitchWeapon> FiresByItself(const Ref<WeaponItemBase>& item) {
    return item ? Ref<WISwitchWeapon>(dynamic_cast<WISwitchWeapon*>(&*item)) : Ref<WISwitchWeapon>();
}
void RGWeapon::OnSwitchWeapon(bool toFront, bool isPick) {
    if (const Ref<WISwitchWeapon> item = FiresByItself(weapon_item)) item->OnSwithWeapon(toFront, isPick);
}
void RGWeapon::OnRestoreEnergyWhenLow() {
    if (const Ref<WISwitchWeapon> item = FiresByItself(weapon_item)) item->OnRestoreEnergy();
}

// Clears what may be left half done: a parent that is switched off, a lit muzzle flash, an attack
// still held. The speed is worked out anew before the effect starts, and the item is told last.
void RGWeapon::OnReborn() {
    if (const Ref<Object> parent = object()->Parent(); parent && !parent->ActiveSelf()) parent->SetActive(true);
    if (gun_point)
        if (const Ref<SpriteRenderer> flash = gun_point->Get<SpriteRenderer>()) flash->SetEnabled(false);
    SetAtkB(false);
    if (anim) anim->SetTrigger("stop");
    ResetWeaponSpeed();
    StartUseWeapon();
    if (weapon_item) weapon_item->OnReborn();
}

// Takes over only the addition level and the items; bullet records and speed factors stay this
// weapon's own. proto must not be null.
void RGWeapon::CopyFrom(Ref<RGWeapon> proto) {
    additionLevel = proto->additionLevel;
    SetWeaponItems(proto->GetWeaponItems(), false);
}

void RGWeapon::DropWeapon(int target_layer) {
    // While the controller is still set, so that the holder gets back the move speed that the
    // attack added.
    StopWeapon();
    // An attack that was just triggered would find no holder.
    if (anim) anim->ResetTrigger("atk_t");
    SpriteLayerSetting(target_layer, false);
    object()->SetParent(Hits::TempObjects());
    // In world terms and after the change of parent, so the weapon lies level whatever the angle
    // of the hand was.
    object()->SetWorldRotation({});
    SetController({});
    can_use = true;
    // After SetController, whose onPickup would stop a fresh counter at once. The offset puts the
    // bar under the middle of the picture: at 16 pixels per unit, a sprite 2 units wide with its
    // pivot at 8 pixels has its grip at 0.5 - 1 = -0.5 from the middle, so the bar moves 0.5 along
    // x.
    if (BattleData::data().remainsDestroy() && Picture()) LifeCounter::SetLifeTime(object(), {-GripFromMiddle(Picture()).x, -.5f}, 15);
}

void RGWeapon::BeFed() {
    // First, so that the item is off the weapon before the weapon is removed.
    if (weapon_item) weapon_item->Drop({});
    const Ref<RGController> hero = Hero();
    // One that is not in front is left wholly to the hand. The front one is dropped by the hero
    // first, so that it is out of his hand before it is destroyed.
    if (hero && hero->hand->front_weapon != this) return void(hero->hand->RemoveWeapon(this));
    if (hero) hero->DropWeapon();
    Destroy(object());
}

void RGWeapon::SetWeaponBack(Ref<Object> parent) {
    StopWeapon();  // still in the hand: what is drawn or charged flies where that aims
    object()->SetParent(parent, false);
}

void RGWeapon::SetBackPosition(Vec2 localPosition, float angle, int target_layer) {
    object()->SetLocalRotation(angle);
    object()->SetLocalPosition(localPosition);
    SpriteLayerSetting(target_layer, false);
}

void RGWeapon::SetWeaponFront(Ref<Object> parent, int target_layer) {
    object()->SetParent(parent, false);
    // SetBackPosition may have left a shift and a turn from the back, and both would show in the
    // hand.
    object()->SetLocalPosition({});
    object()->SetLocalScale(1);
    object()->SetLocalRotation({});
    HideBoxCollider();
    SpriteLayerSetting(target_layer, false);
    StartUseWeapon();
}

void RGWeapon::SpriteLayerSetting(int target_layer, bool) {
    // Here -1 means that the sorting order stays as it is; the overload with a layer name makes no
    // such exception.
    if (target_layer == -1) return;
    for (const Ref<SpriteRenderer>& sprite : object()->GetAllInChildren<SpriteRenderer>(true)) sprite->order = target_layer;
}
void RGWeapon::SpriteLayerSetting(int target_layer, std::string layer_name) {
    for (const Ref<SpriteRenderer>& sprite : object()->GetAllInChildren<SpriteRenderer>(true)) {
        sprite->order = target_layer;
        sprite->sorting_layer = layer_name;
    }
}

void RGWeapon::HideWeapon() {
    StopWeapon();
    object()->SetActive(false);
}
void RGWeapon::ShowWeapon(bool isFront) {
    object()->SetActive(true);
    if (isFront) StartUseWeapon();
}
void RGWeapon::HideBoxCollider() {
    if (const Ref<BoxCollider> box = Get<BoxCollider>()) box->SetEnabled(false);
}
void RGWeapon::ShowBoxCollider() {
    if (const Ref<BoxCollider> box = Get<BoxCollider>()) box->SetEnabled(true);
}

// Shifts the weapon along x so that the middle of its picture comes to where the grip was, then
// moves the collider to match. Both shifts are added to what is there, so a second call would move
// them again.
void RGWeapon::AdjustAnchor() {
    if (!Picture()) return;
    const Ref<Object> parent = object()->Parent();
    const float stretched = parent ? parent->LocalScale().x : 1;
    object()->SetLocalPosition(object()->LocalPosition() + Vec2{GripFromMiddle(Picture()).x * stretched, 0});
    AdjustColliderAnchor();
}
void RGWeapon::AdjustColliderAnchor() {
    if (const Ref<BoxCollider> box = Get<BoxCollider>()) box->SetOffset(box->offset - GripFromMiddle(Picture()));
}

// Who holds it.

Ref<RGController> RGWeapon::Hero() const { return controller ? dynamic_cast<RGController*>(&*controller) : nullptr; }
bool RGWeapon::InHeroHand() { return bool(Hero()); }
Ref<Object> RGWeapon::GetControllerTarget() { return controller ? controller->target_obj : Ref<Object>(); }
float RGWeapon::fixedAngle() {
    if (!controller) return 0;
    // Mirrored for a holder who faces the other way: 30 becomes 150.
    return controller->facing() < 0 ? 180 - controller->fixed_angle : controller->fixed_angle;
}

bool RGWeapon::HasTag(emWeaponTag tag) const { return std::find(weapon_tags.begin(), weapon_tags.end(), tag) != weapon_tags.end(); }

// Searched for once, and a search without result is remembered too, so a part added after the
// first call is not found. The weapon itself goes before a part beside it. What is kept is the
// component, which is cast to the interface again on each call.
IWeaponSpecial* RGWeapon::weaponSpecial() {
    if (!hasSpecialInit) {
        hasSpecialInit = true;
        if (dynamic_cast<IWeaponSpecial*>(this))
            _weaponSpecial = this;
        else if (const Ref<IWeaponSpecial> part = Get<IWeaponSpecial>())
            _weaponSpecial = dynamic_cast<Component*>(&*part);
    }
    return _weaponSpecial ? dynamic_cast<IWeaponSpecial*>(&*_weaponSpecial) : nullptr;
}
bool RGWeapon::isSpecialWeapon() {
    IWeaponSpecial* special = weaponSpecial();
    return special && special->isSpecial();
}

void RGWeapon::FlushIcon() {
    const Ref<RGController> hero = Hero();
    if (!hero || !hero->IsLocalPlayer() || !hero->hand || hero->hand->front_weapon != this) return;
    // Any mount takes over here, while Button() gives way only to a mount with weapons of its own.
    if (hero->mount) return hero->mount->FlushWeaponIcon(this);
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    canvas->ShowBtnSpecial(isSpecialWeapon(), false);
    ShowCostOnButton();
}

// Empty unless the button belongs to this weapon now, so ShowCostOnButton does nothing for a
// weapon on the back, on the floor or with another player.
Ref<UICanvas> RGWeapon::Button() const {
    const Ref<RGController> hero = Hero();
    const bool shown = hero && hero->IsLocalPlayer() && hero->hand && hero->hand->front_weapon == this && !HasOwnWeapons(hero->mount);
    return shown ? UICanvas::GetInstance() : Ref<UICanvas>();
}

void RGWeapon::ShowCostOnButton() {
    const Ref<UICanvas> canvas = Button();
    if (!canvas) return;
    canvas->ChangeWeaponIcon(Picture(), consume);
    canvas->ChangeWeaponItemIcon(weapon_item);
}

// What is told about it.

std::string RGWeapon::GetItemNameWithColor() { return ScriptLocalization::Get((IsInvisibleWeapon() ? "" : "weapon/") + Name()); }

// With addition level 2 and an item, the name is followed by +2 and a star coloured by the item's
// level.
std::string RGWeapon::NameWithLevel(bool level) {
    std::string text = GetItemNameWithColor();
    if (level) text += "+" + std::to_string(additionLevel);
    if (weapon_item) text += RGItem::GetStringWithColor("★", weapon_item->GetItemLevel());
    return text;
}
// Here the level shows only in defence mode and from 1 up; the variant below shows it in any mode,
// even as +0.
std::string RGWeapon::GetItemName() { return NameWithLevel(additionLevel > 0 && BattleData::data().IsDefenceMode()); }
std::string RGWeapon::GetItemNameWithAdditionLevel() { return NameWithLevel(true); }

std::string RGWeapon::GetDescAttack() { return std::to_string(atk()); }
std::string RGWeapon::GetDescConsume() { return std::to_string(consume); }
std::string RGWeapon::GetDescCritic() { return std::to_string(critical()); }
std::string RGWeapon::GetDescDeviation() { return std::to_string(deviation); }

// Adds what the addition level does to the figures for display; the record itself stays as it is.
static DamageInfo Told(RGWeapon& weapon, const BulletInfoInspector& record) { return weapon.DecorateAdditionLevel(record.GetDamageInfo()); }
int RGWeapon::damageFinal() { return Told(*this, bulletInfo()).damage; }
int RGWeapon::criticalFinal() { return Told(*this, bulletInfo()).critic; }
int RGWeapon::damageFinal2() { return Told(*this, bulletInfo2()).damage; }
int RGWeapon::criticalFinal2() { return Told(*this, bulletInfo2()).critic; }

std::array<std::string, 4> RGWeapon::texts() {
    // A part with its own texts replaces all four. The order, damage, consume, critical,
    // deviation, has to match that of icons(), as the two are shown side by side.
    if (const Ref<IWeaponCustomText> own = Get<IWeaponCustomText>())
        return {own->damage(), own->consume(), own->critical(), own->deviation()};
    return {std::to_string(damageFinal()), std::to_string(consume), std::to_string(criticalFinal()), std::to_string(deviation)};
}

void RGWeapon::ShowItemInfo() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    const std::array<int, 4> pictures = icons();
    const std::array<std::string, 4> words = texts();
    // Those that have won a run are shown on gold.
    const emPassGameLevel won = StatisticData::data().GetPassLevel(WeaponNameNormalized(Name()));
    // The win was looked up under the name without its x endings, so the variants of a weapon
    // share it. 0 stands for no win.
    const int ground = won == emPassGameLevel::Normal ? 1 : won == emPassGameLevel::Badass ? 2 : 0;
    canvas->ShowItemInfo({pictures.begin(), pictures.end()}, {words.begin(), words.end()}, ground);
}

void RGWeapon::AddAdditionLevel() {
    // Raised before the text is made, so that GetItemName already has the new level. It counts for
    // any holder, but only the local player sees the text.
    ++additionLevel;
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    const Ref<RGController> hero = Hero();
    if (canvas && hero && hero->IsLocalPlayer()) canvas->ShowTextTalk(hero->object(), GetItemName(), 2.5f, 1, item_level);
}

std::string RGWeapon::WeaponNameNormalized(std::string name) {
    // The longer ending is tried first, since a name with two x also ends with one and would keep
    // the other. No more than two are taken off.
    if (name.ends_with("xx"))
        name.resize(name.size() - 2);
    else if (name.ends_with("x"))
        name.pop_back();
    return name;
}

bool RGWeapon::IsMelle(const std::string& name) {
    const WeaponInfoRow* row = WeaponInfo::info().Find(name);
    // A name missing from the table counts as not melee, and so does a thrown weapon, even if its
    // row is marked as melee.
    return row && row->isMelle && row->type != emWeaponType::Throw;
}

CLASS(RGWeapon, Behaviour) {
    FIELDS(weapon_type, weapon_tags, audio_clip, item_level, item_value, bulletsInfo, deviation, consume, weapon_speed, atk_move_speed,
           need_lock, has_effect, is_melee, not_forgeable);
    METHODS(CheckAutoAttack, TurnActivate, BeFed);
}
