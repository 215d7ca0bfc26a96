/*
 * Plays one of its sounds at random when a clip calls PlayAudio; WhenStarted must have set up the
 * generator before that.
 */
#include "game/run/music_manager.h"
#include "game/run/random_behaviour.h"

// One of several sounds, whenever a clip asks.
class AnimAudioPlayer : public RandomBehaviour {
public:
    std::vector<Sound> audioClips;

    void WhenStarted() override { SetUpRGRandom(); }
    void PlayAudio() { RGMusicManager::Inst()->PlayEffect(RandomUtil::GetRandomObject(audioClips, rg_random)); }
};

CLASS(AnimAudioPlayer, RandomBehaviour) {
    FIELDS(audioClips);
    METHODS(PlayAudio);
}
