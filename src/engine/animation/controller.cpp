/*
 * Turns the text and data of clips and controllers into the structures that animation runs on, and
 * keeps the finished ones in two registries by name. Clip::Read sends one-line clips through
 * ReadLine and tracks through ReadTrack and ReadKey. Controller::Make reads parameters, then
 * states, then moves, then gathers the targets; the order matters because later parts refer to
 * earlier ones by index. A state finds a clip by name only if the controller brings it along or
 * Clip::Make registered it before. Bad content ends in an exception that names the clip or
 * controller.
 */
#include "engine/animation/controller.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>

#include "engine/core/log.h"

namespace engine {

namespace {

// Built at the first call, so it can be used while other statics are still being set up. The
// entries are shared pointers: replacing one leaves the old clip alive for the controllers that
// hold it.
std::map<std::string, std::shared_ptr<const Clip>, std::less<>>& Clips() {
    static std::map<std::string, std::shared_ptr<const Clip>, std::less<>> clips;
    return clips;
}
std::map<std::string, std::shared_ptr<const ControllerInfo>, std::less<>>& Controllers() {
    static std::map<std::string, std::shared_ptr<const ControllerInfo>, std::less<>> controllers;
    return controllers;
}

// Being noreturn, it lets callers go on as if the check had passed. Clip::Read and
// Controller::Make catch what it throws and put their name in front, so a message can read
// "controller owl: clip idle: ...".
[[noreturn]] void Fail(const std::string& text) { throw std::runtime_error(text); }

// The number must fill the whole text: "0.4" passes, "0.4s" and "" do not. ReadLine relies on this
// to tell a moment from a length. The target may be written to even when the answer is false.
bool ReadNumber(std::string_view text, double& to) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), to);
    return error == std::errc() && end == text.data() + text.size();
}

// A lone number or boolean comes as such and not as a string, so it is written out again: 90
// becomes "90" and runs through the same parsers as text.
std::string AsText(const Data& data) { return data.is_string() ? data.get<std::string>() : data.dump(); }

// Parted at blanks; what stands in brackets or quotes stays together.
std::vector<std::string> Words(std::string_view text) {
    std::vector<std::string> words;
    std::string word;
    int depth = 0;
    bool quoted = false;
    for (const char c : text) {
        if (c == '"') quoted = !quoted;
        // Brackets inside quotes don't count, so Say("a ( b") stays one word. The quotes
        // themselves are kept in the word, as ReadEvent needs them to parse the argument.
        if (!quoted) depth += (c == '(') - (c == ')');
        if ((c == ' ' || c == '\t' || c == '\n') && depth == 0 && !quoted) {
            if (!word.empty()) words.push_back(std::move(word));
            word.clear();
        } else
            word += c;
    }
    // A bracket closed once too often leaves depth at -1 and fails here as well.
    if (depth != 0 || quoted) Fail("an open bracket or quote in \"" + std::string(text) + "\"");
    if (!word.empty()) words.push_back(std::move(word));
    return words;
}

// Trims each part and drops empty ones, so "a,,b" gives two parts and a blank text none. For
// "idle, run " the second round has from 5, to 10 and first 6; the last letter is at 8, so it
// takes 8 + 1 - 6 = 3 characters, "run". Unlike Words it pays no heed to brackets or quotes.
std::vector<std::string> Split(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::size_t from = 0;
    while (true) {
        const std::size_t to = std::min(text.find(at, from), text.size());
        const std::size_t first = text.find_first_not_of(" \t\n", from);
        if (first < to) parts.push_back(text.substr(first, text.find_last_not_of(" \t\n", to - 1) + 1 - first));
        if (to == text.size()) return parts;
        from = to + 1;
    }
}

ClipEvent ReadEvent(float at, const std::string& word) {
    ClipEvent event{at, word, nullptr};
    const std::size_t open = word.find('(');
    if (open != std::string::npos) {
        // With the closing bracket at the very end, the length taken for the argument below cannot
        // wrap around: "Hoot(2)" has 7 characters and its bracket at 4, which leaves 7 - 4 - 2 =
        // 1.
        if (word.back() != ')') Fail("\"" + word + "\" is no method with a constant");
        event.method = word.substr(0, open);
        const std::string argument = word.substr(open + 1, word.size() - open - 2);
        if (!argument.empty()) {
            // Parsed without exceptions: Hoot(2) passes a number, while Say(owl) is no valid JSON
            // and passes the plain string "owl". Empty brackets leave the argument null, just as
            // no brackets do.
            Data data = Data::parse(argument, nullptr, false);
            event.argument = std::make_shared<Data>(data.is_discarded() ? Data(argument) : std::move(data));
        }
    }
    if (event.method.empty()) Fail("\"" + word + "\" names no method");
    return event;
}

