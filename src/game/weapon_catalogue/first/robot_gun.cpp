// The Robot's first weapon, and the two drones that it is made of.
#include "game/weapon_catalogue/drones/drone.h"
#include "game/weapon_catalogue/drones/drone_gun.h"
#include "game/weapons/volleys.h"

// A drone whose picture is its first child, with the muzzle on that.
class GunInitRobotChild : public Gun017Child {
public:
    void WhenCreated() override {
        Gun017Child::WhenCreated();
        sprite_renderer = object()->Child(0)->Get<SpriteRenderer>();
        gun_point = object()->Child(0)->Child(0);
    }
};

// In the hand its shots bounce off walls; on the back both of its drones fly out.
class GunInitRobot : public Gun017 {
public:
    int reflectCount = 0;
    Ref<Gun017Child> fin_funnel2;

    void WhenCreated() override;
    void Attack() override;
    void ShowSelf() override;
    void HideSelf() override;
    void DeadBack() override { ShowSelf(); }
    void OnRebornBack() override { HideSelf(); }
    void SetBackPosition(Vec2 localPosition, float, int target_layer) override { Gun017::SetBackPosition(localPosition, 0, target_layer); }
};

void GunInitRobot::WhenCreated() {
    Gun017::WhenCreated();
    fin_funnel2 = Find("ffp2/funnel")->Get<Gun017Child>();
}

void GunInitRobot::Attack() {
    if (fin_funnel->IsAwake()) return;
    Shoot(*this, GetBulletInfo().SetReflectCount(reflectCount), GetDamageInfo());
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

void GunInitRobot::ShowSelf() {
    fin_funnel2->StopRunning();
    Gun017::ShowSelf();
}

void GunInitRobot::HideSelf() {
    Gun017::HideSelf();
    fin_funnel2->StartRunning();
    fin_funnel2->SetSourceObject(fin_funnel->GetSourceObject());
}

CLASS(GunInitRobotChild, Gun017Child) {}
CLASS(GunInitRobot, Gun017) {
    FIELDS(reflectCount);
    PATHS("ffp2/funnel");
}
