#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/arena/competition/CompetitionWnd.h"
#include "features/arena/competition/CompetitionWnd_Pk.h"
#include "features/arena/competition/PVPUIController.h"
#include "features/arena/competition/PvPRealFinishWnd.h"
#include "framework/Records.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"
#include "startup/basics/Spans.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"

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
        buttons, [](const HubButton* one) { return std::string_view(one->ways.name) == "Button_PK"; });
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
        EXPECT_EQ((*button)->ways.text(), at.text) << at.seconds;
        EXPECT_EQ((*button)->ways.isCalling(), at.isCalling) << at.seconds;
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

// The bar counts the player's points to the next segment; in the highest one, it is full and shows all of them.
TEST_F(Competitions, TheHighestSegmentHasNoNext) {
    for (const auto& [segment, words] : {std::pair(1, "90/100"), {12, "90"}}) {
        Say<L2C_PvpUIInfo>([&, segment = segment](auto& info) {
            info.SegmentLv = segment;
            info.SegmentExp = 90;
        });
        auto* window = Open<CompetitionWnd>();
        const auto* page = window->CurrentChildWnd();
        ASSERT_TRUE(page && Until([&] { return page->IsVisible() && !page->IsLoading(); }));
        EXPECT_EQ(TextOf(page->gameObject()->Find("Slider_Exp"), "Text"), words);
        window->Close();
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

// The server ranks the player with an older fight value than he has now.
TEST_F(Competitions, TheRankingShowsEachPlayersFightValue) {
    Enter(30, [](auto& character) {
        character.GuideFlag = -1;
        character.PlayerId = 7;
        character.FightVal = 500;
    });
    auto* window = Open<CompetitionWnd>(2);
    const auto* page = window->CurrentChildWnd();
    ASSERT_TRUE(page && Until([&] { return page->IsVisible() && !page->IsLoading(); }));
    Say<L2C_PvpRank>([](auto& reply) {
        for (const auto& [id, fightVal] : {std::pair(9, 950), {7, 480}, {8, 610}}) {
            auto& player = Records::Add(reply.Infos);
            player.PlayerId = id;
            player.RoleId = 1010;
            player.FightVal = fightVal;
            player.SegmentLv = 1;
        }
    });
    std::vector<std::string> shown{TextOf(page->gameObject()->Find("OwnInfo"), "FightText")};
    for (const auto& row : page->gameObject()->Find("PlayerView")->Find("Content")->Children())
        if (row->ActiveSelf()) shown.push_back(TextOf(row.get(), "FightText"));
    EXPECT_THAT(shown, ElementsAre("500", "950", "500", "610"));
}

TEST_F(Competitions, TheOpponentsStrengthCountsHisFollowers) {
    const WindowBase* sides = OpenWindow("PvPRealMainWnd");
    ASSERT_TRUE(sides && Until([&] { return sides->IsVisible(); }));
    Say<L2C_PvpInfoCommand>([](auto& info) {
        for (const int unitId : {1020, 2002}) {
            auto& unit = Records::Add(info.BattleUnitDatas);
            unit.UnitID = unitId;
            unit.Level = 18;
            unit.FightVal = unitId;
        }
    });
    EXPECT_EQ(TextOf(sides, "FightText"), "3022");
}

}  // namespace

}  // namespace VurHotfixRunTime
