// The voice of the game: one tune and many effects, each of which the player can turn off.
#pragma once

#include "game/game.h"

class RGMusicManager : public Behaviour {
public:
    enum class emEffect {
        BoxDestroy,
        Coin,
        Energy,
        Sword,
        Door,
        Hit,
        Switch,
        ShowUp,
        Button,
        PickWeapon,
        Message,
        Buy,
        CdReady,
        Pot,
        Error
    };

    std::vector<Sound> effect_list;  // by emEffect
    bool open_bgm = true, open_effect = true;

    static Ref<RGMusicManager> GetInstance();  // made where no scene has brought one
    static Ref<RGMusicManager> Inst() { return GetInstance(); }
    static bool Exists() { return bool(instance) || FindOfType<RGMusicManager>(); }
    void WhenCreated() override;

    void PlayEffect(int index);
    void PlayEffect(emEffect effect) { PlayEffect(int(effect)); }
    void PlayEffect(Sound clip);
    std::string PlayBGM(const std::string& tune);  // answers which one it takes the place of
    void StopBgm();
    void PauseBgm();
    void ResumeBgm();
    bool SwitchBgmOpen();  // answers the new state
    bool SwitchEffectOpen();
    void SetVolume(int step, bool isMusic);

private:
    inline static Ref<RGMusicManager> instance;
    std::string bgm;  // the tune, also while music is off
};
