#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/events/summon/LuckyDrawController.h"
#include "features/events/summon/SummonResultsWnd.h"
#include "features/events/summon/SummonWnd.h"
#include "features/settings/SettingController.h"
#include "protocol/BagCommands.h"
#include "protocol/LuckyDrawCommands.h"
#include "protocol/SettingCommands.h"
#include "protocol/TaskCommands.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

// In the sample tables a draw costs a ticket (113001 for followers) or 100 gold (101002); ten cost 10 tickets or 900.
class Summon : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(20, [](Msg::CharacterData& hero) {
            hero.GameMoney = std::make_shared<Msg::GameMoney>();
            hero.GameMoney->GoldVal = 500;
        });
        Say<L2C_RspTaskListCommand>([](auto& list) {
            list.MainTask = {std::make_shared<Msg::TaskData>()};
            list.MainTask.front()->TaskId = 110;
        });
        Game::Get<HeartBeatController>().ResetGameTime(1'707'523'200'000);
    }
    static LuckyDrawController& Mine() { return Game::Get<LuckyDrawController>(); }
    static void Tell(int draws, bool isFestival) {
        Say<L2C_LuckyDrawInfo>([=](auto& info) {
            info.Type2DrawCount = draws;
            info.IsOpen = isFestival;
            info.Start = HeartBeatController::MSecond();
            info.End = HeartBeatController::MSecond() + 60'000;
        });
    }
    static std::string Shown(const SummonWnd* window) {
        Frame();
        return TextOf(window, "GuaranteeTenText") + " " + TextOf(window, "GuaranteeHundredText");
    }
};

TEST_F(Summon, CountsTowardsWhatIsSure) {
    const LuckyDrawBase& row = *LuckyDrawController::RowOf(2);
    EXPECT_EQ(Mine().DrawCount(row), 0) << "nothing is known yet";
    const std::pair<int, int> cases[] = {{0, 0}, {27, 27}, {50, 0}, {61, 0}};
    for (const auto& [told, count] : cases) {
        Tell(told, false);
        EXPECT_EQ(Mine().DrawCount(row), count);
    }
    float all = 0;
    for (const auto& chance : LuckyDrawController::ChancesOf(row)) all += chance.percent;
    EXPECT_NEAR(all, 100, 0.01);
}

TEST_F(Summon, FollowsTheFestival) {
    Connect();
    const auto* window = Open<SummonWnd>();
    Asked<C2L_LuckyDrawInfo>();
    Tell(27, false);
    EXPECT_EQ(Shown(window), "再召唤3次必得稀有随从 大奖保底：27/50");
    Tell(27, true);
    EXPECT_EQ(Shown(window), "再召唤10次必得稀有随从 大奖保底：0/50") << "it begins";
    Click(window->gameObject()->Find("Tag")->Child(2));
    Tell(28, true);
    EXPECT_EQ(Shown(window), "再召唤2次必得稀有随从 大奖保底：28/50") << "the player's choice stays";
    Click(window->gameObject()->Find("Tag")->Child(1));
    Tell(28, false);
    EXPECT_EQ(Shown(window), "再召唤2次必得稀有随从 大奖保底：28/50") << "it is over";
}

TEST_F(Summon, AsksBeforeItSpends) {
    Connect();
    Tell(0, false);
    Node* view = Open<SummonWnd>()->gameObject();
    Asked<C2L_LuckyDrawInfo>();
    Click(view->Find("10")->Find("Button"));
    EXPECT_THAT(Tips(), ElementsAre("元宝不足！")) << "ten cost 900";
    Click(view->Find("1")->Find("Button"));
    Node* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>()->gameObject();
    EXPECT_EQ(TextOf(box, "Text_Content"), "是否消耗100个元宝进行召唤？");
    Frame(1);
    Click(box->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_LuckyDraw>().Ltype, Msg::LuckyDrawType::Type2Draw1);
}

TEST_F(Summon, ShowsWhatCameAndEndsWithARefusal) {
    Tell(0, false);
    const auto draw = [](int retCode) {
        Say<L2C_LuckyDraw>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Ltype = Msg::LuckyDrawType::Type2Draw1;
            reply.Type2DrawCount = 1;
            reply.Oitem = {Reward(132001, 5)};
        });
    };
    draw(0);
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    Node* end = window->gameObject()->Find("End");
    EXPECT_FALSE(end->ActiveSelf());
    EXPECT_TRUE(Until([&] { return end->ActiveSelf(); }));
    EXPECT_EQ(TextOf(window, "GuaranteeHundredText"), "大奖保底：1/50");
    draw(10199);
    EXPECT_FALSE(window->IsVisible());
    EXPECT_THAT(Tips(), ElementsAre("背包和邮箱都已满，请先清理！"));
}

TEST_F(Summon, UncoversRarePrizesInALightOfTheirOwn) {
    Say<L2C_LuckyDraw>([](auto& reply) {
        reply.Ltype = Msg::LuckyDrawType::Type1Draw10;
        reply.Oitem = {Reward(132001), Reward(114004)};
    });
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    const auto light = [&](size_t prize) {
        const Node* place = window->gameObject()->Find("PetContent")->Child(prize)->Find("Effects");
        return place->ChildCount() ? place->Child(0)->Name() : "";
    };
    ASSERT_TRUE(Until([&] { return !light(0).empty() && !light(1).empty(); }));
    EXPECT_EQ(light(0), "E_ui_reveal(Clone)");
    EXPECT_EQ(light(1), "E_ui_reveal_rare(Clone)");
}

// The player is asked once more before gold is spent, though he has silenced the question for tickets.
TEST_F(Summon, WithoutAnAnswerThePlayerMayGoOn) {
    Connect();
    Game::Get<SettingController>().ReqSetting(SettingController::Summon);
    Asked<C2L_SettingCommand>();
    Tell(0, false);
    Say<L2C_LuckyDraw>([](auto& reply) {
        reply.Ltype = Msg::LuckyDrawType::Type2Draw1;
        reply.Oitem = {Reward(132001, 5)};
    });
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    Node *view = window->gameObject(), *end = view->Find("End");
    ASSERT_TRUE(Until([&] { return end->ActiveInHierarchy(); }));
    Click(view->Find("Button_Again"));
    const auto* question = Game::WindowsMgr().FindWindow<ConfirmBoxWnd>();
    ASSERT_TRUE(question && Until([&] { return question->IsVisible(); }));
    Frame(1);
    Click(question->gameObject()->Find("Button_Mid"));
    EXPECT_FALSE(end->ActiveSelf()) << "one draw at a time";
    EXPECT_TRUE(Until([&] { return end->ActiveSelf(); }));
    EXPECT_EQ(Asked<C2L_LuckyDraw>().Ltype, Msg::LuckyDrawType::Type2Draw1);
}

}  // namespace

}  // namespace VurHotfixRunTime
