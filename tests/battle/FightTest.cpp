// Plays fights without a scene: the server's messages one by one, and the fight's state after each.
#include "RandomServer.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "login/ReconnectHelper.h"
#include "protocol/FightCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Skill.h"
#include "support/ServerFixture.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Fights : public ServerFixture {
protected:
    void SetUp() override {
        ServerFixture::SetUp();
        CommandHelper::Init();
        Queue().SetSceneLoaded(true);
        Hear<FightingEvents::FightingStartEvent>("start");
        Hear<FightingCtrlEvents::NoticeRoundReportEvent>("round");
        Hear<FightingEvents::RoundRptFinishEvent>("round over");
        Hear<FightingEvents::FightingFinishEvent>("finish");
        Hear<FightingCtrlEvents::NoticeOperedEvent>("chosen");
        Fighting();  // creates the controller, which listens from now on
    }
    static BattleQueue& Queue() { return Game::Get<BattleQueue>(); }
    static FightingController& Fighting() { return Game::Get<FightingController>(); }

    template <class Event>
    void Hear(const std::string& name) {
        Game::EventMgr().Subscribe<Event>([this, name] { heard.push_back(name); });
    }
    std::vector<std::string> Heard() {
        Frame();
        return std::exchange(heard, {});
    }
    // Holds each command that fires this event, as a scene does while it shows the command; held.clear() ends them.
    template <class Event>
    void Show() {
        Game::EventMgr().Subscribe<Event>([this] { held.push_back(Queue().Take()); });
    }

    static void Start(const Msg::FightInfoDef& info = RandomServer(1).Start()) {
        Say<L2C_NoticeStartFightCommand>(
            [&](auto& notice) { notice.FightInfo = std::make_shared<Msg::FightInfoDef>(info); });
    }
    static void Round(const Msg::RoundReport& report = {}) {
        Say<L2C_NoticeRoundReportCommand>(
            [&](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(report); });
    }

    std::vector<std::string> heard;
    std::vector<BattleQueue::Hold> held;
};

TEST_F(Fights, StandAsTheServerHasThem) {
    for (unsigned seed = 0; seed < 300; ++seed) {
        RandomServer server(seed);
        Start(server.Start());
        ASSERT_EQ(RandomServer::Told(*Fighting().Fight()), server.Told());
        for (int round = 0; round < 15; ++round) {
            const auto report = server.Round();
            Round(report);
            ASSERT_EQ(RandomServer::Told(*Fighting().Fight()), server.Told())
                << "seed " << seed << ", round " << round << ": " << report.ToJson();
        }
        Say<L2C_NoticeEndFightCommand>();
        ASSERT_FALSE(Fighting().Fight());
    }
}

// A command being shown delays the next ones. A round changes the fight's state at its end, not at its beginning.
TEST_F(Fights, AreShownOneRoundAfterTheOther) {
    RandomServer server(7);
    Show<FightingCtrlEvents::NoticeStartFightEvent>();
    Show<FightingCtrlEvents::NoticeRoundReportEvent>();
    Show<FightingCtrlEvents::NoticeEndFightEvent>();
    Start(server.Start());
    const std::string before = server.Told();
    Round(server.Round());
    Say<L2C_NoticeEndFightCommand>();
    Say<L2C_NoticeOperationCommand>();
    EXPECT_THAT(Heard(), IsEmpty());
    held.clear();
    EXPECT_THAT(Heard(), ElementsAre("start", "round"));
    EXPECT_EQ(RandomServer::Told(*Fighting().Fight()), before);
    EXPECT_EQ(Queue().RoundsWaiting(), 0);
    held.clear();
    EXPECT_THAT(Heard(), ElementsAre("round over"));
    EXPECT_EQ(RandomServer::Told(*Fighting().Fight()), server.Told());
    held.clear();
    EXPECT_THAT(Heard(), ElementsAre("finish", "chosen"));
    EXPECT_FALSE(Fighting().Fight());
}

