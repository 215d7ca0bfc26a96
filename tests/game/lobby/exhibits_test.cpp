// What the museum's booths show, and what their windows tell and give.
#include <ranges>

#include "game/cloud/mail_box.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/data/tables/xml_tables.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/lobby/garden/harvests.h"
#include "game/lobby/museum/achievements.h"
#include "game/lobby/museum/exhibition_windows.h"
#include "game/lobby/museum/inserts.h"
#include "game/workshop/open_window.h"
#include "in_the_museum.h"

namespace {

// Fixture for the museum below the house. Tests first write finds, kills or wins into
// StatisticData, then go down and compare the booths and their windows with those records.
class Exhibits : public InTheMuseum {
protected:
    void TearDown() override {
        ForgetFeats();
        InTheMuseum::TearDown();
    }
    // Empties the achievement records and the mails already received. Besides cleaning up after
    // each test, it lets one test earn the same award a second time.
    static void ForgetFeats() {
        StatisticData::data().achieve_record.clear();
        MailBoxManager::AlreadyGetEmails().clear();
    }
    void Visit() {
        GoDown();
        WaitForTheAisles();
    }
    // Gives the first booth of the asked kind in the aisle that the predicate accepts, or an empty
    // Ref. Callers use the result without checking it, so they must ask for something that is on
    // show.
    template <class Kind, class Wanted> static Ref<Kind> BoothOf(const char* aisle, Wanted wanted) {
        for (const Ref<Kind>& booth : Below(aisle)->GetAllInChildren<Kind>())
            if (wanted(*booth)) return booth;
        return {};
    }
    static Ref<AchievementExhibition> Achievement(int id) {
        return BoothOf<AchievementExhibition>("achievements", [&](auto& booth) { return booth.achievement_id == id; });
    }
    // Turns the booth's frame into a number: 0 for no edge, 1 for a normal one, 2 for a badass
    // one. A frame found once among edges_badass gives 0 + 2 * 1 = 2; this needs each frame to be
    // listed once and in one list only.
    static int EdgeOf(const Ref<Object>& booth) {
        const Ref<MuseumRes> frames = FindOfType<MuseumRes>();
        const Sprite frame = booth->Get<SpriteRenderer>()->sprite;
        return int(std::ranges::count(frames->edges_normal, frame) + 2 * std::ranges::count(frames->edges_badass, frame));
    }
    static std::string TextAt(const std::string& path) { return OpenWindow()->Find(path)->Get<Text>()->text; }
    static bool Shown(const std::string& path) { return OpenWindow()->Find(path)->Active(); }
    // Reports the event of the achievement's first condition until its record is unlocked, at most
    // nine times. It returns silently if that was not enough, so the caller has to check the
    // outcome.
    static void Reach(int id) {
        const UnlockCondition& asks = AchieveInfos::info().GetAchievementInfoById(id)->unlock_condis.at(0);
        for (int row = 0; row < 9 && !StatisticData::data().GetAchievementRecordById(id).unlock; ++row)
            AchieveInfos::info().CheckUnlock(asks.achievement_type, 0, {}, {}, true);
    }
    // Finds the mail whose uid is the achievement's id, or gives an empty Mail if none has come.
    static Mail MailOf(int id) {
        for (const Mail& mail : MailBoxManager::AlreadyGetEmails())
            if (mail->uid == id) return mail;
        return {};
    }
};

TEST_F(Exhibits, EveryRowHasABoothAndExactlyWhatWonARunIsEdged) {
    ComeHome();
    StatisticData& statistics = StatisticData::data();
    // weapon_009 is found as often as the other two but wins no run, so finds alone must not give
    // it an edge.
    for (const char* weapon : {"weapon_000", "weapon_008", "weapon_009"}) statistics.AddObtainTimes(weapon, 8, false);
    // weapon_000 is saved for both levels, and the higher one has to decide: its edge is 2,
    // although the normal win is saved last.
    statistics.SavePassObjects(emPassGameLevel::Badass, {"weapon_000", "Knight0"});
    statistics.SavePassObjects(emPassGameLevel::Normal, {"weapon_000", "weapon_008", "pet0"});
    Visit();

    // One child of each aisle is not a booth and is taken off the count.
    const auto count = [](const char* aisle) { return std::size_t(Below(aisle)->ChildCount() - 1); };
    const std::size_t on_show = std::size_t(std::ranges::count_if(WeaponInfo::info().weapons, [](const WeaponInfoRow& row) {
        return !row.name.ends_with('x') && row.name != "weapon_000" && !std::ranges::count(row.tags, emWeaponTag::CellerInvisible) &&
               !std::ranges::count(row.tags, emWeaponTag::InitWeapon);
    }));
    std::size_t foes = 0, looks = RGSaveManager::Inst()->pet_list.size();
    // Counted place by place, so a foe listed under two places needs two booths. Summoned foes and
    // those without a sprite get none.
    for (const auto& [place, rows] : EnemyInfos::info().scene2Enemy)
        foes += std::size_t(std::ranges::count_if(rows, [](const EnemyInfo& foe) { return !foe.summonEnemy && foe.sprite; }));
    // A hero adds one booth for each entry of his skin list except those of -3: a list of 0, 1, -3
    // adds 3 - 1 = 2. Pets have been counted above with one look each.
    for (const auto& figure : RGSaveManager::Inst()->char_list)
        looks += figure.skin_list.size() - std::size_t(std::ranges::count(figure.skin_list, -3));
    // Sixteen booths come on top of the filtered rows, as many as the leading names that the next
    // test drops before it checks the order.
    EXPECT_EQ(count("weapons"), 15 + 1 + on_show);
    EXPECT_EQ(count("foes"), foes);
    EXPECT_EQ(count("skins"), looks);
    EXPECT_EQ(count("achievements"), AchieveInfos::info().achievement_Infos.size());
    EXPECT_EQ(count("seeds"), ItemInfo::info().seeds.size());

    std::map<std::string, int> edged;
    for (const char* aisle : {"weapons", "foes", "skins"})
        for (const Ref<Exhibit>& booth : Below(aisle)->GetAllInChildren<Exhibit>()) {
            EXPECT_TRUE(booth->Find("icon")->Get<SpriteRenderer>()->sprite) << aisle << " " << booth->object()->SiblingIndex();
            // Only booths with an edge enter the map, so comparing it with won also proves that no
            // other booth in the three aisles has one.
            if (const int edge = EdgeOf(booth->object())) edged[booth->the_name] = edge;
        }
    const std::map<std::string, int> won = {{"Lamplighter's pistol", 2}, {"Old rifle", 1}, {DataUtil::GetSkinName(0, 0), 2}, {"Cat", 1}};
    EXPECT_EQ(edged, won);
    // The knight's stand lies outside the aisles searched above and is checked by itself.
    EXPECT_EQ(EdgeOf(Below("first_weapons/knight")), 2);
}

TEST_F(Exhibits, BoothsKeepTheirDistanceAndRareWeaponsCloseTheirKind) {
    ComeHome();
    GoDown();
    const Ref<CellerAisleCreator> aisle = Object::Make("aisle", Below("lobby"))->Add<CellerAisleCreator>();
    aisle->exhibiteType = emExhibite::Npc;
    aisle->directSign = -1;
    // Neighbours stand apart by the sum of their half widths, 1.25 for a small booth and 2.25 for
    // a large one. Small to large is 3.5, from -3 to -6.5; large to large is 4.5, from -6.5 to
    // -11; and back to small is 3.5 again.
    for (const auto& [large, x] : {std::pair{false, -3.f}, {true, -6.5f}, {true, -11.f}, {false, -14.5f}})
        EXPECT_EQ(aisle->CreateBooth(large)->LocalPosition(), (Vec2{x, .875f}));

    std::map<emWeaponType, std::array<int, 2>> highest;  // so far: of the plain ones, of the rare ones
    std::map<emWeaponType, int> last;
    // The first sixteen names do not take part in the order by kind and level.
    for (const std::string& name : CellerAisleCreator::GetExhibiteWeaponNames() | std::views::drop(16)) {
        const WeaponInfoRow& row = *WeaponInfo::info().Find(name);
        // Within a kind, the levels up to 3 must not fall, nor those above 3, each group for
        // itself. The exchange stores the new level and hands back the one before it, which is 0
        // for the first of a group.
        EXPECT_LE(std::exchange(highest[row.type][row.level > 3], row.level), row.level) << name;
        last[row.type] = row.level;
    }
    // Levels 1, 2, 5, 3 of one kind would pass the check above, since 5 and 3 belong to different
    // groups. Here they fail: the last is 3 and the highest is 5.
    for (const auto& [type, level] : last) EXPECT_EQ(level, std::max(highest[type][0], highest[type][1])) << NameOf(type);
}

TEST_F(Exhibits, KillsEarnStarsAndEdges) {
    ComeHome();
    // The rows sit on both sides of the thresholds. Eight kills give three stars and name 15 as
    // the next goal, 25 fill all five stars and bring the first edge, 250 bring the second. The
    // window shows no more than 9999, and four kills of the spider do not yet reveal it.
    const struct {
        const char* foe;
        int kills, stars, edge;
        const char* line;
    } cases[] = {{"boss_eclipse", 8, 3, 0, "Next star: 8/15"},
                 {"boss_nebula", 25, 5, 1, "Beaten: 25"},
                 {"boss_fuse", 250, 5, 2, "Beaten: 250"},
                 {"e_boar02", 12000, 5, 2, "Beaten: 9999"},
                 {"e_spider01", 4, 0, 0, "Not found yet"}};
    for (const auto& one : cases) StatisticData::data().AddObtainTimes(one.foe, one.kills, false);
    std::vector<std::string> bosses;
    for (const auto& [place, foes] : EnemyInfos::info().scene2Enemy)
        for (const EnemyInfo& foe : foes)
            if (foe.IsBoss()) bosses.push_back(foe.enemyId);
    // One kill must be enough to reveal a boss. Those that already have kills from the table are
    // left alone, or 8/15 would become 9/15.
    for (const std::string& boss : bosses)
        if (StatisticData::data().GetObtainTime(boss) == 0) StatisticData::data().AddObtainTimes(boss, 1, false);
    // The fixed number keeps the loop over the bosses from passing on an empty or shortened list.
    EXPECT_EQ(bosses.size(), 27u);
    Visit();
    for (const std::string& boss : bosses) {
        EXPECT_NE(BoothOf<ObjectExhibition>("foes", [&](auto& foe) { return foe.item_id == boss; })->the_name, "?") << boss;
    }
    for (const auto& one : cases) {
        SCOPED_TRACE(one.foe);
        const Ref<Object> booth = BoothOf<ObjectExhibition>("foes", [&](auto& foe) { return foe.item_id == one.foe; })->object();
        EXPECT_EQ(EdgeOf(booth), one.edge);
        UseAt(booth, 1.5f);
        EXPECT_EQ(TextAt("plane_bottom/Image/Text"), one.line);
        // A lit star is told from an unlit one by the full red of its colour.
        EXPECT_EQ(std::ranges::count_if(OpenWindow()->Find("bg/start_bar")->GetAllInChildren<Image>(),
                                        [](auto star) { return star->colour.r == 1; }),
                  one.stars);
        // The window has to close on the pad's button, and the next case needs it gone, because
        // TextAt reads whichever window is open.
        Pad("BtnR");
        EXPECT_FALSE(OpenWindow());
    }
}

TEST_F(Exhibits, TheLobbysCasesFollowTheHeroAndTheWornGauntlet) {
    ComeHome();
    // At level 7 the mage's stand must show the x form of the first weapon, while the ranger,
    // whose level is not touched, keeps the plain one.
    DataUtil::SetHeroLevel(int(emHero::Mage), 7);
    StatisticData::data().AddObtainTimes("weapon_135", 1, false);
    // The win is saved under the x name only and the find above under the plain one; the showpiece
    // must still get the badass edge.
    StatisticData::data().SavePassObjects(emPassGameLevel::Badass, {"weapon_135x"});
    GoDown();
    EXPECT_EQ(Below("first_weapons/mage")->Get<WeaponExhibition>()->weapon->name, "weapon_init_magex");
    EXPECT_EQ(Below("first_weapons/ranger")->Get<WeaponExhibition>()->weapon->name, "weapon_init_ranger");
    // Measures the middle of the drawn picture, not the icon's position, so a sprite with its
    // pivot off centre must be shifted to hang 1.625 above the stand.
    for (const char* stand : {"first_weapons/mage", "first_weapons/ranger"})
        EXPECT_LT(
            Distance(Below(stand)->Find("icon")->Get<SpriteRenderer>()->Bounds().Centre(), Below(stand)->Position() + Vec2{0, 1.625f}),
            .1f);
    EXPECT_EQ(EdgeOf(Below("showpiece")), 2);
}

TEST_F(Exhibits, AWeaponsWindowMarksItAndIntroducesItInChinese) {
    ComeHome();
    // weapon_000 comes twice in the same language: unfound, it must show neither the marks nor the
    // introduction that it has once it is found. weapon_123 has both marks but no introduction, so
    // the two do not depend on each other.
    const struct {
        const char *weapon, *language;
        bool found, no_forge, no_chest, introduced;
    } cases[] = {{"weapon_003", "English", true, false, false, false},
                 {"weapon_000", "Chinese", true, true, true, true},
                 {"weapon_000", "Chinese", false, false, false, false},
                 {"weapon_123", "Chinese", true, true, false, false}};  // a boss's
    for (const auto& one : cases) {
        SCOPED_TRACE(one.weapon);
        // The leading :: in the call below picks the global template that opens a window by its
        // resource name. The plain name inside this fixture means AtHome's method, which looks for
        // the window that is already open.
        UiUtil::SwitchLanguage(one.language);
        ::OpenWindow<UIWinodwExhibitionWeapon>("window_exhibition_weapon")->ShowWindow({}, one.weapon, "", one.found);
        EXPECT_EQ(Shown("bg/start_bar/notForgable"), one.no_forge);
        EXPECT_EQ(Shown("bg/start_bar/notInChest"), one.no_chest);
        EXPECT_EQ(Shown("introduce"), one.introduced);
        // With an introduction the panel moves up by 80 to make room; without one it stays in the
        // middle.
        EXPECT_EQ(OpenWindow()->Find("bg")->Get<Place>()->at.y, one.introduced ? 80 : 0);
        Application::Run(.5);
        // The explanation of the mark appears only after a tap. Where the mark is hidden nothing
        // is tapped, and the explanation must be hidden as well.
        if (one.no_chest) Tap(OpenWindow()->Find("bg/start_bar/notInChest"));
        EXPECT_EQ(Shown("bg/start_bar/notInChest/info"), one.no_chest);
        ExpectTextsToFit(OpenWindow()->object());
        CloseWindows();
    }
    // An introduction under a name that the weapon table does not have could not be reached from
    // any weapon.
    for (const auto& [weapon, words] : WeaponIntroduceXmlReader::AllIntroductions()) EXPECT_TRUE(WeaponInfo::info().Find(weapon)) << weapon;
}

TEST_F(Exhibits, EveryPlantsWindowShowsWhatItGives) {
    ComeHome();
    StatisticData::data().object2ObtainTime.clear();
    StatisticData::data().AddObtainTimes("plant_gem_flower", 2, false);
    const std::string gems = std::to_string(ResourcesUtil::Load<PlantMaterial>("plant_gem_flower")->count);
    Visit();
    for (const Ref<PlantExhibition>& booth : Below("seeds")->GetAllInChildren<PlantExhibition>()) {
        const std::string plant = booth->plant->Name();
        SCOPED_TRACE(plant);
        UseAt(booth->object(), 1.5f);
        EXPECT_EQ(TextAt("bg/name"), plant == "plant_gem_flower" ? "Gem flower" : "???");
        EXPECT_EQ(OpenWindow()->Find("bg/type")->Get<Image>()->sprite == Sprite::Named("icon_heart"), plant == "plant_moon_tree");
        EXPECT_EQ(Shown("bg/repeat/yes"), booth->plant->permanent);
        // The amount is read only if its text is shown. For plants other than the gem flower it
        // may be hidden or differ, but it must not equal the gem flower's count.
        EXPECT_EQ(Shown("bg/type/Text") && TextAt("bg/type/Text") == gems, plant == "plant_gem_flower");
        Press("escape");
    }
}

TEST_F(Exhibits, EveryKindOfAwardIsPaidOnceHereOrByMail) {
    const auto items = []() -> ItemData& { return ItemData::data(); };
    // Achievement ids, each with a way to count what its award pays. The unlocked pigeon and the
    // blueprint's status are turned into numbers too, so one comparison of before and after fits
    // all of them.
    const std::pair<int, std::function<int()>> owned[] = {
        {1, [] { return Gems(); }},
        {17, [&] { return items().tokenTickets["token_weapon_none_2"]; }},
        {18, [&] { return items().GetSeedCount("plant_defend_flower_seed"); }},
        {19, [&] { return int(items().GetBluePrintStatus("blueprint_weapon_107")); }},
        {22,
         [&] { return int(std::ranges::count_if(FindAllOfType<RGWeapon>(true), [](auto gun) { return gun->Name() == "weapon_264"; })); }},
        {24, [] { return int(DataUtil::GetPetUnlock(int(emPet::Pigeon))); }},
    };
    for (const bool by_mail : {false, true}) {
        ComeHome();
        ForgetFeats();
        // The second round pays the same awards by mail. Gems, tickets and seeds just grow
        // further, but a blueprint or a pet that is already owned could not show a second gain, so
        // both are taken away here.
        items().blueprints.clear();
        DataUtil::SetPetUnlock(int(emPet::Pigeon), false);
        GoDown();
        Application::Run(1);
        for (const auto& [id, count] : owned) {
            SCOPED_TRACE(std::to_string(id) + (by_mail ? " by mail" : " at its booth"));
            const Ref<Object> booth = Achievement(id)->object();
            // The light marks an award that waits: it is missing before the feat, there once it is
            // reached, and gone when the award has been paid by either way.
            EXPECT_FALSE(booth->Find("light_effect"));
            Reach(id);
            EXPECT_TRUE(booth->Find("light_effect"));
            const int before = count();
            // Opens the booth's window and sends the click whether the button is shown or not. On
            // the second call the button must be hidden and the click must still pay nothing, so
            // the refusal cannot rest on the button alone.
            const auto claim = [&] {
                UseAt(booth, 1.5f);
                EXPECT_EQ(Shown("introduce/award/btn_award"), count() == before);
                OpenWindow()->object()->Send("AwardBtnClick");
            };
            by_mail ? MailBoxManager::Instance().GetAward(MailOf(id)) : claim();
            CloseWindows();
            const int paid = count();
            EXPECT_GT(paid, before);
            EXPECT_TRUE(MailOf(id)->isAwarded);
            EXPECT_FALSE(booth->Find("light_effect"));
            // Claims again at the booth in both rounds, so an award taken from the mail must count
            // as claimed here too.
            claim();
            EXPECT_EQ(TextAt("introduce/award/Text"), "Claimed");
            CloseWindows();
            EXPECT_EQ(count(), paid);
        }
    }
}

TEST_F(Exhibits, AHiddenAchievementKeepsItsSecretAndItsAward) {
    ComeHome();
    GoDown();
    Application::Run(1);
    const int gems = Gems();
    // Achievement 36 has not been reached. Its window hides the name and the condition but shows
    // the gems it would pay.
    UseAt(Achievement(36)->object(), 1.5f);
    EXPECT_EQ(TextAt("bg/name"), "???");
    EXPECT_EQ(TextAt("bg/bg2/info_bg/lab_condition"), "???");
    EXPECT_TRUE(Shown("introduce/award/award_bg/content/material_gem"));
    EXPECT_FALSE(Shown("introduce/award/btn_award"));
    // Sent although the button is hidden: the handler itself must refuse an award that has not
    // been earned.
    OpenWindow()->object()->Send("AwardBtnClick");
    EXPECT_EQ(Gems(), gems);
}

TEST_F(Exhibits, AnotherPlayerBeginsWithoutTheFirstOnesFeats) {
    const auto kills = [](int count) { AchieveInfos::info().CheckUnlock(emAchievementType::KillCount, count); };
    const auto reached = [] {
        return std::ranges::count_if(StatisticData::data().achieve_record, [](const auto& record) { return record.second.unlock; });
    };
    kills(500);
    EXPECT_EQ(reached(), 1);
    // A new player's data replaces the old. Progress kept anywhere else would make the single kill
    // below the 501st and unlock the achievement again.
    StatisticData::SetData(std::make_shared<StatisticData>());
    kills(1);
    EXPECT_EQ(reached(), 0);
}

TEST_F(Exhibits, InsertsDressABoothThatIsLaidOutByHand) {
    ComeHome();
    GoDown();
    const Ref<Object> aisle = Object::Make("by hand", Below("lobby"));
    // Clones the museum's own booth under the aisle, so each call also adds one child, and the
    // index checks further down depend on that number.
    const auto booth = [&] { return Clone(FindOfType<CellerMuseum>()->booth, aisle); };
    const Sprite picture = Sprite::Named("icon_star");

    // This booth carries both kinds of exhibition. The insert must fill the ObjectExhibition,
    // turning its type from Enemy to Weapon, and leave the WeaponExhibition without a weapon.
    const Ref<Object> both = booth();
    both->Add<ObjectExhibition>()->object_type = ObjectExhibition::ExhibitionType::Enemy;
    both->Add<WeaponExhibition>();
    const Ref<MuseumWeaponInsert> weapon = aisle->Add<MuseumWeaponInsert>();
    weapon->insertWeapon = ResourcesUtil::Load("weapon_003");
    weapon->largeFrame = picture;
    weapon->useLargeFrame = true;
    weapon->InsertItemInfo(both);
    EXPECT_EQ(both->Get<SpriteRenderer>()->sprite, picture);
    EXPECT_EQ(both->Get<ObjectExhibition>()->item_id, "weapon_003");
    EXPECT_EQ(both->Get<ObjectExhibition>()->object_type, ObjectExhibition::ExhibitionType::Weapon);
    EXPECT_FALSE(both->Get<WeaponExhibition>()->weapon);

    const Ref<SkinExhibition> look = booth()->Add<SkinExhibition>();
    const Ref<MuseumSkinInsert> skin = aisle->Add<MuseumSkinInsert>();
    skin->author = "A moth";
    skin->InsertItemInfo(look->object());
    EXPECT_EQ(look->author, "A moth");
    EXPECT_EQ(look->Find("icon")->LocalScale().x, .5f);

    const Ref<PlantExhibition> seed = booth()->Add<PlantExhibition>();
    const Ref<MuseumPlantInsert> plant = aisle->Add<MuseumPlantInsert>();
    plant->plant = ResourcesUtil::Load("plant_eator");
    plant->InsertItemInfo(seed->object());
    EXPECT_EQ(Booth{seed->object()}.Icon()->sprite, seed->plant->icon);

    while (aisle->ChildCount() < 7) booth();
    const Ref<MuseumEnemyInsert> foe = aisle->Add<MuseumEnemyInsert>();
    // The aisle has seven booths, the last at index 6. Asked for 2, a foe's insert is raised to 4
    // while a look's keeps 2. Asked for 9, the foe's falls to 6, the last booth, and the look's to
    // 7, one past it.
    for (const auto& [asked, of_foe, of_others] : {std::tuple{2, 4, 2}, {9, 6, 7}}) {
        foe->insertIndex = skin->insertIndex = asked;
        foe->CheckSettings();
        skin->CheckSettings();
        EXPECT_EQ(std::pair(foe->insertIndex, skin->insertIndex), std::pair(of_foe, of_others));
    }

    const Ref<MuseumAchievementShow> show = Object::Make("show")->Add<MuseumAchievementShow>();
    // The booths have to hang below the show before it runs. Index 1 is listed as exclusive, so
    // the second icon must turn dark while the first keeps its colour.
    aisle->SetParent(show->object());
    show->exclusiveIndex = {1};
    show->ShowAchievement();
    EXPECT_EQ(Booth{aisle->Child(0)}.Icon()->colour.r, 1);
    EXPECT_EQ(Booth{aisle->Child(1)}.Icon()->colour.r, 0);
}

}  // namespace
