#include "features/guide/GuideMask.h"

#include "engine/Node.h"
#include "engine/RectTransform.h"

namespace VurHotfixRunTime {

void GuideMask::SetActive(bool active) {
    if (mMask) mMask->SetActive(active);
}

void GuideMask::SetTarget(engine::Node* target) {
    mTarget = target;
    Follow();
}

void GuideMask::Follow() {
    if (!mMask) return;
    if (!mTarget || !mTarget->ActiveInHierarchy() || !mTarget->Rect()) return SetHole({}, {});
    const auto corners = mTarget->Rect()->WorldCorners();
    const engine::Vec3 min = mMask->PointToLocal(corners[0]), max = mMask->PointToLocal(corners[2]);
    SetHole({min.x, min.y}, {max.x, max.y});
}

void GuideMask::SetHole(engine::Vec2 min, engine::Vec2 max) {
    const engine::Rect all = mMask->Rect()->LocalRect();
    const engine::Vec2 from = all.Min(), to = all.Max();
    const auto place = [&](const char* side, engine::Vec2 low, engine::Vec2 high) {
        engine::Node* part = mMask->Find(side);
        if (!part) return;
        part->Rect()->SetAnchors({}, {});
        part->Rect()->SetOffsets(low - from, high - from);
    };
    place("Left", from, {min.x, to.y});
    place("Right", {max.x, from.y}, to);
    place("Bottom", {min.x, from.y}, {max.x, min.y});
    place("Top", {min.x, max.y}, {max.x, to.y});
}

}  // namespace VurHotfixRunTime
