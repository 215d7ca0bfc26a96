/*
 * Packs a content folder into bundles, a manifest and some loose files. Pack first compares a
 * stamp of all that goes in and does nothing if it is the same; otherwise one Packer runs once.
 * Its reading steps fill tables, texts and a library of entries, its emitting steps turn these
 * into assets of named bundles, and Write puts the bundles out before the checks look at the
 * whole. The steps share their results through the fields, so their order matters. Mistakes are
 * mostly caught for a single file, row or entry, and the rest goes on.
 */
#include "pack/packer.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/animation/controller.h"
#include "engine/content/bundle.h"
#include "engine/graphics/assets.h"
#include "engine/storage/storage.h"
#include "engine/text/typeset.h"
#include "game/foundation/language/text_util.h"
#include "pack/atlas.h"
#include "pack/checks.h"
#include "pack/code/name_check.h"
#include "pack/distribution.h"
#include "pack/files.h"
#include "pack/server_documents.h"
#include "pack/sounds.h"
#include "pack/text/rows.h"
#include "pack/trees/emit.h"
#include "pack/trees/rooms.h"

namespace fs = std::filesystem;
using engine::Asset;
using engine::AssetKind;
using engine::Data;

namespace {

// What every file looked like when it was packed last.
std::string Stamp(const std::vector<std::string>& folders) {
    std::string all;
    const auto add = [&](const fs::path& file) {
        // Path, size and time stand for the contents, which aren't read. FilesIn sorts, so the
        // same files give the same text.
        all += file.string() + ' ' + std::to_string(fs::file_size(file)) + ' ' +
               std::to_string(fs::last_write_time(file).time_since_epoch().count()) + '\n';
    };
    // The packer itself counts as well: once it is built anew, everything is packed again.
    add(fs::read_symlink("/proc/self/exe"));
    for (const std::string& folder : folders)
        for (const std::string& file : FilesIn(folder, "")) add(folder + '/' + file);
    return Fingerprint(all);
}

// Texts by language and term, gathered from the tables and trees. Terms are put in lower case, so
// two that differ only in case are one. `languages` keeps the order in which they were met, and
// `terms` knows a place for each term, whatever its language.
struct Texts {
    std::vector<std::string> languages;
    std::map<std::string, std::map<std::string, std::string>> by_language;
    std::map<std::string, Where> terms;

    void Add(std::string term, const std::string& language, const Node& cell) {
        term = LowerCase(term);
        if (std::find(languages.begin(), languages.end(), language) == languages.end()) languages.push_back(language);
        // The first text of a term in a language stays. A second one fails here, before `terms` is
        // touched.
        if (!by_language[language].emplace(term, cell.value).second)
            cell.Fail("The term \"" + term + "\" has a text already, in " + terms[term].Text() + '.');
        terms[term] = cell.where;
    }
    // Other languages may be partial: they borrow from English.
    void CheckComplete(Mistakes& mistakes) const {
        // A term known in any language needs a text in both of these, and an empty one counts as
        // none. If a language has no texts at all it is passed over, so content without Chinese
        // isn't reported term by term.
        for (const std::string language : {"en", "zh"}) {
            const auto texts = by_language.find(language);
            if (texts == by_language.end()) continue;
            for (const auto& [term, where] : terms)
                if (const auto text = texts->second.find(term); text == texts->second.end() || text->second.empty())
                    mistakes.Add(where, "The term \"" + term + "\" has no text in \"" + language + "\".");
        }
    }
};

// The state of one packing. Run is called once: the fields begin empty, and nothing clears them.
class Packer {
public:
    Packer(std::string content, std::string out, const std::vector<std::string>& code)
        : content(std::move(content)), out(std::move(out)), code(ReadSources(code)) {}

