// A text on a window or in the world that follows the player's language.
#pragma once

#include <functional>
#include <string>

#include "engine/core/behaviour.h"

namespace engine {

// Shows what its term says, each time it appears, unless somebody has written something else there since.
class Translated : public Behaviour {
public:
    std::string term;  // "ui/buy"

    void WhenEnabled() override;
    void Say(const std::string& other_term);

    static void SetReader(std::function<std::string(const std::string& term)> reader);  // in the language of the moment

private:
    std::string shown;
};

}  // namespace engine
