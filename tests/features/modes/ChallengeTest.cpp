#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/modes/challenge/DailyChallengeController.h"
#include "features/modes/challenge/DailyChallengeWnd.h"
#include "features/modes/challenge/DailyChallengeWndEvent.h"
#include "protocol/DailyChallengeCommands.h"
#include "support/Seen.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// In the sample tables, the copper challenges 0 to 2 need level 12, 3 to 5 level 25, 6 to 8 level 40; the challenges
// for potions begin with 9.
class Challenges : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Connect();
        Enter(25, [](auto& character) { character.GuideFlag = -1; });  // no guide covers the window
        Info({2, 0, 0, 2, 1, 0, 0, 0, 0, 1});
    }
    static DailyChallengeController& Mine() { return Game::Get<DailyChallengeController>(); }
    static std::shared_ptr<Msg::DailyCopyCount> Count(int plays, int buys) {
        auto count = std::make_shared<Msg::DailyCopyCount>();
        count->PlayCount = plays;
        count->BuyCount = buys;
        return count;
    }
    static void Info(const std::vector<int>& states, int result = 0) {
        Say<L2C_DailyChallengeInfo>([&](auto& info) {
            info.RetCode = result;
            info.State = states;
            info.DisplayList = {1, 0, 0, 0};
            info.CopperCount = Count(1, 2);
            info.PotionCount = Count(2, 3);
        });
    }
    // Returns the names of the buttons that can be seen.
    static std::string Offers(const DailyChallengeWnd* window) {
        return Marks(window->gameObject(), {"Button_Fight", "Button_Fast"});
    }
};

TEST_F(Challenges, OfferTheHardestThatIsOpen) {
    const auto* window = Open<DailyChallengeWnd>();
    const auto cell = [&](int index) { return window->gameObject()->Find("DifficultTab")->Child(index); };
    EXPECT_EQ(TextOf(window, "TypeTitle"), "普通");
    EXPECT_EQ(Offers(window), "Button_Fight");
    Click(cell(0));
    EXPECT_EQ(Offers(window), "Button_Fight Button_Fast");
    Click(cell(2));
    EXPECT_EQ(Offers(window), "");
    Click(window->gameObject()->Find("LevelTab")->GetAllBelow<engine::Button>().back()->node());
    EXPECT_THAT(Tips(), ElementsAre("角色等级不足！"));
    EXPECT_EQ(TextOf(window, "TypeTitle"), "困难") << "the level stays";

    Say<L2C_DailyChallengeUpdateState>([](auto& push) {
        for (const int id : {5, 99}) {  // there is no challenge 99
            push.State.push_back(std::make_shared<Msg::DailyChallengeState>());
            push.State.back()->TmpId = id;
            push.State.back()->State = 2;
        }
    });
    Frame();
    EXPECT_EQ(Offers(window), "Button_Fight Button_Fast");
}

TEST_F(Challenges, TellWhatTheyBring) {
    engine::Node* window = Open<DailyChallengeWnd>()->gameObject();
    Info({2, 0, 0, 2, 1, 1, 0, 0, 0, 1, 0, 0, 1});
    for (int frame = 0; frame < 3; ++frame) Frame();
    const auto cells = [&] {
        std::vector<std::string> cells;
        for (const auto& cell : window->Find("DifficultTab")->Children())
            if (cell->ActiveSelf())
                cells.push_back(Pictures(cell.get(), "bgg") + " " + Reads(cell.get()) + " " +
                                Marks(cell.get(), {"1", "2", "3", "UnOpen", "SelectBg"}));
        return cells;
    };
    EXPECT_THAT(cells(), ElementsAre("copper_coin 简单 10500 1", "copper_coin 普通 21000 2",
                                     "copper_coin 困难 31500 3 SelectBg"));
    EXPECT_EQ(Pictures(window, "IconBg"), "challenge_0");
    EXPECT_THAT(TextOf(window, "TypeDesc"), HasSubstr("铜虱"));
    EXPECT_THAT(Texts(window->Find("LevelTab")), ElementsAre("12级", "25级", "25级", "40级", "40级"));

    Click(window->Find("Tab")->Child(1));
    EXPECT_THAT(cells(), ElementsAre("exp_wine_2 简单 2 1 SelectBg", "exp_wine_2 普通 4 2 UnOpen",
                                     "exp_wine_2 困难 6 3 UnOpen"));
    EXPECT_EQ(Pictures(window, "IconBg"), "challenge_1");
    EXPECT_THAT(TextOf(window, "TypeDesc"), HasSubstr("药香"));
}

