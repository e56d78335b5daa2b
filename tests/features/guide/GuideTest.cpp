#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/fight/FightMode.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingOperateState.h"
#include "battle/hud/GuideFightWnd.h"
#include "engine/ui/Controls.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "features/FeatureFixture.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/GuideController.h"
#include "features/guide/GuideImageWnd.h"
#include "features/guide/GuideInstanceWnd.h"
#include "features/guide/GuideMaskWnd.h"
#include "features/guide/GuideWnd.h"
#include "features/guide/GuideWndEx.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingWndEvent.h"
#include "features/hub/MainWnd.h"
#include "features/inventory/PackWnd.h"
#include "features/tasks/TaskEvent.h"
#include "protocol/GuideCommands.h"
#include "support/Seen.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/framework/PointerListener.h"
#include "world/ExtraParams.h"
#include "world/events/FightingEvents.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Guides of the sample tables: 101 (the first dungeon) has words and a page with a picture, 201 points at the tavern.
class Guides : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Mine();
        Hear<TaskEvent::BeginDialogueEvent>("talk");
        Hear<TaskEvent::GuideSkipEvent>("skipped");
        Enter(10);
        ReachTask(102);
    }
    void TearDown() override {
        Mine().ResetGuide();
        FeatureFixture::TearDown();
    }
    static GuideController& Mine() { return Game::Get<GuideController>(); }
    template <class T>
    static bool Stands() {
        const T* window = Game::WindowsMgr().FindWindow<T>();
        return window && window->IsVisible();
    }
    static engine::Node* View() { return Game::WindowsMgr().FindWindow<GuideWnd>()->gameObject(); }
    static engine::Node* Part(const char* name) { return View()->Find(name); }
};

TEST_F(Guides, ExplainOnce) {
    Connect();
    EXPECT_TRUE(Mine().CheckAndStartActionGuide(EActionGuideType::Instance1));
    EXPECT_EQ(Mine().GetCurrentID(), 101);
    ASSERT_TRUE(Stands<GuideWnd>());
    EXPECT_FALSE(Stands<GuideMaskWnd>());
    EXPECT_EQ(Reads(View()), "按住地面，队伍就会一直往那边走。 点击任意位置继续 跳过");
    Click(Part("Left"));
    ASSERT_TRUE(Stands<GuideImageWnd>());
    EXPECT_FALSE(Stands<GuideWnd>());
    EXPECT_THAT(Heard(), IsEmpty());
    engine::Node* page = Game::WindowsMgr().FindWindow<GuideImageWnd>()->gameObject();
    EXPECT_EQ(Reads(page), "看懂地图 亮着的格子是走过的房间。骷髅是敌人，问号是可以调查的东西，石阶通往下一层。");
    EXPECT_EQ(Pictures(page->Find("Image_Content")), "guide_map");
    Click(page->Find("Button_Close"));
    EXPECT_FALSE(Stands<GuideImageWnd>());

    EXPECT_FALSE(Mine().IsGuideing());
    EXPECT_EQ(Asked<C2L_SetGuideFlagCommand>().GuideFlag, 2);
    EXPECT_FALSE(Mine().CheckAndStartActionGuide(EActionGuideType::Instance1));
    Game::Get<CharacterDataController>().SetGuideFlag(0);
    Mine().ReqActionGuideDone(EActionGuideType::FirstTransfer);
    EXPECT_EQ(Asked<C2L_SetGuideFlagCommand>().GuideFlag, int64_t{1} << 52);
    EXPECT_THAT(Heard(), ElementsAre("talk"));
    Mine().StartGuide(102);
    EXPECT_EQ(Reads(page), "回合战斗 速度越快，出手越早。技能图标下面的圆点，表示能打到哪些位置。");
    EXPECT_EQ(Pictures(page->Find("Image_Content")), "guide_fight");
}

TEST_F(Guides, CountAsExplainedWhenSkipped) {
    bool isFinished = false;
    Mine().StartGuideByType(EActionGuideType::Instance1, [&] { isFinished = true; });
    Click(Part("Button_Skip"));
    EXPECT_FALSE(Mine().IsGuideing() || Stands<GuideWnd>() || isFinished);
    EXPECT_FALSE(Mine().CheckCanDoActionGuide(EActionGuideType::Instance1));
    EXPECT_THAT(Heard(), ElementsAre("skipped"));
    const auto* notice = Game::WindowsMgr().FindWindow<ConfirmBoxWnd>();
    ASSERT_TRUE(notice && Until([&] { return notice->IsVisible(); }));
    EXPECT_EQ(Reads(notice->gameObject()), "提示 已跳过本段引导。 确定 不再提示");
}

