/*
 * Plays the defence mode on its real field, from a single foe sent through a gate to whole waves,
 * and checks what is counted, paid, saved and shown. The fixture enters wave 1 and keeps the map,
 * the stone and the window at hand. Many tests stop the countdown first, so that the wave consists
 * of the foes they send. The death or arrival of the last counted foe then clears the wave, saves
 * the run and starts the next countdown. After a new scene the kept objects have to be looked up
 * again.
 */
#include "engine/content/checks.h"
#include "game/bosses/kinds/flue_and_damper.h"
#include "game/bullets/prefab_pool.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_hand.h"
#include "game/companions/summons/wolf_controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/enemies/way_points.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/modes/defence/base_stone.h"
#include "game/modes/defence/defence_window.h"
#include "game/modes/defence/masters.h"
#include "game/modes/defence/spawning.h"
#include "game/modes/defence/turrets.h"
#include "game/modes/factors/factor_effects.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/objects/coin.h"
#include "game/objects/item_pickable.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/run/revive_windows.h"
#include "game/screens/run/statement_owed.h"
#include "game/weapon_catalogue/tools/gun_box.h"
#include "stage.h"

namespace {

using Gate = MapManagerDefence::emDirection;

// The real field, in the countdown of its first wave.
class DefenceRun : public Stage {
protected:
    // The record has to exist before the field is entered. The map, the stone and the window exist
    // only afterwards.
    void SetUp() override {
        Stage::SetUp();
        run().defenceMode = std::make_shared<DefenceModeData>();
        Enter(emGameMode::Defence, 1);
        LookAround();
    }
    // Must follow each new entry to the field, since the old objects went with the old scene. It
    // also removes the pet and gives the hero 100000 health, so a test that compares his health
    // has to do so first or set it afterwards.
    void LookAround() {
        DestroyNow(FindObject("/pet"));
        map = MapManagerDefence::Instance();
        stone = FindOfType<DFMagicStone>();
        window = UICanvas::GetInstance()->windowDefence;
        hero->role_attribute->hp = hero->role_attribute->max_hp = 100000;
    }
    static DefenceModeData& record() { return MapManagerDefence::Record(); }
    void CountDownTo(int wave) {
        // One less, because starting the countdown moves on to the next wave: CountDownTo(2)
        // leaves waveIndex at 2.
        record().waveIndex = wave - 1;
        map->StartNextWaveCountDown();
    }
    // Holds for the present countdown. Clearing a wave starts another, which has to be stopped
    // again.
    void StopTheClock() { window->StopRoutine("CountingDown"); }
    // As the only one of a wave.
    Ref<RGEController> Send(const char* kind, Gate gate = Gate::East) {
        const Ref<EnemyCreator> rift = map->enemyCreators[gate];
        const Ref<RGEController> foe = Clone(ResourcesUtil::Load(kind), rift->Position(), {}, map->enemyRoot())->Get<RGEController>();
        // Reports the foe to its gate, which makes it count. Without this its death would not
        // clear the wave.
        rift->OnEnemyCreate(foe);
        return foe;
    }
    void Hide() { hero->SetPosition({2, 18.5f}); }
    Ref<Object> Hall(const std::string& path) { return map->Find("items/hall/" + path); }
    Ref<RGWeapon> Hold(const char* weapon) {
        // What is returned is the weapon now in front, which is the one picked up if the hero has
        // taken it.
        hero->PickUpItem(Put(weapon, {}), false);
        Run(.1);
        return hero->hand->front_weapon;
    }
    Ref<DFBattery> Turret(const char* kind, Vec2 place) {
        // Put counts from the middle of the field, so this turns a place on the map into such an
        // offset.
        const Ref<DFBattery> made = Put<DFBattery>(kind, place - middle);
        Run(.1);
        return made;
    }

    Ref<MapManagerDefence> map;
    Ref<DFMagicStone> stone;
    Ref<UIWindowDefence> window;
};

}  // namespace

TEST_F(DefenceRun, AWaveWaitsForTheCopyOfAFoe) {
    StopTheClock();
    Hide();
    StaticCustomFactorManager::AddCustomFactor("echoes");
    ASSERT_TRUE(StaticCustomFactorManager::HasFactor());
    // Never hurt in this test, so the wave can't end while the others fall.
    Send("enemy_snuffer");  // keeps the wave going
    for (int k = 0; k < 8; ++k) {
        const Ref<RGEController> foe = Send("enemy_snuffer");
        // Whether a foe leaves a copy is a matter of chance. Eight different but fixed seeds make
        // sure that some do, and the same ones each time.
        foe->rg_random.SetRandomSeed(k * 7919 + 1);
        Run(.1);
        foe->GetHurt(9999, hero->object());
    }
    Run(1);
    const std::vector<Ref<EnemyCopyTag>> copies = FindAllOfType<EnemyCopyTag>();
    ASSERT_FALSE(copies.empty());
    // The eight are gone and their copies count in their place, beside the one that keeps the wave
    // going.
    EXPECT_EQ(map->enemyCount, 1 + int(copies.size()));
    for (const Ref<EnemyCopyTag>& tag : copies) {
        EXPECT_TRUE(tag->Get<RGEController>()->defaultTarget());
        tag->Get<RGEController>()->GetHurt(9999, hero->object());
    }
    // A copy that falls leaves no further copy.
    EXPECT_EQ(map->enemyCount, 1);
}

