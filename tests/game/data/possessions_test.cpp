// What a player owns and has done, and the tables behind it.
#include "lasting_data.h"

#include "game/cloud/mail_box.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/challenge_info.h"
#include "game/data/tables/csv_serializer.h"
#include "game/data/tables/hero_skill_info.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/data/tables/rewards.h"
#include "game/data/tables/skin_fragment_infos.h"
#include "game/data/tables/weapon_info.h"
#include "game/data/tables/xml_tables.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/objects/item_pickable.h"
#include "game/workshop/gifts.h"

namespace {

// Walks ItemData through adding, checking and spending, in one sequence where later checks rest on
// the balances that earlier lines left behind.
TEST_F(LastingData, ItemsComeAndGo) {
    ItemData& items = ItemData::data();
    EXPECT_EQ(items.plants.size(), 8u);
    EXPECT_TRUE(items.plants[0]->watered && !items.plants[3]);
    EXPECT_EQ(items.forgeWeapons[2], "weapon_062");
    EXPECT_FALSE(items.forgeWeapons[3]);

    // Some names in AddMaterial never reach the materials map. Gems go to the keeper's balance,
    // nine reborn cards still set reborn_card to just 1, and a plant pot becomes an entry in
    // itemUnlock. That is why the map is still empty at the end of this block.
    items.AddMaterial("material_gem", 50);
    EXPECT_EQ(keeper->GetGem(), 50);
    items.AddMaterial("material_rebornCard", 9);
    EXPECT_EQ(PlayerSaveData::reborn_card, 1);
    items.AddMaterial("material_plantpot_3", 1);
    EXPECT_EQ(items.itemUnlock, std::vector<std::string>{"plant_pot6"});
    EXPECT_TRUE(items.materials.empty());

    const Template wood = ResourcesUtil::Load("material_wood"), gem = ResourcesUtil::Load("material_gem");
    ASSERT_TRUE(wood && gem);
    // An empty price can always be met. Gems in a price are held against the keeper's balance, so
    // 50 are enough here, and one missing wood makes the whole price fail.
    EXPECT_TRUE(items.HasEnough({}));
    EXPECT_TRUE(items.HasEnough({{gem, 50}}));
    EXPECT_FALSE(items.HasEnough({{gem, 50}, {wood, 1}}));
    items.AddMaterial("material_wood", 2);
    // Spending more than is held stops at zero instead of going negative: 2 wood less 5 leaves 0.
    // With true as the last argument the emptied entry stays in the map, while the call by name
    // below removes it. The gems in the same price go from 50 to 30.
    items.ConsumeMaterial({{wood, 5}, {gem, 20}}, true);
    EXPECT_TRUE(items.materials.contains("material_wood"));  // at 0
    EXPECT_EQ(keeper->GetGem(), 30);
    items.ConsumeMaterial("material_wood", 5);
    EXPECT_FALSE(items.materials.contains("material_wood"));

    // A seed is counted in the statistics under its plant's name, without the "_seed" ending, and
    // by the amount added.
    items.AddSeed("plant_shallot_seed", 2);
    EXPECT_EQ(StatisticData::data().GetObtainTime("plant_shallot"), 2);
    // A skill blueprint skips the research step: getting it makes it Researched at once and opens
    // skill 2 of hero 0.
    items.GetBlueprint("blueprint_skill_Knight_2");
    EXPECT_EQ(items.GetBluePrintStatus("blueprint_skill_Knight_2"), emBluePrintStatus::Researched);
    EXPECT_TRUE(keeper->GetSkillUnlock(0, 2));
    items.GetBlueprint("blueprint_skill_nobody");  // from a broken gift: no crash
    // An empty blueprint name counts as Researched, so whatever names no blueprint is not held
    // back by one.
    EXPECT_EQ(items.GetBluePrintStatus(""), emBluePrintStatus::Researched);
    items.SetRoomDecorateSkinIdx(emRoomDecorateItem::PetFood, 1, true);
    EXPECT_EQ(items.GetRoomDecorateSkinIdx(emRoomDecorateItem::PetFood), 0);
    // Adding the same key again changes nothing, so restoring twice leaves one entry.
    items.AddRestoreInfos("reborn_card");
    items.AddRestoreInfos("reborn_card");
    EXPECT_EQ(items.restoreKeys.size(), 1u);
}

// Follows a gift from its package fields to the list of rewards, and from there to what the player
// holds.
TEST_F(LastingData, GiftsAreWorthWhatTheySay) {
    GiftPackage gift;
    gift.RewardGem = 100;
    gift.HasRebornCard = gift.IsLockPlant3 = true;
    gift.HeroSkinUnLock = {{"skin", emHero::Mage}, {"skin_x", emHero::Mage}, {"skin_1", emHero::Mage}};  // two are malformed
    gift.AwardWeaponList = {"weapon_027"};
    const auto rewards = AwardManager::GetRewardables(gift);
    // The order of the list matters to the lines below: gems, reborn card, skin, then a reward
    // whose count is -1. Of the three skin entries only "skin_1" gives a reward, with skin index
    // 1, because the others carry no number after the underscore.
    ASSERT_EQ(rewards.size(), 4u);
    EXPECT_EQ(dynamic_cast<PickableInfo&>(*rewards[0]), PickableInfo(emItemType::Material, "material_gem", 100));
    EXPECT_EQ(dynamic_cast<PickableInfo&>(*rewards[1]), PickableInfo(emItemType::Material, "material_rebornCard", 1));
    EXPECT_EQ(dynamic_cast<SkinRewardInfo&>(*rewards[2]).skinIndex, 1);
    EXPECT_EQ(rewards[3]->GetCount(), -1);

    const auto unknown = std::make_shared<HeroRewarInfo>(emHero(40));  // from a later version: the others come all the same
    // One call mixes good rewards with a hero number that is not known and a null pointer. Both
    // must be passed over without stopping the ones after them, which is why the skin and the hero
    // level stand behind them in the list.
    Gifts::Give({rewards[0], unknown, rewards[2], nullptr, std::make_shared<HeroLevelRewardInfo>(emHero::Mage, 3)}, {});
    EXPECT_EQ(keeper->GetGem(), 100);
    EXPECT_TRUE(DataUtil::GetSkinUnlock(2, 1));
    EXPECT_EQ(DataUtil::GetHeroLevel(2), 3);
    // A level reward only ever raises. The Mage is at 3, so a reward of level 2 leaves him there.
    HeroLevelRewardInfo(emHero::Mage, 2).GetReward(false);
    EXPECT_EQ(DataUtil::GetHeroLevel(2), 3);
}

// Two letters with the one that he has found meanwhile.
TEST_F(LastingData, NoBlueprintIsGivenTwice) {
    ItemData& own = ItemData::data();
    own.GetBlueprint("blueprint_weapon_107");
    // Counts one for each blueprint and the full count for each stack of seeds or materials, so a
    // substitute is noticed whichever of these stores it lands in.
    const auto things = [&] {
        std::size_t all = own.blueprints.size();
        for (const auto* store : {&own.seeds, &own.materials})
            for (const auto& [name, count] : *store) all += std::size_t(count);
        return all;
    };
    const std::size_t before = things();
    const auto known = std::make_shared<PickableInfo>(emItemType::BluePrint, "blueprint_weapon_107", 1);
    Gifts::Give({known, known}, {});
    // The blueprint is already owned, so each of the two copies has to turn into something else.
    // The check is for at least two more because a substitute may be a stack of several.
    EXPECT_GE(things(), before + 2);
}

// Covers the passes, the run history, the highest level and the event counters, and what each of
// them refuses to record.
TEST_F(LastingData, StatisticsCount) {
    StatisticData& done = StatisticData::data();
    // A pass of kind Not counts for nothing. Of the two real passes the harder one is kept as the
    // level, although the Normal one came later, while the pass count takes both. The first pass
    // also marks the weapon as obtained, once, but does not do so for "Knight0".
    done.SavePassObjects(emPassGameLevel::Not, {"weapon_026"});
    EXPECT_EQ(done.GetPassTime("weapon_026"), 0);
    done.SavePassObjects(emPassGameLevel::Badass, {"weapon_026", "Knight0"});
    done.SavePassObjects(emPassGameLevel::Normal, {"weapon_026"});
    EXPECT_EQ(done.GetPassLevel("weapon_026"), emPassGameLevel::Badass);
    EXPECT_EQ(done.GetPassTime("weapon_026"), 2);
    EXPECT_EQ(done.GetObtainTime("weapon_026"), 1);
    EXPECT_EQ(done.GetObtainTime("Knight0"), 0);
    // Four runs go in and three stay. The oldest is dropped from the front, so the list holds
    // skins 2, 3 and 4 in that order.
    for (int skin = 1; skin <= 4; ++skin) {
        PassInfo run;
        run.skin = skin;
        done.AddNewPassHistory(run);
    }
    EXPECT_EQ(done.pass_history_list().size(), 3u);
    EXPECT_EQ(done.pass_history_list()[0].skin, 2);
    // The highest level never goes down: 5 after 7 leaves 7.
    done.SetMaxLevelIndex(7);
    done.SetMaxLevelIndex(5);
    EXPECT_EQ(done.maxLevelIndex(), 7);

    // With true as the last argument, events from the sandbox are not recorded. The mode is shared
    // state and has to be set back to Normal before the checks that follow.
    BattleData::data().gameMode = emGameMode::Sandbox;
    done.AddEventCount("dead", 1, true);
    done.RecordEvent("BeanGift", true);
    EXPECT_EQ(done.GetEventCount("dead"), 0);
    EXPECT_FALSE(done.IsEventRecord("BeanGift"));
    BattleData::data().gameMode = emGameMode::Normal;

    // Boss Rush needs both counts, three rushes and one win. Three with no win and two with five
    // wins each fail on one side, and 3 with 1 is the smallest pair that opens it.
    for (const auto& [rushes, wins, open] : {std::tuple{3, 0, false}, {2, 5, false}, {3, 1, true}}) {
        done.SetEventCount("evt_bossrush", rushes, false);
        done.SetEventCount("pass", wins, false);
        EXPECT_EQ(DataUtil::IsBossRushUnlock(), open);
    }
}

// Takes the task board through several days. Slot 0 holds the day's challenge and the slots after
// it hold hunts. The room level decides whether hunts count, and last_play_time stands for the
// day, so both are set before TaskDatas is first asked for.
TEST_F(LastingData, TheOfficerHasTasks) {
    PlayerSaveData::room_level = 6;
    PlayerSaveData::last_play_time = 1234;
    TaskDatas& tasks = TaskDatas::data();
    ASSERT_TRUE(tasks.tasks[0]);
    EXPECT_EQ(tasks.tasks[0]->type, emTask::Challenge);
    EXPECT_FALSE(tasks.tasks[0]->battleFactors.empty());
    EXPECT_EQ(tasks.tasks[0]->rewards.at("material_gem"), 400);
    const int foes = int(std::count_if(tasks.tasks.begin() + 1, tasks.tasks.end(), [](const auto& task) { return bool(task); }));
    EXPECT_TRUE(foes == 1 || foes == 2);

    // The same all day, and accepted it stays one and the same through the file.
    const std::string today = JsonUtil::ToJson(*tasks.tasks[0]);
    tasks.RefreshChallenge();
    EXPECT_EQ(JsonUtil::ToJson(*tasks.tasks[0]), today);
    // currentTask and slot 0 are one object, not two equal ones. After saving and loading they
    // must be one again, or progress made through one pointer would not show in the other.
    tasks.currentTask = tasks.tasks[0];
    TaskDatas::Save();
    Restart();
    TaskDatas& again = TaskDatas::data();
    again.RefreshChallenge();
    EXPECT_EQ(again.currentTask, again.tasks[0]);
    // A challenge that is completed but not yet paid out survives both the new daily tasks and a
    // refresh, so the reward can still be collected.
    again.tasks[0]->isCompleted = true;
    const auto done = again.tasks[0];
    again.AddDailyTask();
    again.RefreshChallenge();
    EXPECT_EQ(again.tasks[0], done);
    // Paid on the next day, it leaves that day's own to be won.
    done->isRewarded = true;
    // Once it is paid, a refresh on the same day keeps the rewarded task, so no second challenge
    // can be won that day. Only when last_play_time changes does a new one take its place.
    again.RefreshChallenge();
    EXPECT_TRUE(again.tasks[0]->isRewarded);
    PlayerSaveData::last_play_time = 1235;
    again.tasks[0]->battleFactors = again.GetRandomTask(emTask::Challenge, true)->battleFactors;  // two days may ask for the same
    again.RefreshChallenge();
    EXPECT_FALSE(again.tasks[0]->isRewarded);

    again.tasks[1] = again.GetRandomTask(emTask::Enemy, false);
    // At room level 5 a kill does not count. After the level goes back to 6, kills count without
    // another FlushDelegate, so the level is looked at when the enemy dies.
    PlayerSaveData::room_level = 5;
    again.FlushDelegate();
    again.OnEnemyDead(again.tasks[1]->enemyId);
    EXPECT_EQ(again.tasks[1]->count, 0);
    PlayerSaveData::room_level = 6;  // from this evening on the board hangs there
    TaskData& hunt = *again.tasks[1];
    // The rarer the foe, the fewer are asked for: 10 of rank 1, 5 of rank 2 and 1 of rank 3.
    EXPECT_EQ(hunt.total, (std::map<int, int>{{1, 10}, {2, 5}, {3, 1}}).at(TaskInfo::info().GetInfo(hunt.enemyId)->rank));
    again.OnEnemyDead("somebody else");
    EXPECT_EQ(hunt.count, 0);
    // Twelve kills are more than the largest total of 10, so the count has to stop at the total
    // whatever foe was drawn.
    for (int i = 0; i < 12; ++i) again.OnEnemyDead(hunt.enemyId);
    EXPECT_EQ(hunt.count, hunt.total);
    EXPECT_TRUE(hunt.isCompleted);

    // Tickets that are won wait for as many days as he likes, and each brings new ones to win.
    StatisticData::data().SetEventCount(RGGameConst::STATIC_DATA_BOSSRUSH, 3, false);
    StatisticData::data().SetEventCount("pass", 1, false);
    // This pointer also keeps the finished task alive for the reference hunt, which is used again
    // further down after slot 1 has been given to another task.
    const std::shared_ptr<TaskData> won = again.tasks[1];
    again.tasks[2] = again.tasks[3] = again.tasks[4] = nullptr;
    for (int day = 0; day < 3; ++day) {
        again.AddDailyTask();
        // The finished task must be on the board exactly once, neither dropped nor doubled. Slot 1
        // shows a count of 0 each day, while the finished one has at least 1, so it must have
        // moved to one of the slots emptied above.
        EXPECT_EQ(std::ranges::count(again.tasks, won), 1);
        EXPECT_EQ(again.tasks[1]->rewards.at(RGGameConst::MAT_TICKET_BOSSRUSH), 2);
        EXPECT_EQ(again.tasks[1]->count, 0);
    }

    // A table with one foe only must not hang the officer.
    const TaskInfo table = TaskInfo::info();
    TaskInfo poor;
    // All three lists offer only the foe that has already been hunted. A draw that insisted on a
    // different one would never end, so GetRandomTask has to settle for the repeat.
    poor.enemyTasks1 = poor.enemyTasks2 = poor.enemyTasks3 = {{hunt.enemyId, 1, {}}};
    TaskInfo::SetInfo(poor);
    EXPECT_EQ(again.GetRandomTask(emTask::Enemy, false)->enemyId, hunt.enemyId);
    TaskInfo::SetInfo(table);
}

TEST_F(LastingData, RulesOfAChallengeGoTogether) {
    RGRandom random;
    random.SetRandomSeed(3);
    for (int i = 0; i < 300; ++i) {
        std::vector<emBattleFactor> set = ChallengeInfo::info().GetChallenges(random), before;
        EXPECT_GE(set.size(), 2u);
        // The set is rebuilt factor by factor, and each is checked against those before it, so
        // every pair in the set gets compared once. A factor must also not appear twice.
        for (emBattleFactor factor : set) {
            EXPECT_FALSE(ChallengeInfo::IsFactorContradict(before, factor));
            EXPECT_EQ(std::count(set.begin(), set.end(), factor), 1);
            before.push_back(factor);
        }
    }
    // With a table this small, GetChallenges has to be content with a single factor, where the
    // real table gives at least two.
    ChallengeInfo poor;
    poor.challenges = {{{}, emBattleFactor::Huge, 2, 1}, {{}, emBattleFactor::LackHp, 1, 1}};
    poor.DifficultyPattern = {{0, 5}, {2, 2}, {9, 9}, {9, 1}};
    EXPECT_EQ(poor.GetChallenges(random), std::vector<emBattleFactor>{emBattleFactor::Huge});  // nothing else goes with it
    // With zeros in the first row there is still a usable pattern, {2}, and not an empty one.
    poor.DifficultyPattern[0] = {0, 0};
    EXPECT_EQ(poor.GetDifficultyPattern(random), std::vector<int>{2});
}

TEST_F(LastingData, EggsAreNeverEmpty) {
    RGRandom random;
    random.SetRandomSeed(11);
    std::map<int, int> counts;
    const Template wood = ResourcesUtil::Load("material_wood");
    for (int i = 0; i < 9000; ++i) {
        // The drawn amount is written to the template's own ItemPickable, so it has to be read
        // before the next draw overwrites it.
        ASSERT_TRUE(PickableDistribution::GetRandomComodity({{wood, 1, 3, 1}}, random));
        ++counts[wood->Get<ItemPickable>()->count];
    }
    // Small amounts are favoured. Out of 9000 draws from 1 to 3, about 5000 give 1 and 1000 give
    // 3, which leaves 3000 for 2. These are the odds of the smaller of two even draws: 5/9, 3/9
    // and 1/9.
    EXPECT_NEAR(counts[1], 5000, 200);
    EXPECT_NEAR(counts[3], 1000, 120);
    for (int i = 0; i < 200; ++i) EXPECT_TRUE(PickableDistribution::GetRandomObject(random, 4, 2, 1));
    // With every blueprint owned, asking with true finds nothing in any of the three pools, while
    // false still hands one out. Callers that pass true must therefore be ready for an empty
    // result.
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) ItemData::data().GetBlueprint(row.name);
    for (int pool = 0; pool < 3; ++pool) {
        EXPECT_FALSE(PickableDistribution::GetRandomBlueprint(random, pool, true));
        EXPECT_TRUE(PickableDistribution::GetRandomBlueprint(random, pool, false));
    }
    EXPECT_EQ(PickableDistribution::GetBossRushTicket()->name, "material_ticket_bossrush");
}

