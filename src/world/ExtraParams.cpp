#include "world/ExtraParams.h"

#include "framework/StartStep.h"
#include "tables/catalogue/Texts.h"

namespace VurHotfixRunTime {

static const StartStep sParameters{
    StartStage::Tables, [](engine::Node*) { ExtraParams::Init(ExtraParamBaseManager::instance().Get(0)); }, 1};

void ExtraParams::Init(const ExtraParamBase* row) {
    if (!row) return;
    RoomGridNum = std::max(row->RoomGridNum, 1);
    RoadSectionGridNum = std::max(row->RoadSectionGridNum, 1);
    BornGrid = row->BornGrid;
    FightReleaseSkillTime = row->FightReleaseSkillTime;
    ClearupMapObjDis = row->ClearupMapObjDis;
    ActionCameraViewRotate = row->ActionCameraViewRotate;
    TrapResForDivSpeedFactor = std::max(row->TrapResForDivSpeedFactor, 1);
}

}  // namespace VurHotfixRunTime
