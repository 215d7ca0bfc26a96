// Which texts will do as a new password: for the game's windows, and for the server, which doesn't trust them.
#pragma once

#include <string_view>

enum class PasswordFlaw { none, blank, too_short, too_long };

// Letters are counted as the game's fields count them: one outside the basic plane is two.
constexpr PasswordFlaw FlawOf(std::string_view password) {
    int letters = 0;
    for (const char c : password) {
        const auto byte = static_cast<unsigned char>(c);
        letters += byte >= 0xF0 ? 2 : (byte & 0xC0) != 0x80;
    }
    return password.find(' ') != password.npos ? PasswordFlaw::blank
           : letters < 6                       ? PasswordFlaw::too_short
           : letters > 31                      ? PasswordFlaw::too_long
                                               : PasswordFlaw::none;
}
