#include "battle/run/PveBattleController.h"

#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingHelper.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "battle/run/ReenterPveController.h"
#include "battle/settlement/PveInstanceFinishWnd.h"
#include "battle/settlement/PveInstanceFinishWnd_Countdown.h"
#include "battle/settlement/RewardWnd.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/GuideController.h"
#include "features/inventory/CellsInQuestion.h"
#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Bag.h"
#include "protocol/ErrorCode.h"
#include "protocol/PVECommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "ui/boxes/MessageBoxWndCoolDown.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

namespace Events = PveBattleCtrlEvents;

bool IsSortingLoot() {
    const auto& windows = Game::WindowsMgr();
    const std::array<const WindowBase*, 4> pages{
        windows.FindWindow<PveInstanceFinishWnd>(), windows.FindWindow<AbyssFinishWnd>(),
        windows.FindWindow<InfiniteFinishWnd>(), windows.FindWindow<PveMysteryFinishWnd>()};
    return std::ranges::any_of(pages,
                               [](const auto* page) { return page && (page->IsVisible() || page->IsLoading()); });
}

// Returns false during a fight, and while a waiting command needs the party to stand still.
bool CanAct() { return !PveBattleController::IsFighting() && !Game::Get<BattleQueue>().IsOperationForbidden(); }

}  // namespace

// ---- Answers and notices of the server

struct PveBattleController::Replies {
    using Me = PveBattleController;
    // Passes a notice on as an event; the run keeps nothing of it.
    template <class Command, class Event>
    static On<Command> Fires() {
        return {{.isAll = true}, [](Me&, const std::shared_ptr<typename Command::Message>& notice) {
                    Game::EventMgr().FireNow(Event{notice});
                }};
    }
    // Takes a reply that only says whether the request was accepted; another notice tells its result.
    template <class Command>
    static On<Command> Confirms() {
        return {[](Me&, const auto&) {}};
    }

    static void TellRefused() { Game::EventMgr().FireNow(Events::MapObjRefusedEvent{}); }

