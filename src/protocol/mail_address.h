// Which texts the game's windows and the server take for a mail address.
#pragma once

#include <string>

bool IsMailAddress(const std::string& text);  // "name@a.b.org", or with a host's number: "name@[10.0.0.1]"
