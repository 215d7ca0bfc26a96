/*
 * Reads a room drawn in letters and turns it into the kind of node that a written template would
 * give. The text above "---" becomes changes to the legend's form, and the rest becomes a grid.
 * Each letter's meaning is copied, named and given a position, then put either among the room's
 * own children or into the group that its `in` names. Lines of a wrong width and unknown letters
 * are noted as mistakes while the reading goes on.
 */
#include "pack/trees/rooms.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "pack/files.h"
#include "pack/text/rows.h"

static Node Table(const Where& where) {
    Node table;
    table.kind = Node::table;
    table.where = where;
    return table;
}
// That of most lines: one that differs from them is mistaken.
static std::size_t WidthOf(const std::vector<std::string>& grid) {
    // Counts how many lines have each width. Between widths that are equally frequent the greater
    // wins: two lines of 5 and two of 6 give 6. An empty grid gives 0.
    std::map<std::size_t, int> lines;
    for (const std::string& line : grid) ++lines[line.size()];
    const auto most = std::ranges::max_element(lines, {}, [](const auto& width) { return std::pair(width.second, width.first); });
    return most == lines.end() ? 0 : most->first;
}
static Node List(const Where& where) {
    Node list;
    list.kind = Node::list;
    list.where = where;
    return list;
}

Node ReadRoom(const std::string& path, const std::string& shown, const std::string& name, const Node& legend, Mistakes& mistakes) {
    Where where{std::make_shared<std::string>(shown), 1};
    const Node *form = legend.Find("room"), *cells = legend.Find("cells"), *area = legend.Find("area");
    if (!form || !cells) throw Mistake(where, "rooms/legend.yaml has to say what a \"room\" begins with, and what its \"cells\" mean.");

    std::string text = ReadFile(path), head;
    // The first "---" ends the head and belongs to neither part. Without one the whole text is the
    // grid.
    if (const std::size_t end = text.find("---\n"); end != text.npos) head = text.substr(0, end), text.erase(0, end + 4);
    const Node changes = ParseYaml(head, where);
    where.line += int(std::count(head.begin(), head.end(), '\n')) + !head.empty();

    // From here `where` is at the grid's first line: after a head of two lines it is 1 + 2 + 1 =
    // 4, the last 1 being for "---".
    std::vector<std::string> grid;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) grid.push_back(line);
    // A room with mistakes is there all the same, or all who name it would complain, too.
    const std::size_t width = WidthOf(grid);
    for (std::size_t line = 0; line < grid.size(); ++line)
        if (const std::size_t own = grid[line].size(); own != width) {
            mistakes.Add({where.file, where.line + int(line)},
                         "This line has " + std::to_string(own) + " cells, and the room's others " + std::to_string(width) + ".");
            // A long line is cut and a short one stays short, so the loops below go by each line's
            // own size.
            grid[line].resize(std::min(own, width));
        }

    Node row = Table(where), room;
    for (const auto& [key, value] : {std::pair{"name", name}, {"width", std::to_string(width)}, {"height", std::to_string(grid.size())}})
        row.Set(key, Node(value, where));
    // Fills the form with the name and the measured size first, so that the room's own changes are
    // laid over the finished values.
    FillIn(*form, row, room);
    room.Lay(changes);
    room.where = where;

    const int middle = area ? std::stoi(area->Value("a number")) : 0;
    // Half of what the room leaves free: with an area of 41 and 15 cells, (41 - 15) / 2 = 13. An
    // odd rest is rounded down, and without an area the grid begins at 0.
    const auto edge = [&](std::size_t size) { return middle ? (middle - int(size)) / 2 : 0; };
    Node own = List(where);
    std::map<std::string, int> met;
    std::vector<std::pair<std::string, Node>> groups;
    for (std::size_t line = 0; line < grid.size(); ++line, ++where.line)
        for (std::size_t column = 0; column < grid[line].size(); ++column) {
            const std::string letter(1, grid[line][column]);
            // A letter is one byte. One that means something other than a table, such as `none`,
            // leaves its cell empty without a mistake.
            const Node* means = cells->Find(letter);
            if (!means) mistakes.Add(where, "rooms/legend.yaml doesn't know \"" + letter + "\".");
            if (!means || means->kind != Node::table) continue;
            Node thing = *means;
            thing.where = where;
            const Node *in = means->Find("in"), *like = means->Find("like");
            // `in` is for the sorting here; left in, it would be read as a child of that name.
            std::erase_if(thing.items, [](const auto& item) { return item.first == "in"; });
            // Names of their own, or a room that is like this one would have only the last of them.
            const int before = met[letter]++;
            const std::string cell = before ? letter + "_" + std::to_string(before) : letter;
            // A name from the legend comes first, then that of the template, and only then the
            // cell's: "o", "o_1", "o_2" for the first three.
            if (!thing.Find("name")) thing.Set("name", like ? *like : Node(cell, where));
            Node place = List(where);
            place.items.emplace_back("", Node(std::to_string(edge(width) + int(column)), where));
            // Lines are read from the top but heights count from below: of 15 lines that start at
            // 13, the first lies at 13 + 14 = 27 and the last at 13.
            place.items.emplace_back("", Node(std::to_string(edge(grid.size()) + int(grid.size() - 1 - line)), where));
            thing.Set("position", place);
            if (!in) {
                own.items.emplace_back("", std::move(thing));
                continue;
            }
            // A vector keeps the groups in the order in which the grid first names them.
            auto group = std::find_if(groups.begin(), groups.end(), [&](const auto& g) { return g.first == in->value; });
            if (group == groups.end()) group = groups.emplace(groups.end(), in->value, List(where));
            group->second.items.emplace_back("", std::move(thing));
        }
    for (auto& [group, things] : groups) {
        Node table = Table(where);
        table.Set("children", std::move(things));
        // The slash makes the library read the group as a child, whatever its name looks like. Its
        // things are a list, where equal names may stand side by side.
        room.Set('/' + group, std::move(table));
    }
    room.Set("children", std::move(own));
    return room;
}
