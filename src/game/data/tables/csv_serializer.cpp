/*
 * Turns comma-separated text into records in three steps. Split cuts the text into lines of cells,
 * ReadHeader maps the names in the first line to column numbers, and Fill looks up each field of a
 * record by name and has its type read the converted cell. Errors in the header or a cell are
 * thrown as std::runtime_error.
 */
#include "game/data/tables/csv_serializer.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "game/foundation/language/text_util.h"

// Goes through the text once, with quoted telling whether commas and line breaks belong to the
// cell. Blank lines vanish, which also lets \r\n count as one break. An empty last cell is
// dropped, so a line may have fewer cells than the header.
std::vector<std::vector<std::string>> CSVSerializer::Split(const std::string& text) {
    std::vector<std::vector<std::string>> lines;
    std::vector<std::string> line;
    std::string cell;
    bool quoted = false;
    const auto end_cell = [&] { line.push_back(std::exchange(cell, {})); };
    const auto end_line = [&] {
        if (!cell.empty()) end_cell();
        if (!line.empty()) lines.push_back(std::exchange(line, {}));
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        // At the end of the text next is '\0', which matches none of the tests below.
        const char c = text[i], next = i + 1 < text.size() ? text[i + 1] : '\0';
        if (!quoted) {
            if (c == '\r' || c == '\n')
                end_line();
            else if (c == ',')
                end_cell();
            else if (c == '"')
                quoted = true;
            else
                cell += c;
        } else if ((c == '\\' || c == '"') && next == '"') {
            // Within quotes, both "" and \" stand for one quote, and the second character is
            // skipped.
            cell += '"', ++i;
        } else if (c == '\\' && next == 'n') {
            cell += '\n', ++i;
        } else if (c == '"') {
            end_cell();
            quoted = false;
            // The closing quote has already ended the cell, so its comma must be skipped or it
            // would add an empty one. "a,b",c gives the two cells a,b and c.
            if (next == ',') ++i;
        } else
            cell += c;
    }
    end_line();
    return lines;
}

// "Key Name" is also found as "keyname".
CSVSerializer::Columns CSVSerializer::ReadHeader(const std::vector<std::vector<std::string>>& lines) {
    if (lines.empty()) throw std::runtime_error("the table has no header");
    Columns columns;
    for (std::size_t i = 0; i < lines[0].size(); ++i) {
        const std::string& name = lines[0][i];
        // Plain names of earlier columns count too: "Key Name" followed by "keyname" is an error.
        if (!columns.emplace(name, i).second) throw std::runtime_error("the table has two columns " + name);
        std::string plain;
        for (char c : LowerCase(name))
            if ((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9')) plain += c;
        // Changes nothing if the name is taken, as it is when a heading is already plain. Among
        // headings with the same plain form, the first keeps it.
        columns.emplace(plain, i);
    }
    return columns;
}

// As the type expects it in records of other kinds; `kind` is the type's own name for itself.
static Data Convert(const std::string& cell, const std::string& kind) {
    if (kind.starts_with("list of ")) {
        Data list = Data::array();
        // This Split is the free function for a single separator, not the one of the class.
        // "1,2,3" as a list of whole numbers gives 1, 2 and 3; in the table such a cell needs
        // quotes.
        for (const std::string& part : Split(cell, ',')) list.push_back(Convert(part, kind.substr(8)));
        return list;
    }
    if (kind == "yes or no") {
        if (!SameIgnoringCase(cell, "true") && !SameIgnoringCase(cell, "false"))
            throw std::runtime_error(cell + " is neither true nor false");
        return SameIgnoringCase(cell, "true");
    }
    // A whole number written with a point is read as a fraction and rounded: 2.5 gives 2, 3.5
    // gives 4.
    if (kind == "number" || (kind == "whole number" && cell.find('.') != cell.npos)) {
        double value = 0;
        const auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), value);
        if (error != std::errc() || end != cell.data() + cell.size()) throw std::runtime_error(cell + " is no number");
        if (kind == "number") return value;
        return std::int64_t(std::nearbyint(value));  // a half goes to the even one
    }
    if (kind == "whole number") {
        std::int64_t value = 0;
        const auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), value);
        // The cell must be used up to its end, so 12x is refused, and so is 1e3, which has no
        // point to send it through the branch above.
        if (error != std::errc() || end != cell.data() + cell.size()) throw std::runtime_error(cell + " is no whole number");
        return value;
    }
    return cell;
}

void CSVSerializer::Fill(const ClassInfo& type, const Columns& columns, const std::vector<std::string>& cells, void* record) {
    type.EachField(record, [&](const Field& field, void* value) {
        const auto column = columns.find(field.name);
        // The field keeps its default when the table lacks its column, the line is too short or
        // the cell is empty.
        if (column == columns.end() || column->second >= cells.size() || cells[column->second].empty()) return;
        field.type->read(Convert(cells[column->second], field.type->name), value, nullptr);
    });
}
