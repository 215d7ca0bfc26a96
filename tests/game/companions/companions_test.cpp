// Every companion in a fight, and what is particular to each kind.
#include <nlohmann/json.hpp>

#include "camp.h"
#include "game/companions/developer_controller.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/pet_hand.h"
#include "game/companions/summons/battery_controller.h"
#include "game/companions/summons/ghost_hand_controller.h"
#include "game/companions/summons/nec_spider_controller.h"
#include "game/companions/summons/npc_summon.h"
#include "game/companions/summons/vine_controller.h"
#include "game/companions/summons/wolf_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/effects/blasts/clouds.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"

namespace {

enum End { beaten, falls, goes };  // gets up again; leaves a body; is gone after a while

class Companions : public Camp {
protected:
    // As whoever calls it up would.
    template <class T = RGPetController> Ref<T> Call(const std::string& name, Vec2 at = {2.5f, 0}) {
        // Takes the template as a plain pet controller first, because the master is set through a
        // different class for a vine. The wanted type is looked up on the same object at the end.
        const Ref<RGPetController> made = Put<RGPetController>(name, at);
        const Ref<VineController> vine = made->Get<VineController>();
        vine ? vine->SetMaster(hero->object()) : made->SetMaster(hero->object());
        // The phantom gets its weapon here, before the message below may wake it.
        if (name == "phantom") made->Get<NpcMercenaryController>()->hand->SetWeapon(Put<RGWeapon>("weapon_000", at), false);
        // What still sleeps is given two frames to start and is then woken by message, as when a
        // mercenary is hired.
        if (!made->awake) Run(.04), made->object()->Send("GetMercenary");
        return made->Get<T>();
    }
    static End EndOf(const Ref<RGPetController>& companion) {
        const std::string& name = companion->Name();
        // Asked first, because summon_turret also begins with "summon_" and would otherwise count
        // as one that goes. Wolves share that prefix too but get up again: summon_wolf_0 is
        // beaten, summon_warrior goes, captive_lamp is beaten.
        if (name.starts_with("npc_") || name == "summon_turret") return falls;
        return name == "phantom" || (name.starts_with("summon_") && !companion->Get<WolfController>()) ? goes : beaten;
    }
};

// The names come from the content itself, so a new companion with one of these prefixes is tested
// without being listed anywhere.
std::vector<std::string> AllCompanions() {
    std::vector<std::string> names;
    for (const std::string& name : Content::Templates()) {
        const Template kind = ResourcesUtil::Load(name);
        const bool ours = name.starts_with("npc_") || name.starts_with("summon_") || name.starts_with("captive_") || name == "phantom" ||
                          name == "pet" || name == "easter_rabbit" || name == "wild_pet_battle";
        // The name alone doesn't decide: a template without a pet controller is left out.
        if (ours && kind->Get<RGPetController>()) names.push_back(name);
    }
    return names;
}

}  // namespace

