// Plays a dungeon run without its scene: the server's messages, also where they don't fit the run's state.
#include "PlayerData.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/pages/FightMainWnd_Mission.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "battle/run/ReenterPveController.h"
#include "battle/settlement/PveStartWnd.h"
#include "battle/settlement/RewardWnd.h"
#include "engine/journey/Sight.h"
#include "features/FeatureFixture.h"
#include "framework/commands/Requests.h"
#include "protocol/Fight.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/Items.h"
#include "protocol/PVECommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/Units.h"
#include "support/Answers.h"
#include "support/Noise.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/MessageBoxWndCoolDown.h"
#include "world/builders/ProcedureTypes.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

class Runs : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        CommandHelper::Init();
    }
    static PveBattleController& Run() { return Game::Get<PveBattleController>(); }
    // Begins a run with three rests.
    static void Begin() {
        Run().InitPveBattleInfo({1001, std::make_shared<Msg::MapInfo>(), {}, std::make_shared<Msg::TaskInfo>(), 3});
    }
    static void SetMode(Msg::SetModeType mode, int64_t time, int result = 0) {
        Say<L2C_SetModetCommand>([&](auto& reply) {
            reply.Result = result;
            reply.SetMode = mode;
            reply.UpTime = time;
        });
    }
};

}  // namespace

TEST_F(Runs, GoOnWhateverANoticeHolds) {
    constexpr uint8_t kRuns = 5;
    std::mt19937 dice(7);
    Run();
    for (int time = 0; time < 60; ++time)
        for (const auto commands : CommandRegistration::All())
            for (const CommandInfo& command : commands) {
                if (command.first != kRuns || command.direction != CommandDirection::Response) continue;
                const std::string bytes =
                    std::string{static_cast<char>(kRuns), static_cast<char>(command.second)} + Noise(dice, 3);
                BufferReader reader(bytes);
                CommandHelper::Process(reader);
            }
    bool isHeard = false;
    Game::EventMgr().Subscribe<PveBattleCtrlEvents::SrvNoticeMoveEvent>([&] { isHeard = true; });
    Say<L2C_NoticeMoveCommand>();
    EXPECT_TRUE(isHeard);
}

TEST_F(Runs, BeginOnlyWithAMap) {
    Connect();
    const auto tell = [](int battle, std::shared_ptr<Msg::MapInfo> map) {
        Say<L2C_NoticePveBattleInfoCommand>([&](auto& notice) {
            notice.InstanceID = static_cast<uint32_t>(battle);
            notice.MapInfo = map;
        });
    };
    const auto map = std::make_shared<Msg::MapInfo>();
    tell(1001, nullptr);
    tell(999'999, map);
    EXPECT_FALSE(Run().MapInfo());
    Run().ReqLeaveTeam();
    Asked<C2L_LeaveTeamCommand>();  // no C2L_MapisOKCommand was sent before this request
    tell(1001, map);
    EXPECT_TRUE(Run().MapInfo());
    Asked<C2L_MapisOKCommand>();
}

// The server removes a fallen hero from the party; he still leads his followers.
TEST_F(Runs, AreStillLedByAHeroWhoFell) {
    using enum Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    constexpr int64_t kHero = 1, kFollower = 2, kFriend = 3;
    EnterAs(kHero);
    const auto unit = [](int64_t uuid) {
        auto data = std::make_shared<Msg::BattleUnitData>();
        data->Uuid = uuid;
        data->OwnerId = uuid == kFollower ? kHero : uuid;
        data->LeaderFlag = uuid == kHero;
        return data;
    };
    const auto tell = [&](auto type, int64_t who) {
        Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
            notice.UpdateType = type;
            notice.LeaderId = who;
            notice.Data = {unit(who)};
        });
    };
    Run().InitPveBattleInfo({1001, std::make_shared<Msg::MapInfo>(), {unit(kHero), unit(kFollower), unit(kFriend)}});
    tell(MemberDead, kHero);
    EXPECT_EQ(Run().UnitDatas().size(), 2u);
    EXPECT_TRUE(Run().IsLeader());
    tell(LeaderChange, kFriend);
    EXPECT_FALSE(Run().IsLeader());
}

