/*
 * Plays the game's client against a running service: packets go out to register, to log in, to
 * trade a token for a cookie and to change an address, and the code of the answer tells what the
 * server made of them. What a player does on a letter's page is called on the service directly,
 * with the key from the letter. Time is `now`, moved by hand, so that a limit can be tried a
 * second before its end and at its end. Changed settings are followed by Restart(), which also
 * shows what outlives the process. The steps of a test build on one another and can't be
 * reordered.
 */
#include <atomic>
#include <thread>

#include "service_fixture.h"

namespace {

using Accounts = ServiceTest;
const std::string ada = "ada@example.org", bob = "bob@example.org";

// The rows go to one service in this order. The eighth makes the account, so the ninth hears that
// it exists already, though it is written in capitals. In the seven before them either the address
// or the password is wrong, not both, so that the code can be traced to its cause.
TEST_F(Accounts, OnlyAMailAddressWithAnEncipheredPasswordRegisters) {
    const std::tuple<std::string, std::string, Err> attempts[] = {
        {"ada", Cipher("secret-1"), Err::Account_format_err},
        {"a'; DROP TABLE accounts; --@example.org", Cipher("secret-1"), Err::Account_format_err},
        {"../../ada@example.org", Cipher("secret-1"), Err::Account_format_err},
        {"ada@example.org\nBcc: x", Cipher("secret-1"), Err::Account_format_err},
        {ada, "", Err::Passwd_format_err},
        {ada, "in-the-clear", Err::Passwd_format_err},
        {ada, Cipher("short"), Err::Passwd_format_err},
        {ada, Cipher("secret-1"), Err::Success},
        {"ADA@example.org", Cipher("secret-2"), Err::Account_repeat}};
    for (const auto& [address, password, code] : attempts)
        EXPECT_EQ(Ask(ToCentre(Rpc_center_account_reg, {address, password})).code, code) << address << " " << password;
    // An account is looked up by its kind, too: ada is there as an email but not as a name.
    EXPECT_EQ(Ask(ToCentre(Rpc_center_reg_if2, {ada, "email"})).code, Err::Success);
    EXPECT_EQ(Ask(ToCentre(Rpc_center_reg_if2, {ada, "name"})).code, Err::Not_found);
    EXPECT_EQ(Ask(ToCentre(Rpc_center_reg_if2, {"' OR '1'='1", "name"})).code, Err::Not_found);
}

TEST_F(Accounts, ALoginNeedsTheRightPasswordAndTenWrongOnesLockItForAMinute) {
    Register(ada, "secret-1");
    const std::string remembered = Cipher("secret-1");
    EXPECT_EQ(Try(bob, "secret-1"), Err::Not_found);
    EXPECT_EQ(Try("' OR 1=1 --", "secret-1"), Err::Not_found);
    // An attempt without a password isn't counted. The next line is the first wrong one and the
    // loop adds eight, which makes nine; if this one counted, too, the right password below would
    // find the account locked.
    EXPECT_EQ(Identify(ada, "").code, Err::Is_forbidden);
    EXPECT_EQ(Identify(ada, "secret-1").code, Err::Account_mismatch_passwd) << "it doesn't decrypt";
    for (int wrong = 2; wrong <= 9; ++wrong) EXPECT_EQ(Try(ada, "guess-it"), Err::Account_mismatch_passwd);
    // The right password sets the count back, so that ten more wrong ones are looked at below
    // before the lock. Its cipher text is made once and may be sent again.
    EXPECT_EQ(Identify(ada, remembered).code, Err::Success);

    for (int wrong = 1; wrong <= 10; ++wrong) EXPECT_EQ(Try(ada, "guess-it"), Err::Account_mismatch_passwd);
    // The lock has to be on the disk, or a restart would allow ten new guesses. A second before
    // the minute is over it refuses even the right password.
    Restart();
    now += minute - 1;
    EXPECT_EQ(Identify(ada, remembered).code, Err::Operate_too_often);
    ++now;
    EXPECT_EQ(Identify(ada, remembered).code, Err::Success);
}

TEST_F(Accounts, ATokenWorksOnceForAMinuteAndItsCookieForADay) {
    const Player other = Join(bob);
    Register(ada, "secret-1");
    const auto [id, token] = IdAndToken(Identify(ada, Cipher("secret-1")));
    // Neither a wrong token nor the right one under another's id uses it up: its owner still gets
    // her cookie afterwards.
    EXPECT_EQ(Ask(Packet(Rpc_check_identity, {id, token + 1})).code, Err::Token_verify_err);
    EXPECT_EQ(CookieFor(other.id, token), "");
    const Player player{id, CookieFor(id, token)};
    EXPECT_EQ(player.cookie.size(), 64u);
    EXPECT_EQ(CookieFor(id, token), "") << "it is used";

    const std::uint32_t late = IdAndToken(Identify(ada, Cipher("secret-1"))).second;
    now += minute;
    EXPECT_EQ(CookieFor(id, late), "");
    // The cookie is a minute old by now, so this takes it to one second less than a day.
    // Record_cannot_find is the good answer here: the session holds, and there is just no save
    // yet.
    now += day - minute - 1;
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Record_cannot_find);
    ++now;
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Offline);
}

