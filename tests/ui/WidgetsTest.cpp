#include "clock/HeartBeatController.h"
#include "engine/world/Particles.h"
#include "engine/world/Skeleton.h"
#include "framework/Records.h"
#include "framework/StartStep.h"
#include "framework/assets/ResourcesPool.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/Items.h"
#include "rules/Player.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Texts.h"
#include "ui/Window.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/lists/AttributeRows.h"
#include "ui/lists/DragCopy.h"
#include "ui/lists/LoopItemIndex.h"
#include "ui/people/RankRow.h"
#include "ui/pictures/AtlasHelper.h"
#include "ui/pictures/ImageLoader.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Checks.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/TextColorHelper.h"
#include "ui/widgets/UIBars.h"
#include "ui/widgets/UIToggles.h"
#include "ui/widgets/UITypewriter.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Widgets : public WindowFixture {
protected:
    Node* Box(const std::string& name, Node* parent = nullptr, engine::Vec2 place = {}) {
        Node* node = Node::Create(name, parent ? parent : screen);
        node->SetLayer(screen->Layer());
        auto* rect = node->Add<engine::RectTransform>();
        rect->SetSizeDelta({100, 50});
        rect->SetAnchoredPosition(place);
        node->Add<engine::Image>();
        return node;
    }
    engine::Text* Label(const std::string& name = "Label") {
        Node* node = Node::Create(name, screen);
        node->Add<engine::RectTransform>();
        return node->Add<engine::Text>();
    }
};

// ---- Touches

TEST_F(Widgets, AFilterLetsOnlySomeClicksPass) {
    Node* allowed = Box("allowed", nullptr, {-200, 0});
    Node* other = Box("other", nullptr, {200, 0});
    std::vector<std::string> heard;
    for (Node* node : {allowed, other}) {
        auto* listener = PointerListener::Get(node);
        EXPECT_EQ(PointerListener::Get(node), listener);
        listener->click.Set([&, node](auto&) { heard.push_back(node->Name()); });
        listener->down.Set([&](auto&) { heard.push_back("down"); });
    }
    PointerListener::ClickListenerHandle = [&](const engine::PointerEvent& event) { return event.pressed == allowed; };
    Click(other);
    Click(allowed);
    PointerListener::ClickListenerHandle = nullptr;
    EXPECT_THAT(heard, ElementsAre("down", "down", "allowed"));

    PointerListener::SetEventNil(allowed);
    Click(allowed);
    EXPECT_THAT(heard, ElementsAre("down", "down", "allowed", "down"));
}

TEST_F(Widgets, AHeldPressIsNoClick) {
    Node* cell = Box("cell");
    int clicks = 0, tips = 0;
    PointerListener::Get(cell)->click.Set([&](auto&) { ++clicks; });
    OnHold(cell, 0.4f, [&] { ++tips; });
    Click(cell);
    EXPECT_EQ(std::pair(clicks, tips), std::pair(1, 0));
    Press(cell);
    for (int frame = 0; frame < 60; ++frame) Frame();
    engine::Input::Release();
    Frame();
    EXPECT_EQ(std::pair(clicks, tips), std::pair(1, 1));
    engine::Input::Press(Middle(cell));
    Frame(0.5f);  // a frame that takes long is no held press
    engine::Input::Release();
    Frame(0.5f);
    EXPECT_EQ(std::pair(clicks, tips), std::pair(2, 1));
    clicks = 1;

    OnHoldRepeat(cell, 0.4f, 0.2f, [&] { ++tips; });
    Press(cell);
    for (int frame = 0; frame < 54; ++frame) Frame();  // 1.1 seconds
    engine::Input::Release();
    Frame();
    EXPECT_EQ(std::pair(clicks, tips), std::pair(1, 5));
    cell->Add<engine::Button>();
    engine::Input::Press({640, 393});  // beside the button, which answers there as well
    for (int frame = 0; frame < 54; ++frame) Frame();
    engine::Input::Release();
    Frame();
    EXPECT_EQ(std::pair(clicks, tips), std::pair(1, 9));
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(Widgets, APressOutsideClosesTips) {
    Node* tips = Box("tips");
    Node* other = Box("other", nullptr, {300, 0});
    int outside = 0, clicks = 0;
    OnPressOutside(tips, [&] { ++outside; });
    PointerListener::Get(other)->click.Set([&](auto&) { ++clicks; });
    Frame(0.3f);
    Click(tips);
    EXPECT_EQ(outside, 0);
    Click(other);
    EXPECT_EQ(std::pair(outside, clicks), std::pair(1, 1));
    tips->SetActive(false);
    Click(other);
    EXPECT_EQ(outside, 1);
    PointerListener::Get(other)->down.Set([&](auto&) { tips->SetActive(true); });
    for (int touch = 0; touch < 2; ++touch) Click(other);  // the double tap that shows the tips
    EXPECT_EQ(outside, 1);
    Frame(0.3f);
    Click(other);
    EXPECT_EQ(outside, 2);

    PlaceAt(tips, {940, 360});
    EXPECT_NEAR(tips->Position().x, other->Position().x, 0.01f);
}

TEST_F(Widgets, ACopyIsDraggedToASlot) {
    Node* cell = Box("cell", nullptr, {-300, 0});
    Node* slot = Box("slot", nullptr, {300, 0});
    std::vector<std::string> over;
    const auto show = [&] {
        OnDragCopy(cell, screen, [&](Node* node) { over.push_back(node ? node->Name() : "nothing"); });
    };
    show();
    const auto drag = [&](engine::Vec2 to) {
        Press(cell);
        engine::Input::Move(to * 0.5f + engine::Vec2{170, 180});
        Frame();
        EXPECT_EQ(screen->ChildCount(), 3u);
        show();  // the list changes during the drag
        engine::Input::Move(to);
        Frame();
        engine::Input::Release();
        Frame();
        EXPECT_EQ(screen->ChildCount(), 2u);
    };
    drag({940, 360});
    drag({640, 60});
    EXPECT_THAT(over, ElementsAre("slot", "nothing"));
    EXPECT_EQ(slot->ChildCount(), 0u);
}

// ---- Sounds

TEST_F(Widgets, ATouchedButtonClicksAndWhatAppearsSounds) {
    LoadProducts();
    StartStep::Run(StartStage::Tables);
    const auto isHeard = [](const char* sound) { return Until([&] { return Loads(EABType::Audio, sound) == 1; }); };
    Node* button = Box("button");
    button->Add<engine::Button>();
    PointerListener::Get(button)->click.Set([](auto&) {});
    Click(button);
    EXPECT_TRUE(isHeard("click"));

    Game::ResourcesMgr().LoadBundleByType(EABType::Effect, "E_ui_recast");
    Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::Effect, "E_ui_recast")->Instantiate(screen);
    EXPECT_TRUE(isHeard("forge"));
    engine::Control::onClicked = nullptr;
}

