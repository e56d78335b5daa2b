#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "features/FeatureFixture.h"
#include "features/remind/RemindController.h"
#include "features/remind/RemindEvent.h"
#include "protocol/TaskCommands.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

// Takes the place of the tavern's page in the window of the town's buildings.
class TavernPage final : public WindowBase {
public:
    const char* BundleName() const override { return "Building_TavernWnd"; }
};
class BuildingPages final : public WindowBase {
public:
    const char* BundleName() const override { return "BuildingWnd"; }
    bool IsLoadAsync() const override { return false; }

protected:
    void InitSubWindow() override { CreateChildWindow<TavernPage>(gameObject(), gameObject())->Show(); }
};

class Reminders : public FeatureFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        Template("BuildingWnd", "<Node/>");
        Enter();
        log->lines.clear();
    }
    // Enters the game with all features unlocked.
    static void Enter() {
        Say<L2C_RspTaskListCommand>();
        FeatureFixture::Enter(100);
    }
    static RemindController& Mine() { return Game::Get<RemindController>(); }

    // Makes a widget with its marker off, and with a bubble, as plates of buildings have.
    Node* Widget() const {
        Node* widget = Node::Create("widget", screen);
        Node::Create("Alert", widget)->SetActive(false);
        Node* bubble = Node::Create("Bubble", widget);
        bubble->SetActive(false);
        Node::Create("Text", bubble)->Add<engine::Text>();
        return widget;
    }
    static bool IsLit(Node* widget) { return widget->Find("Alert")->ActiveSelf(); }
    static bool Calls(Node* plate) { return plate->Find("Bubble")->ActiveSelf(); }
    static float Opacity(Node* plate) { return plate->Find("Bubble")->Get<engine::CanvasGroup>()->alpha; }
    static void Pass(float seconds) {
        for (float passed = 0; passed < seconds - 0.01f; passed += 0.1f) Frame(0.1f);
    }
};

constexpr auto kBag = Build_Bubble::Bag, kTavern = Build_Bubble::Tavern;
constexpr auto kFirst = Build_Child::Subset_0, kSecond = Build_Child::Subset_1;

TEST_F(Reminders, LightMarkersThatComeBeforeAndAfterTheReason) {
    std::vector<bool> states;
    Mine();
    Game::EventMgr().Subscribe<RemindEvent::RemindStateEvent>(
        [&](const auto& event) { states.push_back(Mine().GetRemindState(event.Main, event.Child)); });
    Node *button = Widget(), *tab = Widget();
    Mine().CommonType(button, kBag, true);
    Mine().OpenSign(kBag, kFirst);
    Mine().OpenSign(kBag, kFirst);
    Mine().CommonType(tab, kBag, kFirst);
    Node* late = Widget();
    Mine().CommonType(late, kBag, false);
    EXPECT_TRUE(IsLit(button) && IsLit(tab) && IsLit(late));
    Mine().OpenSign(kBag, kSecond);

    Mine().CloseSign(kBag, kFirst, Overlay::Second);
    Mine().CloseSign(kBag, kFirst);
    EXPECT_TRUE(IsLit(button)) << "the second tab still has a reason";
    EXPECT_FALSE(IsLit(tab));
    Mine().CloseSign(kBag, kSecond);
    EXPECT_FALSE(IsLit(button) || IsLit(late));
    EXPECT_THAT(states, ElementsAre(true, true, true, false, false));

    tab->Destroy();
    Mine().OpenSign(kBag, kFirst);
    Mine().CommonType(Node::Create("bare", screen), kBag, true);
    EXPECT_THAT(log->lines, ElementsAre("Alert is null   Build_Bubble:12"));
}

