/*
 * Splits a text at its first '@', tests the name before it letter by letter, then takes the host
 * apart at its dots. It looks only at the form and asks no server.
 */
#include "protocol/mail_address.h"

#include <algorithm>

namespace {

bool IsDigit(unsigned char c) { return c >= '0' && c <= '9'; }
bool IsLatin(unsigned char c) { return (c | 32) >= 'a' && (c | 32) <= 'z'; }
bool IsOfWord(unsigned char c) { return IsDigit(c) || IsLatin(c) || c == '_' || c == '-' || c > 127; }  // letters of any script
bool Run(std::string_view text, bool (*allowed)(unsigned char), std::size_t least = 1, std::size_t most = std::string::npos) {
    return text.size() >= least && text.size() <= most && std::ranges::all_of(text, allowed);
}

}  // namespace

bool IsMailAddress(const std::string& text) {
    const std::size_t at = text.find('@');
    if (at == text.npos || !Run(text.substr(0, at), [](unsigned char c) { return IsOfWord(c) || c == '.'; })) return false;
    std::string_view host = std::string_view(text).substr(at + 1);
    const bool numbered = host.starts_with('[');
    host.remove_prefix(numbered);
    host.remove_suffix(host.ends_with(']'));

    int labels = 0;
    // Each turn tests one label and drops it with its dot, so the last part is left in host and
    // labels holds the number of dots. "a.b.org" leaves "org" and 2; an empty label, as in
    // "a..org", fails.
    for (std::size_t dot; (dot = host.find('.')) != host.npos; host.remove_prefix(dot + 1), ++labels)
        if (!(numbered ? Run(host.substr(0, dot), IsDigit, 1, 3) : Run(host.substr(0, dot), IsOfWord))) return false;
    return (numbered ? labels == 3 : labels > 0) && (Run(host, IsLatin, 2, 4) || Run(host, IsDigit, 1, 3));
}
