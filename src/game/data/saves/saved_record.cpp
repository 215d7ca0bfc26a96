/*
 * Reads and writes one saved record as JSON, in plain, enciphered or masked form. Read tries the
 * main file, then its second copy, then the backup if there is one, and ReadFrom says for each
 * whether it was absent, unreadable, thinned or whole. Names that the program doesn't know cost
 * only the entries that hold them, unless the record goes as a whole. What went wrong is left in
 * shared flags, from which the player is told later.
 */
#include "game/data/saves/saved_record.h"

#include <nlohmann/json.hpp>

#include "engine/core/unknown_name.h"
#include "engine/storage/keeping.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/util/bugly_util.h"

namespace {

// Two files may have one key, and be swapped; a damaged disk gives back zeros.
Data Parse(const std::string& json, const ClassInfo& type) {
    if (json.find('\0') != json.npos) throw std::runtime_error("it has holes");
    const Data data = JsonUtil::ParseData(json);
    // One known field is enough, so records with fields added or dropped between versions still
    // pass. An empty object has none and is refused.
    const bool fits = data.is_object() && std::ranges::any_of(data.items(), [&](const auto& field) { return type.HasField(field.key()); });
    if (!fits) throw std::runtime_error("it holds no " + type.name);
    return data;
}

bool Reads(const TypeInfo& type, const Data& data, void* into) {
    try {
        // Only an unknown name gives false; any other error goes on to the caller and makes the
        // whole file count as unreadable.
        return type.read(data, into, nullptr), true;
    } catch (const UnknownName& name) { LogWarning(std::string("A saved game of a later version: ") + name.what()); }
    return false;
}

// A list or a table without the entries that name something unknown. Where a list has room for nothing, the others keep their places.
Data Thinned(const Field& field, const Data& whole, void* at) {
    // The field at this address serves as scratch space: each trial reads into it, and the caller
    // reads the thinned result over it at the end.
    Data again, nothing = Data::array(), left = whole.is_array() ? Data::array() : Data::object();
    nothing.push_back(nullptr);
    bool has_empty_places = false;
    if (whole.is_array()) try {
            // Finds out by trial whether the list can hold an empty place: it reads [null] and
            // looks whether [null] is written back. An error means that it can't.
            field.type->read(nothing, at, nullptr);
            field.type->write(at, again);
            has_empty_places = again == nothing;
        } catch (const std::exception&) {}
    // Each entry is tried in a list or table of its own, so one unknown name doesn't spoil its
    // neighbours. From [a, unknown, b] comes [a, null, b] where empty places are allowed, and [a,
    // b] elsewhere.
    for (const auto& entry : whole.items()) {
        Data alone = whole.is_array() ? Data::array() : Data::object();
        if (whole.is_array())
            alone.push_back(entry.value());
        else
            alone[entry.key()] = entry.value();
        const bool known = Reads(*field.type, alone, at);
        if (!whole.is_array()) {
            if (known) left[entry.key()] = entry.value();
        } else if (known || has_empty_places)
            left.push_back(known ? entry.value() : Data());
    }
    return left;
}

// Goes field by field, so an unknown name costs one entry or one simple value and not the record.
// Keys that the type doesn't have are passed over. With as_a_whole, an unknown simple value throws
// instead, so that no record with a gap is accepted.
void ReadWithoutUnknownNames(const Data& data, const ClassInfo& type, void* record, bool as_a_whole) {
    for (const auto& item : data.items()) {
        void* self = record;
        const Field* const field = type.FindField(item.key(), self);
        if (!field || Reads(*field->type, item.value(), field->at(self))) continue;
        if (item.value().is_structured())
            field->type->read(Thinned(*field, item.value(), field->at(self)), field->at(self), nullptr);
        else if (as_a_whole)
            throw UnknownName(item.key() + " is unknown");
    }
}

}  // namespace

