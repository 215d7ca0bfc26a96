/*
 * Builds the museum's aisles from the game's tables, spread over many frames. Each aisle runs two
 * routines side by side: one adds booths of a single kind and advances length; the other reads
 * length, lays floor ahead and pushes the barrier outward until createDone is set. Booths are
 * placed one after another, so the order in which the tables are walked is the order along the
 * aisle. The weapon list is made once for all callers, with the rare ones of a type spread out
 * among the rest.
 */
#include "game/lobby/museum/aisles.h"

#include <cmath>

#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/lobby/museum/achievements.h"
#include "game/weapons/weapon.h"

using Rows = std::vector<const WeaponInfoRow*>;

static bool IsRare(const WeaponInfoRow* row) { return row->level > 3; }

static bool HasBooth(const WeaponInfoRow& row) {
    const auto tagged = [&](emWeaponTag tag) { return std::count(row.tags.begin(), row.tags.end(), tag) > 0; };
    // ListWeapons adds the starting weapons itself, with the x at the end from hero level 7, so
    // names ending in x from the table are passed over.
    return !row.name.ends_with('x') && !tagged(emWeaponTag::CellerInvisible) && !tagged(emWeaponTag::InitWeapon);
}

// By rarity, then by name: without case, and "_" before digits before letters.
static std::pair<int, std::string> SortKey(const WeaponInfoRow* row) {
    std::string name = row->name;
    // A space (32) sorts before the digits (48 to 57), while an underscore (95) would fall behind
    // them. The cast keeps a negative char out of tolower, which isn't defined for it.
    for (char& letter : name) letter = letter == '_' ? ' ' : char(std::tolower(static_cast<unsigned char>(letter)));
    return {row->level, name};
}

// The rare ones stand evenly among the others, and the last of them closes the row.
static Rows SpreadRareOnes(Rows rows) {
    std::sort(rows.begin(), rows.end(), [](auto a, auto b) { return SortKey(a) < SortKey(b); });
    const auto first_rare = std::find_if(rows.begin(), rows.end(), IsRare);
    // Also the way out for an empty list, and it keeps the division below from a zero count.
    if (first_rare == rows.end()) return rows;
    const float stride = float(rows.size()) / float(rows.end() - first_rare);
    Rows spread;
    auto plain = rows.begin(), rare = first_rare;
    for (std::size_t step = 1; step <= rows.size(); ++step) {
        // With 10 rows, 3 of them rare, the stride is 3.33: steps 4 and 7 leave remainders .67 and
        // .33 and take a rare one. The last rare one is held back by the first condition until the
        // plain ones run out, here at step 10. Sorting by level first is what puts the rare ones
        // in one block at the end.
        const bool due = rows.end() - rare > 1 && std::fmod(float(step), stride) < 1;
        spread.push_back(due || plain == first_rare ? *rare++ : *plain++);
    }
    return spread;
}

static std::vector<std::string> ListWeapons() {
    std::vector<std::string> names;
    const auto add = [&](const std::string& name) {
        if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
    };
    for (int hero = 0; hero < SkinExhibition::pet; ++hero) {
        const std::string name = hero == 0 ? "weapon_000" : "weapon_init_" + LowerCase(NameOf(emHero(hero)));
        add(DataUtil::GetHeroLevel(hero) >= 7 ? name + "x" : name);
    }
    add("weapon_null");
    const WeaponInfo& table = WeaponInfo::info();
    for (const auto& [type, indices] : table.type2Weapon) {
        Rows rows;
        for (const int index : indices)
            if (const WeaponInfoRow& row = table.weapons[std::size_t(index)]; HasBooth(row)) rows.push_back(&row);
        for (const WeaponInfoRow* row : SpreadRareOnes(rows)) add(row->name);
    }
    return names;
}

const std::vector<std::string>& CellerAisleCreator::GetExhibiteWeaponNames() {
    // The first call fixes the list, so the saves and the weapon table must be ready by then.
    static const std::vector<std::string> weaponsNames = ListWeapons();
    return weaponsNames;
}

