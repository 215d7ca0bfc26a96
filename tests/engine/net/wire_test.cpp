/*
 * Checks that NetReader gives back what ToWire wrote, and that it tells a record that ends too
 * early from one whose content it refuses.
 */
#include "engine/net/wire.h"

#include <climits>
#include <cmath>

using namespace engine;

namespace {

struct Sample {
    int id = 0, player = 0;
    Vec2 at;
    bool yes = false;
    std::string text;
    // One list serves writing and reading, so both keep the same order.
    void Fields(auto& wire) { wire(id, player, at, yes, text); }
};

TEST(Wire, ARecordComesBackAsItWasWrittenAndEveryShorterOneIsCutShort) {
    const std::string bytes = ToWire(Sample{INT_MIN, -1, {1.5f, -2}, true, "moth"});
    Sample read;
    ASSERT_TRUE(NetReader(bytes)(read));
    EXPECT_TRUE(read.id == INT_MIN && read.player == -1 && read.at == Vec2(1.5f, -2) && read.yes && read.text == "moth");
    // Starts at 0: an empty record counts as cut short too.
    for (std::size_t size = 0; size < bytes.size(); ++size) {
        NetReader reader(std::string_view(bytes).substr(0, size));
        EXPECT_TRUE(!reader(read) && reader.CutShort()) << size;
    }
}

TEST(Wire, AWildNumberSpoilsTheRecordButIsNoCut) {
    // The last is finite, yet refused for its size.
    for (const float wild : {NAN, INFINITY, -1e30f}) {
        const std::string bytes = ToWire(wild);
        NetReader reader(bytes);
        float read = 1;
        EXPECT_FALSE(reader(read) || reader.CutShort()) << wild;
    }
}

}  // namespace
