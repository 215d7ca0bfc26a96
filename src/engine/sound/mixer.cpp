/*
 * Adds the playing voices and tunes into one stereo buffer, piece by piece, and limits the sum.
 * The game's calls start, stop and turn things; Mix, or Pass when nobody listens, moves them on.
 * Each loudness is a Fade, whose levels before and after a piece give a slope across it instead of
 * a step. What is stopped stays in its list until it has faded out, and Mix or Pass then removes
 * it.
 */
#include "engine/sound/mixer.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int piece = 256;           // frames between two looks at the fades
constexpr float gentle = .01f;       // seconds in which something stops without a click
constexpr float brief = .005f;       // in which a tune begins without one, and keeps its first stroke
constexpr float longest_wait = .1f;  // seconds after which a sound that is still being read comes too late

}  // namespace

void Limiter::Run(float* stereo, int frames) {
    for (; frames > 0; --frames, stereo += 2) {
        // The floor of .01 keeps the next line from dividing by 0. The factor falls at once and
        // creeps back by .0003 of what is missing each frame: a peak of 1.96 brings it to .5 and
        // comes out as .98. Both sides share it, so their balance stays.
        const float top = std::max({std::abs(stereo[0]), std::abs(stereo[1]), .01f});
        turned = std::min(turned + (1 - turned) * .0003f, .98f / top);
        stereo[0] *= turned, stereo[1] *= turned;
    }
}

void Fade::To(float where, float seconds) {
    aim = where;
    // Worked out from wherever the level is now, so a fade can be turned midway. The least time
    // also keeps this from dividing by 0.
    speed = std::abs(aim - level) / std::max(seconds, brief);
}

float Fade::Step(float seconds) {
    // Stops exactly at the aim, which Silent relies on when it compares with 0. From 1 to 0 in .01
    // s the speed is 100: a piece of 256 frames takes off .58, the next one the rest.
    level = aim > level ? std::min(aim, level + speed * seconds) : std::max(aim, level - speed * seconds);
    return level;
}

// ---- Effects

double Mixer::Voice::Length() const {
    // Until the file is read the index's length stands in, so an unheard sound still ends in time.
    const auto* samples = recording->Samples();
    return samples ? double(samples->size()) : double(sound->length) * sound_rate;
}

bool Mixer::Voice::Move(double frames) {
    at += frames * step;
    const double length = Length();
    if (loops && length > 0) at = std::fmod(at, length);
    return at < length;
}

void Mixer::Voice::End() {
    stopping = true;
    volume.To(0, gentle);
}

int Mixer::Play(const SoundInfo& sound, float volume, float pitch, bool loops, double now) {
    const std::lock_guard hold(lock);
    auto before = std::find_if(begun.begin(), begun.end(), [&](auto& b) { return b.sound == &sound; });
    if (before == begun.end()) before = begun.insert(begun.end(), {&sound});
    // A clock that reads earlier than the last start refuses nothing. A refused call leaves `when`
    // alone, so a quick row of calls still sounds about every 30 ms.
    if (now >= before->when && now - before->when < .0299) return 0;
    before->when = now;

    MakeRoom(sound);
    // Xorshift: a state other than 0 never becomes 0. The variant then moves on by 1 to count - 1
    // places: with 3 variants, 2 and a remainder of 1 lead to (2 + 1 + 1) % 3 = 1.
    dice ^= dice << 13, dice ^= dice >> 17, dice ^= dice << 5;
    // Never the same variant twice in a row, or a burst sounds like a machine.
    if (const std::size_t count = sound.variants.size(); count > 1) before->variant = (before->variant + 1 + dice % (count - 1)) % count;
    const auto& recording = sound.variants[before->variant];
    if (heard) recording->Want();
    // What hums on begins in the middle of its wave.
    voices.push_back({++last, &sound, recording, 0, std::clamp(pitch, .05f, 20.f), loops, Fade(loops ? 0 : volume), false, 0});
    voices.back().volume.To(volume, gentle);
    // Numbers start at 1, so 0 can say that nothing plays.
    return last;
}

