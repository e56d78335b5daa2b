// Plays the scene of a dungeon run with everything that belongs to it; the server may say anything.
#include "battle/PlayerData.h"
#include "battle/dungeon/PVEGameBuilder.h"
#include "battle/dungeon/camp/PveCampController.h"
#include "battle/dungeon/map/MapHelper.h"
#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/dungeon/objects/AttrTestChooseWnd.h"
#include "battle/dungeon/objects/DivinationWnd.h"
#include "battle/dungeon/objects/PveChooseWnd.h"
#include "battle/dungeon/objects/Tips_MysteryMerchantWnd.h"
#include "battle/dungeon/objects/TrialSelectWnd.h"
#include "battle/dungeon/objects/TriggerSceneObjWnd.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainBaseWnd.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/FormationWnd.h"
#include "battle/hud/map/MiniMapWnd.h"
#include "battle/hud/pages/FightMainWnd_PveCamp.h"
#include "battle/hud/tips/Tips_FightMonsterWnd.h"
#include "battle/hud/tips/UseTipsWnd.h"
#include "battle/run/PveBattleController.h"
#include "battle/settlement/PveInstanceFinishWnd.h"
#include "battle/settlement/PveInstanceFinishWnd_Countdown.h"
#include "battle/settlement/RewardWnd.h"
#include "clock/HeartBeatController.h"
#include "engine/journey/Sight.h"
#include "features/character/CharacterDataController.h"
#include "features/character/LevelUpWnd.h"
#include "features/chat/ChatEvent.h"
#include "features/chat/ChatMessage.h"
#include "features/chat/TeamRadioWnd.h"
#include "features/guide/GuideController.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/Chat.h"
#include "protocol/FightCommands.h"
#include "protocol/Items.h"
#include "protocol/PVECampCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/Units.h"
#include "rules/StateKind.h"
#include "scenes/procedures/ProcedureBase.h"
#include "support/Noise.h"
#include "support/Seen.h"
#include "support/ServerFixture.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Texts.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "world/ExtraParams.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationComponent.h"
#include "world/units/UnitBuffComponent.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kOwn = 3, kFollower = 4;  // the party's units
constexpr int64_t kAllGuides = -1;          // seen already: no guide covers the screen or ends an automatic run

template <class Piece>
void PutThings(Piece& piece, int& last) {
    for (const uint32_t kind : {21u, 30u, 10u}) {  // rows of SceneObjectBase
        auto object = piece.Obstacles.emplace_back(std::make_shared<Msg::MapObjectData>());
        object->MapObjectID = ++last;
        object->SceneObjectID = kind;
        object->Pos = std::make_shared<Msg::MapPosition>();
        object->Pos->XGrid = 4 * last;
    }
}

// Builds a map of two rooms and the road between them.
std::shared_ptr<Msg::MapInfo> Map() {
    auto map = std::make_shared<Msg::MapInfo>();
    map->MapID = 101;
    map->BornRoomID = 1;
    int last = 0;
    for (const int id : {1, 2}) {
        auto room = map->Rooms.emplace_back(std::make_shared<Msg::MapRoomData>());
        room->RoomID = id;
        room->Direction2RoadID[id] = 1;
        room->Direction2RoomID[id] = 3 - id;
        PutThings(*room, last);
    }
    auto road = map->Roads.emplace_back(std::make_shared<Msg::MapRoadData>());
    road->RoadID = 1;
    road->SectionNum = 3;
    PutThings(*road, last);
    return map;
}

// Tells the game that the player is in a run.
struct InARun final : ProcedureBase {
    InARun() : ProcedureBase(EProcedureType::Pve) {}
};

class RunScene : public ServerFixture {
protected:
    void SetUp() override {
        ServerFixture::SetUp();
        LoadProducts();
        Game::ProcedureMgr().Initialize(Game::FsmMgr());
        Game::ProcedureMgr().AddProcedure<InARun>();
        Game::ProcedureMgr().StartProcedure<InARun>();
        std::filesystem::create_directory_symlink(Products() / "skill", folder / "products/RunTimeResources/skill");
        CommandHelper::Init();
        ExtraParams::Init(ExtraParamBaseManager::instance().Get(0));
        CameraHelper::Init(Copy("MainCamera"));
        CameraHelper::InitHudCamera(Copy("HUD"));
        EnterAs(kOwn);
        Game::Get<CharacterDataController>().SetGuideFlag(kAllGuides);
        Begin();
    }
    void TearDown() override {
        scene.Release();
        ExtraParamBase none;  // resets the values to those before the tables are read
        none.ActionCameraViewRotate = 5;
        ExtraParams::Init(&none);
        ServerFixture::TearDown();
    }
    // Begins a new run, in whatever state the last one was.
    void Begin() {
        scene.Release();
        Say<L2C_NoticePveBattleInfoCommand>([](auto& notice) {
            notice.InstanceID = 1001;
            notice.MapInfo = Map();
            for (const int64_t id : {kOwn, kFollower}) {
                auto unit = notice.Teammates.emplace_back(std::make_shared<Msg::BattleUnitData>());
                unit->Uuid = id;
                unit->UnitId = id == kOwn ? 1010 : 2001;
                unit->LeaderFlag = id == kOwn;
                unit->UnitAttr = std::make_shared<Msg::UnitAttr>();
                unit->UnitAttr->Hp = unit->UnitAttr->MaxHp = 100;
            }
        });
        const auto loaded = scene.PreLoadRes();
        ASSERT_TRUE(Until([&] { return loaded.Done(); }));
        Game::WindowsMgr().ShowWindow<FightMainBaseWnd>(&scene);
        scene.Start();
        ASSERT_TRUE(Until([this] { return scene.CurrentStatus() == PVEGameBuilder::EStatus::Normal; }));
    }
    void Play(float seconds) {
        constexpr float kFrame = 0.05f;
        for (float passed = 0; passed < seconds; passed += kFrame) {
            scene.Update(kFrame);
            Frame(kFrame);
        }
    }
    // Plays until all messages were shown, and closes the windows that they open.
    void Settle() {
        const auto& queue = Game::Get<BattleQueue>();
        for (int second = 0; second < 60 && !queue.IsIdle(); ++second) {
            Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain);
            Until([] { return !engine::RealWait::Any(); });  // waits for files that load in the background
            Play(1);
        }
    }

    void StartFight() {
        Say<L2C_NoticeStartFightCommand>([](auto& notice) {
            notice.FightInfo = std::make_shared<Msg::FightInfoDef>();
            notice.FightInfo->Attacker = std::make_shared<Msg::FighterInfoDef>();
            notice.FightInfo->Attacker->BattleUnitDatas = Game::Get<PveBattleController>().UnitDatas();
        });
        Settle();
    }

    static void SetMode(Msg::SetModeType mode) { Game::Get<FightingController>().OnSetMode(EProcedureType::Pve, mode); }
    // Touches a unit, and lets some time pass.
    void Touch(const Unit& unit, float seconds) {
        const engine::Vec3 body = unit.TouchNodeGo()->Position() + engine::Vec3{0, 0.4f, 0};  // above the feet
        engine::Input::Press(GameDefine::CurrentCamera->WorldToScreen(body).Flat());
        Play(0.1f);
        engine::Input::Release();
        Play(seconds);
    }

    // Tells the client that the leader has touched an object, and returns the window that now asks the whole team.
    template <class Window>
    Window* AskTeam(Msg::L2C_NoticeTriggerMapObj::Types::ClearType kind) {
        Say<L2C_NoticeTriggerMapObjCommand>([kind](auto& notice) {
            notice.MapObjectID = 1;
            notice.ClearType = kind;
        });
        Until([this] { return IsShown<Window>(); });
        return Game::WindowsMgr().FindWindow<Window>();
    }
    template <class Window>
    bool IsShown() {
        const auto* window = Game::WindowsMgr().FindWindow<Window>();
        return window && window->IsVisible();
    }
    // Returns how each room looks on the map of this window.
    std::vector<std::string> Rooms(const std::string& window) {
        Play(1.5f);
        std::vector<std::string> looks;
        for (const auto* room : engine::FindVisible(window + "/Room")) looks.push_back(engine::VisibleLook(room));
        return looks;
    }
    // Lets the party rest, with the strength for so many actions.
    void Camp(int actions) {
        Say<L2C_NotifyPveCampStartCommand>([actions](auto& notice) {
            notice.ActionPoint = actions;
            notice.Skill = {std::make_shared<Msg::SkillData>()};
            notice.Skill.front()->SkillId = kCampSkill;
            notice.Skill.front()->BattleCount = 2;
            notice.Skill.front()->Level = 1;
            notice.Time = HeartBeatController::MSecond() + 90'000;
        });
        Settle();
    }
    static constexpr int kCampSkill = 101011;  // a row of SkillBase

    template <class Page>
    void StaysOutOfFight() {
        ASSERT_TRUE(Until([this] { return IsShown<Page>(); }));
        Connect();
        StartFight();
        EXPECT_FALSE(PveBattleController::IsFighting());
        EXPECT_EQ(scene.CurrentStatus(), PVEGameBuilder::EStatus::Normal);
        EXPECT_TRUE(IsShown<Page>());
        Asked<C2L_LeaveTeamCommand>();  // the player leaves, so that his team doesn't wait for him
        Game::WindowsMgr().CloseWindow<Page>();
    }

    PVEGameBuilder scene;
};

}  // namespace

