#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/guild/boss/BossRanks.h"
#include "features/guild/boss/GuildBossController.h"
#include "features/guild/boss/GuildBossRankWnd.h"
#include "features/guild/boss/GuildBossWnd_BossWnd.h"
#include "features/guild/boss/GuildBossWnd_RankWnd.h"
#include "features/teams/TeamController.h"
#include "framework/Records.h"
#include "protocol/GuildBossCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/NewTeamCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::EndsWith;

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
    // Tells which boss of this level the guild fights now, and how much of his health of 1000 is left.
    static void TellBoss(int level, int boss, int health = 1000, int fights = 3) {
        Say<L2C_GuildBossUIinfoCommand>([=](auto& info) {
            info.CurLevel = level;
            info.BossIndex = boss;
            info.BossHp = health;
            info.BossMaxHp = 1000;
            info.LeftCount = fights;
        });
    }
    static void BelongTo(const char* guild) {
        Say<L2C_GuildInfo>([=](auto& reply) {
            reply.Guildmsg = std::make_shared<Msg::GuildMsg>();
            reply.Guildmsg->GuildName = guild;
        });
    }
    // Returns the boss that the page shows, and whether its arrows lead to others: "Lv25. 铜蟾 26% >".
    static std::string BossOn(const WindowBase* page) {
        return TextOf(page, "BossNameText") + " " + TextOf(page->gameObject()->Find("Slider_Hp"), "Text") +
               (Sees(page, "ArrowLeft") ? " <" : "") + (Sees(page, "ArrowRight") ? " >" : "");
    }
    static void Touch(const WindowBase* page, const char* button) { Click(page->gameObject()->Find(button)); }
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
    SkipTo<C2L_GuildBossUIinfoCommand>();
}

// As long as the client knows nothing of the boss, the button asks for his state.
TEST_F(GuildBosses, AreFoughtWhileFightsAreLeft) {
    Boss().C2L_GuildBossStart();
    Asked<C2L_GuildBossUIinfoCommand>();
    Tell(0);
    Boss().C2L_GuildBossStart();
    EXPECT_THAT(Tips(), ElementsAre("挑战次数已用完！"));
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
    TellBoss(1, 1);
    const auto* page = Open<GuildBossWnd_BossWnd>();
    TellBoss(1, 1);  // the answer to the page
    const std::string yesterdays = TextOf(page, "BossNameText");
    TellBoss(1, 0);
    EXPECT_NE(TextOf(page, "BossNameText"), yesterdays);
}

TEST_F(GuildBosses, EachHasItsOwnFigureLevelAndReward) {
    TellBoss(1, 0, 260, 2);
    const auto* page = Open<GuildBossWnd_BossWnd>();
    const auto rewards = [&](const char* grid) {
        std::vector<std::string> counts;
        for (const auto& cell : page->gameObject()->Find(grid)->Children())
            if (cell->ActiveSelf()) counts.push_back(TextOf(cell.get(), "Text_Num"));
        return counts;
    };
    const auto hasFigure = [&](const char* unit) {
        return Until([&] {
            const engine::Node* place = page->gameObject()->Find("Scaler");
            return place->ChildCount() == 1 && place->Child(0)->Name() == unit;
        });
    };
    const auto isMarked = [&](size_t place) {
        return page->gameObject()->Find("PageGrid")->Child(place)->Find("Select")->ActiveSelf();
    };
    EXPECT_EQ(TextOf(page, "Level"), "第一关");
    EXPECT_EQ(TextOf(page, "ActivityTimeText"), "活动时间：19点-22点");
    EXPECT_EQ(TextOf(page, "NumText"), "2");
    EXPECT_EQ(BossOn(page), "Lv25. 铜蟾 26% >");
    EXPECT_FLOAT_EQ(page->gameObject()->Find<engine::Slider>("Slider_Hp")->Value(), 0.26f);
    EXPECT_TRUE(hasFigure("3401"));
    EXPECT_TRUE(isMarked(0));
    EXPECT_THAT(rewards("DefeatAwardGrid"), ElementsAre("100", "2000"));
    Touch(page, "ArrowRight");
    EXPECT_EQ(BossOn(page), "Lv27. 无面判官 100% <");
    EXPECT_TRUE(hasFigure("3402"));
    EXPECT_TRUE(isMarked(1));
    EXPECT_FALSE(isMarked(0));
    EXPECT_THAT(rewards("DefeatAwardGrid"), ElementsAre("150", "10"));
    EXPECT_THAT(rewards("ParticipationAwardGrid"), ElementsAre("60"));
}

