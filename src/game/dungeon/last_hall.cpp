/*
 * Darkens the lamps of a room once its floor is laid, then gives each its old light back when its
 * time comes. The list of lights carries the state: it is empty until they are put out, and
 * shrinks as they are lit. The room's `process` decides whether time runs.
 */
#include "game/dungeon/last_hall.h"

#include "game/dungeon/room.h"
#include "game/run/music_manager.h"

static constexpr Colour unlit{.36f, .33f, .5f};

void LastHall::PutOut() {
    const Ref<RGRoomX> room = Get<RGRoomX>();
    const Vec2 middle = room->Middle();
    for (int i = 0; i < object()->ChildCount(); ++i) {
        const Ref<Object> group = object()->Child(i);
        // Lights in these groups are left burning and never enter the list.
        if (group->name == "enemy_group" || group->name.starts_with("aisle")) continue;
        for (const Ref<Lamp>& lamp : group->GetAllInChildren<Lamp>()) {
            const Ref<SpriteRenderer> picture = lamp->Get<SpriteRenderer>();
            // From the middle of the lower wall they take fire along both sides.
            const float due = seconds * (1 - std::abs(SignedAngle({0, 1}, lamp->Position() - middle)) / 180);
            // The old values must be stored before the lines below overwrite them. With 1.6
            // seconds, a lamp straight below the middle is due at 0, one at the side at 0.8 and
            // one straight above at 1.6.
            lights.push_back({lamp, picture, lamp->strength, picture ? picture->glow : 0, picture ? picture->colour : Colour(), due});
            lamp->strength = 0;
            if (!picture) continue;
            picture->glow = 0;
            picture->colour = unlit;
            if (const Ref<Animator> flame = lamp->Get<Animator>()) flame->SetEnabled(false);
        }
    }
}

void LastHall::EveryFrame() {
    const int process = Get<RGRoomX>()->process;
    if (lights.empty()) {
        if (!Get<RGRoomX>()->floor_list.empty()) PutOut();
        return;
    }
    if (process == RoomState::not_entered) return;
    // Outside a fight one frame adds the whole span, and no lamp is due later than that, so all
    // light at once and without sound.
    since += process == RoomState::fight ? Time::RealDelta() : seconds;  // time stands still while his name is read
    std::erase_if(lights, [&](const Light& light) {
        // A lamp that isn't due stays in the list; one that no longer exists is dropped when its
        // time comes, with nothing to light.
        if (since < light.due || !light.lamp) return since >= light.due;
        light.lamp->strength = light.strength;
        if (light.picture) {
            light.picture->glow = light.glow;
            light.picture->colour = light.colour;
            if (const Ref<Animator> flame = light.lamp->Get<Animator>()) flame->SetEnabled(true);
            if (process == RoomState::fight) RGMusicManager::GetInstance()->PlayEffect(Sound::Named("lamp_lights"));
        }
        return true;
    });
    // This must follow in the same frame: with an empty list, the next one would take the hall for
    // untouched and put the lamps out again.
    if (lights.empty()) SetEnabled(false);
}

CLASS(LastHall, Behaviour) { FIELDS(seconds); }
