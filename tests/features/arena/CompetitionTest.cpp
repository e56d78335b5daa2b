#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/arena/competition/CompetitionRankRewardWnd.h"
#include "features/arena/competition/CompetitionWnd.h"
#include "features/arena/competition/CompetitionWnd_Loading.h"
#include "features/arena/competition/CompetitionWnd_Pk.h"
#include "features/arena/competition/PVPUIController.h"
#include "features/arena/competition/PvPRealFinishWnd.h"
#include "framework/Records.h"
#include "protocol/FightCommands.h"
#include "protocol/FriendCommands.h"
#include "protocol/NewTeamCommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"
#include "rules/KnownItem.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"
#include "world/events/FightingCtrlEvents.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

class Competitions : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Connect();
        Enter(30, [](auto& character) {
            character.GuideFlag = -1;
            character.PlayerId = 7;
        });
        Tell(true);
    }
    static PVPUIController& Mine() { return Game::Get<PVPUIController>(); }
    static void Tell(bool isOpen) {
        Say<L2C_PvpUIInfo>([=](auto& info) {
            info.Displays = {1, 0, 0, 0};
            info.SegmentLv = 2;
            info.SegmentExp = 150;
            info.IsOpne = isOpen;
        });
    }
    static engine::Node* OpenPage(int tab = 0) {
        const auto* page = Open<CompetitionWnd>(tab)->CurrentChildWnd();
        EXPECT_TRUE(page && Until([&] { return page->IsVisible() && !page->IsLoading(); }));
        return page->gameObject();
    }
    static std::string Matching(CompetitionWnd* window) {
        const auto* page = window->GetChildWindow<CompetitionWnd_Pk>();
        return page->gameObject()->Find("Matching")->ActiveSelf() ? TextOf(page, "MatchingTime") : "";
    }
};

TEST_F(Competitions, LookForAnOpponentWhileTheyAreOpen) {
    Tell(false);
    Mine().ReqPvpMatchStart();
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(701)));
    Tell(true);
    Mine().ReqPvpMatchStart();
    Asked<C2L_PvpMatchStart>();

    auto* window = Open<CompetitionWnd>();
    const auto* page = window->CurrentChildWnd();
    ASSERT_TRUE(page && Until([&] { return page->IsVisible() && !page->IsLoading(); }));
    Asked<C2L_PvpRank>();
    EXPECT_EQ(Matching(window), "");
    Say<L2C_PvpMatchStart>();
    EXPECT_EQ(Matching(window), "00:00");
    Say<L2C_PvpMatchCancle>();
    EXPECT_EQ(Matching(window), "");
    Say<L2C_PvpMatchStart>();
    Click(window->gameObject()->Find("Button_Close"));  // asks the player before the search stops
    EXPECT_TRUE(window->IsVisible());
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box);
    box->OnConfirm();
    Asked<C2L_PvpMatchCancle>();
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Competitions, NobodyIsSoughtForWhoHasLeft) {
    Tell(true);
    auto* window = Open<CompetitionWnd>();
    Asked<C2L_PvpRank>();
    Mine().ReqPvpMatchStart();
    Asked<C2L_PvpMatchStart>();
    window->Close();
    Say<L2C_PvpMatchStart>();
    Asked<C2L_PvpMatchCancle>();
    EXPECT_FALSE(Mine().MatchState());
}

TEST_F(Competitions, NobodyIsSoughtForWhoSetsOut) {
    Open<CompetitionWnd>();
    Asked<C2L_PvpRank>();
    Say<L2C_PvpMatchStart>();
    Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::Pve});
    Asked<C2L_PvpMatchCancle>();
}

TEST_F(Competitions, TheSearchEndsWithTheDuel) {
    Open<CompetitionWnd>();
    Say<L2C_PvpMatchStart>();
    EXPECT_TRUE(Mine().MatchState());
    Mine().C2L_PvpReady();
    EXPECT_FALSE(Mine().MatchState());
}

