/*
 * Checks how custom factors are taken, stored, dropped and acted on, by driving a simulated game
 * and reading the state it leaves. Most tests enter a mode, add a factor through the static
 * manager, let simulated time run, then look up objects by scene path or read BattleData. Copies
 * of dead foes appear only after some time has run, so kills and lookups are separated by
 * Application::Run. Battle data, save data and the loaded content document are shared state, which
 * the tests set or restore themselves.
 */
#include <nlohmann/json.hpp>

#include "complaints.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/modes/factors/factor_effects.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/objects/item_interface.h"
#include "in_a_run.h"

using Taken = StaticCustomFactorManager;

class Factors : public InARun {
protected:
    // Copies are later looked up by names built on this one, such as "/foe_reborn_1", so every
    // kind gets the same plain name. The wake flag and the fixed seed are set before the first
    // simulated time passes.
    static Ref<RGEController> Foe(const std::string& kind, Vec2 at) {
        const Ref<RGEController> foe = Clone(ResourcesUtil::Load(kind), at)->Get<RGEController>();
        foe->object()->name = "foe";
        foe->start_awake = true;
        foe->SetRGRandomSeed(3);
        Application::Run(.1);
        return foe;
    }
    // Hands the death event straight to the first effect, so the foe need not die and no factor
    // need be taken. The limit is passed as text, as parameters are.
    static void CopyAlways(const Ref<RGEController>& foe, const char* times = "1") {
        FactorEffects().front()->HandleEvent("EnemyDead", {{"MaxCopyTimes", times}}, foe->object().Get());
    }
};

TEST_F(Factors, AStoneAsksThenGivesAndTheOthersFallSilent) {
    Enter(emGameMode::Normal);
    const auto stone = [&](const char* name) { return Clone(ResourcesUtil::Load(name), hero->Position()); };
    stone("stone_of_gifts");
    Application::Run(.1);
    hero->TriggerItem();
    // The first trigger only asks, so nothing is taken until the second one.
    EXPECT_FALSE(Taken::HasFactor());
    hero->TriggerItem();
    EXPECT_EQ(BattleData::data().customFactors, std::vector<std::string>{"gifts"});
    EXPECT_TRUE(hero->HoldingWeapon("weapon_003"));
    EXPECT_TRUE(FindObject("/Canvas/state_bar/battle_factors/factor")->ActiveSelf());
    stone("stone_of_echoes");
    Application::Run(.1);
    // The hero stands right on the second stone, yet it offers nothing to trigger because a factor
    // is already held.
    EXPECT_FALSE(hero->in_item());
}

TEST_F(Factors, OneSurvivesAContinuedRunAndEndsWithIt) {
    OpenHome();
    Taken::AddCustomFactor("embers");
    Taken::AddCustomFactor("echoes");
    // A later factor replaces an earlier one, but an unknown id changes nothing: after embers,
    // echoes and this one, echoes is what the save brings back.
    Taken::AddCustomFactor("unheard of");
    BattleData::Save();
    Taken::Init();  // as at the next start
    EXPECT_FALSE(Taken::HasFactor());
    RGGameProcess::Inst()->LoadSavedGame();
    EXPECT_EQ(Taken::CurrentFactorId(), "echoes");
    RGGameProcess::Inst()->ReSetInfo(true);
    EXPECT_FALSE(Taken::HasFactor());

    EnterModeEvent entered;
    for (const emGameMode mode : {emGameMode::Defence, emGameMode::Sandbox}) {
        Taken::AddCustomFactor("echoes");
        entered.game_mode = mode;
        SimpleEventManager::Raise(entered);
        EXPECT_EQ(Taken::HasFactor(), mode != emGameMode::Sandbox);
    }
    // The sandbox pass left no factor, so one is added again; otherwise the tutorial check would
    // pass without anything being cleared.
    Taken::AddCustomFactor("echoes");
    SimpleEventManager::Raise(BeforeEnterTutorial());
    EXPECT_TRUE(BattleData::data().customFactors.empty());
}

TEST_F(Factors, ARoomClearsOnlyWhenItsLastCopyIsDead) {
    Enter(emGameMode::Normal);
    Taken::AddCustomFactor("echoes");
    const std::vector<Ref<RGRoomX>>& rooms = MapManager::Instance()->all_room;
    const Ref<RGRoomX> room = *std::find_if(rooms.begin(), rooms.end(), [](const auto& each) { return each->room_type == 1; });
    room->StartRoom();
    int copies = 0;
    // Copies rise after their originals fall, so the room is swept repeatedly. The cap of 200
    // rounds of .25 ends the test after 50 simulated seconds if the room never clears.
    for (int round = 0; round < 200 && room->FightIsOn(); ++round) {
        for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>())
            if (!foe->dead && foe->awake) copies += foe->HasTag(emEnemyTag::Copy), foe->GetHurt(999, hero->object());
        Application::Run(.25);
    }
    EXPECT_EQ(room->process, RoomState::passed);
    EXPECT_GT(copies, 0);
    for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>(true)) EXPECT_TRUE(foe->dead) << foe->Name();
}

