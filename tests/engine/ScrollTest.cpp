#include "engine/ui/Layout.h"
#include "engine/ui/RecyclingList.h"
#include "support/Finger.h"

using namespace engine;

namespace {

class ScrollTest : public FingerTest {
protected:
    // Makes a list of 300 x 400, with rows of 300 x 50.
    RecyclingList* List(bool horizontal = false) {
        Node* node = Box("list", {100, 100, 300, 400});
        auto* view = node->Add<ScrollView>();
        view->horizontal = horizontal;
        view->vertical = !horizontal;
        mCell = Node::CreateTemplate("Cell");
        mCell->Add<RectTransform>()->SetSize({300, 50});
        mCell->Add<Image>();
        auto* list = node->Add<RecyclingList>();
        list->SetTemplate(mCell.get());
        list->onShow.Add([this](Node* cell, int index) {
            EXPECT_TRUE(mShown.emplace(cell, index).second) << "bound again without being released";
            ++mBound;
        });
        list->onHide.Add([this](Node* cell) { EXPECT_EQ(mShown.erase(cell), 1u); });
        return list;
    }
    // Expects exactly these rows in view, each in its own cell.
    void ExpectWhole(const RecyclingList& list, int first, int last) {
        ASSERT_FALSE(list.Cells().empty());
        EXPECT_EQ(list.Cells().begin()->first, first);
        EXPECT_EQ(list.Cells().rbegin()->first, last);
        EXPECT_EQ(list.Cells().size(), static_cast<size_t>(last - first + 1));
        EXPECT_EQ(mShown.size(), list.Cells().size());
        for (const auto& [index, cell] : list.Cells()) {
            EXPECT_EQ(mShown[cell], index);
            EXPECT_TRUE(cell->ActiveInHierarchy());
        }
    }
    Node* Content(const RecyclingList& list) { return list.node()->Get<ScrollView>()->Content(); }

    std::unique_ptr<Node> mCell;
    std::map<Node*, int> mShown;
    int mBound = 0;
};

}  // namespace

TEST_F(ScrollTest, OnlyVisibleRowsExist) {
    RecyclingList* list = List();
    list->Fill(10000, 0);
    ExpectWhole(*list, 0, 7);
    EXPECT_TRUE(HitTest({250, 480})->IsBelow(list->CellAt(0)));
    uint32_t random = 7;
    for (int turn = 0; turn < 200; ++turn) {
        random = random * 1664525u + 1013904223u;
        list->node()->Get<ScrollView>()->SetPosition({0, static_cast<float>(random >> 8) / (1 << 24)});
        Frame();
        ExpectWhole(*list, list->Cells().begin()->first, list->Cells().rbegin()->first);
        EXPECT_LE(Content(*list)->ChildCount(), 10u);
        for (const auto& [index, cell] : list->Cells())
            EXPECT_NEAR(cell->Rect()->AnchoredPosition().y, -50.0f * static_cast<float>(index) - 25, 0.1f);
    }
    list->node()->Get<ScrollView>()->SetPosition({0, 0});
    Frame();
    ExpectWhole(*list, 9992, 9999);
    EXPECT_TRUE(list->LastInView());
}

TEST_F(ScrollTest, ARowIsBroughtIntoView) {
    RecyclingList* list = List();
    list->Fill(100, 0);
    const auto first = [&] { return list->Cells().begin()->first; };
    const struct {
        int row, first;
    } steps[] = {{5, 0}, {8, 1}, {50, 43}, {44, 43}, {10, 10}, {99, 92}, {1000, 92}, {0, 0}};
    for (const auto& step : steps) {
        list->Reveal(step.row);
        EXPECT_EQ(first(), step.first) << step.row;
    }
    list->Fill(20, 0);
    list->Reveal(12);  // Fill and Reveal come within one frame
    Frame();
    EXPECT_EQ(first(), 5);
}

