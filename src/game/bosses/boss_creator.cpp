/*
 * Chooses the room's boss when the seed arrives, adds a second one under DoubleBoss, places them
 * and tells the listeners the first one's name. The choices, and the seeds handed on to the
 * bosses, are drawn from rg_random one after another, so moving a draw changes what a given seed
 * brings. CreateBoss also counts its boss with the EnemyMaker above it, and SetIndex tells two
 * bosses which of the pair they are.
 */
#include "game/bosses/boss_creator.h"

#include "game/bosses/kinds/flue_and_damper.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"

// Gives an empty template when the list yields nothing; the callers then keep the usual boss or go
// without a second one.
static Template Pick(const std::vector<ObjectDistribution>& list, RGRandom& random) {
    const ObjectDistribution* found = ObjectDistributionUtil::GetRandomObject(list, &random);
    return found ? found->gameObject : Template();
}

// Twins stand left and right of the middle by themselves.
static void PlaceApart(const Ref<Object>& first, const Ref<Object>& second) {
    // Two single bosses stand 2 left and right of the middle, and two sets of twins 2 below and
    // above it. One of each share the middle, as the twins leave it free.
    const int pairs = bool(first->Get<BossAI12Parent>()) + bool(second->Get<BossAI12Parent>());
    const Vec2 middle = RGRoomX::middle, apart = pairs == 0 ? Vec2{2, 0} : pairs == 2 ? Vec2{0, 2} : Vec2{};
    first->SetLocalPosition(middle - apart);
    second->SetLocalPosition(middle + apart);
}

void BossCreator::OnSetRGRandomSeed(int) {
    Template kind = boss;
    // With an empty list no number is drawn at all.
    if (!subspecies_boss_list.empty() && rg_random.Range(0, 100) < subspecies_boss_rate)
        if (const Template other = Pick(subspecies_boss_list, rg_random)) kind = other;
    Ref<Object> first = CreateBoss(kind, true), second;
    if (BattleData::data().CompareFactor(emBattleFactor::DoubleBoss)) {
        second = CreateBoss(Pick(distributions, rg_random), true);
        if (first && second) {
            // Indices are given only when both exist. A lone survivor keeps 0, and so counts as a
            // single boss with a gate and a card of its own.
            SetIndex(first, 1);
            SetIndex(second, 2);
            if (second->name == first->name) second->name += "2";
            PlaceApart(first, second);
        } else if (!first)
            first = std::exchange(second, {});
    }
    if (!first) {
        // Nobody to fight must not mean nowhere to go.
        if (const Template way_out = ResourcesUtil::Load("transfer_gate")) Clone(way_out, object())->SetLocalPosition(RGRoomX::middle);
        return;
    }
    AfterCreateBoss(first->name, second ? second->name : "");
}

Ref<Object> BossCreator::CreateBoss(const Template& bossProto, bool increaseCount) {
    if (!bossProto) {
        const Ref<Object> above = object()->Parent();
        LogError("proto is null!" + (above ? above->name : ""));
        return {};
    }
    const Ref<Object> made = Clone(bossProto, object());
    made->name = bossProto->name;
    made->SetLocalPosition(RGRoomX::middle);
    if (const Ref<RGEBossController> controller = made->Get<RGEBossController>())
        controller->SetRGRandomSeed(rg_random.Range(0, 2147483647));
    // A holder of twins is one object but two enemies, so it adds 2 to the maker's count.
    if (const Ref<EnemyMaker> maker = increaseCount ? GetInParents<EnemyMaker>(true) : Ref<EnemyMaker>())
        maker->this_count += made->Get<BossAI12Parent>() ? 2 : 1;
    return made;
}

void BossCreator::SetIndex(const Ref<Object>& made, int index) {
    if (const Ref<RGEBossController> controller = made->Get<RGEBossController>()) controller->boss_index = index;
    if (const Ref<BossAI12Parent> holder = made->Get<BossAI12Parent>()) holder->boss_index = index;
}

void BossCreator::AfterCreateBoss(const std::string& boss_name1, const std::string&) {
    for (const Handler& told : onAfterBossCreates1) told.Call(*this, boss_name1);
}

CLASS(BossCreator, RandomBehaviour) { FIELDS(boss, subspecies_boss_rate, subspecies_boss_list, distributions, onAfterBossCreates1); }
CLASS(BossWeapon, Behaviour) {}
