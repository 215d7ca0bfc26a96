// Launches of the game, each a process of its own at the title, so that nothing but a device's folder outlives one.
#pragma once

#include <sys/socket.h>

#include "../real_server.h"
#include "../screens/screen.h"
#include "game/cloud/cloud_save_agent.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/save_record.h"
#include "game/data/remote/config.h"
#include "game/foundation/language/script_localization.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/sdk_config.h"
#include "game/windows/dialog.h"
#include "scratch.h"

// A launch that goes on while others play: it does errands for the test, and lies still between them.
class LivingDevice {
public:
    using Errand = std::string (*)(const std::string& with);

    // The constructor returns in the parent alone. The child goes into Live and ends there, so it
    // never runs the rest of the test.
    explicit LivingDevice(const std::function<void()>& begin) {
        int ends[2];
        if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw std::runtime_error("there is no line to a device");
        // Text still waiting in the buffers would be copied by the fork and printed twice.
        std::fflush(nullptr);
        process = fork();
        // The parent keeps ends[0] and the child ends[1], and each closes the other one.
        line = ends[process == 0];
        close(ends[process != 0]);
        if (process == 0) Live(begin);
    }
    LivingDevice(const LivingDevice&) = delete;
    // The shutdown ends the child's wait for an errand, upon which it saves its preferences and
    // exits. Waiting for that means that a later launch finds the device's folder complete.
    ~LivingDevice() {
        shutdown(line, SHUT_RDWR);  // devices that were started later hold this line, too
        close(line);
        int status = -1;
        waitpid(process, &status, 0);
        EXPECT_EQ(status, 0) << "in a device";
    }
    // An errand travels as a bare function pointer, which holds in the child because a fork has
    // the same code at the same addresses. It can't carry captures, so whatever it needs goes into
    // the text. An empty result may mean that the device has ended.
    std::string Do(Errand errand, const std::string& with = {}) {
        Send(&errand, sizeof errand), SendText(with);
        return TakeText();
    }

private:
    void Send(const void* bytes, std::size_t count) {
        // MSG_NOSIGNAL turns a write to a dead device into a failed check, where SIGPIPE would end
        // the whole test run.
        const bool sent = count == 0 || send(line, bytes, count, MSG_NOSIGNAL) == ssize_t(count);
        EXPECT_TRUE(sent) << "the other end is silent";
    }
    // Waits for the full count. False means that the other end has closed or that the bytes broke
    // off.
    bool Take(void* bytes, std::size_t count) { return count == 0 || recv(line, bytes, count, MSG_WAITALL) == ssize_t(count); }
    void SendText(const std::string& text) {
        const std::size_t size = text.size();
        Send(&size, sizeof size), Send(text.data(), size);
    }
    std::string TakeText() {
        std::size_t size = 0;
        // If no size arrives, the text stays empty and nothing more is read.
        std::string text(Take(&size, sizeof size) ? size : 0, '\0');
        Take(text.data(), text.size());
        return text;
    }
    [[noreturn]] void Live(const std::function<void()>& begin) {
        // Should the test run itself be killed, its devices go with it.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        try {
            begin();
            // Reads in the order in which Do writes: pointer, size, text. The loop ends when the
            // line is shut down. An exception ends it too, but then the preferences aren't saved.
            for (Errand errand; Take(&errand, sizeof errand);) {
                const std::string with = TakeText();
                SendText(errand(with));
            }
            Preferences::Save();
        } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
        // _exit skips the destructors and exit handlers that belong to the parent, and with them
        // the flushing of output, so that is done by hand. The exit status is the one way for
        // failed checks in here to reach the parent.
        std::fflush(nullptr);
        _exit(testing::Test::HasFailure());
    }

    pid_t process = 0;
    int line = -1;
};

class OnDevices : public AtTheScreen {
protected:
    static constexpr const char *ada = "ada@example.org", *secret = "first-Pa55word";

    void SetUp() override { root = NewFolder("cloud-devices"); }
    // Runs in the parent alone, since the children leave by _exit, so no launch can remove the
    // folder under another.
    void TearDown() override { std::filesystem::remove_all(root); }

