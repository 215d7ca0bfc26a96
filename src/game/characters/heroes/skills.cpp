/*
 * These helpers keep no state of their own; they read the hero they are given, or the battle's
 * data, and some change his skill record or move his body. A shot is put together from SkillShot
 * for its flight and SkillDamage for its harm, and SkillStrike joins the two and mirrors the
 * result. A dash takes two steps: DashLength finds the free way, and Dash covers it.
 */
#include "game/characters/heroes/skills.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/muzzle.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"

Template SkillObjectOfSkin(RGController& hero) { return ForSkin(hero.skillInfo().skillObjects, hero.GetSkinIndex()); }

// At a fixed_angle of 30 facing left this gives 150, the true direction. StrikeAngle gives -30
// instead, which needs the mirrored x that SkillStrike sets to point the same way.
float AimAngle(RGController& hero) { return hero.facing() > 0 ? hero.fixed_angle : 180 - hero.fixed_angle; }
float StrikeAngle(RGController& hero) { return hero.facing() > 0 ? hero.fixed_angle : -hero.fixed_angle; }

BulletInfo SkillShot(RGController& hero, const Template& kind, Vec2 from, float angle, float speed) {
    return LeaveMuzzle(BulletInfo().SetUp(kind, hero.object(), speed, from, angle, hero.camp()), from);
}
DamageInfo SkillDamage(RGController& hero, const Template& kind, SkillHarm harm) {
    return DamageInfo().SetUp(kind, harm.damage, harm.critical, harm.repel, hero.camp());
}
Ref<Object> SkillStrike(RGController& hero, const Template& kind, Vec2 at, SkillHarm harm) {
    const Ref<Object> strike = BulletFactory::TakeBullet(SkillShot(hero, kind, at, StrikeAngle(hero)), SkillDamage(hero, kind, harm));
    strike->SetLocalScale({float(hero.facing()), 1});
    return strike;
}

float DashLength(RGController& hero, Vec2 direction, float most, float probe) {
    const Vec2 from = hero.Position() + Vec2{0, .5f};
    // Starts at the most allowed, which stands if nothing is hit. A door at 3 and a wall at 5 give
    // 3.
    float length = most;
    // The probe is a width, so the circle takes half of it as its radius.
    for (const Hit& hit :
         {Physics::CircleCast(from, probe / 2, direction, most, MaskOf(layer_door)), Physics::Ray(from, direction, most, stops_dashes)})
        if (hit) length = std::min(length, hit.distance);
    return length;
}

Tween Dash(RGController& hero, Vec2 way, float seconds) {
    const auto move = [dasher = Ref<RGController>(&hero), from = hero.Position(), way](float share) {
        // Each goal is reckoned from the starting point, not from where he is now. In a dash of 4,
        // he is left alone once the goal is 5 or more away.
        const Vec2 goal = from + way * share;
        // No wall would stop the body of one who has fallen meanwhile. One who was brought to a friend's fight stays there.
        if (!dasher->dead && Distance(dasher->Position(), goal) < way.Length() + 1) dasher->rigibody->MoveTo(goal);
    };
    return TweenValue(0, 1, seconds, move).SetTarget(hero.object());
}

float ChargeSpeed() { return HasTalent(emBuff::MasterHold) ? 2 : 1; }

void AddCharges(RGController& hero, int charges) {
    SkillInfo& skill = hero.skillInfo();
    // Works from the right: a maximum of 1 with 2 more becomes 3, and the count is filled to 3 as
    // well.
    skill.count = skill.maxCount += charges;
    if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && hero.IsLocalPlayer())
        screen->UpdateSkillMask(1, 1, skill.maxCount, false);
}

void AddChargesOfLevels(RGController& hero) {
    // The difference of two whole divisions is right for jumps too: from level 4 to 11 it adds 2 -
    // 0 = 2. Once effectedAdditionLevel has caught up it adds nothing, so call this before.
    if (hero.skillInfo().hasMultiCount()) hero.skillInfo().maxCount += hero.additionLevel() / 5 - hero.effectedAdditionLevel / 5;
}

Ref<Object> ShowEffect(const std::string& name, const Ref<Object>& on) { return Clone(ResourcesUtil::Load(name), on); }

void PlaySkillSound(const Sound& sound) {
    if (sound) RGMusicManager::Inst()->PlayEffect(sound);
}

bool HasTalent(emBuff talent) { return BattleData::data().HasBuff(talent); }

bool StandsAt(RGController& hero, std::initializer_list<const char*> classes) {
    // The test of in_item() comes first because item_tf is used right after it. A name that no
    // class bears is passed over.
    return hero.in_item() &&
           std::any_of(classes.begin(), classes.end(), [&](const char* kind) { return ClassInfo::Find(kind) && hero.item_tf->Get(kind); });
}