TEST_F(DefenceRun, AWaveFollowsFromItsNumber) {
    // Prices grow as 1 + log 15 of the number: wave 3 gives 1.4057, wave 15 gives 2 and wave 45
    // gives 2.4057. From wave 46 on, health and damage get 2 more for each full 45 waves behind,
    // so 361 has 3.1746 + 16. The budget is 15 + number, at most 40. The first wave of each
    // fifteen has the short countdown and no warning.
    const struct {
        int number, gates, countdown, scenes;
        const char* warning;
        float hp, price;
        int budget, damage;
    } waves[] = {{1, 2, 15, 1, "", 1, 1, 16, 0},
                 {3, 3, 25, 1, "df/warn_dense", 1.4057f, 1.4057f, 18, 0},
                 {5, 2, 25, 1, "df/warn_ex", 1.5943f, 1.5943f, 20, 0},
                 {8, 4, 25, 1, "df/warn_dense", 1.7679f, 1.7679f, 23, 0},
                 {15, 2, 25, 1, "df/warn_boss", 2, 2, 30, 0},
                 {16, 2, 15, 2, "", 2.0238f, 2.0238f, 31, 0},
                 {18, 3, 25, 2, "df/warn_dense", 2.0673f, 2.0673f, 33, 0},
                 {31, 2, 15, 3, "", 2.2681f, 2.2681f, 40, 0},
                 {45, 2, 25, 3, "df/warn_boss", 2.4057f, 2.4057f, 40, 0},
                 {46, 2, 15, 1, "", 4.4138f, 2.4138f, 40, 2},
                 {90, 3, 25, 1, "df/warn_boss", 4.6616f, 2.6616f, 40, 2},
                 {361, 6, 15, 1, "", 19.1746f, 3.1746f, 40, 16}};
    for (const auto& wave : waves) {
        SCOPED_TRACE(wave.number);
        // Emptied first, or the warning of the wave before could pass for this one.
        window->txWarning->SetText("");
        CountDownTo(wave.number);
        // A set, so that a gate named twice counts once.
        EXPECT_EQ(std::set(map->nextDirections.begin(), map->nextDirections.end()).size(), std::size_t(wave.gates));
        EXPECT_EQ(window->txCountDown->text, "Next wave in " + std::to_string(wave.countdown) + "s");
        // The tens of the scene's number tell the scene, and the units are left open.
        EXPECT_EQ(int(record().levelScene) / 10, wave.scenes);
        EXPECT_NEAR(map->wave().hpFactor(), wave.hp, .001);
        EXPECT_NEAR(map->wave().priceFactor(), wave.price, .001);
        EXPECT_EQ(map->wave().budget(), float(wave.budget));
        EXPECT_EQ(map->GetAdditionDamage(0), wave.damage);
        // The warning appears some time after the countdown has begun.
        Run(1.8);
        EXPECT_EQ(window->txWarning->text, *wave.warning ? ScriptLocalization::Get(wave.warning) : "");
    }
}

TEST_F(DefenceRun, AGateSpendsItsBudgetOnThoseWhoseTimeHasCome) {
    // Draws what one gate would send in the given wave of the volcano, without sending it. A
    // multiset, because the same kind may come more than once.
    const auto draw = [&](int wave) {
        record().waveIndex = wave;
        record().levelScene = emLevelScene::Volcano;
        std::multiset<std::string> names;
        for (const Template& kind : map->GetEnemiesList()) names.insert(kind->name);
        return names;
    };
    for (const std::string& name : draw(1)) EXPECT_TRUE(name.starts_with("enemy_cart") || name.starts_with("enemy_canary")) << name;
    for (const std::string& name : draw(10)) EXPECT_TRUE(name.ends_with("_ex")) << name;
    bool twins = false;
    // The draw is random, so twenty gates are tried. The pair must never come with one half
    // missing its partner damper and a third boss beside it, and it has to turn up at least once.
    for (int gate = 0; gate < 20; ++gate) {
        const std::multiset<std::string> bosses = draw(45);
        twins |= bosses.contains("boss_flue");
        EXPECT_TRUE(bosses == (std::multiset<std::string>{"boss_flue", "boss_damper"}) ||
                    (bosses.size() == 1 && bosses.begin()->starts_with("boss_f")));
    }
    EXPECT_TRUE(twins);
    run().factors = {emBattleFactor::DoubleBoss};
    EXPECT_GE(draw(45).size(), 2u);

    // A table that offers nothing but a chest, which is no foe. The gate then sends nobody and
    // logs one error, and ++errors enters it in the test's own tally.
    map->Get<DFEnemyDistribute>()->volcanoEnemys = {{ResourcesUtil::Load("chest01"), 1}};
    EXPECT_TRUE(draw(1).empty());
    EXPECT_EQ(ErrorsLogged(), ++errors);
}

TEST_F(DefenceRun, FoesGrowWithTheWaveAndEveryGateLeadsToTheStone) {
    StopTheClock();
    Hide();
    map->OpenDoor(false);
    // Set before the boss is sent, as a foe takes its health from the wave in which it appears. At
    // wave 15 the factor is 2, and it applies to the 150 extra as well.
    record().waveIndex = 15;
    const Ref<RGEController> boss = Send("boss_sorbet");
    EXPECT_EQ(boss->role_attribute->hp, 2 * (ResourcesUtil::Load("boss_sorbet")->Get<RoleAttribute>()->max_hp + 150));
    record().waveIndex = 5;
    // 1.5943 * 2 * 24 is 76.5, which is cut to 76.
    EXPECT_EQ(Send("enemy_snail")->role_attribute->hp, int(1.5943 * 2 * 24));
    // The boss and the snail came from the first eastern gate, so these five cover the remaining
    // gates.
    for (const Gate gate : {Gate::East2, Gate::North, Gate::North2, Gate::South, Gate::South2}) Send("enemy_bulb", gate);
    ASSERT_TRUE(Eventually([&] { return record().waveIndex == 6; }, 60)) << map->enemyCount;
    // The boss costs the stone 5, and the snail and the five bulbs 1 each, which leaves 19 of 30.
    EXPECT_EQ(record().baseHp, 30 - 5 - 6);
    EXPECT_FLOAT_EQ(stone->hpBar->LocalScale().x, stone->hpBarWidth * 19 / 30);
    // Reads the save back from the disk. If the wave were saved before the last hit was taken off,
    // it would hold 20.
    BattleData::Load();
    EXPECT_EQ(record().baseHp, 19) << "the last foe's hit is saved, too";
    EXPECT_EQ(StatisticData::data().maxDefenceWave, 5);
}

