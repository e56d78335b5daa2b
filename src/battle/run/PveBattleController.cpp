#include "battle/run/PveBattleController.h"

#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingCtrlEvents.h"
#include "battle/fight/FightingEvents.h"
#include "battle/fight/FightingHelper.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/GuideController.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/PVECommands.h"
#include "startup/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "ui/boxes/MessageBoxWndCoolDown.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/RewardItemWnd.h"
#include "world/procedures/ProcedureTypes.h"

namespace VurHotfixRunTime {

namespace {

namespace Events = PveBattleCtrlEvents;

// The party can do something only when no fight is on and nothing is about to be shown that it must stand still for.
bool CanAct() { return !PveBattleController::IsFighting() && !Game::Get<BattleQueue>().IsOperationForbidden(); }

// What the run itself need not know.
template <class Event, class Command>
void Tell(const Command& notice) {
    Game::EventMgr().FireNow(Event{notice.Data});
}

// A request was heard, or refused; what it brings about is told apart from that.
template <class Command>
void Note(const Command& reply) {
    if (reply.Data->Result != 0) Logger::LogFormat("{0} Result = {1}", Command::Message::kType.name, reply.Data->Result);
}

}  // namespace

// ---- What the server says

struct PveBattleController::Replies {
    static PveBattleController& Run() { return Game::Get<PveBattleController>(); }

    static void OnNoticePveBattleInfo(const L2C_NoticePveBattleInfoCommand& notice) {
        const auto& data = *notice.Data;
        if (Run().InitPveBattleInfo({static_cast<int>(data.InstanceID), data.MapInfo, data.Teammates, data.TaskInfo,
                                     data.CampCount}))
            Run().C2L_MapisOK();
    }
    static void OnNoticePveGameStart(const L2C_NoticePveGameStartCommand&) {
        Game::EventMgr().FireNow(Events::SrvNoticeGameStartEvent{});
    }

    static void OnRspEnterRoom(const L2C_EnterRoomCommand& reply) {
        if (reply.Data->Result != 0) Run().isEnterRoom = {};
        Game::EventMgr().FireNow(Events::L2C_EnterRoomResultEvent{reply.Data->Result});
    }
    static void OnNoticeEnterRoad(const L2C_NoticeEnterRoadCommand& notice) {
        Run().mRun.IsInRoom = false;
        Run().isEnterRoom = {};
        Tell<Events::SrvNoticeEnterRoadEvent>(notice);
    }
    static void OnNoticeEnterRoom(const L2C_NoticeEnterRoomCommand& notice) {
        Run().mRun.IsInRoom = true;
        Tell<Events::SrvNoticeEnterRoomEvent>(notice);
    }
    // The team stays as it is. The server goes on when the new map stands.
    static void OnNotifyEnterNextInstance(const L2C_NotifyPveEnterNextInstanceCommand& notice) {
        const auto& data = *notice.Data;
        Run().mRun = {static_cast<int>(data.InstanceID), data.MapInfo, Run().UnitDatas(), data.TaskInfo, data.CampCount,
                      data.IsInRoom};
        Tell<Events::SrvNotifyEnterNxInstanceEvent>(notice);
        Game::Get<BattleQueue>().AtEnd([] { Run().C2L_MapisOK(); });
    }
    static void OnNotifyOpenMap(const L2C_NotifyOpenMapCommand& notice) {
        if (!Run().MapInfo()) return;
        Run().MapInfo()->IsOpenMap = notice.Data->IsOpen;
        if (notice.Data->IsOpen) Game::EventMgr().FireNow(Events::L2C_NotifyOpenMapEvent{});
    }

    static void OnRspClearupMapObj(const L2C_ClearupMapObjCommand& reply) {
        Note(reply);
        Game::EventMgr().FireNow(Events::RspClearupMapObjEvent{});
    }
    static void OnChooseBuffList(const L2C_ChooseBuffListCommand& reply) {
        Run().mBuffId = reply.Data->BuffId;
        Game::EventMgr().FireNow(Events::BuffIdEvents{Run().mBuffId});
    }

