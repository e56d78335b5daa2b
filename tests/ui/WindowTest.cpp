#include "engine/Time.h"
#include "framework/registry/Registry.h"
#include "support/WindowFixture.h"
#include "ui/framework/TabWindowBase.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> gSteps;

// A window that writes down what happens to it.
template <int Number, bool Async = true>
class TestWnd : public WindowBase {
public:
    const char* BundleName() const override { return Async ? "NoteWnd" : "BoxWnd"; }
    bool IsLoadAsync() const override { return Async; }
    void InitData(int value) { mValue = value; }
    int mValue = 0;
    std::function<void()> mUpdate, mBeforeClose;
    std::vector<float> mSeconds;

protected:
    void Say(const std::string& step) const { gSteps.push_back(step + std::to_string(Number)); }
    void AfterInit() override { Say("init"); }
    void InitSubWindow() override { Say("sub"); }
    void AfterShow() override { Say("show"); }
    void BeforeClose() override {
        Say("close");
        if (mBeforeClose) mBeforeClose();
    }
    void Update(float) override {
        if (mUpdate) mUpdate();
    }
    void UpdateOneSecond(float time) override { mSeconds.push_back(time); }
};
using NoteWnd = TestWnd<1>;
using BoxWnd = TestWnd<2, false>;
using OtherBoxWnd = TestWnd<3, false>;

class MainWnd final : public TestWnd<4, false> {
public:
    MainWnd() { SetWindowType(EWindowType::Main); }
};

class Windows : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        gSteps.clear();
        const char* view = R"(<Node><Node name="Part"><Canvas order="3"/></Node><Node name="Place"/></Node>)";
        Template("NoteWnd", view);
        Template("BoxWnd", view);
    }
    static WindowsManager& windows() { return Game::WindowsMgr(); }
    static int OrderOfPart(const WindowBase* window) {
        return window->gameObject()->Find("Part")->Get<engine::Canvas>()->Order();
    }
};

}  // namespace

TEST_F(Windows, ShownTwiceWhileLoadingAppearOnce) {
    int told = 0;
    windows().ShowWindowThen<NoteWnd>([&](WindowBase&) { ++told; }, 5);
    auto* window = windows().ShowWindowThen<NoteWnd>([&](WindowBase&) { ++told; });
    EXPECT_TRUE(window->IsLoading());
    EXPECT_FALSE(window->IsVisible());
    ASSERT_TRUE(Until([&] { return window->IsVisible() && !window->IsLoading(); }));
    Frame();
    EXPECT_THAT(gSteps, ElementsAre("init1", "sub1", "show1"));
    EXPECT_EQ(told, 2);
    EXPECT_EQ(window->mValue, 5);
    EXPECT_EQ(Loads(EABType::UI, "NoteWnd"), 1);
    EXPECT_EQ(window->gameObject()->Rect()->Size(), engine::Vec2(1280, 720));
}

TEST_F(Windows, ClosedWhileLoadingStayHidden) {
    auto* window = windows().ShowWindowThen<NoteWnd>([](WindowBase&) { FAIL(); });
    windows().CloseWindow<NoteWnd>();
    ASSERT_TRUE(Until([&] { return window->IsInited(); }));
    EXPECT_FALSE(window->IsVisible());
    EXPECT_THAT(gSteps, ElementsAre("init1", "sub1"));
}

TEST_F(Windows, DestroyedOnesAreMadeAnew) {
    auto* window = windows().ShowWindow<NoteWnd>();
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    windows().DestroyWindow<NoteWnd>();
    EXPECT_EQ(Loads(EABType::UI, "NoteWnd"), 0);
    windows().ShowWindow<NoteWnd>();
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    EXPECT_TRUE(window->gameObject());
    EXPECT_EQ(Loads(EABType::UI, "NoteWnd"), 1);

    windows().DestroyWindow<NoteWnd>();
    windows().ShowWindow<NoteWnd>();
    windows().DestroyWindow<NoteWnd>();  // destroyed while it loads
    ASSERT_TRUE(Until([&] { return !window->IsLoading(); }));
    EXPECT_FALSE(window->gameObject());
    EXPECT_EQ(Loads(EABType::UI, "NoteWnd"), 0);
}

