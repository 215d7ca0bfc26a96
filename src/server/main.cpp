/*
 * Starts the server from the command line and ends it on a signal. main sets up the signals, reads
 * the options and hands them to Run, which listens first, then builds the service, installs the
 * content, writes the client's settings and serves. A signal handler makes an event descriptor
 * readable, and the web server is given that descriptor to learn when to stop. Errors from all of
 * these steps end up in main, which prints them and returns 1.
 */
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/eventfd.h>
#include <sys/stat.h>

#include <charconv>
#include <csignal>

#include "server/web_server.h"

using namespace server;

namespace {

constexpr const char* help = R"(Usage: serve [DIR] [OPTION]...

Accounts, cloud saves and remote files for Duskward. Everything is kept in DIR (else ~/.local/share/duskward-server).
It speaks unenciphered HTTP: run it only on a network that you trust (docs/server.md).

  --listen HOST:PORT   where it listens (else 127.0.0.1:7030); 0.0.0.0 for the whole network, port 0 for any that is free
  --confirm-mail       an account is made only when the link in its letter is opened; letters go to DIR/outbox
  --channel-accounts   allow the accounts of channels. They have no password: whoever knows a name gets in
  --limits             games ask for real names, and limit the time, the nights and the purchases of minors
  --help               this text
)";

const int told_to_end = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);  // can be read once a signal has come

// Whoever insists ends it at once. A terminal that closes may say so twice, and doesn't insist.
void HearSignal(int) {
    // After the first signal a hangup is ignored, while SIGINT and SIGTERM get back their default
    // action: a second Ctrl-C kills the process without waiting for answers.
    std::signal(SIGHUP, SIG_IGN);
    for (const int number : {SIGINT, SIGTERM}) std::signal(number, SIG_DFL);
    eventfd_write(told_to_end, 1);
}

// The address to listen on is kept apart from settings.address, the one that players use. They
// differ when the server listens on the whole network or on port 0.
struct CommandLine {
    Settings settings;
    Address listen{"127.0.0.1", 7030};
    bool limits = false, wants_help = false;
};

// The last colon parts host and port, so "::1:7030" gives the host "::1" and the port 7030. The
// host then gets the brackets that a URL needs.
Address ReadAddress(const std::string& text) {
    const std::size_t colon = text.rfind(':');
    std::uint16_t port = 0;
    const char* end = text.data() + text.size();
    // Without a colon, npos + 1 is 0 and the parser starts at the text's beginning; the check
    // below refuses it all the same. The 16-bit type makes 70000 an error, and comparing stop with
    // end refuses "80x".
    const auto [stop, error] = std::from_chars(text.data() + (colon + 1), end, port);
    if (colon == text.npos || colon == 0 || error != std::errc() || stop != end) throw std::invalid_argument("--listen needs HOST:PORT");
    const std::string host = text.substr(0, colon);
    return {host.find(':') != host.npos && !host.starts_with('[') ? "[" + host + "]" : host, port};
}

// XDG_DATA_HOME counts only if it is an absolute path. Without HOME, the folder is made below the
// current one.
fs::path UsualFolder() {
    const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    return (data && *data == '/' ? fs::path(data) : fs::path(home ? home : ".") / ".local/share") / "duskward-server";
}

// A missing word after --listen is passed on as an empty text, which ReadAddress refuses. One
// folder may be named; a second one ends in the same error as an unknown option. The folder is
// made absolute, so the path printed for the client works from anywhere.
CommandLine ReadCommandLine(int argc, char** argv) {
    CommandLine given;
    for (int i = 1; i < argc; ++i) {
        const std::string word = argv[i];
        if (word == "--help")
            given.wants_help = true;
        else if (word == "--listen")
            given.listen = ReadAddress(++i < argc ? argv[i] : "");
        else if (word == "--confirm-mail")
            given.settings.confirm_mail = true;
        else if (word == "--channel-accounts")
            given.settings.channel_accounts = true;
        else if (word == "--limits")
            given.limits = true;
        else if (word.starts_with('-') || !given.settings.folder.empty())
            throw std::invalid_argument("there is no option \"" + word + "\"; --help lists them");
        else
            given.settings.folder = fs::absolute(word);
    }
    if (given.settings.folder.empty()) given.settings.folder = UsualFolder();
    return given;
}

// Under which others on the network find this computer.
std::string NetworkAddress() {
    char text[INET_ADDRSTRLEN] = "127.0.0.1";
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return text;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        // An interface may have no address at all, so the pointer is tested first. Masked with
        // both flags, the value equals IFF_UP only for an interface that is up and isn't the
        // loopback.
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || (one->ifa_flags & (IFF_UP | IFF_LOOPBACK)) != IFF_UP) continue;
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof text);
        break;
    }
    freeifaddrs(all);
    return text;
}

void Run(CommandLine given) {
    // Comes first because port 0 becomes a real number only by listening, and the address made
    // from it must be in the settings before the service gets them.
    WebServer web(given.listen);
    // ReadAddress has already put "::" into brackets, so this is the only form to compare with.
    const bool everywhere = given.listen.host == "0.0.0.0" || given.listen.host == "[::]";
    const Address address = given.settings.address = {everywhere ? NetworkAddress() : given.listen.host, web.Port()};
    const fs::path client_file = given.settings.folder / "client.json";
    Service service(given.settings);
    // The content is looked for beside the program itself, whatever the current folder is.
    service.files().Install(fs::read_symlink("/proc/self/exe").parent_path() / "packed/server", address, given.limits);
    WriteClientSettings(client_file, address, service.keys());
    std::printf("Duskward's server answers at %s. To play with it:\n./play --server '%s'\n", address.Url().c_str(), client_file.c_str());
    web.Serve(service, told_to_end);
}

}  // namespace

int main(int argc, char** argv) try {
    umask(077);  // whoever can read the folder can take an account
    // Writing to a connection that the other side has closed would otherwise kill the process; now
    // the write just fails.
    std::signal(SIGPIPE, SIG_IGN);
    for (const int number : {SIGINT, SIGTERM}) std::signal(number, HearSignal);
    // signal returns the handler that was set before. If hangups were being ignored, they are
    // ignored again.
    if (std::signal(SIGHUP, HearSignal) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // started by nohup
    // Line by line, even into a pipe or a log file, so that the address and the notes about
    // letters show at once.
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    const CommandLine given = ReadCommandLine(argc, argv);
    if (given.wants_help)
        std::fputs(help, stdout);
    else
        Run(given);
} catch (const std::exception& error) {
    std::fprintf(stderr, "error: %s\n", error.what());
    return 1;
}
