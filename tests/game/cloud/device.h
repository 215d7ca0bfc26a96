// Launches of the game, each a process of its own at the title, so that nothing but a device's folder outlives one.
#pragma once

#include "../real_server.h"
#include "../screens/screen.h"
#include "game/cloud/cloud_save_agent.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/save_record.h"
#include "game/foundation/language/script_localization.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/sdk_config.h"
#include "game/windows/dialog.h"
#include "scratch.h"

class OnDevices : public AtTheScreen {
protected:
    static constexpr const char *ada = "ada@example.org", *secret = "first-Pa55word";

    void SetUp() override { root = NewFolder("cloud-devices"); }
    void TearDown() override { std::filesystem::remove_all(root); }

    void Launch(const std::string& device, const std::function<void()>& play, const std::string& build = "common") {
        if (HasFailure()) return;
        std::fflush(nullptr);
        const pid_t child = fork();
        if (child == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            try {
                Begin(device, build);
                play();
                Preferences::Save();
                EXPECT_EQ(ErrorsLogged(), 0);
            } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
            std::fflush(nullptr);
            _exit(HasFailure());
        }
        int status = -1;
        waitpid(child, &status, 0);
        EXPECT_EQ(status, 0) << "on the device " << device;
    }

    static Ref<UITitle> Title() { return FindOfType<UITitle>(); }
    static Ref<UIWindowCloudSave> Page() { return FindOfType<UIWindowCloudSave>(); }
    static Ref<Object> Part(const std::string& path) {
        const Ref<Object> part = Page()->Find(path);
        return part ? part : throw std::runtime_error("the page has no " + path);
    }
    static std::string Say(const std::string& term) { return ScriptLocalization::Get(term); }
    static std::string Message() {
        const Ref<Object> line = FindObject("/Canvas/temp_message/temp_message");
        return line ? line->Get<Text>()->text : "";
    }
    static bool Covered() { return Title()->Find("ui_loading") || Page()->Find("ui_loading") || Page()->Find("window_account/ui_loading"); }
    static void Settle() {
        ASSERT_TRUE(Eventually([] { return !Covered(); }));
    }
    static Ref<UIWindowDialog> TopDialog() {
        const std::vector<Ref<UIWindowDialog>> dialogs = Title()->object()->GetAllInChildren<UIWindowDialog>();
        return dialogs.empty() ? Ref<UIWindowDialog>() : dialogs.back();
    }
    static std::string Question() {
        const Ref<UIWindowDialog> dialog = TopDialog();
        return dialog ? dialog->content->text : "";
    }

    // A tap that takes hardly any of the game's time, and waits for whatever it asks of the server.
    static void Touch(const Ref<Object>& control) {
        for (int frame = 0; frame < 2; ++frame) Application::Step();
        ASSERT_TRUE(Seen(control)) << control->Path();
        const Vec2 at = control->Get<Place>()->ScreenArea().Centre();
        const Ref<Object> hit = Interface::At(at);
        ASSERT_TRUE(hit && hit->IsChildOf(control)) << control->Path() << " lies under " << (hit ? hit->Path() : "nothing");
        for (const bool down : {true, false}) Input::PutFinger(1, at, down), Application::Step();
        Settle();
        Application::Step();
    }
    static void Touch(const std::string& path) { Touch(Part(path)); }
    static void Answer(bool yes) {
        const Ref<UIWindowDialog> dialog = TopDialog();
        ASSERT_TRUE(dialog) << Message();
        Touch(dialog->Find(yes ? "btn_confirm" : "btn_cancel"));
    }
    static void Type(const std::string& row, const std::string& text) {
        Part(row + "/input")->Get<InputField>()->Set("");
        Touch(row + "/input");
        Input::Type(text);
        Application::Step();
    }

    static void OpenPage() {
        Touch(Title()->Find("window_setting/buttons/button_cloud_save"));
        Application::Run(.3);
        if (!Seen(Part("window_account/loginContent/window_user_notice"))) return;
        Application::Run(5.5);
        Touch("window_account/loginContent/window_user_notice/btn_agree");
    }
    // Whoever types takes longer than the lock against rapid attempts asks.
    static void TakeTime() { Preferences::SetText("LastLoginOrRegisteErrorTime", ""); }
    static void LogIn(const std::string& address = ada, const std::string& password = secret) {
        TakeTime();
        Type("window_account/loginContent/account", address);
        Type("window_account/loginContent/password", password);
        Touch("window_account/loginContent/btn_login");
    }
    static void Register(const std::string& address = ada) {
        TakeTime();
        Touch("window_account/registeButton");
        Type("window_account/registeContent/account", address);
        for (const char* row : {"password", "confirm_password"}) Type(std::string("window_account/registeContent/") + row, secret);
        Touch("window_account/registeContent/btn_register");
        Application::Run(3.5);
        Touch("window_account/registeContent/registe_confirm_email_yours/btn_agree");
    }

    std::string root;

private:
    void Begin(const std::string& device, const std::string& build) {
        Options options;
        options.headless = true;
        options.seed = 7;
        options.scene = "Title";
        options.files = root + "/" + device;
        Files::SetShippedFolder(Application::PackedFolder());
        SdkConfigManager_RunTime::UseBuild(build);
        PrepareGame(options);
        Application::Start(options);
        Application::Run(.6);
        UiUtil::SwitchLanguage("English");
        if (const Ref<UIWindowNetBroadcast> news = FindOfType<UIWindowNetBroadcast>()) news->CloseWindow();
    }
};
