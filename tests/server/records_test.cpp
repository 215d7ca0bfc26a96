// What the server keeps for players, and who may have it.
#include <random>

#include "service_fixture.h"

namespace {

using Records = ServiceTest;
// Characters 7 to 14 of such a number are the birthday, here 2010-03-15. The last one may be an X.
const std::string number = "11010120100315123X";

// The key says for whom the name is kept: an account's Uid, which needs that account's session, or
// a device's own text, which needs none.
std::string SetName(const std::string& key, const std::string& id = number, const std::string& name = "张小灯") {
    return Packet(Rpc_center_nric_set, {id, name, key});
}

TEST_F(Records, OnlyItsOwnersCookieOpensASave) {
    const Player ada = Join("ada@example.org"), eve = Join("eve@example.org");
    EXPECT_EQ(Ask(DownloadOf(ada), ada).code, Err::Record_cannot_find);
    // The length is given because the text holds a zero byte: without it the string would end
    // after "any". 3 + 1 + 5 + 1 makes 10.
    const std::string save("any\0bytes\xFF", 10);
    EXPECT_EQ(Ask(UploadOf(ada, save), ada).code, Err::Success);

    const std::string hers[] = {
        DownloadOf(ada), UploadOf(ada, "forged"), ToGateway(Rpc_save_check_mac, ada.id, {ada.Uid(), "None", "other"}),
        ToGateway(Rpc_save_get_time_info, ada.id, {ada.Uid(), "None"}), ToGateway(Rpc_save_unbind_mac2, ada.id, {"phone" + ada.Uid()})};
    // Five packets in ada's name with four cookies each: none, another player's, one of the right
    // length that was not given out, and a piece of SQL.
    for (const std::string& packet : hers)
        for (const std::string& cookie : {std::string(), eve.cookie, std::string(64, 'f'), std::string("' OR 1=1 --")})
            EXPECT_EQ(Ask(packet, {.cookie = cookie}).code, Err::Offline) << &packet - hers << " " << cookie;
    // With her own account in the relay, and the other's user id and sign in the body.
    EXPECT_EQ(Ask(ToGateway(Rpc_save_download_binary, eve.id, {ada.Uid(), "None", "eve's", Sign(ada), "2.2.1"}), eve).code,
              Err::Record_cannot_find);
    // Here the account and the cookie are right and only the sign is another player's, which is
    // enough to refuse.
    EXPECT_EQ(Ask(ToGateway(Rpc_save_download_binary, ada.id, {ada.Uid(), "None", "phone", Sign(eve), "2.2.1"}), ada).code,
              Err::Sign_failed);
    // The save must come from the disk now, and it is still the first one, so no "forged" upload
    // got through. Her cookie outlives the restart as well.
    Restart();
    EXPECT_EQ(SaveOf(ada), save);
}

TEST_F(Records, ASaveHasFourMegabytesAtMostAndNoOlderGameTouchesIt) {
    const Player ada = Join("ada@example.org");
    // 4 << 20 is 4194304 bytes; a single byte more is refused.
    const std::string largest(4 << 20, 's');
    EXPECT_EQ(Ask(UploadOf(ada, largest, "2.10"), ada).code, Err::Success);
    EXPECT_EQ(Ask(UploadOf(ada, largest + "s", "2.10"), ada).code, Err::Record_upload_failed);
    // Versions are compared number by number: 9 is less than 10, though as text "2.9.9" would come
    // after "2.10".
    EXPECT_EQ(Ask(UploadOf(ada, "old", "2.9.9"), ada).code, Err::Version_not_match);
    EXPECT_EQ(Ask(DownloadOf(ada, "2.9.9"), ada).code, Err::Version_not_match);
    // EXPECT_TRUE instead of EXPECT_EQ, so that a failure doesn't print four megabytes.
    for (const char* version : {"2.10.0", "3"}) EXPECT_TRUE(Ask(DownloadOf(ada, version), ada).fields.LeftBuf() == largest) << version;
}

TEST_F(Records, NoUploadReplacesASaveThatItDidNotName) {
    const Player ada = Join("ada@example.org");
    // A fixed seed gives the same 1500 deeds in each run, so a failure can be repeated by its
    // number.
    std::mt19937 dice(7);
    std::string held;  // by the server; empty: nothing
    // `seen` is what the device last downloaded and `sent` what it last tried to upload. An upload
    // leaves `seen` as it is, even when it succeeds, as on a device that got no answer.
    struct {
        std::string seen, sent;
    } devices[4];
    int refused = 0, lost_answers = 0;
    for (int deed = 0; deed < 1500; ++deed) {
        auto& [seen, sent] = devices[dice() % 4];
        // `replaced` names the save that the device believes to be there. An empty string says
        // that there was none; no value at all is an older game's upload, which names nothing and
        // is accepted regardless.
        const auto upload = [&](const std::string& save, const std::optional<std::string>& replaced) {
            return Ask(UploadOf(ada, save, "2.2.1", replaced), ada).code;
        };
        // Of sixteen numbers five download, one uploads as an older game, three send again and
        // seven send something new. A device that has sent nothing yet sends something new in
        // place of a repeat.
        const int drawn = dice() % 16;
        if (drawn < 5)
            seen = SaveOf(ada);
        else if (drawn < 6)
            ASSERT_EQ(upload(held = "an older game's " + std::to_string(deed), {}), Err::Success);
        else if (drawn < 9 && !sent.empty()) {  // once more: no answer came
            // A repeat succeeds if the save arrived the first time or if `seen` is still right.
            // Say a device that saw nothing sends "12" and it is stored: its repeat succeeds. If
            // another that saw "12" has since stored "13", the repeat gets Data_repeat and "13"
            // stays.
            const bool came = sent == held, agreed = seen == held;
            ASSERT_EQ(upload(sent, seen), came || agreed ? Err::Success : Err::Data_repeat);
            if (agreed) held = sent;
            lost_answers += came;
        } else {
            // The deed's number makes each new save different, so that equal texts can only mean
            // the same upload.
            sent = std::to_string(deed);
            const bool agreed = seen == held;
            ASSERT_EQ(upload(sent, seen), agreed ? Err::Success : Err::Data_repeat);
            if (agreed) held = sent;
            refused += !agreed;
        }
        ASSERT_EQ(SaveOf(ada), held) << deed;
    }
    // Shows that the dice have reached both cases often enough; otherwise the loop could pass
    // without trying them.
    EXPECT_GT(refused, 100);
    EXPECT_GT(lost_answers, 20);
}

TEST_F(Records, ADeviceHasOneAccountAndOnlyNewOnesWaitForIt) {
    const Player ada = Join("ada@example.org"), bob = Join("bob@example.org"), eve = Join("eve@example.org");
    const auto free = [&](const Player& player) { return Ask(ToGateway(Rpc_save_unbind_mac2, player.id, {"tablet"}), player); };
    EXPECT_EQ(CheckDevice(ada, "tablet"), Err::Record_cannot_find);
    EXPECT_EQ(CheckDevice(bob, "tablet"), Err::Record_mac_already_bind);
    // Bob may free the tablet though ada has it; that is how it changes hands. The wait of a day
    // counts from here.
    EXPECT_EQ(free(bob).code, Err::Success);
    EXPECT_EQ(CheckDevice(bob, "tablet"), Err::Record_cannot_find);
    now += hour;
    // These two have had the tablet before, so they pass it on three times within the same hour
    // without a wait.
    for (const Player& brother : {ada, bob, ada}) {
        EXPECT_EQ(CheckDevice(brother, "tablet"), Err::Record_mac_already_bind);
        EXPECT_EQ(free(brother).code, Err::Success);
        EXPECT_EQ(CheckDevice(brother, "tablet"), Err::Record_cannot_find);
    }
    // An hour of the day is over, so 23 are left: the exchanges in between haven't started it
    // anew. Ada has the tablet at this point and can't free it either.
    for (const Player& waits : {eve, ada}) {
        Reply refused = free(waits);
        EXPECT_EQ(refused.code, Err::Operate_too_often);
        EXPECT_EQ(refused.fields.ReadInt32(), 23 * hour);
    }
    now += 23 * hour;
    // Eve's first session is exactly a day old by now and over, so she needs a new one.
    EXPECT_EQ(free(LogIn(Identify("eve@example.org", Cipher("first-password")))).code, Err::Success);
}

TEST_F(Records, AnAccountTakesThreeNewDevicesADayAndTenInThirty) {
    Player ada = Join("ada@example.org");
    // Logs in again after each step, since a cookie lasts only a day and the test goes on for
    // thirty.
    const auto later = [&](std::int64_t seconds) {
        now += seconds;
        ada = LogIn(Identify("ada@example.org", Cipher("first-password")));
    };
    const auto waits = [&] {
        Reply info = Ask(ToGateway(Rpc_save_get_time_info, ada.id, {ada.Uid(), "None"}), ada);
        info.fields.ReadInt64();
        // Values in braces are read from left to right, so the day's wait comes first and that of
        // the thirty days second, as they stand in the packet.
        return std::vector<std::int64_t>{info.fields.ReadInt32(), info.fields.ReadInt32()};
    };
    for (int device = 1; device <= 10; ++device) {
        EXPECT_EQ(CheckDevice(ada, std::to_string(device)), Err::Record_cannot_find) << device;
        // After the devices 3, 6 and 9 the day is full: an hour later 23 hours are left, and the
        // next three follow when these are over. The refused "one more" isn't counted, or the ten
        // would be reached too early.
        if (device % 3 != 0) continue;
        later(hour);
        EXPECT_EQ(CheckDevice(ada, "one more"), Err::Record_bind_limit);
        EXPECT_EQ(waits(), (std::vector<std::int64_t>{23 * hour, 0}));
        later(23 * hour);
    }
    EXPECT_EQ(CheckDevice(ada, "one more"), Err::Record_bind_max);
    EXPECT_EQ(CheckDevice(ada, "1"), Err::Record_cannot_find) << "it has this one already";
    // The tenth device came on the fourth day, three days after the first ones. Those drop out
    // after thirty, which leaves 27.
    EXPECT_EQ(waits(), (std::vector<std::int64_t>{0, 27 * day}));
    later(27 * day);
    EXPECT_EQ(CheckDevice(ada, "one more"), Err::Record_cannot_find);
}

TEST_F(Records, ARealNameIsItsOwnersAloneAndADevicesIsKeptApart) {
    const Player ada = Join("ada@example.org"), eve = Join("eve@example.org");
    Reply set = Ask(SetName(ada.Uid()), ada);
    ASSERT_EQ(set.code, Err::Success);
    // Midnight UTC of 2010-03-15, in seconds since 1970.
    EXPECT_EQ(set.fields.ReadInt64(), 1268611200);
    EXPECT_EQ(set.fields.ReadByte(), 0);
    const std::uint32_t hash = set.fields.ReadUInt32();
    EXPECT_EQ(set.fields.ReadString(), "张**");

    const std::string hers = Ask(Packet(Rpc_center_nric_birthday, {ada.Uid()}), ada).fields.LeftBuf();
    for (const Player& stranger : {Player(), eve})
        for (const std::string& key : {ada.Uid(), "account " + ada.Uid()})
            EXPECT_EQ(Ask(Packet(Rpc_center_nric_birthday, {key}), stranger).code, Err::Not_found);
    // The hash alone doesn't open ada's entry to eve, even with a session of her own.
    EXPECT_EQ(Ask(Packet(Rpc_nric_copy_to, {hash, eve.Uid()}), eve).code, Err::Not_found);
    for (const Player& stranger : {Player(), eve}) EXPECT_EQ(Ask(SetName(ada.Uid(), "110101198001011234"), stranger).code, Err::Offline);
    EXPECT_EQ(Ask(Packet(Rpc_center_nric_birthday, {ada.Uid()}), ada).fields.LeftBuf(), hers);

    // The same number and name, now kept for a device and without a session. The same hash finds
    // this entry, and eve may copy it to her account, but only with her cookie.
    Ask(SetName("eve's phone"));
    EXPECT_EQ(Ask(Packet(Rpc_nric_copy_to, {hash, eve.Uid()})).code, Err::Offline);
    EXPECT_EQ(Ask(Packet(Rpc_nric_copy_to, {hash, eve.Uid()}), eve).fields.ReadInt64(), 1268611200);
}

TEST_F(Records, ARealNameThatComesAfterItsSessionsEndIsNotLeftToStrangers) {
    const Player ada = Join("ada@example.org");
    now += day;
    // Stored without a session, the name would lie where somebody without a cookie could ask for
    // it. It is refused instead, and the next line finds nothing.
    for (const Player& late : {ada, Player()}) EXPECT_EQ(Ask(SetName(ada.Uid()), late).code, Err::Offline);
    EXPECT_EQ(Ask(Packet(Rpc_center_nric_birthday, {ada.Uid()})).code, Err::Not_found);
    EXPECT_EQ(Ask(SetName(std::string(32, '1')), ada).code, Err::Success) << "the device's own";
}

TEST_F(Records, ARealNameNeedsAPastBirthdayAndChangesOnce) {
    // In turn: nothing, the old form with 15 digits, a 30th of February, a year to come, and a
    // dash within the date. None of them is stored, so "phone" still has its one change below.
    for (const char* wrong : {"", "110101100315123", "110101201002301234", "110101399901011234", "1101012010-3151234"})
        EXPECT_EQ(Ask(SetName("phone", wrong)).code, Err::Invalid) << wrong;
    EXPECT_EQ(Ask(SetName("phone", number, "")).code, Err::Name_format_err);
    // The small x is the same number and no change. The third entry is the one change allowed, so
    // that even the way back to the first number is refused.
    const std::pair<std::string, Err> entries[] = {{number, Err::Success},
                                                   {"11010120100315123x", Err::Success},
                                                   {"110101198001011234", Err::Success},
                                                   {number, Err::Change_times_max}};
    for (const auto& [id, code] : entries) EXPECT_EQ(Ask(SetName("phone", id, "O'Brien")).code, code) << id;
}

TEST_F(Records, FilesAreOnlyThoseBelowTheirFolder) {
    server::WriteFile(settings.folder / "files/A/b/c.json", "abc");
    // Links that lead out of the folder, one to a file and one to a directory. Neither may be
    // listed or followed, so that the list below has a single entry.
    std::filesystem::create_symlink(settings.folder / "keys.json", settings.folder / "files/A/keys.json");
    std::filesystem::create_directory_symlink(settings.folder, settings.folder / "files/A/up");
    const auto list = [&](const std::string& folder) {
        return NetPack(service->Call(ToGateway(Rpc_file_update_list, 0, {"", folder}), "").packet);
    };
    NetPack listed = list("A/");
    EXPECT_EQ(listed.ReadUInt32(), 1u);
    EXPECT_EQ(listed.ReadString(), "A/b/c.json");
    EXPECT_EQ(listed.ReadUInt32(), StringHash::Hash("900150983cd24fb0d6963f7d28e17f72"));
    // The last path is given with its length, since it has a zero byte between the dots and the
    // slash. There is a keys.json directly above the folder, so that a path that got out would
    // find something.
    for (const std::string& out : std::vector<std::string>{"../", "A/../../", "A/up/", settings.folder.string() + "/", {"..\0/", 4}}) {
        EXPECT_EQ(list(out).ReadUInt32(), 0u) << out;
        EXPECT_FALSE(service->files().Read(out + "keys.json")) << out;
    }
    EXPECT_FALSE(service->files().Read("A/keys.json"));
}

TEST_F(Records, CutPacketsAreRefusedAndRandomOnesChangeNothing) {
    const Player ada = Join("ada@example.org");
    Ask(UploadOf(ada, "her save"), ada);
    const std::string whole[] = {UploadOf(ada, "cut"), DownloadOf(ada), SetName("phone"),
                                 ToCentre(Rpc_center_account_reg, {"bob@example.org", Cipher("secret-1")}),
                                 Packet(Rpc_check_identity, {"2.2.1", "Duskward", "ada@example.org", Cipher("first-password")})};
    for (const std::string& packet : whole)
        for (std::size_t length = 0; length < packet.size(); ++length) {
            const Err code = Ask(packet.substr(0, length), ada).code;
            EXPECT_TRUE(code == Err::Convert_err || code == Err::Is_forbidden || code == Err::Token_verify_err)
                << &packet - whole << " " << length;
        }

    std::mt19937 dice(7);
    // 210 ids, each in three wrappings: call 7 is id 2 by way of ToCentre.
    for (int call = 0; call < 3 * 210; ++call) {
        Fields fields;
        for (int count = dice() % 7; count > 0; --count) {
            std::string text(dice() % 20, 0);
            for (char& c : text) c = char(dice());
            // Three in four fields are texts of up to 19 random bytes, zeros and quotes included,
            // the others are numbers.
            fields.push_back(dice() % 4 ? Field(text) : Field(std::uint32_t(dice())));
        }
        const RpcEnum id = RpcEnum(call / 3);
        const std::string packet = call % 3 == 0   ? Packet(id, fields)
                                   : call % 3 == 1 ? ToCentre(id, fields)
                                                   : ToGateway(id, ada.id, fields);
        // A refusal or even a success will do, but not the code for an unknown error. That nothing
        // was changed shows in the save at the end.
        EXPECT_NE(Ask(packet, ada).code, Err::Unknow_error) << call;
    }
    EXPECT_EQ(Ask(Packet(Rpc_gm_cmd, {"anything"}), ada).code, Err::Is_forbidden);
    EXPECT_EQ(SaveOf(ada), "her save");
}

}  // namespace