void CellerMuseum::WhenCreated() {
    booth->SetActive(false);
    boothLarge->SetActive(false);
}

// Each brings two weapons' templates along: all at once would make the museum's first frame a long one.
Routine CellerMuseum::CreateStands() {
    for (int hero = 0; hero < SkinExhibition::pet; ++hero) {
        co_await NextFrame{};
        const std::string name = LowerCase(NameOf(emHero(hero)));
        Clone(ResourcesUtil::Load("museum_stand_" + name), Find("first_weapons"))->name = name;
    }
}

void CellerAisleCreator::WhenCreated() {
    if (!barrier) barrier = Find("barricade");
}

void CellerAisleCreator::WhenStarted() {
    StartRoutine(CreateFloors());
    StartRoutine(CreateAisle());
}

Ref<Object> CellerAisleCreator::CreateBooth(bool isLarge) {
    constexpr float lengthNormal = 3, offsetHeight = .875f;
    // Distance from the booth before: 3 between two normal ones, 3.5 if one of them is large, 4.5
    // for two large ones (3 + .5 * 3). isLastLarge still describes the previous booth here and may
    // only be updated afterwards.
    length += lengthNormal + .5f * float(isLarge + isLastLarge + (isLarge && isLastLarge));
    isLastLarge = isLarge;
    const Ref<CellerMuseum> museum = GetInParents<CellerMuseum>();
    return Clone(isLarge ? museum->boothLarge : museum->booth, Position() + Vec2{length * float(directSign), offsetHeight}, {}, object());
}

// The booth stays inactive while set_up fills in the exhibit, because the exhibit starts on
// activation and needs its data then; AchievementExhibition, for one, enters itself in its map by
// the id set here.
template <class Kind, class SetUp> void CellerAisleCreator::AddExhibit(bool isLarge, SetUp set_up) {
    const Ref<Object> booth = CreateBooth(isLarge);
    set_up(*booth->Add<Kind>());
    booth->SetActive(true);
}

Routine CellerAisleCreator::CreateAisle() {
    if (exhibiteType == emExhibite::Weapon) co_await CreateWeapons();
    if (exhibiteType == emExhibite::Enemy) co_await CreateEnemy();
    if (exhibiteType == emExhibite::Charactor) co_await CreateCharactor();
    if (exhibiteType == emExhibite::Achievement) co_await CreateAchievement();
    if (exhibiteType == emExhibite::Plant) co_await CreatePlant();
    if (exhibiteType == emExhibite::Npc) co_await NextFrame{};
    // Ends CreateFloors, so it has to come after the last booth.
    createDone = true;
}

Routine CellerAisleCreator::CreateFloors() {
    constexpr float piece = 3, ahead = 24;
    const float sign = float(directSign);
    for (float laid = 0;;) {
        // At length 0 the pieces at 0, 3 and so on up to 21 are laid, eight of them; at length 10
        // the limit is 34 and those at 24, 27, 30 and 33 follow.
        for (; laid < length + ahead; laid += piece)
            GetInParents<CellerMuseum>()->CreateFloor(Position() + Vec2{(laid + floorOffset.x) * sign, floorOffset.y});
        if (barrier) barrier->SetPosition({Position().x + (length + (isLastLarge ? 4.f : 3.f)) * sign, barrier->Position().y});
        // Tested after laying, so one more pass covers the booths added since the last one.
        if (createDone) co_return;
        co_await Seconds{.5f};
    }
}

Routine CellerAisleCreator::CreateWeapons() {
    for (const std::string& name : GetExhibiteWeaponNames()) {
        if (name == "weapon_null") {
            AddExhibit<WeaponExhibition>(
                true, [](WeaponExhibition& exhibit) { Booth{exhibit.object()}.FitIcon(Sprite::Named("museum_bare_hand"), true); });
            continue;
        }
        const WeaponInfoRow* const row = WeaponInfo::info().Find(name);
        if (!row) continue;
        if (const Template weapon = ResourcesUtil::Load(name))
            AddExhibit<WeaponExhibition>(IsRare(row), [&](WeaponExhibition& exhibit) {
                // Leaves the lambda only: the booth still becomes active, with no weapon set.
                if (!weapon->Get<RGWeapon>()) return Log("Weapon Behaviour Not Fount:" + name);
                exhibit.weapon = weapon;
            });
        else
            Log("Weapon Prefab NotFount:" + name);
        co_await NextFrame{};
    }
}