TEST_F(Windows, LieInTheOrderOfTheirLastShow) {
    auto* box = windows().ShowWindow<BoxWnd>();
    auto* other = windows().ShowWindow<OtherBoxWnd>();
    auto* main = windows().ShowWindow<MainWnd>();
    EXPECT_EQ(OrderOfPart(box), 403);
    EXPECT_EQ(OrderOfPart(other), 423);
    EXPECT_EQ(OrderOfPart(main), 203);
    EXPECT_EQ(main->gameObject()->Get<engine::Canvas>()->Order(), 200);
    windows().ShowWindow<BoxWnd>();
    EXPECT_EQ(OrderOfPart(other), 403);
    EXPECT_EQ(OrderOfPart(box), 423);
    other->Close();  // the next window shown takes the free place
    windows().ShowWindow<BoxWnd>();
    EXPECT_EQ(OrderOfPart(box), 403);
}

TEST_F(Windows, CloseByLayers) {
    auto* box = windows().ShowWindow<BoxWnd>();
    auto* main = windows().ShowWindow<MainWnd>();
    windows().CloseWindow(WindowBase::EWindowType::AllButMain);
    EXPECT_FALSE(box->IsVisible());
    EXPECT_TRUE(main->IsVisible());
    windows().CloseWindow(WindowBase::EWindowType::ALL);
    EXPECT_FALSE(main->IsVisible());
    EXPECT_THAT(gSteps, ElementsAre("init2", "sub2", "show2", "init4", "sub4", "show4", "close2", "close4"));
}

TEST_F(Windows, HoldOthersInside) {
    auto* box = windows().ShowWindow<BoxWnd>();
    auto* page = box->CreateChildWindow<OtherBoxWnd>(box->gameObject()->Find("Place"));
    EXPECT_EQ(box->CreateChildWindow<OtherBoxWnd>(nullptr), page);
    page->Show();
    auto* inner = page->CreateChildWindow<MainWnd>(page->gameObject()->Find("Place"));
    inner->Show();
    EXPECT_EQ(OrderOfPart(page), 405);
    EXPECT_EQ(OrderOfPart(inner), 407);
    gSteps.clear();
    box->Close();
    EXPECT_THAT(gSteps, ElementsAre("close4", "close3", "close2"));
    box->Close();
    EXPECT_EQ(gSteps.size(), 3u);

    box->Destroy();
    windows().ShowWindow<BoxWnd>();
    EXPECT_FALSE(box->GetChildWindow<OtherBoxWnd>());  // the child was destroyed with its parent's view
}

TEST_F(Windows, SurviveWhatTheirHooksDo) {
    auto* box = windows().ShowWindow<BoxWnd>();
    box->mBeforeClose = [&] {
        box->Close();
        throw std::runtime_error("a fault in the feature");
    };
    box->Close();
    EXPECT_FALSE(box->IsVisible());
    EXPECT_EQ(gSteps.back(), "close2");

    auto* other = windows().ShowWindow<OtherBoxWnd>();
    box->mBeforeClose = nullptr;
    windows().ShowWindow<BoxWnd>();
    int updates = 0;
    box->mUpdate = [] { throw std::runtime_error("another"); };
    other->mUpdate = [&] {
        ++updates;
        other->Destroy();
    };
    Frame();
    Frame();
    EXPECT_EQ(updates, 1);
}

class LookingWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "BoxWnd"; }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override {
        EXPECT_TRUE(Find("Part"));
        EXPECT_TRUE(Find<engine::Canvas>("Part"));
        EXPECT_FALSE(TryFind("Nowhere"));
        EXPECT_FALSE(Find("Title"));
        EXPECT_FALSE(Find<engine::Text>("Place"));
    }
};

TEST_F(Windows, ReportWhatTheirTemplateLacks) {
    windows().ShowWindow<LookingWnd>();
    EXPECT_THAT(log->lines, ElementsAre(testing::HasSubstr(R"(BoxWnd: the template has no engine.Node "Title")"),
                                        testing::HasSubstr(R"(engine.Text "Place")")));
}

class FaultyWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "BoxWnd"; }
    bool IsLoadAsync() const override { return false; }
    static inline bool sFaulty = true;

protected:
    void AfterInit() override {
        if (sFaulty) throw std::runtime_error("no such row");
    }
};

