/*
 * Turns YAML and CSV text into trees of Nodes that remember their file and line, so that later
 * mistakes are told at the right place. YAML passes through HideCommas before the parser sees it,
 * and Convert brings the commas back while it copies the parser's tree. CSV is read by hand into a
 * list of tables. What can't be read at all is thrown as a Mistake, while a row with too many
 * cells is only gathered and passed over. ToData decides at the end which texts become numbers or
 * truth values.
 */
#include "pack/text/node.h"

#include <yaml-cpp/yaml.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cstring>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

std::string Where::Text() const { return (file ? *file : std::string("content")) + (line ? ':' + std::to_string(line) : ""); }

void Mistakes::Add(const std::string& text) {
    if (std::find(all.begin(), all.end(), text) == all.end()) all.push_back(text);
}

const Node* Node::Find(const std::string& name) const {
    for (const auto& [known, item] : items)
        if (known == name) return &item;
    return nullptr;
}
// An item of that name is replaced where it stands, so the order of the table stays. The answer
// points into items and holds only until another entry is added.
Node& Node::Set(const std::string& name, Node item) {
    kind = table;
    for (auto& [known, old] : items)
        if (known == name) return old = std::move(item);
    return items.emplace_back(name, std::move(item)).second;
}
// Two tables are merged entry by entry, all else is replaced whole: {a: {x: 1, y: 2}} under {a:
// {y: 3}} gives {a: {x: 1, y: 3}}, but a list takes the place of a list.
void Node::Lay(const Node& over) {
    for (const auto& [key, item] : over.items) {
        Node* there = const_cast<Node*>(Find(key));
        if (there && there->kind == table && item.kind == table)
            there->Lay(item);
        else
            Set(key, item);
    }
}
std::string Node::Value(const std::string& wanted) const {
    if (kind != text) Fail("This wants " + wanted + ".");
    return value;
}

engine::Data Node::ToData() const {
    using engine::Data;
    switch (kind) {
        case nothing: return nullptr;
        case list: {
            Data all = Data::array();
            for (const auto& [name, item] : items) all.push_back(item.ToData());
            return all;
        }
        case table: {
            Data all = Data::object();
            for (const auto& [name, item] : items) all[name] = item.ToData();
            return all;
        }
        case text: break;
    }
    if (quoted) return value;
    if (value == "true" || value == "false") return value == "true";
    // Only what reads the same when it is written again: "007" and "1.50" stay texts.
    const char *begin = value.data(), *end = begin + value.size();
    std::int64_t whole;
    if (auto r = std::from_chars(begin, end, whole); r.ec == std::errc() && r.ptr == end && std::to_string(whole) == value) return whole;
    double real;
    // The permitted letters keep out "1e5" and "inf", which from_chars would read as numbers.
    if (auto r = std::from_chars(begin, end, real);
        r.ec == std::errc() && r.ptr == end && value.find_first_not_of("0123456789.-") == value.npos) {
        const Data number = real;
        // ".5" and "-.5" are written again as 0.5 and -0.5, so a point in front is let through by
        // itself. The index is 1 after a minus sign, else 0.
        if (number.dump() == value || value[value[0] == '-'] == '.') return number;
    }
    return value;
}

// In braces some commas part no entries: between two numbers, "{ is: image left 12,-4 20x20 }", and before further words
// about a collider, "{ BoxCollider: 1 x 1, trigger, offset 0 0.5 }".
static bool JoinsOneValue(const std::string& text, std::size_t comma) {
    // Two numbers must touch the comma: "4,-4" is one value, "4, -4" is two. The comma is never
    // the first letter of the text, since an open brace comes before it.
    const std::string_view rest = std::string_view(text).substr(comma + 1);
    if (rest.starts_with(" offset ") || rest.starts_with(" trigger,") || rest.starts_with(" trigger }")) return true;
    return std::isdigit(text[comma - 1]) && !rest.empty() && (std::isdigit(rest[0]) || rest[0] == '-' || rest[0] == '.');
}

// Such commas are hidden from YAML meanwhile.
static const std::string hidden_comma = "\xee\x80\x80";
static std::string HideCommas(const std::string& text) {
    std::string out, open;
    char quote = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i], before = i ? text[i - 1] : '\n';
        // A quotation mark opens a text only where a word may begin, so the apostrophe in "don't"
        // changes nothing for what follows.
        if (quote)
            quote = c == quote ? 0 : quote;
        else if ((c == '"' || c == '\'') && std::strchr(" \n[{,(", before))
            quote = c;
        else if (c == '#' && std::strchr(" \n", before)) {
            // Remarks are copied unread, as a bracket or quotation mark in them would upset the
            // count. The loop's own step then lands on the line break.
            const std::size_t end = std::min(text.find('\n', i), text.size());
            out += text.substr(i, end - i);
            i = end - 1;
            continue;
        } else if (c == '{' || c == '[')
            open += c;
        else if ((c == '}' || c == ']') && !open.empty())
            open.pop_back();
        else if (c == ',' && !open.empty() && open.back() == '{' && JoinsOneValue(text, i)) {
            out += hidden_comma;
            continue;
        }
        out += c;
    }
    return out;
}
static std::string ShowCommas(std::string text) {
    for (std::size_t at; (at = text.find(hidden_comma)) != text.npos;) text.replace(at, hidden_comma.size(), ",");
    return text;
}

