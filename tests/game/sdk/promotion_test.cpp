/*
 * Follows promotions from their configs to the window, the reward and the opened address. The
 * fixture lays the shipped samples into the test's own folder, applies their configs and points
 * the first title's video at a loopback server. Game time moves as a test steps it while downloads
 * need real time, so tests that wait for the net use RunWithTheNet.
 */
#include "game/sdk/promotion.h"

#include "../../engine/net/loopback_server.h"
#include "engine/app/addresses.h"
#include "engine/video/video.h"
#include "game/account/server_addresses.h"
#include "game/characters/controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/objects/item.h"
#include "game/run/game_scene_manager.h"
#include "game/sdk/promotion/promotion_pages.h"
#include "game/sdk/promotion/promotion_window.h"
#include "store.h"

namespace {

std::string SampleVideo() { return Files::Read(Files::Shipped("server/promotion/TapTap/lunabistro/sample.mp4")).value(); }

// The samples lie where a refresh would have put them, and their videos come from a server of the test's.
class Promotions : public AtTheStore {
protected:
    void SetUp() override {
        // A static initialiser runs once per process, so the listener is added a single time
        // although SetUp runs for each test; added again, it would record an address twice. It
        // outlives the fixture, which is why opened is static.
        static const bool listening = (OnAddressOpened().Add([](std::string address) { opened.push_back(address); }), true);
        ASSERT_TRUE(listening);
        opened.clear();
        Open("Title");
        IPManager::told = IPManager::local_network;
        std::filesystem::copy(Files::Shipped("server"), folder, std::filesystem::copy_options::recursive);
        IConfig::ClearConfigState();
        for (const char* name : {"PromotionConfig.json", "PromotionInfo2Config.json"})
            IConfig::AddConfig(folder + "/promotion/TapTap/" + name, "promotion/TapTap");
        IConfig::ApplyAllConfig();
        ASSERT_TRUE(PromotionInfo2::info());
        // This must follow ApplyAllConfig, which fills the infos from the files.
        PromotionInfo2::info()->gameInfos[0].videoUrl = server.Url("/whole.mp4");
    }
    void TearDown() override {
        AtTheStore::TearDown();
        IPManager::told.reset();
        ConfigManager::currectUseConfig.clear();
        PromotionInfo::SetPromotionInfos(std::nullopt);
        PromotionConst::path = "";
    }
    // Sixty frames make a game second, and the pause of 2 ms after each gives the server and the
    // downloads time to work: one second here takes at least 120 ms.
    static void RunWithTheNet(double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) Application::Step(), std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }

    inline static std::vector<std::string> opened;
    // Declared before the server because the handler reads it: members are built in this order and
    // destroyed in reverse, so the video is there for as long as the server is.
    const std::string video = SampleVideo();
    LoopbackServer server{[this](const LoopbackServer::Question& asked) {
        LoopbackServer::Answer answer{asked.path == "/error.mp4" ? 503 : 200, asked.path == "/error.mp4" ? "busy" : video};
        if (asked.path == "/half.mp4") answer.cut = video.size() / 2;
        return answer;
    }};
};

TEST(Video, TheSampleHasPicturesAndSoundAndADamagedOneIsNone) {
    const std::string bytes = SampleVideo();
    const std::unique_ptr<Video> video = Video::Read(bytes);
    ASSERT_TRUE(video);
    EXPECT_EQ(video->frames / video->rate, 3);
    EXPECT_NEAR(double(video->sound.size()) / 44100, 3, .1);
    std::vector<std::uint8_t> first;
    ASSERT_TRUE(video->NextFrame(&first));
    // Four bytes make a pixel, so this is the red of column 9 in row 5; at a width of 100 it would
    // be (500 + 9) * 4 = 2036.
    const std::size_t sky = (5 * video->width + 9) * 4;  // the palette's ink, 1a1033
    EXPECT_NEAR(first[sky], 0x1a, 8);
    EXPECT_NEAR(first[sky + 2], 0x33, 8);
    for (const std::string& broken : {bytes.substr(0, bytes.size() - 10), bytes.substr(0, 100), std::string("ftypisom"), std::string()})
        EXPECT_FALSE(Video::Read(broken));
}

