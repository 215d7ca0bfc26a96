/*
 * Spikes, lava and speed floors, each kept going in its own way. Spikes chain delayed calls for
 * rising, sinking and hit beats, and EveryFrame turns a beat into damage while they are up. Lava
 * floors register with one shared LavaManager, which steps all of them through the same frames and
 * switches their colliders; a hero who enters such a collider is burnt. Speed floors renew a short
 * effect on whoever EachOn finds there.
 */
#include "game/dungeon/traps/floors.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/objects/focus.h"
#include "game/run/game_scene_manager.h"

// Calls `touch` with the Who of each body of that layer on the floor's cell; of four at most.
template <class Who, class Touch> static void EachOn(const Component& floor, int layer, Touch touch) {
    std::array<Ref<Collider>, 4> bodies;
    // The centre lies half a unit up because Position() is the middle of the lower edge.
    const int count = Physics::OverlapBoxAll(floor.Position() + Vec2{0, .5f}, {1, 1}, 0, bodies, MaskOf(layer));
    for (int i = 0; i < count; ++i)
        if (const Ref<Who> who = bodies[i] ? bodies[i]->Get<Who>() : Ref<Who>()) touch(*who);
}

void ObjectSting::WhenCreated() { spikes = (Find("ding") ? Find("ding") : object()->Child(0))->Get<SpriteRenderer>(); }
void ObjectSting::WhenStarted() {
    AddDelegate();
    Show(false);
    if (restless) CallLater("ShowSting", offet_time);
}
void ObjectSting::AddDelegate() { RGGameSceneManager::Listen(this, &ObjectSting::OnGameStateChange); }
void ObjectSting::RemoveDelegate() { RGGameSceneManager::StopListening(this, &ObjectSting::OnGameStateChange); }

void ObjectSting::OnGameStateChange(int state) {
    // The state is the whole game's, so the spikes ask their own room whether the fight is there.
    const Ref<RGRoomX> room = GetInParents<RGRoomX>();
    if (state == RGGameSceneManager::fight && room && room->FightIsOn()) CallLater("ShowSting", offet_time);
}

void ObjectSting::Show(bool up) {
    show_sting = up;
    spikes->SetEnabled(up);
    if (const Ref<SoundSource> clang = Get<SoundSource>(); clang && up) clang->Play();
}
void ObjectSting::ShowSting() {
    Show(true);
    TurnCanHit();
    CallLater("HideSting", show_time);
}
void ObjectSting::HideSting() {
    Show(false);
    // Ends the TurnCanHit loop. It has to come before the next CallLater, or it would cancel the
    // coming rise as well.
    CancelCalls();
    CallLater("ShowSting", hide_time);
}
void ObjectSting::TurnCanHit() {
    can_hit = true;
    CallLater("TurnCanHit", .3f);
}

void ObjectSting::EveryFrame() {
    // One beat serves both groups and is then used up. With beats at 0, .3, .6 and .9 and a
    // show_time of 1, whoever stays is hurt about four times a rise.
    if (!show_sting || !std::exchange(can_hit, false)) return;
    if (hit_enemy)
        EachOn<RGEController>(*this, layer_body_e, [this](RGEController& enemy) {
            if (!enemy.ImmunSting) enemy.GetHurt(damage / 2, object());
        });
    if (hit_player)
        EachOn<RGController>(*this, layer_body_p, [this](RGController& hero) {
            if (!hero.ImmunSting()) hero.GetHurt(damage, object());
        });
}

void ObjectFireFloor::WhenCreated() {
    if (!BattleData::data().IsSandboxEditing()) LavaManager::GetManager()->Register(*this);
}
void ObjectFireFloor::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other); hero && !hero->ImmunFire()) hero->GetHurt(damage, {});
}

Ref<LavaManager> LavaManager::GetManager() {
    static Ref<LavaManager> _instance;
    if (!_instance) {
        _instance = Clone(ResourcesUtil::Load("lava_manager"))->Get<LavaManager>();
        _instance->object()->name = "lava_manager";
    }
    return _instance;
}
void LavaManager::Register(const ObjectFireFloor& floor) {
    lavaRenderers.push_back(floor.Get<SpriteRenderer>());
    lavaCols.push_back(floor.Get<Collider>());
}

static constexpr int burns_from = 5, falls_from = 28, lava_frames = 33;

void LavaManager::EveryFrame() {
    _time -= Time::Delta();
    if (_time >= 0) return;
    _index = (_index + 1) % lava_frames;
    // Adding keeps the overshoot, so the beat doesn't drift. A round takes 32 frames of .125
    // seconds and a rest of 10, so 14 seconds.
    _time += _index ? _intervel : _cd;
    UpdateSprite();
}
void LavaManager::UpdateSprite() {
    // Frames 0 to 4 rise, 5 to 27 loop the four lava pictures and 28 to 32 fall. Frame 10 shows
    // lava picture (10 - 5) % 4 = 1.
    const Sprite frame = _index < burns_from   ? riseSprites.at(_index)
                         : _index < falls_from ? lavaSprites.at((_index - burns_from) % 4)
                                               : fallSprites.at(_index - falls_from);
    for (const Ref<SpriteRenderer>& picture : lavaRenderers)
        if (picture) picture->sprite = frame;
    // The heat goes on at frame 5 and off at 28: 23 frames, or about 2.9 seconds.
    if (_index != burns_from && _index != falls_from) return;
    for (const Ref<Collider>& heat : lavaCols)
        if (heat) heat->SetEnabled(_index == burns_from);
}

void ObjectSpeedUp::GetTrigger() {
    constexpr float lasts = 1.5f;
    // The effect is renewed every .1 seconds but lasts 1.5, so it has no gaps while one stands
    // here and lingers after one leaves.
    CallLater("GetTrigger", .1f);
    EachOn<RoleAttribute>(*this, layer_body_e, [this](RoleAttribute& enemy) { enemy.ChangeSpeed("speedup", speed_rate * .5f, lasts); });
    EachOn<RGController>(*this, layer_body_p, [this](RGController& hero) {
        if (!speed_down || !hero.ImmunGas()) hero.role_attribute->ChangeSpeed("speedup", speed_rate, lasts);
    });
}

CLASS(ObjectSting, Behaviour) {
    FIELDS(damage, offet_time, show_time, hide_time, hit_player, hit_enemy, restless);
    METHODS(ShowSting, HideSting, TurnCanHit);
}
CLASS(ObjectFireFloor, Behaviour) { FIELDS(damage); }
CLASS(LavaManager, Behaviour) { FIELDS(riseSprites, lavaSprites, fallSprites); }
CLASS(ObjectSpeedUp, Behaviour) {
    FIELDS(speed_rate, speed_down);
    METHODS(GetTrigger);
}
