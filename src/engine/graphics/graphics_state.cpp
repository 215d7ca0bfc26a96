/*
 * Keeps the OpenGL objects that brushes share: the vertex layout, the index list, the shader
 * programs and the record of which texture has which slot. Open makes the one state once there is
 * a window, and Now hands it out until Close. For a batch, a brush asks SlotOf for slots while
 * gathering, then binds with Put and selects a program with Use, which builds it when first
 * needed. Rehearse goes through the usual combinations beforehand, a small step at a time, with
 * squares that can't be seen.
 */
#include "engine/graphics/graphics_state.h"

#include <cstddef>
#include <memory>
#include <numeric>
#include <string>
#include <vector>

#include "engine/app/application.h"
#include "engine/app/window.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/graphics/brush.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/shaders.h"

namespace engine {

static std::unique_ptr<GraphicsState> graphics;
// Counts the states made so far, so one opened after a Close gets a new number.
static int cards;
static constexpr int few = 4;  // pictures: the slots that the game's atlases take, as they come first

GraphicsState* GraphicsState::Now() { return graphics.get(); }

GraphicsState* GraphicsState::Open() {
    if (!Window::Open()) return nullptr;
    if (!graphics) graphics.reset(new GraphicsState);
    return graphics.get();
}

// From here on Now gives null, and brushes drop what they have gathered.
void GraphicsState::Close() { graphics.reset(); }

GraphicsState::GraphicsState() : number(++cards) {
    const GLubyte* maker = glGetString(GL_RENDERER);
    const std::string name = maker ? reinterpret_cast<const char*>(maker) : "";
    // These names belong to renderers that work on the processor. Running headless doesn't count
    // as slow.
    for (const char* soft : {"llvmpipe", "softpipe", "swrast", "SwiftShader"})
        slow = slow || (!Application::Headless() && name.find(soft) != name.npos);

    GLuint array, buffers[2];
    glGenVertexArrays(1, &array);
    glBindVertexArray(array);
    glGenBuffers(2, buffers);
    // Must be bound before DescribeCorners, because each attribute remembers the buffer bound at
    // that time.
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    Brush::DescribeCorners();

    std::vector<GLushort> order;
    // Two triangles a quad, sharing the diagonal: the second quad gets 4, 5, 6, 6, 5, 7. Indices
    // of 16 bits limit a batch to 16384 quads.
    for (int first = 0; first < most_quads * 4; first += 4)
        for (int corner : {0, 1, 2, 2, 1, 3}) order.push_back(GLushort(first + corner));
    // The vertex array remembers this binding, so drawing needs no further one.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, order.size() * sizeof order[0], order.data(), GL_STATIC_DRAW);

    // To a driver, an empty slot looks like one with an atlas, a sheet of letters or a target: their sides are powers of two or aren't.
    GLuint blank[target_unit];
    glGenTextures(target_unit, blank);
    for (int unit = 0; unit < target_unit; ++unit) {
        glActiveTexture(GLenum(GL_TEXTURE0 + unit));
        glBindTexture(GL_TEXTURE_2D, blank[unit]);
        // The first `few` slots get 4 by 3, the other picture slots 4 by 4, and the units after
        // them 3 by 3. No pixels are supplied.
        FillTexture(unit < most_pictures ? 4 : 3, unit < few || unit >= most_pictures ? 3 : 4, nullptr);
    }
}

// Puts the source together from shared pieces, with PICTURES as the number of textures it can
// read. If building fails this is logged, and the id is still returned, so Use doesn't build again
// for each batch.
GraphicsState::Built GraphicsState::Build(Program program, Reach reach) {
    namespace s = shaders;
    const int count = reach == one_target ? 1 : reach == few_pictures ? few : most_pictures;
    const std::string start = s::head + ("#define PICTURES " + std::to_string(count) + "\n") + s::pictures;
    const std::string corner = start + (program == light ? s::shine : "") + s::corner;
    // Indexed by Program, so the order here must be the same as there.
    const std::string pixel[] = {s::sprite, std::string(s::dusk) + s::sprite, s::shadow, s::light};
    const std::string fragment = start + pixel[program];
    const GLuint id = glCreateProgram();
    auto check = [&](auto ask, auto log, GLuint of, GLenum what) {
        GLint fine;
        char why[1000] = "";
        ask(of, what, &fine);
        if (!fine) log(of, sizeof why, nullptr, why), LogOnce(LogKind::error, std::string("A shader can't be built: ") + why);
    };
    for (auto [kind, text] : {std::pair{GL_VERTEX_SHADER, &corner}, {GL_FRAGMENT_SHADER, &fragment}}) {
        const char* source = text->c_str();
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        check(glGetShaderiv, glGetShaderInfoLog, shader, GL_COMPILE_STATUS);
        glAttachShader(id, shader);
        // Only marks it for deletion: an attached shader lives as long as its program holds it.
        glDeleteShader(shader);
    }
    glLinkProgram(id);
    check(glGetProgramiv, glGetProgramInfoLog, id, GL_LINK_STATUS);

    // glUniform calls go to the program in use, so this must come first.
    glUseProgram(id);
    const auto place = [id](const char* of) { return glGetUniformLocation(id, of); };
    GLint units[most_pictures];
    // Slot i reads texture unit i. The variant for a target has a single picture, which reads
    // target_unit.
    std::iota(std::begin(units), std::end(units), reach == one_target ? target_unit : 0);
    glUniform1iv(place("pictures"), count, units);
    // A program without this uniform gives location -1, which OpenGL silently ignores.
    glUniform1i(place("shadows"), shadows_unit);
    glUniform1i(place("lights"), lights_unit);
    ++made;
    return {id, place("size"), place("view"), place("frame")};
}

// Gives the slot for a texture, or -1 if the batch must be flushed first. It only keeps the
// record; binding is done by Put.
int GraphicsState::SlotOf(const Texture& texture, unsigned taken) {
    const auto use = [&](int slot) {
        slots[slot] = {&texture, ++uses};
        return slot;
    };
    // A texture that already has a slot keeps it, even if the batch has taken it: it is the same
    // picture.
    for (int i = 0; i < most_pictures; ++i)
        if (slots[i].holds == &texture) return use(i);
    int oldest = -1;
    const auto& atlases = Painter::Expected();
    for (int i = 0; i < most_pictures; ++i) {
        // The pointer is only compared. An atlas that no longer exists gives null, which opens its
        // slot to others.
        const Texture* const atlas = i < few && i < int(atlases.size()) ? atlases[std::size_t(i)].lock().get() : nullptr;
        const bool free = !(taken >> i & 1);
        // An atlas goes into its own slot or nowhere, so it doesn't push out another.
        if (atlas == &texture) return free ? use(i) : -1;
        // Others take the free slot that was unused for longest. With two atlases alive, slots 0
        // and 1 are kept for them.
        if (!atlas && free && (oldest < 0 || slots[i].used < slots[oldest].used)) oldest = i;
    }
    return oldest < 0 ? -1 : use(oldest);
}

// Any bit from slot 4 up asks for the larger program: slots 0 and 4 give 17, and 17 >> 4 is 1.
GraphicsState::Reach GraphicsState::ReachOf(unsigned taken) { return taken >> few ? pictures : few_pictures; }

void GraphicsState::Put(const Texture& texture, int unit) {
    const GLuint name = texture.Name();
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, name);
}