// The party's windows list its members in their order, with the leader's mark and their health.
TEST_F(Runs, KnowThePartyAsItIsNow) {
    using enum Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    constexpr int kSkill = 101001;
    const auto unit = [](int64_t uuid, uint32_t health = 100) {
        auto data = std::make_shared<Msg::BattleUnitData>();
        data->Uuid = uuid;
        data->LeaderFlag = uuid == 1;
        data->UnitAttr = std::make_shared<Msg::UnitAttr>();
        data->UnitAttr->Hp = data->UnitAttr->MaxHp = health;
        data->Skill = {std::make_shared<Msg::SkillData>()};
        data->Skill.front()->SkillId = kSkill;
        return data;
    };
    using Members = std::vector<std::shared_ptr<Msg::BattleUnitData>>;
    const auto after = [](auto change, const Members& members, int64_t leader = 0) {
        Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
            notice.UpdateType = change;
            notice.LeaderId = leader;
            notice.Data = members;
        });
        std::string party;
        for (const auto& member : Run().UnitDatas())
            party += engine::Format(" {0}{1}:{2}", member->Uuid, member->LeaderFlag ? "*" : "", member->UnitAttr->Hp);
        return party;
    };
    Run().InitPveBattleInfo({1001, std::make_shared<Msg::MapInfo>(), {unit(1), unit(2), unit(3)}});
    auto& fighting = Game::Get<FightingController>();
    fighting.Continue(FightState(Run().UnitDatas(), {}));
    EXPECT_EQ(after(LeaderChange, {}, 2), " 1:100 2*:100 3:100");
    EXPECT_EQ(fighting.Fight()->Attackers()[1]->LeaderFlag, 1);
    fighting.LeaveFight();
    EXPECT_EQ(after(MemberAdd, {unit(4), unit(3)}), " 1:100 2*:100 3:100 4:100");
    EXPECT_EQ(after(MemberRemove, {unit(3)}), " 1:100 2*:100 4:100");
    EXPECT_EQ(after(MemberFormation, {unit(4), unit(1), unit(2)}), " 4:100 1:100 2*:100");
    EXPECT_EQ(after(MemberFixed, {unit(1, 60)}), " 4:100 1:60 2*:100");
    EXPECT_EQ(Run().GetUnitDataByUUID(1)->UnitAttr->MaxHp, 60u);
    Game::EventMgr().FireNow(FightingEvents::UpdateBattleUnitDataEvent{{unit(4, 30)}});
    EXPECT_EQ(after(MemberDead, {unit(1)}), " 4:30 2*:100");

    auto used = std::make_shared<Msg::SkillData>();
    used->SkillId = kSkill;
    used->InstanceCount = 5;
    Game::EventMgr().FireNow(FightingCtrlEvents::UpdateOwnerSkillInfo{2, {used}});
    EXPECT_EQ(Run().GetUnitDataByUUID(2)->Skill.front()->InstanceCount, 5);
}