TEST_F(DefenceRun, AWaveShutsTheHallAndIsClearedOnlyAfterItsLastFoe) {
    Hold("weapon_008");
    Hide();
    const Ref<WolfController> wolf = Put<WolfController>("summon_wolf_0", hero->Position() - middle);
    wolf->SetMaster(hero->object());
    // Stops at the last seconds, when the numbers turn red and the hall can still be left.
    ASSERT_TRUE(Eventually([&] { return window->txCountDown->text == "Next wave in 3s"; }, 15));
    EXPECT_EQ(window->txCountDown->colour.g, 0);
    const Ref<RGWeapon> dropped = hero->DropWeapon();
    // As a trigger the door lets everybody through. With the fight it becomes solid, and whoever
    // is inside has to be moved out first.
    EXPECT_TRUE(Hall("doors/lower")->Get<Collider>()->trigger);
    // Just past the 3 seconds that were left.
    Run(3.1);
    EXPECT_EQ(scene->game_state, RGGameSceneManager::fight);
    EXPECT_FALSE(Hall("doors/lower")->Get<Collider>()->trigger);
    EXPECT_GT(std::min(hero->Position().x, wolf->Position().x), 24) << "nobody is locked in";
    ASSERT_TRUE(dropped) << "its bar still runs";
    EXPECT_GT(dropped->Position().x, 24) << "nor is a weapon";
    WalkUpTo(dropped->object());
    Press(attack);
    EXPECT_EQ(hero->hand->front_weapon, dropped);

    // Foes are killed as they come, so there are moments with nobody alive. While a gate is still
    // open such a moment must not clear the wave.
    while (map->IsGateOpen(Gate::East) || map->IsGateOpen(Gate::East2)) {
        for (const Ref<RGEController>& foe : map->enemyRoot()->GetAllInChildren<RGEController>()) foe->Dead({}, true);
        ASSERT_EQ(record().waveIndex, 1);
        Run(.1);
    }
    // The mark that announces a foe, put down before the last ones fall. It must vanish with the
    // wave.
    const Ref<Object> mark = Clone(PrefabManager::GetPrefab(PrefabName::target));
    for (const Ref<RGEController>& foe : map->enemyRoot()->GetAllInChildren<RGEController>()) foe->Dead({}, true);
    Run(.04);
    EXPECT_EQ(record().waveIndex, 2);
    EXPECT_EQ(scene->game_state, RGGameSceneManager::idle);
    Run(.3);
    EXPECT_FALSE(mark) << "nothing hatches after it";
}

TEST_F(DefenceRun, WithAnotherHeroOnEachLevelHeStaysForAllItsWaves) {
    run().factors = {emBattleFactor::RandomCharactor};
    const int who = run().playerIndex;
    const std::vector<emBuff> inborn = run().buffsCharactor;
    for (int wave = 1; wave < 9; ++wave) {
        // Each call ends a wave as clearing it does. This factor would otherwise be free to draw
        // another hero at that point.
        RGGameProcess::Inst()->SetUpPlayerInfo();  // as when a wave is beaten
        EXPECT_EQ(run().playerIndex, who);
        EXPECT_EQ(run().buffsCharactor, inborn);
    }
    // A quarter of his health has to be written down as it is.
    hero->role_attribute->hp = hero->role_attribute->max_hp / 4;
    RGGameProcess::Inst()->SetUpPlayerInfo();
    EXPECT_NEAR(run().hpPercentage, .25, .01) << "no break heals him";
}

TEST_F(DefenceRun, WhoeverQuitsAfterAFallOrGivesUpLaterIsPaidForTheWaveThatHeWasIn) {
    RGGameProcess::Inst()->SetUpPlayerInfo();  // as when the first wave is beaten
    CountDownTo(2);
    hero->Dead({});
    // The fall itself has left a record to restore, without any quitting in between.
    ASSERT_TRUE(EndedRun::Restore());
    EXPECT_EQ(record().waveIndex, 2);
    // Now a save in which wave 1 was the last one beaten. Whoever gives it up was in the wave
    // after it, so the statement has to say 2.
    run().defenceMode->waveIndex = 1;
    BattleData::Save();
    EndedRun::GoesOn();
    EndedRun::RememberSaved();
    EXPECT_EQ(EndedRun::Last()->wave, 2);
}

