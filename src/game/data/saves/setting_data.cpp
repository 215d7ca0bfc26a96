#include "game/data/saves/setting_data.h"

#include "game/foundation/io/file_util.h"
#include "game/foundation/startup/build_settings.h"

RECORD(SettingData) {
    FIELDS(shakeLevel, sandboxFlyable, movePosition, skillPosition, weaponPosition, attackPosition, specialPosition, lastSendEmailTime,
           account2Birthday, account2Name, account2PersonId, account2ThisDayTime, account2ResetAdditionDay, account2ResetPurchaseDay,
           account2PurchaseTotal, account2ChangeCount);
}

static std::shared_ptr<SettingData> current;
static std::string File() { return FileUtil::InternalPersistentPath() + "/setting.data"; }
static std::string Secret() { return BuildSettings::Text("save_item_password"); }

SettingData& SettingData::data() {
    if (!current) Load();
    return *current;
}
std::shared_ptr<SettingData> SettingData::Shared() { return data(), current; }
void SettingData::SetData(const SettingData& record) { current = std::make_shared<SettingData>(record); }

void SettingData::Load() {
    if (const std::shared_ptr<SettingData> record = JsonUtil::LoadJsonWithCrypt<SettingData>(File(), Secret()))
        SetData(*record);
    else
        NewData();  // what was there is kept aside
}
void SettingData::Save() {
    if (!current) return;
    JsonUtil::TrySaving("The settings", [] { JsonUtil::SaveJsonWithCrypt(*current, File(), Secret()); });
}
void SettingData::NewData() {
    SetData({});
    Save();
}
