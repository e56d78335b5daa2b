#pragma once
#include "battle/fight/FightingBuilder.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "framework/EventListener.h"
#include "world/builders/GameBuilderBase.h"
#include "world/builders/PreLoader.h"
#include "world/dungeon/map/DungeonMap.h"
#include "world/dungeon/map/MazeMapBuilder.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

// The scene of a dungeon run: the party, where it stands, and the fights there.
class PVEGameBuilder final : public GameBuilderBase, public VurHotfixFramework::EventListener {
public:
    enum class EStatus { Invalid, Normal, Clearup, Buff, Fighting, Camp };

    engine::Task<> PreLoadRes() override;
    void Start();
    void Update(float deltaTime) override;
    void Release() override;

    EStatus CurrentStatus() const { return mCurrentStatus; }
    const UnitGroup& Party() const { return mUnitGroup; }

private:
    void OnNoticeStartFight();
    void OnFightFinish();

    EStatus mCurrentStatus = EStatus::Invalid;
    PreLoader mPreLoader;
    DungeonMap mMap;
    MazeMapBuilder mMapBuilder;
    UnitGroup mUnitGroup;
    CloseupMgr mCloseupMgr;
    FightingBuilder mFightingBuilder{EProcedureType::Pve};
};

}  // namespace VurHotfixRunTime
