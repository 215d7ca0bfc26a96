/*
 * Checks sound at two levels. The first tests go through Audio with no device open, where
 * World::Frame moves the clock and Pass decides how old a sound is. The next ones drive a Mixer
 * directly: Mixed renders stereo floats and Heard measures a frequency in them, which turns
 * loudness, pitch and layers into numbers. The last two open SDL's dummy driver, whose clock takes
 * over. The suite shares one folder of made sounds, and TearDown silences Audio, which outlives a
 * test.
 */
#include "engine/sound/sound.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <cmath>
#include <complex>
#include <cstdlib>
#include <filesystem>
#include <set>
#include <thread>
#include <utility>

#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/sound/mixer.h"
#include "engine/storage/storage.h"
#include "scratch.h"

using namespace engine;

namespace {

// Builds a mono 16-bit wave file whose samples all have the same level. So a take is known by its
// value wherever it is looked at, and a start without a fade shows as a jump.
std::string Wave(int samples, int level) {
    std::string bytes;
    auto put = [&](std::uint32_t value, int size) {
        // Lowest byte first: 300 in two bytes becomes 44, 1. With size 2 the upper half of the
        // value falls away.
        for (int i = 0; i < size; ++i) bytes += char(value >> 8 * i);
    };
    bytes += "RIFF", put(36 + 2 * samples, 4), bytes += "WAVEfmt ", put(16, 4), put(1, 2), put(1, 2), put(sound_rate, 4);
    put(2 * sound_rate, 4), put(2, 2), put(16, 2), bytes += "data", put(2 * samples, 4);
    for (int i = 0; i < samples; ++i) put(std::uint32_t(level), 2);
    return bytes;
}

// Shipped sounds of known shape: "shot" lasts 0.2 s and has two takes, "hum" lasts 0.1 s, "tune" 0.5 s.
class SoundTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        const std::string made = NewFolder("sounds");
        folder = made;
        const std::string to = folder + "/sounds/", tests = SourceFile("tests/engine/sound/");
        // 8820 samples in 0.2 s make 44100 a second, the rate behind the lengths in the index. The
        // second take is twice as high, to tell the two apart.
        Files::Write(to + "shot.wav", Wave(8820, 8000));
        Files::Write(to + "shot.2.wav", Wave(8820, 16000));
        Files::Write(to + "hum.wav", Wave(4410, 8000));
        Files::Write(to + "drone.wav", Wave(4410, 8000));
        Files::Write(to + "broken.wav", "RIFF and nothing more");
        for (std::string name : {"calm.ogg", "fight.ogg"}) Files::Write(to + name, *Files::Read(tests + name));
        Files::Write(to + "index.json", R"({"effects":[
            {"name":"shot","group":"shots","most":4,"length":0.2,"files":["shot.wav","shot.2.wav"]},
            {"name":"rifle","group":"shots","most":4,"length":0.2,"files":["shot.wav"]},
            {"name":"hum","group":"hums","most":2,"length":0.1,"files":["hum.wav"]},
            {"name":"drone","group":"hums","most":2,"length":0.1,"files":["drone.wav"]},
            {"name":"broken","group":"hums","most":2,"length":0.1,"files":["broken.wav"]},
            {"name":"bell","group":"bells","most":2,"length":0.5,"level":-6,"files":["calm.ogg"]}],
            "tunes":[{"name":"tune","length":0.5,"files":["calm.ogg","fight.ogg"]},
            {"name":"fanfare","length":0.5,"once":true,"files":["calm.ogg"]}]})");
        shipped_before = Files::Shipped("");
        Files::SetShippedFolder(folder);
    }
    static void TearDownTestSuite() {
        Files::SetShippedFolder(shipped_before);
        std::filesystem::remove_all(folder);
    }
    void TearDown() override {
        Audio::PlayMusic("", 0);
        Audio::StopEffects();
        Pass(.2);
    }
    static void Pass(double seconds) {
        // Ten steps of .01 add up to a little less than .1, so without the tolerance Pass(.1)
        // would run an eleventh frame.
        for (double at = 0; at < seconds - 1e-9; at += .01) World::Frame(.01);
    }
    static const SoundInfo& Read(const char* name) {
        const SoundInfo& info = FindSound(name);
        for (auto& v : info.variants) v->Load();
        return info;
    }
    static std::vector<float> Mixed(Mixer& mixer, double seconds) {
        std::vector<float> stereo(2 * std::size_t(seconds * sound_rate));
        mixer.Mix(stereo.data(), int(stereo.size() / 2));
        return stereo;
    }
    // How much of a frequency there is: the amplitude of its wave.
    static double Heard(const std::vector<float>& stereo, double hz) {
        // Multiplies the left channel by a turning unit vector: what swings at hz adds up, the
        // rest cancels out. The absolute value makes the phase irrelevant, and the factor 2 gives
        // .25 for a sine of amplitude .25. Whole periods keep it exact, as 40 of 400 Hz in .1 s.
        std::complex<double> sum;
        for (std::size_t i = 0; i < stereo.size() / 2; ++i)
            sum += double(stereo[2 * i]) * std::polar(1., 2 * M_PI * hz * double(i) / sound_rate);
        return 2 * std::abs(sum) / double(stereo.size() / 2);
    }
    static std::string folder, shipped_before;
};
std::string SoundTest::folder, SoundTest::shipped_before;