// ---- Pictures

TEST_F(Widgets, TheLastIconAskedForShows) {
    Picture(EABType::IconItem, "sword");
    Picture(EABType::IconItem, "shield");
    auto* image = Box("icon")->Get<engine::Image>();
    std::vector<std::string> loaded;
    auto loader = ReferencePool::Fetch<ImageLoader>();
    const auto load = [&](const std::string& name, bool async = true) {
        loader->Load(
            EIconType::Item, name, image, [&loaded, name] { loaded.push_back(name); }, async);
    };
    load("sword");
    load("shield");
    load("shield");
    EXPECT_FALSE(image->Enabled());
    ASSERT_TRUE(
        Until([&] { return Loads(EABType::IconItem, "sword") == 0 && Loads(EABType::IconItem, "shield") == 1; }));
    EXPECT_THAT(loaded, ElementsAre("shield"));
    EXPECT_TRUE(image->Enabled());
    EXPECT_EQ(image->sprite->Name(), "shield");

    load("sword", false);
    EXPECT_EQ(image->sprite->Name(), "sword");
    EXPECT_EQ(Loads(EABType::IconItem, "shield"), 0);

    Picture(EABType::IconItem, "bow");
    load("bow");
    loader.reset();  // destroys the loader while its picture loads
    EXPECT_FALSE(image->sprite);
    ASSERT_TRUE(Until([&] { return Loads(EABType::IconItem, "bow") == 0; }));
    EXPECT_EQ(Loads(EABType::IconItem, "sword"), 0);
    EXPECT_THAT(loaded, ElementsAre("shield", "sword"));
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(Widgets, MissingPicturesHoldNothing) {
    Picture(EABType::Atlas, "signs");
    auto* image = Box("icon")->Get<engine::Image>();
    auto loader = ReferencePool::Fetch<ImageLoader>();
    loader->LoadByAbType(EABType::Atlas, "signs", image, {}, false, "unknown");
    EXPECT_FALSE(image->Enabled());
    EXPECT_EQ(log->lines.size(), 1u);
    loader->LoadByAbType(EABType::Atlas, "signs", image, {}, false, "signs");
    EXPECT_EQ(Loads(EABType::Atlas, "signs"), 1);
    EXPECT_TRUE(AtlasHelper::GetSprite("Signs", "signs"));
    loader->Load(EIconType::Unit, "", image);
    EXPECT_EQ(Loads(EABType::Atlas, "signs"), 0);

    log->lines.clear();
    EXPECT_FALSE(AtlasHelper::GetSprite("nowhere", "arrow"));
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("图集 nowhere 未加载 / 图集没有图片 arrow")));
}

// ---- Components that templates name