TEST_F(Accounts, ChannelAccountsNeedTheirOptionAndNeverOpenAMailAccount) {
    // In registration and login a channel's name travels enciphered, where a mail address is
    // plain, and the password stays empty.
    const auto enter = [&](const std::string& name) { return Ask(ToCentre(Rpc_center_account_reg_force, {Cipher(name), ""})).code; };
    const std::string name = "O'Brien \"7\"";
    Register(ada, "secret-1");
    EXPECT_EQ(enter(name), Err::Is_forbidden);
    EXPECT_EQ(Identify(Cipher(name), "").code, Err::Is_forbidden);

    settings.channel_accounts = true;
    Restart();
    EXPECT_EQ(Identify(Cipher(name), "").code, Err::Not_found);
    EXPECT_EQ(enter(name), Err::Success);
    EXPECT_EQ(enter(name), Err::Account_repeat);
    EXPECT_EQ(Ask(ToCentre(Rpc_center_reg_if2, {name, "name"})).code, Err::Success);
    const Player player = LogIn(Identify(Cipher(name), ""));
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Record_cannot_find);
    EXPECT_EQ(Try(name, "secret-1"), Err::Not_found);
    EXPECT_EQ(service->AskNewPassword(name), Err::Not_found);
    // A name that reads as a mail address is refused. The next line tries the way in without a
    // password on ada's account, with her address plain and enciphered.
    EXPECT_EQ(enter(bob), Err::Is_forbidden);
    for (const std::string& account : {ada, Cipher(ada)}) EXPECT_EQ(Identify(account, "").code, Err::Is_forbidden);

    // Taking the option back ends the sessions it allowed. The clock hasn't moved, so the cookie
    // isn't Offline because of its age.
    settings.channel_accounts = false;
    Restart();
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Offline);
}

TEST_F(Accounts, WithConfirmationTheLettersPageMakesTheAccountWhoeverHasAsked) {
    settings.confirm_mail = true;
    Restart();
    const auto confirmed = [&] { return Ask(ToCentre(Rpc_center_isvalid_bind_info, {ada, "email"})).code; };
    EXPECT_EQ(confirmed(), Err::Not_found);
    // No account is made yet, so a second registration gets the same answer as the first and not
    // Account_repeat. The password sent along opens nothing later; the one from the page does.
    EXPECT_EQ(Register(ada, "a-stranger's"), Err::Email_try_send_please_check);
    EXPECT_EQ(Register(ada, "secret-1"), Err::Email_try_send_please_check);
    const std::string key = TakeKey(ada);
    now += minute;
    Register(ada, "a-stranger's");
    // Two keys are open now. Once the first has made the account, the other is Invalid and can't
    // put its own password in place.
    const std::string later = TakeKey(ada);
    EXPECT_EQ(confirmed(), Err::Invalid);
    EXPECT_EQ(Try(ada, "secret-1"), Err::Not_found);

    EXPECT_EQ(Fulfil(key, "secret-1"), Err::Success);
    EXPECT_EQ(Fulfil(later, "secret-2"), Err::Invalid);
    EXPECT_EQ(confirmed(), Err::Success);
    EXPECT_EQ(Try(ada, "a-stranger's"), Err::Account_mismatch_passwd);
    EXPECT_EQ(Try(ada, "secret-1"), Err::Success);
}

