#pragma once
#include "standard.h"

// Events of the tower, for its windows.
namespace VurHotfixRunTime::TowerEvent {

// ---- Changes of the tower's layers, team and chests
struct TowerResetEvent {};        // the whole state was received anew
struct TowerUpdateStateEvent {};  // the layer has changed, the quick climb is done, or the known state is still valid
struct TowerUpdateEvent {};       // the state of the team or of the next monsters has changed
struct TowerDisplaySetEvent {};   // the line-up has changed
struct TowerBoxUpdateEvent {};    // a chest was opened
// The server offers the boons of a layer, rows of TowerRadomBase.
struct TowerRandomEvent {
    std::vector<int> BaseId;
};

}  // namespace VurHotfixRunTime::TowerEvent
