// Tests the window that lists the ways to become stronger.
#include "features/events/EventFixture.h"
#include "features/events/grow/DailyGrowMessageWnd.h"
#include "features/events/grow/DailyGrowWnd.h"
#include "features/events/summon/SummonWnd.h"
#include "support/Seen.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

class WaysToGrow : public EventFixture {
protected:
    void SetUp() override {
        EventFixture::SetUp();
        Enter(20);
        ReachTask(110);
    }
};

TEST_F(WaysToGrow, AreListedOnceTheyAreUnlocked) {
    Node* view = Open<DailyGrowWnd>()->gameObject();
    Node *kinds = view->Find("HomeSign"), *ways = view->Find("ChildSign");
    EXPECT_THAT(Texts(kinds, "DefName"), ElementsAre("变强", "日常", "对战")) << "he is in no guild";
    EXPECT_THAT(Texts(ways, "TitleText"), ElementsAre("主线探索", "强化装备", "训练技能", "招募随从"));
    EXPECT_EQ(TextOf(ways, "DescText"), "推进主线，获得大量经验。");
    EXPECT_EQ(Pictures(ways->Get<engine::RecyclingList>()->CellAt(0), "Icon"), "torch");
    EXPECT_EQ(CountSeen(ways, "Suggest"), 2);
    EXPECT_EQ(CountSeen(ways, "CheckBtn"), 1);
    Click(ways->Get<engine::RecyclingList>()->CellAt(1)->Find("CheckBtn"));
    const auto* details = Game::WindowsMgr().FindWindow<DailyGrowMessageWnd>();
    ASSERT_TRUE(details && Until([&] { return details->IsVisible(); }));
    EXPECT_EQ(TextOf(details, "Text_Content"), "把最常穿的那件先打到5级。今天就去看看吧。");
    Click(details->gameObject()->Find("Button_Cloese"));
    EXPECT_FALSE(details->IsVisible());

    Click(kinds->Find("Content")->Child(1));
    EXPECT_THAT(Texts(kinds, "SeleName"), ElementsAre("日常"));
    EXPECT_THAT(Texts(ways, "TitleText"), ElementsAre("每日挑战", "玲珑塔", "派遣随从", "农场"));
    Click(ways->Get<engine::RecyclingList>()->CellAt(0)->Find("CheckBtn"));
    ASSERT_TRUE(Until([&] { return details->IsVisible(); }));
    EXPECT_EQ(TextOf(details, "TitleText"), "每日挑战");
    EXPECT_EQ(TextOf(details, "Text_Content"), "铜币和经验酒的主要来源。今天就去看看吧。");
    Game::WindowsMgr().CloseWindow<DailyGrowMessageWnd>();
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
    Open<DailyGrowWnd>();
    EXPECT_THAT(Texts(ways, "TitleText"), ElementsAre("每日挑战", "玲珑塔", "派遣随从", "农场"))
        << "the chosen kind stays chosen";

    Click(kinds->Find("Content")->Child(0));
    Click(ways->Get<engine::RecyclingList>()->CellAt(3)->Find("GotoBtn"));
    EXPECT_FALSE(view->ActiveSelf());
    EXPECT_TRUE(Shown<SummonWnd>());
}

}  // namespace

}  // namespace VurHotfixRunTime
