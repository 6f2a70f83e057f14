#pragma once
#include <algorithm>
#include <cmath>
#include <string>
#include <string_view>

namespace engine {

struct Vec2 {
  float x = 0, y = 0;
  friend bool operator==(const Vec2&, const Vec2&) = default;
  Vec2 operator-() const { return {-x, -y}; }
  Vec2& operator+=(Vec2 b) { return x += b.x, y += b.y, *this; }
  Vec2& operator-=(Vec2 b) { return x -= b.x, y -= b.y, *this; }
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
  friend Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
  float Length() const { return std::sqrt(x * x + y * y); }
};
// The part along an axis: 0 is x, 1 is y.
inline float& At(Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }
inline float At(const Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }

inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
// In degrees, as objects are turned: 0 to the right, 90 up.
inline float AngleOf(Vec2 way) { return std::atan2(way.y, way.x) * 57.29578f; }
template <class T>
T Lerp(T a, T b, float t) {
  return a + (b - a) * t;
}

struct Vec3 {
  float x = 0, y = 0, z = 0;
  friend bool operator==(const Vec3&, const Vec3&) = default;
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
};

// A box by its lower left corner and its size; y points up.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Rect&, const Rect&) = default;
  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  Vec2 Size() const { return {width, height}; }
  bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  bool Overlaps(const Rect& b) const {
    return x < b.Right() && b.x < Right() && y < b.Top() && b.y < Top();
  }
  // What lies in both; without width or height where there is nothing.
  Rect CutTo(const Rect& b) const {
    const float left = std::max(x, b.x), low = std::max(y, b.y);
    return {left, low, std::max(0.f, std::min(Right(), b.Right()) - left),
            std::max(0.f, std::min(Top(), b.Top()) - low)};
  }
};

// Straight (not premultiplied) colour, each part from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend bool operator==(const Color&, const Color&) = default;
  friend Color operator+(Color p, Color q) { return {p.r + q.r, p.g + q.g, p.b + q.b, p.a + q.a}; }
  friend Color operator-(Color p, Color q) { return {p.r - q.r, p.g - q.g, p.b - q.b, p.a - q.a}; }
  friend Color operator*(Color p, float s) { return {p.r * s, p.g * s, p.b * s, p.a * s}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // "#RRGGBB" or "#RRGGBBAA", the "#" may be missing. False leaves `color` as it was.
  static bool Parse(std::string_view text, Color& color);
  std::string Hex() const;
};

// A plain 2D affine map: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  friend bool operator==(const Affine&, const Affine&) = default;
  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // First `q`, then this one.
  Affine operator*(const Affine& q) const {
    return {a * q.a + c * q.b, b * q.a + d * q.b,        a * q.c + c * q.d,
            b * q.c + d * q.d, a * q.tx + c * q.ty + tx, b * q.tx + d * q.ty + ty};
  }
  // The upright box around a turned one.
  Rect Around(const Rect& box) const {
    const Vec2 middle = *this * box.Center();
    const float across = (std::abs(a) * box.width + std::abs(c) * box.height) / 2;
    const float up = (std::abs(b) * box.width + std::abs(d) * box.height) / 2;
    return {middle.x - across, middle.y - up, 2 * across, 2 * up};
  }
  float Determinant() const { return a * d - b * c; }
  // The way back; the identity for a map that flattens everything.
  Affine Inverse() const {
    const float det = Determinant();
    if (std::abs(det) < 1e-12f) return {};
    const float s = 1 / det;
    return {d * s, -b * s, -c * s, a * s, (c * ty - d * tx) * s, (b * tx - a * ty) * s};
  }
};

}  // namespace engine
