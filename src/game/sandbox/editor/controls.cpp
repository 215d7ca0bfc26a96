/*
 * Reads and writes whole numbers in text fields, and steps them by buttons.
 */
#include "game/sandbox/editor/controls.h"

#include "game/foundation/language/text_util.h"

int NumberIn(const Ref<InputField>& field, Limits limits) { return limits.Keep(WholeNumber(field->text).value_or(0)); }
void ShowNumber(const Ref<InputField>& field, int number) { field->Set(std::to_string(number)); }

void NumberStepper::Step(int sign) {
    const Ref<InputField> field = ControlAt<InputField>(object(), "input_field");
    // Added as double, so that a step beyond the largest int is cut by Keep and doesn't overflow.
    ShowNumber(field, Limits{}.Keep(double(NumberIn(field)) + sign * step));
    field->on_end(field->text);
}

CLASS(NumberStepper, Behaviour) {
    FIELDS(step);
    METHODS(Step);
    PATHS("input_field");
}
