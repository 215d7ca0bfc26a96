/*
 * Plays tunes and effects according to the player's switches, which are copied from PlayerSaveData
 * at creation and written back at each turn. The current tune is remembered even while music is
 * off, so that turning it on can pick up the right one. One instance is shared and lives on across
 * scenes.
 */
#include "game/run/music_manager.h"

#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager.h"

// Looks in three steps: the known instance, then one that the scene holds, then a new object.
Ref<RGMusicManager> RGMusicManager::GetInstance() {
    if (instance) return instance;
    instance = FindOfType<RGMusicManager>();
    if (!instance) instance = Object::Make("music_manager")->Add<RGMusicManager>();
    KeepAcrossScenes(instance->object());
    return instance;
}

void RGMusicManager::WhenCreated() {
    open_bgm = PlayerSaveData::open_bgm;
    open_effect = PlayerSaveData::open_effect;
    Audio::SetMusicVolume(PlayerSaveData::bgm_Volume * .06f);
    SetVolume(PlayerSaveData::effect_Volume, false);
    // The order must match emEffect, since its number is the index: Coin is 1 and finds "coin". A
    // missing sound leaves an empty place, so the later ones don't move up.
    if (effect_list.empty())
        for (const char* name : {"box_breaks", "coin", "energy", "sword", "doors_open", "hit_critical", "switch", "chest_appears", "click",
                                 "weapon", "speaks", "buy", "skill_ready", "pot_breaks", "refused"})
            effect_list.push_back(Sound::Exists(name) ? Sound::Named(name) : Sound());
    if (!instance) instance = this, KeepAcrossScenes(object());
}

void RGMusicManager::PlayEffect(int index) {
    if (index >= 0 && index < int(effect_list.size())) PlayEffect(effect_list[index]);
}

void RGMusicManager::PlayEffect(Sound clip) {
    if (open_effect && clip) Audio::Play(clip);
}

std::string RGMusicManager::PlayBGM(const std::string& tune) {
    if (open_bgm) Audio::PlayMusic(tune);
    // The tune is noted whether or not it was played, and the caller gets the former one, with
    // which he can go back later.
    return std::exchange(bgm, tune);
}

void RGMusicManager::StopBgm() {
    // The empty name is what SwitchBgmOpen takes as silence.
    bgm.clear();
    Audio::PlayMusic("");
}
void RGMusicManager::PauseBgm() { Audio::PauseMusic(true); }
void RGMusicManager::ResumeBgm() { Audio::PauseMusic(false); }

bool RGMusicManager::SwitchBgmOpen() {
    open_bgm = !open_bgm;
    PlayerSaveData::open_bgm = open_bgm;
    if (open_bgm) {
        // After a boss there is silence. Whoever asks for music then means the level's own.
        if (const Ref<MapManager> map = MapManager::Instance(); map && bgm.empty()) bgm = map->bgm_clip;
        // Started anew and not just resumed, as the tune may have changed while music was off.
        Audio::PlayMusic(bgm);
        Audio::PauseMusic(false);
    } else
        Audio::PauseMusic(true);
    return open_bgm;
}

bool RGMusicManager::SwitchEffectOpen() {
    open_effect = !open_effect;
    PlayerSaveData::open_effect = open_effect;
    SetVolume(PlayerSaveData::effect_Volume, false);
    return open_effect;
}

void RGMusicManager::SetVolume(int step, bool isMusic) {
    if (isMusic)
        Audio::SetMusicVolume(step * .05f);
    else
        Audio::SetEffectVolume(open_effect ? step * .1f : 0);  // buttons and sound sources play by themselves
}

CLASS(RGMusicManager, Behaviour) { FIELDS(effect_list); }