TEST_F(ScrollTest, FlingsGlideOnAndStopAtTheEnd) {
    RecyclingList* list = List();
    list->Fill(100, 0);
    Drag({200, 150}, {200, 450}, 3);
    const float released = Content(*list)->Rect()->AnchoredPosition().y;
    EXPECT_NEAR(released, 320, 40);
    Frame(10);
    EXPECT_GT(Content(*list)->Rect()->AnchoredPosition().y, released + 50);
    list->node()->Get<ScrollView>()->ScrollToTop();
    Press({200, 150});
    Input::Move({200, 450});
    Input::Release();
    FrameLoop::Step(0.08f);  // at a low frame rate, the whole fling falls into one frame
    const float flung = Content(*list)->Rect()->AnchoredPosition().y;
    Frame(10);
    EXPECT_GT(Content(*list)->Rect()->AnchoredPosition().y, flung + 50);
    Drag({200, 120}, {200, 480}, 2);
    for (int turn = 0; turn < 20; ++turn) Drag({200, 120}, {200, 480}, 2);
    Frame(120);
    EXPECT_NEAR(Content(*list)->Rect()->AnchoredPosition().y, 100 * 50 - 400, 0.01);
    ExpectWhole(*list, 92, 99);
    Drag({200, 480}, {200, 470}, 1);
    list->node()->Get<ScrollView>()->ScrollToTop();
    EXPECT_EQ(Content(*list)->Rect()->AnchoredPosition().y, 0);
    ExpectWhole(*list, list->Cells().begin()->first, list->Cells().rbegin()->first);
}

TEST_F(ScrollTest, TheWheelTurnsItAndAPulledListSwingsBack) {
    RecyclingList* list = List();
    list->Fill(100, 0);
    MoveTo({200, 200});
    Input::Scroll({0, -1});
    Frame();
    EXPECT_GT(Content(*list)->Rect()->AnchoredPosition().y, 30);
    Input::Scroll({0, 9});
    Frame();
    EXPECT_EQ(Content(*list)->Rect()->AnchoredPosition().y, 0);
    Press({200, 400});
    MoveTo({200, 300});
    EXPECT_LT(Content(*list)->Rect()->AnchoredPosition().y, -20);
    Release();
    Frame(60);
    EXPECT_NEAR(Content(*list)->Rect()->AnchoredPosition().y, 0, 0.01f);
}

TEST_F(ScrollTest, TheWheelTurnsTheListAroundARowThatMovesSideways) {
    RecyclingList* list = List();
    auto* row = mCell->Add<ScrollView>();
    row->horizontal = true;
    row->vertical = false;
    Node::Create("Content", mCell.get())->Add<RectTransform>()->SetSize({900, 50});
    list->Fill(100, 0);
    MoveTo({200, 200});
    Input::Scroll({0, -1});
    Frame();
    EXPECT_GT(Content(*list)->Rect()->AnchoredPosition().y, 30);
    list->Fill(2, 0);  // a list that can't move leaves the wheel to its row
    MoveTo({200, 480});
    Input::Scroll({0, -1});
    Frame();
    EXPECT_LT(list->CellAt(0)->Get<ScrollView>()->Content()->Rect()->AnchoredPosition().x, -30);
}

TEST_F(ScrollTest, ATapMayRollWhereNothingScrolls) {
    int clicks = 0;
    RecyclingList* list = List();
    list->onShow.Add(
        [&](Node* cell, int) { cell->GetOrAdd<PointerReceiver>()->click.Set([&](PointerEvent&) { ++clicks; }); });
    list->Fill(3, 0);
    Drag({200, 470}, {220, 485});
    EXPECT_EQ(clicks, 1);
    list->Fill(100, 0);
    Drag({200, 470}, {205, 482});
    EXPECT_EQ(clicks, 2);
    Drag({200, 460}, {200, 480});
    EXPECT_EQ(clicks, 2);
}

TEST_F(ScrollTest, FewerRowsReleaseTheirCells) {
    RecyclingList* list = List();
    list->Fill(50, RecyclingList::kEnd);
    ExpectWhole(*list, 42, 49);
    list->Fill(3);
    ExpectWhole(*list, 0, 2);
    const int before = mBound;
    Frame();
    EXPECT_EQ(mBound, before);  // Fill has already bound all three rows
    list->Fill(4);
    Frame();
    EXPECT_EQ(mBound, before + 4) << "rows that stayed show their data again";
    list->Fill(0);
    EXPECT_TRUE(mShown.empty());
    EXPECT_TRUE(list->LastInView());
}

