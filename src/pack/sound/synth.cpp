/*
 * Turns lines of words into sounds, and sounds into samples. read_sounds fills each Sound with
 * layers, which sing mixes: for every layer, add runs a Source through the optional mouth and
 * filters and shapes it with an envelope. play builds a finished effect on top of sing, with
 * variation, room, limiting, looping or trimming, and a set loudness. Chance comes from Dice,
 * seeded by the sound's name and take, so the same input gives the same samples again.
 */
#include "pack/sound/synth.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <cstdint>
#include <map>
#include <numbers>

#include "pack/sound/text.h"

namespace synth {

namespace {

constexpr double tau = 2 * std::numbers::pi;
constexpr size_t stride = 16;  // samples between two looks at the curves

// A hash of the name and the take number seeds a small shift generator. Another take is another
// sequence; the same take repeats exactly.
class Dice {
public:
    Dice(const std::string& name, int take) {
        for (char c : name + char('0' + take)) state = (state ^ std::uint8_t(c)) * 16777619u;
        // A state of 0 would stay 0 through all shifts, so one bit is set.
        state |= 1;
    }
    double roll() {  // from -1 to 1
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        return state / 2147483648. - 1;
    }

private:
    std::uint32_t state = 2166136261u;
};

// A struck thing rings in several ways: how high, how loud, and how long next to the lowest one.
struct Mode {
    double ratio, loud, life;
};
// Fourteen overtones, each a little sharper than a whole multiple, as in a stiff string: the tenth
// lies at 10.10 instead of 10. Higher ones die sooner, and a negative loudness only turns the wave
// over.
std::vector<Mode> string_modes() {
    std::vector<Mode> modes;
    for (int n = 1; n < 15; ++n)
        modes.push_back({n * std::sqrt(1 + .0002 * n * n), std::sin(n * .66) / std::pow(n, 1.2), 1 / (1 + .3 * (n - 1))});
    return modes;
}
const std::map<std::string, std::vector<Mode>> struck = {
    {"string", string_modes()},
    {"bell", {{.5, .35, 1}, {1, .8, .8}, {1.19, .4, .6}, {1.5, .2, .5}, {2, .6, .5}, {2.74, .25, .3}, {3.76, .15, .2}}},
    {"glass", {{1, 1, 1}, {2.76, .35, .45}, {5.4, .16, .25}, {8.93, .06, .12}}},
    {"wood", {{1, 1, 1}, {3.93, .35, .3}, {9.6, .12, .12}}},
    {"skin", {{1, 1, 1}, {1.59, .6, .6}, {2.14, .4, .45}, {2.65, .25, .35}, {2.92, .2, .3}}},
    {"metal", {{1, .7, 1}, {1.48, .6, .9}, {2.17, .6, .8}, {2.69, .5, .7}, {3.36, .45, .55}, {4.53, .35, .45}, {5.97, .25, .3}}}};

enum Kind { sine, tri, saw, square, fm, white, pink, brown, grit, crackle, rings };
const std::map<std::string, Kind> sources = [] {
    std::map<std::string, Kind> all = {{"sine", sine},   {"tri", tri},   {"saw", saw},     {"square", square}, {"fm", fm},
                                       {"white", white}, {"pink", pink}, {"brown", brown}, {"grit", grit},     {"crackle", crackle}};
    // `struck` has to be defined above this map, since both are filled at start in the order of
    // the file.
    for (auto& [name, modes] : struck) all[name] = rings;
    return all;
}();

// Gives one layer's raw wave, sample by sample. aim sets pitch and shape and must come before the
// first next; next then keeps its own phase, so aiming again mid-sound makes no jump. It holds
// references to the layer and the dice, which must outlive it.
class Source {
public:
    Source(const Layer& l, Dice& dice) : layer(l), dice(dice), kind(sources.at(l.source)) {
        // Silence is where every wave begins.
        phase = kind == tri ? .25 : kind == saw ? .5 : 0;
        if (kind != rings) return;
        // The envelope in add already falls by exp(-5) over `fall`, so only the extra decay is put
        // in here. A life of 1 needs none; a life of .5 adds another exp(-5) and dies twice as
        // fast. Each tone starts on the real axis, where its imaginary part, the one heard, is 0.
        for (auto& m : struck.at(l.source))
            ringing.push_back({m.ratio, std::exp(-5 * (1 / m.life - 1) / (std::max(l.fall, .002) * rate)), m.loud, {}});
    }

