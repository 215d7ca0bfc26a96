/*
 * Keeps groups of phantoms, each a source and its copies, in step with the staff that makes them.
 * During a split, a newly created phantom is split at once and recorded as a group, and the
 * staff's update events clear out ungrouped phantoms before an attack and refill groups after it.
 * Once the split is over, the same events only dissolve groups that are no longer whole or whose
 * source the staff has dropped.
 */
#include <algorithm>

#include "game/bullets/split/bullet_split.h"
#include "game/companions/mercenary_controller.h"
#include "game/weapon_catalogue/staffs/phantom_staff.h"

// While a split is on, each phantom of the staff stands in a group with its copies, and lost copies come back with the next
// attack. Afterwards a group stays until it has lost a member.
class PhantomWeaponBulletSpliter : public Behaviour, public IWeaponBulletSpliter {
public:
    using Phantom = Ref<NpcMercenaryController>;
    struct Group {
        Phantom source;  // whom the staff knows of
        std::vector<Phantom> copies;
    };

    std::vector<Group> phantomSplitDic;
    // Never started, so it listens to no weapon itself; only its getter and SplitBullet are used.
    DefaultWeaponBulletSpliter defaultSpliter;
    bool isSplitting = false;
    int copies_each = 0;  // of a whole group, when the split ended

    void WhenStarted() override;
    void StartSplit(SplitConfigGetter splitConfigGetter) override;
    void EndSplit() override;

private:
    void OnBulletCreate(Ref<Object> phantom);
    void OnRemovePhantom(Phantom phantom);
    void BeforePhantomUpdate(const GunPhantom::Phantoms& phantoms);
    void AfterPhantomUpdated(const GunPhantom::Phantoms& phantoms);
    static void Join(Group& group, const Ref<Object>& copy);
    static int Standing(Group& group);
    template <class Which> void Dissolve(const Which& which);
};

// These two stay for good, since groups must still be tended after a split; the listeners added in
// StartSplit go with its end.
void PhantomWeaponBulletSpliter::WhenStarted() {
    const Ref<GunPhantom> staff = Get<GunPhantom>();
    staff->beforePhantomsUpdate.Add(this, &PhantomWeaponBulletSpliter::BeforePhantomUpdate);
    staff->afterPhantomsUpdated.Add(this, &PhantomWeaponBulletSpliter::AfterPhantomUpdated);
}

void PhantomWeaponBulletSpliter::StartSplit(SplitConfigGetter splitConfigGetter) {
    defaultSpliter.splitConfigGetter = std::move(splitConfigGetter);
    isSplitting = true;
    Get<GunPhantom>()->onBulletCreate.Add(this, &PhantomWeaponBulletSpliter::OnBulletCreate);
    Get<GunPhantom>()->onRemovePhantom.Add(this, &PhantomWeaponBulletSpliter::OnRemovePhantom);
}

void PhantomWeaponBulletSpliter::EndSplit() {
    // Asks the getter one last time while taking it away, so StartSplit must have set it: calling
    // an empty function throws. The groups themselves are left for BeforePhantomUpdate to judge.
    copies_each = std::exchange(defaultSpliter.splitConfigGetter, {})().count;
    isSplitting = false;
    Get<GunPhantom>()->onBulletCreate.Remove(this, &PhantomWeaponBulletSpliter::OnBulletCreate);
    Get<GunPhantom>()->onRemovePhantom.Remove(this, &PhantomWeaponBulletSpliter::OnRemovePhantom);
}

// The source must still be there, as the copy takes over its master and state.
void PhantomWeaponBulletSpliter::Join(Group& group, const Ref<Object>& copy) {
    group.copies.push_back(copy->Get<NpcMercenaryController>());
    group.copies.back()->master_tf = group.source->master_tf;
    group.copies.back()->state = group.source->state;
}

// Also throws out the lost and the dead, so asking changes the group. The source isn't counted.
int PhantomWeaponBulletSpliter::Standing(Group& group) {
    std::erase_if(group.copies, [](const Phantom& copy) { return !copy || copy->dead; });
    return int(group.copies.size());
}

// `which` may itself drop members from a group. erase answers the group after the one removed, so
// the iterator moves on by hand only past those that stay.
template <class Which> void PhantomWeaponBulletSpliter::Dissolve(const Which& which) {
    for (auto group = phantomSplitDic.begin(); group != phantomSplitDic.end();) {
        if (!which(*group)) {
            ++group;
            continue;
        }
        if (group->source) group->source->Dead();
        for (const Phantom& copy : group->copies)
            if (copy) copy->Dead();
        group = phantomSplitDic.erase(group);
    }
}

// A group is recorded even if the config asks for no copies; otherwise BeforePhantomUpdate would
// take its source for one from before the split.
void PhantomWeaponBulletSpliter::OnBulletCreate(Ref<Object> phantom) {
    Group group{phantom->Get<NpcMercenaryController>(), {}};
    for (const Ref<Object>& copy : defaultSpliter.SplitBullet(phantom)) Join(group, copy);
    phantomSplitDic.push_back(std::move(group));
}

void PhantomWeaponBulletSpliter::OnRemovePhantom(Phantom phantom) {
    Dissolve([&](const Group& group) { return group.source == phantom; });
}

// During a split the return ends the loop, so at most one ungrouped phantom falls at each call:
// with only A grouped among A, B and C, B goes and C is left for later. After it, with copies_each
// at 2, a group with one copy standing is dissolved whole.
void PhantomWeaponBulletSpliter::BeforePhantomUpdate(const GunPhantom::Phantoms& phantoms) {
    if (isSplitting) {
        // One from before the split makes room for a group.
        for (const Phantom& phantom : phantoms)
            if (phantom && std::ranges::find(phantomSplitDic, phantom, &Group::source) == phantomSplitDic.end()) return phantom->Dead();
    } else
        Dissolve([&](Group& group) { return !group.source || group.source->dead || Standing(group) < copies_each; });
}

void PhantomWeaponBulletSpliter::AfterPhantomUpdated(const GunPhantom::Phantoms& phantoms) {
    if (!isSplitting) return Dissolve([&](const Group& group) { return std::ranges::find(phantoms, group.source) == phantoms.end(); });
    for (Group& group : phantomSplitDic) {
        if (!group.source || group.source->dead) continue;
        const Ref<Object> model = group.source->object();
        // With a count of 3 and one copy standing, two are added; a group with too many is left
        // alone. CopyBullet is used rather than SplitBullet, which would also change the source
        // again, weakening and shrinking it once more by default.
        for (int lost = defaultSpliter.splitConfigGetter().count - Standing(group); lost > 0; --lost)
            Join(group, DefaultWeaponBulletSpliter::CopyBullet(model, model->WorldRotation()));
    }
}

CLASS(PhantomWeaponBulletSpliter, Behaviour) {}
