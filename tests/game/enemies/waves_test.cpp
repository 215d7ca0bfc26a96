/*
 * Checks how a room's enemy maker works out its budget of points, spends it in waves and lets the
 * room pass when nobody is left. MakeRoom puts a maker into a room, seeding it settles the budget
 * and brings the first wave, and Fight kills whoever comes until the room is clear. Difficulty,
 * the run's index and the battle factors are shared by the whole process, so they are set before
 * seeding. The last test has no maker: it watches which shots and clouds outlast the fight.
 */
#include "../pretend_players.h"
#include "arena.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/effects/blasts/clouds.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_process.h"

namespace {

// A room that is only as large as it is told, and a level that has only the enemies it is given.
class Waves : public Arena {
protected:
    void SetUp() override {
        Arena::SetUp();
        RGGameProcess::Inst()->this_index = 5;
        map = Object::Make("map_manager")->Add<MapManagerLevel>();
        map->SetEnabled(false);
        map->enemy_infos = {{ResourcesUtil::Load("enemy_snuffer"), ResourcesUtil::Load("enemy_snuffer_ex"), 1},
                            {ResourcesUtil::Load("enemy_bogling"), ResourcesUtil::Load("enemy_bogling_ex"), 1}};
    }
    Ref<EnemyMaker> MakeRoom(int level, int width = 15, int height = 15, bool random = false) {
        const Ref<Object> made = Object::Make("r3");
        room = made->Add<RGRoomX>();
        room->SetEnabled(false);
        room->room_width = width, room->room_height = height;
        room->random_room = random;
        room->room_type = 2;  // without a reward, which others test
        for (int x = 0; x < width; ++x) room->floor_list.push_back({float(x), 3});
        Object::Make("enemy_group", made);
        const Ref<EnemyMaker> maker = made->Add<EnemyMaker>();
        maker->level = level;
        return maker;
    }
    static std::vector<Ref<RGEController>> Enemies(const Ref<EnemyMaker>& maker) {
        return maker->object()->GetAllInChildren<RGEController>(true);
    }
    // Kills whoever lives until the room is clear; answers how many there were.
    int Fight(const Ref<EnemyMaker>& maker) {
        room->process = RoomState::fight;
        scene->OnGameStateChange(RGGameSceneManager::fight);
        int fallen = 0;
        // At most 200 rounds of .1 seconds, 20 in all: if a room stays locked, the loop still
        // ends, and the caller's check of the process fails instead of the test hanging.
        for (int i = 0; i < 200 && room->FightIsOn(); ++i) {
            Run(.1);
            // The list is taken anew each round, since another wave may have come. The dead are
            // skipped, so nobody is counted twice, and one who outlives the blow adds nothing
            // until a later round fells him.
            for (const Ref<RGEController>& enemy : Enemies(maker))
                if (enemy && !enemy->dead) enemy->GetHurt(1000, {}), fallen += enemy->dead;
        }
        return fallen;
    }

