/*
 * Runs a chain of lightning through the enemies near each other. A subclass calls Charge with the
 * first victim and then Arrive, which tries a stun, notes the victim and calls FindNextTarget .15
 * seconds later. That picks the next enemy, has the subclass show the jump, hurts the enemy and
 * arrives again, until nobody is left or the jumps are used up. All steps share last_target, which
 * has to be set before Hurt, Stun or Arrive.
 */
#include "game/bullets/lightning/chain_lightning.h"

#include "game/bullets/hits.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/run/game_util.h"

void JumpingBolt::Charge(bool strengthened, const Ref<Object>& first, int damage, int jumps) {
    const BattleData& run = BattleData::data();
    intensify = strengthened;
    has_hit_list.clear();
    last_target = first;
    atk = damage + (run.HasBuff(emBuff::MasterLaser) ? 2 : 0);
    the_max_count = jumps + (run.HasBuff(emBuff::MasterReflection) ? 1 : 0);
    // The usual rate of 70 becomes 90.
    if (strengthened) dizzy_rate += 20;
}

void JumpingBolt::Hurt(int damage) {
    if (const Ref<RGEController> enemy = last_target->Get<RGEController>()) enemy->GetHurt(damage, source_object);
}

void JumpingBolt::Stun(bool surely) {
    const Ref<RGEController> enemy = last_target->Get<RGEController>();
    // The child named "buff_ele" marks an enemy who is already stunned, so stuns don't pile up.
    // The dead are left out, and surely skips only the roll, not these checks.
    if (!enemy || enemy->attribute()->hp <= 0 || (!surely && Random::Range(0, 100) >= dizzy_rate) || enemy->Find("buff_ele")) return;
    if (const Ref<Object> stun = AttachBuff(buff_ele, last_target, true, source_object)) stun->name = "buff_ele";
}

void JumpingBolt::Arrive() {
    Hits::Play(audio_clip);
    Stun(false);
    has_hit_list.push_back(last_target);
    CallLater("FindNextTarget", .15f);
}

// Of those around the last one, who is nearest to where the lightning began.
Ref<Object> JumpingBolt::NextTarget() {
    const std::vector<Ref<RGEController>> around = BodiesAround<RGEController>(last_target->Position(), 10, layer_body_e);
    Ref<Object> next;
    float nearest = 100;
    for (const Ref<RGEController>& enemy : around) {
        const float distance = Distance(enemy->Position(), Position());
        // The distance is measured from this object, not from the last victim, so the chain stays
        // close to its origin even though the search circle moves along.
        if (distance >= nearest || (jumpOnly && enemy->object() == last_target)) continue;
        if (std::find(has_hit_list.begin(), has_hit_list.end(), enemy->object()) != has_hit_list.end()) continue;
        next = enemy->object();
        nearest = distance;
    }
    // Cleared after the choice, so it counts for the next one. With only A and B about, the chain
    // at A picks B and forgets A; at B the list holds B alone, and A can be hit again.
    if (can_hit_back && around.size() <= 2) has_hit_list.clear();
    return next;
}

void JumpingBolt::FindNextTarget() {
    // The last victim may have vanished during the wait, and the chain ends with it.
    if (!last_target) return;
    const Ref<Object> next = NextTarget();
    if (!next || count >= the_max_count) {
        // Only a chain that hasn't jumped yet strikes again. With atk 5, a lone victim of
        // BulletThunder takes 5 at first and 10 here.
        if (count > 0 || jumpOnly) return;
        Hurt(atk * 2);
        return Stun(true);
    }
    ++count;
    // Must come before last_target moves on, since BulletThunder draws from the old victim to the
    // new one.
    ShowJump(next);
    last_target = next;
    // With atk 5, a strengthened chain hurts for 7, 9, 11 and 13.
    Hurt(intensify ? atk + 2 * count : atk);
    Arrive();
}

void BulletThunder::StartThunder(bool isIntensive, Ref<Object> originTarget, int damage) {
    if (!originTarget) return;
    Charge(isIntensive, originTarget, damage, max_count);
    ShowBolt(originTarget->Position(), 0, jumpOnly ? 3 : 1.5f);
    // Damage goes before Arrive, so a victim killed by it is no longer stunned.
    Hurt(atk);
    Arrive();
}

void BulletThunder::ShowJump(const Ref<Object>& to) {
    const Vec2 jump = to->Position() - last_target->Position();
    // A bolt is four units long at scale 1, so a jump of 8 needs a stretch of 2. It stands on the
    // new victim and points up; for a jump to the right, the added 90 degrees lay it to the left,
    // back to where it came from.
    ShowBolt(to->Position(), jump.Angle() + 90, jump.Length() * .25f);
}

void BulletThunder::ShowBolt(Vec2 foot, float angle, float stretch) {
    if (!thunder) return;
    const float width = BattleData::data().HasBuff(emBuff::MasterLaser) ? 2 : 1;
    Clone(thunder, foot, angle, object())->Find("img")->SetLocalScale({width, stretch});
}

void ShuttleBullet::StartFlyBulelt(bool isIntensive, Ref<Object> originTarget, int damage) {
    // Set before the target is checked, so that an object without a target also goes away.
    Destroy(object(), 5);
    if (!originTarget) return;
    Charge(isIntensive, originTarget, damage, 4);
    const Vec2 from = source_object ? source_object->Position() : Position();
    if (fly_bullet) the_fly_bullet = Clone(fly_bullet, from + Vec2{0, 1}, {}, Hits::TempObjects());
    Arrive();
}

void ShuttleBullet::ShowJump(const Ref<Object>& to) {
    if (the_fly_bullet) targetWay = GameUtil::GetTargetBezier(the_fly_bullet, to, 20);
    wayIndex = 0;
}

void ShuttleBullet::EveryStep() {
    if (!the_fly_bullet) return;
    // As a signed number this is -1 for an empty way, so the shuttle waits below instead of
    // reading a point that isn't there.
    const int last = int(targetWay.size()) - 1;
    if (wayIndex >= last) {
        // At the end of a way the shuttle rests until the next jump gives it a new one, and goes
        // only once all jumps are used.
        if (count >= the_max_count) Destroy(the_fly_bullet);
        return;
    }
    const Vec2 place = the_fly_bullet->Position();
    while (wayIndex < last && Distance(place, targetWay[wayIndex]) <= .5f) ++wayIndex;
    the_fly_bullet->Translate((targetWay[wayIndex] - place).Normalized() * fly_speed);
}

// CallLater finds FindNextTarget by its name, so it has to be listed here.
CLASS(JumpingBolt, Behaviour) {
    FIELDS(audio_clip, can_hit_back, buff_ele, dizzy_rate, atk, jumpOnly);
    METHODS(FindNextTarget);
}
CLASS(BulletThunder, JumpingBolt) { FIELDS(thunder, max_count); }
CLASS(ShuttleBullet, JumpingBolt) { FIELDS(fly_bullet, fly_speed); }
