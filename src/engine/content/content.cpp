/*
 * Keeps packed content in one cache and decodes templates, documents and texts when they are first
 * asked for. Open learns from the manifest which bundles there are; Load and LoadNow read the
 * missing ones, and Shelve enters their assets, from where FindTemplate, Document and Text answer.
 * Packed bytes are views into the bundle's file, so Unload removes the entries before it lets go
 * of that file. The cache has no lock: the worker only reads files and leaves the shelving to the
 * main thread.
 */
#include "engine/content/content.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <map>
#include <nlohmann/json.hpp>
#include <unordered_map>

#include "engine/animation/controller.h"
#include "engine/app/application.h"
#include "engine/content/bundle.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/graphics/assets.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/net/http.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

struct Bundle {
    // Both come from the manifest and are known before the bundle is loaded. `needs` decides the
    // order of loading, `holds` only serves the hint in a warning.
    std::vector<std::string> needs, holds;
    std::shared_ptr<const BundleFile> file;  // none while it isn't loaded
};

struct Packed {
    std::string_view bytes;
    // Tells Unload which entries go with a bundle.
    std::string bundle;
};
struct PackedTemplate : Packed {
    Ref<Object> made;
    // Set before the first attempt, so a template that failed isn't made again at each request.
    bool tried = false;
};
struct PackedDocument : Packed {
    // Held by pointer and kept once decoded, so that what Document hands out stays valid until the
    // entry is removed or replaced.
    std::unique_ptr<Data> read;
};

using Texts = std::unordered_map<std::string_view, std::string_view>;  // by term; both lie in their bundle's file

struct AssetCache {
    std::string rules;
    std::map<std::string, Bundle> bundles;
    std::unordered_map<std::string, PackedTemplate> templates;
    // Sorted, unlike the templates, because Documents looks for a prefix in it.
    std::map<std::string, PackedDocument> documents;
    std::unordered_map<std::string, Packed> texts_packed;  // by language
    std::unordered_map<std::string, Texts> texts;
    std::vector<std::string> languages;
};
AssetCache& Cache() {
    // Never deleted, so that it can still be used while static objects are destroyed at the end of
    // the program.
    static AssetCache* const cache = new AssetCache;
    return *cache;
}

std::string FileOf(const std::string& bundle) { return Files::Shipped(bundle + ".bundle"); }

// Leaves the cache alone, because Loading calls it on its worker. A file that is missing or
// damaged is logged and gives an empty pointer.
std::shared_ptr<const BundleFile> ReadBundle(const std::string& path) {
    auto bytes = Files::Read(path);
    auto file = std::make_shared<BundleFile>();
    if (!bytes || !BundleFile::Read(std::move(*bytes), *file)) {
        LogError("The bundle " + path + " can't be read");
        return {};
    }
    return file;
}

void RegisterSprites(const BundleFile& file) {
    // In the order of the file, since a sprite names its atlas by its place in that list.
    std::vector<std::shared_ptr<Texture>> atlases;
    for (const auto& atlas : file.atlases) Painter::Expected().push_back(atlases.emplace_back(LoadTexture(Files::Shipped(atlas.file))));
    for (const SpritePlace& s : file.sprites)
        RegisterSprite(
            {s.name, atlases[s.atlas], {float(s.x), float(s.y), float(s.w), float(s.h)}, s.pivot, s.border_low, s.border_high, s.marks});
}

void Shelve(const std::string& name, std::shared_ptr<const BundleFile> file) {
    AssetCache& cache = Cache();
    Bundle& bundle = cache.bundles[name];
    // Two loads under way can both bring the same bundle; the second copy is dropped here. An
    // empty file leaves the bundle unloaded.
    if (bundle.file || !file) return;
    bundle.file = file;
    RegisterSprites(*file);
    for (const auto& entry : file->entries) switch (entry.kind) {
            // A name that is there already is taken over together with its bundle's name, so that
            // afterwards only unloading the later bundle removes it.
            case AssetKind::template_tree: cache.templates[entry.name] = {{entry.bytes, name}, {}, false}; break;
            case AssetKind::document: cache.documents[entry.name] = {{entry.bytes, name}, {}}; break;
            // Clips and controllers are decoded at once, not at the first request.
            case AssetKind::clip: Clip::Make(entry.name, Decode(entry.bytes)); break;
            case AssetKind::controller: Controller::Make(entry.name, Decode(entry.bytes)); break;
            case AssetKind::texts:
                cache.texts_packed[entry.name] = {entry.bytes, name};
                // Texts unpacked from an earlier bundle would otherwise go on answering for this
                // language.
                cache.texts.erase(entry.name);
                cache.languages.push_back(entry.name);
                break;
        }
}

// The bundles read one after the other on a worker; each is shelved in the frame after it came.
class Loading : public BundleLoad, public std::enable_shared_from_this<Loading> {
public:
    explicit Loading(std::vector<std::string> wanted) : wanted(std::move(wanted)) {}

