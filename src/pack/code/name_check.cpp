/*
 * Compares the names that code asks for with what has been packed and with the methods that
 * classes describe. CheckAskedNames gets the names from AskedNames, sends methods to CheckMethod
 * and looks the others up in the set of their kind. A name that isn't found becomes a mistake at
 * the file and line of the text.
 */
#include "pack/code/name_check.h"

#include <algorithm>
#include <filesystem>

#include "engine/graphics/assets.h"
#include "game/foundation/language/text_util.h"
#include "pack/code/asked_names.h"
#include "pack/files.h"
#include "pack/text/node.h"
#include "pack/trees/emit.h"

std::vector<Source> ReadSources(const std::vector<std::string>& folders) {
    std::vector<Source> sources;
    // A path starts with the folder's own name: `shop/till.h` in `src/game` becomes
    // `game/shop/till.h`.
    for (const std::string& folder : folders)
        for (const char* ending : {".h", ".cpp"})
            for (const std::string& file : FilesIn(folder, ending))
                sources.emplace_back((std::filesystem::path(folder).filename() / file).string(), ReadFile(folder + '/' + file));
    return sources;
}

static bool IsMaterial(const std::string& name) {
    const Ear unheard;
    return bool(engine::Material::Named(name));
}

static bool Has(const engine::ClassInfo& info, const AskedName& asked) {
    return std::ranges::any_of(info.methods, [&](const engine::Method& method) {
        return asked.only_beginning ? method.name.starts_with(asked.name) : method.name == asked.name;
    });
}

// Any class will do that may be meant: the caller's own, its bases, and its heirs, for a base has methods called that only they describe.
static void CheckMethod(const AskedName& asked, Mistakes& mistakes) {
    // Without a caller, as for another's method, any class that has the method will do.
    const engine::ClassInfo* caller = asked.kind == AskedName::method ? engine::ClassInfo::Find(asked.owner) : nullptr;
    const bool known = std::ranges::any_of(engine::ClassInfo::All(), [&](const engine::ClassInfo* info) {
        return (!caller || info->Is(*caller) || caller->Is(*info)) && Has(*info, asked);
    });
    if (!known)
        mistakes.Add({std::make_shared<std::string>(asked.file), asked.line},
                     caller ? NoMethod(*caller, asked.name) : "Nothing has a method \"" + asked.name + "\".");
}

void CheckAskedNames(const std::vector<Source>& code, const PackedNames& packed, Mistakes& mistakes) {
    // The order is that of AskedName::Kind, whose values 0 to 3 serve as index; the method kinds
    // come after them and are dealt with before the index is used.
    const std::pair<std::string, const std::set<std::string>&> kinds[] = {
        {"template", packed.things}, {"term", packed.terms}, {"sound", packed.sounds}, {"picture", packed.pictures}};
    for (const AskedName& asked : AskedNames(code)) {
        if (asked.kind >= AskedName::method) {
            CheckMethod(asked, mistakes);
            continue;
        }
        const auto& [kind, known] = kinds[asked.kind];
        const std::string name = asked.kind == AskedName::term ? LowerCase(asked.name) : asked.name;
        // The first name not below the asked one decides both cases: with `chest`, `coin_1` and
        // `door` packed, the beginning `coin_` lands on `coin_1` and is content, while a whole
        // `coin` lands there too and isn't equal.
        const auto next = known.lower_bound(name);
        if (next != known.end() && (asked.only_beginning ? next->starts_with(name) : *next == name)) continue;
        if (asked.kind == AskedName::thing && IsMaterial(name)) continue;
        mistakes.Add({std::make_shared<std::string>(asked.file), asked.line},
                     asked.only_beginning
                         ? "No " + kind + " begins with \"" + asked.name + "\"."
                         : "There is no " + kind + " \"" + asked.name + "\"." + Suggestion(name, {known.begin(), known.end()}));
    }
}
