/*
 * Sends clouds drifting through rooms, darkens the side of a line where the hero isn't, and raises
 * ghosts. RoomFogCreator waits until its room has a size and then clones one cloud after another
 * without end. Each RoomFog looks after itself from there: it rises, drifts, fades and destroys
 * its own object. RoomMaskTrigger compares the hero's place with its own each frame and starts
 * routines only when the side changes. GhostFog acts only when a hero enters it.
 */
#include "game/dungeon/room_fog.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/dungeon/room.h"
#include "game/foundation/content/resources_util.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"

void RoomFog::WhenCreated() {
    img = Find("img")->Get<SpriteRenderer>();
    img->SetAlpha(0);
    img->object()->SetLocalScale(Random::Range(1.f, 1.75f));
}
void RoomFog::EveryFrame() { object()->Translate({move_speed * Time::Delta(), 0}); }
void RoomFog::FadeIn() { StartRoutine(FadingIn()); }
void RoomFog::FadeOut(float duration) { StartRoutine(FadingOut(duration)); }
// Waits a fifth longer than the crossing takes: 20 units at half a unit a second are 40 seconds,
// so the fading begins after 48.
void RoomFog::SetWidth(int width) { FadeOut(float(width) / move_speed * 1.2f); }

// Stops at half strength, after about a second and a half at the default speed. A FadeOut that
// began sooner would pull the same alpha the other way.
Routine RoomFog::FadingIn() {
    while (img->colour.a < .5f) {
        img->SetAlpha(std::max(0.f, img->colour.a + fade_speed * Time::Delta()));
        co_await NextFrame{};
    }
}
Routine RoomFog::FadingOut(float duration) {
    co_await Seconds{duration};
    while (img->colour.a > 0) {
        img->SetAlpha(std::max(0.f, img->colour.a - fade_speed * Time::Delta()));
        co_await NextFrame{};
    }
    Destroy(object());
}

void RoomFogCreator::WhenStarted() {
    const Ref<RGRoomX> room = Get<RGRoomX>();
    const bool boss_level = RGGameProcess::Inst()->EndsArea();
    // A room of kind end has fog only where the run says that the area ends.
    if (!room || !(room->room_type == RoomKind::battle || (room->room_type == RoomKind::end && boss_level))) return;
    proto = ResourcesUtil::Load("obj_fog_" + std::to_string(Random::Range(0, 3)));
    if (proto) StartRoutine(Releasing());
}

Routine RoomFogCreator::Releasing() {
    // A guest's generated room gets its size with the host's seed.
    const Ref<RGRoomX> room = Get<RGRoomX>();
    while (room->room_height == 0) co_await NextFrame{};
    width = room->room_width, height = room->room_height;
    // Higher rooms get clouds more often: at height 15 one comes every 10 to 20 seconds, the first
    // after 2 to 4. The wait above keeps the height from being zero here.
    const float least = 150.f / height, most = 300.f / height;
    co_await Seconds{Random::Range(least / 5, most / 5)};
    for (;;) {
        CreateFog();
        co_await Seconds{Random::Range(least, most)};
    }
}

void RoomFogCreator::CreateFog() {
    const Ref<Object> cloud = Clone(proto, object());
    const float x = Random::Range(-width / 2.f, -width / 4.f), y = Random::Range(-height / 2.f, height / 2.f);
    cloud->SetLocalPosition({x + 20, y + 20});
    const Ref<RoomFog> fog = cloud->Get<RoomFog>();
    fog->FadeIn();
    fog->SetWidth(width);
}

void RoomMaskTrigger::WhenCreated() {
    const Ref<SpriteMask> mask = Get<SpriteMask>();
    const Ref<SpriteRenderer> cover = PartOf<SpriteRenderer>(leftObject);
    if (mask && cover) mask->SetSortingLayer(cover->sorting_layer);
}
void RoomMaskTrigger::EveryFrame() {
    const Ref<RGController> own = Focus::OwnHero();
    if (!own || hero_is_left == (own->Position().x < Position().x)) return;
    hero_is_left = !hero_is_left;
    // Ends fades still under way, or two of them would pull one cover in opposite directions. The
    // new ones go on from the alpha already reached.
    StopRoutines();
    StartRoutine(Cover(rightObject, hero_is_left));
    StartRoutine(Cover(leftObject, !hero_is_left));
}
Routine RoomMaskTrigger::Cover(Ref<Object> area, bool dark) {
    const Ref<SpriteRenderer> cover = area->Get<SpriteRenderer>();
    while (dark ? cover->colour.a < 1 : cover->colour.a > 0) {
        cover->colour = {0, 0, 0, Clamp01(cover->colour.a + (dark ? 1.f : -1.f) * fadeSpeed * Time::Delta())};
        co_await NextFrame{};
    }
    cover->colour = {0, 0, 0, dark ? 1.f : 0.f};
}

// The ghost takes on the look and the animations of the hero who came in, if both have an
// Animator. It stands where the fog is, not where the hero is.
void GhostFog::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    const Ref<Object> ghost = Clone(phantom, object()->Parent());
    if (const Ref<Animator> moves = ghost->Get<Animator>(); moves && hero->anim) {
        moves->look = hero->anim->look;
        moves->SetController(hero->anim->controller);
    }
    ghost->SetPosition(Position());
    if (smoke) Clone(smoke, Position(), {}, Hits::TempObjects());
    RGMusicManager::Inst()->PlayEffect(audioClip);
}

CLASS(RoomFog, Behaviour) {
    FIELDS(move_speed, fade_speed);
    PATHS("img");
}
CLASS(RoomFogCreator, Behaviour) { METHODS(CreateFog); }
CLASS(RoomMaskTrigger, Behaviour) { FIELDS(leftObject, rightObject, fadeSpeed); }
CLASS(GhostFog, Behaviour) { FIELDS(phantom, smoke, audioClip); }
