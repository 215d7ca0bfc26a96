/*
 * Drags a chain of points behind the first and draws a curve through their pull. WhenStarted notes
 * where the points are and which way each one lies from the one before. EveryFrame then moves them
 * in order, and On gives the places of the line's points along the Bézier curve they make.
 */
#include "game/game.h"

// A rope: it is held at its first point, and the others follow, the farther away the slower.
class BezierLineBehaviour : public Behaviour {
public:
    std::vector<Ref<Object>> control_points;  // two to four make a curve
    Ref<LineRenderer> line;
    float len = 3, speed = 1;
    int node_num = 20;

    void WhenStarted() override {
        if (!line) line = GetInChildren<LineRenderer>();
        for (std::size_t i = 0; i < control_points.size(); ++i) {
            at.push_back(control_points[i]->Position());
            towards.push_back(i ? (at[i] - at[i - 1]).Normalized() : control_points[0]->Right());
        }
        // At least two, because EveryFrame divides by the number of points less one.
        if (line) line->points.resize(std::max(node_num, 2)), line->world = true;
    }
    void EveryFrame() override {
        if (!line || at.empty()) return;
        at[0] = control_points[0]->Position();
        towards[0] = control_points[0]->Right();
        for (std::size_t i = 1; i < at.size(); ++i) {
            // With four points and a len of 3, the pull fades to nothing 12 away from the first
            // point; at 6 it is half. The clamp keeps points farther out from being pushed away,
            // and a long frame from overshooting.
            const float pull = (1 - Distance(at[i], at[0]) / (len * float(at.size()))) * speed * Time::Delta();
            // The point before has already moved in this frame, so the order from first to last
            // matters.
            at[i] = at[i] + (at[i - 1] + towards[i - 1] * len - at[i]) * std::clamp(pull, 0.f, 1.f);
            control_points[i]->SetPosition(at[i]);
            towards[i] = (at[i] - at[i - 1]).Normalized();
        }
        for (std::size_t k = 0; k < line->points.size(); ++k) line->points[k] = On(float(k) / float(line->points.size() - 1));
    }

private:
    Vec2 On(float t) const {
        if (at.size() < 2 || at.size() > 4) return {};
        std::vector<Vec2> points = at;
        // Each round puts every point the share t of the way to its neighbour and drops the last,
        // until one is left. It works on a copy, as the rope still needs its own points.
        for (; points.size() > 1; points.pop_back())
            for (std::size_t i = 0; i + 1 < points.size(); ++i) points[i] = points[i] + (points[i + 1] - points[i]) * t;
        return points[0];
    }
    std::vector<Vec2> at, towards;
};

CLASS(BezierLineBehaviour, Behaviour) { FIELDS(control_points, line, len, speed, node_num); }
