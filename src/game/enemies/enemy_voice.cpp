#include "game/foundation/run/music_manager.h"
#include "game/game.h"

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