// "owl_run@10"
bool ReadFrames(const std::string& word, ClipTrack& track) {
    // The last @ counts, so a picture's name may hold one itself. The track is changed only when
    // both name and rate are good, which lets ReadTrack go on to read the same word as an ordinary
    // key.
    const std::size_t sign = word.rfind('@');
    double rate;
    if (sign == std::string::npos || sign == 0 || !ReadNumber(std::string_view(word).substr(sign + 1), rate) || rate <= 0) return false;
    track.frames = word.substr(0, sign);
    track.rate = float(rate);
    return true;
}

// Both spellings must end up the same, since targets are compared with their paths when
// GatherTargets looks for equal ones.
std::string ReadPath(const std::string& path) { return path == "." ? "" : path; }

void ReadLine(const std::string& line, Clip& clip) {
    // -1 means that no moment has been read yet. Once there is one, it holds for every method up
    // to the next number: "0.1 Flap Hoot" calls both at 0.1.
    double at = -1, number;
    for (const std::string& word : Words(line)) {
        const std::size_t colon = word.find(':');
        // The order of these branches decides what a word is. In "0.4s img:*_fly@12 0.05 Flap",
        // 0.4s is no pure number and becomes the length, which is possible only before the first
        // moment; the next word is a track for img, then 0.05 sets the moment for Flap.
        if (ReadNumber(word, number)) {
            if (number < 0) Fail("the moment " + word + " lies before the clip");
            at = number;
        } else if (at < 0 && word.back() == 's' && ReadNumber(std::string_view(word).substr(0, word.size() - 1), number)) {
            clip.length = float(number);
            // Keeps Clip::Read from putting the last key's or event's moment in place of this
            // length.
            clip.fixed_length = true;
        } else if (colon < word.find('(') && word.find('@') != std::string::npos) {
            ClipTrack track{.target = {ReadPath(word.substr(0, colon)), ClipTarget::sprite, {}}, .keys = {}, .frames = {}};
            if (!ReadFrames(word.substr(colon + 1), track)) Fail("\"" + word + "\" is no path:picture@rate");
            clip.tracks.push_back(std::move(track));
        } else if (at < 0)
            Fail("\"" + word + "\" stands without its moment");
        else
            clip.events.push_back(ReadEvent(float(at), word));
    }
}

ClipKey ReadKey(ClipTarget::Kind kind, float at, const std::string& word) {
    ClipKey key{at, {0, 0, 0, 1}, {}};
    const auto number = [&](const std::string& text) {
        double value;
        if (!ReadNumber(text, value)) Fail("\"" + text + "\" is no number");
        return float(value);
    };
    switch (kind) {
        case ClipTarget::sprite: key.picture = word; break;
        case ClipTarget::position:
        case ClipTarget::scale: {
            // A slash wins over a comma, so "1/2" and "1,2" mean the same.
            const std::vector<std::string> parts = Split(word, word.find('/') == std::string::npos ? ',' : '/');
            if (parts.size() != 2 && !(kind == ClipTarget::scale && parts.size() == 1)) Fail("\"" + word + "\" is no x/y");
            key.value[0] = number(parts.front());
            // A scale of one number has the same part at front and back, so "2" scales both axes
            // by 2. A position with one number has already failed.
            key.value[1] = number(parts.back());
            break;
        }
        case ClipTarget::angle:
        case ClipTarget::alpha: key.value[0] = number(word); break;
        case ClipTarget::colour: {
            std::uint32_t bits = 0;
            const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), bits, 16);
            if (error != std::errc() || end != word.data() + word.size() || (word.size() != 6 && word.size() != 8))
                Fail("\"" + word + "\" is no colour such as ffcc00");
            // Six digits get full alpha: ffcc00 becomes ffcc00ff. The loop then takes the bytes
            // from the top, which gives 1, 0.8, 0 and 1.
            if (word.size() == 6) bits = bits << 8 | 255;
            for (int i = 0; i < 4; ++i) key.value[i] = float(bits >> (24 - 8 * i) & 255) / 255;
            break;
        }
        case ClipTarget::active:
        case ClipTarget::flip:
        case ClipTarget::enabled:
            if (word != "on" && word != "true" && word != "off" && word != "false") Fail("\"" + word + "\" is neither on nor off");
            key.value[0] = word == "on" || word == "true";
    }
    return key;
}

