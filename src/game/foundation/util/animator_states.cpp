/*
 * Relays an animator's state changes to the components beside it. On starting, each relay
 * subscribes to the Animator on its own object; without one it does nothing. At each change it
 * asks the object for its listeners afresh, so one added later is heard too, and calls those whose
 * state name matches exactly.
 */
#include "game/foundation/util/animator_states.h"

#include "game/game.h"

class AnimatorStateEnterTrigger : public Behaviour {
public:
    void WhenStarted() override {
        if (const Ref<Animator> animator = Get<Animator>())
            animator->OnEnter([self = Ref<Behaviour>(this)](const std::string& state) {
                // The animator holds this callback, which can be called after the relay is gone.
                if (!self) return;
                for (const Ref<IStateEnterListener>& listener : self->object()->GetAll<IStateEnterListener>())
                    if (listener->EnterStateName() == state) listener->OnStateEnter();
            });
    }
};
class AnimatorStateExitTrigger : public Behaviour {
public:
    void WhenStarted() override {
        if (const Ref<Animator> animator = Get<Animator>())
            animator->OnExit([self = Ref<Behaviour>(this)](const std::string& state) {
                if (!self) return;
                for (const Ref<IStateExitListener>& listener : self->object()->GetAll<IStateExitListener>())
                    if (listener->ExitStateName() == state) listener->OnStateExit();
            });
    }
};

CLASS(AnimatorStateEnterTrigger, Behaviour) {}
CLASS(AnimatorStateExitTrigger, Behaviour) {}