void Mixer::MakeRoom(const SoundInfo& sound) {
    // Voices lie in the order they began, so the first that fits is the oldest. Each call ends one
    // at most. Loops count but are not chosen, so where only loops play the limit is passed.
    auto spare = [&](auto counts, int most) {
        int playing = 0;
        Voice* oldest = nullptr;
        for (Voice& v : voices) {
            if (v.stopping || !counts(v)) continue;
            ++playing;
            if (!oldest && !v.loops) oldest = &v;  // what hums on would be missed
        }
        if (playing >= most && oldest) oldest->End();
    };
    spare([&](const Voice& v) { return v.sound == &sound; }, 3);
    spare([&](const Voice& v) { return v.sound->group == sound.group; }, sound.most);
}

Mixer::Voice* Mixer::Find(int voice) {
    const auto found = std::find_if(voices.begin(), voices.end(), [&](auto& v) { return v.number == voice && !v.stopping; });
    return found == voices.end() ? nullptr : &*found;
}

void Mixer::Change(int voice, float volume, float pitch) {
    const std::lock_guard hold(lock);
    if (Voice* v = Find(voice)) {
        v->volume.To(volume, .03f);
        v->step = std::clamp(pitch, .05f, 20.f);
    }
}

void Mixer::Stop(int voice) {
    const std::lock_guard hold(lock);
    if (Voice* v = Find(voice)) v->End();
}

void Mixer::StopAll() {
    const std::lock_guard hold(lock);
    for (Voice& v : voices) v.End();
}

bool Mixer::Playing(int voice) {
    const std::lock_guard hold(lock);
    return Find(voice) != nullptr;
}

// ---- Music

void Mixer::PlayMusic(const SoundInfo* tune, std::shared_ptr<Layers> layers, float fade, bool loops) {
    const std::lock_guard hold(lock);
    for (Tune& t : tunes) t.volume.To(0, fade);
    if (playing) left = tunes.back().sound, left_at = tunes.back().at;
    playing = tune != nullptr;
    if (!tune) return;
    // A long fade would swallow a tune's first stroke; only one that goes on in the middle needs it.
    const double from = layers->from;
    tunes.push_back({tune, std::move(layers), loops && !tune->once, Fade(0), from, false});
    tunes.back().volume.To(1, from == 0 ? brief : fade);
}

// A tune with a lively layer goes on where it was left, if no other was heard since. One without it always enters with its first bar.
double Mixer::LeftAt(const SoundInfo* tune) const {
    // The place runs on through every round of a loop: left at 130 s, a tune of 60 s goes on at
    // 10.
    return tune && tune == left && !playing && tune->layers.size() > 1 && tune->length > 0 ? std::fmod(left_at, tune->length) : 0;
}

bool Mixer::MusicEnded() {
    const std::lock_guard hold(lock);
    return playing && (tunes.empty() || tunes.back().ended);
}

void Mixer::SetLively(bool on, float seconds) {
    const std::lock_guard hold(lock);
    lively.To(on, seconds);
}

void Mixer::PauseMusic(bool paused) {
    const std::lock_guard hold(lock);
    running.To(!paused, .05f);
}

void Mixer::SetVolumes(float of_music, float of_effects) {
    const std::lock_guard hold(lock);
    music.To(of_music, .05f);
    effects.To(of_effects, .05f);
}

// ---- The sum

bool Mixer::Voice::Mix(float* stereo, int frames, float from, float to) {
    const auto* samples = recording->Samples();
    // While its file is read, the voice stays at its beginning. A piece of 256 frames lasts 5.8
    // ms, so an effect is given up at the 18th; a loop waits on.
    if (!samples) return (waited += float(frames) / sound_rate) < longest_wait || loops;
    const std::size_t count = samples->size();
    const float slope = (to - from) / float(frames);
    double place = at;
    for (int i = 0; i < frames; ++i, place += step) {
        std::size_t here = std::size_t(place), next = here + 1;
        if (loops && count > 0) here %= count, next %= count;
        if (here >= count) break;
        const float a = (*samples)[here], b = next < count ? (*samples)[next] : 0;
        // Place 10.25 lies a quarter of the way from sample 10 to 11, so x is a + (b - a) * .25,
        // then brought from 16 bits into -1 to 1.
        const float x = (a + (b - a) * float(place - std::floor(place))) * (from + slope * float(i)) / 32768;
        stereo[2 * i] += x, stereo[2 * i + 1] += x;
    }
    return Move(frames);
}

