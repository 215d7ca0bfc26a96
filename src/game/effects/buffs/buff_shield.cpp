/*
 * Puts a shield on a hero and takes it off when its time is up. SetSourceObject starts it: a hero
 * goes on to SetController, which enters the shield in his oneshot_shields, and EndBuff strikes it
 * out again.
 */
#include "game/effects/buffs/buff_shield.h"

#include "game/characters/controller.h"

void BuffShield::SetSourceObject(Ref<Object> value) {
    if (const Ref<RGController> hero = PartOf<RGController>(value)) return SetController(hero);
    CallLater("EndBuff", buff_time);  // it protects heroes only, but a phantom may wear one
}
Ref<Object> BuffShield::GetSourceObject() { return controller ? controller->object() : Ref<Object>(); }

void BuffShield::SetController(Ref<RGController> hero) {
    if (const Ref<Animator> anim = Get<Animator>()) {
        anim->SetBool("show", true);
        anim->SetBool("rotate", true);
    }
    controller = hero;
    object()->SetParent(hero->object());
    object()->SetLocalPosition({0, 1});
    hero->oneshot_shields.push_back(Ref<BuffShield>(this));
    // Drops an EndBuff still waiting, so that the time counts from the latest call.
    CancelCalls();
    CallLater("EndBuff", buff_time);
}

void BuffShield::EndBuff() {
    if (controller) {
        if (const Ref<Animator> anim = Get<Animator>()) anim->SetBool("show", false);
        std::erase(controller->oneshot_shields, Ref<BuffShield>(this));
        // A second EndBuff then finds no hero to take the shield from.
        controller = nullptr;
    }
    Destroy(object(), .5f);
}

CLASS(BuffShield, RGBuff) { METHODS(EndBuff); }
