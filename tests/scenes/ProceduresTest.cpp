#include "battle/PlayerData.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "clock/HeartBeatController.h"
#include "engine/RealWait.h"
#include "engine/Time.h"
#include "engine/world/Camera.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "framework/StartStep.h"
#include "framework/assets/AudioManager.h"
#include "framework/commands/ReceiveCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/ArenaCommands.h"
#include "protocol/DailyTowerCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/GuildBossCommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/WorldBossCommands.h"
#include "scenes/procedures/LoadingProcedure.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Scenes.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "world/events/FightingEvents.h"
#include "world/units/Unit.h"

using namespace VurHotfixRunTime;

namespace {

struct Start final : VurHotfixRunTime::ProcedureBase {
    Start() : ProcedureBase(EProcedureType::Invalid) {}
};

class Procedures : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        screen->SurviveScenes();
        screen->Get<engine::Canvas>()->camera->node()->SurviveScenes();
        Game::ProcedureMgr().Initialize(Game::FsmMgr());
        StartStep::Run(StartStage::Procedures);
        Game::ProcedureMgr().AddProcedure<Start>();
        Game::ProcedureMgr().StartProcedure<Start>();
    }
    static void Ask(EProcedureType next) { Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{next}); }
    static EProcedureType Current() {
        return dynamic_cast<const VurHotfixRunTime::ProcedureBase&>(*Game::ProcedureMgr().CurrentProcedure())
            .ProcedureType();
    }
};

}  // namespace

TEST_F(Procedures, ChangeBehindACover) {
    engine::Time::SetScale(3);
    Ask(EProcedureType::Farm);
    Frame();
    Ask(EProcedureType::Battle);  // asks for another scene while the first one loads
    EXPECT_EQ(Current(), EProcedureType::ChangeScene);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_TRUE(Until([] { return Current() == EProcedureType::Battle; }));
    EXPECT_EQ(Game::AudioMgr().BackgroundMusic(),
              SceneBaseManager::instance().Find(ProcedureDataCache::ChangeSceneID)->Bgm);
}

// A result that comes while the scene of its fight loads is shown once that scene is loaded. Other scenes don't show
// it.
TEST_F(Procedures, ShowTheResultOfTheirOwnFights) {
    const auto isShown = [](const char* name) {
        const auto* result = Game::WindowsMgr().CreateWindowByName(name);
        return result && (result->IsVisible() || result->IsLoading());
    };
    struct Mode {
        EProcedureType scene;
        const char* result;
        std::function<void()> settle;
    };
    const Mode modes[]{
        {EProcedureType::ExquisiteTower, "TowerFinishWnd",
         [] { ReceiveCommand<L2C_DailyTowerSettleCommand>([](auto&) {}); }},
        {EProcedureType::WorldBoss, "WorldBossFinishWnd", [] { ReceiveCommand<L2C_WbSettleCommand>([](auto&) {}); }},
        {EProcedureType::GuildBoss, "GuildBossFinishWnd",
         [] { ReceiveCommand<L2C_GuildBossSettleCommand>([](auto&) {}); }},
        {EProcedureType::PvpReal, "PvPRealFinishWnd", [] { ReceiveCommand<L2C_PvpSettleCommand>([](auto&) {}); }},
    };
    for (const Mode& mode : modes) {
        mode.settle();
        EXPECT_FALSE(isShown(mode.result));
        Ask(mode.scene);
        mode.settle();
        EXPECT_FALSE(isShown(mode.result));
        EXPECT_TRUE(Until([&] { return isShown(mode.result); })) << mode.result;
        Ask(EProcedureType::Farm);
        EXPECT_TRUE(Until([] { return Current() == EProcedureType::Farm; }));
    }
}

// An arena fight's result may come while its rounds are still shown: the player sees it after the last one.
TEST_F(Procedures, AResultOfTheArenaWaitsForTheFightsEnd) {
    const auto isShown = [] {
        const auto* result = Game::WindowsMgr().FindWindowByName("PvPAutoFinishWnd");
        return result && (result->IsVisible() || result->IsLoading());
    };
    for (int fight = 0; fight < 2; ++fight) {
        Ask(EProcedureType::Pvp);
        ASSERT_TRUE(Until([] { return Current() == EProcedureType::Pvp; }));
        for (int frame = 0; frame < 5; ++frame) Frame();
        ReceiveCommand<L2C_NoticeArenaSettle>([](auto&) {});
        Frame();
        EXPECT_FALSE(isShown()) << fight;
        Game::EventMgr().FireNow(FightingEvents::FightingFinishEvent{});
        EXPECT_TRUE(isShown()) << fight;
        Ask(EProcedureType::Farm);
        ASSERT_TRUE(Until([] { return Current() == EProcedureType::Farm; }));
    }
}

