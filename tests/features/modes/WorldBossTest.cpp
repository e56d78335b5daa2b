#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "features/modes/worldboss/WorldBossWnd.h"
#include "framework/Records.h"
#include "protocol/ErrorCode.h"
#include "protocol/TaskCommands.h"
#include "protocol/WorldBossCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr int64_t kMidnight = 19'676 * kDay;

class WorldBosses : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30, [](auto& character) { character.Name = "阿乙"; });
        SetClock(12);
    }
    static WorldBossController& Boss() { return Game::Get<WorldBossController>(); }
    static void SetClock(int hour) { Game::Get<HeartBeatController>().ResetGameTime(kMidnight + hour * kHour + 1000); }
    static std::shared_ptr<Msg::Rank> Rank(int place, const std::string& name, int harm) {
        auto rank = std::make_shared<Msg::Rank>();
        rank->Index = place;
        rank->Name = name;
        rank->HurtHp = harm;
        return rank;
    }
    static void Arrive(const std::vector<std::shared_ptr<Msg::Rank>>& ranks) {
        Say<L2C_WbUIinfoCommand>([&](auto& info) {
            info.BossInfo = std::make_shared<Msg::BossInfo>();
            info.BossInfo->PercentHp = 0.75f;
            info.BossInfo->UnitID = 3301;
            info.BossInfo->Level = 60;
            info.Count = 2;
            info.Ranks = ranks;
            info.SelfRank = ranks.empty() ? nullptr : ranks.back();
        });
    }
    static void Tell(int fights) {
        Say<L2C_WbUIinfoCommand>([&](auto& info) { info.Count = fights; });
    }
};

TEST_F(WorldBosses, TellWhyOneCannotEnter) {
    auto* window = Game::WindowsMgr().ShowWindow<WorldBossWnd>();
    ASSERT_TRUE(Until([&] { return !window->IsLoading(); }));
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);  // the window pops open
    const auto answer = [&] {
        Click(window->gameObject()->Find("Join"));
        return Tips();
    };
    const auto says = [](int text) { return ElementsAre(CommonHelper::GetTranslate(text)); };

    Tell(0);
    EXPECT_THAT(answer(), says(827));
    SetClock(15);
    EXPECT_THAT(answer(), says(826));
    SetClock(12);
    Tell(1);
    Boss().OnLeft();
    EXPECT_EQ(Boss().SecondsToWait(), 30);
    EXPECT_THAT(answer(), says(828));

    Connect();
    Game::Get<HeartBeatController>().ResetGameTime(kMidnight + 12 * kHour + 600'000);
    EXPECT_THAT(answer(), ElementsAre());
    Asked<C2L_WbStartCommand>();
}

// The boss comes at twelve o'clock, and stays for an hour.
TEST_F(WorldBosses, CountDownToTheirComingAndThenToTheirLeaving) {
    for (const auto& [hour, time] : {std::pair(10, "距离开始 01:59:5"), {12, "距离结束 00:59:5"}}) {
        SetClock(hour);
        const auto* window = Open<WorldBossWnd>();
        EXPECT_THAT(TextOf(window, "TimeText"), testing::StartsWith(time));
        EXPECT_EQ(TextOf(window, "HoursText"), "12:00-13:00\n20:00-21:00");
        Game::WindowsMgr().CloseWindow<WorldBossWnd>();
    }
}

TEST_F(WorldBosses, CanBeSeenFromTheTownAroundTheirHours) {
    Say<L2C_RspTaskListCommand>([](auto& list) { Records::Add(list.MainTask).TaskId = 111; });  // unlocks the boss
    const auto isSeen = [](int hour, int minute) {
        Game::Get<HeartBeatController>().ResetGameTime(kMidnight + hour * kHour + minute * kMinute);
        return WorldBossController::IsButtonShown();
    };
    EXPECT_FALSE(isSeen(11, 20));
    EXPECT_TRUE(isSeen(11, 40));
    EXPECT_TRUE(isSeen(12, 40));
    EXPECT_TRUE(isSeen(13, 20));
    EXPECT_FALSE(isSeen(13, 40));
}

TEST_F(WorldBosses, ARefusedEntryLeavesNothingBehind) {
    Say<L2C_WbStartCommand>([](auto& reply) {
        reply.Result = static_cast<int>(Msg::ErrorCode::WorldBossStartError);
        reply.Data = std::make_shared<Msg::BattleUnitData>();
    });
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(831)));
    EXPECT_FALSE(Boss().Data());
    Say<L2C_WbStartCommand>([](auto& reply) { reply.Data = std::make_shared<Msg::BattleUnitData>(); });
    EXPECT_TRUE(Boss().Data());
}

TEST_F(WorldBosses, TellWhoTheyAre) {
    engine::Node* root = Open<WorldBossWnd>()->gameObject();
    EXPECT_FALSE(Sees(root, "BossInfo")) << "nothing is known yet";
    Arrive({});
    EXPECT_THAT(Texts(root->Find("BossInfo")), ElementsAre("撞钟人", "LV.60", "75%", "剩余挑战次数", "2"));
    EXPECT_FLOAT_EQ(root->Find<engine::Slider>("Slider_Hp")->Value(), 0.75f);
    EXPECT_EQ(Pictures(root, "Boss"), "boss_world");
    EXPECT_THAT(TextOf(root, "AboutText"), ContainsRegex("挑战世界首领(.|\n)*发放奖励"));
    Click(root->Find("ResInfo"));
    EXPECT_TRUE(Sees(root, "Message"));
    EXPECT_THAT(TextOf(root->Find("Message"), "Desc_Text"), HasSubstr("每天在固定时间开放"));
    Click(root->Find("bgmask"));
    EXPECT_FALSE(Sees(root, "Message"));
}

