/*
 * Reads a tune's text into notes with times in seconds, and renders those notes as stereo loops.
 * Reading goes in two passes: first every line is parsed into sections, whose rows hold marks
 * placed by fractions of a bar; then the sections named by "play" are walked in order, with a
 * running beat that turns marks into seconds. Within a section the chords have to be laid before
 * the parts, because strikes and degrees look up the chord that sounds at their time. The bass
 * octaves are chosen last, from the chords of the whole tune. Rendering sings each note, lays it
 * into its part, then adds walls and level for each layer.
 */
#include "pack/sound/tune.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <set>

#include "pack/sound/text.h"

namespace synth {

namespace {

// Semitones above the root. A ninth is 14, not 2, but above() and degree_key() fold it into one
// octave anyway. The lookup needs the exact spelling.
const std::map<std::string, std::vector<int>> chord_kinds = {
    {"", {0, 4, 7}},          {"m", {0, 3, 7}},         {"dim", {0, 3, 6}},        {"aug", {0, 4, 8}},         {"sus2", {0, 2, 7}},
    {"sus4", {0, 5, 7}},      {"6", {0, 4, 7, 9}},      {"m6", {0, 3, 7, 9}},      {"7", {0, 4, 7, 10}},       {"m7", {0, 3, 7, 10}},
    {"maj7", {0, 4, 7, 11}},  {"7sus4", {0, 5, 7, 10}}, {"m7b5", {0, 3, 6, 10}},   {"dim7", {0, 3, 6, 9}},     {"add9", {0, 4, 7, 14}},
    {"madd9", {0, 3, 7, 14}}, {"9", {0, 4, 7, 10, 14}}, {"m9", {0, 3, 7, 10, 14}}, {"maj9", {0, 4, 7, 11, 14}}};

// "Bbmaj7" or "C/E"
Chord read_chord(const Line& line, const std::string& name) {
    // key() takes small letters and, for a note without an octave, something to be near to; 60
    // serves as that, and % 12 then drops the octave again.
    auto note = [](std::string n) {
        n[0] = std::tolower(n[0]);
        const int k = key(n, 60);
        return k < 0 ? -1 : k % 12;
    };
    // The root takes two letters if a sharp or flat follows: "Bbmaj7" splits into "Bb" and "maj7",
    // "C/E" into "C", an empty kind and the bass "E". The max below keeps the length from wrapping
    // around when the slash comes before the end of the root.
    const size_t slash = std::min(name.find('/'), name.size()), root = name.find_first_of("#b") == 1 ? 2 : 1;
    auto kind = chord_kinds.find(name.substr(root, std::max(slash, root) - root));
    Chord c{name, 0, note(name.substr(0, root)), 0, {}};
    c.bass = slash + 1 < name.size() ? note(name.substr(slash + 1)) : c.root;
    if (c.root < 0 || c.bass < 0 || kind == chord_kinds.end()) line.fail('"' + name + "\" is no chord I know.");
    c.tones = kind->second;
    return c;
}

// Searches from the latest chord back. The search stops short of the first chord, so that one is
// the answer when no other fits; the list must not be empty. The millisecond forgives rounding
// between two ways to the same beat.
const Chord& chord_at(const Tune& tune, double seconds) {
    return *std::find_if(tune.chords.rbegin(), tune.chords.rend() - 1, [&](auto& c) { return c.start < seconds + .001; });
}

// The lowest key from "from" upwards that has the note's name: above(40, 7) is 43. The 120 keeps
// the remainder from becoming negative.
int above(int from, int note) { return from + (note - from + 120) % 12; }

// What an instrument plays for "1", "5" or "10" over this chord. Where the chord has no such note, its next one up.
int degree_key(const Chord& c, int degree, int from) {
    // "1" follows the bass, so over "C/E" it is an e; the other degrees count from the root.
    if (degree == 1) return above(from, c.bass);
    // Which degree each semitone above the root counts as: 3 and 4 are both thirds, 6 to 8 are
    // fifths. Over C, "5" finds 7, "10" finds 4 and adds an octave to make 16, and "6" finds
    // nothing and stays at 12, the root above.
    const int degrees[] = {1, 2, 2, 3, 3, 4, 5, 5, 5, 6, 7, 7};
    int best = 12;
    for (int tone : c.tones)
        if (degrees[tone % 12] > (degree - 1) % 7) best = std::min(best, tone % 12);
    return above(from, c.root) + (degree - 1) / 7 * 12 + best;
}

// Times are fractions of the mark's own bar, from 0 to 1. The value depends on the kind: a factor
// of loudness for a strike, the number of a degree, the key of a note.
struct Mark {
    double at, length;  // in bars
    std::string word;
    enum { rest, hold, strike, degree, note } kind = rest;
    double value = 0;
};
struct Row {
    Line line;
    std::vector<std::vector<Mark>> bars;
    // The key written last, kept across bars and further lines of the row, so that notes without
    // an octave stay near it. -1 until there is one.
    int last = -1;
};
struct Section {
    Curve loud = {{1}};
    std::map<std::string, Row> rows;
};

// The marks of a bar share it evenly; so do those in brackets the place of one. Answers where the bracket closes.
size_t share(const Line& line, const std::vector<std::string>& words, size_t i, double at, double length, std::vector<Mark>& bar) {
    // Where each mark of this level begins. A bracket counts once, by its opening, whatever is
    // inside.
    std::vector<size_t> places;
    size_t end = i;
    // Stops at the first ")" that this level didn't open, or at the end of the words. The caller
    // tells from this whether a bracket is open or one too many was closed.
    for (int depth = 0; end < words.size() && (depth > 0 || words[end] != ")"); ++end) {
        if (depth == 0) places.push_back(end);
        depth += (words[end] == "(") - (words[end] == ")");
    }
    if (places.empty()) line.fail("A bar is empty: a rest is a dot.");
    // Halving leaves 1 or 3 for 1, 2, 3, 4, 6, 8 or 12 marks, but not for 5, 7 or 9. The check for
    // an empty bar has to come first, as 0 could be halved forever.
    size_t odd = places.size();
    while (odd % 2 == 0) odd /= 2;
    if (odd != 1 && odd != 3) line.fail(std::to_string(places.size()) + " marks can't share a bar: one is missing, or too many.");
    length /= places.size();
    // In "c5 ( d e )" each place is half a bar: c5 is at 0, and the bracket hands on .5 and its
    // length, so d falls at .5 and e at .75.
    for (size_t place : places) {
        if (words[place] != "(")
            bar.push_back({at, length, words[place]});
        else if (share(line, words, place + 1, at, length, bar) == words.size())
            line.fail("A bracket never closes.");
        at += length;
    }
    return end;
}

// The first character decides between degree and note, since notes begin with a letter. Only a
// written note moves row.last: after c5, which is 72, a plain "b" is 71 and a plain "f#" is 78.
void read_mark(const Line& line, Row& row, Mark& m) {
    const std::map<std::string, double> strikes = {{"o", .55}, {"x", 1}, {"X", 1.25}};
    if (m.word == ".") return;
    if (m.word == "-")
        m.kind = Mark::hold;
    else if (auto s = strikes.find(m.word); s != strikes.end())
        m.kind = Mark::strike, m.value = s->second;
    else if (std::isdigit(m.word[0]))
        m.kind = Mark::degree, m.value = line.number(m.word);
    else if (int k = key(m.word, row.last); k >= 0)
        m.kind = Mark::note, m.value = row.last = k;
    else
        line.fail('"' + m.word + "\" is no note" + (row.last < 0 ? "; the first one of a row needs its octave, as in c5." : "."));
}

void read_row(Line& line, Row& row, bool chords) {
    row.line = line;
    // There is one bar before the first "|", and each "|" opens another. A "|" at the end
    // therefore leaves an empty bar, which share() refuses.
    std::vector<std::vector<std::string>> bars(1);
    while (line.more()) {
        std::string word, spaced;
        // Sets brackets apart, so that "(c5" is read as two words.
        for (char c : line.next("")) spaced += c == '(' || c == ')' ? std::string{' ', c, ' '} : std::string{c};
        for (std::istringstream in(spaced); in >> word;)
            if (word == "|")
                bars.emplace_back();
            else
                bars.back().push_back(word);
    }
    for (auto& words : bars) {
        auto& bar = row.bars.emplace_back();
        if (share(line, words, 0, 0, 1, bar) < words.size()) line.fail("A bracket closes that never opened.");
        // Chords are read here just to report mistakes with the right line. They are read again in
        // add(), where their time is known.
        for (auto& m : bar)
            if (!chords)
                read_mark(line, row, m);
            else if (m.word != "-")
                read_chord(line, m.word);
    }
}

// A bass walks: over the whole tune each chord's notes lie in the octave that leaps least.
void lead(Part& part, const std::vector<Chord>& chords) {
    // The cheapest way up to the current chord that ends in the lower (0) or the upper (1) octave,
    // with the choice made for each chord so far. Keeping these two is enough to find the best way
    // through all chords.
    struct Way {
        double leaps;
        std::vector<int> up;
    };
    const int lowest = part.sound.from, reach = 16;
    std::array<Way, 2> ways{Way{0, {}}, Way{0, {}}};
    auto root = [&](size_t i, int up) { return above(lowest, chords[i].bass) + 12 * up; };
    for (size_t i = 0; i < chords.size(); ++i) {
        std::array<Way, 2> next{Way{1e9, {}}, Way{1e9, {}}};
        for (int up : {0, 1})
            for (int before : {0, 1}) {
                // A root more than 16 semitones above the lowest key is out of reach. That way
                // keeps its 1e9 and can't be continued, while the lower octave, at most 11 above,
                // is always open.
                if (root(i, up) > lowest + reach) continue;
                const int leap = i > 0 ? root(i, up) - root(i - 1, before) : 0;
                // Squares make one big leap dearer than several small ones, and height costs a
                // little. With 28 as the lowest key, b at 35 to e costs 49 down to 28, but 25 +
                // 3.6 up to 40.
                const double leaps = ways[before].leaps + leap * leap + .3 * (root(i, up) - lowest);
                if (leaps < next[up].leaps) next[up] = {leaps, ways[before].up}, next[up].up.push_back(up);
            }
        ways = next;
    }
    const auto& up = ways[ways[1].leaps < ways[0].leaps].up;
    // Each note moves with the chord it sounds over, fifths along with roots. Notes written by
    // name stay where they were put.
    for (Note& n : part.notes) {
        size_t i = chords.size() - 1;
        while (i > 0 && chords[i].start > n.start + .001) --i;
        if (!n.own) n.key += 12 * up[i];
    }
}

class Score {
public:
    Score(const std::string& file, const std::vector<Sound>& band) : band(band) {
        // Nothing is timed until all lines are read, so "play" may stand above its sections, and
        // the last "tempo", "beats" and "swing" hold for the whole tune. Mistakes in the lines are
        // thrown from here, before any section is laid.
        each_line(file, [&](Line& line) { read(line); });
        if (order.words.empty()) throw std::runtime_error(file + ": No line begins with \"play\" and names the sections.");
        // The copy of the "play" line has already moved past its first word, so this goes on with
        // the names.
        while (order.more()) {
            auto s = sections.find(order.next(""));
            if (s == sections.end()) order.fail("There is no section \"" + order.words[order.at - 1] + "\".");
            add(s->second);
        }
        tune.length = seconds(beat);
        for (Part& part : tune.parts)
            if (part.sound.group == "below") lead(part, tune.chords);
    }
    Tune tune;

private:
    void read(Line& line) {
        const std::string word = line.next("");
        auto number = [&] { return line.number(line.next("A number")); };
        auto positive = [&] {
            const double value = number();
            if (value <= 0) line.fail('"' + word + "\" has to be more than 0.");
            return value;
        };
        if (word == "tempo")
            tempo = positive();
        else if (word == "beats")
            beats = positive();
        else if (word == "swing") {
            if (swing = number(); swing < .1 || swing > .9) line.fail("Swing is where a beat is cut in two: .5 is even, .64 lilts.");
        } else if (word == "room")
            tune.room = positive();
        else if (word == "level")
            tune.level = number();
        else if (word == "once")
            tune.once = true;
        else if (word == "play")
            order = line;
        else if (word == "section")
            read_section(line);
        else if (word == "band" || word == "fight") {
            // Pairs of a name and its dB. They have to stand above the rows, which are accepted
            // only for parts already listed.
            while (line.more()) {
                const std::string name = line.next("");
                auto sound = std::find_if(band.begin(), band.end(), [&](auto& b) { return b.name == name; });
                if (sound == band.end()) line.fail("The band has no \"" + name + "\".");
                tune.parts.push_back({*sound, number(), word == "fight", {}});
            }
        } else {
            if (word != "chords" && std::none_of(tune.parts.begin(), tune.parts.end(), [&](auto& p) { return p.sound.name == word; }))
                line.fail('"' + word + "\" plays in neither \"band\" nor \"fight\".");
            if (!now) line.fail("A \"section\" has to begin first.");
            // A row may go on in further lines of its name; the first replaces what "like" brought.
            if (begun.insert(word).second) now->rows[word] = {};
            read_row(line, now->rows[word], word == "chords");
        }
    }