// A guide that points at a building frames the place where it can be touched, and ends only with a touch on it.
TEST_F(Guides, WaitForTheBuildingTheyPointAt) {
    engine::Node *tavern = engine::Node::Create("tavern", screen), *smithy = engine::Node::Create("smithy", screen);
    Game::Get<BuildingController>().mBuildingList = {{ClientBuildingType::Jiulou, tavern}};
    tavern->Add<engine::BoxCollider>()->offset = {0, 100};
    engine::Node::Create("camera")->Add<engine::Camera>();
    Mine().StartGuide(201);
    ASSERT_TRUE(Stands<GuideWnd>());
    EXPECT_TRUE(Part("HollowRoot")->ActiveSelf());
    EXPECT_NEAR(Part("FocusTrans")->Position().y, tavern->PointToWorld({0, 100, 0}).y, 1);
    Click(Part("Left"));
    EXPECT_TRUE(Mine().IsGuideing()) << "a touch beside it";
    Game::EventMgr().FireNow(BuildingWndEvent::BuildingTouch{ClientBuildingType::Tiejiangpu, smithy});
    EXPECT_TRUE(Mine().IsGuideing());
    Game::EventMgr().FireNow(BuildingWndEvent::BuildingTouch{ClientBuildingType::Jiulou, tavern});
    EXPECT_FALSE(Mine().IsGuideing());
}

// The first step frames a button of the hub, the second one a button in the window that opens.
TEST_F(Guides, FollowTheirTargetIntoTheWindowItOpens) {
    const WindowBase* hub = Open<MainWnd>();
    Mine().StartGuide(204);
    ASSERT_TRUE(Until([] { return Stands<GuideWnd>(); }));
    const auto size = [](engine::Node* node) { return node->Rect()->Size(); };
    EXPECT_EQ(size(Part("FocusTrans")), size(hub->gameObject()->Find("Button_Bag")));
    EXPECT_EQ(Reads(View()), "捡到的东西都在背包里，打开看看。 点击高亮位置继续 跳过");
    Click(hub->gameObject()->Find("Button_Setting"));
    EXPECT_EQ(Mine().GetCurrentStep(), 1);
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, "连接已断开");  // this box can be answered during the guide
    const MessageBoxWnd* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ComeToRest();
    Click(question->gameObject()->Find("Button_Mid"));
    EXPECT_FALSE(question->IsVisible());
    EXPECT_EQ(Mine().GetCurrentStep(), 1);

    Click(hub->gameObject()->Find("Button_Bag"));
    ASSERT_TRUE(Until([] { return Mine().GetCurrentStep() == 2 && Stands<GuideWnd>(); }));
    ComeToRest();
    Click(Game::WindowsMgr().FindWindow<PackWnd>()->gameObject()->Find("Button_Close"));
    EXPECT_TRUE(Until([] { return !Mine().IsGuideing(); }));
    EXPECT_THAT(Heard(), ElementsAre("talk"));
}

// Questions can be answered even during the guide to the first fight: the connection may break then.
TEST_F(Guides, LetQuestionsBeAnsweredInTheFirstFight) {
    Mine().StartGuide(102, 2);
    ASSERT_TRUE(Until([] { return Stands<GuideFightWnd>(); }));
    NetTipsWnd::ShowNetBox(EStyle::Confirm, "连接已断开");
    const NetTipsWnd* question = Game::WindowsMgr().FindWindow<NetTipsWnd>();
    ComeToRest();
    Click(question->gameObject()->Find("Button_Mid"));
    EXPECT_FALSE(question->IsVisible());
    EXPECT_TRUE(Stands<GuideFightWnd>());
}

// A guide ends before its last click acts, as this click may begin the next guide.
TEST_F(Guides, EndBeforeTheirLastClickActs) {
    engine::Node* pack = Open<PackWnd>()->gameObject();
    PointerListener::SetClick(pack->Find("Button_Close"), [] {
        EXPECT_FALSE(Mine().IsGuideing());
        Mine().StartGuide(101);
    });
    Mine().StartGuide(204, 2);
    ASSERT_TRUE(Until([] { return Stands<GuideWnd>(); }));
    Click(pack->Find("Button_Close"));
    for (int frame = 0; frame < 3; ++frame) Frame(0.1f);
    EXPECT_TRUE(Mine().IsGuideing());
    EXPECT_EQ(Mine().GetCurrentID(), 101);
}

// A guide ends when the window that it points at is closed, for example by a new scene or the server.
TEST_F(Guides, EndWithTheWindowsTheyNeed) {
    const auto hasEnded = [] {
        Frame();
        return !Mine().IsGuideing() && !Stands<GuideWnd>() && !PointerListener::ClickListenerHandle;
    };
    Open<MainWnd>();
    Mine().StartGuide(204);
    ASSERT_TRUE(Until([] { return Stands<GuideWnd>(); }));
    EXPECT_FALSE(hasEnded());
    Game::WindowsMgr().CloseWindow<MainWnd>();
    EXPECT_TRUE(hasEnded()) << "it pointed at the hub";
    EXPECT_THAT(Heard(), ElementsAre("talk")) << "those that waited for it";

    Mine().StartGuide(101);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
    EXPECT_TRUE(hasEnded());
    Mine().StartGuide(101, 2);
    ASSERT_TRUE(Stands<GuideImageWnd>());
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
    EXPECT_TRUE(hasEnded());
}