    // The order is part of the work. Tables come before trees and rooms, whose `each` looks up
    // rows. All trees are read before any is emitted, since Need looks up the bundles of other
    // entries. Texts are encoded after the last step that adds some.
    std::vector<std::string> Run() {
        engine::Files::SetShippedFolder(out);
        ReadBundles();
        names.sounds = PackSounds(content, out, mistakes);
        Draw();
        ReadTables();
        ReadTrees("templates");
        ReadTrees("windows");
        ReadRooms();
        library.has_term = [&](const std::string& term) { return texts.terms.contains(LowerCase(term)); };
        MakeClips();
        EmitTemplates();
        EmitScenes();
        ReadDocuments();
        // This loads the settings from the output folder, where ReadDocuments has just put them.
        PackChannels(content, out, mistakes);
        PackServerDocuments(content, out, mistakes);
        for (const auto& language : texts.languages) {
            const auto& all = texts.by_language[language];
            bundles["common"].assets.push_back({AssetKind::texts, language, engine::EncodeTexts({all.begin(), all.end()})});
        }
        // Write also gathers the names of templates and documents, which CheckNames needs.
        Write();
        Check();
        CheckNames();
        return mistakes.All();
    }

private:
    // What goes into one bundle file. `needs` leads from another bundle's name to a place that
    // asked for it, so that Write can tell where a wrong need comes from. Only Draw fills
    // `atlases`, and only those of "common".
    struct Bundle {
        std::vector<Asset> assets;
        std::map<std::string, Where> needs;
        Atlases atlases;
    };
    struct Moving {  // a clip or a controller
        std::string name;
        Node node;
        std::string bundle;
    };

    // Each file has its own Catch, so a broken one doesn't stop the next. `read` gets the path to
    // open, the path for messages and the name without its ending: for tables/weapons/bows.csv the
    // last two are "tables/weapons/bows.csv" and "weapons/bows".
    template <class Read> void EachFile(const std::string& folder, const std::string& ending, Read read) {
        for (const std::string& file : FilesIn(content + '/' + folder, ending))
            mistakes.Catch(
                [&] { read(content + '/' + folder + '/' + file, folder + '/' + file, file.substr(0, file.size() - ending.size())); });
    }

    void ReadBundles() {
        // Asking for a bundle makes it, so "common" is there even if nothing is put into it.
        bundles["common"];
        if (!fs::exists(content + "/bundles.yaml")) return;
        mistakes.Catch([&] {
            const Node all = ReadYaml(content + "/bundles.yaml", "bundles.yaml");
            for (const auto& [name, needs] : all.items) {
                // A bundle without needs is made too. Whether the needed ones exist is only looked
                // at in Write, as entries read later may still make them.
                bundles[name];
                for (const auto& [none, need] : needs.items) bundles[name].needs[need.Value("the name of a bundle")] = need.where;
            }
        });
    }

    // Drawing takes a second: it waits until the drawings' code has changed.
    void Draw() {
        Atlases& atlases = bundles["common"].atlases;
        const std::string hand = drawings_fingerprint, kept_in = out + "/drawn.stamp";
        engine::BundleFile kept;
        // The stamp is itself a bundle file: its one entry is named by the fingerprint of the
        // drawing code, and it carries the atlases' files and places. If the fingerprint differs
        // or an atlas file is gone, all is drawn again.
        const bool drawn =
            fs::exists(kept_in) && engine::BundleFile::Read(ReadFile(kept_in), kept) && kept.entries[0].name == hand &&
            std::all_of(kept.atlases.begin(), kept.atlases.end(), [&](const auto& atlas) { return fs::exists(out + '/' + atlas.file); });
        if (drawn)
            atlases = {kept.atlases, kept.sprites};
        else {
            atlases = WriteAtlases(PackServerDrawings(art::all_sprites(), out), out, "common");
            // Written last, so that a drawing that broke off isn't taken for a finished one.
            WriteFile(kept_in, engine::BundleFile::Write({{AssetKind::document, hand, ""}}, atlases.files, atlases.places));
        }
        // Kept or new, the sprites must be registered in this process, and their names are wanted
        // by CheckNames. The area begins at 0, 0: it is the sprite's own, not its place in the
        // atlas.
        for (const auto& s : atlases.places) {
            engine::SpriteInfo info;
            info.name = s.name;
            info.area = {0, 0, float(s.w), float(s.h)};
            engine::RegisterSprite(std::move(info));
            library.pictures.push_back(s.name);
        }
    }