TEST_F(GuildBosses, AreShownAsTheFightGoesOn) {
    TellBoss(1, 0, 260, 2);
    const auto* page = Open<GuildBossWnd_BossWnd>();
    TellBoss(1, 0, 260, 2);  // the answer to the page
    Touch(page, "ArrowRight");
    TellBoss(1, 0, 200, 1);
    EXPECT_EQ(BossOn(page), "Lv27. 无面判官 100% <") << "news lead nobody away";
    EXPECT_EQ(TextOf(page, "NumText"), "1");
    Touch(page, "ArrowLeft");
    EXPECT_EQ(BossOn(page), "Lv25. 铜蟾 20% >");
    TellBoss(1, 1, 500);
    EXPECT_EQ(BossOn(page), "Lv25. 铜蟾 0% >") << "he is beaten";
    TellBoss(2, 0);
    EXPECT_EQ(BossOn(page), "Lv30. 铜蟾 100% >");
    EXPECT_EQ(TextOf(page, "Level"), "第二关");
    EXPECT_TRUE(Sees(page, "BeginBtn"));
    TellBoss(11, 0, 0);
    EXPECT_THAT(BossOn(page), EndsWith("无面判官 0% <")) << "the last one is beaten, too";
    EXPECT_FALSE(Sees(page, "BeginBtn"));
    TellBoss(90, 0);
    EXPECT_FALSE(Sees(page, "Stage")) << "the table has neither this level nor the one before it";
    TellBoss(1, 0);
    EXPECT_TRUE(Sees(page, "BeginBtn"));
    Touch(page, "BeginBtn");
    SkipTo<C2L_GuildBossStartCommand>();
}

TEST_F(GuildBosses, TheirPageForgetsTheLastVisit) {
    TellBoss(1, 0);
    const auto* page = Open<GuildBossWnd_BossWnd>();
    Touch(page, "DetailedRules");
    EXPECT_THAT(TextOf(page, "Desc_Text"), testing::StartsWith("公会首领在活动时间内开放"));
    EXPECT_TRUE(Sees(page, "Desc_Text"));
    Touch(page, "bgmask");
    EXPECT_FALSE(Sees(page, "Desc_Text"));

    Touch(page, "DetailedRules");
    Touch(page, "ArrowRight");
    Game::WindowsMgr().CloseWindow<GuildBossWnd_BossWnd>();
    Open<GuildBossWnd_BossWnd>();
    EXPECT_FALSE(Sees(page, "Desc_Text"));
    TellBoss(1, 0);
    EXPECT_EQ(BossOn(page), "Lv25. 铜蟾 100% >");
}

// ---- Rankings

std::shared_ptr<Msg::GuildBossLevelRank> Result(const std::string& guild, int people, float part, int seconds = 0) {
    auto rank = std::make_shared<Msg::GuildBossLevelRank>();
    rank->Name = guild;
    rank->PlayerCount = people;
    rank->Percent = part;
    rank->IsFinish = seconds > 0;
    rank->Time = seconds * 1000;
    return rank;
}

std::vector<std::string> Lines(engine::Node* rows, const std::vector<const char*>& texts) {
    std::vector<std::string> lines;
    for (const auto& row : rows->Children()) {
        if (!row->ActiveInHierarchy()) continue;
        lines.emplace_back();
        for (const char* name : texts) lines.back() += row->Find<engine::Text>(name)->Value() + "|";
    }
    return lines;
}

