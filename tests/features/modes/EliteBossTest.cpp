#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/modes/elite/BossWnd.h"
#include "features/modes/elite/EliteBossController.h"
#include "features/modes/elite/EliteBossEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/EliteBossCommands.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

constexpr int64_t kNow = 1'700'000'000'000;

class EliteBosses : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30);
        Game::Get<HeartBeatController>().ResetGameTime(kNow);
    }
    static EliteBossController& Bosses() { return Game::Get<EliteBossController>(); }
    // Tells the client of the slots, as pairs of boss and seconds left; 0: the boss never leaves.
    static void Tell(const std::vector<std::pair<int, int>>& slots, int count = 5, bool again = false) {
        Say<L2C_EliteBossInfo>([&](auto& info) {
            for (const auto& [boss, seconds] : slots) {
                auto& slot = Records::Add(info.Info);
                slot.BossId = boss;
                slot.DeleteTime = seconds ? kNow + seconds * 1000 : 0;
            }
            info.Count = count;
            info.NeedUpdate = again;
        });
    }
    static std::vector<int> Who() {
        std::vector<int> bosses;
        for (const auto& slot : Bosses().EliteBossInfos()) bosses.push_back(slot->BossId);
        return bosses;
    }
    static bool IsDotLit() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Boss, Build_Child::Subset_0);
    }
};

TEST_F(EliteBosses, AskAgainWhenTheServerSaysSo) {
    Connect();
    Hear<EliteBossEvent::EliteBossInfoUpdateEvent>("slots");
    Tell({{1001, 60}, {0, 0}}, 7, true);
    Asked<C2L_EliteBossInfo>();
    EXPECT_THAT(Heard(), ElementsAre());
    EXPECT_FALSE(IsDotLit());
    EXPECT_EQ(Bosses().Count(), 5);
    Tell({{1001, 60}, {0, 0}}, 3);
    EXPECT_THAT(Heard(), ElementsAre("slots"));
    EXPECT_TRUE(IsDotLit());
    EXPECT_EQ(Bosses().Count(), 3);
    Tell({{0, 0}, {0, 0}});
    EXPECT_FALSE(IsDotLit());
}

TEST_F(EliteBosses, TheNextOneTakesAFreeSlotOrThatOfWhoLeavesFirst) {
    EXPECT_FALSE(Bosses().NullEliteBoss());
    Tell({{1001, 50}, {0, 0}, {1002, 10}});
    EXPECT_EQ(Bosses().NullEliteBoss(), Bosses().EliteBossInfos()[1]);
    Tell({{1001, 0}, {0, 0}});
    EXPECT_EQ(Bosses().NullEliteBoss(), Bosses().EliteBossInfos()[1]);
    Tell({{1001, 50}, {1002, 30}, {1003, 30}});
    EXPECT_EQ(Bosses().NullEliteBoss(), Bosses().EliteBossInfos()[1]);
}

TEST_F(EliteBosses, LeaveWhenTheirTimeIsOver) {
    Connect();
    Tell({{1001, 20}, {1002, 20}, {1003, 60}});
    Game::Get<HeartBeatController>().ResetGameTime(kNow + 21'000);
    Frame();
    EXPECT_THAT(Who(), ElementsAre(0, 1002, 1003)) << "one in each frame";
    Asked<C2L_EliteBossInfo>();
    Frame();
    EXPECT_THAT(Who(), ElementsAre(0, 0, 1003));
}

TEST_F(EliteBosses, ACallThatNamesNoSlotChangesNothing) {
    Tell({{0, 0}});
    const auto call = [](int place, int boss, int code = 0) {
        Say<L2C_EliteBossCall>([&](auto& reply) {
            reply.RetCode = code;
            reply.Index = place;
            reply.Info = std::make_shared<Msg::EliteBossInfo>();
            reply.Info->BossId = boss;
            reply.Info->DeleteTime = kNow + 60'000;
        });
    };
    call(1, 1001);
    EXPECT_THAT(Who(), ElementsAre(0));
    call(0, 1001, 10002);
    EXPECT_THAT(Who(), ElementsAre(0));
    EXPECT_THAT(Tips(), ElementsAre("所需物品不足！"));
    call(0, 1001);
    EXPECT_THAT(Who(), ElementsAre(1001));
}

TEST_F(EliteBosses, CardsShowTheMinutesLeft) {
    auto* window = Game::WindowsMgr().ShowWindow<BossWnd>();
    ASSERT_TRUE(Until([&] { return !window->IsLoading(); }));
    const auto words = [&](int seconds) {
        Tell({{1001, seconds}});
        Frame();
        return window->gameObject()->Find("TimeText")->Get<engine::Text>()->Value();
    };
    EXPECT_EQ(words(3599), "59分钟后离开");
    EXPECT_EQ(words(61), "1分钟后离开");
    EXPECT_EQ(words(59), "不足1分钟");
}

}  // namespace

}  // namespace VurHotfixRunTime
