#include "clock/HeartBeatController.h"
#include "engine/Format.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/arena/arena/ArenaUIController.h"
#include "features/arena/arena/ArenaWnd.h"
#include "features/arena/arena/PvPFinishWnd.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/FriendCommands.h"
#include "rules/KnownItem.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/OpenWindow.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Arenas : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Connect();
        Enter(30, [](auto& character) { character.GuideFlag = -1; });
        Tell(2);
    }
    static ArenaUIController& Arena() { return Game::Get<ArenaUIController>(); }
    // Tells the client how many fights are left, and that 7 and 9 are the opponents; 7 is listed twice.
    static void Tell(int fights) {
        Say<L2C_RspArenaSelfInfo>([=](auto& info) {
            info.Displays = {1, 0, 0, 0};
            info.FreeCount = fights;
            info.PlayCount = 4;
            info.RankNum = 3001;
            for (const int64_t id : {7, 7, 9}) {
                auto& opponent = Records::Add(info.RkPlayer);
                opponent.PId = id;
                opponent.Name = "沈三更";
                opponent.PRoleId = 1010;
            }
        });
    }
    static const WindowBase* OpenPage(int tab) {
        const auto* page = Open<ArenaWnd>(tab)->CurrentChildWnd();
        if (!page || !Until([&] { return page->IsVisible() && !page->IsLoading(); }))
            throw std::runtime_error("the page does not open");
        return page;
    }
    // Opens the arena, and returns its first page.
    engine::Node* OpenPage() {
        engine::Node* page = OpenPage(0)->gameObject();
        Asked<C2L_ReqArenaSelfInfo>();
        return page;
    }
    static void Challenge(engine::Node* page, int row) {
        Click(page->Find("PlayerView")->Child(static_cast<size_t>(row))->Find("Button_Fight"));
    }
};

TEST_F(Arenas, ChallengeWhomThePlayerPicks) {
    auto* page = OpenPage();
    Challenge(page, 1);
    EXPECT_EQ(Asked<C2L_ArenaStart>().Index, 1);
    Challenge(page, 0);  // not sent: the first answer is still due
    Say<L2C_ArenaStart>([](auto& reply) { reply.Result = 10144; });
    EXPECT_THAT(Tips(), ElementsAre("挑战次数不足！"));
    Challenge(page, 0);
    EXPECT_EQ(Asked<C2L_ArenaStart>().Index, 0);
}

