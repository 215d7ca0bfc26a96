// Tools that are held like weapons, and put something down on the grid of whole units.
#pragma once

#include "game/weapons/weapon.h"

// What it puts down is the template of its first shot. A pale picture of that follows the hero.
class GunBox : public RGWeapon, public WeaponInterface {
public:
    bool showInBack = false;   // the picture is seen on the hero's back, too
    float createDistance = 0;  // units before the hero
    float cd = 0;              // seconds between two uses
    Ref<Object> boxPreview;
    Vec2 hightOffset{0, .5f};  // from the grid's point to the one that must be free
    bool isUsing = false;      // it is in front
    bool editMode = true;

    void WhenCreated() override;
    void EveryFrame() override;
    void AfterFrames() override;
    void Attack() override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    void DropWeapon(int target_layer) override;

    virtual LayerMask masks() const;  // what may be in the way
    virtual bool Placable(Vec2 position);
    virtual void OnBoxPlayced(Ref<Object> box);
    virtual void OnPreviewPositionChanged() {}
    Vec2 placePosition();  // of the picture

protected:
    Vec2 TestedPlace();  // must be free for it: half a unit above where it will stand
    void FadePreview(float alpha);
    void TintPreview(Colour colour);
};

// Is used up after so many times; its picture turns red where there is no room.
class GunBoxBattery : public GunBox {
public:
    int maxUseTimes = 1;
    int size = 1;

    void WhenCreated() override;
    void MakeConsume() override;
    bool TakesHeldKey() override { return false; }
    void OnPreviewPositionChanged() override;
    void StopWeapon() override;
    void FlushIcon() override;
    bool PaidByThePiece() const override { return true; }
    void RememberUses() const override;
    void GoOnWithUses() override;

private:
    std::string Mark() const { return "used_" + Name(); }
    void ShowUses();
};

// On what such a tool puts down: whoever put it there can walk out of it.
class BoxPlaced : public Behaviour {
public:
    Ref<Object> sourceObject;

    void SetSourceObject(const Ref<Object>& hero);

private:
    void LetThrough(bool through);
    Routine WaitingForRoom();
};
