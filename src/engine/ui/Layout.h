#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

// What a node asks of the layout above it; 0 leaves it to its graphic (a text's preferred size) or its rectangle.
class LayoutElement final : public Copied<LayoutElement> {
public:
    Vec2 preferredSize;
    float flexible = 0;  // its share of the space that is left along the row
    bool ignore = false;
};

// Places the active children in their order. Runs before drawing when something changed, or at once by Rebuild.
class LayoutGroup : public Component {
public:
    float left = 0, right = 0, top = 0, bottom = 0;
    Vec2 spacing;
    Vec2 align{0, 1};     // where the children stand when there is room: (0, 1) upper left
    bool fitWidth = false, fitHeight = false;  // the node takes the size of its children

    virtual void Arrange() = 0;
    void OnCreate() override { MarkDirty(); }
    void OnEnable() override { MarkDirty(); }
    void OnRectChanged() override { MarkDirty(); }
    void OnChildrenChanged() override { MarkDirty(); }
    void MarkDirty();

protected:
    std::vector<Node*> Placed() const;
};

class RowLayout final : public Copied<RowLayout, LayoutGroup> {
public:
    bool stretchHeight = false;
    void Arrange() override;
};

class ColumnLayout final : public Copied<ColumnLayout, LayoutGroup> {
public:
    bool stretchWidth = false;
    void Arrange() override;
};

class GridLayout final : public Copied<GridLayout, LayoutGroup> {
public:
    Vec2 cellSize{100, 100};
    int columns = 0;  // 0: as many as fit
    void Arrange() override;
};

// A text's node takes the size of its text.
class FitText final : public Copied<FitText> {
public:
    bool width = true, height = true;
    float maxWidth = 0;  // then it wraps
};

// Arranges this node and everything below it now.
void RebuildLayout(Node* node);
// The size a layout gives this node, before stretching.
Vec2 PreferredSize(const Node* node);

}  // namespace engine