    void aim(double hz, double t) {
        // The step is the share of a cycle that passes in one sample, kept below half, beyond
        // which pitches fold back.
        step = std::min(hz / rate, .45);
        duty = std::clamp(layer.duty.at(t), .02, .98);
        depth = layer.depth.at(t);
        // An overtone too high for the rate is silenced rather than folded back: with a step of
        // .1, ratio 5.4 would give .54. Once its turn is 0 it stays silent, even if the pitch
        // falls later.
        for (auto& r : ringing) r.turn = step * r.ratio < .4 ? std::polar(r.fade, tau * step * r.ratio) : 0;
    }

    double next() {
        phase += step;
        phase -= std::floor(phase);
        switch (kind) {
            case sine: return std::sin(tau * phase);
            case tri: return 4 * std::abs(phase - .5) - 1;
            case saw: return .8 * (2 * phase - 1 - edge(phase));
            case square:
                // Taking off twice the duty centres the wave: a duty of .25 gives 1.5 for a
                // quarter of the cycle and -.5 for the rest. The two edges round the rise at 0 and
                // the fall at `duty`.
                return .7 * ((phase < duty ? 2 : 0) - 2 * duty + edge(phase) - edge(phase < duty ? phase + 1 - duty : phase - duty));
            // A second sine, `ratio` times as fast, pushes the phase of the first to and fro by up
            // to `depth` radians.
            case fm: other += step * layer.ratio; return std::sin(tau * phase + depth * std::sin(tau * other));
            case white: return dice.roll();
            case pink: {
                const double w = dice.roll();
                // Three smoothers of different slowness, added up, let the noise fall off gently
                // towards the treble.
                a = .99765 * a + .099 * w, b = .963 * b + .2965 * w, c = .57 * c + 1.0527 * w;
                return .3 * (a + b + c + .1848 * w);
            }
            // A running sum of noise; the division pulls it back towards 0, so it can't wander
            // off.
            case brown: return 3.5 * (a = (a + .02 * dice.roll()) / 1.02);
            // The phase is below one step just after it wraps, so a new value is rolled once a
            // cycle and held until the next.
            case grit: return phase < step ? a = dice.roll() : a;
            // A roll falls below 2 * step - 1 with a chance of `step`, which makes about as many
            // clicks a second as the pitch has hertz.
            case crackle: return dice.roll() < 2 * step - 1 ? 4 * dice.roll() : 0;
            case rings: break;
        }
        double sum = 0;
        for (auto& r : ringing) {
            sum += r.now.imag();
            // The library's product also minds infinities, and takes twice as long.
            const double x = r.now.real(), y = r.now.imag(), u = r.turn.real(), v = r.turn.imag();
            // Multiplying by `turn` rotates the tone by one sample and fades it at once, with no
            // sine to work out.
            r.now = {x * u - y * v, x * v + y * u};
        }
        return .7 * sum;
    }

private:
    // Rounds a jump, so that high notes don't whistle.
    double edge(double p) const {
        // p is the place in the cycle, counted from the jump. Within a step of it this runs from
        // -1 to 0 after the jump, and from 0 to 1 before it; subtracted from a saw, it leads both
        // sides to 0.
        if (p < step) return p /= step, 2 * p - p * p - 1;
        if (p > 1 - step) return p = (p - 1) / step, p * p + 2 * p + 1;
        return 0;
    }

