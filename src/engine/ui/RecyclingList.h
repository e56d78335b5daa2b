#pragma once
#include <set>

#include "engine/Signal.h"
#include "engine/ui/Controls.h"

namespace engine {

// A component of the template cell that shows a row itself: the list calls it on every clone.
class ListCell {
public:
    virtual ~ListCell() = default;
    virtual void ScrollCellIndex(int index) = 0;  // shows this row from now on
    virtual void ScrollCellReturn() = 0;          // out of view: lets go what it holds
};

// A scroll view of many rows that keeps nodes only for those in view. The template cell is the content's first child,
// or is set. Cells are reused, so a cell's node serves as the key of whatever a window keeps for it. A row is as long
// as its cell asks to be once it is shown (a layout element, a fitted text), else as the template.
class RecyclingList final : public Copied<RecyclingList, Behaviour> {
public:
    // A cell came into view or shows other data now: fill it. It left the view: let go what it holds. Every row is
    // hidden before its cell shows another one or is shown again.
    std::function<void(Node* cell, int index)> onShow;
    std::function<void(Node* cell)> onHide;
    std::function<void()> onShownAtEnd;  // after rows were shown, while the last one is in view
    int columns = 1;                     // cells side by side, across the scrolling direction
    Vec2 spacing;
    float padding = 0;

    void SetTemplate(Node* cell);
    Node* Template() const { return mTemplate; }
    int Count() const { return mCount; }
    // Changes the number of rows and keeps the place. Rows in view are shown again before the frame is drawn, unless
    // the caller does it.
    void SetCount(int count);
    // Fills the view anew from the first row, from the last, or from one row.
    void Refill(int first = 0);
    void RefillFromEnd();
    // Shows the visible rows again.
    void Refresh();
    void Clear();
    bool LastInView() const { return mCount == 0 || CellAt(mCount - 1); }
    Node* CellAt(int index) const;  // none when it is out of view
    const std::map<int, Ref<Node>>& Cells() const { return mCells; }

    void OnCreate() override;
    void LateUpdate() override;
    void OnRectChanged() override { Follow(); }
    void Rebind(const Twin& twin) override;

private:
    // The length of each line of cells along the scrolling direction, spacing included.
    class Lengths {
    public:
        void Reset(int lines, float usual);
        void Resize(int lines);
        float Usual() const { return mUsual; }
        int Lines() const { return static_cast<int>(mOwn.size()); }
        float Of(int line) const { return mUsual + mOwn[static_cast<size_t>(line)]; }
        void Set(int line, float length);
        float Before(int line) const;
        int At(float place) const;

    private:
        float mUsual = 0;
        std::vector<float> mOwn;   // what a line has more than the usual length
        std::vector<float> mSums;  // of mOwn, as a binary indexed tree
    };

    ScrollView* View() const;
    bool Upright() const;
    float Along(Vec2 size) const { return Upright() ? size.y : size.x; }
    float Gap() const { return Along(spacing); }
    float Scrolled() const;
    void ScrollTo(float place);
    float Room() const;
    int LineOf(int index) const { return index / std::max(columns, 1); }
    int LineCount() const { return LineOf(mCount + std::max(columns, 1) - 1); }

    void Follow();
    bool FollowOnce();
    void MeasureTemplate();
    bool Measure(int index, Node* cell);
    void Place(int index, Node* cell);
    void FitContent();
    void Show(int index);
    void ShowAgain(int index);
    void Tell(int index, Node* cell);
    void Release(Node* cell);
    void Hide(int index);
    void HideAll();
    void Sort();
    void Told();

    Ref<Node> mTemplate;
    int mCount = 0;
    std::map<int, Ref<Node>> mCells;
    std::vector<Ref<Node>> mSpare;
    std::set<int> mStale;  // rows that may show old data since their number changed
    Lengths mLengths;
    Vec2 mUsual;  // the template's size
    bool mBusy = false, mAgain = false, mShown = false, mFromEnd = false;
};

}  // namespace engine
