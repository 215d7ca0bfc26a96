/*
 * Declares an enemy that neither walks nor gets stunned, since both overrides are empty.
 */
#pragma once

#include "game/enemies/enemy_controller.h"

// Stands there to be hit.
class EnemyDummy : public RGEController {
public:
    // Counts up over all dummies, so their names differ.
    inline static int dummyIndex = 0;

    void WhenCreated() override;
    void SetUpAttribution() override;
    void EveryStep() override {}
    void Dead(Ref<Object> source_object, bool sync) override;
    void Dizzy(float, bool) override {}
};
