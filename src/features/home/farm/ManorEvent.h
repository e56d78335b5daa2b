#pragma once
#include "engine/Node.h"

// What happens on the farms, told once the controller knows it.
namespace VurHotfixRunTime::ManorEvent {

struct ManorSysInfoEvent {};  // the own farm came anew, and whose crops are ripe
struct EnterFarmEvent {};     // another farm is shown
struct FarmRecordEvent {};

struct UpdateFarmLandEvent {  // a plot of the shown farm: what grows there, or nothing
    int Index;
};
struct OpenFarmLandEvent {};
struct PlantAddEvent {};
struct HelpsEvent {};           // one watering or theft less
struct FarmPlayerInfoEvent {};  // who stands on the shown farm

struct LandEffectEvent {
    int EffectID;  // UIEffectBase
    engine::Ref<engine::Node> parent;
};

}  // namespace VurHotfixRunTime::ManorEvent
