// What the player has set on this device, and what its accounts have told about themselves.
#pragma once

#include "game/game.h"

// Lookups by account come in two kinds: Find tells of an unknown account by returning false,
// Number turns it into 0. The setters change the record in memory alone, so a caller has to call
// Save afterwards, or the next Load throws the change away.
class SettingData {
public:
    static constexpr int MaxLevel = 2;  // of the screen's shaking

    // The reference holds until Load, SetData or NewData puts another record in place; a pointer
    // from Shared keeps the old one alive beyond that.
    static SettingData& data();                    // loaded at its first use
    static std::shared_ptr<SettingData> Shared();  // the same, for whoever keeps it
    // Takes a copy, so later changes to the caller's record don't show here. Nothing is written
    // yet.
    static void SetData(const SettingData& record);
    static void Load();
    static void Save();
    // Defaults take the place of all values, and the file is written at once.
    static void NewData();

    int shakeLevel = 1;
    bool sandboxFlyable = false;
    // Where the controls lie, from their corner of a canvas of 1280 x 720.
    Vec2 movePosition{260, 140}, skillPosition{-40, 120}, weaponPosition{-40, 260}, attackPosition{-260, 140}, specialPosition{-260, 315};
    std::int64_t lastSendEmailTime = 0;

    // By account.
    OrderedMap<std::string, std::int64_t> account2Birthday;  // ticks
    OrderedMap<std::string, std::string> account2Name;
    OrderedMap<std::string, std::uint32_t> account2PersonId;
    OrderedMap<std::string, int> account2ThisDayTime, account2ResetAdditionDay, account2ResetPurchaseDay, account2PurchaseTotal;
    OrderedMap<std::string, std::uint8_t> account2ChangeCount;

    bool arrowDismiss() const { return false; }
    // An account without an entry leaves birthday as the caller set it.
    bool GetBirthday(const std::string& account, std::int64_t& birthday) const { return Find(account2Birthday, account, birthday); }
    void SetBirthday(const std::string& account, std::int64_t birthday) { account2Birthday[account] = birthday; }
    bool GetPersonName(const std::string& account, std::string& name) const { return Find(account2Name, account, name); }
    void SetPersonName(const std::string& account, const std::string& name) { account2Name[account] = name; }
    bool GetPersonID(const std::string& account, std::uint32_t& id) const { return Find(account2PersonId, account, id); }
    void SetPersonID(const std::string& account, std::uint32_t id) { account2PersonId[account] = id; }
    int GetThisDayTime(const std::string& account) const { return Number(account2ThisDayTime, account); }
    void SetThisDayTime(const std::string& account, int value) { account2ThisDayTime[account] = value; }
    int GetResetAddtionTimeDay(const std::string& account) const { return Number(account2ResetAdditionDay, account); }
    void SetResetAddtionTimeDay(const std::string& account, int value) { account2ResetAdditionDay[account] = value; }
    int GetResetPurchaseDay(const std::string& account) const { return Number(account2ResetPurchaseDay, account); }
    void SetResetPurchaseDay(const std::string& account, int value) { account2ResetPurchaseDay[account] = value; }
    int GetPurchaseTotal(const std::string& account) const { return Number(account2PurchaseTotal, account); }
    void SetPurchaseTotal(const std::string& account, int value) { account2PurchaseTotal[account] = value; }
    // The count passes through Number's int and back; a stored value lies within 0 to 255, so the
    // cast loses nothing.
    std::uint8_t GetRealNameChangeCount(const std::string& account) const { return std::uint8_t(Number(account2ChangeCount, account)); }
    void SetRealNameChangeCount(const std::string& account, std::uint8_t value) { account2ChangeCount[account] = value; }

private:
    template <class M, class V> static bool Find(const M& map, const std::string& account, V& value) {
        const auto found = map.find(account);
        if (found == map.end()) return false;
        value = found->second;
        return true;
    }
    // Zero stands for a missing account too: GetPurchaseTotal can't tell one that is unknown from
    // one stored as 0. The search goes by find, so asking adds no entry.
    template <class M> static int Number(const M& map, const std::string& account) {
        const auto found = map.find(account);
        return found == map.end() ? 0 : found->second;
    }
};