    static inline const Handlers sAll{
        // Replies about the beginning of a run
        Confirms<L2C_PveBattleCommand>(),
        OnView<L2C_MapisOKCommand>{[](Me&, const auto&) {}},
        On<L2C_NoticePveBattleInfoCommand>{[](Me& me, const auto& notice) {
            Game::Get<ReenterPveController>().Forget();
            const bool isKnown = me.InitPveBattleInfo({static_cast<int>(notice.InstanceID), notice.MapInfo,
                                                       notice.Teammates, notice.TaskInfo, notice.CampCount});
            if (isKnown) me.C2L_MapisOK();
        }},
        On<L2C_NoticePveGameStartCommand>{
            [](Me&, const auto&) { Game::EventMgr().FireNow(Events::SrvNoticeGameStartEvent{}); }},

        // Replies and notices about the way through the dungeon
        Fires<L2C_NoticeMoveCommand, Events::SrvNoticeMoveEvent>(),
        OnView<L2C_EnterRoadCommand>{[](Me&, const auto&) {}},
        On<L2C_NoticeEnterRoadCommand>{[](Me& me, const std::shared_ptr<Msg::L2C_NoticeEnterRoad>& notice) {
            me.mRun.IsInRoom = false;
            me.isEnterRoom = {};
            Game::EventMgr().FireNow(Events::SrvNoticeEnterRoadEvent{notice});
        }},
        On<L2C_EnterRoomCommand>{
            {.isQuiet = true, .isAll = true},
            [](Me&, const auto& reply) { Game::EventMgr().FireNow(Events::L2C_EnterRoomResultEvent{reply.Result}); },
        },
        On<L2C_NoticeEnterRoomCommand>{[](Me& me, const std::shared_ptr<Msg::L2C_NoticeEnterRoom>& notice) {
            me.mRun.IsInRoom = true;
            Game::EventMgr().FireNow(Events::SrvNoticeEnterRoomEvent{notice});
        }},
        // Moves the run to another dungeon with the same team. The server continues when the client has built the new
        // map.
        On<L2C_NotifyPveEnterNextInstanceCommand>{
            [](Me& me, const std::shared_ptr<Msg::L2C_NoticeNextSceneInfo>& notice) {
                me.mRun = {static_cast<int>(notice->InstanceID),
                           notice->MapInfo,
                           me.UnitDatas(),
                           notice->TaskInfo,
                           notice->CampCount,
                           notice->IsInRoom};
                Game::EventMgr().FireNow(Events::SrvNotifyEnterNxInstanceEvent{notice});
                Game::Get<BattleQueue>().AfterCommand([&me] { me.C2L_MapisOK(); });
            }},
        On<L2C_NotifyOpenMapCommand>{[](Me& me, const auto& notice) {
            if (me.MapInfo()) me.MapInfo()->IsOpenMap = notice.IsOpen;
            if (notice.IsOpen) Game::EventMgr().FireNow(Events::L2C_NotifyOpenMapEvent{});
        }},
        On<L2C_OpenMapCommand>{[](Me&, const auto&) { Game::EventMgr().FireNow(Events::L2C_OpenMapEvent{}); }},
        Confirms<L2C_JumpRoomCommand>(),
        Fires<L2C_NotifyMoveBufferCommand, Events::SrvNotifyMoveBuffEvent>(),
        Confirms<L2C_PveUseItemCommand>(),
        Fires<L2C_NotifyPveUseItemCommand, Events::SrvNotifyUseItemEvent>(),

        // Replies and notices about map objects
        On<L2C_TriggerMapObjCommand>{[](Me&, const auto&) {}, [](Me&, const auto&) { TellRefused(); }},
        Fires<L2C_NoticeTriggerMapObjCommand, Events::SrvNoticeTriggerMapObjEvent>(),
        On<L2C_ClearupMapObjCommand>{
            {.fine = {Msg::ErrorCode::SceneStoerBuySuccess}},
            [](Me&, const auto&) { Game::EventMgr().FireNow(Events::RspClearupMapObjEvent{}); },
            [](Me&, const auto&) { TellRefused(); },
        },
        Fires<L2C_NoticeClearupMapObjCommand, Events::SrvNoticeClearupMapObjEvent>(),
        Fires<L2C_NoticeClearMonsterRewardCommand, Events::SrvNoticeClearMonsterRewardEvent>(),
        Fires<L2C_NoticeTrapResultCommand, Events::SrvNoticeTrapResultEvent>(),
        Fires<L2C_NoticeChooseResultCommand, Events::SrvNoticeChooseResultEvent>(),
        Fires<L2C_NoticeAttrTestChooseResultCommand, Events::SrvNoticeAttrTestChooseResultEvent>(),
        Fires<L2C_NoticeAttrTestResultCommand, Events::SrvNoticeAttrTestResultEvent>(),
        Fires<L2C_NoticeAttrTestRewardCommand, Events::SrvNoticeAttrTestRewardEvent>(),
        On<L2C_ChooseBuffListCommand>{[](Me& me, const auto& reply) {
            me.mBuffId = reply.BuffId;
            Game::EventMgr().FireNow(Events::BuffIdEvents{me.mBuffId});
        }},

        // Replies and notices about the members of the team
        On<L2C_PveNoticeUpdateMembersCommand>{[](Me& me, const std::shared_ptr<Msg::L2C_NoticeUpdateMembers>& notice) {
            me.UpdateMembers(*notice);
            Game::EventMgr().FireNow(Events::SrvNotifyUpdateMemberEvent{notice});
        }},
        Confirms<L2C_PveFormationCommand>(),
        On<L2C_ApplyLeaderCommand>{
            [](Me& me, const std::shared_ptr<Msg::L2C_ApplyLeader>& reply) {
                me.mL2C_ApplyLeader = reply;
                Game::EventMgr().FireNow(Events::L2C_ApplyLeaderEvent{reply});
            },
        },
        Fires<L2C_ReplyLeaderCommand, Events::L2C_ReplyLeaderEvent>(),
        On<L2C_NotifyLeaderCommand>{[](Me& me, const auto& notice) {
            constexpr int kWantsToLead = 687, kTimeToAnswer = 15, kYes = 0, kNo = 1;
            MessageBoxWndCoolDown::ShowMsgBox(
                CommonHelper::Format(kWantsToLead, engine::PlainWords(notice.ApplyName)), kTimeToAnswer,
                [&me] { me.C2LReplyLeader(kYes); }, [&me] { me.C2LReplyLeader(kNo); });
        }},
        // Applies the mode that the server reports, also after a refusal. Ignores an answer that is older than the last
        // one.
        On<L2C_SetModetCommand>{{.tellsRefusals = false, .isAll = true},
                                [](Me& me, const Msg::L2C_SetMode& reply) {
                                    if (reply.UpTime <= me.mModeTime) return;
                                    me.mModeTime = reply.UpTime;
                                    Game::Get<FightingController>().OnSetMode(EProcedureType::Pve, reply.SetMode);
                                }},

        // Replies and notices about the run's aim, its end and the settlement
        On<L2C_PveNoticeUpdateInstanceInfoCommand>{
            [](Me& me, const std::shared_ptr<Msg::L2C_NoticeInstanceInfo>& notice) {
                using enum Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType;
                if (notice->InfoType == Camp) me.mRun.Camps = notice->CampCount;
                if (notice->InfoType == Task) me.SetAim(notice->TaskInfo);
                Game::EventMgr().FireNow(Events::SrvNotifyUpdateInstanceInfoEvent{notice});
            }},
        Fires<L2C_NoticePveBattleEndCommand, Events::SrvNoticeBattleEndEvent>(),
        On<L2C_SettleInfoCommand>{[](Me& me, const auto&) { me.mHasLeftFight = false; },
                                  [](Me& me, const auto&) { me.ReturnToFight(); }},
        On<L2C_NoticeSettleInfoCommand>{[](Me& me, const std::shared_ptr<Msg::L2C_NoticeSettleInfo>& notice) {
            me.mSettleInfo = notice;
            me.ShowSettlement();
        }},
        On<L2C_NotifyMijingSettleInfoCommand>{
            [](Me& me, const std::shared_ptr<Msg::L2C_NoticeMijingSettleInfo>& notice) {
                me.mMijingSettleInfo = notice;
                me.isContinue = false;
                auto& fighting = Game::Get<FightingController>();
                fighting.SetMode(Msg::SetModeType::SemiManual);
                fighting.ShowResult(EProcedureType::Pve, [notice] {
                    Game::EventMgr().FireNow(Events::SettledEvent{});
                    OpenWindow("PveMysteryFinishWnd", notice);
                });
            }},
        // Goes back into the run: closes the settlement, unless GoOnWithTheOthers has done so already.
        On<L2C_Back2PveCommand>{[](Me& me, const auto&) {
            if (!std::exchange(me.isContinue, true))
                Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain);
        }},
        On<L2C_LeaveTeamCommand>{[](Me& me, const auto&) { me.mHasLeftFight = false; },
                                 [](Me& me, const auto&) { me.ReturnToFight(); }},
    };
};

