#include "engine/ui/Layout.h"
#include "support/Finger.h"

using namespace engine;

namespace {

class LayoutTest : public FingerTest {
protected:
    // Returns the left, top, right and bottom edges, from the parent's upper left corner.
    static std::string Place(const Node* node) {
        const Vec2 low = node->Rect()->OffsetMin(), high = node->Rect()->OffsetMax();
        std::ostringstream text;
        text << low.x << ' ' << 0 - high.y << ' ' << high.x << ' ' << -low.y;
        return text.str();
    }
};

}  // namespace

TEST_F(LayoutTest, RowsPlaceTheirActiveChildren) {
    Node* row = Box("row", {0, 0, 500, 100});
    auto* layout = row->Add<RowLayout>();
    layout->left = 10;
    layout->spacing = {5, 0};
    Node* a = Box("a", {0, 0, 100, 40}, row);
    Node* hidden = Box("hidden", {0, 0, 100, 40}, row);
    Node* b = Box("b", {0, 0, 50, 60}, row);
    hidden->SetActive(false);
    Frame();
    EXPECT_EQ(Place(a), "10 0 110 40");
    EXPECT_EQ(Place(b), "115 0 165 60");
    hidden->SetActive(true);
    Frame();
    EXPECT_EQ(Place(b), "220 0 270 60");
    a->Add<LayoutElement>()->flexible = 1;
    layout->stretchHeight = true;
    Frame();
    EXPECT_EQ(Place(a), "10 0 340 100");
    a->Get<LayoutElement>()->flexible = 0;  // set without a notice to the layout, as tweens do
    a->Get<LayoutElement>()->preferredSize = {200, 0};
    Frame();
    EXPECT_EQ(Place(hidden), "215 0 315 100");
}

TEST_F(LayoutTest, GridsFillLineByLine) {
    Node* grid = Box("grid", {0, 0, 250, 100});
    auto* layout = grid->Add<GridLayout>();
    layout->cellSize = {70, 30};
    layout->spacing = {10, 5};
    layout->fitHeight = true;
    std::vector<Node*> cells;
    for (int index = 0; index < 4; ++index) cells.push_back(Box("cell", {0, 0, 5, 5}, grid));
    RebuildLayout(grid);
    EXPECT_EQ(Place(cells[2]), "160 0 230 30");
    EXPECT_EQ(Place(cells[3]), "0 35 70 65");
    EXPECT_EQ(grid->Rect()->Size(), (Vec2{250, 65}));
    layout->align.x = 1;
    RebuildLayout(grid);
    EXPECT_EQ(Place(cells[0]), "20 0 90 30");
    EXPECT_EQ(Place(cells[3]), "180 35 250 65");
}

TEST_F(LayoutTest, ColumnsFitTextsThatWrap) {
    Node* tip = Box("tip", {0, 0, 200, 10});
    auto* outer = tip->Add<ColumnLayout>();
    outer->fitHeight = outer->stretchWidth = true;
    outer->top = outer->bottom = 20;
    Node* block = Box("block", {0, 0, 10, 10}, tip);
    auto* inner = block->Add<ColumnLayout>();
    inner->fitHeight = inner->stretchWidth = true;
    Node* label = Node::Create("label", block);
    label->Add<RectTransform>();
    auto* text = label->Add<Text>();
    label->Add<FitText>()->width = false;
    text->SetText("一二三四五六七八九十一二三四五六七八九十");
    RebuildLayout(tip);  // lays out at once: the sizes are read in this frame
    EXPECT_EQ(label->Rect()->Size().x, 200);
    EXPECT_GE(text->LineCount(), 2);
    EXPECT_NEAR(label->Rect()->Size().y, text->PreferredHeight(200), 0.1f);
    EXPECT_NEAR(tip->Rect()->Size().y, label->Rect()->Size().y + 40, 0.1f);
    text->SetText("一");
    Frame();
    EXPECT_NEAR(tip->Rect()->Size().y, text->PreferredHeight(200) + 40, 0.1f);
}
