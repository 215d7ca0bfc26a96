/*
 * Lends out clones of templates and takes them back for reuse, so that frequent shots and effects
 * needn't be made anew. A clone in use is noted in _usingGo with its template; Store moves it to
 * that template's list in _unusedGo, switched off, and TakeFrom wakes it from there. What can't be
 * reused is cloned and destroyed in the plain way through the same calls. The components further
 * down time their own return, and PrefabManager keeps loaded templates at hand.
 */
#include "game/bullets/prefab_pool.h"

#include <algorithm>

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/bullet_trigger.h"
#include "game/foundation/content/resources_util.h"
#include "game/run/music_manager.h"

// Whoever says ONLY_ONCE can't begin anew.
static bool OnlyOnce(const Ref<Object>& part) {
    return std::ranges::any_of(part->Components(), [](const Component* c) { return c->Class().only_once; });
}

// Asked of the template when taking and of the clone when storing, so a bullet that changed in
// flight, say by gaining a second child, is destroyed rather than parked. Whatever isn't a bullet
// can be pooled.
bool PrefabPool::UsePool(const Ref<Object>& object) {
    if (!object) return false;
    const Ref<RGBullet> bullet = object->Get<RGBullet>();
    if (!bullet) return true;
    if (!bullet->awake || object->ChildCount() != 1) return false;
    const Ref<RGBulletTrigger> trigger = object->Child(0)->Get<RGBulletTrigger>();
    return trigger && trigger->destory_parent && !trigger->stop_parent && !OnlyOnce(object) && !OnlyOnce(object->Child(0));
}

Ref<Object> PrefabPool::TakeFrom(const Template& prefab, const Vec2* position, Rotation rotation, bool invokeOnTake) {
    // These clones aren't noted in _usingGo, so Store will destroy them.
    if (!UsePool(prefab)) return position ? Clone(prefab, *position, rotation) : Clone(prefab);

    Ref<Object> taken;
    std::vector<Ref<Object>>& parked = _unusedGo[prefab];
    // A parked clone may have been destroyed meanwhile; such empty references are thrown away
    // until a living one turns up.
    while (!parked.empty() && !taken) {
        taken = parked.back();
        parked.pop_back();
    }
    if (taken) {
        // It stays a child of the pool, which lies at the origin; whoever wants it elsewhere moves it.
        if (position) {
            taken->SetPosition(*position);
            taken->SetWorldRotation(rotation);
        }
        // The last user may have changed the size, as Hits::Spark does for a critical hit.
        taken->SetLocalScale(prefab->LocalScale());
        taken->SetActive(true);
    } else
        taken = position ? Clone(prefab, *position, rotation) : Clone(prefab);
    if (!taken) return taken;

    // Blasts and stuck arrows are destroyed instead of handed back; a long level would remember them all.
    if (_usingGo.size() >= 256 && _usingGo.size() + 1 >= _usingGo.bucket_count()) {
        ClearInvalidObjects();
        _usingGo.reserve(_usingGo.size() * 2);
    }
    // Noted before the clone is told that it was taken, so one that ends at once in that call is
    // already known to Store.
    _usingGo[taken] = prefab;
    if (invokeOnTake) BulletFactory::OnBulletTaken(taken);
    return taken;
}

Ref<Object> PrefabPool::Take(const Template& prefab, Vec2 position, Rotation rotation, bool invokeOnTake) {
    return TakeFrom(prefab, &position, rotation, invokeOnTake);
}
Ref<Object> PrefabPool::Take(const Template& prefab, bool invokeOnTake) { return TakeFrom(prefab, nullptr, {}, invokeOnTake); }

void PrefabPool::Store(const Ref<Object>& clone, const std::function<void(Ref<Object>)>& onRemove) {
    const auto out = _usingGo.find(clone);
    // For a clone that isn't on loan, onRemove isn't called.
    if (out == _usingGo.end()) return Destroy(clone);
    const Template prefab = out->second;
    _usingGo.erase(out);
    if (prefab && UsePool(clone)) {
        _unusedGo[prefab].push_back(clone);
        clone->SetActive(false);
        // TakeFrom counts on parked clones being children of the pool, but a user may have hung
        // this one elsewhere.
        if (clone->Parent() != object()) clone->SetParent(object(), false);
        // A call left over from this flight would otherwise strike in the middle of the next one.
        if (const Ref<RGBullet> bullet = clone->Get<RGBullet>()) bullet->CancelCalls();
    } else
        Destroy(clone);
    if (onRemove) onRemove(clone);
}

// The clone itself lives on; if it is stored later, it is destroyed as unknown.
void PrefabPool::RemoveUsingObject(const Ref<Object>& clone) { _usingGo.erase(clone); }

