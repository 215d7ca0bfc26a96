// Takes files out of the game and brings them in, through the device's picker.
#pragma once

#include "game/sandbox/sharing/directory_picker.h"

class ShareDataUtil : public Behaviour {
public:
    using Callback = std::function<void(bool success, const std::string& text)>;
    static constexpr const char *ObjectName = "ShareDataAgent", *FolderName = "Duskward";

    static inline Ref<ShareDataUtil> instance;
    Ref<DirectoryPicker> directoryPickerFragment;
    Callback SaveDataAction, SelectDataAction;  // a newer request takes the place of one that waits

    static void InitShareDataUtil();
    void WhenCreated() override;

    void SaveFileChooseFloder(const std::string& fileName, const std::string& data, Callback onSaved);
    void SelectFileShow(Callback onRead);
    void SelectFileDelete();
    void DefaultSave(const std::string& fileName, const std::string& data);

    void OnSelectData(std::string result);
    void OnSaveData(std::string reslt);
};