// ---- Without a device, as tests and servers play

TEST_F(SoundTest, SoundsLastAsLongAsTheyAreWithoutADevice) {
    const int playing = Audio::Play(Sound::Named("shot"));
    EXPECT_GT(playing, 0);
    Pass(.15);
    EXPECT_TRUE(Audio::Playing(playing));
    Pass(.1);
    EXPECT_FALSE(Audio::Playing(playing));

    const int low = Audio::Play(Sound::Named("shot"), 1, .5f);
    Pass(.35);
    EXPECT_TRUE(Audio::Playing(low));  // half as high, twice as long
    Audio::Stop(low);
    EXPECT_FALSE(Audio::Playing(low));
}

TEST_F(SoundTest, AMissingSoundIsSkipped) {
    const Sound missing = Sound::Named("nobody_made_this");
    EXPECT_EQ(missing.Name(), "nobody_made_this");  // content that names it is written back unchanged
    EXPECT_FALSE(Sound::Exists(missing.Name()));
    EXPECT_TRUE(Sound::Exists("shot") && Sound::Exists("tune"));
    EXPECT_EQ(Audio::Play(missing), 0);
    EXPECT_EQ(Audio::Play(Sound()), 0);
    EXPECT_FALSE(Sound::Named(""));
    EXPECT_FALSE(Audio::Playing(0));
    Audio::PlayMusic("nobody_made_this_either");
}

TEST_F(SoundTest, OldOnesMakeRoom) {
    auto play = [](const char* name) {
        // A sound asked for again in the same instant is refused, so time has to pass first.
        Pass(.03);
        return Audio::Play(Sound::Named(name));
    };
    const int shots[] = {play("shot"), play("shot"), play("shot")};
    EXPECT_EQ(Audio::Play(Sound::Named("shot")), 0);  // in the same instant
    const int fourth = play("shot");
    EXPECT_FALSE(Audio::Playing(shots[0]));  // three of a sound
    EXPECT_TRUE(Audio::Playing(shots[1]) && Audio::Playing(shots[2]) && Audio::Playing(fourth));
    play("rifle");
    EXPECT_TRUE(Audio::Playing(shots[1]));
    // This would make five in a group of 4: shots[1], shots[2], fourth and two rifles. The oldest
    // goes, and at .12 s of its 0.2 s it can't have ended by itself.
    play("rifle");
    EXPECT_FALSE(Audio::Playing(shots[1]));  // four of the group
    EXPECT_TRUE(Audio::Playing(shots[2]));
}

TEST_F(SoundTest, WhatIsHeardLeavesTheDungeonAlone) {
    Random::Seed(5);
    const auto before = Random::GetState();
    // Choosing between the two takes of a shot must not draw from Random, whose state is compared
    // below.
    for (int i = 0; i < 10; ++i) Audio::Play(Sound::Named("shot")), Pass(.03);
    EXPECT_EQ(Random::GetState(), before);
}

TEST_F(SoundTest, TunesGoOnAndFanfaresEnd) {
    Audio::PlayMusic("tune");
    Pass(2);
    EXPECT_EQ(Audio::Music(), "tune");
    Audio::PlayMusic("fanfare");
    Pass(.4);
    EXPECT_EQ(Audio::Music(), "fanfare");
    Audio::PauseMusic(true);
    // The pause must stop its clock: .4 s were played, this second doesn't count, and the next .3
    // s pass the end at 0.5 s.
    Pass(1);
    EXPECT_EQ(Audio::Music(), "fanfare");
    Audio::PauseMusic(false);
    Pass(.3);
    EXPECT_EQ(Audio::Music(), "");
}

