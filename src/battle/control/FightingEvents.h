#pragma once
#include "world/hud/HudFlag.h"

// Told by fights while they play, to the units and windows that show it.
namespace VurHotfixRunTime::FightingEvents {

// Number -1 addresses every unit.
struct ActionMarkerEvent {
    int64_t UUID;
    bool Enable;
    HudFlag::EMarkType MarkType;
};
struct SkillTargetFlagEvent {
    int64_t UUID;
    bool Flag;
};

}  // namespace VurHotfixRunTime::FightingEvents
