// What the blow of a shot or a blade does to whomever it meets. Whatever hurts without one, as fire and beams do, calls its victim's
// GetHurt.
#pragma once

#include <optional>

#include "game/game.h"

// A blow on its way. It hurts the other side alone: camp 0 are the enemies.
struct Blow {
    int damage = 0;
    int repel = 0;     // push for each point of damage
    int critical = 0;  // percent; even 0 is critical once in a hundred
    int camp = 0;
    float critic_factor = 2;  // on enemies
    float critic_push = 2;
    std::optional<Vec2> direction;  // of the push
    Ref<Object> source;             // damage and kills are its
    bool passes_boxes = false;
    bool passes_corpses = false;
    bool says_zero = true;          // enemies also feel a blow without damage
    bool critical_for_all = false;  // on heroes it only looks so
};

enum class Struck { nothing, enemy, hero, pet, box };

struct Landed {
    Struck whom = Struck::nothing;
    bool critical = false;
    explicit operator bool() const { return whom != Struck::nothing; }
};

// A service of the scene, or none. Where there is none, shots are too many to look for it each time.
template <class T> Ref<T> SceneService(Ref<T> (*find)()) {
    static Ref<T> here;
    static std::int64_t missed = -1;  // in which frame
    if (!here && missed != Time::Frame()) {
        here = find();
        if (!here) missed = Time::Frame();
    }
    return here;
}

struct Hits {
    static constexpr float most_push = 30;  // that an enemy takes of one blow

    static Landed Strike(const Blow& blow, const Ref<Collider>& other);
    static bool RollCritical(int critical);
    static void SayCritical(Vec2 position);
    // The effect of a hit, from the pool: twice as large and with a sound of its own where it was critical.
    static Ref<Object> Spark(const Template& effect, Vec2 position, bool critical = false);
    // A new blast, cloud or other thing among the scene's short-lived ones, whose damage is credited to `source`. With the levels of
    // the shot that leaves it, its own damage grows by the same share.
    static Ref<Object> Leave(const Template& kind, Vec2 position, const Ref<Object>& source, int levels = 0);
    static void Credit(const Ref<Object>& thing, const Ref<Object>& source);  // this is also what starts a cloud
    static void Play(const Sound& sound);                                     // none is silence
    // Where short-lived things of the scene hang; none where nobody plays.
    static Ref<Object> TempObjects();
};
