// The ways out of a level.
#pragma once

#include "game/objects/item.h"

// The portal to the next level. While something worth taking lies in its room, it wants to be asked twice.
class RGTransferGate : public Behaviour, public ItemInterface {
public:
    Sound audio_clip;
    bool can_use = true;
    bool triggerd = false;       // the host has announced the next level
    bool secondConfirm = false;  // asked once
    std::string creator_name;    // the boss that left it

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    bool CanUse() override { return std::exchange(can_use, false); }
    void SetCreator(std::string name) { creator_name = std::move(name); }

private:
    void Leave(const Ref<RGController>& controller);
};

// A crack in the dusk: it ends the level early, and the next one is laid out by hand.
class ItemUnstableGate : public RGItem {
public:
    Sound audio_clip;
    OrderedMap<std::string, int> mapDistribution;  // pattern maps by weight

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

class ItemTwistedGate : public RGItem {};
class RGTransferGateEndless : public Behaviour {};

// The ring around an enemies' gate; it turns for ever.
class ParticleEnemyGate : public Behaviour {
public:
    void WhenStarted() override;
};
