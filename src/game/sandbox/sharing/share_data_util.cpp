/*
 * Passes texts to the device's picker and brings its answers back to whoever asked. One agent
 * object is made once and kept across scenes; the picker learns that object's name and the names
 * of two of its methods, and its answers arrive there as JSON text. A request stores its callback
 * before the picker opens, and the answer takes that callback out and calls it.
 */
#include "game/sandbox/sharing/share_data_util.h"

#include "game/foundation/io/json_util.h"

void ShareDataUtil::InitShareDataUtil() {
    if (instance) return;
    const Ref<Object> agent = Object::Make(ObjectName);
    KeepAcrossScenes(agent);
    instance = agent->Add<ShareDataUtil>();
}

void ShareDataUtil::WhenCreated() {
    directoryPickerFragment = DirectoryPicker::Get(object());
    directoryPickerFragment->SetPickReceiver(ObjectName, "OnSelectData");
    directoryPickerFragment->SetSaveReceiver(ObjectName, "OnSaveData");
}

void ShareDataUtil::SaveFileChooseFloder(const std::string& fileName, const std::string& data, Callback onSaved) {
    SaveDataAction = std::move(onSaved);
    directoryPickerFragment->SaveWithFolderChoice(fileName, data, FolderName);
}
void ShareDataUtil::SelectFileShow(Callback onRead) {
    SelectDataAction = std::move(onRead);
    directoryPickerFragment->PickFile(FolderName);
}
void ShareDataUtil::SelectFileDelete() { directoryPickerFragment->OfferDeletion(FolderName); }
void ShareDataUtil::DefaultSave(const std::string& fileName, const std::string& data) {
    directoryPickerFragment->SaveToDefaultFolder(fileName, data, FolderName);
}

static void Deliver(const std::string& message, ShareDataUtil::Callback& waiting) {
    // The slot is emptied before the call, so a second answer to the same request finds nothing to
    // call, and a request that the callback itself makes isn't wiped out afterwards.
    const ShareDataUtil::Callback action = std::exchange(waiting, {});
    if (!action) return;
    try {
        const auto answer = JsonUtil::ParseJson<DirectoryPickerFragmentCallBackData>(message);
        action(answer && answer->IsSuccess, answer ? answer->data : "");
    } catch (const std::exception& error) {
        LogWarning(std::string("The picker's answer failed: ") + error.what());
        action(false, "");
    }
}
void ShareDataUtil::OnSelectData(std::string result) { Deliver(result, SelectDataAction); }
void ShareDataUtil::OnSaveData(std::string reslt) { Deliver(reslt, SaveDataAction); }

RECORD(DirectoryPickerFragmentCallBackData) { FIELDS(IsSuccess, data); }
CLASS(ShareDataUtil, Behaviour) { METHODS(OnSelectData, OnSaveData); }
