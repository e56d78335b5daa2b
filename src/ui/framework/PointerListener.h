#pragma once
#include "engine/ui/Pointer.h"

namespace VurHotfixRunTime {

// The touches of any node, for cells and helpers without a window at hand; windows say RegisterEventClick and so on:
//
//   PointerListener::Get(cell)->click.Set([this](auto&) { Choose(); });      // Add keeps what is bound already
//
// The filters let the guide allow only the touches it waits for: while one is set, what it refuses reaches nobody.
// Tips and questions answer all the same: they may open at any time, and somebody must be able to close them. Whoever
// sets a filter clears it.
class PointerListener {
public:
    using Filter = std::function<bool(const engine::PointerEvent&)>;
    static engine::PointerReceiver* Get(engine::Node* node);
    // In place of the click bound before. What it opens, the player asked for.
    static void SetClick(engine::Node* node, std::function<void()> handler);
    // Forgets the click alone.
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