// ---- Course of the run

void PveBattleController::Init() {
    ControllerBase::Init();
    Listen<FightingCtrlEvents::UpdateOwnerSkillInfo>(&PveBattleController::OnEventUpdateOwnerSkillData);
    Listen<FightingEvents::UpdateBattleUnitDataEvent>(&PveBattleController::OnUpdateBattleUnitDataEvent);
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&PveBattleController::GoOnWithTheOthers);
    Listen<Events::SrvNoticeEnterRoadEvent>(&PveBattleController::GoOnWithTheOthers);
    Listen<Events::SrvNoticeEnterRoomEvent>(&PveBattleController::GoOnWithTheOthers);
    Listen<Events::SrvNotifyEnterNxInstanceEvent>(&PveBattleController::GoOnWithTheOthers);
}

// Ends the run's tasks and waits, but keeps its data, as its scene may still be loaded.
void PveBattleController::Reset() {
    ControllerBase::Reset();
    mTasks.Clear();
    isEnterRoom = isFinish = {};
    mModeTime = 0;
}

bool PveBattleController::InitPveBattleInfo(Start run) {
    mRun = std::move(run);
    std::erase(mRun.Team, nullptr);
    mSettleInfo = nullptr;
    mMijingSettleInfo = nullptr;
    mL2C_ApplyLeader = nullptr;
    mBuffId.clear();
    isContinue = isLeaving = mHasLeftFight = false;
    mTasks.Clear();
    const bool isKnown = PrepareScene();
    if (!isKnown) mRun.Map = nullptr;  // without a map, the scene asks the server for the run's state
    return isKnown;
}

