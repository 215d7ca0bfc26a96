/*
 * Gives each kind of weapon item its effect through MakeEffect and RemoveEffect. Some listen to
 * the weapon: after an attack they roll a chance and then restore energy or fire bullets, or they
 * change new bullets as these are created. Others alter the weapon's numbers, keep it firing by
 * itself, add reflections to a beam, or swap the whole weapon for another. What is added must be
 * taken back with the same key or amount, whether that is a listener, a named auto attack or a
 * stored change; only WIUpgrader has nothing to take back, as it uses itself up.
 */
#include "game/weapons/weapon_item_kinds.h"

#include <cmath>
#include <sstream>

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/triggers/buff_triggers.h"
#include "game/effects/triggers/create_trigger.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/weapons/bullet_modify_processors.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"
#include "game/weapons/weapon_modifier.h"

// What the run does to all damage of weapons holds for that of their items, too.
static float DamageOfTheRun() {
    const BattleData& run = BattleData::data();
    // The factors multiply, so FastShooter alone gives .5, SlowShooter alone 2 and both together
    // 1.
    return (run.CompareFactor(emBattleFactor::FastShooter) ? .5f : 1) * (run.CompareFactor(emBattleFactor::SlowShooter) ? 2 : 1);
}

// --- After an attack ---

class WIAfterAttack : public WeaponItemBase {
public:
    float probability = 1;

    void MakeEffect(bool) override { owner->afterAttack.Add(this, &WIAfterAttack::AdditionalAttack); }
    void RemoveEffect() override {
        // Drop calls this also for an item that no weapon carries, and then there is no listener
        // to take off.
        if (owner) owner->afterAttack.Remove(this, &WIAfterAttack::AdditionalAttack);
    }
    void AdditionalAttack() {
        // The roll comes last, so the weapon's random numbers are used up only when there is a
        // holder. AttackEffect can then use owner->controller without a test of its own.
        if (owner && owner->controller && owner->rg_random.Range(0.f, 1.f) < probability) AttackEffect();
    }
    virtual void AttackEffect() {}
};

// Gives some energy back.
class WIAfterAttackEnergy : public WIAfterAttack {
public:
    int energy = 2;

    void AttackEffect() override {
        const Ref<RoleAttributePlayer> hero = owner->controller->Get<RoleAttributePlayer>();
        if (hero && hero->energy() < hero->max_energy) hero->RestoreEnergy(energy, false, true);
    }
};

// Fires something of its own along with the weapon.
class WIBulletAdditional : public WIAfterAttack {
public:
    Template bullet;
    int atk = -1;
    int bullet_speed = 24;
    bool can_through = false;

    void WhenStarted() override {
        WIAfterAttack::WhenStarted();
        // Done once at the start, on the item's own number, and rounded toward zero: 5 at half
        // damage becomes 2.
        atk = int(float(atk) * DamageOfTheRun());
    }
    void AttackEffect() override { CreateBullet(owner->controller->fixed_angle); }
    virtual Ref<Object> CreateBullet(float fixed_angle);
};

Ref<Object> WIBulletAdditional::CreateBullet(float fixed_angle) {
    RGBaseController& holder = *owner->controller;
    const Vec2 from = owner->gun_point ? owner->gun_point->Position() : holder.Position();
    BulletInfo info;
    // Angles are given as if the holder faced right; facing the other way mirrors them, so 30
    // becomes 150.
    info.SetUp(bullet, holder.object(), float(bullet_speed), from, holder.facing() > 0 ? fixed_angle : 180 - fixed_angle, holder.camp());
    DamageInfo hit;
    hit.SetUp(bullet, atk, owner->critical() + holder.attribute()->critical, 3, holder.camp());
    return BulletFactory::TakeBullet(info, hit.SetThrough(can_through));
}

// In a fan.
class WIBulletAdditionalMulti : public WIBulletAdditional {
public:
    int angle = 0, count = 0;

    void AttackEffect() override {
        // A count of 0 still fires one bullet. The fan's offset is added before CreateBullet
        // mirrors the angle, so the fan turns with the holder.
        const int bullets = std::max(1, count);
        for (int i = 0; i < bullets; ++i) CreateBullet(owner->controller->fixed_angle + FanAngle(i, bullets, float(angle)));
    }
};

