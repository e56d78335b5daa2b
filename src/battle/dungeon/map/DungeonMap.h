#pragma once
#include "standard.h"

namespace Msg {
struct MapInfo;
struct MapObjectData;
struct MapRoadData;
struct MapRoomData;
}  // namespace Msg

namespace VurHotfixRunTime {

// Keeps the rooms and roads of a run's floor as the server sent them, and where the party is.
class DungeonMap {
public:
    using Room = std::shared_ptr<Msg::MapRoomData>;
    using Road = std::shared_ptr<Msg::MapRoadData>;
    using Object = std::shared_ptr<Msg::MapObjectData>;

    DungeonMap() = default;
    explicit DungeonMap(std::shared_ptr<Msg::MapInfo> info) : mInfo(std::move(info)) {}

    // ---- The whole floor. The functions return null for an unknown room or road.
    const std::shared_ptr<Msg::MapInfo>& Info() const { return mInfo; }
    Room GetRoomDataByID(int id) const;
    Road GetRoadDataByID(int id) const;
    // Returns one bit for each direction in which a room lies: 1 << (direction & 31).
    uint32_t GetAroundRoomFlagByRoomID(int id) const;
    bool IsReachable() const;  // returns true when every room was explored

    // ---- The party's room or road
    // Moves the party; returns false, without a move, when there is no such place. Entering a room explores it.
    bool EnterRoom(int id);
    bool EnterRoad(int id, int fromRoomID, int toRoomID);
    const Room& CurrentRoom() const { return mRoom; }  // null on a road
    const Road& CurrentRoad() const { return mRoad; }  // null in a room
    int CurrentRoomID() const;                         // -1 on a road
    int CurrentRoadID() const;
    const std::vector<Object>& GetMapObjData() const;  // the objects where the party is
    Object GetMapObjDataByID(int id) const;

    // Return the ids of the road's rooms: the one behind the party and the one ahead of it.
    int FromRoomID() const { return mFromRoomID; }
    int ToRoomID() const { return mToRoomID; }
    // Returns whether the party walks the road as its cells count: from the room with the lower id.
    bool IsForward() const { return !mRoad || mFromRoomID < mToRoomID; }
    int GridLength() const;
    int TrueGrid(int screenGrid) const;  // turns a cell on the screen into the server's, and back

private:
    std::shared_ptr<Msg::MapInfo> mInfo;
    Room mRoom;
    Road mRoad;
    int mFromRoomID = 0, mToRoomID = 0;
};

}  // namespace VurHotfixRunTime
