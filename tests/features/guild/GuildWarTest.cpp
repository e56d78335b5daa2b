#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/guild/war/BattleInfoWnd_GuildFight.h"
#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "features/guild/war/GuildWnd_Fight.h"
#include "framework/Records.h"
#include "protocol/GuildCommands.h"
#include "protocol/GuildWarCommands.h"
#include "startup/basics/Spans.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using Stage = GuildWarController::Stage;

constexpr int64_t kMidnight = 19'676 * kDay;

class GuildWars : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(40);
        SetClock(12);
        Connect();
        Say<L2C_GuildInfo>([](auto& reply) { reply.Guildmsg = std::make_shared<Msg::GuildMsg>(); });
        Asked<C2L_GuildWarInfo>();
    }
    static GuildWarController& War() { return Game::Get<GuildWarController>(); }
    static void SetClock(int hour) { Game::Get<HeartBeatController>().ResetGameTime(kMidnight + hour * kHour); }
    static void Tell(const std::function<void(Msg::L2C_GuildWarInfo&)>& fill = {}) {
        Say<L2C_GuildWarInfo>([&](auto& info) {
            info.DeclareWarSt = kMidnight - 3 * kHour;
            info.DeclareWarEt = kMidnight + 18 * kHour;
            if (fill) fill(info);
        });
    }
};

TEST_F(GuildWars, FollowTheClock) {
    Tell();
    const std::pair<int, Stage> hours[]{
        {17, Stage::Declaring}, {18, Stage::Waiting}, {19, Stage::Fighting}, {20, Stage::Fighting}, {21, Stage::Over}};
    for (const auto& [hour, stage] : hours) {
        SetClock(hour);
        EXPECT_EQ(War().m_Stage(), stage) << hour;
    }
}

// The client asks for the guild war's state again after ten minutes, and when the time for bids is over.
TEST_F(GuildWars, AskAgainWhatHasBecomeOfTheBids) {
    Tell([](auto& info) { info.DeclareWarEt = kMidnight + 12 * kHour + 60'000; });
    Game::Get<HeartBeatController>().ResetGameTime(kMidnight + 12 * kHour + 61'000);
    War().ReqGuildWarInfo();
    Asked<C2L_GuildWarInfo>();
}

// The answer to a bid is enough to show it: the client need not ask for the guild war's state again.
TEST_F(GuildWars, KnowTheirBid) {
    Tell();
    War().ReqGuildWarDeclare(2, 400'000);
    EXPECT_EQ(Asked<C2L_GuildWarDeclare>().Price, 400'000);
    War().ReqGuildWarDeclare(2, 400'000);  // not sent: the first answer is still due
    Say<L2C_GuildWarDeclare>([](auto& reply) {
        reply.CId = 2;
        reply.GuildMoney = 70;
    });
    EXPECT_EQ(War().DeclareWarID(), 2);
    EXPECT_EQ(War().Info().GuildMoney, 70);
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(31025)));

    Say<L2C_GuildWarDeclare>([](auto& reply) {
        reply.RetCode = 10204;
        reply.CId = 3;
    });
    EXPECT_EQ(War().DeclareWarID(), 2);
    EXPECT_THAT(Tips(), ElementsAre("已经对该章节宣战！"));
}

// The chapter that the guild has bid for tells what has become of the bid; all others say nothing of it.
TEST_F(GuildWars, OnlyTheWantedChapterTellsOfTheBid) {
    constexpr int kPending = 0, kWon = 1, kLost = 2;
    const struct {
        int hour, state;
        std::string words;
    } kCases[]{{12, kPending, "已对该章节宣战"}, {18, kWon, "竞价成功，等待开战"}, {18, kLost, "竞价失败"}};
    for (const auto& one : kCases) {
        SetClock(one.hour);
        Tell([&](auto& info) {
            info.DeclareWarInfo = std::make_shared<Msg::DeclareWarInfo>();
            info.DeclareWarInfo->CId = 2;
            info.DeclareState = one.state;
            info.ShowDeclareState = one.state != kPending;
        });
        const std::string chapters[]{"", one.words, ""};
        for (int place = 0; place < std::ssize(chapters); ++place)
            EXPECT_EQ(TextOf(Open<BattleInfoWnd_GuildFight>(place), "DeclareWarText"), chapters[place]) << place;
    }
}

// A bid begins with the chapter's lowest price, also after a look at a dearer chapter.
TEST_F(GuildWars, ABidBeginsWithTheChaptersOwnPrice) {
    Tell();
    for (const auto& [place, price] : {std::pair(1, "400K"), std::pair(0, "200K")})
        EXPECT_EQ(TextOf(Open<BattleInfoWnd_GuildFight>(place), "InputCosts"), price) << place;
}

TEST_F(GuildWars, TheirPageShowsTheChapterThatTheGuildWants) {
    Tell();
    const auto* page = Open<GuildWnd_Fight>();
    engine::Node* declared = page->gameObject()->Find("Declare");
    EXPECT_EQ(TextOf(declared, "Name"), "尚未宣战");
    EXPECT_TRUE(declared->Find("GoTo_Button")->ActiveSelf());
    Tell([](auto& info) {
        info.DeclareWarInfo = std::make_shared<Msg::DeclareWarInfo>();
        info.DeclareWarInfo->CId = 2;
    });
    EXPECT_EQ(TextOf(declared, "Name"), "锈水暗渠");
    EXPECT_EQ(TextOf(declared, "Capacity"), "240K~576K/天");
    EXPECT_EQ(declared->Find<engine::Image>("MapIcon")->sprite->Name(), "chapter_2");
    EXPECT_FALSE(declared->Find("GoTo_Button")->ActiveSelf());
}

TEST_F(GuildWars, ARecordIsWatchedOnce) {
    Say<L2C_GuildWarAction>([](auto& reply) { Records::Add(reply.FightAction).Id = 1; });
    EXPECT_EQ(War().CurrentReports()->size(), 1u);
    EXPECT_FALSE(War().CurrentReports());
}

TEST_F(GuildWars, WhoLeavesHisGuildKnowsNothingOfItsWar) {
    Tell([](auto& info) {
        info.OccupyInfo = std::make_shared<Msg::OccupyInfo>();
        info.OccupyInfo->CId = 1;
    });
    EXPECT_EQ(War().OccupyID(), 1);
    Say<L2C_GuildOptRet>([](auto& reply) { reply.RetCode = 10061; });
    EXPECT_EQ(War().OccupyID(), 0);
}

}  // namespace

}  // namespace VurHotfixRunTime
