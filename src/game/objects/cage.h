// Somebody sits in it. When the room around it is won, a hero can break it.
#pragma once

#include "game/objects/item.h"
#include "game/objects/object_distribution.h"

class TalkEscapeCage;
struct EventBase;

class CageItem : public RGItem {
public:
    Template explosion;  // small blasts while it breaks
    Sound fx_cage_broken;
    Ref<TalkEscapeCage> talk_comp;  // the captive's thanks
    std::vector<ObjectDistribution> mercenary_distributions, trainer_distributions, mount_distributions, other_npc_distributions;
    Ref<Object> the_npc;  // hidden until the cage is open
    Template npc_proto;
    std::string target_room_name;

    void WhenStarted() override;
    void WhenDestroyed() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;

    void ChangeState(bool broken);
    void AddEvent();
    void OnRoomClear(const EventBase& e);
    void ShowBrokenEffect();
    void CreateNpc(int rnd);
    Routine UnlockCage();
    void CreateExplosion();
    void MakeNpc();
    void ShowNpc();
    void AfterCreateNpc();
    void Break();

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    const std::vector<ObjectDistribution>& Captives(int rnd) const;
    Ref<RGController> rescuer;
};
