/*
 * Builds the server's folder in two passes: first everything but the YAML sources is copied, then
 * the documents that need work are written over or beside the copies. The list of branches comes
 * before the rest, since it yields the folders into which shared documents, mails, error texts and
 * promotions go. Later steps read what the first pass copied, so their order matters. Without
 * branches.yaml there are no such folders, and nothing is spread.
 */
#include "pack/server_documents.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "game/account/net_time.h"
#include "game/cloud/config_documents.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/json_util.h"
#include "pack/files.h"

// An entry of mails.yaml.
struct AuthoredMail {
    BaseEmail mail;
    std::optional<GiftPackage> gift;
    std::string due;
};
RECORD(AuthoredMail) { FIELDS(mail, gift, due); }

namespace {

using Branches = OrderedMap<std::string, std::vector<std::string>>;

// Makes one document of all letters: gifts are enciphered into the mail's award, dates become
// ticks, and a digest of the list is added.
std::string MailDocument(const std::vector<AuthoredMail>& letters) {
    constexpr std::int64_t ticks_a_second = 10'000'000;
    EmailConfig document;
    document.configClassName = "NewDynamicConfig.EmailConfig";
    // Each letter is a copy, because its award is filled in here and the caller passes the same
    // list once for every folder.
    for (AuthoredMail letter : letters) {
        if (letter.gift) letter.mail.award = CryptUtil::EncryptDES(JsonUtil::ToJson(*letter.gift), BuildSettings::Key("mail_award_key"));
        // A letter without a date gets the start of 1970; a date that can't be read stops the
        // whole document.
        const std::optional<DateTime> due = DateTime::Parse(letter.due.empty() ? "1970-01-01" : letter.due);
        if (!due) throw std::runtime_error("\"" + letter.due + "\" is no date");
        // A tick is a ten-millionth of a second, so a day's 86,400 seconds are 864,000,000,000
        // ticks.
        document.configEmails.baseEmails.push_back({letter.mail, due->Seconds() * ticks_a_second});
    }
    // The digest covers the compact JSON of the finished list, not the indented document around
    // it, so it has to come after the last letter and before nothing else that changes the list.
    document.configEmails.TargetValue = CryptUtil::GetMD5(JsonUtil::ToJson(document.configEmails.baseEmails));
    return JsonUtil::ToJson(document, true);
}

std::string ErrorDocument(const std::string& csv) {
    ErrorCodeConfig document;
    document.configClassName = "NewDynamicConfig.ErrorCodeConfig";
    document.csvText = csv;
    return JsonUtil::ToJson(document, true);
}

// Runs `work` with a YAML file of content/server/, if it is there.
template <class Record, class Work> void WithSource(const std::string& content, const std::string& name, Mistakes& mistakes, Work work) {
    if (!std::filesystem::exists(content + "/server/" + name)) return;
    mistakes.Catch([&] {
        const Node node = ReadYaml(content + "/server/" + name, "server/" + name);
        try {
            work(FromData<Record>(node.ToData()));
        } catch (const std::runtime_error& error) { node.Fail(error.what()); }
    });
}

// A branch has all documents of "Home", but for those that it has of its own.
void ShareDocuments(const std::string& content, const std::string& packed, const std::vector<std::string>& branch_folders) {
    for (const std::string layer : {"", "with_limits/"}) {
        const std::string tree = layer + "VersionConfigs/BaseConfig", common = content + "/server/" + tree + "/Home/Home_Branch/";
        for (const std::string& file : FilesIn(common, ""))
            for (const std::string& folder : branch_folders)
                if (!std::filesystem::exists(content + "/server/" + tree + folder + file))
                    WriteFile(packed + tree + folder + file, ReadFile(common + file));
    }
}

}  // namespace

void PackServerDocuments(const std::string& content, const std::string& out, Mistakes& mistakes) {
    const std::string packed = out + "/server/", trees = packed + "VersionConfigs/";
    // The YAML files are sources for the steps below and stay behind.
    for (const std::string& file : FilesIn(content + "/server", ""))
        if (!file.ends_with(".yaml")) WriteFile(packed + file, ReadFile(content + "/server/" + file));

    const std::string both_trees[] = {"BaseConfig", CurrentBundleVersion::currentBundleVersion().version};
    std::vector<std::string> branch_folders;  // within a tree
    WithSource<Branches>(content, "branches.yaml", mistakes, [&](const Branches& branches) {
        const std::string list = CryptUtil::EncryptDES(JsonUtil::ToJson(branches), BuildSettings::Key("channel_list_password"));
        for (const std::string& tree : both_trees) WriteFile(trees + tree + "/Master/Channels.json", list);
        // A branch called Home gives "/Home/Home_Branch/". The slashes at both ends let the folder
        // stand directly between a tree and a file name.
        for (const auto& [branch, channels] : branches) branch_folders.push_back("/" + branch + "/" + branch + "_Branch/");
    });
    // Runs before the generated documents are written, so that those replace a shared file of the
    // same name.
    ShareDocuments(content, packed, branch_folders);
    // Writes to BaseConfig alone; mails need the version's tree as well and have their own loop.
    const auto for_everybody = [&](const std::string& name, const std::string& bytes) {
        for (const std::string& folder : branch_folders) WriteFile(trees + "BaseConfig" + folder + name, bytes);
    };
    WithSource<std::vector<AuthoredMail>>(content, "mails.yaml", mistakes, [&](const auto& letters) {
        // A game that asks for its mails alone, after its start, looks only into its version's tree.
        for (const std::string& tree : both_trees)
            for (const std::string& folder : branch_folders) WriteFile(trees + tree + folder + "EmailConfig.json", MailDocument(letters));
    });
    // Reads the packed copy, so the first loop must have run. Without the table no document is
    // made.
    if (const auto csv = Files::Read(packed + "ErrorCode/ErrorCodeLocalization.csv"))
        for_everybody("ErrorCodeConfig.json", ErrorDocument(*csv));

    // A promotion's document looks for its pictures beside itself. Videos are fetched by their own address, and config.json is no document.
    const std::string promotions = packed + "promotion/TapTap/";
    // The capital C counts: config.json doesn't end with "Config.json" and is left out.
    for (const std::string& file : FilesIn(promotions, ""))
        if (file.ends_with("Config.json") || file.ends_with(".png")) for_everybody(file, ReadFile(promotions + file));
}