    // Not part of the constructor, because shared_from_this needs a shared pointer that already
    // owns the object.
    void Begin() {
        if (wanted.empty()) return;
        std::vector<std::string> paths;
        for (const auto& name : wanted) paths.push_back(FileOf(name));
        auto read = std::make_shared<std::promise<void>>();
        const std::future<void> all_read = read->get_future();
        // The closure holds the load itself, so it finishes even if the caller has dropped its
        // pointer.
        RunAside([self = shared_from_this(), paths, read = std::move(read)] {
            for (std::size_t i = 0; i < paths.size(); ++i)
                RunOnMain([self, i, file = ReadBundle(paths[i])] {
                    // A bundle that failed still counts as done. Otherwise Over would never come
                    // true and whoever waits would be stuck.
                    if (!file) self->good = false;
                    Shelve(self->wanted[i], file);
                    ++self->done;
                });
            // Comes after the last bundle was handed to RunOnMain, not after it was shelved. The
            // wait in Begin therefore covers the reading only.
            read->set_value();
        });
        // Without a screen frames take no time: how many a load lasts would depend on the machine, and the rest of the run with it.
        if (Application::Headless()) all_read.wait();
    }
    void Fail() { good = false; }

    bool Over() override { return done == wanted.size(); }
    bool Good() const override { return good && done == wanted.size(); }
    // Three of four bundles give .75. With nothing to load it is 1, which also avoids dividing by
    // zero.
    float Progress() const override { return wanted.empty() ? 1 : float(done) / float(wanted.size()); }

private:
    std::vector<std::string> wanted;
    std::size_t done = 0;
    bool good = true;
};

// Goes into the depth first, so each need stands behind its own needs, and once only. If a needs b
// and c, and b needs c, the list for a is c, b. The manifest's needs must not form a circle, for
// the recursion would not end.
void AddNeeds(const std::string& bundle, std::vector<std::string>& list) {
    const auto at = Cache().bundles.find(bundle);
    if (at == Cache().bundles.end()) return;
    for (const auto& need : at->second.needs) {
        AddNeeds(need, list);
        if (std::find(list.begin(), list.end(), need) == list.end()) list.push_back(need);
    }
}
// The bundle itself goes last, behind what it needs. In the example above, with c loaded already,
// b and a are left.
std::vector<std::string> Missing(const std::string& bundle) {
    std::vector<std::string> list = Content::Needs(bundle);
    list.push_back(bundle);
    std::erase_if(list, [](const auto& name) { return Content::Loaded(name); });
    return list;
}

// Where it would lie, for whoever forgot to load that bundle.
std::string Hint(const std::string& asset) {
    for (const auto& [name, bundle] : Cache().bundles)
        if (!bundle.file && std::find(bundle.holds.begin(), bundle.holds.end(), asset) != bundle.holds.end())
            return ": it lies in the bundle \"" + name + "\", which isn't loaded";
    return {};
}

// Splits a language's bytes into a map at the first request. The pointer stays good while other
// languages are added, but not once this one is erased in Shelve or Unload.
const Texts* TextsOf(const std::string& language) {
    AssetCache& cache = Cache();
    if (const auto read = cache.texts.find(language); read != cache.texts.end()) return &read->second;
    const auto packed = cache.texts_packed.find(language);
    if (packed == cache.texts_packed.end()) return nullptr;
    const auto pairs = DecodeTexts(packed->second.bytes);
    return &(cache.texts[language] = Texts(pairs.begin(), pairs.end(), pairs.size()));
}
// Changes A to Z only; the bytes of other UTF-8 letters stay as they are.
std::string Lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

}  // namespace

bool Content::Open() {
    const auto bytes = Files::Read(Files::Shipped("manifest.json"));
    // Parsing without exceptions turns broken JSON into a value that is no object, so a missing
    // and a damaged manifest both end in false below.
    const Data manifest = bytes ? Data::parse(*bytes, nullptr, false) : Data();
    if (!manifest.is_object() || !manifest.contains("bundles")) return false;
    Cache().rules = manifest.value("rules", "");
    for (const Data& b : manifest["bundles"]) {
        Bundle& bundle = Cache().bundles[b.at("name").get<std::string>()];
        bundle.needs = b.at("needs").get<std::vector<std::string>>();
        bundle.holds = b.at("holds").get<std::vector<std::string>>();
    }
    SetTemplateSource([](const std::string& name) { return FindTemplate(name); });
    // Asks the cache first, so that a scene that isn't there gives null without the warning
    // Document would log.
    SetSceneSource(
        [](const std::string& name) { return Cache().documents.contains("scene/" + name) ? Document("scene/" + name) : nullptr; });
    return true;
}

std::string PackedRules() { return Cache().rules; }

