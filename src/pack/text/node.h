// What authors wrote, with the place of every word, so that a mistake can be shown to them.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/data.h"

struct Where {
    std::shared_ptr<const std::string> file;
    int line = 0;              // from 1; 0 for the file as a whole
    std::string Text() const;  // "templates/guns.yaml:12"
};

// Thrown by whoever finds something wrong in a file.
struct Mistake : std::runtime_error {
    Mistake(const Where& where, const std::string& sentence) : std::runtime_error(where.Text() + ": " + sentence) {}
};

// Gathers mistakes, so that an author sees all of them at once.
class Mistakes {
public:
    void Add(const std::string& text);
    void Add(const Where& where, const std::string& sentence) { Add(Mistake(where, sentence).what()); }
    template <class Work> void Catch(Work work) {
        try {
            work();
        } catch (const Mistake& mistake) { Add(mistake.what()); }
    }
    const std::vector<std::string>& All() const { return all; }
    bool None() const { return all.empty(); }

private:
    std::vector<std::string> all;
};

struct Node {
    enum Kind { nothing, text, list, table };
    Kind kind = nothing;
    std::string value;                                // of a text
    bool quoted = false;                              // "12" is no number
    std::vector<std::pair<std::string, Node>> items;  // of a table, and of a list, where the names are empty
    Where where;

    Node() = default;
    Node(std::string value, Where where) : kind(text), value(std::move(value)), where(std::move(where)) {}

    const Node* Find(const std::string& name) const;
    Node& Set(const std::string& name, Node item);
    void Lay(const Node& over);                          // takes over what another table says, and what tables in it say
    std::string Value(const std::string& wanted) const;  // of a text; else a mistake: "wants WANTED"
    engine::Data ToData() const;                         // numbers, yes and no, texts

    [[noreturn]] void Fail(const std::string& sentence) const { throw Mistake(where, sentence); }
};

// name: as it is shown in messages
Node ReadYaml(const std::string& path, const std::string& name);
Node ParseYaml(const std::string& text, const Where& from);  // a table's cell

// Rows under the names in the first line. Cells without a text are left out, and so are rows with a mistake.
Node ReadCsv(const std::string& path, const std::string& name, Mistakes& mistakes);

// " Did you mean X?" if one of them is close.
std::string Suggestion(const std::string& wrong, const std::vector<std::string>& known);