TEST_F(Fights, WaitForTheirScene) {
    Queue().SetSceneLoaded(false);
    Start();
    Start(RandomServer(2).Start());
    Round();
    EXPECT_THAT(Heard(), IsEmpty());
    Hear<PveBattleCtrlEvents::SrvNoticeGameStartEvent>("scene");
    Say<L2C_NoticePveGameStartCommand>();
    EXPECT_THAT(Heard(), ElementsAre("scene"));
    Queue().SetSceneLoaded(true);
    EXPECT_THAT(Heard(), ElementsAre("start", "round", "round over"));  // the events of the newer fight
}

// A command of the map that waits for the fight's end must not keep the fight from ending.
TEST_F(Fights, PassTheMapThatWaitsForThem) {
    Start();
    Show<PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent>();
    Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent{});  // fired outside of any command
    held.clear();
    Say<L2C_NoticeClearupMapObjCommand>();
    Say<L2C_NoticeClearupMapObjCommand>();
    Round();
    Say<L2C_NoticeEndFightCommand>();
    EXPECT_THAT(Heard(), ElementsAre("start", "round", "round over", "finish"));
}

TEST_F(Fights, EndWhenThePlayerLeaves) {
    Show<FightingCtrlEvents::NoticeRoundReportEvent>();
    Start();
    Round();
    Heard();
    Fighting().LeaveFight();
    Fighting().LeaveFight();
    held.clear();
    Round();
    EXPECT_THAT(Heard(), ElementsAre("finish"));
}

TEST_F(Fights, LetTheServerChooseWhatItRefused) {
    Connect();
    for (const int result : {0, 7}) Say<L2C_ChoseOperationResultCommand>([=](auto& reply) { reply.Result = result; });
    Asked<C2L_AutoChooseCommand>();
    Fighting().ReqChooseSkill(101001, {5, 6}, 1);
    const auto request = Asked<C2L_ChoseOperationCommand>();
    EXPECT_EQ(request.OperInfo->SkillOper->Targets, (std::vector<int64_t>{5, 6}));
}

// In hosting mode the client asks the server to choose: once when a fight or the mode begins, and once after each
// round.
TEST_F(Fights, AreLeftToTheServer) {
    const auto hosting = [](bool isOn) {
        Fighting().SetMode(isOn ? Msg::SetModeType::Hosting : Msg::SetModeType::SemiManual);
    };
    const auto timesAsked = [this] {
        for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
        Fighting().ReqChooseSkill(1, {}, 1);
        int times = 0;
        for (int next = 0; next != kOpcode<C2L_ChoseOperationCommand>; next = NextRequest().first)
            times += next == kOpcode<C2L_AutoChooseCommand>;
        Say<L2C_ChoseOperationResultCommand>();
        return times;
    };
    Connect();
    hosting(true);
    EXPECT_EQ(timesAsked(), 0);
    Start();
    EXPECT_EQ(timesAsked(), 1);
    EXPECT_EQ(timesAsked(), 0);
    Round();
    EXPECT_EQ(timesAsked(), 1);
    hosting(false);
    Round();
    EXPECT_EQ(timesAsked(), 0);
    hosting(true);
    EXPECT_EQ(timesAsked(), 1);
}

// A refused or lost request is sent again, but not if its answer is only late: the second one would decide the next
// round.
TEST_F(Fights, AskTheServerToChooseUntilItDoes) {
    Connect();
    Start();
    const auto isAsked = [this] {
        for (int frame = 0; frame < 60; ++frame) Frame(0.1f);
        SendCommand<C2L_SettleInfoCommand>();
        int next = kOpcode<C2L_ReqGameServerTimeClock>;
        while (next == kOpcode<C2L_ReqGameServerTimeClock>) next = NextRequest().first;
        if (next != kOpcode<C2L_AutoChooseCommand>) return false;
        Asked<C2L_SettleInfoCommand>();
        return true;
    };
    Fighting().ReqAutoChoose();
    Asked<C2L_AutoChooseCommand>();
    EXPECT_FALSE(isAsked()) << "the answer may be on its way";
    Say<L2C_RspGameServerTimeClock>();
    EXPECT_TRUE(isAsked()) << "it was lost";
    Say<L2C_AutoChooseResultCommand>([](auto& reply) { reply.Result = 7; });
    EXPECT_TRUE(isAsked()) << "it was a refusal";
    Say<L2C_AutoChooseResultCommand>();
    EXPECT_FALSE(isAsked());
}

