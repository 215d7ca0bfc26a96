// Renders what sounds/ and tunes/ describe.
#pragma once

#include <set>
#include <string>

class Mistakes;

// Into OUT/sounds, with an index. What is there already and would sound the same is kept. Answers the names.
std::set<std::string> PackSounds(const std::string& content, const std::string& out, Mistakes& mistakes);

// Length, peak and loudness of whatever begins so, and the melody of tunes.
std::string Hear(const std::string& content, const std::string& name);