static Node Convert(const YAML::Node& from, const Where& base) {
    Node to;
    to.where = base;
    to.where.line += std::max(0, from.Mark().line);
    switch (from.Type()) {
        case YAML::NodeType::Scalar:
            to.kind = Node::text;
            to.value = ShowCommas(from.Scalar());
            // yaml-cpp gives a text in quotation marks the tag "!", and ToData then leaves it a
            // text.
            to.quoted = from.Tag() == "!";
            break;
        case YAML::NodeType::Sequence:
            to.kind = Node::list;
            for (const auto& item : from) to.items.emplace_back("", Convert(item, base));
            break;
        case YAML::NodeType::Map:
            to.kind = Node::table;
            for (const auto& item : from) {
                const std::string name = item.first.Scalar();
                Node value = Convert(item.second, base);
                value.where.line = base.line + item.first.Mark().line;  // of its name, where one looks for it
                if (to.Find(name)) value.Fail('"' + name + "\" stands here twice.");
                to.items.emplace_back(name, std::move(value));
            }
            break;
        default: break;
    }
    return to;
}

Node ParseYaml(const std::string& text, const Where& from) {
    try {
        return Convert(YAML::Load(HideCommas(text)), from);
    } catch (const YAML::Exception& e) {
        Where where = from;
        where.line += std::max(0, e.mark.line);
        throw Mistake(where, "This isn't written as YAML: " + e.msg + ".");
    }
}

static std::string ReadAll(const std::string& path, const Where& where) {
    std::ifstream in(path, std::ios::binary);
    if (!in) throw Mistake(where, "This file can't be read.");
    std::ostringstream all;
    all << in.rdbuf();
    return all.str();
}

Node ReadYaml(const std::string& path, const std::string& name) {
    const Where where{std::make_shared<std::string>(name), 1};
    return ParseYaml(ReadAll(path, where), where);
}

Node ReadCsv(const std::string& path, const std::string& name, Mistakes& mistakes) {
    Where where{std::make_shared<std::string>(name), 1};
    const std::string all = ReadAll(path, where);
    Node rows;
    rows.kind = Node::list;
    rows.where = where;
    std::vector<std::string> names;
    // A byte order mark would otherwise become part of the first column's name.
    std::size_t at = all.starts_with("\xef\xbb\xbf") ? 3 : 0;
    while (at < all.size()) {
        // One row, whose quoted cells may go over several lines.
        Node row;
        row.kind = Node::table;
        row.where = where;
        std::vector<std::string> cells(1);
        bool quoted = false;
        for (; at < all.size() && (quoted || all[at] != '\n'); ++at) {
            const char c = all[at];
            if (c == '\n') ++where.line;
            if (quoted && c == '"' && at + 1 < all.size() && all[at + 1] == '"')
                cells.back() += all[++at];
            else if (c == '"' && (quoted || cells.back().empty()))
                quoted = !quoted;
            else if (c == ',' && !quoted)
                cells.emplace_back();
            else if (c != '\r' || quoted)
                cells.back() += c;
        }
        if (quoted) row.Fail("A quotation mark is missing at the end of a cell.");
        // row.where was taken before this, so a row of several lines is told by its first.
        ++at, ++where.line;
        if (cells.size() == 1 && (cells[0].empty() || cells[0][0] == '#')) continue;
        if (cells[0].starts_with("#")) continue;
        if (names.empty()) {
            names = cells;
            continue;
        }
        if (cells.size() > names.size()) {
            mistakes.Add(row.where, "This row has " + std::to_string(cells.size()) + " cells, but only " + std::to_string(names.size()) +
                                        " columns have a name. A text with a comma wants quotation marks.");
            continue;
        }
        // A short row is fine: what it lacks is missing just as an empty cell is, and FillIn
        // leaves out what asks for it.
        for (std::size_t i = 0; i < cells.size(); ++i)
            if (!cells[i].empty()) row.items.emplace_back(names[i], Node(cells[i], row.where));
        rows.items.emplace_back("", std::move(row));
    }
    return rows;
}

// Counts the letters to add, drop or change, whatever their case. One row of the usual table is
// enough: row[j] is the distance between what was read of a and the first j letters of b, and
// before keeps the value up and to the left, which row[j] is about to lose.
static int Distance(const std::string& a, const std::string& b) {
    std::vector<int> row(b.size() + 1);
    for (std::size_t j = 0; j <= b.size(); ++j) row[j] = int(j);
    for (std::size_t i = 1; i <= a.size(); ++i)
        for (int before = row[0]++, j = 1; j <= int(b.size()); ++j) {
            const bool same = std::tolower(a[i - 1]) == std::tolower(b[j - 1]);
            before = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, before + !same}));
        }
    return row.back();
}

std::string Suggestion(const std::string& wrong, const std::vector<std::string>& known) {
    // About a third of the letters may be wrong: for "damge", 5 letters, best starts at 2, so
    // "damage" at a distance of 1 is near enough. Of equals the first is taken.
    int best = 1 + int(wrong.size()) / 3;
    std::string nearest;
    for (const auto& name : known)
        if (const int far = Distance(wrong, name); far < best) best = far, nearest = name;
    return nearest.empty() ? "" : " Did you mean \"" + nearest + "\"?";
}
