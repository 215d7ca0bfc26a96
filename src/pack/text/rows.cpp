#include "pack/text/rows.h"

#include <algorithm>

bool FillIn(const std::string& text, const Node& row, std::string& to) {
    to.clear();
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t open = std::min(text.find('<', at), text.size()), close = text.find('>', open);
        to += text.substr(at, open - at);
        if (open == text.size()) return true;
        if (close == text.npos) return to += text.substr(open), true;
        const Node* cell = row.Find(text.substr(open + 1, close - open - 1));
        if (!cell) return false;
        to += cell->value;
        at = close + 1;
    }
    return true;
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
        to.where = row.where;
        return true;
    }
    to.items.clear();
    for (const auto& [name, item] : from.items) {
        std::string filled_name;
        Node filled;
        if (FillIn(name, row, filled_name) && FillIn(item, row, filled)) to.items.emplace_back(filled_name, std::move(filled));
    }
    return true;
}