    void read_section(Line& line) {
        const std::string name = line.next("The section's name");
        Section s;
        while (line.more()) {
            // Any word but "like" is the loudness over the section: ".6>1" swells from .6 to 1.
            // "like" brings the rows of the other section, not its loudness.
            if (line.peek() != "like") {
                s.loud.points.clear();
                for (std::istringstream in(line.next("")); in;)
                    if (std::string v; std::getline(in, v, '>')) s.loud.points.push_back(line.number(v));
                continue;
            }
            line.next("");
            auto other = sections.find(line.next("Another section's name"));
            if (other == sections.end()) line.fail("There is no such section above.");
            s.rows = other->second.rows;
        }
        // The pointer stays good while further sections are added, because a map doesn't move its
        // elements.
        now = &(sections[name] = s);
        begun.clear();
    }

    // Beats to seconds. Whole beats stay in place and the middle of a beat moves to the swing: at
    // tempo 100 and swing .64, beat 2.5 becomes 2.64 * .6 = 1.584 seconds.
    double seconds(double at) const {
        const double whole = std::floor(at), part = at - whole;
        return (whole + (part < .5 ? part * 2 * swing : swing + (part - .5) * 2 * (1 - swing))) * 60 / tempo;
    }

    void add(const Section& s) {
        auto chords = s.rows.find("chords");
        if (chords == s.rows.end()) order.fail("A section has no \"chords\", which also tell its length.");
        const size_t bars = chords->second.bars.size();
        for (size_t b = 0; b < bars; ++b) {
            tune.bars.push_back(seconds(beat + b * beats));
            for (auto& m : chords->second.bars[b]) {
                // A "-" lets the last chord go on, even one from the section before. At the very
                // start there is none, so the "-" is read as a chord and fails.
                if (m.word == "-" && !tune.chords.empty()) continue;
                tune.chords.push_back(read_chord(chords->second.line, m.word));
                tune.chords.back().start = seconds(beat + (b + m.at) * beats);
            }
        }
        for (auto& part : tune.parts)
            if (auto row = s.rows.find(part.sound.name); row != s.rows.end()) {
                auto& own = row->second.bars;
                // A shorter row repeats until the section is full: 2 bars fit 8, but 3 don't.
                if (bars % own.size())
                    row->second.line.fail(std::to_string(own.size()) + " bars don't fill the section's " + std::to_string(bars) + '.');
                // A "-" that opens a section must not prolong a note of another part or of the
                // section before. Between the bars of one section it may.
                sounding = 0;
                for (size_t b = 0; b < bars; ++b)
                    for (auto& m : own[b % own.size()]) add(part, m, b, s.loud.at((b + m.at) / bars));
            }
        beat += bars * beats;
    }