    static void OnNoticeUpdateMembers(const L2C_PveNoticeUpdateMembersCommand& notice);
    static void OnRspApplyLeader(const L2C_ApplyLeaderCommand& reply) {
        Run().mL2C_ApplyLeader = reply.Data;
        Tell<Events::L2C_ApplyLeaderEvent>(reply);
    }
    static void OnNotifyLeader(const L2C_NotifyLeaderCommand& notice) {
        constexpr int kWantsToLead = 687, kTimeToAnswer = 15, kYes = 0, kNo = 1;
        MessageBoxWndCoolDown::ShowMsgBox(
            CommonHelper::Format(kWantsToLead, notice.Data->ApplyName), kTimeToAnswer,
            [] { Run().C2LReplyLeader(kYes); }, [] { Run().C2LReplyLeader(kNo); });
    }
    // An answer that was overtaken by a later one changes nothing.
    static void OnRspSetMode(const L2C_SetModetCommand& reply) {
        if (reply.Data->UpTime <= Run().mModeTime) return;
        Run().mModeTime = reply.Data->UpTime;
        ApplyMode(reply.Data->SetMode);
    }

    static void OnNoticeUpdateInstanceInfo(const L2C_PveNoticeUpdateInstanceInfoCommand& notice) {
        if (notice.Data->InfoType == Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Camp) {
            Run().mRun.Camps = notice.Data->CampCount;
        } else {
            Run().mRun.Task = notice.Data->TaskInfo;
            if (Run().IsTaskFinish() && !Run().IsSettled()) Run().mTasks.Run(Run().SettleAfterRewards());
        }
        Tell<Events::SrvNotifyUpdateInstanceInfoEvent>(notice);
    }
    // What stood open makes room before anybody shows what the run has brought.
    static void OnNoticeSettleInfo(const L2C_NoticeSettleInfoCommand& notice) {
        Run().mSettleInfo = notice.Data;
        Run().C2LSetMode(Msg::SetModeType::SemiManual);
        Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
        Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Guide);
        Tell<Events::SrvNotifySettleInfoEvent>(notice);
        auto& guide = Game::Get<GuideController>();
        if (guide.CheckCanDoActionGuide(EActionGuideType::Instance2Finish) &&
            !guide.CheckCanDoActionGuide(EActionGuideType::Instance2Start))
            guide.ReqActionGuideDone(EActionGuideType::Instance2Finish);
    }
    static void OnNotifyMijingSettleInfo(const L2C_NotifyMijingSettleInfoCommand& notice) {
        Run().mMijingSettleInfo = notice.Data;
        Run().C2LSetMode(Msg::SetModeType::SemiManual);
        OpenWindow("PveMysteryFinishWnd");
    }
    static void OnRspBack2Pve(const L2C_Back2PveCommand& reply) {
        Note(reply);
        Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain);
    }

    static inline const OnCommand<&Note<L2C_PveBattleCommand>> sBattle;
    static inline const OnCommand<&OnNoticePveBattleInfo> sInfo;
    static inline const OnCommand<&OnNoticePveGameStart> sStart;
    static inline const OnCommand<&Note<L2C_MapisOKCommand>> sMapIsOk;

    static inline const OnCommand<&Tell<Events::SrvNoticeMoveEvent, L2C_NoticeMoveCommand>> sMove;
    static inline const OnCommand<&Note<L2C_EnterRoadCommand>> sRoadReply;
    static inline const OnCommand<&OnNoticeEnterRoad> sRoad;
    static inline const OnCommand<&OnRspEnterRoom> sRoomReply;
    static inline const OnCommand<&OnNoticeEnterRoom> sRoom;
    static inline const OnCommand<&OnNotifyEnterNextInstance> sNextInstance;
    static inline const OnCommand<&OnNotifyOpenMap> sMapIsOpen;
    static inline const OnCommand<&Tell<Events::L2C_OpenMapEvent, L2C_OpenMapCommand>> sOpenMap;
    static inline const OnCommand<&Note<L2C_JumpRoomCommand>> sJump;
    static inline const OnCommand<&Tell<Events::SrvNotifyMoveBuffEvent, L2C_NotifyMoveBufferCommand>> sMoveBuff;
    static inline const OnCommand<&Note<L2C_PveUseItemCommand>> sItemReply;
    static inline const OnCommand<&Tell<Events::SrvNotifyUseItemEvent, L2C_NotifyPveUseItemCommand>> sItem;

    static inline const OnCommand<&Note<L2C_TriggerMapObjCommand>> sTriggerReply;
    static inline const OnCommand<&Tell<Events::SrvNoticeTriggerMapObjEvent, L2C_NoticeTriggerMapObjCommand>> sTrigger;
    static inline const OnCommand<&OnRspClearupMapObj> sClearupReply;
    static inline const OnCommand<&Tell<Events::SrvNoticeClearupMapObjEvent, L2C_NoticeClearupMapObjCommand>> sClearup;
    static inline const OnCommand<&Tell<Events::SrvNoticeClearMonsterRewardEvent, L2C_NoticeClearMonsterRewardCommand>>
        sMonsterReward;
    static inline const OnCommand<&Tell<Events::SrvNoticeTrapResultEvent, L2C_NoticeTrapResultCommand>> sTrap;
    static inline const OnCommand<&Tell<Events::SrvNoticeChooseResultEvent, L2C_NoticeChooseResultCommand>> sVote;
    static inline const OnCommand<
        &Tell<Events::SrvNoticeAttrTestChooseResultEvent, L2C_NoticeAttrTestChooseResultCommand>>
        sTestChoice;
    static inline const OnCommand<&Tell<Events::SrvNoticeAttrTestResultEvent, L2C_NoticeAttrTestResultCommand>> sTest;
    static inline const OnCommand<&Tell<Events::SrvNoticeAttrTestRewardEvent, L2C_NoticeAttrTestRewardCommand>>
        sTestReward;
    static inline const OnCommand<&OnChooseBuffList> sBuffList;

    static inline const OnCommand<&OnNoticeUpdateMembers> sMembers;
    static inline const OnCommand<&Note<L2C_PveFormationCommand>> sFormation;
    static inline const OnCommand<&OnRspApplyLeader> sApplyLeader;
    static inline const OnCommand<&Tell<Events::L2C_ReplyLeaderEvent, L2C_ReplyLeaderCommand>> sReplyLeader;
    static inline const OnCommand<&OnNotifyLeader> sLeaderVote;
    static inline const OnCommand<&OnRspSetMode> sMode;

    static inline const OnCommand<&OnNoticeUpdateInstanceInfo> sInstanceInfo;
    static inline const OnCommand<&Tell<Events::SrvNoticeBattleEndEvent, L2C_NoticePveBattleEndCommand>> sEnd;
    static inline const OnCommand<&Note<L2C_SettleInfoCommand>> sSettleReply;
    static inline const OnCommand<&OnNoticeSettleInfo> sSettle;
    static inline const OnCommand<&OnNotifyMijingSettleInfo> sMijingSettle;
    static inline const OnCommand<&OnRspBack2Pve> sBack;
    static inline const OnCommand<&Note<L2C_LeaveTeamCommand>> sLeave;
};