// The page follows each answer: none of the former team, opponents or amounts stays.
TEST_F(Arenas, ShowThePlayersTeamAndWhomHeMayChallenge) {
    const auto offer = [](auto& reply, const std::vector<std::pair<int, std::vector<int>>>& opponents) {
        for (const auto& [rank, followers] : opponents) {
            auto& opponent = Records::Add(reply.RkPlayer);
            opponent.PId = opponent.RankNum = rank;
            opponent.Name = "P" + std::to_string(rank);
            opponent.PRoleId = 1010;
            opponent.Plv = 30 + rank;
            opponent.FightVal = rank * 100;
            opponent.RoleId.assign(followers.begin(), followers.end());
        }
    };
    Say<L2C_RetinueListInfoCommand>([](auto& list) {
        list.RetinueList = {Follower(7, 2001, 5), Follower(8, 2002, 6)};
    });
    Say<L2C_RspArenaSelfInfo>([&](auto& info) {
        info.Displays = {1, 7, 8, 0};
        info.FightVal = 500;
        info.RankNum = 12;
        info.FreeCount = 3;
        info.PlayCount = 4;
        offer(info, {{10, {2001, 2002}}, {11, {2003}}});
    });
    Own(KnownItem::Prestige, 60);
    engine::Node* page = OpenPage();
    engine::Node *own = page->Find("AvatarInfo"), *opponents = page->Find("PlayerView");
    const auto followers = [&](size_t row) { return RowTexts(opponents->Child(row)->Find("UnitView")).size(); };
    EXPECT_EQ(Reads(own), "Lv30 我的名次 12 阵容战力 500 威望：60 出战阵容 30 5 6 布阵 战报 今日剩余挑战 3/5");
    EXPECT_EQ(Reads(opponents), "P10 Lv40 第10名 1000 挑战 P11 Lv41 第11名 1100 挑战");
    EXPECT_EQ(followers(0), 2u);
    EXPECT_EQ(followers(1), 1u);

    Say<L2C_RspArenaDisplaySet>([](auto& reply) {
        reply.Displays = {1, 8};
        reply.FightVal = 450;
    });
    Own(KnownItem::Prestige, 75);
    EXPECT_EQ(Reads(own), "Lv30 我的名次 12 阵容战力 450 威望：75 出战阵容 30 6 布阵 战报 今日剩余挑战 3/5");
    Click(page->Find("Button_Refresh"));
    Asked<C2L_ReqArenaChange>();
    Say<L2C_RspArenaChange>([&](auto& reply) {
        reply.RankNum = 13;
        reply.ShopNum = 4;
        offer(reply, {{9, {2003}}, {12, {2001, 2002, 2003}}});
    });
    EXPECT_EQ(Reads(opponents), "P9 Lv39 第9名 900 挑战 P12 Lv42 第12名 1200 挑战");
    EXPECT_EQ(followers(0), 1u);
    EXPECT_EQ(followers(1), 3u);
    EXPECT_EQ(Pictures(opponents->Child(1), "UnitIcon"), "head_2001 head_2002 head_2003");
    EXPECT_THAT(Reads(own), HasSubstr(" 13 "));
    EXPECT_EQ(Arena().Info().ShopNum, 4);
}

TEST_F(Arenas, OfferOtherOpponentsAfterAPause) {
    constexpr int64_t kNow = 1'700'000'000'000;
    engine::Node* page = OpenPage();
    const auto shownAt = [&](int64_t time) {
        Game::Get<HeartBeatController>().ResetGameTime(time);
        Frame();
        return Marks(page, {"Button_Refresh", "CountDownObj"});
    };
    EXPECT_EQ(shownAt(kNow), "Button_Refresh");
    Click(page->Find("Button_Refresh"));
    EXPECT_EQ(shownAt(kNow + 5 * kSecond), "CountDownObj");
    EXPECT_EQ(shownAt(kNow + 15 * kSecond), "Button_Refresh");
}

TEST_F(Arenas, AskBeforeAFightThatAnotherFollowerCouldJoin) {
    Say<L2C_RetinueListInfoCommand>([](auto& list) { list.RetinueList = {Follower(7, 2001)}; });
    Challenge(OpenPage(), 1);
    const auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    EXPECT_THAT(TextOf(box, "Text_Content"), HasSubstr("阵容还有空位"));
}

TEST_F(Arenas, PromiseWhatEachRankEarns) {
    engine::Node* ranking = OpenPage(2)->gameObject();
    const auto stand = [&](int rank) {
        Say<L2C_RspArenaSelfInfo>([=](auto& info) { info.RankNum = rank; });
        return Reads(ranking->Find("AvatarInfo"));
    };
    EXPECT_EQ(stand(1), "Lv30 我的名次 阵容战力 0 每日奖励 600 20000 100 全部奖励");
    EXPECT_EQ(stand(11), "Lv30 我的名次 11 阵容战力 0 每日奖励 270 9000 45 全部奖励");
    EXPECT_EQ(stand(14), "Lv30 我的名次 14 阵容战力 0 每日奖励 270 9000 45 距离本档首位还差3名 全部奖励");
    EXPECT_EQ(stand(3001), "Lv30 我的名次 未上榜 阵容战力 0 全部奖励");
    Click(ranking->Find("TipsBtn"));
    const WindowBase* rewards = nullptr;
    ASSERT_TRUE(Until([&] { return (rewards = Game::WindowsMgr().FindWindowByName("ArenaRankRewardWnd")); }));
    ASSERT_TRUE(Until([&] { return rewards->IsVisible() && !rewards->IsLoading(); }));
    Frame();
    const auto ranges = RowTexts(rewards->gameObject()->Find("MessageView")->Find("Content"));
    ASSERT_GT(ranges.size(), 3u);
    EXPECT_EQ(ranges[0], "第1名 600 20000 100 首次达成奖励：400");
    EXPECT_EQ(ranges[3], "第4~10名 360 12000 60 首次达成奖励：240");
}

