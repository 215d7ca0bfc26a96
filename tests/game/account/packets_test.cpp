/*
 * Checks packets, credentials and error texts without any server. Packets are compared byte by
 * byte as they are written, then read back from answers that end too early. Encryption is tried
 * with fresh keys up to the longest text that fits. The error texts share one table and one
 * current language, so the test that changes the language puts it back at the end.
 */
#include "../open_game.h"
#include "game/account/error_texts.h"
#include "game/account/login_api.h"
#include "game/foundation/language/language_util.h"
#include "protocol/rsa_util.h"

namespace {

using namespace std::string_literals;

TEST(Packets, HaveTheBytesThatServersExpect) {
    NetPack packet;
    packet.SetOpCode(13);
    packet.WriteString("abc");
    // The header takes seven bytes: the type 0x87, the operation code in two and the request index
    // in four. A string follows its length in two bytes, here 3 0.
    EXPECT_EQ(packet.Bytes(), "\x87\x0D\0\0\0\0\0\3\0abc"s);

    packet.SetReqIdx(0x01020304);
    // Clear drops the operation code and the body but keeps the request index.
    packet.Clear();
    packet.WriteString("");
    packet.WriteString("暮途");
    packet.WriteInt16(-2);
    packet.WriteBool(true);
    EXPECT_EQ(packet.Bytes(), "\x87\0\0\4\3\2\1\0\0\6\0暮途\xFE\xFF\1"s);
    // The length has 16 bits, so 65535 bytes are the most a string can have.
    EXPECT_ANY_THROW(packet.WriteString(std::string(65536, 'x')));

    NetPack growing(128);
    growing.WriteBuf(std::string(200, 'x'));
    // 128 bytes and the header of 7 make 135; doubled once that is 270, enough for the 207 needed.
    EXPECT_EQ(growing.Buffer().size(), 270u);
    EXPECT_EQ(growing.Type(), 135);
}

TEST(Packets, ReadZerosPastTheirEndAndStayWhereTheyWere) {
    NetPack reply("\xFF\0\0\0\0\0\0\5\0a"s);
    EXPECT_EQ(LoginApi::GetErrCode(reply), Err::Offline);
    // Three bytes are left, too few for four, so the result is zero and the position stays. The
    // string then reads its length 5, gives five zeros and leaves the 'a' for the next read.
    EXPECT_EQ(reply.ReadUInt32(), 0u);
    EXPECT_EQ(reply.ReadString(), std::string(5, '\0'));
    EXPECT_EQ(reply.ReadByte(), 'a');
    EXPECT_TRUE(reply.CutShort());
    NetPack stump("abc"s);
    EXPECT_EQ(LoginApi::GetErrCode(stump), Err::ConnectError);
    EXPECT_EQ(stump.LeftBuf() + stump.Body() + stump.ReadString(), "");
}

TEST(Credentials, AreEncipheredAnewEachTimeOrNotAtAll) {
    const RSAUtil::KeyPair keys = RSAUtil::MakeKeys();
    EXPECT_EQ(keys.public_key.size(), 243u);
    for (const std::string& text : {"暮途-secret"s, std::string(117, 'x')}) {
        const std::string cipher = RSAUtil::RSAEncrypt(text, keys.public_key);
        // The 1024-bit key gives 128 bytes, which are 172 characters in Base64. Padding takes at
        // least 11 of the 128, which leaves 117 for the text; its random part makes each cipher
        // differ.
        EXPECT_EQ(cipher.size(), 172u);
        EXPECT_NE(cipher, RSAUtil::RSAEncrypt(text, keys.public_key));
        EXPECT_EQ(RSAUtil::RSADecrypt(cipher, keys.private_key), text);
        EXPECT_EQ(RSAUtil::RSADecrypt(cipher, keys.public_key), "");
    }
    EXPECT_EQ(RSAUtil::RSAEncrypt(std::string(118, 'x'), keys.public_key), "");
    EXPECT_EQ(RSAUtil::RSAEncrypt("secret", "<RSAKeyValue>no key"), "");

    // Letters are counted, not bytes: 31 of these take 93 bytes. A length of 172 is that of a
    // finished cipher and is left alone.
    for (const auto& [letters, enciphered] : {std::pair(5, false), {6, true}, {31, true}, {32, false}, {172, false}}) {
        std::string password;
        for (int i = 0; i < letters; ++i) password += "灯";
        EXPECT_EQ(LoginApi::TryRSAEncryptPassword(password), enciphered) << letters;
    }
}

TEST(ErrorTexts, ComeFromTheServersTableThenFromTheGameThenFromTheirNames) {
    using Table = ErrorCodeLocalizationArray;
    OpenGame();
    const std::string before = LanguageUtil::CurrentLanguage();
    LanguageUtil::SetCurrentLanguage("Chinese");
    EXPECT_EQ(CloudSaveLocalization::GetMessage(Err::Banned), "操作频繁，请稍后再试");
    EXPECT_EQ(CloudSaveLocalization::GetMessage(Err::Email_format_err), "Email_format_err");
    EXPECT_EQ(CloudSaveLocalization::GetMessage(Err(777)), "777");
    EXPECT_EQ(Table::GetErrorCodeLocalization(Err::Email_format_err), "邮箱格式有误");

    Table::SetLocalizationText("key,Chinese,ChineseTraditional\nBanned,慢一点,\nOffline,,離線\n");
    EXPECT_EQ(Table::GetErrorCodeLocalization(Err::Banned), "慢一点");
    // An empty cell counts as missing, so the game's own text is used.
    EXPECT_EQ(Table::GetErrorCodeLocalization(Err::Offline), "服务器异常，请稍后重新登陆");
    LanguageUtil::SetCurrentLanguage("Chinese (Traditional)");
    EXPECT_EQ(Table::GetErrorCodeLocalization(Err::Offline), "離線");
    EXPECT_ANY_THROW(Table::SetLocalizationText("key\nBanned\nBanned\n"));
    LanguageUtil::SetCurrentLanguage(before);
}

}  // namespace