void Mixer::Tune::Mix(float* stereo, int frames, float from, float to, float lively_from, float lively_to) {
    // Room for one piece: frames must not be more than that, which Mix sees to.
    float read[2 * piece];
    for (std::size_t layer = 0; layer < layers->streams.size(); ++layer) {
        if (!layers->streams[layer]) continue;
        const int got = layers->streams[layer]->Read(read, frames, loops);
        // Silent layers are read too: both stay in the same bar.
        const float begin = layer ? from * lively_from : from, slope = ((layer ? to * lively_to : to) - begin) / float(frames);
        for (int i = 0; i < got; ++i)
            for (int side = 0; side < 2; ++side) stereo[2 * i + side] += read[2 * i + side] * (begin + slope * float(i));
    }
}

void Mixer::MixPiece(float* stereo, int frames) {
    const std::lock_guard hold(lock);
    const float seconds = float(frames) / sound_rate;
    auto step = [&](Fade& fade) {
        const float before = fade.Level();
        return std::pair(before, fade.Step(seconds));
    };
    const auto loud = step(effects), soft = step(music), on = step(running), much = step(lively);
    std::erase_if(voices, [&](Voice& v) {
        const bool begins = v.recording->Samples() || v.stopping;  // its fade waits until it has been read
        const auto own = begins ? step(v.volume) : std::pair(v.volume.Level(), v.volume.Level());
        const float gain = v.sound->gain;
        // Mix comes first, so the last piece before silence is still added. A voice merely turned
        // down to 0 isn't stopping and stays.
        return !v.Mix(stereo, frames, own.first * loud.first * gain, own.second * loud.second * gain) || (v.stopping && v.volume.Silent());
    });
    for (Tune& t : tunes) {
        // `ready` is asked before the streams are touched, as the thread that fills their list
        // sets it last. A paused tune isn't read, and so goes on where it was.
        if (running.Silent() || t.ended || !t.layers->ready) continue;
        const auto own = step(t.volume);
        const float gain = t.sound->gain;
        t.Mix(stereo, frames, own.first * soft.first * on.first * gain, own.second * soft.second * on.second * gain, much.first,
              much.second);
        t.at += seconds;
        t.ended = !t.loops && t.at >= t.sound->length;
    }
    Tidy();
}

void Mixer::Mix(float* stereo, int frames) {
    std::fill_n(stereo, 2 * frames, 0.f);
    // The device's 1024 frames make four pieces. The lock is let go between them, so a call from
    // the game needn't wait for the whole buffer.
    for (int at = 0; at < frames; at += piece) MixPiece(stereo + 2 * at, std::min(piece, frames - at));
    limiter.Run(stereo, frames);
}

void Mixer::Pass(double seconds) {
    const std::lock_guard hold(lock);
    for (Fade* fade : {&music, &effects, &lively, &running}) fade->Step(float(seconds));
    std::erase_if(voices, [&](Voice& v) {
        v.volume.Step(float(seconds));
        return !v.Move(seconds * sound_rate) || (v.stopping && v.volume.Silent());
    });
    for (Tune& t : tunes) {
        // No stream is read here, so `ready` isn't asked: without a listener a tune's files may
        // never be opened, yet it has to end in time.
        if (running.Silent()) continue;
        t.volume.Step(float(seconds));
        t.at += seconds;
        t.ended = !t.loops && t.at >= t.sound->length;
    }
    Tidy();
}

// What nobody hears any more goes; the tune that plays stays, even when it has ended.
void Mixer::Tidy() {
    // While `playing`, the last tune is the one that PlayMusic put there, so the list isn't empty.
    // Going backwards, an erase shifts only tunes already looked at.
    const std::size_t kept = playing ? tunes.size() - 1 : tunes.size();
    for (std::size_t i = kept; i-- > 0;)
        if (tunes[i].ended || tunes[i].volume.Silent()) tunes.erase(tunes.begin() + std::ptrdiff_t(i));
}

}  // namespace engine