    Ref<MapManagerLevel> map;
    Ref<RGRoomX> room;
};

TEST_F(Waves, Budget) {
    struct Case {
        int level, width, height, index, difficulty, played, players;
        bool badass;
        std::vector<emBattleFactor> factors;
        int size, rate, least, most;
    };
    // From the first row to the second the index falls from 5 to 2, and the size from 14 to 11.
    // The third has the first one's index but difficulty 5 instead of 2, which gives 17 and leaves
    // the points at 24 to 35. Intensive makes it half as much again: 16 becomes 24, and 16 to 28
    // points become 24 to 42.
    const Case cases[] = {
        {3, 15, 15, 5, 2, 3, 0, false, {}, 14, 5, 24, 35},
        {3, 15, 15, 2, 2, 3, 0, false, {}, 11, 5, 19, 28},
        {3, 15, 15, 5, 5, 3, 0, false, {}, 17, 6, 24, 35},
        {1, 20, 30, 5, 2, 3, 0, false, {}, 14, 5, 24, 35},  // grows with a random room
        {1, 24, 20, 5, 2, 3, 0, false, {}, 11, 5, 15, 23},
        {1, 26, 26, 5, 2, 3, 0, false, {}, 17, 5, 36, 43},
        {1, 10, 10, 5, 2, 3, 0, false, {}, 8, 5, 8, 14},
        {1, 15, 15, 5, 2, 0, 4, false, {}, 16, 2, 16, 28},
        {1, 15, 15, 5, 2, 0, 4, false, {emBattleFactor::Intensive}, 24, 2, 24, 42},  // never more than three times
        {1, 15, 15, 5, 0, 0, 0, true, {emBattleFactor::ExEnemy}, 12, 40, 12, 21},
        {7, 15, 15, 5, 0, 0, 0, false, {}, 26, 2, 60, 60},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        BattleData::data().factors = c.factors;
        BattleData::data().SetBadass(c.badass);
        PlayerSaveData::difficulty = c.difficulty;
        PlayerSaveData::total_indexes = c.played * 50;
        RGGameProcess::Inst()->this_index = c.index;
        PretendPlayers(c.players);
        NetControllerManager::Inst()->isServer = true;
        const Ref<EnemyMaker> maker = MakeRoom(c.level, c.width, c.height, c.width != 15);
        maker->this_count = 1;  // somebody stands there already: nobody is made
        // Seeding works out the budget, and would make a first wave too if the count were still
        // zero; that is why the count is set before it.
        maker->SetRGRandomSeed(11);
        EXPECT_EQ(maker->max_room_size, c.size);
        EXPECT_EQ(maker->badass_rate, c.rate);
        // The points may fall anywhere in the range, but in the last row both ends are 60, so
        // there they are exact.
        EXPECT_GE(maker->enemy_point(), c.least);
        EXPECT_LE(maker->enemy_point(), c.most);
        EXPECT_TRUE(Enemies(maker).empty());
        PretendPlayers(0);
    }
    // These two are static and would reach the tests that follow; the last row has already left
    // the factors empty and badass off.
    PlayerSaveData::difficulty = 5;
    PlayerSaveData::total_indexes = 0;
}

TEST_F(Waves, TheSameSeedBringsTheSameEnemies) {
    const auto look = [&](int seed) {
        const Ref<EnemyMaker> maker = MakeRoom(4);
        maker->SetRGRandomSeed(seed);
        std::string seen;
        // The enemies' own random seeds are compared too, so two waves that merely look alike
        // don't pass for the same.
        for (const Ref<RGEController>& e : Enemies(maker))
            seen += e->Name() + e->enemy_id + std::to_string(e->Position().x) + std::to_string(e->rg_random.seed) + " ";
        DestroyNow(maker->object());
        return seen;
    };
    EXPECT_EQ(look(8), look(8));
    EXPECT_NE(look(8), look(9));
    EXPECT_NE(look(8).find("r3_1"), std::string::npos);
}

TEST_F(Waves, WavesComeUntilThePointsAreSpent) {
    const Ref<EnemyMaker> maker = MakeRoom(3);
    maker->SetRGRandomSeed(5);
    const int first = maker->this_count;
    EXPECT_EQ(Enemies(maker).size(), std::size_t(first));
    EXPECT_FALSE(Enemies(maker)[0]->awake);
    const int fallen = Fight(maker);
    EXPECT_GT(fallen, first);
    EXPECT_EQ(fallen, maker->enemy_total_count);
    EXPECT_GE(maker->part, 2);
    EXPECT_EQ(room->process, RoomState::passed);
    EXPECT_EQ(scene->game_state, RGGameSceneManager::idle);
}

TEST_F(Waves, MissingTemplatesNeverLockARoom) {
    const Template enemy = ResourcesUtil::Load("enemy_snuffer"), elite = ResourcesUtil::Load("enemy_snuffer_ex");
    using Infos = std::vector<MapManagerLevel::EnemyInfo>;
    // Without an ordinary enemy, without an elite, and with an empty entry beside a whole one:
    // each list still has somebody to bring, so there must be a fight that can be won.
    for (const Infos& some : {Infos{{{}, elite, 1}}, Infos{{enemy, {}, 1}}, Infos{{{}, {}, 1}, {enemy, elite, 1}}}) {
        map->enemy_infos = some;
        const Ref<EnemyMaker> maker = MakeRoom(2);
        maker->badass_rate = 100;
        maker->SetRGRandomSeed(5);
        EXPECT_GT(maker->this_count, 0);
        Fight(maker);
        EXPECT_EQ(room->process, RoomState::passed);
    }
    // Nobody from the start: no fight.
    for (const Infos& none : {Infos{}, Infos{{{}, {}, 1}}}) {
        map->enemy_infos = none;
        const Ref<EnemyMaker> maker = MakeRoom(2);
        maker->SetRGRandomSeed(5);
        // The room was made with level 2; with nobody to bring, seeding takes this back to 0, and
        // the room no longer counts as one for battle.
        EXPECT_EQ(maker->level, 0);
        EXPECT_EQ(maker->enemy_point(), 0);
        EXPECT_FALSE(room->isBattleRoom());
    }
    // Nobody any more: the room is clear.
    map->enemy_infos = {{enemy, elite, 1}};
    const Ref<EnemyMaker> maker = MakeRoom(5);
    maker->SetRGRandomSeed(5);
    map->enemy_infos.clear();
    // Points must be left when the list is gone, or the room could pass simply because all was
    // spent.
    EXPECT_GT(maker->enemy_point(), 0);
    Fight(maker);
    EXPECT_EQ(room->process, RoomState::passed);
}

TEST_F(Waves, ItWaitsForWhomOthersBring) {
    const Ref<EnemyMaker> maker = MakeRoom(1);
    maker->SetRGRandomSeed(5);
    maker->SetEnemyPoint(0);
    room->process = RoomState::fight;
    maker->AddExternalEnemyCount(3);
    const int all = maker->this_count;
    // Reports all deaths but one: if 2 were there besides the 3 from outside, four deaths would
    // leave the fight on and the fifth would end it.
    for (int i = 1; i < all; ++i) maker->EnemyDead();
    EXPECT_TRUE(room->FightIsOn());
    maker->EnemyDead();
    EXPECT_EQ(room->process, RoomState::passed);
}

TEST_F(Waves, WhatFoesHaveSentGoesOutWithTheFight) {
    const Ref<Dummy> hero = AddHero({-9, 0});
    const Ref<RGEController> foe = AddEnemy("enemy_snuffer", {9, 0});
    const auto shoot = [](const Ref<Object>& from, int camp, const char* kind = "bullet") {
        const Template shot = ResourcesUtil::Load(kind);
        return BulletFactory::TakeBullet(BulletInfo().SetUp(shot, from, 2, {0, 3}, 90, camp), DamageInfo().SetUp(shot, 3, 0, 0, camp));
    };
    const auto cloud = [](const char* kind, const Ref<Object>& from) { return Hits::Leave(ResourcesUtil::Load(kind), {0, -3}, from); };
    const auto harms = [](const Ref<Object>& cloud) { return cloud && !cloud->Get<BulletGas>()->is_end; };
    const auto flies = [](const Ref<Object>& shot) { return shot && shot->Active(); };

    scene->OnGameStateChange(RGGameSceneManager::fight);
    const Ref<Object> foes_shot = shoot(foe->object(), 0), heroes_shot = shoot(hero->object(), 1);
    // Not kept: this one only has to go back to the pool, so that the last check can take a ray
    // out again.
    shoot(foe->object(), 0, "foe_ray");
    const Ref<Object> foes_gas = cloud("foe_gas", foe->object()), heroes_gas = cloud("gas", hero->object()),
                      kegs_gas = cloud("keg_gas", {});
    const Ref<Object> fuse = Clone(ResourcesUtil::Load("foe_fireball_falls"));
    fuse->Get<OffensiveInterface>()->SetSourceObject(foe->object());
    const Ref<Object> mark = Clone(PrefabManager::GetPrefab(PrefabName::target));
    mark->Get<TargetEffect>()->SetTarget(ResourcesUtil::Load("enemy_snuffer"));
    Run(.1);
    scene->OnGameStateChange(RGGameSceneManager::idle);
    EXPECT_TRUE(flies(foes_shot)) << "it is seen to go";
    Run(.1);
    // Left .1 seconds after the fight has ended, so it must not be swept up with the rest and
    // still harms .3 seconds later.
    const Ref<Object> late = cloud("foe_gas", foe->object());  // of a death
    Run(.3);
    EXPECT_FALSE(flies(foes_shot) || harms(foes_gas) || fuse || mark);
    EXPECT_TRUE(flies(heroes_shot) && harms(heroes_gas) && harms(kegs_gas) && harms(late));
    Run(1);
    EXPECT_TRUE(shoot(foe->object(), 0, "foe_ray")->Find("img/bullet")) << "the pool keeps no ray without its beam";
}

}  // namespace