    void ReadTables() {
        const auto read_texts = [&](const std::string& path, const std::string& shown, const std::string&) {
            // A cell that fails ends its row, but not the file.
            for (const auto& [none, row] : ReadCsv(path, shown, mistakes).items)
                mistakes.Catch([&, &row = row] {
                    const Node* term = row.Find("term");
                    if (!term) row.Fail("This row has no term.");
                    // Every column but "term" is named by a language.
                    for (const auto& [language, cell] : row.items)
                        if (language != "term") texts.Add(term->value, language, cell);
                });
        };
        if (fs::exists(content + "/texts.csv")) mistakes.Catch([&] { read_texts(content + "/texts.csv", "texts.csv", {}); });
        EachFile("texts", ".csv", read_texts);
        // tables/weapons.csv and the files of tables/weapons/ make one table, in the order of their names.
        EachFile("tables", ".csv", [&](const std::string& path, const std::string& shown, const std::string& file) {
            Node rows = ReadCsv(path, shown, mistakes);
            for (auto& [none, row] : rows.items) {
                // A column called "weapon_<id>:en" holds texts.
                for (const auto& [column, cell] : row.items)
                    if (const std::size_t colon = column.rfind(':'); colon != column.npos)
                        mistakes.Catch([&, &column = column, &cell = cell] {
                            std::string term;
                            // The row's cells fill the gaps: with the id "bow", the column
                            // "weapon_<id>:en" gives the term "weapon_bow" in "en".
                            if (!FillIn(column.substr(0, colon), row, term))
                                cell.Fail("The column \"" + column + "\" needs cells that this row hasn't.");
                            texts.Add(term, column.substr(colon + 1), cell);
                        });
                // These cells are texts now and must not get into the table's data.
                std::erase_if(row.items, [](const auto& cell) { return cell.first.find(':') != std::string::npos; });
                // A cell such as "[1, 2]" becomes a real list. One that can't be parsed is
                // reported and stays as it was.
                for (auto& [column, cell] : row.items)
                    if (cell.value.starts_with('[') || cell.value.starts_with('{'))
                        mistakes.Catch([&, &cell = cell] { cell = ParseYaml(cell.value, cell.where); });
            }
            // The name is what stands before the first slash, so "weapons" and "weapons/bows" both
            // go into "weapons". The first file founds the table, and later ones add their rows at
            // its end.
            const auto [table, first] = tables.try_emplace(file.substr(0, file.find('/')), rows);
            if (!first) table->second.items.insert(table->second.items.end(), rows.items.begin(), rows.items.end());
        });
        for (auto& [name, rows] : tables) {
            // Only now are the rows of all files together, so names used twice are found across
            // files as well. Check looks up rows by number, so rows must not be dropped or moved
            // after the document is made.
            DropRowsNamedTwice(rows);
            mistakes.Catch([&, &name = name, &rows = rows] { AddDocument("table/" + name, rows.ToData(), "common", rows.where); });
        }
    }
    // A first column called "name" or "id" tells the rows apart.
    void DropRowsNamedTwice(Node& rows) {
        std::map<std::string, Where> known;
        std::erase_if(rows.items, [&](const auto& item) {
            const Node& row = item.second;
            if (row.items.empty() || (row.items[0].first != "name" && row.items[0].first != "id")) return false;
            const auto [other, fresh] = known.emplace(row.items[0].second.value, row.where);
            if (!fresh) mistakes.Add(row.where, "There is another row \"" + other->first + "\" in " + other->second.Text() + '.');
            return !fresh;
        });
    }