TEST_F(Arenas, ListTheBestPlayers) {
    engine::Node* ranking = OpenPage(2)->gameObject();
    Asked<C2L_ReqArenaSelfInfo>();
    Asked<C2L_ReqArenaRanking>();
    EXPECT_FALSE(Sees(ranking, "Nobody")) << "the server has not answered yet";
    Say<L2C_RspArenaRanking>();
    EXPECT_TRUE(Sees(ranking, "Nobody"));
    Say<L2C_RspArenaSelfInfo>([](auto& info) { info.FightVal = 500; });
    Say<L2C_RspArenaRanking>([](auto& reply) {
        reply.Version = 1;
        for (const auto& [rank, fightVal] : {std::pair(1, 950), {2, 610}}) {
            auto& player = Records::Add(reply.Datas);
            player.PlayerId = player.RankNum = rank;
            player.Name = "P" + std::to_string(rank);
            player.Plv = 40 + rank;
            player.RoleId = 1010;
            player.FightVal = fightVal;
        }
    });
    EXPECT_FALSE(Sees(ranking, "Nobody"));
    EXPECT_EQ(Reads(ranking->Find("PlayerView")), "P1 Lv41 950 P2 Lv42 610");
    EXPECT_THAT(Reads(ranking->Find("AvatarInfo")), HasSubstr("阵容战力 500"));
    Click(ranking->Find("PlayerView")->Find("Content")->Child(1));
    EXPECT_EQ(Asked<C2L_ViewPlayerDataCommand>().PlayerId, 2);
}

TEST_F(Arenas, NoFightIsLeftUntilOneIsBought) {
    Tell(0);
    auto* page = OpenPage();
    Challenge(page, 0);
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(682)));

    Enter(30, [](auto& character) {
        character.GuideFlag = -1;
        character.GameMoney = std::make_shared<Msg::GameMoney>();
        character.GameMoney->GoldVal = 100;
    });
    Click(page->Find("AddNumBtn"));
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    EXPECT_THAT(TextOf(box, "Text_Content"), HasSubstr("40"));  // the price of the day's second purchase
    box->OnConfirm();
    Asked<C2L_ReqArenaBuyFreeCount>();
    for (const int left : {1, 0}) {  // he buys a fight, then spends it
        Say<L2C_RspArenaCount>([=](auto& reply) {
            reply.FreeCount = left;
            reply.PlayCount = 3;
        });
        EXPECT_EQ(TextOf(page, "Frequency"), engine::Format("{0}/5", left));
    }
    Own(KnownItem::Gold, 60);
    Click(page->Find("AddNumBtn"));
    EXPECT_THAT(TextOf(box, "Text_Content"), HasSubstr("60"));  // the third one costs more
}

TEST_F(Arenas, CallThePlayerUntilHeHasLooked) {
    const auto isCalled = [] {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Arena, Build_Child::Subset_0);
    };
    EXPECT_TRUE(isCalled());
    Tell(0);
    EXPECT_FALSE(isCalled()) << "nothing is left to do";
    Tell(2);
    EXPECT_TRUE(isCalled());
    OpenPage();
    Tell(2);  // answers the page's request
    Frame();
    EXPECT_FALSE(isCalled());
}

