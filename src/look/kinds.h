// The kinds of things that duskward-look shows, and how each is set to work.
#pragma once

#include "look/studio.h"

struct SubjectKind {
    std::string name;
    double at;                                                          // seconds after which such a thing is at its best
    float zoom;                                                         // half the height to see; 0: the whole room
    std::function<bool(const Template&)> holds;                         // is this template of the kind?
    std::function<Ref<Object>(Studio&, const std::string& name)> show;  // opens the studio, and answers the subject
};

const std::vector<SubjectKind>& SubjectKinds();
