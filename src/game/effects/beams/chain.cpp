/*
 * A chain made by a weapon is the root and drives everything: HitTarget finds targets, hurts them,
 * lets the branch at each one strike on, and calls itself again after rate() seconds. Branches are
 * chains as well, but run on no timer or frame of their own; the root's calls go down through
 * them. hitList, chains and reflect_chains share their index: target i, its link and its branch.
 * UpdateInfo has to come before branches are made, since reflectCount and damage are taken from
 * it.
 */
#include "game/effects/beams/chain.h"

#include <algorithm>

#include "game/bullets/bullet_factory.h"
#include "game/bullets/chain_link.h"
#include "game/companions/mount_controller.h"
#include "game/effects/beams/laser.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/sight.h"
#include "game/objects/box.h"
#include "game/weapons/weapon.h"

static constexpr float reach = 14;  // units
// Positions lie at the feet; links end half a unit higher.
static constexpr Vec2 chest{0, .5f};

static bool Links(const Ref<RGChain>& chain, const Ref<Object>& target) {
    return chain && std::ranges::find(chain->hitList, target) != chain->hitList.end();
}

bool RGChain::IsRoot() const { return last_object && last_object->Get<RGWeapon>(); }
Ref<RGChain> RGChain::Parent() const { return PartOf<RGChain>(last_object); }
Ref<RGChain> RGChain::Branch(int i) const { return i < int(reflect_chains.size()) ? reflect_chains[i] : Ref<RGChain>(); }

// Its links and branches.

void RGChain::WhenCreated() {
    chainProto = Find("chain");
    chains = {chainProto->Get<BulletChain>()};
}

void RGChain::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(bullet, hit);
    source_objcet = bulletInfo.sourceObject;
    // Must be set before OfBranch is used, which reads it: 3 here gives branches 2, theirs 1, and
    // it stays at 1 from there.
    damage = damageInfo.damage;
    repel = float(damageInfo.repel);
    ForgetLostBranches();
    bullet.reflectCount -= 1;
    for (const Ref<RGChain>& branch : reflect_chains) branch->UpdateInfo(bullet, OfBranch(hit));
    setup = true;
}

// Each jump is weaker than the last, but none is for nothing.
DamageInfo RGChain::OfBranch(DamageInfo hit) const { return hit.SetDamage(std::max(1, damage - 1)); }

void RGChain::ForgetLostBranches() {
    std::erase_if(reflect_chains, [&](const Ref<RGChain>& branch) { return !branch || !branch->object()->IsChildOf(object()); });
}

void RGChain::SetCount(int value) {
    _count = std::max(1, value);
    // Links are added but not taken away: after a count of 3, a count of 1 leaves two spare ones,
    // which DoUpdate switches off for want of a target.
    while (int(chains.size()) < _count) {
        const Ref<Object> link = Clone(chainProto, chainProto->Position(), chainProto->WorldRotation(), chainProto->Parent());
        // The first link of a used chain carries a branch, which isn't the new one's.
        for (int i = link->ChildCount(); i-- > 0;)
            if (link->Child(i)->Get<RGChain>()) DestroyNow(link->Child(i));
        chains.push_back(link->Get<BulletChain>());
    }
    GenReflectChains();
}

void RGChain::GenReflectChains() {
    // This ends the recursion, as each branch gets one reflection less. With 3 links and a
    // reflectCount of 2 there are 3 branches, each with one of its own.
    if (reflectCount() < 1) return;
    while (reflect_chains.size() < chains.size()) {
        const Ref<Object> made = BulletFactory::TakeBullet(BulletInfo(bulletInfo).SetReflectCount(reflectCount() - 1), OfBranch(damageInfo),
                                                           false, chains[reflect_chains.size()]->object());
        const Ref<RGChain> branch = made->Get<RGChain>();
        branch->SetCount(1);
        // Set before OnTaken, where IsRoot reads it: a reused branch must not take itself for a
        // root.
        branch->last_object = object();
        reflect_chains.push_back(branch);
        branch->OnTaken();
    }
}

void RGChain::OnTaken() {
    CancelCalls();
    hitList.clear();
    _target = nullptr;
    if (reflectCount() < 1)
        for (const Ref<RGChain>& branch : std::exchange(reflect_chains, {}))
            if (branch) branch->DestoryLaser(true);
    ForgetLostBranches();
    for (const Ref<RGChain>& branch : reflect_chains) {
        branch->SetPosition(Position());
        branch->OnTaken();
    }
    for (const Ref<BulletChain>& link : chains) link->SetTarget(Position());
    HumIfHeard(object(), IsRoot());
    if (IsRoot()) HitTarget();
    GenReflectChains();
}

void RGChain::DestoryLaser(bool needRemove) {
    // Branches stay hung on their links and aren't stored apart; they go along with this chain.
    for (const Ref<RGChain>& branch : reflect_chains)
        if (branch) branch->DestoryLaser(false);
    CancelCalls();
    const bool was_set_up = std::exchange(setup, false);
    if (needRemove && (was_set_up || object()->Active())) PrefabPool::Inst()->Store(object());
}

// Whom it strikes.