ClipTrack ReadTrack(const std::string& path, const std::string& what, const std::string& text) {
    static const std::map<std::string, ClipTarget::Kind> kinds = {
        {"sprite", ClipTarget::sprite}, {"position", ClipTarget::position}, {"angle", ClipTarget::angle},   {"scale", ClipTarget::scale},
        {"colour", ClipTarget::colour}, {"alpha", ClipTarget::alpha},       {"active", ClipTarget::active}, {"flip", ClipTarget::flip},
    };
    // A name that is not in the table is taken for a component to be switched on and off, so a
    // misspelt track fails only because no such class is found.
    const auto known = kinds.find(what);
    ClipTrack track{.target = {ReadPath(path), known == kinds.end() ? ClipTarget::enabled : known->second, {}}, .keys = {}, .frames = {}};
    if (known == kinds.end()) {
        if (!ClassInfo::Find(what)) Fail("\"" + what + "\" is neither a track nor a component");
        track.target.component = what;
    }
    std::vector<std::string> words = Words(text);
    if (!words.empty() && words.front() == "step") {
        track.jumps = true;
        words.erase(words.begin());
    }
    // A sprite track of one word with a rate, such as owl_run@10, has frames and no keys. Without
    // a rate the word falls through and becomes a single key.
    if (track.target.kind == ClipTarget::sprite && words.size() == 1 && ReadFrames(words.front(), track)) return track;
    // A lone value is a key at the start: "90" is read as "0 90". From here on words come in pairs
    // of moment and value, so "0 90 0.2 0" makes two keys.
    if (words.size() == 1) words.insert(words.begin(), "0");
    if (words.empty() || words.size() % 2) Fail(what + ": \"" + text + "\" is no list of moments with their values");
    for (std::size_t i = 0; i < words.size(); i += 2) {
        double at;
        if (!ReadNumber(words[i], at) || at < 0) Fail(what + ": \"" + words[i] + "\" is no moment");
        if (!track.keys.empty() && at < track.keys.back().at) Fail(what + ": the moment " + words[i] + " comes too late");
        track.keys.push_back(ReadKey(track.target.kind, float(at), words[i + 1]));
    }
    return track;
}

std::vector<Condition> ReadConditions(const std::string& text, const ControllerInfo& info) {
    static const std::map<std::string, Condition::Kind> signs = {
        {"<", Condition::less},        {"<=", Condition::less_equal}, {">", Condition::more},
        {">=", Condition::more_equal}, {"==", Condition::equal},      {"!=", Condition::differs},
    };
    const auto parameter = [&](const std::string& name) {
        const int found = info.FindParameter(name);
        if (found < 0) Fail("there is no parameter \"" + name + "\"");
        return found;
    };
    std::vector<Condition> conditions;
    for (const std::string& part : Split(text, ',')) {
        const std::vector<std::string> words = Words(part);
        // Begins as done, the one word that is no parameter, and so passes through all the
        // branches below unchanged.
        Condition condition{Condition::done};
        if (words.size() == 1 && words[0] != "done") {
            // The flag also serves as the number of characters to skip: 1 for "!flies", 0 for
            // "flies".
            const bool unset = words[0][0] == '!';
            condition = {unset ? Condition::unset : Condition::set, parameter(words[0].substr(unset)), 0};
        } else if (words.size() == 2 && words[0] == "past" && ReadNumber(words[1], condition.value)) {
            condition.kind = Condition::past;
        } else if (words.size() == 3 && signs.count(words[1])) {
            condition = {signs.at(words[1]), parameter(words[0]), 0};
            if (words[2] == "true" || words[2] == "false")
                condition.value = words[2] == "true";
            else if (!ReadNumber(words[2], condition.value))
                Fail("\"" + words[2] + "\" is no number");
        } else if (words.size() != 1)
            Fail("\"" + part + "\" is no condition");
        conditions.push_back(condition);
    }
    // A move without conditions waits for the clip to be done instead of being taken at once.
    if (conditions.empty()) conditions.push_back({Condition::done});
    return conditions;
}

