/*
 * Puts bosses into a small room built by hand and checks how they are placed, fight, grow angry,
 * fall and open the way out. The fixture leaves the creator asleep, so a test first changes the
 * creator or the run's record, then calls Begin to have the bosses made, and Fight when they are
 * to wake. Room, maker and creator are shared through the fixture, the run's factors through the
 * global BattleData. The last test leaves the room alone: it spoils a loaded prefab, runs the
 * content check named bosses on it and puts the prefab right again.
 */
#include "../enemies/arena.h"
#include "engine/content/checks.h"
#include "game/bosses/boss_creator.h"
#include "game/bosses/kinds/flue_and_damper.h"
#include "game/bullets/prefab_pool.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_process.h"

CLASS(Dummy, RGController) {}

namespace {

class Bosses : public Arena {
protected:
    void SetUp() override {
        Arena::SetUp();
        RGGameProcess::Inst()->this_index = 5;
        const Ref<Object> made = Object::Make("end");
        room = made->Add<RGRoomX>();
        room->SetEnabled(false);
        room->room_type = 2;
        room->random_room = false;
        room->floor_group = Object::Make("floor", made);
        Object::Make("enemy_group", made);
        maker = made->Add<EnemyMaker>();
        maker->level = 0;
        const Ref<Object> place = Object::Make("boss", made);
        // Asleep before the creator is added, so that no boss is made until Begin wakes this
        // object.
        place->SetActive(false);
        creator = place->Add<BossCreator>();
        creator->boss = ResourcesUtil::Load("boss_lampeater");
        Run(.02);  // a run that begins resets its record
        BattleData::SetData(std::make_shared<BattleData>());
    }
    // Null when the creator has made no boss; MissingOnes relies on that. With two bosses this is
    // the first one found.
    Ref<RGEBossController> Begin() {
        creator->object()->SetActive(true);
        Run(.06);
        return maker->object()->GetInChildren<RGEBossController>(true);
    }
    // The room is switched off in SetUp, so its state is set by hand here, together with the state
    // of the game.
    void Fight() {
        room->process = RoomState::fight;
        scene->OnGameStateChange(RGGameSceneManager::fight);
        Run(.04);
    }

