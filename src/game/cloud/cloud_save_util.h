// Who this player is, on which device and channel, as every request to the account servers tells it. A channel has either the maker's
// own accounts, with mail address and password, or accounts of its own.
#pragma once

#include "game/sdk/channel_manager.h"

struct CloudSaveUtil {
    // Of the last login or registration, as they went over the wire. The password is never stored from here.
    inline static std::string account, email, password;
    inline static bool isValidEmail = false;
    inline static std::string needVerityEmail;  // the address that waits for its letter to be answered
    inline static std::string _uid;             // of the maker's account, after a login
    inline static std::uint32_t tolva_uid = 0;

    static std::string uid();                      // names the player; empty until one has logged in
    static void SetUid(const std::string& value);  // nothing happens on a channel with accounts of its own
    static std::string pf_id();                    // the channel's name
    static std::string mac();                      // names this device, for good
    static std::string version();
    static std::string sign();
    static std::string GetSign(const std::string& rowString);
    static std::string GetSaveId() { return pf_id() + "_" + uid(); }
    static bool HasLogin();
    static void Reset();   // at a logout
    static void Forget();  // all that is kept in memory, for another build or another folder of saves
    static bool IsChangeChnnelSupported() { return false; }
    static void SetAndroidUid(const std::string& targetUID);

    static bool UserNoticeAgreed() { return Preferences::GetInt("CloudSaveUserNotice") == 1; }
    static void SetUserNoticeAgreed(bool agreed) { Preferences::SetInt("CloudSaveUserNotice", agreed); }
    static std::string GetAccounByEmail(const std::string& address) { return Preferences::GetText("email_" + address); }
    static void SetAccounByEmail(const std::string& address, const std::string& name) { Preferences::SetText("email_" + address, name); }

    // By a channel's user id: whether the server knows it as it is, or only with the channel's name before it.
    static OrderedMap<std::string, bool>& ChannelUidRegDic();
    static std::string IsAddChannelUidData() { return Preferences::GetText("ChannelUidData"); }
    static void SetIsAddChannelUidData(const std::string& json) { Preferences::SetText("ChannelUidData", json); }
    static void LoadChannelUidRegDic();
    static void SaveChannelUidRegDic();
    static void AddChannelUidData(const std::string& uid, bool isReg);
    static void ClearCache();

    // By a channel's name: how its save ids are shown, with "_id" for what follows the name. These raise an error without their file.
    static const OrderedMap<std::string, std::string>& DefineCloudSaveID();
    static std::string GetDefineCloudSaveChannelId(const std::string& channelName);
    static bool TryGetDefineCloudSaveChannelId(const std::string& saveLocalID, std::string& channelName, std::string& defineCloudSaveId);
};
