#include "game/game.h"

// Goes on to another scene as soon as it is there.
class LoadScene : public Behaviour {
public:
    std::string sceneName;
    void WhenStarted() override {
        if (!sceneName.empty()) Scene::Load(sceneName);
    }
};

CLASS(LoadScene, Behaviour) { FIELDS(sceneName); }
