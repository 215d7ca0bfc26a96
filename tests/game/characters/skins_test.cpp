/*
 * Exercises what heroes wear, the companions and tips around them, and the tables and saves behind
 * them, through real prefabs rather than mocks. Nearly every test builds a TrainingGround, which
 * opens a world and spawns one hero, then acts on that hero, lets time pass with Run and reads
 * components found by their path. The world and the singletons are shared, so one ground has to be
 * gone before the next is built, and a test that changes a shared asset or manager puts it back.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "../pretend_players.h"
#include "engine/content/checks.h"
#include "game/characters/heroes/elves.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/chests.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/edge_tips.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/joy_control.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/screens/home/hero_widgets.h"
#include "training_ground.h"

using enum emHero;

// As the hero selection does it.
static void Browse(const Ref<Object>& part, int skin) {
    // The message goes to the parent first and then down to each child, so a decoration deep in
    // the hierarchy hears of the skin itself and need not be told by the root.
    part->Send("OnSkinChanged", Data(skin));
    for (int i = 0; i < part->ChildCount(); ++i) Browse(part->Child(i), skin);
}

TEST(Decorations, FollowTheSkinThatIsBrowsed) {
    {
        // The inner block ends this ground before the Knight's is built. Its destructor clears the
        // whole world, which would otherwise take the second hero along.
        TrainingGround ground({.hero = Paladin, .skin = 6});
        const Ref<SpriteRenderer> medal = ground.hero->Find("img/medal/img")->Get<SpriteRenderer>();
        const Ref<SpriteRenderer> shield = ground.hero->Find("img/shield")->Get<SpriteRenderer>();
        EXPECT_TRUE(medal->Enabled());
        Browse(ground.hero->object(), 4);
        EXPECT_FALSE(medal->Enabled());
        EXPECT_EQ(shield->sprite.Name(), "paladin_shield_green");
        // Told of skin 40, the shield has to keep the sprite it got from skin 4 instead of going
        // blank.
        Browse(ground.hero->object(), 40);
        EXPECT_EQ(shield->sprite.Name(), "paladin_shield_green");
    }
    TrainingGround ground({.hero = Knight, .skin = 7});
    const Ref<Object> fish = FindObject("follower_fish(Clone)");
    // The hero jumps to x = -6 at once. A tenth of a second is too short for the fish to catch up,
    // so it must still be to the right and face left, with a scale of -1.
    ground.hero->SetPosition({-6, 0});
    ground.Run(.1);
    EXPECT_GT(fish->Position().x, -6) << "it trails behind";
    EXPECT_EQ(fish->LocalScale().x, -1);
    ground.Run(2);
    EXPECT_LT(Distance(fish->Position(), ground.hero->Find("img/leads")->Position()), .2f);
    EXPECT_FALSE(ground.hero->Find("embers/motes")->Active());
    Browse(ground.hero->object(), 1);
    ground.Run(.02);
    // The reference turns false only when the follower is destroyed, so hiding it would not be
    // enough.
    EXPECT_FALSE(fish);
    EXPECT_TRUE(ground.hero->Find("embers/motes")->Active());
}

TEST(Decorations, LeaveTheFaceOfTheFallenFree) {
    TrainingGround ground({.hero = Robot, .skin = 3});
    const Ref<Object> medal = ground.hero->Find("img/medal/img");
    ground.hero->Dead({});
    ground.Run(.1);
    EXPECT_FALSE(medal->Active());
    // The reference was taken before the death, so the same medal has to come back; a newly made
    // one would not satisfy the last check.
    ground.hero->Reborn();
    ground.Run(.1);
    EXPECT_TRUE(medal->Active());
}

TEST(Decorations, AHatGivesWayToAHelmetAndToNothingElse) {
    const TrainingGround ground({Knight});
    const Ref<Object> hat = Clone(ResourcesUtil::Load("rabbit_ear_hat"), ground.hero->object());
    // The scarf has to come first: the helmet hides the hat, and nothing here shows it again.
    for (const auto& [word, shown] : {std::pair{"scarf", true}, {"helmet", false}}) {
        hat->Send("Call", Data(word));
        EXPECT_EQ(hat->Active(), shown) << word;
    }
}

TEST(Decorations, WingsStayBehindWhoeverIsNotChosen) {
    const TrainingGround ground({.hero = Priest, .skin = 4});
    ground.hero->NotChose();
    EXPECT_LT(ground.hero->Find("img/back/img")->Get<SpriteRenderer>()->order, ground.hero->bodyRenderer->order);
}

// Their own devices wear what is saved there.
TEST(Decorations, AFriendsPawsAndGiantFollowTheFriend) {
    for (const auto& [kind, skin] : {std::pair{Werewolf, 8}, {Paladin, 8}}) {
        TrainingGround ground({.hero = kind, .skill = kind == Paladin, .skin = skin});
        // The save now says skin 0 while the hero was made with skin 8. A part that reads the save
        // instead of its hero shows the wrong look and fails.
        RGSaveManager::Inst()->SetCurrentSkin(int(kind), 0);
        PretendPlayers(2);
        if (kind == Werewolf) {
            const Ref<Object> paw = ground.hero->Find("img/paw_r");
            // The paw is switched on by hand, so its sprite can be read without an attack.
            paw->SetActive(true);
            ground.Run(.1);
            EXPECT_EQ(paw->Find("paw")->Get<SpriteRenderer>()->sprite.Name(), "wolf_paw_burning");
        } else {
            ground.hero->BtnSkillDown();
            ground.Run(.5);
            ASSERT_TRUE(ground.hero->mount);
            EXPECT_EQ(ground.hero->mount->Find("img/body")->Get<SpriteRenderer>()->colour, Colour::Hex(0x9a70b8));
        }
        PretendPlayers(0);
    }
}

TEST(Decorations, FadeWithTheBody) {
    for (const auto& [hero, skin, worn] : {std::tuple{Priest, 4, "img/back/img"}, {Viking, 2, "img/medal/img"}}) {
        const TrainingGround ground({.hero = hero, .skin = skin});
        // One half is exact in binary, so the alpha can be compared without a tolerance.
        ground.hero->SetBodyColor(Colour::white.Alpha(.5f));
        EXPECT_EQ(ground.hero->Find(worn)->Get<SpriteRenderer>()->colour.a, .5f) << worn;
    }
}

TEST(GhostFog, CopiesEveryHeroWithoutAWarning) {
    std::string said;
    const int listener = OnLog([&](LogKind kind, std::string_view text) {
        // Warnings and errors of all heroes gather in one string, so the comparison after the loop
        // shows them together.
        if (kind != LogKind::info) said += std::string(text) + "\n";
    });
    for (int hero = 0; hero < hero_count; ++hero) {
        const TrainingGround ground({emHero(hero)});
        Clone(ResourcesUtil::Load("ghost_fog"), ground.hero->Position());
        ground.Run(.5);
        const Ref<Object> ghost = FindObject("own_ghost(Clone)");
        ASSERT_TRUE(ghost) << hero;
        // The sprite's name must begin with the look of this hero's animator, which tells its own
        // copy from one that kept the prefab's picture.
        EXPECT_TRUE(ghost->Find("img/body")->Get<SpriteRenderer>()->sprite.Name().starts_with(ground.hero->anim->look)) << hero;
    }
    OffLog(listener);
    EXPECT_EQ(said, "");
}

TEST(Feet, HeroesPassHeroesAndCompanionsWhoHoldEachOtherOff) {
    TrainingGround ground({Knight});
    const auto stand = [](const char* kind, Vec2 at) { return Clone(ResourcesUtil::Load(kind), at); };
    stand("c01", {2, 0});
    const Ref<Object> cat = stand("pet", {4, 0});
    // One call keeps the hero walking right for the rest of the test. From 0 it has to get past
    // the hero at 2 and the cat at 4.
    ground.hero->RoleMove({{1, 0}, 1});
    ground.Run(1.2);
    EXPECT_GT(ground.hero->Position().x, 6);
    EXPECT_LT(Distance(cat->Position(), {4, 0}), .05f) << "nor is it pushed";
    // The dog starts only .05 from the cat, so a gap above .5 a second later can only come from
    // the two pushing apart.
    const Ref<Object> dog = stand("pet", {4, .05f});
    ground.Run(1);
    EXPECT_GT(Distance(cat->Position(), dog->Position()), .5f);

    // The hero is still walking, and the foe stands three units ahead. AddFoe makes its body
    // kinematic, so it cannot be shoved along and has to stop the hero.
    const float foe = ground.hero->Position().x + 3;
    ground.AddFoe({foe, ground.hero->Position().y});
    ground.Run(1);
    EXPECT_LT(ground.hero->Position().x, foe);
}

TEST(Landing, SetsTheSpecialButtonOnlyForTheLocalPlayer) {
    const TrainingGround ground({.hero = Knight, .weapon = "weapon_004"});
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    const Ref<NetPlayerController> local = Object::Make("player")->Add<NetPlayerController>();
    NetControllerManager::Inst()->localController = local;
    for (const bool own : {false, true}) {
        // For false, !own adds 1, so the local player's id differs from the hero's index; for true
        // it adds 0 and they match.
        local->netId = ground.hero->p_index + !own;
        // Showing the button again before each landing gives both passes the same start, so a
        // change made in one cannot pass for the other's.
        screen->ShowBtnSpecial(true, true);
        ground.hero->Land();
        EXPECT_EQ(RGJoyControl::SpecialBtnType != emSpecialBtnType::Fusion, own);
    }
    NetControllerManager::Inst()->localController = {};
}

TEST(HeroValues, AreThoseThatTheChoiceShows) {
    for (int hero = 0; hero < hero_count; ++hero) {
        const TrainingGround ground({emHero(hero)});
        const RoleAttributePlayer& made_of = ground.MadeOf();
        // The array must keep the order of the shown values: health, armour, energy, critical.
        // Swapping two of them here would compare unlike things.
        EXPECT_EQ((std::array{made_of.max_hp, made_of.max_armor, made_of.max_energy, made_of.critical}), UIHeroInfo::hero_value.at(hero));
        EXPECT_EQ(ground.hero->GetHeroType(), emHero(hero));
    }
}

TEST(Prices, AnOlderSaveKeepsWhatItOwnsAndShowsNoGemsForAProduct) {
    const TrainingGround ground({Knight});
    // With this flag false, Init has to convert the old entries. Of the four written below, the 1
    // of an owned skin stays, while 3000, 1500 and -3 become 0, -2 and 0.
    PlayerSaveData::SetBool("product_skins_have_no_gem_price", false);
    PlayerSaveData::SetInt(SkinKey(int(Vampire), 2), 3000);
    PlayerSaveData::SetInt(SkinKey(int(Viking), 1), 1);
    PlayerSaveData::SetInt(SkinKey(int(Ranger), 1), 1500);
    PlayerSaveData::SetInt(SkinKey(int(Paladin), 4), -3);
    RGSaveManager& progress = *RGSaveManager::Inst();
    // The list goes back to its shipped state first, so the results come from the saved keys and
    // not from what the ground loaded.
    progress.char_list = RGSaveManager::ShippedHeroes();
    progress.Init();
    EXPECT_EQ(progress.char_list[int(Vampire)].skin_list[2], 0);
    EXPECT_EQ(progress.char_list[int(Viking)].skin_list[1], 1);
    EXPECT_EQ(progress.char_list[int(Ranger)].skin_list[1], -2);
    EXPECT_EQ(progress.char_list[int(Paladin)].skin_list[4], 0);
}

TEST(HeroChecks, RefuseAShortListAMissingResourceAndTooLongACombo) {
    struct Report : ContentReport {
        std::string said;
        void Wrong(const std::string& asset, const std::string& sentence) override { said += asset + ": " + sentence + "\n"; }
        // The row number is dropped, so both kinds of finding read "asset: sentence" and can be
        // searched alike.
        void Wrong(const std::string& table, int, const std::string& sentence) override { Wrong(table, sentence); }
    };
    const auto check = [] {
        // A fresh report for each call keeps earlier findings out of later results.
        Report report;
        for (const ContentCheck& each : ContentChecks())
            if (each.name == "heroes") each.run(report);
        return report.said;
    };
    OpenEmptyWorld();
    EXPECT_EQ(check(), "");
    // These are references into the loaded assets themselves, so each change below is seen by
    // whoever loads them next, until it is undone.
    std::vector<Sprite>& bows = ResourcesUtil::Load<C09Controller>("c08")->bows;
    int& charges = ResourcesUtil::Load<RGController>("c09")->skills[1].maxCount;
    std::string& skins = ResourcesUtil::Load<RGController>("c06")->skills[0].skinSkillCfg;
    // The tuple holds copies, not references. That lets std::tie write the old values back through
    // the three references, before any expectation is checked.
    const auto kept = std::tuple(bows, charges, skins);
    bows.pop_back(), ++charges, skins = "skills/nobody";
    const std::string said = check();
    std::tie(bows, charges, skins) = kept;
    for (const char* mistake : {"c08: bows has 7 entries", "c09: With training", "c06: There is no document"})
        EXPECT_NE(said.find(mistake), said.npos) << said;
}

TEST(EdgeTips, FollowATargetAroundTheScreenAndHideWhenItIsSeen) {
    TrainingGround ground({Knight});
    const Ref<SpriteRenderer> target = Object::Make("target")->Add<SpriteRenderer>();
    target->sprite = Sprite::Named("pistol");
    target->SetPosition({60, 0});
    const Ref<UIEdgeTips> tip = UIEdgeTips::MakeTips(target);
    // Positions count from the middle of the canvas, so this is half its size less a margin of 48
    // on each side.
    const Vec2 most = UICanvas::GetInstance()->Get<Canvas>()->Size() / 2 - Vec2{48, 48};
    const Rect health_and_coins = UICanvas::GetInstance()->Find("state_bar/back")->Get<Place>()->Area();
    // The steps run 5, 22, 39 and so on up to 345, which covers all four edges without landing on
    // an exact axis.
    for (float angle = 5; angle < 360; angle += 17) {
        target->SetPosition(Direction(angle) * 60);
        ground.Run(1);
        const Vec2 at = tip->Get<Place>()->at;
        EXPECT_TRUE(tip->Find("img")->Active());
        // True for 141 and 158 degrees only, where the tip may leave the border by up to half.
        const bool makes_way = std::abs(angle - 149) < 20;  // for what stands in the corner there
        // Each coordinate is divided by its limit, so the larger share is 1 exactly when the tip
        // lies on the border, whichever edge that is.
        EXPECT_NEAR(std::max(std::abs(at.x) / most.x, std::abs(at.y) / most.y), 1, makes_way ? .5 : .01) << angle;
        EXPECT_NEAR(DeltaAngle(at.Angle(), angle), 0, 5) << angle;
        // Adding half the canvas moves the origin from the middle to the corner, where the area of
        // the bar is measured. At 95, the square stays just under twice the margin.
        EXPECT_FALSE(Rect::Around(at + most + Vec2{48, 48}, {95, 95}).Overlaps(health_and_coins)) << angle;
        EXPECT_NEAR(DeltaAngle(tip->object()->Angle(), angle), 0, .1);
        // The tip turns towards its target, so the icon inside has to turn back to stay upright.
        EXPECT_NEAR(DeltaAngle(tip->Find("img/icon")->Angle(), 0), 0, .1);
    }
    tip->forceHide = true;
    ground.Run(.04);
    EXPECT_FALSE(tip->Find("img")->Active());
    tip->forceHide = false;
    // Three units from the middle is on the screen: the tip hides but lives on, unlike after the
    // target is destroyed below.
    target->SetPosition({3, 0});
    ground.Run(.04);
    EXPECT_FALSE(tip->Find("img")->Active());
    Destroy(target->object());
    ground.Run(.1);
    EXPECT_FALSE(tip);
}

TEST(EdgeTips, GoWhenTheirChestOpens) {
    TrainingGround ground({Knight});
    const Ref<RGChest> chest = Object::Make("chest")->Add<RGChest>();
    // The chest is bare, so its own updates are kept off and onOpen is called by hand.
    chest->SetEnabled(false);
    // The tip is given a picture below the chest, not the chest itself, so it has to find the
    // chest through the parent. Nothing here destroys the picture; the opening alone must end the
    // tip.
    const Ref<UIEdgeTips> tip = UIEdgeTips::MakeTips(Object::Make("img", chest->object())->Add<SpriteRenderer>());
    chest->onOpen();
    ground.Run(.04);
    EXPECT_FALSE(tip);
}
