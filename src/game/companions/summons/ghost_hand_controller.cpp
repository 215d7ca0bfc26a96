/*
 * Takes a summoned hand through three stages: inert while it rises, fighting by the pet base
 * class, then sinking. The animator drives the first and last step, since leaving one state calls
 * StartRun and leaving another calls DestroySelf. In between, EveryFrame compares the clock with
 * startTime and calls Escape once lifeTime is over.
 */
#include "game/companions/summons/ghost_hand_controller.h"

#include "game/characters/heroes/necromancer.h"
#include "game/characters/skin_data.h"
#include "game/foundation/util/component_cache.h"

// The base class's own start is left to StartRun. Until then awake is false, so EveryFrame and
// Escape return at once.
void GhostHandController::WhenStarted() {
    boxCollider = Get<Collider>();
    shadowLockSprite = Find("shadow_lock")->Get<SpriteRenderer>();
    boxCollider->SetEnabled(false);
    awake = false;
}

void GhostHandController::StartRun() {
    boxCollider->SetEnabled(true);
    startTime = Time::Now();
    awake = true;
    RGPetController::WhenStarted();
}

void GhostHandController::EveryFrame() {
    if (!awake) return;
    if (Time::Now() - startTime > lifeTime) Escape();
    // Idle plays at 1.5 while "run" is set; in other cases the speed returns to 1, so a faster
    // idle doesn't carry over into an attack.
    anim->speed = anim->GetBool("run") && anim->IsState("idle") ? 1.5f : 1;
}

void GhostHandController::Escape() {
    if (!awake) return;
    StopActing();
    const int skin = Necromancer() ? Necromancer()->GetSkinIndex() : 0;
    // The particles hang on the hand's parent, not on the hand, so destroying the hand doesn't
    // take them along.
    Clone(ForSkin(deadParticles, skin), Position() + deadParticlePosition, object()->WorldRotation(), object()->Parent());
}

void GhostHandController::WhenDestroyed() {
    if (Necromancer()) Necromancer()->OnGhostHandDead();
}

Ref<C15Controller> GhostHandController::Necromancer() const { return PartOf<C15Controller>(master_tf); }

// Tells the hand when its animator leaves a state.
class GhostHandAnimState : public Behaviour {
public:
    std::string state;

    void WhenCreated() override {
        Get<Animator>()->OnExit([self = Ref<GhostHandAnimState>(this)](const std::string& left) {
            // self is tested because the animator can still call this after the behaviour has
            // gone.
            if (self && left == self->state) self->Tell(*self->ghostHandCache.GetCache(self->object()));
        });
    }

private:
    virtual void Tell(GhostHandController& hand) = 0;
    SceneObjectSingleCache<GhostHandController> ghostHandCache;
};
class GhostHandBornAnimState : public GhostHandAnimState {
    void Tell(GhostHandController& hand) override { hand.StartRun(); }
};
class GhostHandDeadAnimState : public GhostHandAnimState {
    void Tell(GhostHandController& hand) override { hand.DestroySelf(); }
};

CLASS(GhostHandController, RGPetController) {
    PATHS("shadow_lock");
    FIELDS(deadParticlePosition, deadParticles, lifeTime);
    METHODS(OnAtk);
    CLIP_EVENTS("OnAtk");
}
CLASS(GhostHandAnimState, Behaviour) { FIELDS(state); }
CLASS(GhostHandBornAnimState, GhostHandAnimState) {}
CLASS(GhostHandDeadAnimState, GhostHandAnimState) {}
