// Asks the server for new mails alone, without the other settings that a launch fetches.
#pragma once

#include <string>

struct MailBoxUtil {
    static constexpr const char* EmailPath = "Huawei";

    static void FetchEmail();  // once the network has told the time, by which mails are due
    static void NewFetchEmailTest(bool success);

    // The older way: a folder of its own on the file server, with one file.
    static void FetchEmailTest(bool success);
    static void ReadFetchedMails();
};

// Where that folder lies.
struct ConfigEmailsConst {
    static std::string ServerFolder() { return std::string("email/") + MailBoxUtil::EmailPath; }
    static std::string LocalFolder();
};
