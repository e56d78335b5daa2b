#pragma once

namespace VurHotfixRunTime::BuildingWndEvent {

struct BuildingLvUp {};  // the level of a building as the server answered a raise

}  // namespace VurHotfixRunTime::BuildingWndEvent
