// Drills and saws, which grind whatever is before them while they are held, and the dash of somebody who runs others over.
// Their camps are those of touch.h.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/bullets/prefab_pool.h"

class RGWeapon;

// The working end of such a weapon. Its child b hits.
class RGDrill : public Behaviour, public OffensiveInterface, public IPrefabPoolObject {
public:
    Ref<Object> source_objcet;
    Ref<Animator> ani;

    void WhenCreated() override { ani = Get<Animator>(); }
    void SetSourceObject(Ref<Object> value) override { source_objcet = value; }
    Ref<Object> GetSourceObject() override { return source_objcet; }
    void OnTaken() override {}

    void UpdateAttribute(Ref<Object> the_source_object, int damage, int camp, float repel, int critical, Ref<RGWeapon> weapon);
    void UpdateInterval(float interval);
    void EndDrill();  // it runs down
    void DestroyDrill() { Destroy(object()); }
};

class RGDrillTrigger : public Behaviour, public OffensiveInterface, public IPrefabPoolObject {
public:
    int damage = 1;
    float repel = 3;
    int camp = 0;
    int critical = 0;
    Template hit_object;
    float damageInterval = .2f;  // seconds
    Ref<BoxCollider> col;
    Ref<Object> source_objcet;
    Ref<RGWeapon> weapon;  // pays for each round of hits
    bool can_atk = true;

    void WhenCreated() override { col = Get<BoxCollider>(); }
    void WhenStarted() override { OnTaken(); }
    void TriggerEnter(Ref<Collider> other) override;
    void SetSourceObject(Ref<Object> value) override { source_objcet = value; }
    Ref<Object> GetSourceObject() override { return source_objcet; }
    void OnTaken() override;

    void SetInfo(Ref<Object> the_source_object, int damage, int camp, float repel, int critical, Ref<RGWeapon> weapon);

private:
    Routine MakeDamage();
    void ContactWith(const Ref<Collider>& other);
};

// Hangs below a character, and hurts while it is switched on.
class RGDash : public Behaviour {
public:
    int camp = 0;
    int damage = 2;
    Ref<Object> source;  // who dashes; none: whom it hangs below
    float repel = 3;
    int critical = 0;
    Template hit_object;

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void BeginDash() { object()->SetActive(false); }
    void EndDash() { object()->SetActive(false); }
};
