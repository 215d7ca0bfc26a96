// The device's way to let the player choose a file, or a place for one.
#pragma once

#include "game/game.h"

struct DirectoryPickerFragmentCallBackData {
    bool IsSuccess = false;
    std::string data;  // of a pick: the file's text
};

// Answers come in a later frame: that record as JSON, sent to the receiver's method.
class DirectoryPicker {
public:
    virtual ~DirectoryPicker() = default;
    virtual void SetPickReceiver(const std::string& object, const std::string& method) = 0;
    virtual void SetSaveReceiver(const std::string& object, const std::string& method) = 0;
    virtual void SaveWithFolderChoice(const std::string& name, const std::string& text, const std::string& folder) = 0;
    virtual void PickFile(const std::string& folder) = 0;
    virtual void OfferDeletion(const std::string& folder) = 0;  // these two answer nothing
    virtual void SaveToDefaultFolder(const std::string& name, const std::string& text, const std::string& folder) = 0;

    static Ref<DirectoryPicker> Get(const Ref<Object>& holder);  // this device's, living on that object
};