// ---- The run

void PveBattleController::Init() {
    ControllerBase::Init();
    Listen<FightingCtrlEvents::UpdateOwnerSkillInfo>(&PveBattleController::OnEventUpdateOwnerSkillData);
    Listen<FightingEvents::UpdateBattleUnitDataEvent>(&PveBattleController::OnUpdateBattleUnitDataEvent);
}

// The run's data stay: the scene may stand until another one begins.
void PveBattleController::Reset() {
    ControllerBase::Reset();
    mTasks.Clear();
    isEnterRoom = isFinish = {};
    mModeTime = 0;
    Game::Get<FightingController>().mSetMode = Msg::SetModeType::SemiManual;
}

bool PveBattleController::InitPveBattleInfo(Start run) {
    mRun = std::move(run);
    std::erase(mRun.Team, nullptr);
    mSettleInfo = nullptr;
    mMijingSettleInfo = nullptr;
    mL2C_ApplyLeader = nullptr;
    mBuffId.clear();
    isContinue = false;
    mTasks.Clear();
    const auto* battle = BattleBaseManager::instance().Find(BattleID());
    if (!battle) {
        Logger::LogErrorFormat("OnNoticePveBattleInfo: 找不到副本配置 BattleBase! id = {0} ", BattleID());
        return false;
    }
    constexpr int kGuide = 3, kAbyss = 8, kTreasure = 11;  // BattleBase::levelType
    const int mapId = battle->levelType == kTreasure && MapInfo() ? static_cast<int>(MapInfo()->MapID) : battle->mapID;
    const auto* map = MapBaseManager::instance().Find(mapId);
    if (!map) {
        Logger::LogErrorFormat("OnNoticePveBattleInfo: 找不到地图配置 MapBase! id = {0} ", mapId);
        return false;
    }
    auto& fighting = Game::Get<FightingController>();
    fighting.isTeam = battle->battleMode != 0;
    fighting.isAbyss = battle->levelType == kAbyss;
    fighting.isGuide = battle->levelType == kGuide;
    ProcedureDataCache::ChangeSceneID = map->SceneID;
    return true;
}