TEST_F(Widgets, PanelsAppearAndKeepClearOfTheCamera) {
    Template("Panels", R"(<Node><Node name="Full"><SafeAreaAdapter/></Node>
        <Node name="Pop" at="50 20" size="200 100"><PopUpWnd timer="0.4" from="0 -300"/></Node></Node>)");
    Game::ResourcesMgr().LoadBundleByType(EABType::UI, "Panels");
    const auto* panels = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::UI, "Panels");
    const auto* full = panels->Instantiate(screen)->Find("Full")->Rect();
    EXPECT_EQ(full->OffsetMin(), engine::Vec2(0, 0));
    engine::Application::SetScreenSize(2400, 1080);  // as when a folding phone is opened
    Frame();
    EXPECT_NEAR(full->OffsetMin().x, 53.33f, 0.01f);
    EXPECT_EQ(full->OffsetMax(), engine::Vec2(0, 0));

    Node* pop = panels->Instantiate(screen)->Find("Pop");
    EXPECT_EQ(pop->LocalScale().x, 0);
    for (int round = 0; round < 2; ++round) {
        Frame();
        EXPECT_LT(pop->Rect()->AnchoredPosition().y, 0);
        for (int frame = 0; frame < 25; ++frame) Frame();
        EXPECT_EQ(pop->LocalScale().x, 1);
        EXPECT_EQ(pop->Rect()->AnchoredPosition(), engine::Vec2(50, 20));
        pop->SetActive(false);
        pop->SetActive(true);
    }
}

// ---- Lists

TEST_F(Widgets, AGridKeepsItsElements) {
    Node* root = Box("root");
    Node* cell = Box("Cell", root);
    UIGridTool grid(root, cell);
    const auto active = [&] {
        return std::count_if(root->Children().begin(), root->Children().end(),
                             [](auto& one) { return one->ActiveSelf(); });
    };
    grid.GenerateElem(5);
    grid.GenerateElem(2);
    EXPECT_EQ(grid.Count(), 5);
    EXPECT_EQ(active(), 2);
    std::vector<std::string> names;
    grid.Fill(std::vector<int>(7), [&](Node* element, int, int) { names.push_back(element->Name()); });
    EXPECT_EQ(active(), 7);
    EXPECT_EQ(names[5], "Cell5");
    EXPECT_EQ(names[6], "Cell6");
    EXPECT_FALSE(grid.Get(7));

    grid.MoveToLast(0);
    EXPECT_EQ(grid.Get(6), cell);
    EXPECT_EQ(grid.GetFormIndex(6), cell);
    grid.GenerateElem(0);
    EXPECT_EQ(active(), 0);
}

TEST_F(Widgets, ElementsFollowOneAfterTheOther) {
    Node *leaders = Box("leaders"), *followers = Box("followers", nullptr, {0, -300});
    UIGridToolEx grids(leaders, Box("a", leaders), followers, Box("b", followers));
    grids.GenerateElem(3);
    grids.StartAnimation(0.07f, 0.5f);
    const auto begins = [&](int index) {
        const engine::Vec3 place = grids[1].Get(index)->Position();
        const double start = engine::Time::UnscaledNow();
        while (grids[1].Get(index)->Position().y == place.y && engine::Time::UnscaledNow() < start + 2) {
            Frame(0.01f);
            grids.Update();
        }
        return engine::Time::UnscaledNow() - start;
    };
    EXPECT_NEAR(begins(2), 0.64, 0.02);
    for (int frame = 0; frame < 60; ++frame) grids.Update();
    for (int index = 0; index < 3; ++index)
        EXPECT_NEAR(grids[1].Get(index)->Position().y, grids[0].Get(index)->Position().y, 0.1f);
}

TEST_F(Widgets, OneTagIsChosen) {
    Node* strip = Box("strip");
    for (int index = 0; index < 2; ++index) {
        Node* tag = Box("tag", strip, {static_cast<float>(index) * 120, 0});
        Node::Create("Tag_Select", tag)->SetActive(index == 0);
        Node::Create("Tag_Bg", tag)->SetActive(index != 0);
    }
    int handled = 0;
    TagTool tags(strip, [&](auto&) { ++handled; });
    EXPECT_EQ(tags.GetSelectTagIndex(), 0);
    Click(tags.Get(1));
    EXPECT_EQ(tags.GetSelectTagIndex(), 1);
    EXPECT_EQ(handled, 1);
    EXPECT_TRUE(tags.Get(1)->Find("Tag_Select")->ActiveSelf());
    EXPECT_TRUE(tags.Get(0)->Find("Tag_Bg")->ActiveSelf());
    EXPECT_FALSE(tags.Get(0)->Find("Tag_Select")->ActiveSelf());
}

struct Entry {
    int64_t id;
    std::string name;
};

