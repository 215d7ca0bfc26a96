// Places, turns, areas and colours. 16 pixels are one unit; y points up; angles are degrees.
#pragma once

#include <cmath>
#include <cstdint>

namespace engine {

// Gives the engine its small value types and the arithmetic on them. Most of it is constexpr and
// works on copies; what needs sines, angles or the inverse of a matrix is in math.cpp. An object's
// position, Rotation and scale become a Matrix through Matrix::Of, and matrices are multiplied
// from parent to child to reach the world. Angles pass between functions in degrees, and only some
// functions bring them into a fixed range, so mind the ranges noted beside them.
inline constexpr float pi = 3.14159265358979f;
inline constexpr float pixels_per_unit = 16;

float Sin(float degrees);  // portable: the same bits on every machine
float Cos(float degrees);
float Atan2(float y, float x);  // degrees

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    constexpr Vec2& operator*=(float f) { return *this = *this * f; }
    // Compares exactly, without tolerance; the setters of Object rely on it to skip a change that
    // is none.
    constexpr bool operator==(const Vec2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
    // Saves the square root where lengths are only compared.
    constexpr float LengthSquared() const { return x * x + y * y; }
    Vec2 Normalized() const;                     // zero stays zero
    float Angle() const { return Atan2(y, x); }  // from the x axis, counter-clockwise
};
constexpr Vec2 operator*(float f, Vec2 v) { return v * f; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
// Positive if b lies counter-clockwise of a: (1, 0) and (0, 1) give 1. Zero if they are parallel.
constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
// t isn't clamped: 2 goes as far beyond b as b is from a.
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }
// Expects low <= high. NaN fails both comparisons and comes back as it is.
constexpr float Clamp(float v, float low, float high) { return v < low ? low : v > high ? high : v; }
constexpr float Clamp01(float v) { return Clamp(v, 0, 1); }
inline Vec2 Direction(float angle) { return {Cos(angle), Sin(angle)}; }
Vec2 Rotated(Vec2 v, float angle);
Vec2 Reflect(Vec2 v, Vec2 normal);
float SignedAngle(Vec2 from, Vec2 to);   // -180 to 180
float DeltaAngle(float from, float to);  // the short way round, -180 to 180
float Normalize360(float angle);         // [0, 360)

// A turn is a flip about the vertical axis and an angle: Flip^f * R(a), with Flip = diag(-1, 1).
struct Rotation {
    float angle = 0;
    bool flip = false;

    constexpr Rotation() = default;
    // Not explicit, so a plain angle can be passed where a Rotation is wanted. The angle is kept
    // as given; products and inverses normalize theirs.
    constexpr Rotation(float angle, bool flip = false) : angle(angle), flip(flip) {}
    Rotation operator*(Rotation child) const;  // what a child so turned shows in the world
    Vec2 operator*(Vec2 v) const;
    Rotation Inverse() const;
    // Compares the stored numbers, so 0 and 360 differ although they turn alike; normalize before
    // comparing.
    constexpr bool operator==(const Rotation&) const = default;
};

// Columns (a, b) and (c, d), and where the origin goes.
struct Matrix {
    // The defaults make the identity, which stands in for the parent of a root.
    float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

    constexpr Vec2 operator*(Vec2 v) const { return {a * v.x + c * v.y + x, b * v.x + d * v.y + y}; }
    constexpr Vec2 Turn(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }  // without the place
    // The right one is applied first: parent * child takes a point from the child's space through
    // the parent's.
    constexpr Matrix operator*(const Matrix& m) const {
        return {a * m.a + c * m.b, b * m.a + d * m.b, a * m.c + c * m.d, b * m.c + d * m.d, a * m.x + c * m.y + x, b * m.x + d * m.y + y};
    }
    // Negative if the matrix mirrors, zero if it flattens the plane and can't be inverted.
    constexpr float Determinant() const { return a * d - b * c; }
    Matrix Inverse() const;
    static Matrix Of(Vec2 position, Rotation rotation, Vec2 scale);
};

struct Rect {
    float x = 0, y = 0, w = 0, h = 0;  // x, y: the lower left corner

    // Around({0, 0}, {2, 4}) is {-1, -2, 2, 4}.
    static constexpr Rect Around(Vec2 centre, Vec2 size) { return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y}; }
    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {x + w, y + h}; }
    constexpr Vec2 Centre() const { return {x + w / 2, y + h / 2}; }
    constexpr Vec2 Size() const { return {w, h}; }
    // The left and lower edges belong to it, the right and upper ones don't, so a point on the
    // border of two adjoining areas lies in only one.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < x + w && p.y >= y && p.y < y + h; }
    // Strict on all sides: areas that merely share an edge don't overlap.
    constexpr bool Overlaps(const Rect& o) const { return x < o.x + o.w && o.x < x + w && y < o.y + o.h && o.y < y + h; }
    constexpr bool operator==(const Rect&) const = default;
};

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Colour() = default;
    constexpr Colour(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    // Takes 0xRRGGBB and ignores higher bits: 0xFF8000 gives 1, 128 / 255 = about .502, and 0.
    static constexpr Colour Hex(std::uint32_t rgb, float a = 1) {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, a};
    }
    constexpr Colour Alpha(float alpha) const { return {r, g, b, alpha}; }
    // Tints channel by channel, alpha included; white changes nothing.
    constexpr Colour operator*(Colour o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr bool operator==(const Colour&) const = default;

    static const Colour white, black, clear, red, green, blue, yellow, grey;
};
// Defined out here because a constexpr Colour can't be made while the class is still incomplete.
inline constexpr Colour Colour::white{1, 1, 1}, Colour::black{0, 0, 0}, Colour::clear{0, 0, 0, 0}, Colour::red{1, 0, 0},
    Colour::green{0, 1, 0}, Colour::blue{0, 0, 1}, Colour::yellow{1, .92f, .016f}, Colour::grey{.5f, .5f, .5f};
// Blends alpha like the other channels and, like the rest, takes t unclamped.
constexpr Colour Lerp(Colour p, Colour q, float t) { return {Lerp(p.r, q.r, t), Lerp(p.g, q.g, t), Lerp(p.b, q.b, t), Lerp(p.a, q.a, t)}; }

}  // namespace engine
