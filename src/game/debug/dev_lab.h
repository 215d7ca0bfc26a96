// For the developers' own tools.
#pragma once

#include <string>

namespace DevLab {

struct ChannelConf {
    static constexpr const char* data_related_scene = "DataRelated";
};

struct ChannelUtils {
    enum ProductType { Other, Skin, PlantPot, Gems, RebornCard, FishChips };
    static ProductType GetProductType(const std::string& productName);  // by its key in the catalogue
};

}  // namespace DevLab
