/*
 * Opens and shuts the hall's doors, and empties the hall when a wave starts. The map shuts the
 * doors before it fires OnWaveStart, so a hero or a weapon still inside has to be moved out by
 * position. The pillars are only the picture of a door: its colliders decide whether anyone can
 * pass.
 */
#include "game/modes/defence/hall.h"

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/modes/defence/defence_map.h"
#include "game/objects/focus.h"
#include "game/weapons/weapon.h"

static constexpr Vec2 raised{0, 1}, sunk{0, .1f};

static void Show(const Ref<Object>& part, bool shown) { part->Get<SpriteRenderer>()->SetEnabled(shown); }

void DFDoor::SetPassable(bool passable) {
    for (const Ref<Collider>& collider : object()->GetAllInChildren<Collider>()) collider->SetTrigger(passable);
}

void DFDoor::Open() {
    for (int i = 0; i < pillarRoot->ChildCount(); ++i) {
        const Ref<Object> pillar = pillarRoot->Child(i), head = pillar->Find("d");
        KillTweens(pillar);
        head->SetLocalPosition(raised);
        pillar->Get<SpriteRenderer>()->sprite = spriteClose;
        // The way is free only once a head has sunk. Tying the sequence to the pillar lets Close
        // kill it; otherwise a late callback could make a shut door passable again.
        Sequence()
            .Append(MoveLocal(head, sunk, animPillarDuration))
            .AppendCallback([this, pillar] {
                Show(pillar->Find("shadow"), false);
                SetPassable(true);
            })
            .AppendInterval(animPillarInterval)
            .AppendCallback([this, pillar, head] {
                pillar->Get<SpriteRenderer>()->sprite = spriteOpen;
                Show(head, false);
            })
            .Start()
            .SetTarget(pillar);
    }
}

void DFDoor::Close() {
    // The way is barred at once, before any pillar has moved.
    SetPassable(false);
    for (int i = 0; i < pillarRoot->ChildCount(); ++i) {
        const Ref<Object> pillar = pillarRoot->Child(i), head = pillar->Find("d");
        KillTweens(pillar);
        head->SetLocalPosition(sunk);
        pillar->Get<SpriteRenderer>()->sprite = spriteOpen;
        MoveLocal(head, raised, animPillarInterval + animPillarDuration);
        // Open has hidden the head, so it starts to rise unseen and appears after this wait,
        // already part of the way up. Its move lasts for the wait and animPillarDuration together.
        TweenTimer(animPillarInterval).SetTarget(pillar).OnComplete([this, pillar, head] {
            Show(pillar->Find("shadow"), true);
            Show(head, true);
            pillar->Get<SpriteRenderer>()->sprite = spriteClose;
        });
    }
}

// Needs the defence's map, as Instance() is empty on others.
void HallUsher::WhenStarted() { MapManagerDefence::Instance()->OnWaveStart.Add(this, &HallUsher::ShowOut); }

void HallUsher::ShowOut() {
    Vec2 place = outside->Position();
    if (const Ref<RGController> hero = Focus::OwnHero(); hero && floor.Contains(FeetOf(hero->object()))) {
        PutFeet(hero->object(), place);
        if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up)) PrefabPool::Inst()->Take(effect, place);
    }
    // Whoever has bought a turret has thrown his weapon down for it, and the bar under that runs on.
    const Ref<Object> things = Hits::TempObjects();
    // The place moves up by 1.5 before each use, so two weapons land 1.5 and 3 above the spot
    // outside, and not on the hero or on one another.
    for (int i = 0; i < things->ChildCount(); ++i)
        if (const Ref<RGWeapon> weapon = things->Child(i)->Get<RGWeapon>();
            weapon && !weapon->controller && floor.Contains(weapon->Position()))
            weapon->SetPosition(place += Vec2{0, 1.5f});
}

CLASS(DFDoor, Behaviour) {
    FIELDS(spriteOpen, spriteClose);
    PATHS("pillar_root");
}
CLASS(HallUsher, Behaviour) { FIELDS(floor, outside); }