// Out of the sky, at the holder's target.
class WIBulletAdditionalFireBall : public WIBulletAdditional {
public:
    float bullet_range = 0;

    Ref<Object> CreateBullet(float) override {
        const int side = owner->controller->camp();
        BulletInfo info;
        info.SetUp(bullet, object(), 0, Position(), 0, side);
        const Ref<Object> made = BulletFactory::TakeBullet(info, DamageInfo().SetUp(bullet, 8, 0, 2, side));
        const Ref<Object> target = owner->GetControllerTarget();
        const float x = owner->rg_random.Range(-bullet_range, bullet_range), y = owner->rg_random.Range(-bullet_range, bullet_range);
        // x and y are drawn apart, so hits spread over a square: with a bullet_range of 2 a corner
        // lies about 2.8 from the target. Without a target the item's own position is the middle.
        if (made) made->SetPosition((target ? target->Position() : Position()) + Vec2{x, y});
        return made;
    }
};

// In the colour of the weapon's own bullets. Blades of light show that they have it, and send out more.
class WIBulletAdditionalColor : public WIBulletAdditional {
public:
    float bullet_scale = 1;
    OrderedMap<std::string, Sprite> light_sword_sprite;  // by weapon
    Colour bullet_color = Colour::white;
    Template hit_object;
    bool is_light_sword = false;
    Sprite originLightSwordSprite;

    void MakeEffect(bool isSetup) override {
        WIBulletAdditional::MakeEffect(isSetup);
        const Template own = owner->bullet();
        if (const Ref<SpriteRenderer> look = own ? own->GetInChildren<SpriteRenderer>(true) : Ref<SpriteRenderer>())
            bullet_color = look->colour;
        hit_object = owner->GetBulletHitObject();
        // Decides in one go whether the blades change their look and whether AttackEffect sends
        // out several bullets; RemoveEffect relies on the same answer.
        is_light_sword = light_sword_sprite.contains(owner->Name());
        if (!is_light_sword) return;
        for (const Ref<SpriteRenderer>& blade : Blades()) {
            // One sprite is kept for all blades and given back to each, so the blades of a weapon
            // in light_sword_sprite must look alike.
            originLightSwordSprite = blade->sprite;
            blade->sprite = light_sword_sprite.at(owner->Name());
        }
    }
    void RemoveEffect() override {
        WIBulletAdditional::RemoveEffect();
        if (is_light_sword && owner)
            for (const Ref<SpriteRenderer>& blade : Blades()) blade->sprite = originLightSwordSprite;
    }
    void AttackEffect() override {
        const float aim = owner->controller->fixed_angle;
        if (!is_light_sword) return WIBulletAdditional::AttackEffect();
        const bool round = owner->Name() == "weapon_245";
        // With an aim of 30 this gives 30, 150 and 270 for the round one, or 22.5 and 37.5 for the
        // rest.
        for (const float off : round ? std::vector<float>{0, 120, 240} : std::vector<float>{-7.5f, 7.5f}) CreateBullet(aim + off);
    }
    Ref<Object> CreateBullet(float fixed_angle) override {
        const Ref<Object> made = WIBulletAdditional::CreateBullet(fixed_angle);
        if (!made) return made;
        if (const Ref<RGBulletTrigger> trigger = made->GetInChildren<RGBulletTrigger>(true); trigger && hit_object)
            trigger->hit_object = hit_object;
        BulletFactory::ChangeColor(made, bullet_color);  // which takes it out of the pool
        // Multiplies the present scale, which works only because the bullet has left the pool: at
        // 1.5 a reused one would grow to 1.5, then 2.25.
        made->SetLocalScale(made->LocalScale() * bullet_scale);
        return made;
    }

private:
    std::vector<Ref<SpriteRenderer>> Blades() {
        std::vector<Ref<SpriteRenderer>> all = owner->object()->GetAllInChildren<SpriteRenderer>(true);
        std::erase_if(all, [](const Ref<SpriteRenderer>& part) { return part->Name() != "w"; });
        return all;
    }
};

// --- To each bullet ---

