/*
 * Makes and reveals what surrounds a boss fight. The card goes onto the canvas under a fixed name,
 * by which a second boss finds it; gate and chest are cloned at the start but stay inactive until
 * ShowSpoils. EndBossFight comes before that and brings down the minions. PlaceOfFind deals out
 * places on the hall's floor, remembered by a component on the hall, so bosses in one hall share
 * them. Gate, chest and card may each be null, and the functions that show them skip what is
 * lacking.
 */
#include "game/bosses/boss_spoils.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "game/bullets/prefab_pool.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/item_chests.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/bars.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"

Ref<BossInfo> MakeBossCard(const std::string& name) {
    const Template card = ResourcesUtil::Load(name);
    const Ref<Object> canvas = FindObject("/Canvas");
    if (!card || !canvas) return {};
    const Ref<Object> made = Clone(card, canvas);
    // Whatever card was loaded, it gets this name, because FindBossCard looks for it.
    made->name = "boss_info";
    made->SetLocalPosition({});
    made->SetLocalScale(1);
    return made->Get<BossInfo>();
}

Ref<BossInfo> FindBossCard() {
    const Ref<Object> canvas = FindObject("/Canvas"), card = canvas ? canvas->Find("boss_info") : Ref<Object>();
    return PartOf<BossInfo>(card);
}

static constexpr Vec2 gate_stands = RGRoomX::middle;
static constexpr float chests_stand = 16;  // so high

static Ref<Object> PlaceHidden(const std::string& what, const Ref<Object>& parent, Vec2 place) {
    const Template kind = ResourcesUtil::Load(what);
    // The lack is logged and null returned, so the fight goes on without that piece.
    if (!kind) return LogError("The boss room lacks " + what), Ref<Object>();
    const Ref<Object> made = Clone(kind, parent);
    made->SetLocalPosition(place);
    made->SetActive(false);
    return made;
}

Ref<Object> MakeHiddenGate(const std::string& name, const Ref<Object>& parent) { return PlaceHidden(name, parent, gate_stands); }

Ref<Object> MakeHiddenChest(const Ref<EnemyMaker>& maker, int boss_index, const Template& weapon, RGRandom& random) {
    if (!maker || !maker->the_room) return {};
    // The first of a pair has its chest to the left, the second to the right: with an offset of 2
    // they stand at the gate's x - 2 and x + 2. For a boss alone the offset becomes 0.
    const float side = boss_index == 1 ? -1 : boss_index == 2 ? 1 : 0;
    const auto place = [&](const char* what, float aside) {
        return PlaceHidden(what, maker->the_room->floor_group, {gate_stands.x + side * aside, chests_stand});
    };
    const BattleData& run = BattleData::data();
    Ref<Object> chest;
    // Normal mode beyond index 10, and modes other than these two, leave the chest null.
    if (run.IsNormalMode() && RGGameProcess::Inst()->this_index <= 10) {
        chest = place("chest_boss", 2);
        if (chest && weapon) chest->Send("SetBossWeapon", Data(weapon->name));
    } else if (run.IsBossRushMode()) {
        chest = place("chest_gold_single_big", 3);
        // Drawn whether or not the chest was made, so that a lacking chest does not shift later
        // draws. 29 gives a health_pot, 49 a restore_pot and 50 an energy_pot.
        const int luck = random.Range(0, 100);
        const std::string pot = luck <= 29 ? "health_pot" : luck <= 49 ? "restore_pot" : "energy_pot";
        if (chest) chest->Get<ItemChestBig>()->boss_objs = {weapon, ResourcesUtil::Load(pot)};
    }
    return chest;
}

// How many finds lie in a hall, or have lain there.
class FindsOfHall : public Behaviour {
public:
    // Measured from the hall's own position, which PlaceOfFind adds.
    std::vector<Vec2> places;
    std::size_t taken = 0;

    void Measure(const RGRoomX& hall);
};
CLASS(FindsOfHall, Behaviour) {}

// As many as the hall has room for, the nearest to the gate first.
void FindsOfHall::Measure(const RGRoomX& hall) {
    constexpr Vec2 apart{2.6f, 2.4f};  // a name fits between two rows
    const auto free = [&](Vec2 at) {
        // The grid's centre falls out here, but its neighbour at 2.6 to the side is beyond the 2
        // and stays.
        const bool at_gate = std::abs(at.x - gate_stands.x) < 2 && std::abs(at.y - gate_stands.y) < 2;
        const bool at_chests = std::abs(at.x - gate_stands.x) < 5 && std::abs(at.y - chests_stand) < 2.2f;
        return !at_gate && !at_chests &&
               std::ranges::any_of(hall.floor_list, [&](Vec2 cell) { return Distance(hall.CellPosition(cell), at) < .75f; });
    };
    // 81 candidates, up to 10.4 to each side and 9.6 up and down; those without a floor cell
    // within .75 are dropped.
    for (int row = -4; row <= 4; ++row)
        for (int column = -4; column <= 4; ++column)
            if (const Vec2 at = gate_stands + apart * Vec2(float(column), float(row)); free(at)) places.push_back(at);
    // Places that mirror each other are equally far but for rounding noise. Comparing whole
    // hundredths makes them equal, and the stable sort then keeps them in the order of the grid,
    // so the sequence does not hang on the last bits of a float.
    std::ranges::stable_sort(places, {}, [](Vec2 at) { return std::round(Distance(at, gate_stands) * 100); });
}

std::optional<Vec2> PlaceOfFind(const Ref<RGEController>& boss) {
    const Ref<RGRoomX> hall = boss->RoomReference();
    if (!hall) return {};
    Ref<FindsOfHall> finds = hall->Get<FindsOfHall>();
    // The hall is measured once, at its first find; later calls reuse the list and go on counting.
    if (!finds) (finds = hall->object()->Add<FindsOfHall>())->Measure(*hall);
    if (finds->places.empty()) return {};
    // When the places run out it starts over: with 20 places, the 21st find lies where the first
    // did. The modulo relies on the test for an empty list above.
    return hall->Position() + finds->places[finds->taken++ % finds->places.size()];
}

void LetMinionsFall(const Ref<Object>& parent) {
    // Inactive children are included, so that copies still waiting are reached too. Bosses are
    // spared, or the other one of a pair would fall with the minions.
    for (const Ref<RGEController>& minion : parent->GetAllInChildren<RGEController>(true)) {
        if (!minion || minion->dead || minion->isBoss()) continue;
        // Set before Dead is called, so that the tag is already there while the minion dies.
        minion->enemyTag |= emEnemyTag::CannotCopy;
        if (minion->object()->Active())
            minion->Dead({}, false);
        else
            Destroy(minion->object());  // a copy that was about to get up
    }
}

void EndBossFight(const Ref<BossInfo>& card, const Ref<Object>& minions_parent) {
    if (card) card->HonourFall();
    RGMusicManager::GetInstance()->StopBgm();
    LetMinionsFall(minions_parent);
}

void ShowSpoils(const Ref<BossInfo>& card, const Ref<Object>& gate, const Ref<Object>& chest) {
    if (card) card->HideHpBar();
    if (gate) {
        gate->SetActive(true);
        // Sounds only with a gate, so the second of a pair reveals its chest without it.
        RGMusicManager::GetInstance()->PlayEffect(Sound::Named("night_gives_way"));
    }
    if (!chest) return;
    chest->SetActive(true);
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up)) PrefabPool::Inst()->Take(effect, chest->Position());
}
