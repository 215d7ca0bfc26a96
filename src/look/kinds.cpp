/*
 * Sets up each kind of subject: a table pairs a test for templates with a default moment, a zoom
 * and a function that stages the thing. Those functions write their wishes into the studio before
 * they call Open, because the level is built from them, and only afterwards touch the hero, the
 * room or the middle. What they return is the object that later gets the methods from --call. The
 * caller picks a kind by its name, so one template may pass several tests.
 */
#include "look/kinds.h"

#include "game/bosses/boss_controller.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/damage_carrier.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/dungeon/room.h"
#include "game/foundation/content/resources_util.h"
#include "game/run/game_process.h"
#include "game/weapons/hand.h"
#include "game/windows/window.h"

namespace {

template <class T> bool Has(const Template& thing) { return bool(thing->Get<T>()); }
// The length keeps this to names such as "c07", since the number behind the first letter is read
// as the hero's index.
bool IsHero(const Template& thing) { return Has<RGController>(thing) && thing->name.size() == 3; }

// The attack wish only marks the button: it goes down in the studio's first counted frame, after
// the targets stand.
Ref<Object> ShowWeapon(Studio& studio, const std::string& name) {
    studio.wishes.weapon = name;
    studio.wishes.attack = true;
    studio.Open();
    studio.PutTargets();
    return studio.hero->hand->front_weapon->object();
}

Ref<Object> ShowShot(Studio& studio, const std::string& name) {
    studio.Open();
    studio.PutTargets();
    const Template shot = ResourcesUtil::Load(name);
    const bool foes = name.starts_with("foe_");
    const int camp = foes ? 0 : 1;
    // PutTargets has to come before this, because the foe that fires is looked up among the room's
    // children.
    const Ref<Object> source = foes ? studio.room->GetInChildren<RGEController>()->object() : studio.hero->object();
    // A foe's shot starts 1 right of the middle and flies at 180 degrees to the hero at -5; the
    // hero's own starts at -4 and flies at 0 towards the targets.
    const Vec2 from = studio.middle + Vec2{foes ? 1.f : -4.f, 0};
    const BulletInfo flight = BulletInfo().SetUp(shot, source, 10, from, foes ? 180 : 0, camp).SetDuration(3);
    return BulletFactory::CreateBullet(flight, DamageInfo().SetUp(shot, 3, 0, 3, camp).SetDamageInterval(.2f));
}

Ref<Object> ShowFoe(Studio& studio, const std::string& name) {
    studio.Open();
    return studio.Put(name, {2, -.6f});
}

Ref<Object> ShowHero(Studio& studio, const std::string& name) {
    studio.wishes.hero = std::stoi(name.substr(1));
    studio.Open();
    studio.PutTargets();
    // The button stays down until Frame lets go of it for --release.
    studio.hero->BtnSkillDown();
    return studio.hero->object();
}

Ref<Object> ShowRider(Studio& studio, const std::string& name) {
    studio.wishes.hero = std::stoi(name.substr(1));
    studio.Open();
    const Ref<Object> mount = studio.Put(studio.wishes.mount, {0, -1.2f});
    mount->name = studio.wishes.mount;
    mount->Get<RGMountController>()->Mount(studio.hero);
    // The lambda holds its own reference to the hero, as it runs a second after this function was
    // called.
    After(1, [hero = studio.hero] { hero->movementInput.dir = {-1, 0}; });
    return mount;
}

Ref<Object> ShowRoom(Studio& studio, const std::string& name) {
    studio.Open(name);
    if (studio.room->room_type == RoomKind::battle || studio.room->room_type == RoomKind::end) studio.room->StartRoom();
    // Returns before the wait for the boss, so that --at counts from the start of the room.
    // Otherwise up to 100 runs of .1 pass first, and none of them count.
    if (studio.wishes.entrance) return studio.room->object();
    // Nothing can be done to a boss while its name is read.
    if (const Ref<RGEBossController> boss = studio.room->GetInChildren<RGEBossController>())
        for (int i = 0; i < 100 && !boss->awake; ++i) Application::Run(.1);
    return studio.room->object();
}

Ref<Object> ShowThing(Studio& studio, const std::string& name) {
    studio.Open();
    const Ref<Object> thing = studio.Put(name, {0, -.6f});
    thing->name = name;  // blueprints and tickets read what they are from it
    if (studio.hero) studio.hero->SetPosition(thing->Position() + (studio.wishes.use ? Vec2{-.6f, -.4f} : Vec2{-3, 0}));
    Application::Run(.1);
    if (studio.hero && studio.wishes.use) {
        Application::Run(1);
        // With a single press the purse stays as the run left it.
        if (studio.wishes.presses > 1) RGGameProcess::Inst()->coin_value = 999;
        for (int i = 0; i < studio.wishes.presses; ++i) studio.hero->TriggerItem();
    }
    return thing;
}

Ref<Object> ShowWindow(Studio& studio, const std::string& name) {
    studio.wishes.hud = true;
    studio.Open();
    const Ref<Object> window = Clone(ResourcesUtil::Load(name), FindObject("/Canvas"));
    Application::Step();
    // With --call the window isn't opened here; the called methods decide what it does.
    if (const Ref<RGUIWindow> opens = window->Get<RGUIWindow>(); opens && studio.wishes.calls.empty()) opens->Open();
    return window;
}

}  // namespace

const std::vector<SubjectKind>& SubjectKinds() {
    // Built once and kept, so iterators into it stay valid. "foe" has to shut out bosses, which
    // are enemy controllers too.
    static const std::vector<SubjectKind> kinds = {
        {"weapon", .7, 4.2f, [](const Template& t) { return Has<RGWeapon>(t) && t->name.starts_with("weapon_"); }, ShowWeapon},
        {"shot", .3, 4.2f, Has<DamageCarrier>, ShowShot},
        {"foe", 3, 6, [](const Template& t) { return Has<RGEController>(t) && !Has<RGEBossController>(t); }, ShowFoe},
        {"boss", 6, 9, Has<RGEBossController>, ShowFoe},
        {"hero", .5, 5.5f, IsHero, ShowHero},
        {"rider", .8, 2.8f, IsHero, ShowRider},
        {"room", 4, 0, Has<RGRoomX>, ShowRoom},
        {"thing", .6, 4.2f, [](const Template&) { return true; }, ShowThing},
        {"window", .8, 9.5f, Has<RGUIWindow>, ShowWindow},
    };
    return kinds;
}
