// What a spell leaves of a foe.
#include "pack/art/kit/parts.h"

namespace art {

namespace {

// Filled in by position in flock()'s calls below, so the order of the fields matters.
struct Breed {
    Ramp wool, face;
    bool wrapped = false;  // in bandages: it hasn't quite forgotten what it was
    bool horned = false;
};

struct Gait {
    // bob moves the whole sheep, head the head alone on top of that, and stride spreads the legs.
    // The defaults are a sheep standing still.
    int bob = 0, stride = 0, head = 0;
    const char* eye = "W0/00";
};

}  // namespace

static Shape fleece(int x, int y) {
    Shape wool = oval(x + 1, y + 1, 15, 11, 2.4);
    // Seven tufts round the edge are joined to the middle before drawing, so the fleece is one
    // Shape and can also serve as a mask.
    for (auto [dx, dy] : {std::pair{0, 2}, {3, -1}, {8, -1}, {11, 2}, {0, 6}, {4, 7}, {9, 7}}) wool = wool | oval(x + dx, y + dy, 7, 6, 2);
    return wool;
}

static Art& coat(Art& a, Breed breed, int x, int y) {
    a.part(fleece(x, y), breed.wool, 1, 2);
    // Built here because the curl takes the darkest letter of the breed's own wool.
    const std::string curl{breed.wool.lo, ' ', ' ', '/', ' ', breed.wool.lo, breed.wool.lo};
    if (!breed.wrapped) return a.put(x + 3, y + 3, curl).put(x + 9, y + 2, curl).put(x + 6, y + 7, curl);
    for (int at : {3, 9})
        a.part(fleece(x, y) & poly({{x + at + 2, y - 2}, {x + at + 5, y - 2}, {x + at + 1, y + 14}, {x + at - 2, y + 14}}), bone, 0, 1,
               false);
    return a;
}

static Art sheep(Breed breed, Gait gait = {}) {
    Art a(28, 23);
    const int y = 5 + gait.bob, head = y - 1 + gait.head;
    // The legs move against each other: stride 2 puts them at 8 and 12, stride -2 at 4 and 16.
    for (auto [x, way] : {std::pair{6, 1}, {14, -1}}) a.part(box(x + gait.stride * way, y + 11, 3, 6), breed.face, 0, 1);
    coat(a, breed, 2, y);
    if (breed.wrapped) a.put(1, y + 8 + gait.stride / 2, "II/G");
    a.part(oval(17, head + 1, 9, 9, 2.4), breed.face, 1, 1).part(oval(17, head - 1, 7, 4, 2), breed.wool, 1, 1);
    if (breed.horned)
        a.part(oval(13, head - 1, 8, 8, 2) - oval(16, head + 2, 3, 3, 2) - box(18, head + 4, 4, 4), gold, 1, 1);
    else
        a.part(oval(14, head + 3, 5, 3, 2), pink, 0, 1);
    return a.put(21, head + 4, gait.eye).put(24, head + 7, "x").rim().outline().mark("pivot", 12, 22);
}

static Art sheep_dead(Breed breed) {
    Art a(28, 20);
    // The legs come first and stick up from row 1, with the fleece over their lower ends.
    for (int x : {6, 13}) a.part(box(x, 1, 3, 7), breed.face, 0, 1);
    coat(a, breed, 2, 6).part(oval(17, 11, 10, 8, 2.4), breed.face, 1, 1);
    return a.put(21, 13, "W W/ W/W W").rim().outline().mark("pivot", 12, 19);
}

static void flock(const std::string& name, Breed breed) {
    add(name + "_idle", sheep(breed), sheep(breed, {.head = 1}));
    // The legs pass under the body in the second and fourth frames, which are also the raised
    // ones.
    add(name + "_run", sheep(breed, {.stride = 2}), sheep(breed, {.bob = -2}), sheep(breed, {.stride = -2}), sheep(breed, {.bob = -1}));
    add(name + "_attack", sheep(breed, {.head = 4, .eye = "WW/WW"}));
    add(name + "_hurt", sheep(breed, {.head = -1, .eye = "W/ W/W"}));
    add(name + "_dead", sheep_dead(breed));
}

SPRITES {
    flock("sheep", {"78W", "DGH"});
    flock("sheep_wrapped", {pink, skin, true});
    flock("sheep_wrapped_elite", {red, skin, true, true});
}

}  // namespace art
