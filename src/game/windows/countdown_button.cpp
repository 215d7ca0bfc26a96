/*
 * Counts down in real seconds and rewrites the button's label at each step; it blocks no tap
 * itself.
 */
#include "game/windows/countdown_button.h"

#include "game/foundation/language/script_localization.h"

CLASS(CountdownButton, Behaviour) { FIELDS(term, form); }

void CountdownButton::Begin(int seconds) {
    // An earlier count must stop first, or two routines would both lower left.
    StopRoutines();
    left = seconds;
    ShowLabel();
    if (!Ready()) StartRoutine(Counting());
}

Routine CountdownButton::Counting() {
    while (!Ready()) {
        co_await RealSeconds{1};
        // Listeners hear the lowered number, down to 0, before the label changes.
        on_second(--left);
        ShowLabel();
    }
}

void CountdownButton::ShowLabel() {
    const Ref<Text> label = GetInChildren<Text>(true);
    if (!label) return;
    const std::string words = ScriptLocalization::Get(term, term);
    label->SetText(Ready() ? words : Format(ScriptLocalization::Get(form), {words, std::to_string(left)}));
    label->SetAlpha(Ready() ? 1 : .6f);
}
