/*
 * Changes a weapon's numbers when a talent comes and applies the opposite when it goes. BuffModify
 * asks Turned which way to go and hands a signed amount or a factor to the weapon, so calling it
 * again while the talents stay the same does nothing. Numbers that only some weapon classes have
 * are looked up by field name; damage and size go through the weapon's own methods. The content
 * check at the end holds modifiers against the weapon templates they sit on.
 */
#include "game/weapons/weapon_modifier.h"

#include "engine/content/checks.h"
#include "game/data/saves/battle_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"

// Asking also records the answer in modified: the first call after the talent has come or gone
// gives 1 or -1, the next gives 0. So a caller has to act on the result at once and ask once per
// BuffModify.
int WeaponModifier::Turned(emBuff talent) {
    const bool learnt = BattleData::data().HasBuff(talent);
    if (learnt == modified) return 0;
    modified = learnt;
    return learnt ? 1 : -1;
}

// Rounds to the nearest whole number but never gives less than 1, so a small share of a small
// number still counts: 3 with 0.1 gives 1, and 5 with 0.5 gives 3.
static int ShareOf(int whole, float share) { return std::max(1, int(std::lround(float(whole) * share))); }

// --- Numbers that only some weapons have ---

template <class T> static T* Number(RGWeapon& weapon, const char* name) {
    const ClassInfo& kind = weapon.Class();
    void* self = kind.from_component(&weapon);
    const Field* field = kind.FindField(name, self);
    // The type must match exactly. A float field that is asked for as int gives null, so the cast
    // never reads a number as something else.
    return field && field->type->type == typeid(T) ? static_cast<T*>(field->at(self)) : nullptr;
}
// For numbers that the weapon ought to have. Where a weapon may well lack one, as with the angle
// in WModDeviation, plain Number is asked and nothing is logged.
template <class T> static T* NumberOrMessage(RGWeapon& weapon, const char* name) {
    T* number = Number<T>(weapon, name);
    if (!number) Log(std::string("Field ") + name + " Not Found In " + weapon.Class().name);
    return number;
}
static void Add(RGWeapon& weapon, const char* name, int value) {
    int* number = NumberOrMessage<int>(weapon, name);
    if (!number) return;
    *number += value;
    weapon.OnTypicalChange();
}

void WModCount::BuffModify() {
    const int way = Turned(emBuff::MasterShotgun);
    if (way == 0) return;
    // The share is measured only when the talent comes, before its bullets are added, and is kept
    // in buffCount. Thus the same number is taken away later, even if the count has changed
    // meanwhile: 4 bullets with a share of 0.5 become 6, and later lose 2 again.
    if (const int* count = Number<int>(*weapon(), Needs()); count && way > 0 && share > 0) buffCount = ShareOf(*count, share);
    WeaponCountModify(way * buffCount);
}
void WModCount::WeaponCountModify(int value) {
    RGWeapon& gun = *weapon();
    int* count = NumberOrMessage<int>(gun, Needs());
    if (!count) return;
    const int before = *count;
    *count += value;
    // What becomes a shotgun eats like one.
    if (before <= 1 && *count >= 2) gun.consume += 2;
    // Only the step between one bullet and two has a price, not the number added: from 1 to 3
    // consume rises by 2, from 3 to 5 it stays, and from 3 back to 1 it falls by 2.
    if (before >= 2 && *count <= 1) gun.consume -= 2;
    gun.FlushIcon();
    gun.OnTypicalChange();
}

void WModContinuousCount::BuffModify() {
    if (const int way = Turned(emBuff::MasterContinuous)) WeaponContinuousCountModify(way * buffContinuousCount);
}
void WModContinuousCount::WeaponContinuousCountModify(int value) { Add(*weapon(), Needs(), value); }

void WModReflection::BuffModify() {
    if (const int way = Turned(emBuff::MasterReflection)) WeaponReflectionModify(way * buffReflectCount);
}
void WModReflection::WeaponReflectionModify(int value) { Add(*weapon(), Needs(), value); }

