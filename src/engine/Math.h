#pragma once
#include "standard.h"

namespace engine {

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec2 operator*(Vec2 other) const { return {x * other.x, y * other.y}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 flat) : x(flat.x), y(flat.y) {}
    constexpr Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    constexpr Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr Vec3 operator*(Vec3 other) const { return {x * other.x, y * other.y, z * other.z}; }
    constexpr Vec3& operator+=(Vec3 other) { return *this = *this + other; }
    constexpr bool operator==(const Vec3&) const = default;
    constexpr Vec2 Flat() const { return {x, y}; }
    float Length() const { return std::hypot(x, y, z); }
    static constexpr Vec3 One() { return {1, 1, 1}; }
};

template <class T>
constexpr T Lerp(const T& from, const T& to, float part) {
    return from + (to - from) * part;
}

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    // Makes a rotation of these degrees: about z first, then x, then y.
    static Quaternion Euler(Vec3 degrees);
    // Returns degrees, each angle from 0 to 360.
    Vec3 EulerAngles() const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion operator*(const Quaternion& other) const;
    Vec3 operator*(Vec3 point) const;
    bool operator==(const Quaternion&) const = default;
};

// The upper three rows of an affine 4 x 4 matrix: columns x, y, z and the place.
struct Matrix {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, place;

    static Matrix From(Vec3 position, const Quaternion& rotation, Vec3 scale);
    Vec3 Point(Vec3 point) const { return x * point.x + y * point.y + z * point.z + place; }
    Vec3 Direction(Vec3 direction) const { return x * direction.x + y * direction.y + z * direction.z; }
    Matrix operator*(const Matrix& other) const {
        return {Direction(other.x), Direction(other.y), Direction(other.z), Point(other.place)};
    }
    // Returns the inverse; the identity for a matrix that flattens space (a scale of 0).
    Matrix Inverse() const;
};

struct Ray {
    Vec3 origin, direction;
};

// Where a ray meets the plane of a space's x and y axes, in that space; the space's z scale may be 0.
struct Meeting {
    Vec2 place;
    float distance;  // in lengths of the ray's direction; less than 0 behind its origin
};
std::optional<Meeting> Meet(const Ray& ray, const Matrix& space);

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color operator*(Color other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    constexpr Color operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
    constexpr Color operator+(Color other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
    constexpr Color operator-(Color other) const { return {r - other.r, g - other.g, b - other.b, a - other.a}; }
    constexpr bool operator==(const Color&) const = default;
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // Reads "#RRGGBB", "#RRGGBBAA" or a plain name such as "yellow"; returns none for any other text.
    static std::optional<Color> Parse(std::string_view text);
};

// A rectangle with its lower left corner at (x, y).
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr bool operator==(const Rect&) const = default;
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {x + width, y + height}; }
    constexpr Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vec2 point) const {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }
    Rect Intersect(const Rect& other) const;
};

}  // namespace engine
