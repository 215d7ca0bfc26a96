/*
 * Boils each level of a run down to three checksums, so that two runs can be compared. Watch has
 * to be called again and again: during the game scene it gathers rooms and foes, while the
 * listener gathers things given, and in another scene it prints what was gathered and starts over.
 * Levels are kept apart only by a call outside the game scene between them.
 */
#include "player/digest.h"

#include <cstdio>

#include "game/bosses/boss_creator.h"
#include "game/bosses/kinds/flue_and_damper.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/given.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_process.h"

static std::string PlaceText(Vec2 place) { return "@" + std::to_string(std::lround(place.x)) + "/" + std::to_string(std::lround(place.y)); }

static unsigned Sum(const char* kind, const std::multiset<std::string>& lines) {
    // FNV-1a in 32 bits, where the overflow is part of the sum. The multiset hands out its lines
    // sorted, so the order in which things happened doesn't matter, but equal lines count each
    // time.
    unsigned sum = 2166136261u;
    for (const std::string& line : lines) {
        Log(Format("in the {0}: {1}", {kind, line}));
        for (const char letter : line) sum = (sum ^ std::uint8_t(letter)) * 16777619u;
    }
    return sum;
}

// A device leaves out what its player owns already.
static bool GoesByOwnSaves(const Ref<Object>& thing) {
    const Ref<ItemPickable> pickable = thing->Get<ItemPickable>();
    return pickable && (pickable->itemType == emItemType::BluePrint || thing->Get<ItemFragment>());
}

Digest::Digest() {
    // The listener holds `this`, so the destructor has to remove it.
    listener = OnGiven().Add([this](Ref<Object> thing, Given how) {
        if (Scene::Name() == "Scene_Game" && !GoesByOwnSaves(thing))
            (how == Given::on_display ? level.layout : level.drops).insert(thing->Path());
    });
}
Digest::~Digest() { OnGiven().Remove(listener); }

void Digest::NoteRoom(RGRoomX& room) {
    std::string text = room.Name() + PlaceText(room.Position()) + PlaceText(Vec2(room.room_width, room.room_height));
    text += room.need_cage ? " cage " : " ";
    // Each cell becomes one letter, counted from c: 0 is "c" and 1 is "d".
    for (const std::vector<int>& column : room.map)
        for (const int code : column) text += char('c' + code);
    level.layout.insert(text + " " + std::to_string(room.floor_list.size()) + " " + std::to_string(room.rg_random.seed));

    // The groups are kept because foes may come into them later; WatchLevel looks through them at
    // each call.
    if (const Ref<Object> group = room.Find("enemy_group")) level.groups.push_back(group);
    for (const Ref<BossCreator>& creator : room.object()->GetAllInChildren<BossCreator>()) level.groups.push_back(creator->object());
}

void Digest::NoteFoes(const Ref<Object>& group) {
    for (int i = 0; group && i < group->ChildCount(); ++i) {
        const Ref<RGEController> foe = group->Child(i)->Get<RGEController>();
        // This parent is no foe itself but holds some, so its children are looked through like a
        // group.
        if (!foe && group->Child(i)->Get<BossAI12Parent>()) NoteFoes(group->Child(i));
        if (!foe || foe->temp_enemy) continue;
        // The place is noted at first sight only, as foes move. The seed below is taken anew at
        // each look, so the last one seen stands.
        if (!level.foes.contains(foe->Id()))
            level.foes[foe->Id()] = {foe, foe->object()->Path() + " " + foe->enemy_id + PlaceText(foe->Position()), 0};
        if (foe->rg_random.Seeded()) level.foes[foe->Id()].seed = foe->rg_random.seed;
    }
}

void Digest::WatchLevel() {
    const Ref<MapManager> map = MapManager::Instance();
    if (!map) return;
    if (level.number == 0) level.number = RGGameProcess::Inst()->this_index;
    // The room is marked as known only once it is seeded, so one that isn't yet gets another
    // chance at the next call. The insertion tells whether it is new.
    for (const Ref<RGRoomX>& room : map->all_room)
        if (room && room->rg_random.Seeded() && level.rooms.insert(room->Id()).second) NoteRoom(*room);
    for (const Ref<Object>& group : level.groups) NoteFoes(group);
}

void Digest::Watch() {
    if (Scene::Name() == "Scene_Game") return WatchLevel();
    if (!level.rooms.empty()) {
        std::multiset<std::string> waves;
        for (const auto& [id, foe] : level.foes) waves.insert(foe.arrival + " " + std::to_string(foe.seed));
        // Summed in a braced list, which runs from left to right, so the log has a fixed order; as
        // arguments of printf the calls could run in any.
        const unsigned sums[] = {Sum("layout", level.layout), Sum("waves", waves), Sum("drops", level.drops)};
        std::printf("digest level %d layout %08x waves %08x drops %08x\n", level.number, sums[0], sums[1], sums[2]);
        std::fflush(stdout);
    }
    level = {};
}