TEST_F(DefenceRun, TheFoeThatBreaksTheStoneClearsNoWave) {
    StopTheClock();
    record().baseHp = 1;
    coins() = 40;
    // Beside the stone, so its very first steps take the last point. It is also the last foe of
    // the wave, which without the broken stone would count as cleared.
    Send("enemy_snail")->SetPosition(stone->Position() + Vec2{1.5f, 0});
    Run(.1);
    EXPECT_TRUE(stone->isBroken && run().isGameOver);
    EXPECT_EQ(record().waveIndex, 1);
    EXPECT_FALSE(PlayerSaveData::has_save_date);
    EXPECT_TRUE(EndedRun::Last() && EndedRun::Last()->coins == 40);

    // For 4.5 seconds the stone falls to pieces and the ending is held back.
    Run(4.5);
    EXPECT_FALSE(window->endplotShown);
    EXPECT_GT(stone->Find("magic_stone/piece_root")->ChildCount(), 1);
    Run(6.4);
    // At 10.9 seconds the ending is already on the screen, so it can't be shown again. Its button
    // comes a little later.
    EXPECT_FALSE(window->TryShowPlotEnd());
    EXPECT_FALSE(window->endPlot->btnPlot->object()->Active()) << "the first ending is to be read";
    Run(.6);
    window->endPlot->btnPlot->Click();
    ASSERT_TRUE(Eventually([] { return Scene::Name() == "Statements"; }, 2));
    // The ending must not leave time slowed down for the statement.
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(StatisticData::data().IsEventRecord("PlotDefenceEnd"));
}

TEST_F(DefenceRun, TheStoneBreaksInFullAlsoBeforeAFallenHeroWhoMayGetUp) {
    StopTheClock();
    hero->Dead({});
    ASSERT_TRUE(Eventually([] { return bool(FindOfType<UIWindowReborn>()); }, 5));
    // Opens the shop above the question whether he gets up, so that the question is still
    // unanswered when the stone breaks.
    FindOfType<UIWindowReborn>()->BtnGemClick();  // he is short of them, and comes back from the shop when it is too late
    Run(.5);
    stone->MagicStoneBroken();
    Run(.5);
    RGUIWindow::Uppermost()->CloseBtnClick();
    // Waits for whichever comes first, and the next line tells which it was: the scene must not be
    // left before the ending has been shown.
    EXPECT_TRUE(Eventually([&] { return Scene::Name() != "Scene_Game" || window->endplotShown; }, 6));
    EXPECT_EQ(Scene::Name(), "Scene_Game");
}

TEST_F(DefenceRun, TheLastPageHearsKeysAndPadAndNothingBehindItDoes) {
    StatisticData::data().RecordEvent("PlotDefenceEnd", true);  // or it would have to be read first
    for (const char* hand : {"escape", "return", "e", "Submit", "Cancel", "BtnR"}) {
        SCOPED_TRACE(hand);
        StopTheClock();
        window->TryShowPlotEnd();
        // Too early for the page to take it, and the pause window behind it must not take it
        // either.
        Press("escape");
        EXPECT_FALSE(UICanvas::GetInstance()->GetInChildren<UIWindowPause>(true)->awake);
        Run(2.5);
        EXPECT_EQ(Scene::Name(), "Scene_Game");
        // The names of pad buttons begin with a capital letter and those of keys with a small one.
        const bool pad = std::isupper(*hand);
        pad ? Input::PressPad(hand, true) : Input::PressKey(hand, true);
        Run(.04);
        pad ? Input::PressPad(hand, false) : Input::PressKey(hand, false);
        ASSERT_TRUE(Eventually([] { return Scene::Name() == "Statements"; }, 3));
        // Leaves the mode and comes back with a new record, so that the next key finds an unbroken
        // stone.
        run().gameMode = emGameMode::Normal;
        Scene::Load("Title");
        Run(1);
        run().defenceMode = std::make_shared<DefenceModeData>();
        Enter(emGameMode::Defence, 1);
        LookAround();
    }
}

TEST_F(DefenceRun, AShroudThatSeesNobodyIsSeenOnItsWayToTheStone) {
    StopTheClock();
    Hide();
    const Ref<RGEController> shroud = Send("enemy_shroud");
    Run(1);
    // Makes it fade as it does when it sees nobody. It has to go on to the stone from there, where
    // it takes off 1 point and leaves 29.
    shroud->anim->SetBool("fade", true);
    Run(2);
    EXPECT_TRUE(Eventually([&] { return map->enemyCount == 0; }, 90))
        << Distance(shroud->Position(), stone->Position()) << " from the stone";
    EXPECT_EQ(record().baseHp, 29);
}

TEST_F(DefenceRun, AWaveClearedOverAFallenHeroSavesNothing) {
    StopTheClock();
    // He has already got up once, so the fall is final and leads to the ending.
    PlayerSaveData::has_reborn = true;
    const Ref<RGEController> foe = Send("enemy_snail");
    // More than the 100000 that LookAround gives him. The foe falls right after him, and it would
    // clear and save the wave if he still stood.
    hero->GetHurt(1'000'000, {});
    foe->Dead({}, true);
    EXPECT_FALSE(PlayerSaveData::has_save_date);
    EXPECT_TRUE(Eventually([&] { return window->endplotShown; }, 3));
}

TEST_F(DefenceRun, TheFourPrices) {
    StopTheClock();
    const Ref<RGWeapon> weapon = Hold("weapon_009");  // of rarity 1
    WalkUpTo(Hall("weapon_master"));
    const struct {
        int wave, level;
        bool haggles, inflation;
        std::array<int, 4> prices;
    } cases[] = {{1, 0, false, false, {6, 7, 5, 10}},
                 {1, 1, false, false, {8, 10, 6, 10}},
                 {1, 0, true, false, {4, 5, 4, 5}},
                 {15, 1, false, true, {34, 42, 26, 40}}};
    for (const auto& each : cases) {
        record().waveIndex = each.wave;
        record().heroLevel = record().batteryLevel = weapon->additionLevel = each.level;
        // A bool as the count, so the list holds one entry or none.
        run().buffs.assign(each.haggles, emBuff::ExpertShop);
        run().factors.assign(each.inflation, emBattleFactor::Inflation);
        for (int i = 0; const char* seller : {"tutor", "turret_master", "weapon_master", "summoner"})
            EXPECT_EQ(Hall(seller)->Get<RGItem>()->GetItemValue(), each.prices[i++]) << seller << " in wave " << each.wave;
    }
}

