// The orders of the test checkout, in a file: one that the player has accepted stays open until the game confirms its grant.
#pragma once

#include "game/game.h"

struct TestOrder {
    enum State { asked, accepted, confirmed };
    std::string id, productId, time;
    State state = asked;
};

struct OrderBook {
    std::vector<TestOrder> orders;
    int written = 0;  // orders ever

    static OrderBook Load();
    bool Save() const;
    TestOrder& Add(const std::string& productId);
    TestOrder* Find(const std::string& id);
};