TEST_F(Runs, TellTheirAimAtTheBeginningAndOnTheWay) {
    constexpr int kFight = 1001, kSearch = 1002, kRealm = 1012, kTreasure = 11001;  // rows of BattleBase
    const auto treasure = std::make_shared<Msg::MapInfo>();
    treasure->MapID = 102;
    treasure->TreasureData = std::make_shared<Msg::TreasureData>();
    struct Case {
        int battle;
        const char *title, *before, *after, *mark;
    };
    for (const Case& one : {Case{kFight, "副本任务", "赢得战斗(<color=#ce6642>1/3</color>)",
                                 "赢得战斗(<color=#57c9b5>3/3</color>)", "glyph_duel"},
                            {kSearch, "副本任务", "探索房间(<color=#ce6642>1/4</color>)",
                             "探索房间(<color=#57c9b5>3/4</color>)", "glyph_search"},
                            {kRealm, "秘境第2层", "打赢秘境守卫(<color=#ce6642>1/3</color>)",
                             "打赢秘境守卫(<color=#57c9b5>3/3</color>)", "glyph_duel"},
                            {kTreasure, "副本任务", "打赢宝藏的守卫(<color=#ce6642>1/3</color>)",
                             "打赢宝藏的守卫(<color=#57c9b5>3/3</color>)", "glyph_duel"}}) {
        const auto task = std::make_shared<Msg::TaskInfo>();
        task->Count = 1;
        task->MijingCurLevel = 2;
        Run().InitPveBattleInfo(
            {one.battle, one.battle == kTreasure ? treasure : std::make_shared<Msg::MapInfo>(), {}, task, 2});
        const auto* start = Open<PveStartWnd>();
        EXPECT_EQ(TextOf(start, "MissionText"), one.before);
        EXPECT_EQ(engine::VisibleLook(start->gameObject()->Find("MissionType")), one.mark);
        const auto* page = Open<FightMainWnd_Mission>();
        EXPECT_EQ(TextOf(page, "MysteryNum"), one.title);
        EXPECT_EQ(TextOf(page, "MissionText"), one.before);
        Say<L2C_PveNoticeUpdateInstanceInfoCommand>([](auto& notice) {
            notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Task;
            notice.TaskInfo = std::make_shared<Msg::TaskInfo>();
            notice.TaskInfo->Count = 3;
            notice.TaskInfo->IsFinish = true;
        });
        EXPECT_EQ(TextOf(page, "MissionText"), one.after);
        Frame(1);
        Frame(1);
        EXPECT_FALSE(start->IsVisible());
        Game::WindowsMgr().CloseWindow<FightMainWnd_Mission>();
    }

    // The next floor has an aim of its own.
    const auto* page = Open<FightMainWnd_Mission>();
    Say<L2C_NotifyPveEnterNextInstanceCommand>([](auto& notice) {
        notice.InstanceID = kSearch;
        notice.MapInfo = std::make_shared<Msg::MapInfo>();
        notice.TaskInfo = std::make_shared<Msg::TaskInfo>();
        notice.TaskInfo->Count = 1;
    });
    EXPECT_EQ(TextOf(page, "MysteryNum"), "副本任务");
    EXPECT_EQ(TextOf(page, "MissionText"), "探索房间(<color=#ce6642>1/4</color>)");
}

TEST_F(Runs, AskForWhatThePlayerWants) {
    Connect();
    Run().ReqPveBattle(1002);
    EXPECT_EQ(Asked<C2L_PveBattleCommand>().InstanceID, 1002u);
    Run().ReqMove(7);
    const auto step = Asked<C2L_MoveCommand>();
    EXPECT_EQ(step.Pos->XGrid, 7);
    EXPECT_TRUE(step.InRoom);
    Run().ReqEnterRoad(3);
    EXPECT_EQ(Asked<C2L_EnterRoadCommand>().RoadID, 3);
    Run().ReqEnterRoom(2);  // the party is still in a room: nothing is sent
    for (const int room : {4, 5}) {
        Say<L2C_NoticeEnterRoadCommand>();
        for (int time = 0; time < 2; ++time) Run().ReqEnterRoom(room);
        EXPECT_EQ(Asked<C2L_EnterRoomCommand>().RoomID, room);
        EXPECT_FALSE(Run().IsInRoom());
        Say<L2C_NoticeEnterRoomCommand>();
        EXPECT_TRUE(Run().IsInRoom());
    }
    Run().ReqPveFormation({4, 3, 2, 1});
    EXPECT_THAT(Asked<C2L_PveFormationCommand>().PlayerId, testing::ElementsAre(4, 3, 2, 1));
    Run().C2LJumpRoom(6);
    EXPECT_EQ(Asked<C2L_JumpRoomCommand>().RoomId, 6);
    Run().C2LSetMode(Msg::SetModeType::Hosting);
    EXPECT_EQ(Asked<C2L_SetModeCommand>().SetMode, Msg::SetModeType::Hosting);
    for (const int thing : {8, 9}) {
        Run().ReqTriggerMapObj(thing);
        EXPECT_EQ(Asked<C2L_TriggerMapObjCommand>().MapObjectID, thing);
        Run().ReqClearupMapObj(thing);
        const auto decided = Asked<C2L_ClearupMapObjCommand>();
        EXPECT_EQ(decided.MapObjectID, thing);
        EXPECT_EQ(decided.AttrTestType, Msg::AttrTestType::AttrTestBad);
    }
}

// In a team's run all fights have one speed, the abyss has no map to fly over, and the tutorial decides for the player.
TEST_F(Runs, BeginWithTheRulesOfTheirKind) {
    const auto& fighting = Game::Get<FightingController>();
    for (const auto& [battle, isTeam, isAbyss, isGuide] :
         {std::tuple{8001, true, true, false}, {1001, false, false, false}, {901, false, false, true}}) {
        Run().InitPveBattleInfo({battle, std::make_shared<Msg::MapInfo>()});
        EXPECT_EQ(fighting.isTeam, isTeam) << battle;
        EXPECT_EQ(fighting.isAbyss, isAbyss) << battle;
        EXPECT_EQ(fighting.isGuide, isGuide) << battle;
    }
}

