// Sounds from text: a line of effects.txt or band.txt is a sound, made of layers.
#pragma once

#include <array>
#include <string>
#include <utility>
#include <vector>

namespace synth {

inline constexpr int rate = 44100;  // samples a second
using Samples = std::vector<float>;

// A value on its way while its layer sounds: "900>200>150" glides. A pitch may also jump: "c5,f5".
struct Curve {
    std::vector<double> points;
    double at(double t) const;  // t runs from 0 to 1
};

// One source with its envelopes and filters. The words of the text are the names of the fields.
struct Layer {
    std::string source;
    Curve pitch = {{1}};  // Hz ...
    bool played = true;   // ... or times the note that is played
    bool jumps = false;
    double step = .07;    // seconds between two jumps
    Curve shake = {{0}};  // vibrato, in semitones ...
    double speed = 5.5;   // ... and how often a second
    Curve chop = {{0}};   // cut into so many pieces a second

    double at = 0, hit = .002, hold = 0, fall = .2;  // seconds until it begins, is loudest, dies away, is gone
    bool held = false;                               // stays as long as its note
    Curve vol = {{1}};

    Curve low = {{0}}, high = {{0}}, band = {{0}};  // filters, in Hz: what lies below, above, around it is left
    double res = 0;                                 // how much they ring, up to 1
    std::string vowel;                              // "ao" is a mouth that goes from a to o ...
    double throat = 1;                              // ... above 1 a smaller one

    Curve duty = {{.5}};  // of a square
    double ratio = 2;     // of fm: the modulator's pitch ...
    Curve depth = {{2}};  // ... and strength
};

struct Sound {
    std::string name, group;
    std::vector<Layer> layers;
    double drive = 0;
    double echo = 0, again = .35;  // seconds until it comes back, and how loud
    double room = 0;               // how much the stone walls answer
    double level = 0;              // dB, as heard
    double loops = 0;              // seconds in which its end becomes its beginning: for what hums on
    double takes = 1;              // small random variants, so that a burst doesn't sound like a machine
    double most = 4;               // of its group at once

    // In the band only.
    double pan = 0;    // the seat, from -1 to 1
    double wide = 0;   // semitones between the left and the right half of a section
    double strum = 0;  // seconds between the notes of a chord
    int from = 60;     // the lowest key taken when playing from chords

    bool drum() const;  // has no note of its own to follow
};

// A sound may be like one of an earlier file, and a group that is named again goes on as it was.
struct Sounds {
    std::vector<Sound> right;
    std::string wrong;  // a sentence a line, with its place; it costs only the sounds that it names
};
Sounds read_sounds(const std::vector<std::string>& files);

Samples play(const Sound& effect, int take = 0);                                        // ready for the game
Samples sing(const Sound& s, double hz, double length, double loud = 1, int take = 0);  // one plain note

double gain(double dB);
double loudness(const Samples& s, double share = .05);  // dB of the loudest moments, as ears weigh them; share 1: of all

class Filter {
public:
    void aim(double hz, double q);
    Filter& run(double in);
    double low = 0, band = 0, high = 0;

private:
    double g = 0, k = 0, a = 0, c1 = 0, c2 = 0;
};

// Stone walls: eight ways for a sound to come back, each feeding the others and losing its highs.
class Room {
public:
    explicit Room(double seconds);
    std::pair<float, float> run(float in);  // left and right

private:
    std::array<Samples, 8> ways;
    std::array<size_t, 8> at{};
    std::array<float, 8> fade, dull{};
    Filter thin;
};

}  // namespace synth