TEST_F(Accounts, AnAddressIsConfirmedByALinkThatLastsAnHour) {
    const Player player = Join(ada);
    EXPECT_EQ(service->AskConfirmation("ada"), Err::Invalid);
    EXPECT_EQ(service->AskConfirmation(bob), Err::Not_found);
    // The longer wait has to come first: at a full hour the link is dead and the address stays
    // unconfirmed, as the second round expects at its start. With a second less it works.
    for (const std::int64_t wait : {hour, hour - 1}) {
        EXPECT_EQ(Ask(ToCentre(Rpc_center_isvalid_bind_info, {ada, "email"})).code, Err::Invalid);
        EXPECT_EQ(service->AskConfirmation(ada), Err::Success);
        EXPECT_EQ(service->AskConfirmation(ada), Err::Operate_too_often);
        now += wait;
        EXPECT_EQ(service->FulfilLink(TakeKey(ada), "", ""), wait < hour ? Err::Success : Err::Invalid);
    }
    EXPECT_EQ(Ask(ToCentre(Rpc_center_isvalid_bind_info, {ada, "email"})).code, Err::Success);
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Record_cannot_find) << "the session goes on";
}

TEST_F(Accounts, ANewPasswordIsChosenOnTheLettersPageAndEndsAllThatTheOldOneBegan) {
    const Player player = Join(ada);
    // This token was given for the old password and is traded in only after the change. The clock
    // stands still in this test, so it isn't age that makes it worthless by then.
    const auto [id, token] = IdAndToken(Identify(ada, Cipher("first-password")));
    EXPECT_EQ(service->AskNewPassword(ada), Err::Success) << "a stranger's wish";
    EXPECT_EQ(service->AskNewPassword(ada), Err::Operate_too_often) << "her own";
    const std::string key = TakeKey(ada);
    for (const std::string& other : {std::string(), std::string(64, '0')}) EXPECT_EQ(service->PageOfLink(other), "");
    EXPECT_EQ(service->PageOfLink(key), "choose_password");
    // A refused password leaves the key in force, so she can try again on the same page.
    for (const char* poor : {"", "short", "with blanks", "much-longer-than-any-password-is-allowed-to-be"})
        EXPECT_EQ(Fulfil(key, poor), Err::Passwd_format_err) << poor;
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Record_cannot_find) << "nothing has changed";

    EXPECT_EQ(Fulfil(key, "new-password"), Err::Success);
    EXPECT_EQ(Fulfil(key, "once-more"), Err::Invalid);
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Offline);
    EXPECT_EQ(CookieFor(id, token), "");
    EXPECT_EQ(Try(ada, "first-password"), Err::Account_mismatch_passwd);
    EXPECT_EQ(Try(ada, "new-password"), Err::Success);
}