void WIBulletModify::MakeEffect(bool) {
    // Some weapons have a processor that does the work in its own way; then no listener is added
    // here, and RemoveEffect must find the same processor to undo it.
    if (AbstractWIBulletModifyProcessor* processor = WIBulletModifyProssessor::For(owner)) return processor->MakeEffect(this, owner);
    owner->onBulletCreate.Add(this, &WIBulletModify::BulletEffect);
}
void WIBulletModify::RemoveEffect() {
    if (!owner) return;
    if (AbstractWIBulletModifyProcessor* processor = WIBulletModifyProssessor::For(owner)) return processor->RemoveEffect(this, owner);
    owner->onBulletCreate.Remove(this, &WIBulletModify::BulletEffect);
}

bool WIBulletModify::CanMakeBulletEffect() { return owner && owner->rg_random.Range(0.f, 1.f) < probability; }

void WIBulletModify::BulletEffect(Ref<Object> bullet) {
    // MakeBulletEffect doesn't roll, so whoever calls it directly has to ask CanMakeBulletEffect
    // first if the chance is to count.
    if (bullet && CanMakeBulletEffect()) MakeBulletEffect(bullet);
}

void WIBulletModify::MakeBulletEffect(Ref<Object> bullet) {
    // A bullet with its own ICustomWIBulletModifier gets the item and picks what to use of it; the
    // BulletMod of the item's kind isn't called from here then.
    if (const Ref<ICustomWIBulletModifier> own_way = bullet->Get<ICustomWIBulletModifier>())
        own_way->BulletMod(this);
    else
        BulletMod(bullet);
}

// Fire, ice and poison on whom they hit.
class WIBulletModifyBuff : public WIBulletModify {
public:
    Template buff, hit_object;
    Colour bullet_color = Colour::white;

    void BulletMod(Ref<Object> bullet) override {
        const Ref<RGBullet> shot = bullet->Get<RGBullet>();
        if (!shot || !shot->b()) return;
        PrefabPool::Inst()->RemoveUsingObject(bullet);  // the next one begins without it
        const Ref<Object> b = shot->b();
        if (const Ref<RGBulletTrigger> trigger = b->Get<RGBulletTrigger>()) trigger->ChangeColor(bullet_color, hit_object);
        // A buff that was added to the same object before is started again, not added twice, so
        // its triggers don't pile up.
        for (const Ref<BuffEffectTrigger>& known : b->GetAll<BuffEffectTrigger>())
            if (known->isTemp && known->buff == buff) return known->Reactive();
        const Ref<BuffEffectTrigger> added = b->Add<BuffEffectTrigger>();
        added->isTemp = true;
        added->buff = buff;
        added->probability = 100;
        added->Reactive();
    }
};

class WIBulletModifyEffector : public WIBulletModify {
public:
    Template effectorObject;

    void BulletMod(Ref<Object> bullet) override {
        PrefabPool::Inst()->RemoveUsingObject(bullet);  // the next one begins without it
        // The effect hangs on the first child; a bullet without children stays as it is, though
        // out of the pool.
        if (const Ref<Object> first = bullet->Child(0)) Clone(effectorObject, first);
    }
};

// Some shots turn green, and leave a cloud.
class WIBulletModifyGas : public WIBulletModify {
public:
    Template effectorObject;
    Colour bullet_color = Colour::white;

    void BulletMod(Ref<Object> bullet) override {
        // Tested before the colour changes, so a bullet that can't carry the cloud keeps its look
        // and its place in the pool.
        if (!bullet->Get<RGBullet>() || !bullet->Child(0)) return;
        BulletFactory::ChangeColor(bullet, bullet_color);  // which takes it out of the pool
        Clone(effectorObject, bullet->Child(0))->Get<CreateEffectTrigger>()->influencedByAllAlone = false;
    }
};

class WIBulletModifyProperty : public WIBulletModify {
public:
    std::vector<emWeaponProperty> propertyTypes;
    std::vector<float> values;

    void BulletMod(Ref<Object> bullet) override {
        const Ref<RGBullet> shot = bullet->Get<RGBullet>();
        // Type and value go by the same index, and the shorter list sets the end. A bullet without
        // RGBullet is skipped by the same condition.
        for (std::size_t i = 0; shot && i < propertyTypes.size() && i < values.size(); ++i) shot->AddAttribuet(propertyTypes[i], values[i]);
    }
};

// --- To the weapon's numbers ---

