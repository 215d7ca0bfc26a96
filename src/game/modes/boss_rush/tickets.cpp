/*
 * Runs the two talks that lead to a boss rush. The engineer counts presses in stateIndex: the
 * first tells the price, the second pays, and the payments are counted in the run's `finds`, which
 * CanTrain and the thanks read. The herald asks on one press and grants the run on the next, when
 * SetUsetTickFlag marks it in the game process and the battle data. His limits come from ItemData,
 * where RoomObjectManager sets bossrush_time back to 0 on a new day.
 */
#include "game/modes/boss_rush/tickets.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/workshop/gifts.h"

static int Payments() { return RGGameProcess::Inst()->finds.CountOf(RGGameConst::STATIC_DATA_BOSSRUSH); }

void ObjectBossRushEngineer::TriggerEnter(Ref<Collider> other) {
    RGItem::TriggerEnter(other);
    // Starts the presses over, so a hero who comes back is told the price again before paying.
    if (Focus::HeroOf(other)) stateIndex = 0;
}

bool ObjectBossRushEngineer::CanTrain() const { return Payments() < payments; }

bool ObjectBossRushEngineer::Triggerable(Ref<RGController>) {
    // Every press raises stateIndex, but only the one that finds it at 1 can pass. SetAside stands
    // last, so no coins are touched on a press that can't pay.
    return stateIndex++ == 1 && CanTrain() && Coins::SetAside(object(), GetItemValue());
}

void ObjectBossRushEngineer::OnItemTriggerFail(Ref<RGController> controller) {
    // Triggerable has already counted this press: 1 is the first, 2 a second one that failed, and
    // from the third on he stays silent.
    if (!controller->IsLocalPlayer() || stateIndex > 2) return;
    if (stateIndex == 2)
        Coins::Refuse(controller);
    else if (CanTrain())
        return ShowTap(ScriptLocalization::Get("item/br_help") + Coins::Golden(" " + std::to_string(GetItemValue())), false);
    else
        CallLater("TalkMaxLevel", .75f);
    // The branch that shows the price has returned before this, so its tap stays up.
    HideTap(controller);
}
void ObjectBossRushEngineer::TalkMaxLevel() { ShowTalk(object(), ScriptLocalization::Get("item/br_thanks2")); }

void ObjectBossRushEngineer::OnItemTriggerSuccess(Ref<RGController> controller) {
    if (!CanTrain()) {
        // A friend has paid for the last one before the host had answered.
        if (controller->IsLocalPlayer()) TalkMaxLevel();
        return RGItem::OnItemTriggerSuccess(controller);
    }
    // Only on the payer's own machine are coins taken and thanks given. GetMoney below is started
    // for any payer, so the count rises for a friend's payment too.
    if (RGController::IsLocalPlayer(controller)) {
        Coins::Pay(controller, GetItemValue());
        // GetMoney hasn't counted this payment yet: at the third, Payments() is 2, which is
        // payments - 1, and he gives the last thanks.
        ShowTalk(object(), ScriptLocalization::Get(Payments() == payments - 1 ? "item/br_thanks2" : "item/br_thanks"));
        RGMusicManager::Inst()->PlayEffect(audio_clip);
    }
    StartRoutine(GetMoney(controller));
    RGItem::OnItemTriggerSuccess(controller);
}

Routine ObjectBossRushEngineer::GetMoney(Ref<RGController> payer) {
    // Counted before the wait, so a press during that half second already sees it.
    ++RGGameProcess::Inst()->finds.events[RGGameConst::STATIC_DATA_BOSSRUSH];
    const Ref<Object> ticket = Ware::Prepare(Gift::Put(PickableDistribution::GetBossRushTicket(), Find("point2")->Position()), payer);
    co_await Seconds{.5f};
    // The ticket may have gone during the wait.
    if (ticket) ticket->SetActive(true);
}

void ObjectBossRushManager::WhenStarted() {
    // UpdateTab uses tab_sr without a check, so it has to be found first.
    tab_sr = Find("tab")->Get<SpriteRenderer>();
    UpdateTab();
}
void ObjectBossRushManager::UpdateTab() { tab_sr->SetEnabled(false); }

void ObjectBossRushManager::Answer(const Ref<RGController>& hero, const std::string& text) {
    Focus::Say(object(), text, label_height, 2);
    CloseFocus(hero);
}

void ObjectBossRushManager::OnItemTrigger(Ref<RGController> controller) {
    if (GameUtil::MultiGameInHeroRoom() && !multi_game_can_use) return Say("I_single_game", label_height, 1);
    // The run has been granted already, so he only makes conversation and no second one is marked.
    if (RGGameProcess::Inst()->use_br_ticket_flag)
        return Answer(controller, ScriptLocalization::Get(Random::Range(0, 10) <= 4 ? "item/br_talk_1" : "item/br_talk_2"));

    const ItemData& items = ItemData::data();
    const int runs_left = RGGameConst::BOSSRUSH_MAX_COUNT - items.bossrush_time;
    // Either a ticket or a free run left will do.
    const bool paid_for =
        items.GetMaterialCount(RGGameConst::MAT_TICKET_BOSSRUSH) > 0 || items.bossrush_time < RGGameConst::BOSSRUSH_FREE_MAX_COUNT;
    // The limit is tested before anything else about the run, so a ticket doesn't get past it.
    if (runs_left < 1) {
        Answer(controller, ScriptLocalization::Get("item/br_times_limit"));
    } else if (state == 1) {
        // bossrush_time isn't raised here, so the run just granted is taken off for the text: with
        // 2 left he says 1.
        Answer(controller, Format(ScriptLocalization::Get("item/br_gate_open"), {std::to_string(runs_left - 1)}));
        SetUsetTickFlag();
    } else if (paid_for) {
        ++state;
        ShowLabel(ScriptLocalization::Get("item/br_quest"));
    } else
        Answer(controller, ScriptLocalization::Get("item/br_no_item"));
}

void ObjectBossRushManager::SetUsetTickFlag() {
    RGGameProcess::Inst()->use_br_ticket_flag = true;
    BattleData::data().SetCostBossrushTicket(true);
    // Where there is no such door, the run is granted all the same.
    if (const Ref<Object> door = Find("bossrush_door")) door->SetActive(true);
    UICanvas::GetInstance()->UpdateBadassmode();
}

void ObjectBossRushManager::GetBossRushTicket() {
    ItemData::data().got_bossrush_ticket = true;
    Gifts::Give({emItemType::Material, RGGameConst::MAT_TICKET_BOSSRUSH, 3});
    UpdateTab();
}

CLASS(ObjectBossRushEngineer, RGItem) {
    FIELDS(audio_clip);
    // CallLater names TalkMaxLevel by a string, so it has to be listed here.
    METHODS(TalkMaxLevel);
    PATHS("point2");
}
CLASS(ObjectBossRushManager, ObjectRoleAdapter) {
    METHODS(GetBossRushTicket);
    PATHS("tab");
}
