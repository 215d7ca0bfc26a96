// What something costs, in a window: for each material its picture, how many it takes, and how many the player holds.
#pragma once

#include "game/game.h"

class ItemBluePrint;

inline std::string GemPrice(int gems) { return "<sprite=icon_gem> " + std::to_string(gems); }  // on a button

// On a golden button that takes gems. It is plain while the purse lacks them: gold is for what can be had.
class GemButton : public Behaviour {
public:
    int price = 0;

    void EveryFrame() override;

private:
    bool gold = true;
};

struct CostItem {
    Template item;  // a pickable
    int needed = 0, held = 0;
    bool blueprint = false;  // its picture carries that of what it makes

    static std::vector<CostItem> Of(const OrderedMap<Template, int>& materials);   // with what the player holds now
    static std::vector<CostItem> OfResearch(const Ref<ItemBluePrint>& blueprint);  // the blueprint first, if one is needed
};

// A row is like the template "cost_row": child 0 the picture with the flag as its first child, child 1 the numbers.
struct CostRows {
    static constexpr Colour lacking = Colour::Hex(0xff4a5a);

    // The list's first child is the first row, and the pattern of the others. Rows that are left over are hidden.
    // Answers whether all of it is there: only then is the button that takes it golden.
    static bool Show(const Ref<Object>& list, const std::vector<CostItem>& costs, bool gems_held = false);
    static void Fill(const Ref<Object>& row, const CostItem& cost, bool gems_held = false);  // else gems show only their price
    static void Write(const Ref<Text>& text, int needed, int held, bool show_held = true);   // red if too few are held
};
