#pragma once
#include "standard.h"

namespace Msg {
struct MapInfo;
struct MapObjectData;
struct MapRoadData;
struct MapRoomData;
}  // namespace Msg

namespace VurHotfixRunTime {

// The rooms and roads of a run's floor as the server sent them, and the one where the party is.
class DungeonMap {
public:
    using Room = std::shared_ptr<Msg::MapRoomData>;
    using Road = std::shared_ptr<Msg::MapRoadData>;
    using Object = std::shared_ptr<Msg::MapObjectData>;

    DungeonMap() = default;
    explicit DungeonMap(std::shared_ptr<Msg::MapInfo> info) : mInfo(std::move(info)) {}

    // ---- All of it. None is returned where there is no such room or road.
    const std::shared_ptr<Msg::MapInfo>& Info() const { return mInfo; }
    Room GetRoomDataByID(int id) const;
    Road GetRoadDataByID(int id) const;
    // One bit for each direction in which a room lies: 1 << (direction & 31).
    uint32_t GetAroundRoomFlagByRoomID(int id) const;
    bool IsReachable() const;  // every room was explored

    // ---- Where the party is
    // False, and it stays where it is, when there is no such place. A room is explored by entering it.
    bool EnterRoom(int id);
    bool EnterRoad(int id, int fromRoomID, int toRoomID);
    const Room& CurrentRoom() const { return mRoom; }  // none on a road
    const Road& CurrentRoad() const { return mRoad; }  // none in a room
    int CurrentRoomID() const;                         // -1 on a road
    int CurrentRoadID() const;
    const std::vector<Object>& GetMapObjData() const;  // what stands there
    Object GetMapObjDataByID(int id) const;

    // The room at an end of the road: behind the party, or before it.
    int FromRoomID() const { return mFromRoomID; }
    int ToRoomID() const { return mToRoomID; }
    // A road counts its cells from the room with the lower number; the party sees it from the end where it came in.
    bool IsForward() const { return !mRoad || mFromRoomID < mToRoomID; }
    int GridLength() const;
    int TrueGrid(int screenGrid) const;  // and back

private:
    std::shared_ptr<Msg::MapInfo> mInfo;
    Room mRoom;
    Road mRoad;
    int mFromRoomID = 0, mToRoomID = 0;
};

}  // namespace VurHotfixRunTime
