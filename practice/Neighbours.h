#pragma once
#include "practice/Player.h"

namespace practice {

// The people of the town, on every game server. They are characters like all others, only nobody logs in as them.
struct Neighbour {
    int64_t id;
    std::string_view name;
    int role, level;
    bool isHere;  // shown to others as online
};
inline constexpr Neighbour kNeighbours[]{
    {9001, "沈三更", 1010, 42, true},  {9002, "白露", 1020, 38, true},  {9003, "燕小七", 1030, 35, false},
    {9004, "苏合香", 1040, 31, true},  {9005, "了尘", 1050, 27, false}, {9006, "弓长岭", 1060, 22, true},
    {9007, "听雨", 1070, 16, false},   {9008, "阿福", 1010, 9, true},   {9009, "半瓶醋", 1020, 4, true},
    {9010, "初来乍到", 1030, 1, true},
};

// Creates the neighbours whom the store doesn't have yet, always with the same equipment and strength.
void SettleNeighbours(Server& server);
Player& NeighbourAt(Server& server, size_t index);
std::vector<Player*> Neighbours(Server& server);
const Neighbour* FindNeighbour(int64_t id);  // null: a player's character

}  // namespace practice
