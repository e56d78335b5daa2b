#pragma once
#include "engine/Math.h"

namespace VurHotfixRunTime {

// Colours that the tables set, by the id of their row.
enum class Colours {
    Channel_Private = 0,
    Channel_Self = 1,
    TextColor_Red = 2,
    TextColor_White = 3,
    Channel_World = 9,
    Channel_Team = 10,
    Channel_Guild = 11,
    Other_Name = 16,
    Self_Name = 17,
    Task_Main = 20,
    Task_Side = 21,
    Task_Punitive = 22,
    Task_Explore = 23,
    Task_Limit = 24,
    Task_Gathere = 25,
    Team_Chapter = 35,
    Team_Mission = 36,
    Team_Initialize = 37,
    Team_OtherName = 40,
    Team_MyName = 41,
    Channel_System = 71,
};

class TextColorHelper {
public:
    static engine::Color GetColour(Colours id) { return GetColour(static_cast<int>(id)); }
    // Returns white, and logs an error, when the tables have no such colour.
    static engine::Color GetColour(int id);
};

}  // namespace VurHotfixRunTime
