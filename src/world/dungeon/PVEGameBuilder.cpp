#include "world/dungeon/PVEGameBuilder.h"

#include "battle/fight/FightingCtrlEvents.h"
#include "battle/fight/FightingEvents.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/ReenterPveController.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "startup/Logger.h"
#include "startup/Utility.h"
#include "tables/catalogue/Scenes.h"
#include "world/builders/GameDefine.h"
#include "world/dungeon/map/PVEGameToucher.h"
#include "world/hud/CameraHelper.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kPopups[]{"HUD_Popup_AddHp",
                                "HUD_Popup_AddHpCrit",
                                "HUD_Popup_Damage",
                                "HUD_Popup_DamageCrit",
                                "HUD_Popup_Dodge",
                                "HUD_Popup_BuffApply",
                                "HUD_Popup_UseItem",
                                "HUD_Popup_UseSkill",
                                "HUD_Popup_PressureCure",
                                "HUD_Popup_PressureDamage",
                                "HUD_Popup_Bubble",
                                "HUD_Popup_BooldDamage",
                                "HUD_Popup_PoisonDamage",
                                "HUD_Popup_PoisonDamage2",
                                "HUD_Popup_BooldDamage2",
                                "HUD_Popup_BurnDamage",
                                "HUD_Player",
                                "HUD_Monster",
                                "HUD_Flag",
                                "FightingRoot"};

// The surroundings that the map's row asks for.
int LookOf(const Msg::MapInfo* map) {
    const auto* row = map ? MapBaseManager::instance().Find(static_cast<int>(map->MapID)) : nullptr;
    return row ? row->Type : 1;
}

}  // namespace

engine::Task<> PVEGameBuilder::PreLoadRes() {
    const auto& run = Game::Get<PveBattleController>();
    mPreLoader.AddPreLoadRes(EABType::Maze, MazeMapBuilder::MAZE_MAP_ROOT);
    mPreLoader.AddPreLoadRes(EABType::Maze, MazeMapBuilder::MAZE_RES_NAME + std::to_string(LookOf(run.MapInfo().get())));
    for (const char* name : kPopups) mPreLoader.AddPreLoadRes(EABType::Misc, name);
    for (const auto& unit : run.UnitDatas()) mPreLoader.AddUnit(Unit::PutSkinID(unit->UnitId, unit->SkinId));
    return mPreLoader.StartLoad();
}

void PVEGameBuilder::Start() {
    const auto& run = Game::Get<PveBattleController>();
    const auto& map = run.MapInfo();
    if (!map) return Logger::LogError("未下发副本信息");
    Utility::GameObj::SetActive(CameraHelper::MaskGo, false);
    mCloseupMgr.Init();
    mWalk.Start(map, LookOf(map.get()), mUnitGroup);
    mUnitGroup.Init(run.UnitDatas(), mWalk.Scenery().MapGroundNodeGo());
    const auto last = Game::Get<ReenterPveController>().TakeLastPve();
    if (last && last->UnitCurrPos)
        PlaceParty(*last->UnitCurrPos);
    else
        mWalk.EnterRoom(map->BornRoomID, map->BornPos ? map->BornPos->XGrid : 0);
    mObjects.Start(mWalk, mUnitGroup, mCloseupMgr);
    mGameToucher = std::make_unique<PVEGameToucher>(mWalk);
    SetStatus(EStatus::Normal);
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&PVEGameBuilder::OnNoticeStartFight);
    Listen<FightingEvents::FightingFinishEvent>(&PVEGameBuilder::OnFightFinish);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&PVEGameBuilder::OnSrvNoticeUpadteMembersEvent);
    mFightingBuilder.Init(mCloseupMgr, &mUnitGroup);
    if (last && last->State == Msg::EPveBattleState::Fighting) GoOnFighting(last->Defender);
    Game::Get<BattleQueue>().SetStage(true);
    Game::Get<BattleQueue>().Block(false);
}

// ---- After a break

void PVEGameBuilder::PlaceParty(const Msg::PveUnitDetailPos& place) {
    const int cell = place.Pos ? place.Pos->XGrid : 0;
    if (place.IsInRoom)
        mWalk.EnterRoom(place.RoomID, cell);
    else
        mWalk.EnterRoad(place.RoadID, cell, place.FromRoomID, place.ToRoomID);
}

void PVEGameBuilder::GoOnFighting(const FightState::Units& enemies) {
    Game::Get<FightingController>().Continue(FightState(Game::Get<PveBattleController>().UnitDatas(), enemies));
    Game::Get<BattleQueue>().SetFighting(true);
    OnNoticeStartFight();
    mFightingBuilder.Resume();
}

void PVEGameBuilder::Update(float deltaTime) {
    GameBuilderBase::Update(deltaTime);
    if (mCurrentStatus == EStatus::Invalid) return;
    mWalk.Update(deltaTime);
    mObjects.Update(deltaTime);
    mFightingBuilder.Update(deltaTime);
    mUnitGroup.Update(deltaTime);
}

// The party walks, and its things can be touched, only while nothing else goes on.
void PVEGameBuilder::SetStatus(EStatus status) {
    mCurrentStatus = status;
    mWalk.SetCanWalk(status == EStatus::Normal);
    mWalk.Scenery().DisplayAllMapObj(status != EStatus::Fighting && status != EStatus::Camp);
}

// ---- Fights

// In a room both sides meet in its middle, on a road where the party walks.
void PVEGameBuilder::OnNoticeStartFight() {
    SetStatus(EStatus::Fighting);
    if (mWalk.Map().CurrentRoom()) mUnitGroup.SetPosition({4, 0});
    const float middle = mUnitGroup.Position().x + GameDefine::CameraFollowOffset;
    if (mCloseupMgr.Objs.Root) mCloseupMgr.Objs.Root->SetLocalPosition({middle, 0, 0});
    mUnitGroup.AlignTeam();
}

void PVEGameBuilder::OnFightFinish() {
    SetStatus(EStatus::Normal);
    mUnitGroup.PlayAnimation("idle_nat");
}

// ---- The party

void PVEGameBuilder::OnSrvNoticeUpadteMembersEvent(const PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent& event) {
    mTasks.Run(UpdateMembers(event.Data));
}

// Newcomers are loaded before they step in.
engine::Task<> PVEGameBuilder::UpdateMembers(std::shared_ptr<Msg::L2C_NoticeUpdateMembers> notice) {
    const auto shown = Game::Get<BattleQueue>().Take();
    for (const auto& member : notice->Data)
        if (member && member->UnitId) mPreLoader.AddUnit(Unit::PutSkinID(member->UnitId, member->SkinId));
    const auto loaded = mPreLoader.StartLoad();
    co_await loaded;
    mUnitGroup.ModifyMembers(notice.get());
}

void PVEGameBuilder::Release() {
    GameBuilderBase::Release();
    StopListening();
    mTasks.Clear();
    mObjects.Release();
    mFightingBuilder.Release();
    mUnitGroup.Release();
    mWalk.Release();
    mCloseupMgr.Release();
    mPreLoader.Release();
    mCurrentStatus = EStatus::Invalid;
}

}  // namespace VurHotfixRunTime
