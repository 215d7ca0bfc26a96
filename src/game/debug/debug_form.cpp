/*
 * Builds a form from cloned prefabs and ties its controls to the caller's variables. Row and
 * HalfRow choose the current row, and the controls that follow are put into it, so a row has to be
 * begun first. Entries remember how a field's text is stored, queries when a button may be
 * pressed. Text is stored silently at each change; leaving a field or pressing a button runs Store
 * over that row, which also shows a complaint.
 */
#include "game/debug/debug_form.h"

#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"

Ref<DebugForm> DebugForm::Open(const std::string& look, const Ref<Object>& owner) {
    const Ref<Object> made = Clone(ResourcesUtil::Load(look), owner);
    made->name = "form";
    return made->Get<DebugForm>();
}

DebugForm& DebugForm::Row() {
    row = Clone(ResourcesUtil::Load("debug_form_row"), rows);
    // A full row closes the pair, so the next half row starts a new line below it instead of
    // filling the gap above.
    half_empty = nullptr;
    return *this;
}

DebugForm& DebugForm::HalfRow() {
    // The first half row finds no line, makes one and remembers it. The second takes that line and
    // leaves half_empty null, so the third makes a new one.
    Ref<Object> line = std::exchange(half_empty, nullptr);
    if (!line) line = half_empty = Clone(ResourcesUtil::Load("debug_form_row"), rows);
    row = Clone(ResourcesUtil::Load("debug_form_half_row"), line);
    return *this;
}

Ref<Object> DebugForm::Cell(const std::string& look, const std::string& name) {
    const Ref<Object> cell = Clone(ResourcesUtil::Load(look), row);
    cell->name = name;
    const std::string term = "debug/" + name;
    cell->Find("label")->Get<Text>()->SetText(Content::HasText(term) ? ScriptLocalization::Get(term) : name);
    return cell;
}

DebugForm& DebugForm::Field(const std::string& name, const std::string& text, Entry entry) {
    entry.field = Cell("debug_form_field", name)->GetInChildren<InputField>();
    // Set before the handlers are added, so the first text cannot trigger them.
    entry.field->Set(text, false);
    entry.field->on_change.Add(entry.store);  // so that the buttons light up while one types
    // The row is captured by value, because the member moves on to the rows built later.
    entry.field->on_end.Add([this, row = row](std::string) { Store(row); });
    entries.push_back(std::move(entry));
    return *this;
}

DebugForm& DebugForm::Words(const std::string& name, std::string& value) {
    return Field(name, value, {{}, [&value](const std::string& text) { return value = text, true; }, {}});
}

DebugForm& DebugForm::Number(const std::string& name, int& value) {
    // A text that is no number leaves the old value: with 12 stored, it stays 12 and the store
    // reports failure.
    const auto store = [&value](const std::string& text) {
        const std::optional<int> number = WholeNumber(text);
        value = number.value_or(value);
        return number.has_value();
    };
    return Field(name, std::to_string(value), {{}, store, "debug/no_number"});
}

DebugForm& DebugForm::Prefab(const std::string& name, Template& value) {
    // Unlike a number, an unknown name empties the value, so a button that asks for the template
    // goes dark. An empty text also gives none, but counts as correct.
    const auto store = [&value](const std::string& text) {
        value = Content::HasTemplate(text) ? Content::FindTemplate(text) : Template();
        return value || text.empty();
    };
    return Field(name, value ? value->name : "", {{}, store, "debug/no_template"});
}

DebugForm& DebugForm::Choice(const std::string& name, std::vector<std::string> options, std::function<void(int)> chosen) {
    const Ref<Dropdown> list = Cell("debug_form_choice", name)->GetInChildren<Dropdown>();
    list->options = std::move(options);
    // The list starts at its first option and chosen is not called for it, so the caller's value
    // has to match that option already.
    list->Set(0, false);
    list->on_change.Add(std::move(chosen));
    return *this;
}

DebugForm& DebugForm::Action(const std::string& name, std::function<void()> act, std::function<bool()> possible) {
    const Ref<Button> button = Cell("debug_form_button", name)->Get<Button>();
    button->on_click.Add([this, row = row, act = std::move(act)] {
        if (Store(row)) act();
    });
    // A button without a query is not touched by EveryFrame.
    if (possible) queries.push_back({button, std::move(possible)});
    return *this;
}

DebugForm& DebugForm::Put(const Template& control) {
    Clone(control, row)->name = control->name;
    return *this;
}

void DebugForm::Clear() {
    // The lists refer to controls in the rows, so they go first. The loop counts the children that
    // are left and therefore needs DestroyNow, which removes them at once.
    entries.clear();
    queries.clear();
    while (rows->ChildCount() > 0) DestroyNow(rows->Child(0));
}

bool DebugForm::Store(const Ref<Object>& of_row) {
    // Stops at the first wrong field; those before it are stored by then. Success clears an old
    // complaint, and since the button acts only afterwards, its own message remains.
    for (const Entry& entry : entries)
        if (entry.field->object()->IsChildOf(of_row) && !entry.store(entry.field->text)) {
            Say(Format(ScriptLocalization::Get(entry.complaint), {entry.field->text}));
            return false;
        }
    Say("");
    return true;
}

void DebugForm::EveryFrame() {
    for (const Query& query : queries) query.button->SetInteractable(query.possible());
}

CLASS(DebugForm, Behaviour) { FIELDS(rows, message); }