TEST_F(Promotions, AVisitorOpensItsPageAndPaysOnce) {
    // Has to be set before the room loads, for it decides which promoters stand there: the cook is
    // found below, the postmoth isn't.
    PromotionInfo2::info()->specifiedPromoMan = "lunabistro";
    Scene::Load("HeroRoom");
    Application::Run(1);
    EXPECT_FALSE(FindObject("/promoters/postmoth"));
    const Ref<RGController> hero = FindObject("/characters/c00")->Get<RGController>();
    hero->GetChose();
    RGGameSceneManager::GetInstance()->controller = hero;
    const int gems = Gems();
    for (int visit = 0; visit < 2; ++visit) {
        FindObject("/promoters/cook")->Get<RGItem>()->ItemTrigger(hero);
        RunWithTheNet(1);
        const Ref<UITolvaPromotion2> window = FindOfType<UITolvaPromotion2>();
        ASSERT_TRUE(window);
        EXPECT_EQ(Time::Scale(), 0);
        EXPECT_TRUE(window->flipper->Front()->Find("video_mask/video_img")->Active());
        for (const char* next : {"mothpost", "lunabistro"}) {
            const Vec2 page = window->flipper->Front()->Get<Place>()->ScreenArea().Centre();
            // The finger goes up 80 units in steps with time between, so that it counts as a swipe
            // and not a tap. Two swipes lead through the other page back to the first.
            for (const float up : {0, 40, 80}) Input::PutFinger(1, page + Vec2{0, up}, true), Application::Run(.05);
            Input::PutFinger(1, page + Vec2{0, 80}, false);
            Application::Run(.3);
            Application::Run(.4);
            EXPECT_EQ(window->flipper->Front()->info.gameId, next);
        }
        Tap(window->flipper->Front()->object());
        Application::Run(1.2);
        EXPECT_EQ(Gems(), gems + 500);
        CloseWindows();
        Application::Run(.6);
        EXPECT_FALSE(window);
        EXPECT_EQ(Time::Scale(), 1);
    }
    EXPECT_EQ(opened, std::vector<std::string>(2, "https://example.org/lunabistro"));
}

TEST_F(Promotions, TheFirstWindowOpensTheStoreAfterAVideoAndWorksWithoutOne) {
    for (const bool whole : {true, false}) {
        PromotionInfo::infos()[0].SetRewarded(false);
        Files::Write(VideoDownloader::GetVideosPath("lunabistro"), whole ? video : video.substr(0, 5000));
        if (!whole) Files::Remove(PromotionInfo::infos()[0].fullImgPath());
        int rewards = 0;
        const Ref<UITolvaPromotion> window =
            Clone(Content::FindTemplate("window_promotion"), FindObject("/Canvas"))->Get<UITolvaPromotion>();
        window->Setup(
            {}, {}, [&] { ++rewards; }, {}, {}, 1);
        Application::Run(9);
        // The whole video has paid by now, and true compares as 1. The one cut to 5000 bytes has
        // paid nothing; the tap on the download button then brings its reward, and adds none for
        // the whole one.
        EXPECT_EQ(rewards, whole);
        Tap(window->Find("panel/full_root/full_content/panel/btn_download"));
        Application::Run(1);
        EXPECT_EQ(rewards, 1);
        Tap(window->Find("panel/close"));
        EXPECT_FALSE(window->Find("panel/full_root")->Active());
        Tap(window->Find("panel/close"));
        Application::Run(.3);
        EXPECT_FALSE(window);
    }
}

TEST_F(Promotions, WhatTheServerSaysLeadsToNoOtherFileOrProgram) {
    for (const char* name : {"whole", "half", "error"})
        VideoDownloader::DownVideos(name, server.Url("/" + std::string(name) + ".mp4"), AssetBundleLoader::Inst());
    VideoDownloader::DownVideos("../out", server.Url("/whole.mp4"), AssetBundleLoader::Inst());
    VideoDownloader::DownVideos("local", "file://" + Files::Shipped("server/promotion/TapTap/lunabistro/sample.mp4"),
                                AssetBundleLoader::Inst());
    // Waits for as long as the download takes, up to 500 rounds of 30 frames, which is at least 30
    // seconds of real time. The further second lets the other downloads end before the folder is
    // listed.
    for (int wait = 0; wait < 500 && !Files::Exists(VideoDownloader::GetVideosPath("whole")); ++wait) RunWithTheNet(.5);
    RunWithTheNet(1);
    EXPECT_EQ(Files::List(folder + "/tolva_promotion"), std::vector<std::string>{"whole.mp4"});
    EXPECT_FALSE(Files::Exists(folder + "/out.mp4"));

    std::vector<PromotionInfo> titles(2);
    // The id that climbs out of its folder is left out, so one of the two titles remains.
    titles[0].gameId = "../x", titles[1].gameId = "plain";
    PromotionInfo::SetPromotionInfos(titles);
    EXPECT_EQ(PromotionInfo::infos().size(), 1u);
    for (const char* address : {"file:///etc/passwd", "--help", "http://a b", "javascript:1"}) EXPECT_FALSE(OpenAddress(address));
}

}  // namespace
