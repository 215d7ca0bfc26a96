/*
 * Sells a statue's blessing and notes it in the run's BattleData. A press enters through
 * ItemTrigger, which turns away a local hero who cannot buy, and goes on to PaidTalk; Deliver
 * hands the blessing over. Another player's purchase arrives through SyncItemTrigger and changes
 * nothing here but that hero's sign. Whether a statue is owned is read from the local run, so it
 * says nothing about other heroes.
 */
#include <algorithm>

#include "game/characters/controller.h"
#include "game/companions/joining.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/price.h"
#include "game/run/game_util.h"

// Sells its blessing for the rest of the run, in place of the one that the hero has. Each player buys for himself.
class TalkStatue : public PaidTalk {
public:
    std::string string_name;  // a term
    int statue_index = 1;

    TalkStatue() { item_value = 10, label_height = 5; }
    void WhenStarted() override {
        // Replaces the base price with the one for this place, so it must run just once for each
        // statue.
        item_value = Price::Here(item_value, Price::of_services);
        RGGetPath::RegisterTransform(object());
    }
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    bool CanUse() override { return true; }

protected:
    std::string Label() override { return Talk::Words(string_name); }
    std::string Offer() override { return Coins::Offer(Talk::Words("I_use_statue"), Asked()); }
    void Deliver(const Ref<RGController>& buyer) override;

private:
    bool Owned() const;
    void PlaceSign(const Ref<RGController>& hero) const;
};

bool TalkStatue::Owned() const {
    const BattleData& run = BattleData::data();
    return run.statueIndex == statue_index || std::ranges::count(run.additionStatues, statue_index) > 0;
}

void TalkStatue::ItemTrigger(Ref<RGController> controller) {
    // Behind means more than .7 above the statue's own y: with the statue at 3, a hero at 4 is
    // behind it and one at 3.5 is not.
    const bool behind = controller->Position().y > Position().y + .7f;
    if (behind && Owned()) return Focus::Say(controller->object(), "...");
    // These checks ask about this device's own run, so a remote hero skips them.
    if (controller->IsLocalPlayer()) {
        if (statue_index == Joining::blessing && Joining::Refused(controller->object())) return;
        Talk::Chime();
        // Comes after the chime, so a statue with nothing left to sell still answers the press.
        if (!can_use || Owned()) return;
    }
    PaidTalk::ItemTrigger(controller);
}

void TalkStatue::SyncItemTrigger(Ref<RGController> controller, std::string ext_info) {
    if (controller->IsLocalPlayer()) return PaidTalk::SyncItemTrigger(controller, ext_info);
    Focus::Release(object());
    PlaceSign(controller);
}

void TalkStatue::Deliver(const Ref<RGController>& buyer) {
    Find("light")->Get<SpriteRenderer>()->SetEnabled(false);
    if (const Ref<Lamp> shine = Find("light")->Get<Lamp>()) shine->SetEnabled(false);
    PlaceSign(buyer);
    // Must come before SetHeroStatue below, which sends the index read back from the record.
    BattleData::data().SetStatus(statue_index);
    // Alone, the statue closes after the sale. With others it stays open for them, and Owned()
    // keeps this hero from buying twice.
    if (GameUtil::IsSingleGame()) {
        can_use = false;
        GameUtil::RaseTriggerSuccess(Class().name, object());
    } else if (const Ref<NetPlayerController> player = NetControllerManager::Inst()->localController)
        player->SetHeroStatue(BattleData::data().statueIndex);  // of several it is the first
}

void TalkStatue::PlaceSign(const Ref<RGController>& hero) const {
    // The old sign goes before the new one is put on. With MultiStatue the signs add up.
    if (!GameUtil::HasFactor(emBattleFactor::MultiStatue)) Destroy(hero->Find("buff_statue"));
    Gift::Bless(hero, statue_index);
}

CLASS(TalkStatue, PaidTalk) {
    PATHS("light");
    FIELDS(string_name, statue_index);
}
