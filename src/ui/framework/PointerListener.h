#pragma once
#include "engine/ui/Pointer.h"

namespace VurHotfixRunTime {

// Receives touches for cells and helpers without a window at hand; windows use RegisterEventClick and so on:
//
//   PointerListener::Get(cell)->click.Set([this](auto&) { Choose(); });      // Add keeps what is bound already
//
// The guide sets filters to allow only the touches it waits for; what a filter refuses reaches nobody. Tips and
// questions get their touches all the same: they may open at any time, and the player must be able to close them.
// Whoever sets a filter clears it.
class PointerListener {
public:
    using Filter = std::function<bool(const engine::PointerEvent&)>;
    static engine::PointerReceiver* Get(engine::Node* node);
    // Sets the node's click handler in place of the one before.
    static void SetClick(engine::Node* node, std::function<void()> handler);
    // Removes the node's click handler, and no other.
    static void SetEventNil(engine::Node* node);

    static inline Filter ClickListenerHandle;
};

class DragListener {
public:
    using Filter = PointerListener::Filter;
    static engine::PointerReceiver* Get(engine::Node* node) { return PointerListener::Get(node); }

    static inline Filter BeginDragListenerHandle, DragingListenerHandle, EndDragListenerHandle;
};

}  // namespace VurHotfixRunTime
