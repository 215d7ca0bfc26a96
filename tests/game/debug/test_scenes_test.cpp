/*
 * Runs the game's own debug scenes by filling in their forms, pressing their buttons and waiting
 * in game time for what they log or create. The weapon scene steps through the whole weapon table,
 * split over several test instances; the others try a few chosen inputs, including ones that must
 * fail. The error count is often taken beforehand and compared at the end, so a scene that reaches
 * its goal but logs an error still fails.
 */
#include "game/data/tables/weapon_info.h"
#include "game/debug/event_npc_test.h"
#include "game/debug/weapon_drop_test.h"
#include "game/debug/weapon_scene.h"
#include "game/lobby/room_object_manager.h"
#include "tester.h"

namespace {

class TestScenes : public AsATester {};

// The table is shared out, so that the parts run side by side.
class EveryWeapon : public AsATester, public testing::WithParamInterface<int> {
public:
    static constexpr int parts = 4;
};

TEST_P(EveryWeapon, TheAutomaticModeFiresItWithoutAnError) {
    Start("WeaponEventTest");
    const Ref<WeaponScene> scene = FindOfType<WeaponScene>();
    // Neighbouring parts share a bound, so no weapon is skipped or fired twice whatever the
    // remainder: ten weapons would split into 0-2, 2-5, 5-7 and 7-10, each without its end.
    const int count = int(WeaponInfo::info().weapons.size()), begin = count * GetParam() / parts, end = count * (GetParam() + 1) / parts;
    // One before the share, so that the automatic mode's next weapon is the first of this part;
    // for part 0 that is -1.
    scene->WeaponSwitch(begin - 1);
    scene->SwitchAutoMode();
    int firing = 0;
    for (int index = begin; index < end; ++index) {
        const std::string& name = WeaponInfo::info().weapons[index].name;
        const int errors = ErrorsLogged();
        // Waits for the shot to begin before waiting for it to end. Without this the second wait
        // could pass at once, because can_attack may still be true from before the shot.
        ASSERT_TRUE(RunUntil([&] { return scene->temp_index == index && !scene->can_attack; }, 2)) << name;
        ASSERT_TRUE(RunUntil([&] { return scene->can_attack; }, 30)) << name;
        EXPECT_EQ(ErrorsLogged(), errors) << name;
        const Ref<MockEventAdder> seen = scene->temp_eventAdder;
        // A weapon without any event is only printed, not failed; the check after the loop asks
        // that more than half of the part raise one.
        if (seen && (seen->createBullet || seen->afterBulletCreate || seen->afterAttack))
            ++firing;
        else
            std::cout << name << " raises no event: " << scene->weapon_list[index]->Get<RGWeapon>()->Class().name << "\n";
        scene->RefreshEnemies();
    }
    EXPECT_GT(firing, (end - begin) / 2);
}
INSTANTIATE_TEST_SUITE_P(Part, EveryWeapon, testing::Range(0, EveryWeapon::parts));

TEST_F(TestScenes, AWeaponIsTakenByItsName) {
    Start("WeaponEventTest");
    const Ref<Text> name = FindObject("/Canvas/weapon_name")->Get<Text>(), created = FindObject("/Canvas/create_bullet")->Get<Text>();
    EXPECT_EQ(name->text + created->text, "Weapon: nullCreate Bullet: ");
    // The stray spaces are part of the test: the scene must still find weapon_000.
    Fill("target_weapon_input", " weapon_ 000");
    Press("h");
    EXPECT_EQ(name->text + created->text, "Weapon: weapon_000Create Bullet: True");
    Fill("target_weapon_input", "coin_0");
    EXPECT_TRUE(Logged("不存在的武器[coin_0]"));
    // An unknown name is logged and leaves the former weapon in place.
    EXPECT_EQ(name->text, "Weapon: weapon_000");
}

TEST_F(TestScenes, TheDummyFiresWhatIsDearOrMeantForHeroes) {
    Start("WeaponEventTest");
    Fill("target_weapon_input", "weapon_264");
    Press("h");
    EXPECT_TRUE(RunUntil([] { return FindOfType<MockEventAdder>()->createBullet; }, 3));
    Fill("target_weapon_input", "weapon_101");
    Press("h");
    EXPECT_TRUE(RunUntil([] { return bool(FindObject("rocket_going_up(Clone)")); }, 3));
}

TEST_F(TestScenes, TheSmithAndTheWellsFindWhatTheirTablesHoldAndGiveUpOnTheRest) {
    const struct {
        const char* tester;
        std::vector<std::string> values;
        const char* line;  // none: it finds nothing
    } cases[] = {
        {"Smith", {"200", "weapon_000", "wi_powder"}, "已生成道具wi_powder"},
        {"Smith", {"3", "weapon_000", "weapon_012"}, nullptr},
        {"Smith", {"x", "", ""}, "Max Times需要是int"},
        {"Smith", {"1", "", ""}, "target name需要不为空"},
        {"WishingWell", {"8", "1", "20", "restore_pot"}, "已生成道具restore_pot"},
        {"WishingWell", {"2", "1", "2", "smith"}, nullptr},
        {"WishingWell", {"2", "", "", ""}, "Chest Level需要是int"},
    };
    Start("EventNpcTest");
    const Ref<EventNpcTest> test = FindOfType<EventNpcTest>();
    for (const auto& [tester, values, line] : cases) {
        SCOPED_TRACE(testing::PrintToString(values));
        Tap(FindObject(tester));
        // Values go into the fields in the order of paramNameList, so each row above must list
        // them in that order.
        for (std::size_t i = 0; i < values.size(); ++i) Fill(test->paramNameList.at(i), values[i]);
        // Otherwise a line from an earlier case, such as the first smith's success, could satisfy
        // this one or spoil the check that nothing was made.
        log.clear();
        Tap(FindObject("ExecuteTest"));
        if (line) {
            // The limit is in game seconds and is long because a search may take many tries; the
            // wait ends as soon as the line appears.
            EXPECT_TRUE(RunUntil([&] { return Logged(line); }, 700)) << log;
            continue;
        }
        const int errors = ErrorsLogged();
        // Giving up shows only in the test's objects being gone, as no line is expected for it.
        EXPECT_TRUE(RunUntil([] { return !FindObject("smith(Clone)") && !FindObject("WishingWellTest"); }, 70));
        EXPECT_FALSE(Logged("已生成道具"));
        EXPECT_EQ(ErrorsLogged(), errors);
    }
}

TEST_F(TestScenes, TheSellerIsMadeAgainUntilHeHasTheWeaponOrTheTriesAreUsedUp) {
    Start("WeaponDropTest");
    const Ref<WeaponDropTest> test = FindOfType<WeaponDropTest>();
    const int errors = ErrorsLogged();
    // Taken from the table's level 6, so the same weapon is out of reach at chest level 1 and
    // found at 6.
    const std::string best = WeaponDropInfo::info().level2Weapon.at(6).front().name;
    Fill("expectWeaponName", best);
    for (const auto& [level, line] : {std::pair{"1", "未找到'"}, {"6", "已找到'"}}) {
        Fill("chestLevel", level);
        Tap(FindObject("StartRandom"));
        EXPECT_TRUE(RunUntil([&] { return test->Idle(); }, 30));
        EXPECT_TRUE(Logged(line + best)) << level;
    }
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(TestScenes, TheSmallComponentsDoTheirOneThing) {
    const int errors = ErrorsLogged();
    Start("MockTest");
    for (const char* button : {"Add", "GetAllCompsName", "ItemChangeHero", "ItemChangeHero", "login"}) Tap(FindObject(button));
    Application::Run(4);
    for (const char* line : {"timer1 count: 2", "timer22222222", "222222 item : ObjectBossRushEngineer, objname: bossrush",
                             "assetbundle load complete!!", "obj_name: arrow| comp: SpriteRenderer", "\nlogin\n"})
        EXPECT_TRUE(Logged(line)) << line;
    // With the count of 2 expected above, this bounds how far timer1 gets in the four seconds.
    EXPECT_FALSE(Logged("timer1 count: 4"));
    EXPECT_EQ(FindOfType<RoomObjectManager>()->plantPots.size(), 2u);
    EXPECT_EQ(FindObject("/Canvas/list/view/content")->ChildCount(), 2);
    EXPECT_NEAR(FindObject("/test/pointer")->Angle(), 225, 1);
    EXPECT_EQ(BattleData::data().playerIndex, -1);
    EXPECT_EQ(ErrorsLogged(), errors);
}

}  // namespace