class WIProperty : public WeaponItemBase {
public:
    std::vector<emWeaponProperty> propertyTypes;
    std::vector<float> values;

    void WhenCreated() override {
        WeaponItemBase::WhenCreated();
        // Rewrites the values themselves, so MakeEffect and ShowItemInfo both see the scaled
        // number. Rounded up: 5 at half damage becomes 3.
        for (std::size_t i = 0; i < Count(); ++i)
            if (propertyTypes[i] == emWeaponProperty::Atk) values[i] = std::ceil(values[i] * DamageOfTheRun());
    }
    void MakeEffect(bool isSetup) override;
    void RemoveEffect() override;
    void ShowItemInfo() override;

private:
    std::size_t Count() const { return std::min(propertyTypes.size(), values.size()); }
    float Change(emWeaponProperty property, float value);  // answers how much of it the weapon could take
    std::vector<float> changes;                            // to be taken back
};

// Adds to a number that never falls below zero.
static float AddAboveZero(int& number, int value) {
    // Answers the real difference, not the wish: 3 with -5 added becomes 0 and gives -3, so that
    // taking it back adds 3 and ends at 3 again.
    const int before = std::exchange(number, std::max(0, number + value));
    return float(number - before);
}

float WIProperty::Change(emWeaponProperty property, float value) {
    // Cuts toward zero on both sides, so 1.9 adds 1 and -1.9 takes 1 away again.
    const int whole = int(value);
    switch (property) {
        // Rounding up isn't symmetric, 2.5 giving 3 but -2.5 giving -2; for an item just picked up
        // it comes out even because WhenCreated has left whole numbers in values.
        case emWeaponProperty::Atk: owner->ChangeAtk(std::ceil(value), emChangeValueType::Add); break;
        case emWeaponProperty::Critic: owner->ChangeCritical(value, emChangeValueType::Add); break;
        case emWeaponProperty::Accuracy: return AddAboveZero(owner->deviation, whole);
        case emWeaponProperty::WeaponSpeed:
            owner->weapon_speed += value;
            owner->ResetWeaponSpeed();
            break;
        case emWeaponProperty::BulletSpeed: owner->ChangeBulletSpeed(value, emChangeValueType::Add); break;
        case emWeaponProperty::Consume: return AddAboveZero(owner->consume, whole);
        case emWeaponProperty::Through: owner->ChangeThrough(whole); break;
        case emWeaponProperty::Count:
            if (const Ref<WModCount> fan = owner->Get<WModCount>()) fan->WeaponCountModify(whole);
            break;
        case emWeaponProperty::ShootCount:
            if (const Ref<WModContinuousCount> burst = owner->Get<WModContinuousCount>()) burst->WeaponContinuousCountModify(whole);
            break;
    }
    return value;
}

void WIProperty::MakeEffect(bool isSetup) {
    changes.clear();
    for (std::size_t i = 0; i < Count(); ++i) {
        // Example for FastShooter: an item made with 10 holds 5 after WhenCreated. Picked up, it
        // adds 5. At setup it adds 5 / .5 = 10, which the run then halves to 5 with the rest of
        // the weapon. Either way 5 is what must come off later, so changes gets values[i] for
        // damage.
        const bool damage = propertyTypes[i] == emWeaponProperty::Atk;
        // The run is yet to change a weapon that comes with it from the last level, and changes this share along with the rest.
        const float value = damage && isSetup ? values[i] / DamageOfTheRun() : values[i];
        if (damage) Log("AddAtk:" + std::to_string(value));
        const float change = Change(propertyTypes[i], value);
        changes.push_back(damage ? values[i] : change);
    }
}

void WIProperty::RemoveEffect() {
    if (!owner) return;
    // Goes by changes, not by propertyTypes, so an item whose MakeEffect never ran takes nothing.
    for (std::size_t i = 0; i < changes.size(); ++i) {
        if (propertyTypes[i] == emWeaponProperty::Atk) Log("RemoveAtk:" + std::to_string(changes[i]));
        Change(propertyTypes[i], -changes[i]);
        // A talent that has come since may have found too little to take.
        if (const Ref<WModDeviation> talent = owner->Get<WModDeviation>(); talent && propertyTypes[i] == emWeaponProperty::Accuracy)
            talent->TakeRest();
    }
    changes.clear();
}

