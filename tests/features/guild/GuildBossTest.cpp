#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/guild/boss/BossRanks.h"
#include "features/guild/boss/GuildBossController.h"
#include "features/guild/boss/GuildBossWnd_BossWnd.h"
#include "features/teams/TeamController.h"
#include "framework/Records.h"
#include "protocol/GuildBossCommands.h"
#include "protocol/NewTeamCommands.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

class GuildBosses : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(40);
        SetClock(0);
        Connect();
        Hear<GuildBossUIinfoEvent>("known");
    }
    static GuildBossController& Boss() { return Game::Get<GuildBossController>(); }
    static void SetClock(int seconds) {
        Game::Get<HeartBeatController>().ResetGameTime(1'700'000'000'000 + seconds * 1000);
    }
    static void Tell(int fights, int result = 0) {
        Say<L2C_GuildBossUIinfoCommand>([&](auto& info) {
            info.LeftCount = fights;
            info.Result = result;
        });
    }
};

TEST_F(GuildBosses, AreAskedForAgainWhenTheNewsIsOld) {
    Boss().ReqGuildBossUIinfo();
    Asked<C2L_GuildBossUIinfoCommand>();
    Tell(3);
    EXPECT_THAT(Heard(), ElementsAre("known"));
    SetClock(5);
    Boss().ReqGuildBossUIinfo();
    EXPECT_THAT(Heard(), ElementsAre("known"));
    SetClock(60);
    Boss().ReqGuildBossUIinfo();
    Asked<C2L_GuildBossUIinfoCommand>();

    SetClock(120);
    Tell(0, 1);  // a refusal: the open page goes on showing what it has
    EXPECT_EQ(Boss().GuildBossUIinfo()->LeftCount, 3);
    Boss().ReqGuildBossUIinfo();
    Asked<C2L_GuildBossUIinfoCommand>();

    Tell(3);
    Boss().OnLeft();  // a fight changes the boss's state
    Boss().ReqGuildBossUIinfo();
    Asked<C2L_GuildBossUIinfoCommand>();
}

TEST_F(GuildBosses, AreAskedForAnewWhenTheirEveningBegins) {
    constexpr int kSeconds = 21 * 3600;  // until the next evening begins
    Boss().ReqGuildBossUIinfo();
    Asked<C2L_GuildBossUIinfoCommand>();
    Tell(0);
    SetClock(kSeconds);
    Frame();
    int request = 1;  // skips other features' requests at this hour
    while (request && request != kOpcode<C2L_GuildBossUIinfoCommand>) request = NextRequest().first;
    EXPECT_TRUE(request);
}

// As long as the client knows nothing of the boss, the button asks for his state.
TEST_F(GuildBosses, AreFoughtWhileFightsAreLeft) {
    Boss().C2L_GuildBossStart();
    Asked<C2L_GuildBossUIinfoCommand>();
    Tell(0);
    Boss().C2L_GuildBossStart();
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(827)));
    Tell(1);
    Say<L2C_TeamJudgeInfoCommand>([](auto& room) { Records::Add(room.TeamMember); });
    Boss().C2L_GuildBossStart();
    EXPECT_THAT(Tips(), ElementsAre("组队中无法进行该操作！"));
    Game::Get<TeamController>().ClearTeamInfo();
    Boss().C2L_GuildBossStart();
    Asked<C2L_GuildBossStartCommand>();
    Say<L2C_GuildBossStartCommand>([](auto& reply) { reply.Result = 10194; });
    EXPECT_THAT(Tips(), ElementsAre("现在不是公会首领开放时间！"));
}

// A page that stays open overnight shows the new evening's first boss, no longer yesterday's.
TEST_F(GuildBosses, BeginAnewWithTheFirstOneOnAnOpenPage) {
    const auto tell = [](int boss) {
        Say<L2C_GuildBossUIinfoCommand>([boss](auto& info) {
            info.CurLevel = 1;
            info.BossIndex = boss;
        });
        Frame();
    };
    tell(1);
    const auto* page = Open<GuildBossWnd_BossWnd>();
    tell(1);
    const std::string yesterdays = TextOf(page->gameObject(), "BossNameText");
    tell(0);
    EXPECT_NE(TextOf(page->gameObject(), "BossNameText"), yesterdays);
}

TEST_F(GuildBosses, RankGuildsByTheirProgress) {
    Msg::GuildBossLevelRank rank;
    rank.Percent = 0.999f;
    rank.Time = 90'123'000;
    EXPECT_EQ(BossRank::OfGuild("雾灯", &rank).score, "99%");
    EXPECT_EQ(BossRank::OfGuild("雾灯", &rank).time, "--:--");
    rank.IsFinish = true;
    EXPECT_EQ(BossRank::OfGuild("雾灯", &rank).score, "100%");
    EXPECT_EQ(BossRank::OfGuild("雾灯", &rank).time, "25:02:03");
    EXPECT_EQ(BossRank::OfGuild("雾灯", nullptr).score, "0%");
}

}  // namespace

}  // namespace VurHotfixRunTime
