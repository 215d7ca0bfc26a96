// What a family of content can get wrong silently. The packer runs every check on the packed content, and shows file and line.
//
//     static const bool checked = AddTableCheck<CornInfo>("corn") && AddContentCheck("corn", [](ContentReport& report) {
//         for (int i = 0; const CornInfo& c : ReadTable<CornInfo>("corn"))
//             if (c.price <= 0) report.Wrong("table/corn", i++, c.name + " is given away");
//     });
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/content.h"

namespace engine {

class ContentReport {
public:
    virtual ~ContentReport() = default;
    virtual void Wrong(const std::string& asset, const std::string& sentence) = 0;           // a template, or a document
    virtual void Wrong(const std::string& table, int row, const std::string& sentence) = 0;  // "table/corn", from 0
};

struct ContentCheck {
    std::string name;
    std::function<void(ContentReport& report)> run;
};
std::vector<ContentCheck>& ContentChecks();
bool AddContentCheck(const std::string& name, std::function<void(ContentReport& report)> run);  // answers true

// How many entries a component's list has, also one inside its records: "floors[1].windows". None if it has no such field.
std::optional<int> CountEntries(Component& component, const std::string& list);

// Every column is a field of the row's record, and every cell can be read.
void CheckRows(const std::string& table, const ClassInfo& record, ContentReport& report);
template <class Row> bool AddTableCheck(const std::string& table) {
    return AddContentCheck(table, [table](ContentReport& report) { CheckRows("table/" + table, ClassOf<Row>(), report); });
}

}  // namespace engine