TEST_F(DefenceRun, WhatIsBoughtIsPaidOnceAndFelt) {
    StopTheClock();
    // Placed and hurt beforehand, so that what the turret master sells can be seen on it.
    const Ref<DFBattery> turret = Turret("tower_gun", {40, 40});
    turret->GetHurt(30);
    const int health = hero->role_attribute->max_hp;
    // One less than the tutor asks.
    coins() = 5;
    Use(Hall("tutor"), 2);
    EXPECT_TRUE(Says("df/tutor_fail"));
    // Exactly enough for one of each, so a single coin too much or a second payment would show.
    // The weapon master asks 4 for the weapon the hero starts with, against 5 for the one in the
    // test above.
    coins() = 6 + 7 + 4 + 10;
    for (const char* seller : {"tutor", "turret_master", "weapon_master", "summoner"}) Use(Hall(seller), 2);
    EXPECT_EQ(coins(), 0);
    EXPECT_EQ(hero->role_attribute->max_hp, health + 2);
    EXPECT_EQ(turret->role_attribute->hp, 48);
    // Shots in a second, 2 before and 5 per cent more after one level.
    EXPECT_FLOAT_EQ(1 / turret->atk_cd, 2 * 1.05f);
    EXPECT_EQ(hero->hand->front_weapon->additionLevel, 1);

    // What he has just summoned still stands there, so he takes no money for another.
    coins() = 100;
    Use(Hall("summoner"), 2);
    EXPECT_EQ(coins(), 100) << "one thing at a time";
}

TEST_F(DefenceRun, WhatIsFusedKeepsTheLevelsThatWerePaidFor) {
    StopTheClock();
    Hold("weapon_004")->additionLevel = 3;
    // Standing at the second weapon makes the special key fuse it with the one in his hand. The
    // new weapon must not start again from level 0.
    WalkUpTo(Put("weapon_002", {}));
    Press(special);
    Run(.2);
    EXPECT_EQ(hero->hand->front_weapon->Name(), "weapon_006");
    EXPECT_EQ(hero->hand->front_weapon->additionLevel, 3);
}

TEST_F(DefenceRun, TheWeaponMasterTellsEmptyHandsFromAnEmptyPurse) {
    StopTheClock();
    Hold("weapon_009");
    coins() = 0;
    Use(Hall("weapon_master"), 2);
    EXPECT_TRUE(Says("I_no_money"));
    // Lets the first answer fade, as the last check is that it doesn't come again.
    Run(2);
    hero->SetPosition({50, 40});  // where they may lie
    while (hero->DropWeapon()) hero->hand->SwitchWeapon();
    coins() = 100;
    Use(Hall("weapon_master"), 2);
    EXPECT_TRUE(Says("object/smith_no_weapon"));
    EXPECT_FALSE(Says("I_no_money"));

    Clone(ResourcesUtil::Load<RGMountController>("mspider"), hero->Position())->Mount(hero);
    // His own hands are empty, so the switch brings up the weapon that belongs to the mount. It
    // must not pass for one of his.
    hero->hand->SwitchWeapon();
    ASSERT_TRUE(hero->hand->front_weapon) << "her mouth";
    Use(Hall("weapon_master"), 2);
    EXPECT_EQ(coins(), 100) << "it isn't his, and goes with her";
}

TEST_F(DefenceRun, WhatIsSummonedGoesWithTheWaveButForALivingFoe) {
    StopTheClock();
    const Ref<NpcSummonerDefence> summoner = FindOfType<NpcSummonerDefence>();
    coins() = 1000;
    // A copy, because the body replaces the very list it goes through.
    for (const ObjectDistribution& entry : std::vector(summoner->objectDistribution)) {
        // One entry leaves the draw no choice, so each thing on offer gets its turn.
        summoner->objectDistribution = {entry};
        Use(summoner->object(), 2);
        Run(1);
        ASSERT_EQ(summoner->summonPoint->ChildCount(), 1) << entry.gameObject->name;
        map->OnWaveClear();
        Run(.1);
        const Ref<RGEController> foe = summoner->summonPoint->GetInChildren<RGEController>();
        // A foe that was summoned stays beyond the wave, and anything else leaves the place empty.
        // The comparison turns that into 1 or 0.
        EXPECT_EQ(summoner->summonPoint->ChildCount(), entry.gameObject->tag == "Body_E");
        // The foe that stays is awake but not counted, or the next wave would have to wait for it.
        EXPECT_TRUE(!foe || (foe->awake && map->enemyCount == 0));
    }
}