TEST_F(Widgets, RowsAreKnownByTheirKeys) {
    Template("Rows", R"(<Node><Node name="Long" anchor="left" size="400 500"><ScrollView/><RecyclingList/>
        <Node name="Row" size="400 50"><Text name="Text"/><Node name="Select"/></Node></Node>
        <Node name="Short" anchor="right" size="400 500"><ColumnLayout/>
        <Node name="Row" size="400 50"><Image/><Text name="Text"/><Node name="Select"/></Node></Node></Node>)");
    Game::ResourcesMgr().LoadBundleByType(EABType::UI, "Rows");
    Node* view = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::UI, "Rows")->Instantiate(screen);
    for (const char* place : {"Long", "Short"}) {
        SCOPED_TRACE(place);
        std::vector<int64_t> chosen;
        Rows rows;
        rows.Use(view->Find(place));
        rows.OnSelect([&](int64_t id) { chosen.push_back(id); });
        const auto fill = [&](const std::vector<Entry>& entries) {
            rows.Fill(entries, &Entry::id,
                      [](Node* row, const Entry& entry) { row->Find<engine::Text>("Text")->SetText(entry.name); });
            Frame();
        };
        const auto marked = [&](int64_t id) { return rows.Of(id)->Find("Select")->ActiveSelf(); };
        fill({{7, "a"}, {5, "b"}, {9, "c"}});
        rows.SelectFirst();
        Click(rows.Of(9));
        EXPECT_THAT(chosen, ElementsAre(7, 9));
        EXPECT_TRUE(marked(9) && !marked(7) && !marked(5));

        fill({{9, "d"}, {7, "e"}, {1, "f"}});  // as many as before: each row shows its new entry
        EXPECT_EQ(TextOf(rows.Of(9), "Text") + TextOf(rows.Of(7), "Text") + TextOf(rows.Of(1), "Text"), "def");
        EXPECT_TRUE(marked(9) && !marked(7) && !marked(1));
        EXPECT_FALSE(rows.Of(5));
        // The list changes between press and release: the press counts if its entry still stands in the same place.
        chosen.clear();
        Press(rows.Of(7));
        fill({{9, "d"}, {4, "x"}, {7, "e"}});
        engine::Input::Release();
        Frame();
        EXPECT_THAT(chosen, IsEmpty());
        Press(rows.Of(4));
        fill({{9, "d"}, {4, "y"}, {7, "e"}, {1, "f"}});
        engine::Input::Release();
        Frame();
        EXPECT_THAT(chosen, ElementsAre(4));
        rows.Select(9);

        fill({{7, "g"}});
        EXPECT_EQ(rows.Selected(), Rows::kNone);
        rows.Clear();
        EXPECT_FALSE(rows.Of(7));
        Frame();
    }
}

TEST_F(Widgets, AShortListScrollsWhenItIsTooLong) {
    Template("Rows", R"(<Node><Node name="Row" size="200 50"><RowLayout align="center"/>
        <Node name="Cell" size="100 50"><Image/></Node></Node></Node>)");
    Game::ResourcesMgr().LoadBundleByType(EABType::UI, "Rows");
    Node* view = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::UI, "Rows")->Instantiate(screen);
    Rows rows;
    rows.Use(view->Find("Row"));
    const auto places = [&](const std::vector<int>& cells) {  // the cells' middles, seen from the middle of the screen
        rows.Fill(cells, [](Node*, int) {});
        rows.SelectFirst();
        rows.Select(rows.Count() - 1);
        Frame();
        std::vector<float> middles;
        for (int64_t cell = 0; cell < rows.Count(); ++cell)
            middles.push_back(screen->PointToLocal(rows.Of(cell)->Position()).x);
        return middles;
    };
    EXPECT_THAT(places({1, 2}), ElementsAre(-50, 50));
    EXPECT_THAT(places({1, 2, 3, 4}), ElementsAre(-250, -150, -50, 50)) << "the chosen one is in view";
    EXPECT_THAT(places({1}), ElementsAre(0)) << "what fits stands where it did before";

    places({1, 2, 3, 4});
    const auto first = [&](const std::vector<int>& cells) {
        rows.Fill(cells, std::identity(), [](Node*, int) {});
        Frame();
        return screen->PointToLocal(rows.Of(cells.front())->Position()).x;
    };
    EXPECT_EQ(first({1, 2, 3, 4, 5}), -250) << "one more moves nothing";
    EXPECT_EQ(first({1, 2, 3}), -150) << "as far as the list still reaches";
    EXPECT_EQ(first({6, 7, 8}), -50) << "another list begins at its start";
    const auto middle = engine::Application::ScreenSize() * 0.5f;
    EXPECT_TRUE(engine::Input::OverUI(middle));
    view->Find("Row")->SetActive(false);
    EXPECT_FALSE(engine::Input::OverUI(middle));
}

TEST_F(Widgets, AShortListInATemplatesViewBeginsAtItsStartForOtherEntries) {
    Template("Rows", R"(<Node><Node name="View" size="100 100"><ScrollView content="List"/>
        <Node name="List" anchor="top fill" size="0 100"><ColumnLayout fit="height"/>
        <Node name="Cell" size="100 50"/></Node></Node></Node>)");
    Game::ResourcesMgr().LoadBundleByType(EABType::UI, "Rows");
    Node* view = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::UI, "Rows")->Instantiate(screen);
    Rows rows;
    rows.Use(view->Find("List"));
    auto* scroll = view->Find<engine::ScrollView>("View");
    const auto places = [&](const std::vector<int>& keys) {
        rows.Fill(keys, std::identity(), [](Node*, int) {});
        Frame();
        const float place = scroll->Position().y;
        scroll->SetPosition({});
        return place;
    };
    EXPECT_EQ(places({1, 2, 3, 4}), 1);
    EXPECT_EQ(places({1, 2, 3, 4}), 0);
    EXPECT_EQ(places({5, 6, 7}), 1);
}

