// Music and effects. Sounds have groups with a limit of how many play at once; nothing clips.
#pragma once

#include <string>

#include "engine/core/object.h"

namespace engine {

struct SoundInfo;

class Sound {
public:
    static constexpr const char* kind = "sound";
    static Sound Named(const std::string& name);  // "pistol"; one of its variants is drawn each time
    static bool Exists(const std::string& name);  // an effect or a tune
    std::string Name() const;
    float Length() const;  // seconds
    explicit operator bool() const { return info != nullptr; }
    bool operator==(const Sound&) const = default;
    const SoundInfo* info = nullptr;
};

struct Audio {
    static bool Open();  // the loudspeaker; without one everything goes on unheard, by the clock
    static void Close();

    static int Play(Sound sound, float volume = 1, float pitch = 1);  // answers a number for Stop; 0 if it isn't heard
    static void Stop(int playing);
    static bool Playing(int playing);
    static void StopEffects();

    // Tunes have a calm and a lively layer that start together.
    static void PlayMusic(const std::string& tune, float fade = .5f, bool loops = true);  // "" for silence; the same one goes on
    static const std::string& Music();                                                    // the one that plays; "" when it has ended
    static void SetLively(bool on, float fade = 1);
    static void PauseMusic(bool paused);

    static void SetMusicVolume(float volume);
    static void SetEffectVolume(float volume);
};

// A sound at a place: softer when it is far from the camera.
class SoundSource : public Component {
public:
    Sound sound;
    float volume = 1, pitch = 1;
    bool loops = false, plays_at_once = false;
    float reach = 0;  // units; 0: heard everywhere

    void Play();
    void Stop();
    bool Playing() const;

protected:
    void Detached() override;
    void Switched(bool on) override;

private:
    static void FollowAll();
    float Heard() const;  // how loud it is at the camera
    int playing = 0;
};

}  // namespace engine