TEST_F(RunScene, GoesOnWhateverANoticeHolds) {
    constexpr uint8_t kModules[]{5, 6, 20};  // numbers of the modules for runs, fights and camps
    std::vector<std::string> notices;        // the first two bytes of each notice
    for (const auto commands : CommandRegistration::All())
        for (const CommandInfo& command : commands)
            if (command.direction == CommandDirection::Response &&
                std::ranges::find(kModules, command.first) != std::end(kModules))
                notices.push_back({static_cast<char>(command.first), static_cast<char>(command.second)});
    std::mt19937 dice(11);
    for (int run = 0; run < 30; ++run) {
        std::ranges::shuffle(notices, dice);
        for (const std::string& notice : notices) {
            const std::string bytes = notice + Noise(dice, 3);
            BufferReader reader(bytes);
            CommandHelper::Process(reader);
            Play(0.1f);
        }
        Say<L2C_NoticeEndFightCommand>();  // ends a fight that a notice may have begun
        Settle();
        ASSERT_TRUE(Game::Get<BattleQueue>().IsIdle()) << "after run " << run;
        Begin();
    }
}

// Notices come late, twice or too early: the party stands where the server has it, and no unit is doubled.
TEST_F(RunScene, StandsWhereTheServerSaysWhateverTheOrder) {
    constexpr int kCell = 14, kThing = 2;
    const auto atCell = [](int cell) {
        auto place = std::make_shared<Msg::MapPosition>();
        place->XGrid = cell;
        return place;
    };
    Play(1);
    Say<L2C_NoticeMoveCommand>([&](auto& notice) {  // the road's own notice is still on its way
        notice.CurrentRoomId = -1;
        notice.CurrentRoadId = 1;
        notice.Pos = atCell(kCell);
    });
    EXPECT_EQ(scene.Map().CurrentRoadID(), 1);
    for (int time = 0; time < 2; ++time)
        Say<L2C_NoticeEnterRoadCommand>([&](auto& notice) {
            notice.RoadID = notice.FormRoomID = 1;
            notice.ToRoomID = 2;
            notice.InitPos = atCell(kCell);
        });
    for (int time = 0; time < 2; ++time)
        Say<L2C_PveNoticeUpdateMembersCommand>([](auto& notice) {
            notice.Data = {std::make_shared<Msg::BattleUnitData>()};
            notice.Data[0]->Uuid = 5;
            notice.Data[0]->UnitId = 2001;
            notice.Data[0]->UnitAttr = std::make_shared<Msg::UnitAttr>();
        });
    for (int time = 0; time < 2; ++time)
        Say<L2C_NoticeEnterRoomCommand>([&](auto& notice) {
            notice.RoomID = 1;
            notice.InitPos = atCell(kCell);
        });
    for (int time = 0; time < 2; ++time)
        Say<L2C_NoticeClearupMapObjCommand>([](auto& notice) { notice.MapObjectID = kThing; });
    Say<L2C_ClearupMapObjCommand>();
    Settle();
    EXPECT_EQ(scene.Map().CurrentRoomID(), 1);
    EXPECT_EQ(scene.Party().Count(), 3);
    EXPECT_TRUE(scene.Map().GetMapObjDataByID(kThing)->IsDestroy);
    EXPECT_EQ(scene.CurrentStatus(), PVEGameBuilder::EStatus::Normal);
}

// A party that has walked to the left looks to the right again on the next road.
TEST_F(RunScene, LooksAheadWhereverItWalkedBefore) {
    const engine::Node* leader = scene.Party().FirstUnit()->Transform();
    for (const int cell : {10, 4}) {
        Say<L2C_NoticeMoveCommand>([cell](auto& notice) {
            notice.CurrentRoomId = 1;
            notice.CurrentRoadId = -1;
            notice.Pos = std::make_shared<Msg::MapPosition>();
            notice.Pos->XGrid = cell;
        });
        Play(3);
    }
    ASSERT_NEAR(leader->LocalEulerAngles().y, 180, 1);
    Say<L2C_NoticeEnterRoadCommand>([](auto& notice) {
        notice.RoadID = notice.FormRoomID = 1;
        notice.ToRoomID = 2;
    });
    Settle();
    EXPECT_NEAR(leader->LocalEulerAngles().y, 0, 1);
}

// Nothing stands in the way of a fight: no window, no chest. Afterwards everything is back.
TEST_F(RunScene, ClearsTheStageForAFight) {
    const auto hasChest = [] { return Sees("obj_chest"); };
    const auto* order = Open<FormationWnd>();
    const float before = scene.Party().FirstUnit()->Position().x;
    EXPECT_TRUE(hasChest());
    StartFight();
    EXPECT_FALSE(order->IsVisible() || hasChest());
    EXPECT_NE(scene.Party().FirstUnit()->Position().x, before) << "it stands in the middle of the room";
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    EXPECT_TRUE(hasChest());
    EXPECT_EQ(scene.Party().FirstUnit()->AnimationComponent()->AnimationName(), "idle_nat");
}

TEST_F(RunScene, GoesDownToTheNextFloor) {
    Connect();
    Play(1);
    const auto* order = Open<FormationWnd>();
    Say<L2C_NotifyPveEnterNextInstanceCommand>([](auto& notice) {
        notice.InstanceID = 1002;
        notice.MapInfo = Map();
        notice.CampCount = 2;
        notice.IsInRoom = true;
        notice.RoomID = 2;
        notice.Pos = std::make_shared<Msg::MapPosition>();
        notice.Pos->XGrid = 6;
    });
    Play(2);
    EXPECT_FALSE(order->IsVisible());
    EXPECT_EQ(scene.Map().CurrentRoomID(), 2);
    EXPECT_EQ(MapHelper::Position2Grid(scene.Party().HeadUnitPos()), 6);
    EXPECT_EQ(Reads("Button_Camp/Text_LeftCount"), "2");
    SkipTo<C2L_MapisOKCommand>();
    Say<L2C_NotifyPveEnterNextInstanceCommand>([](auto& notice) {
        notice.InstanceID = 1001;
        notice.MapInfo = Map();
        notice.RoadID = notice.FromRoomID = 1;
        notice.ToRoomID = 2;
    });
    Play(2);
    EXPECT_EQ(scene.Map().CurrentRoadID(), 1);
}

TEST_F(RunScene, WhoLeavesInAFightStaysNoLongerThanIt) {
    const auto team = Game::Get<PveBattleController>().UnitDatas();
    StartFight();
    Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::MemberRemove;
        notice.Data = {team.back()};
    });
    Say<L2C_NoticeRoundReportCommand>([](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(); });
    Settle();
    EXPECT_EQ(scene.Party().Count(), 2);
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    EXPECT_EQ(scene.Party().Count(), 1);
}

// Who joins during a fight stays out of it, and walks with the party afterwards; he may even lead it.
TEST_F(RunScene, WhoJoinsInAFightWalksAlongAfterIt) {
    using enum Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    constexpr int64_t kNewcomer = 5;
    StartFight();
    for (const auto change : {MemberAdd, LeaderChange})
        Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
            notice.UpdateType = change;
            notice.LeaderId = kNewcomer;
            if (change != MemberAdd) return;
            auto& unit = *notice.Data.emplace_back(std::make_shared<Msg::BattleUnitData>());
            unit.Uuid = kNewcomer;
            unit.UnitId = 1020;
            unit.UnitAttr = std::make_shared<Msg::UnitAttr>();
            unit.UnitAttr->Hp = unit.UnitAttr->MaxHp = 100;
        });
    Settle();
    EXPECT_EQ(scene.Party().Count(), 2);
    Say<L2C_NoticeRoundReportCommand>([](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(); });
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    EXPECT_EQ(scene.Party().Count(), 3);
    ASSERT_TRUE(scene.Party().LastUnit());
    EXPECT_EQ(scene.Party().LastUnit()->UUID(), kNewcomer);
    EXPECT_TRUE(Game::Get<PveBattleController>().GetUnitDataByUUID(kNewcomer)->LeaderFlag);
}

TEST_F(RunScene, WhoJoinsAsAFightEndsStandsInThePartyOnce) {
    StartFight();
    Say<L2C_NoticeRoundReportCommand>([](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(); });
    Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::MemberAdd;
        auto& unit = *notice.Data.emplace_back(std::make_shared<Msg::BattleUnitData>());
        unit.Uuid = 5;
        unit.UnitId = 1020;
        unit.UnitAttr = std::make_shared<Msg::UnitAttr>();
        unit.UnitAttr->Hp = unit.UnitAttr->MaxHp = 100;
    });
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    EXPECT_EQ(scene.Party().Count(), 3);
}

TEST_F(RunScene, TakesABeatenMonsterOffTheMap) {
    const auto& things = Game::Get<PveBattleController>().MapInfo()->Rooms[0]->Obstacles;
    things[0]->IsDestroy = things[1]->IsDestroy = true;  // only the monster is left in the party's room
    Play(1.5f);
    const auto icons = [] { return engine::FindVisible("FightMainWnd_MiniMap/MapIcon").size(); };
    const size_t before = icons();
    StartFight();
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    EXPECT_EQ(icons() + 1, before);
}