// Works on the texture bound to the active unit. The filter must be set, since OpenGL's default
// for shrinking expects mipmaps, and without them the texture would be incomplete.
void GraphicsState::FillTexture(int width, int height, const void* rgba) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
    for (auto which : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, which, GL_LINEAR);
    for (auto which : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, which, GL_CLAMP_TO_EDGE);
}

void GraphicsState::Use(Program program, Reach reach, Vec2 size) {
    Built& built = programs[program][reach];
    if (!built.id) built = Build(program, reach);
    glUseProgram(built.id);
    glUniform2f(built.size, size.x, size.y);
    // The view and frame are passed to the dusk program alone.
    if (program != dusk) return;
    glUniform3fv(built.view, 1, view);
    glUniform4fv(built.frame, 1, frame);
}

void GraphicsState::Blend(Blending how) {
    glEnable(GL_BLEND);
    glBlendEquation(how == strongest ? GL_MAX : GL_FUNC_ADD);
    // The source counts in full, so its colour must already be multiplied by its alpha; with alpha
    // 0 and some colour it adds light. GL_MAX ignores these factors.
    glBlendFunc(GL_ONE, how == over ? GL_ONE_MINUS_SRC_ALPHA : GL_ONE);
}

// `mask` writes 1 into the stencil and no colour; `inside` then draws where that 1 is, `outside`
// where it isn't. Colour writing stays off after `mask` until another mode is set.
void GraphicsState::Mask(Masking how) {
    if (how == unmasked)
        glDisable(GL_STENCIL_TEST);
    else
        glEnable(GL_STENCIL_TEST);
    const bool seen = how != mask;
    glColorMask(seen, seen, seen, seen);
    glStencilFunc(how == mask ? GL_ALWAYS : how == inside ? GL_EQUAL : GL_NOTEQUAL, 1, 255);
    glStencilOp(GL_KEEP, GL_KEEP, seen ? GL_KEEP : GL_REPLACE);
}

