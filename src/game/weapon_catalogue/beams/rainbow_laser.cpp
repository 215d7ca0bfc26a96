#include "game/weapon_catalogue/beams/beam_gun.h"

// A beam gun that looks otherwise while it fires.
class GunRainbowLaser : public Gun003 {
public:
    Sprite idle_sp, atk_sp;

    void AttackStart() override {
        Gun003::AttackStart();
        ChangeSprite(atk_sp);
    }
    void AttackStop() override {
        Gun003::AttackStop();
        ChangeSprite(idle_sp);
    }
};

CLASS(GunRainbowLaser, Gun003) { FIELDS(idle_sp, atk_sp); }
