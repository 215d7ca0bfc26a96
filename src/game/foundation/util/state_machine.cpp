/*
 * Runs the actions of the current state and moves to another when a condition holds or the owner
 * asks.
 */
#include "game/foundation/util/state_machine.h"

static void Call(const State::Action& action) {
    if (action) action();
}
static void Pass(bool& first, const State::Action& once, const State::Action& always) {
    if (first) {
        Call(once);
        first = false;
    }
    Call(always);
}

void StateMachine::ChangeState(State* toState) {
    if (toState == currentState) return;
    State* const old = currentState;
    if (old) Pass(old->isFristExit, old->fristExit, old->exit);
    for (std::size_t i = 0; i < transitionEvents.size(); ++i)
        if (transitionEvents[i].from == old && transitionEvents[i].to == toState) Call(transitionEvents[i].action);
    // From here on the new state is current: exit and the transition events still saw the old one,
    // while OnStateChanged and enter see the new one.
    currentState = toState;
    if (OnStateChanged) OnStateChanged(old, toState);
    Pass(toState->isFristEnter, toState->fristEnter, toState->enter);
}

void StateMachine::Update() {
    // update may change the state itself; the conditions are then tried from the new one.
    if (currentState) Call(currentState->update);
    for (std::size_t i = 0; i < transitions.size(); ++i)
        if (currentState && transitions[i].from == currentState && transitions[i].condition && transitions[i].condition())
            ChangeState(transitions[i].to);
}