// After a lost connection the server may also list fallen units: the fight goes on without them.
TEST_F(Fights, AreTakenUpAgainWithoutTheFallen) {
    FightState::Units enemies;
    for (const uint32_t health : {0u, 7u}) {
        enemies.push_back(std::make_shared<Msg::BattleUnitData>());
        enemies.back()->Uuid = health;
        enemies.back()->UnitAttr = std::make_shared<Msg::UnitAttr>();
        enemies.back()->UnitAttr->MaxHp = 10;
        enemies.back()->UnitAttr->Hp = health;
    }
    EXPECT_THAT(FightState({}, enemies).Defenders(), ElementsAre(enemies.back()));
}

// While the server decides, the player can already say who decides after that.
TEST_F(Fights, AreTakenOverAsThePlayerWishes) {
    using enum Msg::SetModeType;
    Fighting().SetMode(FullManual);
    Fighting().SwitchHosting();
    EXPECT_EQ(Fighting().Mode(), Hosting);
    Fighting().SwitchHosting();
    EXPECT_EQ(Fighting().Mode(), FullManual);
    Fighting().SwitchHosting();
    Fighting().SetModeByHand(SemiManual);
    EXPECT_EQ(Fighting().Mode(), Hosting);
    Fighting().SwitchHosting();
    EXPECT_EQ(Fighting().Mode(), SemiManual);
}

TEST_F(Fights, CountHowOftenASkillIsLeft) {
    constexpr int kSkill = 101006;
    auto info = RandomServer(1).Start();
    const auto skill = [](int uses, int rest) {
        auto data = std::make_shared<Msg::SkillData>();
        data->SkillId = kSkill;
        data->BattleCount = uses;
        data->InstanceCount = uses + 5;
        data->Cd = rest;
        return data;
    };
    auto& hero = *info.Attacker->BattleUnitDatas.front();
    hero.Skill = {skill(2, 0)};
    Start(info);
    Msg::RoundReport report;
    report.CdInfos = {std::make_shared<Msg::CDInfo>()};
    report.CdInfos.front()->OwnerUUID = hero.Uuid;
    report.CdInfos.front()->Info = {skill(1, 3)};
    Round(report);
    const auto& now = *Fighting().Fight()->Find(hero.Uuid)->Skill.front();
    EXPECT_EQ(std::tuple(now.BattleCount, now.InstanceCount, now.Cd), std::tuple(1, 6, 3));
}

// The party arrives before it fights; other news doesn't wait for that.
TEST_F(Fights, BeginWhereThePartyHasWalked) {
    Show<PveBattleCtrlEvents::SrvNoticeMoveEvent>();
    Hear<PveBattleCtrlEvents::SrvNotifyUpdateInstanceInfoEvent>("news");
    Say<L2C_NoticeMoveCommand>();
    Say<L2C_PveNoticeUpdateInstanceInfoCommand>();
    Start();
    EXPECT_THAT(Heard(), ElementsAre("news"));
    held.clear();
    EXPECT_THAT(Heard(), ElementsAre("start"));
}

TEST_F(Fights, HaveOneSpeedInTeams) {
    Fighting().SetSpeed(3);
    ReconnectHelper::IsInGame = true;
    Game::ControllerMgr().Reset();
    ReconnectHelper::IsInGame = false;
    EXPECT_EQ(Fighting().DiplaySpeed(), 4) << "also after a lost connection";
    Fighting().isTeam = true;
    EXPECT_EQ(Fighting().Speed(), 2);
    EXPECT_EQ(Fighting().DiplaySpeed(), 2);
}

}  // namespace

}  // namespace VurHotfixRunTime
