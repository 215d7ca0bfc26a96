// What the packer made: bundles with templates, tables, documents, pictures and sounds.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/data.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"

namespace engine {

// A bundle on its way from the disk. Those it needs come first.
class BundleLoad : public Wait {
public:
    virtual bool Good() const = 0;
    virtual float Progress() const = 0;
};

struct Content {
    static bool Open();  // reads the manifest; false if nothing was packed
    static std::shared_ptr<BundleLoad> Load(const std::string& bundle);
    static bool LoadNow(const std::string& bundle);
    static bool Loaded(const std::string& bundle);
    static bool HasBundle(const std::string& bundle);
    static std::vector<std::string> Needs(const std::string& bundle);  // the manifest's word, in the order of loading
    static void Unload(const std::string& bundle);                     // clones go on; templates are gone

    // Of loaded bundles. A missing one is logged once.
    static Template FindTemplate(const std::string& name);  // "flour_sack"
    static bool HasTemplate(const std::string& name);
    static std::vector<std::string> Templates();           // their names, sorted
    static const Data* Document(const std::string& name);  // a table, a scene, a window, whatever the game reads itself
    static std::vector<std::string> Documents(const std::string& prefix);
    static std::string Text(const std::string& term, const std::string& language);  // "" if there is none
    static bool HasText(const std::string& term);
};

// A CSV table as packed: its rows under their column names.
template <class Row> std::vector<Row> ReadTable(const std::string& name) {
    const Data* rows = Content::Document("table/" + name);
    return rows ? FromData<std::vector<Row>>(*rows) : std::vector<Row>();
}

}  // namespace engine
