#pragma once

#include <string>

// What the template of a hero is called: "c00" to "c14".
inline std::string HeroTemplateName(int hero) { return (hero < 10 ? "c0" : "c") + std::to_string(hero); }