TEST_F(SoundTest, SourcesPlayWhileTheirObjectIsThere) {
    const Ref<Object> lamp = Object::Make("lamp");
    const auto source = lamp->Add<SoundSource>();
    source->sound = Sound::Named("hum");
    source->loops = source->plays_at_once = true;
    EXPECT_FALSE(source->Playing());
    // plays_at_once acts when the object becomes active, and lamp was active before it was set;
    // hence off and on again.
    lamp->SetActive(false);
    lamp->SetActive(true);
    EXPECT_TRUE(source->Playing());
    Pass(1);
    EXPECT_TRUE(source->Playing());
    lamp->SetActive(false);
    EXPECT_FALSE(source->Playing());
    lamp->SetActive(true);
    DestroyNow(lamp);
    Pass(.1);
}

// ---- The mix itself

TEST_F(SoundTest, ThirtyThingsAtOnceDontClip) {
    Mixer mixer;
    const SoundInfo& shot = Read("shot");
    std::vector<std::unique_ptr<SoundInfo>> many;
    for (int i = 0; i < 30; ++i) {
        // A copy with a group of its own, or the limits on a sound and its group would end most of
        // the thirty. Held by pointer, they stay in place while the vector grows.
        many.push_back(std::make_unique<SoundInfo>(shot));
        many.back()->group = std::to_string(i);
        mixer.Play(*many.back(), 1, 1, false, 0);
    }
    float top = 0;
    for (float x : Mixed(mixer, .2)) top = std::max(top, std::abs(x));
    EXPECT_GT(top, .9);
    // A take is .24 or .49 high, so thirty would add up to more than 7. The mix has to stay below
    // 1 and still be loud.
    EXPECT_LT(top, 1);
}

TEST_F(SoundTest, EffectsSoundAsLoudAsAsked) {
    Mixer mixer;
    std::set<int> takes;
    for (int i = 0, last = 0; i < 40; ++i) {
        mixer.Play(Read("shot"), .5f, 1, false, i);
        const auto mixed = Mixed(mixer, .3);
        // Volume .5 makes 4000 and 8000 of the takes' 8000 and 16000. Index 4000 is the left
        // channel at sample 2000, well inside the 8820.
        const int take = int(std::lround(mixed[4000] * 32768));
        EXPECT_NE(take, std::exchange(last, take)) << "a burst that sounds like a machine";
        takes.insert(take);
        EXPECT_EQ(mixed[2 * 8830], 0);  // over
    }
    EXPECT_EQ(takes, (std::set<int>{4000, 8000}));

    // calm.ogg holds 400 Hz at .25, as the tune below shows. Pitch 2 makes it 800 Hz, level -6
    // about halves it to .125, and 0.5 s become .25 s, so one second goes round four times.
    const int bell = mixer.Play(Read("bell"), 1, 2, true, 100);
    EXPECT_NEAR(Heard(Mixed(mixer, 1), 800), .125, .01);  // an octave up, 6 dB down, and round again
    mixer.Stop(bell);
    Mixed(mixer, .05);
    const int hum = mixer.Play(Read("hum"), 1, 1, true, 150);
    EXPECT_LT(Mixed(mixer, .001)[2], .01) << "a click: it begins in the middle of its wave";
    mixer.Stop(hum);
    Mixed(mixer, .05);
    // FindSound and not Read, so it is mixed for .05 s with nothing loaded. A fade counted from
    // Play would be over when the samples come, and they would jump straight to .24.
    const int drone = mixer.Play(FindSound("drone"), 1, 1, true, 160);
    Mixed(mixer, .05);
    Read("drone");
    EXPECT_LT(Mixed(mixer, .001)[2], .01) << "also the first time, when it has to be read";
    mixer.Stop(drone);
    Mixed(mixer, .05);
    mixer.Play(Read("broken"), 1, 1, false, 200);
    for (float x : Mixed(mixer, .1)) EXPECT_EQ(x, 0);
}