    // Every entry of the folder's files becomes a template; `clips` and `controllers` are for animators, `texts` for readers.
    void ReadTrees(const std::string& folder) {
        EachFile(folder, ".yaml", [&](const std::string& path, const std::string& shown, const std::string&) {
            const Node file = ReadYaml(path, shown);
            // Looked up before the loop, so it holds for the whole file wherever it stands.
            const Node* in = file.Find("bundle");
            const std::string bundle = in ? in->Value("the name of a bundle") : "common";
            for (const auto& [name, node] : file.items) {
                if (name == "bundle") continue;
                if (name == "clips" || name == "controllers") {
                    // Only gathered here: `like` may name one from a file that is read later.
                    for (const auto& [own, item] : node.items) (name == "clips" ? clips : controllers).push_back({own, item, bundle});
                    continue;
                }
                if (name == "texts") {
                    for (const auto& [term, words] : node.items)
                        for (const auto& [language, text] : words.items)
                            mistakes.Catch([&, &term = term, &language = language, &text = text] { texts.Add(term, language, text); });
                    continue;
                }
                mistakes.Catch([&, &name = name, &node = node] { AddEntry(name, node, bundle); });
            }
        });
    }
    // The answer points into `tables`, which must not change while it is used; after ReadTables
    // nothing changes it.
    const Node& RowsOf(const Node& each) const {
        const auto table = tables.find(each.Value("the name of a table"));
        if (table == tables.end()) each.Fail("There is no table \"" + each.value + "\".");
        return table->second;
    }
    // Works on a copy. Without this, each filled entry would still carry the wish to be repeated.
    static Node WithoutEach(Node form) {
        std::erase_if(form.items, [](const auto& item) { return item.first == "each" || item.first == "peers"; });
        return form;
    }
    // `peers: area` beside `each`: <peers> are the first cells of the other rows with the same area, but for those that are `alone`.
    static Node WithPeers(const Node& row, const Node& rows, const Node& column) {
        const Node* shared = row.Find(column.Value("the name of a column"));
        if (!shared) column.Fail("A row has no \"" + column.value + "\" to find its peers by.");
        Node peers;
        peers.kind = Node::list;
        peers.where = row.where;
        for (const auto& [none, other] : rows.items) {
            const Node *theirs = other.Find(column.value), *alone = other.Find("alone");
            // Rows are told apart by address, so `row` must be the one inside `rows` and not a
            // copy. If bow, axe and club share an area and club is alone, bow gets the list of axe
            // only, and club gets bow and axe.
            if (&other != &row && theirs && theirs->value == shared->value && !(alone && alone->value == "true"))
                peers.items.emplace_back("", other.items[0].second);
        }
        // The peers go into a copy, so the table stays as it was read.
        Node with_peers = row;
        with_peers.Set("peers", std::move(peers));
        return with_peers;
    }
    // An entry of a list that says `each: TABLE` stands there once for each row.
    void ListRows(Node& node) const {
        // The items are taken out and put back one by one, since a single one may become many or
        // none.
        auto written = std::exchange(node.items, {});
        for (auto& [key, item] : written) {
            // Only items of lists are repeated here. An `each` directly in the entry is AddEntry's
            // work, which can also fill the entry's name.
            const Node* each = node.kind == Node::list ? item.Find("each") : nullptr;
            if (!each) {
                ListRows(item);
                node.items.emplace_back(key, std::move(item));
                continue;
            }
            const Node form = WithoutEach(item);
            // A row that lacks a cell the form asks for adds nothing: three rows, one of them
            // without it, give two items.
            for (const auto& [none, row] : RowsOf(*each).items)
                if (Node filled; FillIn(form, row, filled)) node.items.emplace_back("", std::move(filled));
        }
    }
    // Takes the node by value, because ListRows rewrites it. The lists inside are spread first;
    // then the entry is added once, or once for each row if it has an `each` itself.
    void AddEntry(const std::string& name, Node node, const std::string& file_bundle) {
        ListRows(node);
        const Node* own = node.Find("bundle");
        // The entry's own bundle goes before that of its file.
        const std::string bundle = own ? own->Value("the name of a bundle") : file_bundle;
        const Node* each = node.Find("each");
        if (!each) {
            library.Add(name, node, bundle);
            return;
        }
        const Node form = WithoutEach(node);
        const Node& rows = RowsOf(*each);
        const Node* peers = node.Find("peers");
        for (const auto& [none, plain] : rows.items) {
            // Kept outside the choice below, because `row` refers to it until the end of the turn.
            const Node with_peers = peers ? WithPeers(plain, rows, *peers) : Node();
            const Node& row = peers ? with_peers : plain;
            std::string filled_name;
            Node filled;
            // The name is filled like the form, so "icon_<id>" becomes "icon_bow" for the row bow.
            // A row that lacks a cell for either is passed over without a mistake.
            if (!FillIn(name, row, filled_name) || !FillIn(form, row, filled)) continue;
            // Mistakes shall point to the row, which differs from entry to entry, rather than to
            // the form they share.
            filled.where = row.where;
            mistakes.Catch([&] { library.Add(filled_name, filled, bundle); });
        }
    }

