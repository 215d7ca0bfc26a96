// Records as JSON text, and in files: plain, or enciphered in one of two ways.
#pragma once

#include <memory>

#include "game/game.h"

struct JsonUtil {
    template <class T> static std::string ToJson(const T& data, bool isPretty = false) { return Write(TypeOf<T>(), &data, isPretty); }
    // Raises an error for anything that isn't such a record. What the text lacks keeps the record's own values.
    template <class T> static std::shared_ptr<T> ParseJson(const std::string& json) {
        auto record = std::make_shared<T>();
        return Read(TypeOf<T>(), json, record.get()) ? record : nullptr;
    }

    template <class T> static void SaveJson(const T& obj, const std::string& path, bool isPretty = false) {
        WriteText(path, ToJson(obj, isPretty));
    }
    template <class T> static std::shared_ptr<T> LoadJson(const std::string& path) {  // none for an empty file; other failures are errors
        const std::string text = ReadText(path);
        return Empty(text, path) ? nullptr : ParseJson<T>(text);
    }

    // Files for players' eyes and editors: letters stand as themselves.
    template <class T> static void SaveJsonWithUnicode(const T& obj, const std::string& path, bool isPretty = false) {
        WriteText(path, UnescapeString(ToJson(obj, isPretty)));
    }
    template <class T> static std::shared_ptr<T> LoadJsonWithUnicode(const std::string& path) {
        return Try<T>(path, {}, [&] { return ReadText(path); });
    }
    template <class T> static std::shared_ptr<T> ParseJsonWithUnicode(const std::string& json) {
        return Try<T>({}, {}, [&] { return json; });
    }

    // Save files. Loading never fails loudly: none, after a line in the log; with a name, the error is reported under it.
    template <class T> static void SaveJsonWithCrypt(const T& obj, const std::string& path, const std::string& secret) {
        WriteText(path, Encipher(ToJson(obj), secret));
    }
    template <class T>
    static std::shared_ptr<T> LoadJsonWithCrypt(const std::string& path, const std::string& secret, const std::string& buglyName = {}) {
        return Try<T>(path, buglyName, [&] { return Decipher(ReadText(path), secret); });
    }
    template <class T> static void SaveJsonWithXor(const T& obj, const std::string& path, const std::string& secret) {
        WriteText(path, Xor(ToJson(obj), secret));
    }
    template <class T>
    static std::shared_ptr<T> LoadJsonWithXor(const std::string& path, const std::string& secret, const std::string& buglyName = {}) {
        return Try<T>(path, buglyName, [&] { return Xor(ReadText(path), secret); });
    }

    // Nobody's game ends because a disk is full: the failure is logged, and reported under the name, if there is one.
    static void TrySaving(const char* what, const std::function<void()>& save, const std::string& buglyName = {});

    static Data ParseData(const std::string& json);  // whatever it holds

    static std::string EscapeString(const std::string& text);    // é becomes \u00e9
    static std::string UnescapeString(const std::string& text);  // and back
    static bool IsHex(char16_t c);
    static int ParseSingleChar(char16_t c, int multiplier = 1);
    static char16_t ParseUnicode(char16_t c1, char16_t c2, char16_t c3, char16_t c4);

private:
    static std::string Write(const TypeInfo& type, const void* value, bool pretty);
    static bool Read(const TypeInfo& type, const std::string& json, void* value);  // false for null
    static void WriteText(const std::string& path, const std::string& text);
    static std::string ReadText(const std::string& path);
    static bool Empty(const std::string& text, const std::string& source);  // and says so
    static std::string Encipher(const std::string& text, const std::string& secret);
    static std::string Decipher(const std::string& text, const std::string& secret);
    static std::string Xor(const std::string& text, const std::string& secret);
    static bool Load(const TypeInfo& type, const std::string& path, const std::string& buglyName, const std::function<std::string()>& text,
                     void* value);
    template <class T>
    static std::shared_ptr<T> Try(const std::string& path, const std::string& buglyName, const std::function<std::string()>& text) {
        auto record = std::make_shared<T>();
        return Load(TypeOf<T>(), path, buglyName, text, record.get()) ? record : nullptr;
    }
};
