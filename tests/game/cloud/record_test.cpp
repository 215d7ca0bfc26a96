/*
 * Checks rules of the cloud save on one device, without starting a server: what a report counts,
 * what a download may overwrite, what the panels draw, and who may log in or owns the progress.
 * Records come from CreateNew or, with the device's own data, from CreateFromPlayerPref, and are
 * changed by hand. CoverPlayerPref goes the other way and writes a record over the device's data.
 * Tests of a download therefore prepare the device first, apply the record next and read the
 * device last.
 */
#include <climits>

#include "device.h"
#include "game/account/account_settings.h"
#include "game/account/credentials.h"
#include "game/account/login_api.h"
#include "game/account/net_time.h"
#include "game/account/real_name.h"
#include "game/cloud/plausibility_report.h"
#include "game/cloud/save_summary.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/screens/account/compare_panel.h"
#include "game/sdk/restore_role.h"
#include "played.h"

namespace {

using Saves = OnDevices;

// Of five sorted values one goes at each end, of ten two, of four none. The first case leaves 2,
// 3, 4 about a mean of 3: 2 divided by n - 1 gives 1. The second is 1200 / 3 = 400. For {1, 2} a
// mean of 1.5 would give 0.5; a whole one gives 1.
TEST(Plausibility, VariancesAreTrimmedAndHaveAWholeMean) {
    const std::pair<std::vector<int>, double> cases[] = {
        {{100, 1, 2, 3, 4}, 1}, {{10, 10, 10, 50}, 400}, {{1, 2}, 1}, {{0, 0, 5, 5, 5, 5, 5, 5, 99, 99}, 0}};
    for (const auto& [values, variance] : cases) EXPECT_EQ(CloudSaveSundry::GetVarianceRemoveMaxMin(values), variance);
    // One value leaves zero divided by n - 1 = 0. NaN equals nothing, itself included, so it
    // cannot stand among the cases above.
    EXPECT_TRUE(std::isnan(CloudSaveSundry::GetVarianceRemoveMaxMin({7})));
}

TEST_F(Saves, TheReportGoesAsFarAsTheRecordCanBeCounted) {
    Launch("phone", [] {
        const auto record = CloudSaveGameData::CreateNew();
        record->itemData->materials = {{"material_wood", 1}, {"material_gem", 2}};
        record->statisticData->event2Count = {{"pass", 2}, {"pass_bossrush_badass", 1}};
        record->statisticData->object2ObtainTime = {{"weapon_001", 7}, {"weapon_012", 8}, {"weapon_init_mage", 1}};
        const std::string json = CloudSaveSundry::CreateCloudSaveSundry(*record).ToJson();
        // Searched as text, because a bare NaN is not valid JSON. The 3 passes are 2 plus 1 of two
        // kinds of run, an unknown material is listed and still counted, and a weapon obtained 8
        // times is over the limit while 7 is not.
        for (const char* part :
             {R"("PassAllCount":3,)", R"("UnKnownMaterial":["material_gem"],"ItemTotal":3,)",
              R"("ItemVariance":1.0,"Seeds":{},"SeedItemVariance":NaN,)", R"("WeaponCount":3,"WeaponGetCountMoreThan8Count":1})"})
            EXPECT_NE(json.find(part), json.npos) << part << " in " << json;

        // Adding this to the 3 items already there overflows an int. Counting ends at that point:
        // what came before stays in the report, and the heroes that come after remain 0.
        record->itemData->materials["material_iron"] = INT_MAX;
        const CloudSaveSundry overflowed = CloudSaveSundry::CreateCloudSaveSundry(*record);
        EXPECT_EQ(overflowed.UnKnownMaterial.size(), 1u);
        EXPECT_EQ(overflowed.HeroTotal, 0);
        record->itemData = nullptr;
        EXPECT_EQ(CloudSaveSundry::CreateCloudSaveSundry(*record).PassAllCount, 3);
    });
}

TEST_F(Saves, TheDifferenceOfTwoSummariesTellsWhatWouldBeLost) {
    Launch("phone", [] {
        const auto poor = CloudSaveGameData::CreateNew(), rich = CloudSaveGameData::CreateNew();
        poor->gameData->skinLock[emHero::Knight][0] = 2;
        rich->gameData->heroUnlock[emHero(RestoreRole::key2Hero().begin()->second)] = true;
        rich->gameData->petUnlock[emPet::Dog] = true;
        rich->itemData->materials = {{"material_iron", 30}};
        rich->itemData->seeds = {{"plant_shallot_seed", 9}};
        rich->itemData->blueprints = {{"a", emBluePrintStatus::None}, {"b", emBluePrintStatus::Researched}};
        const auto little = CloudSaveExtraData::CreateExtraData(*poor), loss = CloudSaveExtraData::CreateExtraData(*rich) - little;
        // The 9 seeds are not added one by one, or the items would come to at least 39.
        EXPECT_EQ(JsonUtil::ToJson(loss),
                  R"({"GameSession":0,"Gem":0,"ItemTotal":32,"HeroTotal":1,"SkinTotal":1,"SkillTotal":0,"PetTotal":1})");
        UiUtil::SwitchLanguage("Chinese");
        EXPECT_EQ(loss.ToString(), "角色1个,宠物1个");
        EXPECT_EQ(loss.GetExceptRMBPayDescribe(), loss.ToString()) << "nobody sells the hero here";
        // With its key among the purchases the hero counts as paid for, and only the pet is left
        // in this description.
        ItemData::data().AddRestoreInfos(RestoreRole::key2Hero().begin()->first);
        EXPECT_EQ(loss.GetExceptRMBPayDescribe(), "宠物1个");
        // A new save has one hero and one pet, so each count is 2 - 1 = 1 and the text comes out
        // the same.
        EXPECT_EQ(((loss + loss) - little).ToString(), loss.ToString());
        EXPECT_FALSE((little - little).GetHasPositiveValue());
    });
}

TEST_F(Saves, ARecordWithoutMapsLeavesThoseOfTheDevice) {
    Launch("phone", [] {
        PlayAWhile();
        const auto record = CloudSaveGameData::CreateNew();
        record->maps = nullptr;
        const std::string json = record->ToJson();
        EXPECT_TRUE(json.starts_with(R"({"serialzedVersion":1,"cloudSaveId":"","gameData":{)"));
        EXPECT_TRUE(json.ends_with(R"("maps":null,"sandboxConfig":null})"));
        // substr(1) drops the opening brace, so the strange field lands in front of the real ones.
        // Reading has to pass over it, and the null maps must not empty the device's.
        CloudSaveGameData::Read(R"({"of_a_later_version":1,)" + json.substr(1))->CoverPlayerPref();
        EXPECT_EQ(ItemData::data().GetMaterialCount("material_iron"), 0);
        EXPECT_EQ(SandboxMaps::data().maps.size(), 3u);
    });
}

// They are the device's, or, where a store says who plays, his own.
TEST_F(Saves, ADownloadBringsNoNewHours) {
    Launch("phone", [] {
        PlayAWhile();
        // First the device has 4800 and the record 360, then the device 0 and the record 4800.
        // Both belong to today, and the larger count must remain each time.
        for (const bool store_knows_him : {false, true}) {
            RealNameUtil::config()->checkRealnamAfterlogin = store_knows_him;
            const auto record = CloudSaveGameData::CreateNew();
            RealNameUtil::SetLastResetAdditionDay(NetTime::Today());
            RealNameUtil::SetThisDayTime(store_knows_him ? 0 : 4800);
            record->settingData->SetResetAddtionTimeDay(RealNameUtil::AccountId(), NetTime::Today());
            record->settingData->SetThisDayTime(RealNameUtil::AccountId(), store_knows_him ? 4800 : 360);
            record->CoverPlayerPref();
            EXPECT_EQ(RealNameUtil::ThisDayTime(), 4800) << store_knows_him;
        }
    });
}

TEST_F(Saves, ADownloadForgetsNoPurchaseOfThisMonth) {
    Launch("phone", [] {
        PlayAWhile();
        const std::string me = RealNameUtil::AccountId();
        // Two months in a row have at most 62 days, so 70 days ago is in an earlier month whatever
        // the date.
        const int today = NetTime::Today(), months_ago = today - 70;
        // Of the sums spent this month the larger one stays, whichever side it comes from. A sum
        // from an earlier month does not count, even if it is larger: 400 then and 6 today leave
        // 6.
        const struct {
            int day, spent, saved_day, saved, left;
        } cases[] = {
            {today, 400, today, 0, 400}, {today, 0, today, 400, 400}, {months_ago, 400, today, 6, 6}, {today, 6, months_ago, 400, 6}};
        for (const auto& each : cases) {
            SettingData::data().SetResetPurchaseDay(me, each.day), SettingData::data().SetPurchaseTotal(me, each.spent);
            const auto record = CloudSaveGameData::CreateNew();
            record->settingData->SetResetPurchaseDay(me, each.saved_day), record->settingData->SetPurchaseTotal(me, each.saved);
            record->CoverPlayerPref();
            EXPECT_EQ(RealNameUtil::PurchaseThisMonth(), each.left) << each.spent << " " << each.saved;
        }
    });
}

TEST_F(Saves, APanelShowsOneSetOfIconsHoweverOftenItIsRefreshed) {
    Launch("phone", [] {
        PlayAWhile();
        // Lowered from the 4 of PlayAWhile(): the safe keeps its two stars but is drawn black.
        PlayerSaveData::room_level = 3;
        ItemData::data().materials["material_of_a_later_version"] = 1;
        const Ref<CloudComparePanel> panel = Page()->localPanel;
        for (int times = 0; times < 2; ++times) panel->Refresh(CloudSaveGameData::CreateFromPlayerPref().get());
        // Counts only the active children, so icons left over from the first refresh would raise
        // the number, while hidden ones do not.
        const auto shown = [&](const std::string& path) {
            const Ref<Object> group = panel->Find("viewport/content/" + path);
            int count = 0;
            for (int i = 0; i < group->ChildCount(); ++i) count += group->Child(i)->ActiveSelf();
            return count;
        };
        EXPECT_EQ(shown("game_data_panel"), 2 + 15 + 5 + 6 + 2) << "gems and fish, heroes, furniture, figures, pets";
        EXPECT_EQ(shown("material_panel"), 1 + 1 + 1 + 3) << "iron, a seed, a blueprint, the first pots";
        EXPECT_EQ(shown("game_data_panel/safe/stars"), 2);
        EXPECT_EQ(panel->Find("viewport/content/game_data_panel/safe/img")->Get<Image>()->colour.r, 0) << "the room is too small for it";
        EXPECT_EQ(panel->Find("viewport/content/game_data_panel/wins/text")->Get<Text>()->text, "3");
        panel->Refresh(nullptr);
        EXPECT_EQ(shown("material_panel"), 0);
        EXPECT_TRUE(panel->Find("text")->ActiveSelf());
    });
}

TEST_F(Saves, TheForgeAndTheShortDescriptionShowTheirRecord) {
    Launch("phone", [] {
        PlayAWhile();
        // The first slot holds a weapon's name with an addition after a space, the second is
        // empty, and later slots such as weapon_3 lie beyond the end of the list.
        ItemData::data().forgeWeapons = {"weapon_016 wi_ember", std::nullopt};
        const auto record = CloudSaveGameData::CreateFromPlayerPref();
        Page()->localPanel->Refresh(record.get());
        Page()->localPanel->RefreshForge(record.get());
        const Ref<Object> slots = Part("local_panel/viewport/content/material_panel/forge/img");
        EXPECT_TRUE(slots->Find("weapon_0")->Get<Image>()->sprite);
        for (const char* empty : {"weapon_1", "weapon_3"}) EXPECT_FALSE(slots->Find(empty)->Get<Image>()->ActiveAndEnabled()) << empty;

        const Ref<Object> panel = Clone(ResourcesUtil::Load("save_description"), Page()->object());
        EXPECT_FALSE(panel->Find("picPanel")->ActiveSelf());
        panel->Get<CloudSaveDescPanel>()->SetInfo(record->gameData.get());
        EXPECT_EQ(panel->Find("picPanel/money/text")->Get<Text>()->text, std::to_string(record->gameData->gems));
        EXPECT_TRUE(panel->Find("picPanel/mage/stars/star_3")->Active());
        EXPECT_FALSE(panel->Find("picPanel/mage/stars/star_4")->Active());
        EXPECT_EQ(panel->Find("picPanel/ranger/img")->Get<Image>()->colour.r, 0);
    });
}

TEST_F(Saves, TheDevelopersButtonSwitchesTheLoginServer) {
    Launch("phone", [] {
        const Ref<Object> button = Clone(ResourcesUtil::Load("CloudSaveChanger"), Title()->object());
        Touch(button);
        EXPECT_EQ(LoginApi::GetNetState(), LoginApi::NetState::LocalNet);
        EXPECT_EQ(button->Find("Text")->Get<Text>()->text, Say("account/net_local"));
    });
}

TEST_F(Saves, ALetterIsReadAtItsProvidersPageIfThatIsKnown) {
    Launch("phone", [] {
        EmailUrl::emailUrl().emailUrlData["lantern"] = "http://127.0.0.1/inbox";
        // The provider's name is looked for after the @ only: the second address has it in front
        // and gets nothing.
        EXPECT_EQ(UIWindowCloudSave::GetEmailMainUrl("ada@mail.lantern.org"), "http://127.0.0.1/inbox");
        EXPECT_EQ(UIWindowCloudSave::GetEmailMainUrl("lantern@example.org"), "");
    });
}

TEST_F(Saves, ASaveIdIsRepairedOnlyWhenOneEndsWithTheOther) {
    Launch("phone", [] {
        CloudSaveUtil::SetUid("7");
        const std::string expected = CloudSaveUtil::GetSaveId();
        // The id with something in front is repaired. The one with something behind is not,
        // although it begins with the right text. An empty id needs care, as any text ends with
        // the empty one.
        for (const auto& [id, repaired] : {std::pair{"Store_" + expected, true}, {expected + "7", false}, {"", false}}) {
            CloudSaveGameData record;
            record.cloudSaveId = id;
            CloudSaveAgent::FixChannelPrefix(record);
            EXPECT_EQ(record.cloudSaveId, repaired ? expected : id);
        }
    });
}

TEST_F(Saves, AnOwnerIsKnownByHisAddressAfterTheServerHasCountedAnew) {
    Launch("phone", [] {
        // Letter case does not matter. Where no address is remembered, a single account used on
        // this device settles the matter; with two it stays open, and the progress is not his.
        const struct {
            const char *remembered, *used_here;
            bool mine;
        } cases[] = {{"ada@example.org", "ada@example.org,bob@example.org", true},
                     {"bob@example.org", "ada@example.org", false},
                     {"", "Ada@Example.org", true},  // an earlier version remembered none
                     {"", "ada@example.org,bob@example.org", false}};
        CloudSaveUtil::email = "Ada@example.org";
        for (const auto& [remembered, used_here, mine] : cases) {
            CloudSaveUtil::SetUid("7");
            ProgressOwner::Set(CloudSaveUtil::GetSaveId());
            Preferences::SetText("cloudSaveAddress", remembered);
            Preferences::SetText("used_Accounts", used_here);
            CloudSaveUtil::SetUid("1800000000");
            ProgressOwner::Recognise();
            EXPECT_EQ(ProgressOwner::IsMe(), mine) << remembered << " " << used_here;
        }
    });
}

TEST_F(Saves, TheFourthRapidAttemptWaits) {
    Launch("phone", [] {
        // The order counts, since MayAttempt remembers earlier calls. After 100, 101 and 102 the
        // next two are refused, but 108 passes: refused attempts do not prolong the wait. The
        // tries six seconds apart never add up to a refusal, and a clock set back to 50 does not
        // lock the player out. Seconds become ticks of 100 nanoseconds.
        const std::pair<int, bool> attempts[] = {{100, true}, {101, true}, {102, true}, {103, false}, {106, false},
                                                 {108, true}, {114, true}, {120, true}, {126, true},  {127, true},
                                                 {128, true}, {50, true},  {51, true}};
        for (const auto& [second, allowed] : attempts) EXPECT_EQ(MayAttempt(second * 10'000'000LL), allowed) << second;
    });
}

// The flag tells a new password from one that exists already. For a new one 31 characters pass and
// 32 do not, while an existing one of 172 is let through. A null pointer means no fault, and
// EXPECT_STREQ accepts null as equal to null only.
TEST(Credentials, OnlyANewPasswordHasAnUpperBound) {
    EXPECT_STREQ(PasswordFault("12345", false), "accout/pass_short");
    EXPECT_STREQ(PasswordFault("123 567", false), "accout/password_invalid");
    EXPECT_STREQ(PasswordFault(std::string(32, 'x'), true), "account/pass_long");
    EXPECT_STREQ(PasswordFault(std::string(31, 'x'), true), nullptr);
    EXPECT_STREQ(PasswordFault(std::string(172, 'x'), false), nullptr);
}

}  // namespace
