// Web pages, opened in the device's own browser.
#pragma once

#include <string>

#include "engine/core/event.h"

namespace engine {

bool IsWebAddress(const std::string& address);  // http or https, without blanks or control letters
bool OpenAddress(const std::string& address);   // refuses anything else; without a screen nothing is opened
Event<void(std::string)>& OnAddressOpened();

}  // namespace engine
