// The scene "EventNpcTest": uses the smith or wishing wells over and over, until they give a wanted thing. The log tells how it went.
#pragma once

#include "game/game.h"

class DebugForm;

class AbstractEventNpcTester {
public:
    virtual ~AbstractEventNpcTester() = default;
    virtual std::string name() const = 0;
    virtual std::vector<std::string> paramNameList() const = 0;
    virtual void ExecuteTest(const std::vector<std::string>& parameters) = 0;

    Ref<Object> testGO;  // carries the running test
};

// One of each described class that derives from AbstractEventNpcTester.
class EventNpcTestFactory {
public:
    OrderedMap<std::string, std::shared_ptr<AbstractEventNpcTester>> testerDic;

    EventNpcTestFactory();
    AbstractEventNpcTester& Get(const std::string& name);  // raises an error if there is none
};

class EventNpcTest : public Behaviour {
public:
    std::vector<std::string> assetBundleNames;
    std::string testName;
    std::vector<std::string> paramNameList, paramValueList;
    bool canTest = false;

    void WhenStarted() override { StartRoutine(Prepare()); }
    void Choose(const std::string& name);  // the first tester for a name that isn't one
    void ExecuteTest();

private:
    Routine Prepare();
    void ShowParameters();

    std::optional<EventNpcTestFactory> testFactory;
    Ref<DebugForm> form;
};
