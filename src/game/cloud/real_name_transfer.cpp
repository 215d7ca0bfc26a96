/*
 * Settles whose real name and birthday the device keeps once an account's save has been applied.
 * CheckRealNameAfterDownload asks for the account's real name and hands OnRealName over as the
 * callback. Unless the config asks for the check after each login, that callback lets
 * TakeOverOlderRealName compare the two birthdays and ends in SaveAndReckon.
 */
#include "game/cloud/real_name_transfer.h"

#include "game/account/limits/play_time.h"
#include "game/account/limits/real_name_windows.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/log_util.h"
#include "game/windows/canvas_root.h"

void TakeOverOlderRealName(const std::string& account) {
    std::int64_t theirs = 0, own = 0;
    std::string name;
    if (!RealNameUtil::TryGetBirthdayTicks(theirs, account) || !RealNameUtil::TryGetPersonName(account, name)) return;
    // Ticks grow with time, so the smaller number is the older person. On a tie the device keeps
    // its own.
    if (RealNameUtil::TryGetBirthdayTicks(own, RGGameConst::LOCAL) && own <= theirs) return LogUtil::Log("The device keeps its real name");
    LogUtil::Log("The device takes the account's real name");
    SettingData::data().SetBirthday(RGGameConst::LOCAL, theirs);
    SettingData::data().SetPersonName(RGGameConst::LOCAL, name);
}

static void SaveAndReckon() {
    SettingData::Save();
    RealNameUtil::CheckIncomeFactor();
}

static void OnRealName(Err result) {
    if (result != Err::Success) return UICanvasRoot::Inst()->ShowRealnameWindow(false);
    if (RealNameUtil::IsRegistered()) UIWindowRealName::GiveRealNameAward();
    UICanvasRoot::Inst()->HideRealnameWindow();
    if (RealNameUtil::config()->checkRealnamAfterlogin) return;
    TakeOverOlderRealName(CloudSaveUtil::uid());
    if (std::int64_t birthday;
        RealNameUtil::TryGetBirthdayTicks(birthday, RGGameConst::LOCAL) && RealNameUtil::GetAge(birthday) < RealNameUtil::adult_age)
        AssetBundleLoader::Inst()->RequesetMacRealName([](Err) { SaveAndReckon(); }, false);
    // This doesn't wait for the request above, whose callback saves and reckons once more,
    // whatever its result.
    SaveAndReckon();
}

void CheckRealNameAfterDownload() {
    RealNameUtil::TryReset();
    GameTimeCounter::LoadTime();
    if (RealNameUtil::IsRegistered()) UIWindowRealName::GiveRealNameAward();
    LogUtil::Log("RuquestRealName after download conver game data");
    AssetBundleLoader::Inst()->RuquestRealName(CloudSaveUtil::uid(), OnRealName);
}