// "idle, run > attack: atk_b, done"
void ReadMove(const std::string& text, ControllerInfo& info) {
    // The first > is the arrow and must come before the colon; any later one belongs to a
    // comparison, as in "idle > run: speed > 2". Without a colon, colon is the text's size and the
    // conditions are empty.
    const std::size_t arrow = text.find('>');
    const std::size_t colon = std::min(text.find(':'), text.size());
    if (arrow == std::string::npos || arrow > colon) Fail("\"" + text + "\" is no move such as \"idle > attack: atk_b\"");
    const auto state = [&](const std::string& name) {
        const int found = info.FindState(name);
        if (found < 0) Fail("there is no state \"" + name + "\"");
        return found;
    };
    const std::vector<std::string> to = Split(text.substr(arrow + 1, colon - arrow - 1), ',');
    if (to.size() != 1) Fail("\"" + text + "\" leads nowhere");
    Move move{state(to[0]), false, ReadConditions(text.substr(std::min(colon + 1, text.size())), info)};
    // One trigger among the conditions is enough to mark the move. The index is tested first, so
    // that a negative one never reaches into parameters.
    for (const Condition& c : move.conditions) move.by_trigger |= c.parameter >= 0 && info.parameters[c.parameter].trigger;
    // Each state named on the left gets its own copy of the move, while * puts it into the list
    // that belongs to no single state. Moves keep the order in which they were read.
    for (const std::string& from : Split(text.substr(0, arrow), ','))
        (from == "*" ? info.any_moves : info.states[state(from)].moves).push_back(move);
}

// Looks for a clip in the controller's own clips first, so these hide registered ones of the same
// name. Text found in neither is read as a clip's line, named after the state.
std::shared_ptr<const Clip> ReadStateClip(const Data& clip, const std::string& state, const Data& own, const ControllerInfo& info) {
    if (clip.is_object()) return Clip::Read(state, clip);
    const std::string text = AsText(clip);
    if (const auto at = own.find(text); own.is_object() && at != own.end()) return Clip::Read(text, *at);
    if (const auto at = Clips().find(text); at != Clips().end()) return at->second;
    // Text without a blank or @ is taken for a misspelt name and not for a line, unless it looks
    // like a bare length such as "0.4s".
    if (text.find_first_of(" @") == std::string::npos && !(text.size() > 1 && text.back() == 's' && std::isdigit(text.front())))
        Fail("there is no clip \"" + text + "\" for the state \"" + state + "\" of " + info.name);
    return Clip::Read(state, clip);
}

void ReadState(const std::string& name, const Data& description, const Data& own_clips, ControllerInfo& info) {
    StateInfo state;
    state.name = name;
    const Data* clip = &description;
    if (description.is_object() && !description.contains("line")) {  // with one it is a clip itself
        clip = nullptr;
        for (const auto& [key, value] : description.items()) {
            if (key == "clip")
                clip = &value;
            else if (key == "loop")
                state.loop = value.get<bool>();
            else if (key == "speed")
                state.speed = value.get<float>();
            else if (key == "speed_by") {
                // Kept as an index, so the parameters must be complete before any state is read.
                state.speed_by = info.FindParameter(value.get<std::string>());
                if (state.speed_by < 0) Fail("there is no parameter \"" + AsText(value) + "\"");
            } else
                Fail("a state has no \"" + key + "\"");
        }
    } else
        state.loop = true;
    // A state may do without a clip; its pointer then stays null, and GatherTargets passes over
    // it.
    if (clip && !clip->is_null()) state.clip = ReadStateClip(*clip, name, own_clips, info);
    info.states.push_back(std::move(state));
}

// Each thing that clips change is known once to the controller, so that it can be put back.
void GatherTargets(ControllerInfo& info) {
    // Two clips that both turn the same path share one target index, while a new target is added
    // at the end. The track pointers stay good because each state holds its clip by shared pointer
    // and the clip is const from here on.
    for (StateInfo& state : info.states) {
        if (!state.clip) continue;
        for (const ClipTrack& track : state.clip->tracks) {
            auto at = std::find(info.targets.begin(), info.targets.end(), track.target);
            if (at == info.targets.end()) at = info.targets.insert(at, track.target);
            state.tracks.push_back({int(at - info.targets.begin()), &track});
        }
    }
}

}  // namespace

