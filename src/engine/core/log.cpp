/*
 * Keeps one log for the whole program, shared by all threads under one lock. Messages go through
 * Write, which counts errors, prints to stderr and then calls the listeners while it still holds
 * the lock, so a slow listener holds up other threads that log.
 */
#include "engine/core/log.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <vector>

namespace engine {

namespace {

struct LogBook {
    // Recursive, because LogOnce calls Write while holding it, and a listener may log or remove
    // itself.
    std::recursive_mutex lock;  // downloads write here too
    std::vector<std::pair<int, std::function<void(LogKind, std::string_view)>>> listeners;
    std::set<std::string, std::less<>> said;
    int last = 0;
    int errors = 0;
    bool print_all = false;
};
LogBook& Book() {
    // Never deleted, so that destructors of static objects can still log at the program's end.
    static LogBook* const book = new LogBook;
    return *book;
}

void Write(LogKind kind, std::string_view text) {
    LogBook& book = Book();
    std::lock_guard hold(book.lock);
    if (kind == LogKind::error) ++book.errors;
    const char* mark = kind == LogKind::error ? "error: " : kind == LogKind::warning ? "warning: " : "";
    if (kind != LogKind::info || book.print_all) std::fprintf(stderr, "%s%.*s\n", mark, int(text.size()), text.data());
    // A copy, so listeners may call OnLog or OffLog; one removed meanwhile still hears this
    // message.
    const auto now = book.listeners;
    for (const auto& [number, listener] : now) listener(kind, text);
}

}  // namespace

void Log(std::string_view text) { Write(LogKind::info, text); }
void LogWarning(std::string_view text) { Write(LogKind::warning, text); }
void LogError(std::string_view text) { Write(LogKind::error, text); }
void LogOnce(LogKind kind, std::string_view text) {
    LogBook& book = Book();
    std::lock_guard hold(book.lock);
    if (book.said.contains(text)) return;
    book.said.emplace(text);
    Write(kind, text);
}
int OnLog(std::function<void(LogKind, std::string_view)> listener) {
    LogBook& book = Book();
    std::lock_guard hold(book.lock);
    book.listeners.emplace_back(++book.last, std::move(listener));
    return book.last;
}
void OffLog(int listener) {
    LogBook& book = Book();
    std::lock_guard hold(book.lock);
    std::erase_if(book.listeners, [&](const auto& l) { return l.first == listener; });
}
void PrintWholeLog(bool on) {
    LogBook& book = Book();
    std::lock_guard hold(book.lock);
    book.print_all = on;
}
int ErrorsLogged() {
    LogBook& book = Book();
    std::lock_guard hold(book.lock);
    return book.errors;
}

std::string Format(std::string_view form, const std::initializer_list<std::string>& values) {
    std::string text;
    for (std::size_t i = 0; i < form.size(); ++i) {
        std::size_t end = i + 1, number = 0;
        if (form[i] == '{')
            while (end < form.size() && form[end] >= '0' && form[end] <= '9' && number < 1000) number = number * 10 + (form[end++] - '0');
        // Only a number in braces that has a value is replaced; anything else stays as written.
        // With the values "3" and "5", "{0} of {1}" gives "3 of 5", while "{2}" remains "{2}".
        // Inserted values aren't searched for braces again.
        if (form[i] == '{' && end > i + 1 && end < form.size() && form[end] == '}' && number < values.size()) {
            text += values.begin()[number];
            i = end;
        } else
            text += form[i];
    }
    return text;
}

}  // namespace engine
