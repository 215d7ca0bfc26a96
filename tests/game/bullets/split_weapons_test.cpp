// Splitting the weapons of a real hero in a real level.
#include "../lobby/whole_game.h"
#include "../open_game.h"
#include "game/bullets/damage_carrier.h"
#include "game/bullets/split/bullet_split.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mercenary_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/run/game_process.h"
#include "game/foundation/run/game_scene_manager.h"
#include "game/foundation/startup/resources_util.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"

namespace {

// Fixture that enters the game scene with a chosen weapon and splits what it fires. hero is empty
// until EnterWith has run, and the one spliter is begun and ended in turn for each weapon.
class SplitWeapons : public WholeGame {
protected:
    Ref<RGController> hero;
    BulletSpliter spliter;

    void SetUp() override {
        Open("Scene_Game");
        Application::Run(.2);
    }
    void TearDown() override {
        WholeGame::TearDown();
        OpenGame(true);  // as the other tests of this program expect it
    }

    // The run's data must hold the level and the weapon before the scene is loaded. After 1.5
    // seconds of play the hero is taken from the scene manager, and a foe is put three units to
    // his right as a target. The weapon returned belongs to this load of the scene, so a test that
    // enters again has to use the new one.
    Ref<RGWeapon> EnterWith(const std::string& weapon) {
        RGGameProcess::Inst()->ReSetInfo(true);
        BattleData::data().levelIndex = RGGameProcess::Inst()->this_index = 1;
        BattleData::data().InitWeapons(weapon);
        Scene::Load("Scene_Game");
        Application::Run(1.5);
        hero = RGGameSceneManager::GetInstance()->controller;
        const Ref<RGEController> foe = Clone(ResourcesUtil::Load("enemy_snuffer"), hero->Position() + Vec2{3, 0})->Get<RGEController>();
        // A disabled controller keeps the foe from acting on its own, and the million of health
        // keeps it standing through the attacks.
        foe->SetEnabled(false);
        foe->temp_enemy = foe->awake = true;
        foe->Get<RoleAttribute>()->hp = 1000000;
        return hero->hand->front_weapon;
    }
    // Two copies beside the original, each shot with half the damage. A second call before
    // EndSplitBullet would throw.
    void Begin(const Ref<RGWeapon>& weapon) {
        spliter.StartSplitBullet(weapon,
                                 [] { return BulletSplitConfig{.count = 2, .angle = 15, .scaleFactor = .8f, .damageFactor = .5f}; });
    }
    // Refills the energy first, then holds the button and waits another half second for what the
    // attack sets going.
    void Attack(double held = 1.1) {
        hero->role_attribute->RestoreEnergy(1000, false, false);
        hero->HandAtk(true);
        Application::Run(held);
        hero->HandAtk(false);
        Application::Run(.5);
    }
    // Living phantoms only, so the size of the list is the number that stand in the level.
    static std::vector<Ref<NpcMercenaryController>> Phantoms() {
        std::vector<Ref<NpcMercenaryController>> all = FindAllOfType<NpcMercenaryController>();
        std::erase_if(all, [](const Ref<NpcMercenaryController>& one) { return !one->is_phantom || one->dead; });
        return all;
    }
};

TEST_F(SplitWeapons, OneOfEachKindIsSplitWithoutAnError) {
    std::set<std::string> kinds;  // a weapon's class, and that of its shot
    for (const std::string& name : Content::Templates()) {
        const Ref<RGWeapon> row = name.starts_with("weapon_") ? Content::FindTemplate(name)->Get<RGWeapon>() : nullptr;
        // Skips templates that aren't weapons and weapons that have no bullet to split.
        if (!row || row->bulletsInfo.empty() || !row->bullet()) continue;
        const Ref<DamageCarrier> shot = row->bullet()->Get<DamageCarrier>();
        // A pair of weapon class and shot class is tried once, with the first template that has
        // it.
        if (!kinds.insert(row->Class().name + (shot ? shot->Class().name : "")).second) continue;
        const int errors = ErrorsLogged();
        Begin(EnterWith(name));
        Attack();
        // Needed in each round, as the next Begin would throw otherwise.
        spliter.EndSplitBullet();
        EXPECT_EQ(ErrorsLogged(), errors) << name;
    }
}

TEST_F(SplitWeapons, APhantomStandsWithItsCopiesUntilOneIsLostAfterTheSplit) {
    const Ref<RGWeapon> staff = EnterWith("weapon_118");
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 1u);
    // The full health of an unsplit phantom, against which the halved and the restored ones are
    // measured.
    const int health = Phantoms()[0]->attribute()->max_hp;

    Begin(staff);
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 3u);
    // During the split the next attack makes up for the loss, back to three.
    Phantoms()[2]->Dead();
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 3u);
    for (const Ref<NpcMercenaryController>& phantom : Phantoms()) {
        EXPECT_EQ(phantom->attribute()->max_hp, health / 2);
        EXPECT_TRUE(phantom->master_tf == hero->object());
    }

    spliter.EndSplitBullet();
    // After the split it doesn't: the next attack leaves one phantom, and that one has its full
    // health again.
    Phantoms()[1]->Dead();
    Attack(.6);
    ASSERT_EQ(Phantoms().size(), 1u);
    EXPECT_EQ(Phantoms()[0]->attribute()->max_hp, health);
}

}  // namespace
