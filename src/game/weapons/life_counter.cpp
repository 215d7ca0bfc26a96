/*
 * Puts a draining bar on an object, counts down by Time::step and, once no time is left, sends the
 * object to the prefab pool with a vanishing effect. For a weapon, onPickup is tied to Stop, which
 * ends the countdown and leaves the weapon alone.
 */
#include "game/weapons/life_counter.h"

#include "game/foundation/content/resources_util.h"
#include "game/hud/bars.h"
#include "game/weapons/weapon.h"

Ref<LifeCounter> LifeCounter::SetLifeTime(Ref<Object> target, Vec2 offset, float lifeTime) {
    const Ref<Object> made = Clone(ResourcesUtil::Load("life_counter"), target);
    made->Get<UIFollowWorldObject>()->offset = offset;
    const Ref<LifeCounter> counter = made->Get<LifeCounter>();
    counter->target = target;
    counter->SetLifeTime(lifeTime);
    if (const Ref<RGWeapon> weapon = target->Get<RGWeapon>()) weapon->onPickup.Add(counter, &LifeCounter::Stop);
    return counter;
}

void LifeCounter::WhenCreated() {
    slideBar = Find("slider")->Get<Slider>();
    _time = totalTime;
}

void LifeCounter::EveryStep() {
    _time = std::max(0.f, _time - Time::step);
    // A total of 0 shows an empty bar instead of dividing by zero; 6 seconds left of 15 show 0.4.
    slideBar->Set(totalTime > 0 ? _time / totalTime : 0);
    if (_time <= 0) DestroyTarget();
}

void LifeCounter::Stop() {
    if (const Ref<RGWeapon> weapon = PartOf<RGWeapon>(target)) weapon->onPickup.Remove(this, &LifeCounter::Stop);
    SetEnabled(false);
    Destroy(object());
}

void LifeCounter::DestroyTarget() {
    // Before the target is stored, so that no listener of this counter stays on a weapon in the
    // pool.
    Stop();
    if (!target) return;
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_out)) Clone(effect, target->Position());
    PrefabPool::Inst()->Store(target);
}

CLASS(LifeCounter, Behaviour) {
    FIELDS(totalTime);
    PATHS("slider");
}