TEST_F(Arenas, EachFightCanBeSkippedUntilItIsOver) {
    for (int fight = 0; fight < 2; ++fight) {
        WindowBase* window = OpenWindow("PvPMainWnd");
        ASSERT_TRUE(window && Until([&] { return window->IsVisible() && !window->IsLoading(); }));
        const engine::Node* skip = window->gameObject()->Find("SkipBtn");
        EXPECT_TRUE(skip->ActiveSelf()) << fight;
        Game::EventMgr().FireNow(FightingEvents::FightingFinishEvent{});
        EXPECT_FALSE(skip->ActiveSelf()) << fight;
        window->Close();
    }
}

// A fight may end before its own result has come: the last fight's result must not be shown for it.
TEST_F(Arenas, AResultIsOfThePresentFight) {
    Say<L2C_NoticeArenaSettle>([](auto& settlement) { settlement.IsWin = true; });
    EXPECT_TRUE(Arena().SettleData());
    Arena().ReqArenaStart(7);
    EXPECT_FALSE(Arena().SettleData());
}

TEST_F(Arenas, AResultTellsWhereThePlayerStandsNow) {
    using Msg::EArenaRankType;
    struct Case {
        bool isWon;
        EArenaRankType change;
        std::string shown;
    };
    for (const Case& one : {Case{true, EArenaRankType::Up, "Win RankText Image_Up"},
                            {true, EArenaRankType::Nochange, "Win NoChange"},
                            {false, EArenaRankType::Down, "Lose RankText Image_Down"}}) {
        const auto settlement = std::make_shared<Msg::L2C_ArenaSettle>();
        settlement->IsWin = one.isWon;
        settlement->ArenaRankType = one.change;
        settlement->Rank = 120;
        settlement->PrestigeReward = 30;
        settlement->PrestigeBonus = 10;
        auto* window = Open<PvPFinishWnd>(settlement);
        EXPECT_EQ(Marks(window->gameObject(), {"Win", "Lose", "RankText", "NoChange", "Image_Up", "Image_Down"}),
                  one.shown);
        EXPECT_EQ(TextOf(window, "RankText") + " " + TextOf(window, "BaseRewardText") + " " +
                      TextOf(window, "OtherRewardText"),
                  "120 30 10");
        window->Close();
    }
}

TEST_F(Arenas, TheReportTellsWhoBeganAndWhoWon) {
    OpenPage();
    Say<L2C_RspArenaReport>([](auto& reply) {
        for (const auto& [isAttack, isWon] : {std::pair(1, 0), {0, 1}}) {
            Msg::ArenaReportMsg& fight = Records::Add(reply.Msg);
            fight.State = isAttack;
            fight.Result = isWon;
            fight.Name = isWon ? "白露" : "阿雾";
            fight.Time = 1'700'000'000'000 + isWon * kDay;
            fight.Val = isWon ? 44 : 3001;
        }
    });
    const WindowBase* window = nullptr;
    ASSERT_TRUE(Until([&] { return (window = Game::WindowsMgr().FindWindowByName("ArenaFightTIpsWnd")); }));
    ASSERT_TRUE(Until([&] { return window->IsVisible() && !window->IsLoading(); }));
    EXPECT_EQ(Reads(window->gameObject()->Find("Content")),
              "11/14 22:13 进攻 阿雾 败 名次 未上榜 11/15 22:13 防守 白露 胜 名次 44");
    EXPECT_FALSE(Sees(window, "NoneText"));

    Say<L2C_RspArenaReport>();
    EXPECT_EQ(Reads(window->gameObject()->Find("Content")), "");
    EXPECT_TRUE(Sees(window, "NoneText"));
}

TEST_F(Arenas, ARefusalChangesNothing) {
    Say<L2C_RspArenaDisplaySet>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_THAT(Arena().Info().Displays, ElementsAre(1, 0, 0, 0));
    Say<L2C_RspArenaChange>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_EQ(Arena().Info().RkPlayer.size(), 2u);
}

}  // namespace

}  // namespace VurHotfixRunTime
