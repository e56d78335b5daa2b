#pragma once

namespace VurHotfixRunTime::BuildingWndEvent {

// The server answered a raise; the building has the level that it then has.
struct BuildingLvUp {
    bool isRaised;
};

}  // namespace VurHotfixRunTime::BuildingWndEvent