TEST_F(DefenceRun, AKitPutsItsTurretsOnFreeCellsUntilItIsUsedUp) {
    StopTheClock();
    Ref<RGWeapon> kit = Hold("weapon_tower_bunker");
    const auto put = [&](Vec2 place) {
        hero->SetPosition(place);
        Run(.1);
        Press(attack);
        Run(.7);
    };
    // Turrets stand on whole cells: 40.3 and 26.2 become 40 and 26.
    put({40.3f, 26.2f});
    ASSERT_EQ(map->batteries.size(), 1u);
    EXPECT_EQ(map->batteries[0]->Position(), Vec2(40, 26));
    // The same cell again. Nothing is built, and the kit keeps the two uses it has left of three.
    put({40, 26});
    EXPECT_EQ(kit->consume, 2) << "the cell is taken";

    // A break.
    run().RefreshWeapon();
    // Takes the weapons away and gives them back from the run's record, as a break does. The kit
    // is a new object then, so it is fetched again, and it must still have two uses.
    for (const Ref<RGWeapon>& carried : hero->hand->GetAllWeapons()) hero->hand->RemoveWeapon(carried);
    hero->hand->SetUpWeapon(run().weapons);
    kit = hero->hand->front_weapon;
    EXPECT_EQ(kit->consume, 2);
    put({42, 26});
    put({44, 26});
    EXPECT_FALSE(kit);
    EXPECT_EQ(map->batteries.size(), 3u);
    // A turret must not be written down as a hired companion.
    EXPECT_TRUE(run().mercenary.mercenaryName.empty());

    // Turrets become solid with the fight, and the hero still stands in the one that he put down
    // last.
    scene->OnGameStateChange(RGGameSceneManager::fight);
    Run(.3);
    EXPECT_NEAR(Distance(hero->Position(), {44, 26}), 0, .01) << "it doesn't push whoever put it there";
    // Out to the right and then back with "a". The turret at 44 has to stop him before 44.5.
    hero->SetPosition({46, 26});
    Run(.3);
    Press("a", 1);
    EXPECT_GT(hero->Position().x, 44.5) << "but it stops them once they have left";
}

TEST_F(DefenceRun, TheKitsPictureKnowsWhereThereIsRoom) {
    StopTheClock();
    const Ref<RGWeapon> kit = Hold("weapon_tower_bunker");
    const Ref<SpriteRenderer> picture = kit->Find("w/preview_box")->GetInChildren<SpriteRenderer>(true);
    Turret("tower_gun", {42, 26});
    int free = 0, tried = 0;
    // 81 places at half cells round a turret at 42, 26, so edges are tried as well as middles.
    for (float x = 40; x <= 44; x += .5f)
        for (float y = 24; y <= 28; y += .5f) {
            hero->SetPosition({x, y});
            Run(.06);
            const bool white = picture->colour.g > .5f;
            const std::size_t before = map->batteries.size();
            // Refills the kit and sends the blow directly, so neither its uses nor its pause
            // between blows can be the reason for a refusal.
            kit->consume = 3, kit->activate = true;
            kit->object()->Send("Attack");
            Run(.06);
            EXPECT_EQ(map->batteries.size() > before, white) << x << ' ' << y;
            // The new turret goes at once, or it would take room from the places still to be
            // tried.
            if (map->batteries.size() > before) ++free, DestroyNow(map->batteries.back()->object());
            ++tried;
        }
    // Both answers must have occurred, or their agreement would show nothing.
    EXPECT_GT(free, 0);
    EXPECT_LT(free, tried);
}

TEST_F(DefenceRun, TurretsShootAndAreShotDown) {
    StopTheClock();
    Hide();
    map->OpenDoor(false);
    for (const char* kind : {"tower_gun", "tower_flame", "tower_holo"}) {
        const Ref<DFBattery> turret = Turret(kind, {44, 26});
        // Stands 4 units from the turret and can't move or be killed in time, so each has the
        // other before it until the turret falls. Its target is the stone, and it has to shoot at
        // the turret all the same.
        const Ref<RGEController> foe = Put<RGEController>("enemy_snuffer", Vec2{48, 26} - middle);
        foe->role_attribute->max_hp = 1'000'000;
        foe->start_awake = foe->kinematic = true;
        foe->role_attribute->speed = 0;
        foe->SetDefaultTarget(stone->object());
        scene->OnGameStateChange(RGGameSceneManager::fight);
        EXPECT_TRUE(Eventually([&] { return turret->dead; }, 200)) << kind;
        EXPECT_GT(Lost(foe), 20) << kind;
        // A fallen turret leaves the list as well, and so frees its cell.
        EXPECT_TRUE(map->batteries.empty());
        DestroyNow(foe->object());
    }
}

