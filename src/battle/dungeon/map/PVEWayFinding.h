#pragma once
#include <set>

#include "battle/dungeon/map/DungeonMap.h"

namespace VurHotfixRunTime {

// One step of a party that explores by itself: the road to take from a room, or the room to enter from a road.
struct RouteInfo {
    bool IsRoom = false;
    int ID = 0;
    int mToRoomID = 0;  // the room where the road leads
};

// Finds the way of a hosted party: first into the dead ends that it has not seen, then wherever it has not been, at
// last to the way down; always by the shortest way, also where rooms lie in a ring.
class PVEWayFinding {
public:
    explicit PVEWayFinding(const DungeonMap& map) : mMap(map) {}
    // Returns the next step; no value when nothing is left to see.
    std::optional<RouteInfo> NextAct(bool isRoom, int nowId) const;

private:
    std::vector<int> Targets() const;
    void AddEndRooms(const Msg::MapRoomData& room, int fromRoomID, std::set<int>& visited,
                     std::vector<int>& ends) const;
    std::optional<RouteInfo> StepTowards(int target, int start) const;

    const DungeonMap& mMap;
};

}  // namespace VurHotfixRunTime
