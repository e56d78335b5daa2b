#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

struct DrawVertex {
    Vec3 place;  // in the world
    Vec2 texture;  // 0 to 1 from the upper left corner
    Color color;
};

enum class Material : uint8_t { Default, Grey, Additive };

// What one camera shows, gathered anew each frame in drawing order. Drawables add to it; the renderer projects it.
class DrawList {
public:
    struct Batch {
        Texture* texture;  // none: plain colour
        Material material;
        std::optional<Rect> clip;  // in screen pixels
        size_t firstVertex, vertexCount, firstIndex, indexCount;
        bool upright;  // quads whose sides run along the screen's: drawn by plain copying
    };

    // Corners: lower left, upper left, upper right, lower right. Texture rectangle: upper left to lower right.
    void Quad(const std::array<Vec3, 4>& corners, Rect texture, Color color);
    void Triangles(std::span<const DrawVertex> vertices, std::span<const uint16_t> indices);
    // What the following quads and triangles are drawn with.
    void Use(Texture* texture, Material material = Material::Default);
    void Clip(std::optional<Rect> pixels);
    void Clear();

    const std::vector<Batch>& Batches() const { return mBatches; }
    const std::vector<DrawVertex>& Vertices() const { return mVertices; }
    const std::vector<uint16_t>& Indices() const { return mIndices; }

private:
    std::vector<Batch> mBatches;
    std::vector<DrawVertex> mVertices;
    std::vector<uint16_t> mIndices;
};

// A component that shows something. Drawn by sorting layer, then order, then as the nodes stand in the scene.
class Drawable : public Component {
public:
    virtual void Draw(DrawList& list) const = 0;
    virtual int SortingLayer() const { return 0; }
    virtual int SortingOrder() const { return 0; }
};

}  // namespace engine