TEST_F(DefenceRun, GoesOnAfterWaveSevenAsItWasLeft) {
    CountDownTo(7);
    StopTheClock();
    Turret("tower_gun", {40, 30});
    // Far more than it can bear. It must not come back with the save.
    Turret("tower_bunker", {42, 26})->GetHurt(1000);
    const Ref<DFBattery> hologram = Turret("tower_holo", {40, 22});
    Hold("weapon_025");
    Use(hologram->object(), 1);
    EXPECT_TRUE(Says("df/battery_unfit")) << "a sword";
    hero->SetPosition({50, 40});  // where the sword may lie
    Hold("weapon_009")->additionLevel = 2;
    // This one it takes. The level 2 has to stay with the weapon through the save.
    Use(hologram->object(), 1);
    record().baseHp = 21;
    record().SetHeroLevel(3);
    record().SetBatteryLevel(2);
    // After the levels have been set, so it leaves 50 of the 56 that battery level 2 gives.
    hologram->GetHurt(6);
    hero->role_attribute->hp = 3;
    hero->role_attribute->SetEnergy(20);
    const emLevelScene place = record().levelScene;
    RGGameProcess::Inst()->kill_count = 40;
    coins() = 5;
    // 5 coins in hand, 7 on the floor, 2 from the last foe and 1 at his feet make the 15 expected
    // below.
    Clone(PrefabManager::GetCoin(1), middle + Vec2{30, 0})->Get<RGCoin>()->value = 7;
    Clone(PrefabManager::GetPrefab(PrefabName::energy), middle + Vec2{30, 0});
    const Ref<RGEController> last = Send("enemy_snail");
    last->reward_rate = 100;
    last->reward_value = {2, 0, 0, 0};
    Clone(PrefabManager::GetCoin(0), hero->Position());
    last->Dead({}, true);
    // A single frame, so that just the coin at his feet has arrived: 5 + 1.
    World::Frame(.1);
    EXPECT_EQ(coins(), 6) << "one arrives in the frame that saves";

    QuitAndGoOn();
    Arrive();
    EXPECT_EQ(coins(), 15) << "what lay about was on its way to him, also what the last foe had dropped";
    EXPECT_GE(int(PlayerSaveData::kill_count), 40) << "whoever goes on twice has them, too";
    // Read before LookAround, which would overwrite his health.
    EXPECT_EQ(hero->role_attribute->max_hp, ResourcesUtil::Load<RoleAttribute>("c00")->max_hp + 2);
    EXPECT_EQ(std::pair(hero->role_attribute->hp, hero->role_attribute->energy()), std::pair(3, 20)) << "nobody is healed by leaving";
    LookAround();
    EXPECT_EQ(std::tuple(record().waveIndex, record().baseHp, record().levelScene), std::tuple(8, 21, place));
    // Each turret as its name, its height on the map, its health of the maximum, and its weapon
    // with the level. The bunker is missing because it fell before the save.
    std::string turrets;
    for (const Ref<DFBattery>& turret : FindAllOfType<DFBattery>())
        turrets += Format("{0} at {1}: {2}/{3} {4}+{5}; ",
                          {turret->batteryName, std::to_string(int(turret->Position().y)), std::to_string(turret->role_attribute->hp),
                           std::to_string(turret->role_attribute->max_hp), turret->hand->front_weapon->Name(),
                           std::to_string(turret->hand->front_weapon->additionLevel)});
    EXPECT_EQ(turrets, "tower_gun at 30: 56/56 arm+0; tower_holo at 22: 50/56 weapon_009+2; ");
}

TEST_F(DefenceRun, WhatAWaveHasLeftIsHisOnceHoweverHeLeaves) {
    const auto clear_wave = [&] {
        StopTheClock();
        Put("material_iron", {30, 0});
        const Ref<RGEController> last = Send("enemy_snail");
        // It drops nothing itself, so the iron is all that the wave leaves.
        last->can_award = false;
        last->Dead({}, true);
        Run(.04);
    };
    clear_wave();
    // Picked up after the wave was saved, and the save already counts it. Going on must not give
    // it a second time.
    FindOfType<ItemPickable>()->ItemTrigger(hero);
    QuitAndGoOn();
    Arrive();
    LookAround();
    clear_wave();
    // The second iron is still on the floor here, and the save has to be enough to pay it: one for
    // each wave makes 2.
    EndedRun::RememberSaved();
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_iron"), 2);
    EXPECT_TRUE(EndedRun::Restore()) << "closed before its statement, which lists them all the same";
    EXPECT_EQ(run().gotPickables, (std::vector<PickableInfo>{{emItemType::Material, "material_iron", 2}}));
}

TEST_F(DefenceRun, AMountIsMendedWhenItBeginsButNotByLeaving) {
    Put<RGMountController>("mgoose", {})->Mount(hero);
    hero->mount->attribute->hp = 3;
    Enter(emGameMode::Defence, 1);
    // Entering has mended it. The same line hurts it again, so that the part that follows starts
    // from 3.
    EXPECT_GT(std::exchange(hero->mount->attribute->hp, 3), 3);
    // Ends a wave and so saves the mount as it is. Going on must bring back the 3.
    RGGameProcess::Inst()->SetUpPlayerInfo();
    QuitAndGoOn();
    Arrive();
    EXPECT_EQ(hero->mount->attribute->hp, 3);
}

TEST_F(DefenceRun, TheHologramKeepsAHauntedWeaponThatTheFloorWouldSwallow) {
    StopTheClock();
    const Ref<DFBattery> hologram = Turret("tower_holo", {40, 22});
    // Two of the same weapon, one given to the turret and one thrown down. After ten seconds the
    // one on the floor is gone, and a reference to it is empty.
    const Ref<RGWeapon> given = Hold("weapon_219");
    Use(hologram->object(), 1);
    const Ref<RGWeapon> dropped = Hold("weapon_219");
    hero->SetPosition({50, 40});
    hero->DropWeapon();
    Run(10);
    EXPECT_TRUE(given && hologram->hand->front_weapon == given);
    EXPECT_FALSE(dropped);
}

TEST_F(DefenceRun, CountsItsOwnTimeOnly) {
    // If the new game added to this, the sum would be over 600 and not between 20 and 60.
    PlayerSaveData::game_time = 600;  // the run before, and the hall
    Enter(emGameMode::Defence, 1);
    Run(20);
    RGGameProcess::Inst()->GameFail();  // before a wave has been cleared, which saves it
    EXPECT_GT(float(PlayerSaveData::game_time), 20);
    EXPECT_LT(float(PlayerSaveData::game_time), 60);
}

