/*
 * Lists, reads, writes and removes the map files of one folder below the app's own. Every name
 * goes through IsMapName, so a path out of the folder or a file of another kind is turned down
 * just like a missing one: with false, or no value. The constructor throws instead, for a folder
 * name that isn't plain.
 */
#include "game/sandbox/sharing/map_folder.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "game/foundation/io/file_util.h"
#include "game/foundation/language/text_util.h"

static bool IsMapName(const std::string& name) {
    // As unsigned char, the bytes of letters beyond ASCII lie above 127; as signed ones they would
    // fall below ' ' and be refused.
    const auto odd = [](unsigned char letter) { return letter < ' ' || letter == '/' || letter == '\\'; };
    return name.ends_with(".dwmap") && !name.starts_with('.') && std::ranges::none_of(name, odd);
}

MapFolder::MapFolder(const std::string& name) : path(FileUtil::InternalPersistentPath() + "/" + name) {
    if (!PlainName(name)) throw std::invalid_argument("\"" + name + "\" is no plain name of a folder");
    std::error_code ignored;  // it then lists nothing, and takes nothing
    std::filesystem::create_directories(path, ignored);
}

std::vector<std::string> MapFolder::List() const {
    std::vector<std::string> names = Files::List(path);
    std::erase_if(names, [](const std::string& name) { return !IsMapName(name); });
    return names;
}

bool MapFolder::Has(const std::string& name) const { return IsMapName(name) && Files::Exists(path + "/" + name); }

std::optional<std::string> MapFolder::Read(const std::string& name) const {
    if (!IsMapName(name)) return {};
    // A link could lead to any file of the player's, and a pipe would never open.
    const int file = open((path + "/" + name).c_str(), O_RDONLY | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC);
    if (file < 0) return {};
    struct stat about {};
    bool good = fstat(file, &about) == 0 && S_ISREG(about.st_mode) && std::size_t(about.st_size) <= most_bytes;
    std::string text(good ? about.st_size : 0, 0);
    for (std::size_t done = 0; good && done < text.size();) {
        const ssize_t more = read(file, text.data() + done, text.size() - done);
        // read may deliver less than was asked for, hence the loop; 0 means that the file has
        // shrunk meanwhile, and counts as a failure.
        good = more > 0;
        done += more;
    }
    close(file);
    return good ? std::optional(std::move(text)) : std::nullopt;
}

bool MapFolder::Write(const std::string& name, const std::string& text) const {
    return IsMapName(name) && Files::Write(path + "/" + name, text);
}
bool MapFolder::Remove(const std::string& name) const { return IsMapName(name) && Files::Remove(path + "/" + name); }