// What comes next out of a well is the same for all who play together.
TEST_F(LastingData, AStreamGoesOnAlikeWhateverBlueprintsAPlayerLacks) {
    // Returns the number that the stream gives right after one object has been drawn. If the draw
    // used up more or fewer random numbers than before, this number would change, even when the
    // object itself looks right.
    const auto next = [](int seed) {
        RGRandom random;
        random.SetRandomSeed(seed);
        PickableDistribution::GetRandomObject(random, 7, 2, 1);
        return random.Range(0, 1'000'000);
    };
    std::vector<int> before;
    for (int seed = 0; seed < 50; ++seed) before.push_back(next(seed));
    // Owning everything is the strongest change to what may be given. The same seeds must still
    // leave the stream at the same place, or players with different blueprints would drift apart
    // from here on.
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) ItemData::data().GetBlueprint(row.name);
    for (int seed = 0; seed < 50; ++seed) EXPECT_EQ(next(seed), before[seed]);
}

TEST_F(LastingData, BlueprintsLockTheirWeapons) {
    const std::string weapon = "weapon_016", blueprint = "blueprint_weapon_016";
    EXPECT_FALSE(WeaponDropInfo::WeaponUnlock(weapon));
    // Having a blueprint is not enough. It is got but not unlocked, and the weapon stays locked
    // until the blueprint has been researched.
    ItemData::data().GetBlueprint(blueprint);
    EXPECT_FALSE(WeaponInfo::WeaponUnlock(weapon));
    EXPECT_TRUE(ItemInfo::IsBlueprintGot(blueprint) && !ItemInfo::IsBlueprintUnlocked(blueprint));
    // HasBlueprint is about blueprints that can be researched now: it turns true only when the 4
    // wood and 6 gears are there as well.
    EXPECT_FALSE(ItemData::data().HasBlueprint());
    ItemData::data().AddMaterial("material_wood", 4);
    ItemData::data().AddMaterial("material_gear", 6);
    EXPECT_TRUE(ItemData::data().HasBlueprint());
    ItemData::data().ResearchBlueprint(blueprint);
    EXPECT_TRUE(WeaponInfo::WeaponUnlock(weapon));
    EXPECT_EQ(ItemInfo::GetPickableType(blueprint), emItemType::BluePrint);
    EXPECT_EQ(ItemInfo::GetPickableType("token_x"), emItemType::TokenTicket);
    EXPECT_EQ(ItemInfo::GetPickableType("nothing"), emItemType::None);

    // Were every weapon locked, chests would still open.
    const ItemInfo shipped = ItemInfo::info();
    ItemInfo locked;
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons) locked.blueprints.push_back({"blueprint_" + row.name, row.name, 0, false});
    ItemInfo::SetInfo(locked);
    // Starts with fresh item data, so that the blueprint researched above does not leave one
    // weapon open.
    ItemData::NewData();
    RGRandom random;
    random.SetRandomSeed(1);
    // The draws by drop level and by type fall back on something even when all is locked.
    // GetWeaponWithLevel does not, and answers with an empty name that its callers have to expect.
    EXPECT_NE(WeaponDropInfo::GetWeaponWithDropLevel(2, random), "");
    EXPECT_NE(WeaponInfo::GetWeaponWithType(emWeaponType::Sword, 5, random), "");
    EXPECT_EQ(WeaponInfo::GetWeaponWithLevel(1, random, 5), "");
    ItemInfo::SetInfo(shipped);
}

