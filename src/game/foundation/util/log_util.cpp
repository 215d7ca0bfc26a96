/*
 * Keeps the latest log messages in a bounded list and decides which of its own also reach the
 * engine's log. Init has to come first, since nothing is kept before it. With details on, Say
 * passes a message to the engine, and the hook set by Init brings it back to ReceivedLog;
 * otherwise Say stores it directly, with a stack trace. GetIsShowLog can switch the details on
 * later.
 */
#include "game/foundation/util/log_util.h"

#include <execinfo.h>

#include <mutex>

namespace {

std::mutex lock;
std::optional<std::deque<LogUtil::LogData>> datas;  // none before Init
int hook = 0;

std::string StackTrace() {
    void* calls[12];
    const int count = backtrace(calls, 12);
    std::string text;
    char address[32];
    // The first two calls are left out as they belong to the logging itself, so at most ten
    // addresses remain.
    for (int i = 2; i < count; ++i) std::snprintf(address, sizeof address, "%p\n", calls[i]), text += address;
    return text;
}

}  // namespace

void LogUtil::Init(bool debug_build) {
    isDebugBuild = debug_build;
    {
        // The lock is let go before the hook is set: ReceivedLog takes the same one, and a
        // std::mutex can't be locked twice by one thread.
        const std::lock_guard guard(lock);
        datas.emplace();
    }
    // Without this, a second Init would leave two hooks, and each message would be stored twice.
    if (hook) OffLog(hook);
    hook = OnLog([](LogKind kind, std::string_view text) {
        ReceivedLog(std::string(text), "", kind == LogKind::error ? error : kind == LogKind::warning ? warning : message);
    });
}

void LogUtil::Say(LogType type, const std::string& text) {
    if (!Detailed()) return ReceivedLog(text, StackTrace(), type);
    if (type == error)
        engine::LogError(text);
    else if (type == warning)
        engine::LogWarning(text);
    else
        engine::Log(text);
}

void LogUtil::ReceivedLog(const std::string& text, const std::string& stack, LogType type) {
    const std::lock_guard guard(lock);
    if (!datas) return;
    // At 300 messages the oldest 50 go at once, so 251 are there after the new one.
    if (datas->size() >= most) datas->erase(datas->begin(), datas->begin() + dropped);
    datas->push_back({text, stack, type});
}

std::vector<LogUtil::LogData> LogUtil::Saved() {
    const std::lock_guard guard(lock);
    return datas ? std::vector<LogData>(datas->begin(), datas->end()) : std::vector<LogData>();
}

Routine LogUtil::GetIsShowLog(std::string file_server, std::string device) {
    co_await RealSeconds{1};
    if (file_server.empty()) co_return;
    WebRequest ask;
    ask.url = file_server + "/client_debug_log?mac=" + UrlEncode(device);
    const std::shared_ptr<WebCall> call = Send(ask);
    co_await std::shared_ptr<Wait>(call);
    const WebAnswer& answer = call->Answer();
    if (isDebugBuild) engine::Log("GetIsShowLog result:" + std::to_string(answer.body.size()));
    // The single byte counts by its value and not as a digit: only a zero byte means no. A longer
    // answer leaves the setting as it was.
    if (answer.Good() && answer.body.size() == 1)
        isShowLog = answer.body[0] != 0;
    else if (answer.body.empty())
        engine::Log("GetIsShowLog: no answer " + answer.error);
    TryOpenAndroidDebug();
}

void LogUtil::TryOpenAndroidDebug() {
    if (!isShowLog || isSetAndroidLogOpen) return;
    isSetAndroidLogOpen = true;
    TrySetAndroidDebug(true);
}
void LogUtil::TrySetAndroidDebug(bool) {}  // there is no other log on this device

void LogUtil::AddSavedLog(const std::function<void(LogKind, const std::string&)>& show) {
    // This is a copy, so the lock is free again while show runs, and show may log something
    // itself.
    const std::vector<LogData> saved = Saved();
    engine::Log("-----------AddBeforeSavedLog-------------");
    for (const LogData& each : saved)
        show(each.logType == error ? LogKind::error : each.logType == warning ? LogKind::warning : LogKind::info, each.logString);
    engine::Log("------------EndBeforeSavedLog------------");
}