// A search that cannot be stopped any more counts as ended: else the page would show only the button that stops it.
TEST_F(Competitions, WhatCannotBeStoppedAnyMoreHasEnded) {
    Open<CompetitionWnd>();
    Say<L2C_PvpMatchStart>();
    Say<L2C_PvpMatchCancle>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_FALSE(Mine().MatchState());
}

TEST_F(Competitions, TheHubCountsDownToThem) {
    const auto& buttons = HubButton::All();
    const auto button = std::ranges::find_if(
        buttons, [](const HubButton* one) { return std::string_view(one->options.name) == "Button_PK"; });
    ASSERT_NE(button, buttons.end());
    constexpr int64_t kOpening = 19'676 * kDay + 14 * kHour;
    struct Case {
        int64_t seconds;  // from the competition's opening
        std::string text;
        bool isCalling;
    };
    for (const Case& at :
         {Case{-1801, "", false}, {-1800, "30:00", true}, {-61, "01:01", true}, {0, "", true}, {3600, "", false}}) {
        Game::Get<HeartBeatController>().ResetGameTime(kOpening + at.seconds * kSecond);
        EXPECT_EQ((*button)->options.text(), at.text) << at.seconds;
        EXPECT_EQ((*button)->options.isCalling(), at.isCalling) << at.seconds;
    }
}

TEST_F(Competitions, ARefusalChangesNothing) {
    Say<L2C_PvpDisplaySet>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_THAT(Mine().Info().Displays, ElementsAre(1, 0, 0, 0));
    Say<L2C_PvpMatchStart>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_FALSE(Mine().MatchState());
}

TEST_F(Competitions, AResultShowsWhatTheDuelHasChanged) {
    for (const auto& [before, now, words] :
         {std::tuple(25, 50, "+25"), {50, 40, "<color=#E37C6B>-10</color>"}, {50, 50, "+0"}}) {
        const auto settlement = std::make_shared<Msg::L2C_PvpSettle>();
        settlement->CurSegmentLv = 1;
        settlement->PreSegmentExp = before;
        settlement->CurSegmentExp = now;
        auto* window = Open<PvPRealFinishWnd>(settlement);
        EXPECT_EQ(TextOf(window, "AddExp"), words);
        window->Close();
    }
}

TEST_F(Competitions, AResultMarksTheRewardsOfADaysFirstDuels) {
    const auto settlement = std::make_shared<Msg::L2C_PvpSettle>();
    settlement->IsWin = true;
    settlement->CurSegmentLv = 4;
    settlement->CurSegmentExp = 400;
    settlement->TickCount = 4;
    settlement->Oitem = {Reward(140001, 40)};
    settlement->FirstOitem = {Reward(101001, 700), Reward(101002, 9)};
    auto* window = Open<PvPRealFinishWnd>(settlement);
    EXPECT_EQ(Reads(window->gameObject()),
              "切磋胜利 铜牌 三 +400 400/520 今日剩余奖励次数 4 获得奖励 40 700 首胜 9 首胜 返回城镇");
    EXPECT_EQ(Pictures(window->gameObject(), "SegmentIcon"), "segment_2");
    window->Close();
    settlement->IsWin = false;
    settlement->Oitem.clear();
    settlement->FirstOitem.clear();
    Open<PvPRealFinishWnd>(settlement);
    EXPECT_EQ(Reads(window->gameObject()), "切磋失败 铜牌 三 +400 400/520 今日剩余奖励次数 4 返回城镇");
    window->Close();
    Open<PvPRealFinishWnd>(nullptr);  // the player has left: the server's result is not known yet
    EXPECT_EQ(Reads(window->gameObject()), "切磋失败 返回城镇");
}

