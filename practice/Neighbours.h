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
    {9001, "沈三更", 1010, 42, 18'600, true},  {9002, "白露", 1020, 38, 15'200, true},
    {9003, "燕小七", 1030, 35, 13'900, false}, {9004, "苏合香", 1040, 31, 11'000, true},
    {9005, "了尘", 1050, 27, 8'700, false},    {9006, "弓长岭", 1060, 22, 5'900, true},
    {9007, "听雨", 1070, 16, 3'100, false},    {9008, "阿福", 1010, 9, 1'200, true},
    {9009, "半瓶醋", 1020, 4, 420, false},     {9010, "初来乍到", 1030, 1, 130, true},
};

}  // namespace practice