// Takes the form as an argument because ReadFrom may try the masked one on a file whose own form
// is another. Close uses only the record's own form, so such a file changes over when it is next
// written.
std::string SavedFile::Open(const std::string& text, Form from) const {
    const std::string mine = secret.empty() ? BuildSettings::Text(key) : secret;
    return from == plain ? text : from == enciphered ? CryptUtil::DecryptDES(text, mine) : CryptUtil::DecryptXor(text, mine);
}
std::string SavedFile::Close(const std::string& text) const {
    const std::string mine = secret.empty() ? BuildSettings::Text(key) : secret;
    return form == plain ? text : form == enciphered ? CryptUtil::EncryptDES(text, mine) : CryptUtil::EncryptXor(text, mine);
}

std::string SavedFile::Path() const { return FileUtil::InternalPersistentPath() + "/" + name; }

SavedFile::Result SavedFile::ReadFrom(const std::string& path, const ClassInfo& type, const Fresh& fresh) const {
    std::string why;
    for (const Form attempt : {form, masked}) {
        // The masked form is a second attempt, made only for records that were once stored that
        // way.
        if (attempt != form && !was_masked) break;
        try {
            const std::string text = FileUtil::ReadFile(path);
            if (text.empty()) throw std::runtime_error("File content is empty:" + path);
            const Data data = Parse(Open(text, attempt), type);
            try {
                return type.Read(data, fresh()), whole;
            } catch (const UnknownName&) { return ReadWithoutUnknownNames(data, type, fresh(), goes_as_a_whole), thinned; }
        } catch (const FileNotFound& error) { return Log(error.what()), absent; } catch (const std::exception& error) {
            // Keeps the first error, which belongs to the file's own form; that of the second
            // attempt would hide the real cause.
            if (why.empty()) why = error.what();
        }
    }
    LogError(path + " can't be read: " + why);
    // If ever_written is given, a report goes out only once it is true.
    if (!reported_as.empty() && (!ever_written || *ever_written)) BuglyUtil::ReportException(reported_as + "Load", why);
    return unreadable;
}

void SavedFile::KeepAside() const { FileUtil::MarkUnreadable(Path(), true); }

bool SavedFile::Read(const ClassInfo& type, const Fresh& fresh) const {
    const Result first = ReadFrom(Path(), type, fresh);
    // A thinned file is marked too, since the next write would otherwise wipe out the entries that
    // a later version could still read.
    FileUtil::MarkUnreadable(Path(), first == unreadable || first == thinned);  // it is kept when the next one takes its place
    std::vector<std::string> others = {SecondCopy::Of(Path())};
    if (!backup.empty()) others.push_back(FileUtil::InternalPersistentPath() + "/" + backup);
    // Only a whole file renews the backup, so a damaged or thinned one can't replace a good copy.
    // The backup was added last, hence others.back().
    if (first == whole && !backup.empty()) {
        const auto text = Files::Read(Path());
        if (text && !Files::Write(others.back(), *text)) LogError("The backup of " + name + " can't be written");
    }
    // Relies on the order of the results: thinned and whole must stand above absent and
    // unreadable.
    if (first >= thinned) return true;
    // Tells a first start from a loss: if none of the files exists, nothing is reported. If the
    // main file is missing but a copy is there, that counts as damage.
    bool found = first != absent;
    for (const std::string& other : others) {
        const Result result = ReadFrom(other, type, fresh);
        found |= result != absent;
        tells_of_damage |= found;
        if (result >= thinned) return LogWarning(name + " comes from " + other), true;
        if (result == unreadable) Files::SetAside(other);  // the next one replaces it without a look
    }
    tells_of_loss |= found;
    return false;
}

bool SavedFile::WriteText(const std::string& json) const {
    // Comes before the write, while the earlier file still stands at this path.
    SecondCopy::Keep(Path());
    bool written = false;
    const auto write = [&] {
        FileUtil::WriteFile(Path(), Close(json));
        // Reached only if WriteFile didn't throw, so both marks stand for a write that went
        // through. WriteText reads written as soon as TrySaving returns.
        if (ever_written) *ever_written = true;
        written = true;
    };
    JsonUtil::TrySaving(name.c_str(), write, reported_as.empty() ? "" : reported_as + "Save");
    return written;
}
