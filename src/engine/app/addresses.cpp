/*
 * Checks web addresses and hands them to SDL, telling the listeners of OnAddressOpened first, even
 * in a headless run, which opens nothing and still answers true.
 */
#include "engine/app/addresses.h"

#include <SDL.h>

#include <algorithm>

#include "engine/app/application.h"
#include "engine/core/log.h"

namespace engine {

bool IsWebAddress(const std::string& address) {
    // Taken as unsigned, bytes above 127 pass; as negative chars they would count as blanks.
    return (address.starts_with("http://") || address.starts_with("https://")) &&
           std::none_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
}

Event<void(std::string)>& OnAddressOpened() {
    static Event<void(std::string)> event;
    return event;
}

bool OpenAddress(const std::string& address) {
    if (address.empty()) return false;
    if (!IsWebAddress(address)) return LogWarning("Only web pages are opened, not " + address.substr(0, 80)), false;
    OnAddressOpened()(address);
    return Application::Headless() || SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace engine
