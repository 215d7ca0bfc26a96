// The graphics card as the brush knows it: programs, buffers, and which textures lie where.
#pragma once

#include <epoxy/gl.h>

#include <array>
#include <cstdint>

#include "engine/core/math.h"

namespace engine {

struct Texture;

class GraphicsState {
public:
    static constexpr int most_pictures = 8, shadows_unit = 8, lights_unit = 9, target_unit = 10, work_unit = 11;
    static constexpr int most_quads = 16384;

    enum Program { sprites, dusk, shadow, light };      // dusk: sprites in the room's light
    enum Reach { one_target, few_pictures, pictures };  // one that the card has painted; those in the atlases' slots; any eight
    enum Blending { over, added, strongest };           // what is drawn, and what is there
    enum Masking { unmasked, inside, outside, mask };   // mask: nothing is seen of it, but it says where inside is

    // None without a window. Every new context is a new card.
    static GraphicsState* Now();
    static GraphicsState* Open();
    static void Close();

    // A driver makes a shader anew for another kind of texture in a slot. So the game's atlases have the first ones for themselves, and
    // sheets of letters and whatever else there is share the rest. -1: the brush has taken all.
    int SlotOf(const Texture& texture, unsigned taken);
    static Reach ReachOf(unsigned taken);  // a bit for each slot
    static void Put(const Texture& texture, int unit);
    void Use(Program program, Reach reach, Vec2 size);
    static void FillTexture(int width, int height, const void* rgba);  // the bound one
    static void Blend(Blending how);
    static void Mask(Masking how);

    // The first picture that is drawn with a shader waits until the driver has made it. While little happens, each is tried out on
    // a pixel that nobody sees: one in some frames, until all are ready.
    void Rehearse();
    bool Rehearsed() const { return rehearsed; }

    int number = 0;     // of this card, since the start
    int calls = 0;      // draw calls since somebody looked
    int made = 0;       // programs
    bool slow = false;  // no card at all: the processor does its work, and somebody waits for every picture

    // The evening's settings, for the dusk program.
    float view[3] = {}, frame[4] = {};

private:
    GraphicsState();
    struct Built {
        GLuint id = 0;
        GLint size, view, frame;
    };
    Built Build(Program program, Reach reach);
    bool TryNext();

    Built programs[light + 1][pictures + 1];
    struct Slot {
        const Texture* holds = nullptr;  // it may be gone
        std::uint64_t used = 0;
    };
    std::array<Slot, most_pictures> slots;
    std::uint64_t uses = 0;
    std::size_t tried = 0;
    double next_try = 0;
    bool rehearsed = false;
};

}  // namespace engine
