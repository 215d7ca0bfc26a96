// What the bosses' drawings share: faces, flames, and the frames that each of them has.
#pragma once

#include <array>

#include "pack/art/bosses/boss_poses.h"

namespace art {

// An angry boss keeps its angry colours in every pose.
inline bool raging(Stance s) { return s.elite; }
inline bool attacking(Stance s) { return s.mood == striking || s.mood == casting; }

// Two eyes beside x, under brows that mean it.
inline Art& glare(Art& a, double x, int y, int apart, Ramp iris, Ramp brow, Stance s) {
    for (int side : {-1, 1}) {
        const double eye = x + side * apart / 2.;
        if (s.mood == hurt) {
            a.fill(line({{eye + side * 3, y}, {eye - side * 2, y + 3}, {eye + side * 3, y + 6}}, 2), '0');
            continue;
        }
        a.part(oval(eye - 4.5, y - 1, 9, 9, 2.2), iris, 1, 1).fill(oval(eye - 1.5 - side, y + 1, 4, 6, 2.2), raging(s) ? 'b' : '0');
        a.put(int(eye) - side, y + 2, "W");
        a.part(poly({{eye + side * 7, y - 4}, {eye - side * 5, y + 1}, {eye - side * 5, y + 4}, {eye + side * 7, y - 1}}), brow, 1, 1);
    }
    return a;
}

// Two slanted eyes with a fire behind them.
inline Art& embers(Art& a, double x, double y, double size, Mood mood, char rim, char heart) {
    for (double side : {-size, size}) {
        if (mood == hurt) {
            a.fill(line({{x + side * 9, y - 6 * size}, {x + side * 4, y - 3 * size}, {x + side * 9, y}}, size < 1 ? 1 : 2), rim);
            continue;
        }
        auto eye = [=](double near, double far, double low, double high) {
            auto at = [=](double out, double down) { return std::pair{x + .5 + side * out, y + down}; };
            return poly({at(far, -high), at(near, -high * .38), at(near + 1.5, low), at(far - 1.5, low - 1)});
        };
        a.fill(eye(2.5, 11.5, 2 * size, 8 * size), rim).fill(eye(4.5, 9, .5, 4.5 * size), heart);
    }
    return a;
}

// One eye of somebody seen from the side, who looks to the right.
inline Art& side_eye(Art& a, int x, int y, Ramp iris, Ramp brow, Stance s) {
    if (s.mood == hurt) return a.fill(line({{x, y}, {x + 5, y + 3}, {x, y + 6}}, 2), '0');
    a.part(oval(x, y, 8, 8, 2.2), iris, 1, 1).fill(oval(x + 3, y + 2, 4, 5, 2.2), raging(s) ? 'b' : '0').put(x + 4, y + 3, "W");
    return a.part(poly({{x - 2, y - 3}, {x + 9, y + 1}, {x + 9, y + 4}, {x - 2, y}}), brow, 1, 1);
}

// An open mouth around x, with teeth above and below.
inline Art& maw(Art& a, double x, double y, double w, double h, char throat = 'a') {
    const Shape hole = oval(x - w / 2, y, w, h, 2.6);
    a.fill(hole, '0').fill(hole & oval(x - w / 4, y + h * .55, w / 2, h, 2), throat);
    for (double tooth = x - w / 2 + 2; tooth < x + w / 2 - 2; tooth += 4) {
        a.fill(hole & poly({{tooth, y - 1}, {tooth + 3.2, y - 1}, {tooth + 1.6, y + 4}}), 'W');
        if (h > 7) a.fill(hole & poly({{tooth + 2, y + h + 1}, {tooth + 5, y + h + 1}, {tooth + 3.5, y + h - 3.5}}), 'I');
    }
    return a;
}

// A flame that stands on x, y.
inline Art& blaze(Art& a, double x, double y, double w, double h, int beat, Ramp r = fire) {
    const double lean = beat % 2 ? w * .22 : -w * .18;
    auto tongue = [=](double wide, double high) {
        return oval(x - wide / 2, y - wide, wide, wide, 2) |
               poly({{x - wide / 2, y - wide / 2}, {x + lean * high / h, y - high}, {x + wide / 2, y - wide / 2}});
    };
    return a.fill(tongue(w, h), r.lo).fill(tongue(w * .68, h * .7), r.mid).fill(tongue(w * .36, h * .38), r.hi);
}

inline Art& dead_eye(Art& a, int x, int y, char ink = '0') {
    return a.fill(line({{x, y}, {x + 4, y + 4}}) | line({{x + 4, y}, {x, y + 4}}), ink);
}

// Something that tapers: a tail, a tentacle, a trail of smoke.
inline Shape taper(const Points& spine, double from, double to) {
    std::vector<std::array<double, 3>> discs;
    for (size_t i = 1; i < spine.size(); ++i)
        for (double t = 0; t <= 1; t += .1)
            discs.push_back({std::lerp(spine[i - 1].first, spine[i].first, t), std::lerp(spine[i - 1].second, spine[i].second, t),
                             std::lerp(from, to, (double(i - 1) + t) / double(spine.size() - 1)) / 2});
    return {[=](int x, int y) {
        return std::any_of(discs.begin(), discs.end(), [=](auto d) { return std::hypot(x + .5 - d[0], y + .5 - d[1]) <= d[2]; });
    }};
}

// Pictures laid over each other, each with its pivot so far right of the middle of the lower edge and so far above it.
struct Layer {
    Art art;
    int right, up;
};
inline Art portrait(int w, int h, const std::vector<Layer>& layers) {
    Art a(w, h);
    for (const auto& [art, right, up] : layers) {
        const auto [x, y] = art.marks.at("pivot");
        std::string rows;
        for (int i = 0; i < art.w * art.h; ++i) {
            const char letter = art.at(i % art.w, i / art.w);
            rows += letter == '.' ? ' ' : letter;
            if (i % art.w == art.w - 1) rows += '/';
        }
        a.put(w / 2 + right - x, h - up - y, rows);
    }
    return a;
}

// A boss has a pose before each of its attacks and strikes in two ways. It has every frame once more for its angry half: the look
// NAME_angry.
inline void add_boss(const std::string& name, Art (*body)(Stance), const Art& dead, const std::vector<boss_pose::Pose>& poses) {
    add(name + "_idle", body({}), body({.bob = 1, .beat = 1}));
    add(name + "_run", strides(body, false));
    add(name + "_angry_idle", body({true, angry}), body({true, angry, 1, 1}));
    add(name + "_angry_run", body({true, angry, 0, 0, step[0]}), body({true, angry, -1, 1, step[2]}));
    for (bool mad : {false, true}) {
        const std::string look = name + (mad ? "_angry" : "");
        add(look + "_attack_1", body({mad, striking}));
        add(look + "_attack_2", body({mad, casting}));
        for (const boss_pose::Pose& pose : poses) add(look + "_" + pose.name, Posed(body, pose, mad));
        add(look + "_hurt", body({mad, hurt, 1}));
        add(look + "_dead", dead);
    }
}

// Whom a boss brings along has no elite.
inline void add_minion(const std::string& name, Art (*body)(Stance), const Art& dead) {
    add(name + "_idle", body({}), body({.bob = 1}));
    add(name + "_run", strides(body, false));
    add(name + "_attack", body({.mood = striking}));
    add(name + "_hurt", body({.mood = hurt}));
    add(name + "_dead", dead);
}

}  // namespace art
