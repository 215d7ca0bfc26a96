/*
 * Turns presses into followers, fights and lessons. TalkMercenary lets PaidTalk run the sale and
 * ends in Join, which gives the mercenary a master and removes the talk. The disguised foe shows
 * an offer, then hides its talk and turns hostile a second later. The trainer keeps the level in
 * BattleData and has the mercenary take it over afterwards, looking him up by name each time.
 * CallLater is given method names as text, so these must match the METHODS lists.
 */
#include "game/objects/people/hiring.h"

#include "game/characters/controller.h"
#include "game/companions/joining.h"
#include "game/companions/mercenary_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/objects/trade/price.h"

void TalkMercenary::WhenStarted() {
    // Done once, at the start: a second pass would run Price::Here on its own result.
    item_value = Price::Here(item_value, Price::of_services);
    RGGetPath::RegisterTransform(object());
}

std::string TalkMercenary::Label() { return Talk::Words(talk_string); }
std::string TalkMercenary::Offer() { return Coins::Offer(Talk::Words("I_hire_npc"), Asked()); }

void TalkMercenary::ItemTrigger(Ref<RGController> controller) {
    if (controller->IsLocalPlayer()) {
        Talk::Chime();
        // A refusal returns before PaidTalk sees the press, so the sale doesn't move on.
        if (Joining::Refused(controller->object())) {
            Focus::HideName();
            return controller->SetItemtf({});
        }
        // This only adds his complaint, a second later; the press itself still goes on to PaidTalk
        // below.
        if (state > 0 && !Coins::Cover(Asked())) CallLater("NoMoney", 1);
    }
    PaidTalk::ItemTrigger(controller);
}
void TalkMercenary::NoMoney() { Talk::Say(object(), talk_not_money); }

// The talk must be a child of the mercenary, since its parent is the one hired. The master is set
// before GetMercenary is sent, so its handler can already rely on him.
void TalkMercenary::Join(const Ref<Object>& talk, const Ref<RGController>& master) {
    const Ref<Object> mercenary = talk->Parent();
    mercenary->Get<RGPetController>()->SetMaster(master->object());
    mercenary->Send("GetMercenary");
    Destroy(talk);
}

// The child of a foe in disguise. Hiring it costs nothing but a fight.
class TalkMercenaryEnemy : public RGItem {
public:
    std::string talk_success;  // a term: what it says as it turns
    Sound audio_clip;

    void TurnEnemy();

protected:
    // The first press finds 0 and fails; the fail handler shows the offer and sets 1, which lets
    // the next press succeed.
    bool Triggerable(Ref<RGController>) override { return triggerState == 1; }
    void OnItemTriggerFail(Ref<RGController>) override {
        if (triggerState != 0) return;
        Focus::ShowName(Position() + Vec2{0, 2}, Coins::Offer(Talk::Words("I_hire_npc"), GetItemValue()));
        triggerState = 1;
    }
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        RGItem::OnItemTriggerSuccess(controller);
        ShowTalk(controller->object(), Coins::Golden("-" + std::to_string(GetItemValue())));
        Talk::Play(audio_clip);
        object()->SetActive(false);
        // The talk is switched off just before this, so the delayed call has to run on an inactive
        // object.
        CallLater("TurnEnemy", 1);
    }
};

// Layer, tag and body are changed before the foe wakes and scouts, so it begins its search as a
// full enemy. The talk goes last, being the object this runs on.
void TalkMercenaryEnemy::TurnEnemy() {
    const Ref<RGEController> foe = GetInParents<RGEController>(true);
    foe->Get<BoxCollider>()->SetSize({1, 1});
    Talk::Say(foe->object(), talk_success);
    foe->object()->layer = layer_body_e;
    foe->object()->tag = "Body_E";
    foe->rigibody->SetKinematic(false);
    foe->awake = true;
    foe->Scout();
    foe->StopRoutine("CheckPositionValid");
    Destroy(object());
}

const int ObjectMercenaryTraining::MAX_LEVEL = NpcMercenaryController::best_trained;

