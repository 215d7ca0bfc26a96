/*
 * Carries orders from the bridge's message to goods saved on the device, and limits adverts for
 * real channels. A paid or restored order is split into its fields and goes through Settle, which
 * grants it, marks it, saves, and only then confirms it to the channel. The marks lie in the
 * player's save; the count of restores has a file of its own. ChannelAgent puts its listener into
 * the restore slot at start, so restored goods are announced before they are granted.
 */
#include "game/sdk/agents/default_agent.h"

#include "engine/storage/frame_journal.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/sdk/restore_role.h"

// How often the orders have been restored since the last purchase: every fourth time clears those that hang.
static std::string CounterFile() { return Files::Folder() + "/order_restore_times"; }
static void SetRestores(int times) { Files::Write(CounterFile(), std::to_string(times)); }

// Only for the maker's accounts: the last account's id is handed over, or the device's own from
// CloudSaveUtil if there was none. With neither, nothing is sent.
void DefaultAgent::initLogin(SdkText) {
    if (!ChannelConfig::UseTolvaAccount()) return;
    const std::string account = PlayerSaveData::last_account_id, target = account.empty() ? CloudSaveUtil::mac() : account;
    if (!target.empty()) setAndroidUid(target, "");
}

void DefaultAgent::logPay(SdkText orderId, SdkText productId, SdkText productName, double CNY, SdkText channel, SdkText extra) {
    Bridge::Call("logPay", {orderId, productId, productName, std::to_string(CNY), channel, extra});
}
void DefaultAgent::logEvent(SdkText category, SdkText action, SdkText label, std::int64_t value) {
    Bridge::Call("logEvent", {category, action, label, std::to_string(value)});
}

void DefaultAgent::requestOrder(SdkText productId, SdkText productName, SdkText price, SdkText payChannel, SdkText extra) {
    // Starting the count again gives a fresh order three restores before one clears.
    SetRestores(0);
    Bridge::Call("requestOrder", {productId, productName, price, payChannel, extra});
}
void DefaultAgent::onStartGame(SdkText) { SetRestores(0); }

void DefaultAgent::restoreAllOrders(SdkText extra) {
    // A missing or unreadable file counts as 0. Counts of 0, 1 and 2 pass extra on and become 1, 2
    // and 3; at 3 the word "clear" goes out and the count returns to 0.
    const int times = WholeNumber(Files::Read(CounterFile()).value_or("")).value_or(0);
    SetRestores(times < 3 ? times + 1 : 0);
    Bridge::Call("restoreAllOrders", {times < 3 ? extra : "clear"});
}

// An order stands beside the gems that it has brought, so that an accident takes both or neither.
static std::string OrderKey(SdkText orderId) { return "order_" + ChannelConfig::GetChannelName() + "_" + orderId; }

// The channel forgets a confirmed order, so its goods must be on the device first. Until they are, the order stays open, and comes again;
// it is granted only once.
void DefaultAgent::Settle(SdkText orderId, const std::function<bool()>& grant) {
    const std::string key = OrderKey(orderId);
    if (!PlayerSaveData::HasKey(key)) {
        // A refused grant leaves neither mark nor confirmation, so the order can be tried again
        // when it next comes.
        if (!grant()) return;
        PlayerSaveData::SetInt(key, 1);
    }
    // Both writes must succeed. If one fails, the mark is still set in this run, so when the order
    // comes again nothing is granted twice; only the saving and confirming are repeated.
    if (Preferences::Save() && FrameJournal::WriteNow()) confirmOrder(orderId, "");
}

void DefaultAgent::onPayCheckSuccess(SdkText args) {
    const std::vector<std::string> fields = Split(args, ';');
    // Takes exactly "order;product"; a message with any other number of fields is ignored.
    if (fields.size() == 2) Settle(fields[0], [&] { return SdkCallback::OnPaySuccess(fields[1]); });
}

void DefaultAgent::onRestoreOrders(SdkText args) {
    const std::vector<std::string> fields = Split(args, ';');
    if (fields.size() < 2) return;
    // Must be read before Settle, which sets this very key for a new order.
    const bool known = PlayerSaveData::HasKey(OrderKey(fields[0]));
    // Settle won't grant a known order again, so a product owned for good is restored here, which
    // brings it back if the save has lost it. Used-up goods such as gems must not pass this way,
    // or they would be given twice.
    if (known && PurchaseConfig::IsOwnedForGood(PurchaseConfig::KeyOf(fields[1]))) {
        TellOfRestored(fields[1]);
        RestoreRole::RestoreProduct(fields[1], false);
    }
    Settle(fields[0], [&] { return SdkCallback::OnRestoreSuccess(fields[1]); });
    if (fields.size() > 2) toast(fields[2]);
}

// Should the agent be gone when the answer comes, the announcement is skipped but the product is
// still restored.
void ChannelAgent::initOrder(SdkText) {
    SdkCallback::onRestoreSuccess = [self = Ref<ChannelAgent>(this)](SdkText itemId) {
        if (self) self->TellOfRestored(itemId);
        return RestoreRole::RestoreProduct(itemId);
    };
}

void ChannelAgent::showAd(SdkText adTag, SdkText placement) {
    if (counts_adverts && LogUtil::Detailed()) Log("showAd " + adTag + " " + placement);
    // Videos have no limit here. One that isn't ready is loaded instead, so this call then shows
    // nothing.
    if (adTag == SdkCallback::AD_VIDEO)
        return canShowAd(adTag, placement) ? DefaultAgent::showAd(adTag, placement) : loadAd(adTag, placement);
    if (!maxAdTime.contains(placement)) return DefaultAgent::showAd(adTag, placement);
    // A placement not seen before starts at 0. With a limit of 2, the first two adverts for
    // "pause" go out and the third is dropped without a word.
    if (shownAdTime[placement] >= maxAdTime[placement]) return;
    DefaultAgent::showAd(adTag, placement);
    // Counts what was handed to the SDK, not what the player has seen. Placements without a limit
    // returned earlier and don't count.
    if (counts_adverts) PlayerSaveData::show_ad_time = PlayerSaveData::show_ad_time + 1;
    ++shownAdTime[placement];
}

CLASS(DefaultAgent, AgentBase) {}
CLASS(ChannelAgent, DefaultAgent) {}
