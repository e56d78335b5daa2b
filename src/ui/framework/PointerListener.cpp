#include "ui/framework/PointerListener.h"

#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {

const PointerListener::Filter* FilterOf(engine::PointerEvent::Kind kind) {
    using Kind = engine::PointerEvent::Kind;
    switch (kind) {
        case Kind::Click: return &PointerListener::ClickListenerHandle;
        case Kind::BeginDrag: return &DragListener::BeginDragListenerHandle;
        case Kind::Drag: return &DragListener::DragingListenerHandle;
        case Kind::EndDrag: return &DragListener::EndDragListenerHandle;
        default: return nullptr;
    }
}

// Returns whether a node belongs to a tip or a question: these open at any time, also while the guide filters touches.
bool IsAboveAll(const engine::Node* node) {
    using enum WindowBase::EWindowType;
    return Game::WindowsMgr().IsOn(Tips, node) || Game::WindowsMgr().IsOn(SystemNotice, node);
}

const bool sFiltered = [] {
    engine::PointerReceiver::allows = [](const engine::PointerEvent& event) {
        const auto* filter = FilterOf(event.kind);
        if (!filter || !*filter) return true;
        const auto asked = *filter;  // a copy, for the filter may remove itself while it decides
        return asked(event) || IsAboveAll(event.pressed);
    };
    return true;
}();

}  // namespace

engine::PointerReceiver* PointerListener::Get(engine::Node* node) {
    if (!node) return nullptr;
    if (auto* text = node->Get<engine::Text>()) text->raycastTarget = true;
    return node->GetOrAdd<engine::PointerReceiver>();
}

void PointerListener::SetClick(engine::Node* node, std::function<void()> handler) {
    if (!node) return;
    Get(node)->click.Set([handler = std::move(handler)](engine::PointerEvent&) { handler(); });
}

void PointerListener::SetEventNil(engine::Node* node) {
    if (auto* receiver = node ? node->Get<engine::PointerReceiver>() : nullptr) receiver->click.Clear();
}

}  // namespace VurHotfixRunTime
