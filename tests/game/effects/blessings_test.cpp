/*
 * Checks what statue blessings, attached buffs and battle factors do to a hero and to those around
 * him. A test builds its scene, casts or attaches something, lets time pass with Run, then reads
 * hurts, pets, layers, colours or attributes. A test that needs several scenes calls Anew before
 * each, with the talents and factors the next hero should begin with. The shared knight and
 * shooter must be set before the helpers that read them: Give passes the shooter on as the source
 * of a buff, and Figures reads the knight.
 */
#include "game/bullets/bullet.h"
#include "game/characters/heroes/necromancer.h"
#include "game/effects/buffs/marks.h"
#include "game/effects/buffs/statue.h"
#include "game/effects/buffs/stealth.h"
#include "game/effects/factors/battle_factor_changer.h"
#include "game/effects/factors/battle_factor_checker.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "proving_ground.h"

// The hooks overridden here are empty, so this necromancer does nothing of his own accord, and the
// plague test can fill in by hand just the attributes, skeletons and effect it wants.
class IdleNecromancer : public C15Controller {
public:
    void WhenCreated() override {}
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryFrame() override {}
    void EveryStep() override {}
    void KillSomeOne() override {}
    void HurtSomeOne() override {}
};
CLASS(IdleNecromancer, C15Controller) {}

namespace {

using enum emBattleFactor;

class Blessings : public ProvingGround {
protected:
    // The index has to be written before the knight is added, since the statue's buff is looked up
    // among his children straight afterwards.
    Ref<BuffStatue> Bless(int statue) {
        BattleData::data().statueIndex = statue;
        knight = AddKnight();
        return knight->GetInChildren<BuffStatue>();
    }
    // Whether the target counts as an enemy is worked out from its having an RGEController, so
    // callers pass only the buff and the target.
    Ref<Object> Give(const char* buff, const Ref<Object>& to) const {
        return AttachBuff(ResourcesUtil::Load(buff), to, bool(to->Get<RGEController>()), shooter);
    }