    Ref<RGRoomX> room;
    Ref<EnemyMaker> maker;
    Ref<BossCreator> creator;
};

TEST_F(Bosses, SleepsFightsRagesAndLeavesAGate) {
    const Ref<RGEBossController> boss = Begin();
    ASSERT_TRUE(boss);
    EXPECT_EQ(maker->this_count, 1);
    EXPECT_EQ(boss->object()->LocalPosition(), Vec2(20, 20));
    EXPECT_FALSE(boss->awake);
    ASSERT_TRUE(boss->gate);
    EXPECT_FALSE(boss->gate->ActiveSelf());

    const Ref<Dummy> hero = AddHero(boss->Position() + Vec2{7, 0});
    Fight();
    EXPECT_TRUE(boss->awake);
    Run(12);
    EXPECT_FALSE(hero->hurts.empty());

    // Exactly half is not yet too much.
    const int half = boss->role_attribute->max_hp / 2;
    // Rounds an odd maximum down, so that half is exact: 301 gives 150 and 300. The blow below is
    // hp - half and so leaves 150, whatever the health was.
    boss->role_attribute->max_hp = half * 2;
    const float rest = boss->shoot_cd, thaws = boss->buff_immune;
    boss->GetHurt(boss->role_attribute->hp - half, {});
    EXPECT_FALSE(boss->angry);
    boss->GetHurt(1, {});
    EXPECT_TRUE(boss->angry);
    EXPECT_LT(boss->buff_immune, thaws) << "no ice holds it for long any more";
    EXPECT_FLOAT_EQ(boss->shoot_cd, rest / 2);
    // A second blow below half must not halve the pause again, to a quarter.
    boss->GetHurt(1, {});
    EXPECT_FLOAT_EQ(boss->shoot_cd, rest / 2);

    const Ref<RGEController> minion = AddEnemy("enemy_snail", {});
    minion->temp_enemy = true;
    minion->object()->SetParent(boss->object()->Parent());
    Run(.1);
    boss->GetHurt(100000, {});
    EXPECT_EQ(room->process, RoomState::passed);
    EXPECT_TRUE(minion->dead);
    // 1.9 s after the fall the gate is still shut, at 2.2 s it stands open.
    Run(1.9);
    EXPECT_FALSE(boss->gate->ActiveSelf());
    Run(.3);
    EXPECT_TRUE(boss->gate->ActiveSelf());
}

// A corpse neither rages nor slides; what its anger would have paid is paid.
TEST_F(Bosses, FallsFromAboveHalfInTheMiddleOfAnAttack) {
    const Ref<RGEBossController> boss = Begin();
    Fight();
    // At this speed a body that slid on would be 5 away after the second below; .2 is allowed.
    boss->rigibody->SetVelocity({5, 0});
    boss->InAttack(1);
    const float rest = boss->shoot_cd;
    boss->GetHurt(100000, {});
    EXPECT_TRUE(boss->dead);
    EXPECT_FALSE(boss->angry);
    EXPECT_FALSE(boss->shooting);
    EXPECT_EQ(boss->shoot_cd, rest);
    const Vec2 fallen = boss->Position();
    Run(1);
    EXPECT_LT(Distance(boss->Position(), fallen), .2f);
    EXPECT_FALSE(boss->awake);
    EXPECT_FALSE(boss->bodyCol()->Enabled());
}

TEST_F(Bosses, GrowsOnce) {
    BattleData::data().SetBadass(true);
    const Ref<RGEBossController> boss = Begin();
    const int grown = boss->role_attribute->max_hp;
    EXPECT_TRUE(boss->intensive);
    EXPECT_EQ(grown, int(float(creator->boss->Get<RoleAttribute>()->max_hp) * 1.5f));
    // Called by hand it doubles what has already grown: 300 in the prefab gives 450, then 900.
    boss->PowerUp();
    EXPECT_EQ(boss->role_attribute->max_hp, grown * 2);
}

TEST_F(Bosses, TwoOfThem) {
    BattleData::data().factors = {emBattleFactor::DoubleBoss};
    // With a single entry there is nothing to draw between, so the second boss is known
    // beforehand.
    creator->distributions = {{ResourcesUtil::Load("boss_lampeater"), 1, {}}};
    Begin();
    const auto both = maker->object()->GetAllInChildren<RGEBossController>();
    ASSERT_EQ(both.size(), 2u);
    EXPECT_EQ(both[0]->Name(), "boss_lampeater");
    EXPECT_EQ(both[1]->Name(), "boss_lampeater2");
    EXPECT_EQ(both[0]->object()->LocalPosition(), Vec2(18, 20));
    EXPECT_EQ(both[1]->object()->LocalPosition(), Vec2(22, 20));
    EXPECT_EQ(both[0]->boss_index, 1);
    EXPECT_EQ(both[1]->boss_index, 2);
    EXPECT_TRUE(both[0]->gate);
    EXPECT_FALSE(both[1]->gate);
    Fight();
    both[0]->GetHurt(100000, {});
    EXPECT_TRUE(room->FightIsOn());
    both[1]->GetHurt(100000, {});
    EXPECT_EQ(room->process, RoomState::passed);
}

// What the room lacks never keeps anybody in it.
TEST_F(Bosses, MissingOnes) {
    BattleData::data().factors = {emBattleFactor::DoubleBoss};
    // The factor asks for two, but the list of second bosses is empty: the first stands alone,
    // with index 0 and not 1.
    Ref<RGEBossController> boss = Begin();  // nobody for the second place
    EXPECT_EQ(boss->boss_index, 0);
    EXPECT_EQ(maker->this_count, 1);

    // A fresh room and record for the next case within the same test.
    SetUp();
    creator->subspecies_boss_rate = 100;
    // The rate forces the other kind, whose only entry is empty; the ordinary boss has to come
    // instead.
    creator->subspecies_boss_list = {{{}, 1, {}}};
    boss = Begin();
    ASSERT_TRUE(boss);
    EXPECT_EQ(boss->Name(), "boss_lampeater");

    SetUp();
    creator->boss = nullptr;
    EXPECT_FALSE(Begin());
    EXPECT_EQ(maker->this_count, 0);
    // Without a boss there is no fall to open the gate, so it must be there from the start.
    EXPECT_TRUE(creator->Find("transfer_gate(Clone)"));
}

TEST_F(Bosses, TwinsCountTwiceAndLeaveRoomForASecondBoss) {
    // A pair counts as two: with the Koi 2 + 1 = 3, with another pair 2 + 2 = 4. Two pairs move
    // apart in height, to 18 and 22.
    for (const auto& [second, count, first_y, second_y] : {std::tuple{"boss_koi", 3, 20, 20}, {"boss12", 4, 18, 22}}) {
        SetUp();
        BattleData::data().factors = {emBattleFactor::DoubleBoss};
        creator->boss = ResourcesUtil::Load("boss12");
        creator->distributions = {{ResourcesUtil::Load(second), 1, {}}};
        Begin();
        EXPECT_EQ(maker->this_count, count);
        EXPECT_EQ(creator->object()->Child(0)->LocalPosition(), Vec2(20, float(first_y)));
        EXPECT_EQ(creator->object()->Child(1)->LocalPosition(), Vec2(20, float(second_y)));
        EXPECT_EQ(creator->GetInChildren<BossAI12Parent>()->boss_index, 1);
    }
}

TEST_F(Bosses, ThePackerTellsOfAMissingSoundCardOrWeapon) {
    struct Report : ContentReport {
        std::string said;
        void Wrong(const std::string& asset, const std::string& sentence) override { said += asset + ": " + sentence + "\n"; }
        void Wrong(const std::string&, int, const std::string&) override {}
    } report;
    const ContentCheck check = *std::ranges::find(ContentChecks(), "bosses", &ContentCheck::name);
    check.run(report);
    // Whole content must give no complaint, or the words sought below could come from elsewhere.
    EXPECT_EQ(report.said, "");

    const Ref<RGEBossController> koi = ResourcesUtil::Load("boss_koi")->Get<RGEBossController>();
    // Copies, not references. The check sees the change made to this prefab, and so would later
    // tests; the fields are therefore restored before anything is expected.
    const auto whole = std::tuple{koi->boss_clip, koi->enemy_id, koi->boss_weapon};
    koi->boss_clip.pop_back();
    koi->enemy_id = "boss_carp";
    koi->boss_weapon = ResourcesUtil::Load("weapon_001");
    check.run(report);
    std::tie(koi->boss_clip, koi->enemy_id, koi->boss_weapon) = whole;
    for (const char* word : {"boss_koi: ", "boss_clip", "boss_carp_info", "BossWeapon"})
        EXPECT_NE(report.said.find(word), std::string::npos) << word;
}

}  // namespace
