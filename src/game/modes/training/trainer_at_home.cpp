/*
 * Decides at creation, from the saved statistics, which of two parts the trainer plays. Before the
 * training is finished and a run passed, his collider is on and talking to him leads through the
 * item states to OnItemTriggerSuccess, then LoadScene and EnterToturial, which resets the run and
 * loads the training's scene. Afterwards he stands at pass_pos with his collider off and remarks
 * on hits to the stake. In either part he waits for the mail box, to send his reward once.
 */
#include "game/modes/training/trainer_at_home.h"

#include "game/characters/controller.h"
#include "game/cloud/mail_box.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/lobby_exit.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

static constexpr float head = 1.8f;  // where his words are

void AdvanceToturialManager::WhenCreated() {
    const StatisticData& statistics = StatisticData::data();
    // Both flags are read once, here; a record made later doesn't move him until he is created
    // anew.
    finished_adv_toturial = statistics.IsEventRecord(RGGameConst::ADV_TOTURIAL);
    need_change_pos = finished_adv_toturial && statistics.GetEventCount("pass") > 0;
    Get<BoxCollider>()->SetEnabled(!need_change_pos);
    SimpleEventManager::AddEventListener<EmailInitEvent>(this, &AdvanceToturialManager::AddFinishEmail);
    if (!need_change_pos) return;
    SetPosition(pass_pos);
    SimpleEventManager::AddEventListener<StakeHurtEvent>(this, &AdvanceToturialManager::StakeHurt);
}

void AdvanceToturialManager::AddFinishEmail(const EventBase&) {
    StatisticData& statistics = StatisticData::data();
    // The event may come again, so the record made below is what keeps the gift to a single mail.
    if (!finished_adv_toturial || statistics.IsEventRecord(RGGameConst::ADV_TOTURIAL_EMAIL)) return;
    const Mail mail = BaseEmail::CreatBaseEmail(ScriptLocalization::Get("special_email/trainer_send_weapon_title"),
                                                ScriptLocalization::Get("special_email/trainer_send_weapon_detail"), {{"weapon_184", 1}});
    mail->sender = ScriptLocalization::Get("object/trainer");
    MailBoxManager::Instance().AddEmail(mail);
    statistics.RecordEvent(RGGameConst::ADV_TOTURIAL_EMAIL, true);
}

// Despite its name, last_talk_time lies ahead: it is the earliest time of the next remark. The
// first hit is met with silence and just starts the wait. If it falls at 100 seconds and the draw
// is 6, a hit at 103 is ignored and one at 107 gets a remark and a new wait.
void AdvanceToturialManager::StakeHurt(const EventBase&) {
    const float now = float(Time::Real());
    const bool first = last_talk_time == 0;
    if (!first && last_talk_time >= now) return;
    if (!first) TalkAroundStake();
    last_talk_time = now + Random::Range(4.f, 10.f);
}

void AdvanceToturialManager::TalkAroundStake() { Say(RandomUtil::GetRandomObject(talk_around_stake_list)); }
void AdvanceToturialManager::Say(const std::string& term) { Talk::Say(object(), term, head); }

void AdvanceToturialManager::TriggerEnter(Ref<Collider> other) {
    if (!entered) RGStateItem::TriggerEnter(other);
}
void AdvanceToturialManager::TriggerExit(Ref<Collider> other) {
    RGStateItem::TriggerExit(other);
    // When a hero walks away the conversation starts over, so the next visit begins with the first
    // words again.
    if (Focus::HeroOf(other)) triggerState = 0;
}

void AdvanceToturialManager::ItemTrigger(Ref<RGController> controller) {
    if (GameUtil::IsMultiGame())
        Say("I_single_game");
    else
        RGStateItem::ItemTrigger(controller);
}

void AdvanceToturialManager::OnItemTriggerState(int state) {
    // State 1 shows room_talk_1 and state 2 shows room_talk_3.
    const std::string words = state <= 2 ? ScriptLocalization::Get(state == 1 ? "adv_toturial/room_talk_1" : "adv_toturial/room_talk_3")
                                         : "talk" + std::to_string(state);
    UICanvas::GetInstance()->ShowObjectInfo(Position() + Vec2{0, head}, words);
}

void AdvanceToturialManager::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerSuccess(controller);
    // The order matters: Take is reached only by the local player's first success. If it refuses,
    // entered stays false and he can be asked again.
    if (entered || !RGController::IsLocalPlayer(controller) || !LobbyExit::Take()) return;
    entered = true;
    Focus::HideName();
    // Without a bundle there is nothing to wait for; otherwise the scene loads when the bundle has
    // arrived.
    if (bundle_name.empty()) return LoadScene();
    StartRoutine(AssetBundleLoader::Inst()->LoadBundle(bundle_name, [this] { LoadScene(); }));
}

Routine AdvanceToturialManager::EnterToturial() {
    SimpleEventManager::Raise(BeforeEnterTutorial());
    LobbyExit::LeaveThings();
    // Progress is saved before the run's data is cleared below.
    LobbyExit::SaveProgress(-3);

    BattleData& run = BattleData::data();
    run.weapons.clear();
    run.factors.clear();
    run.ResetBuffCount();
    run.petAdditions = {"toturial_trainer"};
    // The emptied run is saved before the scene changes, with the trainer as its one pet addition.
    BattleData::Save();

    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    process->use_br_ticket_flag = false;
    process->coin_value = 1000;
    co_await NextFrame{};
    AssetBundleLoader::Inst()->LoadScene("Scene_Tutorial");
}

CLASS(AdvanceToturialManager, RGStateItem) { FIELDS(bundle_name, pass_pos, talk_around_stake_list); }
