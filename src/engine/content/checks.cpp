#include "engine/content/checks.h"

#include <nlohmann/json.hpp>

namespace engine {

std::vector<ContentCheck>& ContentChecks() {
    static std::vector<ContentCheck> all;
    return all;
}
bool AddContentCheck(const std::string& name, std::function<void(ContentReport& report)> run) {
    ContentChecks().push_back({name, std::move(run)});
    return true;
}

void CheckRows(const std::string& table, const ClassInfo& record, ContentReport& report) {
    const Data* rows = Content::Document(table);
    if (!rows) return;
    void* row = record.make();
    for (std::size_t i = 0; i < rows->size(); ++i)
        for (const auto& [column, cell] : (*rows)[i].items()) {
            if (!record.HasField(column)) {
                report.Wrong(table, int(i), record.name + " has no field \"" + column + "\" for this column.");
                continue;
            }
            try {
                record.Read({{column, cell}}, row);
            } catch (const std::exception& e) { report.Wrong(table, int(i), std::string(e.what()) + '.'); }
        }
    record.free(row);
}

}  // namespace engine
