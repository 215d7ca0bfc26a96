// What things cost. Deeper down they cost more, and who knows how to haggle pays half the listed price less.
#pragma once

#include <climits>

// The sellers agree on that much, and differ in the details.
struct PriceRule {
    enum Defence { by_level, as_listed, by_wave };

    float per_level = .12f;        // surcharge for each level beyond the second, from the fourth on
    float most = 1000;             // surcharge
    int raised_up_to = INT_MAX;    // dearer things get the discount, but no surcharge
    bool spares_extremes = false;  // what is free or costs a thousand and more is priced by hand; the rest never falls below 1
    bool rounds_change = false;    // the change is cut to whole coins, not the sum: a discount is then a coin smaller
    Defence defence = by_level;
};

struct Price {
    static constexpr PriceRule of_items{.spares_extremes = true, .defence = PriceRule::as_listed};
    static constexpr PriceRule of_stands{.spares_extremes = true, .defence = PriceRule::by_wave};
    // The vending machine, the boy with the cups, the smith: nobody knows before what he gets.
    static constexpr PriceRule of_surprises{};
    static constexpr PriceRule of_containers{.raised_up_to = 198, .rounds_change = true};
    // Statues, mercenaries, and who makes one forget.
    static constexpr PriceRule of_services{.per_level = .1f, .most = 1, .rounds_change = true};

    static int Here(int listed, const PriceRule& rule);
    static int Inflated(int price);           // doubled in a run with inflation
    static int InflatedInDungeon(int price);  // ... but not in the hero room or a tutorial
};