bool PveBattleController::PrepareScene() const {
    if (!MapInfo()) {
        Logger::LogError("未下发副本信息");
        return false;
    }
    const auto* battle = BattleBaseManager::instance().Find(BattleID());
    if (!battle) {
        Logger::LogErrorFormat("OnNoticePveBattleInfo: 找不到副本配置 BattleBase! id = {0} ", BattleID());
        return false;
    }
    const int mapId = battle->levelType == BattleBase::TreasureMap ? static_cast<int>(MapInfo()->MapID) : battle->mapID;
    const auto* map = MapBaseManager::instance().Find(mapId);
    if (!map) {
        Logger::LogErrorFormat("OnNoticePveBattleInfo: 找不到地图配置 MapBase! id = {0} ", mapId);
        return false;
    }
    auto& fighting = Game::Get<FightingController>();
    fighting.isTeam = battle->battleMode != 0;
    fighting.isAbyss = battle->levelType == BattleBase::Abyss;
    fighting.isGuide = battle->levelType == BattleBase::Guide;
    ProcedureDataCache::ChangeSceneID = map->SceneID;
    return true;
}

bool PveBattleController::IsTaskFinish() const { return TaskInfo() && TaskInfo()->IsFinish; }
bool PveBattleController::IsFighting() { return Game::Get<FightingController>().Fight() != nullptr; }

void PveBattleController::SetAim(std::shared_ptr<Msg::TaskInfo> task) {
    mRun.Task = std::move(task);
    SettleWhenDone();
}

void PveBattleController::SettleWhenDone() {
    mTasks.Clear();  // ends an earlier wait: the server may report the aim twice
    if (IsTaskFinish() && !isContinue) mTasks.Run(SettleAfterRewards());
}

void PveBattleController::ShowSettlement() {
    Game::Get<FightingController>().ShowResult(EProcedureType::Pve, [this] { Settle(); });
}

void PveBattleController::SettleAndLeave() {
    mTasks.Clear();
    isContinue = isLeaving = true;  // isContinue: the player isn't asked whether to go on
    if (mSettleInfo)
        ShowSettlement();
    else
        ReqSettleInfo();
    LeaveFight();
}

void PveBattleController::LeaveFight() {
    if (mHasLeftFight) Game::Get<ReenterPveController>().CancelReturn();  // after a refusal: the server decides anew
    mHasLeftFight |= IsFighting();
    Game::Get<FightingController>().LeaveFight();
}

// Brings the player back into the fight that he has left, as the server has refused to let him go. After a settlement
// he stays outside.
void PveBattleController::ReturnToFight() {
    if (!IsSettled() && mHasLeftFight) Game::Get<ReenterPveController>().ReturnSoon();
}

// Closes open windows, then opens the settlement by an event.
void PveBattleController::Settle() {
    if (IsSortingLoot()) return;  // the settlement is already shown
    Game::Get<FightingController>().SetMode(Msg::SetModeType::SemiManual);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Guide);
    Game::EventMgr().FireNow(Events::SettledEvent{});
    Game::EventMgr().FireNow(Events::SrvNotifySettleInfoEvent{mSettleInfo});
    auto& guide = Game::Get<GuideController>();
    // Ends this guide only after a victory: a player who lost still needs it to find the way back into the dungeon.
    if (IsTaskFinish() && guide.CheckCanDoActionGuide(EActionGuideType::Instance2Finish) &&
        !guide.CheckCanDoActionGuide(EActionGuideType::Instance2Start))
        guide.ReqActionGuideDone(EActionGuideType::Instance2Finish);
}

// When the team goes on while this player is still asked whether to go back into the run, answers yes for him:
// otherwise the server would end the run for him.
void PveBattleController::GoOnWithTheOthers() {
    auto* question = Game::WindowsMgr().FindWindow<PveInstanceFinishWnd_Countdown>();
    if (!question || !question->IsVisible()) return;
    isContinue = true;
    question->Close();
    const Requests::Unprompted unprompted;
    ReqBack2Pve();
}

// Returns true while the player sorts his loot, and tells the server again that he has left: it may not know yet.
bool PveBattleController::StaysOutOfFight() {
    if (!IsSortingLoot()) return false;
    const Requests::Unprompted unprompted;
    ReqLeaveTeam();
    return true;
}

// Waits until the rewards were seen, then asks for the settlement.
engine::Task<> PveBattleController::SettleAfterRewards() {
    const auto isRewardShown = [] {
        const auto* window = Game::WindowsMgr().FindWindow<RewardWnd>();
        return window && window->IsVisible();
    };
    do {
        co_await engine::NextFrame();
    } while (isRewardShown());
    if (IsSettled()) co_return;
    const Requests::Unprompted unprompted;
    ReqSettleInfo();
    Game::Get<FightingController>().SetMode(Msg::SetModeType::SemiManual);
}

