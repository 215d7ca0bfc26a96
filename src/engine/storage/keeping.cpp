#include "engine/storage/keeping.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <mutex>
#include <set>
#include <utility>

#include "engine/storage/disk.h"

namespace engine {

static int claimed = -1;  // the open folder: the system closes it with the program

bool FolderClaim::Take(const std::string& folder) {
    Release();
    Disk::MakeFolder(folder);
    claimed = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // A device that knows no locks, or a folder that can't be opened, keeps nobody from playing.
    if (claimed < 0 || flock(claimed, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
    Release();
    return false;
}

void FolderClaim::Release() {
    if (claimed >= 0) close(std::exchange(claimed, -1));
}

static std::mutex lock;
static std::set<std::string> kept;

std::string SecondCopy::Of(const std::string& path) { return path + ".copy"; }
void SecondCopy::Keep(const std::string& path) {
    const std::lock_guard hold(lock);
    kept.insert(path);
}
bool SecondCopy::IsKept(const std::string& path) {
    const std::lock_guard hold(lock);
    return kept.contains(path);
}

}  // namespace engine
