// What a placed thing implements to be set up with the builder's staff.
#pragma once

#include <variant>

#include "game/objects/item_interface.h"

enum class emSettingValueType { Time, String, Interger, Float, Bool, Area };

// One row of a thing's settings.
struct SBSetting {
    using Pair = std::pair<int, int>;  // of Time and Area
    using Value = std::variant<std::monostate, int, float, bool, std::string, Pair>;

    std::string name;  // as the player reads it
    std::string key;   // as the thing knows it
    Value value;
    emSettingValueType valueType = emSettingValueType::Interger;
    int step = 1;  // of the buttons beside a whole number
};

class ISBSettable : public ItemInterface {
public:
    virtual void ShowSettingWindow() = 0;
    virtual std::vector<SBSetting> GetDatas() = 0;
    virtual void SetDatas(const std::vector<SBSetting>& datas) = 0;

    bool CanUse() override { return true; }
};
