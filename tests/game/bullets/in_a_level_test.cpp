// What needs a real hero in a real level: splitting his weapons, and the shots that know whose they are.
#include "../lobby/whole_game.h"
#include "../open_game.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/flight/guard_ring.h"
#include "game/bullets/split/bullet_split.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mercenary_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"

namespace {

// Fixture that plays in the loaded game scene with a chosen hero and weapon. EnterWith fills in
// hero and foe, so a test calls it before Attack or anything else that touches them. The same
// spliter serves the whole test, which means each Begin has to be closed by EndSplitBullet before
// the next one.
class InALevel : public WholeGame {
protected:
    Ref<RGController> hero;
    Ref<RGEController> foe;  // stands still beside him
    BulletSpliter spliter;

    void SetUp() override {
        Open("Scene_Game");
        Application::Run(.2);
    }
    void TearDown() override {
        WholeGame::TearDown();
        OpenGame(true);  // as the other tests of this program expect it
    }

    // Level, hero and weapon are written into the run's data first, because the scene is loaded
    // with them in place. The hero is read from the scene manager only after 1.5 seconds of play.
    // Calling this again loads the scene anew and replaces both hero and foe, so references kept
    // from an earlier call are of no more use.
    Ref<RGWeapon> EnterWith(const std::string& weapon, emHero who = emHero::Knight) {
        RGGameProcess::Inst()->ReSetInfo(true);
        BattleData::data().levelIndex = RGGameProcess::Inst()->this_index = 1;
        BattleData::data().playerIndex = int(who);
        BattleData::data().InitWeapons(weapon);
        Scene::Load("Scene_Game");
        Application::Run(1.5);
        hero = RGGameSceneManager::GetInstance()->controller;
        foe = Clone(ResourcesUtil::Load("enemy_snuffer"), hero->Position() + Vec2{3, 0})->Get<RGEController>();
        foe->SetEnabled(false);
        foe->temp_enemy = foe->awake = true;
        // So much health that the foe outlives the attacks, and damage can be read as the drop in
        // hp.
        foe->Get<RoleAttribute>()->hp = 1000000;
        return hero->hand->front_weapon;
    }
    void Begin(const Ref<RGWeapon>& weapon) {
        spliter.StartSplitBullet(weapon,
                                 [] { return BulletSplitConfig{.count = 2, .angle = 15, .scaleFactor = .8f, .damageFactor = .5f}; });
    }
    // Energy is filled up before each attack, so a costly weapon can't fail for want of it. The
    // half second after the release gives shots and summoned things time to appear and land.
    void Attack(double held = 1.1) {
        hero->role_attribute->RestoreEnergy(1000, false, false);
        hero->HandAtk(true);
        Application::Run(held);
        hero->HandAtk(false);
        Application::Run(.5);
    }
    // Dead phantoms may still be found in the scene, so they are dropped here along with
    // mercenaries that aren't phantoms. What is left can be counted directly.
    static std::vector<Ref<NpcMercenaryController>> Phantoms() {
        std::vector<Ref<NpcMercenaryController>> all = FindAllOfType<NpcMercenaryController>();
        std::erase_if(all, [](const Ref<NpcMercenaryController>& one) { return !one->is_phantom || one->dead; });
        return all;
    }
};

TEST_F(InALevel, OneWeaponOfEachKindIsSplitWithoutAnError) {
    std::set<std::string> kinds;  // a weapon's class, and that of its shot
    for (const std::string& name : Content::Templates()) {
        const Ref<RGWeapon> row = name.starts_with("weapon_") ? Content::FindTemplate(name)->Get<RGWeapon>() : nullptr;
        if (!row || row->bulletsInfo.empty() || !row->bullet()) continue;
        const Ref<DamageCarrier> shot = row->bullet()->Get<DamageCarrier>();
        // insert answers false in its second member for a pair of classes already seen, so just
        // the first template of each pair is played. Without this the scene would be loaded again
        // for every single weapon.
        if (!kinds.insert(row->Class().name + (shot ? shot->Class().name : "")).second) continue;
        // Counted before the level is entered, so errors logged while loading with this weapon
        // count against it as well.
        const int errors = ErrorsLogged();
        Begin(EnterWith(name));
        Attack();
        spliter.EndSplitBullet();
        EXPECT_EQ(ErrorsLogged(), errors) << name;
    }
}

TEST_F(InALevel, APhantomStandsWithItsCopiesUntilOneIsLostAfterTheSplit) {
    const Ref<RGWeapon> staff = EnterWith("weapon_118");
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 1u);
    // Taken from a phantom made without a split, as the measure for the halved ones below.
    const int health = Phantoms()[0]->attribute()->max_hp;