    // Each has a bundle of its own: a level loads only those it is made of.
    void ReadRooms() {
        // Rooms can't be read without the legend, so without it there are none.
        if (!fs::exists(content + "/rooms/legend.yaml")) return;
        mistakes.Catch([&] {
            const Node legend = ReadYaml(content + "/rooms/legend.yaml", "rooms/legend.yaml");
            EachFile("rooms", ".txt", [&](const std::string& path, const std::string& shown, const std::string&) {
                // Folders don't count for the name: rooms/cave/hall.txt is "hall", in the bundle
                // "room/hall".
                const std::string name = fs::path(path).stem().string();
                AddEntry(name, ReadRoom(path, shown, name, legend, mistakes), "room/" + name);
            });
        });
    }

    void MakeClips() {
        const auto make = [&](std::vector<Moving>& all, AssetKind kind, auto run) {
            // Made anew for each call, so a clip and a controller may share a name, but two clips
            // may not.
            std::map<std::string, Where> known;
            for (const Moving& m : all)
                mistakes.Catch([&] {
                    if (const auto [other, fresh] = known.emplace(m.name, m.node.where); !fresh)
                        m.node.Fail("There is another \"" + m.name + "\" in " + other->second.Text() + '.');
                    const Data data = Merged(all, m, 0).ToData();
                    try {
                        // Made by the engine once already here, so that what it refuses is told
                        // with its place in the content. Only what passes gets into the bundle.
                        run(m.name, data);
                    } catch (const std::runtime_error& e) { m.node.Fail(e.what()); }
                    bundles[m.bundle].assets.push_back({kind, m.name, engine::Encode(data)});
                });
        };
        make(clips, AssetKind::clip, [](const auto& name, const Data& data) { engine::Clip::Make(name, data); });
        make(controllers, AssetKind::controller, [](const auto& name, const Data& data) { engine::Controller::Make(name, data); });
    }
    // Lays a node over the one it is like, the farthest first: if run is like walk and walk is
    // like step, step is laid down, then walk, then run, and the last word wins. `like` itself is
    // taken out of the result.
    static Node Merged(const std::vector<Moving>& all, const Moving& m, int depth) {
        const Node* like = m.node.kind == Node::table ? m.node.Find("like") : nullptr;
        if (!like) return m.node;
        const auto base = std::find_if(all.begin(), all.end(), [&](const Moving& other) { return other.name == like->value; });
        if (base == all.end()) like->Fail("There is no \"" + like->value + "\" to be like.");
        // A circle never ends by itself, so the depth is bounded. A chain of up to 21 links still
        // passes.
        if (depth > 20) like->Fail("This is like itself, in a circle.");
        Node merged = Merged(all, *base, depth + 1);
        merged.Lay(m.node);
        std::erase_if(merged.items, [](const auto& item) { return item.first == "like"; });
        return merged;
    }

