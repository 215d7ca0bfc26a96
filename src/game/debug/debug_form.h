// Rows of labelled fields and buttons, for the developer window and the test scenes.
//
//     form->Row().Number("hp", tool.hp).Action("SetHp", [&] { tool.SetHp(); });
//
// A name is that of the node, and with "debug/" before it the term of its label. A button first stores the fields of its row, and
// does nothing if one of them is wrong. What the fields store into has to live as long as the form.
#pragma once

#include "game/game.h"

class DebugForm : public Behaviour {
public:
    Ref<Object> rows;
    Ref<Text> message;

    static Ref<DebugForm> Open(const std::string& look, const Ref<Object>& owner);

    DebugForm& Row();
    DebugForm& HalfRow();  // two in turn share a line
    DebugForm& Words(const std::string& name, std::string& value);
    DebugForm& Number(const std::string& name, int& value);
    DebugForm& Prefab(const std::string& name, Template& value);  // by its name; empty for none
    DebugForm& Choice(const std::string& name, std::vector<std::string> options, std::function<void(int)> chosen);
    DebugForm& Action(const std::string& name, std::function<void()> act, std::function<bool()> possible = {});
    DebugForm& Put(const Template& control);
    void Clear();
    void Say(const std::string& text) { message->SetText(text); }

    void EveryFrame() override;

private:
    struct Entry {
        Ref<InputField> field;
        std::function<bool(const std::string&)> store;
        std::string complaint;  // a term
    };
    struct Query {
        Ref<Button> button;
        std::function<bool()> possible;
    };
    Ref<Object> Cell(const std::string& look, const std::string& name);
    DebugForm& Field(const std::string& name, const std::string& text, Entry entry);
    bool Store(const Ref<Object>& of_row);

    Ref<Object> row;
    Ref<Object> half_empty;  // the line that has room for another half row
    std::vector<Entry> entries;
    std::vector<Query> queries;
};