    Begin(staff);
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 3u);
    // A copy lost while the split lasts is replaced by the next attack: three, then two, then
    // three again.
    Phantoms()[2]->Dead();
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 3u);
    for (const Ref<NpcMercenaryController>& phantom : Phantoms()) {
        // The split's damageFactor of .5 weakens a phantom through its health.
        EXPECT_EQ(phantom->attribute()->max_hp, health / 2);
        EXPECT_TRUE(phantom->master_tf == hero->object());
    }

    spliter.EndSplitBullet();
    // Once the split is over, the next attack after a loss doesn't fill up the three again but
    // leaves a single phantom with full health.
    Phantoms()[1]->Dead();
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 1u);
    EXPECT_EQ(Phantoms()[0]->attribute()->max_hp, health);
}

TEST_F(InALevel, AFoesRingCirclesItUntilItDies) {
    EnterWith("weapon_000");
    const Ref<RGEController> wreath = Clone(ResourcesUtil::Load("enemy_wreath_temp"), hero->Position() + Vec2{0, 4})->Get<RGEController>();
    // A fixed seed makes the foe's choices the same in each run.
    wreath->SetRGRandomSeed(1);
    // Steps until the foe has made its ring, for at most 1200 frames; the ASSERT below fails if
    // none came.
    for (int frame = 0; frame < 1200 && !FindOfType<BulletFollow>(); ++frame) Application::Step();
    const Ref<BulletFollow> ring = FindOfType<BulletFollow>();
    Application::Run(1);
    ASSERT_TRUE(ring);
    EXPECT_LT(Distance(ring->Position(), wreath->Position()), 1.5f);
    wreath->Dead({}, false);
    Application::Run(.1);
    EXPECT_FALSE(ring);
}

TEST_F(InALevel, ADruidsArrowBringsABiteOnlyWhileHisWolvesAreOut) {
    EnterWith("weapon_000", emHero::Druid);
    // The pending call is dropped so that nothing it would bring can add to the damage counted
    // below.
    RGGameSceneManager::GetInstance()->CancelCalls("CreatePet");
    const Template arrow = ResourcesUtil::Load("bullet_druid");
    for (const bool wolves : {false, true}) {
        // The flag alone plays the part of the wolves; none are made in this test.
        hero->skillCasting = wolves;
        const int health = foe->attribute()->hp;
        const Ref<Object> shot =
            BulletFactory::TakeBullet(BulletInfo().SetUp(arrow, hero->object(), 12, foe->Position() + Vec2{-1.5f, .5f}, 0, 1),
                                      DamageInfo().SetUp(arrow, 3, -1, 0, 1));
        Application::Run(.6);
        // The arrow deals 3, and the bite adds 2 more, so 5 are lost with the flag set.
        EXPECT_EQ(health - foe->attribute()->hp, wolves ? 3 + 2 : 3);
        EXPECT_EQ(bool(shot), !wolves);
    }
}

// He is pressed against it, and somebody stands five units further along it.
TEST_F(InALevel, ABottleReachesAsFarAlongEachWall) {
    EnterWith("weapon_183");
    const Vec2 middle = hero->Position();
    // Walls and obstacles around the middle could stop the hero or the bottle. The outer border
    // lies on layer_edge, which the mask leaves out, so it stays for the ray below.
    for (const Ref<Collider>& furniture : Physics::OverlapBoxList(middle, {14, 14}, 0, MaskOf(layer_wall, layer_obstacle)))
        Destroy(furniture->object());
    for (const Vec2 wall : {Vec2{0, 1}, Vec2{0, -1}, Vec2{-1, 0}, Vec2{1, 0}}) {
        SCOPED_TRACE("the wall at " + std::to_string(int(wall.Angle())) + " degrees");
        // The axis that runs along the wall: for the wall at {0, 1} it is {1, 0}, for the one at
        // {-1, 0} it is {0, 1}.
        const Vec2 along = wall.x == 0 ? Vec2{1, 0} : Vec2{0, 1};
        const Vec2 stone = Physics::Ray(middle - along * 6, wall, 30, MaskOf(layer_edge)).point;  // beside the door
        // He is set down a little off the stone and then walks into it for .4 seconds, so the
        // physics decide how close he ends up.
        hero->SetPosition(stone - wall * 1.6f);
        hero->RoleMove({wall, 1});
        Application::Run(.4);
        hero->RoleMove({{}, 0});
        foe->SetPosition(hero->Position() + along * 5);
        Application::Run(.2);
        const int health = foe->attribute()->hp;
        Attack(.1);
        Application::Run(1);
        EXPECT_LT(foe->attribute()->hp, health);
    }
}

}  // namespace
