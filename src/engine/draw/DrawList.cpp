#include "engine/draw/DrawList.h"

#include "engine/Pixels.h"
#include "engine/draw/Font.h"

namespace engine {

namespace {

constexpr float kNear = 0.05f;         // world units; what is closer to a perspective camera is not drawn
constexpr float kLargest = 1e6f;       // pixels; larger places come from a division by almost 0 and are not drawn
constexpr float kStraight = 0.00001f;  // how much a side may lean and still count as upright

// Rounds a place to the nearest whole number: std::round is slow on some processors.
inline float Whole(float place) {
    const float raised = place + 0.5f, cut = static_cast<float>(static_cast<int>(raised));
    return cut > raised ? cut - 1 : cut;
}

// Brings one side of an upright quad to whole pixels. A picture at its own size keeps it; a thin line stays visible.
inline std::pair<float, float> Snap(float from, float to, float pictureSize) {
    const float start = Whole(from), size = to - from;
    if (std::abs(size - pictureSize) < 0.1f) return {start, start + Whole(pictureSize)};
    const float end = Whole(to);
    return {start, end > start || size < 0.3f ? end : start + 1};
}

inline bool IsNear(float from, float to) { return from > -kLargest && to < kLargest; }

}  // namespace

void DrawList::Begin(const View& view) {
    mView = view;
    mHeight = view.centre.y * 2;
    mBatches.clear();
    mVertexCount = 0;
    mIndices.clear();
    mOpacity = 1;
    mGrey = false;
    mClip.reset();
    Use(nullptr);
    SetPlace({});
}

void DrawList::Use(Texture* texture, Material material) {
    if (mGrey && material == Material::Default) material = Material::Grey;
    mTexture = texture && material == Material::Grey ? texture->Grey() : texture;
    mMaterial = material;
}

void DrawList::Clip(std::optional<Rect> pixels) { mClip = pixels; }

std::pair<DrawList::Batch&, DrawList::Vertex*> DrawList::Open(bool upright, size_t vertices) {
    const auto takes = [&](const Batch& last) {
        return last.texture == mTexture && last.material == mMaterial && last.upright == upright &&
               last.clip == mClip && last.vertexCount + vertices <= std::numeric_limits<uint16_t>::max();
    };
    if (mBatches.empty() || !takes(mBatches.back()))
        mBatches.push_back({mTexture, mMaterial, mClip, mVertexCount, 0, mIndices.size(), 0, upright});
    Batch& batch = mBatches.back();
    batch.vertexCount += vertices;
    const size_t first = std::exchange(mVertexCount, mVertexCount + vertices);
    if (mVertexCount > mVertices.size()) mVertices.resize(mVertexCount * 2);
    return {batch, &mVertices[first]};
}

inline DrawList::Bytes DrawList::Packed(Color color) {
    const bool isKnown = mPacked.color == color && mPacked.opacity == mOpacity && mPacked.material == mMaterial;
    if (!isKnown) mPacked = {color, mMaterial, mOpacity, Pack(color)};
    return mPacked.bytes;
}

DrawList::Bytes DrawList::Pack(Color color) const {
    if (mMaterial == Material::Grey) {
        const float light = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
        color = {light, light, light, color.a};
    }
    const float alpha = std::clamp(color.a * mOpacity, 0.0f, 1.0f);
    const auto part = [alpha](float value) { return Byte(std::clamp(value, 0.0f, 1.0f) * alpha); };
    return {part(color.r), part(color.g), part(color.b), Byte(alpha)};
}

// ---- Quads

void DrawList::AddUpright(float left, float bottom, float right, float top, Rect texture, Bytes color) {
    if (left > right) {
        std::swap(left, right);
        texture = {texture.x + texture.width, texture.y, -texture.width, texture.height};
    }
    if (bottom > top) {
        std::swap(bottom, top);
        texture = {texture.x, texture.y + texture.height, texture.width, -texture.height};
    }
    if (!IsNear(left, right) || !IsNear(bottom, top)) return;
    const float width = mTexture ? std::abs(texture.width) * static_cast<float>(mTexture->Width()) : -1;
    const float height = mTexture ? std::abs(texture.height) * static_cast<float>(mTexture->Height()) : -1;
    const auto [x0, x1] = Snap(left, right, width);
    const auto [y0, y1] = Snap(mHeight - top, mHeight - bottom, height);
    AddSnapped(x0, y0, x1, y1, texture, color);
}

// Adds a quad whose sides are whole pixels, counted from above.
void DrawList::AddSnapped(float x0, float y0, float x1, float y1, Rect texture, Bytes color) {
    if (x1 <= std::max(x0, 0.0f) || y1 <= std::max(y0, 0.0f) || x0 >= mView.centre.x * 2 || y0 >= mHeight) return;
    Vertex* corner = Open(true, 4).second;
    const float u1 = texture.x + texture.width, v1 = texture.y + texture.height;
    corner[0] = {x0, y1, color, texture.x, v1};
    corner[1] = {x0, y0, color, texture.x, texture.y};
    corner[2] = {x1, y0, color, u1, texture.y};
    corner[3] = {x1, y1, color, u1, v1};
}

void DrawList::AddTurned(const std::array<Vec3, 4>& projected, Rect texture, Bytes color) {
    const auto [batch, corner] = Open(false, 4);
    const float u1 = texture.x + texture.width, v1 = texture.y + texture.height;
    corner[0] = {projected[0].x, mHeight - projected[0].y, color, texture.x, v1};
    corner[1] = {projected[1].x, mHeight - projected[1].y, color, texture.x, texture.y};
    corner[2] = {projected[2].x, mHeight - projected[2].y, color, u1, texture.y};
    corner[3] = {projected[3].x, mHeight - projected[3].y, color, u1, v1};
    const size_t first = batch.vertexCount - 4;
    const auto index = [first](size_t of) { return static_cast<uint16_t>(first + of); };
    const std::array<uint16_t, 6> triangles{index(0), index(1), index(2), index(0), index(2), index(3)};
    mIndices.insert(mIndices.end(), triangles.begin(), triangles.end());
    batch.indexCount += triangles.size();
}

// Returns into how many strips a quad is cut. On a quad that leads away from the camera, the picture's lines would bend
// or wander where the two triangles meet: narrow strips hide that.
static int StripsOf(const std::array<Vec3, 4>& seen) {
    const auto& [low, high, farHigh, farLow] = seen;
    const float deeper = std::abs(farLow.z - low.z) / std::min(low.z, farLow.z);
    const float wander = std::sqrt(std::abs(farLow.x - low.x) * deeper / 4);
    const float bend = ((high - low) - (farHigh - farLow)).Flat().Length() / 2;
    return std::clamp(static_cast<int>(std::ceil(std::max(wander, bend))), 1, 128);
}

void DrawList::Quad(const std::array<Vec3, 4>& corners, Rect texture, Color color) {
    const auto packed = Packed(color);
    if (!packed[3]) return;
    std::array<Vec3, 4> seen;
    for (size_t corner = 0; corner < 4; ++corner) {
        seen[corner] = mView.Project(corners[corner]);
        if (mView.perspective && seen[corner].z < kNear) return;
    }
    const int strips = mView.perspective ? StripsOf(seen) : 1;
    if (strips == 1) return AddTurned(seen, texture, packed);
    const auto at = [&](size_t from, size_t to, int strip) {
        return mView.Project(Lerp(corners[from], corners[to], static_cast<float>(strip) / static_cast<float>(strips)));
    };
    const float width = texture.width / static_cast<float>(strips);
    for (int strip = 0; strip < strips; ++strip)
        AddTurned({at(0, 3, strip), at(1, 2, strip), at(1, 2, strip + 1), at(0, 3, strip + 1)},
                  {texture.x + width * static_cast<float>(strip), texture.y, width, texture.height}, packed);
}

void DrawList::Triangles(std::span<const DrawVertex> vertices, std::span<const uint16_t> indices) {
    if (vertices.empty() || vertices.size() > std::numeric_limits<uint16_t>::max()) return;
    if (mView.perspective) {
        for (const DrawVertex& vertex : vertices)
            if (mView.Project(vertex.place).z < kNear) return;
    }
    auto [batch, next] = Open(false, vertices.size());
    const size_t first = batch.vertexCount - vertices.size();
    for (const DrawVertex& vertex : vertices) {
        const Vec3 seen = mView.Project(vertex.place);
        *next++ = {seen.x, mHeight - seen.y, Packed(vertex.color), vertex.uv.x, vertex.uv.y};
    }
    for (const uint16_t index : indices) mIndices.push_back(static_cast<uint16_t>(first + index));
    batch.indexCount += indices.size();
}

// ---- Quads and characters in a node's own space

// Sets the space of the quads that follow. If it faces the camera straight, two factors replace the projection.
void DrawList::SetPlace(const Matrix& toWorld) {
    mPlace = toWorld;
    const Matrix seen = mView.toPixels * toWorld;
    const bool hidden = mView.perspective && seen.place.z < kNear;
    const float nearer = hidden ? 0 : mView.perspective ? 1 / seen.place.z : 1;
    float tilt = std::max(std::abs(seen.x.y), std::abs(seen.y.x));
    if (mView.perspective) tilt = std::max({tilt, std::abs(seen.x.z), std::abs(seen.y.z)});
    mPlaceUpright = hidden || tilt <= std::max(std::abs(seen.x.x), std::abs(seen.y.y)) * kStraight;
    mOrigin = mView.centre + seen.place.Flat() * nearer;
    mScale = Vec2{seen.x.x, seen.y.y} * nearer;
    mPixelsPerUnit = mPlaceUpright ? std::abs(mScale.y) : Vec2{seen.y.x, seen.y.y}.Length() * nearer;
}

void DrawList::Quad(Rect place, Rect texture, Color color) {
    const Vec2 low = place.Min(), high = place.Max();
    if (!mPlaceUpright) {
        Quad({mPlace.Point(low), mPlace.Point({low.x, high.y}), mPlace.Point(high), mPlace.Point({high.x, low.y})},
             texture, color);
        return;
    }
    const auto packed = Packed(color);
    if (!packed[3]) return;
    AddUpright(mOrigin.x + low.x * mScale.x, mOrigin.y + low.y * mScale.y, mOrigin.x + high.x * mScale.x,
               mOrigin.y + high.y * mScale.y, texture, packed);
}

// Draws a character. Rounds the pen to whole pixels, so that all characters of a line stand at one height.
void DrawList::Character(Vec2 pen, const Glyph& glyph, Color color, float grown) {
    if (glyph.width == 0) return;
    mTexture = glyph.page;  // also for grey text: the page is white, so greying the text's colour is enough
    const auto width = static_cast<float>(glyph.width), height = static_cast<float>(glyph.height);
    const bool isSqueezed = std::abs(mScale.x - mScale.y) > mScale.y * 0.01f;
    if (grown == 1 && mPlaceUpright && mScale.x > 0 && mScale.y > 0 && !isSqueezed) {
        const Vec2 at = mOrigin + pen * mScale;
        const Bytes packed = Packed(color);
        if (!packed[3] || !IsNear(at.x, at.x) || !IsNear(at.y, at.y)) return;
        const float left = Whole(at.x) + static_cast<float>(glyph.left);
        const float top = mHeight - Whole(at.y) - static_cast<float>(glyph.top);
        return AddSnapped(left, top, left + width, top + height, glyph.area, packed);
    }
    const float unit = mPixelsPerUnit > 0 ? grown / mPixelsPerUnit : 0;
    const Vec2 low = pen + Vec2{static_cast<float>(glyph.left), static_cast<float>(glyph.top) - height} * unit;
    const Vec2 high = low + Vec2{width, height} * unit;
    Quad({mPlace.Point(low), mPlace.Point({low.x, high.y}), mPlace.Point(high), mPlace.Point({high.x, low.y})},
         glyph.area, color);
}

}  // namespace engine
