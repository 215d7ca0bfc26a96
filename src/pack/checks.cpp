/*
 * Loads the packed bundles afresh and tries them out, putting what is wrong into the caller's list
 * of mistakes. CheckPacked opens the content before it loads, makes the templates one by one, and
 * only then looks at the references, which lead into such templates, and runs the checks
 * registered with the engine. The caller's `where` turns the names of assets into places.
 */
#include "pack/checks.h"

#include <nlohmann/json.hpp>

#include "engine/content/checks.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"

using namespace engine;

namespace {

class Report : public ContentReport {
public:
    Report(const std::function<Where(const std::string&, int)>& where, Mistakes& mistakes) : where(where), mistakes(mistakes) {}
    void Wrong(const std::string& asset, const std::string& sentence) override { mistakes.Add(where(asset, -1), sentence); }
    void Wrong(const std::string& table, int row, const std::string& sentence) override { mistakes.Add(where(table, row), sentence); }

private:
    // Kept by reference, so a report must not outlive the call that made it.
    const std::function<Where(const std::string&, int)>& where;
    Mistakes& mistakes;
};

// A reference whose object is there may still ask it for a component that it hasn't.
void Check(const ReferenceCheck& check, Mistakes& mistakes) {
    const Template made = Content::FindTemplate(check.in);
    // An empty path means the template's own object; otherwise the object at that path is looked
    // for in it.
    const Ref<Object> object = made && !check.path.empty() ? made->Find(check.path) : made;
    if (!object || check.component >= int(object->Components().size())) return;
    Component* component = object->Components()[check.component];
    void* at = component->Class().from_component(component);
    const Field* field = component->Class().FindField(check.field, at);
    Data read;
    field->type->write(field->at(at), read);
    // What stands above may lack it: a tab in a plain row simply has no group.
    if (const std::string lost = Lost(check.written, read); !lost.empty() && !lost.starts_with(".."))
        mistakes.Add(check.where, component->Class().name + "'s \"" + check.field + "\" names \"" + lost +
                                      "\", which hasn't the component that is wanted.");
}

}  // namespace

void CheckPacked(const std::vector<std::string>& bundles, const std::vector<ReferenceCheck>& references,
                 const std::function<Where(const std::string& asset, int row)>& where, Mistakes& mistakes) {
    for (const std::string& bundle : bundles) Content::Unload(bundle);
    if (!Content::Open()) return;
    for (const std::string& bundle : bundles) Content::LoadNow(bundle);
    for (const std::string& name : Content::Templates()) {
        // A new ear for each template, so that a complaint is put down to the one that was being
        // made.
        const Ear ear;
        Content::FindTemplate(name);
        if (!ear.heard.empty()) mistakes.Add(where(name, -1), ear.heard + '.');
    }
    for (const ReferenceCheck& check : references) Check(check, mistakes);
    Report report(where, mistakes);
    // The try stands inside the loop, so a check that throws leaves one mistake, without a place,
    // and the next ones still run.
    for (const ContentCheck& check : ContentChecks()) try {
            check.run(report);
        } catch (const std::exception& e) { mistakes.Add(Where(), "The check \"" + check.name + "\" broke off: " + e.what() + '.'); }
    for (const std::string& bundle : bundles) Content::Unload(bundle);
    World::Clear();  // no frame follows that would give the templates' memory back
}
