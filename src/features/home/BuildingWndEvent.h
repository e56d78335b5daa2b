#pragma once
#include "engine/Node.h"
#include "tables/Codes.h"

namespace VurHotfixRunTime::BuildingWndEvent {

// The server has answered the request to raise a building; BuildingController knows the building's level.
struct BuildingLvUp {
    bool isRaised;
};
// A building of the town was touched, and its window opened.
struct BuildingTouch {
    ClientBuildingType BuildingType;
    engine::Ref<engine::Node> BuildingObj;
};

}  // namespace VurHotfixRunTime::BuildingWndEvent
