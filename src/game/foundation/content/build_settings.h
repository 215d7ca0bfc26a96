// What is decided when the game is built for somebody: keys of its files, addresses of servers. content/settings.json, shipped as it is.
#pragma once

#include <string>

struct BuildSettings {
    static std::string Text(const std::string& name);  // empty if it isn't set
    static int Number(const std::string& name, int otherwise = 0);
    static bool Yes(const std::string& name);
    static std::string Key(const std::string& name);  // raises an error if it isn't set: nothing is ever enciphered without a key

    static bool Load(const std::string& file);     // in place of the shipped ones
    static bool LayOver(const std::string& file);  // on top of all others, such as a server's client.json; "" takes it away
    static void Set(const std::string& name, const std::string& value);
    static void Set(const std::string& name, int value);
};