// A cell that shows the number of its row; its node is made from a template.
class RowCell final : public ListCell<RowCell> {
public:
    static inline int sFinds = 0, sShown = 0;

private:
    void Find() override {
        ++sFinds;
        mText = Child<engine::Text>("Text");
    }
    void RefreshData() override {
        ++sShown;
        mText->SetText(std::to_string(index));
        SetIcon(Child<engine::Image>("Icon"), EIconType::Item, "sword");
    }
    void Dispose() override { --sShown; }
    engine::Text* mText = nullptr;
};

TEST_F(Widgets, ALongListShowsEachRowItsOwn) {
    Picture(EABType::IconItem, "sword");
    Template("Rows", R"(<Node><Node name="List" anchor="center" size="400 500"><ScrollView/><RecyclingList/>
        <Node name="Row" size="400 50"><Text name="Text"/><Image name="Icon"/><Node name="Select"/></Node></Node></Node>)");
    Game::ResourcesMgr().LoadBundleByType(EABType::UI, "Rows");
    Node* view = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::UI, "Rows")->Instantiate(screen);
    auto* list = RowCell::UseIn(view->Find<engine::RecyclingList>("List"));
    list->Fill(10'000);
    auto* scroll = view->Find<engine::ScrollView>("List");
    const auto check = [&] {
        EXPECT_LT(list->Cells().size(), 16u);
        EXPECT_GE(list->Cells().size(), 10u);
        for (const auto& [index, cell] : list->Cells()) {
            EXPECT_EQ(cell->Find<engine::Text>("Text")->Value(), std::to_string(index));
        }
        EXPECT_EQ(RowCell::sShown, static_cast<int>(list->Cells().size()));
    };
    Frame();
    for (const float place : {1.0f, 0.999f, 0.5f, 0.4999f, 0.0f, 0.73f, 1.0f}) {
        scroll->SetPosition({0, place});
        Frame();
        check();
    }
    EXPECT_LT(RowCell::sFinds, 40);
    view->Destroy();
    Frame();
    EXPECT_EQ(RowCell::sShown, 0);
    ASSERT_TRUE(Until([] { return Loads(EABType::IconItem, "sword") == 0; }));
    EXPECT_THAT(log->lines, IsEmpty());
}

// ---- Numbers and time

TEST_F(Widgets, PairsOfItems) {
    EXPECT_THAT(ParsePairs("101001-500,102-3"), ElementsAre(ItemPair{101001, 500}, ItemPair{102, 3}));
    EXPECT_THAT(ParsePairs("7,,x,8-99999999999"), ElementsAre(ItemPair{7, 1}, ItemPair{8, 99999999999}));
    EXPECT_THAT(ParsePairs(""), IsEmpty());
    EXPECT_THAT(ParsePairGroups("1-2,3-4|5-6"),
                ElementsAre(ElementsAre(ItemPair{1, 2}, ItemPair{3, 4}), ElementsAre(ItemPair{5, 6})));
    EXPECT_THAT(ParseNumbers("[3, -5|8]"), ElementsAre(3, -5, 8));
}

TEST_F(Widgets, BarsSurviveAnyRatio) {
    auto* bar = Box("bar")->Get<engine::Image>();
    auto* text = Label();
    const auto shown = [&](double value, double max) {
        ShowRatio(bar, value, max, text);
        return std::pair(bar->FillAmount(), text->Value());
    };
    EXPECT_EQ(shown(30, 120), std::pair(0.25f, std::string("30/120")));
    EXPECT_EQ(shown(0, 0), std::pair(0.0f, std::string("0/0")));
    EXPECT_EQ(shown(180, 120).first, 1);

    auto* second = Box("second")->Get<engine::Image>();
    UIDoubleBar both;
    both.Init(bar, second);
    both.SetValue(0.75f);
    EXPECT_EQ(std::pair(bar->FillAmount(), second->FillAmount()), std::pair(1.0f, 0.5f));
    both.SetValue(std::nanf(""));
    EXPECT_EQ(bar->FillAmount(), 0);
}

TEST_F(Widgets, ExperienceRunsThroughALevel) {
    auto* slider = Box("bar")->Add<engine::Slider>();
    auto* text = Label();
    UIExpBar bar;
    bar.Init(slider, text);
    bar.SetValue(80);
    bar.Start(30);
    std::vector<int> seen;
    while (bar.IsTweening() && seen.size() < 200) {
        bar.Update();
        seen.push_back(static_cast<int>(std::lround(slider->Value() * 100)));
    }
    EXPECT_THAT(seen, testing::Contains(100));
    EXPECT_THAT(seen, testing::Contains(0));
    EXPECT_EQ(seen.back(), 30);
    EXPECT_EQ(seen.size(), 26u);  // steps from 82 to 100 and from 0 to 30
    EXPECT_EQ(text->Value(), "30%");

    // A new value comes in while the bar still moves to the last one.
    bar.SetValue(90);
    bar.Start(10);
    bar.Update();
    bar.Start(20);
    bar.Update();
    EXPECT_NEAR(slider->Value(), 0.94f, 0.001f);
    while (bar.IsTweening()) bar.Update();
    EXPECT_EQ(text->Value(), "20%");
}