TEST_F(RunScene, TellsWhoLeadsAndWhoLeaves) {
    using enum Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    const auto other = Game::Get<PveBattleController>().UnitDatas().back();
    const std::string name = scene.Party().GetUnit(other->Uuid)->Name();
    other->Name = name;
    for (const auto& [change, words] : {std::pair{LeaderChange, "队长"}, {MemberRemove, "离开了队伍"}}) {
        Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
            notice.UpdateType = change;
            notice.LeaderId = other->Uuid;
            notice.Data = {other};
        });
        Play(0.5f);
        const auto* tips = Game::WindowsMgr().FindWindow<TipsWnd>();
        ASSERT_TRUE(tips && tips->IsVisible()) << words;
        EXPECT_THAT(engine::VisibleText(tips->gameObject()),
                    testing::AllOf(testing::HasSubstr(name), testing::HasSubstr(words)));
    }
}

TEST_F(RunScene, WhoGetsUpAfterAFightWalksWhereHeDid) {
    const auto team = Game::Get<PveBattleController>().UnitDatas();
    StartFight();
    Say<L2C_NoticeRoundReportCommand>([](auto& notice) {
        notice.RoundReport = std::make_shared<Msg::RoundReport>();
        auto& end = *notice.RoundReport->Ends.emplace_back(std::make_shared<Msg::EndReport>());
        auto& wound = *end.Buffs.emplace_back(std::make_shared<Msg::BuffReport>());
        wound.TargetUUID = kOwn;
        wound.IsDead = true;
    });
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    ASSERT_EQ(scene.Party().Count(), 1);
    Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::MemberFixed;
        notice.Data = {team.front()};
    });
    Settle();
    ASSERT_EQ(scene.Party().Count(), 2);
    EXPECT_EQ(scene.Party().FirstUnit()->UUID(), kOwn);
}

TEST_F(RunScene, StandsInARowAgainAfterTheCamp) {
    const auto places = [this] {
        std::vector<float> all;
        for (const auto& unit : scene.Party().Units()) all.push_back(unit->Position().x);
        return all;
    };
    const auto before = places();
    Say<L2C_NotifyPveCampStartCommand>();
    Settle();
    ASSERT_EQ(scene.CurrentStatus(), PVEGameBuilder::EStatus::Camp);
    ASSERT_NE(places(), before);
    EXPECT_TRUE(scene.Party().FirstUnit()->GetActionGo("103")->ActiveInHierarchy()) << "it sits by the fire";
    const engine::Node* camp = engine::Scene::Find("PveCampRoot(Clone)");
    ASSERT_TRUE(camp);
    EXPECT_TRUE(camp->ActiveSelf());
    const auto hasPage = [] { return Sees("FightMainWnd_Camp"); };
    Play(0.1f);
    EXPECT_TRUE(Until(hasPage));
    Say<L2C_NotifyPveCampStopCommand>();
    EXPECT_EQ(places(), before);
    EXPECT_FALSE(camp->ActiveSelf());
    EXPECT_FALSE(scene.Party().FirstUnit()->GetActionGo("103")->ActiveInHierarchy());
    EXPECT_FALSE(hasPage());
}

TEST_F(RunScene, TellsWhoDoesWhatInTheCamp) {
    Camp(12);
    Play(0.2f);
    const auto* page = Game::WindowsMgr().FindWindow<FightMainWnd_PveCamp>();
    ASSERT_TRUE(page && Until([page] { return page->IsVisible(); }));
    EXPECT_EQ(TextOf(page, "Text_ActionPoint"), "12");
    EXPECT_THAT(Game::Get<PveCampController>().Time, testing::AllOf(testing::Gt(0), testing::Lt(90)));
    Say<L2C_PveCampUseSkillCommand>([](auto& reply) {
        reply.SkillId = kCampSkill;
        reply.ActionPoint = 1;
        reply.SkillUseCount = 1;
    });
    EXPECT_EQ(Game::Get<PveCampController>().ActionPoint, 1);
    EXPECT_EQ(Game::Get<PveCampController>().CampSkillList.front()->BattleCount, 1);
    EXPECT_EQ(TextOf(page, "Text_ActionPoint"), "1");
    Say<L2C_NotifyPveCampOperCommand>([](auto& notice) {
        notice.Uuid = kFollower;
        notice.SkillId = kCampSkill;
        auto& strength = *notice.Buffs.emplace_back(std::make_shared<Msg::BuffReport>());
        strength.TargetUUID = kOwn;
        strength.BuffUUID = 6;
        strength.ResultType = StateKind::Recovery;
    });
    EXPECT_THAT(engine::VisibleText(CameraHelper::HudPopupCanvasRootGo),
                testing::AllOf(testing::HasSubstr(scene.Party().GetUnit(kFollower)->Name()),
                               testing::HasSubstr(SkillBaseManager::instance().Find(kCampSkill)->Name)));
    Play(4);
    EXPECT_TRUE(scene.Party().GetUnit(kOwn)->BuffComponent()->GetBuffDataByID(6));
    Say<L2C_NotifyPveCampStopCommand>();
    EXPECT_FALSE(Game::Get<PveCampController>().IsCamping);
}

// The player touches whom a skill or a meal is for. Whoever may get it glows until it is eaten or put away.
TEST_F(RunScene, GivesInTheCampToWhomThePlayerTouches) {
    Camp(1);                                         // just enough for one skill
    Until([] { return !engine::RealWait::Any(); });  // the figures load in the background
    Play(1.5f);
    Connect();
    const Unit& follower = *scene.Party().GetUnit(kFollower);
    const auto* skill = SkillBaseManager::instance().Find(kCampSkill);
    Game::EventMgr().FireNow(PveCampWndEvent::SelectSkillEvent{skill});
    Touch(follower, 1);
    const auto helped = Asked<C2L_PveCampUseSkillCommand>();
    EXPECT_EQ(std::pair(helped.SkillId, helped.PlayerId), std::pair(kCampSkill, kFollower));
    Say<L2C_PveCampUseSkillCommand>([](auto& reply) { reply.ActionPoint = 0; });
    Game::EventMgr().FireNow(PveCampWndEvent::SelectSkillEvent{skill});
    Touch(follower, 1);  // nobody has the strength any more: nothing is sent
    EXPECT_THAT(engine::VisibleText(Game::WindowsMgr().FindWindow<TipsWnd>()->gameObject()),
                testing::HasSubstr("行动点不足"));
    Carry({{2, 106101}});
    Game::EventMgr().FireNow(FightMainBagWndEvent::SelectItemEvent{2});
    Touch(follower, 1);
    const auto fed = Asked<C2L_PveCampUseItemCommand>();
    EXPECT_EQ(std::pair(fed.Slot, fed.DstPlayerId), std::pair(2, kFollower));
    const auto glows = [&] {
        return follower.HudFlagComponent()->Flag()->Instance()->Find("Image_Highlight")->ActiveSelf();
    };
    Play(0.5f);
    EXPECT_TRUE(glows());
    Game::WindowsMgr().CloseWindow<UseTipsWnd>();
    Play(0.2f);
    EXPECT_FALSE(glows());
}

TEST_F(RunScene, AsksNobodyAnyMoreWhenTheLeaderGoesOn) {
    using enum Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    AskTeam<TriggerSceneObjWnd>(Direct);
    AskTeam<PveChooseWnd>(Choose);
    ASSERT_TRUE(IsShown<TriggerSceneObjWnd>() && IsShown<PveChooseWnd>());
    Say<L2C_NoticeEnterRoadCommand>([](auto& notice) {
        notice.RoadID = notice.FormRoomID = 1;
        notice.ToRoomID = 2;
    });
    EXPECT_FALSE(IsShown<TriggerSceneObjWnd>() || IsShown<PveChooseWnd>());
}

TEST_F(RunScene, AsksForTheNextFloorNoLongerThanItCanBeEntered) {
    AskTeam<MessageBoxWnd>(Msg::L2C_NoticeTriggerMapObj::Types::ClearType::Floor);
    ASSERT_TRUE(IsShown<MessageBoxWnd>());
    StartFight();
    EXPECT_FALSE(IsShown<MessageBoxWnd>());
}

