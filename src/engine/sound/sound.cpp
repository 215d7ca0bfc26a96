#include "engine/sound/sound.h"

#include <SDL.h>

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/scene.h"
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

struct Desk {
    Mixer mixer;
    SDL_AudioDeviceID device = 0;
    std::string music;
    float music_volume = 1, effect_volume = 1;
    std::vector<SoundSource*> sources;  // that play
};
// Never destroyed: the device may still ask while the program ends.
Desk& At() {
    static Desk& desk = *new Desk;
    // Without a device the clock moves everything on.
    static const bool hung = (World::At(World::frame_end, [](float) { desk.device ? void() : desk.mixer.Pass(Time::RealDelta()); }), true);
    (void)hung;
    return desk;
}

int Begin(Sound sound, float volume, float pitch, bool loops) {
    if (!sound) return 0;
    if (sound.info->variants.empty()) return LogOnce(LogKind::warning, "There is no sound \"" + sound.Name() + "\""), 0;
    return At().mixer.Play(*sound.info, volume, pitch, loops, Time::Real());
}

}  // namespace

Sound Sound::Named(const std::string& name) {
    Sound sound;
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

bool Audio::Open() {
    Desk& desk = At();
    if (desk.device) return true;
    SDL_AudioSpec want{};
    want.freq = sound_rate;
    want.format = AUDIO_F32SYS;
    want.channels = 2;
    want.samples = 1024;
    want.callback = [](void*, Uint8* bytes, int size) { At().mixer.Mix(reinterpret_cast<float*>(bytes), size / int(2 * sizeof(float))); };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) desk.device = SDL_OpenAudioDevice(nullptr, 0, &want, nullptr, 0);
    if (!desk.device) {
        LogWarning(std::string("No sound: ") + SDL_GetError());
        return false;
    }
    desk.mixer.Listen(true);
    SDL_PauseAudioDevice(desk.device, 0);
    RunAside([] {
        for (auto& recording : AllRecordings()) recording->Load();
    });
    return true;
}

void Audio::Close() {
    Desk& desk = At();
    if (!desk.device) return;
    SDL_CloseAudioDevice(desk.device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    desk.device = 0;
    desk.mixer.Listen(false);
}

// ---- Effects

int Audio::Play(Sound sound, float volume, float pitch) { return volume > 0 ? Begin(sound, volume, pitch, false) : 0; }
void Audio::Stop(int playing) { At().mixer.Stop(playing); }
bool Audio::Playing(int playing) { return At().mixer.Playing(playing); }
void Audio::StopEffects() { At().mixer.StopAll(); }

// ---- Music

void Audio::PlayMusic(const std::string& tune, float fade, bool loops) {
    Desk& desk = At();
    if (Music() == tune) return;
    desk.music = tune;
    const SoundInfo* info = tune.empty() ? nullptr : &FindSound(tune);
    if (info && info->layers.empty()) {
        LogOnce(LogKind::warning, "There is no tune \"" + tune + "\"");
        info = nullptr;
    }
    auto layers = std::make_shared<Mixer::Layers>();
    if (info && desk.device)
        RunAside([layers, files = info->layers] {
            for (auto& file : files) layers->streams.push_back(Stream::Open(file));
            layers->ready = true;
        });
    desk.mixer.PlayMusic(info, layers, fade, loops);
}

const std::string& Audio::Music() {
    Desk& desk = At();
    if (desk.mixer.MusicEnded()) desk.music.clear();
    return desk.music;
}

void Audio::SetFight(bool on, float fade) { At().mixer.SetFight(on, fade); }
void Audio::PauseMusic(bool paused) { At().mixer.PauseMusic(paused); }

void Audio::SetMusicVolume(float volume) {
    At().music_volume = volume;
    At().mixer.SetVolumes(volume, At().effect_volume);
}
void Audio::SetEffectVolume(float volume) {
    At().effect_volume = volume;
    At().mixer.SetVolumes(At().music_volume, volume);
}
float Audio::MusicVolume() { return At().music_volume; }
float Audio::EffectVolume() { return At().effect_volume; }

// ---- Sources

void SoundSource::Play() {
    static const bool hung = (World::At(World::frame_end, [](float) { FollowAll(); }), true);
    (void)hung;
    Stop();
    const float heard = Heard();
    if (heard <= 0 && !loops) return;  // one that goes on may be heard later
    playing = Begin(sound, heard, pitch, loops);
    if (playing) At().sources.push_back(this);
}

void SoundSource::Stop() {
    Audio::Stop(playing);
    playing = 0;
    std::erase(At().sources, this);
}

bool SoundSource::Playing() const { return Audio::Playing(playing); }

float SoundSource::Heard() const {
    if (reach <= 0) return volume;
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return volume;
    const float near = Clamp01(1 - Distance(Position(), camera->Position()) / reach);
    return volume * near * (2 - near);
}

void SoundSource::Detached() { Stop(); }

void SoundSource::Switched(bool on) {
    if (!on) Stop();
    if (on && plays_at_once) Play();
}

void SoundSource::FollowAll() {
    auto& sources = At().sources;
    std::erase_if(sources, [](SoundSource* s) { return !s->Playing(); });
    for (SoundSource* s : sources) At().mixer.Change(s->playing, s->Heard(), s->pitch);
}

}  // namespace engine
