// Settings that the maker can change while the game is out: documents that name their own class.
#pragma once

#include "game/game.h"

struct IConfig {
    virtual ~IConfig() = default;
    std::uint32_t CompareValue = 0;  // of several documents of a class the highest one is applied first
    std::string configClassName;
    bool IsForceOrAdd = false;  // it replaces the class's settings, or adds to them
    bool CanMerge = false;
    std::string MyLocalConfigPath;  // the server's folder it came from

    virtual void ForceConfig() {}
    virtual void AddConfig() {}
    virtual void MergeConfig() {}
};

struct ConfigManager {
    // The document of a class that is in force; its own defaults until one arrives.
    template <class T> static std::shared_ptr<T> GetCurrectUseConfig() {
        std::shared_ptr<IConfig>& config = currectUseConfig[typeid(T)];
        if (!config) config = std::make_shared<T>();
        return std::static_pointer_cast<T>(config);
    }
    inline static std::unordered_map<std::type_index, std::shared_ptr<IConfig>> currectUseConfig;
};
