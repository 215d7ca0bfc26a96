// What goes wrong, and where.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogKind { info, warning, error };

void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);
void LogOnce(LogKind kind, std::string_view text);                   // the same text is said only once
int OnLog(std::function<void(LogKind, std::string_view)> listener);  // answers a number for OffLog
void OffLog(int listener);
void PrintWholeLog(bool on);  // else only warnings and errors are printed; listeners always hear everything
int ErrorsLogged();           // since the start: tests and the scripted player look at it

// "{0} of {1}" with the values in their places.
std::string Format(std::string_view form, const std::initializer_list<std::string>& values);

}  // namespace engine
