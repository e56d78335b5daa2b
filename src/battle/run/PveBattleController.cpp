#include "battle/run/PveBattleController.h"

#include "battle/control/FightingCtrlEvents.h"
#include "battle/control/FightingEvents.h"
#include "battle/control/PveBattleCtrlEvents.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingHelper.h"
#include "features/character/CharacterDataController.h"
#include "framework/On.h"
#include "framework/Records.h"
#include "framework/SendCommand.h"
#include "protocol/PVECommands.h"
#include "startup/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "world/procedures/ProcedureTypes.h"

namespace VurHotfixRunTime {

struct PveBattleController::Replies {
    static inline const Handlers sAll{
        On<L2C_PveBattleCommand>{[](PveBattleController&, const auto&) {}},
        On<L2C_NoticePveBattleInfoCommand>{[](PveBattleController& me, const auto& notice) { me.Enter(notice); }},
        On<L2C_NoticePveGameStartCommand>{[](PveBattleController&, const auto&) {
            Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeGameStartEvent{});
        }},
        On<L2C_NoticeMoveCommand>{[](PveBattleController&, const std::shared_ptr<Msg::L2C_NoticeMove>& notice) {
            Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeMoveEvent{notice});
        }},
        On<L2C_EnterRoomCommand>{
            {.isAll = true},
            [](PveBattleController& me, const auto& reply) {
                if (reply.Result != 0) me.isEnterRoom = {};
                Game::EventMgr().FireNow(PveBattleCtrlEvents::L2C_EnterRoomResultEvent{reply.Result});
            },
        },
        On<L2C_NoticeEnterRoadCommand>{
            [](PveBattleController& me, const std::shared_ptr<Msg::L2C_NoticeEnterRoad>& notice) {
                me.mIsInRoom = false;
                Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeEnterRoadEvent{notice});
            }},
        On<L2C_NoticeEnterRoomCommand>{
            [](PveBattleController& me, const std::shared_ptr<Msg::L2C_NoticeEnterRoom>& notice) {
                me.mIsInRoom = true;
                Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeEnterRoomEvent{notice});
            }},
        On<L2C_PveNoticeUpdateMembersCommand>{
            [](PveBattleController& me, const std::shared_ptr<Msg::L2C_NoticeUpdateMembers>& notice) {
                me.UpdateMembers(*notice);
                Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent{notice});
            }},
        On<L2C_NoticeTriggerMapObjCommand>{
            [](PveBattleController&, const std::shared_ptr<Msg::L2C_NoticeTriggerMapObj>& notice) {
                Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent{notice});
            }},
        On<L2C_NoticeClearupMapObjCommand>{
            [](PveBattleController&, const std::shared_ptr<Msg::L2C_NoticeClearupMapObjResult>& notice) {
                Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent{notice});
            }},
        On<L2C_NoticeClearMonsterRewardCommand>{
            [](PveBattleController&, const std::shared_ptr<Msg::L2C_NoticeClearMonsterReward>& notice) {
                Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeClearMonsterRewardEvent{notice});
            }},
    };
};

void PveBattleController::Init() {
    ControllerBase::Init();
    Listen<FightingCtrlEvents::UpdateOwnerSkillInfo>(&PveBattleController::OnEventUpdateOwnerSkillData);
    Listen<FightingEvents::UpdateBattleUnitDataEvent>(&PveBattleController::OnUpdateBattleUnitDataEvent);
}

// ---- What is known

PveBattleController::UnitData PveBattleController::GetUnitDataByUUID(int64_t uuid) const {
    return Records::Find(mUnitDatas, &Msg::BattleUnitData::Uuid, uuid);
}

PveBattleController::UnitData PveBattleController::OwnerData() const {
    return GetUnitDataByUUID(Game::Get<CharacterDataController>().UUID());
}

bool PveBattleController::IsLeader() const {
    const auto own = OwnerData();
    return own && own->LeaderFlag == 1;
}

bool PveBattleController::IsTaskFinish() const { return mTaskInfo && mTaskInfo->IsFinish; }

// ---- The run

void PveBattleController::ReqPveBattleReadied() { SendCommand<C2L_PveBattleReadiedCommand>(); }