// The bar counts the player's points to the next segment; in the highest one, it is full and shows all of them.
TEST_F(Competitions, TheHighestSegmentHasNoNext) {
    for (const auto& [segment, words] : {std::pair(1, "90/100"), {12, "90"}}) {
        Say<L2C_PvpUIInfo>([&, segment = segment](auto& info) {
            info.SegmentLv = segment;
            info.SegmentExp = 90;
        });
        EXPECT_EQ(TextOf(OpenPage()->Find("Slider_Exp"), "Text"), words);
        Game::WindowsMgr().CloseWindow<CompetitionWnd>();
    }
}

TEST_F(Competitions, ThePlayersPlaceIsFoundByHisNumber) {
    const auto rank = [](std::vector<int64_t> players) {
        Say<L2C_PvpRank>([&](auto& reply) {
            for (const int64_t id : players) Records::Add(reply.Infos).PlayerId = id;
        });
        return Mine().RankNum();
    };
    EXPECT_EQ(rank({9, 7, 8}), 2);
    EXPECT_EQ(rank({9, 8}), 0);
}

// The page follows each answer: the team, the segment with its rewards, and the coins.
TEST_F(Competitions, ShowWhereThePlayerStands) {
    engine::Node* page = OpenPage();
    const auto team = [&] {
        std::string levels;
        for (const auto& place : page->Find("UnitView")->Children()) levels += TextOf(place.get(), "Level") + ";";
        return levels;
    };
    Say<L2C_RetinueListInfoCommand>([](auto& list) { list.RetinueList = {Follower(7, 2001, 5)}; });
    Own(KnownItem::DuelCoin, 40);
    Own(KnownItem::Prestige, 60);
    Say<L2C_PvpDisplaySet>([](auto& reply) { reply.Displays = {1, 7}; });
    EXPECT_EQ(team(), "30;5;;;");
    Say<L2C_PvpDisplaySet>([](auto& reply) { reply.Displays = {1, 0}; });
    EXPECT_EQ(team(), "30;;;;");
    Say<L2C_PvpRank>([](auto& reply) { Records::Add(reply.Infos).PlayerId = 7; });
    EXPECT_EQ(Reads(page->Find("SegmentInfo")),
              "木牌 二 150/220 我的排名 1 擂台令 40 每天开放 14:00-15:00 21:00-22:00");
    EXPECT_EQ(Reads(page->Find("WeeKRewardList")), "60 4000");
    EXPECT_EQ(Reads(page->Find("MonthRewardList")), "200 60");

    Say<L2C_PvpUIInfo>([](auto& info) {
        info.SegmentLv = 5;
        info.SegmentExp = 530;
        info.IsOpne = true;
    });
    EXPECT_EQ(Pictures(page, "SegmentIcon"), "segment_2");
    EXPECT_THAT(Reads(page->Find("SegmentInfo")), testing::StartsWith("铜牌 二 530/700 "));
}

TEST_F(Competitions, LeadToTheLineUpAndTheRules) {
    engine::Node* page = OpenPage();
    Click(page->Find("UnitView")->Child(1));
    WindowBase* formation = Game::WindowsMgr().FindWindowByName("CompetitionWnd_Formation");
    ASSERT_TRUE(formation && Until([&] { return formation->IsVisible(); }));
    formation->Close();
    for (int frame = 0; frame < 4; ++frame) Frame(0.1f);

    engine::Node* rules = page->Find("Message");
    EXPECT_FALSE(rules->ActiveSelf());
    Click(page->Find("DetailedRules"));
    EXPECT_TRUE(rules->ActiveSelf());
    Click(page->Find("bgmask"));
    EXPECT_FALSE(rules->ActiveSelf());
}

