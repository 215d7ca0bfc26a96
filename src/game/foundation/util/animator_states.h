#pragma once

#include <string>

// Components that want to hear of a state of the animator beside them. The relay stands on the same object.
class IStateEnterListener {
public:
    virtual ~IStateEnterListener() = default;
    virtual std::string EnterStateName() = 0;
    virtual void OnStateEnter() = 0;
};
class IStateExitListener {
public:
    virtual ~IStateExitListener() = default;
    virtual std::string ExitStateName() = 0;
    virtual void OnStateExit() = 0;
};
