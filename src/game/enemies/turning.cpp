/*
 * Passes on what a solid child bumps into to the controller above it, which is looked up once at
 * the start. The classes differ in the tags and layers they leave out before they hand the
 * contact's normal to TurnTo.
 */
#include "game/enemies/turning.h"

#include "game/foundation/util/relatives.h"

void EnemyCollision::WhenStarted() { the_controller = Above<RGEController>(*this); }
void CollisionDamage::ContactEnter(const Contact& contact) {
    const std::string& tag = contact.OtherObject()->tag;
    if (the_controller && tag != "Pet" && tag != "Body_P") the_controller->TurnTo(contact.normal);
}

void CollisionNormal::ContactEnter(const Contact& contact) {
    if (the_controller && contact.OtherObject()->tag != "Pet") the_controller->TurnTo(contact.normal);
}

void CollisionSpecial::ContactEnter(const Contact& contact) {
    // Stays empty until the owner fills it in, and calling an empty std::function throws.
    if (onCollision) onCollision(contact);
}

void CollisionNormalPet::WhenStarted() { the_controller = Above<RGPetController>(*this); }
void CollisionNormalPet::ContactEnter(const Contact& contact) {
    const Ref<Object> other = contact.OtherObject();
    if (the_controller && other->tag != "Pet" && other->layer != layer_door) the_controller->TurnTo(contact.normal.x, contact.normal.y);
}

CLASS(EnemyCollision, Behaviour) {}
CLASS(CollisionDamage, EnemyCollision) {}
CLASS(CollisionNormal, EnemyCollision) {}
CLASS(CollisionSpecial, EnemyCollision) {}
CLASS(CollisionNormalPet, Behaviour) {}