    Ref<RGController> knight;
};

TEST_F(Blessings, AStatueCastsAndCoolsAsTalentsAndFactorsSay) {
    struct Case {
        std::vector<emBuff> talents;
        std::vector<emBattleFactor> factors;
        std::size_t shots;
        float cd, widest;
    };
    // The plain cast is 3 shots within 18 degrees and 5 seconds of cooling. The cooldown changes
    // multiply: SkillCd gives 5 * .75 = 3.75, and DoubleCd on top of it 3.75 * 2 = 7.5.
    const Case cases[] = {
        {{}, {}, 3, 5, 18},
        {{emBuff::ExpertStatus}, {}, 6, 5, 18},
        {{emBuff::MasterShotgun}, {}, 5, 5, 36},
        {{emBuff::MasterAccurate, emBuff::SkillCd}, {}, 3, 3.75f, 9},
        {{emBuff::SkillCd}, {DoubleCd}, 3, 7.5f, 18},
        {{}, {HalfCd}, 3, 2.5f, 18},
    };
    for (const Case& c : cases) {
        Anew(c.talents, c.factors);
        const Ref<BuffStatue> statue = Bless(3);
        // The second cast falls into the cooldown and must add no bullets; otherwise the count
        // below would be too high.
        for (int again = 0; again < 2; ++again) knight->CastStatue();
        Run(.44);
        const std::vector<Ref<RGBullet>> shots = FindAllOfType<RGBullet>();
        ASSERT_EQ(shots.size(), c.shots);
        float widest = 0;
        for (const Ref<RGBullet>& shot : shots) widest = std::max(widest, DeltaAngle(knight->fixed_angle, shot->object()->Angle()));
        EXPECT_NEAR(widest, c.widest, .01f);
        // With the .44 already run this stops .1 before the cooldown ends, and the next Run goes
        // .1 beyond it: for 5 seconds the looks are at 4.9 and 5.1.
        Run(c.cd - .54);
        EXPECT_FALSE(statue->buff_img()->Enabled());
        Run(.2);
        EXPECT_TRUE(statue->buff_img()->Enabled());
    }
}

TEST_F(Blessings, EachOfTheEightDoesItsHeroGood) {
    for (int number = 1; number <= 8; ++number) {
        SCOPED_TRACE(number);
        Anew();
        Bless(number);
        scene->game_state = RGGameSceneManager::fight;
        RoleAttributePlayer& role = *knight->role_attribute;
        // Both start from nothing, so whatever is found at the end came from the blessing.
        role.armor = 0;
        role.SetEnergy(0);
        std::vector<Ref<Post>> posts;
        // Eight posts in a ring, 45 degrees apart, so that a blessing that strikes in just one
        // direction still finds somebody.
        for (float angle = 0; angle < 360; angle += 45) posts.push_back(AddPost(Direction(angle) * 2.5f + Vec2{0, .5f}));
        knight->CastStatue();
        Run(1.9);
        const bool hurt = std::ranges::any_of(posts, [&](const Ref<Post>& post) { return post->hurt_by == knight->object(); });
        if (number == 2)
            EXPECT_EQ(FindOfType<RGPetController>()->master_tf, knight->object());
        else if (number == 5)
            EXPECT_GE(role.energy(), 30);
        else if (number == 7)
            EXPECT_EQ(knight->oneshot_shields.size(), 1u);
        else
            EXPECT_TRUE(hurt);
        // Seven and eight both give 2 armour besides their other effect; the first six must leave
        // it at 0.
        EXPECT_EQ(role.armor, number >= 7 ? 2 : 0);
    }
}

TEST_F(Blessings, ArmourThatIsHitBlastsWhoStandsNear) {
    Anew({emBuff::ShieldBlast});
    knight = AddKnight();
    const Ref<Post> post = AddPost({1.5f, .5f});
    knight->role_attribute->armor = 1;
    // Restoring a negative amount takes the single point of armour away, which is the hit that
    // sets off the blast.
    knight->role_attribute->RestoreArmor(-1, false);
    Run(.5);
    EXPECT_EQ(post->hurts, Hurts{5});
}

TEST_F(Blessings, AHiddenHeroFindsWhatLiesBeforeHim) {
    knight = AddKnight();
    // Attaching alone isn't enough here: BuffSetting tells the buff which controller it hides.
    Give("buff_stealth", knight->object())->Get<BuffStealth>()->BuffSetting(knight);
    const Ref<Object> gun = Clone(ResourcesUtil::Load("weapon_001"), knight->Position());
    Run(.1);
    EXPECT_TRUE(knight->CompareItem(gun));
}

TEST_F(Blessings, StealthEndsWhenTheHeroGivesHimselfAway) {
    // Pointers to member functions, so that one body can raise each of the three events on a
    // fresh, hidden knight.
    for (const auto event : {&RGController::OnWeaponAttack, &RGController::OnRoleSkillStart, &RGController::OnRoleSpecial}) {
        Anew();
        knight = AddKnight();
        Give("buff_stealth", knight->object())->Get<BuffStealth>()->BuffSetting(knight);
        Run(1);
        // While hidden he is on the default layer. The event must bring back both the layer of a
        // player's body and the untinted colour.
        EXPECT_EQ(knight->object()->layer, layer_default);
        ((*knight).*event)();
        Run(.02);
        EXPECT_EQ(knight->object()->layer, layer_body_p);
        EXPECT_EQ(knight->bodyRenderer->colour, Colour::white);
    }
}

TEST_F(Blessings, AHiddenHeroWhoseSkillColoursHimIsHimselfAfterwards) {
    for (const char* hero : {"c10", "c13"}) {
        Anew();
        // This hero doesn't come from AddKnight, so he is made the scene's controller and woken by
        // hand.
        knight = scene->controller = Clone(ResourcesUtil::Load(hero))->Get<RGController>();
        knight->awake = true;
        Run(.1);
        Give("buff_stealth", knight->object())->Get<BuffStealth>()->BuffSetting(knight);
        Run(.5);
        // The skill is used while stealth is still on, so two things change his colour, and
        // neither may leave its tint behind.
        knight->BtnSkillClick(true);
        Run(2);
        EXPECT_EQ(knight->bodyRenderer->colour, Colour::white) << hero;
    }
}

TEST_F(Blessings, ArmourAndAttackSpeedLastTheirTime) {
    knight = AddKnight();
    RoleAttributePlayer& role = *knight->role_attribute;
    role.armor = 0;
    role.armor_load = 100;
    Give("buff_druid", knight->object());
    Give("buff_atkspeedup", knight->object());
    Run(1);
    // The gain of .4 is there after one second and must be gone after nine, while the armour has
    // grown from 0 to 4 by then.
    EXPECT_FLOAT_EQ(role.atk_speed, 1.4f);
    Run(8);
    EXPECT_EQ(role.armor, 4);
    EXPECT_FLOAT_EQ(role.atk_speed, 1);
}

TEST_F(Blessings, MarksHurtAndKill) {
    const Ref<Post> post = AddPost({});
    const Ref<RGEController> foe = AddEnemy("enemy_snuffer", {9, 0});
    Run(.04);
    const Ref<Object> cut = Give("buff_assassin", post->object()), note = Give("buff_dead_note", foe->object());
    Run(1.4);
    EXPECT_EQ(post->hurts, Hurts{6});
    // The foe may already have been destroyed, so the reference is tested before it is followed.
    EXPECT_TRUE(!foe || foe->dead);
    EXPECT_FALSE(cut || note);
}

TEST_F(Blessings, ANightmareRaisesAHandWhenFullAndAtDeath) {
    shooter = AddKnight({0, 30})->object();
    const Ref<Post> post = AddPost({});
    const Ref<Object> mark = Give("buff_nightmare", post->object());
    // The 7 handed over here is the damage that the raised hand must show further down.
    mark->Get<BuffNightmare>()->InitState(true, ResourcesUtil::Load("summon_ghost_hand"), 7);
    Run(.02);
    for (int hit = 0; hit < 4; ++hit) {
        // Looked at before each hit, so three hits mustn't raise anything; only the fourth fills
        // the mark.
        EXPECT_FALSE(FindOfType<RGPetController>());
        post->GetHurt(8, {});
    }
    // Four hurts of 10 each, although 8 was dealt: the marked post takes more.
    EXPECT_EQ(post->hurts, Hurts(4, 10));
    EXPECT_EQ(FindOfType<RGPetController>()->damage, 7);
    // Death raises a second hand beside the first, which is still there, and takes the mark away.
    post->dead = true;
    Run(.1);
    EXPECT_EQ(FindAllOfType<RGPetController>().size(), 2u);
    EXPECT_FALSE(mark);
}

TEST_F(Blessings, WhoDiesOfAGrownNecromancersPlagueRisesForHim) {
    // Levels on either side of the threshold: at 4 nobody rises, at 5 one skeleton does.
    for (const int level : {4, 5}) {
        Anew();
        const Ref<C15Controller> necromancer = Stand<IdleNecromancer>({0, 30}, "Body_P", layer_body_p);
        necromancer->role_attribute = necromancer->object()->Add<RoleAttributePlayer>();
        necromancer->role_attribute->c_level = level;
        necromancer->nec_skeleton1s = necromancer->nec_skeleton2s = {ResourcesUtil::Load("summon_skeleton_0")};
        necromancer->effect_show_up = {ResourcesUtil::Load("effect_show_up")};
        shooter = necromancer->object();
        const Ref<RGEController> foe = AddEnemy("enemy_snuffer", {});
        Run(.04);
        // So little health that the plague itself kills the foe within the time run below.
        foe->role_attribute->hp = 3;
        Give("buff_plague", foe->object());
        Run(2.5);
        EXPECT_EQ(FindAllOfType<RGPetController>().size(), level == 5 ? 1u : 0u);
    }
}

class Factors : public Blessings {
protected:
    // One tuple lets a test compare everything a factor may touch at once. The scale is rounded to
    // hundredths, so that shrinking and growing back, which may leave 0.9999 for 1, still compares
    // equal.
    auto Figures() const {
        const RoleAttributePlayer& role = *knight->role_attribute;
        return std::tuple(role.max_hp, role.max_armor, role.max_energy, role.speed, BattleData::data().buffCount,
                          std::lround(knight->Find("img/body")->LocalScale().x * 100));
    }
};

TEST_F(Factors, SettingAndRemovingLeavesTheHeroAsHeWas) {
    // The last two pairs hold the same factors in both orders, because changes to one figure could
    // undo each other wrongly depending on which came first.
    const std::vector<emBattleFactor> cases[] = {{LackHp},   {Tiny},     {Huge},         {LackEnergy},
                                                 {LessBuff}, {MoreBuff}, {LackHp, Tiny}, {Tiny, LackHp}};
    for (const std::vector<emBattleFactor>& factors : cases)
        for (const bool same_changer : {true, false}) {
            SCOPED_TRACE(NameOf(factors[0]) + (same_changer ? "" : ", by another"));
            Anew({emBuff::MaxHp});
            // Together with the talent this moves the figures off their defaults, so that a
            // removal which merely restored defaults would be noticed.
            BattleData::data().ChangeAttribute(emRoleAttribute::MaxArmor, 2);
            knight = AddKnight();
            const auto before = Figures();
            BattleFactorChanger changer;
            for (const emBattleFactor factor : factors) changer.OnFactorChanged(factor, true);
            BattleData::data().factors = factors;
            // Without this a factor that did nothing at all would pass the comparison after its
            // removal.
            EXPECT_NE(Figures(), before);
            // A fresh changer remembers nothing of the setting, so the removal must manage without
            // anything the first one kept.
            if (!same_changer) changer = {};
            for (const emBattleFactor factor : factors) changer.OnFactorChanged(factor, false);
            EXPECT_EQ(Figures(), before);
            EXPECT_EQ(knight->role_attribute->hp, knight->role_attribute->max_hp);
        }
}

TEST_F(Factors, WhoIsGivenOneIsAsWhoeverBeganWithIt) {
    for (const emBattleFactor factor : {LackHp, LackEnergy, Huge, Tiny}) {
        SCOPED_TRACE(NameOf(factor));
        Anew({}, {factor});
        knight = AddKnight();
        const auto born_with_it = Figures();
        Anew();
        knight = AddKnight();
        BattleFactorChanger().OnFactorChanged(factor, true);
        EXPECT_EQ(Figures(), born_with_it);
    }
}

TEST_F(Factors, AHeroWhoBeganWithBothKeepsTheOneThatStays) {
    Anew({}, {Tiny});
    const int tiny = AddKnight()->role_attribute->max_hp;
    Anew({}, {Tiny, LackHp});
    knight = AddKnight();
    // Taking LackHp away must leave the health of a hero who had only Tiny, not that of one
    // without factors.
    BattleFactorChanger().OnFactorChanged(LackHp, false);
    EXPECT_EQ(knight->role_attribute->max_hp, tiny);
}

TEST_F(Factors, EveryChangeIsAnnounced) {
    std::vector<emBattleFactor> heard;
    const int listener = SimpleEventManager::AddEventListener<BattleFactorAddEvent>(
        [&](const EventBase& event) { heard.push_back(event.As<BattleFactorAddEvent>().battleFactor); });
    BattleFactorChanger changer;
    changer.OnFactorChanged(DoubleCd, true);
    // Only an addition raises this event; taking Huge away must leave the list as it is.
    changer.OnFactorChanged(Huge, false);
    // The listener holds a reference to the local list, so it has to go before the list does.
    SimpleEventManager::RemoveListener<BattleFactorAddEvent>(listener);
    EXPECT_EQ(heard, std::vector{DoubleCd});
}

TEST_F(Factors, AnEventReachesOnlyTheHandlersOfTheRunsFactors) {
    // Leaves the name of its factor in the target, so the final string shows which handlers ran
    // and how often.
    struct Signs : AbstractBattleFactorHandler<std::string> {
        emBattleFactor factor;
        explicit Signs(emBattleFactor factor) : factor(factor) {}
        void MakeEffect(const std::string&, std::string& target) override { target += NameOf(factor); }
        emBattleFactor Factor() const override { return factor; }
        std::vector<std::string> EventNames() const override { return {EnemyBattleFactorConst::EnemyDeadEvent}; }
    };
    for (const emBattleFactor factor : {Huge, Tiny}) StaticBattleFactorChecker::Add<std::string>(std::make_shared<Signs>(factor));
    BattleData::data().factors = {Tiny};
    std::string signed_by;
    // Huge is registered but not among the run's factors, and EnemyHurt isn't an event the
    // handlers ask for, so just one of the four possible signatures appears.
    for (const char* event : {"EnemyDead", "EnemyHurt"}) StaticBattleFactorChecker::ProcessEvent(BattleData::data(), event, signed_by);
    EXPECT_EQ(signed_by, "Tiny");
}

}  // namespace