// A settlement that comes in a fight is shown after it. If the team goes on before this player answers, he goes along.
TEST_F(RunScene, GoesOnWithTheOthersAfterTheSettlement) {
    const auto& run = Game::Get<PveBattleController>();
    StartFight();
    Say<L2C_NoticeSettleInfoCommand>([](auto& notice) { notice.TimeStamp = HeartBeatController::MSecond() + 30'000; });
    EXPECT_TRUE(run.IsSettled()) << "nobody asks for it again";
    Play(1);
    EXPECT_FALSE(IsShown<PveInstanceFinishWnd_Countdown>());
    Say<L2C_NoticeEndFightCommand>();
    ASSERT_TRUE(Until([this] { return IsShown<PveInstanceFinishWnd_Countdown>(); }));
    EXPECT_TRUE(run.IsOver());
    Connect();
    Say<L2C_NoticeEnterRoadCommand>([](auto& notice) {
        notice.RoadID = notice.FormRoomID = 1;
        notice.ToRoomID = 2;
    });
    EXPECT_FALSE(IsShown<PveInstanceFinishWnd_Countdown>());
    EXPECT_FALSE(run.IsOver());
    Asked<C2L_Back2PveCommand>();
    MessageBoxWnd::ShowMsgBox(EStyle::All, "onwards?");
    Say<L2C_Back2PveCommand>();
    EXPECT_TRUE(IsShown<MessageBoxWnd>()) << "the answer closes nothing that he sees by then";
}

TEST_F(RunScene, WhoSortsHisLootSeesNoFightThatOthersBegin) {
    Say<L2C_NoticeSettleInfoCommand>();
    StaysOutOfFight<PveInstanceFinishWnd>();
    Say<L2C_NoticeSettleInfoCommand>([](auto& notice) { notice.IsAbyss = true; });
    StaysOutOfFight<AbyssFinishWnd>();
    Say<L2C_NoticeSettleInfoCommand>([](auto& notice) { notice.IsTreasure = true; });
    StaysOutOfFight<InfiniteFinishWnd>();
    Say<L2C_NotifyMijingSettleInfoCommand>();
    StaysOutOfFight<PveMysteryFinishWnd>();
}

// A player who runs from a fight after the aim is met has nothing more to do in the run: he leaves it.
TEST_F(RunScene, WhoRunsFromAFightAfterTheAimLeavesForGood) {
    for (const bool isTold : {true, false}) {  // whether the settlement comes before the escape
        SCOPED_TRACE(isTold);
        Begin();
        Say<L2C_PveNoticeUpdateInstanceInfoCommand>([](auto& notice) {
            notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Task;
            notice.TaskInfo = std::make_shared<Msg::TaskInfo>();
            notice.TaskInfo->IsFinish = true;
        });
        StartFight();
        Connect();
        const auto settle = [] {
            Say<L2C_NoticeSettleInfoCommand>([](auto& notice) {
                notice.InterfaceStatus = Msg::L2C_NoticeSettleInfo::Types::InterfaceStatus::IsSuccess;
                notice.TimeStamp = HeartBeatController::MSecond() + 30'000;
            });
        };
        if (isTold) settle();
        Click(Game::WindowsMgr().FindWindow<FightMainBaseWnd>()->gameObject()->Find("Button_Exit"));
        ASSERT_TRUE(Until([this] { return IsShown<MessageBoxWnd>(); })) << "he is asked first";
        Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
        EXPECT_FALSE(PveBattleController::IsFighting());
        if (!isTold) settle();
        EXPECT_TRUE(Until([this] { return IsShown<PveInstanceFinishWnd>(); }));
        SkipTo<C2L_LeaveTeamCommand>();
        settle();  // a second settlement changes nothing
        Play(1);
        EXPECT_TRUE(IsShown<PveInstanceFinishWnd>());
        EXPECT_FALSE(IsShown<PveInstanceFinishWnd_Countdown>());
        Game::WindowsMgr().CloseWindow<PveInstanceFinishWnd>();
    }
}

// The server may bring a player who leaves a fight back into it: his new level is told later.
TEST_F(RunScene, TellsANewLevelOnceAFightIsOver) {
    const auto isTold = [] {
        const auto* window = Game::WindowsMgr().FindWindow<LevelUpWnd>();
        return window && (window->IsVisible() || window->IsLoading());
    };
    auto& hero = Game::Get<CharacterDataController>();
    hero.LastLevel = hero.Level() - 1;
    StartFight();
    Connect();
    Game::Get<PveBattleController>().ReqLeaveTeam();
    EXPECT_FALSE(isTold());
    Begin();
    StartFight();
    Say<L2C_NoticeEndFightCommand>();
    EXPECT_TRUE(Until(isTold));
}

TEST_F(RunScene, DoesNotBringBackAPlayerWhoLeavesAgain) {
    StartFight();
    Connect();
    auto& run = Game::Get<PveBattleController>();
    run.ReqLeaveTeam();
    Say<L2C_LeaveTeamCommand>([](auto& reply) { reply.Result = 1; });
    Play(2);
    SkipTo<C2L_IsInPveBattleCommand>();
    run.ReqLeaveTeam();
    SkipTo<C2L_LeaveTeamCommand>();
    Say<L2C_IsInPveBattleCommand>();
    EXPECT_THAT(Unread(), testing::IsEmpty());
}

// Each player of the party may change his choice until the vote ends.
TEST_F(RunScene, CountsTheLastChoiceAlsoWhenTheFirstIsNotAnswered) {
    Connect();
    const auto ask = [](int topic, const std::vector<int>& answers) {
        Say<L2C_NoticeTriggerMapObjCommand>([&](auto& notice) {
            notice.ClearType = Msg::L2C_NoticeTriggerMapObj::Types::ClearType::Choose;
            notice.MapObjectID = 1;
            notice.TopicId = topic;
            notice.TimeStamp = HeartBeatController::MSecond() + 30'000;
            for (const int words : answers) {
                auto& answer = *notice.ChooseItem.emplace_back(std::make_shared<Msg::ChooseItem>());
                answer.ChooseId = static_cast<int>(notice.ChooseItem.size());
                answer.TranslateId = words;
            }
        });
    };
    ask(1, {40042, 40043, 40044});
    ASSERT_TRUE(IsShown<PveChooseWnd>());
    Play(1);
    auto* question = Game::WindowsMgr().FindWindow<PveChooseWnd>();
    engine::Node* options = question->gameObject()->Find("ChoiceView");
    EXPECT_EQ(TextOf(question, "Text_Question"), CommonHelper::GetTranslate(40041));
    EXPECT_EQ(TextOf(options->Child(1), "Text_Option"), "影子");
    EXPECT_THAT(TextOf(question, "Text_Countdown"), testing::MatchesRegex("2[0-9]"));  // the clock runs on
    engine::Node* own = question->gameObject()->Find("TeamInfo")->Child(0);
    EXPECT_TRUE(own->Find("Leader")->ActiveSelf());
    EXPECT_FALSE(own->Find("ChoiceBg")->ActiveSelf());
    const auto choose = [options](size_t option) { Click(options->Child(option)); };
    const auto count = [this](int choice, bool isFinished) {
        Say<L2C_ClearupMapObjCommand>();
        Say<L2C_NoticeChooseResultCommand>([=](auto& notice) {
            auto& vote = *notice.ChooseResult.emplace_back(std::make_shared<Msg::ChooseResult>());
            vote.PlayerId = kOwn;
            vote.ResultChoose = choice;
            notice.IsFinish = isFinished;
        });
        Play(0.1f);
    };
    choose(0);
    EXPECT_EQ(Asked<C2L_ClearupMapObjCommand>().ResultChoose, 1);
    choose(1);
    choose(2);
    count(1, false);
    EXPECT_EQ(Asked<C2L_ClearupMapObjCommand>().ResultChoose, 3);
    EXPECT_TRUE(own->Find("ChoiceBg")->ActiveSelf());
    EXPECT_EQ(TextOf(own, "ChoiceText"), "1");
    choose(0);
    count(3, true);
    EXPECT_TRUE(options->Child(2)->Find("Select")->ActiveSelf()) << "the last one came too late";

    // The next question has nothing of this one.
    Play(1);
    EXPECT_FALSE(IsShown<PveChooseWnd>());
    ask(2, {40213, 40044});
    Play(1);
    EXPECT_EQ(TextOf(question, "Text_Question"), CommonHelper::GetTranslate(40045));
    EXPECT_EQ(TextOf(options->Child(1), "Text_Option"), "我不知道");
    for (const auto& option : options->Children()) EXPECT_FALSE(option->Find("Select")->ActiveSelf());
    EXPECT_FALSE(options->Child(2)->ActiveSelf() || own->Find("ChoiceBg")->ActiveSelf());
    choose(1);
    EXPECT_TRUE(options->Child(1)->Find("Select")->ActiveSelf());
}

// Late loot opens no window: the settlement lists it.
TEST_F(RunScene, LootThatIsToldAfterTheSettlementDoesNotCoverIt) {
    const auto find = [] {
        Say<L2C_NoticeClearMonsterRewardCommand>([](auto& notice) {
            notice.Result = std::make_shared<Msg::MapObjResult>();
            notice.Result->PlayerId = kOwn;
        });
    };
    find();
    ASSERT_TRUE(IsShown<RewardWnd>());
    Game::WindowsMgr().CloseWindow<RewardWnd>();
    Settle();
    const auto* order = Open<FormationWnd>();
    Say<L2C_NoticeSettleInfoCommand>();
    ASSERT_TRUE(Until([this] { return IsShown<PveInstanceFinishWnd>(); }));
    EXPECT_FALSE(order->IsVisible()) << "it closes what is open";
    find();
    EXPECT_FALSE(IsShown<RewardWnd>());
    EXPECT_TRUE(IsShown<PveInstanceFinishWnd>());
}

// The window shows the player, but not his follower, who doesn't decide.
TEST_F(RunScene, TestsWhatThePlayerChoseAndTellsHowHeDid) {
    using enum Msg::AttrTestType;
    constexpr int kStone = 1, kCriticalHits = 10, kPrecision = 30;  // rows of SceneObjectBase and AttrTestChooseBase
    Game::Get<PveBattleController>().MapInfo()->Rooms[0]->Obstacles[0]->SceneObjectID = kStone;
    Connect();
    const auto* words = AttrTestChooseTextBaseManager::instance().Find(3001);
    for (const auto& [result, mark, told] : {std::tuple{AttrTestBad, "Fail", &words->test2},
                                             {AttrTestBetter, "Succeed", &words->test1},
                                             {AttrTestBest, "Crit", &words->test3}}) {
        Say<L2C_NoticeTriggerMapObjCommand>([](auto& notice) {
            notice.MapObjectID = 1;
            notice.ClearType = Msg::L2C_NoticeTriggerMapObj::Types::ClearType::AttrTestChoose;
            notice.AttrTestChooseId = {kCriticalHits, kPrecision};
            notice.TimeStamp = HeartBeatController::MSecond() + 30'000;
        });
        ASSERT_TRUE(IsShown<AttrTestChooseWnd>());
        Play(0.5f);
        engine::Node* question = Game::WindowsMgr().FindWindow<AttrTestChooseWnd>()->gameObject();
        EXPECT_EQ(std::ranges::count_if(question->Find("TeamInfo")->Children(), &engine::Node::ActiveSelf), 1);
        EXPECT_TRUE(question->Find("TeamInfo")->Child(0)->Find("Leader")->ActiveSelf());
        EXPECT_EQ(TextOf(question->Find("Option2"), "OptionText"), words->option);
        EXPECT_EQ(TextOf(question->Find("Option2"), "ProbabilityText"), "凶多吉少");
        const std::string& icon = AttrTestChooseBaseManager::instance().Find(kPrecision)->attrIcon;
        const auto shows = [&icon](engine::Node* picture) { return engine::VisibleLook(picture) == icon; };
        EXPECT_TRUE(Until([&] { return shows(question->Find("Option2")->Find("Effect_Icon")); }));
        EXPECT_TRUE(question->Find("Option1")->ActiveSelf() && !question->Find("Option3")->ActiveSelf());
        EXPECT_FALSE(question->Find("TeamInfo")->Child(0)->Find("Image")->ActiveSelf());
        const auto isFramed = [&](const char* option) { return question->Find(option)->Find("Select")->ActiveSelf(); };
        EXPECT_FALSE(isFramed("Option1") || isFramed("Option2"));
        Click(question->Find("Option2"));
        EXPECT_TRUE(isFramed("Option2") && !isFramed("Option1"));
        EXPECT_TRUE(Until([&] { return shows(question->Find("TeamInfo")->Child(0)->Find("Image")); }));
        EXPECT_EQ(Asked<C2L_ClearupMapObjCommand>().AttrChooseIdx, 1);
        Say<L2C_ClearupMapObjCommand>();
        Say<L2C_NoticeAttrTestChooseResultCommand>([](auto& notice) {
            notice.AttrChooseId = kPrecision;
            notice.TimeStamp = HeartBeatController::MSecond() + 30'000;
        });

        auto* test = Game::WindowsMgr().FindWindow<TrialSelectWnd>();
        ASSERT_TRUE(test && test->IsVisible());
        EXPECT_FALSE(IsShown<AttrTestChooseWnd>());
        EXPECT_TRUE(test->gameObject()->Find("StopTips")->ActiveSelf());
        const auto part = [&](const char* name) {
            return test->gameObject()->Find(name)->Get<engine::Image>()->FillAmount();
        };
        const auto* pointer = test->gameObject()->Find("Pointer")->Rect();
        const float width = test->gameObject()->Find("PointerRoot")->Rect()->Size().x;
        ASSERT_TRUE(Until([&] {
            const float place = pointer->AnchoredPosition().x / width;
            const bool isGood = place < part("SucceedPart"), isBest = place < part("CritPart");
            return result == AttrTestBad ? !isGood : isGood && isBest == (result == AttrTestBest);
        }));
        test->SettleResult();
        EXPECT_EQ(Asked<C2L_ClearupMapObjCommand>().AttrTestType, result);
        EXPECT_EQ(engine::FindVisible(std::string("TrialSelectWnd/Portrait/") + mark).size(), 1u);
        Play(0.5f);
        EXPECT_THAT(engine::VisibleText(Game::WindowsMgr().FindWindow<TipsWnd>()->gameObject()),
                    testing::HasSubstr(*told));
        EXPECT_FALSE(test->gameObject()->Find("StopTips")->ActiveSelf());
        Say<L2C_ClearupMapObjCommand>();
        Say<L2C_NoticeAttrTestResultCommand>([&](auto& notice) {
            auto& own = *notice.AttrTestResult.emplace_back(std::make_shared<Msg::AttrTestResult>());
            own.PlayerId = kOwn;
            own.AttrTestType = AttrTestBad;
        });
        EXPECT_EQ(engine::FindVisible("TrialSelectWnd/Portrait/Fail").size(), 1u) << "the server has the last word";
        Play(4);
        EXPECT_FALSE(IsShown<TrialSelectWnd>());
        Settle();
    }
}

// A hero who is full eats nothing of what he carries. When he is hungry, he eats the simplest food first.
TEST_F(RunScene, LetsTheHeroEatWhenHeIsHungryAndPlaysByItself) {
    constexpr int kPorridge = 106101, kStew = 106111, kPlace = 2;
    Carry({{0, kStew}, {kPlace, kPorridge}});
    Connect();
    auto& hero = scene.Party().GetUnit(kOwn)->UnitAttrib();
    hero.MaxSatiation = 100;
    for (const uint32_t satiation : {90u, 40u}) {
        hero.Satiation = satiation;
        SetMode(Msg::SetModeType::Hosting);
        Play(1);
        if (satiation < 50) Say<L2C_PveUseItemCommand>();
        Play(4);  // he digests before he eats again
        SetMode(Msg::SetModeType::SemiManual);
        std::vector<int> eaten;
        for (const auto& meal : AllAsked<C2L_PveUseItemCommand>()) eaten.push_back(meal.Slot);
        EXPECT_EQ(eaten, satiation < 50 ? std::vector{kPlace} : std::vector<int>());
    }
}

// Everybody sees what a member eats, and a meal ends his hunger.
TEST_F(RunScene, LetsTheHeroEatOnTheWay) {
    constexpr int kPorridge = 106101, kArmour = 203200;
    Carry({{0, kArmour}, {2, kPorridge}});
    Connect();
    for (const int place : {0, 2}) Game::EventMgr().FireNow(FightMainBagWndEvent::SelectItemEvent{place});
    const auto asked = AllAsked<C2L_PveUseItemCommand>();
    ASSERT_EQ(asked.size(), 1u) << "armour is no food";
    EXPECT_EQ(asked.front().Slot, 2);

    const Unit& hero = *scene.Party().GetUnit(kOwn);
    hero.BuffComponent()->AddBuff(5, 0, StateKind::Hungry, 2, {}, 0);
    Play(0.1f);
    EXPECT_TRUE(hero.BuffComponent()->IsExistBuffByType(StateKind::Hungry));
    Game::ResourcesMgr().LoadBundleByType(EABType::IconItem, "stew_dish");  // so that the picture is there at once
    Say<L2C_NotifyPveUseItemCommand>([](auto& notice) {
        notice.ItemOperData = std::make_shared<Msg::ItemOperData>();
        notice.ItemOperData->SrcPlayerId = notice.ItemOperData->DstPlayerId = kOwn;
        notice.ItemOperData->ItemId = kPorridge;
        auto& meal = *notice.Buffs.emplace_back(std::make_shared<Msg::BuffReport>());
        meal.TargetUUID = kOwn;
        meal.ResultType = StateKind::Meal;
        meal.Type = Msg::BuffReport::Types::EAlterType::Effect;
        meal.Value = std::make_shared<Msg::AlterValue>();
        auto& satiation = *meal.Value->AttriDatas.emplace_back(std::make_shared<Msg::AttriData>());
        satiation.AttriType = Msg::EAttributeType::Satiation;
        satiation.Value = 80;
    });
    Play(0.1f);
    std::string seen;
    for (int frame = 0; frame < 20; ++frame) {
        Play(0.1f);
        seen += engine::VisibleLook(CameraHelper::HudPopupCanvasRootGo) + " ";
    }
    EXPECT_THAT(seen, testing::HasSubstr("stew_dish"));
    Play(2);
    EXPECT_EQ(hero.UnitAttrib().Satiation, 80u);
    EXPECT_FALSE(hero.BuffComponent()->IsExistBuffByType(StateKind::Hungry));
}

// A run that plays by itself opens what lies about, and leaves a room only when its enemies are beaten.
TEST_F(RunScene, ExploresByItself) {
    constexpr int kCrate = 20, kBag = 22;  // rows of SceneObjectBase
    const auto& things = Game::Get<PveBattleController>().MapInfo()->Rooms[0]->Obstacles;
    things[0]->SceneObjectID = kCrate;
    things[1]->SceneObjectID = kBag;
    Connect();
    SetMode(Msg::SetModeType::Hosting);
    for (const size_t thing : {0u, 1u}) {
        Play(thing ? 2 : 1);
        const auto touched = AllAsked<C2L_TriggerMapObjCommand>();
        ASSERT_FALSE(touched.empty()) << thing;
        EXPECT_EQ(touched.front().MapObjectID, things[thing]->MapObjectID);
        Say<L2C_TriggerMapObjCommand>();
        things[thing]->IsDestroy = thing == 1;  // what doesn't open is left alone
    }
    Play(3);
    EXPECT_TRUE(AllAsked<C2L_EnterRoadCommand>().empty()) << "the enemy still stands";
    things[2]->IsDestroy = true;
    Say<L2C_TriggerMapObjCommand>();
    Play(3);
    EXPECT_FALSE(AllAsked<C2L_EnterRoadCommand>().empty());
}

// What costs money is left to the player. A guide that has something to show ends the automatic run.
TEST_F(RunScene, DecidesByItselfWhatCostsNothing) {
    using enum Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    constexpr int kMerchant = 70;  // a row of SceneObjectBase
    const auto& things = Game::Get<PveBattleController>().MapInfo()->Rooms[0]->Obstacles;
    Connect();
    AskTeam<TriggerSceneObjWnd>(Direct);
    ASSERT_TRUE(IsShown<TriggerSceneObjWnd>());
    SetMode(Msg::SetModeType::Hosting);
    Play(2);
    EXPECT_EQ(AllAsked<C2L_ClearupMapObjCommand>().size(), 1u);
    EXPECT_FALSE(IsShown<TriggerSceneObjWnd>());
    Say<L2C_ClearupMapObjCommand>();
    things[0]->SceneObjectID = kMerchant;
    AskTeam<Tips_MysteryMerchantWnd>(Store);
    Play(2);
    EXPECT_TRUE(AllAsked<C2L_ClearupMapObjCommand>().empty());
    EXPECT_TRUE(IsShown<Tips_MysteryMerchantWnd>());
    Game::WindowsMgr().CloseWindow<Tips_MysteryMerchantWnd>();

    Open<RewardWnd>(RewardWnd::Received{});
    Play(2);
    EXPECT_FALSE(IsShown<RewardWnd>()) << "he has seen them";
    Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchedResetTouch{});
    EXPECT_EQ(Game::Get<FightingController>().Mode(), Msg::SetModeType::SemiManual);
}

TEST_F(RunScene, OpensAThingOnlyWhenThePlayerWantsTo) {
    using enum Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    Connect();
    for (const auto& [kind, button, isWanted] : {std::tuple{Direct, "Button_False", false},
                                                 {Direct, "Button_True", true},
                                                 {Fight, "Button_False", false},
                                                 {Fight, "Button_Fight", true}}) {
        engine::Node* question = AskTeam<TriggerSceneObjWnd>(kind)->gameObject();
        Play(0.5f);
        EXPECT_EQ(TextOf(question, "NameText"), "铁箱");
        EXPECT_EQ(TextOf(question, "DetailsText"), SceneObjectBaseManager::instance().Find(21)->Desc);
        EXPECT_EQ(question->Find("Button_True")->ActiveSelf(), kind == Direct);
        EXPECT_EQ(question->Find("Button_Fight")->ActiveSelf(), kind == Fight);
        Click(question->Find(button));
        EXPECT_FALSE(IsShown<TriggerSceneObjWnd>());
        const auto sent = AllAsked<C2L_ClearupMapObjCommand>();
        EXPECT_EQ(sent.size(), isWanted ? 1u : 0u) << button;
        if (isWanted) Say<L2C_ClearupMapObjCommand>();
    }
}

// A shop stays open for more purchases; the window about a chest closes when somebody has opened it.
TEST_F(RunScene, LeavesTheMerchantWhenThePlayerDoes) {
    using enum Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    constexpr int kMerchant = 70;  // a row of SceneObjectBase
    const auto& thing = Game::Get<PveBattleController>().MapInfo()->Rooms[0]->Obstacles[0];
    const auto clear = [] { Say<L2C_NoticeClearupMapObjCommand>([](auto& notice) { notice.MapObjectID = 1; }); };
    AskTeam<TriggerSceneObjWnd>(Direct);
    ASSERT_TRUE(IsShown<TriggerSceneObjWnd>());
    clear();
    EXPECT_FALSE(IsShown<TriggerSceneObjWnd>());
    Play(5);
    thing->SceneObjectID = kMerchant;
    AskTeam<Tips_MysteryMerchantWnd>(Store);
    ASSERT_TRUE(IsShown<Tips_MysteryMerchantWnd>());
    clear();
    EXPECT_TRUE(IsShown<Tips_MysteryMerchantWnd>());
}

// A chest holds things, a shrine gives strength or takes it.
TEST_F(RunScene, GivesWhatAThingHolds) {
    constexpr int kThings = 1, kStates = 2, kWords = 716, kCabbage = 106001;
    const auto open = [](int thing, int kind, const std::function<void(Msg::MapObjResult&)>& fill) {
        Say<L2C_NoticeClearupMapObjCommand>([&](auto& notice) {
            notice.MapObjectID = thing;
            notice.Result = std::make_shared<Msg::MapObjResult>();
            notice.Result->PlayerId = kOwn;
            notice.Result->ResultType = kind;
            fill(*notice.Result);
        });
    };
    open(1, kThings, [](Msg::MapObjResult& result) {
        result.TipsId = kWords;
        auto& found = *result.Items.emplace_back(std::make_shared<Msg::ItemData>());
        found.Item = std::make_shared<Msg::Item>();
        found.Item->ItemId = kCabbage;
        found.Count = 3;
    });
    Play(0.5f);
    EXPECT_THAT(engine::VisibleText(Game::WindowsMgr().FindWindow<TipsWnd>()->gameObject()),
                testing::HasSubstr(CommonHelper::GetTranslate(kWords)));
    for (int second = 0; second < 10 && !IsShown<RewardWnd>(); ++second) Play(1);
    ASSERT_TRUE(IsShown<RewardWnd>());
    EXPECT_EQ(TextOf(Game::WindowsMgr().FindWindow<RewardWnd>()->gameObject()->Find("ItemGrid"), "Text_Num"), "3");
    Settle();
    EXPECT_EQ(engine::FindVisible("obj_chest/Cleared").size(), 1u);
    EXPECT_TRUE(CameraHelper::HudCamera->cullingMask & engine::Layers::Mask({"HUD"})) << "the names are back";
    open(2, kStates, [](Msg::MapObjResult& result) {
        auto& state = *result.Buffs.emplace_back(std::make_shared<Msg::BuffReport>());
        state.TargetUUID = kOwn;
        state.BuffUUID = 9;
        state.ResultType = StateKind::Weakened;
    });
    Settle();
    EXPECT_TRUE(scene.Party().GetUnit(kOwn)->BuffComponent()->GetBuffDataByID(9));
    EXPECT_FALSE(IsShown<RewardWnd>());
    EXPECT_EQ(scene.Party().FirstUnit()->AnimationComponent()->AnimationName(), "idle_nat");
    Say<L2C_NoticeAttrTestRewardCommand>([](auto& notice) {
        notice.Result = std::make_shared<Msg::MapObjResult>();
        notice.Result->ResultType = kStates;
        auto& state = *notice.Result->Buffs.emplace_back(std::make_shared<Msg::BuffReport>());
        state.TargetUUID = kOwn;
        state.BuffUUID = 10;
        state.ResultType = StateKind::Recovery;
    });
    Settle();
    EXPECT_TRUE(scene.Party().GetUnit(kOwn)->BuffComponent()->GetBuffDataByID(10));
}

// Who doesn't stop the pointer himself sees it stop when his time is up.
TEST_F(RunScene, ShowsHowLuckyEveryPlayerIs) {
    constexpr int64_t kFriend = 5;
    Say<L2C_PveNoticeUpdateMembersCommand>([](auto& notice) {
        notice.Data = {std::make_shared<Msg::BattleUnitData>()};
        notice.Data[0]->Uuid = kFriend;
        notice.Data[0]->UnitId = 1020;
        notice.Data[0]->UnitAttr = std::make_shared<Msg::UnitAttr>();
    });
    Connect();
    for (const bool isStopped : {true, false}) {
        SCOPED_TRACE(isStopped);
        engine::Node* dial =
            AskTeam<DivinationWnd>(Msg::L2C_NoticeTriggerMapObj::Types::ClearType::Divination)->gameObject();
        const auto shows = [dial](const char* part) { return dial->Find(part)->ActiveSelf(); };
        const auto angle = [dial] { return dial->Find("Pointer")->LocalEulerAngles().z; };
        EXPECT_TRUE(shows("Button_Stop") && !shows("TeamInfo"));
        const float before = angle();
        Play(0.5f);
        EXPECT_NE(angle(), before);
        if (isStopped) Click(dial->Find("Button_Stop"));
        for (int second = 0; second < 60 && shows("Button_Stop"); ++second) Play(1);
        const float stopped = angle();
        Play(0.2f);
        EXPECT_EQ(angle(), stopped);
        EXPECT_TRUE(shows("TeamInfo"));
        const auto own = Asked<C2L_ClearupMapObjCommand>();
        EXPECT_EQ(own.MapObjectID, 1);
        const auto degrees = [dial](const char* part) {
            return std::remainder(dial->Find(part)->LocalEulerAngles().z, 360.0f);
        };
        EXPECT_EQ(own.ResultTrap, DivinationWnd::ResultByAngle(degrees("Pointer"), degrees("LuckPart")));
        Say<L2C_ClearupMapObjCommand>();
        Say<L2C_NoticeTrapResultCommand>([&](auto& notice) {
            for (const auto& [player, result] : {std::pair{kOwn, own.ResultTrap}, {kFriend, Msg::ResultTrap::Best}}) {
                auto& one = *notice.TrapResult.emplace_back(std::make_shared<Msg::TrapResult>());
                one.PlayerId = player;
                one.ResultTrap = result;
            }
        });
        Play(1.2f);
        const engine::Node* team = dial->Find("TeamInfo");
        for (const auto& [place, isLucky] : {std::pair{0u, own.ResultTrap == Msg::ResultTrap::Best}, {1u, true}}) {
            EXPECT_EQ(team->Child(place)->Find("Luck")->ActiveSelf(), isLucky);
            EXPECT_EQ(team->Child(place)->Find("UnLuck")->ActiveSelf(), !isLucky);
        }
        EXPECT_TRUE(IsShown<DivinationWnd>());
        Play(3);
        EXPECT_FALSE(IsShown<DivinationWnd>());
    }
}

TEST_F(RunScene, LetsGoOfATestThatTheServerRefuses) {
    using enum Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    auto* test = AskTeam<DivinationWnd>(Divination);
    ASSERT_TRUE(IsShown<DivinationWnd>());
    Connect();
    test->OnClickStopBtn();
    const bool isLucky = Asked<C2L_ClearupMapObjCommand>().ResultTrap == Msg::ResultTrap::Best;
    engine::Node* portrait = test->gameObject()->Find("TeamInfo")->Child(0);
    EXPECT_EQ(portrait->Find("Luck")->ActiveSelf(), isLucky);
    EXPECT_EQ(portrait->Find("UnLuck")->ActiveSelf(), !isLucky);
    EXPECT_FALSE(test->gameObject()->Find("Button_Stop")->ActiveSelf());
    Say<L2C_ClearupMapObjCommand>([](auto& reply) { reply.Result = 1; });
    EXPECT_FALSE(IsShown<DivinationWnd>());
}

// A state may take a member on the way; what follows from it befalls the others.
TEST_F(RunScene, GoesOnWithoutWhoFallsOnTheWay) {
    Say<L2C_NotifyMoveBufferCommand>([](auto& notice) {
        auto& wound = *notice.Buffs.emplace_back(std::make_shared<Msg::BuffReport>());
        wound.TargetUUID = kFollower;
        wound.ResultType = StateKind::Bleeding;
        wound.Type = Msg::BuffReport::Types::EAlterType::Effect;
        wound.IsDead = true;
        auto& grief = *wound.EffectReport.emplace_back(std::make_shared<Msg::BuffReport>());
        grief.TargetUUID = kOwn;
        grief.BuffUUID = 8;
        grief.ResultType = StateKind::Weakened;
    });
    Play(1);
    EXPECT_EQ(scene.Party().Count(), 2) << "he is still falling";
    Play(6);
    EXPECT_EQ(scene.Party().Count(), 1);
    EXPECT_TRUE(scene.Party().GetUnit(kOwn)->BuffComponent()->GetBuffDataByID(8));
}

TEST_F(RunScene, ExplainsPressureWhenItIsFirstFelt) {
    constexpr int kPanic = 2014;  // a row of BuffBase
    auto& guide = Game::Get<GuideController>();
    Game::Get<CharacterDataController>().SetGuideFlag(~(int64_t{1} << static_cast<int>(EActionGuideType::Pressure)));
    Say<L2C_NotifyMoveBufferCommand>([](auto& notice) {
        auto fear = notice.PressureBuffs.emplace_back(std::make_shared<Msg::BuffReport>());
        fear->TargetUUID = kOwn;
        fear->BuffID = kPanic;
        fear->ResultType = StateKind::Fright;
        fear->Type = Msg::BuffReport::Types::EAlterType::Effect;
        fear->Value = std::make_shared<Msg::AlterValue>();
        auto& pressure = *fear->Value->AttriDatas.emplace_back(std::make_shared<Msg::AttriData>());
        pressure.AttriType = Msg::EAttributeType::Pressure;
        pressure.Value = 15;
    });
    for (int second = 0; second < 20 && !guide.IsGuideing(); ++second) Play(1);
    EXPECT_EQ(guide.ActionGuideType(), EActionGuideType::Pressure);
    EXPECT_EQ(scene.Party().GetUnit(kOwn)->UnitAttrib().Pressure, 15u);
}

// The arrows out of a room are for the leader, while the party does not rest.
TEST_F(RunScene, LeavesTheWayToTheLeader) {
    using enum Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    const auto ways = [this] {
        Play(0.2f);
        std::string ways;
        for (const char* way : {"0", "1", "2", "3"})
            if (Sees(std::string("FightMainWnd_MiniMap/Button_Direction") + way)) ways += way;
        return ways;
    };
    const auto lead = [](int64_t leader) {
        Say<L2C_PveNoticeUpdateMembersCommand>([leader](auto& notice) {
            notice.UpdateType = LeaderChange;
            notice.LeaderId = leader;
        });
    };
    EXPECT_EQ(ways(), "1");
    lead(kFollower);
    EXPECT_EQ(ways(), "");
    lead(kOwn);
    EXPECT_EQ(ways(), "1");
    Say<L2C_NotifyPveCampStartCommand>();
    Settle();
    EXPECT_EQ(ways(), "");
    Say<L2C_NotifyPveCampStopCommand>();
    EXPECT_EQ(ways(), "1");
    StartFight();
    EXPECT_FALSE(Sees("FightMainWnd_MiniMap")) << "the map would cover the fight";
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    EXPECT_EQ(ways(), "1");
}

TEST_F(RunScene, RemindsOnlyWhoStandsStill) {
    const auto isReminded = [] { return Sees("FightMainBaseWnd/MovingTips"); };
    const auto walk = [](int cell) {
        Say<L2C_NoticeMoveCommand>([cell](auto& notice) {
            notice.CurrentRoomId = -1;
            notice.CurrentRoadId = 1;
            notice.Pos = std::make_shared<Msg::MapPosition>();
            notice.Pos->XGrid = cell;
        });
    };
    Say<L2C_NoticeEnterRoadCommand>([](auto& notice) {
        notice.RoadID = notice.FormRoomID = 1;
        notice.ToRoomID = 2;
    });
    Settle();
    EXPECT_FALSE(isReminded());
    Play(20);
    EXPECT_TRUE(isReminded());
    walk(9);
    Play(3);
    EXPECT_FALSE(isReminded());
    Say<L2C_PveNoticeUpdateMembersCommand>([](auto& notice) {
        notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::LeaderChange;
        notice.LeaderId = kFollower;
    });
    Play(20);
    EXPECT_FALSE(isReminded()) << "another player leads";
}

TEST_F(RunScene, MarksWhatWaitsInARoom) {
    constexpr int kMonster = 10, kBox = 20, kChest = 21, kStone = 30, kMerchant = 70;  // rows of SceneObjectBase
    const auto& things = Game::Get<PveBattleController>().MapInfo()->Rooms[0]->Obstacles;
    struct Case {
        std::vector<int> things;
        bool isBoss;
        const char* icon;
    };
    for (const auto& [kinds, isBoss, icon] : {Case{{kMonster}, false, "mapicon_mst"},
                                              {{kMonster}, true, "mapicon_boss"},
                                              {{kChest}, false, "mapicon_object"},
                                              {{kStone}, false, "mapicon_obstacle"},
                                              {{kMerchant}, false, "mapicon_shop"},
                                              {{kBox, kMonster}, false, "mapicon_box_mst"},
                                              {{kMonster, kBox}, true, "mapicon_boss"}}) {
        for (size_t place = 0; place < things.size(); ++place) {
            things[place]->IsDestroy = place >= kinds.size();
            things[place]->IsBoss = isBoss;
            if (place < kinds.size()) things[place]->SceneObjectID = static_cast<uint32_t>(kinds[place]);
        }
        Play(1.5f);
        EXPECT_EQ(engine::VisibleLook(NodeAt("FightMainWnd_MiniMap/Room")), std::string("map_room_born ") + icon);
    }
}

TEST_F(RunScene, ForgetsABeatenEnemyOnItsMap) {
    const auto& things = Game::Get<PveBattleController>().MapInfo()->Rooms[0]->Obstacles;
    things[0]->IsDestroy = things[1]->IsDestroy = true;  // only the monster is left in the party's room
    EXPECT_THAT(Rooms("FightMainWnd_MiniMap"),
                testing::ElementsAre("map_room_born mapicon_mst", "map_room_unpass mapicon_obstacle_mst"));
    StartFight();
    Say<L2C_NoticeEndFightCommand>();
    Settle();
    EXPECT_THAT(Rooms("FightMainWnd_MiniMap"),
                testing::ElementsAre("map_room_born", "map_room_unpass mapicon_obstacle_mst"));
}

// The large map shows what the small one does. A charm uncovers it, and lets the party jump once.
TEST_F(RunScene, ShowsTheWholeFloorForACharm) {
    const auto own = [](int charms) {
        Say<L2C_NotifyModifyCharacterDataCommand>([=](auto& notice) {
            notice.MdfFlag = Msg::EMdfCharDataFlag::GameMoney;
            notice.Data = std::make_shared<Msg::CharacterData>();
            notice.Data->GameMoney = std::make_shared<Msg::GameMoney>();
            notice.Data->GameMoney->SpeedCoin = charms;
        });
    };
    const auto known = Rooms("FightMainWnd_MiniMap");
    ASSERT_EQ(known.size(), 2u);
    own(2);
    Connect();
    engine::Node* page = Game::WindowsMgr().FindWindow<FightMainBaseWnd>()->gameObject();
    MiniMapWnd* map = nullptr;
    const auto open = [&] {
        Click(page->Find("Button_Fly"));
        map = Game::WindowsMgr().FindWindow<MiniMapWnd>();
        return map && Until([&] { return map->IsVisible() && !map->IsLoading(); });
    };
    const auto confirm = [this] {
        const bool isAsked = Until([this] { return IsShown<MessageBoxWnd>(); });
        Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
        return isAsked;
    };
    EXPECT_EQ(Reads(page->Find("Mystery")), "井口");
    ASSERT_TRUE(open());
    EXPECT_EQ(Rooms("MiniMapWnd"), known);
    const auto isAt = [&](engine::Node* marker, const engine::Node* room) {
        return (marker->Position() - room->Position()).Length() < 1;
    };
    EXPECT_TRUE(isAt(map->gameObject()->Find("Current"), NodeAt("MiniMapWnd/Room")));
    EXPECT_EQ(Reads(map->gameObject()), "地图 x2 查看全图");

    // The charm is spent: the button now waits for a room to jump to.
    Click(map->gameObject()->Find("Transfer"));
    ASSERT_TRUE(confirm());
    Asked<C2L_OpenMapCommand>();
    own(1);
    Say<L2C_OpenMapCommand>();
    EXPECT_EQ(Reads(map->gameObject()), "地图 x1 传送");
    EXPECT_THAT(engine::VisibleLook(map->gameObject()->Find("Button_Mid")), testing::HasSubstr("grey"));
    Click(engine::FindVisible("MiniMapWnd/Room").back());
    EXPECT_THAT(engine::VisibleLook(map->gameObject()->Find("Button_Mid")), testing::Not(testing::HasSubstr("grey")));
    Click(map->gameObject()->Find("Button_Mid"));
    ASSERT_TRUE(confirm());
    EXPECT_EQ(Asked<C2L_JumpRoomCommand>().RoomId, 2);
    EXPECT_FALSE(map->IsVisible());
    ASSERT_TRUE(open());
    EXPECT_EQ(Reads(map->gameObject()), "地图 x1 查看全图") << "another jump costs another charm";
    Play(1);  // the window grows to its full size
    Click(engine::FindVisible("MiniMapWnd/Room").back());
    EXPECT_FALSE(Sees("MiniMapWnd/Room_Select"));
    Say<L2C_OpenMapCommand>();
    EXPECT_THAT(engine::VisibleLook(map->gameObject()->Find("Button_Mid")), testing::HasSubstr("grey"));
}

TEST_F(RunScene, TellsTheLevelOfWhatLivesThere) {
    const Unit* unit = scene.Party().FirstUnit();
    const auto level = [&] { return TextOf(Open<Tips_FightMonsterWnd>(unit, engine::Vec2()), "LevelText"); };
    EXPECT_EQ(level(), "Lv1");
    const auto map = Map();
    map->TreasureData = std::make_shared<Msg::TreasureData>();
    map->TreasureData->Lv = 33;
    Game::Get<PveBattleController>().InitPveBattleInfo({11001, map, {}});
    EXPECT_EQ(level(), "Lv33");
}

TEST_F(RunScene, LetsThePlayerLookAroundOnTheMap) {
    engine::Node* ground = Game::WindowsMgr().FindWindow<FightMainBaseWnd>()->gameObject()->Find("DragBg");
    const auto corners = ground->Rect()->WorldCorners();
    const engine::Vec2 middle = engine::Canvas::WorldToScreen((corners[0] + corners[2]) * 0.5f, ground->Layer());
    engine::Input::Press(middle);
    Frame();
    for (const float way : {10.0f, 20.0f, 30.0f}) {
        engine::Input::Move(middle + engine::Vec2{way, 0});
        Frame();
    }
    EXPECT_GT(ground->LocalPosition().x, 5);
    engine::Input::Release();
    Frame();
    EXPECT_EQ(ground->LocalPosition().x, 0);
}

// Between fights a touch uses an item at once, so it only tells what the item does while the hero doesn't need it.
TEST_F(RunScene, SpendsNothingOnAHeroWhoNeedsNothing) {
    Carry({{0, 107002}, {1, 107004}, {2, 107005}, {3, 106101}});  // against bleeding, wounds, pressure and hunger
    std::vector<int> used;
    Game::EventMgr().Subscribe<FightMainBagWndEvent::SelectItemEvent>(
        [&](const FightMainBagWndEvent::SelectItemEvent& event) { used.push_back(event.SlotIndex); });
    engine::Node* pack = Game::WindowsMgr().FindWindow<FightMainBaseWnd>()->gameObject()->Find("Bag")->Find("Content");
    const auto touchAll = [&] {
        for (const size_t place : {0u, 1u, 2u, 3u}) {
            Click(pack->Child(place));
            Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Tips);
        }
        return std::exchange(used, {});
    };
    const Unit& hero = *scene.Party().GetUnit(kOwn);
    hero.UnitAttrib().MaxSatiation = hero.UnitAttrib().Satiation = 100;
    EXPECT_THAT(touchAll(), testing::IsEmpty());
    hero.BuffComponent()->AddBuff(StateKind::Bleeding, 0, StateKind::Bleeding, 2, {}, 0);
    EXPECT_THAT(touchAll(), testing::ElementsAre(0));
    hero.UnitAttrib().Hp = 50;
    hero.UnitAttrib().Pressure = 20;
    hero.UnitAttrib().Satiation = 60;
    EXPECT_THAT(touchAll(), testing::ElementsAre(0, 1, 2, 3));
}