TEST_F(LastingData, AchievementsAreReachedOnce) {
    // Builds a table row from just the parts these checks need, leaving the other fields at their
    // defaults.
    const auto row = [](int id, std::vector<UnlockCondition> asks, bool series = false) {
        AchievementInfo info;
        info.id = id;
        info.unlock_condis = std::move(asks);
        info.series = series;
        return info;
    };
    using Type = emAchievementType;
    const std::vector<AchievementInfo> shipped = AchieveInfos::info().achievement_Infos;
    EXPECT_GE(shipped.size(), 15u);
    AchieveInfos::SetInfo({row(1, {{Type::KillCount, 100, "", {}}}, true),
                           row(2, {{Type::KillCount, 50, "", {}}, {Type::KillCount, 60, "", {}}}),
                           row(3, {{Type::TimePass1, 30, "", {}}, {Type::PassCount, 1, "", {}}}),
                           row(4, {{Type::UnlockC14MasterSkin, 60, "", emHero::Viking}})});
    AchieveInfos& all = AchieveInfos::info();
    const auto reached = [](int id) { return StatisticData::data().GetAchievementRecordById(id).unlock; };
    // 49 kills are below every limit, and in Endless mode even 100 do not count. The same 100 in
    // Normal mode reach the first achievement, so it was the mode that held them back.
    EXPECT_FALSE(all.CheckUnlock(Type::KillCount, 49));
    BattleData::data().gameMode = emGameMode::Endless;
    EXPECT_FALSE(all.CheckUnlock(Type::KillCount, 100));
    BattleData::data().gameMode = emGameMode::Normal;
    const AchievementInfo* last = all.CheckUnlock(Type::KillCount, 100);
    ASSERT_TRUE(last);
    EXPECT_EQ(last->id, 2);  // the first one lets the second follow
    EXPECT_TRUE(reached(1) && reached(2));
    // What has been reached is not reported again, though the count still meets the limit.
    EXPECT_FALSE(all.CheckUnlock(Type::KillCount, 100));
    // The third achievement asks for two things. A time of 29 is below the limit of 30 but does
    // not unlock it alone. It is remembered, and the pass reported next completes the pair.
    EXPECT_FALSE(all.CheckUnlock(Type::TimePass1, 30));
    EXPECT_FALSE(all.CheckUnlock(Type::TimePass1, 29));
    EXPECT_TRUE(all.CheckUnlock(Type::PassCount, 1));
    // For this kind the limit is a time to stay under, and 0 does not count as one. 59 is below 60
    // and earns the skin.
    EXPECT_FALSE(all.CheckUnlock(Type::UnlockC14MasterSkin, 0, "", emHero::Viking));
    EXPECT_TRUE(all.CheckUnlock(Type::UnlockC14MasterSkin, 59, "", emHero::Viking));
    EXPECT_TRUE(keeper->IsHeroSkinUnlock(13, 2));
    for (const auto& [hero, skin] : {std::pair{7, 6}, {13, 2}, {12, 3}, {7, 8}}) {  // what feats give can be seen
        EXPECT_TRUE(keeper->GetHeroUISprite(hero, skin)) << hero << ' ' << skin;
        EXPECT_NE(DataUtil::GetSkinName(hero, skin), "") << hero << ' ' << skin;
    }

    BaseEmail mail;
    // In an award mail the uid is the id of the achievement. Only the mail type AchievementAward
    // marks it as collected, so another mail with the same number changes nothing.
    mail.uid = 1;
    all.OnEmailGetAward(mail);
    EXPECT_FALSE(StatisticData::data().GetAchievementRecordById(1).got_award);
    mail.emailType = EmailType::AchievementAward;
    all.OnEmailGetAward(mail);
    EXPECT_TRUE(StatisticData::data().GetAchievementRecordById(1).got_award);
    AchieveInfos::SetInfo(shipped);
}

