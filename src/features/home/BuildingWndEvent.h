#pragma once

namespace VurHotfixRunTime::BuildingWndEvent {

// The server has answered the request to raise a building; BuildingController knows the building's level.
struct BuildingLvUp {
    bool isRaised;
};

}  // namespace VurHotfixRunTime::BuildingWndEvent
