#include "game/companions/mercenary_controller.h"
#include "game/data/saves/battle_data.h"

// Part of a room: it shows somebody to hire, or a trainer for whoever was hired, or something else once nothing is left to teach.
class MercenaryChecker : public Behaviour {
public:
    void WhenCreated() override {
        const MercenaryInBattle& hired = BattleData::data().mercenary;
        const bool can_learn = hired.level < NpcMercenaryController::best_trained;
        Find(hired.mercenaryName.empty() ? "ran_mercenary" : can_learn ? "ran_trainer" : "ran_mine")->SetActive(true);
    }
};

CLASS(MercenaryChecker, Behaviour) { PATHS("ran_mercenary", "ran_trainer", "ran_mine"); }