TEST_F(ScrollTest, ARowThatWentAtTheFrontMovesNothing) {
    RecyclingList* list = List();
    mCell->Add<LayoutElement>()->preferredSize = {0, 50};
    int told = 0;  // the first line's number: the list keeps the last hundred lines
    list->onShow.Add([&](Node* cell, int index) {
        cell->SetName("line " + std::to_string(told + index));
        cell->Get<LayoutElement>()->preferredSize.y = 30.0f + static_cast<float>((told + index) % 5) * 20;
    });
    list->Fill(100, 50);
    const float before = list->node()->Find("line 52")->Position().y;
    for (told = 1; told <= 10; ++told) {
        list->DropFirst();
        list->Fill(100);
        EXPECT_NEAR(list->node()->Find("line 52")->Position().y, before, 0.01f);
    }
    told = 60;
    list->DropFirst(50);
    Frame();
    EXPECT_EQ(list->Count(), 50);
    ExpectWhole(*list, 0, list->Cells().rbegin()->first);
    EXPECT_EQ(list->CellAt(0)->Name(), "line 60");
    EXPECT_EQ(Content(*list)->Rect()->AnchoredPosition().y, 0);
}

TEST_F(ScrollTest, RowsAreAsLongAsTheyAsk) {
    RecyclingList* list = List();
    mCell->Add<LayoutElement>()->preferredSize = {0, 50};
    const auto height = [](int index) { return 30.0f + static_cast<float>(index % 5) * 20; };
    int atEnd = 0;
    list->onShow.Add([&](Node* cell, int index) { cell->Get<LayoutElement>()->preferredSize.y = height(index); });
    list->onShownAtEnd.Add([&] { ++atEnd; });
    list->Fill(100);
    EXPECT_EQ(atEnd, 0);
    list->Fill(100, RecyclingList::kEnd);
    EXPECT_GE(atEnd, 1);
    const auto expectPacked = [&] {
        float next = 0;
        for (const auto& [index, cell] : list->Cells()) {
            EXPECT_EQ(cell->Rect()->Size().y, height(index));
            const float top = -cell->Rect()->OffsetMax().y;
            if (next != 0) {
                EXPECT_NEAR(top, next, 0.1f);
            }
            next = top + height(index);
        }
        return next;
    };
    EXPECT_NEAR(expectPacked(), Content(*list)->Rect()->Size().y, 0.1f);
    EXPECT_EQ(list->Cells().rbegin()->first, 99);
    // Rows that come in above, with heights not known before, must not push away what the player reads.
    Press({200, 200});
    for (int step = 1; step <= 40; ++step) {
        const int index = std::next(list->Cells().begin(), 2)->first;
        const float before = list->CellAt(index)->Position().y;
        MoveTo({200, 200 - static_cast<float>(step) * 5 - 10});
        const Node* same = list->CellAt(index);
        if (same && step > 3) {
            EXPECT_NEAR(before - same->Position().y, 5, 0.5f);
        }
    }
    Release();
    expectPacked();
}

TEST_F(ScrollTest, GridsAndStripsFillTheirWay) {
    RecyclingList* grid = List();
    mCell->Rect()->SetSize({70, 70});
    grid->columns = 4;
    grid->spacing = {5, 10};
    grid->Fill(42, 0);
    Frame();  // one frame makes only some of the cells
    ExpectWhole(*grid, 0, 19);
    EXPECT_EQ(Content(*grid)->Rect()->Size().y, 11 * 80 - 10);
    EXPECT_EQ(grid->CellAt(5)->Rect()->OffsetMin().x, 75);
    EXPECT_EQ(grid->CellAt(5)->Rect()->OffsetMax().y, -80);
    grid->node()->Destroy();
    mShown.clear();

    RecyclingList* strip = List(true);
    mCell->Rect()->SetSize({100, 400});
    strip->Fill(20, 10);
    ExpectWhole(*strip, 10, 12);
    Drag({150, 300}, {350, 300});
    EXPECT_LT(strip->Cells().begin()->first, 10);
}

