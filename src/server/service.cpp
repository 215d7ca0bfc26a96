/*
 * Takes a packet apart, finds the handler for its call number and runs it inside a database
 * transaction. Call hands the packet to Direct, which answers by itself, asks Accounts or
 * RealNames, or unpacks a relay through ToCentre or ThroughGateway. The functions for letters and
 * links go to Registry instead, but through the same Attempt, which turns exceptions into result
 * codes. Handlers can therefore throw a Refusal at any depth. The inner call number and a new
 * session's cookie travel back in the Answer that is passed along by reference.
 */
#include "server/service.h"

#include <sstream>
#include <utility>

#include "protocol/digests.h"

namespace server {

namespace {

constexpr std::size_t longest_report = 8192;
constexpr std::int64_t reports_kept = 10'000;
constexpr std::uint32_t token_check_size = 8;  // two numbers; a login's four texts are never so short

// The packet's type alone says it: there is no result code in the body.
NetPack NotLoggedIn() {
    NetPack reply;
    reply.SetType(NetPack::TYPE_OFFLINE);
    return reply;
}

}  // namespace

// A Refusal is caught inside the transaction's function, which then ends normally, so Transaction
// sees an exception only for real errors. Those are printed and become Unknow_error, whatever they
// were.
std::optional<Err> Service::Attempt(const std::function<void()>& work) {
    std::optional<Err> refused;
    try {
        context.database.Transaction([&] {
            HeedTheClock();
            try {
                work();
            } catch (const Refusal& refusal) { refused = refusal.code; }
        });
    } catch (const std::exception& error) {
        std::fprintf(stderr, "error: %s\n", error.what());
        return Err::Unknow_error;
    }
    return refused;
}

// Once a clock that was ahead has been set right, whatever was noted meanwhile lies far in the future. It counts as noted now, so that
// nobody waits longer for it than anybody else.
void Service::HeedTheClock() {
    const std::int64_t now = context.Now();
    // last_call starts at the greatest possible number, so the first call after a start goes on to
    // the updates too, and mends what an earlier run noted. Later only a clock that has gone back
    // gets past here: with 5000 at the last call and 1400 now, a session begun at 5000 counts as
    // begun at 1400.
    if (now >= std::exchange(last_call, now)) return;
    Database& database = context.database;
    // A lock may rightly end in the future, but no later than lock_time from now, so that is its
    // bound instead of now.
    database.Run("UPDATE accounts SET locked_until = ?1 WHERE locked_until > ?1", {now + Accounts::lock_time});
    database.Run("UPDATE sessions SET began = ?1 WHERE began > ?1", {now});
    database.Run("UPDATE sent_letters SET sent = ?1 WHERE sent > ?1", {now});
    database.Run("UPDATE new_devices SET taken = ?1 WHERE taken > ?1", {now});
    database.Run("UPDATE devices SET freed = ?1 WHERE freed > ?1", {now});
}

Service::Answer Service::Call(std::string packet, const std::string& cookie) {
    NetPack request(std::move(packet));
    Answer answer{.packet = {}, .cookie = {}, .call = RpcEnum(request.OpCode())};
    // Direct may already have replaced answer.call with the relayed one, so a refusal still
    // reports what was really asked. The cookie is left empty then, even if one had been set.
    if (const std::optional<Err> refused = Attempt([&] { answer.packet = Direct(request, cookie, answer).Bytes(); }))
        return {Reply(*refused).Bytes(), "", answer.call};
    return answer;
}

// ThroughGateway comes back here with the same request, already read past the relay's own numbers.
// So the cases must read on from where the request stands, and choose by answer.call, not by the
// packet's op code.
NetPack Service::Direct(NetPack& request, const std::string& cookie, Answer& answer) {
    if (request.Size() < NetPack::HEADER_SIZE || request.Type() != NetPack::TYPE_TCP) return Reply(Err::Convert_err);
    NetPack reply;  // for the calls that have no result code
    switch (answer.call) {
        using enum RpcEnum;
        case Rpc_get_meta:
            reply.WriteInt32(0);
            reply.WriteString(settings().address.host);
            reply.WriteUInt16(std::uint16_t(settings().address.port));
            return reply;
        case Rpc_timestamp: reply.WriteInt64(context.Now()); return reply;
        case Rpc_login_bulletin: reply.WriteString(public_files.Read("bulletin.txt").value_or("").substr(0, 65535)); return reply;
        case Rpc_file_update_list: return ListFiles(request);
        case Rpc_log: {
            const auto [data, device, version, channel] = ReadTexts<4>(request);
            return Report("log", device + " " + version + " " + channel + " " + data);
        }
        case Rpc_check_identity:
            // One call number serves two steps, told apart by the body's size: exactly 8 bytes
            // begin a session and yield its cookie, anything else is read as a login.
            if (request.BodySize() != token_check_size) return accounts.LogIn(request, settings().address);
            answer.cookie = accounts.BeginSession(request);
            return Reply(Err::Success);
        case Rpc_login_relay_to_center: answer.call = RpcEnum(request.ReadUInt16()); return Reply(ToCentre(answer.call, request));
        case Rpc_gateway_relay: return ThroughGateway(request, cookie, answer);
        case Rpc_center_nric_set: return real_names.Set(request, accounts.OfSession(cookie));
        case Rpc_center_nric_birthday: return real_names.Get(request, accounts.OfSession(cookie));
        case Rpc_nric_online_time_set: return real_names.SetPlayTime(request, accounts.OfSession(cookie));
        case Rpc_nric_online_time_get: return real_names.GetPlayTime(request, accounts.OfSession(cookie));
        case Rpc_nric_copy_to: {
            // Copy needs an account, so a request without a session ends here. The four calls
            // above pass the session's account on even if there is none.
            const std::optional<Account> asker = accounts.OfSession(cookie);
            return asker ? real_names.Copy(request, *asker) : NotLoggedIn();
        }
        default: return Reply(Err::Is_forbidden);
    }
}

// No session is looked up for these calls. Their handlers return a bare code, which Direct wraps
// in a reply.
Err Service::ToCentre(RpcEnum call, NetPack& request) {
    switch (call) {
        using enum RpcEnum;
        case Rpc_center_account_reg: return registry.Register(request);
        case Rpc_center_account_reg_force: return registry.RegisterChannelAccount(request);
        case Rpc_center_reg_if2: return registry.IsRegistered(request);
        case Rpc_center_isvalid_bind_info: return registry.IsConfirmed(request);
        case Rpc_center_bind_info: return registry.AskNewAddress(request);
        default: return Err::Is_forbidden;
    }
}

NetPack Service::ThroughGateway(NetPack& request, const std::string& cookie, Answer& answer) {
    answer.call = RpcEnum(request.ReadUInt16());
    const std::int64_t claimed = request.ReadUInt32();
    ExpectWhole(request);
    // The account id in the packet is only a claim. It must equal that of the cookie's session,
    // and Saves gets the session's account: with a session of account 7 and a claim of 8, the
    // answer is NotLoggedIn.
    const auto as_owner = [&](NetPack (Saves::*call)(NetPack&, const Account&)) {
        const std::optional<Account> asker = accounts.OfSession(cookie);
        return asker && asker->id == claimed ? (saves.*call)(request, *asker) : NotLoggedIn();
    };
    switch (answer.call) {
        using enum RpcEnum;
        case Rpc_file_update_list:
        // Only these two go back to Direct, so a relay inside a relay is refused and the two
        // functions can't call each other without end.
        case Rpc_log: return Direct(request, cookie, answer);
        case Rpc_game_check_forbid: {
            // The order counts: gems stand before items in the packet, and declarators are
            // evaluated from left to right, which function arguments needn't be.
            const int gems = request.ReadInt32(), items = request.ReadInt32();
            const auto [figures] = ReadTexts<1>(request);
            return Report("progress", "account " + std::to_string(claimed) + " (unproved), gems " + std::to_string(gems) + ", items " +
                                          std::to_string(items) + " " + figures);
        }
        case Rpc_save_check_mac: return as_owner(&Saves::CheckDevice);
        case Rpc_save_unbind_mac2: return as_owner(&Saves::FreeDevice);
        case Rpc_save_upload_binary: return as_owner(&Saves::Upload);
        case Rpc_save_download_binary: return as_owner(&Saves::Download);
        case Rpc_save_get_time_info: return as_owner(&Saves::TimeInfo);
        default: return Reply(Err::Is_forbidden);
    }
}

NetPack Service::ListFiles(NetPack& request) const {
    const auto [version, folder] = ReadTexts<2>(request);
    const std::vector<std::string> names = public_files.List(folder);
    NetPack reply;
    reply.WriteUInt32(std::uint32_t(names.size()));
    for (const std::string& name : names) {
        reply.WriteString(name);
        // A file that can't be read any more is listed with the hash of an empty one, so the
        // number of entries still matches the count written first.
        reply.WriteUInt32(protocol::FileHash(public_files.Read(name).value_or("")));
    }
    return reply;
}

// Reports are for people to read: anybody can send one, so none of them bans anybody.
NetPack Service::Report(const char* kind, std::string text) {
    // The limit is in bytes and covers what the caller put in front, so a long report loses its
    // end. The min keeps resize from padding a short one.
    text.resize(std::min(text.size(), longest_report));
    context.database.Run("INSERT INTO reports (came, kind, text) VALUES (?, ?, ?)", {context.Now(), std::string(kind), text});
    // This relies on the insert just before it: if that got id 10005, the ids up to 5 go and
    // 10,000 remain.
    context.database.Run("DELETE FROM reports WHERE id <= last_insert_rowid() - ?", {reports_kept});
    return Reply(Err::Success);
}

// The code may be returned or thrown as a Refusal, and the thrown one wins, as code is then still
// unset.
Err Service::CodeOf(const std::function<Err()>& work) {
    Err code{};
    const std::optional<Err> refused = Attempt([&] { code = work(); });
    return refused.value_or(code);
}

Err Service::AskConfirmation(const std::string& address) {
    return CodeOf([&] { return registry.AskConfirmation(address); });
}

Err Service::AskNewPassword(const std::string& address) {
    return CodeOf([&] { return registry.AskNewPassword(address); });
}

std::string Service::PageOfLink(const std::string& link) {
    std::string page;
    // The result is dropped on purpose: after a refusal or an error the page stays empty, just as
    // for an unknown link.
    Attempt([&] { page = registry.PageOf(link); });
    return page;
}

Err Service::FulfilLink(const std::string& link, const std::string& old_address, const std::string& password) {
    return CodeOf([&] { return registry.Fulfil(link, old_address, password); });
}

bool Service::ShowsLog(const std::string& device) const {
    // The file is read anew each time, so a change to it counts at once. Names are separated by
    // any white space, a missing file lists nobody, and an empty device never matches.
    std::istringstream listed(ReadFile(settings().folder / "debug_devices.txt").value_or(""));
    for (std::string one; listed >> one;)
        if (one == device) return true;
    return false;
}

}  // namespace server