// Until the next scene is entered, the player must be able to go there.
TEST_F(Guides, LeaveThePlayerFreeWhileTheyWaitForAScene) {
    GuideBase row = *GuideBaseManager::instance().Find(101, 1);
    row.Event = 1;
    Mine().TryStartNextGuide(&row);
    EXPECT_FALSE(Mine().IsGuideing() || Stands<GuideMaskWnd>());
    EXPECT_THAT(Heard(), ElementsAre("talk"));
    EXPECT_FALSE(Mine().CheckAndStartActionGuide(EActionGuideType::FollowSkill)) << "comes after this one";
    Game::EventMgr().FireNow(TaskEvent::FSMcomplete{});
    EXPECT_TRUE(Mine().IsGuideing());
    EXPECT_TRUE(Until([] { return Stands<GuideWnd>(); }));
}

TEST_F(Guides, FindTheirTargetByThePathOfItsNode) {
    const WindowBase* hub = Open<MainWnd>();
    GuideBase row = *GuideBaseManager::instance().Find(204, 1);
    row.HollowWidget.Windows.WndName = {"MainWnd", "Button_Bag"};
    row.HollowWidget.WidgetName.Name.clear();
    Mine().TryStartNextGuide(&row);
    ASSERT_TRUE(Until([] { return Stands<GuideWnd>(); }));
    EXPECT_EQ(Mine().ClickGo(), hub->gameObject()->Find("Button_Bag"));
    Game::WindowsMgr().CloseWindow<MainWnd>();
    EXPECT_TRUE(Until([] { return !Mine().IsGuideing(); }));
}

// While the player reads a guide, his time to choose stands still; it begins when the guide ends.
TEST_F(Guides, HoldTheTimeToChoose) {
    std::vector<bool> held;
    Mine().StartGuide(101);
    Game::EventMgr().Subscribe<FightingEvents::IgnoreOperateCountdownEvent>(
        [&](const auto& event) { held.push_back(event.UnOperate); });
    UnitGroup party, enemies;
    FightingOperateState turn;
    const auto choice = turn.Start(1, party, enemies, FightMode::Of(EProcedureType::Pve));
    EXPECT_THAT(held, ElementsAre(true));
    Mine().SkipGuide();
    EXPECT_THAT(held, ElementsAre(true, false));
    turn.Release();
}

// A player who ends hosting during a guide gets the whole time to choose.
TEST_F(Guides, LeaveHimWhoTakesOverAllHisTime) {
    ExtraParams::FightReleaseSkillTime = 30;
    std::vector<float> told;
    Game::EventMgr().Subscribe<FightingEvents::ReleaseSkillCountdownEvent>(
        [&](const auto& event) { told.push_back(event.CountDownTime); });
    UnitGroup party, enemies;
    FightingOperateState turn;
    Game::Get<FightingController>().SetMode(Msg::SetModeType::Hosting);
    turn.Start(1, party, enemies, FightMode::Of(EProcedureType::Pve)).Forget();
    Mine().StartGuide(101);
    Game::Get<FightingController>().SetMode(Msg::SetModeType::SemiManual);
    EXPECT_THAT(told, ElementsAre(30));
    turn.Release();
}

// The words make room for what is framed; a guide without a frame darkens the whole screen.
TEST_F(Guides, StandBesideWhatTheyFrame) {
    engine::Node* tavern = engine::Node::Create("tavern", screen);
    tavern->Add<engine::BoxCollider>();
    Game::Get<BuildingController>().mBuildingList = {{ClientBuildingType::Jiulou, tavern}};
    engine::Node::Create("camera")->Add<engine::Camera>();
    const auto bottom = [](const char* name) { return Part(name)->Rect()->WorldCorners()[0].y; };
    const auto top = [](const char* name) { return Part(name)->Rect()->WorldCorners()[2].y; };
    Mine().StartGuide(201);
    EXPECT_LT(top("Tips"), bottom("FocusTrans"));
    EXPECT_NEAR(top("Bottom"), bottom("FocusTrans"), 1) << "the mask is open there";
    EXPECT_NEAR(bottom("Top"), top("FocusTrans"), 1);
    tavern->SetPosition({0, bottom("Tips"), 0});
    Mine().StartGuide(201);
    Frame();
    EXPECT_GT(bottom("Tips"), top("FocusTrans")) << "there is no room below it";

    Mine().StartGuide(101);
    Frame();
    EXPECT_FLOAT_EQ(Part("Tips")->Rect()->AnchoredPosition().y, -150) << "where this guide wants its words";
    EXPECT_FLOAT_EQ(Part("Left")->Rect()->WorldCorners()[2].x, Part("Right")->Rect()->WorldCorners()[0].x)
        << "nothing is left open between them";
}

