// What it costs to draw a finished level, and to leave it undrawn.
#include <benchmark/benchmark.h>

#include "engine/app/application.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/renderers.h"

using namespace engine;

// Seven thousand things of six atlases, as a level's rooms hold them: floor and walls, furniture with shadows, shots that glow.
static void BuildLevel() {
    // Starts the application itself, without window or sound, so whoever calls this must end with
    // Application::Stop.
    Options options;
    options.headless = options.silent = true;
    Application::Start(options);
    std::vector<Sprite> pictures;
    for (int atlas = 0; atlas < 6; ++atlas) {
        // Four bytes a pixel make 16 MB for each atlas. The fill differs from one to the next:
        // 255, 235 and so on down to 155.
        const auto texture = MakeTexture(2048, 2048, [atlas] { return Texture::Pixels(2048 * 2048 * 4, std::uint8_t(255 - atlas * 20)); });
        for (int i = 0; i < 20; ++i) {
            SpriteInfo info;
            info.texture = texture;
            // The last area starts at (1900, 1710), so with its 16 by 16 it still lies inside the
            // atlas.
            info.area = {float(i * 100), float(i * 90), 16, 16};
            pictures.push_back(Sprite::Make("thing", info));
        }
    }
    const Ref<Object> eye = Object::Make("camera");
    eye->SetPosition({50, 35});
    eye->Add<Camera>();
    for (int i = 0; i < 7000; ++i) {
        const Ref<Object> thing = Object::Make("thing");
        thing->SetPosition({float(i % 100), float(i / 100)});
        const Ref<SpriteRenderer> r = thing->Add<SpriteRenderer>();
        // 7 and 120 have no common factor, so all 120 pictures are used in turn. With twenty to an
        // atlas, the atlas changes about every third thing.
        r->sprite = pictures[std::size_t(i * 7) % pictures.size()];
        // Nine of ten go to the floor; of the rest, 10, 30 and 50 are characters, while 0, 20 and
        // 40 are effects.
        r->sorting_layer = i % 10 ? "Floor" : i % 20 ? "Character" : "Effect";
        r->lit = i % 10 ? 1 : 0;
        r->shadow = i % 10 ? 0 : 1;
        r->glow = i % 50 ? 0 : 1;
        if (i % 70 == 0) r->material.Switch("HIT_ON", true);
    }
    for (int i = 0; i < 40; ++i) {
        const Ref<Object> lamp = Object::Make("lamp");
        lamp->SetPosition({float(i % 8 * 12), float(i / 8 * 14)});
        lamp->Add<Lamp>();
    }
}

static void DrawLevel(benchmark::State& state) {
    BuildLevel();
    Painter::Frame();  // brings the atlases to the card
    for (auto _ : state) Painter::Frame();
    // Read before Stop, and it tells of the last frame drawn, not of their sum.
    state.counters["draw calls"] = Painter::DrawCalls();
    Application::Stop();
}
BENCHMARK(DrawLevel)->Unit(benchmark::kMillisecond);

static void StepUndrawnLevel(benchmark::State& state) {
    BuildLevel();
    for (auto _ : state) Application::Step();
    Application::Stop();
}
BENCHMARK(StepUndrawnLevel)->Unit(benchmark::kMicrosecond);
