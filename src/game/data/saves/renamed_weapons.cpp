/*
 * Replaces the word names of weapons in stored data by numbered ones. Rename works on plain text,
 * so it serves records turned into JSON, the raw text of battle.data and the values of the
 * preferences alike. RenameFirstWeapons takes these in turn and sets a stored flag at the end,
 * after which later calls return at once.
 */
#include "game/data/saves/renamed_weapons.h"

#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/io/json_util.h"

namespace {

// Each word stands without the prefix "weapon_", which Rename puts before both halves. No new name
// may contain an old one, or the search in Rename would find its own result again and never end.
constexpr std::pair<const char*, const char*> numbers[] = {{"rusty_pistol", "001"},
                                                           {"flintlock_pistol", "002"},
                                                           {"water_pistol", "003"},
                                                           {"brass_revolver", "004"},
                                                           {"moth_pistol", "005"},
                                                           {"golden_revolver", "006"},
                                                           {"evening_star_pistol", "007"},
                                                           {"old_rifle", "008"},
                                                           {"guard_rifle", "009"},
                                                           {"hunting_rifle", "015"},
                                                           {"wasp_gun", "016"},
                                                           {"clockwork_gun", "017"},
                                                           {"icicle_rifle", "018"},
                                                           {"sawn_shotgun", "019"},
                                                           {"pump_shotgun", "020"},
                                                           {"organ_shotgun", "021"},
                                                           {"toad_shotgun", "022"},
                                                           {"hunting_bow", "023"},
                                                           {"broken_sword", "024"},
                                                           {"short_sword", "025"},
                                                           {"sabre", "026"},
                                                           {"rapier", "027"},
                                                           {"great_sword", "028"},
                                                           {"iron_spear", "029"},
                                                           {"wood_axe", "030"},
                                                           {"light_sword", "031"},
                                                           {"moon_axe", "032"}};

// False if the text names none of them.
bool Rename(std::string& text) {
    bool changed = false;
    for (const auto& [word, number] : numbers) {
        // The prefix keeps other uses of a word alone: "weapon_sabre" becomes "weapon_026", but
        // "sabre" by itself stays. Longer names change in their middle, so
        // "blueprint_weapon_sabre" becomes "blueprint_weapon_026".
        const std::string old = std::string("weapon_") + word;
        // Each search starts from the beginning, and the loop ends when the old name is gone from
        // the whole text.
        for (std::size_t at; (at = text.find(old)) != text.npos; changed = true)
            text.replace(at, old.size(), std::string("weapon_") + number);
    }
    return changed;
}

std::string PathOf(const char* name) { return FileUtil::InternalPersistentPath() + "/" + name; }

// Goes by way of JSON, so that a name is found in whatever field of the record it stands, as a key
// or as a value. Without a file, or without an old name in it, the record is neither replaced nor
// saved.
template <class Record> void RenameIn(const char* file) {
    if (!Files::Exists(PathOf(file))) return;
    std::string json = JsonUtil::ToJson(Record::data());
    if (!Rename(json)) return;
    Record::SetData(JsonUtil::ParseJson<Record>(json));
    Record::Save();
}

}  // namespace

void RenameFirstWeapons() {
    static constexpr StoredBool done{"weapons_have_numbers"};
    if (done) return;
    RenameIn<ItemData>("item_data.data");
    RenameIn<StatisticData>("statistic.data");
    RenameIn<TaskDatas>("task.data");
    // The run is changed as text in its file, without being read into a record first.
    if (std::optional<std::string> run = Files::Read(PathOf("battle.data")); run && Rename(*run)) {
        Files::Write(PathOf("battle.data"), *run);
        BattleData::ResetData();
    }
    // Only the values are renamed; the keys of the preferences stay as they are.
    for (const std::string& key : Preferences::Keys())
        if (std::string text = Preferences::GetText(key); Rename(text)) Preferences::SetText(key, text);
    // Set last, so that a pass which was broken off is done again. What was already renamed holds
    // no old name any more and is passed over.
    done = true;
}