// One field for each kind of cell the reader has to convert: text, number, list, yes or no, and a
// named value.
struct CsvRow {
    std::string key, English;
    int keyname = 7;
    std::vector<int> list;
    bool yes = false;
    emHero hero{};
};
RECORD(CsvRow) { FIELDS(key, English, keyname, list, yes, hero); }

TEST_F(LastingData, TablesAsText) {
    // Covers Windows line ends, an empty line that must not become a row, a comma inside quotes
    // and an empty last cell.
    auto rows = CSVSerializer::Deserialize<CsvRow>("key,English\r\n\r\na,\"x, y\"\r\nb,\n");
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0].English, "x, y");
    EXPECT_EQ(rows[1].English, "");
    // "Key Name" finds the field keyname, as capitals and spaces in a heading do not matter.
    // Halves round to the even number, so 1.5 and 2.5 both give 2. Inside quotes a written \n
    // becomes a line break and a doubled quote becomes one, while without quotes the \n stays as
    // two characters.
    rows = CSVSerializer::Deserialize<CsvRow>("Key Name,list,yes,hero,English\n1.5,\"1,2\",TRUE,Mage,\"a\\n\"\"b\"\n2.5,,,,a\\n");
    EXPECT_EQ(rows[0].keyname, 2);
    EXPECT_EQ(rows[0].list, (std::vector<int>{1, 2}));
    EXPECT_TRUE(rows[0].yes);
    EXPECT_EQ(rows[0].hero, emHero::Mage);
    EXPECT_EQ(rows[0].English, "a\n\"b");
    EXPECT_EQ(rows[1].keyname, 2);
    EXPECT_EQ(rows[1].English, "a\\n");
    // A table must fail loudly when it is empty, names a column twice, or holds a word where a
    // number or a known hero belongs.
    for (const char* bad : {"", "key,key\n", "keyname\nx\n", "hero\nNobody\n"})
        EXPECT_ANY_THROW(CSVSerializer::Deserialize<CsvRow>(bad)) << bad;

    const char* chests =
        "<chest_list><chest_info level='2'><l><i><n>gem</n><r>30</r></i><i><n>key</n><r>70</r></i></l></chest_info></chest_list>";
    // The two lists run side by side: the rate at a position belongs to the item at the same
    // position.
    EXPECT_EQ(ChestXmlReader::Read(chests, "2").items, (std::vector<std::string>{"gem", "key"}));
    EXPECT_EQ(ChestXmlReader::Read(chests, "2").rates, (std::vector<int>{30, 70}));
    // The text is no chest's level, so reading has to fail instead of returning the level 2 chest.
    EXPECT_ANY_THROW(ChestXmlReader::Read(chests, "x' or '1'='1"));
    // The info stands before the name here, so the parts are found by their tags and not by their
    // order. An unknown weapon gives the text "null" and does not throw.
    const char* weapons = "<weapon_list><weapon id='a'><info>Old</info><name>Axe</name></weapon></weapon_list>";
    EXPECT_EQ(WeaponIntroduceXmlReader::Read(weapons, "a").name, "Axe");
    EXPECT_EQ(WeaponIntroduceXmlReader::Read(weapons, "b").info, "null");

    HeroSkillInfo skills;
    skills.skillInfo[emHero::Assassin] = {{1, {0}}, {2, {2000}}};
    const HeroSkillInfo shipped = HeroSkillInfo::info();
    HeroSkillInfo::SetInfo(skills);
    EXPECT_EQ(HeroSkillInfo::RMB_Skill(), std::vector<std::string>{"3-1"});
    HeroSkillInfo::SetInfo(shipped);
}

