#include "game/bosses/boss_presence.h"

#include "engine/graphics/figure.h"
#include "game/bosses/boss_controller.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"
#include "game/run/hit_stop.h"
#include "game/run/music_manager.h"

void BossPresence::WhenCreated() {
    boss = Get<RGEBossController>();
    body = Find("img/body")->Get<SpriteRenderer>();
    warning = Find("warning")->Get<SpriteRenderer>();
    omen = Find("omen")->Get<SpriteRenderer>();
    gaze = Object::Make("gaze", object());
    above_head = warning->object()->LocalPosition();
    calm_look = Get<Animator>()->look;
}

void BossPresence::EveryFrame() {
    if (of_clip) body->sprite = std::exchange(of_clip, {});
    boss->anim->look = boss->angry ? calm_look + "_angry" : calm_look;
    if (const float left = float(foretold_for - Time::Now()); left > 0 && !Gathers()) {
        Announce(left * boss->anim->speed);
        Pose(foretold);
    }
    ShowGathering();
    // It is looked at from the moment the doors close, while its name is read.
    const Ref<RGRoomX> room = boss->the_maker ? boss->the_maker->the_room : Ref<RGRoomX>();
    const bool fights = !boss->dead && (boss->awake || (room && room->FightIsOn()));
    if (std::exchange(watched, fights) != fights) {
        if (fights)
            Enter();
        else
            Fall();
    }
    if (watched) AimCamera();
}

// Only now, when its clip has had its say about the body.
void BossPresence::AfterFrames() {
    if (watched && !boss->awake) RearUp();
    const bool posing = Gathers() && !pose.empty() && !boss->dead;
    omen->SetEnabled(posing);
    if (!posing) return;
    ShowOmen();
    if (bends) of_clip = std::exchange(body->sprite, Sprite::Named(boss->anim->look + "_" + pose));
}

void BossPresence::Announce(float seconds) {
    gathering = seconds;
    since = 0;
    pose.clear();
}

void BossPresence::Pose(std::string name) {
    omen_frames = Sprite::Frames("omen_" + name);
    pose = std::move(name);
}

void BossPresence::Foretell(const std::string& name, float seconds) {
    foretold = name;
    foretold_for = Time::Now() + seconds;
}

void BossPresence::DropParts() {
    if (const Ref<Lamp> glow = Get<Lamp>()) glow->SetEnabled(false);
    const Ref<Object> img = Find("img");
    for (int i = 0; i < img->ChildCount() && !keeps_parts; ++i)
        if (img->Child(i) != body->object()) img->Child(i)->SetActive(false);
}

void BossPresence::Alternate(std::string parameter) { boss->anim->SetBool(parameter, !boss->anim->GetBool(parameter)); }

void BossPresence::ShowGathering() {
    if (gathering == 0) return;
    constexpr float spring = .25f;  // seconds
    since += Time::Delta() * boss->anim->speed;
    const bool over = boss->dead || since >= gathering + spring;
    const float squash = over        ? 0
                         : Gathers() ? .06f * Eased(Ease::out_cubic, since / gathering)
                                     : -.12f * (1 - (since - gathering) / spring);
    body->object()->SetLocalScale({1 + squash, 1 - squash});
    warning->object()->SetLocalPosition(above_head * Size());
    warning->SetEnabled(!over && Gathers());
    if (over) gathering = 0;
}

void BossPresence::ShowOmen() {
    omen->sprite = omen_frames.at(std::size_t(since / gathering * .999f * float(omen_frames.size())));
    const bool points = omen->sprite.Mark("muzzle") != Vec2();
    const float size = Size();
    omen->order = points ? 9 : 2;
    omen->object()->SetLocalRotation({points ? boss->fixed_angle : 0});
    omen->object()->SetLocalScale(size);
    omen->object()->SetLocalPosition({0, size});
}

constexpr float bar = 2.4f;  // units of the screen's upper edge, over which it lies

