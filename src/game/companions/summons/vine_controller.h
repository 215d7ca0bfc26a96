// A plant that the druid grows. It stays where it is, shoots at whom it sees, in a fight or not, and soon withers.
#pragma once

#include "game/companions/pet_controller.h"

class C12Controller;
class PetHand;

class VineController : public RGPetController {
public:
    Sound clip_dead;
    Template dead_object;  // the gas that a strengthened one leaves
    bool destory_on_dead = false;
    std::string dead_sorting_layer_name = "Shadow";
    Ref<PetHand> hand;
    bool strength = false;
    Ref<C12Controller> c12_ctrl;
    int master_skin_idx = 0;   // which of its two looks it has when the druid wears his master's skin
    bool lock_facing = false;  // its picture isn't mirrored when it turns
    std::vector<Template> master_skin_bullets;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override {}
    void Scout() override;
    void RunReflection() override;
    void FixedRotation() override;
    void GetHurt(int damage) override;
    bool Recovers() const override { return false; }
    void OnGameStateChange(int) override {}
    virtual void ShowDeadAnimation();
    virtual void Dead(Ref<Object> source, bool sync);
    virtual void ChildDead();
    virtual void ReSetAtk() {}

    void SetMaster(Ref<Object> master) override;
    void SetAdditionLevel(int level);
    void Atk();
    void Passaway() { Dead({}, false); }
    void CreateDeadObject();
    void HitBack();
    void OnSkinChanged(int) {}

private:
    void WearMasterLook();
};
