// Tests lists of items, and what the player picks from them.
#include "ui/items/ItemList.h"

#include "engine/templates/Template.h"
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "ui/items/HoldToFeed.h"
#include "ui/items/Picks.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kFood = 104001, kSpear = 201001;

// Makes a new object on each call: two calls with the same index and item give equal content
// behind different pointers, as when the bag sends an item again.
ItemList::Item Held(int index, std::shared_ptr<Msg::Item> item, int count = 1) {
    auto held = std::make_shared<ItemData>();
    held->Init(std::shared_ptr<const Msg::Slot>(Slot(index, std::move(item), count)));
    return held;
}

class ItemLists : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        const engine::TemplateReader::Source nothing{{}, [](const std::string&) { return nullptr; }};
        // Four columns of 100 with gaps of 10 take 430 of the 440 width. A row takes 110, so the
        // height of 500 needs five rows, the last one cut off: 20 cells, the number expected
        // below.
        view = engine::TemplateReader::Read("List", R"(<Node><Node name="List" anchor="center" size="440 500">
            <ScrollView/><RecyclingList columns="4" spacing="10"/>
            <Node name="Item" size="100"><Image name="BG"/><Text name="Text_Num"/><Node name="Select"/></Node>
            </Node></Node>)",
                                            nothing);
        list.Use(view->Instantiate(screen)->Find("List"));
    }
    void TearDown() override {
        list.Use(nullptr);
        FeatureFixture::TearDown();
    }
    // Returns the item's cell; null when it is out of view.
    Node* CellOf(const ItemList::Item& item) const {
        // Compares pointers, not contents: pass the very pointer given to Show, or one read back
        // from Items().
        const auto place = std::ranges::find(list.Items(), item) - list.Items().begin();
        return screen->Find("List")->Get<engine::RecyclingList>()->CellAt(static_cast<int>(place));
    }
    std::string Shown(const ItemList::Item& item) const {
        Node* cell = CellOf(item);
        return cell ? TextOf(cell, "Text_Num") : "";
    }
    std::unique_ptr<engine::TemplateAsset> view;
    ItemList list;
};

TEST_F(ItemLists, ShowWhatIsInView) {
    std::vector<ItemList::Item> items;
    for (int index = 0; index < 1000; ++index) items.push_back(Held(index, Piece(kFood), index + 2));
    items[1] = nullptr;
    list.Show(items);
    Frame();
    // Joins "2" from the first item, "4" from the third and nothing from the last, which has no
    // cell.
    EXPECT_EQ(Shown(items[0]) + Shown(items[2]) + Shown(items[999]), "24");
    auto* scroll = screen->Find("List")->Get<engine::ScrollView>();
    // Position zero is the lower end: the first item loses its cell and the last shows 999 + 2 =
    // 1001.
    scroll->SetPosition({0, 0});
    Frame();
    EXPECT_EQ(Shown(items[0]) + Shown(items[999]), "1001");

    // Item count to cell count. With kFullRows the cells fill the view and complete the last row:
    // 0 items still give 20 cells, 21 items give six rows of four.
    const std::map<size_t, int> cells{{0, 20}, {20, 20}, {21, 24}, {24, 24}};
    for (const auto& [count, shown] : cells) {
        list.Show({items.end() - static_cast<std::ptrdiff_t>(count), items.end()}, ItemList::kFullRows);
        EXPECT_EQ(list.Cells(), shown);
    }
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(ItemLists, AreTouched) {
    std::vector<std::string> heard;
    list.OnClick([&](ItemBox& box) { heard.push_back("click " + std::to_string(box.ItemData->Index)); });
    list.OnHold(0.4f, [&](ItemBox& box) { heard.push_back("hold " + std::to_string(box.ItemData->Index)); });
    const auto first = Held(7, Piece(kFood), 2), second = Held(3, Piece(kFood), 2);
    list.Show({first, second}, ItemList::kFullRows);
    Frame();
    Node* cell = CellOf(first);
    Click(cell);
    Press(cell);
    // Ten frames of 0.1 seconds go well past the limit of 0.4, yet one hold is heard and the
    // release adds no click.
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);
    engine::Input::Release();
    Frame();
    list.Show({second}, ItemList::kFullRows);  // the cell now shows another item: the next click means that item
    Frame();
    Click(cell);
    list.Show({}, ItemList::kFullRows);
    Frame();
    Click(cell);
    EXPECT_THAT(heard, ElementsAre("click 7", "hold 7", "click 3"));

    // A text may say that the list is empty.
    Node* words = Node::Create("words", screen);
    list.SayWhenEmpty(words);
    // Null items count as no items. With a text set, an empty list also drops its padding: 0 cells
    // here, against 20 for an empty list without a text.
    list.Show({nullptr, nullptr}, ItemList::kFullRows);
    EXPECT_EQ(std::pair(words->ActiveSelf(), list.Cells()), std::pair(true, 0));
    list.Show({first}, ItemList::kFullRows);
    EXPECT_EQ(std::pair(words->ActiveSelf(), list.Cells()), std::pair(false, 20));
}

