// What a weapon must not fire: what would beat only once, or what a split couldn't share out.
#include "engine/content/checks.h"
#include "game/bullets/bullet.h"
#include "game/bullets/split/bullet_split.h"
#include "game/effects/blasts/clouds.h"
#include "game/weapons/weapon.h"

static void CheckShotsOf(const Template& thing, const RGWeapon& weapon, ContentReport& report) {
    for (const BulletInfoInspector& record : weapon.bulletsInfo) {
        const Template shot = record.bulletProto;
        if (!shot || shot->Get("RGRuinSword")) continue;  // the builder's strike has no damage to share out
        if (shot->Get<HazardCloud>())
            report.Wrong(thing->name, Format("It fires the cloud {0}, which would beat only once. Let a bullet leave it.", {shot->name}));
        else if (shot->Get<DamageCarrier>() && !shot->Get<RGBullet>() && !shot->Get<IBulletSplitProcessor>() &&
                 !thing->Get<IWeaponBulletSpliter>())
            report.Wrong(thing->name,
                         Format("A split wouldn't know what to do with its {0}: that needs a split processor, or the weapon a splitter.",
                                {shot->name}));
    }
}

static const bool checked = AddContentCheck("shots", [](ContentReport& report) {
    for (const std::string& name : Content::Templates()) {
        const Template thing = Content::FindTemplate(name);
        if (const Ref<RGWeapon> weapon = thing->Get<RGWeapon>()) CheckShotsOf(thing, *weapon, report);
    }
});