// Without words of its own it says what it changes.
void WIProperty::ShowItemInfo() {
    if (!ScriptLocalization::Get("wi_desc/" + item_name).empty()) return WeaponItemBase::ShowItemInfo();
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    // Four places, for damage, consumption, critical and accuracy; each keeps its dash unless the
    // item changes that property. Other properties aren't shown here.
    std::vector<std::string> texts(4, "-");
    for (std::size_t i = 0; i < Count(); ++i) {
        static constexpr std::pair<emWeaponProperty, int> shown[] = {
            {emWeaponProperty::Atk, 0}, {emWeaponProperty::Consume, 1}, {emWeaponProperty::Critic, 2}, {emWeaponProperty::Accuracy, 3}};
        for (const auto& [property, place] : shown) {
            if (property != propertyTypes[i]) continue;
            const float size = std::abs(values[i]);
            std::ostringstream number;
            if (property != emWeaponProperty::Atk)
                number << size;
            else if (size < 1)
                number << int(size * 100) << "%";
            else
                number << int(size);
            // size has lost its sign, so it's put back here: a Consume of -3 gives -3 in the
            // second place. If a property is listed twice, the later entry wins.
            texts[place] = (values[i] > 0 ? "+" : "-") + number.str();
        }
    }
    canvas->ShowItemInfo({5, 3, 4, 6}, texts, 0);
}

// --- Firing by itself ---

bool WISwitchWeapon::InFront() {
    const Ref<RGBaseHand> hand = owner && owner->controller ? owner->GetInParents<RGBaseHand>(true) : Ref<RGBaseHand>();
    return hand && hand->front_weapon == owner;
}
void WISwitchWeapon::Resume() {
    // Only the continuous kind is started again here, after a pickup, a rebirth or restored
    // energy; the other waits for a switch of weapons.
    if (continuous && InFront()) OnSwithWeapon(true, true);
}
void WISwitchWeapon::MakeEffect(bool) { Resume(); }
void WISwitchWeapon::RemoveEffect() {
    if (continuous && InFront()) OnSwithWeapon(false, false);
}

void WISwitchWeapon::OnSwithWeapon(bool toFront, bool isPick) {
    if (!owner) return;
    if (!toFront) {
        if (continuous) owner->StopAutoAttack(Name());
        return;
    }
    const Ref<RGController> hero = PartOf<RGController>(owner->controller);
    // The short burst comes only with a real switch, not with a pickup, and its holder must be
    // awake. The continuous kind asks for neither, but a mount with weapons of its own stops both.
    bool allowed = !isPick || continuous;
    if (!continuous && owner->controller) allowed = allowed && owner->controller->awake;
    if (hero && HasOwnWeapons(hero->mount)) allowed = false;
    // 100000 stands for no end in practice, so the continuous kind runs until StopAutoAttack is
    // called with the same Name(); the other ends by itself after .1.
    if (allowed) owner->SetAutoAttack(1, continuous ? 100000 : .1f, Name());
}

// --- Beams ---

class WILaserReflection : public WeaponItemBase {
public:
    int reflect_add_num = 1;

    void MakeEffect(bool) override { Add(reflect_add_num); }
    void RemoveEffect() override { Add(-reflect_add_num); }

private:
    void Add(int walls) {
        const Ref<WModReflection> beam = PartOf<WModReflection>(owner);
        if (beam) beam->WeaponReflectionModify(walls);
    }
};

// --- A better weapon in its place ---

class WeaponUpgrader : public Behaviour {
public:
    enum class emUpgradeType { Normal, GoldPaint, BBQ, Transition };
    emUpgradeType upgradeType = emUpgradeType::Normal;
    Template nextWeapon;