// If the opponent leaves while this player's scene still loads, the result is shown as soon as the scene is loaded.
TEST_F(Procedures, ADuelThatEndedOnTheWayIsSettled) {
    for (const bool isWon : {true, false}) {
        Ask(EProcedureType::PvpReal);
        EXPECT_EQ(Current(), EProcedureType::ChangeScene);
        ReceiveCommand<L2C_PvpSettleCommand>([=](Msg::L2C_PvpSettle& settlement) {
            settlement.IsWin = isWon;
            settlement.IsLeaveTrigger = true;
        });
        bool isTold = false;  // that the other player has left
        EXPECT_TRUE(Until([&isTold] {
            const auto* tips = Game::WindowsMgr().FindWindow<TipsWnd>();
            isTold = isTold || (tips && (tips->IsVisible() || tips->IsLoading()));
            const auto* result = Game::WindowsMgr().FindWindowByName("PvPRealFinishWnd");
            return result && result->IsVisible();
        }));
        EXPECT_EQ(isTold, isWon);
        Game::WindowsMgr().DestroyWindow<TipsWnd>();
        Ask(EProcedureType::Farm);
        ASSERT_TRUE(Until([] { return Current() == EProcedureType::Farm; }));
    }
}

// A duel ends when its last round was shown, whether the settlement comes before or after this round. Without a last
// round, it ends after a few seconds. A refusal doesn't matter once the server begins the duel.
TEST_F(Procedures, ADuelIsOverWhenItsLastRoundWasSeen) {
    const auto& fighting = Game::Get<FightingController>();
    const auto round = [] {
        ReceiveCommand<L2C_NoticeRoundReportCommand>([](auto& notice) {
            notice.RoundReport = std::make_shared<Msg::RoundReport>();
            notice.RoundReport->FightEndFlag = 1;
        });
    };
    const auto settlement = [] { ReceiveCommand<L2C_PvpSettleCommand>([](auto&) {}); };
    const auto end = [] { ReceiveCommand<L2C_NoticeEndFightCommand>([](auto&) {}); };
    const auto wait = [] {
        for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
    };
    using Words = std::vector<std::function<void()>>;
    Ask(EProcedureType::PvpReal);
    ASSERT_TRUE(Until([] { return Current() == EProcedureType::PvpReal; }));
    for (int frame = 0; frame < 5; ++frame) Frame();
    ReceiveCommand<L2C_PvpReadyCommand>([](auto& reply) { reply.Result = 1; });
    for (const Words& words : {Words{round, settlement}, {settlement, wait, round}, {end, settlement, wait, round}}) {
        ReceiveCommand<L2C_NoticeStartFightCommand>([](auto&) {});
        ASSERT_TRUE(fighting.Fight());
        for (const auto& say : words) say();
        EXPECT_TRUE(fighting.Fight()) << "the last blow is still to be seen";
        ASSERT_TRUE(Until([] { return Game::Get<BattleQueue>().IsIdle(); }));
        EXPECT_FALSE(fighting.Fight());
    }
    ReceiveCommand<L2C_NoticeStartFightCommand>([](auto&) {});
    settlement();
    for (int frame = 0; frame < 60; ++frame) Frame(0.1f);
    EXPECT_FALSE(fighting.Fight()) << "it never came";
}

