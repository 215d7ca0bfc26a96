#pragma once

#include <functional>
#include <string>

// What the login server has to say to everybody. No screen asks for it.
struct BulletinUtil {
    static void RequestBulletin(std::function<void(std::string)> onSuccess);  // called only if there is something
};
