/*
 * Turns each bullet that a weapon creates into a fan of bullets. BulletSpliter picks who does it:
 * the weapon's own splitter if it has one, otherwise the default one, which listens to
 * onBulletCreate until the split ends. For each bullet the default one asks for a fresh config,
 * makes the copies, and then spreads the original and the copies, through the bullet's own
 * processor where there is one. Starts and ends must come in pairs.
 */
#include "game/bullets/split/bullet_split.h"

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/weapons/weapon.h"

// Rounds down but never below 1: 5 at a factor of .5 becomes 2, and 1 stays 1.
void BulletSplitUtil::SetDamageWithFactor(const Ref<DamageCarrier>& carrier, float factor) {
    carrier->damageInfo = SetDamageWithFactor(carrier->damageInfo, factor);
}

void BulletSplitUtil::Turn(const Ref<Object>& bullet, float angle) {
    bullet->SetLocalAngle(bullet->LocalAngle() + angle);
    // Setting off anew also corrects what homing and reflecting ones have worked out from their heading.
    if (const Ref<RGBullet> shot = bullet->Get<RGBullet>(); shot && shot->awake && bullet->Active()) shot->OnTaken();
}

// The listener holds this object's address, and only one registration is remembered, so EndSplit
// must come before another start.
void DefaultWeaponBulletSpliter::StartSplit(Ref<RGWeapon> splitting, SplitConfigGetter getter) {
    weapon = splitting;
    splitConfigGetter = std::move(getter);
    listening = weapon->onBulletCreate.Add([this](Ref<Object> bullet) { SplitBullet(bullet); });
}

// May be called again, as the destructor does: a `listening` of 0 means there is nothing to
// remove.
void DefaultWeaponBulletSpliter::EndSplit() {
    if (weapon && listening) weapon->onBulletCreate.Remove(listening);
    listening = 0;
    splitConfigGetter = {};
    weapon = {};
}

std::vector<Ref<Object>> DefaultWeaponBulletSpliter::SplitBullet(Ref<Object> bullet) {
    if (!bullet || !splitConfigGetter) return {};
    BulletSplitConfig config = splitConfigGetter();
    std::vector<Ref<Object>> copies;
    // Copies are made before the original is changed. Otherwise the factors would count twice:
    // damage 10 at .5 would leave the original 5 and a copy 2.
    for (int i = 0; i < config.count; ++i) {
        copies.push_back(CopyBullet(bullet, bullet->WorldRotation()));
        CopyDamageCarrier(bullet, copies.back());
    }
    // Processors get the config by reference, so what the original changes in it reaches the
    // copies; the next bullet gets a new one.
    const Ref<IBulletSplitProcessor> processor = bullet->Get<IBulletSplitProcessor>();
    if (processor)
        processor->OriginalBulletOnSplit(config);
    else
        DefaultOriginalBulletOnSplit(bullet, config);
    for (int index = 1; const Ref<Object>& copy : copies) {
        if (processor)
            copy->Get<IBulletSplitProcessor>()->NewBulletOnSplit(bullet, index++, config);
        else
            DefaultNewBulletOnSplit(copy, index++, config);
    }
    return copies;
}

Ref<Object> DefaultWeaponBulletSpliter::CopyBullet(const Ref<Object>& bullet, Rotation rotation) {
    const Ref<Object> copy = Clone(bullet, bullet->Position(), rotation, bullet->Parent());
    copy->name = bullet->name;
    return copy;
}

void DefaultWeaponBulletSpliter::CopyDamageCarrier(const Ref<Object>& from, const Ref<Object>& to) {
    if (const Ref<DamageCarrier> carrier = from->Get<DamageCarrier>())
        to->Get<DamageCarrier>()->UpdateInfo(carrier->bulletInfo, carrier->damageInfo);
}

static void FanOut(const Ref<Object>& bullet, int index, const BulletSplitConfig& config) {
    // With 2 copies and 15 degrees, the original goes to -15 and the copies to 0 and 15, so the
    // fan stays centred on the old heading.
    float angle = config.GetSplitAngle(index);
    if (const Ref<DamageCarrier> carrier = bullet->Get<DamageCarrier>()) {
        BulletSplitUtil::SetDamageWithFactor(carrier, config.damageFactor);
        // The spread is drawn from the weapon's own random numbers; a bullet without a source
        // weapon keeps the exact angle.
        if (const Ref<RGWeapon> weapon = carrier->bulletInfo.sourceWeapon)
            angle = weapon->rg_random.Range(angle - config.deviation, angle + config.deviation);
        // Must follow the change of damage, which so far stands only in the carrier's record.
        if (const Ref<RGBullet> shot = bullet->Get<RGBullet>()) shot->FlushInfo();
    }
    bullet->SetLocalScale(bullet->LocalScale() * config.scaleFactor);
    BulletSplitUtil::Turn(bullet, angle);
}

void DefaultWeaponBulletSpliter::DefaultOriginalBulletOnSplit(const Ref<Object>& bullet, const BulletSplitConfig& config) {
    FanOut(bullet, 0, config);
}

// Copies come from Clone, so they are announced to the factory here; the original isn't.
void DefaultWeaponBulletSpliter::DefaultNewBulletOnSplit(const Ref<Object>& bullet, int index, const BulletSplitConfig& config) {
    FanOut(bullet, index, config);
    BulletFactory::OnBulletTaken(bullet);
}

// Even without a weapon the state leaves Idle, so that the matching EndSplitBullet doesn't throw.
void BulletSpliter::StartSplitBullet(Ref<RGWeapon> weapon, SplitConfigGetter splitConfigGetter) {
    if (state != State::Idle) throw std::logic_error("StartSplitBullet需要在非split状态下调用");
    weaponBulletSpliter = PartOf<IWeaponBulletSpliter>(weapon);
    state = weaponBulletSpliter ? State::CustomSpliter : weapon ? State::DefaultSpliter : State::NoWeaponSpliter;
    if (weaponBulletSpliter)
        weaponBulletSpliter->StartSplit(std::move(splitConfigGetter));
    else if (weapon)
        defaultWeaponBulletSpliter.StartSplit(weapon, std::move(splitConfigGetter));
}

void BulletSpliter::EndSplitBullet() {
    if (state == State::Idle) throw std::logic_error("EndSplitBullet方法需要在StartSplitBullet方法之后调用");
    if (state == State::DefaultSpliter) defaultWeaponBulletSpliter.EndSplit();
    // Of the two splitters only the one chosen at the start is ended; with no weapon, neither is.
    if (weaponBulletSpliter) weaponBulletSpliter->EndSplit();
    weaponBulletSpliter = {};
    state = State::Idle;
}