TEST_F(ScrollTest, CellsAreTappedAndTheirListDragged) {
    RecyclingList* list = List();
    int tapped = -1;
    mCell->Add<PointerReceiver>();
    list->onShow.Add([&](Node* cell, int index) {
        cell->Get<PointerReceiver>()->click.Set([&tapped, index](PointerEvent&) { tapped = index; });
    });
    list->Fill(100, 0);
    Click({200, 425});
    EXPECT_EQ(tapped, 1);
    Drag({200, 425}, {200, 475});
    EXPECT_EQ(tapped, 1);
    EXPECT_GT(Content(*list)->Rect()->AnchoredPosition().y, 20);
}

TEST_F(ScrollTest, CellsMayChangeTheListThatShowsThem) {
    RecyclingList* list = List();
    bool once = true;
    list->onShow.Add([&](Node* cell, int index) {
        if (index == 4 && std::exchange(once, false)) list->Fill(3);
    });
    list->Fill(100);
    ExpectWhole(*list, 0, 2);
    mShown.erase(list->CellAt(1));
    list->CellAt(1)->Destroy();
    Frame();
    ExpectWhole(*list, 0, 2);
    Ref<Node> gone = list->node();
    list->onShow.Set([&](Node*, int) { gone->Destroy(); });
    list->onHide.Clear();
    list->Fill(3);
    EXPECT_FALSE(gone);
}

TEST_F(ScrollTest, TemplatesMayChangeTheirHeightAndListsTheirs) {
    RecyclingList* list = List();
    list->Fill(100, 0);
    mCell->Rect()->SetSize({300, 100});
    Frame();
    ExpectWhole(*list, 0, 3);
    list->node()->Rect()->SetSize({300, 600});
    ExpectWhole(*list, 0, 5);
    Node* clone = list->node()->Clone(mScreen);
    EXPECT_TRUE(clone->Get<RecyclingList>()->Cells().empty());
    clone->Get<RecyclingList>()->Fill(2);
    EXPECT_EQ(clone->Get<RecyclingList>()->Cells().size(), 2u);
    ExpectWhole(*list, 0, 5);
}

TEST_F(ScrollTest, AStripInsideAListLetsTheListMove) {
    Node* outer = Box("outer", {0, 0, 400, 400});
    Node* page = Box("page", {0, 0, 400, 1000}, outer);
    page->SetName("Content");
    page->Rect()->SetPivot({0.5f, 1});
    auto* vertical = outer->Add<ScrollView>();
    vertical->ScrollToTop();
    Node* strip = Box("strip", {0, 700, 400, 100}, page);
    Box("wide", {0, 0, 900, 100}, strip)->SetName("Content");
    auto* horizontal = strip->Add<ScrollView>();
    horizontal->horizontal = true;
    horizontal->vertical = false;
    Drag({200, 150}, {100, 155});
    EXPECT_GT(horizontal->Position().x, 0.1f);
    EXPECT_EQ(vertical->Position().y, 1);
    Frame(200);
    Drag({200, 150}, {205, 250});
    EXPECT_LT(vertical->Position().y, 0.95f);
}

TEST_F(ScrollTest, CellsThatAreDraggedMayLetTheirListScroll) {
    RecyclingList* list = List();
    int dragged = 0;
    mCell->Add<PointerReceiver>();
    list->onShow.Add([&](Node* cell, int index) {
        cell->Get<PointerReceiver>()->beginDrag.Set([&](PointerEvent&) { ++dragged; });
        cell->Get<PointerReceiver>()->letsScroll = index > 0;
    });
    list->Fill(100, 0);
    Drag({200, 475}, {200, 525});  // the first row handles its drags itself: the list doesn't scroll
    EXPECT_EQ(dragged, 1);
    EXPECT_EQ(Content(*list)->Rect()->AnchoredPosition().y, 0);
    Drag({200, 425}, {300, 430});
    EXPECT_EQ(dragged, 2);
    Drag({200, 425}, {205, 475});
    EXPECT_EQ(dragged, 2);
    EXPECT_GT(Content(*list)->Rect()->AnchoredPosition().y, 20);
}