TEST_F(Accounts, TheLettersPageEnciphersAsTheGameDoes) {
    if (std::system("node --version >/dev/null 2>&1") != 0) GTEST_SKIP() << "no node to run the page's script";
    const std::string password = "secret/1 + Ü密码", script = settings.folder / "page.js", answer = settings.folder / "answer.txt";
    // The page's own script runs here, with one line added that prints what its encipher()
    // returns, so a change to the page is tried as well. In node, argv[2] is the first argument
    // after the script: the password, then the public key.
    engine::Files::Write(script, engine::Files::Read(SourceFile("content/server/pages/letter.js")).value() +
                                     "process.stdout.write(encipher(process.argv[2], process.argv[3]));");
    // The single quotes keep blanks and other special characters from the shell. None of the
    // quoted texts may hold a single quote itself.
    const std::string command = "node '" + script + "' '" + password + "' '" + service->keys().public_key + "' > '" + answer + "'";
    ASSERT_EQ(std::system(command.c_str()), 0);
    EXPECT_EQ(RSAUtil::RSADecrypt(engine::Files::Read(answer).value(), service->keys().private_key), password);
}

TEST_F(Accounts, NobodyWaitsLongerBecauseTheClockWasAhead) {
    const auto log_in = [&] { return LogIn(Identify(ada, Cipher("first-password"))); };
    const auto free_device = [&](const Player& player) { return Ask(ToGateway(Rpc_save_unbind_mac2, player.id, {"tablet"}), player).code; };
    Join(ada);
    // In the first round the clock goes back under a running service, in the second the service
    // starts afterwards and knows only what it has kept on the disk.
    for (const bool restarts : {false, true}) {
        // The freed device, the new devices, the letter and the wrong guesses get times 300 days
        // ahead. Measured against those, the waits would go on for 300 days once the clock is
        // right again.
        now += 300 * day;
        Player player = log_in();
        CheckDevice(player, "tablet");
        EXPECT_EQ(free_device(player), Err::Success);
        // The round's number makes these devices new in the second round, too; one that the
        // account already has wouldn't count.
        for (const char* device : {"a", "b", "c"}) CheckDevice(player, device + std::to_string(restarts));
        EXPECT_EQ(CheckDevice(player, "one more"), Err::Record_bind_limit);
        EXPECT_EQ(service->AskNewPassword(ada), Err::Success);
        for (int tries = 0; tries < 10; ++tries) Try(ada, "guess-it");
        now -= 300 * day;
        if (restarts) Restart();

        // The lock outlasts the jump back, but only by its usual minute.
        EXPECT_EQ(Try(ada, "first-password"), Err::Operate_too_often);
        now += minute;
        EXPECT_EQ(service->AskNewPassword(ada), Err::Success);
        EXPECT_EQ(Try(ada, "first-password"), Err::Success);
        now += day;
        player = log_in();
        EXPECT_EQ(CheckDevice(player, "one more" + std::to_string(restarts)), Err::Record_cannot_find);
        CheckDevice(player, "tablet");
        EXPECT_EQ(free_device(player), Err::Success);
        // Lets this round's devices drop out of the thirty days in which an account may take ten.
        now += 30 * day;
    }
}

TEST_F(Accounts, AnAccountOfANewDatabaseHasANumberThatNobodyHadBefore) {
    const std::uint32_t first = Join(ada).id, second = Join(bob).id;
    EXPECT_GT(second, first);
    // The service has to close the database before its files are removed. The -wal and -shm files
    // belong to it and must go with it.
    service.reset();
    for (const char* file : {"server.db", "server.db-wal", "server.db-shm"}) std::filesystem::remove(settings.folder / file);
    service.emplace(settings);
    now += hour;
    EXPECT_GT(Join(bob).id, second);
}

TEST_F(Accounts, OneServerWorksWithAFolderAtATime) {
    // `service` still holds the folder. Restart() then shows that the failed attempt hasn't spoilt
    // it for the next one.
    EXPECT_THROW(server::Service{settings}, std::runtime_error);
    Restart();
}