    // Notes that one bundle uses templates of others. The first place that asked is kept. Every
    // name must be in the library, or `at` throws.
    void Need(const std::string& bundle, const std::set<std::string>& templates, const Where& where) {
        for (const auto& name : templates) {
            const std::string& other = library.Entries().at(name).bundle;
            if (other != bundle) bundles[bundle].needs.emplace(other, where);
        }
    }
    void EmitTemplates() {
        for (const auto& [name, entry] : library.Entries())
            mistakes.Catch([&, &name = name, &entry = entry] {
                // Only there for others to be like.
                if (const Node* form = entry.node.Find("abstract"); form && form->value == "true") return;
                const Emitted made = Emit(library, library.Get(name, entry.node.where), name, mistakes);
                bundles[entry.bundle].assets.push_back({AssetKind::template_tree, name, engine::Encode(made.tree)});
                Need(entry.bundle, made.templates, entry.node.where);
                // Kept for Check, which can judge them only when everything is packed.
                references.insert(references.end(), made.references.begin(), made.references.end());
            });
    }

    // scenes/Title.yaml holds the scene's roots.
    void EmitScenes() {
        EachFile("scenes", ".yaml", [&](const std::string& path, const std::string& shown, const std::string& name) {
            Node file = ReadYaml(path, shown);
            std::string bundle = "common";
            // These two scenes live in "common"; any other gets a bundle by its name in lower
            // case, so Swamp goes into "swamp" while its document stays "scene/Swamp".
            if (name != "Title" && name != "HeroRoom") bundle = LowerCase(name);
            const Piece piece = library.Read(file);
            const Emitted made = Emit(library, piece, name, mistakes);
            AddDocument("scene/" + name, made.tree, bundle, file.where);
            Need(bundle, made.templates, file.where);
        });
    }

    void ReadDocuments() {
        // JSON is read as YAML, which includes it. Both endings give the same name, so a.yaml and
        // a.json clash and the second is reported.
        for (const char* ending : {".yaml", ".json"})
            EachFile("documents", ending, [&](const std::string& path, const std::string& shown, const std::string& name) {
                const Node file = ReadYaml(path, shown);
                AddDocument(name, file.ToData(), "common", file.where);
            });
        // The game reads its settings before any bundle.
        if (fs::exists(content + "/settings.json")) WriteFile(out + "/settings.json", ReadFile(content + "/settings.json"));
        const std::string font = engine::InstalledFont();
        if (fs::exists(font))
            WriteFile(out + "/font.otf", ReadFile(font));
        else
            mistakes.Add(Where(), "The font isn't there: install the package fonts-unifont.");
        for (const std::string& file : FilesIn(content + "/files", "")) WriteFile(out + '/' + file, ReadFile(content + "/files/" + file));
    }
    // Documents, tables and scenes share one set of names across all bundles, which is why the
    // latter two carry "table/" and "scene/" in front. It throws, so it must be called inside a
    // Catch.
    void AddDocument(const std::string& name, const Data& data, const std::string& bundle, const Where& where) {
        if (const auto [other, fresh] = documents.emplace(name, where); !fresh)
            throw Mistake(where, "There is another \"" + name + "\" in " + other->second.Text() + '.');
        bundles[bundle].assets.push_back({AssetKind::document, name, engine::Encode(data)});
    }