TEST_F(GuildBosses, RankMembersGuildsAndTheLatestHits) {
    Enter(40, [](auto& hero) { hero.Name = "阿雾"; });
    BelongTo("半盏灯");
    const auto* page = Open<GuildBossWnd_RankWnd>();
    engine::Node *rows = page->gameObject()->Find("Content"), *own = page->gameObject()->Find("MySelfRankInfo");
    EXPECT_TRUE(Sees(page, "Nobody"));
    EXPECT_EQ(TextOf(own, "ScoreText"), "???");
    EXPECT_EQ(TextOf(own, "PlaceText"), "未上榜");
    Say<L2C_GuildBossUIinfoCommand>([](auto& info) {
        for (const auto& [name, hurt] : {std::pair("白露", 900), {"阿雾", 300}}) {
            Msg::GuildBossUserRank& rank = Records::Add(info.Userrank);
            rank.Name = name;
            rank.Hurt = hurt;
            Msg::GuildBossUserHurtInfo& hit = Records::Add(info.Hurtinfo);
            hit.Username = name;
            hit.Bossname = "铜蟾";
            hit.Hurt = hurt;
            hit.Time = HeartBeatController::MSecond() - (hurt == 900 ? 59 * kMinute : 3 * kHour);
        }
        info.SelfUserRank = info.Userrank.back();
        info.Guildrank = {Result("听潮阁", 7, 1, 3661), Result("夜行", 2, 0.6f), Result("半盏灯", 3, 0.5f)};
        info.SelfLevelRank = info.Guildrank.back();
    });
    EXPECT_FALSE(Sees(page, "Nobody"));
    const std::vector<const char*> result{"PlaceText", "NameText", "ScoreText"};
    EXPECT_THAT(Lines(rows, result), ElementsAre("|白露|900|", "|阿雾|300|")) << "both have a medal, not a number";
    EXPECT_EQ(TextOf(own, "ScoreText"), "300");
    EXPECT_TRUE(own->Find("Medals")->Child(1)->ActiveInHierarchy()) << "the second place";
    EXPECT_THAT(Lines(page->gameObject()->Find("Log"), {"Name", "Describe", "Time"}),
                ElementsAre("白露|攻击了铜蟾，造成900点伤害|59分钟前|", "阿雾|攻击了铜蟾，造成300点伤害|3小时前|"));
    Click(page->gameObject()->Find("Tag")->Child(1));
    EXPECT_THAT(Lines(rows, result), ElementsAre("|听潮阁|01:01:01|", "|夜行|60%|", "|半盏灯|50%|"));
    EXPECT_EQ(TextOf(own, "NameText"), "半盏灯");
    EXPECT_EQ(TextOf(own, "ScoreText"), "50%");
    Game::WindowsMgr().CloseWindow<GuildBossWnd_RankWnd>();
    Open<GuildBossWnd_RankWnd>();
    EXPECT_EQ(TextOf(own, "NameText"), "阿雾") << "it opens with the members";
}

TEST_F(GuildBosses, TheRankingsOfAllLevelsStayFreshForSomeMinutes) {
    const auto* page = Open<GuildBossWnd_RankWnd>();
    Touch(page, "RankWndBtn");
    SkipTo<C2L_GuildBossAllRankInfoCommand>();
    Say<L2C_GuildBossAllRankInfoCommand>();
    EXPECT_TRUE(Shown<GuildBossRankWnd>());
    Touch(page, "RankWndBtn");
    EXPECT_TRUE(Shown<GuildBossRankWnd>()) << "without another answer";
}

TEST_F(GuildBosses, EveryLevelHasItsOwnRanking) {
    BelongTo("半盏灯");
    Say<L2C_GuildBossAllRankInfoCommand>([](auto& reply) {
        Msg::GuildBossLevelRankInfo& first = Records::Add(reply.Infos);
        first.Level = 1;
        first.Guildrank = {Result("听潮阁", 7, 1, 3661), Result("半盏灯", 3, 0.5f)};
        first.SelfLevelRank = first.Guildrank.back();
        Records::Add(reply.Infos).Level = 2;
    });
    const auto* window = Open<GuildBossRankWnd>();
    engine::Node* own = window->gameObject()->Find("OurUnionRank");
    const std::vector<const char*> texts{"NameText", "PopulationText", "TimeText", "ScoreText"};
    const auto ranks = [&] { return Lines(window->gameObject()->Find("Ranks")->Find("Content"), texts); };
    EXPECT_THAT(ranks(), ElementsAre("听潮阁|7|01:01:01|100%|", "半盏灯|3|--:--|50%|"));
    EXPECT_EQ(TextOf(own, "PopulationText"), "3");
    EXPECT_EQ(TextOf(own, "ScoreText"), "50%");
    EXPECT_FALSE(Sees(window, "Nobody"));
    engine::Node* level = window->gameObject()->Find("MissionTag")->Child(1);
    EXPECT_EQ(TextOf(level, "Text"), "第二关");
    Click(level);
    EXPECT_THAT(ranks(), ElementsAre());
    EXPECT_TRUE(Sees(window, "Nobody"));
    EXPECT_EQ(TextOf(own, "ScoreText"), "0%");

    Click(window->gameObject()->Find("Tag")->Child(1));
    EXPECT_TRUE(Sees(window, "Rewards"));
    EXPECT_FALSE(Sees(window, "Guilds"));
    engine::Node* second = window->gameObject()->Find("RankRewards")->Child(1);
    EXPECT_EQ(TextOf(second, "Text"), "第2名");
    EXPECT_TRUE(Sees(second, "Item"));
    Game::WindowsMgr().CloseWindow<GuildBossRankWnd>();
    Open<GuildBossRankWnd>();
    EXPECT_FALSE(Sees(window, "Rewards"));
    EXPECT_EQ(ranks().size(), 2u) << "it opens with the first level's guilds";
    EXPECT_TRUE(window->gameObject()->Find("Tag")->Child(0)->Find("Image_Page_Active")->ActiveSelf());
    EXPECT_FALSE(Sees(window, "Nobody"));
    Click(window->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible());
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
