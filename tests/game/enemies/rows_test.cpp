// Every foe of the table, as the game has it.
#include <nlohmann/json.hpp>
#include <set>

#include "arena.h"
#include "engine/content/checks.h"
#include "game/bullets/bullet.h"
#include "game/bullets/flight/parabola.h"
#include "game/cloud/save_counts.h"
#include "game/data/saves/statistic_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/enemies/enemy_infos.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_process.h"

namespace {

// Leaves out summoned foes and bosses, so a test that wants bosses has to add them itself.
std::vector<std::string> ListedFoes() {
    std::vector<std::string> names;
    for (const auto& [scene, enemies] : EnemyInfos::info().scene2Enemy)
        for (const EnemyInfo& info : enemies)
            if (!info.summonEnemy && !ResourcesUtil::Load<RGEController>(info.enemyId)->isBoss()) names.push_back(info.enemyId);
    return names;
}

class Rows : public Arena {
protected:
    // Stuns come at drawn moments. Answers whether it harmed the hero or healed itself; the hero stays within its reach.
    bool Fight(const Ref<RGEController>& enemy, const Ref<Dummy>& hero, double seconds) {
        hero->hurts.clear();
        // Far below what a foe starts with or not, this is the mark for healing: anything above 5
        // at the end was gained during the fight.
        enemy->role_attribute->hp = 5;
        // Counts .5 for each round, the middle of the .3 to .7 that it really runs, so the length
        // is only right on average.
        for (double fought = 0; fought < seconds; fought += .5) {
            if (luck.Range(0, 12) == 0) enemy->Dizzy(luck.Range(.05f, 1.5f), luck.Range(0, 2) == 0);
            if (luck.Range(0, 3) == 0) {
                const Vec2 place = enemy->Position() + Direction(luck.Range(0.f, 360.f)) * luck.Range(1.f, 3.f);
                // Keeps him inside the room that the test below builds, whose walls begin 5 from
                // the middle.
                hero->SetPosition({std::clamp(place.x, -4.f, 4.f), std::clamp(place.y, -4.f, 3.f)});
            }
            Run(luck.Range(.3f, .7f));
        }
        return !hero->hurts.empty() || enemy->role_attribute->hp > 5;
    }
    RGRandom luck;
};

TEST_F(Rows, EveryFoeAndEliteFightsOnThroughStunsAndIsCountedOnce) {
    const std::vector<std::string> foes = ListedFoes();
    ASSERT_GE(foes.size(), 50u);
    luck.SetRandomSeed(11);
    // Taken before the first foe and compared after each, so an error is reported with the kind
    // that caused it.
    const int errors = ErrorsLogged();
    for (const std::string& row : foes)
        for (const std::string& kind : {row, row + "_ex"}) {
            SCOPED_TRACE(kind);
            SetUp();
            // Four walls, each 1 thick and centred 5.5 out, close a room of 10 by 10.
            for (const float side : {-5.5f, 5.5f}) AddWall({side, 0}, {1, 12}), AddWall({0, side}, {12, 1});
            const Ref<EnemyMaker> maker = Object::Make("room")->Add<EnemyMaker>();
            maker->this_count = 2;
            const Ref<RGEController> enemy = AddEnemy(kind, {}, luck.Range(0, 1000));
            enemy->object()->SetParent(maker->object());
            enemy->shoot_cd /= 2;  // as for a practised player
            const Ref<Dummy> hero = AddHero({3, 0});
            EXPECT_EQ(enemy->intensive && enemy->Find("intensive"), kind != row);

            // The fights run in this order, 30 seconds and then 60, and the second starts with
            // cleared hurts and 5 hp again.
            const bool harmed = Fight(enemy, hero, 30), harms_still = Fight(enemy, hero, 60);
            EXPECT_TRUE(enemy->object()->Get("EnemyAI13") ? harmed : harms_still);  // a bomber has only so many bombs

            // Left alone, it ends what it has begun.
            hero->SetPosition({0, 100});
            enemy->target_point = hero->Position();
            enemy->ai_level = 10;
            Run(8);
            // What an attack or a stun has changed must be given back by now: a rate other than 0
            // would be a change left over.
            EXPECT_NEAR(enemy->role_attribute->speed_rate, 0, 1e-4f);
            EXPECT_EQ(enemy->object()->tag, "Body_E");
            EXPECT_TRUE(enemy->weapon_lock_target && !enemy->dizzy);

            enemy->ai_level = 0;
            hero->SetPosition({2, 0});
            Run(luck.Range(.5f, 4.f));
            // It is beaten twice on purpose. The maker started with 2 and must end with 1, so the
            // second blow may not count again.
            enemy->Dead(hero->object(), false);
            enemy->GetHurt(1000, hero->object());
            Run(1.1);
            EXPECT_FALSE(FindOfType<RGELaser>());
            // Leaves nine seconds for shots and bombs still under way; only after that are the
            // hurts cleared and three quiet seconds demanded.
            Run(9);
            hero->hurts.clear();
            Run(3);
            EXPECT_TRUE(hero->hurts.empty());
            EXPECT_EQ(maker->this_count, 1);
            EXPECT_FALSE(enemy && enemy->Find("intensive"));
            EXPECT_EQ(ErrorsLogged(), errors);
        }
}

// Also one that no bounty asks for.
TEST_F(Rows, WhoeverFallsIsOneMoreFoeOrBossBeaten) {
    StatisticData record;
    // Sums over the whole loop, as record does, so the totals are compared after each foe and a
    // miscount shows first at the kind that made it.
    std::pair<std::int64_t, std::int64_t> beaten;  // foes, bosses
    for (const auto& [place, kinds] : EnemyInfos::info().scene2Enemy)
        for (const EnemyInfo& kind : kinds) {
            if (kind.summonEnemy) continue;
            SCOPED_TRACE(kind.enemyId);
            SetUp();
            AddHero({7, 0});
            auto& fallen = RGGameProcess::Inst()->finds.object2Objtain;
            // Emptied for each foe, as its entries are added to record below and would otherwise
            // be added again.
            fallen.clear();
            const Ref<RGEController> foe = AddEnemy(kind.enemyId, {});
            foe->object()->SetParent(Object::Make("room"));
            Run(.1);
            foe->Dead({}, false);
            foe->GetHurt(1000, {});
            for (const auto& [name, count] : fallen) record.object2ObtainTime[name] += count;
            ++(foe->isBoss() ? beaten.second : beaten.first);
            EXPECT_EQ(std::pair(EnemiesKilled(record), BossesKilled(record)), beaten);
        }
}

// By a talent slower, by a rule faster. What is lobbed lands where it was aimed, and stays in the air as long as it falls.
TEST_F(Rows, ARunSaysHowFastAllItsFoesShotsFly) {
    using Speeds = std::map<std::string, float>;
    const auto fight = [&](const std::string& kind, float pace) {
        SetUp();
        // assign takes a count, and the condition gives 1 or 0: a pace of .8 sets the talent, 1.25
        // the rule, and 1 clears both.
        BattleData::data().buffs.assign(pace < 1, emBuff::ExpertForce);
        BattleData::data().factors.assign(pace > 1, emBattleFactor::FastEnemyBullet);
        AddHero({5, 0});
        const Ref<RGEController> foe = AddEnemy(kind, {});
        foe->object()->SetParent(Object::Make("room"));
        Speeds first;
        for (int frame = 0; frame < 1000; ++frame) {
            Run(.02);
            for (const Ref<RGBullet>& shot : FindAllOfType<RGBullet>())
                if (shot->awake && shot->speed > 0 && !shot->Get<BulletParabola>())  // which is as fast as its goal is far
                    first.try_emplace(shot->Name(), shot->speed);
        }
        return first;
    };
    int shots = 0;
    std::vector<std::string> foes = ListedFoes();
    for (const auto& [place, kinds] : EnemyInfos::info().scene2Enemy)
        for (const EnemyInfo& kind : kinds)
            if (kind.IsBoss()) foes.push_back(kind.enemyId);
    for (const std::string& kind : foes) {
        SCOPED_TRACE(kind);
        const Speeds plain = fight(kind, 1);
        for (const float pace : {.8f, 1.25f})
            for (const auto& [shot, speed] : fight(kind, pace))
                if (plain.contains(shot)) {
                    EXPECT_NEAR(speed / plain.at(shot), pace, .01f) << shot;
                    ++shots;
                }
    }
    // Without a lower bound the test would also pass if hardly any shot had been compared.
    EXPECT_GT(shots, 200);
    // This data is shared, so the last pace would otherwise reach the tests that follow.
    BattleData::data().buffs.clear(), BattleData::data().factors.clear();
}

TEST_F(Rows, ElitesWithoutAWeaponHurtMoreThanThePlainOnes) {
    for (const std::string row : {"enemy_snail", "enemy_clinker", "enemy_ticker", "enemy_cart"}) {
        std::vector<int> touches;
        for (const std::string& kind : {row, row + "_ex"}) {
            SetUp();
            const Ref<Dummy> hero = AddHero({2, 0});
            AddEnemy(kind, {});
            Run(6);
            // Stops here when nothing was hit, since max_element of an empty list may not be read.
            ASSERT_FALSE(hero->hurts.empty()) << kind;
            touches.push_back(*std::max_element(hero->hurts.begin(), hero->hurts.end()));
        }
        EXPECT_GT(touches[1], touches[0]) << row;
    }
}

TEST_F(Rows, ASummonedFoeFightsAtOnceAndNoMakerHearsOfIt) {
    const Ref<EnemyMaker> maker = Object::Make("room")->Add<EnemyMaker>();
    maker->this_count = 2;
    for (const char* kind : {"enemy_crow_temp", "e_spider01_temp"}) {
        const Ref<RGEController> enemy = Clone(ResourcesUtil::Load(kind), maker->object())->Get<RGEController>();
        Run(.1);
        enemy->GetHurt(1000, {});
        Run(4.1);
        EXPECT_FALSE(enemy) << kind;
    }
    // Both have fallen under this maker, yet its count stays at the 2 it began with.
    EXPECT_EQ(maker->this_count, 2);
}

// What the packer's checks say, and where.
std::set<std::string> Complaints() {
    struct Places : ContentReport {
        std::set<std::string> named;
        void Wrong(const std::string& asset, const std::string&) override { named.insert(asset); }
        void Wrong(const std::string& table, int, const std::string&) override { named.insert(table); }
    } report;
    for (const ContentCheck& check : ContentChecks())
        if (check.name == "enemies" || check.name == "enemy guns") check.run(report);
    return report.named;
}

// Puts a wrong value into a loaded template, looks for the complaint and restores the right one.
// It uses EXPECT, which goes on after a failure, so the restoring line is reached.
template <class T> void ExpectComplaint(T& field, T wrong, const std::string& where) {
    const T right = std::exchange(field, wrong);
    EXPECT_TRUE(Complaints().contains(where)) << where;
    field = right;
}

TEST_F(Rows, ThePackerRefusesWhatWouldLockARoomOrHurtNobody) {
    // A reference into the loaded level, so that a change to it is what the checks read.
    Template& listed = ResourcesUtil::Load<MapManagerLevel>("map_B7")->enemy_infos[2].enemy;
    for (const char* kind : {"enemy_coin_ore", "enemy_mimic", "enemy_stake", "enemy_crow_temp"})
        ExpectComplaint(listed, ResourcesUtil::Load(kind), "map_B7");
    ExpectComplaint(listed, ResourcesUtil::Load("enemy_penguin"), "table/enemy_info");
    ExpectComplaint(ResourcesUtil::Load<RGEController>("enemy_battery")->enemy_id, std::string(), "enemy_battery");
    ExpectComplaint(ResourcesUtil::Load<EnemyBeam>("foe_turning_laser")->camp, 0, "foe_turning_laser");

    const Ref<RGEWeapon> gun = ResourcesUtil::Load("enemy_mould")->GetInChildren<RGEWeapon>(true);
    const auto set_angle = [&](int angle) { gun->Class().Read({{"angle", angle}}, gun->Class().from_component(gun.Get())); };
    set_angle(0);
    EXPECT_TRUE(Complaints().contains("enemy_mould"));
    set_angle(14);
    // Nothing at all may be left, which also shows that each value changed above was put back.
    EXPECT_EQ(Complaints(), std::set<std::string>());
}

// Both lean against one wall, below it or above it: it neither hides them, nor stops what flies along it.
TEST_F(Rows, EveryFoeHurtsAlsoBelowAWall) {
    // The wall is 1 thick: at 1.29 its lower edge is at .79, and at -.53 its upper edge is at
    // -.03, both close to the two who stand at height 0. At 50 it is out of the way.
    constexpr float far = 50, below = 1.29f, above = -.53f;  // where the wall is
    const auto hurts = [&](const std::string& kind, float wall) {
        World::Clear();
        // The same seeds for each run of a kind, so that the wall is what differs between them.
        Random::Seed(5);
        scene = AddSceneManager();
        AddWall({0, wall}, {40, 1});
        const Ref<RGEController> enemy = AddEnemy(kind, {}, 4);
        enemy->object()->SetParent(Object::Make("room")->Add<EnemyMaker>()->object());
        const Ref<Dummy> hero = AddHero({4, 0});
        for (int frame = 0; frame < 1000; ++frame) {
            // Set back in each frame, or it would walk away from the wall; the check is needed as
            // it may be gone before the end.
            if (enemy) enemy->SetPosition({});
            Run(.02);
        }
        return int(hero->hurts.size());
    };
    std::map<float, int> all;
    for (const std::string& kind : ListedFoes()) {
        const int in_the_open = hurts(kind, far);
        all[far] += in_the_open;
        for (const float wall : {below, above}) {
            const int times = hurts(kind, wall);
            // A foe that doesn't hurt even in the open in this time proves nothing, so only the
            // others must hurt beside a wall.
            if (in_the_open > 0) { EXPECT_GT(times, 0) << kind << (wall == below ? " below" : " above") << " a wall"; }
            all[wall] += times;
        }
    }
    EXPECT_GT(all[far], 100);
    // Over all foes, more than three quarters must remain: of 200 hits in the open, at least 151
    // beside each wall.
    for (const float wall : {below, above}) EXPECT_GT(all[wall], all[far] * 3 / 4);
}

}  // namespace
