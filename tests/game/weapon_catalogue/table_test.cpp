// The weapon table as a whole.
#include "game/bullets/damage_carrier.h"
#include "game/data/tables/item_info.h"
#include "game/dungeon/chests.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/arsenal_checks.h"
#include "game/weapons/fusion.h"
#include "game/weapons/volleys.h"
#include "trial.h"

namespace {

// Each test starts in an empty world. Tests that need a hero make a Trial of their own, which
// opens a whole game in its place.
class WeaponTable : public testing::Test {
protected:
    void SetUp() override { OpenEmptyWorld(); }
    void TearDown() override { World::Clear(); }

    static const std::vector<WeaponInfoRow>& Rows() { return WeaponInfo::info().weapons; }
    static int Count(const std::function<bool(const WeaponInfoRow&)>& holds) { return int(std::ranges::count_if(Rows(), holds)); }
    // Counts the rows whose weapon carries a component of this class name. It loads the template
    // of every row but clones nothing.
    static int With(const char* part) {
        return Count([&](const WeaponInfoRow& row) { return bool(ResourcesUtil::Load(row.name)->Get(part)); });
    }
};

TEST_F(WeaponTable, EverySourceOfWeaponsHasEnoughOfThem) {
    // The level starts at 1 and moves on at the end of each round, so levels 1 to 4 need 40
    // weapons each, level 5 needs 25 and level 6 needs 10.
    for (int level = 1; const int least : {40, 40, 40, 40, 25, 10}) {
        EXPECT_GE(Count([&](const WeaponInfoRow& row) { return row.dropLevel == level; }), least) << "drop level " << level;
        ++level;
    }
    EXPECT_GE(With("BossWeapon"), 27);
    EXPECT_GE(With("WeaponFusionRange"), 2);
    EXPECT_GE(With("WaterWeaponFlag"), 4);
    EXPECT_GE(Count([](const WeaponInfoRow& row) { return std::ranges::count(row.tags, emWeaponTag::FusionOnly) > 0; }), 15);
    EXPECT_GE(Count([](const WeaponInfoRow& row) { return ItemInfo::IsBlueprint("blueprint_" + row.name); }), 30);
}

TEST_F(WeaponTable, EveryClassHasRowsAndNoneTooMany) {
    // Rows by the class of their weapon. Names that end in x or begin with weapon_init are left
    // out, so they don't count towards the limit of 30.
    std::map<std::string, int> rows;
    for (const WeaponInfoRow& row : Rows())
        if (!row.name.ends_with('x') && !row.name.starts_with("weapon_init"))
            ++rows[ResourcesUtil::Load(row.name)->Get<RGWeapon>()->Class().name];
    for (const auto& [name, count] : rows) EXPECT_LE(count, 30) << name;
    // Goes through the registered classes and not the rows, because a class that no row uses would
    // never turn up in the map above.
    for (const ClassInfo* kind : ClassInfo::All()) {
        const bool of_mounts = kind->name == "GunMount" || kind->name.starts_with("GunMech");
        const bool of_heroes = kind->name.starts_with("GunInit") || kind->name.starts_with("GunMaster");
        if (!kind->name.starts_with("Gun") || !kind->Is(ClassOf<RGWeapon>()) || of_mounts || of_heroes) continue;
        // These are carried like weapons, but are none.
        if (kind->name == "GunTokenTicket" || kind->name == "GunRace" || kind->name == "GunMagicStaff" || kind->name.starts_with("GunBox"))
            continue;
        // With looks at all rows, so a class is also satisfied by an x row or a weapon_init row.
        EXPECT_GT(With(kind->name.c_str()), 0) << kind->name;
    }
}

TEST_F(WeaponTable, AWeaponCarriesTheModifierOfEachNumberThatItHas) {
    // The name of a field in the weapon's class, and the component that has to accompany it.
    const std::pair<const char*, const char*> modifiers[] = {{"multiCount", "WModCount"},
                                                             {"angle", "WModDeviation"},
                                                             {"continuousCount", "WModContinuousCount"},
                                                             {"reflectCount", "WModReflection"},
                                                             {"holdSpeed", "WModHoldSpeed"}};
    for (const WeaponInfoRow& row : Rows()) {
        const Template weapon = ResourcesUtil::Load(row.name);
        // These apply their talents themselves; more shots would take the great bell's one full shot away, and cost the Mage energy.
        if (weapon->Get("GunWindSword") || weapon->Get("GunBubble") || row.name == "weapon_113" || row.name == "weapon_init_mage") continue;
        for (const auto& [number, modifier] : modifiers) {
            // The std::string makes this a comparison of the text. Two plain pointers would be
            // compared by address.
            const bool no_fan = number == std::string("angle") && weapon->Get("GunCoin");
            const bool counts_itself = number == std::string("continuousCount") && weapon->Get("GunInitAssassin");
            // Whether a weapon has the number is asked of its class, whatever its value, so even a
            // field that holds 0 calls for the modifier.
            if (!weapon->Get<RGWeapon>()->Class().HasField(number)) continue;
            // An equality, so the two exceptions must not carry the modifier either: one there
            // would fail as surely as one missing elsewhere.
            EXPECT_EQ(bool(weapon->Get(modifier)), !no_fan && !counts_itself) << row.name << ' ' << modifier;
        }
    }
}

// All that a talent may change in a weapon.
std::string Numbers(RGWeapon& weapon) {
    // The rounding is wanted: a number that has been multiplied and divided back may be off in its
    // last bits, and 0.30000001 is still written as 0.3.
    std::ostringstream numbers;  // six digits of each
    // Reads the fields through the class description, so numbers that only a subclass has are
    // compared as well. The type is checked before each cast, and fields that are neither int nor
    // float are passed over.
    weapon.Class().EachField(weapon.Class().from_component(&weapon), [&](const Field& field, void* value) {
        if (field.type->type == typeid(int)) numbers << field.name << ' ' << *static_cast<int*>(value) << ' ';
        if (field.type->type == typeid(float)) numbers << field.name << ' ' << *static_cast<float*>(value) << ' ';
    });
    // The bullet records are a list and not plain numbers, so the loop above misses them.
    for (const BulletInfoInspector& record : weapon.bulletsInfo)
        numbers << record.damage << '/' << record.critic << '/' << record.size << ' ';
    return numbers.str();
}

TEST_F(WeaponTable, EachWeaponTalentChangesTenWeapons) {
    // Gives the numbers of every weapon under these talents, in the order of the rows. It returns
    // text and not weapons, because the next call clears the world and them with it.
    const auto all = [](std::vector<emBuff> talents) {
        World::Clear();
        // Set before the weapons are made, so that they find the talents when they start.
        BattleData::data().buffs = talents;
        std::vector<Ref<RGWeapon>> weapons;
        for (const WeaponInfoRow& row : Rows()) weapons.push_back(Clone(ResourcesUtil::Load(row.name))->Get<RGWeapon>());
        // A frame of no length: the weapons start, but no time passes for them.
        World::Frame(0);
        std::vector<std::string> numbers;
        for (const Ref<RGWeapon>& weapon : weapons) numbers.push_back(Numbers(*weapon));
        return numbers;
    };
    const std::vector<std::string> plain = all({});
    for (const emBuff talent : {emBuff::MasterLaser, emBuff::MasterShotgun, emBuff::MasterHold, emBuff::MasterAccurate,
                                emBuff::MasterReflection, emBuff::MasterStaff, emBuff::MasterSwordRange, emBuff::MasterContinuous}) {
        const std::vector<std::string> taught = all({talent});
        int changed = 0;
        // Both lists follow the rows, so the same index is the same weapon. Each difference adds
        // one.
        for (std::size_t i = 0; i < plain.size(); ++i) changed += plain[i] != taught[i];
        EXPECT_GE(changed, 10) << NameOf(talent);
    }
}

TEST_F(WeaponTable, AForgottenTalentLeavesEachWeaponAsItWas) {
    std::vector<std::pair<Ref<RGWeapon>, std::string>> weapons;
    for (const WeaponInfoRow& row : Rows())
        if (row.name != "weapon_071")  // a full ring: more shots make it narrower, and it stays so
            weapons.emplace_back(Clone(ResourcesUtil::Load(row.name))->Get<RGWeapon>(), "");
    // The numbers are written down only after the weapons have started, which is why the pairs
    // above begin with an empty text.
    World::Frame(0);
    for (auto& [weapon, numbers] : weapons) numbers = Numbers(*weapon);
    BattleData& run = BattleData::data();
    // A steady hand stays: MasterAccurate only gives fans their width back.
    for (const emBuff talent : {emBuff::MasterLaser, emBuff::MasterShotgun, emBuff::MasterHold, emBuff::MasterReflection,
                                emBuff::MasterStaff, emBuff::MasterSwordRange, emBuff::MasterContinuous}) {
        // Each talent is learnt and then forgotten before the comparison. The same weapons serve
        // for all talents, so a change left behind by one is reported again under those after it.
        // The first name reported is the one to look at.
        for (const std::vector<emBuff>& talents : {std::vector{talent}, {}}) {
            run.buffs = talents;
            // These weapons started long ago, and this call tells them that the list has changed.
            run.OnBuffChanged();
        }
        for (const auto& [weapon, numbers] : weapons) EXPECT_EQ(Numbers(*weapon), numbers) << weapon->Name() << ' ' << NameOf(talent);
    }
}

TEST_F(WeaponTable, WhatIsFreeStaysFreeWhateverIsLearnt) {
    // Every talent that can be learnt, all at once and before the weapons are made.
    BattleData::data().buffs = BattleData::data().TalentsToLearn();
    std::vector<Ref<RGWeapon>> free;
    for (const WeaponInfoRow& row : Rows())
        if (const Template weapon = ResourcesUtil::Load(row.name); weapon->Get<RGWeapon>()->consume == 0)
            free.push_back(Clone(weapon)->Get<RGWeapon>());
    World::Frame(0);
    // The weapons were chosen by the price in their template. This is the price after the talents
    // have had their say.
    for (const Ref<RGWeapon>& weapon : free) EXPECT_EQ(weapon->consume, 0) << weapon->Name();
}

TEST_F(WeaponTable, TheChecksNameTheRowThatIsWrong) {
    // Gathers the sentences of both kinds of complaint into one text and drops the rest of what
    // they carry.
    struct Report : ContentReport {
        std::string all;
        void Wrong(const std::string&, const std::string& sentence) override { all += sentence + '\n'; }
        void Wrong(const std::string&, int, const std::string& sentence) override { all += sentence + '\n'; }
    };
    // Read anew from the table, so that the rows can be spoilt below without touching those that
    // the game uses. The names still lack their "weapon_" here.
    std::vector<WeaponInfoRow> rows = ReadTable<WeaponInfoRow>("weapons");
    Report sound, broken;
    // The untouched rows must pass first, or the complaints below would prove nothing.
    CheckArsenal(rows, sound);
    EXPECT_EQ(sound.all, "");

    std::erase_if(rows, [](const WeaponInfoRow& row) { return row.name == "042" || row.name == "shower"; });
    std::ranges::find(rows, "037", &WeaponInfoRow::name)->dropLevel = 0;
    const Ref<SpriteRenderer> picture = ResourcesUtil::Load("weapon_002")->Child(0)->Get<SpriteRenderer>();
    // This changes the shared template and not a copy. The exchange hands back its own picture,
    // which is put back before anything is expected, so that later tests find the template as it
    // was.
    const Sprite own = std::exchange(picture->sprite, Sprite::Named("weapon_rusty_pistol"));
    CheckArsenal(rows, broken);
    picture->sprite = own;
    // Each sentence is looked for by itself, so further complaints that follow from the same
    // damage do no harm.
    for (const char* told :
         {"row 042 is missing", "row shower is missing", "002 has the picture of 001", "033 takes weapon_037", "No recipe makes 041"})
        EXPECT_NE(broken.all.find(told), std::string::npos) << told << " in\n" << broken.all;
}

TEST_F(WeaponTable, AnEntryThatAClassReadsIsMissed) {
    // Runs the one check with this name and returns its complaints, each with the thing that it is
    // about. Complaints about a table row, which come with a number, are ignored.
    const auto mistakes = [] {
        struct Report : ContentReport {
            std::string all;
            void Wrong(const std::string& thing, const std::string& sentence) override { all += thing + ": " + sentence + '\n'; }
            void Wrong(const std::string&, int, const std::string&) override {}
        } report;
        std::ranges::find(ContentChecks(), "what classes count on", &ContentCheck::name)->run(report);
        return report.all;
    };
    EXPECT_EQ(mistakes(), "");
    // Cuts the list itself, which belongs to a shared template, and returns a copy of how it was.
    const auto shorten = [](auto& list, std::size_t size) {
        auto whole = list;
        list.resize(size);
        return whole;
    };
    std::vector<BulletInfoInspector>& bow = ResourcesUtil::Load<RGWeapon>("weapon_023")->bulletsInfo;
    std::vector<BulletInfoInspector>& hammer = ResourcesUtil::Load<RGWeapon>("weapon_221")->bulletsInfo;  // a listener beside it reads them
    std::vector<Sound>& howls = ResourcesUtil::Load<RGController>("c09")->skills[0].audioClips;
    std::vector<Template>& bottles = ResourcesUtil::Load<RGController>("c04")->skills[1].skillObjects;
    // Each list loses just enough to be short of what its class reads: the bow and the hammer keep
    // 1 of the 2 they need, the howls 2 of 3 and the bottles 8 of 9.
    const auto whole = std::tuple(shorten(bow, 1), shorten(hammer, 1), shorten(howls, 2), shorten(bottles, 8));
    const std::string told = mistakes();
    // The lists are whole again before the comparison, so a failure here doesn't spoil the
    // templates for other tests.
    std::tie(bow, hammer, howls, bottles) = whole;
    // The whole text is compared, so the order counts and a fifth complaint would fail the test.
    EXPECT_EQ(told,
              "c04: C05Controller reads 9 of \"skills[1].skillObjects\", and there are 8.\n"
              "c09: C10Controller reads 3 of \"skills[0].audioClips\", and there are 2.\n"
              "weapon_023: DrawnBow reads 2 of \"bulletsInfo\", and there are 1.\n"
              "weapon_221: HarmmerLightning reads 2 of \"bulletsInfo\", and there are 1.\n");
}

TEST_F(WeaponTable, TheChestsOfAnOrdinaryRunHoldEveryWeaponUpToLevelFive) {
    Trial trial;
    // The distinct chest levels of all maps. A level that several maps share is tried once.
    std::set<int> chest_levels;
    for (const Data& map : *Content::Document("table/maps")) chest_levels.insert(map.at("chest").get<int>());
    std::set<std::string> seen;
    // The seed goes on counting through all three loops, so no two chests draw alike. Each chest
    // level gets 2 * 600 = 1200 chests, enough for rare weapons to turn up.
    for (int seed = 0; const int level : chest_levels)
        for (const char* kind : {"chest01", "chest_boss"})
            for (int i = 0; i < 600; ++i) {
                MapManagerLevel::Instance()->chest_level = level;
                const Ref<Chest> chest = Clone(ResourcesUtil::Load(kind), {500, 500})->Get<Chest>();
                chest->SetRGRandomSeed(++seed);
                // No frame runs in this loop, so the chest is started by hand, and only after it
                // has its seed.
                chest->WhenStarted();
                chest->OpenChest();
                seen.insert(chest->GetInChildren<RGWeapon>(true)->Name());
                // Removed at once, because without a frame the chests would pile up by the
                // thousand.
                DestroyNow(chest->object());
            }
    for (const WeaponInfoRow& row : Rows()) {
        const bool drops = row.dropLevel >= 1 && row.dropLevel <= 5 && WeaponDropInfo::WeaponUnlock(row.name);
        // This holds both ways: a weapon of levels 1 to 5 that is unlocked must have been found,
        // and one that is locked or of another level must not.
        EXPECT_EQ(seen.contains(row.name), drops) << row.name;
    }
}

TEST_F(WeaponTable, ABowDealsMoreDrawnThanTapped) {
    Trial trial;
    const auto dealt = [&](const std::string& name, double held, double rest) {
        // Both generators, the weapon's own and the engine's, start alike for drawing and for
        // tapping. They are set after Arm, whose frames may draw numbers too.
        trial.Arm(name)->rg_random.SetRandomSeed(5);
        Random::Seed(5);
        // Both ways get the same twelve seconds, however many shots that makes. Taps of .06 + .2 =
        // .26 seconds come to 47 presses.
        for (double passed = 0; passed < 12; passed += held + rest) trial.Press(held, rest);
        return trial.Dealt();
    };
    for (const WeaponInfoRow& row : Rows()) {
        if (row.type != emWeaponType::Bow) continue;
        // A little more than the full charge, so that rounding to whole frames can't release the
        // string too early.
        const double full = trial.Arm(row.name)->ChargeTime() + .05;
        EXPECT_GT(dealt(row.name, full, .15), dealt(row.name, .06, .2)) << row.name << ": four taps a second";
    }
}

// As two devices of one game do: they share the run's seed, but not the engine's generator.
TEST_F(WeaponTable, TheSameSeedFiresTheSameShots) {
    // Fires each weapon for half a second and notes the angle and the speed of every shot. Each
    // call has a Trial of its own, which always sets the same map seed, so the engine's seed is
    // all that differs between two calls.
    const auto shots = [](int engine_seed) {
        Trial trial;
        std::map<std::string, std::vector<std::pair<float, float>>> fired;
        for (const WeaponInfoRow& row : Rows()) {
            const Ref<RGWeapon> weapon = trial.Arm(row.name);
            if (weapon->object()->Get("Gun016") || weapon->object()->Get("GunGourdWithFunnelSword")) continue;  // they draw unseeded
            // Set again for each weapon, so that one weapon's draws don't shift those of the next.
            Random::Seed(engine_seed);
            // The name is copied into the listener, while the results are held by reference.
            weapon->onBulletCreate.Add([&fired, name = row.name](Ref<Object> shot) {
                if (const Ref<DamageCarrier> carrier = shot ? shot->Get<DamageCarrier>() : Ref<DamageCarrier>())
                    fired[name].emplace_back(carrier->bulletInfo.directionAngle, carrier->bulletInfo.speed);
            });
            trial.Press(.5, .1);
            // The listener must not outlive the list that it writes to. A weapon may have
            // destroyed itself while firing, as weapon_101 does, and then there is nothing to
            // clear.
            if (weapon) weapon->onBulletCreate.Clear();
        }
        return fired;
    };
    auto here = shots(1), there = shots(2);
    // Guards against an empty comparison: if the listener noted nothing, the loop below would pass
    // without checking a single weapon.
    EXPECT_GT(here.size(), 200u);
    // A weapon that fired only in the first game finds an empty list in the second and fails.
    for (const auto& [name, fired] : here) EXPECT_EQ(fired, there[name]) << name;
}

TEST_F(WeaponTable, ASavedRunGoesOnWithoutAWeaponThatIsUnknown) {
    Trial trial;
    const Ref<RGHand> hand = trial.hero->hand;
    // The hand gives up what it holds, so that the saved weapons below don't join an old one.
    hand->RemoveWeapon(hand->front_weapon);
    hand->SetUpWeapon({{"weapon_009", {}, 0}, {"weapon_of_a_later_version", {}, 0}, {"weapon_026", {}, 0}});
    EXPECT_EQ(hand->GetWeaponKey(), "weapon_009");
    // The unknown weapon leaves no gap: the third entry is the only one on the back. This is
    // asserted because the next line reads that weapon.
    ASSERT_EQ(hand->GetBackWeapons().size(), 1u);
    EXPECT_EQ(hand->GetBackWeapon(false)->Name(), "weapon_026");
}

}  // namespace
