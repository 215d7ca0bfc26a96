/*
 * Handles sales for the run's coins. A press at a PaidTalk first tells the price if asks_first is
 * set; the next one checks the coins, asks Sells, sets the price aside and goes through
 * Focus::Press to Sell, which pays, delivers and plays the sound. A synced press goes straight to
 * Sell. The list of unanswered presses is shared by all sellers on this device.
 */
#include "game/objects/trade/paid_talk.h"

#include "game/characters/controller.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/objects/focus.h"
#include "game/objects/item.h"
#include "game/objects/trade/price.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

std::string Coins::Golden(const std::string& text) { return RGItem::GetStringWithColor(text, 6); }
std::string Coins::Offer(const std::string& words, int price) {
    return LanguageUtil::PriceRTL ? Golden(price) + " " + words : words + " " + Golden(price);
}

namespace {

// In company a press is paid for when the host answers. Until then its price can't buy anything else. Of two who press at one thing the
// second may get no answer, and a host who isn't heard for so long is gone.
constexpr double longest_wait = 10;
struct Asked {
    Ref<Object> seller;
    int price;
    double since;
};
std::vector<Asked> unanswered;

}  // namespace

// Entries that are too old or whose seller is gone are dropped first, then the rest are added to
// the price. With 50 coins and 30 of them set aside, a price of 20 is covered and 21 isn't.
bool Coins::Cover(int price) {
    std::erase_if(unanswered, [](const Asked& press) { return !press.seller || Time::Now() - press.since > longest_wait; });
    for (const Asked& press : unanswered) price += press.price;
    return RGGameProcess::Inst()->coin_value >= price;
}
bool Coins::SetAside(const Ref<Object>& seller, int price) {
    if (!Cover(price)) return false;
    if (!GameUtil::IsSingleGameOrHeroRoomMultiGame()) unanswered.push_back({seller, price, Time::Now()});
    return true;
}
// Drops every entry of this seller, not just the oldest.
void Coins::Release(const Ref<Object>& seller) {
    std::erase_if(unanswered, [&](const Asked& press) { return press.seller == seller; });
}

void Coins::Pay(const Ref<RGController>& buyer, int price, float height) {
    if (!RGController::IsLocalPlayer(buyer)) return;
    // Between the press and the host's answer the coins may have gone elsewhere.
    RGGameProcess::Inst()->ConsumeCoin(std::min(price, RGGameProcess::Inst()->coin_value));
    Focus::Say(buyer->object(), Golden("-" + std::to_string(price)), height);
    Focus::HideName();
}
void Coins::Refuse(const Ref<RGController>& buyer) {
    if (buyer->IsLocalPlayer()) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Error);
    Focus::Say(buyer->object(), ScriptLocalization::Get("I_no_money"));
}

int PaidTalk::GetItemValue() { return Price::InflatedInDungeon(item_value); }

void PaidTalk::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    Focus::Take(hero, object(), Label(), label_height, LabelRarity());
    // Whoever comes back has to be told the price again before a press buys.
    state = 0;
}
void PaidTalk::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

void PaidTalk::ItemTrigger(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return controller->SetItemtf({});
    if (asks_first && state == 0) {
        Focus::ShowName(Position() + Vec2{0, label_height}, Offer());
        state = 1;
        // Returns before the hero's item is cleared, so that his next press comes here again, now
        // with state 1.
        return;
    }
    // The coins are checked before Sells is asked, and set aside only after it has agreed, so a
    // sale it turns down ties up no coins.
    if (!Coins::Cover(Asked())) {
        Coins::Refuse(controller);
        Focus::HideLabels();
    } else if (!Sells(controller))
        Focus::HideLabels();
    else if (Coins::SetAside(object(), Asked()))
        Focus::Press(object(), controller, [&] { Sell(controller); });
    controller->SetItemtf({});
}
void PaidTalk::SyncItemTrigger(Ref<RGController> controller, std::string) { Sell(controller); }

// Runs on the devices of buyer and onlookers alike. Pay returns at once where the buyer isn't
// local, while the delivery and the sound go on.
void PaidTalk::Sell(const Ref<RGController>& buyer) {
    Coins::Pay(buyer, Asked());
    Deliver(buyer);
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

CLASS(PaidTalk, RandomBehaviour) { FIELDS(audio_clip, item_value); }
