#include "clock/HeartBeatController.h"
#include "features/Bags.h"
#include "features/modes/elite/BossMessageWnd.h"
#include "features/modes/elite/BossWnd.h"
#include "features/modes/elite/EliteBossController.h"
#include "features/modes/elite/EliteBossEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/EliteBossCommands.h"
#include "support/Seen.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int64_t kNow = 1'700'000'000'000;

class EliteBosses : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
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
    EXPECT_FALSE(IsDotLit());
    call(0, 1001);
    EXPECT_THAT(Who(), ElementsAre(1001));
    EXPECT_TRUE(IsDotLit());
}

TEST_F(EliteBosses, StandOnTheirCardsUntilTheyLeave) {
    Tell({{1002, 630}, {1001, 930}, {0, 0}}, 4);
    engine::Node* window = Open<BossWnd>()->gameObject();
    const auto card = [window](size_t place) { return window->Find("List")->Child(place); };
    EXPECT_THAT(Texts(card(0)),
                ElementsAre("10分钟后离开", "提灯将", "Lv.15", "建议战力", "2050", "1460", "922", "2", "2", "挑战"));
    EXPECT_THAT(Texts(card(1)),
                ElementsAre("15分钟后离开", "石雁", "Lv.18", "建议战力", "2200", "1640", "1192", "2", "2", "挑战"));
    EXPECT_THAT(Texts(card(2)), ElementsAre("摇响唤兽铃，招来首领较量"));
    EXPECT_EQ(Pictures(card(0), "Icon"), "head_3101");
    EXPECT_EQ(TextOf(window, "ChallengesNumber"), "4/5");
    for (const auto& [place, words] : {std::pair(0, "军令"), {1, "回廊口"}}) {
        Click(card(static_cast<size_t>(place))->Find("Info"));
        auto* message = Game::WindowsMgr().FindWindow<BossMessageWnd>();
        ASSERT_TRUE(Until([&] { return message->IsVisible(); }));
        EXPECT_EQ(TextOf(message, "Text_Name"), TextOf(card(static_cast<size_t>(place)), "NameText"));
        EXPECT_THAT(TextOf(message->gameObject()->Find("Words"), "Text"), HasSubstr(words));
        ComeToRest();
        Click(message->gameObject()->Find("Button_Cloese"));
        EXPECT_FALSE(message->IsVisible());
    }
    Tell({{0, 0}, {1001, 900}, {0, 0}}, 3);
    EXPECT_EQ(Marks(card(0), {"BossInfo", "GetBoss"}), "GetBoss");
    EXPECT_EQ(Marks(card(1), {"BossInfo", "GetBoss"}), "BossInfo");
    EXPECT_EQ(TextOf(window, "ChallengesNumber"), "3/5");
    Click(window->Find("Button_Close"));
    EXPECT_FALSE(window->ActiveInHierarchy());
}

TEST_F(EliteBosses, AreCalledWithABell) {
    constexpr int kBell = 130001;
    Connect();
    Whole(BagTag::Box, 60, {Slot(0, Piece(kBell), 3)});
    Tell({{1002, 630}, {1001, 930}, {0, 0}});
    engine::Node* window = Open<BossWnd>()->gameObject();
    Asked<C2L_EliteBossInfo>();
    engine::Node* card = window->Find("List")->Child(2);
    EXPECT_THAT(Texts(window->Find("Bell")), ElementsAre("唤兽铃", "3/1"));
    EXPECT_FALSE(IsGrey(window->Find("Button_Call")));
    Click(window->Find("Button_Call"));
    Asked<C2L_EliteBossCall>();
    Say<L2C_EliteBossCall>([](auto& reply) {
        reply.Index = 2;
        reply.Info = std::make_shared<Msg::EliteBossInfo>();
        reply.Info->BossId = 1003;
        reply.Info->DeleteTime = kNow + 60'000;
    });
    EXPECT_EQ(TextOf(card, "NameText"), "锈水河伯");
    Click(card->Find("Button_Fight"));
    EXPECT_EQ(Asked<C2L_EliteBossChallenge>().Index, 2);
    Update({Slot(0)});
    EXPECT_TRUE(IsGrey(window->Find("Button_Call"))) << "that was the last bell";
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
