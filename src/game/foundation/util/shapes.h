// Whether points, circles, fans and rectangles meet.
#pragma once

#include "game/game.h"

struct Shapes {
    static float EvaluatePointToLine(Vec2 p, Vec2 a, Vec2 b) { return a.y * b.x - a.x * b.y + (a.x - b.x) * p.y + (b.y - a.y) * p.x; }
    static float DistanceFromPointToLine(Vec2 p, Vec2 a, Vec2 b) { return std::abs(EvaluatePointToLine(p, a, b)) / Distance(a, b); }
    static bool IsPointInTriangle(Vec2 p, Vec2 a, Vec2 b, Vec2 c);
    static bool IsCircleIntersectLineSeg(Vec2 centre, float radius, Vec2 a, Vec2 b);
    // The fan opens by theta (radians) around the way from its apex to the middle of its arc.
    static bool IsCircleIntersectFan(Vec2 centre, float radius, Vec2 apex, Vec2 arc, float theta);
    // The rectangle lies around its middle and reaches as far as to each of the two sides.
    static bool IsCircleIntersectRectangle(Vec2 centre, float radius, Vec2 middle, Vec2 side1, Vec2 side2);
    static bool isCollisionWithCircle(Vec2 a, Vec2 b, float r1, float r2) { return Distance(a, b) <= r1 + r2; }
    static float Vec2ToAngle(Vec2 v) { return std::atan2(v.y, v.x) * 57.29578f; }
    static Vec2 AngleToVec2(float angle) { return {std::cos(angle * .017453292f), std::sin(angle * .017453292f)}; }
};