TEST_F(Companions, EachHurtsAFoeForItsMasterFollowsAndEndsInSilence) {
    // One foe serves all companions, so its losses are compared with an earlier count and never
    // with 0.
    const Ref<RGEController> foe = PutFoe({5, 0});
    Ref<Object> credited;
    // Follows whatever did the harm back to the one it is credited to; harm without a source
    // leaves this null.
    foe->onEnemyHurted.Add([&](Ref<Object> source) { credited = source ? source->Get<OffensiveInterface>()->GetSourceObject() : source; });
    // Without a lower bound the loop below would pass on an empty list.
    ASSERT_GE(AllCompanions().size(), 24u);
    Random::Seed(1);  // pets bite by luck; it must not depend on what the level has drawn
    for (const std::string& name : AllCompanions()) {
        SCOPED_TRACE(name);
        hero->SetPosition(middle);
        const Ref<RGPetController> companion = Call(name);
        const End end = EndOf(companion);
        // These two kinds stay where they were put, so they are neither moved into place nor
        // expected to follow.
        const bool rooted = companion->Get<VineController>() || companion->Get<RGBatteryController>();
        Run(.04);
        scene->OnGameStateChange(RGGameSceneManager::fight);
        // Puts it halfway to the foe, which stands at 5. The spider is left alone because it hops
        // to a place of its own.
        if (!rooted && !companion->Get<NecSpiderController>()) companion->SetPosition(middle + Vec2{2.5f, 0});
        const int before = Lost(foe);
        credited = {};
        bool posed = false;
        // Eventually asks this after every frame, and so it can also watch for a pose that lasts
        // just a few of them. The |= keeps what was once seen.
        const auto has_hurt = [&] {
            const std::string picture = companion->body_render->sprite.Name();
            posed |= picture.ends_with("_lunge") || picture.ends_with("_crouch");
            return Lost(foe) > before;
        };
        EXPECT_TRUE(Eventually(has_hurt, 7));
        // An equality, so a pose is demanded of these kinds and forbidden to the others.
        EXPECT_EQ(posed, name.starts_with("npc_") || name == "phantom" || companion->Get<NpcSummon01>());
        EXPECT_TRUE(credited == hero->object());

        const Vec2 stood = companion->Position();
        // At 25 units it is too far off to walk back in the three frames that follow, so it has to
        // be brought to within 1 of the hero. A rooted one is set on its own spot and must not
        // budge.
        companion->SetPosition(rooted ? stood : middle + Vec2{25, 0});
        Run(.06);
        EXPECT_LT(Distance(companion->Position(), rooted ? stood : hero->Position()), rooted ? .001f : 1);

        // In the middle of an attack, if it holds one.
        companion->SetPosition(stood);
        // The blow then falls while the attack is held, and the silence checked below also covers
        // letting go of it.
        if (const Ref<PetHand> hand = companion->GetInChildren<PetHand>(); hand && !companion->Get<VineController>()) hand->SetAttack(true);
        companion->GetHurt(10'000);
        Run(2.4);  // what it has fired arrives
        // Counted after the shots already under way have landed. Whatever is lost in the next 2.4
        // seconds would come from a companion that should be still.
        const int at_its_end = Lost(foe);
        // Those that end for good get the start of a fight once more and must not answer it.
        if (end != beaten) scene->OnGameStateChange(RGGameSceneManager::fight);
        Run(2.4);
        EXPECT_EQ(Lost(foe), at_its_end);

        if (end == beaten) {
            EXPECT_FALSE(companion->dead);
            // One point below full, so that hardly any recovery has to be waited for before it
            // gets up and hurts the foe again.
            companion->role_attribute->hp = companion->role_attribute->max_hp - 1;
            EXPECT_TRUE(Eventually([&] { return Lost(foe) > at_its_end; }, 14));
        } else if (end == falls)
            EXPECT_TRUE(companion->dead && companion->anim->IsState("dead") && !companion->body_render->material.IsOn("HIT_ON"));
        else
            EXPECT_TRUE(Eventually([&] { return !companion; }, 6));
        // The reference turns false once its object is destroyed, as it is by now for those that
        // go.
        if (companion) DestroyNow(companion->object());
        scene->OnGameStateChange(RGGameSceneManager::idle);
        // One that got up again gets a second of calm for its last shots; for the others this runs
        // no frame.
        Run(end == beaten ? 1 : 0);
    }
}

TEST_F(Companions, SummonsEndWhenTheirTimeIsUp) {
    const struct {
        const char* name;
        double seconds;
    } lives[] = {{"summon_vine", 8},     {"summon_spider", .6 + 8}, {"summon_turret", 10}, {"summon_ghost_hand", .4 + 10},
                 {"summon_warrior", 20}, {"summon_snowman", 20}};
    std::vector<Ref<RGPetController>> called;
    for (const auto& life : lives) called.push_back(Call(life.name, {-2, 0}));
    // The clock starts when all have been called. Frames that Call spent on the later ones are
    // missing from the count of the earlier ones, which the tolerance below has to cover.
    const double began = Time::Now();
    std::vector<double> lived(called.size());
    // One second more than the longest life, so that all should have ended by then.
    while (Time::Now() - began < 21) {
        Run(.02);
        // Keeps the last moment at which each was awake and alive. One that never woke stays at 0
        // and fails; the spider should come out near 8.6.
        for (std::size_t i = 0; i < called.size(); ++i)
            if (called[i] && called[i]->awake && !called[i]->dead) lived[i] = Time::Now() - began;
    }
    for (std::size_t i = 0; i < called.size(); ++i) EXPECT_NEAR(lived[i], lives[i].seconds, .15) << lives[i].name;
}

TEST_F(Companions, WithoutAMasterTheyStillFight) {
    run().factors = {emBattleFactor::AllAlone};
    for (const char* name : {"captive_lamp", "summon_archer", "summon_snowman", "summon_ghost_hand", "summon_wolf_0", "npc_5"}) {
        SCOPED_TRACE(name);
        // Put and not Call, which would give it a master.
        const Ref<RGPetController> alone = Put<RGPetController>(name, {2.5f, 0});
        alone->awake = true;
        Run(1.5);  // with nobody to look at, it must go on deciding
        scene->OnGameStateChange(RGGameSceneManager::fight);
        const Ref<RGEController> foe = PutFoe({5, 0});
        EXPECT_TRUE(Eventually([&] { return Lost(foe) > 0; }, 7));
        // Being beaten without a master is tried too: an error it logs fails the test in TearDown.
        alone->GetHurt(10'000);
        DestroyNow(alone->object()), DestroyNow(foe->object());
        scene->OnGameStateChange(RGGameSceneManager::idle);
        Run(1);
    }
}

TEST_F(Companions, APhantomLetsGoOfABeamBeforeItPressesAgain) {
    PutFoe({6, 0});
    const Ref<NpcMercenaryController> phantom = Call<NpcMercenaryController>("phantom");
    // Call has armed the phantom with weapon_000, which makes way for the beam.
    DestroyNow(phantom->hand->Carried()->object());
    const Ref<RGWeapon> lens = Put<RGWeapon>("weapon_080", {});
    phantom->hand->SetWeapon(lens, false);
    // Follows SetWeapon, because the phantom has to treat the new weapon by its own way of firing.
    phantom->ResetIsCharge(lens);
    scene->OnGameStateChange(RGGameSceneManager::fight);
    for (int burns = 0; burns < 4; ++burns) {
        // Each round times one press, from the frame it is seen to the frame it ends, and the next
        // round needs a new one. A beam held for ever fails at the second wait, one never pressed
        // again at the first.
        ASSERT_TRUE(Eventually([&] { return lens->attackPressed; }, 5));
        const double began = Time::Now();
        ASSERT_TRUE(Eventually([&] { return !lens->attackPressed; }, 5));
        EXPECT_NEAR(Time::Now() - began, phantom->focus_time, .05);
    }
}

TEST_F(Companions, ATurretGrowsWithItsEngineerAndAddsRocketsWhenStrengthened) {
    const Ref<RGEController> foe = PutFoe({5, 0});
    const Ref<RGBatteryController> turret = Call<RGBatteryController>("summon_turret", {-2, 0});
    // Read before the level is raised, as the base for the sums below: six levels should add 6
    // health and 2 to the attack.
    const int health = turret->role_attribute->hp, damage = turret->hand->Carried()->atk();
    turret->additionLevel = 6;
    turret->intensify = true;
    // With this gun off, the 20 points the foe must lose can't be its doing.
    turret->Find("img/h1/smg")->Get<RGWeapon>()->activate = false;  // only rockets
    Run(3);
    EXPECT_EQ(turret->role_attribute->hp, health + 6);
    EXPECT_EQ(turret->hand->front_weapon->atk(), damage + 2);
    EXPECT_GE(Lost(foe), 20);
    turret->GetHurt(1);
    // Long enough for the flash of the hit to be over.
    Run(.2);
    EXPECT_FALSE(turret->body_render->material.IsOn("HIT_ON"));
}

TEST_F(Companions, OnlyAStrengthenedVineLeavesGasAndThatSparesHeroes) {
    // The plain vine has to come first: gas left by a strengthened one could still be found in its
    // turn.
    for (const bool strength : {false, true}) {
        const Ref<VineController> vine = Call<VineController>("summon_vine", {.5f, 0});
        vine->strength = strength;
        Run(.1);
        // Ends it at once instead of waiting out its 8 seconds.
        vine->Passaway();
        Run(2.5);
        const Ref<BulletGas> gas = FindOfType<BulletGas>();
        ASSERT_EQ(bool(gas), strength);
        if (gas) { EXPECT_TRUE(gas->GetSourceObject() == hero->object()); }
        // The vine stood half a unit from him, so gas that hurt heroes would have cost him armour
        // by now.
        EXPECT_EQ(hero->role_attribute->armor, hero->role_attribute->max_armor);
    }
}

TEST_F(Companions, ASpiderHopsAwayFromAWallAndTellsOnceWhereItFell) {
    const Ref<Object> wall = Object::Make("wall");
    wall->layer = layer_wall;
    // Two units to the right of the spider, at the same height, so the way out is to the left.
    wall->SetPosition(middle + Vec2{2, 2});
    wall->Add<BoxCollider>();
    const Ref<NecSpiderController> spider = Call<NecSpiderController>("summon_spider", {0, 2});
    std::vector<Vec2> told;
    spider->onDead.Add([&](Vec2 where) { told.push_back(where); });
    Run(.42);
    // Caught in mid-hop: it began at a height of 2 and is now more than half a unit above that.
    EXPECT_GT(spider->Position().y, middle.y + 2.5f);
    ASSERT_TRUE(Eventually([&] { return spider->awake; }, 1));
    // It began level with the middle, so it has landed 3.5 to the left.
    EXPECT_NEAR(spider->Position().x, middle.x - 3.5f, .01);
    // Two deadly blows in the same frame: the second must not tell of the death again.
    spider->GetHurt(100), spider->GetHurt(100);
    Run(1);
    ASSERT_EQ(told.size(), 1u);
    EXPECT_LT(Distance(told[0], spider->Position()), .01f);
}

TEST_F(Companions, AWolfRecoversOnlyWhileItsDruidLives) {
    const Ref<WolfController> wolf = Call<WolfController>("summon_wolf_0");
    Run(.1);
    wolf->GetHurt(100);
    hero->dead = true;
    // Longer than the 6.1 seconds that are enough further down, so it is the dead master that
    // holds the wolf at 1, not lack of time.
    Run(7);
    EXPECT_EQ(wolf->role_attribute->hp, 1);
    hero->dead = false;
    Run(6.1);
    EXPECT_GT(wolf->role_attribute->hp, 1);
}

TEST_F(Companions, TheTapSinksUnderAFingerAndLosesItsHandlerWithItsLook) {
    DataUtil::SetPetUnlock(int(emPet::Tap), true);
    // Chosen before the pet is made, so that it starts with this look.
    PlayerSaveData::pet_index = int(emPet::Tap);
    const Ref<RGPetController> pet = Put<RGPetController>("pet", {1.5f, 0});
    Run(.1);
    // Fingers are placed on the screen, so a point a little above the pet's position is converted
    // first.
    const Vec2 on_it = Camera::Main()->WorldToScreen(pet->Position() + Vec2{0, .8f});
    Input::PutFinger(1, on_it, true);
    Run(.1);
    EXPECT_EQ(pet->body_render->sprite.Name(), "pet_8_pressed");
    Input::PutFinger(1, on_it, false);
    Run(.1);
    EXPECT_EQ(pet->body_render->sprite.Name(), "pet_8_idle");
    pet->Find("pet_tap_handler(Clone)")->Send("OnSkinChanged", Data(3));
    // Gives the removal two frames to take effect before the handler is looked for.
    Run(.04);
    EXPECT_FALSE(pet->Find("pet_tap_handler(Clone)"));
}

TEST_F(Companions, HealingWakesEachMakerOnce) {
    std::vector<Ref<RGDeveloperController>> makers;
    // They stand side by side at -3, 0 and 3.
    for (int i = 0; i < 3; ++i) makers.push_back(Put<RGDeveloperController>("developer_" + std::to_string(i), {3.f * i - 3, 3}));
    Run(.1);
    // Healed twice, so that a maker who wakes a second time shows, as a second fire would below.
    for (int again = 0; again < 2; ++again)
        for (const Ref<RGDeveloperController>& maker : makers) maker->attribute()->RestoreHealth(1, true);
    Run(.1);
    EXPECT_EQ(makers[0]->Get<Animator>()->speed, 2);
    int fires = 0;
    for (int i = 0; i < makers[0]->object()->ChildCount(); ++i) fires += makers[0]->object()->Child(i)->name.starts_with("developer_fire");
    EXPECT_EQ(fires, 1);
    EXPECT_EQ(makers[1]->Find("img/body")->Get<SpriteRenderer>()->sprite.Name(), "maker_chandler_lit");
    EXPECT_TRUE(makers[2]->Get<Animator>()->IsState("plays"));
}
