// Something on the floor that acts on a beat, then fades, and at last is gone: a cloud, a fire, a circle of light.
// Telling it its source starts it. Its class describes METHODS(TurnCanHit, GasEnd); its animator has the trigger "end".
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/bullets/prefab_pool.h"

// Seconds.
struct AreaTimes {
    float beat;  // from one to the next
    float end;   // from its start until it fades
    float gone;
};

// What ends in a way of its own when a fight is won.
class GoesOut {
public:
    virtual ~GoesOut() = default;
    virtual void GoOut() = 0;
};

template <class Base = Behaviour> class BeatingArea : public Base, public OffensiveInterface, public GoesOut {
public:
    Ref<Animator> anim;
    bool can_hit = false;  // a beat is due
    bool is_end = false;
    Ref<Object> source_object;

    void WhenStarted() override { anim = this->template Get<Animator>(); }
    void WhenDisabled() override {
        Base::WhenDisabled();
        this->CancelCalls();
    }
    void EveryStep() override {
        if (!is_end && std::exchange(can_hit, false)) Beat();
    }
    void SetSourceObject(Ref<Object> value) override {
        source_object = value;
        TurnCanHit();
        this->CallLater("GasEnd", Times().end);
        DestroySelf(Times().gone);
        if (const Ref<Particles> particles = this->template GetInChildren<Particles>()) particles->Play();
    }
    Ref<Object> GetSourceObject() override { return source_object; }
    void GoOut() override { GasEnd(); }

    void TurnCanHit() {
        can_hit = true;
        this->CallLater("TurnCanHit", Times().beat);
    }
    virtual void GasEnd() {
        is_end = true;
        if (anim) anim->SetTrigger("end");
        if (const Ref<Particles> particles = this->template GetInChildren<Particles>()) particles->Stop();
    }
    void DestroySelf(float totalTime) { this->StartRoutine(Destroying(totalTime)); }

protected:
    virtual AreaTimes Times() const = 0;
    virtual void Beat() = 0;
    virtual void Vanish() { Destroy(this->object()); }

    // Its child "img" shows a circle one unit wide, and "particle" fills one of four units.
    void FitPictures(float radius) {
        const Ref<Object> particle = this->Find("particle"), picture = this->Find("img");
        if (!particle || !picture) return;
        particle->SetLocalScale(radius / 2);
        picture->SetLocalScale(radius * 2);
    }

private:
    Routine Destroying(float totalTime) {
        co_await Seconds{totalTime};
        Vanish();
    }
};

// The same from the pool: it is reset first and then told its source.
template <class Base = Behaviour> class PooledArea : public BeatingArea<Base>, public IPrefabPoolObject {
public:
    void OnTaken() override {
        this->can_hit = true;
        this->is_end = false;
        this->CancelCalls("GasEnd");
        this->CancelCalls("TurnCanHit");
    }

protected:
    void Vanish() override { PrefabPool::Inst()->Store(this->object()); }
};
