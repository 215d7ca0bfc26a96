// The server without its HTTP, with a clock that the test sets, and what a game would send to it.
#pragma once

#include <variant>

#include "protocol/digests.h"
#include "protocol/rsa_util.h"
#include "scratch.h"
#include "server/service.h"

using enum RpcEnum;
using server::day, server::hour, server::minute;

// The fields of a request.
struct Bytes {
    std::string bytes;  // with their count before them, in four bytes
};
using Field = std::variant<std::string, std::uint32_t, Bytes>;
using Fields = std::vector<Field>;

// The relay goes in raw, with no count before it, straight after the op code, so its length has to
// follow from the call. The fields come after it in the order given, and an empty relay adds
// nothing.
inline std::string Packet(RpcEnum call, const Fields& fields, const std::string& relay = {}) {
    NetPack packet;
    packet.SetOpCode(std::uint16_t(call));
    packet.WriteBuf(relay);
    for (const Field& field : fields)
        if (const auto* text = std::get_if<std::string>(&field))
            packet.WriteString(*text);
        else if (const auto* number = std::get_if<std::uint32_t>(&field))
            packet.WriteUInt32(*number);
        else {
            // WriteBuf adds no count of its own, so the four-byte size is written first.
            packet.WriteUInt32(std::uint32_t(std::get<Bytes>(field).bytes.size()));
            packet.WriteBuf(std::get<Bytes>(field).bytes);
        }
    return packet.Bytes();
}

// The call that is meant travels as two bytes ahead of the fields, while the op code names only
// the relay.
inline std::string ToCentre(RpcEnum call, const Fields& fields) {
    NetPack relay;
    relay.WriteUInt16(std::uint16_t(call));
    return Packet(Rpc_login_relay_to_center, fields, relay.Body());
}

// Here six bytes precede the fields: the call in two, then the account in four.
inline std::string ToGateway(RpcEnum call, std::uint32_t account, const Fields& fields) {
    NetPack relay;
    relay.WriteUInt16(std::uint16_t(call));
    relay.WriteUInt32(account);
    return Packet(Rpc_gateway_relay, fields, relay.Body());
}

struct Reply {
    // Needs `fields` declared before `code`, since members are initialised in that order and the
    // code is read out of the fields. That read uses up two bytes, so later reads start at the
    // reply's contents. A packet of type 255 counts as Offline and nothing is read from it.
    explicit Reply(std::string packet) : fields(std::move(packet)), code(fields.Type() == 255 ? Err::Offline : Err(fields.ReadUInt16())) {}
    NetPack fields;
    Err code;
};

struct Player {
    std::uint32_t id = 0;
    std::string cookie = {};
    std::string Uid() const { return std::to_string(id); }
};

class ServiceTest : public testing::Test {
protected:
    void SetUp() override {
        // The settings must be complete before Restart, which hands them to the service. The clock
        // captures the fixture and not a number, so a test that changes `now` moves the server's
        // time too.
        settings.folder = NewFolder("service");
        settings.address = {"127.0.0.1", 7030};
        settings.clock = [this] { return now; };
        settings.weak_password_hashes = true;
        Restart();
    }
    void TearDown() override {
        // The service goes first, so that it is no longer there when its folder is deleted.
        service.reset();
        std::filesystem::remove_all(settings.folder);
    }
    // Folder and clock stay as they were, so the new service starts from what the last one left on
    // disk.
    void Restart() {
        service.reset();
        service.emplace(settings);
    }

    // Keeps only the packet of the answer and drops the cookie, which is why CookieFor calls the
    // service itself. Without a player the cookie sent is empty.
    Reply Ask(const std::string& packet, const Player& as = {}) { return Reply(service->Call(packet, as.cookie).packet); }
    std::string Cipher(const std::string& text) { return RSAUtil::RSAEncrypt(text, service->keys().public_key); }
    // For id 7 the signed text is "uid=7&pf_id=None" plus the salt; its "None" matches the second
    // field of UploadOf and DownloadOf.
    std::string Sign(const Player& player) { return protocol::Sign("uid=" + player.Uid() + "&pf_id=None", service->keys().salt); }

