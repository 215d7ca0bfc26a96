/*
 * Plays the end of a won run in the real game scene. SetUp puts a stone within the hero's reach; a
 * press lights it, and the game then goes on by itself to the scene "Statements". The tests look
 * at the stone and its lights, and at BattleData for the win and for the hero who is named. They
 * also cover a picture that hides the hero and a save manager that is gone.
 */
#include "game/objects/magic_stone.h"
#include "../lobby/whole_game.h"
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"

namespace {

class Stone : public WholeGame {
protected:
    Ref<RGController> hero;
    Ref<ObjectMagicStone> stone;

    void SetUp() override {
        Open("Scene_Game");
        // A skip inside Open returns only from Open, so SetUp has to ask for itself before it
        // touches a scene that isn't there.
        if (IsSkipped()) return;
        Application::Run(2.5);
        hero = RGGameSceneManager::GetInstance()->controller;
        ASSERT_TRUE(hero);
        RGGameProcess::Inst()->this_index = 16;
        stone = Clone(ResourcesUtil::Load("magic_stone_green"), hero->Position() + Vec2{0, 1.8f})->Get<ObjectMagicStone>();
        Application::Run(.2);
    }
};

TEST_F(Stone, LightsLineByLineAndEndsTheRun) {
    ASSERT_TRUE(hero->CompareItem(stone->object()));
    EXPECT_FALSE(stone->magic_stone->Active());
    hero->TriggerItem();
    EXPECT_TRUE(stone->magic_stone->Active());
    Application::Run(.6);
    EXPECT_TRUE(stone->light1->GetBool("play"));
    EXPECT_FALSE(stone->light2->GetBool("play"));
    Application::Run(.7);
    EXPECT_TRUE(stone->light4->GetBool("play"));
    // Whoever quits now has won all the same.
    EXPECT_TRUE(PlayerSaveData::has_save_date);
    EXPECT_TRUE(BattleData::data().IsPassGame());
    // Steps until the scene changes, at most 1200 times; the check after the loop tells arrival
    // from running out.
    for (int k = 0; k < 1200 && Scene::Name() != "Statements"; ++k) Application::Step();
    EXPECT_EQ(Scene::Name(), "Statements");
}

TEST_F(Stone, IsTouchedByTheHeroWhomTheStatementNames) {
    BattleData& run = BattleData::data();
    run.factors = {emBattleFactor::RandomCharactor};
    // One past the last hero's index, so any draw would have to change it, and the final check
    // can't pass by luck.
    run.playerIndex = hero_count;  // nobody whom a draw could bring
    run.gameMode = emGameMode::BossRush;
    RGGameProcess::Inst()->this_index = 12;  // the way there, from the last boss
    RGGameProcess::Inst()->SetUpPlayerInfo();
    RGGameProcess::Inst()->this_index = 13;
    hero->TriggerItem();
    EXPECT_EQ(run.playerIndex, hero_count);
}

TEST_F(Stone, FadesWhileTheWinnerStandsBehindIt) {
    const Ref<SpriteRenderer> picture = stone->Find("img")->Get<SpriteRenderer>();
    EXPECT_EQ(picture->colour.a, 1);
    hero->object()->SetPosition(stone->Position() + Vec2{0, 1});
    Application::Run(.4);
    EXPECT_LT(picture->colour.a, .5f);
    hero->TriggerItem();
    Application::Run(2);
    EXPECT_LT(picture->colour.a, .5f) << "also while it lights up";
}

TEST_F(Stone, LeadsHomeWhateverGoesWrong) {
    hero->TriggerItem();
    Application::Run(1);
    // Comes in the middle of the lighting, after the press, so the way to "Statements" must not
    // hang on the manager still being there.
    DestroyNow(RGSaveManager::Inst()->object());  // nothing can be saved any more
    for (int k = 0; k < 1200 && Scene::Name() != "Statements"; ++k) Application::Step();
    EXPECT_EQ(Scene::Name(), "Statements");
}

}  // namespace
