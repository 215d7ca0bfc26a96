/*
 * Keeps the one settings record behind static calls. It changes in memory, and reaches its file
 * only through Save, NewData or a first use that finds nothing to read.
 */
#include "game/data/saves/setting_data.h"

#include "game/data/saves/saved_record.h"

RECORD(SettingData) {
    FIELDS(shakeLevel, sandboxFlyable, movePosition, skillPosition, weaponPosition, attackPosition, specialPosition, lastSendEmailTime,
           account2Birthday, account2Name, account2PersonId, account2ThisDayTime, account2ResetAdditionDay, account2ResetPurchaseDay,
           account2PurchaseTotal, account2ChangeCount);
}

static SavedRecord<SettingData> saved{{.name = "setting.data"}};

SettingData& SettingData::data() { return saved.Data(); }
std::shared_ptr<SettingData> SettingData::Shared() { return saved.Shared(); }
void SettingData::SetData(const SettingData& other) { saved.Set(std::make_shared<SettingData>(other)); }
// Dropping the record first makes Data read the file again; changes not yet saved are lost.
void SettingData::Load() { saved.Set(nullptr), saved.Data(); }
void SettingData::Save() { saved.Save(); }
void SettingData::NewData() { saved.Renew(); }
