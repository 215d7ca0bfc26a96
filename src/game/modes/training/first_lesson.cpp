#include "game/data/saves/player_save_data.h"

// The way through the first steps. Finished, lost or left, they are behind the player; only a game that was closed meanwhile begins with
// them again.
class FirstLesson : public Behaviour {
public:
    void WhenDestroyed() override {
        if (!World::Quitting()) PlayerSaveData::has_tutorial = 1;
    }
};

CLASS(FirstLesson, Behaviour) {}
