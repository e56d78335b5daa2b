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
    virtual void ScrollCellReturn() = 0;          // called when the cell leaves the view: frees what it holds
};

// A scroll view of many rows that keeps nodes only for those in view. The template cell is the content's first child,
// unless SetTemplate sets one. Cells are reused, so a cell's node serves as the key of whatever a window keeps for it.
// A row is as long as its cell asks to be once it is shown (a layout element, a fitted text), else as the template.
class RecyclingList final : public Copied<RecyclingList, Behaviour> {
public:
    // onShow: a cell came into view or has other data now: fill it. onHide: a cell left the view: free what it holds.
    // onHide also comes before a cell shows another row, or the same row again.
    Signal<Node*, int> onShow;
    Signal<Node*> onHide;
    Signal<> onShownAtEnd;  // fires after rows were shown, if the last row is in view
    int columns = 1;        // cells side by side, across the scrolling direction
    Vec2 spacing;
    float padding = 0;
    int samples = 0;  // rows that show until Fill is called

    void SetTemplate(Node* cell);
    Node* Template() const { return mTemplate; }
    int Count() const { return mRows.count; }

    // Shows this many rows, all with new data. The view keeps its place, or begins at the row first: 0 for a newly
    // opened list, kEnd for a chat, whose last lines matter most.
    static constexpr int kKeep = -1, kEnd = std::numeric_limits<int>::max();
    void Fill(int count, int first = kKeep);
    // Scrolls as far as it takes to see this row whole.
    void Reveal(int index);
    // Removes the first rows: the others move up, and what is being read stays where it is. Before the frame is drawn,
    // or by a Fill that follows, every row in view is shown again.
    void DropFirst(int rows = 1);

    bool LastInView() const { return mRows.count == 0 || CellAt(mRows.count - 1); }
    Node* CellAt(int index) const;  // none when it is out of view
    const std::map<int, Ref<Node>>& Cells() const { return mRows.cells; }

    void OnCreate() override;
    void LateUpdate() override { Follow(); }
    void OnRectChanged() override { Follow(); }
    void Rebind(const Twin& twin) override { mTemplate = twin(mTemplate); }

private:
    // Where each line of cells begins along the scrolling direction, and where the last one ends, spacing included.
    class Lines {
    public:
        float Usual() const { return static_cast<float>(mUsual); }
        int Count() const { return static_cast<int>(mBegin.size()) - 1; }
        float Begin(int line) const { return static_cast<float>(mBegin[static_cast<size_t>(line)]); }
        float Length(int line) const;
        int At(float place) const;  // the line at a place; the nearest one for places outside
        void Resize(int lines);
        void SetUsual(float length);  // sets the length of all lines
        void SetLength(int line, float length);
        void DropFirst(int lines);

    private:
        double mUsual = 0;
        std::vector<double> mBegin{0};
    };
    struct Rows {
        int count = 0;
        std::map<int, Ref<Node>> cells;
        std::vector<Ref<Node>> spare;
        std::set<int> stale;  // rows in view, with old data
        Lines lines;
        Vec2 usual;                        // the template's size
        std::optional<int> first, wanted;  // the rows to begin with and to scroll to, until the view has a size
        long frame = 0;                    // the last frame that made cells of a grid
        int made = 0;                      // how many cells that frame made
        bool busy = false, again = false, shown = false;
    };

    ScrollView* View() const;
    bool Upright() const;
    float Along(Vec2 size) const { return Upright() ? size.y : size.x; }
    float Gap() const { return Along(spacing); }
    float Scrolled() const;
    void ScrollTo(float place);
    float Room() const;
    int LineOf(int index) const { return index / std::max(columns, 1); }
    int LineCount() const { return LineOf(mRows.count + std::max(columns, 1) - 1); }

    void Follow();
    bool FollowOnce();
    void MeasureTemplate();
    bool Measure(int index, Node* cell);
    void Place(int index, Node* cell);
    void FitContent();
    void GoToFirst();
    void GoToWanted();
    bool CountNewCell();
    void Show(int index);
    void ShowAgain(int index);
    void FillCell(int index, Node* cell);
    void Release(Node* cell);
    void Hide(int index);
    void HideAll();
    void Sort();
    void TellShownAtEnd();

    Ref<Node> mTemplate;
    NotCopied<Rows> mRows;
};

}  // namespace engine