    void add(Part& part, const Mark& m, size_t bar, double loud) {
        const double at = beat + (bar + m.at) * beats, start = seconds(at), end = seconds(at + m.length * beats);
        // Moves the end of the latest notes, all of them if they are a chord. After a rest there
        // are none, and the "-" stays silent.
        if (m.kind == Mark::hold) {
            for (size_t i = part.notes.size() - sounding; i < part.notes.size(); ++i) part.notes[i].length = end - part.notes[i].start;
            return;
        }
        sounding = 0;
        if (m.kind == Mark::rest) return;
        // The first mark of a bar is the loudest, other whole beats are a little softer, and what
        // falls between is softest.
        loud *= m.at == 0 ? 1 : at == std::floor(at) ? .94 : .87;
        if (m.kind == Mark::strike) loud *= m.value;
        auto note = [&](int key) { part.notes.push_back({start, end - start, key, loud, m.kind == Mark::note}), ++sounding; };

        const Chord& c = chord_at(tune, start);
        // A strike plays the whole chord, except on a drum, which gets 69 and so 440 Hz. From four
        // tones on, the count begins at 1 and skips the root: Cmaj7 from 60 gives 64, 67 and 71.
        if (m.kind == Mark::note)
            note(m.value);
        else if (m.kind == Mark::degree)
            note(degree_key(c, m.value, part.sound.from));
        else if (part.sound.drum())
            note(69);
        // Rich chords leave their root to the bass. Kept within one octave, they lead smoothly by themselves.
        else
            for (size_t t = c.tones.size() > 3; t < c.tones.size(); ++t) note(above(part.sound.from, c.root + c.tones[t]));
    }

