/*
 * Each circle enters a shared list when it starts, fills its ring over delay_end_time, tests the
 * local hero once and is destroyed half a second later. The test reads the list, so a plain circle
 * also spares a hero who stands in another circle that still lives.
 */
#include "game/bosses/safe_area.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/objects/focus.h"

std::vector<Ref<SafeArea>>& SafeArea::SafeAreaList() {
    static std::vector<Ref<SafeArea>> safearea_list;
    std::erase_if(safearea_list, [](const Ref<SafeArea>& circle) { return !circle; });
    return safearea_list;
}

void SafeArea::WhenStarted() {
    SafeAreaList().push_back(this);
    StartRoutine(CountDown());
}

Colour SafeArea::ColourAt(float share) const {
    if (life_color.empty()) return Colour::white;
    // With three colours and a share of .75, last is 2 and before is 1, so the result lies halfway
    // between the second and the third. At a share of 1 the min keeps the index inside.
    const std::size_t last = life_color.size() - 1, before = std::size_t(share * float(last));
    return Lerp(life_color[before], life_color[std::min(before + 1, last)], share * float(last) - float(before));
}

Routine SafeArea::CountDown() {
    const Ref<SpriteRenderer> ring = Find("circle_ring")->Get<SpriteRenderer>();
    for (const double begun = Time::Now();;) {
        const float share = Clamp01(float(Time::Now() - begun) / delay_end_time);
        ring->material.Set("_FillAmount", share);
        ring->material.Set("_Filter", ColourAt(share));
        if (share == 1) break;
        co_await NextFrame{};
    }
    TestHero();
    Destroy(object(), .5f);
}

void SafeArea::TestHero() {
    const Ref<RGController> hero = Focus::OwnHero();
    if (!hero) return;
    // This circle's own radius is applied to the others in the list too.
    const float radius = Get<CircleCollider>()->radius * object()->LocalScale().x;
    const auto holds_hero = [&](const Ref<SafeArea>& circle) { return Distance(circle->Position(), hero->Position()) <= radius; };
    const bool fails = invers ? holds_hero(this) : std::ranges::none_of(SafeAreaList(), holds_hero);
    if (fails && SafeAreaEndCallback) SafeAreaEndCallback(hero);
}

CLASS(SafeArea, Behaviour) {
    FIELDS(invers, delay_end_time, life_color);
    PATHS("circle", "circle_ring");
}
