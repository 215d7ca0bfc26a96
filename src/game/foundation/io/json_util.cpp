/*
 * Turns records into JSON text and back, and guards the loading and saving of files. Writing goes
 * from the record to Data through its TypeInfo, then through Append, which spells the text in the
 * files' own dialect. Reading goes the other way: ToPlainJson first rewrites that dialect as
 * standard JSON, then the parser and the TypeInfo fill the record. Load wraps reading in error
 * handling and tells FileUtil whether the file made sense, which decides if a later write keeps
 * the old one.
 */
#include "game/foundation/io/json_util.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/bugly_util.h"

namespace {

constexpr int deepest = 200;  // records hardly nest; texts from outside might

void AppendHex(std::string& to, char16_t unit) {
    // Always four digits, the highest first: 0x4e2d gives 4, e, 2, d.
    for (int shift = 12; shift >= 0; shift -= 4) to += "0123456789abcdef"[unit >> shift & 15];
}

// Letters above 127 stand escaped in values and as themselves in keys.
void AppendString(std::string& to, const std::string& text, bool key) {
    to += '"';
    const auto plain = [&](char c) {
        // Pairs of a raw character and the letter that stands for it after the backslash: a line
        // feed is written as \n. A zero character ends this table, so it can't be listed and is
        // handled after the loop.
        const char* named = "\"\"\\\\\aa\bb\ff\nn\rr\tt";
        for (; *named; named += 2)
            if (*named == c) return to += '\\', to += named[1], void();
        if (c)
            to += c;
        else
            to += "\\0";
    };
    if (key)
        for (char c : text) plain(c);
    else
        for (char16_t unit : ToUtf16(text)) {
            if (unit > 127)
                to += "\\u", AppendHex(to, unit);
            else
                plain(char(unit));
        }
    to += '"';
}

void AppendReal(std::string& to, double value) {
    // JSON has no spelling for infinity or NaN, so they are written as 0.0.
    if (!std::isfinite(value)) value = 0;
    char digits[400];
    const double size = std::fabs(value);
    // Zero is named by itself because it lies below the lower limit. 0.00001 is still written out,
    // while 1e15 becomes 1E+15.
    const bool fixed = size == 0 || (size >= 1e-5 && size < 1e15);
    const auto end =
        std::to_chars(digits, digits + sizeof digits, value, fixed ? std::chars_format::fixed : std::chars_format::scientific).ptr;
    // Remembers where the number starts, so that the steps below don't touch or find letters of
    // the text before it.
    const std::size_t from = to.size();
    to.append(digits, end);
    std::replace(to.begin() + from, to.end(), 'e', 'E');
    // Keeps a whole number recognisable as a real one: 3 is written as 3.0, whereas 1E+15 needs
    // nothing.
    if (to.find_first_of(".E", from) == to.npos) to += ".0";
}

void Append(std::string& to, const Data& data, bool pretty, int depth) {
    const auto line = [&](int indent) {
        // Does nothing in compact form; otherwise it starts a new line with four spaces for each
        // level.
        if (pretty) to += '\n', to.append(indent * 4, ' ');
    };
    switch (data.type()) {
        case Data::value_t::object:
        case Data::value_t::array: {
            const bool object = data.is_object();
            to += object ? '{' : '[';
            bool first = true;
            for (auto item = data.begin(); item != data.end(); ++item) {
                if (!first) to += ',';
                first = false;
                line(depth + 1);
                if (object) AppendString(to, item.key(), true), to += pretty ? ": " : ":";
                Append(to, *item, pretty, depth + 1);
            }
            // Skipped when there were no items, so empty ones stay {} or [] even in pretty form.
            if (!first) line(depth);
            to += object ? '}' : ']';
            break;
        }
        case Data::value_t::string: AppendString(to, data.get_ref<const std::string&>(), false); break;
        case Data::value_t::number_float: AppendReal(to, data.get<double>()); break;
        case Data::value_t::boolean: to += data.get<bool>() ? "true" : "false"; break;
        case Data::value_t::number_integer: to += std::to_string(data.get<std::int64_t>()); break;
        // Kept apart from signed numbers, since values above the signed 64-bit maximum would turn
        // negative there.
        case Data::value_t::number_unsigned: to += std::to_string(data.get<std::uint64_t>()); break;
        default: to += "null";
    }
}

// The files write \a and \0, and may hold bare control characters: plain JSON spells them out.
std::string ToPlainJson(const std::string& json) {
    std::string plain;
    plain.reserve(json.size());
    // Whether the current character lies inside a string; brackets count and escapes are rewritten
    // accordingly.
    bool text = false;
    int depth = 0;
    const auto spell = [&](char c) { plain += "\\u", AppendHex(plain, static_cast<unsigned char>(c)); };
    for (std::size_t i = 0; i < json.size(); ++i) {
        const char c = json[i];
        if (!text) {
            // Counts open brackets outside strings only. The 201st level raises the error before
            // the parser sees the text.
            depth += (c == '{' || c == '[') - (c == '}' || c == ']');
            if (depth > deepest) throw std::runtime_error("the text nests too deeply");
        }
        // An escaped quote never gets here, because the branch below takes the backslash and its
        // follower together.
        if (c == '"') text = !text;
        if (text && c == '\\' && i + 1 < json.size()) {
            // Taking both characters at once also keeps an escaped backslash whole: in \\a the a
            // is a plain letter and not the start of a bell.
            const char next = json[++i];
            if (next == 'a')
                spell('\a');
            else if (next == '0')
                spell('\0');
            else
                plain += c, plain += next;
        } else if (text && static_cast<unsigned char>(c) < 32)
            spell(c);
        else
            plain += c;
    }
    return plain;
}

}  // namespace

