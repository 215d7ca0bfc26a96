/*
 * Turns the JSON text of another device's run into a record that the game can build from, or into
 * nothing. ReadPeersRecord measures the nesting, parses, and refuses the whole record when its
 * hero, level or amounts don't fit. What passes is mended in place: unknown names are cleared or
 * replaced, lists filtered and cut, numbers clamped. RpcSetBattleData keeps the record it had when
 * it gets a null.
 */
#include "game/multiplayer/record_checks.h"

#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/save_manager.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/weapons/weapon.h"
#include "game/weapons/weapon_item_base.h"

namespace {

constexpr std::size_t most_things = 32;  // of one kind, that one hero brings along

// The name may belong to a template of another kind, so the component is looked for as well.
// HasTemplate comes first because the result of FindTemplate is dereferenced.
template <class Kind> bool IsTemplateOf(const std::string& name) {
    return Content::HasTemplate(name) && Content::FindTemplate(name)->Get<Kind>();
}

bool Within(int value, int least, int most) { return value >= least && value <= most; }

// Complaints about a text quote it, level by level.
bool IsShallow(const std::string& json) {
    // Brackets inside a text don't count. A backslash makes the loop skip the next letter, so the
    // quote in \" doesn't close the text, and the second backslash of a pair escapes nothing.
    // Unbalanced brackets are left to the parser.
    bool in_text = false, escaped = false;
    for (int depth = 0; const char letter : json) {
        if (std::exchange(escaped, !escaped && letter == '\\')) continue;
        in_text ^= letter == '"';
        if (!in_text) depth += (letter == '[' || letter == '{') - (letter == ']' || letter == '}');
        // Sixteen levels pass, the seventeenth ends it.
        if (depth > 16) return false;
    }
    return true;
}

bool NamesAHero(const BattleData& run) {
    const std::vector<RGCharacterInfo>& heroes = RGSaveManager::Inst()->char_list;
    // No hero chosen yet, as in a new record: skin and skill aren't looked at then.
    if (run.playerIndex == -1) return true;
    // Must precede the indexing below. The size is cast before 1 is taken off, so an empty list
    // gives the range 0 to -1, which nothing fits.
    if (!Within(run.playerIndex, 0, int(heroes.size()) - 1)) return false;
    const RGCharacterInfo& hero = heroes[run.playerIndex];
    return Within(run.skinIndex, -1, int(hero.skin_list.size()) - 1) && Within(run.skillIndex, 0, hero.skillCount - 1);
}

bool NamesALevel(const BattleData& run) {
    const bool way = run.branchIndex.empty() || run.branchIndex == "A" || run.branchIndex == "B" || run.branchIndex == "C";
    return way && Within(run.levelIndex, 0, 16) && ModeTraits::Of(run.gameMode).HasLevels();
}

bool HasPlausibleAmounts(const BattleData& run) {
    // Written so that a NaN fails the comparison and is refused.
    const auto share = [](float value) { return value >= -1 && value <= 100; };
    return IsPlausible(run.hp) && IsPlausible(run.energy) && IsPlausible(run.mountHp) && share(run.hpPercentage) &&
           share(run.energyPercentage);
}

// Filters before it cuts, so unknown entries take no places: of 40 with 10 unknown, 30 stay. Order
// and duplicates are kept.
template <class T> void KeepOnly(std::vector<T>& list, std::predicate<T> auto exists) {
    std::erase_if(list, [&](const T& each) { return !exists(each); });
    if (list.size() > most_things) list.resize(most_things);
}

// "pet_4_skin_0". Only the seal has others.
bool IsLookOfAPet(const std::string& name) {
    // Compares whole names instead of reading numbers out of them, so "pet_04_skin_0" isn't taken
    // for pet 4.
    for (int pet = 0; pet < pet_count; ++pet)
        for (int skin = 0; skin < (pet == int(emPet::Seal) ? 4 : 1); ++skin)
            if (name == "pet_" + std::to_string(pet) + "_skin_" + std::to_string(skin)) return true;
    return false;
}

void LeaveOutUnknown(WeaponInBattle& weapon) {
    // An unknown weapon loses its name but keeps its slot. The others mustn't move up, since
    // GetWeaponName(1) expects the ring in the second.
    if (weapon.weaponName != RGGameConst::WEAPON_NULL && !IsTemplateOf<RGWeapon>(weapon.weaponName)) weapon.weaponName.clear();
    KeepOnly(weapon.weaponItems, IsTemplateOf<WeaponItemBase>);
    weapon.additionLevel = std::clamp(weapon.additionLevel, 0, 1000);
}

void LeaveOutUnknown(BattleData& run) {
    if (run.weapons.size() > most_things) run.weapons.resize(most_things);
    for (WeaponInBattle& weapon : run.weapons) LeaveOutUnknown(weapon);
    LeaveOutUnknown(run.mercenary.weapon);
    // An unknown mercenary goes with his weapon and level, not just his name.
    if (!IsTemplateOf<NpcMercenaryController>(run.mercenary.mercenaryName)) run.mercenary = {};
    run.mercenary.level = std::clamp(run.mercenary.level, 0, NpcMercenaryController::best_trained);
    KeepOnly(run.petAdditions, IsTemplateOf<RGPetController>);
    if (!IsLookOfAPet(run.petAdditionSkin)) run.petAdditionSkin = "pet_0_skin_0";
    if (!IsMount(run.mountName)) run.mountName.clear();
    if (!IsTemplateOf<MapManager>(run.patternMap)) run.patternMap.clear();
    if (!IsStatue(run.statueIndex)) run.statueIndex = 0;
    // IsStatue accepts 0 as none, which has no place in a list.
    KeepOnly(run.additionStatues, [](int statue) { return statue != 0 && IsStatue(statue); });
    for (std::vector<emBuff>* buffs : {&run.buffs, &run.buffsAddtion, &run.buffsCharactor})
        KeepOnly(*buffs, [](emBuff buff) { return Within(int(buff), 0, int(emBuff::Count) - 1); });
    KeepOnly(run.factors, [](emBattleFactor factor) { return ValueOf<emBattleFactor>(NameOf(factor)) == factor; });
}

}  // namespace

bool IsMount(const std::string& name) { return IsTemplateOf<RGMountController>(name); }
int KnownStone(int index) { return Within(index, 0, 5) ? index : 0; }
bool IsStatue(int index) { return index == 0 || Content::HasTemplate("buff_statue_" + std::to_string(index)); }

std::shared_ptr<BattleData> ReadPeersRecord(const std::string& json) {
    std::shared_ptr<BattleData> run;
    try {
        if (IsShallow(json)) run = JsonUtil::ParseJson<BattleData>(json);
    } catch (const std::exception&) {}  // the peer's mistake, not this device's
    // Text that was too deep or unreadable arrives here as null, so that test comes first.
    if (!run || !NamesAHero(*run) || !NamesALevel(*run) || !HasPlausibleAmounts(*run)) return nullptr;
    LeaveOutUnknown(*run);
    return run;
}