    const std::vector<Sound>& band;
    double tempo = 100, beats = 4, swing = .5, beat = 0;
    std::map<std::string, Section> sections;
    Section* now = nullptr;
    std::set<std::string> begun;
    Line order;
    size_t sounding = 0;  // how many notes a "-" prolongs
};

// What rings on at the end belongs to the beginning, so that the loop has no seam.
void lay(Samples& out, const Samples& sound, double start, double loud, bool once) {
    size_t at = start * rate;
    for (float x : sound) {
        // Checked at each sample, so even a sound longer than the loop wraps round as often as it
        // needs.
        if (at >= out.size()) {
            if (once) return;
            at -= out.size();
        }
        out[at++] += x * loud;
    }
}

}  // namespace

Tune read_tune(const std::string& file, const std::vector<Sound>& band) { return Score(file, band).tune; }

std::string melodies(const Tune& tune) {
    const char* const names[] = {"c", "c#", "d", "eb", "e", "f", "f#", "g", "ab", "a", "bb", "b"};
    std::string out;
    for (auto& part : tune.parts) {
        size_t last = 0;
        for (size_t i = 0; i < part.notes.size(); ++i) {
            auto& n = part.notes[i];
            if (!n.own) continue;
            const Chord& c = chord_at(tune, n.start);
            // Counts the bars that have begun by now, so the first bar is 1 and 0 can mean that
            // nothing is written yet.
            const size_t bar = std::upper_bound(tune.bars.begin(), tune.bars.end(), n.start + .001) - tune.bars.begin();
            if (last == 0) out += part.sound.name;
            if (last != bar) out += (bar < 10 ? "\n   " : "\n  ") + std::to_string(bar) + "  " + (c.name + "        ").substr(0, 8);
            last = bar;

            // Over C an f followed by e passes, as 1 semitone is a step; followed by c above it is
            // marked. The last note has no step to leave by.
            bool rubs = n.key % 12 != c.bass && (i + 1 == part.notes.size() || std::abs(part.notes[i + 1].key - n.key) > 2);
            for (int tone : c.tones) rubs &= (c.root + tone) % 12 != n.key % 12;
            out += ' ' + std::string(names[n.key % 12]) + std::to_string(n.key / 12 - 1) + (rubs ? "!" : "");
        }
        if (last > 0) out += '\n';
    }
    return out;
}

std::vector<Stereo> play(const Tune& tune) {
    const size_t length = (tune.length + (tune.once ? 3 : 0)) * rate;
    const bool fights = std::any_of(tune.parts.begin(), tune.parts.end(), [](auto& p) { return p.fight; });
    std::vector<Stereo> layers(fights ? 2 : 1, {Samples(length), Samples(length)});
    std::vector<Samples> to_walls(layers.size(), Samples(length));

    for (auto& part : tune.parts) {
        const Sound& s = part.sound;
        const size_t sides = s.wide > 0 ? 2 : 1;
        std::vector<Samples> heard(sides, Samples(length));
        // Notes of the same key, millisecond, twentieth of loudness and take are sung once and
        // reused. The map belongs to one part, as the key doesn't name the sound.
        std::map<std::array<int, 4>, Samples> sung;
        int strummed = 0;
        for (size_t i = 0; i < part.notes.size(); ++i) {
            auto& n = part.notes[i];
            // Notes that start together follow each other in the list, so this counts 0, 1, 2
            // through a chord and each waits one strum longer.
            strummed = i > 0 && part.notes[i - 1].start == n.start ? strummed + 1 : 0;
            for (size_t side = 0; side < sides; ++side) {
                // Drums go through four variants in turn; other instruments use one for each side,
                // so that the halves of a section differ.
                const int take = s.drum() ? i % 4 : side;
                const double detuned = n.key + (sides - 1) * s.wide * (side - .5);
                Samples& note = sung[{n.key, int(n.length * 1000), int(n.loud * 20), take}];
                if (note.empty()) note = sing(s, 440 * std::exp2((detuned - 69) / 12), n.length, std::min(n.loud, 1.), take);
                lay(heard[side], note, n.start + strummed * s.strum, n.loud, tune.once);
            }
        }
        // The seat becomes an angle from 0 to a quarter turn, which keeps the power equal across
        // the seats. In the middle both sides get a factor of 1, at -1 the left gets 1.41 and the
        // right nothing.
        const double by = gain(part.level - loudness(heard[0])), seat = (s.pan + 1) * std::numbers::pi / 4;
        for (size_t i = 0; i < length; ++i) {
            const double left = heard[0][i] * by, right = heard[sides - 1][i] * by;
            layers[part.fight].left[i] += left * std::cos(seat) * std::numbers::sqrt2;
            layers[part.fight].right[i] += right * std::sin(seat) * std::numbers::sqrt2;
            to_walls[part.fight][i] += s.room * (left + right) / 2;
        }
    }

    for (size_t l = 0; l < layers.size(); ++l) {
        Room walls(tune.room);
        // A loop begins with the walls still answering its end, so they first hear the last
        // stretch, and what they answer to it is dropped. A short tune is heard from its start.
        if (!tune.once)
            for (size_t i = length - std::min<size_t>(length, 2 * tune.room * rate); i < length; ++i) walls.run(to_walls[l][i]);
        Samples all(length);
        for (size_t i = 0; i < length; ++i) {
            auto [left, right] = walls.run(to_walls[l][i]);
            all[i] = ((layers[l].left[i] += left) + (layers[l].right[i] += right)) / 2;
        }
        // Where there are fights, they are to be heard coming.
        const double by = gain(tune.level - (fights && l == 0 ? 3 : 0) - loudness(all));
        // One gain for both sides keeps the seats in place. At a level of -23 with fights, the
        // calm layer comes to -26 dB and the fighting one to -23, each measured alone.
        for (Samples* side : {&layers[l].left, &layers[l].right})
            for (float& x : *side) x *= by;
    }
    return layers;
}

}  // namespace synth