std::string JsonUtil::Write(const TypeInfo& type, const void* value, bool pretty) {
    Data data;
    // The TypeInfo decides what of the record goes into the data; Append only spells it.
    type.write(value, data);
    std::string text;
    Append(text, data, pretty, 0);
    return text;
}

void JsonUtil::TrySaving(const char* what, const std::function<void()>& save, const std::string& buglyName) {
    // Any standard exception ends here, logged and, if a name is given, reported. The caller goes
    // on without learning that the save failed.
    try {
        save();
    } catch (const std::exception& error) {
        LogError(std::string(what) + " can't be saved: " + error.what());
        if (!buglyName.empty()) BuglyUtil::ReportException(buglyName, error.what());
    }
}

// Throws on malformed text as well as on too deep nesting; Load catches both.
Data JsonUtil::ParseData(const std::string& json) { return Data::parse(ToPlainJson(json)); }

bool JsonUtil::Read(const TypeInfo& type, const std::string& json, void* value) {
    const Data data = ParseData(json);
    // A text of just null is no record: the value stays untouched and the answer is false.
    if (data.is_null()) return false;
    type.read(data, value, nullptr);
    return true;
}

void JsonUtil::WriteText(const std::string& path, const std::string& text) { FileUtil::WriteFile(path, text); }
std::string JsonUtil::ReadText(const std::string& path) { return FileUtil::ReadFile(path); }
bool JsonUtil::Empty(const std::string& text, const std::string& source) {
    if (text.empty()) LogError("File content is empty:" + source);
    return text.empty();
}
std::string JsonUtil::Encipher(const std::string& text, const std::string& secret) { return CryptUtil::EncryptDES(text, secret); }
std::string JsonUtil::Decipher(const std::string& text, const std::string& secret) {
    // Empty text skips the cipher, so it comes out empty instead of as a cipher error.
    return text.empty() ? text : CryptUtil::DecryptDES(text, secret);
}
std::string JsonUtil::Xor(const std::string& text, const std::string& secret) { return CryptUtil::EncryptXor(text, secret); }

bool JsonUtil::Load(const TypeInfo& type, const std::string& path, const std::string& buglyName, const std::function<std::string()>& text,
                    void* value) {
    bool good = false;
    try {
        const std::string json = text();
        // An empty text stops here with a logged error and is never parsed. It still counts as not
        // good, as does null.
        good = !Empty(json, path.empty() ? type.spell() : path) && Read(type, json, value);
    } catch (const FileNotFound& error) {
        // Must be caught before std::exception, from which it descends. A missing file is no
        // failure: it is only logged, not reported, and its path isn't marked.
        Log(error.what());
        return false;
    } catch (const std::exception& error) {
        LogError((path.empty() ? "A text" : path) + " can't be read: " + error.what());
        if (!buglyName.empty()) BuglyUtil::ReportException(buglyName, error.what());
    }
    // A success also clears an earlier mark. After a failure, the next WriteFile to this path sets
    // the old file aside first.
    if (!path.empty()) FileUtil::MarkUnreadable(path, !good);
    return good;
}

std::string JsonUtil::EscapeString(const std::string& text) {
    std::string escaped;
    for (char16_t unit : ToUtf16(text)) {
        // Only units above 127 are escaped; quotes, backslashes and control characters pass as
        // they are.
        if (unit > 127)
            escaped += "\\u", AppendHex(escaped, unit);
        else
            escaped += char(unit);
    }
    return escaped;
}

std::string JsonUtil::UnescapeString(const std::string& text) {
    const std::u16string units = ToUtf16(text);
    std::u16string plain;
    for (std::size_t i = 0; i < units.size(); ++i) {
        // A backslash at the very end has nothing to escape and is kept.
        if (units[i] != u'\\' || i + 1 == units.size()) {
            // Needs five more units after the backslash, the u and four hex digits, so a text cut
            // short is never read past its end.
            plain += units[i];
        } else if (i + 5 < units.size() && units[i + 1] == u'u' && IsHex(units[i + 2]) && IsHex(units[i + 3]) && IsHex(units[i + 4]) &&
                   IsHex(units[i + 5])) {
            // Two escapes that form a surrogate pair are joined only by FromUtf16 at the end.
            plain += ParseUnicode(units[i + 2], units[i + 3], units[i + 4], units[i + 5]);
            // The loop's own step adds the sixth place of the escape.
            i += 5;
        } else {
            plain += units[i];
            // A backslash that is itself escaped begins nothing.
            if (units[i + 1] == u'\\') plain += units[++i];
        }
    }
    return FromUtf16(plain);
}

bool JsonUtil::IsHex(char16_t c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f') || (c >= 'A' && c <= 'F'); }
int JsonUtil::ParseSingleChar(char16_t c, int multiplier) {
    // Digits sort before letters, so one comparison tells them apart. Setting bit 32 makes letters
    // lower case: F becomes f, which is 5 + 10 = 15. Anything that is no hex digit counts as 0.
    return !IsHex(c) ? 0 : multiplier * (c <= '9' ? c - '0' : (c | 32) - 'a' + 10);
}
char16_t JsonUtil::ParseUnicode(char16_t c1, char16_t c2, char16_t c3, char16_t c4) {
    // Each digit is weighed by its place: in 00e0 the e gives 14 * 16 = 224.
    return char16_t(ParseSingleChar(c1, 4096) + ParseSingleChar(c2, 256) + ParseSingleChar(c3, 16) + ParseSingleChar(c4));
}
