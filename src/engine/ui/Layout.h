#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

// What a node asks of the layout above it; a size of 0 leaves the size to the node's rectangle, children or text.
class LayoutElement final : public Copied<LayoutElement> {
public:
    Vec2 preferredSize;
    float flexible = 0;  // the element's share of the space that is left along the row
    bool ignore = false;

    void OnEnable() override;

private:
    friend class LayoutKeeper;
    std::tuple<float, float, float, bool> Wishes() const {
        return {preferredSize.x, preferredSize.y, flexible, ignore};
    }
    std::tuple<float, float, float, bool> mKnown;
    bool mListed = false;
};

// Places the active children in their order, with their anchors at the upper left corner. Runs before drawing when
// something changed, or at once by RebuildLayout. Whoever sets a field at run time calls MarkDirty.
class LayoutGroup : public Component {
public:
    float left = 0, right = 0, top = 0, bottom = 0;
    Vec2 spacing;
    Vec2 align{0, 1};                          // where the children stand when there is room: (0, 1) upper left
    bool fitWidth = false, fitHeight = false;  // the node takes the size of its children

    virtual void Arrange() = 0;
    // What the children need, padding included.
    virtual Vec2 Needed() const = 0;
    void OnCreate() override { MarkDirty(); }
    void OnEnable() override { MarkDirty(); }
    void OnRectChanged() override;
    void OnChildrenChanged() override { MarkDirty(); }
    void MarkDirty();

protected:
    std::vector<Node*> Placed() const;
    Vec2 Room() const;
    Vec2 Padded(Vec2 size) const { return size + Vec2{left + right, top + bottom}; }
    // Arranges a row or, when upright, a column.
    void ArrangeLine(bool upright, bool stretch);
    Vec2 LineNeeds(bool upright) const;
};

class RowLayout final : public Copied<RowLayout, LayoutGroup> {
public:
    bool stretchHeight = false;
    void Arrange() override { ArrangeLine(false, stretchHeight); }
    Vec2 Needed() const override { return LineNeeds(false); }
};

class ColumnLayout final : public Copied<ColumnLayout, LayoutGroup> {
public:
    bool stretchWidth = false;
    void Arrange() override { ArrangeLine(true, stretchWidth); }
    Vec2 Needed() const override { return LineNeeds(true); }
};

class GridLayout final : public Copied<GridLayout, LayoutGroup> {
public:
    Vec2 cellSize{100, 100};
    int columns = 0;  // 0: as many as fit
    void Arrange() override;
    Vec2 Needed() const override;

private:
    int Columns(int cells) const;
};

// Gives a text's node the size of its text.
class FitText final : public Copied<FitText> {
public:
    bool width = true, height = true;
    float maxWidth = 0;  // a wider text wraps; 0: no limit
    void OnEnable() override;
};

// Arranges this node and everything below it now.
void RebuildLayout(Node* node);
// Returns the size that a layout gives this node, before stretching.
Vec2 PreferredSize(const Node* node);
// Tells the layouts around a node that its content has another size: they are arranged before the frame is drawn.
void LayoutChanged(Node* node);

}  // namespace engine