void PrefabPool::ClearAllUsing() {
    for (const auto& [clone, prefab] : _usingGo) Destroy(clone);
    _usingGo.clear();
}

void PrefabPool::ClearInvalidObjects() {
    std::erase_if(_usingGo, [](const auto& entry) { return !entry.first; });
    // Nobody can ask for the clones of a template that is gone.
    std::erase_if(_unusedGo, [](const auto& entry) {
        if (entry.first) return false;
        for (const Ref<Object>& clone : entry.second) Destroy(clone);
        return true;
    });
}

void PrefabPool::Reset() {
    Log("Prefab Pool Reset");
    ClearAllUsing();
    ForgetParked();
}
// Clones in use play on, but lose their template, and Store parks only those that have one.
void PrefabPool::ForgetParked() {
    for (auto& [clone, prefab] : _usingGo) prefab = {};  // destroyed when it ends
    for (const auto& [prefab, parked] : _unusedGo)
        for (const Ref<Object>& clone : parked) Destroy(clone);
    _unusedGo.clear();
}

std::array<Template, int(PrefabName::Count)> PrefabManager::prefabArray;
std::array<Template, 3> PrefabManager::coinArray;

// Empties the general templates, so each is loaded again when next asked for. The coins stay.
void PrefabManager::Init() { prefabArray = {}; }

Template PrefabManager::GetPrefab(PrefabName name) {
    // A reference, so the loaded template stays in the array. If loading gives nothing, the slot
    // stays empty and the next call tries again.
    Template& prefab = prefabArray[int(name)];
    if (!prefab) prefab = ResourcesUtil::Load(NameOf(name));
    return prefab;
}

Template PrefabManager::GetCoin(int index) {
    // An index of 7 gives coin_2, and -1 gives coin_0.
    index = std::clamp(index, 0, 2);
    if (!coinArray[index]) coinArray[index] = ResourcesUtil::Load("coin_" + std::to_string(index));
    return coinArray[index];
}

Routine StoreLater(Ref<Object> clone, float seconds) {
    co_await Seconds{seconds};
    PrefabPool::Inst()->Store(clone);
}

void PrefabPoolEffect::OnTaken() { StartRoutine(StoreLater(object(), lifeTime)); }

void PrefabPoolAnimEffect::OnTaken() {
    if (!animator) animator = Get<Animator>();
    // A reused clone keeps its animator, so the animation has to be set off again at each take.
    if (animator) animator->SetTrigger(playTriggerName);
    PrefabPoolEffect::OnTaken();
}

void PrefabPoolObjectTrailCleaner::OnTaken() {
    if (!trail) trail = Get<TrailRenderer>();
    // Without this, the trail would be drawn from where the clone was parked or last used to its
    // new place.
    if (trail) trail->Clear();
}

void RGAutoDestory::WhenStarted() { OnTaken(); }

void RGAutoDestory::OnTaken() {
    // A negative d_time means that it doesn't end by itself; the sound below is played all the
    // same.
    if (d_time >= 0) {
        if (use_real_time)
            StartRoutine(DestroyInRealTime());
        else if (!IsCallPending("DoDestory"))
            CallLater("DoDestory", d_time);
    }
    if (audio_clip) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
}

Routine RGAutoDestory::DestroyInRealTime() {
    co_await RealSeconds{d_time};
    DoDestory();
}

// Works for plain clones too, since Store destroys whatever the pool didn't lend.
void RGAutoDestory::DoDestory() { PrefabPool::Inst()->Store(object()); }
// Either clock may be running, depending on use_real_time, so both are stopped.
void RGAutoDestory::CancelDestroy() {
    CancelCalls("DoDestory");
    StopRoutine("DestroyInRealTime");
}

// GetPrefab loads by these very names, so a new entry must be called what its resource is called.
ENUM(PrefabName) {
    VALUES(effect_health, effect_energy, effect_open_chest, effect_show_out, effect_show_up, effect_armor, text_info, target, energy,
           explode_blast, smoke, sword_0, effect_smoke, cd_effect, effect_drink, fusion_effect);
}
CLASS(PrefabPool, Behaviour) {}
CLASS(PrefabPoolEffect, Behaviour) { FIELDS(lifeTime); }
CLASS(PrefabPoolAnimEffect, PrefabPoolEffect) { FIELDS(playTriggerName); }
CLASS(PrefabPoolObjectTrailCleaner, Behaviour) {}
CLASS(RGAutoDestory, Behaviour) {
    FIELDS(d_time, audio_clip, use_real_time);
    METHODS(DoDestory, CancelDestroy);
}
