// A mount's seat and its health bar.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

class RGMountController;

// Knows where each hero sits. Content names one place for all, and the heroes who sit elsewhere.
class DrivePos : public Behaviour {
public:
    Vec2 usual;
    std::map<emHero, Vec2> exceptions;  // added to the usual place
    std::vector<Vec2> positions;        // by hero; unless content gives them, made of the two above

    void WhenCreated() override;
    void ResetPosition(int heroIndex, Vec2 scale);  // the scale of the picture that it lies in
    void RecorePosition();                          // for authors: where it is now, for the hero below it
};

// Only the rider's own device shows it. It neither turns nor mirrors with the mount.
class MountHp : public Behaviour {
public:
    Ref<Object> bar_hp;
    Ref<SpriteRenderer> sprite_hp, sprite_bar;
    Ref<RGMountController> mount;
    int max_hp = 0;
    Vec2 relativePos;

    void WhenCreated() override;
    void EveryFrame() override { UpdateTransform(); }
    void ShowBar();
    void HideBar();
    void UpdateHpBar(int value, int maxValue);
    void UpdateTransform();
};

// A place where one particular mount has to stop.
class AutoLandMount : public Behaviour {
public:
    Ref<Object> land_pos_go;  // where it is left
    std::string target_mech_name = "m_celler_train";

    void TriggerStay(Ref<Collider> other) override;
};