// A player who leaves a duel during its last round, which he has won, still sees that he has won.
TEST_F(Procedures, WhoLeavesADuelThatHeHasWonSeesThat) {
    const auto find = [](const char* name) { return Game::WindowsMgr().FindWindowByName(name); };
    Ask(EProcedureType::PvpReal);
    ASSERT_TRUE(Until([&] {
        const auto* stage = find("PVPRealFightMainBaseWnd");
        return Current() == EProcedureType::PvpReal && stage && stage->IsVisible();
    }));
    for (int frame = 0; frame < 5; ++frame) Frame();
    ReceiveCommand<L2C_PvpReadyCommand>([](auto&) {});
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);
    Click(find("PVPRealFightMainBaseWnd")->gameObject()->Find("Button_Exit"));
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && question->IsVisible());
    ReceiveCommand<L2C_NoticeStartFightCommand>([](auto&) {});
    ReceiveCommand<L2C_PvpSettleCommand>([](auto& settlement) { settlement.IsWin = true; });
    ASSERT_TRUE(Game::Get<FightingController>().Fight());
    question->OnConfirm();
    const auto* result = find("PvPRealFinishWnd");
    ASSERT_TRUE(result && Until([&] { return result->IsVisible(); }));
    EXPECT_TRUE(result->gameObject()->Find("Success")->ActiveSelf());
}

// The server may tell who stands before the boss only after the scene has opened.
TEST_F(Procedures, GatherPlayersBeforeTheWorldsBossInTheirOwnSkins) {
    EnterAs(7);
    Ask(EProcedureType::WorldBoss);
    ASSERT_TRUE(Until([] {
        const auto* square = Game::WindowsMgr().FindWindowByName("WorldBossFightingWnd");
        return square && square->IsVisible();
    }));
    ReceiveCommand<L2C_WbStartCommand>([](auto& start) {
        start.Data = std::make_shared<Msg::BattleUnitData>();
        start.Data->Uuid = 7;
        start.Data->UnitId = 1010;
        start.Data->SkinId = 1;
        for (const int role : {1010, 1020}) {  // the first one is the player himself
            auto& other = *start.BattleUnitDatas.emplace_back(std::make_shared<Msg::WbUnitData>());
            other.UnitID = role;
            other.SkinId = 1;
        }
    });
    EXPECT_TRUE(screen->Find("RoleInfo")->ActiveInHierarchy());
    for (const uint32_t role : {1010u, 1020u})
        EXPECT_TRUE(Until([role] { return Loads(EABType::Unit, Unit::GetBundleName(Unit::PutSkinID(role, 1))) > 0; }))
            << role;
}

// The scene of a fight is left after the controllers have forgotten the player.
TEST_F(Procedures, LeaveNothingToTheNextCharacter) {
    constexpr int64_t kNow = 1'772'971'200'000;
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    const auto& boss = Game::Get<WorldBossController>();
    auto& fighting = Game::Get<FightingController>();
    for (const auto scene : {EProcedureType::WorldBoss, EProcedureType::ExquisiteTower}) {
        ReconnectHelper::IsInGame = true;
        fighting.SetSpeed(2);
        Ask(scene);
        ASSERT_TRUE(Until([scene] { return Current() == scene; }));
        ReconnectHelper::LeaveGame();
        EXPECT_EQ(boss.SecondsToWait(), 0);
        EXPECT_EQ(fighting.Speed(), 1);
    }
}

TEST_F(Procedures, EndAtTheLoginWhenThereIsNoSuchScene) {
    ProcedureDataCache::ChangeSceneID = 99;
    Ask(EProcedureType::Main);  // Main loads the scene of ChangeSceneID, but there is no scene 99
    EXPECT_EQ(ProcedureDataCache::NxProcedure, EProcedureType::Login);
    Ask(EProcedureType::Invalid);
    EXPECT_TRUE(Until([] { return ProcedureDataCache::NxProcedure == EProcedureType::Login; }));
}

TEST(LoadingProcedures, CountOnlyWhatThePresentVisitNeeds) {
    struct Scene final : LoadingProcedure {
        Scene() : LoadingProcedure(EProcedureType::Farm) {}
        void PreLoadRes() override {
            StartCounting();
            first = CountLoad();
            second = CountLoad();
        }
        std::function<void()> first, second;
    } scene;
    EXPECT_EQ(scene.LoadProgress(), 0);
    scene.PreLoadRes();
    const auto late = scene.first;
    scene.PreLoadRes();  // a second visit begins before the first was loaded
    late();
    EXPECT_EQ(scene.LoadProgress(), 0);
    scene.first();
    EXPECT_EQ(scene.LoadProgress(), 50);
    scene.second();
    EXPECT_EQ(scene.LoadProgress(), 100);
}
