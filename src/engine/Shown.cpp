#include "engine/Shown.h"

#include "engine/Node.h"

namespace engine {

Color* ShownColor(Node* node) {
    for (const auto& component : node->Components())
        if (Color* color = component->ShownColor()) return color;
    return nullptr;
}

float Opacity(Node* node) {
    if (const auto* group = node->Get<CanvasGroup>()) return group->alpha;
    const Color* color = node->ChildCount() ? nullptr : ShownColor(node);
    return color ? color->a : 1;
}

void SetOpacity(Node* node, float alpha) {
    auto* group = node->Get<CanvasGroup>();
    Color* color = group || node->ChildCount() ? nullptr : ShownColor(node);
    if (color)
        color->a = alpha;
    else
        (group ? group : node->Add<CanvasGroup>())->alpha = alpha;
}

}  // namespace engine
