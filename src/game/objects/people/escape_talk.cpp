/*
 * Lets a prisoner speak first and be of use afterwards. One second after the start ShowEscapeTalk
 * says the line, and two seconds later GetHelp is called, which the kinds below override to open
 * what they kept shut until then. An override of WhenStarted must call its parent's, or neither
 * timer is set.
 */
#include "game/objects/people/escape_talk.h"

#include "game/companions/mercenary_controller.h"
#include "game/objects/people/hiring.h"
#include "game/objects/talk.h"

void TalkEscapeCage::WhenStarted() {
    if (!talk_transform) talk_transform = object();
    CallLater("ShowEscapeTalk", 1);
}
void TalkEscapeCage::ShowEscapeTalk() {
    Talk::Say(talk_transform, escape_talk, label_height);
    CallLater("GetHelp", 2);
}

// Nobody can walk up to it until it has spoken.
class TalkEscapeCageGiveItem : public TalkEscapeCage {
public:
    void WhenStarted() override {
        // Shut before the timers start; GetHelp opens it again about three seconds later.
        SetInReach(false);
        TalkEscapeCage::WhenStarted();
    }
    void GetHelp() override { SetInReach(true); }

private:
    void SetInReach(bool on) {
        if (const Ref<BoxCollider> reach = Get<BoxCollider>()) reach->SetEnabled(on);
    }
};

class TalkEscapeCageMount : public TalkEscapeCageGiveItem {};

// He teaches for half the price.
class TalkEscapeCageTrainer : public TalkEscapeCageGiveItem {
public:
    void WhenStarted() override {
        if (const Ref<ObjectMercenaryTraining> trainer = GetInChildren<ObjectMercenaryTraining>()) trainer->item_value /= 2;
        TalkEscapeCageGiveItem::WhenStarted();
    }
};

// A freed mercenary has lost his weapon, and asks for little or nothing.
class TalkEscapeCageMercenary : public TalkEscapeCage {
public:
    Ref<TalkMercenary> buy_talk;
    bool change_zero_value = true;  // false: a quarter of his price

    void WhenEnabled() override {
        if (const Ref<NpcMercenaryController> mercenary = Get<NpcMercenaryController>()) mercenary->escape_from_cage = true;
    }
    void WhenStarted() override {
        // Looked up and kept before ShowOffer hides it, as the same object has to be shown again
        // later.
        buy_talk = GetInChildren<TalkMercenary>();
        ShowOffer(false);
        TalkEscapeCage::WhenStarted();
    }
    void GetHelp() override { ShowOffer(true); }

private:
    void ShowOffer(bool shown) {
        if (!buy_talk) return;
        // Runs twice, at the start and in GetHelp, and halves the price each time: 40 becomes 20,
        // then 10, the promised quarter. One more call would lower it again.
        buy_talk->item_value = change_zero_value ? 0 : buy_talk->item_value / 2;
        buy_talk->object()->SetActive(shown);
    }
};

CLASS(TalkEscapeCage, Behaviour) {
    FIELDS(escape_talk, talk_transform, label_height);
    METHODS(ShowEscapeTalk, GetHelp);
}
CLASS(TalkEscapeCageGiveItem, TalkEscapeCage) {}
CLASS(TalkEscapeCageMount, TalkEscapeCageGiveItem) {}
CLASS(TalkEscapeCageTrainer, TalkEscapeCageGiveItem) {}
CLASS(TalkEscapeCageMercenary, TalkEscapeCage) { FIELDS(change_zero_value); }
