// Records as XML text: an element for each field. Whatever isn't a text says in "type" what it is.
#pragma once

#include "game/game.h"

struct XmlUtil {
    template <class T> static std::string ToXml(const T& record) { return Write(TypeOf<T>(), &record, ClassOf<T>().name); }
    // The first record of the text. Raises an error for anything that isn't such a record.
    template <class T> static T ParseXml(const std::string& xml) {
        T record;
        Read(TypeOf<T>(), xml, &record, ClassOf<T>().name);
        return record;
    }

private:
    static std::string Write(const TypeInfo& type, const void* value, const std::string& root);
    static void Read(const TypeInfo& type, const std::string& xml, void* value, const std::string& root);
};
