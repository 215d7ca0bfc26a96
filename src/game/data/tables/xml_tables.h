// Two small tables that are written as XML.
#pragma once

#include "game/foundation/util/singleton.h"

struct ChestInfo {
    std::vector<std::string> items;
    std::vector<int> rates;
};
class ChestXmlReader : public Singleton<ChestXmlReader> {  // files/chest_data.xml
public:
    void WhenCreated() override { Load(); }
    ChestInfo GetChestInfo(const std::string& chest_level);  // raises an error for a level without an entry
    static ChestInfo Read(const std::string& xml, const std::string& chest_level);

private:
    void Load();
    std::string chest_data;
};

struct WeaponIntroduce {
    std::string info = "null", name = "null";
};
class WeaponIntroduceXmlReader : public SingletonP<WeaponIntroduceXmlReader> {  // files/weapon_introduce.xml
public:
    void WhenStarted() override;
    WeaponIntroduce GetWeaponIntroduce(const std::string& weapon_id) const { return Read(weapon_introduce, weapon_id); }
    static WeaponIntroduce Read(const std::string& xml, const std::string& weapon_id);
    static OrderedMap<std::string, std::string> AllIntroductions();  // by weapon

private:
    std::string weapon_introduce;
};
