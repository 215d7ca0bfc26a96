// A real hero in a real room, with one foe who stands still and outlasts everything: where weapons are tried and measured.
#pragma once

#include <nlohmann/json.hpp>

#include "../open_game.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/game_info.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/hand.h"

class Trial {
public:
    static constexpr int plenty = 100'000;  // of energy, coins and the foe's health
    Ref<RGController> hero;
    Ref<RGEController> foe;
    double frame = Time::step;  // seconds

    Trial() {
        OpenGame(true);
        const Data manifest = Data::parse(Files::Read(Files::Shipped("manifest.json")).value());
        for (const Data& bundle : manifest.at("bundles")) Content::LoadNow(bundle.at("name"));
        const Ref<RGGameProcess> process = RGGameProcess::Inst();
        process->ReSetInfo(true);
        BattleData::data().levelIndex = process->this_index = 1;
        BattleData::data().branchIndex = std::string("A");
        RGGameInfo::Inst()->SetMapRandomSeed(7);
        const Ref<MapManagerLevel> plan = ResourcesUtil::Load("map_A1")->Get<MapManagerLevel>();
        const std::vector<Template> starts = std::exchange(plan->room_start_list, {ResourcesUtil::Load("room_studio")});
        Scene::Load("Scene_Game");
        Application::Run(1.2);
        plan->room_start_list = starts;
        scene = RGGameSceneManager::GetInstance();
        scene->CancelCalls("CreatePet");
        hero = scene->controller;
        room = MapManagerLevel::Instance()->all_room.front();
        middle = room->Position() + room->CellPosition(Vec2(float(room->room_width - 1), float(room->room_height - 1)) / 2);
        hero->role_attribute->max_energy = plenty;
        Run(1.3);
        scene->game_state = RGGameSceneManager::fight;
    }

    // The room is swept, and the hero holds this weapon with the first pistol on the back. The foe stands on that side, in reach.
    Ref<RGWeapon> Arm(const std::string& name, int side = 1) {
        hero->BtnAtkClick(false);
        for (const Ref<RGWeapon>& old : hero->hand->GetAllWeapons()) {
            old->StopWeapon();
            hero->hand->RemoveWeapon(old);
        }
        if (foe) Destroy(foe->object());
        Run(.02);
        Sweep();
        hero->SetItemtf({});
        hero->role_attribute->hp = hero->role_attribute->max_hp = 99;
        hero->role_attribute->SetEnergy(plenty);
        process()->coin_value = plenty;
        Give("weapon_000");
        const Ref<RGWeapon> weapon = Give(name);
        PlaceFoe(middle + Vec2{float(side) * (weapon->is_melee ? 1.7f : 4), 0});
        Run(.4);
        return weapon;
    }

    // The hero stays where it is, whatever pushes it.
    void Run(double seconds) {
        for (int i = 0, frames = int(seconds / frame + .5); i < frames; ++i) {
            hero->SetPosition(middle);
            Application::Step(frame);
        }
    }
    void Press(double held, double rest) {
        hero->BtnAtkClick(true);
        Run(held);
        hero->BtnAtkClick(false);
        Run(rest);
    }

    // From now on the hero leans against the room's upper wall, and the foe stands beside him there.
    void LeanAgainstTheWall() {
        for (Vec2 last = hero->Position() - Vec2{0, 1}; hero->Position().y - last.y > .001f;) {
            last = hero->Position();
            hero->RoleMove({{0, 1}, 1});
            Application::Step(Time::step);
            Application::Step(Time::step);
        }
        hero->RoleMove({});
        middle = hero->Position();
    }

    void MoveFoe(float distance) { foe->SetPosition(middle + Vec2{std::copysign(distance, foe->Position().x - middle.x), 0}); }

    int Dealt() const { return foe ? plenty - foe->role_attribute->hp : plenty; }
    int Spent() const { return 2 * plenty - hero->role_attribute->energy() - process()->coin_value; }  // energy and coins

private:
    static Ref<RGGameProcess> process() { return RGGameProcess::Inst(); }

    Ref<RGWeapon> Give(const std::string& name) {
        const Ref<Object> made = Clone(ResourcesUtil::Load(name), middle);
        made->name = name;
        hero->PickUpItem(made, false);
        return made->Get<RGWeapon>();
    }
    void PlaceFoe(Vec2 at) {
        foe = Clone(ResourcesUtil::Load("enemy_snuffer"), at, {}, room->object())->Get<RGEController>();
        foe->temp_enemy = foe->awake = true;
        foe->SetEnabled(false);
        foe->Get<Body>()->SetKinematic(true);
        foe->role_attribute->hp = foe->role_attribute->max_hp = plenty;
    }
    // Of shots, clouds, summons and dropped weapons. What the pool has parked stays.
    void Sweep() {
        const Ref<Object> loose = scene->temp_objects_parent;
        for (int i = 0; i < loose->ChildCount(); ++i)
            if (loose->Child(i)->ActiveSelf()) Destroy(loose->Child(i));
        for (const Ref<RGBaseController>& other : FindAllOfType<RGBaseController>())
            if (other != hero) Destroy(other->object());
        hero->BuffDestroy();
        Run(.02);
    }

    Ref<RGGameSceneManager> scene;
    Ref<RGRoomX> room;
    Vec2 middle;
};
