#pragma once

#include <string>

// In a hero's class: AT_LEAST(bows, one_for_each_skin), where a skin has no first entry to fall back on. New skins count by themselves.
inline constexpr int one_for_each_skin = 0;

// What the template of a hero is called: "c00" to "c14".
inline std::string HeroTemplateName(int hero) { return (hero < 10 ? "c0" : "c") + std::to_string(hero); }