TEST_F(Factors, EveryKindOfFoeComesBackWholeFromTheMiddleOfAFight) {
    Enter(emGameMode::Soccer);
    hero->can_hurt = false;
    Taken::AddCustomFactor("echoes");
    // Set before any foe is made. The copy's pace is compared with that of the foe it came from,
    // so a battle factor applied to those values twice, or lost, would show.
    BattleData::data().factors = {emBattleFactor::FastEnemy, emBattleFactor::EnemyBuffImmune};
    const auto pace = [](const Ref<RGEController>& foe) {
        return std::tuple{foe->shoot_cd, foe->scout_rate, foe->role_attribute->speed, foe->buff_immune};
    };
    int seen = 0;
    for (const std::string& name : Content::Templates()) {
        if (!name.ends_with("_young") || !Content::FindTemplate(name)->Get<RGEController>()) continue;
        const Ref<RGEController> kind = ResourcesUtil::Load<RGEController>(name), foe = Foe(name, hero->Position() + Vec2{6, 5});
        Application::Run(1.3);
        foe->role_attribute->speed_rate = -.5f;
        const auto its_pace = pace(foe);
        foe->GetHurt(999, hero->object());
        Application::Run(.95);
        // Kinds that leave no copy are passed over here; the count after the loop keeps the test
        // from passing with hardly any checked.
        if (const Ref<Object> made = FindObject("/foe_reborn_1")) {
            const Ref<RGEController> copy = made->Get<RGEController>();
            SCOPED_TRACE(name);
            ++seen;
            EXPECT_TRUE(made->Active() && copy->awake && !copy->dead && copy->bodyCol()->Enabled() && copy->Get<BoxCollider>()->Enabled());
            // Health and colour are compared with the untouched template, since the original has
            // just taken 999 damage.
            EXPECT_EQ(copy->role_attribute->hp, kind->Get<RoleAttribute>()->max_hp);
            EXPECT_EQ(pace(copy), its_pace);
            EXPECT_EQ(copy->body_render->colour, kind->Find("img/body")->Get<SpriteRenderer>()->colour);
            EXPECT_EQ(copy->body_render->sorting_layer, "Character");
            EXPECT_EQ(bool(copy->hand && copy->hand->weapon), bool(kind->GetInChildren<RGEWeapon>()));
            copy->GetHurt(999, hero->object());
            EXPECT_FALSE(FindObject("/foe_reborn_1_reborn_2"));
            // The next kind's copy will have the same path, so this one must go first.
            DestroyNow(made);
        }
        DestroyNow(foe ? foe->object() : nullptr);
    }
    EXPECT_GT(seen, 10);
}

TEST_F(Factors, CopiesAreCountedAndSomeFoesHaveNone) {
    Enter(emGameMode::Soccer);
    const Vec2 far = hero->Position() + Vec2{10, 8};
    CopyAlways(Foe("enemy_snuffer", far), "2");
    EXPECT_EQ(FindAllOfType<EnemyCopyTag>().size(), 0u) << "hidden at first";
    Application::Run(.6);
    // The limit holds along a chain of copies: with 2, the foe yields copy 1, copy 1 yields copy
    // 2, and copy 2 yields none. The boss and the football add nothing, leaving two tags.
    CopyAlways(FindObject("/foe_reborn_1")->Get<RGEController>(), "2");
    Application::Run(.6);
    CopyAlways(FindObject("/foe_reborn_1_reborn_2")->Get<RGEController>(), "2");
    for (const char* kind : {"boss_koi", "football"}) CopyAlways(Clone(ResourcesUtil::Load(kind), far)->Get<RGEController>());
    Application::Run(.6);
    EXPECT_EQ(FindAllOfType<EnemyCopyTag>().size(), 2u);
}

TEST_F(Factors, TheEmbersGiveASecondRevivalAndNoThird) {
    Enter(emGameMode::Soccer);
    Taken::AddCustomFactor("embers");
    // The unused case runs first and leaves the flag true, so the second pass also shows that it
    // is turned off again.
    for (const bool used : {false, true}) {
        PlayerSaveData::has_reborn_twice = used;
        Taken::EventDispatch("ControllerRebornConfirm", hero);
        EXPECT_EQ(hero->CanRebornTwice, !used);
    }
}

TEST(FactorParameters, TakeTheirDefaultAndCountNonsenseAsZero) {
    const ParamConfig times{"Times", "3", ParamConfig::ParamType::Int};
    EXPECT_EQ(times.GetIntValue({}), 3);
    EXPECT_EQ(times.GetIntValue({{"Times", "12"}}), 12);
    // A fraction is not cut down to 1 for an Int parameter; the whole text counts as zero.
    // Likewise, reading this Int parameter as a float gives zero even for "12".
    EXPECT_EQ(times.GetIntValue({{"Times", "1.5"}}), 0);
    EXPECT_EQ(times.GetFloatValue({{"Times", "12"}}), 0);
}

TEST_F(Factors, ThePackerRefusesWhatIsUnknown) {
    OpenHome();
    // A reference into the loaded document, so each edit is what the complaints are drawn from.
    Data& factors = const_cast<Data&>(*Content::Document("custom_factor_config"))["customFactors"];
    const Data right = factors;
    for (const char* path : {"/0/factorEffects/0/effect", "/0/factorEffects/0/eventName", "/0/factorEffects/0/paramList/0/Name",
                             "/0/factorEffects/1/paramList/0/Value", "/2/factorEffects/0/paramList/0/Value"}) {
        factors[Data::json_pointer(path)] = "nonsense";
        EXPECT_NE(ComplaintsOf("factors").find("nonsense"), std::string::npos) << path;
        // Without this, an earlier "nonsense" would still be reported and hide a later path that
        // goes unnoticed.
        factors = right;
    }
    EXPECT_EQ(ComplaintsOf("factors"), "");
}
