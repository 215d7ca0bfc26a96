#include "player/digest.h"

#include <cstdio>
#include <set>

#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/run/game_process.h"
#include "game/objects/pots.h"
#include "game/weapons/weapon.h"

static std::string PlaceText(Vec2 place) { return "@" + std::to_string(std::lround(place.x)) + "/" + std::to_string(std::lround(place.y)); }

static unsigned Sum(const std::multiset<std::string>& lines) {
    unsigned sum = 2166136261u;
    for (const std::string& line : lines) {
        Log("digest: " + line);
        for (const char letter : line) sum = (sum ^ std::uint8_t(letter)) * 16777619u;
    }
    return sum;
}

static std::string LayoutOf(RGRoomX& room) {
    std::string text = room.Name() + PlaceText(Vec2(room.room_width, room.room_height)) + (room.need_cage ? " cage " : " ");
    for (const std::vector<int>& column : room.map)
        for (const int code : column) text += char('c' + code);
    return text + " " + std::to_string(room.floor_list.size()) + " " + std::to_string(room.rg_random.seed);
}

// Weapons that are first seen in a hand were brought along.
template <class Kind> void Digest::WatchDrops() {
    for (const Ref<Kind>& thing : FindAllOfType<Kind>(true))
        drops.try_emplace(thing->Id(), thing->template GetInParents<RGBaseController>(true) ? "" : thing->Name());
}

void Digest::WatchLevel() {
    const Ref<MapManager> map = MapManager::Instance();
    if (!map) return;
    if (level == 0) level = RGGameProcess::Inst()->this_index;
    for (const Ref<RGRoomX>& room : map->all_room) {
        if (!room || !room->rg_random.Seeded()) continue;
        if (!layout.contains(room->Name())) layout[room->Name()] = LayoutOf(*room);
        const Ref<Object> group = room->Find("enemy_group");
        for (int i = 0; group && i < group->ChildCount(); ++i) {
            const Ref<RGEController> foe = group->Child(i)->Get<RGEController>();
            if (!foe || foe->temp_enemy) continue;
            if (!foes.contains(foe->Id())) foes[foe->Id()] = {foe, foe->Name() + " " + foe->enemy_id + PlaceText(foe->Position()), 0};
            if (foe->rg_random.Seeded()) foes[foe->Id()].seed = foe->rg_random.seed;
        }
    }
    if (Time::Frame() % 10 == 0) WatchDrops<RGWeapon>(), WatchDrops<Pot>();
}

void Digest::Watch() {
    if (Scene::Name() == "Scene_Game") return WatchLevel();
    if (!layout.empty()) {
        std::multiset<std::string> rooms, waves, found;
        for (const auto& [name, room] : layout) rooms.insert(room);
        for (const auto& [id, foe] : foes) waves.insert(foe.arrival + " " + std::to_string(foe.seed));
        for (const auto& [id, name] : drops)
            if (!name.empty()) found.insert(name);
        std::printf("digest level %d layout %08x waves %08x drops %08x\n", level, Sum(rooms), Sum(waves), Sum(found));
        std::fflush(stdout);
    }
    *this = {};
}
