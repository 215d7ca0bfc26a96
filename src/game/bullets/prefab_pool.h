// Bullets and effects come and go many times a second: what is handed back is parked and handed out again. What nobody took from here, such
// as a coin, is destroyed.
#pragma once

#include <unordered_map>

#include "game/foundation/util/singleton.h"

// Behaviours that must begin anew when their object is handed out.
class IPrefabPoolObject {
public:
    virtual ~IPrefabPoolObject() = default;
    virtual void OnTaken() = 0;
};

class PrefabPool : public Singleton<PrefabPool> {
public:
    Ref<Object> Take(const Template& prefab, Vec2 position, Rotation rotation = {}, bool invokeOnTake = true);
    Ref<Object> Take(const Template& prefab, bool invokeOnTake = true);  // placed as the template is
    // What the pool didn't hand out is destroyed, and onRemove isn't called.
    void Store(const Ref<Object>& clone, const std::function<void(Ref<Object>)>& onRemove = {});
    void RemoveUsingObject(const Ref<Object>& clone);  // it was changed, and must not be handed out again

    void ClearAllUsing();
    void ClearInvalidObjects();
    void ForgetParked();  // a talent has come or gone, of which whatever was made before knows nothing
    void Reset();

    static bool UsePool(const Ref<Object>& object);

private:
    Ref<Object> TakeFrom(const Template& prefab, const Vec2* position, Rotation rotation, bool invokeOnTake);

    std::unordered_map<Ref<Object>, Template, ByIdentity, ByIdentity> _usingGo;
    std::unordered_map<Template, std::vector<Ref<Object>>, ByIdentity, ByIdentity> _unusedGo;
};

// Each name is also that of its template.
enum class PrefabName {
    effect_health,
    effect_energy,
    effect_open_chest,
    effect_show_out,
    effect_show_up,
    effect_armor,
    text_info,
    target,
    energy,
    explode_blast,
    smoke,
    sword_0,
    effect_smoke,
    cd_effect,
    effect_drink,
    fusion_effect,
    Count,
};

// The templates that every fight needs, looked up once.
class PrefabManager {
public:
    static void Init();
    static Template GetPrefab(PrefabName name);
    static Template GetCoin(int index);  // 0 to 2

private:
    static std::array<Template, int(PrefabName::Count)> prefabArray;
    static std::array<Template, 3> coinArray;
};

// For whoever ends by itself: StartRoutine(StoreLater(object(), 2))
Routine StoreLater(Ref<Object> clone, float seconds);

// An effect that goes back to the pool by itself.
class PrefabPoolEffect : public Behaviour, public IPrefabPoolObject {
public:
    float lifeTime = 2;  // seconds

    void OnTaken() override;
};

class PrefabPoolAnimEffect : public PrefabPoolEffect {
public:
    std::string playTriggerName = "play";

    void OnTaken() override;

private:
    Ref<Animator> animator;
};

// A clone handed out again must not draw a streak from its old place.
class PrefabPoolObjectTrailCleaner : public Behaviour, public IPrefabPoolObject {
public:
    void OnTaken() override;

private:
    Ref<TrailRenderer> trail;
};

// Hands its object back after a while; most short-lived objects carry one.
class RGAutoDestory : public Behaviour, public IPrefabPoolObject {
public:
    float d_time = 1;  // seconds; below 0 it stays
    Sound audio_clip;
    bool use_real_time = false;

    void WhenStarted() override;
    void OnTaken() override;
    void DoDestory();
    void CancelDestroy();

private:
    Routine DestroyInRealTime();
};
