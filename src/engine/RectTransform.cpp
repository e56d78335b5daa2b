#include "engine/RectTransform.h"

#include "engine/Node.h"

namespace engine {

// Returns the place between the anchors that the pivot is measured from; sets span to the space between the anchors.
Vec2 RectTransform::Reference(Vec2& span) const {
    const Node* parent = node() ? node()->Parent() : nullptr;
    const Rect around = parent && parent->Rect() ? parent->Rect()->LocalRect() : Rect{};
    span = around.Size() * (mAnchorMax - mAnchorMin);
    return around.Min() + around.Size() * mAnchorMin + span * mPivot;
}

void RectTransform::Apply() {
    if (!node()) return;
    Vec2 span;
    const Vec2 place = Reference(span) + mAnchoredPosition;
    node()->MoveTo({place.x, place.y, node()->LocalPosition().z});
    const Vec2 size = span + mSizeDelta;
    const bool resized = size != mSize;
    mSize = size;
    for (const auto& child : node()->Children())
        if (child->Rect()) child->Rect()->Apply();
    if (resized) node()->Tell(&Component::OnRectChanged);
}

void RectTransform::PositionSet() {
    Vec2 span;
    mAnchoredPosition = node()->LocalPosition().Flat() - Reference(span);
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
    mAnchorMin = min;
    mAnchorMax = max;
    Apply();
}

void RectTransform::SetPivot(Vec2 pivot) {
    mPivot = pivot;
    Apply();
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
    if (position == mAnchoredPosition) return;
    mAnchoredPosition = position;
    Apply();
}

void RectTransform::SetSizeDelta(Vec2 delta) {
    if (delta == mSizeDelta) return;
    mSizeDelta = delta;
    Apply();
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    mSizeDelta = max - min;
    mAnchoredPosition = min + mSizeDelta * mPivot;
    Apply();
}

void RectTransform::Stretch() {
    mAnchorMin = {0, 0};
    mAnchorMax = {1, 1};
    SetOffsets({}, {});
}

void RectTransform::SetSize(Vec2 size) {
    Vec2 span;
    Reference(span);
    SetSizeDelta(size - span);
}

std::array<Vec3, 4> RectTransform::WorldCorners() const {
    const Rect rect = LocalRect();
    const Vec2 low = rect.Min(), high = rect.Max();
    const Matrix& world = node()->ToWorld();
    return {world.Point(low), world.Point({low.x, high.y}), world.Point(high), world.Point({high.x, low.y})};
}

}  // namespace engine