TEST_F(Runs, TakeNothingAlongFromTheLastOne) {
    Connect();
    Begin();
    for (const std::vector<int>& powers : {std::vector{3001}, {3001, 3005}}) {
        Say<L2C_ChooseBuffListCommand>([&](auto& reply) { reply.BuffId = powers; });
        EXPECT_EQ(Run().BuffId(), powers);
    }
    Say<L2C_NoticeSettleInfoCommand>();
    EXPECT_TRUE(Run().IsOver());
    Run().isContinue = true;  // the player looks around further
    Begin();
    EXPECT_FALSE(Run().IsSettled() || Run().isContinue);
    EXPECT_TRUE(Run().BuffId().empty());
}

TEST_F(Runs, HaveRestsAndAMapForEachFloor) {
    Connect();
    Begin();
    Say<L2C_PveNoticeUpdateInstanceInfoCommand>([](auto& notice) {  // the party has rested
        notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Camp;
        notice.CampCount = 2;
    });
    Say<L2C_PveNoticeUpdateInstanceInfoCommand>([](auto& notice) {  // news that this client doesn't know
        notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType{2};
    });
    EXPECT_EQ(Run().CampLeftCount(), 2);
    EXPECT_TRUE(Run().TaskInfo());
    Say<L2C_NotifyOpenMapCommand>([](auto& notice) { notice.IsOpen = true; });
    EXPECT_TRUE(Run().MapInfo()->IsOpenMap);
    Say<L2C_NotifyPveEnterNextInstanceCommand>([](auto& notice) {
        notice.InstanceID = 1002;
        notice.MapInfo = std::make_shared<Msg::MapInfo>();
        notice.CampCount = 1;
    });
    EXPECT_EQ(Run().BattleID(), 1002);
    EXPECT_EQ(Run().CampLeftCount(), 1);
    EXPECT_FALSE(Run().MapInfo()->IsOpenMap);
}

TEST_F(Runs, AskTheLeaderWhetherAnotherMayLead) {
    Connect();
    for (const bool isYes : {true, false}) {
        Say<L2C_NotifyLeaderCommand>([](auto& notice) { notice.ApplyName = "阿云"; });
        auto* box = Game::WindowsMgr().FindWindow<MessageBoxWndCoolDown>();
        ASSERT_TRUE(Until([&] { return box->IsVisible(); }));
        EXPECT_THAT(engine::VisibleText(box->gameObject()),
                    testing::AllOf(testing::HasSubstr("阿云"), testing::HasSubstr("确定(15)")));
        isYes ? box->OnConfirm() : box->OnCancel();
        EXPECT_EQ(Asked<C2L_ReplyLeaderCommand>().Reply, isYes ? 0 : 1);
    }
}

TEST_F(Runs, LetTheHeroUseOneItemAtATime) {
    Connect();
    Run().ReqUseItem(2);
    EXPECT_EQ(Asked<C2L_PveUseItemCommand>().Slot, 2);
    Say<L2C_PveUseItemCommand>();
    Run().ReqUseItem(3);  // too soon: nothing is sent
    EXPECT_THAT(Tips(), testing::ElementsAre(testing::HasSubstr("道具冷却中")));
    Run().ReqSettleInfo();
    Asked<C2L_SettleInfoCommand>();
}

// Applies the fight mode that an answer names, even if it refuses, but ignores answers older than the last one. Fights
// outside of the run keep their mode.
TEST_F(Runs, AnAnswerThatWasOvertakenChangesNothing) {
    using enum Msg::SetModeType;
    auto& fighting = Game::Get<FightingController>();
    std::vector<Msg::SetModeType> told;
    fighting.TakeMode(EProcedureType::Pve, FullManual, [&](auto mode) { told.push_back(mode); });
    for (const auto& [mode, time, then] : {std::tuple{Hosting, 20, Hosting}, {SemiManual, 10, Hosting}}) {
        SetMode(mode, time);
        EXPECT_EQ(fighting.Mode(), then);
    }
    SetMode(FullManual, 30, 1);
    EXPECT_EQ(fighting.Mode(), FullManual);
    fighting.TakeMode(EProcedureType::WorldBoss, SemiManual, {});
    fighting.LeaveMode(EProcedureType::Pve);
    SetMode(Hosting, 40);
    EXPECT_EQ(fighting.Mode(), SemiManual);
    EXPECT_THAT(told, testing::ElementsAre(FullManual));
}

