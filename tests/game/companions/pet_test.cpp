/*
 * Puts a pet beside the hall's hero and checks how it follows, picks a target, bites, recovers
 * from a beating and grows with food. The tests make their animals through two fixture helpers,
 * let simulated time run, and then read the controller's public fields. A pet looks for foes only
 * after OnGameStateChange has told it of a fight. EndCycle settles the target at once, so some
 * tests call it directly.
 */
#include "../objects/hall.h"
#include "game/companions/pet_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"

namespace {

class Pets : public Hall {
protected:
    Ref<RGPetController> Pet(Vec2 at) {
        const Ref<RGPetController> pet = Clone(ResourcesUtil::Load("pet"), at)->Get<RGPetController>();
        pet->SetMaster(hero->object());
        World::Frame(.02);
        return pet;
    }
    // Health of 1000 outlasts the bites of a test, so any value below 1000 means bitten and
    // exactly 1000 means untouched.
    static Ref<RGEController> Foe(Vec2 at) {
        const Ref<RGEController> foe = Put("enemy_bogling", at)->Get<RGEController>();
        foe->role_attribute->hp = foe->role_attribute->max_hp = 1000;
        return foe;
    }
};

}  // namespace

TEST_F(Pets, FollowTheirMaster) {
    const Ref<RGPetController> pet = Pet({-6, 0});
    Run(8);
    EXPECT_LT(Distance(pet->Position(), hero->Position()), 3);
    hero->SetPosition({60, 0});  // through a door, say
    // No walk covers such a jump in .06 seconds, so the pet must be set down beside its master.
    Run(.06);
    EXPECT_LT(Distance(pet->Position(), hero->Position()), .5f);
}

TEST_F(Pets, GoForTheNearestFoeInSight) {
    const Ref<RGPetController> pet = Pet({3, 1});  // beside its master it would stay there
    // The hidden foe is 4 units from the pet and the seen one 6, so distance alone would pick the
    // wrong one. The wall spans y 3.25 to 3.75 and cuts only the nearer line of sight.
    const Ref<RGEController> hidden = Foe({3, 5}), seen = Foe({9, 1});
    const Ref<Object> wall = Object::Make("wall");
    wall->layer = layer_wall;
    wall->SetPosition({3, 3.5f});
    wall->Add<BoxCollider>()->SetSize({6, .5f});
    Run(1.2);
    EXPECT_FALSE(pet->has_target());  // nobody fights yet
    pet->OnGameStateChange(RGGameSceneManager::fight);
    pet->EndCycle();
    EXPECT_TRUE(pet->target_obj == seen->object());
    seen->awake = true;
    Run(20);
    EXPECT_LT(seen->role_attribute->hp, 1000);
    EXPECT_EQ(hidden->role_attribute->hp, 1000);
    pet->OnGameStateChange(RGGameSceneManager::idle);
    pet->EndCycle();
    EXPECT_FALSE(pet->has_target());
}

TEST_F(Pets, GoForTheNearestOfACrowd) {
    const Ref<RGPetController> pet = Pet({3, 1});
    for (float along = -5; along < 5; ++along) Foe({9, along});
    // Two units away, against at least 6 for the ten others, and made last: a search that stops
    // after the first few foes would miss it.
    const Ref<RGEController> last = Foe({5, 1});
    Run(.1);
    pet->OnGameStateChange(RGGameSceneManager::fight);
    pet->EndCycle();
    EXPECT_TRUE(pet->target_obj == last->object());
}

TEST_F(Pets, BiteWhoeverStandsStillFromWhereverTheyCome) {
    Random::Seed(1);
    for (float away = 1.2f; away < 5; away += .3f) {
        const Ref<RGEController> foe = Foe({away, 0});
        foe->awake = true;
        // A static body can't be pushed, so the foe stays at the distance under test.
        foe->Get<Body>()->SetKind(Body::static_body);
        hero->SetPosition({0, -1});
        const Ref<RGPetController> pet = Pet({});
        pet->OnGameStateChange(RGGameSceneManager::fight);
        Run(6);
        EXPECT_LT(foe->role_attribute->hp, 1000) << away;
        // Both go, or the next round's pet could bite a foe left at an earlier distance.
        DestroyNow(foe->object()), DestroyNow(pet->object());
    }
}

TEST_F(Pets, AreBeatenButNeverLost) {
    const Ref<RGPetController> pet = Pet({0, 1});
    const Ref<BoxCollider> body = pet->Get<BoxCollider>();
    RoleAttribute& own = *pet->role_attribute;
    own.hp = own.max_hp = 7;
    pet->state = 1;
    pet->GetHurt(3);
    EXPECT_EQ(own.hp, 4);
    EXPECT_FALSE(body->Enabled());
    Run(.6);
    EXPECT_TRUE(body->Enabled());
    // Far more than the 4 points left, yet health stops at 1 and the pet only lies down, with
    // state 0.
    pet->GetHurt(50);
    EXPECT_EQ(own.hp, 1);
    EXPECT_EQ(pet->state, 0);
    Run(5.8);
    EXPECT_EQ(own.hp, 1);
    EXPECT_FALSE(body->Enabled());
    Run(.4);
    EXPECT_EQ(own.hp, 2);  // a fifth of 7
    // Five more points, from 2 to 7, at about two seconds each. With full health the collider, the
    // state and the animation come back as well.
    Run(10.2);
    EXPECT_EQ(own.hp, 7);
    EXPECT_TRUE(body->Enabled());
    EXPECT_EQ(pet->state, 1);
    EXPECT_FALSE(pet->anim->GetBool("dead"));
}

TEST_F(Pets, GrowWithTheirFood) {
    const Template kind = ResourcesUtil::Load("pet");
    const int health = kind->Get<RoleAttribute>()->max_hp, damage = kind->Get<RGPetController>()->damage;
    // Each row holds food level, ExpertPet, added health and added damage. Health grows by 3 a
    // level up to 9 at level 3, and level 5 adds 2 damage instead.
    for (const auto& [food, expert, more_health, more_damage] :
         {std::tuple{0, false, 0, 0}, {2, false, 6, 0}, {3, false, 9, 0}, {5, false, 9, 2}, {4, true, 19, 4}}) {
        PlayerSaveData::furniture_pet_food_level = food;
        run().buffs = expert ? std::vector{emBuff::ExpertPet} : std::vector<emBuff>();
        const Ref<RGPetController> pet = Pet({0, 1});
        EXPECT_EQ(pet->role_attribute->hp, health + more_health);
        EXPECT_EQ(pet->damage, damage + more_damage);
    }
    PlayerSaveData::furniture_pet_food_level = 0;
}
