// A staff that calls up something that circles its holder. While that lasts, further attacks only make it last longer.
#pragma once

#include "game/weapon_catalogue/staffs/staff.h"

class BulletFollow;

class Gun010 : public Staff {
public:
    float destory_time = 6;  // seconds that the follower lives
    Vec2 target_offset;      // its place, from the holder
    Event<void(Ref<BulletFollow> follower)> onFollowerCreate, onFollowerReset;

    void WhenStarted() override;
    void Attack() override;

private:
    void CallFollower(const std::string& name);
};
