/*
 * Ties the game's calls to one Mixer and lets an SDL device play it. The device takes its sound
 * through a callback; without a device KeepSoundGoing moves the mixer on by the clock, so sounds
 * and tunes still end. Files are read aside and handed over through shared pointers. Sources are
 * listed while they play, and get their loudness anew from their distance whenever KeepSoundGoing
 * runs.
 */
#include "engine/sound/sound.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/core/frame_parts.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/graphics/camera.h"
#include "engine/net/http.h"
#include "engine/sound/mixer.h"

namespace engine {

CLASS(SoundSource, Component) {
    FIELDS(sound, volume, pitch, loops, plays_at_once, reach);
    METHODS(Play, Stop);
}

namespace {

// The levels leave room for thirty sounds at once, and play hardly ever needs it: so all come 4 dB louder; the limiter holds the rest.
constexpr float louder = 1.6f;

struct MixerState {
    Mixer mixer;
    bool open = false;             // somebody is meant to hear
    SDL_AudioDeviceID device = 0;  // none: there is no such thing, or it was pulled out
    bool held = false;
    std::string music;
    float music_volume = 1, effect_volume = 1;
    std::vector<SoundSource*> sources;  // that play
    void (*follow)() = nullptr;         // makes them as loud as they are far away
};
// Never destroyed: the device may still ask while the program ends.
MixerState& State() {
    static MixerState& state = *new MixerState;
    return state;
}

int Begin(Sound sound, float volume, float pitch, bool loops) {
    if (!sound) return 0;
    // A tune has no variants either, so its name ends here too. Mixer::Play relies on this check,
    // as it picks a variant without asking whether there is one.
    if (sound.info->variants.empty()) return LogOnce(LogKind::warning, "There is no sound \"" + sound.Name() + "\""), 0;
    return State().mixer.Play(*sound.info, volume, pitch, loops, Time::Real());
}

}  // namespace

Sound Sound::Named(const std::string& name) {
    Sound sound;
    // An empty name gives a Sound without info. Every other name gets one, even if no such sound
    // was shipped, so Exists has to look at what the entry holds.
    if (!name.empty()) sound.info = &FindSound(name);
    return sound;
}
bool Sound::Exists(const std::string& name) {
    const SoundInfo& info = FindSound(name);
    return !info.variants.empty() || !info.layers.empty();
}
std::string Sound::Name() const { return info ? info->name : std::string(); }
float Sound::Length() const { return info ? info->length : 0; }

// ---- The device

static bool OpenDevice() {
    MixerState& state = State();
    SDL_AudioSpec want{};
    want.freq = sound_rate;
    want.format = AUDIO_F32SYS;
    want.channels = 2;
    want.samples = 1024;
    // No changes to the format are allowed, so SDL converts where it must and the floats asked for
    // arrive here: 8192 bytes are 1024 frames, about 23 ms.
    want.callback = [](void*, Uint8* bytes, int size) {
        State().mixer.Mix(reinterpret_cast<float*>(bytes), size / int(2 * sizeof(float)));
    };
    state.device = SDL_OpenAudioDevice(nullptr, 0, &want, nullptr, 0);
    if (!state.device) {
        LogOnce(LogKind::warning, std::string("No sound: ") + SDL_GetError());
        return false;
    }
    state.mixer.Listen(true);
    // SDL opens a device paused; this sets it going, unless sound is held.
    SDL_PauseAudioDevice(state.device, state.held);
    return true;
}
static void CloseDevice() {
    MixerState& state = State();
    if (!state.device) return;
    SDL_CloseAudioDevice(state.device);
    state.device = 0;
    state.mixer.Listen(false);
}

bool Audio::Open() {
    MixerState& state = State();
    if (state.device) return true;
    if (!state.open && SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        LogWarning(std::string("No sound: ") + SDL_GetError());
        return false;
    }
    // Set before the device is tried: if there is none, RenewSoundDevice can still open one later,
    // and another Open doesn't start the subsystem twice.
    state.open = true;
    if (!OpenDevice()) return false;
    RunAside([] {
        for (auto& recording : AllRecordings()) recording->Load();
    });
    return true;
}

void Audio::Close() {
    CloseDevice();
    if (std::exchange(State().open, false)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void HoldSound(bool held) {
    // Remembered even without a device, because OpenDevice looks at it.
    State().held = held;
    if (State().device) SDL_PauseAudioDevice(State().device, held);
}

void RenewSoundDevice(std::uint32_t gone) {
    const MixerState& state = State();
    // With the default of 0 this goes on only if there is no device; with a device's number, only
    // if that is ours.
    if (!state.open || state.device != gone) return;
    CloseDevice();
    OpenDevice();
}

// ---- Effects

int Audio::Play(Sound sound, float volume, float pitch) { return volume > 0 ? Begin(sound, volume, pitch, false) : 0; }
void Audio::Stop(int playing) { State().mixer.Stop(playing); }
bool Audio::Playing(int playing) { return State().mixer.Playing(playing); }
void Audio::StopEffects() { State().mixer.StopAll(); }

// ---- Music

void Audio::PlayMusic(const std::string& tune, float fade, bool loops) {
    MixerState& state = State();
    // Music() first forgets a tune that has ended, so the same one can be started again; one that
    // still plays goes on untouched.
    if (Music() == tune) return;
    state.music = tune;
    const SoundInfo* info = tune.empty() ? nullptr : &FindSound(tune);
    if (info && info->layers.empty()) {
        LogOnce(LogKind::warning, "There is no tune \"" + tune + "\"");
        info = nullptr;
    }
    auto layers = std::make_shared<Mixer::Layers>();
    // Has to come before Mixer::PlayMusic, which changes what LeftAt looks at.
    layers->from = state.mixer.LeftAt(info);
    if (info && state.open)
        RunAside([layers, files = info->layers] {
            for (auto& file : files) {
                // A broken file keeps its place as an empty pointer, since the mixer tells layers
                // apart by their index: 0 is the calm one.
                layers->streams.push_back(Stream::Open(file));
                if (layers->from > 0 && layers->streams.back()) layers->streams.back()->GoTo(layers->from);
            }
            // Comes last, since from here on the mixer reads the streams.
            layers->ready = true;
        });
    state.mixer.PlayMusic(info, layers, fade, loops);
}

const std::string& Audio::Music() {
    MixerState& state = State();
    if (state.mixer.MusicEnded()) state.music.clear();
    return state.music;
}

void Audio::SetLively(bool on, float fade) { State().mixer.SetLively(on, fade); }
void Audio::PauseMusic(bool paused) { State().mixer.PauseMusic(paused); }

void Audio::SetMusicVolume(float volume) {
    // The mixer takes both volumes together, so each is kept for when the other changes.
    State().music_volume = volume;
    State().mixer.SetVolumes(volume * louder, State().effect_volume * louder);
}
void Audio::SetEffectVolume(float volume) {
    State().effect_volume = volume;
    State().mixer.SetVolumes(State().music_volume * louder, volume * louder);
}

// ---- Sources

void SoundSource::Play() {
    // A source has one voice at a time. Before its first sound this passes 0, which no voice has.
    Stop();
    const float heard = Heard();
    if (heard <= 0 && !loops) return;  // one that goes on may be heard later
    playing = Begin(sound, heard, pitch, loops);
    if (!playing) return;
    State().sources.push_back(this);
    State().follow = FollowAll;
}

void SoundSource::Stop() {
    Audio::Stop(playing);
    playing = 0;
    std::erase(State().sources, this);
}

bool SoundSource::Playing() const { return Audio::Playing(playing); }

float SoundSource::Heard() const {
    if (loops && Time::Scale() == 0) return 0;  // a beam that stands still hums no more than it burns
    if (reach <= 0) return volume;
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return volume;
    // Falls gently near the camera and steeply far from it: at half of reach the factor is .5 *
    // 1.5 = .75, and from reach on it is 0.
    const float near = Clamp01(1 - Distance(Position(), camera->Position()) / reach);
    return volume * near * (2 - near);
}

// State().sources holds bare pointers, so a source has to leave it before it goes.
void SoundSource::Detached() { Stop(); }

void SoundSource::Switched(bool on) {
    if (!on) Stop();
    if (on && plays_at_once) Play();
}

void SoundSource::FollowAll() {
    auto& sources = State().sources;
    // A loop out of reach has volume 0 but still counts as playing, so it stays listed and grows
    // loud again when the camera comes near.
    std::erase_if(sources, [](SoundSource* s) { return !s->Playing(); });
    for (SoundSource* s : sources) State().mixer.Change(s->playing, s->Heard(), s->pitch);
}

void KeepSoundGoing() {
    if (!State().device) State().mixer.Pass(Time::RealDelta());  // the clock moves everything on
    if (State().device && State().held) {
        // A minimised game that goes on plays to nobody, or all that it has missed would sound at once afterwards.
        std::vector<float> unheard(2 * std::size_t(Time::RealDelta() * sound_rate));
        // Mixing also reads the tunes' streams on, which Pass doesn't. Half a second makes 22050
        // frames, so 44100 floats.
        State().mixer.Mix(unheard.data(), int(unheard.size() / 2));
    }
    if (State().follow) State().follow();
}

}  // namespace engine
