#pragma once
#include "standard.h"

struct ExtraParamBase;

namespace VurHotfixRunTime {

// Keeps measures of dungeon runs, read from the one row of their table. Values that other code divides by are never 0.
struct ExtraParams {
    static inline int32_t RoomGridNum = 1;         // cells along a room
    static inline int32_t RoadSectionGridNum = 1;  // cells in a section of a road
    static inline int32_t BornGrid = 0;
    static inline int32_t FightReleaseSkillTime = 0;     // seconds to choose in a turn
    static inline int32_t ClearupMapObjDis = 0;          // distance in cells from which a map object is in reach
    static inline int32_t ActionCameraViewRotate = 5;    // degrees by which a fight's camera turns to either side
    static inline int32_t TrapResForDivSpeedFactor = 1;  // divides the attribute that slows the pointer in tests

    static void Init(const ExtraParamBase* row);
};

}  // namespace VurHotfixRunTime
