// What the services say about themselves. Players see nothing of it, unless the file server asks to look into their device; the latest
// messages are kept in any case.
#pragma once

#include <atomic>
#include <deque>

#include "game/game.h"

struct LogUtil {
    enum LogType { error = 0, warning = 2, message = 3 };
    struct LogData {
        std::string logString, stackTrace;
        LogType logType = message;
    };
    static constexpr std::size_t most = 300, dropped = 50;

    static void Init(bool debug_build = false);
    static void Log(const std::string& text) { Say(message, text); }
    static void LogWarning(const std::string& text) { Say(warning, text); }
    static void LogError(const std::string& text) { Say(error, text); }
    // "{0} of {1}"
    static void LogFormat(std::string_view form, const std::initializer_list<std::string>& values) { Log(Format(form, values)); }
    static void LogWarningFormat(std::string_view form, const std::initializer_list<std::string>& values) {
        LogWarning(Format(form, values));
    }
    static void LogErrorFormat(std::string_view form, const std::initializer_list<std::string>& values) { LogError(Format(form, values)); }

    static bool IsShowLog() { return isShowLog; }
    static bool Detailed() { return isShowLog || isDebugBuild; }
    // Asks the file server ("http://HOST:PORT", empty for none) about this device.
    static Routine GetIsShowLog(std::string file_server, std::string device);
    static void TryOpenAndroidDebug();
    static void TrySetAndroidDebug(bool isDebug);
    static void AddSavedLog(const std::function<void(LogKind, const std::string&)>& show);  // what was kept
    static void ReceivedLog(const std::string& text, const std::string& stack, LogType type);
    static std::vector<LogData> Saved();

    inline static std::atomic<bool> isShowLog = false, isDebugBuild = false;

private:
    static void Say(LogType type, const std::string& text);
    inline static bool isSetAndroidLogOpen = false;
};