TEST_F(LastingData, SkinsOfMaterials) {
    const SkinFragmentInfos shipped = SkinFragmentInfos::info();
    // Sets up a locked Mage skin with one table row for each need, puts the given amount of wood
    // straight into the map and asks whether it is enough.
    const auto enough = [&](std::vector<int> needs, int held) {
        SkinFragmentInfos table;
        for (int need : needs) table.skin_material_dic[emHero::Mage].push_back({emHero::Mage, 1, {{"material_wood", need}}});
        keeper->char_list[2].skin_list[1] = 0;
        SkinFragmentInfos::SetInfo(table);
        ItemData::data().materials["material_wood"] = held;
        return SkinFragmentInfos::CheckMatEnough("material_wood");
    };
    // The needs are added up. 7 is less than 5 + 5, and 6 is less than 2 + 5 although it covers
    // either one alone, while 7 just meets 5 + 2. A material that no row asks for is never enough.
    EXPECT_FALSE(enough({5, 5}, 7));
    EXPECT_FALSE(enough({2, 5}, 6));
    EXPECT_TRUE(enough({5, 2}, 7));
    EXPECT_FALSE(SkinFragmentInfos::CheckMatEnough("material_iron"));
    SkinFragmentInfos::SetInfo(shipped);
}

}  // namespace