// Beyond the hall's walls there is only rock: it is seen where a boss at the upper wall would reach into the bar, and where the hero would
// fight behind the bar or the buttons.
Rect BossPresence::WorthSeeing(const RGRoomX& hall, Vec2 hero) {
    constexpr float wall = 1;
    constexpr Vec2 around_hero{3, 2.5f};
    const Vec2 corner = hall.Position() + hall.CellPosition({-.5f, -.5f}), size{float(hall.room_width), float(hall.room_height)};
    Vec2 low = corner - Vec2{wall, wall}, high = corner + size + Vec2{wall, wall};
    low = {std::min(low.x, hero.x - around_hero.x), std::min(low.y, hero.y - around_hero.y)};
    high = {std::max(high.x, hero.x + around_hero.x), std::max(high.y, hero.y + around_hero.y)};
    for (const Ref<BossPresence>& each : FindAllOfType<BossPresence>())
        if (each->watched) high.y = std::max(high.y, each->Position().y + each->above_head.y * each->Size());
    return {low.x, low.y, high.x - low.x, high.y + bar - low.y};
}

void BossPresence::AimCamera() {
    const Ref<Camera> camera = Camera::Main();
    const Ref<RGController> hero = Focus::OwnHero();
    const Ref<CameraFollow> follow = GameUtil::CameraFollower();
    if (!follow || !hero) return;
    const Vec2 middle = Position() + above_head * (Size() / 2), view = camera->View().Size(), reach = view * .55f;
    Vec2 way = middle - hero->Position();
    const float up = std::min(way.y + bar * Clamp01(way.y / bar), view.y * .75f);
    gaze->SetPosition(hero->Position() + Vec2{Clamp(way.x, -reach.x, reach.x), std::max(up, -reach.y)});
    if (const Ref<RGRoomX> hall = boss->RoomReference()) follow->bounds = WorthSeeing(*hall, hero->Position());
    // While the game stands still for its name, the camera follows nobody, and can go and show it above the card.
    if (!boss->awake && Time::Scale() == 0)
        camera->SetPosition(Lerp(middle - Vec2{0, 2.2f}, camera->Position(), std::pow(.5f, Time::RealDelta() / .1f)));
}

// While its name is read nothing else moves. It rears up, and shows how it will rage.
void BossPresence::RearUp() {
    constexpr float begins = .3f, ends = 1.6f;
    entering += Time::RealDelta();
    const float t = (entering - begins) / (ends - begins);
    const float swell = t > 0 && t < 1 ? std::min({t * 8, 1.f, (1 - t) * 5}) : 0;
    body->object()->SetLocalScale({1 + .06f * swell, 1 + .14f * swell});
    if (swell > 0) of_clip = std::exchange(body->sprite, Sprite::Named(boss->anim->look + "_attack_2"));
}

void BossPresence::Enter() {
    if (const Ref<CameraFollow> follow = GameUtil::CameraFollower()) follow->AddTarget(gaze, weight);
    RGMusicManager::GetInstance()->PlayEffect(voice ? voice : Sound::Named("boss_roar"));
    GameUtil::CameraShake(2);
}

// It is looked at until it lies there, and until then it stands in front of what it drops.
void BossPresence::Fall() {
    body->SetSortingLayer("Character");
    Get<Figure>()->order = 4;
    const Ref<RGRoomX> hall = boss->RoomReference();
    const bool fight_goes_on = hall && hall->FightIsOn();
    CallLater("LookAway", fight_goes_on ? .6f : 1.8f);
    GameUtil::CameraShake(3);
    HitStop(.18f);
}
void BossPresence::LookAway() {
    const Ref<CameraFollow> follow = GameUtil::CameraFollower();
    if (!follow) return;
    follow->RemoveTarget(gaze);
    follow->bounds = {};  // another boss sets them anew
}

void BossPresence::Crack() {
    constexpr Vec2 places[] = {{-.6f, .3f}, {.5f, .65f}, {-.2f, .8f}, {.45f, .25f}};  // shares of its width and height
    Hits::Spark(ResourcesUtil::Load("boss_cracks"), Position() + places[cracks++ % 4] * Vec2{1.6f, above_head.y} * Size());
}
void BossPresence::Collapse() {
    Hits::Spark(ResourcesUtil::Load("boss_burst"), Position() + Vec2{0, 1} * Size());
    GameUtil::CameraShake(3);
    body->SetSortingLayer(boss->dead_sorting_layer_name);
    Get<Figure>()->order = 0;
}

CLASS(BossPresence, Behaviour) {
    FIELDS(weight, keeps_parts, voice, bends);
    METHODS(Announce, Pose, DropParts, Crack, Collapse, Alternate, LookAway);
    PATHS("img/body", "warning", "omen");
}