TEST_F(Guides, TeachToWalkToTheRightAndBack) {
    std::string way;
    Game::EventMgr().Subscribe<PVEGameCtrlEvents::TouchSceneEvent>(
        [&](const auto& touch) { way += touch.Direction == EDirection::Right ? "right " : "left "; });
    engine::Node* lesson = Open<GuideInstanceWnd>()->gameObject();
    std::string told;
    for (const char* step : {"Step0", "Step1"}) {
        told += Reads(lesson) + " ";
        Click(lesson->Find(step)->Find("Image_Touch"));
    }
    EXPECT_EQ(told, "点右边，队伍就往右走。 点击高亮位置继续 点左边，就掉头往回走。 点击高亮位置继续 ");
    EXPECT_EQ(way, "right left ");
    EXPECT_FALSE(Stands<GuideInstanceWnd>());
}

TEST_F(Guides, PointTheWayOn) {
    const auto shown = [](bool isRoom) {
        engine::Node* view = Open<GuideWndEx>(isRoom)->gameObject();
        return Reads(view) + Marks(view, {"Direction", "Direction2"});
    };
    EXPECT_EQ(shown(true), "点地图上的箭头，去下一个房间Direction2");
    EXPECT_EQ(shown(false), "点击右侧，继续往前走Direction");

    constexpr int kTalk = 2011;  // row of MessyBase
    Game::EventMgr().FireNow(TaskEvent::TaskTalkEvent{.TalkType = TalkType::EncounterMonster, .TalkID = kTalk});
    Frame();
    EXPECT_FALSE(Sees("GuideWndEx")) << "it would cover whoever speaks";
    Game::WindowsMgr().Close(Game::WindowsMgr().FindWindowByName("TalkWnd"));
    Frame();
    EXPECT_TRUE(Sees("GuideWndEx/Direction"));
}

// A touch on a locked building only tells what unlocks it, so that the guide would never end.
TEST_F(Guides, EndWhenTheirBuildingIsLocked) {
    engine::Node* hall = engine::Node::Create("hall", screen);
    hall->Add<engine::BoxCollider>();
    Game::Get<BuildingController>().mBuildingList = {{ClientBuildingType::Skill, hall}};
    engine::Node::Create("camera")->Add<engine::Camera>();
    Mine().StartGuide(203);
    EXPECT_FALSE(Mine().IsGuideing() || Stands<GuideMaskWnd>() || Stands<GuideWnd>());
    ReachTask(104);
    Mine().StartGuide(203);
    EXPECT_TRUE(Mine().IsGuideing() && Stands<GuideWnd>());
}

TEST_F(Guides, EndWhenThereIsNothingToDrag) {
    GuideBase row = *GuideBaseManager::instance().Find(203, 3);
    row.GuideType = EGuideType::Tips | EGuideType::Drag;
    Mine().TryStartNextGuide(&row);
    EXPECT_TRUE(Until([] { return !Mine().IsGuideing(); }));
}

TEST_F(Guides, EndWhenTheirTargetIsMissing) {
    Mine().StartGuide(202);
    EXPECT_FALSE(Mine().IsGuideing() || Stands<GuideMaskWnd>());
    EXPECT_TRUE(Stands<MessageBoxWnd>());
    Mine().StartGuide(1);
    Mine().StartGuideByType(EActionGuideType::None);
    EXPECT_THAT(log->lines, ElementsAre("引导找不到建筑 id->202 buildingID -> 0", "引导失败 id -> 202 step -> 1",
                                        "找不到引导配置 id -> 1 step -> 1", "找不到行为引导表:0"));
}

TEST_F(Guides, ChooseWhatAThingInTheDungeonExplains) {
    const auto choose = [](int objType, int clearType) { return Mine().CheckObjCanTriggerGuide(objType, clearType); };
    EXPECT_EQ(choose(2, 8), EActionGuideType::MapObjNormal);
    EXPECT_EQ(choose(4, 0), EActionGuideType::MapObjTrap);
    EXPECT_EQ(choose(1, 0), EActionGuideType::None);
    Mine().ReqActionGuideDone(EActionGuideType::MapObjNormal);
    EXPECT_EQ(choose(2, 8), EActionGuideType::NewMapObjChoose);
    EXPECT_EQ(choose(2, 2), EActionGuideType::ClearChoose);
}

}  // namespace

}  // namespace VurHotfixRunTime
