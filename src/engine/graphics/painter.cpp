/*
 * Keeps the list of renderers that are switched on, lets the moving ones step, and paints a
 * picture when one is shown or a capture is wanted. A picture is made of cameras with targets of
 * their own, then the other cameras, then what lies on the glass. For each camera a Scene picks
 * and sorts what it sees; light, masks and sorted things are drawn from it, then texts and the
 * callbacks for the world on top. Callbacks stay registered from frame to frame, while wanted
 * captures are used up by the next frame.
 */
#include "engine/graphics/painter.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <optional>

#include "engine/app/application.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/figure.h"
#include "engine/graphics/graphics_state.h"
#include "engine/graphics/light.h"
#include "engine/graphics/renderers.h"
#include "engine/physics/on_the_way.h"

namespace engine {

std::vector<Camera*> Painter::cameras;

// A renderer's place is its index in shown, or -1 when it is off. The order in here means nothing,
// as Scene sorts. moving holds those of them whose Moves() is true.
static std::vector<Renderer*> shown, moving;
static std::vector<std::function<void(Brush&)>> on_glass;
static std::vector<std::function<void(Brush&, const Camera&)>> in_world;
static std::vector<std::string> wanted;  // files of captures
static RoomLight room;
static std::shared_ptr<Texture> coarse;
static int calls;

void Renderer::Switched(bool on) { Painter::List(this, on); }

void Painter::List(Renderer* renderer, bool on) {
    if (on == (renderer->place >= 0)) return;
    if (on) {
        renderer->place = int(shown.size());
        shown.push_back(renderer);
        if (renderer->Moves()) moving.push_back(renderer);
    } else {
        // The last one fills the gap: if number 1 of 5 goes, number 4 becomes number 1. place is
        // set to -1 only afterwards, because when the last one itself goes, the next line writes
        // to it.
        shown[renderer->place] = shown.back();
        shown[renderer->place]->place = renderer->place;
        shown.pop_back();
        renderer->place = -1;
        // Moves() must answer here as it did when the renderer was listed, or it stays in moving
        // after it is switched off.
        if (renderer->Moves()) std::erase(moving, renderer);
    }
}

void Painter::OnGlass(std::function<void(Brush&)> draw) { on_glass.push_back(std::move(draw)); }
void Painter::InWorld(std::function<void(Brush&, const Camera&)> draw) { in_world.push_back(std::move(draw)); }

void Painter::Step() {
    const bool seen = Application::Drawing() || !wanted.empty();
    std::optional<OnTheWay> shown;
    if (seen) shown.emplace();  // trails and sparks begin where a thing is seen
    // This walks the list itself, so a Step must not switch moving renderers on or off.
    for (Renderer* r : moving) r->Step(Time::Delta(), Time::RealDelta());
    if (seen) Frame();
}

int Painter::DrawCalls() { return calls; }

std::vector<std::weak_ptr<Texture>>& Painter::Expected() {
    static std::vector<std::weak_ptr<Texture>> expected;
    return expected;
}

void Painter::Frame() {
    GraphicsState* graphics = GraphicsState::Open();
    if (graphics) {
        if (!Application::Headless()) graphics->Rehearse();
        // Set to zero after the rehearsal, so that calls counts this picture alone.
        graphics->calls = 0;
        Paint(nullptr);
        calls = graphics->calls;
    }
    if (wanted.empty()) return;
    const int w = Screen::Width(), h = Screen::Height();
    Texture::Pixels read(std::size_t(w) * h * 4), upright(read.size());
    if (graphics) glReadPixels(0, 0, w, h, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    // OpenGL hands out the lowest row first, and files begin with the top one: of 3 rows, row 0 is
    // taken from row 2.
    for (int y = 0; y < h; ++y) std::copy_n(&read[std::size_t(h - 1 - y) * w * 4], w * 4, &upright[std::size_t(y) * w * 4]);
    // What alpha the drawing left behind must not make the saved picture see-through.
    for (std::size_t i = 3; i < upright.size(); i += 4) upright[i] = 255;
    for (const std::string& file : wanted) SavePicture(upright, w, h, file);
    wanted.clear();
}

void Painter::Close() {
    // These targets lie on the card, so they are let go before it is closed.
    room = {};
    coarse = nullptr;
    GraphicsState::Close();
}

// Sets target, viewport and blending together, as drawing the room's light or another camera
// leaves its own behind.
static void Onto(const Texture* target, Vec2 size) {
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->Canvas() : 0);
    glViewport(0, 0, int(size.x), int(size.y));
    GraphicsState::Blend(GraphicsState::over);
}

void Painter::Paint(const Texture* onto) {
    const int w = onto ? onto->width : Screen::Width(), h = onto ? onto->height : Screen::Height();
    const GLuint canvas = onto ? onto->Canvas() : 0;
    glBindFramebuffer(GL_FRAMEBUFFER, canvas);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);