bool PveBattleController::IsTaskFinish() const { return TaskInfo() && TaskInfo()->IsFinish; }
bool PveBattleController::IsFighting() { return Game::Get<FightingController>().Fight() != nullptr; }

// The aim is met: what it brought is seen first.
engine::Task<> PveBattleController::SettleAfterRewards() {
    const auto isRewardShown = [] {
        const auto* window = Game::WindowsMgr().FindWindow<RewardItemWnd>();
        return window && window->IsVisible();
    };
    do {
        co_await engine::NextFrame();
    } while (isRewardShown());
    ReqSettleInfo();
    ApplyMode(Msg::SetModeType::SemiManual);
}

// ---- Requests

void PveBattleController::ReqPveBattle(int battleID) {
    SendCommand<C2L_PveBattleCommand>([&](auto& request) { request.InstanceID = static_cast<uint32_t>(battleID); });
}
void PveBattleController::ReqPveBattleReadied() { SendCommand<C2L_PveBattleReadiedCommand>(); }
void PveBattleController::C2L_MapisOK() { SendCommand<C2L_MapisOKCommand>(); }

void PveBattleController::ReqMove(int grid) {
    SendCommand<C2L_MoveCommand>([grid](auto& request) {
        request.Pos = std::make_shared<Msg::MapPosition>();
        request.Pos->XGrid = grid;
        request.InRoom = true;
    });
}

void PveBattleController::ReqEnterRoad(int roadID) {
    if (CanAct()) SendCommand<C2L_EnterRoadCommand>([roadID](auto& request) { request.RoadID = roadID; });
}

void PveBattleController::ReqEnterRoom(int roomID) {
    constexpr float kPatience = 5;  // seconds
    if (!CanAct() || IsInRoom() || !isEnterRoom) return;
    isEnterRoom.Start(kPatience);
    SendCommand<C2L_EnterRoomCommand>([roomID](auto& request) { request.RoomID = roomID; });
}

void PveBattleController::C2LJumpRoom(int roomID) {
    SendCommand<C2L_JumpRoomCommand>([roomID](auto& request) { request.RoomId = roomID; });
}
void PveBattleController::C2LOpenMap() { SendCommand<C2L_OpenMapCommand>(); }

void PveBattleController::ReqTriggerMapObj(int mapObjID) {
    if (CanAct()) SendCommand<C2L_TriggerMapObjCommand>([mapObjID](auto& request) { request.MapObjectID = mapObjID; });
}

void PveBattleController::ReqClearupMapObj(int mapObjID,
                                           const std::function<void(Msg::C2L_ClearupMapObj&)>& choice) {
    if (!CanAct()) return;
    SendCommand<C2L_ClearupMapObjCommand>([&](auto& request) {
        request.MapObjectID = mapObjID;
        request.AttrTestType = Msg::AttrTestType::AttrTestBad;
        if (choice) choice(request);
    });
}

void PveBattleController::ReqUseItem(int slot) {
    constexpr int kPause = 52, kNotYet = 716;  // MessyBase; text
    if (!isFinish) return TipsWnd::ShowText(kNotYet);
    isFinish.Start(std::strtof(CommonHelper::GetMessyBase(kPause, "1.5").c_str(), nullptr));
    SendCommand<C2L_PveUseItemCommand>([slot](auto& request) { request.Slot = slot; });
}

void PveBattleController::C2L_ChooseBuffList() { SendCommand<C2L_ChooseBuffListCommand>(); }

void PveBattleController::ReqPveFormation(const std::vector<int64_t>& playerIds) {
    SendCommand<C2L_PveFormationCommand>([&](auto& request) { request.PlayerId = playerIds; });
}
void PveBattleController::C2LApplyLeader() { SendCommand<C2L_ApplyLeaderCommand>(); }
void PveBattleController::C2LReplyLeader(int reply) {
    SendCommand<C2L_ReplyLeaderCommand>([reply](auto& request) { request.Reply = reply; });
}

