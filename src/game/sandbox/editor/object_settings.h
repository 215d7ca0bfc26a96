// The window for a placed thing's settings. It knows their types, and nothing of what they mean.
#pragma once

#include "game/sandbox/editor/editor_panel.h"
#include "game/sandbox/settable.h"

class UIWindowSettingSandbox : public EditorPanel {
public:
    using Data = SBSetting;

    Ref<ISBSettable> target;
    Ref<Object> content;  // of the rows
    OrderedMap<emSettingValueType, Ref<Object>> type2Proto;
    std::vector<std::pair<Data, Ref<Object>>> data2Items;

    static Ref<UIWindowSettingSandbox> ShowWindow(const Ref<ISBSettable>& target);
    void WhenCreated() override;
    void SetDatas(const std::vector<Data>& datas);
    std::vector<Data> GetPanelDatas() const;
    void CreateItem(const Data& data);
    static Data ReadItem(const Data& data, const Ref<Object>& row);
    void OnClick_Confirm();
    void OnClick_Cancel() override;
};

// A row that turns its own controls into a value and back.
class ItemSettingSandbox : public Behaviour {
public:
    int valueType = 0;  // an emSettingValueType
    bool isSet = false;

    SBSetting::Value GetValue() const;
    void SetValue(const SBSetting::Value& value);
};