// ---- Requests to the server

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
    constexpr float kPatience = 5;  // seconds until the request may be repeated
    if (!CanAct() || IsInRoom() || !isEnterRoom) return;
    isEnterRoom.Start(kPatience);
    SendCommand<C2L_EnterRoomCommand>([roomID](auto& request) { request.RoomID = roomID; });
}

void PveBattleController::C2LJumpRoom(int roomID) {
    SendCommand<C2L_JumpRoomCommand>([roomID](auto& request) { request.RoomId = roomID; });
}
void PveBattleController::C2LOpenMap() { SendCommand<C2L_OpenMapCommand>(); }

void PveBattleController::ReqTriggerMapObj(int mapObjID) {
    if (!CanAct()) return;
    mTouched[mapObjID].SendAwaiting<L2C_TriggerMapObjCommand>([mapObjID] {
        SendCommand<C2L_TriggerMapObjCommand>([mapObjID](auto& request) { request.MapObjectID = mapObjID; });
    });
}

void PveBattleController::ReqClearupMapObj(int mapObjID, const std::function<void(Msg::C2L_ClearupMapObj&)>& choice) {
    if (!CanAct()) return Game::EventMgr().Fire(Events::MapObjRefusedEvent{});
    mDecided[mapObjID].SendAwaiting<L2C_ClearupMapObjCommand>([&] {
        SendCommand<C2L_ClearupMapObjCommand>([&](auto& request) {
            request.MapObjectID = mapObjID;
            request.AttrTestType = Msg::AttrTestType::AttrTestBad;
            if (choice) choice(request);
        });
    });
}

void PveBattleController::ReqUseItem(int slot) {
    constexpr int kPause = 52, kNotYet = 716;  // row of MessyBase; id of a text
    if (!isFinish) return TipsWnd::ShowText(kNotYet);
    if (!CellsInQuestion::Reserve({{Msg::BagTag::Pack, slot}})) return;
    isFinish.Start(CommonHelper::GetNumber(kPause, 1.5f));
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
}

void PveBattleController::ReqSettleInfo() {
    mSettling.SendAwaiting<L2C_SettleInfoCommand>([] { SendCommand<C2L_SettleInfoCommand>(); });
}
void PveBattleController::ReqBack2Pve() { SendCommand<C2L_Back2PveCommand>(); }
void PveBattleController::ReqLeaveTeam() {
    LeaveFight();
    SendCommand<C2L_LeaveTeamCommand>();
}
void PveBattleController::ReqExitInstance() { SendCommand<C2L_ExitInstanceCommand>(); }

// ---- The team. A record that changes is replaced.

PveBattleController::UnitData PveBattleController::GetUnitDataByUUID(int64_t uuid) const {
    return Records::Find(UnitDatas(), &Msg::BattleUnitData::Uuid, uuid);
}

PveBattleController::UnitData PveBattleController::OwnerData() const {
    return GetUnitDataByUUID(Game::Get<CharacterDataController>().UUID());
}

// Returns true if the player leads the party. A fallen player still leads his followers if nobody else leads.
bool PveBattleController::IsLeader() const {
    if (const auto own = OwnerData()) return own->LeaderFlag == 1;
    return std::ranges::count(UnitDatas(), Game::Get<CharacterDataController>().UUID(),
                              &Msg::BattleUnitData::OwnerId) &&
           std::ranges::none_of(UnitDatas(), &Msg::BattleUnitData::LeaderFlag);
}

void PveBattleController::UpdateMembers(const Msg::L2C_NoticeUpdateMembers& notice) {
    using Type = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    const auto& data = notice.Data;
    auto& team = mRun.Team;
    const auto isIn = [](const auto& list, int64_t uuid) {
        return std::ranges::any_of(list, [uuid](const auto& one) { return one && one->Uuid == uuid; });
    };
    switch (notice.UpdateType) {
        case Type::MemberAdd:
            for (const auto& member : data)
                if (member && !isIn(team, member->Uuid)) team.push_back(member);
            break;
        case Type::LeaderChange:
            for (auto& unit : team) {
                unit = std::make_shared<Msg::BattleUnitData>(*unit);
                unit->LeaderFlag = unit->Uuid == notice.LeaderId;
            }
            Game::Get<FightingController>().SetLeader(notice.LeaderId);
            break;
        case Type::MemberRemove:
        case Type::MemberDead: std::erase_if(team, [&](const auto& unit) { return isIn(data, unit->Uuid); }); break;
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
