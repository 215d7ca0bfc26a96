// States with what happens on the way in, in them and on the way out, and the ways between them. Its owner calls Update every frame.
#pragma once

#include <functional>
#include <vector>

struct State {
    using Action = std::function<void()>;
    Action enter, update, exit;
    Action fristEnter, fristExit;  // once in its life, before the other one
    bool isFristEnter = true, isFristExit = true;
};

class StateMachine {
public:
    using Condition = std::function<bool()>;
    std::function<void(State* from, State* to)> OnStateChanged;
    std::vector<State*> stateList;

    explicit StateMachine(std::vector<State*> states = {}) : stateList(std::move(states)) {}
    State* GetCurrentState() const { return currentState; }
    bool IsCurrentState(const State* state) const { return state == currentState; }
    void Initial(State* state) { ChangeState(state); }
    void ChangeState(State* toState);
    void AddTransition(State* from, State* to, Condition condition) { transitions.push_back({from, to, std::move(condition)}); }
    void AddTransitionEvent(State* from, State* to, State::Action action) { transitionEvents.push_back({from, to, std::move(action)}); }
    void Update();

private:
    struct Transition {
        State *from, *to;
        Condition condition;
    };
    struct TransitionEvent {
        State *from, *to;
        State::Action action;
    };
    State* currentState = nullptr;
    std::vector<Transition> transitions;  // one update may take several, always onwards in this order
    std::vector<TransitionEvent> transitionEvents;
};
