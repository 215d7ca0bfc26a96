// The run in numbers, and what was found on the way: one thing after the other, each with a sparkle.
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/sprite_map.h"
#include "game/run/music_manager.h"
#include "game/screens/run/statement.h"

// Fills the panel's totals and copies the stored time into the member game_time, which the pass
// records and time feats read as well.
void UIStatement::SetUpDetialInfo() {
    game_time = PlayerSaveData::game_time;
    const int seconds = int(game_time);
    SetText("info/detial/coin/Text", std::to_string(coins));
    SetText("info/detial/kill/Text", std::to_string(kills));
    // Minutes and seconds aren't padded: 3725 seconds are shown as 1:2:5.
    SetText("info/detial/time/Text",
            std::to_string(seconds / 3600) + ":" + std::to_string(seconds % 3600 / 60) + ":" + std::to_string(seconds % 60));
}

// The answer tells the caller whether a listing has begun; it goes on by itself after this
// returns.
bool UIStatement::FlushPickable() {
    if (BattleData::data().gotPickables.empty()) return false;
    StartRoutine(DelayFlushPickable());
    return true;
}

// The entry's picture, the small sign on it, and how many there are.
static Ref<Object> AddEntry(const Ref<Object>& list, const PickableInfo& item) {
    const char* kind = item.itemType == emItemType::Seed        ? "seed"
                       : item.itemType == emItemType::BluePrint ? "blueprint"
                       : item.itemType == emItemType::Material  ? "material"
                                                                : nullptr;
    // Other types have no model in the list. They get no entry and no sparkle, yet
    // DelayFlushPickable still waits their turn.
    if (!kind) return {};
    const Ref<Object> entry = Clone(list->Find(kind), list);
    entry->SetActive(true);
    const Ref<Object> picture = entry->Child(0), flag = picture->Find("flag");
    picture->Get<Image>()->sprite = SpriteMap::pickableSprite().GetSprite(item.name);
    const bool seed = item.itemType == emItemType::Seed, skill = item.name.find("skill") != item.name.npos;
    // Seeds and blueprints carry a sign, and so does whatever has "skill" in its name.
    if (seed || item.itemType == emItemType::BluePrint || skill) {
        flag->SetActive(true);
        flag->Get<Image>()->sprite = SpriteMap::pickableFlagSprite().GetSprite(item.name);
    }
    // Only a seed loads its template here, whose second child lends the sign its tilt. The count
    // is checked first because Child(1) needs two children.
    if (const Template shown = seed ? ResourcesUtil::Load(item.name) : Template(); shown && shown->ChildCount() > 1)
        flag->SetLocalAngle(shown->Child(1)->Angle());
    if (const Ref<Object> count = picture->Find("Text")) {
        count->SetActive(item.count > 1);
        count->Get<Text>()->SetText(std::to_string(item.count));
    }
    return entry;
}

void UIStatement::SparkleOn(const Ref<Object>& entry) {
    RGMusicManager::Inst()->PlayEffect(get_award_clip);
    const Template burst = ResourcesUtil::Load("item_show_effect");
    if (!burst) return;
    const Ref<Object> effect = Clone(burst, entry);
    // It grows from nothing in half a second and shrinks away in one more, so the turn below lasts
    // the same 1.5 seconds.
    effect->SetLocalScale(0);
    Sequence().Append(ScaleTo(effect, {1.1f, 1.1f}, .5f)).Append(ScaleTo(effect, {}, 1)).Start();
    TurnTo(effect, effect->LocalAngle() + 90, 1.5f);
}

Routine UIStatement::DelayFlushPickable() {
    // A copy, because the routine pauses between entries and a change to the saved list would
    // upset the loop.
    const std::vector<PickableInfo> items = BattleData::data().gotPickables;
    // About four seconds are shared out within limits: 4 items wait .85 each, 10 wait .4, and 40
    // would get .1 but wait .2.
    const float wait = std::max(std::min(.85f, 4 / float(items.size())), .2f);
    const Ref<ScrollView> view = Find("info/detial/scrollview")->Get<ScrollView>();
    const Ref<Object> list = Find("info/detial/scrollview/viewport/pickables");
    // Dragging is locked while the list scrolls by itself.
    view->horizontal = false;
    for (const PickableInfo& item : items) {
        if (const Ref<Object> entry = AddEntry(list, item)) SparkleOn(entry);
        co_await EndOfFrame{};
        TweenValue(view->Position().x, 1, std::max(.1f, wait), [view](float x) {
            // The old value is put back after each step, so the lock holds during the listing and
            // a late step doesn't bring it back.
            const bool free = std::exchange(view->horizontal, true);  // the last step comes after the routine's end
            view->SetPosition({x, view->Position().y});
            view->horizontal = free;
        }).SetTarget(view->object());
        co_await Seconds{wait};
    }
    view->horizontal = true;
}