void RGChain::SearchTarget() {
    // Its holder's eyes decide, or those of whom it has struck: a muzzle that looks over a block would strike through it.
    const Vec2 from = IsRoot() && source_objcet ? FeetOf(source_objcet) : Position() - chest;
    // Old targets are kept while their bodies are enabled and in sight. Distance isn't asked
    // again, so one may move beyond reach and stay linked.
    std::erase_if(hitList, [&](const Ref<Object>& target) {
        const Ref<Collider> body = PartOf<Collider>(target);
        return !body || !body->Enabled() || !InSight(from, target->Position(), hides_foes);
    });
    const Ref<RGBaseController> holder = IsRoot() && weapon() ? weapon()->controller : Ref<RGBaseController>();
    if (holder && holder->has_target() && holder->target_obj && !Links(this, holder->target_obj)) {
        // The holder's own target gets a place even when all are taken: with 3 links on A, B and
        // C, D replaces C.
        if (!hitList.empty() && int(hitList.size()) >= _count) hitList.pop_back();
        hitList.push_back(holder->target_obj);
    }

    // Barring the targets of these two keeps the lightning from jumping back. Sister branches
    // aren't compared, so two of them may meet on one enemy.
    const Ref<RGChain> parent = Parent(), grandparent = parent ? parent->Parent() : Ref<RGChain>();
    const int found = Physics::OverlapCircleAll(Position(), reach, hit_cache, MaskOf(layer_body_e));
    // Each new target also counts as a pass: free links find theirs one after the other.
    for (int pass = 0; pass < _count - int(hitList.size()); ++pass) {
        // With 3 free links and enough enemies, the passes stop after two targets, as 2 < 3 - 2
        // fails; the third follows at the next hit.
        Ref<Object> nearest;
        float best = std::numeric_limits<float>::max();
        for (int i = 0; i < found; ++i) {
            const Ref<Object> enemy = hit_cache[i]->object();
            const float distance = Distance(enemy->Position(), Position());
            if (distance >= best || Links(this, enemy) || Links(parent, enemy) || Links(grandparent, enemy)) continue;
            if (!InSight(from, enemy->Position(), hides_foes)) continue;
            nearest = enemy;
            best = distance;
        }
        if (nearest) hitList.push_back(nearest);
    }
}

void RGChain::HitTarget() {
    SearchTarget();
    for (int i = _count; i-- > 0;) {
        const Ref<RGChain> branch = Branch(i);
        if (i >= int(hitList.size())) {
            if (branch) branch->object()->SetActive(false);
            continue;
        }
        const Ref<RGEController> enemy = IsPlayerBullet() && hitList[i] ? hitList[i]->Get<RGEController>() : Ref<RGEController>();
        if (!enemy) continue;
        const float x = Random::Range(0.f, 1.f), y = Random::Range(0.f, 1.f);
        enemy->GetForce({x, y}, repel * float(damage));
        enemy->GetHurt(damage, source_objcet);
        if (!branch) continue;
        branch->object()->SetActive(true);
        // It has to be moved first, because its search measures from its own place.
        branch->SetPosition(enemy->Position() + chest);
        branch->HitTarget();
    }
    // Branches stop here, so one beat costs the weapon once, however many enemies it strikes.
    if (!IsRoot() || !weapon()) return;
    BreakBoxes();
    weapon()->MakeConsume();
    weapon()->AfterAttackEvent();
    // Paying for it may have ended it.
    if (setup) CallLater("HitTarget", rate());
}

void RGChain::BreakBoxes() {
    std::array<Ref<Collider>, 4> box_hit_cache;
    const int found = Physics::OverlapCircleAll(Position(), 1, box_hit_cache, MaskOf(layer_obstacle));
    for (int i = 0; i < found; ++i)
        if (const Ref<RGBox> box = box_hit_cache[i]->Get<RGBox>(); box && box->Tag() == "Box") box->Hit(damage, source_objcet, camp);
}

Ref<Object> RGChain::GetTarget() { return IsRoot() && weapon() ? weapon()->GetControllerTarget() : FindTarget(); }

Ref<Object> RGChain::FindTarget() {
    if (_target) return _target;
    const Ref<Object> taken = Parent() ? Parent()->GetTarget() : Ref<Object>();
    if (!taken) return {};
    // Two are enough: if the nearest is the parent's target, the other is not.
    for (const Ref<Object>& seen : NearestInSight(Position(), {.radius = reach, .walls = stops_lightning}, 2))
        if (seen != taken) return _target = seen;
    return {};
}

// How it looks.

void RGChain::EveryFrame() {
    if (IsRoot()) DoUpdate();
}

void RGChain::DoUpdate() {
    if (!setup) return;
    std::erase(chains, nullptr);
    for (int i = 0; i < int(chains.size()); ++i) {
        const Ref<Object> target = i < int(hitList.size()) ? hitList[i] : Ref<Object>();
        // Without targets the first link stays visible, with its end at the chain's own place.
        const bool idles = i == 0 && hitList.empty();
        chains[i]->object()->SetActive(target || idles);
        if (idles) chains[i]->SetTarget(Position());
        if (!target) continue;
        chains[i]->SetTarget(target->Position() + chest);
        if (const Ref<RGChain> branch = Branch(i)) {
            // Done every frame, not just at each hit, so the branch follows a moving enemy.
            branch->SetPosition(target->Position() + chest);
            branch->DoUpdate();
        }
    }
}

CLASS(RGChain, DamageCarrier) {
    FIELDS(hit_object);
    METHODS(HitTarget);
    PATHS("chain");
}
