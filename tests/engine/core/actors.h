// Small behaviours that tests of the core act with.
#pragma once

#include <gtest/gtest.h>

#include <list>
#include <map>
#include <string>
#include <vector>

#include "engine/core/behaviour.h"
#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"

namespace engine {

inline std::vector<std::string> heard;  // what happened, in order

using Words = std::vector<std::string>;

// An empty world for each test.
class CoreTest : public testing::Test {
protected:
    void SetUp() override {
        World::Clear();
        heard.clear();
        errors = ErrorsLogged();
    }
    void TearDown() override { World::Clear(); }

    static void Frames(int count, double seconds = .02) {
        while (count-- > 0) World::Frame(seconds);
    }
    int NewErrors() {
        const int now = ErrorsLogged(), fresh = now - errors;
        errors = now;
        return fresh;
    }

private:
    int errors = 0;
};

// Tells of each of its hooks: "hero started 7".
class Teller : public Behaviour {
public:
    int number = 0;
    std::string breaks;   // in this hook
    std::string removes;  // its own object, in this hook
    std::string hides;

    void WhenCreated() override { Say("created"); }
    void WhenStarted() override { Say("started"); }
    void WhenEnabled() override { Say("enabled"); }
    void WhenDisabled() override { Say("disabled"); }
    void WhenDestroyed() override { Say("destroyed"); }
    void EveryFrame() override { Say("frame"); }
    void AfterFrames() override { Say("late"); }
    void EveryStep() override { Say("step"); }
    void Called() { Say("called"); }

private:
    void Say(const std::string& what);
};

struct Pouch {
    int coins = 0;
    std::vector<Ref<Object>> things;
    int holes = 0;  // not described
};

// Has a field of each kind that clones treat differently.
class Carrier : public Behaviour {
public:
    float weight = 1;
    Pouch pouch;
    Ref<Object> hand;
    Ref<Teller> friend_;
    std::vector<Ref<Object>> list;
    std::map<std::string, Ref<Object>> by_name;
    int secret = 0;  // not described
};

}  // namespace engine
