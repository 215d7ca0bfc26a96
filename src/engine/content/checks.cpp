/*
 * Collects named checks in one list and holds the general ones: what classes demand of their
 * templates, and whether the rows of a table fit their record. Checks are added while static
 * objects are initialised and run later by whoever walks ContentChecks. They hand what they find
 * to the ContentReport and go on, so that one run can show several mistakes.
 */
#include "engine/content/checks.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace engine {

std::vector<ContentCheck>& ContentChecks() {
    // Made at the first call, so that it exists for static initialisers in other files, whose
    // order isn't fixed.
    static std::vector<ContentCheck> all;
    return all;
}
bool AddContentCheck(const std::string& name, std::function<void(ContentReport& report)> run) {
    ContentChecks().push_back({name, std::move(run)});
    return true;
}

// "floors[1].windows" is cut at the first bracket or dot: the field is "floors", and the rest
// becomes the JSON pointer "/1/windows" into the written value. A bare "floors" leaves the pointer
// empty, which means the whole value. A field that exists without such an entry counts 0; only an
// unknown field gives none.
std::optional<int> CountEntries(Component& component, const std::string& list) {
    const std::size_t name_ends = std::min(list.find_first_of(".["), list.size());
    void* at = component.Class().from_component(&component);
    const Field* field = component.Class().FindField(list.substr(0, name_ends), at);
    if (!field) return std::nullopt;
    Data whole;
    field->type->write(field->at(at), whole);
    std::string inside;  // "/1/windows"
    for (const char c : list.substr(name_ends))
        if (c != ']') inside += c == '[' || c == '.' ? '/' : c;
    const Data::json_pointer entries(inside);
    return whole.contains(entries) ? int(whole[entries].size()) : 0;
}

namespace {

// A listener counts on a list of whatever it stands beside.
std::optional<int> CountEntriesBeside(Component& component, const std::string& list) {
    // The component's own list wins over a neighbour's of the same name. After that the first
    // neighbour that has the field decides, even with 0 entries.
    if (const auto own = CountEntries(component, list)) return own;
    for (Component* other : component.object()->Components())
        if (const auto theirs = CountEntries(*other, list)) return theirs;
    return std::nullopt;
}

void CheckNeeds(Component& component, const std::string& thing, ContentReport& report) {
    // Goes up through the base classes too, since a derived class inherits their demands.
    for (const ClassInfo* info = &component.Class(); info; info = info->base) {
        for (const ClassInfo::Least& least : info->least) {
            const std::optional<int> there = CountEntriesBeside(component, least.list);
            if (!there)
                report.Wrong(thing, info->name + " reads \"" + least.list + "\", which nothing on its object has.");
            else if (*there < least.count)
                report.Wrong(thing, info->name + " reads " + std::to_string(least.count) + " of \"" + least.list + "\", and there are " +
                                        std::to_string(*there) + '.');
        }
        for (const std::string& name : info->templates)
            if (!Content::HasTemplate(name))
                report.Wrong(thing, info->name + " asks for the template \"" + name + "\", which isn't there.");
    }
}

// `thing` stays the name of the whole template on the way down, so a mistake in a child is
// reported under it.
void CheckNeeds(const Ref<Object>& part, const std::string& thing, ContentReport& report) {
    for (Component* component : part->Components()) CheckNeeds(*component, thing, report);
    for (int i = 0; i < part->ChildCount(); ++i) CheckNeeds(part->Child(i), thing, report);
}

// AT_LEAST and TEMPLATES of every class.
const bool checked = AddContentCheck("what classes count on", [](ContentReport& report) {
    // FindTemplate makes each template here. One that can't be made comes back empty and is passed
    // over, having been logged there.
    for (const std::string& name : Content::Templates())
        if (const Template thing = Content::FindTemplate(name)) CheckNeeds(thing, name, report);
});

}  // namespace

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
                // Each cell is read as a record with a single field, so that one bad cell is
                // reported by itself and the others in its row are still tried. The same `row`
                // object serves for all of them.
                record.Read({{column, cell}}, row);
            } catch (const std::exception& e) { report.Wrong(table, int(i), std::string(e.what()) + '.'); }
        }
    record.free(row);
}

}  // namespace engine