TEST_F(Widgets, SecondsRunOut) {
    auto* text = Label();
    Node* shown = Box("countdown");
    UICountdown countdown;
    countdown.Init(shown, nullptr, text);
    int ended = 0;
    countdown.Start(5.5f, [&] { ++ended; });
    std::vector<std::string> seen{text->Value()};
    for (int quarter = 0; quarter < 24; ++quarter) {
        countdown.Update(0.25f);
        if (text->Value() != seen.back()) seen.push_back(text->Value());
        EXPECT_EQ(ended, quarter == 23 ? 1 : 0);
    }
    EXPECT_THAT(seen, ElementsAre("5", "4", "3", "2", "1", "0"));
    EXPECT_FALSE(shown->ActiveSelf());
    countdown.Start(0);
    EXPECT_FALSE(countdown.IsCountdowning());

    countdown.Start(3);
    seen = {text->Value()};
    while (countdown.IsCountdowning()) {
        countdown.Update(0.3f);
        if (text->Value() != seen.back()) seen.push_back(text->Value());
    }
    EXPECT_THAT(seen, ElementsAre("3", "2", "1", "0"));
}

TEST_F(Widgets, CountdownsFollowTheServer) {
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(1'000'000'000);
    const int64_t now = HeartBeatController::MSecond();
    auto* text = Label();
    int ended = 0;
    CountDownTo(text, now + 3'700'000, [&] { ++ended; });
    EXPECT_EQ(text->Value(), "01:01:40");
    clock.ResetGameTime(now + 3'699'050);
    Frame(0);
    EXPECT_EQ(text->Value(), "00:00:01") << "the second has begun";
    clock.ResetGameTime(now + 3'800'000);
    Frame();
    Frame();
    EXPECT_EQ(text->Value(), "00:00:00");
    EXPECT_EQ(ended, 1);

    CountDownTo(
        text, now + 3'900'000, [&] { ++ended; }, [](int64_t left) { return engine::Format("{0}s", left); });
    EXPECT_EQ(text->Value(), "100s");
    text->node()->SetActive(false);  // its window closes: the countdown ends
    text->node()->SetActive(true);
    clock.ResetGameTime(now + 4'000'000);
    Frame();
    EXPECT_EQ(ended, 1);
}

// An action that starts its own countdown anew at the end must not call itself for ever.
TEST_F(Widgets, CountdownsNeverEndInsideTheirOwnCall) {
    auto* text = Label();
    int ended = 0;
    const std::function<void()> again = [&] {
        if (++ended < 1000) CountDownTo(text, HeartBeatController::MSecond(), again);
    };
    again();
    EXPECT_EQ(ended, 1);
    Frame();
    EXPECT_EQ(ended, 2);
    StopCountDown(text);
}

TEST_F(Widgets, TextsWriteThemselves) {
    auto* text = Label();
    UITypewriter writer;
    writer.Init(text);
    int finished = 0;
    std::vector<std::string> seen;
    const auto write = [&](const std::string& words) {
        seen.clear();
        finished = 0;
        writer.StartEffect(words, [&] { ++finished; });
        for (int step = 0; step < 20 && writer.IsActive(); ++step) {
            writer.Update(0.1f);
            seen.push_back(text->Value());
        }
        EXPECT_EQ(finished, 1);
    };
    write("雾<b>港</b>!");
    EXPECT_THAT(seen, ElementsAre("雾", "雾<b>港", "雾<b>港</b>!"));
    write("");
    EXPECT_EQ(text->Value(), "");
    writer.StartEffect("0123456789", {});
    for (int frame = 0; frame < 7; ++frame) writer.Update(0.08f);
    EXPECT_EQ(text->Value(), "01234") << "no time is lost at a low frame rate";
    writer.StartEffect("a long one", {});
    writer.Update(0.1f);
    writer.Update(0.1f);
    write("b");  // shorter than the written part of the last text
    EXPECT_EQ(text->Value(), "b");
}

TEST_F(Widgets, SwitchesMadeOfPictures) {
    Node* node = Box("toggle");
    Node::Create("mask", node);
    UISimpleToggle toggle;
    toggle.Init(node);
    EXPECT_FALSE(node->Find("mask")->ActiveSelf());
    Click(node);
    EXPECT_TRUE(toggle.Value() && node->Find("mask")->ActiveSelf());

    Node* button = Box("quality", nullptr, {0, 200});
    Node::Create("Select", button);
    std::vector<std::pair<int, bool>> asked;
    SelectQuality quality(button, 4, [&](int number, bool selected) {
        asked.emplace_back(number, selected);
        return !selected;
    });
    Click(button);
    EXPECT_TRUE(quality.InSelect());
    Click(button);
    EXPECT_FALSE(quality.InSelect());
    EXPECT_THAT(asked, ElementsAre(std::pair(4, false), std::pair(4, true)));
}

// ---- Widgets that read the tables

TEST_F(Widgets, TablesGiveColoursAndTexts) {
    LoadTables();
    const engine::Color gold = TextColorHelper::GetColour(Colours::Channel_World);  // "237-203-120"
    EXPECT_NEAR(gold.r, 0.929f, 0.001f);
    EXPECT_NEAR(gold.b, 0.471f, 0.001f);
    EXPECT_EQ(gold.a, 1);
    EXPECT_EQ(TextColorHelper::GetColour(Colours::TextColor_Red), engine::Color(1, 0, 0, 1));
    log->lines.clear();
    TextColorHelper::GetColour(987'654);
    TextColorHelper::GetColour(987'654);
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("MessyBaseManager is null ID:987654")));

    log->lines.clear();
    EXPECT_TRUE(TranslateBaseManager::instance().FindOrLog(52));
    EXPECT_FALSE(UIEffectBaseManager::instance().FindOrLog(987));
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("UIEffectBase has no row 987")));

    std::vector<std::string> rows;
    for (const auto& row : AttributeRows({{5, 1250}, {3, 180}, {0, 90}, {2, 120}}))
        rows.push_back(row.Name() + " " + row.Value());
    EXPECT_THAT(rows, ElementsAre("暴击 12%", "生命 90", "攻击 120-180"));
    EXPECT_THAT(AttributeRows({{3, 180}}), IsEmpty()) << "half of an attack";
    // The tag of an item's random attribute says whether its value is a percentage.
    std::vector<std::shared_ptr<Msg::EquipAttr>> rolled;
    for (const auto& [id, value, tag] : {std::tuple(5, 40, 0), {2, 1599, 1}, {3, 1599, 1}, {8, -150, 1}}) {
        Msg::EquipAttr& line = Records::Add(rolled);
        line.Id = id;
        line.Value = value;
        line.Tag = tag;
    }
    rows.clear();
    for (const auto& row : AttributeRows(rolled)) rows.push_back(row.Name() + " " + row.Value());
    EXPECT_THAT(rows, ElementsAre("暴击 40", "攻击 15%", "防御 -1%"));
    // Compares attacks with one of 10 to 20.
    for (const auto& [least, greatest, better] :
         {std::tuple(5, 30, 1), {12, 19, 1}, {10, 19, -1}, {9, 21, 1}, {10, 20, 0}})
        EXPECT_EQ(AttributeRows({{2, least}, {3, greatest}}).at(0).CompareWith(AttributeRows({{2, 10}, {3, 20}})),
                  better)
            << least << '-' << greatest;

    EXPECT_EQ(DateRange(1'777'680'000'000, 1'778'198'400'000), "5月2日-5月7日");  // ends at midnight, after May 7
    auto* text = Label();
    EXPECT_FALSE(ShowHeld(text, 2, 5));
    EXPECT_EQ(text->Value(), "<color=#E37C6B>2</color>/5");
    EXPECT_TRUE(ShowHeld(text, 5, 5));
    EXPECT_EQ(text->Value(), "5/5");
}

