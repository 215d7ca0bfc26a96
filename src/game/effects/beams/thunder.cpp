/*
 * Draws a line between two objects for a short while. Strike takes an arc from the pool and calls
 * SetUp, which ties it to both ends and plans its return; after that AfterFrames moves, dims and
 * scrolls it every frame. OnTaken resets age, picture offset and brightness, which would otherwise
 * remain from the last use.
 */
#include "game/effects/beams/thunder.h"

#include <algorithm>

#include "game/bullets/hits.h"

void Thunder::WhenCreated() {
    line = Get<LineRenderer>();
    head_transform = object()->Child(0);
    tail_transform = object()->Child(1);
    head_sprite = head_transform->Get<SpriteRenderer>();
    tail_sprite = tail_transform->Get<SpriteRenderer>();
}

void Thunder::OnTaken() {
    start_time = 0;
    texture_offset = {};
    AlphaSetting(1);
}

void Thunder::SetUp(Ref<Object> start, Ref<Object> end, float time, float thick) {
    from = start;
    to = end;
    life_time = time;
    size = thick / 2;
    head_transform->SetLocalScale(size);
    tail_transform->SetLocalScale(size);
    UpdatePosition();
    CallLater("Destroying", life_time);
}

void Thunder::Destroying() {
    // If it is stored early, the planned call must go too, or it would cut short the arc's next
    // use.
    CancelCalls("Destroying");
    PrefabPool::Inst()->Store(object());
}

void Thunder::UpdatePosition() {
    const Vec2 start = from->Position(), end = to->Position() + Vec2{0, .5f}, raised{0, size};
    line->points = {start, end};
    head_transform->SetPosition(start + raised);
    tail_transform->SetPosition(end + raised);
}

static float At(const std::vector<float>& gradient, float share) {
    if (gradient.empty()) return 1;
    // With {1, 1, 0} and a share of .75 the place is 1.5, halfway between the second and third
    // values, so the result is .5. At a share of 1, right is held at the last entry.
    const float place = share * float(gradient.size() - 1);
    const std::size_t left = std::size_t(place), right = std::min(left + 1, gradient.size() - 1);
    return std::lerp(gradient[left], gradient[right], place - float(left));
}

void Thunder::AfterFrames() {
    start_time += Time::Delta();
    // When either end is gone, the arc stays where it was last and goes on fading.
    if (from && to) UpdatePosition();
    // A life_time of 0 goes straight to the gradient's last value instead of dividing by it.
    AlphaSetting(At(gradient, life_time > 0 ? std::clamp(start_time / life_time, 0.f, 1.f) : 1));
    texture_offset.x += speed * Time::Delta();
    line->material.Set("_OffsetX", texture_offset.x);
}

void Thunder::AlphaSetting(float alpha) {
    line->colour = line->end_colour = line->colour.Alpha(alpha);
    head_sprite->colour = tail_sprite->colour = head_sprite->colour.Alpha(alpha);
}

void Thunder::Strike(const Template& kind, const Ref<Object>& from, const Ref<Object>& to, float life_time) {
    const Ref<Object> made = kind ? PrefabPool::Inst()->Take(kind) : Ref<Object>();
    if (!made) return;
    made->SetParent(Hits::TempObjects());
    const Ref<Object> shadow = to->Find("shadow");
    // The width of the target's shadow sets the thickness, and SetUp halves it: 1.2 gives a size
    // of .6. Without a shadow it counts as 1.
    made->Get<Thunder>()->SetUp(from, to, life_time, shadow ? shadow->LocalScale().x : 1);
}

CLASS(Thunder, Behaviour) {
    FIELDS(gradient, speed);
    METHODS(Destroying);
}
