/*
 * Turns a list of typed settings into a form and the form back into such a list. ShowWindow opens
 * a clone of the window's template and has SetDatas clone one row for each setting, from the
 * prototype for its type. Until Confirm the edits live in the controls alone; then GetPanelDatas
 * reads the rows in their order and the target gets the whole list. ItemSettingSandbox does the
 * same conversion for a single row that holds its own controls, through the same helpers.
 */
#include "game/sandbox/editor/object_settings.h"

#include <charconv>

#include "game/foundation/language/text_util.h"
#include "game/sandbox/editor/controls.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/windows/ui_util.h"

namespace {

using Type = emSettingValueType;
using Value = SBSetting::Value;

// With part "x" the path is "value/x/input_field", without one it is "value/input_field".
Ref<InputField> FieldOf(const Ref<Object>& row, const std::string& part = {}) {
    return ControlAt<InputField>(row, "value/" + (part.empty() ? "" : part + "/") + "input_field");
}

// The whole text has to be one finite number: "1.5" gives 1.5, while "", "1.5m" and "inf" give
// nothing. The finite check is needed because from_chars accepts "inf" and "nan".
std::optional<float> DecimalNumber(const std::string& text) {
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

// Goes by what the value holds, not by a setting's type. A bool or a pair gives an empty text, so
// callers show those by other means.
std::string TextOf(const Value& value) {
    if (const int* whole = std::get_if<int>(&value)) return std::to_string(*whole);
    if (const float* real = std::get_if<float>(&value)) {
        char digits[64];
        // The shortest digits that read back as the same float, without an exponent: 0.1f becomes
        // "0.1". Even the largest and the smallest finite floats fit in 64 characters this way.
        return {digits, std::to_chars(digits, digits + sizeof digits, *real, std::chars_format::fixed).ptr};
    }
    const std::string* text = std::get_if<std::string>(&value);
    return text ? *text : "";
}

// The value must hold a pair, or std::get throws; callers check the type first.
void ShowPair(const Ref<Object>& row, const char* first, const char* second, const Value& value) {
    ShowNumber(FieldOf(row, first), std::get<SBSetting::Pair>(value).first);
    ShowNumber(FieldOf(row, second), std::get<SBSetting::Pair>(value).second);
}
SBSetting::Pair PairIn(const Ref<Object>& row, const char* first, const char* second) {
    return {NumberIn(FieldOf(row, first)), NumberIn(FieldOf(row, second))};
}

}  // namespace

Ref<UIWindowSettingSandbox> UIWindowSettingSandbox::ShowWindow(const Ref<ISBSettable>& target) {
    const Ref<UIWindowSettingSandbox> window = UIWindowSandbox::OpenAbove("setting_panel_general")->Get<UIWindowSettingSandbox>();
    window->target = target;
    window->SetDatas(target->GetDatas());
    window->Open();
    return window;
}

void UIWindowSettingSandbox::WhenCreated() {
    content = Find("panel/content");
    type2Proto = {{Type::Time, content->Find("time_proto")},    {Type::String, content->Find("string_proto")},
                  {Type::Interger, content->Find("int_proto")}, {Type::Float, content->Find("float_proto")},
                  {Type::Bool, content->Find("bool_proto")},    {Type::Area, content->Find("area_proto")}};
    // The prototypes stay among the content's children, hidden, and serve only to be cloned.
    for (const auto& [type, proto] : type2Proto) proto->SetActive(false);
}

void UIWindowSettingSandbox::SetDatas(const std::vector<Data>& datas) {
    const Ref<Place> panel = Find("panel")->Get<Place>();
    const float row_height = content->Child(0)->Get<Place>()->size.y + content->Get<LayoutGroup>()->spacing.y;
    // Counts against the rows of the last filling, so it has to come before data2Items is emptied.
    // With rows of 60 and a spacing of 10, going from no rows to three adds 210, and from three to
    // two takes 70 away.
    panel->SetSize(panel->size + Vec2{0, row_height * (float(datas.size()) - float(data2Items.size()))});
    for (const auto& [data, row] : std::exchange(data2Items, {})) Destroy(row);
    for (const Data& data : datas) CreateItem(data);
}

void UIWindowSettingSandbox::CreateItem(const Data& data) {
    const Ref<Object> row = Clone(type2Proto.at(data.valueType), content);
    row->name = data.key;
    row->SetActive(true);
    // The setting is kept beside its row because ReadItem starts from it.
    data2Items.emplace_back(data, row);
    ControlAt<Text>(row, "key/text")->SetText(data.name);
    for (const Ref<NumberStepper>& buttons : row->GetAllInChildren<NumberStepper>()) buttons->step = data.step;
    if (data.valueType == Type::Time || data.valueType == Type::Area)
        ShowPair(row, "x", "y", data.value);
    else if (data.valueType == Type::Bool)
        ControlAt<Toggle>(row, "value/toggle")->Set(std::get<bool>(data.value));
    else
        FieldOf(row)->Set(TextOf(data.value));
}

std::vector<SBSetting> UIWindowSettingSandbox::GetPanelDatas() const {
    std::vector<Data> datas;
    for (const auto& [data, row] : data2Items) datas.push_back(ReadItem(data, row));
    return datas;
}

// Works on a copy of the setting, so all but the value comes back as it was. A number that can't
// be read leaves the old value too: a float of 2.5 whose field says "abc" stays 2.5.
SBSetting UIWindowSettingSandbox::ReadItem(const Data& data, const Ref<Object>& row) {
    Data read = data;
    switch (data.valueType) {
        case Type::Time:
        case Type::Area: read.value = PairIn(row, "x", "y"); break;
        case Type::Bool: read.value = ControlAt<Toggle>(row, "value/toggle")->is_on; break;
        case Type::String: read.value = FieldOf(row)->text; break;
        case Type::Interger:
            if (const std::optional<int> number = WholeNumber(FieldOf(row)->text)) read.value = *number;
            break;
        case Type::Float:
            if (const std::optional<float> number = DecimalNumber(FieldOf(row)->text)) read.value = *number;
    }
    return read;
}

// The target gets the complete list, changed or not, and the map counts as changed either way.
// Without a target the window just closes.
void UIWindowSettingSandbox::OnClick_Confirm() {
    if (target) {
        target->SetDatas(GetPanelDatas());
        MapManagerSandbox::MarkChanged();
    }
    OnClick_Cancel();
}

void UIWindowSettingSandbox::OnClick_Cancel() {
    // When the window refuses to close, there is no click and nothing is destroyed.
    if (!CloseQuietly()) return;
    PlayClick();
    Destroy(object());
}

Value ItemSettingSandbox::GetValue() const {
    switch (Type(valueType)) {
        case Type::Time: return PairIn(object(), "minute", "second");
        case Type::String: return FieldOf(object())->text;
        case Type::Interger: return NumberIn(FieldOf(object()));
        // No earlier value is at hand here, so unreadable text counts as 0, unlike in ReadItem.
        case Type::Float: return DecimalNumber(FieldOf(object())->text).value_or(0);
        case Type::Bool: return GetInChildren<Toggle>()->is_on;
        default: return {};
    }
}

// The row's valueType picks the control, so the value must hold the matching kind: std::get throws
// for a Time row without a pair or a Bool row without a bool.
void ItemSettingSandbox::SetValue(const Value& value) {
    if (Type(valueType) == Type::Time)
        ShowPair(object(), "minute", "second", value);
    else if (Type(valueType) == Type::Bool)
        GetInChildren<Toggle>()->Set(std::get<bool>(value));
    else
        GetInChildren<InputField>()->Set(TextOf(value));
    isSet = true;
}

CLASS(UIWindowSettingSandbox, RGUIWindow) {
    METHODS(OnClick_Confirm, OnClick_Cancel);
    PATHS("panel/content/time_proto", "panel/content/string_proto", "panel/content/int_proto", "panel/content/float_proto",
          "panel/content/bool_proto", "panel/content/area_proto");
}
CLASS(ItemSettingSandbox, Behaviour) { FIELDS(valueType); }
