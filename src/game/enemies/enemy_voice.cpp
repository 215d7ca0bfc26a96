#include "game/game.h"
#include "game/run/music_manager.h"

// The sound of a foe's attack, for those whose class and weapon make none. Its attack clips call Cry.
class EnemyVoice : public Behaviour {
public:
    Sound attack;

    void Cry() { RGMusicManager::GetInstance()->PlayEffect(attack); }
};

CLASS(EnemyVoice, Behaviour) {
    FIELDS(attack);
    METHODS(Cry);
}