TEST_F(WorldBosses, RankThePlayersByTheirHarm) {
    const auto* window = Open<WorldBossWnd>();
    engine::Node* root = window->gameObject();
    const auto page = [root] { return Marks(root, {"RankContent", "RankRewardContent", "Nobody"}); };
    Arrive({});
    EXPECT_EQ(page(), "RankContent Nobody");
    EXPECT_THAT(Texts(root->Find("MyselfRank")), ElementsAre("未上榜", "阿乙", "0"));
    Say<L2C_WbRankCommand>([](auto& ranks) {
        ranks.Rank = {Rank(1, "阿甲", 900), Rank(4, "阿乙", 300)};
        ranks.SelfRank = Rank(4, "阿乙", 300);
    });
    EXPECT_EQ(page(), "RankContent");
    EXPECT_THAT(Texts(root->Find("RankContent")), ElementsAre("阿甲", "900", "4", "阿乙", "300"));
    EXPECT_THAT(Texts(root->Find("MyselfRank")), ElementsAre("4", "阿乙", "300"));
    EXPECT_EQ(Pictures(root->Find("ItemGrid"), "Image_Icon"), "copper_coin ingot iron_ingot");
    Click(root->Find("Tag")->Child(1));
    EXPECT_EQ(page(), "RankRewardContent");
    EXPECT_THAT(Texts(root->Find("RankRewardContent")->Child(1)), ElementsAre("第2名", "220", "44000", "11"));

    Click(root->Find("Close"));
    EXPECT_FALSE(window->IsVisible());
    Open<WorldBossWnd>();
    EXPECT_EQ(page(), "RankContent") << "it begins with the ranking again";
    EXPECT_TRUE(Sees(root->Find("Tag")->Child(0), "Image_Page_Active"));
}

TEST_F(WorldBosses, TellHowLongThePlayerHasToRest) {
    Arrive({});
    const auto join = [] {
        Game::WindowsMgr().CloseWindow<WorldBossWnd>();
        return TextOf(Open<WorldBossWnd>()->gameObject()->Find("Join"), "Text");
    };
    EXPECT_EQ(join(), "参加活动");
    Boss().OnLeft();
    EXPECT_THAT(join(), testing::EndsWith(")参加活动")) << "after the seconds that are left";
}

// The boss's health falls while the player still walks about before him.
TEST_F(WorldBosses, ShowTheirHealthAsItFalls) {
    Arrive({Rank(1, "阿甲", 900)});
    auto* window = OpenWindow("WorldBossFightingWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    const auto health = [&] { return TextOf(window->gameObject()->Find("Slider_Hp1"), "Text"); };
    EXPECT_EQ(health(), "75%");
    Say<L2C_BossInfoCommand>([](auto& boss) { boss.PercentHp = 40; });
    EXPECT_EQ(health(), "40%");
    EXPECT_FLOAT_EQ(window->gameObject()->Find<engine::Slider>("Slider_Hp1")->Value(), 0.4f);
}

TEST_F(WorldBosses, MakeRoomForTheRankingWhileItIsOpen) {
    Arrive({Rank(1, "阿甲", 900)});
    auto* window = OpenWindow("WorldBossFightingWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    engine::Node* root = window->gameObject();
    EXPECT_EQ(TextOf(root, "BossName_Text") + TextOf(root, "BossLevel_Text"), "撞钟人LV.60");
    EXPECT_EQ(Pictures(root, "BossHead"), "head_3301");
    EXPECT_EQ(Marks(root, {"Boss", "RankContent"}), "Boss");
    Click(root->Find("Button_Rank"));
    EXPECT_EQ(Marks(root, {"Boss", "RankContent"}), "RankContent");
    EXPECT_THAT(Texts(root->Find("RankContent")), ElementsAre("阿甲", "900"));
    EXPECT_THAT(Texts(root->Find("MyselfRank")), ElementsAre("阿甲", "900"));
    Click(root->Find("Button_Close"));
    EXPECT_EQ(Marks(root, {"Boss", "RankContent"}), "Boss");
}

// A touch on the boss begins the fight; the player may also go home.
TEST_F(WorldBosses, AreFoughtInTheirHours) {
    Connect();
    Arrive({});
    auto* window = OpenWindow("WorldBossFightingWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
    engine::Node* boss = window->gameObject()->Find("Boss");
    SetClock(15);
    Click(boss);
    EXPECT_THAT(Tips(), ElementsAre("已结束"));
    SetClock(12);
    Click(boss);
    Asked<C2L_WbFightCommand>();
    const auto* waiting = Game::WindowsMgr().FindWindow<WaitingWnd>();
    EXPECT_TRUE(waiting && waiting->IsVisible());
    Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{});
    EXPECT_FALSE(waiting->IsVisible() || window->IsVisible());

    OpenWindow("WorldBossFightingWnd");
    auto next = EProcedureType::Invalid;
    Game::EventMgr().Subscribe<ProcedureEvents::TransProcedureArgs>(
        [&](const auto& event) { next = event.NextProcedure; });
    Click(window->gameObject()->Find("Button_Carriage"));
    Asked<C2L_LeaveWbCommand>();
    EXPECT_EQ(next, EProcedureType::House);
    Game::EventMgr().Unsubscribe<ProcedureEvents::TransProcedureArgs>();
}

}  // namespace

}  // namespace VurHotfixRunTime
