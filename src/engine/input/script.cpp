/*
 * Reads a script of timed input lines and queues each change when its moment has come. Load checks
 * the whole file, turns each line into one or two changes and sorts them by time; Play then walks
 * forward through the list as the clock passes. The changes join the same queue as those from
 * devices, so the rules for taps and waiting hold for them too.
 */
#include "engine/input/script.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <sstream>

#include "engine/core/time.h"

namespace engine {

namespace {

std::string Rest(std::istream& words) {
    std::string rest;
    std::getline(words >> std::ws, rest);
    while (!rest.empty() && std::isspace(static_cast<unsigned char>(rest.back()))) rest.pop_back();
    return rest;
}

// "left ctrl down" is a key and what happens to it; without the last word it is a tap.
bool TakeWay(std::string& name, const char* way) {
    const std::string end = std::string(" ") + way;
    if (name.size() <= end.size() || name.compare(name.size() - end.size(), end.size(), end) != 0) return false;
    name.resize(name.size() - end.size());
    return true;
}

// Answers what the line does: one change, or two for a tap. None: it can't be read.
std::vector<InputChange> Read(const std::string& kind, std::istream& words) {
    InputChange change;
    if (kind == "key" || kind == "pad") {
        change.kind = kind == "key" ? InputChange::key : InputChange::pad;
        change.name = Rest(words);
        change.down = true;
        if (change.name.empty()) return {};
        if (kind == "key")
            std::transform(change.name.begin(), change.name.end(), change.name.begin(), [](unsigned char c) { return std::tolower(c); });
        if (TakeWay(change.name, "down")) return {change};
        InputChange up = change;
        up.down = false;
        if (TakeWay(up.name, "up")) return {up};
        // Both halves of a tap carry the same moment. The queue refuses the second until the next
        // frame, so the press lasts one frame.
        return {change, up};
    }
    if (kind == "axis") {
        change.kind = InputChange::tilt;
        if (!(words >> change.name >> change.value)) return {};
        return {change};
    }
    if (kind == "touch") {
        change.kind = InputChange::touch;
        change.down = true;
        if (!(words >> change.position.x >> change.position.y)) return {};
        std::string way;
        // The finger's number comes after the way, as in "touch 640 360 down 2"; without one it is
        // finger 0, the mouse's.
        if (words >> way && !(words >> change.finger)) change.finger = 0;
        // "down" and "move" give the same change: it begins an unknown finger and moves a known
        // one.
        if (way == "down" || way == "move") return {change};
        InputChange up = change;
        up.down = false;
        if (way == "up") return {up};
        if (!way.empty()) return {};
        return {change, up};
    }
    if (kind == "type") {
        change.kind = InputChange::text;
        change.name = Rest(words);
        return {change};
    }
    return {};
}

}  // namespace

bool InputScript::Load(const std::string& file, std::string& wrong) {
    // The old script goes first, so a failed load leaves nothing to play.
    lines.clear();
    next = 0;
    began = Time::Real();
    std::ifstream in(file);
    if (!in) {
        wrong = file + " can't be read";
        return false;
    }
    std::string text;
    for (int number = 1; std::getline(in, text); ++number) {
        // A # starts a comment anywhere, even inside text to type.
        if (const std::size_t comment = text.find('#'); comment != std::string::npos) text.resize(comment);
        std::istringstream words(text);
        // Empty lines are skipped but still counted, so the number in the message fits the file.
        if ((words >> std::ws).eof()) continue;
        double at;
        std::string kind;
        std::vector<InputChange> changes;
        if (words >> at >> kind) changes = Read(kind, words);
        if (changes.empty()) {
            wrong = file + ":" + std::to_string(number) + ": \"" + text + "\" is no moment with a key, touch, pad, axis or type";
            lines.clear();
            return false;
        }
        for (InputChange& change : changes) lines.push_back({at, std::move(change)});
    }
    // Stable, because lines of the same moment must keep their order, and a tap's press must stay
    // before its release.
    std::stable_sort(lines.begin(), lines.end(), [](const Line& a, const Line& b) { return a.at < b.at; });
    return true;
}

void InputScript::Play() {
    // After a long frame, everything overdue is queued at once, in order.
    for (; next < lines.size() && lines[next].at <= Time::Real() - began; ++next) QueueInput(lines[next].change);
}

}  // namespace engine
