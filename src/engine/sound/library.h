// The shipped sounds: packed/sounds/index.json names them, their files are read when they are first heard.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/sound.h"

namespace engine {

inline constexpr int sound_rate = 44100;  // samples a second, of everything

// One variant of an effect.
class Recording : public std::enable_shared_from_this<Recording> {
public:
    explicit Recording(std::string file) : file(std::move(file)) {}
    explicit Recording(std::vector<std::int16_t> made) : state(ready), samples(std::move(made)) {}
    void Want();                                                                                      // reads it aside
    void Load();                                                                                      // once
    const std::vector<std::int16_t>* Samples() const { return state == ready ? &samples : nullptr; }  // mono; none until it was read

private:
    enum State { untouched, loading, ready };
    const std::string file;
    std::atomic<State> state = untouched;
    std::vector<std::int16_t> samples;
};

// What a name stands for, also one that no shipped sound has.
struct SoundInfo {
    std::string name, group;
    int most = 4;  // of its group at once
    float length = 0, gain = 1;
    std::vector<std::shared_ptr<Recording>> variants;  // none: there is no such effect
    std::vector<std::string> layers;                   // files of a tune: calm, lively
    bool once = false;                                 // a tune that has an end
};

const SoundInfo& FindSound(const std::string& name);
std::vector<std::shared_ptr<Recording>> AllRecordings();

// Reads a Vorbis file piece by piece, and begins again at its end.
class Stream {
public:
    static std::unique_ptr<Stream> Open(const std::string& file);  // none, with a line in the log, if it can't be played
    virtual ~Stream() = default;
    virtual int Read(float* stereo, int frames, bool loops) = 0;  // fewer at the end
    virtual void GoTo(double seconds) = 0;
};

}  // namespace engine