// An interrupted run continues, unless it was still loading or the server starts a new run.
TEST_F(Runs, BeginAnewUnlessTheSceneTakesUpTheLast) {
    using enum Msg::EPveBattleState;
    const auto& reenter = Game::Get<ReenterPveController>();
    const auto map = std::make_shared<Msg::MapInfo>();
    const auto goBack = [&](Msg::EPveBattleState state) {
        Say<L2C_ReenterLastPveBattleCommand>([&](auto& last) {
            last.InstanceID = 1001;
            last.MapInfo = map;
            last.State = state;
        });
    };
    const auto isHeard = [] {
        Say<L2C_NoticeMoveCommand>();
        return Game::Get<BattleQueue>().IsIdle();
    };
    goBack(PveLoading);
    EXPECT_FALSE(reenter.IsReenterPve());
    EXPECT_TRUE(isHeard());
    goBack(Fighting);
    EXPECT_TRUE(reenter.IsReenterPve());
    EXPECT_FALSE(isHeard());
    Say<L2C_NoticePveBattleInfoCommand>([&](auto& notice) {
        notice.InstanceID = 1001;
        notice.MapInfo = map;
    });
    EXPECT_FALSE(reenter.IsReenterPve());
    EXPECT_TRUE(isHeard());
}

TEST_F(Runs, AreGivenUpWhenThePlayerDoesNotComeBack) {
    Connect();
    const auto refuse = [] {
        auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        EXPECT_TRUE(box && Until([&] { return box->IsVisible(); }));
        box->OnCancel();
    };
    Game::Get<ReenterPveController>().ReqIsInPveBattle();
    Asked<C2L_IsInPveBattleCommand>();
    Asked<C2L_IsInPvpBattleCommand>();
    Say<L2C_IsInPveBattleCommand>();
    refuse();
    Asked<C2L_CancelPveBattleCommand>();
    Say<L2C_IsInPvpBattleCommand>();
    refuse();
    Asked<C2L_CancelPvpBattleCommand>();
}

TEST_F(Runs, AreTakenUpAsTheyWere) {
    constexpr int64_t kHero = 1;
    EnterAs(kHero);
    Connect();
    Say<L2C_ReenterLastPveBattleCommand>([](auto& last) {
        last.InstanceID = 1001;
        last.MapInfo = std::make_shared<Msg::MapInfo>();
        last.State = Msg::EPveBattleState::Fighting;
        last.CampCount = 2;
        last.TaskInfo = std::make_shared<Msg::TaskInfo>();
        last.TaskInfo->Count = 1;
        last.Teammates = {std::make_shared<Msg::BattleUnitData>()};
        last.Teammates.front()->Uuid = kHero;
        last.Teammates.front()->SetMode = Msg::SetModeType::Hosting;
    });
    EXPECT_EQ(Run().CampLeftCount(), 2);
    EXPECT_EQ(Run().TaskInfo()->Count, 1);
    Asked<C2L_MapisOKCommand>();
    EXPECT_EQ(Game::Get<FightingController>().Mode(), Msg::SetModeType::Hosting);
}

// A request goes on waiting while its answer waits in the BattleQueue, but not if the server has skipped the request.
TEST_F(Runs, KeepTheWaitForAnAnswerThatHasNotHadItsTurn) {
    Connect();
    Requests::Wait food, road;
    food.Begin(3);
    SendCommand<C2L_PveUseItemCommand>();
    road.Begin(3);
    SendCommand<C2L_EnterRoadCommand>();
    Game::Get<BattleQueue>().Block(true);
    Say<L2C_PveUseItemCommand>();
    Frame(4);
    Say<L2C_RspGameServerTimeClock>();
    EXPECT_TRUE(food.IsOn());
    EXPECT_FALSE(road.IsOn());
    const Answers told(Requests::TellLate, [] { ADD_FAILURE() << "the line is not to blame"; });
    food.TellIfLate();
    Game::Get<BattleQueue>().Block(false);
    EXPECT_FALSE(food.IsOn());
}

