#pragma once
#include "engine/Node.h"

// Events of the farms. ManorController fires most of them, after it has stored the change.
namespace VurHotfixRunTime::ManorEvent {

struct ManorSysInfoEvent {};  // the own farm was received, and which friends have ripe crops
struct EnterFarmEvent {};     // a farm was entered, or the server has refused
struct FarmRecordEvent {};

struct UpdateFarmLandEvent {  // what grows on a plot of the shown farm has changed
    int Index;
};
struct OpenFarmLandEvent {};
struct PlantAddEvent {};
struct DailyCountsEvent {};     // the number of waterings or thefts left has changed
struct FarmPlayerInfoEvent {};  // the players on the shown farm have changed

struct LandEffectEvent {
    int EffectID;  // id in UIEffectBase
    engine::Ref<engine::Node> parent;
};

}  // namespace VurHotfixRunTime::ManorEvent