// Charges faster.
class WModHoldSpeed : public WeaponModifier {
public:
    float buffSpeedFactor = 2;

    void BuffModify() override {
        // A factor is undone by its inverse, not by its negative: with 2, a holdSpeed of 1.5
        // becomes 3, then 1.5 again.
        if (const int way = Turned(emBuff::MasterHold)) WeaponHoldSpeedModify(way > 0 ? buffSpeedFactor : 1 / buffSpeedFactor);
    }
    const char* Needs() const override { return "holdSpeed"; }
    void WeaponHoldSpeedModify(float factor) {
        if (float* speed = NumberOrMessage<float>(*weapon(), Needs())) *speed *= factor;
    }
};

void WModDeviation::BuffModify() {
    if (const int way = Turned(emBuff::MasterAccurate)) WeaponDeviationModify(way * buffDeviation, true);
}
// A negative value is spent in turn on the fan, the deviation and the critical. With -10, an angle
// of 8 and a deviation of 4, the angle stops at 3 and -5 is left; the deviation would be -1, so it
// becomes 0, while critical and missing each gain 1.
void WModDeviation::WeaponDeviationModify(int value, bool addCritic) {
    constexpr int narrowest = 3;  // degrees between two bullets of a fan
    RGWeapon& gun = *weapon();
    int left = value;
    if (int* angle = Number<int>(gun, "angle")) {
        const int wanted = *angle + value;
        *angle = std::max(narrowest, wanted);
        left = std::min(0, wanted - narrowest);
    }
    if (left >= 0) return;
    gun.deviation += left;
    if (gun.deviation >= 0) return;
    if (addCritic) gun.ChangeCritical(float(-gun.deviation), emChangeValueType::Add);
    missing -= std::exchange(gun.deviation, 0);
}
// Gives critical back for spread that has turned up since. With 6 missing and a deviation of 4,
// rest is 4: missing falls to 2, the deviation to 0 and the critical by 4.
void WModDeviation::TakeRest() {
    const int rest = std::min(missing, weapon()->deviation);
    missing -= rest;
    weapon()->deviation -= rest;
    weapon()->ChangeCritical(float(-rest), emChangeValueType::Add);
}

// --- Damage ---

class WModAtk : public WeaponModifier {
public:
    int buffAtk = 1;
    float share = 0;  // of what the weapon deals when the talent comes; with it, buffAtk needn't be told

    virtual void WeaponAtkModify(int value, emDamageType filter) { weapon()->ChangeAtk(float(value), emChangeValueType::Add, filter); }

protected:
    // What the talent adds now: it takes away the same when it goes.
    int Turn(emBuff talent) {
        const int way = Turned(talent);
        // Record() picks the bullet record whose damage is shared: bulletIndex for WModAtkCustom,
        // 0 for the laser and staff kinds. Like buffCount, buffAtk keeps the amount for the way
        // back.
        if (way > 0 && share > 0) buffAtk = ShareOf(weapon()->bulletsInfo.at(std::size_t(Record())).damage, share);
        return way * buffAtk;
    }
};

class WModAtkCustom : public WModAtk {
public:
    emBuff buff = emBuff::None;
    int bulletIndex = 0;
    emDamageType damageType = emDamageType::None;

    int Record() const override { return bulletIndex; }
    void BuffModify() override {
        if (const int more = Turn(buff)) weapon()->ChangeAtk(float(more), bulletIndex, emChangeValueType::Add, damageType);
    }
};

// One filter for both kinds of beam, used for damage and for size alike.
static constexpr emDamageType beams = emDamageType::Laser | emDamageType::Energy;

class WModAtkLaser : public WModAtk {
public:
    void BuffModify() override {
        if (const int more = Turn(emBuff::MasterLaser)) WeaponAtkModify(more, beams);
    }
};
class WModAtkStaff : public WModAtk {
public:
    void BuffModify() override {
        if (const int more = Turn(emBuff::MasterStaff)) WeaponAtkModify(more, emDamageType::None);
    }
};

// --- Size ---

