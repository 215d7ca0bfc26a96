/*
 * Plays the part of the device's side on a computer. Perform looks a call's name up in a table of
 * actions, which work on local files, the preferences or test windows. A result that takes time
 * goes through BridgePost and reaches Bridge::Deliver in a later frame. Orders are kept in the
 * OrderBook, which is loaded anew for each step: they begin as asked, become accepted at the
 * checkout, and confirmed once the game says so. Events are appended to a local file.
 */
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/app/addresses.h"
#include "game/account/net_time.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/singleton.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/sdk/bridge/order_book.h"
#include "game/sdk/purchases.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/sdk/purchases/pay_processer.h"
#include "game/sdk/sdk_config.h"
#include "game/windows/canvas_root.h"

// A store for computers that have none: its checkout, adverts and logins are tests and say so. It needs no server, takes no money,
// and sends nothing anywhere.
class DesktopBridge : public Bridge {
    std::string Perform(const std::string& method, const Arguments& arguments) override;
};

Bridge& Bridge::OfThisDevice() {
    static DesktopBridge desktop;
    return desktop;
}

// Carries the answers into the next frame, also while the game is paused.
class BridgePost : public Singleton<BridgePost> {
public:
    // Keeps the number of the frame in which the answer was made: one from frame 10 is delivered
    // in frame 11 or later, never within the call that it answers.
    static void Later(std::function<void()> deliver) { Inst()->waiting.emplace_back(Time::Frame(), std::move(deliver)); }
    void EveryFrame() override {
        // Entries stand in the order of their frames, so the first one tells whether any is due.
        // An answer added during a delivery bears the present frame's number and waits, so
        // messages that call for each other can't hold the loop for ever.
        while (!waiting.empty() && waiting.front().first < Time::Frame()) {
            // The entry is taken out before it runs, since a delivery may add to the vector and
            // move its contents.
            const std::function<void()> deliver = std::move(waiting.front().second);
            waiting.erase(waiting.begin());
            deliver();
        }
    }

private:
    std::vector<std::pair<std::int64_t, std::function<void()>>> waiting;
};
CLASS(BridgePost, Behaviour) {}