    Err Register(const std::string& address, const std::string& password) {
        return Ask(ToCentre(Rpc_center_account_reg, {address, Cipher(password)})).code;
    }
    Reply Identify(const std::string& account, const std::string& cipher) {
        return Ask(Packet(Rpc_check_identity, {"2.2.1", "Duskward", account, cipher}));
    }
    Err Try(const std::string& address, const std::string& password) { return Identify(address, Cipher(password)).code; }
    // The reads must keep the reply's order: id, a string, a two-byte number, token. The middle
    // two are read only to get past them.
    static std::pair<std::uint32_t, std::uint32_t> IdAndToken(Reply login) {
        EXPECT_EQ(login.code, Err::Success);
        const std::uint32_t id = login.fields.ReadUInt32();
        login.fields.ReadString();
        login.fields.ReadUInt16();
        return {id, login.fields.ReadUInt32()};
    }
    // The second step of a login: the same call as Identify, but with two numbers in place of four
    // strings.
    std::string CookieFor(std::uint32_t id, std::uint32_t token) {
        return service->Call(Packet(Rpc_check_identity, {id, token}), "").cookie;
    }
    Player LogIn(Reply login) {
        const auto [id, token] = IdAndToken(std::move(login));
        return {id, CookieFor(id, token)};
    }
    Player Join(const std::string& address) {
        EXPECT_EQ(Register(address, "first-password"), Err::Success);
        return LogIn(Identify(address, Cipher("first-password")));
    }

    Err CheckDevice(const Player& player, const std::string& device) {
        return Ask(ToGateway(Rpc_save_check_mac, player.id, {player.Uid(), "None", device}), player).code;
    }
    // An older game doesn't say which save it takes the place of.
    std::string UploadOf(const Player& player, const std::string& save, const std::string& version = "2.2.1",
                         const std::optional<std::string>& replaced = {}) {
        Fields fields = {player.Uid(), "None", "phone" + player.Uid(), Sign(player), "{}", Bytes{save}, version};
        // Three cases: no value leaves the field out, an empty save sends an empty string, and
        // other saves send their MD5.
        if (replaced) fields.push_back(replaced->empty() ? "" : protocol::Md5(*replaced));
        return ToGateway(Rpc_save_upload_binary, player.id, fields);
    }
    std::string DownloadOf(const Player& player, const std::string& version = "2.2.1") {
        return ToGateway(Rpc_save_download_binary, player.id, {player.Uid(), "None", "phone" + player.Uid(), Sign(player), version});
    }
    // Reply has already taken the error code, so what is left is the save. The code isn't checked
    // here.
    std::string SaveOf(const Player& player) { return Ask(DownloadOf(player), player).fields.LeftBuf(); }

    // Takes the one letter out of the outbox, and answers the key in its link.
    std::string TakeKey(const std::string& address) {
        const std::string outbox = settings.folder / "outbox";
        const std::vector<std::string> names = engine::Files::List(outbox);
        EXPECT_EQ(names.size(), 1u);
        letter = engine::Files::Read(outbox + "/" + names.at(0)).value();
        // Clearing the outbox lets the next call again expect exactly one letter.
        std::filesystem::remove_all(outbox);
        EXPECT_TRUE(letter.starts_with("To: " + address + "\n")) << letter;
        // Skips the four characters of "key=" and takes the 64 after them.
        return letter.substr(letter.find("key=") + 4, 64);
    }

    // Types this on the letter's page.
    Err Fulfil(const std::string& key, const std::string& password, const std::string& old_address = {}) {
        return service->FulfilLink(key, old_address, Cipher(password));
    }

    std::int64_t now = 1'800'000'000;
    server::Settings settings;
    // Optional because it can be built only once SetUp has filled the settings, and Restart
    // replaces it.
    std::optional<server::Service> service;
    std::string letter;
};
