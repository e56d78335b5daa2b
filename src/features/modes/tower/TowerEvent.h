#pragma once
#include "standard.h"

// What the tower's windows follow.
namespace VurHotfixRunTime::TowerEvent {

// Layers, team or chests are not what they were.
struct TowerResetEvent {};        // all of it: the server told anew
struct TowerUpdateStateEvent {};  // another layer, or still the same when somebody asked
struct TowerUpdateEvent {};       // how the team or the next monsters are
struct TowerDisplaySetEvent {};   // who is in the team
struct TowerBoxUpdateEvent {};    // a chest was opened
// The boons of a layer: rows of TowerRadomBase.
struct TowerRandomEvent {
    std::vector<int> BaseId;
};

}  // namespace VurHotfixRunTime::TowerEvent
