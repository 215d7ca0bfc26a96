/*
 * Draws what promotes two made-up games: four images for each, a film of one, and their visitors
 * and wares as sprites. bistro() and post_round() compose a scene for the size they are given,
 * starting from evening() and pasting in moon_cook() or postmoth(). title() turns such a scene
 * into the images, and captioned() writes into the very picture it is handed, so a plain copy must
 * be registered before that. All words go through lettering(), which gets its shapes from
 * capital().
 */
#include <cmath>

#include "pack/art/kit/capitals.h"
#include "pack/art/kit/parts.h"

namespace art {

// Two invented games of the same makers: their visitors in the hero room, and what the file server shows of them.
static Art moon_cook(int sink) {
    Art a(24, 31);
    boots(a, 7, 27, {});
    // Only upper edges take sink. The hem stays at 28, and the apron, 7 - sink high from 20 +
    // sink, still ends at 27, so the body squashes down while the boots stand still.
    a.part(poly({{6, 18 + sink}, {17, 18 + sink}, {19, 28}, {4, 28}}), blue, 1, 2).part(box(8, 20 + sink, 7, 7 - sink), "8WW", 0, 1);
    a.ball(oval(4, 7 + sink, 15, 13, 2), "hiW", 1.2, 1.6)
        .put(8, 12 + sink, "0    0/0    0/c      c/  g  g/   gg")
        .put(15, 10 + sink, "h")
        .put(6, 11 + sink, "h");
    a.part(box(7, 5 + sink, 9, 3) | oval(4, 1 + sink, 7, 5, 2) | oval(9, 0.6 + sink, 6, 5, 2) | oval(13, 1 + sink, 6, 5, 2), "8WW", 1, 1);
    return a.part(box(20, 14 + sink, 1, 10) | oval(19, 11 + sink, 4, 4, 2), steel, 0, 1).rim().outline();
}

static Art postmoth(int flap) {
    Art a(28, 25);
    // A flap of 1 lowers the wing's tip by 3 and its outer edge by 1; the points near the body
    // stay, so the wing turns about it. Mirroring across 28, the picture's width, gives the other
    // one.
    const Shape wing = poly({{13, 13}, {2, 4 + 3 * flap}, {1, 13 + flap}, {5, 21}, {12, 18}});
    a.part(wing | mirror(wing, 28), pink, 1, 2).put(4, 11 + flap, "ii                ii/ih                hi");
    a.ball(oval(9, 7, 10, 16, 2.3), bone, 1.2, 1.8)
        .put(11, 11, "0   0/0   0")
        .part(box(9, 5, 10, 3) | box(15, 7, 6, 1), blue, 1, 1)
        .put(13, 6, "i");
    a.put(9, 1, "I        I/ I      I/  I    I/  I    I").part(box(11, 16, 9, 6), "8WW", 0, 1).put(12, 17, "7     7/ 7 b 7/  7b7");
    return a.rim().outline();
}

static void paste(Art& onto, const Art& a, int x, int y, int zoom = 1) {
    // Walks the enlarged pixels and divides back: at zoom 2, columns 0 and 1 both read source
    // column 0. Empty cells, '.', are skipped so that the ground beneath shows through.
    for (int j = 0; j < a.h * zoom; ++j)
        for (int i = 0; i < a.w * zoom; ++i)
            if (const char c = a.at(i / zoom, j / zoom); c != '.') onto.put(x + i, y + j, std::string(1, c));
}

// Centred on x.
static void lettering(Art& onto, const std::string& words, int x, int y, char colour, int zoom = 1) {
    // The widest capitals take 7 columns and a gap of 1, so 8 for each letter is enough; the 2
    // more, and 9 rows for 7, leave room for the outline.
    Art line(int(words.size()) * 8 + 2, 9);
    int end = 1;
    for (const char letter : words) {
        const std::string form = letter == ' ' ? "  " : capital(letter);
        line.fill(rows(end, 1, form), colour);
        int wide = 0;
        // The longest row between slashes is the letter's width. An L is 5 wide, so the next
        // letter starts 6 further on.
        for (int run = 0; const char c : form) wide = std::max(wide, run = c == '/' ? 0 : run + 1);
        end += wide + 1;
    }
    paste(onto, line.outline(), x - end * zoom / 2, y, zoom);
}

// Needs four characters in bands. Each band is filled from its first row to the bottom and the
// next covers the rest: at h = 96 they start at 0, 19, 38 and 57, so the last is the deepest. The
// stars are scattered by remainders, hence the same in every frame.
static Art evening(int w, int h, const char* bands) {
    Art a(w, h);
    for (int band = 0; band < 4; ++band) a.fill(box(0, band * h / 5, w, h), bands[band]);
    for (int star = 0; star < w / 6; ++star) a.put(star * 53 % w, star * 29 % (h / 2), star % 4 ? "7" : "W");
    return a;
}

// Paints from back to front. The cook is pasted after the wall and before the counter, which hides
// the legs. Everything hangs on ground and x, so that the tall and the wide picture both work.
static Art bistro(int w, int h, double time) {
    Art a = evening(w, h, "01ps");
    const int ground = h * 3 / 4, x = w / 2;
    a.ball(oval(w - 34, 22, 22, 22, 2), cyan, 2, 4).part(oval(-30, ground - 6, w + 60, h, 2), pale, 2, 0);
    for (int crater = 0; crater < 6; ++crater) a.fill(oval(crater * 37 % w, ground + 6 + crater * 7 % 14, 13, 4, 2), '6');
    a.part(box(x - 28, ground - 34, 56, 34), wood, 1, 2).fill(box(x - 23, ground - 26, 46, 18), 'f');
    paste(a, moon_cook(int(time * 3) % 2), x - 12, ground - 33);
    a.part(box(x - 31, ground - 9, 62, 11), wood, 1, 2);
    for (int stripe = 0; stripe < 8; ++stripe) a.part(oval(x - 32 + stripe * 8, ground - 44, 8, 13, 3.4), stripe % 2 ? bone : red, 1, 1);
    // The sine's absolute value throws the gold disc up to 12 rows and brings it back to ground -
    // 14, where its 3 rows rest exactly on the pan at ground - 11.
    a.part(box(x + 13, ground - 11, 13, 2), steel, 0, 1).ball(oval(x + 15, ground - 14 - 12 * std::abs(std::sin(time * 3)), 9, 3, 2), gold);
    return a;
}

static Art post_round(int w, int h) {
    Art a = evening(w, h, "svde");
    for (int house = 0; house * 23 < w; ++house) {
        // The remainder makes the roofs uneven without chance: 0, 11, 5, 16 rows higher for the
        // first four houses.
        const int x = house * 23, top = h - 24 - house * 11 % 17;
        a.part(box(x, top, 20, h) | poly({{x - 2, top}, {x + 10, top - 11}, {x + 22, top}}), dark, 1, 1)
            .put(x + 4, top + 5, "iii     fff/iii     fff/iii     fff");
    }
    for (int letter = 1; letter < 4; ++letter) a.part(box(w / 2 - 18 - letter * 15, h / 2 - 6 + letter * letter, 9, 6), "8WW", 0, 1);
    paste(a, postmoth(0), w / 2 - 14, h / 2 - 18);
    return a;
}

// Whoever sees a page must know that there is no such game.
static Art& captioned(Art& a, const std::string& first, const std::string& second) {
    if (a.w > 100)
        lettering(a, first + " " + second, a.w / 2, 3, 'W', 2);
    else
        lettering(a, first, a.w / 2, 3, 'W'), lettering(a, second, a.w / 2, 12, 'W');
    // The strip goes on before the word, so the scene cannot make it unreadable. Its 11 rows leave
    // one free above and one below the lettering.
    a.fill(box(0, a.h - 11, a.w, 11), '0');
    lettering(a, a.w > 100 ? "A SAMPLE ONLY" : "SAMPLE", a.w / 2, a.h - 10, 'i');
    return a;
}

static void title(const std::string& id, const std::string& first, const std::string& second, std::function<Art(int, int)> scene) {
    const std::string folder = "server/promotion/TapTap/" + id + "/";
    // front stays empty but for its captions; the scene is drawn only for the other two.
    Art tall = scene(64, 88), full = scene(160, 96), front(160, 96);
    add(folder + "back_img.png", full);
    add(folder + "title_img.png", captioned(tall, first, second));
    add(folder + "full_img.png", captioned(full, first, second));
    add(folder + "front_img.png", captioned(front, first, second));
}

static Art receipt() {
    Art a(13, 15);
    a.part(poly({{1, 1}, {12, 1}, {12, 14}, {10, 12}, {8, 14}, {6.5, 12}, {5, 14}, {3, 12}, {1, 14}}), "8WW", 0, 1);
    return a.put(3, 3, "5555555//5555  5//555   5//     bb").outline().centre();
}
static Art dried_fish() {
    Art a(22, 12);
    a.part(poly({{1, 1}, {7, 6}, {1, 11}}), gold, 1, 1).ball(oval(5, 2, 16, 8, 2), "EFI", 1.2, 1.6);
    return a.put(17, 4, "0").put(9, 4, "E E E/E E E/E E E").outline().centre();
}
static Art plant_pot() {
    Art a(18, 20);
    a.part(box(8, 4, 2, 6) | oval(2, 2, 7, 4, 2) | oval(9, 1, 7, 4, 2), green, 1, 1)
        .part(poly({{3, 11}, {15, 11}, {13, 19}, {5, 19}}), wood, 1, 2);
    // The rim is drawn last, over the foot of the stem and the upper edge of the pot.
    return a.part(box(2, 9, 14, 3), wood, 1, 1).outline().centre();
}

SPRITES {
    add("moon_cook_idle", moon_cook(0), moon_cook(1));
    add("postmoth_idle", postmoth(0), postmoth(1));
    title("lunabistro", "LUNA", "BISTRO", [](int w, int h) { return bistro(w, h, 0); });
    title("mothpost", "MOTH", "POST", post_round);
    std::vector<Art> film;
    for (int frame = 0; frame < 36; ++frame) {
        // A fresh scene for each frame, since captioned() writes into it. With steps of a twelfth
        // the cook changes pose every 4 frames.
        Art still = bistro(160, 96, frame / 12.);
        film.push_back(captioned(still, "LUNA", "BISTRO"));
    }
    add("server/promotion/TapTap/lunabistro/sample.mp4", film);

    add("icon_receipt", receipt());
    add("product_fish_chip", dried_fish());
    add("product_plant_pot", plant_pot());
    add("ui_test_stripes", Art(16, 8).fill(box(0, 0, 16, 8), '0').fill(poly({{0, 8}, {8, 0}, {16, 0}, {8, 8}}), 'i'));
}

}  // namespace art