namespace {

using Arguments = Bridge::Arguments;

void Reply(const std::string& message, const std::string& text = {}) {
    // The lambda holds copies of both texts, since the references may be dead by the next frame.
    BridgePost::Later([=] { Bridge::Deliver(message, text); });
}
void Toast(const std::string& words, float seconds = 2.5f) { UICanvasRoot::Inst()->ShowMessage(words, seconds); }

// --- Orders ---

// Asked again when its turn comes: an order that has been confirmed meanwhile must not be granted twice.
void DeliverOpenOrder(const std::string& message, const std::string& id) {
    BridgePost::Later([=] {
        // The message holds the order and its product with a semicolon between them: order a1 for
        // product p gives "a1;p". An order that is gone or in another state gives no message.
        OrderBook book = OrderBook::Load();
        if (const TestOrder* order = book.Find(id); order && order->state == TestOrder::accepted)
            Bridge::Deliver(message, id + ";" + order->productId);
    });
}

bool SetState(const std::string& id, TestOrder::State state) {
    OrderBook book = OrderBook::Load();
    TestOrder* order = book.Find(id);
    if (!order) return false;
    order->state = state;
    return book.Save();
}

std::string TitleOf(const std::string& productId) {
    const std::string key = PurchaseConfig::KeyOf(productId);
    return key.empty() ? productId : PurchaseConfig::Title(key);
}

void RequestOrder(const Arguments& arguments) {
    const std::string product = arguments.at(0), key = PurchaseConfig::KeyOf(product);
    OrderBook book = OrderBook::Load();
    const std::string id = book.Add(product).id;
    const Ref<BridgeWindow> checkout = BridgeWindow::Show("bridge_checkout", [=](BridgeWindow&, int button) {
        // Success is told only after the accepted state is saved, so a paid order can still be
        // found after a restart. Another button, closing, or a failed save gives onPayFail with
        // the product's id, not the order's.
        if (button == 0 && SetState(id, TestOrder::accepted)) return DeliverOpenOrder("onPayCheckSuccess", id);
        Reply("onPayFail", product);
    });
    if (!checkout) return;
    // The order must be in the file before a button is pressed, because SetState loads the book
    // again to find it. If no checkout opened, the new order isn't kept.
    book.Save();
    // The order's own price is in hundredths or in whole units, by the way that it came: the product's is always right.
    checkout->Write("product", key.empty() ? arguments.at(1) : TitleOf(product));
    checkout->Write("price",
                    Format(ScriptLocalization::Get("bridge/price"), {Trimmed(SDKManager::Inst()->GetPriceDiscription(key, false))}));
    checkout->Find("slot/icon")->Get<Image>()->sprite =
        key.empty() ? Sprite() : GenericPayProcesser::Inst()->GetProductInfoByName(key).sprite;
}

void DropOrdersNeverAccepted() {
    OrderBook book = OrderBook::Load();
    // The order at an open checkout is still in the asked state; dropping it would make SetState
    // fail when the player pays.
    const bool at_checkout = bool(FindObject("/bridge_canvas/bridge_checkout"));
    if (!at_checkout && std::erase_if(book.orders, [](const TestOrder& order) { return order.state == TestOrder::asked; })) book.Save();
}

void RestoreOpenOrders() {
    for (const TestOrder& order : OrderBook::Load().orders)
        if (order.state == TestOrder::accepted) DeliverOpenOrder("onRestoreOrders", order.id);
}

void RestoreOwnedProducts() {
    RestoreOpenOrders();
    // Confirmed orders go by Reply, since DeliverOpenOrder would pass over them. Of these only
    // products owned for good are named, so that used-up ones aren't granted again.
    for (const TestOrder& order : OrderBook::Load().orders)
        if (order.state == TestOrder::confirmed && PurchaseConfig::IsOwnedForGood(PurchaseConfig::KeyOf(order.productId)))
            Reply("onRestoreOrders", order.id + ";" + order.productId);
}

void ShowList(const Arguments& lines) {
    const Ref<BridgeWindow> window = BridgeWindow::Show("bridge_history");
    if (!window) return;
    window->Find("none")->SetActive(lines.empty());
    for (auto line = lines.rbegin(); line != lines.rend(); ++line)
        Clone(ResourcesUtil::Load("bridge_history_line"), window->Find("list/view/content"))->GetInChildren<Text>()->SetText(*line);
}

void ShowHistory() {
    Arguments lines;
    // Orders still in the asked state were not paid and are left out. Of the time at most 16
    // characters are shown.
    for (const TestOrder& order : OrderBook::Load().orders)
        if (order.state != TestOrder::asked)
            lines.push_back(Format(ScriptLocalization::Get("bridge/order"), {order.time.substr(0, 16), TitleOf(order.productId)}));
    ShowList(lines);
}

void TellPrices(const Arguments& arguments) {
    Data prices = Data::array();
    // The ids are the second argument, parted by commas. One that the configuration doesn't know
    // is left out; if none is known, the answer still goes out, as [].
    for (const std::string& id : Split(arguments.at(1), ','))
        if (const std::string key = PurchaseConfig::KeyOf(id); !key.empty())
            prices.push_back({{"productId", id}, {"price", PurchaseConfig::BuiltInPrice(key)}, {"Currency", "CNY"}});
    Reply("onPayInfoSuccess", prices.dump());
}

// --- Adverts, logins ---

void ShowAdvert(const Arguments& arguments) {
    const std::string kind = arguments.at(0);
    // Only the value closed counts as broken off; a button, or the 0 that a window answers when
    // its time runs out, counts as seen to the end.
    const auto ended = [=](BridgeWindow&, int button) { Reply(button == BridgeWindow::closed ? "onAdClose" : "onAdComplete", kind); };
    if (BridgeWindow::Show("bridge_advert", ended)) Reply("onAdShow", kind);
}

void LogIn(const std::string& message) {
    BridgeWindow::Show("bridge_login", [=](BridgeWindow& window, int button) {
        if (button == BridgeWindow::closed) return;
        std::string name = window.Find("name")->Get<InputField>()->text;
        // Takes out ASCII characters that are neither letters nor digits and keeps bytes from 128
        // up, so names in other scripts survive: "a-b c" becomes "abc". The type is unsigned
        // because isalnum isn't defined for negative values other than EOF.
        std::erase_if(name, [](unsigned char c) { return c < 128 && !std::isalnum(c); });
        // Must go before the login message: answers keep their order, so the uid is delivered
        // before the game hears of the login.
        Reply("setUid", name.empty() ? "tester" : name);
        Reply(message, "{}");
    });
}

constexpr const char* born_key = "bridge_test_born";  // a year; 0: not verified

void TellRealName() {
    const int born = Preferences::GetInt(born_key);
    // With the year alone, a difference of 18 may still mean 17 years of age; from 19 on the
    // player is surely 18. A born of 0 is caught first when Status is chosen.
    const bool adult = DateTime::Now().year - born >= 19;
    const Data record = {{"Status", born == 0 ? "3"
                                    : adult   ? "1"
                                              : "2"},
                         {"RealName", born ? "Test" : ""},
                         {"IdCard", born ? "000000" + std::to_string(born) + "01010000" : ""},
                         {"CardType", "0"},
                         {"LeftTime", "0"}};
    Reply("onQueryRealName", record.dump());
}

void AskAge() {
    BridgeWindow::Show("bridge_age", [](BridgeWindow&, int button) {
        if (button == BridgeWindow::closed) return;
        // Button 0 stands for a player of 30, button 2 for no verification and any other for a
        // player of 12, which gives the Status "1", "3" and "2" in turn.
        Preferences::SetInt(born_key, button == 2 ? 0 : DateTime::Now().year - (button == 0 ? 30 : 12));
        TellRealName();
    });
}

// --- The device ---

// From the system, not from the game's seed: two devices with one seed are two devices.
std::string DeviceId() {
    const std::string file = Files::Folder() + "/device_id";
    // Only a text of exactly 32 characters is taken; otherwise a new id is drawn, each digit from
    // the lowest four bits of a random number, and written for the next time.
    if (const std::optional<std::string> kept = Files::Read(file); kept && kept->size() == 32) return *kept;
    std::random_device system;
    std::string id;
    while (id.size() < 32) id += "0123456789abcdef"[system() & 15];
    Files::Write(file, id);
    return id;
}

void WriteEvent(const std::string& line) {
    constexpr std::uintmax_t most = 1000000;
    const std::string file = Files::Folder() + "/analytics.jsonl";
    std::error_code missing;
    // The size is checked before writing: with 999,990 bytes in the file, a line of 20 would pass
    // the limit. A file that doesn't exist sets missing, and the append below creates it.
    if (const std::uintmax_t size = std::filesystem::file_size(file, missing); !missing && size + line.size() >= most) {
        const std::string all = Files::Read(file).value_or("");
        // Keeps what follows the first line end from the middle on, so no line is cut in two. If
        // the file can't be read, find gives npos, npos + 1 is 0, and the new line is written
        // alone.
        Files::Write(file, all.substr(all.find('\n', all.size() / 2) + 1) + line + '\n');
        return;
    }
    std::ofstream(file, std::ios::app) << line << '\n';
}

// What comes of a call. A function that needs no arguments, or has no answer, does without.
struct Action {
    std::function<std::string(const Arguments&)> run;

