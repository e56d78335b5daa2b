#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

// Lays a node out as a rectangle in its parent's: two anchors as parts of the parent's size, offsets in units from
// them, and the pivot, the point that the node's position, rotation and scale are about.
class RectTransform final : public Copied<RectTransform> {
public:
    Vec2 AnchorMin() const { return mAnchorMin; }
    Vec2 AnchorMax() const { return mAnchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    Vec2 Pivot() const { return mPivot; }
    void SetPivot(Vec2 pivot);
    // The pivot's offset from the point that the anchors give it.
    Vec2 AnchoredPosition() const { return mAnchoredPosition; }
    void SetAnchoredPosition(Vec2 position);
    // How much larger the rectangle is than the space between its anchors.
    Vec2 SizeDelta() const { return mSizeDelta; }
    void SetSizeDelta(Vec2 delta);
    // Distances of the lower left and upper right corners from their anchors.
    Vec2 OffsetMin() const { return mAnchoredPosition - mSizeDelta * mPivot; }
    Vec2 OffsetMax() const { return mAnchoredPosition + mSizeDelta * (Vec2{1, 1} - mPivot); }
    void SetOffsets(Vec2 min, Vec2 max);
    // Fills the parent: anchors at its corners, no offsets.
    void Stretch();

    Vec2 Size() const { return mSize; }
    // Changes the size whatever the anchors are.
    void SetSize(Vec2 size);
    // The rectangle in the node's own space, where the pivot is at (0, 0).
    Rect LocalRect() const { return {-mSize.x * mPivot.x, -mSize.y * mPivot.y, mSize.x, mSize.y}; }
    // Returns the corners: lower left, upper left, upper right, lower right.
    std::array<Vec3, 4> WorldCorners() const;

private:
    friend class Node;
    Vec2 Reference(Vec2& span) const;
    void Apply();
    void PositionSet();

    Vec2 mAnchorMin{0.5f, 0.5f}, mAnchorMax{0.5f, 0.5f}, mPivot{0.5f, 0.5f};
    Vec2 mAnchoredPosition, mSizeDelta{100, 100}, mSize{100, 100};
};

}  // namespace engine
