/*
 * Changes how the hero room looks: its set of furniture, the dark border, a table that sometimes
 * turns to mahjong, and objects bound to the room's level. The parts work separately. For
 * furniture, SetDecorate only stores the choice in the save data, and DoDecorate must follow to
 * load and build it.
 */
#include "game/lobby/room_dressing.h"

#include "game/characters/hero_template.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/room_object_manager.h"
#include "game/objects/talk_trigger.h"

void RoomDecorator::SetDecorate(int decorate) { RGSaveManager::Inst()->game_data->currentRoomDecorate = emRoomDecorate(decorate); }

void RoomDecorator::DoDecorate() {
    const std::string set = LowerCase("objects_" + NameOf(RGSaveManager::Inst()->game_data->currentRoomDecorate));
    const Template furniture = ResourcesUtil::Load(set);
    // Returns before anything is touched, so an unknown set leaves the old furniture in place.
    if (!furniture) return LogError("The room can't be decorated: there is no " + set);
    const Ref<RoomObjectManager> room = Get<RoomObjectManager>();
    // What lies on the rack now must lie there afterwards.
    room->SavePlants();
    room->SaveForgeWeapons();
    // Removed at once, so the new set is the only child called "objects" when InitObjects runs.
    if (const Ref<Object> old = Find("objects")) DestroyNow(old);
    Clone(furniture, object())->name = "objects";
    room->InitObjects();
}

std::string RoomDecorateEffect::TypeName() const { return Class().name; }

void RoomBlackArea::WhenCreated() {
    const auto lay = [this](Vec2 centre, Vec2 size) {
        const Ref<Object> made = Clone(strip, object());
        made->SetLocalPosition(centre);
        black_area.push_back(made->Get<SpriteRenderer>());
        black_area.back()->size = size;
    };
    for (int shade = 0; shade < shades; ++shade) {
        const Vec2 hole = middle + step * float(2 * shade), centre = (whole + hole) / 4, width = (whole - hole) / 2;
        for (const float side : {-1.f, 1.f}) {
            lay({side * centre.x, 0}, {width.x, whole.y});
            lay({0, side * centre.y}, {whole.x, width.y});
        }
    }
}
void RoomBlackArea::WhenStarted() {
    if (DataUtil::IsHeroRoom()) DoBlack();
}
// Each piece starts from the colour it has now, so a fade can take over from an unfinished one
// without a jump. The change is quick at first and then slows: halfway through the time, 1 - 0.5^5
// gives about 97% of it.
void RoomBlackArea::FadeAll(const std::vector<Ref<SpriteRenderer>>& pieces, const Colour& to, float seconds) {
    for (const Ref<SpriteRenderer>& piece : pieces) {
        if (!piece) continue;
        const auto show = [piece, from = piece->colour, to](float t) { piece->colour = Lerp(from, to, 1 - std::pow(1 - t, 5.f)); };
        TweenValue(0, 1, seconds, show).SetTarget(piece->object());
    }
}

void RoomTable::WhenCreated() { tonight = Random::Range(0, 20) == 0; }
void RoomTable::WhenStarted() {
    if (tonight) ChangeToMahjong();
}
// Every listed hero must be unlocked; otherwise it returns before the table or any talk has
// changed.
void RoomTable::ChangeToMahjong() {
    for (const int hero : mahjongHeros)
        if (!DataUtil::GetHeroUnlock(hero)) return;
    object()->Child(0)->SetActive(false);
    object()->Child(1)->SetActive(true);
    for (const int hero : mahjongHeros) {
        const std::string name = HeroTemplateName(hero);
        const Ref<Object> heroes = FindObject("/characters"), talk = heroes ? heroes->Find(name + "/talk") : Ref<Object>();
        const Ref<SequenceTalkTrigger> words = PartOf<SequenceTalkTrigger>(talk);
        if (!words) continue;
        words->talk_list.clear();
        // The terms are numbered from 0: Elves gets _0 to _2, the others only _0.
        const int lines = hero == int(emHero::Elves) ? 3 : 1;
        for (int k = 0; k < lines; ++k) words->talk_list.push_back({name + "_talk_mahjong_" + std::to_string(k), 1});
    }
}

// With roomLevel 3 and isVisible true, the object is hidden at level 2 and shown from 3 on. With
// isVisible false it is the other way round.
void VisibleInRoomLevel::WhenStarted() { object()->SetActive((PlayerSaveData::room_level < roomLevel) == !isVisible); }

CLASS(RoomDecorator, Behaviour) { METHODS(SetDecorate, DoDecorate); }
RECORD(RoomDecorateInfo) { FIELDS(room_decorate_name); }
CLASS(RoomDecorateEffect, Behaviour) {}
CLASS(RoomBlackArea, Behaviour) {
    FIELDS(strip, whole, middle, step, shades, light_color, dark_color, fade_dur_time);
    METHODS(DoBlack, DoWhite);
}
CLASS(RoomTable, Behaviour) { FIELDS(mahjongHeros); }
CLASS(VisibleInRoomLevel, Behaviour) { FIELDS(roomLevel, isVisible); }
