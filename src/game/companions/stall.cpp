#include "game/objects/object_distribution.h"
#include "game/run/random_behaviour.h"

// A place in a room where one thing of a list waits, the same for all players: a mount in the stable, food in the den.
class Stall : public RandomBehaviour {
public:
    std::vector<ObjectDistribution> distributions;

    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int) override {
        const ObjectDistribution* drawn = ObjectDistributionUtil::GetRandomObject(distributions, &rg_random);
        if (drawn) Clone(drawn->gameObject, Position(), {}, object())->name = drawn->gameObject->name;
    }
};

CLASS(Stall, RandomBehaviour) { FIELDS(distributions); }