    Ref<RGWeapon> weapon() { return Get<RGWeapon>(); }
    void UpgradeWeapon(const Template& nextWeaponPrefab) {
        const Ref<RGWeapon> next = Make(nextWeaponPrefab);
        // Before the hand takes it, which marks it as counted.
        const Ref<RGBaseController> holder = weapon()->controller;
        if (holder && RGController::IsLocalPlayer(holder->Get<RGController>())) next->StatisticPickCount();
        if (ReplaceBy(next)) next->FlushIcon();
    }
    bool UpgradeWeapon(emUpgradeType type) {
        // Tested before Make, so a refusal here leaves no new weapon lying about.
        if (type != upgradeType || !weapon()->InHeroHand()) return false;
        return ReplaceBy(Make(nextWeapon));
    }

private:
    Ref<RGWeapon> Make(const Template& prefab) const {
        const Ref<Object> made = Clone(prefab, Position());
        // Items find their weapon by name, as weaponSupports does, so the copy has to bear the
        // prefab's name.
        made->name = prefab->name;
        return made->Get<RGWeapon>();
    }
    bool ReplaceBy(const Ref<RGWeapon>& next) {
        const Ref<RGWeapon> old = weapon();
        const Ref<RGController> hero = PartOf<RGController>(old->controller);
        if (!hero || !hero->hand) return false;
        next->additionLevel = old->additionLevel;
        hero->hand->RemoveWeapon(old);
        hero->hand->PickUpItem(next->object(), false);
        ItemForge::PassOn(old->object(), next->object());
        return true;
    }
};

class WIUpgrader : public WeaponItemBase {
public:
    OrderedMap<std::string, std::string> weaponSupports;  // what becomes of which weapon

    std::string KeptWith(const std::string& weapon) const override {
        const auto better = weaponSupports.find(weapon);
        // The upgrader is used up, so what is kept is one weapon name without an item: the better
        // one, or the same name if weaponSupports doesn't know it.
        return better == weaponSupports.end() ? weapon : better->second;
    }
    void MakeEffect(bool) override {
        const auto better = weaponSupports.find(owner->Name());
        const Template next = better == weaponSupports.end() ? Template() : ResourcesUtil::Load(better->second);
        if (!next) return;
        Hits::Spark(PrefabManager::GetPrefab(PrefabName::fusion_effect), owner->Position());
        // The upgrade takes away the weapon that carries this item, so self is held and tested
        // afterwards. No member may be used after that call.
        const Ref<Object> self = object();
        owner->object()->GetOrAdd<WeaponUpgrader>()->UpgradeWeapon(next);
        if (self) Destroy(self);
    }
};

ENUM(emWeaponProperty) { VALUES(Atk, Critic, Accuracy, WeaponSpeed, BulletSpeed, Consume, Through, Count, ShootCount); }
using emUpgradeType = WeaponUpgrader::emUpgradeType;
ENUM(emUpgradeType) { VALUES(Normal, GoldPaint, BBQ, Transition); }
CLASS(WIAfterAttack, WeaponItemBase) { FIELDS(probability); }
CLASS(WIAfterAttackEnergy, WIAfterAttack) { FIELDS(energy); }
CLASS(WIBulletAdditional, WIAfterAttack) { FIELDS(bullet, atk, bullet_speed, can_through); }
CLASS(WIBulletAdditionalMulti, WIBulletAdditional) { FIELDS(angle, count); }
CLASS(WIBulletAdditionalFireBall, WIBulletAdditional) { FIELDS(bullet_range); }
// bullet_color and hit_object aren't listed, since MakeEffect reads them from the weapon.
CLASS(WIBulletAdditionalColor, WIBulletAdditional) { FIELDS(bullet_scale, light_sword_sprite); }
CLASS(WIBulletModify, WeaponItemBase) { FIELDS(probability); }
CLASS(WIBulletModifyBuff, WIBulletModify) { FIELDS(buff, hit_object, bullet_color); }
CLASS(WIBulletModifyEffector, WIBulletModify) { FIELDS(effectorObject); }
CLASS(WIBulletModifyGas, WIBulletModify) { FIELDS(effectorObject, bullet_color); }
CLASS(WIBulletModifyProperty, WIBulletModify) { FIELDS(propertyTypes, values); }
CLASS(WIProperty, WeaponItemBase) { FIELDS(propertyTypes, values); }
CLASS(WISwitchWeapon, WeaponItemBase) { FIELDS(continuous); }
CLASS(WILaserReflection, WeaponItemBase) { FIELDS(reflect_add_num); }
CLASS(WeaponUpgrader, Behaviour) { FIELDS(upgradeType, nextWeapon); }
CLASS(WIUpgrader, WeaponItemBase) { FIELDS(weaponSupports); }
