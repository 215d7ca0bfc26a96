// A drum of tickets: fill it with weighted things, draw as often as you like.
#pragma once

#include <sstream>

#include "game/foundation/random/rg_random.h"

// Draws one of several values with a chance in proportion to its weight. AddItem fills the list
// and keeps the total of the weights beside it, and GetResult draws a number below that total and
// walks the list to the item it falls on. A draw removes nothing, so the chances stay the same
// until AddItem or Clear.
template <class T> class LotteryMachine {
public:
    struct LotteryItem {
        T value;
        int weight;
    };

    LotteryMachine() = default;
    explicit LotteryMachine(RGRandom& random) : Random(&random) {}

    // Not owned: the stream has to outlive the machine's draws.
    RGRandom* Random = nullptr;  // its owner's

    void AddItem(T value, int weight) {
        weightOverall += weight;
        itemList.push_back({std::move(value), weight});
    }
    // Nothing to draw gives an empty value.
    T GetResult() {
        if (!Random) return LogError("LotteryMachine: 未设置RGRandom"), T();
        const int r = Random->Range(0, weightOverall);
        int sum = 0;
        // With weights 6 and 14 the draw is 0 to 19: 0 to 5 gives the first item, 6 to 19 the
        // second. An item of weight 0 is passed over.
        for (const LotteryItem& item : itemList)
            if (r < (sum += item.weight)) return item.value;
        return T();
    }
    T GetResult(RGRandom& random) {
        // The stream stays set, so later calls without an argument draw from it too.
        Random = &random;
        return GetResult();
    }
    void Clear() { weightOverall = 0, itemList.clear(); }

    std::string ToString() const {
        std::ostringstream text;
        text << "[";
        for (const LotteryItem& item : itemList) {
            text << "{value: '";
            // A value that can't be printed itself must have a printable member `name`.
            if constexpr (requires { text << item.value; })
                text << item.value;
            else
                text << item.value.name;
            text << "' probability: '" << float(item.weight) / weightOverall << "'}";
        }
        text << "]";
        return text.str();
    }

private:
    std::vector<LotteryItem> itemList;
    int weightOverall = 0;
};