TEST_F(Accounts, ManyTriesAtOnceAreNoMoreThanTen) {
    Register(ada, "secret-1");
    const std::string wrong = Cipher("guess-it");
    std::atomic<int> looked_at = 0;
    {
        // The threads are joined where the vector ends, so looked_at is final when it is compared.
        // Another answer adds 0: however the forty overlap, ten are looked at and thirty turned
        // away.
        std::vector<std::jthread> guesses;
        for (int i = 0; i < 40; ++i) guesses.emplace_back([&] { looked_at += Identify(ada, wrong).code == Err::Account_mismatch_passwd; });
    }
    EXPECT_EQ(looked_at, 10);
}

TEST_F(Accounts, ACrowdOfNewcomersComesBackLaterAndKeepsNobodyOut) {
    Register(ada, "secret-1");
    // The crowd has to outrun the server, or nobody is sent away and the test fails; hence the
    // full password hashes.
    settings.weak_password_hashes = false;
    Restart();
    const std::string cipher = Cipher("secret-1");
    ASSERT_EQ(service->AskNewPassword(ada), Err::Success);
    const std::string key = TakeKey(ada);
    std::atomic<int> made = 0, sent_away = 0;
    {
        std::vector<std::jthread> newcomers;
        for (int i = 0; i < 150; ++i)
            newcomers.emplace_back([&, i] {
                const Err code = Ask(ToCentre(Rpc_center_account_reg, {"new" + std::to_string(i) + "@example.org", cipher})).code;
                made += code == Err::Success, sent_away += code == Err::Login_queue_full;
            });
        while (sent_away == 0 && made < 150) std::this_thread::yield();
        // Reached once a newcomer has been sent away, or when all 150 are made, so that the loop
        // above ends in either case. Whoever has a letter or an account must get through while the
        // crowd is being served.
        EXPECT_EQ(Fulfil(key, "secret-1"), Err::Success) << "she had forgotten it";
        EXPECT_EQ(Identify(ada, cipher).code, Err::Success);
    }
    EXPECT_GE(made, 32);
    EXPECT_GT(sent_away, 0);
    // There is no third answer: if 32 are made, 118 were sent away.
    EXPECT_EQ(made + sent_away, 150);
}

TEST_F(Accounts, AnAddressChangesOnceWithThePasswordAndTheLink) {
    const Player player = Join(ada);
    Join(bob);
    Ask(UploadOf(player, "her save"), player);
    const std::string fresh = "new@example.org", right = Cipher("first-password");
    // The cookie is ada's even where `from` is bob. Join gave both the same password, so `right`
    // is good for either.
    const auto change = [&](const std::string& from, const std::string& password, const std::string& to) {
        return Ask(ToCentre(Rpc_center_bind_info, {from, password, "email", to}), player).code;
    };
    EXPECT_EQ(change(ada, Cipher("guess-it"), fresh), Err::Account_mismatch_passwd);
    EXPECT_EQ(change(ada, "", fresh), Err::Is_forbidden);
    EXPECT_EQ(change(ada, right, bob), Err::BindInfo_already_in_use);
    EXPECT_EQ(change(ada, right, "nowhere"), Err::Account_format_err);
    // Bob's wish for the address comes first, and hers then has to wait.
    EXPECT_EQ(change(bob, right, fresh), Err::Success);
    EXPECT_EQ(change(ada, right, fresh), Err::Operate_too_often);
    EXPECT_EQ(Identify(fresh, right).code, Err::Not_found);

    // Bob's letter would do for her, too: the account is that of whoever logs in there.
    const std::string key = TakeKey(fresh);
    // The wrong password doesn't use up the letter, which works on the next line.
    EXPECT_EQ(Fulfil(key, "guess-it", ada), Err::Account_mismatch_passwd);
    EXPECT_EQ(Fulfil(key, "first-password", ada), Err::Success);
    EXPECT_EQ(CheckDevice(player, "phone"), Err::Offline);
    EXPECT_EQ(Identify(ada, right).code, Err::Not_found);
    EXPECT_EQ(SaveOf(LogIn(Identify(fresh, right))), "her save");
    EXPECT_EQ(change(fresh, right, "third@example.org"), Err::Is_forbidden);
}

}  // namespace
