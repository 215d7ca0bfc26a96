// What foes' drawings share: faces that follow their mood, the badges of elites, and how they lie when they are dead.
#pragma once

#include "pack/art/places/places.h"

namespace art::creature {

inline constexpr Ramp snow = "7CW", wax = "FIW", tin = "ABC", soot = "125";

// A stance, and whether it is the last one, or that of a sleeper.
struct Pose : Stance {
    bool fallen = false, asleep = false;
    bool strikes() const { return mood == striking; }
    int swing() const { return beat == 1 ? 1 : beat == 3 ? -1 : 0; }  // to and fro while it runs
    Ramp coat(Ramp plain, Ramp of_elite) const { return elite ? of_elite : plain; }
};

// One scowling eye, four pixels square, that looks to the right; the other one of a pair is its mirror.
inline Art& eye(Art& a, int x, int y, const Pose& p, bool other = false) {
    if (p.fallen) return a.put(x, y, "0  0/ 00/ 00/0  0");
    if (p.asleep) return a.put(x, y + 1, "/0  0/ 00");
    if (p.mood == hurt) return a.put(x, y + 1, other ? "  00/00/  00" : "00/  00/00");
    if (p.strikes()) return a.put(x, y, other ? "  00/00W0/0WW0/ 00" : "00/0W00/0WW0/ 00");
    return a.put(x, y, other ? "  00/0000/0iW0/ 00" : "00/0000/0iW0/ 00");
}
inline Art& eyes(Art& a, int x, int y, int gap, const Pose& p) { return eye(eye(a, x, y, p), x + 4 + gap, y, p, true); }

// Two lights in the dark of a hood or a hole.
inline Art& glare(Art& a, int x, int y, int gap, const Pose& p) {
    const bool shut = p.fallen || p.asleep || p.mood == hurt;
    a.put(x, y, p.fallen ? "7 7/ 7/7 7" : shut ? "/iii" : p.strikes() ? "WW/WWW/WWW" : "i/iii/ iW");
    return a.put(x + 3 + gap, y, p.fallen ? "7 7/ 7/7 7" : shut ? "/iii" : p.strikes() ? " WW/WWW/WWW" : "  i/iii/iW");
}

// Clenched teeth, and a gape when it strikes.
inline Art& mouth(Art& a, int x, int y, int w, const Pose& p) {
    if (p.strikes()) a.fill(oval(x, y - 1, w, 6, 2.6), '0').fill(oval(x + 1, y + 2, w - 2, 2, 2.6), 'b');
    a.fill(box(x, y, w, 1), '0');
    if (!p.fallen)
        for (int tooth = x + 1; tooth < x + w - 1; tooth += 2) a.put(tooth, y + (p.strikes() ? 0 : 1), "W");
    return a;
}

// Its foot stands at x, y; it is six pixels wide.
inline Art& flame(Art& a, int x, int y, int flicker, Ramp r = "ehi") {
    a.part(rows(x - 3, y - 7, flicker % 2 ? "  #/  ##/ ####/######/######/######/ ####" : "   #/  ##/  ###/ #####/######/######/ ####"), r,
           0, 1);
    return a.put(x - 1, y - 4, " W/WW/WW");
}

// Each place dresses its elites in its own way. The badge's lower middle lies at the given point.
using Badge = const char*;
inline constexpr Badge lily = "    x/ x xWx x/ wxxWxxw/ vwxixwv/  vwiwv", frost_crown = "    W/ W  o  W/ o ooo o/ ooonooo/ nnnmnnn",
                       three_flames = "    i/ i iWi i/ hihWhih/ ehhhhhe/  ddddd", crown = " i  i  i/ ii i ii/ hihihih/ hhhbhhh/ ggggggg",
                       grave_lights = " u     u/ uu l uu/ tullltu/  tklkt/  sjjjs", paper_hat = "    W/    w/   iww/   wii/  iiwww",
                       halo = "  iiiii/ i     i/  hhhhh//", horns = " i     i/ i     i/ hi   ih/ ghh hhg/  gg gg";

inline Art finish(Art& a, const Pose& p, Badge badge, int x, int y) {
    if (p.elite && !p.fallen) a.put(x - 4, y - 4, badge);
    return a.rim().outline();
}

enum Fall { topples, belly_up };

// The drawing turned onto its back or upside down, and sunk together on the floor.
inline Art lying(const Art& upright, Fall fall) {
    const int w = fall == topples ? upright.h : upright.w, h = fall == topples ? upright.w : upright.h;
    std::vector<std::string> left;
    for (int y = 0; y < h; ++y) {
        std::string row;
        for (int x = 0; x < w; ++x) row += fall == topples ? upright.at(upright.w - 1 - y, x) : upright.at(x, upright.h - 1 - y);
        if (row.find_first_not_of('.') != row.npos) left.push_back(row);
    }
    // The rows that are most like the one above them go first: faces and edges stay.
    const auto news = [&](std::size_t y) {
        int count = 0;
        for (int x = 0; x < w; ++x)
            if (left[y][x] != left[y - 1][x]) count += left[y][x] == '0' || left[y - 1][x] == '0' ? 3 : 1;
        return count;
    };
    for (const std::size_t high = std::max<std::size_t>(left.size() * 3 / 5, 17); left.size() > high;) {
        std::size_t dullest = 1;
        for (std::size_t y = 2; y + 1 < left.size(); ++y)
            if (news(y) < news(dullest)) dullest = y;
        left.erase(left.begin() + std::ptrdiff_t(dullest));
    }
    Art corpse(w, int(left.size()));
    for (int y = 0; const std::string& row : left) corpse.put(0, y++, row);
    return corpse;
}

// Every frame of a foe, and of its elite if it has one.
inline void add_creature(const std::string& name, Art (*body)(Pose), Fall fall, bool has_elite = true) {
    for (bool elite : {false, true}) {
        if (elite && !has_elite) break;
        const std::string who = name + (elite ? "_elite" : "");
        std::vector<Art> run;
        for (int i = 0; i < 4; ++i) run.push_back(body({{elite, calm, i % 2 ? -1 : 0, i, step[i]}}));
        add(who + "_idle", body({{elite}}), body({{elite, calm, 1}}));
        add(who + "_run", run);
        add(who + "_asleep", body({{elite, calm, 1}, false, true}), body({{elite, calm, 2}, false, true}));
        add(who + "_attack", body({{elite, striking}}));
        add(who + "_hurt", body({{elite, hurt, 1}}));
        add(who + "_dead", lying(body({{elite, calm, 1}, true}), fall));
    }
}

}  // namespace art::creature
