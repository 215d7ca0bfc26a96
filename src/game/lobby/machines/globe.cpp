/*
 * Opens the players' board at a press and pays out what the board reports as earned.
 * GetCommunityReward sends each entry by its name to GiveMoney or GiveWeapon, which check it
 * before they change anything.
 */
#include "game/lobby/machines/globe.h"

#include <climits>

#include "game/data/saves/save_manager.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/language_util.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"
#include "game/sdk/channel_manager.h"

void ObjectGlobe::WhenStarted() {
    item_tf = Find("item");
    // Without a board the collider goes off, so that a hero can't set the globe off by touch.
    if (!open_kt_play || !ChannelConfig::HasBBS()) Get<BoxCollider>()->SetEnabled(false);
}

void ObjectGlobe::ItemTrigger(Ref<RGController>) {
    RGMusicManager::Inst()->PlayEffect(Sound::Named("globe_spins"));
    KTUtil::Show();
}

void ObjectGlobe::GetCommunityReward(const std::vector<CommunityReward>& reward) {
    // Entries are paid one by one: a refused one doesn't stop the rest, and an unknown name is
    // passed over.
    for (const CommunityReward& entry : reward) {
        if (entry.name == "kt_reward_gems") GiveMoney(entry, true);
        if (entry.name == "kt_reward_gold") GiveMoney(entry, false);
        if (entry.name == "kt_reward_weapon") GiveWeapon(entry.typeId);
    }
}

void ObjectGlobe::GiveMoney(const CommunityReward& entry, bool gems) {
    int& coins = RGGameProcess::Inst()->coin_value;
    // The room is what still fits into an int: a balance of 2147483600 leaves 47, so 48 is
    // refused. A negative balance counts as 0, or the room would exceed INT_MAX.
    const double room = double(INT_MAX) - std::max(0, gems ? RGSaveManager::Inst()->GetGem() : coins);
    // Written as a negated range so that NaN, which fails every comparison, is refused too. The
    // cast below then fits, and drops fractions: 2.9 pays 2.
    if (!(entry.amount >= 1 && entry.amount <= room)) return LogWarning("The players' board reports an amount that can't be paid");
    const int amount = int(entry.amount);
    if (gems)
        RGSaveManager::Inst()->AddGem(amount);
    else
        coins += amount;
    const Ref<UICanvas> canvas = UICanvas::Inst();
    canvas->UpdateCoin();
    canvas->HideTempUI();
    canvas->ShowUIWinowObject(gems ? gems_icon : gold_icon, std::to_string(amount) + (LanguageUtil::IsChineseSensitive() ? "" : "G"));
}

void ObjectGlobe::GiveWeapon(const std::string& name) {
    // The name comes from the board, so it is looked up in the weapon table before anything is
    // loaded by it.
    if (!WeaponInfo::info().Find(name)) return LogWarning("The players' board reports a weapon that there isn't");
    Clone(ResourcesUtil::Load(name), item_tf)->name = name;
}

CLASS(ObjectGlobe, LobbyObject) {
    FIELDS(open_kt_play, gems_icon, gold_icon);
    PATHS("item");
}