// The markers of the shop's pages are made with its window. If there is a reason to light one before it is made, it
// lights up at once.
TEST_F(Reminders, TellAShopsMarkerAtOnceThatComesLate) {
    Mine().OpenSign(Build_Bubble::Shop, kSecond, Overlay::Once);
    Node *early = Widget(), *other = Widget();
    Mine().CommonType(early, Build_Bubble::Shop, kSecond);
    Mine().CommonType(other, Build_Bubble::Shop, kFirst);
    EXPECT_TRUE(IsLit(early));
    EXPECT_FALSE(IsLit(other)) << "another page";
    Mine().CloseSign(Build_Bubble::Shop, kSecond, Overlay::Once);
    EXPECT_FALSE(IsLit(early));
}

TEST_F(Reminders, ShowABuildingsBubbleApartFromItsDot) {
    Node *plate = Widget(), *button = Widget(), *tab = Widget();
    Mine().AddSign(plate, kTavern);
    Mine().CommonType(button, kTavern, true);
    Mine().CommonType(tab, kTavern, kFirst);
    Mine().OpenSign(kTavern, kFirst, Overlay::Once);
    Frame();
    EXPECT_TRUE(Calls(plate) && IsLit(button) && IsLit(tab));
    EXPECT_FALSE(IsLit(plate)) << "the bubble says enough";
    Mine().OpenSign(kTavern, kFirst, Overlay::Second);
    EXPECT_TRUE(IsLit(plate));
    Mine().CloseSign(kTavern, kFirst, Overlay::Second);
    EXPECT_TRUE(Calls(plate) && IsLit(tab));
    EXPECT_FALSE(IsLit(plate));

    Mine().EnterBubble(kTavern);
    EXPECT_FALSE(IsLit(tab) || Mine().GetRemindState(kTavern, kFirst));
    Pass(5);
    EXPECT_FLOAT_EQ(Opacity(plate), 0) << "it fades out and does not come again";
    Node* next = Widget();
    Mine().AddSign(next, kTavern);
    Pass(5);
    EXPECT_FALSE(Calls(next));
}

// A building's button has two reasons to be lit: one ends when the player enters the building, the other one later.
TEST_F(Reminders, PutOutABuildingsButtonWithItsLastReason) {
    Node *plate = Widget(), *button = Widget();
    Mine().AddSign(plate, kTavern);
    Mine().CommonType(button, kTavern, true);
    for (const Overlay reason : {Overlay::Once, Overlay::Second}) Mine().OpenSign(kTavern, kFirst, reason);
    Mine().EnterBubble(kTavern);
    EXPECT_TRUE(IsLit(button));
    Mine().CloseSign(kTavern, kFirst, Overlay::Second);
    EXPECT_FALSE(IsLit(button) || IsLit(plate));
    Mine().CommonType(Widget(), kTavern, true);
    EXPECT_FALSE(IsLit(button));
}

TEST_F(Reminders, LetTheBubblesTakeTurns) {
    Node *tavern = Widget(), *guild = Widget();
    Mine().AddSign(tavern, kTavern);
    Mine().AddSign(guild, Build_Bubble::Guild);
    for (const auto main : {Build_Bubble::Task, kTavern, Build_Bubble::Guild}) Mine().OpenSign(main, kFirst);
    std::vector<std::string> calls;
    for (int turn = 0; turn < 4; ++turn) {
        Pass(2);
        calls.push_back(Calls(tavern) ? "tavern" : "guild");
        EXPECT_FLOAT_EQ(Opacity(Calls(tavern) ? tavern : guild), 1) << "it stands for a while";
        EXPECT_NE(Calls(tavern), Calls(guild));
        Pass(2);
    }
    EXPECT_THAT(calls, ElementsAre("tavern", "guild", "tavern", "guild")) << "the tasks have no plate here";
}

TEST_F(Reminders, DoNotCallWhoIsInside) {
    Node* plate = Widget();
    Mine().AddSign(plate, kTavern);
    Game::WindowsMgr().ShowWindow<BuildingPages>();
    Mine().OpenSign(kTavern, kFirst, Overlay::Once);
    EXPECT_FALSE(Mine().GetRemindState(kTavern, kFirst));
    Mine().OpenSign(kTavern, kFirst, Overlay::Second);
    EXPECT_TRUE(IsLit(plate));
    Game::WindowsMgr().CloseWindow<BuildingPages>();
    Mine().OpenSign(kTavern, kFirst, Overlay::Once);
    Frame();
    EXPECT_TRUE(Calls(plate));
}