void PveBattleController::C2LSetMode(Msg::SetModeType mode) {
    SendCommand<C2L_SetModeCommand>([mode](auto& request) { request.SetMode = mode; });
    ApplyMode(mode);
}

void PveBattleController::ApplyMode(Msg::SetModeType mode) {
    if (std::exchange(Game::Get<FightingController>().mSetMode, mode) == mode) return;
    Game::EventMgr().FireNow(FightingCtrlEvents::SetModeChange{mode});
}

void PveBattleController::ReqSettleInfo() { SendCommand<C2L_SettleInfoCommand>(); }
void PveBattleController::ReqBack2Pve() { SendCommand<C2L_Back2PveCommand>(); }
void PveBattleController::ReqLeaveTeam() { SendCommand<C2L_LeaveTeamCommand>(); }
void PveBattleController::ReqExitInstance() { SendCommand<C2L_ExitInstanceCommand>(); }

// ---- The team. A record that changes is replaced.

PveBattleController::UnitData PveBattleController::GetUnitDataByUUID(int64_t uuid) const {
    const auto found = std::ranges::find(UnitDatas(), uuid, [](const auto& unit) { return unit->Uuid; });
    return found == UnitDatas().end() ? nullptr : *found;
}

PveBattleController::UnitData PveBattleController::OwnerData() const {
    return GetUnitDataByUUID(Game::Get<CharacterDataController>().UUID());
}

bool PveBattleController::IsLeader() const {
    const auto own = OwnerData();
    return own && own->LeaderFlag == 1;
}

void PveBattleController::Replies::OnNoticeUpdateMembers(const L2C_PveNoticeUpdateMembersCommand& notice) {
    using Type = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    const auto& data = notice.Data->Data;
    auto& team = Run().mRun.Team;
    const auto isIn = [](const auto& list, int64_t uuid) {
        return std::ranges::any_of(list, [uuid](const auto& one) { return one && one->Uuid == uuid; });
    };
    switch (notice.Data->UpdateType) {
        case Type::MemberAdd:
            for (const auto& member : data)
                if (member && !isIn(team, member->Uuid)) team.push_back(member);
            break;
        case Type::LeaderChange:
            for (auto& unit : team) {
                unit = std::make_shared<Msg::BattleUnitData>(*unit);
                unit->LeaderFlag = unit->Uuid == notice.Data->LeaderId;
            }
            break;
        case Type::MemberRemove:
        case Type::MemberDead:
            std::erase_if(team, [&](const auto& unit) { return isIn(data, unit->Uuid); });
            break;
        case Type::MemberFormation: {
            const auto placeOf = [&](const auto& unit) {
                return std::ranges::find_if(data, [&](const auto& one) { return one && one->Uuid == unit->Uuid; }) -
                       data.begin();
            };
            std::ranges::stable_sort(team, {}, placeOf);
            break;
        }
        case Type::MemberFixed:
            for (const auto& member : data)
                for (auto& unit : team) {
                    if (!member || !member->UnitAttr || unit->Uuid != member->Uuid) continue;
                    unit = std::make_shared<Msg::BattleUnitData>(*unit);
                    unit->UnitAttr =
                        std::make_shared<Msg::UnitAttr>(unit->UnitAttr ? *unit->UnitAttr : Msg::UnitAttr());
                    unit->UnitAttr->Hp = member->UnitAttr->Hp;
                    unit->UnitAttr->MaxHp = member->UnitAttr->MaxHp;
                }
            break;
    }
    Tell<Events::SrvNotifyUpdateMemberEvent>(notice);
}

void PveBattleController::OnEventUpdateOwnerSkillData(const FightingCtrlEvents::UpdateOwnerSkillInfo& event) {
    const auto unit = GetUnitDataByUUID(event.UUID);
    if (!unit) return;
    for (const auto& skill : unit->Skill)
        for (const auto& now : event.Data)
            if (skill && now && skill->SkillId == now->SkillId) FightingHelper::Assignment(*skill, *now);
}

void PveBattleController::OnUpdateBattleUnitDataEvent(const FightingEvents::UpdateBattleUnitDataEvent& event) {
    for (const auto& changed : event.UnitData)
        for (auto& unit : mRun.Team)
            if (changed && unit->Uuid == changed->Uuid) unit = changed;
}

}  // namespace VurHotfixRunTime