    bool Reaches(const std::string& from, const std::string& to, int depth = 0) {
        if (from == to) return true;
        // A way without repeats has fewer steps than there are bundles. Without this bound, a
        // circle that doesn't touch `to` would be followed for ever.
        if (depth > int(bundles.size())) return false;
        const auto& needs = bundles[from].needs;
        return std::any_of(needs.begin(), needs.end(), [&](const auto& need) { return Reaches(need.first, to, depth + 1); });
    }
    void Write() {
        for (auto& [name, bundle] : bundles)
            if (name != "common") bundle.needs.emplace("common", Where());
        std::string rules;  // devices that play together must have the same
        for (const Source& source : code) rules += source.plain;
        // A need goes into the manifest only if its bundle exists and doesn't lead back to this
        // one; otherwise it is reported and left out.
        Data manifest = {{"bundles", Data::array()}};
        for (auto& [name, bundle] : bundles) {
            std::vector<std::string> needs, holds;
            for (const auto& [need, where] : bundle.needs)
                if (!bundles.contains(need))
                    mistakes.Add(where, "There is no bundle \"" + need + "\".");
                else if (Reaches(need, name))
                    mistakes.Add(
                        where, "The bundles \"" + name + "\" and \"" + need + "\" need each other: what both use belongs into \"common\".");
                else
                    needs.push_back(need);
            // Sorted, so that neither the files nor the fingerprint of the rules depend on the
            // order in which things were read.
            std::sort(bundle.assets.begin(), bundle.assets.end(),
                      [](const Asset& a, const Asset& b) { return std::tie(a.kind, a.name) < std::tie(b.kind, b.name); });
            for (const Asset& asset : bundle.assets) {
                // Texts are left out: a new translation alone doesn't change the rules.
                if (asset.kind != AssetKind::texts) rules += asset.name + ' ' + asset.bytes;
                if (asset.kind == AssetKind::template_tree || asset.kind == AssetKind::document) holds.push_back(asset.name);
            }
            names.things.insert(holds.begin(), holds.end());
            WriteFile(out + '/' + name + ".bundle", engine::BundleFile::Write(bundle.assets, bundle.atlases.files, bundle.atlases.places));
            manifest["bundles"].push_back({{"name", name}, {"needs", needs}, {"holds", holds}});
        }
        manifest["rules"] = Fingerprint(rules);
        WriteFile(out + "/manifest.json", manifest.dump(1));
    }

    void Check() {
        std::vector<std::string> all;
        for (const auto& [name, bundle] : bundles) all.push_back(name);
        CheckPacked(
            all, references,
            [&](const std::string& asset, int row) {
                // The row counts from 0 in the joined table: row 2 of "table/weapons" is the third
                // row of "weapons", which leads to the file it came from. Failing that, the place
                // of the document is told, then that of the template, and else an empty one.
                if (row >= 0)
                    if (const auto table = tables.find(asset.substr(asset.find('/') + 1));
                        table != tables.end() && row < int(table->second.items.size()))
                        return table->second.items[row].second.where;
                if (const auto document = documents.find(asset); document != documents.end()) return document->second;
                const auto entry = library.Entries().find(asset);
                return entry == library.Entries().end() ? Where() : entry->second.node.where;
            },
            mistakes);
    }

    // Runs last, as sounds, things, terms and pictures must all be known before the names asked
    // for in the code are compared with them.
    void CheckNames() {
        texts.CheckComplete(mistakes);
        for (const auto& [term, where] : texts.terms) names.terms.insert(term);
        names.pictures.insert(library.pictures.begin(), library.pictures.end());
        CheckAskedNames(code, names, mistakes);
    }

    const std::string content, out;
    const std::vector<Source> code;
    PackedNames names;
    Mistakes mistakes;
    std::vector<ReferenceCheck> references;
    // A map keeps its elements in place, so references to a bundle stay good while others are
    // made. It also goes through them by name, which keeps the manifest's order steady.
    std::map<std::string, Bundle> bundles;
    std::map<std::string, Node> tables;
    std::map<std::string, Where> documents;
    std::vector<Moving> clips, controllers;
    Texts texts;
    // Built with `mistakes`, so it must stand below it: fields are made in the order they are
    // declared.
    Library library{mistakes};
};

}  // namespace

PackResult Pack(const std::string& content, const std::string& out, const std::vector<std::string>& code) {
    if (!fs::is_directory(content)) return {{content + " is no folder"}, false};
    std::vector<std::string> read = code;
    read.push_back(content);
    // Taken before the packing, so a file that is changed meanwhile differs from the stamp next
    // time.
    const std::string stamp = Stamp(read), stamp_file = out + "/packed.stamp";
    if (fs::exists(stamp_file) && ReadFile(stamp_file) == stamp) return {};
    PackResult result{Packer(content, out, code).Run(), true};
    // After mistakes no stamp is left, so the next call packs again and tells them again, even if
    // nothing was changed.
    fs::remove(stamp_file);
    if (result.mistakes.empty()) WriteFile(stamp_file, stamp);
    return result;
}
