#include "features/FeatureFixture.h"
#include "features/arena/arena/ArenaUIController.h"
#include "features/arena/arena/ArenaWnd.h"
#include "features/arena/arena/PvPFinishWnd.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUICommands.h"
#include "ui/boxes/MessageBoxWnd.h"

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
        EXPECT_TRUE(page && Until([&] { return page->IsVisible() && !page->IsLoading(); }));
        return page;
    }
    // Opens the arena, and returns its first page.
    engine::Node* OpenPage() {
        engine::Node* page = OpenPage(0)->gameObject();
        Asked<C2L_ReqArenaSelfInfo>();
        return page;
    }
    // Returns which of the nodes are shown.
    static std::vector<std::string> ShownOf(engine::Node* view, const std::vector<std::string>& names) {
        std::vector<std::string> shown;
        for (const std::string& name : names)
            if (view->Find(name)->ActiveSelf()) shown.push_back(name);
        return shown;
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

TEST_F(Arenas, EachPlayerShowsHisOwnFightValue) {
    const auto shown = [](const WindowBase* page, const char* text) {
        std::vector<std::string> values{TextOf(page->gameObject()->Find("AvatarInfo"), "FightNum")};
        for (const auto* value : page->gameObject()->Find("PlayerView")->GetAllBelow<engine::Text>())
            if (value->node()->Name() == text && value->node()->ActiveInHierarchy()) values.push_back(value->Value());
        return values;
    };
    Say<L2C_RspArenaSelfInfo>([](auto& info) {
        info.FightVal = 500;
        for (const int fightVal : {700, 900}) {
            auto& opponent = Records::Add(info.RkPlayer);
            opponent.PId = fightVal + 1;
            opponent.PRoleId = 1010;
            opponent.FightVal = fightVal;
        }
    });
    EXPECT_THAT(shown(OpenPage(0), "FightNum"), ElementsAre("500", "700", "900"));

    const auto* ranking = OpenPage(2);
    Say<L2C_RspArenaRanking>([](auto& reply) {
        reply.Version = 1;
        for (const int fightVal : {950, 610}) {
            auto& player = Records::Add(reply.Datas);
            player.PlayerId = fightVal + 1;
            player.RoleId = 1010;
            player.FightVal = fightVal;
        }
    });
    EXPECT_THAT(shown(ranking, "ScoreText"), ElementsAre("500", "950", "610"));
}

TEST_F(Arenas, NoFightIsLeftUntilOneIsBought) {
    Tell(0);
    auto* page = OpenPage();
    Challenge(page, 0);
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(682)));

    Enter(30, [](auto& character) {
        character.GuideFlag = -1;
        character.GameMoney = std::make_shared<Msg::GameMoney>();
        character.GameMoney->GoldVal = 50;
    });
    Click(page->Find("AddNumBtn"));
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    EXPECT_THAT(TextOf(box, "Text_Content"), HasSubstr("40"));  // the price of the day's second purchase
    box->OnConfirm();
    Asked<C2L_ReqArenaBuyFreeCount>();
}

TEST_F(Arenas, CallThePlayerUntilHeHasLooked) {
    const auto isCalled = [] {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Arena, Build_Child::Subset_0);
    };
    EXPECT_TRUE(isCalled());
    OpenPage();
    Tell(2);  // answers the page's request
    Frame();
    EXPECT_FALSE(isCalled());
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
        std::vector<std::string> shown;
    };
    const std::vector<Case> cases{{true, EArenaRankType::Up, {"Win", "RankText", "Image_Up"}},
                                  {true, EArenaRankType::Nochange, {"Win", "NoChange"}},
                                  {false, EArenaRankType::Down, {"Lose", "RankText", "Image_Down"}}};
    for (const Case& one : cases) {
        const auto settlement = std::make_shared<Msg::L2C_ArenaSettle>();
        settlement->IsWin = one.isWon;
        settlement->ArenaRankType = one.change;
        auto* window = Open<PvPFinishWnd>(settlement);
        EXPECT_EQ(ShownOf(window->gameObject(), {"Win", "Lose", "RankText", "NoChange", "Image_Up", "Image_Down"}),
                  one.shown);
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
        }
    });
    const WindowBase* window = nullptr;
    ASSERT_TRUE(Until([&] { return (window = Game::WindowsMgr().FindWindowByName("ArenaFightTIpsWnd")); }));
    ASSERT_TRUE(Until([&] { return window->IsVisible() && !window->IsLoading(); }));
    const auto row = [&](size_t index) {
        return ShownOf(window->gameObject()->Find("Content")->Child(index),
                       {"AttackIcon", "DefensiveIcon", "Success", "Fail"});
    };
    EXPECT_THAT(row(0), ElementsAre("AttackIcon", "Fail"));
    EXPECT_THAT(row(1), ElementsAre("DefensiveIcon", "Success"));
}

TEST_F(Arenas, ARefusalChangesNothing) {
    Say<L2C_RspArenaDisplaySet>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_THAT(Arena().Info().Displays, ElementsAre(1, 0, 0, 0));
    Say<L2C_RspArenaChange>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_EQ(Arena().Info().RkPlayer.size(), 2u);
}

}  // namespace

}  // namespace VurHotfixRunTime