TEST_F(SoundTest, TheFightJoinsInAtTheSameBar) {
    Mixer mixer;
    const SoundInfo& tune = FindSound("tune");
    auto layers = std::make_shared<Mixer::Layers>();
    mixer.PlayMusic(&tune, layers, .1f, true);
    EXPECT_EQ(Heard(Mixed(mixer, .1), 400), 0);  // still being read
    for (auto& file : tune.layers) layers->streams.push_back(Stream::Open(file));
    // Set after the streams are in: the mixer shares the layers and stays silent until they are
    // ready.
    layers->ready = true;

    auto both = Mixed(mixer, 1);  // twice round
    EXPECT_NEAR(Heard(both, 400), .25, .01);
    // 3000 Hz is the second layer, silent until SetLively fades it in over .1 s. That much is
    // mixed away before the next measurement.
    EXPECT_NEAR(Heard(both, 3000), 0, .001);
    mixer.SetLively(true, .1f);
    Mixed(mixer, .1);
    both = Mixed(mixer, 1);
    EXPECT_NEAR(Heard(both, 400), .25, .01);
    EXPECT_NEAR(Heard(both, 3000), .25, .01);

    mixer.PauseMusic(true);
    Mixed(mixer, .1);
    EXPECT_NEAR(Heard(Mixed(mixer, .1), 400), 0, 1e-6);
    mixer.PauseMusic(false);
    mixer.SetVolumes(.5f, 1);
    Mixed(mixer, .1);
    EXPECT_NEAR(Heard(Mixed(mixer, .5), 400), .125, .01);
    mixer.PlayMusic(nullptr, nullptr, .1f, true);
    Mixed(mixer, .15);
    EXPECT_NEAR(Heard(Mixed(mixer, .1), 400), 0, 1e-6);
}

TEST_F(SoundTest, APlacesTuneGoesOnWhereItStoppedUnlessAnotherWasHeard) {
    Mixer mixer;
    const SoundInfo &place = FindSound("tune"), &fanfare = FindSound("fanfare");
    const auto play = [&](const SoundInfo* tune) {
        auto layers = std::make_shared<Mixer::Layers>();
        // Asked before PlayMusic changes the tune, and handed over in the layers as the place to
        // begin.
        layers->from = mixer.LeftAt(tune);
        mixer.PlayMusic(tune, layers, .1f, true);
        return layers->from;
    };
    EXPECT_EQ(play(&place), 0);
    // Moves the tune on without mixing: one and a quarter rounds leave it a quarter in.
    mixer.Pass(place.length * 1.25);
    play(nullptr);
    EXPECT_NEAR(play(&place), place.length * .25, 1e-6);
    play(nullptr);
    play(&fanfare);
    play(nullptr);
    EXPECT_EQ(play(&place), 0);
}

TEST_F(SoundTest, ADeviceTakesOverTheClock) {
    // Has to be set before Open, when SDL picks its driver; the dummy one needs no hardware.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(Audio::Open());
    Audio::PlayMusic("tune");
    const int playing = Audio::Play(Sound::Named("shot"));
    EXPECT_TRUE(Audio::Playing(playing));
    // No World::Frame here: the device alone must bring the 0.2 s to an end. The wait gives up
    // after about 5 s.
    for (int i = 0; i < 500 && Audio::Playing(playing); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_FALSE(Audio::Playing(playing));
    EXPECT_EQ(Audio::Music(), "tune");
    HoldSound(true);
    World::Frame(5);
    const int unheard = Audio::Play(Sound::Named("shot"));
    EXPECT_TRUE(Audio::Playing(unheard));
    World::Frame(5);
    EXPECT_FALSE(Audio::Playing(unheard)) << "all that a minimised game has missed would sound at once";
    HoldSound(false);
    Audio::Close();
}

TEST_F(SoundTest, ComesBackWithTheDevice) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(Audio::Open());
    constexpr SDL_AudioDeviceID first = 2;  // the system's number of the only one that is open
    ASSERT_EQ(SDL_GetAudioDeviceStatus(first), SDL_AUDIO_PLAYING);
    SDL_CloseAudioDevice(first);
    RenewSoundDevice(first + 1);
    EXPECT_EQ(SDL_GetAudioDeviceStatus(first), SDL_AUDIO_STOPPED) << "another one's end is nothing to us";
    // The device that is opened again gets the number that has become free, so the same constant
    // finds it.
    RenewSoundDevice(first);
    EXPECT_EQ(SDL_GetAudioDeviceStatus(first), SDL_AUDIO_PLAYING);
    Audio::Close();
    RenewSoundDevice();
    EXPECT_EQ(SDL_GetAudioDeviceStatus(first), SDL_AUDIO_STOPPED) << "nobody listens";
}

}  // namespace