    // A sorted copy; cameras of equal order go by id, so they don't change places between frames.
    std::vector<Camera*> order = cameras;
    std::sort(order.begin(), order.end(),
              [](Camera* a, Camera* b) { return a->order != b->order ? a->order < b->order : a->Id() < b->Id(); });
    // Others may show what these draw.
    for (const Camera* c : order)
        if (c->target) Paint(*c, c->target.get());
    for (const Camera* c : order)
        if (!c->target) Paint(*c, onto);

    Brush brush;
    brush.size = {float(w), float(h)};
    Onto(onto, brush.size);
    for (const auto& draw : on_glass) {
        // One callback may move the brush; the next begins in plain screen pixels again.
        brush.place = {};
        draw(brush);
    }
    brush.Flush();
}

// What a camera sees, in the order in which it is drawn.
struct Painter::Scene {
    struct Due {
        std::uint64_t rank, part;  // part: of a figure, among its other ones
        Renderer* renderer;
        // The id decides last, so that things at the same place don't flicker by changing their
        // order.
        bool operator<(const Due& o) const {
            return rank != o.rank ? rank < o.rank : part != o.part ? part < o.part : renderer->Id() < o.renderer->Id();
        }
    };
    std::vector<Due> things, letters;
    std::vector<Renderer*> masks, near;  // near ones throw light and shadow, also from beyond the view

    Scene(const Camera& camera, Rect view) {
        const float reach = RoomLight::reach;
        const int usual = SortingLayer("Default");
        const Rect around = {view.x - reach, view.y - reach, view.w + 2 * reach, view.h + 2 * reach};
        for (Renderer* r : shown) {
            // The & 31 keeps the shift within the bits: layer 33 counts as layer 1.
            if (!(camera.layers >> (r->object()->layer & 31) & 1)) continue;
            const Rect bounds = r->Bounds();
            if (!bounds.Overlaps(around)) continue;
            // Asked before the test against the view itself, so that a lamp or a wall just outside
            // still throws its light or shadow in.
            if (r->shadow > 0 || r->glow > 0) near.push_back(r);
            if (!bounds.Overlaps(view) || r->colour.a <= 0) continue;
            // Masks need no order. Texts from the default layer upwards are kept apart, to be
            // drawn sharply over the rest; those on lower layers stay among the things.
            if (r->Kind() == Renderer::a_mask)
                masks.push_back(r);
            else
                (r->Kind() == Renderer::a_text && r->Layer() >= usual ? letters : things).push_back(Place(*r));
        }
        std::sort(things.begin(), things.end());
        std::sort(letters.begin(), letters.end());
    }

    static Due Place(Renderer& r) {
        const int figures = FiguresLayer();
        // Without lift, as what is raised is sorted by where it would stand: y 5 with lift 2
        // counts as 3.
        const std::uint64_t own = Rank(r.Layer(), r.order, r.object()->Position().y - r.lift + r.depth);
        if (r.Layer() == figures)
            if (const Ref<Figure> figure = Figure::Of(r.object()))
                return {Rank(figures, figure->order, figure->Position().y - figure->lift), own, &r};
        return {own, 0, &r};
    }
    static std::uint64_t Rank(int layer, int order, float height) {
        // What stands lower comes later. The bits of a float count upwards, those of a negative one downwards.
        const std::uint32_t bits = std::bit_cast<std::uint32_t>(-height);
        // Height 3 gives 0x3fbfffff, height 2 gives 0x3fffffff and height -1 gives 0xbf800000, so
        // the numbers grow as things stand lower.
        const std::uint32_t place = bits >> 31 ? ~bits : bits | 1u << 31;
        // Order is held within 24 bits and shifted to begin at 0: order -1 becomes 8388607, order
        // 0 becomes 8388608. The layer has the 8 bits above, so it must stay below 256.
        const std::uint64_t within = std::uint64_t(std::clamp(order, -(1 << 23), (1 << 23) - 1) + (1 << 23));
        return std::uint64_t(layer) << 56 | within << 32 | place;
    }
};

static Matrix Placing(Rect view, Rect frame) {
    // One zoom, from the heights, serves both directions: a view 9 high in a frame 1080 high gives
    // 120, and with view.x 10 and frame.x 0 the unit 12 lies at pixel 240.
    const float zoom = frame.h / view.h;
    return {zoom, 0, 0, zoom, frame.x - view.x * zoom, frame.y - view.y * zoom};
}

