#include "battle/dungeon/map/PVEWayFinding.h"

#include <deque>

#include "rules/SceneObject.h"

namespace VurHotfixRunTime {

namespace {

bool HasWayDown(const Msg::MapRoomData& room) {
    constexpr int kFloor = 3;  // SceneObjectBase::ClearType of ways to another floor
    return std::ranges::any_of(room.Obstacles, [](const auto& object) {
        const auto* row = object ? RowOf(*object) : nullptr;
        return row && row->ClearType == kFloor;
    });
}

}  // namespace

std::optional<RouteInfo> PVEWayFinding::NextAct(bool isRoom, int nowId) const {
    if (!isRoom) return RouteInfo{true, mMap.ToRoomID(), mMap.ToRoomID()};
    for (const int target : Targets())
        if (const auto step = StepTowards(target, nowId)) return step;
    if (!mMap.Info()) return std::nullopt;
    for (const auto& room : mMap.Info()->Rooms) {
        if (!room || !HasWayDown(*room)) continue;
        if (room->RoomID == nowId) break;
        if (const auto step = StepTowards(room->RoomID, nowId)) return step;
    }
    return std::nullopt;
}

// Returns the unexplored rooms: first the dead ends, in the order in which they are reached from the start, then all
// other rooms in the map's order.
std::vector<int> PVEWayFinding::Targets() const {
    std::vector<int> targets;
    if (!mMap.Info()) return targets;
    std::set<int> visited;
    if (const auto start = mMap.GetRoomDataByID(mMap.Info()->BornRoomID)) AddEndRooms(*start, -1, visited, targets);
    for (const auto& room : mMap.Info()->Rooms)
        if (room && !room->IsReachable) targets.push_back(room->RoomID);
    return targets;
}

void PVEWayFinding::AddEndRooms(const Msg::MapRoomData& room, int fromRoomID, std::set<int>& visited,
                                std::vector<int>& ends) const {
    if (!visited.insert(room.RoomID).second) return;
    bool isEnd = true;
    for (const auto& [direction, neighbour] : room.Direction2RoomID) {
        if (neighbour == fromRoomID) continue;
        isEnd = false;
        if (const auto next = mMap.GetRoomDataByID(neighbour)) AddEndRooms(*next, room.RoomID, visited, ends);
    }
    if (isEnd && !room.IsReachable) ends.push_back(room.RoomID);
}

// Returns the first step of the shortest way: searches from the target until it finds a neighbour of the start.
std::optional<RouteInfo> PVEWayFinding::StepTowards(int target, int start) const {
    std::set<int> seen{target};
    for (std::deque<int> rooms{target}; !rooms.empty(); rooms.pop_front()) {
        const auto room = mMap.GetRoomDataByID(rooms.front());
        if (!room) continue;
        for (const auto& [direction, neighbour] : room->Direction2RoomID) {
            const int* road = room->Direction2RoadID.Find(direction);
            if (neighbour == start && road && target != start) return RouteInfo{false, *road, room->RoomID};
            if (road && seen.insert(neighbour).second) rooms.push_back(neighbour);
        }
    }
    return std::nullopt;
}

}  // namespace VurHotfixRunTime