// Over each player's character stands an hourglass until he has chosen, or the round begins. Also in full manual mode
// nobody chooses for another player's units.
TEST_F(RunScene, WaitsForTheOthersAndChoosesOnlyForItsOwn) {
    constexpr int64_t kOther = 5;
    constexpr int kShield = 101003;  // a row of SkillBase: protects who uses it
    auto& fighting = Game::Get<FightingController>();
    Say<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.Data = {std::make_shared<Msg::BattleUnitData>()};
        notice.Data[0]->Uuid = kOther;
        notice.Data[0]->UnitId = 1010;
        notice.Data[0]->UnitAttr = std::make_shared<Msg::UnitAttr>();
        notice.Data[0]->UnitAttr->Hp = notice.Data[0]->UnitAttr->MaxHp = 100;
    });
    Settle();
    fighting.SetMode(Msg::SetModeType::FullManual);
    StartFight();
    Play(4);
    const auto thinking = [this] {
        std::vector<int64_t> units;
        for (const auto& unit : scene.Party().Units())
            if (unit->HudFlagComponent()->Flag()->Instance()->Find("Image_Time")->ActiveSelf())
                units.push_back(unit->UUID());
        return units;
    };
    const auto round = [] {
        Say<L2C_NoticeRoundReportCommand>(
            [](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(); });
    };
    EXPECT_THAT(thinking(), testing::ElementsAre(kOwn, kOther));
    round();
    EXPECT_THAT(thinking(), testing::IsEmpty());
    Settle();
    Play(1);
    EXPECT_THAT(thinking(), testing::ElementsAre(kOwn, kOther));
    Say<L2C_NoticeOperationCommand>([](auto& notice) { notice.PlayerId = {kOther}; });
    EXPECT_THAT(thinking(), testing::ElementsAre(kOwn));

    Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{SkillBaseManager::instance().Find(kShield)});
    Touch(*scene.Party().GetUnit(kOwn), 0.1f);
    EXPECT_THAT(thinking(), testing::IsEmpty());
    EXPECT_EQ(fighting.mCurRole, kOwn);
}

TEST_F(RunScene, LetsTheTeamsWordsCrossTheScreen) {
    const auto say = [](ChannelType channel, const char* words) {
        const auto message = std::make_shared<ChatMessage>();
        const auto text = std::make_shared<Msg::ChatMessage>();
        text->Text = words;
        message->Message = text;
        message->ChatEnv = channel;
        Game::EventMgr().FireNow(ChatEvent::ChatBroadcastEvent{message});
    };
    say(ChannelType::World, "有人吗");
    EXPECT_EQ(Game::WindowsMgr().FindWindow<TeamRadioWnd>(), nullptr);
    say(ChannelType::Team, "往左走");
    const auto* radio = Game::WindowsMgr().FindWindow<TeamRadioWnd>();
    ASSERT_TRUE(radio);
    EXPECT_TRUE(Until(
        [radio] { return radio->IsVisible() && Reads(radio->gameObject()).find("往左走") != std::string::npos; }));
}

}  // namespace VurHotfixRunTime