TEST_F(ItemLists, FeedWhenTheFingerStays) {
    std::vector<ItemList::Item> items;
    for (int index = 0; index < 100; ++index) items.push_back(Held(index, Piece(kFood)));
    HoldToFeed feeding;
    int fed = 0;
    list.Show(items);
    Frame();
    feeding.Use(CellOf(items[9]), [&](int portion) { return fed += portion; });
    // Plays one touch on the tenth item: hold, move by way, release. Returns what was fed and sets
    // the sum back to 0, so that touches don't add up.
    const auto touch = [&](float seconds, float way) {
        Press(CellOf(items[9]));
        for (float held = 0; held < seconds; held += 0.1f) Frame(0.1f);
        engine::Input::Move(engine::Input::PointerPosition() + engine::Vec2{0, way});
        Frame();
        engine::Input::Release();
        Frame();
        feeding.TakeEaten();
        return std::exchange(fed, 0);
    };
    EXPECT_EQ(touch(0.1f, 40), 0) << "it scrolls";
    EXPECT_EQ(touch(0.1f, 0), 1);
    // The longer touch feeds one in all: the release must not feed a second.
    EXPECT_EQ(touch(0.5f, 0), 1);
}

// A press means the pressed item only, even if the bag puts another item into its cell before the release.
TEST_F(ItemLists, GiveNoPressToAnotherItem) {
    std::vector<int> heard;
    list.OnClick([&](ItemBox& box) { heard.push_back(box.ItemData->Index); });
    // Adding 100 tells the handlers apart: for index 7 a click gives 7, a hold 107.
    list.OnHold(0.4f, [&](ItemBox& box) { heard.push_back(100 + box.ItemData->Index); });
    const auto food = Held(4, Piece(kFood), 30), spear = Held(7, Equipment(kSpear, 1)),
               better = Held(8, Equipment(kSpear, 3));
    const auto pressed = [&](std::vector<ItemList::Item> then, float seconds) {
        heard.clear();
        list.Show({spear, food});
        Frame();
        Press(CellOf(spear));
        // Swaps the list between press and release with no frame in between, so the press must be
        // tied to the item, not to the cell.
        list.Show(std::move(then));
        for (float held = 0; held < seconds; held += 0.1f) Frame(0.1f);
        engine::Input::Release();
        Frame();
        return heard;
    };
    // 0.1 seconds would end as a click and 0.6 passes the hold limit, so both handlers are tried.
    // In the first case the spear is still listed, but in another cell, and its press is lost too.
    for (const float seconds : {0.1f, 0.6f}) {
        EXPECT_THAT(pressed({food, spear}, seconds), IsEmpty());
        EXPECT_THAT(pressed({better, food}, seconds), IsEmpty());
        EXPECT_THAT(pressed({nullptr, food}, seconds), IsEmpty());
    }
    // A new object with the same index and an equal item still counts as the pressed one, so the
    // click is heard.
    EXPECT_THAT(pressed({Held(7, Equipment(kSpear, 1)), better}, 0.1f), ElementsAre(7));
    EXPECT_THAT(pressed({spear, better}, 0.6f), ElementsAre(107));
}

TEST_F(ItemLists, KnowWhatIsPicked) {
    Picks picks;
    int changes = 0;
    picks.Allow([](const ItemData& item) { return !item.Item->IsLock; });
    picks.OnChange([&] {
        ++changes;
        list.Refresh();
    });
    list.ShowPicks(picks);
    const auto food = Held(4, Piece(kFood), 30), spear = Held(9, Equipment(kSpear, 1)),
               locked = Held(5, Equipment(kSpear, 1));
    locked->Item->IsLock = true;
    list.Show({food, spear, locked});
    Frame();
    const auto marked = [&](const ItemList::Item& item) { return CellOf(item)->Find("Select")->ActiveSelf(); };
    EXPECT_TRUE(picks.Toggle(food) && picks.Toggle(spear));
    EXPECT_FALSE(picks.Toggle(locked));
    EXPECT_TRUE(marked(food) && marked(spear) && !marked(locked));
    // Toggle picks the whole stack: 30 food and 1 spear.
    EXPECT_EQ(picks.Sum([](const ItemData&, int count) { return count; }), 31);

    // The same items come again in another order: they stay picked.
    list.Show({Held(9, Equipment(kSpear, 1)), Held(4, Piece(kFood), 30)});
    Frame();
    EXPECT_TRUE(marked(list.Items()[0]) && marked(list.Items()[1]));
    // Slot 1 holds no pick. Slot 4 now has 29 instead of 30, so the food picked there is dropped.
    picks.DropChanged({Slot(1), Slot(4, Piece(kFood), 29)});
    EXPECT_FALSE(marked(list.Items()[1]));
    EXPECT_EQ(picks.Count(), 1);
    // Two accepted toggles and one drop; the refused toggle and the reordered Show report no
    // change.
    EXPECT_EQ(changes, 3);

    picks.Limit(2);
    // The spear already takes one of the two places, so just one of these items gets in.
    picks.AddAll({Held(1, Piece(kFood)), Held(2, Piece(kFood))}, [](const ItemData&) { return true; });
    EXPECT_EQ(picks.Count(), 2);
    EXPECT_FALSE(picks.Add(Held(3, Piece(kFood))));
    EXPECT_TRUE(picks.Add(Held(9, Piece(kFood), 5), 3));  // an item that is picked already gets another count
    // A pick is found by its index: the item asked about has a count of 1, yet the answer is the 3
    // set for index 9, where the spear was picked before.
    EXPECT_EQ(picks.CountOf(*Held(9, Piece(kFood))), 3);
    picks.RemoveAll([](const ItemData& item) { return item.Index == 9; });
    EXPECT_FALSE(picks.Has(*spear));
}

}  // namespace

}  // namespace VurHotfixRunTime
