#pragma once
#include "standard.h"

namespace practice {

// The other players of a server on which nobody else plays.
struct Neighbour {
    int64_t id;
    std::string_view name;
    int role, level, fight;
    bool isOnline;
};
inline constexpr Neighbour kNeighbours[]{
    {9001, "沈三更", 1010, 42, 3'150, true},  {9002, "白露", 1020, 38, 2'850, true},
    {9003, "燕小七", 1030, 35, 2'600, false}, {9004, "苏合香", 1040, 31, 2'300, true},
    {9005, "了尘", 1050, 27, 2'050, false},   {9006, "弓长岭", 1060, 22, 1'700, true},
    {9007, "听雨", 1070, 16, 1'250, false},   {9008, "阿福", 1010, 9, 820, true},
    {9009, "半瓶醋", 1020, 4, 470, false},    {9010, "初来乍到", 1030, 1, 265, true},
};

}  // namespace practice
