/*
 * Writes the preferences out before copying, so that the copies hold their present state, and
 * stops with false at the first file that can't be read or written; copies made by then stay.
 */
#include "game/cloud/kept_progress.h"

#include "game/foundation/util/date_time.h"

static bool IsProgress(const std::string& name) {
    return name == "preferences.json" || name == "item_data_backups.bytes" || name.ends_with(".data");
}

bool KeepProgressAside() {
    const std::string from = Files::Folder() + "/", to = from + "replaced/" + DateTime::Now().ToText("%F %H.%M.%S") + "/";
    if (!Preferences::Save()) return false;
    for (const std::string& name : Files::List(Files::Folder()))
        if (IsProgress(name))
            if (const std::optional<std::string> bytes = Files::Read(from + name); !bytes || !Files::Write(to + name, *bytes)) return false;
    return true;
}
