// Tunes from text: a file in tunes/ says what the band plays.
#pragma once

#include "pack/sound/synth.h"

namespace synth {

struct Note {
    double start, length;  // seconds
    int key;               // 69 is a4
    double loud;
    bool own;  // written as a note, not taken from the chord
};
struct Part {
    Sound sound;
    double level;  // dB next to the others
    bool fight;    // belongs to the layer that comes in when the doors close
    std::vector<Note> notes;
};
struct Chord {
    std::string name;
    double start;            // seconds
    int root, bass;          // 0 is c
    std::vector<int> tones;  // semitones above the root
};
struct Tune {
    double length = 0;   // seconds
    bool once = false;   // rings out instead of looping
    double room = 1.6;   // seconds that the walls answer
    double level = -23;  // dB, as heard: of the fighting layer, if there is one
    std::vector<Part> parts;
    std::vector<Chord> chords;
    std::vector<double> bars;  // where they begin
};
struct Stereo {
    Samples left, right;
};

Tune read_tune(const std::string& file, const std::vector<Sound>& band);
std::string melodies(const Tune& tune);      // bar by bar; a "!" follows notes that rub: not in the chord, and not left by a step
std::vector<Stereo> play(const Tune& tune);  // the calm layer, and the fighting one if there is one: equally long

}  // namespace synth