    // Gives functions of different shapes one form: is_invocable_v picks the call with or without
    // arguments, and is_void_v turns a missing result into an empty text. DropOrdersNeverAccepted,
    // which takes and returns nothing, thus answers "".
    template <class F> Action(F does)
        : run([does](const Arguments& arguments) -> std::string {
              const auto call = [&] {
                  if constexpr (std::is_invocable_v<F, const Arguments&>)
                      return does(arguments);
                  else
                      return does();
              };
              if constexpr (std::is_void_v<decltype(call())>)
                  return call(), std::string();
              else
                  return call();
          }) {}
};

std::string YesOrNo(bool yes) { return yes ? "true" : "false"; }

// A computer's screen has no cut-out, but a setting can pretend one: so many pixels on the left, or below 0 on the right.
int PretendedCutOut() { return BuildSettings::Number("test_cut_out"); }

}  // namespace

// All that the game ever calls.
static std::map<std::string, Action> Actions() {
    // The inner lambda keeps the pointer and not a copy of the text, so name must be a literal or
    // live as long as the table.
    const auto written = [](const char* name) {
        return [name](const Arguments& a) { WriteEvent(Data{{"client", "channel"}, {"event", name}, {"values", a}}.dump()); };
    };
    const auto toast = [](const Arguments& a) { Toast(a.at(0)); };
    // Four entries draw on PretendedCutOut: at 80 both heights are "80" and the orientation is
    // "3"; at -80 the heights are the same and the orientation is "4"; at 0 hasSystemFeature
    // answers "false".
    std::map<std::string, Action> actions = {
        {"requestOrder", RequestOrder},
        {"confirmOrder", [](const Arguments& a) { SetState(a.at(0), TestOrder::confirmed); }},
        {"checkOrder", [](const Arguments& a) { DeliverOpenOrder("onPayCheckSuccess", a.at(0)); }},
        {"clearPendingOrders", DropOrdersNeverAccepted},
        {"restoreAllOrders",
         [](const Arguments& a) {
             if (a.at(0) == "clear") DropOrdersNeverAccepted();
             RestoreOpenOrders();
         }},
        {"restorePayingOrders", RestoreOpenOrders},
        {"restoreAllUnConsunmeProduct", RestoreOwnedProducts},
        {"showHistoryOrders", ShowHistory},
        {"showInfos", ShowList},
        {"requestPayInfo", TellPrices},

        {"initSdk", [] { Reply("initPayInfo"); }},
        {"login", [] { LogIn("onLogin"); }},
        {"switchUser", [] { LogIn("onSwitchUser"); }},
        {"logout", [] { Reply("setUid"), Reply("onLogout", "{}"); }},
        {"realNameVerify", AskAge},
        {"queryRealName", TellRealName},
        {"isAutoPopAuth", [] { return YesOrNo(false); }},
        {"showAd", ShowAdvert},
        {"canShowAd", [] { return YesOrNo(true); }},
        {"showExitDialog",
         [] {
             BridgeWindow::Show("bridge_exit", [](BridgeWindow&, int button) {
                 if (button == 0) Reply("onConfirmExit");
             });
         }},
        {"showBBS", [] { Toast(ScriptLocalization::Get("bridge/no_board")); }},

        {"getAndroidID", DeviceId},
        {"GetChannelId", [] { return SdkConfigManager_RunTime::config().appParams["TestStoreNumber"]; }},
        {"checkPermissions", [] { return YesOrNo(true); }},
        {"getCutOutHeight", [] { return std::to_string(std::abs(PretendedCutOut())); }},
        {"getStatusBarHeight", [] { return std::to_string(std::abs(PretendedCutOut())); }},
        {"getOrientation", [] { return std::string(PretendedCutOut() < 0 ? "4" : "3"); }},
        {"hasSystemFeature", [] { return YesOrNo(PretendedCutOut() != 0); }},
        {"toast", toast},
        {"ShowToast", toast},
        {"RedirectUrl", [](const Arguments& a) { OpenAddress(a.at(0)); }},
        {"ShareImage",
         [](const Arguments& a) {
             // No phone passes it on, and the next picture would be written over it.
             std::string kept;
             // Finds the first free number: kept starts empty, so Screenshot_1.png is tried first,
             // and as long as a file of that name exists the next number is taken.
             for (int n = 1; kept.empty() || Files::Exists(kept); ++n) kept = Files::Folder() + "/Screenshot_" + std::to_string(n) + ".png";
             // If the move fails, the message names the place that the picture was to be moved
             // from.
             if (!Files::Move(a.at(1), kept)) kept = a.at(1);
             Toast(Format(ScriptLocalization::Get("certificate/saved"), {kept}), 5);
         }},

        {"track", [](const Arguments& a) { WriteEvent(a.at(0)); }},
        {"logEvent", written("logEvent")},
        {"logPay", written("logPay")},
        {"logBuyVirtualProduct", written("logBuyVirtualProduct")},
        {"logConsumnVirtualProduct", written("logConsumnVirtualProduct")},
    };
    // These tell a store's SDK of its settings and of the program's life; there is none here to tell.
    for (const char* unheard :
         {"syncConfig",    "syncConfigPair",   "syncBannerAdParams",  "syncSplashAdParams", "syncVideoAdParams", "syncInterstitialAdParams",
          "syncUrl",       "syncServiceInfo",  "SyncUnrepeatProduct", "SyncGameId",         "setAndroidUid",     "initAnalytics",
          "loadAd",        "isListShowing",    "hideHistoryOrders",   "onCreate",           "onPause",           "onResume",
          "onKillProcess", "onApplicationQuit"})
        actions.emplace(unheard, [] {});
    return actions;
}

std::string DesktopBridge::Perform(const std::string& method, const Arguments& arguments) {
    // The table is built at the first call and kept. A call that has nothing to do here answers an
    // empty text in silence; a name that isn't in the table also logs an error.
    static const std::map<std::string, Action> actions = Actions();
    const auto action = actions.find(method);
    if (action != actions.end()) return action->second.run(arguments);
    LogError("The device's side knows no call \"" + method + "\"");
    return {};
}
