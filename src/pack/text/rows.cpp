/*
 * Fills a form in with a row's cells. A text has its <words> replaced one after another; a list or
 * table is copied entry by entry, and an entry whose name or text asks for a cell that isn't there
 * drops out alone. Repeat sends an entry through the same steps once for each item of a list cell.
 */
#include "pack/text/rows.h"

#include <algorithm>

// On false, to holds what was filled in up to the missing cell and isn't to be used.
bool FillIn(const std::string& text, const Node& row, std::string& to) {
    to.clear();
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t open = std::min(text.find('<', at), text.size()), close = text.find('>', open);
        to += text.substr(at, open - at);
        if (open == text.size()) return true;
        if (close == text.npos) return to += text.substr(open), true;
        const std::string column = text.substr(open + 1, close - open - 1);
        const bool negated = column.starts_with("not ");
        const Node* cell = row.Find(negated ? column.substr(4) : column);
        if (!cell) return false;
        // "<not quiet>" gives "false" for "true", and "true" for any other cell.
        to += !negated ? cell->value : cell->value == "true" ? "false" : "true";
        at = close + 1;
    }
    return true;
}

// An entry of a list that says `for_each: COLUMN` stands there once for each entry of that cell's list, which it calls <each>.
static void Repeat(Node form, const Node& row, Node& list) {
    const Node* cell = row.Find(form.Find("for_each")->value);
    if (!cell) return;
    std::erase_if(form.items, [](const auto& item) { return item.first == "for_each"; });
    Node with_entry = row;
    for (const auto& [none, entry] : cell->items) {
        with_entry.Set("each", entry);
        if (Node filled; FillIn(form, with_entry, filled)) list.items.emplace_back("", std::move(filled));
    }
}

bool FillIn(const Node& from, const Node& row, Node& to) {
    to = from;
    if (from.kind == Node::text) {
        const std::string& text = from.value;
        if (text.find('<') == text.npos) return true;
        // A cell that stands alone may hold a list or a table: {count: 5, angle: 30}
        if (const Node* alone = row.Find(text.substr(1, text.size() - 2)); alone && text.front() == '<' && alone->kind != Node::text)
            return to = *alone, true;
        if (!FillIn(text, row, to.value)) return false;
        // The value came from the row, so a mistake in it is told at the row's line and not at the
        // form's.
        to.where = row.where;
        return true;
    }
    to.items.clear();
    for (const auto& [name, item] : from.items) {
        if (from.kind == Node::list && item.Find("for_each")) {
            Repeat(item, row, to);
            continue;
        }
        std::string filled_name;
        Node filled;
        // Only a text can answer false; lists and tables come back shorter instead.
        if (!FillIn(name, row, filled_name) || !FillIn(item, row, filled)) continue;
        if (name != "also")
            to.items.emplace_back(filled_name, std::move(filled));
        else if (filled.kind == Node::table)
            to.items.insert(to.items.end(), filled.items.begin(), filled.items.end());
        else
            filled.Fail("This cell wants a table: {name: value, ...}.");
    }
    return true;
}