TEST_F(Windows, LeaveNothingBehindWhenTheyCannotBeMade) {
    EXPECT_THROW(windows().ShowWindow<FaultyWnd>(), std::runtime_error);
    EXPECT_EQ(screen->ChildCount(), 0u);
    EXPECT_EQ(Loads(EABType::UI, "BoxWnd"), 0);
    FaultyWnd::sFaulty = false;
    EXPECT_TRUE(windows().ShowWindow<FaultyWnd>()->IsVisible());
    EXPECT_EQ(screen->ChildCount(), 1u);
}

TEST_F(Windows, TickOnceASecondOfGameTime) {
    auto* box = windows().ShowWindow<BoxWnd>();
    int updates = 0;
    box->mUpdate = [&] { ++updates; };
    for (int frame = 0; frame < 9; ++frame) Frame(0.12f);
    ASSERT_EQ(box->mSeconds.size(), 1u);
    EXPECT_NEAR(box->mSeconds[0], 1.08f, 0.001f);
    engine::Time::SetScale(0);
    for (int frame = 0; frame < 20; ++frame) Frame(0.12f);
    engine::Time::SetScale(1);
    EXPECT_EQ(box->mSeconds.size(), 1u);
    EXPECT_EQ(updates, 29);
    box->mUpdate = nullptr;  // the window lives longer than the counter
}

TEST_F(Windows, AreReachedByTheirNames) {
    class Nothing {};
    Describe<BoxWnd, WindowBase>("VurHotfixRunTime.NamedWnd");
    Describe<Nothing>("VurHotfixRunTime.Nothing");
    auto* window = windows().ShowWindowByName("VurHotfixRunTime.NamedWnd");
    ASSERT_TRUE(window);
    EXPECT_EQ(windows().ShowWindowByName("VurHotfixRunTime.NamedWnd"), window);
    EXPECT_EQ(windows().FindWindow<BoxWnd>(), window);
    EXPECT_EQ(windows().FindWindowByName("BoxWnd"), window);
    EXPECT_FALSE(windows().FindWindow<WindowBase>());
    EXPECT_FALSE(windows().ShowWindowByName("VurHotfixRunTime.Nothing"));
    EXPECT_FALSE(windows().ShowWindowByName("VurHotfixRunTime.Unknown"));
}

namespace {
struct Part final : WndComponentBase {
    void Init(int value) { mValue = value; }
    void AfterShow() override { ++mShows; }
    int mValue = 0, mShows = 0;
};
}  // namespace

TEST_F(Windows, CarryOneComponentOfAClass) {
    auto* box = windows().ShowWindow<BoxWnd>();
    auto* part = box->AddComponent<Part>(7);
    EXPECT_EQ(part->mValue, 7);
    EXPECT_THROW(box->AddComponent<Part>(), std::logic_error);
    windows().ShowWindow<BoxWnd>();
    EXPECT_EQ(part->mShows, 1);
    box->RemoveComponent<Part>();
    EXPECT_FALSE(box->GetComponent<Part>());
    box->AddComponent<Part>();
    Frame();
    EXPECT_TRUE(box->GetComponent<Part>());
}

// ---- Windows with tabs

namespace {

class PagesWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "PagesWnd"; }
    bool IsLoadAsync() const override { return false; }
    using TabWindowBase::CheckTabEnable, TabWindowBase::CheckTabShow, TabWindowBase::SetTabOpen;
    int mLocked = -1, mHidden = -1;
    bool mHasSecondPage = true;
    std::vector<int> mChosen;

protected:
    void AfterInit() override {
        SetTabRoot(
            Find("Tabs"), [this](int index, WindowBase*) { mChosen.push_back(index); },
            [this](int index, WindowBase*) { return index != mLocked; },
            [this](int index, WindowBase*) { return index != mHidden; });
    }
    void InitSubWindow() override {
        AddRelation(0, CreateChildWindow<BoxWnd>(Find("Place")));
        if (mHasSecondPage) AddRelation(1, CreateChildWindow<OtherBoxWnd>(Find("Place")));
    }
};

constexpr const char* kPages = R"(<Node><Node name="Place"/>
        <Node name="Tabs" anchor="left top" size="600 50"><RowLayout/>
          <TouchArea repeat="3" name="Tab{i}" size="100 50">
            <Node name="Image_Page_Normal"/><Node name="Image_Page_Active"/><Node name="Image_Page_Disable"/>
          </TouchArea></Node></Node>)";

}  // namespace

