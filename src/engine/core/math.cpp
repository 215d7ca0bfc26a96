/*
 * Does the engine's trigonometry in degrees with its own series instead of the library's sine and
 * cosine, and builds turns and matrices on it. TurnOf feeds Sin, Cos, Rotated and Matrix::Of;
 * Atan2 feeds the signed angle. Rotation and Matrix both follow the order flip after turn, so a
 * change to one must be matched in the other.
 */
#include "engine/core/math.h"

namespace engine {

namespace {

// Of an angle in radians within a quarter turn. Plain sums and products round the same way everywhere.
double SinNear(double x) {
    // The Taylor series up to x^11, nested so that each step multiplies by the square.
    const double q = x * x;
    return x * (1 + q * (-1. / 6 + q * (1. / 120 + q * (-1. / 5040 + q * (1. / 362880 + q * (-1. / 39916800))))));
}
double CosNear(double x) {
    const double q = x * x;
    return 1 + q * (-1. / 2 + q * (1. / 24 + q * (-1. / 720 + q * (1. / 40320 + q * (-1. / 3628800 + q / 479001600)))));
}

constexpr double radian = 0.017453292519943295;

struct Turn {
    float sine, cosine;
};
// Turns by whole quarters, so that 90, 180 and 270 degrees are exact.
Turn TurnOf(double degrees) {
    // The negated test also catches NaN, which then counts as no turn, and the bounds keep the
    // cast below in range.
    if (degrees == 0 || !(degrees > -1e9 && degrees < 1e9)) return {0, 1};
    // The nearest quarter, which leaves at most 45 degrees. For 100 that is 1 and a rest of 10;
    // for -100 it is -1 and -10, and -1 & 3 picks the last case.
    const auto turns = std::int64_t(degrees / 90 + (degrees < 0 ? -.5 : .5));
    const double rest = (degrees - double(turns) * 90) * radian;
    const auto s = float(SinNear(rest)), c = float(CosNear(rest));
    switch (turns & 3) {
        case 0: return {s, c};
        case 1: return {c, -s};
        case 2: return {-s, -c};
        default: return {-c, s};
    }
}

double AtanSmall(double x) {  // of 0 to tan 15 degrees
    const double q = x * x;
    return x * (1 - q * (1. / 3 - q * (1. / 5 - q * (1. / 7 - q * (1. / 9 - q * (1. / 11 - q * (1. / 13 - q / 15)))))));
}

}  // namespace

float Sin(float degrees) { return TurnOf(degrees).sine; }
float Cos(float degrees) { return TurnOf(degrees).cosine; }

float Atan2(float y, float x) {
    const double up = std::fabs(double(y)), along = std::fabs(double(x));
    // Also answers 0 for the origin, which would otherwise divide zero by zero.
    if (up == 0) return x < 0 ? 180.f : 0.f;
    const bool steep = up > along;
    double t = steep ? along / up : up / along;  // 0 to 1
    double angle = 0;
    constexpr double root = 1.7320508075688772;
    if (t > .2679491924311227) {
        // Uses atan t = 30 + atan((root t - 1) / (root + t)) to bring t within tan 15 degrees of
        // zero, where the series is short. For t = 1 it gives .268, so 30 + 15 = 45.
        t = (root * t - 1) / (root + t);
        angle = 30;
    }
    angle += AtanSmall(t) / radian;
    if (steep) angle = 90 - angle;
    if (x < 0) angle = 180 - angle;
    return float(y < 0 ? -angle : angle);
}

Vec2 Vec2::Normalized() const {
    const float length = Length();
    return length > 1e-9f ? *this / length : Vec2();
}

Vec2 Rotated(Vec2 v, float angle) {
    const auto [s, c] = TurnOf(angle);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}
// The normal must have length 1: (1, -1) off (0, 1) gives (1, 1).
Vec2 Reflect(Vec2 v, Vec2 normal) { return v - normal * (2 * Dot(v, normal)); }
float SignedAngle(Vec2 from, Vec2 to) { return Atan2(Cross(from, to), Dot(from, to)); }

float Normalize360(float angle) {
    if (angle >= 0 && angle < 360) return angle;
    angle -= std::floor(angle / 360) * 360;
    return angle >= 0 && angle < 360 ? angle : 0;  // a hair below zero rounds up to 360
}
// From 350 to 10 gives 20, from 10 to 350 gives 340 and so -20. Half a turn comes out as 180, not
// -180.
float DeltaAngle(float from, float to) {
    const float d = Normalize360(to - from);
    return d > 180 ? d - 360 : d;
}

// Moving a turn past a flip reverses it, so a flipped child counts the parent's angle backwards:
// 30 times a flipped 10 is a flipped 340.
Rotation Rotation::operator*(Rotation child) const {
    return {Normalize360(child.angle + (child.flip ? -angle : angle)), flip != child.flip};
}
Vec2 Rotation::operator*(Vec2 v) const {
    const Vec2 turned = Rotated(v, angle);
    return flip ? Vec2{-turned.x, turned.y} : turned;
}
Rotation Rotation::Inverse() const { return {Normalize360(flip ? angle : -angle), flip}; }

Matrix Matrix::Inverse() const {
    const float det = Determinant();
    // A collapsed matrix has no inverse; this one sends each finite point to the origin.
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const float i = 1 / det;
    Matrix m{d * i, -b * i, -c * i, a * i, 0, 0};
    m.x = -(m.a * x + m.c * y);
    m.y = -(m.b * x + m.d * y);
    return m;
}
Matrix Matrix::Of(Vec2 position, Rotation rotation, Vec2 scale) {
    const auto [s, c] = TurnOf(rotation.angle);
    const float f = rotation.flip ? -1.f : 1.f;
    return {f * c * scale.x, s * scale.x, f * -s * scale.y, c * scale.y, position.x, position.y};
}

}  // namespace engine
