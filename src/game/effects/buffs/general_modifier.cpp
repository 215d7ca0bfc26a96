/*
 * Tunes a number in a neighbouring component while a talent is known. Find looks the component and
 * field up by name and keeps a pointer to the number. WhenCreated then listens for talent changes,
 * and OnBuffChange applies or takes back the change, with _hasModified telling which state the
 * number is in. A content check runs the same Find over the templates.
 */
#include "engine/content/checks.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"

namespace {

enum class EmModifyType { Addictive, Multiple };

}  // namespace

// Changes one number of another behaviour of its object for as long as a talent is known, so that a talent can tune any template.
class GeneralBuffModifier : public Behaviour {
public:
    emBuff buff = emBuff::None;
    std::string scriptTypeName, fieldName;
    EmModifyType modifyType = EmModifyType::Addictive;
    int intModifyValue = 0;      // for a whole number
    float floatModifyValue = 0;  // for any other
    bool _hasModified = false;   // a clone takes this over, as it does the changed number

    void WhenCreated() override;
    std::string Find();  // answers what is wrong, if the number isn't there

private:
    void OnBuffChange();
    float Changed(float value, float by) const;

    Ref<Component> _scriptInstance;
    // At most one of these two is set, by the field's type. They point into _scriptInstance, so
    // they hold only while it lives.
    int* int_field = nullptr;  // of that
    float* float_field = nullptr;
};

// A field that exists but is neither int nor float counts as not found.
std::string GeneralBuffModifier::Find() {
    _scriptInstance = object()->Get(scriptTypeName);
    if (!_scriptInstance) return "[GeneralBuffModifier]无法找到脚本" + scriptTypeName;
    void* self = _scriptInstance->Class().from_component(_scriptInstance.Get());
    if (const Field* field = _scriptInstance->Class().FindField(fieldName, self)) {
        if (field->type->type == typeid(int)) int_field = static_cast<int*>(field->at(self));
        if (field->type->type == typeid(float)) float_field = static_cast<float*>(field->at(self));
    }
    return int_field || float_field ? "" : "[GeneralBuffModifier]无法找到字段$" + fieldName;
}

void GeneralBuffModifier::WhenCreated() {
    if (const std::string wrong = Find(); !wrong.empty()) return LogError(wrong);
    BattleData::data().OnBuffChanged.Add(this, &GeneralBuffModifier::OnBuffChange);
    // The talent may be known already, and then no event would tell of it.
    OnBuffChange();
}

// Expects _hasModified to be switched already: true applies the change, false undoes it. Adding 3
// turns 10 into 13 and later back into 10; a factor of 2 makes it 20, then 10. A factor of 0 is
// never divided by.
float GeneralBuffModifier::Changed(float value, float by) const {
    if (modifyType == EmModifyType::Addictive) return _hasModified ? value + by : value - by;
    return _hasModified ? value * by : by != 0 ? value / by : value;
}

void GeneralBuffModifier::OnBuffChange() {
    // Passes over news of other talents, and keeps a clone that was copied with its number changed
    // from changing it twice.
    if (!_scriptInstance || BattleData::data().HasBuff(buff) == _hasModified) return;
    _hasModified = !_hasModified;
    if (int_field) *int_field = int(Changed(float(*int_field), float(intModifyValue)));
    if (float_field) *float_field = Changed(*float_field, floatModifyValue);
}

// Initialising this registers the check. It names the template for each wrong entry, without
// cloning anything.
static const bool checked = AddContentCheck("talents' numbers", [](ContentReport& report) {
    for (const std::string& name : Content::Templates())
        for (const Ref<GeneralBuffModifier>& modifier : Content::FindTemplate(name)->GetAllInChildren<GeneralBuffModifier>(true))
            if (!modifier->Find().empty())
                report.Wrong(name, "A GeneralBuffModifier of \"" + name + "\" finds no number \"" + modifier->fieldName + "\" in a \"" +
                                       modifier->scriptTypeName + "\" beside it.");
});

ENUM(EmModifyType) { VALUES(Addictive, Multiple); }
CLASS(GeneralBuffModifier, Behaviour) {
    FIELDS(buff, scriptTypeName, fieldName, modifyType, intModifyValue, floatModifyValue, _hasModified);
}
