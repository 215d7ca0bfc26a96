// The loaded scene, and the frame that everything lives in:
// input, physics steps due (step hooks, solver, contacts), frame hooks, delayed calls, routines, tweens, animators with their
// clip events, after-frame hooks, layout and drawing, end-of-frame waits, destroys, scene change.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/data.h"
#include "engine/core/event.h"
#include "engine/core/ref.h"

namespace engine {

class Object;

struct Scene {
    // At the end of this frame everything but what survives is destroyed, and the scene's objects are made.
    static void Load(std::string_view name);
    static const std::string& Name();
    static bool Loading();                        // a change is due
    static Event<void(std::string)>& OnLoaded();  // after the new objects' creation hooks
};

// Makes object trees from content. `tree` is one node: {name, tag, layer, active, position, angle, flip, scale, components: [[class,
// {fields}]], children}.
Ref<Object> MakeObject(const Data& tree, Ref<Object> parent = {});
// `standing` hears of the template before its references are read: templates may name each other in a circle.
Ref<Object> MakeTemplate(const Data& tree, const std::function<void(Ref<Object>)>& standing = {});

// Where scenes ("Title") and templates ("flour_sack") come from. Without an answer a scene is empty, and a reference none.
void SetSceneSource(std::function<const Data*(const std::string& name)> source);
void SetTemplateSource(std::function<Ref<Object>(const std::string& name)> source);

// Steps the whole game; the application's loop and tests call it.
class World {
public:
    static void Frame(double real_seconds);
    static void Quit();  // after this frame
    static bool Quitting();
    static void Clear();             // destroys every object: tests begin with it
    static void Pause(bool paused);  // the application goes to the background
    static bool Paused();
    static void Focus(bool focused);

    // Where the other parts of the engine hang themselves into the frame.
    enum Stage { input, physics, animation, layout, draw, frame_end };
    static void At(Stage stage, std::function<void(float seconds)> run);
};

}  // namespace engine