TEST_F(Reminders, MarkWhatIsNewUntilItWasSeen) {
    Node* plate = Widget();
    Mine().CommonType(plate, kTavern, false);
    Game::EventMgr().FireNow(RemindEvent::FirstTimeOpenEvent{kTavern});
    Mine().OpenSign(kTavern, Build_Child::Subset_1);
    Mine().CloseSign(kTavern, Build_Child::Subset_1);
    Frame();
    EXPECT_TRUE(IsLit(plate));
    Game::WindowsMgr().ShowWindow<BuildingPages>();
    Frame();
    EXPECT_FALSE(IsLit(plate));
}

// The town is built anew when the player comes home, with new plates and buttons.
TEST_F(Reminders, CallFromPlatesThatComeLater) {
    LoadTables();
    Mine().OpenSign(kTavern, kFirst, Overlay::Once);
    Node *plate = Widget(), *button = Widget();
    Mine().AddSign(plate, kTavern);
    Mine().CommonType(button, kTavern, true);
    Pass(5);
    EXPECT_TRUE(Calls(plate) && IsLit(button));
    EXPECT_FALSE(IsLit(plate));
    Node* guild = Widget();
    Mine().AddSign(guild, Build_Bubble::Guild);
    EXPECT_EQ(TextOf(plate->Find("Bubble"), "Text"), "酒楼有新鲜事！");
    EXPECT_EQ(TextOf(guild->Find("Bubble"), "Text"), "公会有新消息！");
}

TEST_F(Reminders, StayForARewardWhenTheNewsIsOver) {
    Node* plate = Widget();
    Mine().CommonType(plate, kTavern, false);
    Game::EventMgr().FireNow(RemindEvent::FirstTimeOpenEvent{kTavern});
    Mine().OpenSign(kTavern, kSecond);
    Game::WindowsMgr().ShowWindow<BuildingPages>();
    Frame();
    EXPECT_TRUE(IsLit(plate));
    Mine().CloseSign(kTavern, kSecond);
    EXPECT_FALSE(IsLit(plate));
}

TEST_F(Reminders, RestWhileAnotherLifeLocksTheirFeature) {
    LoadTables();
    Node *plate = Widget(), *tab = Widget();
    Mine().CommonType(plate, kTavern, false);
    Mine().CommonType(tab, kTavern, kSecond);
    Mine().OpenSign(kTavern, kSecond);
    FeatureFixture::Enter(1);
    Mine().ResetOpenState();
    EXPECT_FALSE(IsLit(plate) || IsLit(tab) || Mine().GetRemindState(kTavern, kSecond));
    FeatureFixture::Enter(100);
    Mine().ResetOpenState();
    EXPECT_TRUE(IsLit(plate) && IsLit(tab));
}

TEST_F(Reminders, AreForgottenAtTheLogOut) {
    Node *plate = Widget(), *tab = Widget();
    Mine().AddSign(plate, kTavern);
    Mine().CommonType(tab, kTavern, kFirst);
    Mine().OpenSign(kTavern, kFirst, Overlay::Once);
    Mine().OpenSign(kTavern, kFirst, Overlay::Second);
    Game::ControllerMgr().Reset();
    EXPECT_FALSE(IsLit(plate) || IsLit(tab) || Mine().GetRemindState(kTavern, kFirst));
    Pass(5);
    EXPECT_FALSE(Calls(plate));
    Enter();
    Mine().OpenSign(kTavern, kFirst, Overlay::Second);
    EXPECT_TRUE(IsLit(plate) && IsLit(tab)) << "the markers are still known";
}

}  // namespace

}  // namespace VurHotfixRunTime