std::shared_ptr<BundleLoad> Content::Load(const std::string& bundle) {
    if (!HasBundle(bundle)) {
        LogOnce(LogKind::warning, "There is no bundle \"" + bundle + "\"");
        // An empty load is over at once, so waiting for it ends, while Fail keeps Good false.
        auto none = std::make_shared<Loading>(std::vector<std::string>());
        none->Fail();
        return none;
    }
    auto loading = std::make_shared<Loading>(Missing(bundle));
    loading->Begin();
    return loading;
}
bool Content::LoadNow(const std::string& bundle) {
    if (!HasBundle(bundle)) {
        LogOnce(LogKind::warning, "There is no bundle \"" + bundle + "\"");
        return false;
    }
    // Reads and shelves on the calling thread, needs first. The answer speaks for the bundle
    // itself; a need that couldn't be read shows in the log.
    for (const auto& name : Missing(bundle)) Shelve(name, ReadBundle(FileOf(name)));
    return Loaded(bundle);
}
bool Content::Loaded(const std::string& bundle) {
    const auto at = Cache().bundles.find(bundle);
    return at != Cache().bundles.end() && at->second.file;
}
bool Content::HasBundle(const std::string& bundle) { return Cache().bundles.contains(bundle); }
std::vector<std::string> Content::Needs(const std::string& bundle) {
    std::vector<std::string> list;
    AddNeeds(bundle, list);
    return list;
}

// Removes what came from this bundle alone; the bundles it needs stay loaded. The file goes last,
// because templates, documents and texts point into its bytes.
void Content::Unload(const std::string& bundle) {
    AssetCache& cache = Cache();
    if (!Loaded(bundle)) return;
    std::erase_if(cache.templates, [&](const auto& t) {
        if (t.second.bundle != bundle) return false;
        if (t.second.made) DestroyNow(t.second.made);
        return true;
    });
    std::erase_if(cache.documents, [&](const auto& d) { return d.second.bundle == bundle; });
    std::erase_if(cache.texts_packed, [&](const auto& t) {
        if (t.second.bundle != bundle) return false;
        std::erase(cache.languages, t.first);
        cache.texts.erase(t.first);
        return true;
    });
    cache.bundles[bundle].file.reset();
}

Template Content::FindTemplate(const std::string& name) {
    const auto at = Cache().templates.find(name);
    if (at == Cache().templates.end()) {
        LogOnce(LogKind::warning, "There is no template \"" + name + "\"" + Hint(name));
        return {};
    }
    PackedTemplate& packed = at->second;
    if (!packed.tried) {
        // Marked before the making starts: a template that leads back to itself then gets what
        // `stands` has entered so far, instead of being made again without end.
        packed.tried = true;
        // It is found as soon as it stands: its references may lead to others that name it.
        const auto stands = [name](Ref<Object> made) { Cache().templates[name].made = made; };
        try {
            stands(MakeTemplate(Decode(packed.bytes), stands));
        } catch (const std::exception& error) { LogError("The template \"" + name + "\" can't be made: " + error.what()); }
    }
    return Cache().templates[name].made;
}
bool Content::HasTemplate(const std::string& name) { return Cache().templates.contains(name); }
std::vector<std::string> Content::Templates() {
    std::vector<std::string> names;
    for (const auto& [name, packed] : Cache().templates) names.push_back(name);
    // The map has no order of its own; sorting gives callers such as the content checks the same
    // sequence in each run.
    std::sort(names.begin(), names.end());
    return names;
}

const Data* Content::Document(const std::string& name) {
    const auto at = Cache().documents.find(name);
    if (at == Cache().documents.end()) {
        LogOnce(LogKind::warning, "There is no document \"" + name + "\"" + Hint(name));
        return nullptr;
    }
    if (!at->second.read) at->second.read = std::make_unique<Data>(Decode(at->second.bytes));
    return at->second.read.get();
}
std::vector<std::string> Content::Documents(const std::string& prefix) {
    std::vector<std::string> names;
    // With the prefix "table/", the search starts at the first name not before it, say
    // "table/corn", and stops at "window/shop", the first that doesn't begin with it.
    for (auto at = Cache().documents.lower_bound(prefix); at != Cache().documents.end() && at->first.starts_with(prefix); ++at)
        names.push_back(at->first);
    return names;
}

std::string Content::Text(const std::string& term, const std::string& language) {
    const auto* texts = TextsOf(language);
    if (!texts) return {};
    // Terms are packed in lower case, so "UI/Buy" finds "ui/buy". The text is handed out as a
    // copy, which outlasts the bundle.
    const auto at = texts->find(Lower(term));
    return at == texts->end() ? std::string() : std::string(at->second);
}
bool Content::HasText(const std::string& term) {
    const std::string wanted = Lower(term);
    const auto& languages = Cache().languages;
    // TextsOf can't give null here: Shelve enters a language in the list together with its packed
    // texts, and Unload removes both.
    return std::any_of(languages.begin(), languages.end(), [&](const auto& language) { return TextsOf(language)->contains(wanted); });
}

}  // namespace engine