TEST_F(DefenceRun, ThePackerRefusesWhatWouldNeverEnd) {
    struct Heard : ContentReport {
        std::string all;
        void Wrong(const std::string&, const std::string& sentence) override { all += sentence + "\n"; }
        // Complaints that come with a number aren't collected, so the text below holds just the
        // others.
        void Wrong(const std::string&, int, const std::string&) override {}
    } heard;
    const Template field = ResourcesUtil::Load("map_zombie");
    DFEnemyDistribute& foes = *field->Get<DFEnemyDistribute>();
    // Three mistakes for the check to find: Ice has its only foe from wave 2 on, so waves 1 and 15
    // are left without anybody. Alien gets a chest for a foe. The northern way point leads to
    // itself, so whoever follows it goes round for ever.
    const Meanwhile late(foes.iceEnemys, {{ResourcesUtil::Load("enemy_snail"), 2}});
    const Meanwhile chest(foes.alienEnemys[2].enemyProto, ResourcesUtil::Load("chest01"));
    const Meanwhile circle(field->Find("ways/north")->Get<WayPointer>()->nextPoint, field->Find("ways/north"));
    for (const ContentCheck& check : ContentChecks())
        if (check.name == "defence") check.run(heard);
    EXPECT_EQ(heard.all,
              "The defence's table of Ice has nobody for wave 1.\n"
              "The defence's table of Ice has nobody for wave 15.\n"
              "The defence's table of Alien holds \"chest01\", which is no foe.\n"
              "The way points of the gate \"north\" don't reach the stone.\n");
}

// Bosses are written for rooms, and here have none.
TEST_F(DefenceRun, EveryBossOfTheTablesFightsAndFalls) {
    StopTheClock();
    // Plenty, so a boss that gets to the stone doesn't end the run.
    record().baseHp = 1000;
    for (const auto& [place, table] : map->Get<DFEnemyDistribute>()->scene2Enemies()) {
        for (const auto& entry : *table) {
            // Bosses are the entries whose turn comes with Wave::cycle. One that has no controller
            // of its own can't be sent this way.
            if (entry.startIndex != Wave::cycle || !entry.enemyProto->Get<RGEController>()) continue;
            const Ref<RGEController> boss = Send(entry.enemyProto->name.c_str());
            hero->SetPosition(boss->Position() - Vec2{7, 0});
            // Six seconds to use its attacks on a hero 7 units away. Errors logged by then show up
            // below.
            Run(6);
            // At most 3000 blows, a tenth of a second apart, so 300 seconds for each boss. All
            // foes are hit, because helpers that a boss has called count for the wave too.
            for (int hit = 0; hit < 3000 && map->enemyCount > 0; ++hit) {  // the Nebula can't be hurt while it sits in its gas
                for (const Ref<RGEController>& foe : FindAllOfType<RGEController>()) foe->GetHurt(40, hero->object());
                Run(.1);
            }
            // The fall has cleared the wave and started a new countdown, whose foes would mix with
            // the next boss.
            StopTheClock();
            ASSERT_EQ(map->enemyCount, 0) << entry.enemyProto->name;
            EXPECT_EQ(ErrorsLogged(), errors) << entry.enemyProto->name;
        }
    }
}

// Or a player who waits there waits for ever.
TEST_F(DefenceRun, EveryFoeOfTheTablesComesToThePlayerAtTheStone) {
    StopTheClock();
    map->OpenDoor(false);
    record().baseHp = 10000;
    hero->SetPosition(stone->Position() + Vec2{0, -2});
    scene->OnGameStateChange(RGGameSceneManager::fight);
    // Counts one more foe without there being any, so the number never gets down to 0.
    map->OnEnemyCreate({});  // the wave mustn't end
    std::map<std::string, Ref<RGEController>> sent;
    const Gate gates[] = {Gate::East, Gate::North, Gate::South2, Gate::East2, Gate::South, Gate::North2};
    const auto send = [&](const Template& kind) {
        if (sent.contains(kind->name)) return;
        // The gate is chosen before the new entry is added, so the first kind comes from the east
        // and the seventh from there again. All six ways are walked.
        const Ref<RGEController> foe = sent[kind->name] = Send(kind->name.c_str(), gates[sent.size() % std::size(gates)]);
        foe->can_award = false;
        Run(.5);
    };
    // Twins are sent as their two halves and not as the parent that holds them, so each half has
    // to find the way.
    for (const auto& [place, table] : map->Get<DFEnemyDistribute>()->scene2Enemies())
        for (const auto& entry : *table)
            if (const Ref<BossAI12Parent> twins = entry.enemyProto->Get<BossAI12Parent>())
                send(twins->boss1_obj), send(twins->boss2_obj);
            else
                send(entry.enemyProto);
    constexpr float in_view = 9;
    for (int second = 0; second < 90; ++second) {
        // Whoever has died, is gone or has come within 9 units of the stone has arrived. Being
        // there once is enough, as the entry isn't added again.
        std::erase_if(sent, [&](const auto& foe) {
            return !foe.second || foe.second->dead || Distance(foe.second->Position(), stone->Position()) < in_view;
        });
        Run(1);
    }
    // Names all who are still on their way instead of stopping at the first.
    for (const auto& [name, foe] : sent) ADD_FAILURE() << name << " is still " << Distance(foe->Position(), stone->Position()) << " away";
}

TEST_F(DefenceRun, TheStandsSellKitsAgainInEveryWave) {
    for (const int wave : {1, 2}) {
        CountDownTo(wave);
        StopTheClock();
        Run(12);
        coins() = 100;
        // The purchase in the second wave shows that the stand was filled again after the first.
        Use(Hall("turrets/s4"), 1);
        ASSERT_EQ(hero->GetHoldingWeaponName(), "weapon_tower_gun") << wave;
        EXPECT_LT(coins(), 100);
        // A cell of its own for each wave, 42 and then 44, since a taken one would be refused. The
        // turret of the first wave still stands, so the number of turrets equals the wave.
        hero->SetPosition({40.f + float(2 * wave), 26});
        Run(.1);
        Press(attack);
        Run(.7);
        EXPECT_EQ(int(map->batteries.size()), wave);
    }
}