TEST_F(Competitions, CountTheTimeOfASearchThatCanBeStopped) {
    constexpr int64_t kNow = 1'700'000'000'000;
    engine::Node* page = OpenPage();
    Asked<C2L_PvpRank>();
    const auto buttons = [page] { return Marks(page, {"Button_PK", "Button_Cancel"}); };
    EXPECT_EQ(buttons(), "Button_PK");
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    Say<L2C_PvpMatchStart>();
    EXPECT_EQ(buttons(), "Button_Cancel");
    Game::Get<HeartBeatController>().ResetGameTime(kNow + 65 * kSecond);
    Frame(1);
    EXPECT_EQ(TextOf(page, "MatchingTime"), "01:05");
    Click(page->Find("Button_Cancel"));
    Asked<C2L_PvpMatchCancle>();
    Say<L2C_PvpMatchCancle>();
    EXPECT_EQ(buttons(), "Button_PK");
}

TEST_F(Competitions, ListWhatEachSegmentEarnsByWeekAndSeason) {
    auto* window = Open<CompetitionRankRewardWnd>();
    engine::Node *tabs = window->gameObject()->Find("Tag"), *rows = window->gameObject()->Find("MessageView");
    const auto lowest = [&] {
        return Reads(rows->Find("Content")->Child(0)) + ", " + Reads(rows->Find("Content")->Child(1));
    };
    EXPECT_EQ(lowest(), "木牌 三 30 2000, 木牌 二 60 4000");
    Click(tabs->Child(1));
    EXPECT_EQ(lowest(), "木牌 三 100 30, 木牌 二 200 60");
    EXPECT_EQ(Pictures(rows, "SegmentIcon"),
              "segment_1 segment_1 segment_1 segment_2 segment_2 segment_2 segment_3 segment_3 segment_3 "
              "segment_4 segment_4 segment_4");
    window->Close();
    Open<CompetitionRankRewardWnd>();
    EXPECT_EQ(lowest(), "木牌 三 30 2000, 木牌 二 60 4000");
    EXPECT_TRUE(tabs->Child(0)->Find("Image_Page_Active")->ActiveSelf());
    EXPECT_FALSE(tabs->Child(1)->Find("Image_Page_Active")->ActiveSelf());
}

TEST_F(Competitions, ShowBothSidesBeforeADuel) {
    const auto fighter = [](const std::string& name, int role, const std::vector<int>& followers) {
        auto one = std::make_shared<Msg::FighterInfoDef>();
        Records::Add(one->BattleUnitDatas).UnitId = static_cast<uint32_t>(role);
        for (const int unitId : followers) {
            auto& follower = Records::Add(one->BattleUnitDatas);
            follower.UnitId = static_cast<uint32_t>(unitId);
            follower.Level = static_cast<uint32_t>(unitId - 1990);
        }
        one->BattleOwnerInfo = std::make_shared<Msg::BattleOwnerInfo>();
        one->BattleOwnerInfo->Name = name;
        one->BattleOwnerInfo->Level = 46;
        one->BattleOwnerInfo->Segment = 5 - static_cast<int>(followers.size());
        one->BattleOwnerInfo->Point = 110;
        return one;
    };
    Say<L2C_NoticeStartFightCommand>([&](auto& notice) {
        notice.FightInfo = std::make_shared<Msg::FightInfoDef>();
        notice.FightInfo->Attacker = fighter("阿雾", 1010, {2001, 2002});
        notice.FightInfo->Defender = fighter("白露", 1020, {2003});
    });
    engine::Node* sides = Open<CompetitionWnd_Loading>()->gameObject();
    EXPECT_EQ(Reads(sides->Find("OwnInfo")), "阿雾 Lv.46 木牌 一 110 11 12");
    EXPECT_THAT(RowTexts(sides->Find("OwnInfo")->Find("UnitView")), testing::SizeIs(2));
    EXPECT_EQ(Reads(sides->Find("OhterInfo")), "白露 Lv.46 铜牌 三 110 13");
    EXPECT_THAT(RowTexts(sides->Find("OhterInfo")->Find("UnitView")), testing::SizeIs(1));
    EXPECT_EQ(Pictures(sides, "SegIcon"), "segment_1 segment_2");
    EXPECT_EQ(Pictures(sides, "UnitIcon"), "head_2001 head_2002 head_2003");
}