TEST_F(Windows, WithTabsShowOnePageAtATime) {
    Template("PagesWnd", kPages);
    auto* window = windows().ShowWindow<PagesWnd>();
    auto* first = window->GetChildWindow<BoxWnd>();
    auto* second = window->GetChildWindow<OtherBoxWnd>();
    const auto tab = [&](int index) { return window->gameObject()->Find("Tab" + std::to_string(index)); };
    const auto shows = [&](int index, const char* picture) {
        return tab(index)->Find(std::string("Image_Page_") + picture)->ActiveSelf();
    };
    EXPECT_TRUE(first->IsVisible());
    EXPECT_TRUE(shows(0, "Active") && !shows(0, "Normal") && shows(1, "Normal"));

    Click(tab(1));
    EXPECT_TRUE(second->IsVisible() && !first->IsVisible());
    EXPECT_EQ(window->CurrentChildWnd(), second);
    Click(tab(1));
    Click(tab(2));  // this tab has no page
    EXPECT_THAT(window->mChosen, ElementsAre(0, 1));
    EXPECT_EQ(window->CurrentTabIndex(), 1);

    window->mLocked = 0;
    window->CheckTabEnable();
    EXPECT_TRUE(shows(0, "Disable"));
    Click(tab(0));
    EXPECT_EQ(window->CurrentTabIndex(), 1);
    window->TabIndex(0);  // code may open a locked tab
    EXPECT_TRUE(first->IsVisible() && shows(0, "Disable") && !shows(0, "Active"));

    window->mHidden = 1;
    window->CheckTabShow();
    EXPECT_FALSE(tab(1)->ActiveSelf());
    window->SetTabOpen(3, true);
    window->Close();
    EXPECT_FALSE(first->IsVisible());

    // A new view makes its pages anew; here the second one is missing.
    window->Destroy();
    window->mHasSecondPage = false;
    windows().ShowWindow<PagesWnd>();
    Click(tab(1));
    EXPECT_EQ(window->CurrentTabIndex(), 0);
}

TEST_F(Windows, WithTabsOpenAtTheWantedOneAndStayThere) {
    Template("PagesWnd", kPages);
    const auto show = [&](auto... wanted) { return windows().ShowWindow<PagesWnd>(wanted...)->CurrentTabIndex(); };
    EXPECT_EQ(show(1), 1);
    EXPECT_EQ(show(), 1) << "shown anew, as when what it shows has changed";
    EXPECT_EQ(show(-1), 0);
    Click(windows().FindWindow<PagesWnd>()->gameObject()->Find("Tab1"));
    EXPECT_EQ(show(), 1);
    windows().CloseWindow<PagesWnd>();
    EXPECT_EQ(show(), 0);
    EXPECT_EQ(show(7), 0) << "there is none";
}

namespace {

class GuestPage final : public WindowBase {
public:
    const char* BundleName() const override { return "BoxWnd"; }
    bool IsLoadAsync() const override { return false; }
};
bool gGuestIsOpen = true;
const auto sGuest = Describe<GuestPage, WindowBase>("VurHotfixRunTime.GuestPage");
const TabPage sGuestPage{"GuestPage", "HostWnd", 1, {.isShown = [] { return gGuestIsOpen; }}};

class HostWnd final : public TabWindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override { SetTabRoot(Find("Tabs")); }
    void InitSubWindow() override { AddPages(Find("Place")); }
};

}  // namespace

TEST_F(Windows, HostPagesThatOthersAdd) {
    Template("HostWnd",
             R"(<Node><Node name="Place"/><Node name="Tabs"><Node repeat="2" name="Tab{i}"/></Node></Node>)");
    auto* host = Open<HostWnd>();
    EXPECT_TRUE(host->GetChildWindow<GuestPage>()->IsVisible());  // the first tab has no page
    EXPECT_EQ(host->CurrentTabIndex(), 1);
    const auto isOpen = [&](const char* tab) { return host->gameObject()->Find(tab)->ActiveSelf(); };
    EXPECT_TRUE(isOpen("Tab1") && !isOpen("Tab0"));
    gGuestIsOpen = false;
    Open<HostWnd>();
    EXPECT_FALSE(isOpen("Tab1"));
}

}  // namespace VurHotfixRunTime