TEST_F(Challenges, AreFoughtByTheTeamInTheWindow) {
    Info({2, 0, 0, 2, 1, 1, 0, 0, 0, 1, 0, 0, 1});
    engine::Node* window = Open<DailyChallengeWnd>()->gameObject();
    Asked<C2L_DailyChallengeInfo>();
    EXPECT_THAT(Texts(window->Find("UnitView")), ElementsAre("25")) << "the player's own level";
    Say<L2C_RetinueListInfoCommand>([](auto& reply) { reply.RetinueList = {Follower(101, 2001, 8)}; });
    Say<L2C_DailyChallengeDisplaySet>([](auto& reply) { reply.DisplayList = {101, 1, 0, 0}; });
    EXPECT_THAT(Texts(window->Find("UnitView")), ElementsAre("8", "25"));
    Click(window->Find("Tab")->Child(1));
    Click(window->Find("Button_Fight"));
    const auto fight = Asked<C2L_DailyChallengePlay>();
    EXPECT_EQ(std::pair(fight.TmpId, fight.IsQuick), std::pair(12, false));

    Click(window->Find("UnitView"));
    auto* lineUp = Game::WindowsMgr().FindWindowByName("DailyChallengeWnd_Follow");
    ASSERT_TRUE(lineUp && Until([&] { return lineUp->IsVisible(); }));
    lineUp->Close();
    Click(window->Find("Button_Close"));
    EXPECT_FALSE(window->ActiveInHierarchy());
}

TEST_F(Challenges, AreSweptForGold) {
    OwnMoney(0, 40);
    engine::Node* window = Open<DailyChallengeWnd>()->gameObject();
    Asked<C2L_DailyChallengeInfo>();
    Click(window->Find("DifficultTab")->Child(0));
    Click(window->Find("Button_Fast"));
    EXPECT_THAT(SayYes(), HasSubstr("10元宝"));
    const auto sweep = Asked<C2L_DailyChallengePlay>();
    EXPECT_EQ(std::pair(sweep.TmpId, sweep.IsQuick), std::pair(3, true));
    Say<L2C_DailyChallengePlay>([](auto& reply) {
        reply.IsQuick = true;
        reply.CopperCount = Count(0, 2);
        reply.PotionCount = Count(2, 3);
    });
    EXPECT_EQ(TextOf(window, "PlayNumText"), "剩余次数：0/3");
    Click(window->Find("Button_Fight"));
    EXPECT_THAT(Tips(), ElementsAre("今日挑战次数已用完！"));
}

TEST_F(Challenges, AreSoldAtAGrowingPrice) {
    const auto* window = Open<DailyChallengeWnd>(0);
    EXPECT_EQ(TextOf(window, "PlayNumText"), "剩余次数：1/3");
    Asked<C2L_DailyChallengeInfo>();
    Click(window->gameObject()->Find("Button_Add"));
    EXPECT_THAT(Tips(), ElementsAre("余额不足！"));
    OwnMoney(0, 60);
    Click(window->gameObject()->Find("Button_Add"));
    EXPECT_THAT(SayYes(), HasSubstr("40")) << "one was bought already";
    EXPECT_EQ(Asked<C2L_DailyChallengeBuyCount>().BuyTppe, 1) << "copper";
    Say<L2C_DailyChallengeBuyCount>([](auto& reply) {
        reply.BuyTppe = 1;
        reply.Count = Count(2, 1);
    });
    OwnMoney(0, 20);
    EXPECT_EQ(TextOf(window, "PlayNumText"), "剩余次数：2/3");

    Click(window->gameObject()->Find("Tab")->Child(1));
    EXPECT_EQ(TextOf(window, "PlayNumText"), "剩余次数：2/3");
    Click(window->gameObject()->Find("Button_Add"));
    EXPECT_THAT(SayYes(), HasSubstr("20")) << "the first one for potions";
    EXPECT_EQ(Asked<C2L_DailyChallengeBuyCount>().BuyTppe, 0) << "potions";
    Say<L2C_DailyChallengeBuyCount>([](auto& reply) { reply.Count = Count(3, 2); });
    EXPECT_EQ(TextOf(window, "PlayNumText"), "剩余次数：3/3");
}

TEST_F(Challenges, ShowTheirWindowOnceAfterAFight) {
    const auto wakeTown = [] {
        for (const InTown* feature : InTown::All()) feature->wake();
    };
    const auto start = [](int result, bool isQuick) {
        Say<L2C_DailyChallengePlay>([&](auto& reply) {
            reply.RetCode = result;
            reply.IsQuick = isQuick;
            reply.Oitem = {Reward(101001)};
        });
        Frame();
    };
    start(1, false);
    start(0, true);
    EXPECT_TRUE(Shown<RewardItemWnd>());
    wakeTown();
    EXPECT_FALSE(Shown<DailyChallengeWnd>());
    start(0, false);
    wakeTown();
    EXPECT_TRUE(Shown<DailyChallengeWnd>());
    wakeTown();
    EXPECT_FALSE(Shown<DailyChallengeWnd>());
}

TEST_F(Challenges, KeepWhatARefusalWouldClear) {
    Info({}, 1);
    Say<L2C_DailyChallengeDisplaySet>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_EQ(Mine().StateOf(0), DailyChallengeController::Cleared);
    EXPECT_THAT(Mine().GetDisplayList(), ElementsAre(1, 0, 0, 0));
}

}  // namespace

}  // namespace VurHotfixRunTime