    // Waits for the launch to end, so launches follow one another and meet in the device's folder.
    // What play changes in memory is lost to the caller. After a failure nothing more is launched,
    // since later launches build on earlier ones.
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
                // A launch also fails when the game has logged an error, even if every check in
                // play held.
                EXPECT_EQ(ErrorsLogged(), 0);
            } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
            std::fflush(nullptr);
            _exit(HasFailure());
        }
        int status = -1;
        waitpid(child, &status, 0);
        EXPECT_EQ(status, 0) << "on the device " << device;
    }

    // With all that the server tells a launch.
    std::unique_ptr<LivingDevice> Keep(const std::string& device) {
        return std::make_unique<LivingDevice>([device, this] {
            Begin(device, "common");
            ASSERT_TRUE(Eventually([] { return ConfigManager::FetcheConfigSuccess; }));
            Application::Step();
        });
    }

    static Ref<UITitle> Title() { return FindOfType<UITitle>(); }
    static Ref<UIWindowCloudSave> Page() { return FindOfType<UIWindowCloudSave>(); }
    static Ref<Object> Part(const std::string& path) {
        const Ref<Object> part = Page()->Find(path);
        // Throws so that a missing part becomes a failed launch with its path in the message.
        return part ? part : throw std::runtime_error("the page has no " + path);
    }
    static std::string Say(const std::string& term) { return ScriptLocalization::Get(term); }
    static std::string Message() {
        const Ref<Object> line = FindObject("/Canvas/temp_message/temp_message");
        return line ? line->Get<Text>()->text : "";
    }
    static bool Covered() { return Title()->Find("ui_loading") || Page()->Find("ui_loading") || Page()->Find("window_account/ui_loading"); }
    static void Settle() {
        // A failed ASSERT leaves this function and not its caller, which goes on under the cover.
        ASSERT_TRUE(Eventually([] { return !Covered(); }));
    }
    static Ref<UIWindowDialog> TopDialog() {
        const std::vector<Ref<UIWindowDialog>> dialogs = Title()->object()->GetAllInChildren<UIWindowDialog>();
        // The last dialog among the children is taken for the one on top. Without dialogs the
        // reference is empty, which callers test.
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
        // Whatever lies at the control's centre must be the control or a part of it. Otherwise the
        // tap would press something that covers it, and the test would go on with the wrong
        // button.
        ASSERT_TRUE(hit && hit->IsChildOf(control)) << control->Path() << " lies under " << (hit ? hit->Path() : "nothing");
        // Down and up need a frame each, or the game would not see the finger between them.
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
        // The field is emptied first, as typing would add to what it holds. The tap then gives it
        // the focus.
        Part(row + "/input")->Get<InputField>()->Set("");
        Touch(row + "/input");
        Input::Type(text);
        Application::Step();
    }

    static void OpenPage() {
        Touch(Title()->Find("window_setting/buttons/button_cloud_save"));
        Application::Run(.3);
        // Without the notice there is nothing to agree to. With it, the button is pressed after
        // 5.5 seconds and not at once.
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
        // Registration takes the one password that LogIn uses by default, so a Join needs no
        // password of its own.
        for (const char* row : {"password", "confirm_password"}) Type(std::string("window_account/registeContent/") + row, secret);
        Touch("window_account/registeContent/btn_register");
        Application::Run(3.5);
        Touch("window_account/registeContent/registe_confirm_email_yours/btn_agree");
    }

    // Expects the page to be open at the account window. It ends logged in, with that window gone.
    static void Join(const std::string& address = ada) {
        Register(address);
        ASSERT_EQ(Message(), Say("accout/reg_success"));
        LogIn(address);
        // The answer about a real name lifts the cover too, and may be the first to come.
        ASSERT_TRUE(Eventually([] { return !Part("window_account")->ActiveSelf(); })) << Message();
    }
    // Needs a login and a visible upload button, and agrees to one question. Should a second one
    // follow, the last check fails.
    static void Upload() {
        Touch("btn_save_root");
        Answer(true);
        ASSERT_EQ(Message(), Say("cloudsave_save_success"));
    }
    static void LogOut() {
        Touch("btn_detail");
        Touch("window_detail/content/btn_logout");
        Answer(true);
        Application::Run(.3);
    }

    std::string root;

    // Runs in the forked process, so build, folder and language end with it. The seed is fixed to
    // make launches alike, and the language is set because tests compare English sentences. News
    // that has opened is closed, so that it can't lie over the buttons.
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