    struct Ringing {
        double ratio, fade;
        std::complex<double> now, turn;
    };
    const Layer& layer;
    Dice& dice;
    Kind kind;
    std::vector<Ringing> ringing;
    double step = 0, phase = 0, other = 0, duty = .5, depth = 0, a = 0, b = 0, c = 0;
};

const std::map<char, std::array<double, 3>> vowels = {
    {'a', {800, 1250, 2700}}, {'e', {450, 1900, 2600}}, {'i', {300, 2200, 3000}}, {'o', {450, 850, 2600}}, {'u', {320, 700, 2400}}};

struct Mouth {
    std::array<Filter, 3> formants;

    // Glides through the vowels over the whole layer: "ai" has its first formant at 800 to begin
    // with, at 550 halfway and at 300 in the end. A single vowel stands still.
    void aim(const std::string& say, double throat, double t) {
        const double way = t * (say.size() - 1);
        const size_t i = way;
        auto &from = vowels.at(say[i]), &to = vowels.at(say[std::min(i + 1, say.size() - 1)]);
        for (int f = 0; f < 3; ++f) formants[f].aim(throat * std::lerp(from[f], to[f], way - i), 7);
    }
    double run(double in) { return 3 * formants[0].run(in).band + 1.8 * formants[1].run(in).band + .9 * formants[2].run(in).band; }
};

// Mixes one layer into `out`, which grows if the layer ends later, so layers may overlap in any
// order.
void add(Samples& out, const Layer& l, double note, double length, double loud, Dice& dice) {
    // A held layer takes its hold from the note's length, so that the fall starts when the note
    // ends. The least fall keeps the divisions below away from 0.
    const double hold = l.held ? std::max(length - l.hit, 0.) : l.hold, fall = std::max(l.fall, .002);
    const size_t begin = l.at * rate, count = (l.hit + hold + fall) * rate;
    out.resize(std::max(out.size(), begin + count));

    auto envelope = [&](double s) {
        const double gone = (s - l.hit - hold) / fall;
        // The bare exponential would stop at exp(-5) with a click; shifted and stretched, it runs
        // from 1 to exactly 0. Halfway it is about .08. With a hit of 0 the first case is never
        // taken.
        return s < l.hit ? s / l.hit : gone < 0 ? 1 : gone > 1 ? 0 : (std::exp(-5 * gone) - std::exp(-5.)) / (1 - std::exp(-5.));
    };
    // A single point of 0 or less means that the curve is off, and its filter is skipped.
    auto used = [](const Curve& c) { return c.points.size() > 1 || c.points[0] > 0; };
    const bool low = used(l.low), high = used(l.high), band = used(l.band), chop = used(l.chop), speaks = !l.vowel.empty();
    Source source(l, dice);
    Filter lows, highs, bands;
    Mouth mouth;
    double level = 0, cut = 0;

    for (size_t i = 0; i < count; i += stride) {
        const double t = double(i) / count, s = double(i) / rate;
        // Jumping pitches last `step` seconds each, and the last one stays: with a step of .1,
        // second .25 is on the third. Otherwise the curve glides over the whole layer.
        double hz = l.jumps ? l.pitch.points[std::min<size_t>(s / std::max(l.step, .001), l.pitch.points.size() - 1)] : l.pitch.at(t);
        if (l.played) hz *= note;
        // `shake` is in semitones, `speed` in swings a second.
        source.aim(hz * std::exp2(l.shake.at(t) * std::sin(tau * l.speed * s) / 12), t);
        if (speaks) mouth.aim(l.vowel, l.throat, t);
        if (low) lows.aim(l.low.at(t) * (.4 + .6 * loud), .7 * std::pow(16, l.res));  // softly played is also duller
        if (high) highs.aim(l.high.at(t), .7);
        if (band) bands.aim(l.band.at(t), 1 + 11 * l.res);
        // The level is worked out for the end of the stretch and reached in equal steps, or every
        // 16th sample would bring a small jump.
        double next = envelope(s + double(stride) / rate) * l.vol.at(t);
        // `cut` adds up cycles, so the chopping can change its speed without a break.
        if (chop) next *= .5 + .5 * std::cos(tau * (cut += l.chop.at(t) * stride / rate));

        const double slope = (next - level) / stride;
        for (size_t j = begin + i; j < begin + std::min(i + stride, count); ++j) {
            double x = source.next();
            if (speaks) x = mouth.run(x);
            if (low) x = lows.run(x).low;
            if (high) x = highs.run(x).high;
            if (band) x = bands.run(x).band;
            out[j] += x * (level += slope);
        }
    }
}

float peak(const Samples& s) {
    float top = 0;
    for (float x : s) top = std::max(top, std::abs(x));
    return top;
}

// ---- The words of a line

const std::map<std::string, double Layer::*> layer_numbers = {{"at", &Layer::at},     {"hit", &Layer::hit},     {"hold", &Layer::hold},
                                                              {"fall", &Layer::fall}, {"step", &Layer::step},   {"speed", &Layer::speed},
                                                              {"res", &Layer::res},   {"ratio", &Layer::ratio}, {"throat", &Layer::throat}};
const std::map<std::string, Curve Layer::*> layer_curves = {{"vol", &Layer::vol},     {"low", &Layer::low},   {"high", &Layer::high},
                                                            {"band", &Layer::band},   {"duty", &Layer::duty}, {"depth", &Layer::depth},
                                                            {"shake", &Layer::shake}, {"chop", &Layer::chop}};
// These belong to the whole sound, and read_words takes them even in the middle of a layer.
const std::map<std::string, double Sound::*> sound_numbers = {{"drive", &Sound::drive}, {"echo", &Sound::echo},   {"again", &Sound::again},
                                                              {"room", &Sound::room},   {"level", &Sound::level}, {"takes", &Sound::takes},
                                                              {"loops", &Sound::loops}, {"most", &Sound::most},   {"pan", &Sound::pan},
                                                              {"wide", &Sound::wide},   {"strum", &Sound::strum}};

// Reads values parted by > or a comma, each a number or a note. Key 69 is 440 Hz, so key 57, an
// octave lower, gives 220. At least one point comes out, which Curve::at relies on.
Curve read_curve(const Line& line, const std::string& text) {
    Curve c;
    for (size_t i = 0; i <= text.size();) {
        const size_t end = std::min(text.find_first_of(">,", i), text.size());
        const std::string word = text.substr(i, end - i);
        c.points.push_back(key(word) < 0 ? line.number(word) : 440 * std::exp2((key(word) - 69) / 12.));
        i = end + 1;
    }
    return c;
}

// The pitch after a source may be left out: a word that starts with neither a star nor a digit and
// isn't a note is left for read_words. A star makes the pitch a multiple of the note played;
// without it the pitch is fixed.
void read_source(Line& line, Layer& l) {
    l.played = l.source != "white" && l.source != "pink" && l.source != "brown";
    if (!line.more()) return;
    const std::string& pitch = line.peek();
    if (pitch[0] != '*' && !std::isdigit(pitch[0]) && key(pitch.substr(0, pitch.find_first_of(">,"))) < 0) return;
    l.played = pitch[0] == '*';
    l.jumps = pitch.find(',') != std::string::npos;
    // `played` counts as 1 here and skips the star.
    l.pitch = read_curve(line, pitch.substr(l.played));
    ++line.at;
}

// As if the thing were of another size: pitch moves whatever has a frequency, time whatever lasts.
void rescale(Layer& l, double pitch, double time) {
    // Multiplying leaves a 0 at 0, so filters that are off stay off. `hit` keeps its length.
    for (Curve* c : {&l.pitch, &l.low, &l.high, &l.band})
        for (double& hz : c->points) hz *= pitch;
    l.throat *= pitch;
    for (double* s : {&l.at, &l.hold, &l.fall, &l.step}) *s *= time;
}

// Works from left to right on s. A source word opens a layer, the words after it shape that layer,
// and + closes it, after which another source may follow.
void read_words(Line& line, Sound& s, const std::vector<Sound>& known) {
    Layer* l = nullptr;
    while (line.more()) {
        const std::string word = line.next("");
        auto value = [&] { return line.next("What \"" + word + "\" is worth"); };
        auto number = [&] { return line.number(value()); };
        if (word == "+") {
            l = nullptr;
        } else if (sources.count(word)) {
            if (l) line.fail("Put a + before \"" + word + "\".");
            l = &s.layers.emplace_back();
            l->source = word;
            read_source(line, *l);
        } else if (auto w = sound_numbers.find(word); w != sound_numbers.end()) {
            s.*w->second = number();
        } else if (word == "like") {
            const std::string name = value();
            auto other = std::find_if(known.begin(), known.end(), [&](auto& k) { return k.name == name; });
            if (other == known.end()) line.fail("No line above is called \"" + name + "\".");
            Sound mine = *other;
            // All else comes from the other sound, even what this line has set before, so "like"
            // belongs in front of the words that alter the copy.
            mine.name = s.name, mine.group = s.group, mine.most = s.most;
            s = mine;
        } else if (word == "pitch" || word == "time") {
            const double by = number();
            // Only the layers present so far are scaled; one added later keeps the numbers it is
            // written with.
            for (auto& layer : s.layers)
                if (word == "pitch")
                    rescale(layer, by, 1);
                else
                    rescale(layer, 1, by);
        } else if (word == "from") {
            if ((s.from = key(value())) < 0) line.fail("\"from\" wants a note, such as c4.");
        } else if (auto w = layer_numbers.find(word); l && w != layer_numbers.end()) {
            l->*w->second = number();
        } else if (auto w = layer_curves.find(word); l && w != layer_curves.end()) {
            l->*w->second = read_curve(line, value());
        } else if (l && word == "held") {
            l->held = true;
        } else if (l && word == "vowel") {
            l->vowel = value();
            if (l->vowel.find_first_not_of("aeiou") != std::string::npos) line.fail("Vowels are a, e, i, o and u.");
        } else {
            line.fail('"' + word + "\" is no word for " + (l ? l->source : "a whole sound") + '.');
        }
    }
}

}  // namespace

// 20 dB is ten times the height, and 6 dB about twice.
double gain(double dB) { return std::pow(10, dB / 20); }

// t runs from 0 to 1 over all points, and values outside are held at the ends. Between 100 and 400
// the middle is 200, by ratio; if either point is 0 or less, it is the plain average.
double Curve::at(double t) const {
    if (points.size() == 1) return points[0];
    const double way = std::clamp(t, 0., 1.) * (points.size() - 1);
    // Held to the last pair, so that t = 1 ends on the last point and not beyond it.
    const size_t i = std::min<size_t>(way, points.size() - 2);
    const double from = points[i], to = points[i + 1];
    // Ears hear ratios.
    return from > 0 && to > 0 ? from * std::pow(to / from, way - i) : std::lerp(from, to, way - i);
}

bool Sound::drum() const {
    return std::none_of(layers.begin(), layers.end(), [](auto& l) { return l.played; });
}

// A line in brackets sets what the sounds below it start from; each sound is a copy of its group
// with its own words on top. Groups and names are shared by all files, so "like" can reach back
// into an earlier one. Only a sound without mistakes is kept.
Sounds read_sounds(const std::vector<std::string>& files) {
    Sounds sounds;
    std::map<std::string, Sound> groups;
    std::map<std::string, std::string> places;
    for (const std::string& file : files) {
        std::string group;
        const auto read = [&](Line& line) {
            const std::string name = line.next("");
            if (name[0] == '[') {
                group = name.substr(1, name.find(']') - 1);
                groups[group].group = group;
                return read_words(line, groups[group], sounds.right);
            }
            Sound s = groups[group];
            s.name = name;
            read_words(line, s, sounds.right);
            if (s.layers.empty()) line.fail('"' + name + "\" has no source, such as sine or pink.");
            if (const auto [other, fresh] = places.emplace(name, line.where); !fresh)
                line.fail("There is already a \"" + name + "\" in " + other->second.substr(0, other->second.size() - 2) + '.');
            sounds.right.push_back(s);
        };
        try {
            // A mistake is noted and the next file is still read.
            each_line(file, read);
        } catch (const std::runtime_error& e) { sounds.wrong += std::string(e.what()) + '\n'; }
    }
    return sounds;
}

Samples sing(const Sound& s, double hz, double length, double loud, int take) {
    Samples out;
    Dice dice(s.name, take);
    for (auto& l : s.layers) add(out, l, hz, length, loud, dice);
    // Bends the wave without changing its peak: at a drive of 3, half the peak rises to about .91
    // of it. A drive of 0 would divide by 0.
    if (const float top = peak(out); s.drive > 0 && top > 0)
        for (float& x : out) x = top * std::tanh(s.drive * x / top) / std::tanh(s.drive);
    if (s.echo > 0) {
        const double again = std::clamp(s.again, .01, .9);
        const size_t way = s.echo * rate;
        // Makes room until the repeats have sunk to a fiftieth: at .5 that takes 6 of them. The
        // clamp above keeps the logarithm below 0.
        out.resize(out.size() + way * std::ceil(std::log(.02) / std::log(again)));
        double dull = 0;
        // Goes forward, so that each repeat is fed by the one before, and `dull` takes more treble
        // off every time.
        for (size_t i = way; i < out.size(); ++i) out[i] += again * (dull += .4 * (out[i - way] - dull));
    }
    return out;
}

Samples play(const Sound& effect, int take) {
    Sound s = effect;
    Dice dice(s.name, take);
    // Take 0 is the sound as written; others vary pitch by up to 4 %, time by 8 % and volume by 15
    // %.
    if (take > 0) {
        const double pitch = 1 + .04 * dice.roll(), time = 1 + .08 * dice.roll();
        for (auto& l : s.layers) {
            rescale(l, pitch, time);
            for (double& v : l.vol.points) v *= 1 + .15 * dice.roll();
        }
    }
    // An effect has no note: 440 Hz stands in for it, and the length of 0 leaves held layers no
    // hold.
    Samples out = sing(s, 440, 0, 1, take);
    if (s.room > 0) {
        Room walls(.9);
        out.resize(out.size() + .9 * rate);
        for (float& x : out) {
            auto [left, right] = walls.run(x);
            x += s.room * .5 * (left + right);
        }
    }

    // Hard first peaks tire and add up, nothing rumbles below a phone's speaker, and dusk takes the glare.
    const double top = 3.2 * gain(loudness(out));
    Filter rumble, glare;
    rumble.aim(50, .7), glare.aim(9000, .6);
    // Quiet samples pass nearly unchanged, one as high as `top` comes down to .84 of it, and none
    // gets beyond. The filters come after the bending and so also work on the overtones it adds.
    for (float& x : out) x = glare.run(rumble.run(x / std::pow(1 + std::pow(x / top, 4), .25)).high).low;

    // The end is folded over the beginning: 3 seconds with a loop of 1 become 2. The first sample
    // is then the one that followed the last, so the seam can't be heard. The sound must be longer
    // than the overlap.
    if (const size_t turn = s.loops * rate; turn > 0) {
        const size_t length = out.size() - turn;
        for (size_t i = 0; i < turn; ++i) {
            const double way = double(i) / turn * tau / 4;
            out[i] = out[i] * std::sin(way) + out[length + i] * std::cos(way);
        }
        out.resize(length);
    } else {
        // Cuts the tail below a five-hundredth of the peak and fades the last 8 milliseconds, so
        // that it ends on 0.
        const double quiet = .002 * peak(out);
        while (!out.empty() && std::abs(out.back()) < quiet) out.pop_back();
        const size_t fade = std::min<size_t>(.008 * rate, out.size());
        for (size_t i = 0; i < fade; ++i) out[out.size() - 1 - i] *= double(i) / fade;
    }

    // Half of all sounds begin downwards, or thirty at once would pile up.
    const double by = gain(s.level - loudness(out)) * (dice.roll() < 0 ? -1 : 1);
    // `level` is the loudness wanted, in dB: at -20, a sound measured at -26 is doubled. It is
    // measured last, since each step above changes it.
    for (float& x : out) x *= by;
    return out;
}

// Gives the mean power in dB of the loudest moments, weighted roughly as ears do: less bass, more
// treble. `share` says how many of the moments count, so silence around a short sound doesn't make
// it seem quieter.
double loudness(const Samples& s, double share) {
    constexpr size_t moment = 5, hop = rate / 50;  // a tenth of a second
    Filter bass, treble;
    bass.aim(90, .6), treble.aim(1700, .7);
    // The extra empty hops let even the shortest sound fill a whole moment.
    std::vector<double> hops(s.size() / hop + 1 + moment), moments;
    for (size_t i = 0; i < s.size(); ++i) {
        const double x = bass.run(s[i]).high + .58 * treble.run(bass.high).high;
        hops[i / hop] += x * x / (moment * hop);
    }
    for (size_t i = 0; i + moment <= hops.size(); ++i) {
        // Silence comes out as -120 dB instead of the logarithm of 0; play also divides by a
        // height derived from this.
        double sum = 1e-12;
        for (size_t j = i; j < i + moment; ++j) sum += hops[j];
        moments.push_back(sum);
    }
    std::sort(moments.rbegin(), moments.rend());
    // At least one moment is kept; of 100 with a share of .1, it is 11.
    moments.resize(std::min(moments.size(), size_t(moments.size() * share) + 1));
    double sum = 0;
    for (double m : moments) sum += m;
    return 10 * std::log10(sum / moments.size());
}

// Sets the corner and its sharpness, and leaves the memory in c1 and c2 alone, so that a filter
// can be moved while it sounds. The clamp keeps the tangent from running away near half the rate;
// q must be above 0.
void Filter::aim(double hz, double q) {
    g = std::tan(tau / 2 * std::clamp(hz, 10., .45 * rate) / rate);
    k = 1 / q;
    a = 1 / (1 + g * (g + k));
}

// One step yields all three outputs, which add up to the input. They stay in the filter until the
// next run, so callers pick the one they want. `band` is scaled by k, so a sharper filter isn't a
// louder one.
Filter& Filter::run(double in) {
    const double v = in - c2, b = a * (c1 + g * v);
    low = c2 + g * b;
    high = in - k * b - low;
    band = k * b;
    c1 = 2 * b - c1, c2 = 2 * low - c2;
    return *this;
}

Room::Room(double seconds) {
    const int lengths[] = {1031, 1327, 1523, 1871, 2129, 2473, 2797, 3163};
    // The lengths are different primes, so the echoes seldom meet. Each line fades according to
    // its length, and all reach a thousandth after `seconds`.
    for (int i = 0; i < 8; ++i) ways[i].resize(lengths[i]), fade[i] = std::pow(.001, lengths[i] / (seconds * rate));
    thin.aim(280, .7);
}

// Returns the echoes alone, left and right, and the caller adds the dry sound. The first one comes
// after 1031 samples, the length of the shortest line.
std::pair<float, float> Room::run(float in) {
    const float fresh = thin.run(in).high;
    std::array<float, 8> out;
    float sum = 0;
    for (int i = 0; i < 8; ++i) sum += out[i] = dull[i] += .45f * (ways[i][at[i]] * fade[i] - dull[i]);
    for (int i = 0; i < 8; ++i) {
        // Every line gets its own sound back less a quarter of the sum, which spreads the echoes
        // but keeps their power: a lone 1 becomes .75 and seven times -.25. The sum must be
        // complete before the first line is written.
        ways[i][at[i]] = out[i] - sum / 4 + (i & 2 ? -fresh : fresh);
        if (++at[i] == ways[i].size()) at[i] = 0;
    }
    return {out[0] + out[2] - out[4] - out[6], out[1] + out[3] - out[5] - out[7]};
}

}  // namespace synth
