#include "world/dungeon/PVEGameBuilder.h"

#include "battle/control/FightingCtrlEvents.h"
#include "battle/control/FightingEvents.h"
#include "battle/fight/BattleQueue.h"
#include "battle/run/PveBattleController.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Scenes.h"
#include "world/builders/GameDefine.h"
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

// Which pieces the dungeon is built of.
int LookOf(const Msg::MapInfo* map) {
    const auto* row = map ? MapBaseManager::instance().Find(static_cast<int>(map->MapID)) : nullptr;
    return row ? row->Type : 1;
}

}  // namespace

engine::Task<> PVEGameBuilder::PreLoadRes() {
    mMap = DungeonMap(Game::Get<PveBattleController>().MapInfo());
    mPreLoader.AddPreLoadRes(EABType::Maze, MazeMapBuilder::MAZE_MAP_ROOT);
    mPreLoader.AddPreLoadRes(EABType::Maze, MazeMapBuilder::MAZE_RES_NAME + std::to_string(LookOf(mMap.Info().get())));
    for (const char* name : kPopups) mPreLoader.AddPreLoadRes(EABType::Misc, name);
    return mPreLoader.StartLoad();
}

void PVEGameBuilder::Start() {
    mMapBuilder.Init(LookOf(mMap.Info().get()));
    if (mMap.Info() && mMap.EnterRoom(mMap.Info()->BornRoomID)) mMapBuilder.GenerateRoom(*mMap.CurrentRoom());
    if (CameraHelper::MaskGo) CameraHelper::MaskGo->SetActive(false);

    mCloseupMgr.Init();
    mUnitGroup.Init(Game::Get<PveBattleController>().UnitDatas(), mMapBuilder.MapGroundNodeGo());
    mCurrentStatus = EStatus::Normal;
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&PVEGameBuilder::OnNoticeStartFight);
    Listen<FightingEvents::FightingFinishEvent>(&PVEGameBuilder::OnFightFinish);
    mFightingBuilder.Init(mCloseupMgr, &mUnitGroup);
    Game::Get<BattleQueue>().SetStage(true);
}

void PVEGameBuilder::Update(float deltaTime) {
    GameBuilderBase::Update(deltaTime);
    if (mCurrentStatus == EStatus::Invalid) return;
    mMapBuilder.Update(deltaTime);
    mFightingBuilder.Update(deltaTime);
    mUnitGroup.Update(deltaTime);
}

// In a room both sides meet in its middle, on a road where the party walks.
void PVEGameBuilder::OnNoticeStartFight() {
    mCurrentStatus = EStatus::Fighting;
    if (Game::Get<PveBattleController>().IsInRoom()) mUnitGroup.SetPosition({4, 0});
    const float middle = mUnitGroup.Position().x + GameDefine::CameraFollowOffset;
    if (mCloseupMgr.Objs.Root) mCloseupMgr.Objs.Root->SetLocalPosition({middle, 0, 0});
    if (CameraHelper::CameraRootGo) CameraHelper::CameraRootGo->SetLocalPosition({middle, 0, 0});
    mUnitGroup.AlignTeam();
    mMapBuilder.DisplayAllMapObj(false);
    mMapBuilder.UpdateMaskPos(middle);
}

void PVEGameBuilder::OnFightFinish() {
    mCurrentStatus = EStatus::Normal;
    mUnitGroup.PlayAnimation("idle_nat");
    mMapBuilder.DisplayAllMapObj(true);
}

void PVEGameBuilder::Release() {
    GameBuilderBase::Release();
    StopListening();
    mFightingBuilder.Release();
    mUnitGroup.Release();
    mCloseupMgr.Release();
    mMapBuilder.Release();
    mPreLoader.Release();
    mCurrentStatus = EStatus::Invalid;
}

}  // namespace VurHotfixRunTime