std::shared_ptr<const Clip> Clip::Read(const std::string& name, const Data& description) try {
    auto clip = std::make_shared<Clip>();
    clip->name = name;
    if (description.is_object()) {
        for (const auto& [key, value] : description.items()) {
            if (key == "line")
                ReadLine(AsText(value), *clip);
            else if (!value.is_object())
                Fail("\"" + key + "\" needs tracks such as { angle: 0 90 0.2 0 }");
            else
                for (const auto& [what, track] : value.items()) clip->tracks.push_back(ReadTrack(key, what, AsText(track)));
        }
    } else
        ReadLine(AsText(description), *clip);

    // Stable, so that methods at the same moment keep the order in which they were written.
    std::stable_sort(clip->events.begin(), clip->events.end(), [](const ClipEvent& a, const ClipEvent& b) { return a.at < b.at; });
    // Without a written length the clip ends at its last event or key: events at 0.05 and 0.3 give
    // 0.3. Tracks made of frames have no keys and add nothing here.
    float end = clip->events.empty() ? 0 : clip->events.back().at;
    for (const ClipTrack& track : clip->tracks)
        if (!track.keys.empty()) end = std::max(end, track.keys.back().at);
    if (!clip->fixed_length) clip->length = end;
    if (!clip->events.empty() && clip->events.back().at > clip->length)
        Fail(clip->events.back().method + " comes after the clip's end and would never be called");
    return clip;
} catch (const std::exception& error) { throw std::runtime_error("clip " + name + ": " + error.what()); }

// The clip is read before the registry is touched, so a failure leaves an earlier clip of that
// name in place.
void Clip::Make(const std::string& name, const Data& description) { Clips()[name] = Read(name, description); }

// Answers the index that conditions and speed_by store, or -1 if there is none, so callers must
// check before they use it.
int ControllerInfo::FindParameter(std::string_view parameter) const {
    for (std::size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].name == parameter) return int(i);
    return -1;
}
int ControllerInfo::FindState(std::string_view state) const {
    for (std::size_t i = 0; i < states.size(); ++i)
        if (states[i].name == state) return int(i);
    return -1;
}

Controller Controller::Make(const std::string& name, const Data& description) try {
    auto info = std::make_shared<ControllerInfo>();
    info->name = name;
    // A missing part becomes null, over which the loops below run zero times. Only the states must
    // not be missing.
    const auto part = [&](const char* key) {
        const auto at = description.find(key);
        return at == description.end() ? Data() : *at;
    };
    // Unknown keys are refused, so a misspelt part fails instead of being passed over.
    for (const auto& [key, value] : description.items())
        if (key == "look")
            info->look = AsText(value);
        else if (key != "parameters" && key != "states" && key != "moves" && key != "always" && key != "clips")
            Fail("a controller has no \"" + key + "\"");

    const Data parameters = part("parameters"), states = part("states"), moves = part("moves"), clips = part("clips");
    for (const auto& [key, value] : parameters.items()) {
        const bool trigger = value == "trigger";
        if (!trigger && !value.is_boolean() && !value.is_number())
            Fail("the parameter \"" + key + "\" begins with neither on, off nor a number");
        // Everything is kept as a number: false is 0, true is 1, and a trigger begins at 0, not
        // set.
        info->parameters.push_back({key, trigger ? 0 : value.is_boolean() ? value.get<bool>() : value.get<double>(), trigger});
    }
    for (const auto& [key, value] : states.items()) ReadState(key, value, clips, *info);
    if (info->states.empty()) Fail("it has no states");
    for (const Data& move : moves) ReadMove(AsText(move), *info);
    for (const Data& move : part("always")) ReadMove(AsText(move), *info);
    GatherTargets(*info);

    Controller controller;
    // Must come before the pointer is moved into the registry. That happens last, so a description
    // that fails leaves the earlier controller registered; those already handed out keep the old
    // info and no longer compare equal to the new one.
    controller.info = info;
    Controllers()[name] = std::move(info);
    return controller;
} catch (const std::exception& error) { throw std::runtime_error("controller " + name + ": " + error.what()); }

// An unknown name is logged and not thrown; the caller gets an empty controller, which tests as
// false and has an empty name.
Controller Controller::Named(const std::string& name) {
    Controller controller;
    const auto at = Controllers().find(name);
    if (at != Controllers().end())
        controller.info = at->second;
    else
        LogOnce(LogKind::error, "There is no controller \"" + name + "\"");
    return controller;
}

std::string Controller::Name() const { return info ? info->name : std::string(); }

}  // namespace engine