// The server ranks the player with an older fight value than he has now.
TEST_F(Competitions, TheRankingShowsEachPlayersFightValue) {
    Enter(30, [](auto& character) {
        character.GuideFlag = -1;
        character.PlayerId = 7;
        character.FightVal = 500;
    });
    engine::Node* page = OpenPage(2);
    Say<L2C_PvpRank>([](auto& reply) {
        for (const auto& [id, fightVal] : {std::pair(9, 950), {7, 480}, {8, 610}}) {
            auto& player = Records::Add(reply.Infos);
            player.PlayerId = id;
            player.RoleId = 1010;
            player.FightVal = fightVal;
            player.SegmentLv = 1;
            player.SegmentExp = 10 * id;
            player.Name = "P" + std::to_string(id);
            player.PlayerLv = 40 + id;
        }
    });
    EXPECT_EQ(Reads(page->Find("OwnInfo")), "Lv30 木牌 二 500 段位经验 150");
    EXPECT_EQ(Reads(page->Find("PlayerView")),
              "P9 Lv49 木牌 三 950 段位经验 90 P7 Lv47 木牌 三 500 段位经验 70 P8 Lv48 木牌 三 610 段位经验 80");
    Connect();
    Click(page->Find("PlayerView")->Find("Content")->Child(2));
    EXPECT_EQ(Asked<C2L_ViewPlayerDataCommand>().PlayerId, 8);
}

TEST_F(Competitions, NobodyIsSoughtForWhoIsInATeam) {
    Say<L2C_TeamJudgeInfoCommand>([](auto& room) {
        room.TeamId = 3;
        room.CheckPoint = 1031;
        room.LeaderId = 7;
        auto& member = Records::Add(room.TeamMember);
        member.IsHuman = true;
        member.MemberId = 7;
        member.RoleId = 1010;
    });
    Mine().ReqPvpMatchStart();
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(555)));
}

// In a duel, each player chooses for himself.
TEST_F(Competitions, NobodyElseChoosesInADuel) {
    const WindowBase* controls = OpenWindow("PVPRealFightMainBaseWnd");
    ASSERT_TRUE(controls && Until([&] { return controls->IsVisible() && !controls->IsLoading(); }));
    for (const char* button : {"Hosting", "Button_StateLeader"})
        EXPECT_FALSE(controls->gameObject()->Find(button)->ActiveSelf()) << button;
}

TEST_F(Competitions, TheOpponentsStrengthCountsHisFollowers) {
    const WindowBase* sides = OpenWindow("PvPRealMainWnd");
    ASSERT_TRUE(sides && Until([&] { return sides->IsVisible(); }));
    const auto meet = [](std::vector<int> units) {
        Say<L2C_PvpInfoCommand>([&](auto& info) {
            for (const int unitId : units) {
                auto& unit = Records::Add(info.BattleUnitDatas);
                unit.Uuid = unit.UnitID = unitId;
                unit.Level = 18;
                unit.FightVal = unitId;
            }
        });
    };
    meet({1020, 2002, 2003});
    EXPECT_EQ(TextOf(sides, "FightText"), "5025");
    engine::Node* followers = sides->gameObject()->Find("FollowList");
    const auto fallen = [&](size_t place) { return followers->Child(place)->Find("Dead")->ActiveSelf(); };
    EXPECT_THAT(RowTexts(followers), testing::SizeIs(2));
    EXPECT_EQ(Reads(followers), "18 18");
    EXPECT_FALSE(fallen(0) || fallen(1));
    Game::EventMgr().FireNow(FightingCtrlEvents::BTUnitDeadEvent{2003});
    EXPECT_TRUE(!fallen(0) && fallen(1));
    meet({1020, 2001, 2002});  // in the next duel, everybody stands again
    EXPECT_FALSE(fallen(0) || fallen(1));
}

}  // namespace

}  // namespace VurHotfixRunTime