// The client asks for the settlement once, after the player has closed the rewards, even if the server reports the met
// aim twice.
TEST_F(Runs, AskForTheSettlementOnceTheAimIsMet) {
    Connect();
    const auto* rewards = Open<RewardWnd>(RewardWnd::Received{std::make_shared<Msg::ItemData>()});
    for (const bool isFinished : {false, true, true})
        Say<L2C_PveNoticeUpdateInstanceInfoCommand>([&](auto& notice) {
            notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Task;
            notice.TaskInfo = std::make_shared<Msg::TaskInfo>();
            notice.TaskInfo->IsFinish = isFinished;
        });
    Frame();
    EXPECT_TRUE(rewards->IsVisible());
    Run().C2LOpenMap();
    Asked<C2L_OpenMapCommand>();  // nothing was asked before: the player still looks at the rewards
    Game::WindowsMgr().CloseWindow<RewardWnd>();
    Frame();
    Asked<C2L_SettleInfoCommand>();
    EXPECT_EQ(Game::Get<FightingController>().Mode(), Msg::SetModeType::SemiManual);

    // A player who looks around further isn't asked again.
    Say<L2C_SettleInfoCommand>();
    Run().isContinue = true;
    Run().SettleWhenDone();
    Frame();
    Run().ReqLeaveTeam();
    Asked<C2L_LeaveTeamCommand>();
}

// A fight that the player has left is still under way when the server refuses to let him go.
TEST_F(Runs, GoOnWithTheFightThatThePlayerMayNotLeave) {
    Connect();
    Begin();
    const auto refuse = [] { Say<L2C_LeaveTeamCommand>([](auto& reply) { reply.Result = 1; }); };
    Run().ReqLeaveTeam();  // nobody fights: there is nothing to go back to
    Asked<C2L_LeaveTeamCommand>();
    refuse();
    Game::Get<FightingController>().Continue(FightState(Msg::FightInfoDef()));
    Run().ReqLeaveTeam();
    Asked<C2L_LeaveTeamCommand>();
    EXPECT_FALSE(Run().IsFighting());
    refuse();
    EXPECT_THAT(Unread(), testing::IsEmpty()) << "the player still reads why";
    Frame(2);
    Asked<C2L_IsInPveBattleCommand>();
}

// The player may leave the second time, or the fight ends by itself.
TEST_F(Runs, EndWithTheSettlementAlsoAfterARefusal) {
    Connect();
    for (const std::vector<int>& results : {std::vector{1, 0}, {1}}) {
        Begin();
        Game::Get<FightingController>().Continue(FightState(Msg::FightInfoDef()));
        for (const int result : results) {
            Run().ReqLeaveTeam();
            Asked<C2L_LeaveTeamCommand>();
            Say<L2C_LeaveTeamCommand>([result](auto& reply) { reply.Result = result; });
        }
        Say<L2C_NotifyMijingSettleInfoCommand>();
        Frame(2);
        EXPECT_THAT(Unread(), testing::IsEmpty()) << "he sorts his loot";
    }
}

// The question whether to go back into a run is asked again after it was closed with its scene. Its button still works
// after a reconnection.
TEST_F(Runs, AreAskedForInEveryTownAnew) {
    auto& reenter = Game::Get<ReenterPveController>();
    const auto ask = [&] {
        reenter.ReqIsInPveBattle();
        Say<L2C_IsInPveBattleCommand>();
        return Until([] { return Game::WindowsMgr().FindWindow<MessageBoxWnd>()->IsVisible(); });
    };
    EXPECT_TRUE(ask());
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
    EXPECT_TRUE(ask());
    reenter.Reset();
    Connect();
    ComeToRest();
    const auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    Click(box->gameObject()->Find("Button_Mid"));
    Asked<C2L_ReenterLastPveBattleCommand>();

    // The run is over by now: a box tells the player.
    Say<L2C_ReenterLastPveBattleCommand>();
    EXPECT_TRUE(box->IsVisible());
    Game::WindowsMgr().CloseWindow<MessageBoxWnd>();
    Say<L2C_LastPvpBattleInfoCommand>();
    EXPECT_TRUE(box->IsVisible());
}

}  // namespace VurHotfixRunTime
