#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/events/feasts/CelebrationWnd.h"
#include "features/remind/RemindController.h"
#include "protocol/SevenDay2Commands.h"
#include "startup/basics/Spans.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kToday = 19'676 * kDay;

class Feasts : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30);
        Game::Get<HeartBeatController>().ResetGameTime(kToday);
    }
    static SevenDay2Controller& Feast() { return Game::Get<SevenDay2Controller>(); }
    // Tells the client of a feast on its third day, with this goal reached.
    static void Tell(int goal) {
        Say<L2C_SevenDay2InfoCommand>([=](auto& info) {
            info.EndTime = kToday + 13 * kDay;
            info.Item.push_back(std::make_shared<Msg::SevenDay2ListItem>());
            info.Item.back()->Id = goal;
            info.Item.back()->State = 1;
        });
    }
    static bool IsLit() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::SevenDay2, Build_Child::Subset_0);
    }
};

TEST_F(Feasts, CallForDaysThatHaveCome) {
    Tell(401);  // a goal of the fourth day
    EXPECT_EQ(Feast().CurrentDay(), 2);
    EXPECT_FALSE(IsLit());
    Game::Get<HeartBeatController>().ResetGameTime(kToday + kDay);
    Tell(401);
    EXPECT_TRUE(IsLit());
    Say<L2C_SevenDay2UpdateItemCommand>([](auto& update) {
        update.UItem.push_back(std::make_shared<Msg::SevenDay2ListItem>());
        update.UItem.back()->Id = 401;
        update.UItem.back()->State = 2;
    });
    EXPECT_FALSE(IsLit());
    Say<L2C_SevenDay2UpdateItemCommand>([](auto& update) {
        update.UScoreReward.push_back(std::make_shared<Msg::SevenDay2ListItem>());
        update.UScoreReward.back()->Id = 1;
        update.UScoreReward.back()->State = 1;
    });
    EXPECT_TRUE(IsLit());
}

TEST_F(Feasts, KeepDaysToComeShut) {
    Tell(101);
    auto* window = Open<CelebrationWnd>();
    EXPECT_TRUE(window->gameObject()->Find("Button_Reward")->ActiveInHierarchy()) << "it opens on the first day";
    Click(window->gameObject()->Find("Day5"));
    EXPECT_THAT(Tips(), testing::ElementsAre(CommonHelper::GetTranslate(31028)));
    Connect();
    Click(window->gameObject()->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_SevenDay2GetCommand>().Id, 101);
}

TEST_F(Feasts, GiveEachRewardForTheScoreOnce) {
    Tell(101);
    const auto* window = Open<CelebrationWnd>();
    engine::Node* reward = window->gameObject()->Find("ScoreReward")->Child(1);
    const auto tell = [](int state) {
        Say<L2C_SevenDay2UpdateItemCommand>([state](auto& update) {
            update.UScoreReward.push_back(std::make_shared<Msg::SevenDay2ListItem>());
            update.UScoreReward.back()->Id = 2;
            update.UScoreReward.back()->State = state;
        });
    };
    tell(1);
    EXPECT_TRUE(reward->Find("Ready")->ActiveSelf());
    Connect();
    Click(reward);
    EXPECT_EQ(Asked<C2L_SevenDay2ScoreGetCommand>().Id, 2);
    tell(2);
    EXPECT_TRUE(reward->Find("Taken")->ActiveSelf());
    EXPECT_FALSE(reward->Find("Ready")->ActiveSelf());
}

TEST_F(Feasts, SayThatTheyHaveNotBegun) {
    Game::Get<HeartBeatController>().ResetGameTime(kToday - 3 * kDay);
    Tell(101);
    auto* window = Open<CelebrationWnd>();
    EXPECT_THAT(Tips(), testing::ElementsAre(CommonHelper::GetTranslate(31028)));
    EXPECT_FALSE(window->gameObject()->Find("Button_Reward")->ActiveInHierarchy());
}

}  // namespace

}  // namespace VurHotfixRunTime
