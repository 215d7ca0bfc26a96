/*
 * Turns a pair of records into an object in the scene, taken from the pool or cloned. Both ways
 * end in UpdateBulletInfo, which gives the records to the object's DamageCarrier and then, if
 * asked, tells its pool parts that they were taken. Beside that stand recolouring and a hit dealt
 * straight to an enemy, with no object in between.
 */
#include "game/bullets/bullet_factory.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/random/rg_random.h"

Ref<Object> BulletFactory::TakeBullet(BulletInfo bulletInfo, DamageInfo damageInfo, bool invokeOnTake, Ref<Object> parent) {
    if (!parent) parent = Hits::TempObjects();
    const Ref<Object> bullet =
        PrefabPool::Inst()->Take(bulletInfo.bulletProto, bulletInfo.createPosition, bulletInfo.directionAngle, false);
    // With nothing from the pool the answer is null, so callers must check it.
    if (!bullet) return bullet;
    bullet->SetParent(parent);
    UpdateBulletInfo(bullet, std::move(bulletInfo), damageInfo, invokeOnTake, {});
    return bullet;
}

Ref<Object> BulletFactory::CreateBullet(BulletInfo bulletInfo, DamageInfo damageInfo, bool invokeOnTake, Ref<Object> parent) {
    if (!parent) parent = Hits::TempObjects();
    const Ref<Object> bullet = Clone(bulletInfo.bulletProto, bulletInfo.createPosition, bulletInfo.directionAngle, parent);
    if (bullet) UpdateBulletInfo(bullet, std::move(bulletInfo), damageInfo, invokeOnTake, {});
    return bullet;
}

void BulletFactory::UpdateBulletInfo(Ref<Object> bulletObj, BulletInfo bulletInfo, DamageInfo damageInfo, bool invokeOnTake, Ref<Object>) {
    const Ref<DamageCarrier> carrier = bulletObj->Get<DamageCarrier>();
    // Without a carrier nothing is told, not even OnTaken.
    if (!carrier) return;
    carrier->UpdateInfo(std::move(bulletInfo), damageInfo);
    // The records go in first, so that OnTaken can already read them.
    if (invokeOnTake) OnBulletTaken(bulletObj);
}

void BulletFactory::OnBulletTaken(Ref<Object> bulletObj) {
    for (const Ref<IPrefabPoolObject>& part : bulletObj->GetAllInChildren<IPrefabPoolObject>())
        if (part) part->OnTaken();
}

void Tint(const Ref<Object>& tree, Colour colour) {
    for (const Ref<SpriteRenderer>& sprite : tree->GetAllInChildren<SpriteRenderer>(true)) sprite->colour = colour.Alpha(sprite->colour.a);
}

void BulletFactory::ChangeColor(Ref<Object> bullet, Colour bulletColor) {
    // The tint isn't undone here, so a projectile is struck off the pool's list of used objects
    // first.
    if (bullet->Get<RGBullet>()) PrefabPool::Inst()->RemoveUsingObject(bullet);
    Tint(bullet, bulletColor);
}

void DamageUtil::HurtDamage(Ref<RGEController> enemyController, DamageInfo damageInfo, RGRandom& random, Vec2 forceDir,
                            Ref<Object> sourceObject) {
    if (random.Range(0, 100) < damageInfo.critic) {
        Hits::SayCritical(enemyController->Position());
        damageInfo.damage *= 2;
    }
    // The doubling comes before the push, so a critical also pushes twice as hard: damage 3 and
    // repel 3 push with 9, a critical with 6 * 3 = 18.
    enemyController->GetForce(forceDir, float(damageInfo.repel * damageInfo.damage));
    enemyController->GetHurt(damageInfo.damage, sourceObject);
}