int64_t gOwned = 0;

TEST_F(Widgets, WhatCannotBePaidIsNotAskedFor) {
    LoadTables();
    UseTemplate("MessageBoxWnd");
    UseTemplate("PromptWnd");
    const auto former = Features::GetArticleNum.Set([](int) { return gOwned; });
    int requests = 0;
    const auto ask = [&] { AskToPay(101002, 20, "?", [&] { ++requests; }); };
    const auto* box = Game::WindowsMgr().CreateWindow<MessageBoxWnd>();
    const auto* tips = Game::WindowsMgr().CreateWindow<TipsWnd>();
    ask();
    EXPECT_TRUE(tips->IsVisible() && !box->IsVisible());
    EXPECT_TRUE(CheckAfford(0, 20)) << "only the server knows what it is paid in";
    gOwned = 20;
    ask();
    ASSERT_TRUE(box->IsVisible());
    EXPECT_EQ(requests, 0);
    Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    EXPECT_EQ(requests, 1);
    ask();
    gOwned = 0;  // the gold was spent elsewhere while the question was open
    Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    EXPECT_EQ(requests, 1);
    Features::GetArticleNum.Set(former);
}

class StageWnd final : public WindowExtendCreateUnit {
public:
    const char* BundleName() const override { return "StageWnd"; }
    bool IsLoadAsync() const override { return false; }
    WndPlayEffectComponent* mEffects = nullptr;
    WindowModel *mHero = nullptr, *mPet = nullptr;
    std::vector<std::string> mLoaded;

protected:
    void AfterInit() override { mEffects = AddComponent<WndPlayEffectComponent>(); }
    void AfterShow() override {
        mHero = CreateUnit(2u << 28 | 1010, Find("Hero"));
        mPet = CreatePet(101, 3, Find("Pet"));
        EXPECT_FALSE(CreateUnit(1010, nullptr));
    }
    void OnUnitAnimationLoaded(WindowModel& unit) override {
        WindowExtendCreateUnit::OnUnitAnimationLoaded(unit);
        mLoaded.push_back(unit.node()->Name());
    }
};

