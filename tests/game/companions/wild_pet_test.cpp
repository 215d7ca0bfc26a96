/*
 * Plays the den's wild animal in the camp: it comes to the hero, eats a certain weapon from his
 * hand, and joins the player's pets after enough meals. Meet decides which kind appears, and Offer
 * brings a weapon to it and presses the attack button. The outcome is read from the animal, the
 * hero's hand, the run's data and the unlocked pets.
 */
#include "camp.h"
#include "game/companions/wild_controller.h"
#include "game/data/saves/data_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/run/game_process.h"
#include "game/weapons/hand.h"
#include "game/windows/window.h"

namespace {

class WildPets : public Camp {
protected:
    // The den's animal, when only that pet can be drawn.
    Ref<RGWildController> Meet(emPet pet) {
        // A reference into the loaded template, so the change reaches the copy made below. It
        // would also reach later ones, which is why all kinds are opened again afterwards.
        std::vector<WildPetRandomInfo>& kinds = ResourcesUtil::Load("wild_pet")->GetInChildren<RGWildController>(true)->randomInfos;
        for (WildPetRandomInfo& kind : kinds) kind.IsOpen = kind.PetIndex == pet;
        const Ref<RGWildController> wild = Put<RGWildController>("wild_pet", {5, 0});
        for (WildPetRandomInfo& kind : kinds) kind.IsOpen = true;
        return wild;
    }
    void Offer(const Ref<RGWildController>& wild, const std::string& weapon) {
        hero->SetWeapon(Put<RGWeapon>(weapon, {0, 6}));
        hero->SetPosition(wild->Position() - Vec2{1, 0});
        // Gives the animal time to notice the hero beside it before the button is pressed.
        Run(.1);
        Press(attack);
    }
};

}  // namespace

TEST_F(WildPets, ComeToAHeroWhomTheySeeAndGoHomeWhenHeIsGone) {
    const Ref<RGWildController> wild = Meet(emPet::Dog);
    Run(4);
    EXPECT_LT(Distance(wild->Position(), hero->Position()), 2.2f);
    scene->OnGameStateChange(RGGameSceneManager::fight);
    hero->SetPosition(wild->Position() - Vec2{.8f, 0});
    Run(.1);
    EXPECT_FALSE(hero->in_item()) << "it has taken the attack button";
    hero->SetPosition(middle + Vec2{-30, 0});
    // Too short for a walk home: the animal has to be put back where Meet placed it.
    Run(.04);
    EXPECT_LT(Distance(wild->Position(), middle + Vec2{5, 0}), .2f);
}

TEST_F(WildPets, TakeOneOfferAVisitAndOnlyTheirFood) {
    const Ref<RGWildController> wild = Meet(emPet::Cat);
    const std::string food = wild->food_infos.at(0)->name;
    Offer(wild, "weapon_009");
    // The right food, but in the same visit as the refused weapon, so it is refused too. Stepping
    // away below ends that visit.
    Offer(wild, food);
    EXPECT_FALSE(wild->has_eat);
    EXPECT_EQ(hero->GetHoldingWeaponName(), food);

    hero->SetPosition(middle - Vec2{4, 0});
    Run(.1);
    Offer(wild, food);
    // Eaten means gone: neither in the hand, nor lying in the scene, nor within reach.
    EXPECT_FALSE(hero->hand->front_weapon || FindObject(food) || hero->in_item());
    EXPECT_EQ(run().petAdditions, std::vector<std::string>{"wild_pet_battle"});
    EXPECT_EQ(run().petAdditionSkin, "pet_0_skin_0");
}

// As all that a level brings, a meal counts when the level ends: with CONTINUE the weapon comes back.
TEST_F(WildPets, TheThirdFeedingUnlocksThePet) {
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    // Serves one meal to a new animal and tells whether a window has opened, as the third counted
    // meal must do.
    const auto feed = [&] {
        const Ref<RGWildController> wild = Meet(emPet::CanPig);
        Offer(wild, wild->food_infos.at(0)->name);
        EXPECT_TRUE(wild->has_eat);
        DestroyNow(wild->object()->Root());
        return RGUIWindow::AnyOpen();
    };
    for (int feeding = 1; feeding <= 2; ++feeding) {
        EXPECT_FALSE(feed());
        // Drops the first meal's finds, as a level played again would. Of the four meals in this
        // loop only the two followed by AddPickableAndStatistic count.
        process->finds = {};
        EXPECT_FALSE(feed());
        process->AddPickableAndStatistic();
    }
    EXPECT_TRUE(feed());
    EXPECT_FALSE(DataUtil::GetPetUnlock(int(emPet::CanPig)));
    process->AddPickableAndStatistic();
    EXPECT_TRUE(DataUtil::GetPetUnlock(int(emPet::CanPig)));
}
