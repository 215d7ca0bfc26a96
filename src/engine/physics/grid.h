// Finds what lies in an area without looking at the rest.
#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/physics/outline.h"

namespace engine {

// What the grid needs to know of a thing.
struct Filed {
    Vec2 low, high;  // its bounds
    // The squares it was last filed under; right below left means that it is in no list.
    int left = 0, bottom = 0, right = -1, top = -1;
    // Number of the last visit that came upon it. Visits count from 1, so a new thing counts as
    // not yet seen.
    std::uint32_t visit = 0;

    bool Overlaps(Vec2 l, Vec2 h) const { return low.x <= h.x && l.x <= high.x && low.y <= h.y && l.y <= high.y; }
};

// Squares of two units, folded onto a fixed number of lists.
template <class T> class Grid {
public:
    // To be called whenever the bounds have changed; it costs little while the thing stays in the
    // same squares. The old entries must go before the new squares are stored, because Remove
    // finds the lists by them.
    void File(T* thing) {
        const int left = Square(thing->low.x), bottom = Square(thing->low.y), right = Square(thing->high.x), top = Square(thing->high.y);
        if (left == thing->left && bottom == thing->bottom && right == thing->right && top == thing->top) return;
        Remove(thing);
        thing->left = left, thing->bottom = bottom, thing->right = right, thing->top = top;
        EachList(*thing, [&](std::vector<T*>& list) { list.push_back(thing); });
    }
    void Remove(T* thing) {
        // Two squares may fold onto one list, which then holds the thing twice; one entry is taken
        // out for each square, just as File put one in.
        EachList(*thing, [&](std::vector<T*>& list) {
            const auto at = std::find(list.begin(), list.end(), thing);
            if (at == list.end()) return;
            *at = list.back();
            list.pop_back();
        });
        // Marks it as filed nowhere, so a second Remove does nothing.
        thing->right = thing->left - 1;
    }

    // Everything whose bounds overlap the area, once, in no order that one may rely on.
    template <class See> void Visit(Vec2 low, Vec2 high, const See& see) { Look(low, high, ++visits, see); }
    // The same for an area that travels: only the squares on its way are looked into.
    template <class See> void Visit(Vec2 low, Vec2 high, Vec2 way, const See& see) {
        // One piece for each 8 units begun: a way of 20 by 4 gives int(2.5) + 1 = 3 pieces.
        const float longest = std::max(std::abs(way.x), std::abs(way.y));
        const int pieces = int(std::min(longest / 8, 1000.f)) + 1;
        // All pieces share one number, so a thing that lies on several is seen once.
        const std::uint32_t visit = ++visits;
        for (int i = 0; i < pieces; ++i) {
            const Vec2 from = way * (float(i) / float(pieces)), to = way * (float(i + 1) / float(pieces));
            Look(low + Lower(from, to), high + Higher(from, to), visit, see);
        }
    }

private:
    static constexpr int folds = 4096;

    // Rounds down on both sides of zero: 3 is in square 1, -0.5 in square -1. The clamp keeps the
    // result within an int.
    static int Square(float at) { return int(std::floor(Clamp(at, -1e6f, 1e6f) / 2)); }
    // Square (3, 2) goes to list 125. Negative squares wrap as unsigned numbers, so x = -1 in row
    // 0 goes to 4095.
    static std::uint32_t Fold(int x, int y) { return (std::uint32_t(x) + std::uint32_t(y) * 61u) % folds; }
    // A list also holds things from far squares that fold onto it, hence the test of bounds. see
    // must not file or remove things while the lists are walked, and a visit started inside it
    // renumbers them, so that this one may show them again.
    template <class See> void Look(Vec2 low, Vec2 high, std::uint32_t visit, const See& see) {
        const auto look = [&](const std::vector<T*>& list) {
            for (T* thing : list) {
                if (thing->visit == visit || !thing->Overlaps(low, high)) continue;
                thing->visit = visit;
                see(thing);
            }
        };
        look(large);
        const int left = Square(low.x), bottom = Square(low.y), right = Square(high.x), top = Square(high.y);
        // Beyond 4096 squares the folding would come back to the same lists, so each is looked
        // through once.
        if (Large(left, bottom, right, top, folds))
            for (const auto& list : lists) look(list);
        else
            for (int y = bottom; y <= top; ++y)
                for (int x = left; x <= right; ++x) look(lists[Fold(x, y)]);
    }
    // Up to 1000001 squares a side are possible, and their product doesn't fit an int.
    static bool Large(int left, int bottom, int right, int top, std::int64_t most) {
        return std::int64_t(right - left + 1) * (top - bottom + 1) > most;
    }
    template <class Look> void EachList(const Filed& f, Look look) {
        if (f.right < f.left) return;
        // 16 by 16 squares still go into the lists, 17 by 16 into large. This depends on the
        // stored squares alone, so Remove looks where File has put it.
        if (Large(f.left, f.bottom, f.right, f.top, 256)) return look(large);
        for (int y = f.bottom; y <= f.top; ++y)
            for (int x = f.left; x <= f.right; ++x) look(lists[Fold(x, y)]);
    }

    std::vector<std::vector<T*>> lists = std::vector<std::vector<T*>>(folds);
    std::vector<T*> large;
    std::uint32_t visits = 0;
};

}  // namespace engine
