#pragma once
#include "engine/draw/DrawList.h"

namespace engine {

class Camera;
class Node;

// Lists what the scene shows right now, from back to front: for drawing, and to find what lies under the pointer.
class Stage {
public:
    struct Item {
        Drawable* drawable;
        int sortingLayer, order;
        float opacity;        // the opacity of all canvas groups above
        bool catchesPointer;  // true for a graphic that no canvas group above silences
        int mask;             // the innermost mask around the drawable, or -1
    };

    Stage();
    const std::vector<Item>& Items() const { return mItems; }
    // Returns what an item's masks leave of the screen, in pixels; none when it has no masks.
    std::optional<Rect> Clip(const Item& item, const View& view) const;

private:
    struct Around {
        int sortingLayer = 0, order = 0;
        float opacity = 1;
        bool catchesPointer = true;
        int mask = -1;
    };
    struct Mask {
        const Node* node;
        int outer;
    };
    void Walk(const Node& node, Around around);
    void Surround(const Node& node, Around& around);
    void Add(const Node& node, const Around& around);

    std::vector<Item> mItems;
    std::vector<Mask> mMasks;
};

}  // namespace engine