static bool CanLearn() { return BattleData::data().mercenary.level < ObjectMercenaryTraining::MAX_LEVEL; }
bool ObjectMercenaryTraining::CanUse() { return CanLearn(); }  // of two who press at once, one gets the last lesson

void ObjectMercenaryTraining::WhenStarted() {
    label_height = 2;
    RGItem::WhenStarted();
}
void ObjectMercenaryTraining::TriggerEnter(Ref<Collider> other) {
    RGItem::TriggerEnter(other);
    // Coming back starts the count anew, so the price is shown again before a press can pay.
    if (Focus::HeroOf(other)) stateIndex = 0;
}

Ref<NpcMercenaryController> ObjectMercenaryTraining::GetCurrentMercenary() {
    // A namesake may be waiting for work in another room.
    for (const Ref<NpcMercenaryController>& mercenary : FindAllOfType<NpcMercenaryController>())
        if (mercenary->master_tf && mercenary->Name() == BattleData::data().mercenary.mercenaryName) return mercenary;
    return {};
}
bool ObjectMercenaryTraining::CanTrain() {
    const Ref<NpcMercenaryController> pupil = GetCurrentMercenary();
    return CanLearn() && pupil && !pupil->dead;
}

// The first press raises stateIndex from 0 to offered and fails, which shows the price. The second
// raises it to too_poor and stays there if the coins don't suffice; if they do but nobody can be
// taught, it becomes no_pupil. Only past both tests are coins set aside.
bool ObjectMercenaryTraining::Triggerable(Ref<RGController>) {
    if (stateIndex++ != offered || !Coins::Cover(GetItemValue())) return false;
    if (!CanTrain()) stateIndex = no_pupil;
    return stateIndex != no_pupil && Coins::SetAside(object(), GetItemValue());
}

// Reads the reason from the stateIndex that Triggerable left behind, so the two must change
// together. The offer returns early to keep its label up; the others hide it.
void ObjectMercenaryTraining::OnItemTriggerFail(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer() || stateIndex > no_pupil) return;
    if (stateIndex == offered) return ShowTap(Coins::Offer(Talk::Words("object/trainer_talk"), GetItemValue()), false);
    if (stateIndex == too_poor)
        Coins::Refuse(controller);
    else
        CallLater(CanLearn() ? "TalkNoTarget" : "TalkMaxLevel", .75f);
    HideTap(controller);
}
void ObjectMercenaryTraining::TalkNoTarget() { Talk::Say(object(), "object/trainer_no_target"); }
void ObjectMercenaryTraining::TalkMaxLevel() { Talk::Say(object(), "object/trainer_max_level"); }

void ObjectMercenaryTraining::OnItemTriggerSuccess(Ref<RGController> controller) {
    if (controller->IsLocalPlayer()) {
        // Paid before item_value is doubled below: a lesson priced at 10 costs 10, and the next
        // one 20.
        Coins::Pay(controller, GetItemValue());
        Talk::Say(object(), "object/trainer_talk_success");
        Talk::Play(audio_clip);
    }
    BattleData::data().UpgradeMercenaryLevel();
    StartRoutine(Train());
    item_value *= 2;
    RGItem::OnItemTriggerSuccess(controller);
}

// The level was raised before this began, so ResetLevel finds the new one. The pupil is looked up
// after the pause, as he may be gone by then; the trainer closes after the last level even so.
Routine ObjectMercenaryTraining::Train() {
    co_await Seconds{.5f};
    if (const Ref<NpcMercenaryController> pupil = GetCurrentMercenary()) pupil->ResetLevel();
    if (!CanLearn()) Get<Collider>()->SetEnabled(false);
}

CLASS(TalkMercenary, PaidTalk) {
    FIELDS(talk_string, talk_not_money);
    METHODS(NoMoney);
}
CLASS(TalkMercenaryEnemy, RGItem) {
    FIELDS(talk_success, audio_clip);
    METHODS(TurnEnemy);
}
CLASS(ObjectMercenaryTraining, RGItem) {
    FIELDS(audio_clip);
    METHODS(TalkNoTarget, TalkMaxLevel);
}
