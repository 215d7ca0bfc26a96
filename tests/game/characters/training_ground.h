// An open floor under a real HUD, with saved progress: any hero in any skin, and real foes that stand still and last.
#pragma once

#include "../open_game.h"
#include "game/characters/controller.h"
#include "game/characters/hero_template.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/hand.h"

// A scoped enum is complete with this line, as its type is int by default, so talents can be
// passed without the full list. Whoever names one includes that list.
enum class emBuff;

struct Player {
    // It comes first and has no default, so {Knight} is enough. Named initialisers must follow the
    // order of the fields.
    emHero hero;
    int skill = 0, trained = 0, skin = 0;
    std::string weapon{};  // else the hero's first one

    // A Knight with nothing else set gives his name and ", skill 0, level 0, skin 0".
    std::string Name() const {
        return NameOf(hero) + ", skill " + std::to_string(skill) + ", level " + std::to_string(trained) + ", skin " + std::to_string(skin);
    }
};

struct TrainingGround {
    // High enough for foes to outlast long attacks; Dealt counts down from it.
    static constexpr int foe_health = 100'000;

    Ref<RGGameSceneManager> scene;
    Ref<RGController> hero;
    std::vector<Ref<RGEController>> foes;

    explicit TrainingGround(const Player& player, const std::vector<emBuff>& talents = {}) {
        OpenEmptyWorld();
        Content::LoadNow("level-common");
        Random::Seed(5);
        Clone(ResourcesUtil::Load("singleton_group"));
        scene = AddSceneManager();
        Object::Make("camera")->Add<Camera>()->object()->tag = "MainCamera";
        RGGameProcess::Inst();  // it loads the run as it starts
        // The frame lets the process start and load the run. The fields set below would be
        // overwritten if they were set before it.
        World::Frame(.02);

        const int index = int(player.hero);
        DataUtil::SetHeroLevel(index, player.trained);
        // Level, skin and skill are saved before the hero is cloned, so it finds them when it
        // starts.
        DataUtil::SetSkinUnlock(index, player.skin, true);
        RGSaveManager::Inst()->SetCurrentSkin(index, player.skin);
        RGSaveManager::Inst()->SetSkillIndex(index, player.skill);
        BattleData& run = BattleData::data();
        run.playerIndex = index, run.skinIndex = player.skin, run.hp = run.energy = -1, run.buffs = talents;
        run.InitWeapons(player.weapon.empty() ? RGController::GetInitWeaponName(player.hero, player.skin) : player.weapon);
        RGGameProcess::Inst()->this_index = 1;

        hero = Clone(ResourcesUtil::Load(HeroTemplateName(index)), Vec2())->Get<RGController>();
        hero->object()->name = "p1";
        scene->controller = hero;
        AddHud();
        Run(.1);
    }
    ~TrainingGround() { World::Clear(); }

    static void Run(double seconds) { RunWorld(seconds); }
    RoleAttributePlayer& MadeOf() const { return *hero->role_attribute; }

    Ref<RGEController> AddFoe(Vec2 at) {
        const Ref<RGEController> foe = Clone(ResourcesUtil::Load("enemy_snuffer"), at)->Get<RGEController>();
        foe->SetRGRandomSeed(3);
        foe->start_awake = true;
        // The foe starts here and sets up its own values, so health can only be raised afterwards.
        // It may also have moved, hence the second placing below.
        Run(.04);
        foe->role_attribute->hp = foe->role_attribute->max_hp = foe_health;
        foe->SetEnabled(false);  // nothing moves it
        // Disabling stops the updates, but calls already scheduled have to be cancelled as well.
        foe->CancelCalls();
        foe->Get<Body>()->SetVelocity({});
        foe->Get<Body>()->SetKinematic(true);
        foe->SetPosition(at);
        foes.push_back(foe);
        scene->OnGameStateChange(RGGameSceneManager::fight);
        Run(.1);
        return foe;
    }

    void PressSkill(double seconds = .04) const {
        // The button is released after the given time, and no time passes after that; the caller
        // runs on to see what follows.
        hero->BtnSkillDown();
        Run(seconds);
        hero->BtnSkillUp();
    }
    void PressAttack(double seconds) const {
        hero->BtnAtkClick(true);
        Run(seconds);
        hero->BtnAtkClick(false);
    }
    void Kill() const { hero->HurtHp(999, {}); }
    int Dealt() const {
        int sum = 0;
        // Every foe must still exist and have started with foe_health. One whose health a test
        // sets to 30 already counts as 99,970.
        for (const Ref<RGEController>& foe : foes) sum += foe_health - foe->role_attribute->hp;
        return sum;
    }
    // Of active objects, by the class of a component.
    static int Count(const std::string& class_name) {
        const std::vector<Ref<Behaviour>> all = FindAllOfType<Behaviour>();
        // The name has to be that of a known class, since the result is dereferenced unchecked.
        const ClassInfo& wanted = *ClassInfo::Find(class_name);
        return int(std::count_if(all.begin(), all.end(), [&](const Ref<Behaviour>& each) { return each->Class().Is(wanted); }));
    }
};
