// All of a player's lasting progress as it travels between the device and the server.
#pragma once

#include <memory>
#include <string>

struct UlvoGameData;
class ItemData;
class StatisticData;
class SettingData;
class TaskDatas;
class SandboxMaps;
class SandboxConfigData;

struct CloudSaveGameData {
    int serialzedVersion = 1;
    std::string cloudSaveId;  // the account that it belongs to; empty: none yet
    std::shared_ptr<UlvoGameData> gameData;
    std::shared_ptr<ItemData> itemData;
    std::shared_ptr<StatisticData> statisticData;
    std::shared_ptr<SettingData> settingData;
    std::shared_ptr<TaskDatas> taskData;
    std::shared_ptr<SandboxMaps> maps;
    std::shared_ptr<SandboxConfigData> sandboxConfig;  // never filled

    static std::shared_ptr<CloudSaveGameData> CreateNew();             // of somebody who has never played
    static std::shared_ptr<CloudSaveGameData> CreateFromPlayerPref();  // all but `gameData` are the device's live records, not copies
    // None if it is damaged, or lacks one of its records. Raises an UnknownName for one that a newer version has made.
    static std::shared_ptr<CloudSaveGameData> Read(const std::string& json);
    std::string ToJson() const;

    int GetProgressScope() const;  // runs won
    int GetPassCount(const CloudSaveGameData&) const { return GetProgressScope(); }
    void CoverPlayerPref() const;  // the device gets this progress in place of its own

private:
    bool Complete() const;
};
