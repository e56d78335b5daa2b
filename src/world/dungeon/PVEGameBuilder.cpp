#include "world/dungeon/PVEGameBuilder.h"

#include "battle/control/FightingCtrlEvents.h"
#include "battle/control/FightingEvents.h"
#include "battle/fight/BattleQueue.h"
#include "battle/run/PveBattleController.h"
#include "framework/ResourcesManager.h"
#include "protocol/PVE.h"
#include "startup/Pending.h"
#include "startup/Utility.h"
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

std::string LookOf(const Msg::MapInfo* map) {
    const auto* row = map ? MapBaseManager::instance().Find(static_cast<int>(map->MapID)) : nullptr;
    return "Maze" + std::to_string(row ? row->Type : 1);
}

}  // namespace

void PVEGameBuilder::PreLoadRes(std::function<void()> loaded) {
    mPreLoader.AddPreLoadRes(EABType::Maze, "MazeMapRoot");
    mPreLoader.AddPreLoadRes(EABType::Maze, LookOf(Game::Get<PveBattleController>().MapInfo().get()));
    for (const char* name : kPopups) mPreLoader.AddPreLoadRes(EABType::Misc, name);
    mPreLoader.StartLoad(std::move(loaded));
}

void PVEGameBuilder::Start() {
    const auto& run = Game::Get<PveBattleController>();
    auto& resources = Game::ResourcesMgr();
    if (const auto* root = resources.GetAssetByType<engine::TemplateAsset>(EABType::Maze, "MazeMapRoot"))
        mMap = root->Instantiate();
    const std::string look = LookOf(run.MapInfo().get());
    constexpr std::pair<const char*, const char*> kRoom[]{{"far", "Background1"}, {"room_0", "Room"}};
    for (const auto& [piece, layer] : kRoom)
        if (const auto* made = resources.GetAssetByType<engine::TemplateAsset>(EABType::Maze, look, piece))
            made->Instantiate(Utility::GameObj::Find(mMap, layer));
    Pending("MazeMapBuilder::Init");  // rooms, roads and what stands there
    Utility::GameObj::SetActive(CameraHelper::MaskGo, false);

    mCloseupMgr.Init();
    mUnitGroup.Init(run.UnitDatas(), Utility::GameObj::Find(mMap, "Ground"));
    mCurrentStatus = EStatus::Normal;
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&PVEGameBuilder::OnNoticeStartFight);
    Listen<FightingEvents::FightingFinishEvent>(&PVEGameBuilder::OnFightFinish);
    mFightingBuilder.Init(mCloseupMgr, &mUnitGroup);
    Game::Get<BattleQueue>().SetStage(true);
}

void PVEGameBuilder::Update(float deltaTime) {
    GameBuilderBase::Update(deltaTime);
    if (mCurrentStatus == EStatus::Invalid) return;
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
}

void PVEGameBuilder::OnFightFinish() {
    mCurrentStatus = EStatus::Normal;
    mUnitGroup.PlayAnimation("idle_nat");
}

void PVEGameBuilder::Release() {
    GameBuilderBase::Release();
    StopListening();
    mFightingBuilder.Release();
    mUnitGroup.Release();
    mCloseupMgr.Release();
    if (mMap) mMap->Destroy();
    mPreLoader.Release();
    mCurrentStatus = EStatus::Invalid;
}

}  // namespace VurHotfixRunTime
