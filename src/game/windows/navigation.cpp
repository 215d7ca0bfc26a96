/*
 * Links each control to its neighbours up, down, left and right from their positions alone. Both
 * public overloads end in Calculate: the one that takes controls drops the null ones and hands
 * their objects to the other, which filters by activity and looks the controls up again. Calculate
 * rewrites the links of the controls it is given, so one that was filtered out keeps its old links
 * and gets none from the rest.
 */
#include "game/windows/navigation.h"

void UiNavigationLibrary::CalculateNavigation(const std::vector<Ref<Object>>& gameObjects, float maxAngle, bool includeUnActive,
                                              PriorityType priority) {
    std::vector<Ref<Selectable>> controls;
    for (const Ref<Object>& object : gameObjects)
        if (const Ref<Selectable> control = PartOf<Selectable>(object))
            if (includeUnActive || object->Active()) controls.push_back(control);
    Calculate(controls, maxAngle, priority);
}
void UiNavigationLibrary::CalculateNavigation(const std::vector<Ref<Selectable>>& selectables, float maxAngle, bool includeUnActive,
                                              PriorityType priority) {
    std::vector<Ref<Object>> objects;
    for (const Ref<Selectable>& control : selectables)
        if (control) objects.push_back(control->object());
    CalculateNavigation(objects, maxAngle, includeUnActive, priority);
}

namespace {

constexpr Vec2 axes[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
// In the same order as axes: index i pairs a link with its direction, so the two must change
// together.
Ref<Selectable> Selectable::*const links[] = {&Selectable::up, &Selectable::down, &Selectable::left, &Selectable::right};

float AngleTo(Vec2 way, Vec2 axis) {
    const float length = way.Length();
    // Two controls in one place have no direction between them. 0 avoids the division and counts
    // as lying along all four axes.
    if (length <= 1e-5f) return 0;
    // Rounding can bring the product just above 1, where acos gives NaN and the comparisons with
    // it would fail.
    return std::acos(Clamp(Dot(way / length, axis), -1.f, 1.f)) * 57.29578f;  // exactly 0 along the axis
}

}  // namespace

void UiNavigationLibrary::Calculate(const std::vector<Ref<Selectable>>& selectables, float maxAngle, PriorityType priority) {
    // With maxAngle 90 half is 45: a control at (10, 5) lies 26.6 degrees off the right and fits,
    // but 63.4 degrees off the way up and doesn't. With 0 it must lie exactly on the axis.
    const float half = maxAngle * .5f;
    for (const Ref<Selectable>& own : selectables) {
        // The choices below take an empty link as "nothing found yet", so old links have to go
        // first.
        for (auto link : links) (*own).*link = nullptr;
        own->navigation = "none";  // where no link leads, the pad stays
        const Vec2 from = own->Position();
        std::vector<Ref<Selectable>> others;
        for (const Ref<Selectable>& other : selectables)
            if (other != own) others.push_back(other);
        const auto way = [&](const Ref<Selectable>& to) { return to->Position() - from; };

        if (priority == PriorityType::Distance) {
            // Nearest first, so the first that fits a direction keeps it. At equal distance the
            // order of the list decides.
            std::stable_sort(others.begin(), others.end(), [&](const auto& a, const auto& b) { return way(a).Length() < way(b).Length(); });
            for (const Ref<Selectable>& other : others)
                for (int i = 0; i < 4; ++i)
                    if (Ref<Selectable>& link = (*own).*links[i]; !link && AngleTo(way(other), axes[i]) <= half) link = other;
        } else if (priority == PriorityType::Angle) {
            for (const Ref<Selectable>& other : others)
                for (int i = 0; i < 4; ++i) {
                    Ref<Selectable>& link = (*own).*links[i];
                    const float angle = AngleTo(way(other), axes[i]);
                    // Distance doesn't count here: a far control at 0 degrees beats a near one at
                    // 10. At equal angles the earlier one stays.
                    if (angle <= half && (!link || angle < AngleTo(way(link), axes[i]))) link = other;
                }
        } else {
            // By one coordinate alone; the same place counts as the one to the right, or above.
            const bool across = priority == PriorityType::Horizontal;
            // Only this pair is filled, the other two links stay empty, and maxAngle isn't looked
            // at.
            Ref<Selectable>&less = across ? own->left : own->down, &more = across ? own->right : own->up;
            const auto off = [&](const Ref<Selectable>& to) { return across ? way(to).x : way(to).y; };
            for (const Ref<Selectable>& other : others) {
                // Of offsets -30 and -10 the greater, -10, is the nearer one; on the other side it
                // is the smallest.
                if (off(other) < 0 && (!less || off(other) > off(less))) less = other;
                if (off(other) >= 0 && (!more || off(other) < off(more))) more = other;
            }
        }
    }
}
