// What enemies' templates combine with their controllers: how they bounce, hurt, and leave when they are dead.
#pragma once

#include "game/companions/pet_controller.h"
#include "game/enemies/enemy_controller.h"

// On the solid child "collider" of an enemy.
class EnemyCollision : public Behaviour {
public:
    Ref<RGEController> the_controller;
    void WhenStarted() override;
};
// Its owner turns away from walls ...
class CollisionDamage : public EnemyCollision {
public:
    void ContactEnter(const Contact& contact) override;
};
// ... from heroes too ...
class CollisionNormal : public EnemyCollision {
public:
    void ContactEnter(const Contact& contact) override;
};
// ... or does as its owner says.
class CollisionSpecial : public EnemyCollision {
public:
    std::function<void(const Contact&)> onCollision;
    void ContactEnter(const Contact& contact) override;
};

// The same for pets, whom doors don't turn.
class CollisionNormalPet : public Behaviour {
public:
    Ref<RGPetController> the_controller;
    void WhenStarted() override;
    void ContactEnter(const Contact& contact) override;
};

// What an enemy strikes with.
class EnemyAtkTrigger : public Behaviour {
public:
    float destroy_time = 0;  // seconds; 0: it stays
    int damage = 0;
    Template hit_object;
    Ref<Object> source_object;

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
};

// Dead, it runs off and is never seen again.
class EnemyDeadRunAway : public Behaviour {
public:
    void WhenStarted() override;
    void Run(Ref<RGEController> enemy);
};
// Dead, it runs out of the room and watches.
class EnemyDeadToRoomAround : public Behaviour {
public:
    void WhenStarted() override;
    void Leave(Ref<RGEController> enemy);
};

// Stands there to be hit.
class EnemyDummy : public RGEController {
public:
    inline static int dummyIndex = 0;

    void WhenCreated() override;
    void SetUpAttribution() override;
    void EveryStep() override {}
    void Dead(Ref<Object> source_object, bool sync) override;
    void Dizzy(float, bool) override {}
};
