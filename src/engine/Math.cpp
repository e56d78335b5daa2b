#include "engine/Math.h"

#include <charconv>
#include <numbers>

namespace engine {

namespace {
constexpr float kRadians = std::numbers::pi_v<float> / 180;

float FullTurn(float degrees) {
    const float turned = std::fmod(degrees, 360.0f);
    return turned < -0.0001f ? turned + 360 : std::max(turned, 0.0f);
}
}  // namespace

Quaternion Quaternion::operator*(const Quaternion& o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vec3 Quaternion::operator*(Vec3 point) const {
    const Vec3 cross{y * point.z - z * point.y, z * point.x - x * point.z, x * point.y - y * point.x};
    const Vec3 twice = cross * 2;
    return point + twice * w + Vec3{y * twice.z - z * twice.y, z * twice.x - x * twice.z, x * twice.y - y * twice.x};
}

Quaternion Quaternion::Euler(Vec3 degrees) {
    const Vec3 half = degrees * (kRadians / 2);
    if (half.x == 0 && half.y == 0) return {0, 0, std::sin(half.z), std::cos(half.z)};
    const Quaternion aboutX{std::sin(half.x), 0, 0, std::cos(half.x)};
    const Quaternion aboutY{0, std::sin(half.y), 0, std::cos(half.y)};
    const Quaternion aboutZ{0, 0, std::sin(half.z), std::cos(half.z)};
    return aboutY * aboutX * aboutZ;
}

Vec3 Quaternion::EulerAngles() const {
    const float sine = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    if (std::abs(sine) > 0.99999f) {  // looking straight up or down: only the sum of the other two turns is known
        return {FullTurn(std::asin(sine) / kRadians), FullTurn(2 * std::atan2(y, w) / kRadians), 0};
    }
    return {FullTurn(std::asin(sine) / kRadians),
            FullTurn(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / kRadians),
            FullTurn(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / kRadians)};
}

Matrix Matrix::From(Vec3 position, const Quaternion& rotation, Vec3 scale) {
    if (rotation == Quaternion{}) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    if (rotation.x == 0 && rotation.y == 0) {  // a turn about z alone, as most are
        const float z = rotation.z, w = rotation.w, sine = 2 * z * w, cosine = 1 - 2 * z * z;
        return {
            {cosine * scale.x, sine * scale.x, 0}, {-sine * scale.y, cosine * scale.y, 0}, {0, 0, scale.z}, position};
    }
    return {rotation * Vec3{scale.x, 0, 0}, rotation * Vec3{0, scale.y, 0}, rotation * Vec3{0, 0, scale.z}, position};
}

Matrix Matrix::Inverse() const {
    const Vec3 yz{y.y * z.z - y.z * z.y, y.z * z.x - y.x * z.z, y.x * z.y - y.y * z.x};
    const float volume = x.x * yz.x + x.y * yz.y + x.z * yz.z;
    if (volume == 0) return {};
    const float part = 1 / volume;
    const Vec3 zx{z.y * x.z - z.z * x.y, z.z * x.x - z.x * x.z, z.x * x.y - z.y * x.x};
    const Vec3 xy{x.y * y.z - x.z * y.y, x.z * y.x - x.x * y.z, x.x * y.y - x.y * y.x};
    Matrix inverse{Vec3{yz.x, zx.x, xy.x} * part, Vec3{yz.y, zx.y, xy.y} * part, Vec3{yz.z, zx.z, xy.z} * part, {}};
    inverse.place = inverse.Direction(place) * -1;
    return inverse;
}

std::optional<Color> Color::Parse(std::string_view text) {
    static const std::unordered_map<std::string_view, Color> names{
        {"white", {1, 1, 1, 1}},         {"black", {0, 0, 0, 1}},         {"red", {1, 0, 0, 1}},
        {"green", {0, 0.5f, 0, 1}},      {"blue", {0, 0, 1, 1}},          {"yellow", {1, 0.92f, 0.016f, 1}},
        {"grey", {0.5f, 0.5f, 0.5f, 1}}, {"gray", {0.5f, 0.5f, 0.5f, 1}}, {"orange", {1, 0.65f, 0, 1}},
        {"cyan", {0, 1, 1, 1}},          {"clear", {0, 0, 0, 0}}};
    if (const auto found = names.find(text); found != names.end()) return found->second;
    if (text.empty() || text[0] != '#' || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    uint32_t value = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    if (text.size() == 7) value = value << 8 | 0xFF;
    const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

Rect Rect::Intersect(const Rect& other) const {
    const Vec2 low{std::max(x, other.x), std::max(y, other.y)};
    const Vec2 high{std::min(x + width, other.x + other.width), std::min(y + height, other.y + other.height)};
    return {low.x, low.y, std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)};
}

std::optional<Meeting> Meet(const Ray& ray, const Matrix& space) {
    const auto dot = [](Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; };
    const Vec3 &x = space.x, &y = space.y;
    const Vec3 normal{x.y * y.z - x.z * y.y, x.z * y.x - x.x * y.z, x.x * y.y - x.y * y.x};
    const float facing = dot(normal, ray.direction);
    if (!(std::abs(facing) > normal.Length() * 0.0001f)) return std::nullopt;  // the ray runs along the plane
    const float distance = dot(normal, space.place - ray.origin) / facing;
    const Vec3 way = ray.origin + ray.direction * distance - space.place;
    const float xx = dot(x, x), xy = dot(x, y), yy = dot(y, y), area = xx * yy - xy * xy;
    const float alongX = dot(way, x), alongY = dot(way, y);
    return Meeting{{(alongX * yy - alongY * xy) / area, (alongY * xx - alongX * xy) / area}, distance};
}

}  // namespace engine
