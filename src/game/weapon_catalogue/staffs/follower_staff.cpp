/*
 * An attack looks for the holder's follower by name. If one is there its time starts anew,
 * otherwise CallFollower makes one and gives it that name. The staff keeps no reference of its
 * own, so the name is the only link between one attack and the next.
 */
#include "game/weapon_catalogue/staffs/follower_staff.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/flight/guard_ring.h"
#include "game/bullets/hits.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"

void Gun010::WhenStarted() {
    RGWeapon::WhenStarted();
    if (BattleData::data().HasBuff(emBuff::MasterStaff)) destory_time *= 1.5f;
}

// Energy, sound and the attack event come with either outcome: renewing a follower costs as much
// as calling it up.
void Gun010::Attack() {
    const std::string name = bullet()->name + controller->Name();
    const Ref<Object> loose = Hits::TempObjects();
    if (const Ref<Object> there = loose ? loose->Find(name) : FindObject(name)) {
        const Ref<BulletFollow> follower = there->Get<BulletFollow>();
        follower->ReSetDestoryTime();
        onFollowerReset(follower);
    } else
        CallFollower(name);
    MakeConsume();
    PlayAttackSound();
    AfterAttackEvent();
}

void Gun010::CallFollower(const std::string& name) {
    const BulletInfo info = GetBulletInfo(0).SetPosition(controller->Position() + target_offset).SetDuration(destory_time);
    const Ref<Object> made = BulletFactory::CreateBullet(info, GetDamageInfo(0));
    const Ref<BulletFollow> follower = made->Get<BulletFollow>();
    follower->target_obj = controller->object();
    follower->target_offset = target_offset;
    // Attack searches for this name. Without it the next attack would find nothing and call up a
    // second follower.
    made->name = name;
    BulletCreateEvent(made);
    onFollowerCreate(follower);
    AfterBulletCreateEvent();
}

CLASS(Gun010, Staff) { FIELDS(destory_time, target_offset); }
