#include "engine/ui/Stage.h"

#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {

Stage::Stage() {
    static size_t usual = 0;  // the number of items in the last stage: this one has nearly as many
    mItems.reserve(usual + usual / 8);
    for (const auto& root : Scene::Roots()) Walk(*root, {});
    const auto before = [](const Item& a, const Item& b) {
        return a.sortingLayer != b.sortingLayer ? a.sortingLayer < b.sortingLayer : a.order < b.order;
    };
    if (!std::is_sorted(mItems.begin(), mItems.end(), before)) std::stable_sort(mItems.begin(), mItems.end(), before);
    usual = mItems.size();
}

void Stage::Walk(const Node& node, Around around) {
    if (!node.ActiveInHierarchy()) return;
    // A canvas, group or mask counts for the node's own graphics as well, wherever it stands among the components.
    if (node.AffectsBelow()) Surround(node, around);
    if (node.HasDrawing()) Add(node, around);
    for (const auto& child : node.Children()) Walk(*child, around);
}

void Stage::Surround(const Node& node, Around& around) {
    for (const auto& component : node.Components()) {
        const Component::Role role = component->DrawingRole();
        if (role < Component::Role::Canvas || !component->Enabled()) continue;
        if (role == Component::Role::Canvas) {
            const auto& canvas = static_cast<const Canvas&>(*component);
            if (canvas.SortsItself()) {
                around.sortingLayer = canvas.sortingLayer;
                around.order = canvas.sortingOrder;
            }
        } else if (role == Component::Role::CanvasGroup) {
            const auto& group = static_cast<const CanvasGroup&>(*component);
            around.opacity *= std::isfinite(group.alpha) ? std::clamp(group.alpha, 0.0f, 1.0f) : 0;
            around.catchesPointer = around.catchesPointer && group.blocksRaycasts;
        } else if (node.Rect()) {
            mMasks.push_back({&node, around.mask});
            around.mask = static_cast<int>(mMasks.size()) - 1;
        }
    }
}

void Stage::Add(const Node& node, const Around& around) {
    for (const auto& component : node.Components()) {
        const Component::Role role = component->DrawingRole();
        if ((role != Component::Role::Drawable && role != Component::Role::Graphic) || !component->Enabled()) continue;
        auto* drawable = static_cast<Drawable*>(component.get());
        if (role == Component::Role::Graphic) {
            const bool catches = around.catchesPointer && static_cast<Graphic*>(drawable)->raycastTarget;
            mItems.push_back({drawable, around.sortingLayer, around.order, around.opacity, catches, around.mask});
        } else {
            const int mask = drawable->cutByMasks ? around.mask : -1;
            mItems.push_back({drawable, drawable->sortingLayer, drawable->sortingOrder, around.opacity, false, mask});
        }
    }
}

std::optional<Rect> Stage::Clip(const Item& item, const View& view) const {
    std::optional<Rect> clip;
    for (int index = item.mask; index >= 0; index = mMasks[static_cast<size_t>(index)].outer) {
        Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (const Vec3 corner : mMasks[static_cast<size_t>(index)].node->Rect()->WorldCorners()) {
            const Vec3 seen = view.Project(corner);
            low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
            high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
        }
        const Rect here{low.x, low.y, high.x - low.x, high.y - low.y};
        clip = clip ? clip->Intersect(here) : here;
    }
    return clip;
}

}  // namespace engine