void Painter::Paint(const Camera& camera, const Texture* onto) {
    const Rect view = camera.View(), frame = camera.Frame();
    // Placing divides by the height of the view.
    if (view.w <= 0 || view.h <= 0 || frame.w < 1 || frame.h < 1) return;
    const Vec2 size = onto ? Vec2{float(onto->width), float(onto->height)} : Vec2{float(Screen::Width()), float(Screen::Height())};
    const Scene scene(camera, view);
    Brush brush;
    if (GraphicsState::Now()->slow && !camera.target) {
        // As many pixels as the pictures have, stretched over the screen: a fifth of the work.
        const float x = std::floor(view.x * pixels_per_unit), y = std::floor(view.y * pixels_per_unit);
        const int w = int(view.w * pixels_per_unit) + 2, h = int(view.h * pixels_per_unit) + 2;
        if (!coarse || coarse->width != w || coarse->height != h) coarse = MakeTarget(w, h);
        const Rect whole = {0, 0, float(w), float(h)};
        // The view, moved down to whole pixels of the pictures and a little larger, so that they
        // don't swim as the camera moves. The clip to frame cuts off the rest.
        const Rect wide = {x / pixels_per_unit, y / pixels_per_unit, whole.w / pixels_per_unit, whole.h / pixels_per_unit};
        Paint(scene, camera, wide, whole, coarse.get(), whole.Size());
        Onto(onto, size);
        brush.size = size;
        brush.PushClip(frame);
        brush.place = Placing(view, frame);
        brush.Paint(CornersOf(wide), *coarse, whole);
    } else {
        Paint(scene, camera, view, frame, onto, size);
        brush.size = size;
        brush.PushClip(frame);
        brush.place = Placing(view, frame);
    }
    // This brush is not given the dusk program, and it draws at the resolution of onto even if the
    // room was painted coarsely.
    for (const Scene::Due& d : scene.letters) d.renderer->Draw(brush);
    const Matrix place = brush.place;
    for (const auto& draw : in_world) {
        brush.place = place;
        draw(brush, camera);
    }
    brush.PopClip();
}

void Painter::Paint(const Scene& scene, const Camera& camera, Rect view, Rect frame, const Texture* onto, Vec2 size) {
    // It binds targets of its own, so it must be done before Onto chooses ours.
    if (camera.dusk) room.Draw(*GraphicsState::Now(), view, frame, scene.near);
    Onto(onto, size);
    Brush brush;
    brush.size = size;
    brush.PushClip(frame);
    brush.place = Placing(view, frame);
    // Clearing ignores the viewport but keeps to the scissor, so other cameras' frames stay as
    // they are.
    glEnable(GL_SCISSOR_TEST);
    glScissor(int(std::lround(frame.x)), int(std::lround(frame.y)), int(std::lround(frame.w)), int(std::lround(frame.h)));
    glClearColor(camera.background.r, camera.background.g, camera.background.b, camera.background.a);
    // With a background of alpha 0, what earlier cameras painted shows through. The stencil is
    // emptied in any case, or their masks would count here.
    glClear((camera.background.a > 0 ? GL_COLOR_BUFFER_BIT : 0) | GL_STENCIL_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);

    if (!scene.masks.empty()) {
        brush.program = GraphicsState::shadow;
        GraphicsState::Mask(GraphicsState::mask);
        for (Renderer* m : scene.masks) m->Draw(brush);
        brush.Flush();
        GraphicsState::Mask(GraphicsState::unmasked);
    }

    brush.program = camera.dusk ? GraphicsState::dusk : GraphicsState::sprites;
    int masked = 0;
    for (const Scene::Due& d : scene.things) {
        // Waiting quads belong to the old masking, so they go out before it changes. Neighbours
        // with the same masking share their draw calls.
        if (d.renderer->Masked() != masked) {
            brush.Flush();
            masked = d.renderer->Masked();
            GraphicsState::Mask(masked == 0 ? GraphicsState::unmasked : masked == 1 ? GraphicsState::inside : GraphicsState::outside);
        }
        d.renderer->Draw(brush);
    }
    brush.PopClip();
    GraphicsState::Mask(GraphicsState::unmasked);
}

void Screen::Capture(const std::string& file) { wanted.push_back(file); }

// Paints at once, unlike Capture, which waits for the next frame. If nothing is being drawn or
// there is no card, the texture comes back unpainted.
std::shared_ptr<Texture> Screen::CaptureTexture() {
    auto texture = MakeTarget(Width(), Height());
    if (Application::Drawing() && GraphicsState::Open()) Painter::Paint(texture.get());
    return texture;
}

}  // namespace engine