class WModBulletSize : public WeaponModifier {
public:
    virtual void WeaponScaleModify(float value, emDamageType filter) {
        weapon()->ChangeBulletSize(value, emChangeValueType::Multiply, filter);
    }
};

class WModBulletSizeCustom : public WModBulletSize {
public:
    emBuff buff = emBuff::None;
    int index = 0;
    float buffScale = 2;
    emDamageType damageType = emDamageType::None;

    int Record() const override { return index; }
    void BuffModify() override {
        if (const int way = Turned(buff)) weapon()->ChangeBulletSize(float(way) * buffScale, index, emChangeValueType::Add, damageType);
    }
};
// Beams become so much wider, however wide they are.
class WModBulletSizeLaser : public WModBulletSize {
public:
    float buffScale = 2;
    // Adds where the base class multiplies, and keeps to beams whatever filter it is given. Since
    // it adds, a negative value undoes it.
    void WeaponScaleModify(float value, emDamageType) override { weapon()->ChangeBulletSize(value, emChangeValueType::Add, beams); }
    void BuffModify() override {
        if (const int way = Turned(emBuff::MasterLaser)) WeaponScaleModify(float(way) * buffScale, beams);
    }
};
class WModBulletSizeMelee : public WModBulletSize {
public:
    float buffScale = 1.2f;
    void BuffModify() override {
        // This goes to the multiplying base method, so the way back needs 1 / buffScale.
        if (const int way = Turned(emBuff::MasterSwordRange)) WeaponScaleModify(way > 0 ? buffScale : 1 / buffScale, emDamageType::Melle);
    }
};

// Reports two mismatches for each weapon template it finds: a record number past the end, such as
// 2 where there are two records, and a number from Needs() that the weapon's class hasn't.
// WModDeviation names no number, so a weapon without an angle passes.
static const bool checked = AddContentCheck("weapon modifiers", [](ContentReport& report) {
    for (const WeaponInfoRow& row : ReadTable<WeaponInfoRow>("weapons")) {
        const Template weapon = Content::FindTemplate("weapon_" + row.name);
        if (!weapon) continue;  // told where it failed
        const ClassInfo& kind = weapon->Get<RGWeapon>()->Class();
        const int records = int(weapon->Get<RGWeapon>()->bulletsInfo.size());
        for (const Ref<WeaponModifier>& modifier : weapon->GetAll<WeaponModifier>()) {
            const std::string changes = modifier->Class().name + " changes ";
            if (modifier->Record() >= records)
                report.Wrong(weapon->name,
                             changes + "record " + std::to_string(modifier->Record()) + " of " + std::to_string(records) + '.');
            if (const char* number = modifier->Needs(); number && !kind.HasField(number))
                report.Wrong(weapon->name, changes + '"' + number + "\", which " + kind.name + " hasn't.");
        }
    }
});

CLASS(WeaponModifier, Behaviour) {}
CLASS(WModCount, WeaponModifier) { FIELDS(buffCount, share); }
CLASS(WModContinuousCount, WeaponModifier) { FIELDS(buffContinuousCount); }
CLASS(WModReflection, WeaponModifier) { FIELDS(buffReflectCount); }
CLASS(WModHoldSpeed, WeaponModifier) { FIELDS(buffSpeedFactor); }
CLASS(WModDeviation, WeaponModifier) { FIELDS(buffDeviation); }
CLASS(WModAtk, WeaponModifier) { FIELDS(buffAtk, share); }
CLASS(WModAtkCustom, WModAtk) { FIELDS(buff, bulletIndex, damageType); }
CLASS(WModAtkLaser, WModAtk) {}
CLASS(WModAtkStaff, WModAtk) {}
CLASS(WModBulletSize, WeaponModifier) {}
CLASS(WModBulletSizeCustom, WModBulletSize) { FIELDS(buff, index, buffScale, damageType); }
CLASS(WModBulletSizeLaser, WModBulletSize) { FIELDS(buffScale); }
CLASS(WModBulletSizeMelee, WModBulletSize) { FIELDS(buffScale); }