void GraphicsState::Rehearse() {
    constexpr double first = 1, between = .1;  // seconds: the start itself comes before
    // The first call only starts the clock. Later ones make at most one try each, a tenth of a
    // second apart, so the work is spread over many frames.
    if (next_try == 0) next_try = Time::Real() + first;
    if (rehearsed || Time::Real() < next_try) return;
    next_try = Time::Real() + between;
    rehearsed = !TryNext();
}

// False if there was nothing left to try.
bool GraphicsState::TryNext() {
    struct Pass {
        Program program;
        Reach reach;
        Blending blending;
        Masking masking;
        bool aside;  // not onto the screen
    };
    static constexpr Pass passes[] = {
        {shadow, few_pictures, strongest, unmasked, true},
        {light, few_pictures, added, unmasked, true},
        {dusk, few_pictures, over, unmasked, false},
        {shadow, few_pictures, over, mask, false},
        {dusk, few_pictures, over, inside, false},
        {dusk, few_pictures, over, outside, false},
        {sprites, few_pictures, over, unmasked, true},
        {sprites, few_pictures, over, unmasked, false},
        {sprites, pictures, over, unmasked, false},
        // As long as all atlases have slots of their own, nothing in a room needs these.
        {shadow, pictures, strongest, unmasked, true},
        {light, pictures, added, unmasked, true},
        {dusk, pictures, over, unmasked, false},
    };
    const std::vector<std::weak_ptr<Texture>>& atlases = Painter::Expected();
    // `tried` counts through the atlases first and then through the passes.
    if (tried < atlases.size()) {
        if (const auto atlas = atlases[tried++].lock()) Put(*atlas, SlotOf(*atlas, 0));
        return true;
    }
    // Leaves out the last three passes unless there are more atlases than kept slots, so those
    // three must stay at the end. Two atlases make 2 + 9 tries.
    if (tried - atlases.size() >= std::size(passes) - (atlases.size() > few ? 0 : 3)) return false;
    const Pass& pass = passes[tried++ - atlases.size()];
    // A slow renderer gets the passes other than `sprites` in a tiny target, too.
    const std::shared_ptr<Texture> aside = pass.aside || (slow && pass.program != sprites) ? MakeTarget(3, 3) : nullptr;
    glBindFramebuffer(GL_FRAMEBUFFER, aside ? aside->Canvas() : 0);
    glViewport(0, 0, 3, 3);
    Blend(pass.blending);
    Mask(pass.masking);
    Brush brush;
    brush.size = {3, 3};
    brush.Paint(Rect{1, 1, 1, 1}, Colour::clear);
    // Sent directly, because Flush would choose the program and reach by itself.
    brush.Send(*this, pass.program, pass.reach);
    brush.corners.clear();
    // Turns colour writing on again after a `mask` pass. Framebuffer, viewport and blending stay
    // as set here, so whoever draws next must set their own.
    Mask(unmasked);
    return true;
}

}  // namespace engine
