// What a clip and a controller consist of once their texts are read. The packer looks at it too, to find what names nothing.
#pragma once

#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/core/data.h"

namespace engine {

// A method called on the components of the animator's object.
struct ClipEvent {
    float at;  // seconds
    std::string method;
    std::shared_ptr<const Data> argument;  // none, or one constant
};

// What a track changes on which child.
struct ClipTarget {
    enum Kind { sprite, position, angle, scale, colour, alpha, active, flip, enabled };
    std::string path;  // "" is the animator's own object
    Kind kind;
    std::string component;  // whose enabled flag
    bool operator==(const ClipTarget&) const = default;
};

struct ClipKey {
    float at;
    float value[4];       // a place, an angle, a colour; 1 for on
    std::string picture;  // "*_run": the star is the animator's look
};

struct ClipTrack {
    ClipTarget target;
    bool jumps = false;  // from key to key instead of gliding
    std::vector<ClipKey> keys;
    std::string frames;  // instead of keys: all frames of this picture,
    float rate = 0;      // so many a second, over and over
};

struct Clip {
    std::string name;
    float length = 0;
    bool fixed_length = false;  // else it lasts as long as its frames, at least `length`
    std::vector<ClipEvent> events;
    std::vector<ClipTrack> tracks;

    // Both throw std::runtime_error with what is wrong in the text.
    static std::shared_ptr<const Clip> Read(const std::string& name, const Data& description);
    static void Make(const std::string& name, const Data& description);  // for all controllers to find
};

struct Condition {
    enum Kind { set, unset, less, less_equal, more, more_equal, equal, differs, done, past } kind;
    int parameter = -1;
    double value = 0;
};
struct Move {
    int to;
    bool by_trigger = false;
    std::vector<Condition> conditions;
};

struct StateInfo {
    struct Track {
        int target;  // which of the controller's
        const ClipTrack* track;
    };
    std::string name;
    std::shared_ptr<const Clip> clip;  // none for a state that shows nothing
    bool loop = false;
    float speed = 1;
    int speed_by = -1;  // a parameter that multiplies it
    std::vector<Move> moves;
    std::vector<Track> tracks;
};

struct ControllerInfo {
    struct Parameter {
        std::string name;
        double value;
        bool trigger;
    };
    std::string name;
    std::string look;  // instead of the animator's
    std::vector<Parameter> parameters;
    std::vector<StateInfo> states;  // the first one is the entry
    std::vector<Move> any_moves;    // from every state
    std::vector<ClipTarget> targets;

    int FindParameter(std::string_view parameter) const;  // -1 if there is none
    int FindState(std::string_view state) const;
};

}  // namespace engine
