// What no screen of the game uses yet.
#include <nlohmann/json.hpp>

#include "../screens/screen.h"
#include "game/account/net_time.h"
#include "game/cloud/config_documents.h"
#include "game/data/tables/weapon_info.h"
#include "game/debug/dev_lab.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/content/res.h"
#include "game/foundation/io/dict_serialize_util.h"
#include "game/foundation/language/fonts.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/cameras.h"
#include "game/sdk/agents/pellmar_sdk.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases.h"
#include "game/sdk/sdk_config.h"
#include "game/weapons/weapon.h"

namespace {

class SeldomUsed : public AtTheScreen {};

TEST_F(SeldomUsed, RecordsOfAKindHaveTheirFileAndNewKeys) {
    Start();
    using Rows = OrderedMap<int, OrderedMap<std::string, WeaponDropRow>>;
    const std::string path = DictSerializeUtil::GetFilePath<Rows>();
    EXPECT_TRUE(path.ends_with("/DictDatas/WeaponDropRows.json"));
    // Saving before the first GetData must leave no file behind.
    DictSerializeUtil::Save<Rows>();
    EXPECT_FALSE(Files::Exists(path));

    auto& rows = (*DictSerializeUtil::GetData<Rows>())[1];
    // For a text key the helper proposes NewKey_1, as the inner map has no entry yet. The result
    // is dereferenced to get the key itself.
    rows[*DictSerializeUtil::CreateKeyInstacne(rows)].weight = 7;
    DictSerializeUtil::Save<Rows>();
    // Dropping the records held in memory makes the next GetData read the file, so the weight of 7
    // has been through JSON and back.
    DictSerializeUtil::SetData<Rows>(nullptr);
    EXPECT_EQ(DictSerializeUtil::GetData<Rows>()->at(1).at("NewKey_1").weight, 7);
    // The one int key in use is 1, and the key proposed is 10002. An enum key gets a value that is
    // still free: with Normal and BossRush taken it is Defence.
    EXPECT_EQ(DictSerializeUtil::CreateKeyInstacne(*DictSerializeUtil::GetData<Rows>()), 10002);
    const OrderedMap<emGameMode, int> modes{{emGameMode::Normal, 0}, {emGameMode::BossRush, 0}};
    EXPECT_EQ(DictSerializeUtil::CreateKeyInstacne(modes), emGameMode::Defence);
}

TEST_F(SeldomUsed, DocumentsAndTablesAreWrittenAsTheyAreRead) {
    Start();
    const auto document = std::make_shared<ErrorCodeConfig>();
    document->csvText = "a,b";
    document->SaveConfig(Files::Folder() + "/errors.json");
    // The file is parsed as plain data and not loaded as a config, because the class name stored
    // beside the fields is part of what is checked.
    const Data written = Data::parse(*Files::Read(Files::Folder() + "/errors.json"));
    EXPECT_EQ(written["configClassName"], "NewDynamicConfig.ErrorCodeConfig");
    EXPECT_EQ(written["csvText"], "a,b");

    WeaponInfo::Save();
    WeaponDropInfo::Save();
    // Both tables are read back by path from the test's own folder, so the copies just written are
    // compared and not the ones in memory.
    EXPECT_EQ(JsonUtil::LoadJson<WeaponInfo>(Files::Folder() + "/Resources/WeaponInfo.json")->Find("weapon_012")->level,
              WeaponInfo::info().Find("weapon_012")->level);
    EXPECT_EQ(JsonUtil::LoadJson<WeaponDropInfo>(Files::Folder() + "/Resources/WeaponDropInfo.json")->level2Weapon.size(), 6u);
    EXPECT_EQ(Res::Make<RGWeapon>("weapon_012", {2, 3})->Position(), Vec2(2, 3));
    // The prefab exists, as the line above shows, but it has no camera: asking for a component it
    // lacks gives an empty reference and does not throw.
    EXPECT_FALSE(Res::Make<Camera>("weapon_012"));
}

TEST_F(SeldomUsed, ARecordComesBackFromAnXmlFile) {
    Start();
    const std::string path = Files::Folder() + "/record.xml";
    SdkConfig config;
    // These values are ones a trip through XML easily spoils: markup signs, letters outside ASCII,
    // leading zeros, a lone blank, a text that looks like a bool, and an empty name or value.
    config.channelName = "<a> & 骑士";
    config.channelId = "007";
    config.icon = " ";
    config.appParams = {{"plain", "true"}, {"no name", ""}, {"", "1"}};
    config.targetSdkVersion = -3;
    config.gradleBuild = true;
    PaySDK::WriteToXmlFile(path, config, true);
    // With true a file that exists is kept, so this empty config must not replace the first one.
    // The write with false further down does replace it.
    PaySDK::WriteToXmlFile(path, SdkConfig(), true);
    EXPECT_EQ(JsonUtil::ToJson(PaySDK::ReadFromXmlFile<SdkConfig>(path)), JsonUtil::ToJson(config));
    // The file holds an SdkConfig, and reading it as another type throws instead of giving a
    // half-filled record.
    EXPECT_ANY_THROW(PaySDK::ReadFromXmlFile<ProjectConfig>(path));

    ProjectConfig project;
    project.unrepeatProductIds = {"1", "2"};
    PaySDK::WriteToXmlFile(path, project, false);
    EXPECT_EQ(PaySDK::ReadFromXmlFile<ProjectConfig>(path).unrepeatProductIds, project.unrepeatProductIds);

    // The text breaks off inside an element. A broken file and an absent one both throw, but the
    // absent one has its own type, so a caller can tell them apart.
    FileUtil::WriteFile(path, "<ProjectConfig type=\"object\"><gameId>");
    EXPECT_ANY_THROW(PaySDK::ReadFromXmlFile<ProjectConfig>(path));
    EXPECT_THROW(PaySDK::ReadFromXmlFile<ProjectConfig>(path + ".gone"), FileNotFound);
}

TEST(Channels, EachHasOneBuildAndAnUnknownOneHasNone) {
    AllSdkConfigs all;
    const auto add = [&](const std::string& name) {
        SdkConfig config;
        config.channelName = name;
        all.Add(config);
    };
    // Blanks around a name are dropped before the channel is looked up.
    add(" Bazaar ");
    EXPECT_TRUE(all.dicChannel2Config.contains(emChannel::Bazaar));
    // Bazaar has its build by now, so its number given as a name must be refused, and so must a
    // misspelling that is no channel.
    EXPECT_ANY_THROW(add(std::to_string(int(emChannel::Bazaar))));
    EXPECT_ANY_THROW(add("Bazar"));
}

TEST(Channels, ThePublishersAnswerHoldsItsOrder) {
    // The template argument decides what Extra is parsed into. The error code arrives as text, so
    // it goes through stoi before the cast to the enum.
    const auto answer = JsonUtil::ParseJson<CommonData<QueryOrderExtraData>>(R"({"ErrorCode": "49", "Extra": {"OrderId": "a1"}})");
    EXPECT_EQ(PellmarSDK::PL_ErrorCode(std::stoi(answer->ErrorCode)), PellmarSDK::PL_ErrorCode::QueryOrderSuccess);
    EXPECT_EQ(answer->Extra.OrderId, "a1");
}

TEST(Channels, AProductsKeyTellsItsKind) {
    const std::pair<const char*, int> kinds[] = {{"c0_skin3", 1},    {"plantpot_1", 2}, {"5000", 3},
                                                 {"reborn_card", 4}, {"fishchip_5", 5}, {"druid", 0}};
    // The key is printed with a failure, since the six pairs share one check.
    for (const auto& [key, kind] : kinds) EXPECT_EQ(DevLab::ChannelUtils::GetProductType(key), kind) << key;
}

TEST_F(SeldomUsed, AClocksAnswerCountsOnlyWithAllItsDigits) {
    std::vector<bool> told;
    const int listener = NetTime::GetNetTimeCallback().Add([&](bool taken) { told.push_back(taken); });
    // The first answer has thirteen digits and is taken. The others fail for a digit too few, a
    // letter among the digits and an empty body.
    for (const char* body : {"t=1609459199000", "t=160945919900", "t=16094591x9000", ""}) NetTime::RespCallBack({200, "", body, {}});
    // The listener writes into a local vector, so it has to be gone before the test returns.
    NetTime::GetNetTimeCallback().Remove(listener);
    EXPECT_EQ(told, (std::vector{true, false, false, false}));
    // The answer counts milliseconds: 1609459199000 / 1000 is 1609459199. The three refused
    // answers have left that time alone.
    EXPECT_EQ(NetTime::Time(), DateTime::FromUnix(1609459199));
}

TEST_F(SeldomUsed, ACameraDrawsCoarselyOrIntoAFile) {
    Start();
    const Ref<Camera> camera = Object::Make("camera")->Add<Camera>();
    camera->background = {1, 0, 0};
    camera->dusk = false;
    const std::string file = Files::Folder() + "/seen.png";
    const Texture::Pixels seen = CameraCapturer::CaptureCameraAndSave(file, {0, 0, 8, 4}, {camera})->Read();
    // Eight by four pixels at four bytes apiece make 128 bytes.
    ASSERT_EQ(seen.size(), 8u * 4 * 4);
    // The background is pure red, so the first pixel starts with 255 and 0. The camera has no
    // target afterwards: a capture must not leave it drawing into the texture.
    EXPECT_TRUE(seen[0] == 255 && seen[1] == 0 && Files::Exists(file) && !camera->target);

    const Ref<CameraRenderImage> coarse = camera->object()->Add<CameraRenderImage>();
    coarse->lowPixelModeCamera = Object::Make("enlarger");
    coarse->lowPixelModeCamera->SetActive(false);
    coarse->lowPixelModeCamera->Add<PixelCamera>();
    Application::Run(.1);
    EXPECT_EQ(camera->target->width, 640);
    // The picture on the screen and the camera share one texture, so what is drawn coarsely is
    // what is shown enlarged.
    EXPECT_EQ(FindOfType<RawImage>()->texture, camera->target);
    coarse->SetLowPixelMode(false);
    // No frame runs in between, so switching off has to free the camera and remove the picture at
    // once.
    EXPECT_FALSE(camera->target || FindOfType<RawImage>());
}

TEST_F(SeldomUsed, PersianIsSpokenOnItsChannelAndBorrowsFromEnglish) {
    Start();
    EXPECT_FALSE(UiUtil::SwitchLanguage("Farsi (Iran)"));
    // Persian is accepted once the channel is Bazaar. The channel outlives the test, so the old
    // one is kept here and put back below.
    const emChannel before = std::exchange(ChannelManager::Instance().Channel, emChannel::Bazaar);
    EXPECT_TRUE(UiUtil::SwitchLanguage("Farsi (Iran)"));
    EXPECT_EQ(ScriptLocalization::Get("title/quit"), "خروج");
    // A term with no Persian text falls back to the English one instead of coming out empty.
    EXPECT_EQ(ScriptLocalization::Get("level/2A"), "The castle");
    // The language is shared as well and must not stay Persian for the tests that follow.
    UiUtil::SwitchLanguage("English");
    ChannelManager::Instance().Channel = before;

    const Ref<RTLSpecifiedText> text = Object::Make("text")->Add<RTLSpecifiedText>();
    text->SetText("لب");
    EXPECT_EQ(text->GetText(), "لب");
    // With the spacing it was made with, the text comes back as it was set. At .99 it comes back
    // in presentation forms and in the order they are drawn from left to right.
    text->spacing = .99f;
    EXPECT_EQ(text->GetText(), "\uFE90\uFEDF");  // the last letter's end form, then the first one's beginning
}

}  // namespace
