#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/name_util.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/price.h"
#include "game/run/game_process.h"

// Makes the hero forget the talent that was chosen last, so that there is room for another; for twice as many coins each time. Every
// player's device forgets one, which is why he is only met by those who play alone.
class ObjectBuffman : public PaidTalk {
public:
    Sound award_clip;
    std::string talk_string, talk_no_buff, talk_not_money, talk_get_use;  // terms

    ObjectBuffman() { label_height = 3; }
    void WhenStarted() override {
        item_value = Price::Here(item_value, Price::of_services);
        RGGetPath::RegisterTransform(object());
    }
    void ItemTrigger(Ref<RGController> controller) override;
    bool CanUse() override { return true; }
    void NoMoney() { Talk::Say(object(), talk_not_money, label_height); }
    void GetUsedTalk() { Talk::Say(object(), talk_get_use, label_height); }

protected:
    std::string Label() override { return Talk::Words("I_gambling"); }
    std::string Offer() override {
        const std::string last = NameUtil::GetTalentName(BattleData::data().buffs.back());
        return Coins::Offer(Format(Talk::Words(talk_string), {last}), Asked());
    }
    void Deliver(const Ref<RGController>&) override {
        Talk::Play(award_clip);
        BattleData::data().ForgetBuff();
        item_value *= 2;
        CallLater("GetUsedTalk", 1);
    }
};

void ObjectBuffman::ItemTrigger(Ref<RGController> controller) {
    if (controller->IsLocalPlayer()) {
        Talk::Chime();
        if (RGGameProcess::Inst()->GetBuffCount() == 0) {
            Talk::Say(object(), talk_no_buff, label_height);
            Focus::HideName();
            return controller->SetItemtf({});
        }
        if (state > 0 && !Coins::Cover(Asked())) CallLater("NoMoney", 1);
    }
    PaidTalk::ItemTrigger(controller);
}

CLASS(ObjectBuffman, PaidTalk) {
    FIELDS(award_clip, talk_string, talk_no_buff, talk_not_money, talk_get_use);
    METHODS(NoMoney, GetUsedTalk);
}