class Stage : public Widgets {
protected:
    void SetUp() override {
        Widgets::SetUp();
        LoadTables();
        Template("StageWnd", R"(<Node><Node name="Hero"/><Node name="Pet"/></Node>)");
        const char* bones = R"({"bones": [{"name": "hip"}], "slots": [], "clips": {"idle_nat": {"length": 1}}})";
        for (const char* name : {"1010_2", "pet_fox"})
            Bundle(EABType::UnitSkeletonInfo, name, name + std::string(".skeleton.json"), bones);
        for (const char* name : {"E_ui_strengthen", "E_ui_level_up", "E_ui_button_glow"})
            Bundle(EABType::Effect, name, name + std::string(".xml"),
                   R"(<Node position="0 0 0"><Particles sortingOrder="7" rate="0" burst="3"/></Node>)");
        window = Game::WindowsMgr().ShowWindow<StageWnd>();
    }
    void TearDown() override {
        Game::ResourcesMgr().ResPool().ClearAll();
        Widgets::TearDown();
    }
    StageWnd* window = nullptr;
};

TEST_F(Stage, FiguresStandAboveTheirWindow) {
    ASSERT_TRUE(Until([&] { return window->mHero->IsLoaded(); }));
    EXPECT_LT(window->mHero->Animation()->color.a, 1);  // the figure fades in
    ASSERT_TRUE(Until([&] { return window->mPet->IsLoaded(); }));
    EXPECT_THAT(window->mLoaded, ElementsAre("1010_2"));
    EXPECT_EQ(window->mHero->Animation()->Playing(), "idle_nat");
    EXPECT_EQ(window->mHero->Animation()->sortingOrder, 405);
    for (int frame = 0; frame < 40; ++frame) Frame();
    EXPECT_EQ(window->mHero->Animation()->color.a, 1);
    window->SetCanvsSortOrder(420);
    EXPECT_EQ(window->mPet->Animation()->sortingOrder, 425);
    window->Close();
    EXPECT_EQ(window->gameObject()->Find("Hero")->ChildCount(), 0u);
    EXPECT_EQ(Loads(EABType::UnitSkeletonInfo, "1010_2"), 0);
}

TEST_F(Stage, OneEffectPlaysOnANode) {
    constexpr int kStrengthen = 1, kLevelUp = 2, kGlow = 14;  // the effects last 0.9 s, 1 s, and for ever
    Node* place = window->gameObject()->Find("Hero");
    std::vector<std::string> ended;
    const auto play = [&](int id, Node* parent) {
        return window->mEffects->PlayEffect(
            id, parent, [&ended, id](auto* effect) { ended.push_back(std::to_string(id) + (effect ? "" : " none")); });
    };
    auto* effect = play(kStrengthen, place);
    ASSERT_TRUE(effect && effect->EffectObj());
    const auto* particles = effect->EffectObj()->Get<engine::Particles>();
    EXPECT_EQ(particles->sortingOrder, 407);
    window->SetCanvsSortOrder(420);
    Frame();
    EXPECT_EQ(particles->sortingOrder, 427);

    EXPECT_EQ(play(kLevelUp, place), effect);
    EXPECT_THAT(ended, ElementsAre("1"));
    for (int frame = 0; frame < 49; ++frame) Frame();
    EXPECT_EQ(ended.size(), 1u);
    for (int frame = 0; frame < 3; ++frame) Frame();
    EXPECT_THAT(ended, ElementsAre("1", "2"));
    EXPECT_FALSE(window->mEffects->ClearEffectById(kLevelUp));

    play(kGlow, place);
    for (int frame = 0; frame < 120; ++frame) Frame();
    EXPECT_EQ(ended.size(), 2u);
    EXPECT_TRUE(window->mEffects->ClearEffectById(kGlow));
    EXPECT_EQ(ended.size(), 3u);
    play(kGlow, place);
    window->mEffects->ClearAllEffect();
    EXPECT_EQ(ended.size(), 3u);
    EXPECT_FALSE(play(987, place));
    EXPECT_FALSE(play(kGlow, nullptr));
    EXPECT_THAT(std::vector(ended.end() - 2, ended.end()), ElementsAre("987 none", "14 none"));

    // The end of one effect starts a second one, which a third one replaces at once.
    ended.clear();
    window->mEffects->PlayEffect(kStrengthen, place, [&](auto*) { play(kGlow, place); });
    play(kLevelUp, place);
    EXPECT_THAT(ended, ElementsAre("14"));
    EXPECT_EQ(std::ranges::count_if(place->GetAllBelow<engine::Particles>(),
                                    [](const auto* one) { return one->node()->ActiveInHierarchy(); }),
              1);
}

TEST_F(Widgets, ARankIsAMedalThenANumberOrNone) {
    Node* row = Box("row");
    engine::Text* place = Label("PlaceText");
    place->node()->SetParent(row, false);
    Node* medals = Box("Medals", row);
    for (const char* name : {"1", "2", "3"}) Box(name, medals);
    const auto shown = [&](int rank) {
        ShowRank(row, rank);
        std::string found = place->Value();
        for (const auto& medal : medals->Children())
            if (medal->ActiveSelf()) found += "medal " + medal->Name();
        return found;
    };
    EXPECT_EQ(shown(1), "medal 1");
    EXPECT_EQ(shown(3), "medal 3");
    EXPECT_EQ(shown(4), "4");
    EXPECT_EQ(shown(-1), CommonHelper::GetTranslate(566));
}

}  // namespace

}  // namespace VurHotfixRunTime
