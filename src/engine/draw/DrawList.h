#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/draw/View.h"

namespace engine {

struct Glyph;

struct DrawVertex {
    Vec3 place;  // in the world
    Vec2 uv;     // 0 to 1 from the upper left corner
    Color color;
};

enum class Material : uint8_t { Default, Grey, Additive };

// What one camera shows, gathered anew each frame in drawing order. Drawables add to the list; it turns their places in
// the world into pixels for the renderer.
class DrawList {
public:
    struct Vertex {
        float x, y;                    // pixels from the upper left corner
        std::array<uint8_t, 4> color;  // red, green, blue, alpha; multiplied with alpha
        float u, v;
    };
    struct Batch {
        Texture* texture;  // none: plain colour
        Material material;
        std::optional<Rect> clip;                                 // in screen pixels
        size_t firstVertex, vertexCount, firstIndex, indexCount;  // indices count from the first vertex
        bool upright;  // only quads on whole pixels, 4 vertices each from the lower left corner on, without indices
    };

    explicit DrawList(const View& view = {}) { Begin(view); }
    // Empties the list for a new picture with this view.
    void Begin(const View& view);

    // ---- Draw at places in the world: figures, whose parts turn. Corners: lower left, upper left, upper right,
    // lower right. Texture rectangle: upper left to lower right.
    void Quad(const std::array<Vec3, 4>& corners, Rect texture, Color color);
    void Triangles(std::span<const DrawVertex> vertices, std::span<const uint16_t> indices);

    // ---- Draw in one node's space, set by SetPlace: much cheaper, and on whole pixels unless the node is turned.
    void SetPlace(const Matrix& toWorld);
    void Quad(Rect place, Rect texture, Color color);
    // Pixels on the screen per unit of the node's space: text is rasterised for this size.
    float PixelsPerUnit() const { return mPixelsPerUnit; }
    // Draws a character `grown` times as large. Only with 1 its place is rounded to whole pixels.
    void Character(Vec2 pen, const Glyph& glyph, Color color, float grown = 1);

    // Set the texture, the clip and the opacity that the following quads and triangles are drawn with.
    void Use(Texture* texture, Material material = Material::Default);
    void Clip(std::optional<Rect> pixels);
    void SetOpacity(float opacity) { mOpacity = opacity; }
    // Draws all that follows in grey; additive pictures keep their colours.
    void SetGrey(bool grey) { mGrey = grey; }

    const std::vector<Batch>& Batches() const { return mBatches; }
    std::span<const Vertex> Vertices() const { return {mVertices.data(), mVertexCount}; }
    const std::vector<uint16_t>& Indices() const { return mIndices; }

private:
    using Bytes = std::array<uint8_t, 4>;
    // Adds room for this many vertices to a batch; returns the batch and the first new vertex.
    std::pair<Batch&, Vertex*> Open(bool upright, size_t vertices);
    Bytes Pack(Color color) const;
    Bytes Packed(Color color);
    void AddUpright(float left, float bottom, float right, float top, Rect texture, Bytes color);
    void AddSnapped(float left, float top, float right, float low, Rect texture, Bytes color);
    void AddTurned(const std::array<Vec3, 4>& projected, Rect texture, Bytes color);

    View mView;
    float mHeight = 0;
    Matrix mPlace;
    bool mPlaceUpright = false;
    Vec2 mOrigin, mScale;  // for a node that is not turned: its origin in pixels, and pixels per unit
    float mPixelsPerUnit = 1;

    Texture* mTexture = nullptr;
    Material mMaterial = Material::Default;
    std::optional<Rect> mClip;
    float mOpacity = 1;
    bool mGrey = false;
    struct {
        Color color;
        Material material;
        float opacity = -1;
        Bytes bytes;
    } mPacked;  // the last colour in bytes: the next quad mostly has the same one

    std::vector<Batch> mBatches;
    std::vector<Vertex> mVertices;  // never shrinks; the first mVertexCount are in use
    size_t mVertexCount = 0;
    std::vector<uint16_t> mIndices;
};

// A component that shows something. Drawables are drawn by sorting layer, then order, then as their nodes stand in the
// scene; what is laid out on a canvas has the canvas's layer and order.
class Drawable : public Component {
public:
    Color color;
    Material material = Material::Default;
    int sortingLayer = 0, sortingOrder = 0;
    bool cutByMasks = true;  // whether masks, such as a list's edge, cut the component; graphics are always cut
    virtual void Draw(DrawList& list) const = 0;
    virtual Vec2 NativeSize() const { return {}; }  // 0 if the component has no size of its own
    Color* ShownColor() override { return &color; }
    Role DrawingRole() const override { return Role::Drawable; }
};

}  // namespace engine
