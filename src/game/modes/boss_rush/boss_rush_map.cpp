/*
 * Puts together a level of a boss rush. WhenStarted writes the level's title before the base class
 * starts; CreateMap draws a boss room whose name isn't among killed_br_boss, sets it down and adds
 * a special room if one is drawn. The boss itself comes from BossCreatorBR, when that is told of
 * the random seed.
 */
#include "game/modes/boss_rush/boss_rush_map.h"

#include <algorithm>

#include "game/bosses/boss_creator.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/run/game_process.h"

void MapManagerBR::WhenStarted() {
    constexpr int per_area = RGGameProcess::BR_PER_LEVEL_COUNT;
    // Counted from 0: at 0 the title ends in 1-1, and at per_area it goes on to 2-1.
    const int passed = BattleData::data().levelIndex;
    level =
        ScriptLocalization::Get("item/br_talk") + " " + std::to_string(passed / per_area + 1) + "-" + std::to_string(passed % per_area + 1);
    MapManagerPattern::WhenStarted();
}

Template MapManagerBR::DrawBossRoom() {
    std::vector<Template> left;
    for (const Template& room : room_end_list)
        if (!std::ranges::count(BattleData::data().killed_br_boss, room->name)) left.push_back(room);
    // Once the names of all boss rooms are taken, the first of the list comes again, so the draw
    // below has something to choose from.
    if (left.empty()) {
        LogError("not found boss to create");
        left = {room_end_list.at(0)};
    }
    return left[rg_random.Range(0, int(left.size()))];
}

// The plan has both cells, one above the other: that opens the rooms towards the south, and the special one to the north as well.
void MapManagerBR::CreateMap() {
    const Template boss_room = DrawBossRoom();
    // DrawBossRoom compares the names of templates, so the template's name is noted, not the
    // clone's.
    RGGameProcess::Inst()->cur_bossrush_room = boss_room->name;
    const Ref<Object> hall = Clone(boss_room, object());
    const Vec2 cloned_at = hall->Position();
    PlaceRoom(hall, 2, 4);
    // PlaceRoom may have moved the hall, which is why its place was remembered before.
    if (!boss_room_obj) hall->SetPosition(cloned_at);

    if (const ObjectDistribution* special = ObjectDistributionUtil::GetRandomObject(room_special_distributions, &rg_random))
        PlaceRoom(Clone(special->gameObject, object()), 2, 3);
}

// Sets down one boss of its `distributions`, and never a second one.
class BossCreatorBR : public BossCreator {
public:
    void OnSetRGRandomSeed(int) override {
        // If nothing is drawn, CreateBoss gets an empty template, and AfterCreateBoss is called
        // only when a boss came of it.
        const ObjectDistribution* drawn = ObjectDistributionUtil::GetRandomObject(distributions, &rg_random);
        if (const Ref<Object> made = CreateBoss(drawn ? drawn->gameObject : Template(), true)) AfterCreateBoss(made->name, "");
    }
};

CLASS(MapManagerBR, MapManagerPattern) { FIELDS(boss_room_obj); }
CLASS(BossCreatorBR, BossCreator) {}
