// Plain data, as content and save files hold it: a tree of objects (in their written order), lists, texts and numbers.
// Include <nlohmann/json.hpp> where you look inside.
#pragma once

#include <nlohmann/json_fwd.hpp>

namespace engine {

using Data = nlohmann::ordered_json;

}  // namespace engine
