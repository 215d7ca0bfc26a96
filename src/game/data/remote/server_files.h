// Copies of the file server's folders: settings, announcements, mails. What differs from the server's list is fetched beside the old
// file, compared with the listed checksum, and only then takes its place.
#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

class SvrFileASync {
public:
    using Action = std::function<void()>;

    std::atomic<bool> IsDone = false;
    bool IsDeleteLocalFiles = false;           // what the server doesn't list any more goes, too
    std::vector<std::string> ServerFileNames;  // as it last listed them: "A/x.json" for the folder A/

    // Both folders end with "/". One refresh after the other. The actions are called on the main thread; the first is kept until another
    // one is given, `failed` hears of a lost reply and of a pass that broke off.
    void Refresh(const std::string& svrFolder, const std::string& localFolderRoot, Action afterDownLoadAction = {}, Action failed = {});

    static SvrFileASync &Promotion(), &Config(), &MailboxConfig(), &NewConfig(), &EmailConfig(), &ErrorCodeConfig();

    static bool PlainPath(const std::string& name, const std::string& folder);  // it stays below that folder, whatever the server says

private:
    void End(bool good);

    Action after, broken;
};

// The same once, without a word about its end: it deletes nothing, and the game stands still while it downloads.
struct SvrFileSync {
    static void Refresh(const std::string& destFolder);
    // False, and the old file stays, unless the whole of it came and has that checksum.
    static bool SafeDownload(const std::string& fileUrl, const std::string& localName, std::uint32_t hash);
};
