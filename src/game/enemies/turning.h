// How whoever walks into something turns away from it: parts of their templates, beside the solid shape.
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
