// Adds up whatever sounds at once, in floats, and keeps the sum below 1.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/sound/library.h"

namespace engine {

// The last thing before the loudspeaker: however much happens at once, the mix stays below 1.
class Limiter {
public:
    void Run(float* stereo, int frames);

private:
    float turned = 1;
};

// A loudness on its way to another, so that nothing clicks.
class Fade {
public:
    explicit Fade(float level = 1) : level(level), aim(level) {}
    void To(float where, float seconds);
    float Step(float seconds);  // answers the new level
    float Level() const { return level; }
    bool Silent() const { return level == 0 && aim == 0; }

private:
    float level, aim, speed = 0;  // a second
};

class Mixer {
public:
    // Effects. Of one sound three at once, 30 ms apart; of a group as many as it wants. The oldest make room.
    int Play(const SoundInfo& sound, float volume, float pitch, bool loops, double now);
    void Change(int voice, float volume, float pitch);
    void Stop(int voice);
    void StopAll();
    bool Playing(int voice);

    // Tunes.
    struct Layers {
        std::vector<std::unique_ptr<Stream>> streams;  // calm, lively; none for a broken file
        std::atomic<bool> ready = false;               // until then the tune waits
        double from = 0;                               // seconds from its first bar
    };
    void PlayMusic(const SoundInfo* tune, std::shared_ptr<Layers> layers, float fade, bool loops);  // none: silence
    double LeftAt(const SoundInfo* tune) const;  // where a place's tune goes on, if none was heard since it stopped; else 0
    bool MusicEnded();
    void SetLively(bool on, float fade);
    void PauseMusic(bool paused);
    void SetVolumes(float music, float effects);

    void Listen(bool on) { heard = on; }  // somebody calls Mix from now on
    void Mix(float* stereo, int frames);  // fills it
    void Pass(double seconds);            // the same, unheard

private:
    struct Voice {
        int number;
        const SoundInfo* sound;
        std::shared_ptr<Recording> recording;
        double at = 0, step = 1;  // in samples
        bool loops = false;
        Fade volume;
        bool stopping = false;
        float waited = 0;  // seconds for its file

        double Length() const;
        bool Move(double frames);  // false at its end
        void End();
        bool Mix(float* stereo, int frames, float from, float to);
    };
    struct Begun {  // when a sound was last played, and which of its variants
        const SoundInfo* sound;
        double when = -1;
        std::size_t variant = 0;
    };
    struct Tune {
        const SoundInfo* sound;
        std::shared_ptr<Layers> layers;
        bool loops;
        Fade volume;
        double at = 0;  // seconds
        bool ended = false;

        void Mix(float* stereo, int frames, float from, float to, float lively_from, float lively_to);
    };

    Voice* Find(int voice);
    void MakeRoom(const SoundInfo& sound);
    void MixPiece(float* stereo, int frames);
    void Tidy();

    std::mutex lock;  // the device asks from a thread of its own
    std::vector<Voice> voices;
    std::vector<Tune> tunes;  // the last one plays, those before it fade away
    std::vector<Begun> begun;
    const SoundInfo* left = nullptr;  // the tune that played last
    double left_at = 0;
    bool playing = false, heard = false;
    int last = 0;
    std::uint32_t dice = 2463534242u;  // not the game's: what is heard must not change what is drawn
    Fade music, effects, lively{0}, running;
    Limiter limiter;
};

// The device falls silent, and later goes on where it was: for an application in the background.
void HoldSound(bool held);
// The system's list of devices has changed. If ours is `gone`, or there was none, sound goes on at the one that the system names now.
void RenewSoundDevice(std::uint32_t gone = 0);

}  // namespace engine
