/*
 * Gives the test behaviours their one longer method and describes their fields and methods to the
 * engine.
 */
#include "actors.h"

namespace engine {

// The hook is noted first, so it is heard even if it then destroys, hides or throws.
void Teller::Say(const std::string& what) {
    heard.push_back(Name() + " " + what + (number ? " " + std::to_string(number) : ""));
    if (removes == what) DestroyNow(object());
    if (hides == what) object()->SetActive(false);
    if (breaks == what) throw std::runtime_error("broken in " + what);
}

CLASS(Teller, Behaviour) {
    FIELDS(number, breaks, removes, hides);
    METHODS(Called);
}
RECORD(Pouch) { FIELDS(coins, things); }
CLASS(Carrier, Behaviour) {
    FIELDS(weight, pouch, hand, list, by_name);
    FIELD(friend_, "friend");
}

}  // namespace engine