void PveBattleController::Enter(const Msg::L2C_NoticePveBattleInfo& notice) {
    mBattleID = static_cast<int>(notice.InstanceID);
    mMapInfo = notice.MapInfo;
    mUnitDatas = notice.Teammates;
    std::erase(mUnitDatas, nullptr);
    mTaskInfo = notice.TaskInfo;
    mCampLeftCount = notice.CampCount;
    mIsInRoom = true;
    const auto* battle = BattleBaseManager::instance().Find(mBattleID);
    if (!battle)
        return Logger::LogErrorFormat("OnNoticePveBattleInfo: 找不到副本配置 BattleBase! id = {0} ", mBattleID);
    constexpr int kGuide = 3, kAbyss = 8, kTreasure = 11;  // BattleBase::levelType
    const int mapId = battle->levelType == kTreasure && mMapInfo ? static_cast<int>(mMapInfo->MapID) : battle->mapID;
    const auto* map = MapBaseManager::instance().Find(mapId);
    if (!map) return Logger::LogErrorFormat("OnNoticePveBattleInfo: 找不到地图配置 MapBase! id = {0} ", mapId);
    auto& fighting = Game::Get<FightingController>();
    fighting.isTeam = battle->battleMode != 0;
    fighting.isAbyss = battle->levelType == kAbyss;
    fighting.isGuide = battle->levelType == kGuide;
    ProcedureDataCache::ChangeSceneID = map->SceneID;
    SendCommand<C2L_MapisOKCommand>();
}

// ---- On the way

namespace {

// The party can do something only when no fight is on and nothing is about to be shown that it must stand still for.
bool CanAct() { return !Game::Get<FightingController>().Fight() && !Game::Get<BattleQueue>().IsOperationForbidden(); }

}  // namespace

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
    if (!CanAct() || mIsInRoom || !isEnterRoom) return;
    isEnterRoom.Start(kPatience);
    SendCommand<C2L_EnterRoomCommand>([roomID](auto& request) { request.RoomID = roomID; });
}

void PveBattleController::ReqTriggerMapObj(int mapObjID) {
    if (CanAct()) SendCommand<C2L_TriggerMapObjCommand>([mapObjID](auto& request) { request.MapObjectID = mapObjID; });
}

void PveBattleController::ReqClearupMapObj(int mapObjID, const std::function<void(Msg::C2L_ClearupMapObj&)>& choice) {
    if (!CanAct()) return;
    SendCommand<C2L_ClearupMapObjCommand>([&](auto& request) {
        request.MapObjectID = mapObjID;
        request.AttrTestType = Msg::AttrTestType::AttrTestBad;
        if (choice) choice(request);
    });
}

// ---- The team. A record that changes is replaced.

void PveBattleController::UpdateMembers(const Msg::L2C_NoticeUpdateMembers& notice) {
    using Type = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    const auto& data = notice.Data;
    const auto isIn = [](const auto& list, int64_t uuid) {
        return std::ranges::any_of(list, [uuid](const auto& one) { return one && one->Uuid == uuid; });
    };
    switch (notice.UpdateType) {
        case Type::MemberAdd:
            for (const auto& member : data)
                if (member && !isIn(mUnitDatas, member->Uuid)) mUnitDatas.push_back(member);
            break;
        case Type::LeaderChange:
            for (auto& unit : mUnitDatas) {
                unit = std::make_shared<Msg::BattleUnitData>(*unit);
                unit->LeaderFlag = unit->Uuid == notice.LeaderId;
            }
            break;
        case Type::MemberRemove:
        case Type::MemberDead:
            std::erase_if(mUnitDatas, [&](const auto& unit) { return isIn(data, unit->Uuid); });
            break;
        case Type::MemberFormation: {
            const auto placeOf = [&](const auto& unit) {
                return std::ranges::find_if(data, [&](const auto& one) { return one && one->Uuid == unit->Uuid; }) -
                       data.begin();
            };
            std::ranges::stable_sort(mUnitDatas, {}, placeOf);
            break;
        }
        case Type::MemberFixed:
            for (const auto& member : data)
                for (auto& unit : mUnitDatas) {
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
        for (auto& unit : mUnitDatas)
            if (changed && unit->Uuid == changed->Uuid) unit = changed;
}

}  // namespace VurHotfixRunTime
