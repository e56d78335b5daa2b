#pragma once
#include "engine/Signal.h"
#include "engine/ui/Controls.h"

namespace engine {

// A scroll view of many rows that keeps nodes only for those in view. The template cell is the content's first child,
// or is set. Cells are reused, so a cell's node serves as the key of whatever a window keeps for it.
class RecyclingList final : public Copied<RecyclingList, Behaviour> {
public:
    // A cell came into view or shows other data now: fill it. It left the view: let go what it holds.
    std::function<void(Node* cell, int index)> onShow;
    std::function<void(Node* cell)> onHide;
    int columns = 1;  // cells side by side, across the scrolling direction
    Vec2 spacing;
    float padding = 0;

    void SetTemplate(Node* cell);
    Node* Template() const { return mTemplate; }
    int Count() const { return mCount; }
    // Changes the number of rows and keeps the place.
    void SetCount(int count);
    // Fills the view anew from the first row, from the last, or from one row.
    void Refill(int first = 0);
    void RefillFromEnd();
    // Shows the visible rows again.
    void Refresh();
    void Clear();
    bool LastInView() const;
    Node* CellAt(int index) const;  // none when it is out of view
    const std::map<int, Node*>& Cells() const { return mCells; }

    void OnCreate() override;
    void LateUpdate() override;
    void OnRectChanged() override;
    void Rebind(const Twin& twin) override;

private:
    void Follow();
    ScrollView* View() const;
    Ref<Node> mTemplate;
    int mCount = 0;
    std::map<int, Node*> mCells;
    std::vector<Ref<Node>> mSpare;
};

}  // namespace engine