Routine CellerAisleCreator::CreateEnemy() {
    using enum emLevelScene;
    static constexpr emLevelScene places[] = {Forest, Ice, Ruins, Castle, Graveyard, Halloween, Alien, Volcano, None};
    for (const emLevelScene place : places)
        for (const auto& [scene, foes] : EnemyInfos::info().scene2Enemy)
            for (const EnemyInfo& foe : foes) {
                // The table is walked once for every place, which gives the booths the order of
                // places; a scene not listed there gets none.
                if (scene != place || !foe.Counts() || !foe.sprite) continue;
                const bool large = foe.rank > 1;
                AddExhibit<ObjectExhibition>(large, [&](ObjectExhibition& exhibit) { exhibit.SetEnemyInfo(foe, large); });
                co_await NextFrame{};
            }
}

void CellerAisleCreator::CreateSkin(int hero, int skin) {
    // The first skin of a hero takes the large booth. Pets come in with SkinExhibition::pet as
    // hero and their own index as skin, so among them only the first pet is large.
    AddExhibit<SkinExhibition>(skin == 0, [&](SkinExhibition& exhibit) {
        exhibit.hero = hero;
        exhibit.skin_index = skin;
        exhibit.isLarge = skin == 0;
    });
}

Routine CellerAisleCreator::CreateCharactor() {
    const auto saves = RGSaveManager::Inst();
    for (std::size_t hero = 0; hero < saves->char_list.size(); ++hero)
        for (std::size_t skin = 0; skin < saves->char_list[hero].skin_list.size(); ++skin) {
            if (saves->char_list[hero].skin_list[skin] == hidden_skin) continue;
            CreateSkin(int(hero), int(skin));
            co_await NextFrame{};
        }
    for (std::size_t pet = 0; pet < saves->pet_list.size(); ++pet) {
        // A hidden pet is skipped only as long as it is locked.
        if (saves->pet_list[pet].unlock_gem == hidden_skin && !saves->pet_list[pet].unlock) continue;
        CreateSkin(SkinExhibition::pet, int(pet));
        co_await NextFrame{};
    }
}

Routine CellerAisleCreator::CreateAchievement() {
    const std::vector<AchievementInfo>& entries = AchieveInfos::info().achievement_Infos;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        // Large at 4, 8, 12 and so on; the first is kept normal, though 0 % 4 is 0 too.
        const bool large = i > 0 && i % 4 == 0;
        AddExhibit<AchievementExhibition>(large, [&](AchievementExhibition& exhibit) { exhibit.SetAchievementInfo(entries[i], large); });
        co_await NextFrame{};
    }
}

Routine CellerAisleCreator::CreatePlant() {
    const std::vector<ItemInfoRow>& seeds = ItemInfo::info().seeds;
    for (std::size_t i = 0; i < seeds.size(); ++i) {
        // Here it is the last of each four: 3, 7, 11.
        const bool large = i % 4 == 3;
        AddExhibit<PlantExhibition>(large, [&](PlantExhibition& exhibit) { exhibit.SetSeedInfo(seeds[i], large); });
        co_await NextFrame{};
    }
}

ENUM(emExhibite) { VALUES(Weapon, Enemy, Charactor, Achievement, Plant, Npc); }
CLASS(CellerMuseum, Behaviour) {
    FIELDS(floor, booth, boothLarge);
    PATHS("first_weapons");
}
CLASS(CellerAisleCreator, Behaviour) { FIELDS(exhibiteType, directSign, floorOffset, barrier); }
