// What the template of a shot can get wrong without anybody noticing until it is fired a second time, or split.
#include "engine/content/checks.h"
#include "game/bullets/areas/clouds.h"
#include "game/bullets/bullet.h"
#include "game/bullets/split/bullet_split.h"
#include "game/weapons/weapon.h"

// Classes that say ONLY_ONCE.
static void CheckPooling(const Template& shot, ContentReport& report) {
    if (!shot->Get<RGBullet>() || !PrefabPool::UsePool(shot)) return;
    for (const Template& part : {shot, shot->Child(0)})
        for (const Component* component : part->Components())
            for (const ClassInfo* info = &component->Class(); info; info = info->base)
                if (info->only_once)
                    report.Wrong(shot->name,
                                 Format("{0} does its work only once, but this shot would be used again. Make it like used_once, too.",
                                        {info->name}));
}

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
        CheckPooling(thing, report);
        if (const Ref<RGWeapon> weapon = thing->Get<RGWeapon>()) CheckShotsOf(thing, *weapon, report);
    }
});
