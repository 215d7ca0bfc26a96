// A save in a few numbers. It goes to the server with each upload, and the difference of two tells what a download would take away.
#pragma once

#include "game/cloud/save_counts.h"

struct CloudSaveGameData;

class CloudSaveExtraData {
public:
    int GameSession = 0;  // runs won on this device, whichever save is summed up
    int Gem = 0, ItemTotal = 0, HeroTotal = 0, SkinTotal = 0, SkillTotal = 0, PetTotal = 0;

    static CloudSaveExtraData CreateExtraData(const CloudSaveGameData& record);  // as far as the record goes
    static int GetPassTimes();

    CloudSaveExtraData operator-(const CloudSaveExtraData& other) const;  // what the other lacks
    CloudSaveExtraData operator+(const CloudSaveExtraData& other) const;

    bool GetHasPositiveValue() const;             // a hero, skin, skill or pet
    std::string ToString() const;                 // how many of each
    std::string GetExceptRMBPayDescribe() const;  // the same without what is sold for money

private:
    CloudSaveExtraData WithCounts(const CloudSaveExtraData& other, int sign) const;
    Unlocks unlocks;  // not sent
};

// "heroes: 2, pets: 1": each term with its count, unless that is 0.
std::string ListCounts(std::initializer_list<std::pair<const char*, std::size_t>> counts);
