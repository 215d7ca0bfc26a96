/*
 * Keeps the purchase lines in memory and, as DES-enciphered JSON, in one file. The list is loaded
 * at the first call of records(); RecordPurchase adds a line and writes the whole list again, and
 * ShowRecords hands it to the bridge.
 */
#include "game/sdk/purchases/purchase_recorder.h"

#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/util/date_time.h"
#include "game/sdk/bridge/bridge.h"

static std::string SecretKey() { return BuildSettings::Key("purchase_records_key"); }

std::string PurchaseRecorder::FilePath() { return Files::Folder() + "/purchase_records.bytes"; }

std::vector<std::string>& PurchaseRecorder::records() {
    if (!loaded) LoadRecords();
    return *loaded;
}

void PurchaseRecorder::LoadRecords() {
    const std::string text = Files::Read(FilePath()).value_or("");
    // A missing file counts as an empty list, and nothing is deciphered.
    if (text.empty()) return void(loaded.emplace());
    Log("AfterSave:" + text);
    const auto read = JsonUtil::ParseJson<std::vector<std::string>>(CryptUtil::DecryptDES(text, SecretKey()));
    loaded = read ? *read : std::vector<std::string>();
}

void PurchaseRecorder::SaveRecords() {
    const std::string text = CryptUtil::EncryptDES(JsonUtil::ToJson(records()), SecretKey());
    Log("SaveContent:" + text);
    // The new line is already in memory when this is raised, so the next save that succeeds writes
    // it too.
    if (!Files::Write(FilePath(), text)) throw std::runtime_error(FilePath() + " can't be written");
}

void PurchaseRecorder::RecordPurchase(const std::string& name, const std::string&) {
    records().push_back(name + ";" + DateTime::Now().ToText("%Y-%m-%d %H:%M:%S"));
    SaveRecords();
}

void PurchaseRecorder::ShowRecords() { Bridge::Call("showInfos", records()); }
