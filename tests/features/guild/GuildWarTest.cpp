#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/dungeons/DungeonWnd_Map.h"
#include "features/guild/war/BattleInfoWnd_GuildFight.h"
#include "features/guild/war/GuildFight_Report.h"
#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "features/guild/war/GuildWnd_Fight.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/GuildCommands.h"
#include "protocol/GuildWarCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::StartsWith;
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
    // Makes the player his guild's president; the others have these offices.
    static void Lead(const std::vector<Msg::GuildPosition>& others = {}) {
        Say<L2C_GuildInfo>([&](auto& reply) {
            reply.Guildmsg = std::make_shared<Msg::GuildMsg>();
            Records::Add(reply.MemberList).Position = Msg::GuildPosition::GuildPresident;
            for (const auto office : others) {
                Msg::GuildMember& member = Records::Add(reply.MemberList);
                member.PlayerId = std::ssize(reply.MemberList);
                member.Position = office;
            }
        });
    }
    static void TellChapters(const std::vector<std::tuple<int, int, const char*>>& chapters) {
        Say<L2C_GuildWarMapInfo>([&](auto& reply) {
            for (const auto& [id, bids, holder] : chapters) {
                Msg::DeclareWarInfo& chapter = Records::Add(reply.Info);
                chapter.CId = id;
                chapter.DeclareWarNum = bids;
                chapter.GuildName = holder;
                chapter.Rate = 3;
            }
        });
    }
    // Returns the line that tells who wants the panel's chapter.
    static std::string Rivals(const WindowBase* panel) {
        return TextOf(panel, "DeclareText") + TextOf(panel, "Text1") + TextOf(panel, "Text2");
    }
    static const WindowBase* OpenByName(const char* name) {
        const WindowBase* window = OpenWindow(name);
        EXPECT_TRUE(Until([&] { return window->IsVisible(); }));
        ComeToRest();
        return window;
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

// What the client has asked for stays fresh for ten minutes; the hours at which the fights begin and end change it.
TEST_F(GuildWars, AreAskedForAnewWhenTheFightsBeginAndEnd) {
    SetClock(18);
    Frame();
    const auto tell = [] {
        Tell([](auto& info) {
            info.DeclareState = 1;  // the guild's bid has won
            info.ShowDeclareState = true;
        });
        TellChapters({{2, 2, "听潮阁"}});
    };
    const auto isAsked = [&] {
        War().ReqGuildWarInfo();
        War().ReqGuildWarMapInfo();
        return std::ranges::any_of(Unread(), [](const auto& request) {
            return request.first == kOpcode<C2L_GuildWarInfo> || request.first == kOpcode<C2L_GuildWarMapInfo>;
        });
    };
    tell();
    EXPECT_FALSE(isAsked());
    auto& remind = Game::Get<RemindController>();
    for (const int hour : {19, 21}) {
        EXPECT_FALSE(remind.GetRemindState(Build_Bubble::Guild, Build_Child::Subset_5)) << "no new report";
        SetClock(hour);
        Frame();
        SkipTo<C2L_GuildWarInfo>();
        SkipTo<C2L_GuildWarMapInfo>();
        if (hour == 19) tell();
    }
    EXPECT_TRUE(remind.GetRemindState(Build_Bubble::Guild, Build_Child::Subset_5)) << "the fights can be watched now";
    tell();
    Game::Get<HeartBeatController>().ResetGameTime(kMidnight + 21 * kHour + 11 * kMinute);
    EXPECT_TRUE(isAsked());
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
    EXPECT_THAT(Tips(), ElementsAre("宣战成功！"));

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
    for (const char* side : {"Declare", "Occupy"})
        EXPECT_FALSE(Sees(page->gameObject()->Find(side), "MapIcon")) << side;
    EXPECT_TRUE(declared->Find("GoTo_Button")->ActiveSelf());
    Tell([](auto& info) {
        info.DeclareWarInfo = std::make_shared<Msg::DeclareWarInfo>();
        info.DeclareWarInfo->CId = 2;
    });
    EXPECT_EQ(TextOf(declared, "Name"), "锈水暗渠");
    EXPECT_EQ(TextOf(declared, "Capacity"), "240K~576K/天");
    EXPECT_EQ(declared->Find<engine::Image>("MapIcon")->sprite->Name(), "chapter_2");
    EXPECT_FALSE(declared->Find("GoTo_Button")->ActiveSelf());
    Tell([](auto& info) {
        info.OccupyInfo = std::make_shared<Msg::OccupyInfo>();
        info.OccupyInfo->CId = 2;
        info.OccupyInfo->Rate = 4;
        info.OccupyInfo->Earnings = 900;
        info.GuildMoney = 5000;
    });
    EXPECT_TRUE(declared->Find("GoTo_Button")->ActiveSelf()) << "the next war can be declared";
    EXPECT_EQ(TextOf(declared, "Capacity"), "--");
    engine::Node* held = page->gameObject()->Find("Occupy");
    EXPECT_EQ(TextOf(held, "Name"), "锈水暗渠");
    EXPECT_TRUE(Sees(held, "MapIcon"));
    EXPECT_EQ(TextOf(held, "Capacity"), "900");
    EXPECT_EQ(TextOf(held, "TaxRate"), "4%");
    EXPECT_EQ(TextOf(page->gameObject()->Find("Coffers"), "Text"), "5000");
    Click(page->gameObject()->Find("ResInfo_Button"));
    EXPECT_TRUE(Sees(page, "Rules"));
    engine::Input::Press({5, 5});  // beside the rules
    Frame();
    engine::Input::Release();
    Frame();
    EXPECT_FALSE(Sees(page, "Rules"));
}

// ---- What the president decides

TEST_F(GuildWars, ThePresidentBidsOnce) {
    Lead();
    Tell([](auto& info) { info.GuildMoney = 450'000; });
    const auto* panel = Open<BattleInfoWnd_GuildFight>(1);
    TellChapters({{2, 2, "听潮阁"}});
    engine::Node *price = panel->gameObject()->Find("DeclareCosts"), *join = panel->gameObject()->Find("Button_Join");
    const auto offer = [&](const char* button, int times) {
        for (int press = 0; press < times; ++press) Click(price->Find(button));
        return TextOf(panel, "InputCosts");
    };
    EXPECT_EQ(TextOf(panel, "GuildName"), "听潮阁");
    EXPECT_EQ(TextOf(panel, "Rate"), "3%");
    EXPECT_EQ(Rivals(panel), "宣战公会数：2");
    EXPECT_EQ(TextOf(panel, "ChapterName"), "锈水暗渠");
    EXPECT_THAT(TextOf(panel, "Description"), StartsWith("占领锈水暗渠后"));
    EXPECT_THAT(TextOf(panel, "CountDownText"), testing::AnyOf(StartsWith("06:00:0"), StartsWith("05:59:")));
    EXPECT_EQ(offer("Up_Button", 2), "500K");
    Click(join);
    EXPECT_EQ(SayYes(), "是否出价500K铜币对锈水暗渠宣战？");
    EXPECT_THAT(Tips(), ElementsAre("铜币不足，无法宣战！"));
    EXPECT_EQ(offer("Down_Button", 3), "400K") << "the lowest price";
    EXPECT_EQ(offer("Up_Button", 1), "450K");
    Click(join);
    SayYes();
    const auto request = SkipTo<C2L_GuildWarDeclare>();
    EXPECT_EQ(request.CId, 2);
    EXPECT_EQ(request.Price, 450'000);
    Say<L2C_GuildWarDeclare>([](auto& reply) {
        reply.CId = 2;
        reply.DeclareWarNum = 3;
    });
    EXPECT_EQ(TextOf(panel, "Text1"), "3");
    for (const char* part : {"DeclareCosts", "Button_Join"}) EXPECT_FALSE(Sees(panel, part)) << part;
    Open<BattleInfoWnd_GuildFight>(0);
    EXPECT_FALSE(Sees(panel, "Button_Join")) << "one chapter a day";
    EXPECT_EQ(TextOf(panel, "GuildName"), "无人占领");
    EXPECT_FALSE(Sees(panel, "TaxRate"));
}

TEST_F(GuildWars, ThePresidentSetsTheTaxOfTheOwnChapter) {
    Lead();
    Tell([](auto& info) {
        info.OccupyInfo = std::make_shared<Msg::OccupyInfo>();
        info.OccupyInfo->CId = 1;
        info.OccupyInfo->Rate = 9;
    });
    TellChapters({{1, 0, "半盏灯"}, {2, 0, "听潮阁"}});
    const auto* panel = Open<BattleInfoWnd_GuildFight>(0);
    engine::Node* tax = panel->gameObject()->Find("TaxRate");
    EXPECT_EQ(TextOf(panel, "GuildName"), "本公会");
    EXPECT_EQ(TextOf(tax, "Rate"), "9%");
    EXPECT_FALSE(IsGrey(tax->Find("Up_Button")));
    Click(tax->Find("Up_Button"));
    EXPECT_EQ(SkipTo<C2L_GuildWarChangeRate>().Rate, 10);
    Say<L2C_GuildWarChangeRate>([](auto& reply) { reply.Rate = 10; });
    EXPECT_EQ(TextOf(tax, "Rate"), "10%");
    EXPECT_EQ(War().GetDeclareWarInfo(1)->Rate, 10) << "the map shows it, too";
    EXPECT_TRUE(IsGrey(tax->Find("Up_Button"))) << "the highest tax";
    EXPECT_FALSE(IsGrey(tax->Find("Down_Button")));
    Click(tax->Find("Down_Button"));
    EXPECT_EQ(SkipTo<C2L_GuildWarChangeRate>().Rate, 9);
    Say<L2C_GuildWarChangeRate>([](auto& reply) { reply.Rate = 2; });
    Click(tax->Find("Down_Button"));
    EXPECT_EQ(SkipTo<C2L_GuildWarChangeRate>().Rate, 1);
    Say<L2C_GuildWarChangeRate>([](auto& reply) { reply.Rate = 1; });
    EXPECT_TRUE(IsGrey(tax->Find("Down_Button"))) << "the lowest tax";
    EXPECT_FALSE(IsGrey(tax->Find("Up_Button")));
    Open<BattleInfoWnd_GuildFight>(1);
    EXPECT_FALSE(Sees(tax, "Up_Button")) << "another guild's chapter";
}

TEST_F(GuildWars, ThePresidentSharesOutTheMoney) {
    using enum Msg::GuildPosition;
    Lead({GuildVicePresident, GuildNormal});  // the guild has no elite members
    Tell([](auto& info) { info.GuildMoney = 500'000; });
    const auto* window = OpenByName("GuildWnd_FundAllocation");
    const auto move = [&](const char* group, int value) {
        engine::Node* node = window->gameObject()->Find(group);
        node->Find<engine::Slider>("Slider")->SetValue(static_cast<float>(value));
        return TextOf(node, group == std::string("TotalMoney") ? "FundText" : "ProportionText");
    };
    const auto touch = [&](const char* group) { Click(window->gameObject()->Find(group)->Find("Slider")); };
    EXPECT_EQ(TextOf(window, "TotalFundText"), "500K");
    EXPECT_EQ(move("TotalMoney", 70), "500K") << "no more than there is";
    EXPECT_EQ(move("TotalMoney", 30), "300K");
    EXPECT_EQ(move("Leader", 60), "60%");
    EXPECT_EQ(move("DeputyLeader", 30), "30%");
    EXPECT_EQ(move("Member", 20), "10%");
    EXPECT_THAT(Tips(), ElementsAre("分配比例总和不能超过100%！"));
    EXPECT_EQ(move("Member", 5), "5%");
    touch("Leader");  // with each touch, the window tells once why a slider stops
    move("Leader", 60);
    EXPECT_EQ(move("Elite", 5), "0%");
    EXPECT_THAT(Tips(), ElementsAre("该职位暂无成员，无法分配！"));
    Click(window->gameObject()->Find("Button_Enter"));
    const auto request = SkipTo<C2L_GuildWarAllocation>();
    EXPECT_EQ(request.Price, 300'000);
    EXPECT_THAT(std::vector({request.Rate1, request.Rate2, request.Rate3, request.Rate4}), ElementsAre(60, 30, 0, 5));
    Say<L2C_GuildWarAllocation>();
    EXPECT_THAT(Tips(), ElementsAre("分配成功，共发放285000铜币！"));
    EXPECT_FALSE(window->IsVisible());
    SkipTo<C2L_GuildWarMoney>();
    Say<L2C_GuildWarMoney>([](auto& reply) { reply.GuildMoney = 215'000; });
    OpenByName("GuildWnd_FundAllocation");
    EXPECT_EQ(TextOf(window, "TotalFundText"), "215K");
    EXPECT_EQ(TextOf(window, "FundText"), "100K");
    for (const char* group : {"Leader", "DeputyLeader", "Elite", "Member"})
        EXPECT_EQ(TextOf(window->gameObject()->Find(group), "ProportionText"), "0%") << group;
    Click(window->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(GuildWars, TheirPageLeadsToMoneyReportsAndRules) {
    Tell([](auto& info) { info.GuildMoney = 99'999; });
    Game::Get<RemindController>().OpenSign(Build_Bubble::Guild, Build_Child::Subset_5, Overlay::Once);
    const auto* page = Open<GuildWnd_Fight>();
    const auto click = [&](const char* button) { Click(page->gameObject()->Find(button)); };
    const auto isOpen = [](const char* name) {
        auto* window = Game::WindowsMgr().FindWindowByName(name);
        if (!window || !Until([&] { return !window->IsLoading(); }) || !window->IsVisible()) return false;
        Game::WindowsMgr().Close(window);
        return true;
    };
    click("Coffers");
    EXPECT_THAT(Tips(), ElementsAre("只有会长才能分配公会资金！"));
    Lead();
    click("Coffers");
    EXPECT_THAT(Tips(), ElementsAre("公会资金达到100000后才能分配！"));
    Say<L2C_GuildWarMoney>([](auto& reply) { reply.GuildMoney = 100'000; });
    click("Coffers");
    EXPECT_TRUE(isOpen("GuildWnd_FundAllocation"));

    engine::Node* reports = page->gameObject()->Find("Report_Button");
    EXPECT_TRUE(Sees(reports, "Alert"));
    click("Report_Button");
    EXPECT_FALSE(Sees(reports, "Alert"));
    EXPECT_TRUE(isOpen("GuildFight_Report"));

    click("ResInfo_Button");
    engine::Node* tabs = page->gameObject()->Find("Message")->Find("Tab");
    std::set<std::string> rules;
    for (size_t tab = 0; tab < 3; ++tab) {
        Click(tabs->Child(tab));
        EXPECT_TRUE(Sees(tabs->Child(tab), "Image_Page_Active"));
        rules.insert(TextOf(page, "Rules"));
    }
    EXPECT_EQ(rules.size(), 3u) << "each has its own text";
    Game::WindowsMgr().CloseWindow<GuildWnd_Fight>();
    Open<GuildWnd_Fight>();
    EXPECT_FALSE(Sees(page, "Rules"));
}

// ---- The evening

TEST_F(GuildWars, TheTimeForBidsEndsOnAnOpenPage) {
    Tell();
    Game::Get<HeartBeatController>().ResetGameTime(kMidnight + 18 * kHour - kMinute);
    const auto* panel = Open<BattleInfoWnd_GuildFight>(1);
    for (const char* button : {"Button_BidList", "Button_GuildPlanning"}) EXPECT_FALSE(Sees(panel, button));
    SetClock(18);
    Frame(1.1f);
    SkipTo<C2L_GuildWarInfo>();
    for (const char* button : {"Button_BidList", "Button_GuildPlanning"}) EXPECT_TRUE(Sees(panel, button));
    EXPECT_FALSE(Sees(panel, "CountDown"));
    EXPECT_FALSE(Sees(panel, "Fighting"));
    SetClock(19);
    Tell();
    EXPECT_TRUE(Sees(panel, "Fighting"));
}

// The team for the war is chosen among the player's followers.
TEST_F(GuildWars, SendTheChosenTeam) {
    Tell();
    const auto* panel = Open<BattleInfoWnd_GuildFight>(1);
    Click(panel->gameObject()->Find("Button_Deploy"));
    auto* window = Game::WindowsMgr().FindWindowByName("FormationWnd_Follow");
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    Frame(1);
    Click(window->gameObject()->Find("Button_Sure"));
    SkipTo<C2L_GuildWarDisplaySet>();
}

TEST_F(GuildWars, InTheEveningAChapterTellsWhoFightsForIt) {
    Tell();
    SetClock(18);
    const auto* panel = Open<BattleInfoWnd_GuildFight>(1);
    SkipTo<C2L_GuildWarDeclareWarList>();
    Click(panel->gameObject()->Find("Button_GuildPlanning"));
    const auto* preview = OpenByName("GuildFight_Preview");
    EXPECT_TRUE(Sees(preview, "Nobody"));
    Say<L2C_GuildWarDeclareWarList>([](auto& reply) {
        for (const auto& [chapter, guild] : {std::pair(1, "夜行"), {2, "雾灯"}}) {
            Msg::DeclareWarListInfo& pair = Records::Add(reply.Info);
            pair.CId = chapter;
            pair.GuildName1 = guild;
            pair.GuildName2 = "听潮阁";
        }
    });
    EXPECT_FALSE(Sees(preview, "Nobody"));
    engine::Node* second = preview->gameObject()->Find("RreviewViewport")->Find("Content")->Child(1);
    EXPECT_EQ(TextOf(second, "GuildName1") + TextOf(second, "GuildName2"), "雾灯听潮阁");
    EXPECT_EQ(TextOf(second, "ChapterName"), "锈水暗渠");
    Click(preview->gameObject()->Find("Button_Close"));
    EXPECT_EQ(Rivals(panel), "对战双方：雾灯听潮阁");
    EXPECT_FALSE(Sees(panel, "CountDown"));
    Open<BattleInfoWnd_GuildFight>(2);
    EXPECT_EQ(Rivals(panel), "");
}

TEST_F(GuildWars, InTheEveningAChapterTellsWhatWasBid) {
    Tell();
    SetClock(18);
    const auto* panel = Open<BattleInfoWnd_GuildFight>(1);
    Click(panel->gameObject()->Find("Button_BidList"));
    EXPECT_EQ(SkipTo<C2L_GuildWarDeclarePriceList>().CId, 2);
    Say<L2C_GuildWarDeclarePriceList>([](auto& reply) {
        reply.CId = 2;
        for (const int place : {1, 2}) {
            Msg::DeclarePriceListInfo& bid = Records::Add(reply.Info);
            bid.No = place;
            bid.GuildName = place == 1 ? "雾灯" : "夜行";
            bid.Price = 600'000 - place * 50'000;
            bid.OptTime = kMidnight + (place + 8) * kHour;
        }
    });
    engine::Node* bid = panel->gameObject()->Find("BidViewport")->Find("Content")->Child(1);
    EXPECT_TRUE(Sees(panel, "Tips_Bid"));
    EXPECT_EQ(TextOf(bid, "NameText") + TextOf(bid, "ScoreText"), "夜行500000");
    EXPECT_EQ(TextOf(bid, "Time"), "10:00");
    Click(panel->gameObject()->Find("Close_Bid"));
    EXPECT_FALSE(Sees(panel, "Tips_Bid"));
    Click(panel->gameObject()->Find("Button_BidList"));
    Open<BattleInfoWnd_GuildFight>(2);
    EXPECT_FALSE(Sees(panel, "Tips_Bid")) << "it belonged to the chapter before";
}

TEST_F(GuildWars, TheirMapMarksWhatTheGuildWantsAndHolds) {
    const auto tell = [](int held, int wanted, bool isLost) {
        Tell([=](auto& info) {
            info.OccupyInfo = std::make_shared<Msg::OccupyInfo>();
            info.OccupyInfo->CId = held;
            info.DeclareWarInfo = std::make_shared<Msg::DeclareWarInfo>();
            info.DeclareWarInfo->CId = wanted;
            info.DeclareState = 2;
            info.ShowDeclareState = isLost;
            info.GuildMoney = 700;
        });
    };
    tell(1, 2, false);
    const auto* map = Open<DungeonWnd_Map>(1, 0);
    ASSERT_TRUE(Until([&] { return map->ChapterNode(1)->Find("DeclareNumber"); }));
    const auto mark = [&](int chapter) {
        engine::Node* marker = map->ChapterNode(chapter)->Find("GuildWarInfo");
        return TextOf(marker, "DeclareNumber") + (Sees(marker, "Occupy") ? " held" : "") +
               (Sees(marker, "Declare") ? " wanted" : "");
    };
    TellChapters({{1, 1, "半盏灯"}, {2, 3, ""}});
    EXPECT_EQ(mark(1), "1个公会宣战 held");
    EXPECT_EQ(mark(2), "3个公会宣战 wanted");
    EXPECT_EQ(mark(3), "0个公会宣战");
    EXPECT_EQ(TextOf(map, "TongBiText"), "700");
    tell(1, 2, true);
    EXPECT_EQ(mark(2), "3个公会宣战") << "the bid was lost";
    Click(map->gameObject()->Find("JinKu"));
    EXPECT_THAT(Tips(), ElementsAre("只有会长才能分配公会资金！"));
    EXPECT_EQ(map->CurrentTabIndex(), 1);
    Say<L2C_GuildOptRet>([](auto& reply) { reply.RetCode = 10061; });
    EXPECT_EQ(map->CurrentTabIndex(), 0) << "who has left his guild sees the battles";
}

TEST_F(GuildWars, TheirReportsAreReadAndWatchedOneByOne) {
    const auto tell = [](int war, int fight, int followers, bool isWin) {
        Say<L2C_GuildWarActionList>([=](auto& reply) {
            reply.Tag = war;
            reply.GuildWarBaseGuild1 = std::make_shared<Msg::GuildWarBaseGuild>();
            reply.GuildWarBaseGuild1->GuildName = "半盏灯";
            reply.GuildWarBaseGuild1->IsGWin = isWin;
            reply.GuildWarBaseGuild2 = std::make_shared<Msg::GuildWarBaseGuild>();
            reply.GuildWarBaseGuild2->GuildName = war == 1 ? "听潮阁" : "夜行";
            reply.GuildWarBaseGuild2->GuildIcon = 2;
            reply.GuildWarBaseGuild2->IsGWin = !isWin;
            Msg::WarActionItem& one = Records::Add(reply.Item);
            one.No = fight;
            one.IsWin = isWin;
            for (auto* side : {&one.Info1, &one.Info2}) {
                Msg::WarActionPInfo& player = Records::Add(*side);
                player.UnitId = side == &one.Info1 ? 1010 : 1050;
                player.Name = side == &one.Info1 ? "阿雾" : "了尘";
                player.Level = static_cast<uint32_t>(20 + war);
                for (int follower = 0; follower < followers; ++follower)
                    Records::Add(*side).UnitId = static_cast<uint32_t>(2001 + follower);
            }
        });
    };
    auto& remind = Game::Get<RemindController>();
    remind.OpenSign(Build_Bubble::Guild, Build_Child::Subset_5, Overlay::Once);
    const auto* window = Open<GuildFight_Report>();
    EXPECT_FALSE(remind.GetRemindState(Build_Bubble::Guild, Build_Child::Subset_5)) << "he looks at it now";
    EXPECT_EQ(SkipTo<C2L_GuildWarActionList>().Tag, 1);
    const auto heads = [&] {
        int shown = 0;
        for (const auto& place : window->gameObject()->Find("Left")->Find("RetinueContent")->Children())
            shown += place->ActiveInHierarchy();
        return shown;
    };
    const auto report = [&] {
        engine::Node *guild = window->gameObject()->Find("Guild2"), *left = window->gameObject()->Find("Left");
        return TextOf(guild, "GuildName") + (Sees(guild, "Win") ? " won" : " lost") +
               (Sees(left, "Winner") ? ", 1 : 0" : ", 0 : 1");
    };
    const auto player = [&](const char* side) {
        engine::Node* node = window->gameObject()->Find(side);
        return TextOf(node, "NameText") + " " + TextOf(node, "LevelText") + (Sees(node, "Loser") ? " lost" : "");
    };
    tell(1, 4, 3, true);
    EXPECT_EQ(report(), "听潮阁 lost, 1 : 0");
    EXPECT_EQ(Pictures(window->gameObject()->Find("Guild2"), "Flag"), "flag_small_3");
    EXPECT_EQ(heads(), 3);
    EXPECT_EQ(TextOf(window->gameObject()->Find("Guild1"), "GuildName"), "半盏灯");
    EXPECT_EQ(player("Left"), "阿雾 Lv21");
    EXPECT_EQ(player("Right"), "了尘 Lv21 lost");
    EXPECT_EQ(Pictures(window->gameObject()->Find("Right"), "JobBg"), "head_1050");
    EXPECT_TRUE(Until([&] {
        return Pictures(window->gameObject()->Find("Right")->Find("RetinueContent")->Child(2), "Icon") == "head_2003";
    }));
    Click(window->gameObject()->Find("Tab")->Child(1));
    EXPECT_EQ(SkipTo<C2L_GuildWarActionList>().Tag, 2);
    EXPECT_FALSE(Sees(window, "Guilds"));
    tell(2, 5, 1, false);
    EXPECT_EQ(report(), "夜行 won, 0 : 1");
    EXPECT_EQ(heads(), 1);
    EXPECT_EQ(player("Left"), "阿雾 Lv22 lost");
    Click(window->gameObject()->Find("Video"));
    const auto request = SkipTo<C2L_GuildWarAction>();
    EXPECT_EQ(std::pair(request.Tag, request.No), std::pair(2, 5));
    Game::WindowsMgr().CloseWindow<GuildFight_Report>();
    Open<GuildFight_Report>();
    EXPECT_EQ(report(), "听潮阁 lost, 1 : 0") << "it opens with the latest war";
    EXPECT_FALSE(Sees(window, "Nobody"));
    Say<L2C_GuildWarActionList>([](auto& reply) { reply.Tag = 1; });
    EXPECT_TRUE(Sees(window, "Nobody"));
    Click(window->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(GuildWars, FollowWhatTheServerTells) {
    Tell([](auto& info) { info.GuildMoney = 5000; });
    Say<L2C_GuildWarAddMoney>([](auto& push) { push.AddMoney = 300; });
    EXPECT_THAT(Tips(), ElementsAre("公会资金增加300！"));
    Say<L2C_GuildWarDisplaySet>([](auto& reply) { reply.DisplayList = {12, 11}; });
    EXPECT_THAT(War().Info().DisplayList, ElementsAre(12, 11));
    Say<L2C_GuildWarMoney>([](auto& reply) {
        reply.GuildMoney = 5300;
        reply.OccupyInfo = std::make_shared<Msg::OccupyInfo>();
        reply.OccupyInfo->CId = 3;
    });
    EXPECT_EQ(War().Info().GuildMoney, 5300);
    EXPECT_EQ(War().OccupyID(), 3);
    Say<L2C_GuildWarTax>([](auto& push) {
        push.GuildName = "听潮阁";
        push.GuildTax = 40;
    });
    ASSERT_TRUE(War().Tax()) << "what a run's end tells";
    EXPECT_EQ(War().Tax()->GuildTax, 40);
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
    TellChapters({{2, 2, "听潮阁"}});
    Say<L2C_GuildWarActionList>([](auto& reply) { reply.Tag = 1; });
    Say<L2C_GuildWarDeclareWarList>([](auto& reply) { Records::Add(reply.Info).CId = 2; });
    Say<L2C_GuildWarDeclarePriceList>([](auto& reply) { Records::Add(reply.Info); });
    EXPECT_EQ(War().OccupyID(), 1);
    Say<L2C_GuildOptRet>([](auto& reply) { reply.RetCode = 10061; });
    EXPECT_EQ(War().OccupyID(), 0);
    EXPECT_FALSE(War().GetDeclareWarInfo(2));
    EXPECT_FALSE(War().Report(1));
    EXPECT_TRUE(War().Pairings().empty());
    EXPECT_TRUE(War().Bids(0).empty());
}

}  // namespace

}  // namespace VurHotfixRunTime
