// Foes that get up again when they are beaten, and leave the fight.
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"

// It runs off and is never seen again.
class EnemyDeadRunAway : public Behaviour {
public:
    void WhenStarted() override;
    void Run(Ref<RGEController> enemy);
};

// It runs out of the room and watches.
class EnemyDeadToRoomAround : public Behaviour {
public:
    void WhenStarted() override;
    void Leave(Ref<RGEController> enemy);
};

CLASS(EnemyDeadRunAway, Behaviour) {}
CLASS(EnemyDeadToRoomAround, Behaviour) {}

void EnemyDeadRunAway::WhenStarted() {
    if (const Ref<RGEController> enemy = Get<RGEController>()) enemy->onEnemyDeadAnim.Add(this, &EnemyDeadRunAway::Run);
}

// Draws the body in the layer "Effect" from now on. An enemy without that part or without a sprite
// runs all the same.
static void LiftCorpse(const Ref<RGEController>& enemy) {
    if (const Ref<Object> body = enemy->Find("img/body"))
        if (const Ref<SpriteRenderer> picture = body->Get<SpriteRenderer>()) picture->SetSortingLayer("Effect");
}

void EnemyDeadRunAway::Run(Ref<RGEController> enemy) {
    const float x = enemy->rg_random.Range(-1.f, 1.f), y = enemy->rg_random.Range(-1.f, 1.f);
    LiftCorpse(enemy);
    const Ref<Object> runner = object();
    runner->SetLocalFlip(x < 0);
    // Normalizing makes each direction equally far: 50 units in 5.5 seconds, about 9 a second,
    // after lying still for one second.
    MoveTo(runner, Position() + Vec2{x, y}.Normalized() * 50, 5.5f).SetEase(Ease::linear).SetDelay(1).OnComplete([runner] {
        if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_out))
            Clone(effect, runner->Position(), {}, Hits::TempObjects());
        // Last, because the effect above still needs the runner's position.
        Destroy(runner);
    });
}

void EnemyDeadToRoomAround::WhenStarted() {
    const Ref<RGEController> enemy = Get<RGEController>();
    if (BattleData::data().IsDefenceMode()) return;  // there is no room to watch
    // Without a maker it doesn't subscribe at all, and Leave relies on that when it asks the maker
    // for its room.
    if (!enemy->GetTheMaker()) return LogError("EnemyMaker is null! ");
    enemy->onEnemyDeadAnim.Add(this, &EnemyDeadToRoomAround::Leave);
}

// Doors lie in the middle of each side.
static float OffTheMiddle(float at, float length) {
    // Moves a place within 3 of the middle aside, so that nobody stands in a doorway. In a length
    // of 20, a 6 stays as it is, a 9 becomes 5 or a little less, and a 10 becomes 15 or a little
    // more.
    const float middle = length / 2;
    if (std::abs(at - middle) > 3) return at;
    return at < middle ? middle - 5 + float(Random::Range(-2, 0)) : middle + 5 + float(Random::Range(0, 2));
}

void EnemyDeadToRoomAround::Leave(Ref<RGEController> enemy) {
    const Ref<RGRoomX> room = enemy->GetTheMaker()->the_room;
    if (!room) return;
    const float wide = float(room->room_width), high = float(room->room_height);
    // The first number chooses the pair of sides, the second one side of that pair. These and the
    // place along the side come from the enemy's own random numbers, so a changed order of draws
    // would change where it goes.
    const int side = enemy->rg_random.Range(0, 10), which = enemy->rg_random.Range(0, 10);
    Vec2 end;
    if (side < 5) {
        end.x = OffTheMiddle(enemy->rg_random.Range(0.f, wide), wide);
        // Counted in cells, about two outside the room: with a height of 20, near 22 or near -2,
        // scattered by up to .7.
        end.y = (which < 5 ? high + 2 : -2) + Random::Range(-.7f, .7f);
    } else {
        end.y = OffTheMiddle(float(enemy->rg_random.Range(0, int(high))), high);
        end.x = (which < 5 ? -2 : wide + 2) + Random::Range(-.7f, .7f);
    }
    const Vec2 there = room->Position() + room->CellPosition(end);
    LiftCorpse(enemy);
    const Ref<Object> runner = object();
    runner->SetLocalFlip(there.x < Position().x);
    const bool left = end.x < wide / 2;
    // A tenth of a second for each unit keeps the pace equal whatever the way: 15 units take 1.5
    // seconds, after a second of lying still.
    MoveTo(runner, there, Distance(there, Position()) * .1f).SetEase(Ease::linear).SetDelay(1).OnComplete([runner, left] {
        // On the left it looks right and on the right it looks left, so it faces the room.
        runner->SetLocalFlip(!left);
        const Ref<Animator> anim = runner->Get<Animator>();
        if (!anim || !anim->HasState("ide")) return;
        // Cleared before the other clip starts, so that the flag can't lead the animator back to
        // running.
        anim->SetBool("run", false);
        anim->Play("ide");
    });
}
