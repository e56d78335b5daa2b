#include "battle/dungeon/map/DungeonMap.h"

#include "battle/dungeon/map/MapHelper.h"
#include "protocol/PVE.h"
#include "world/ExtraParams.h"

namespace VurHotfixRunTime {

namespace {

template <class Piece>
std::shared_ptr<Piece> Find(const std::vector<std::shared_ptr<Piece>>& pieces, int32_t Piece::*name, int id) {
    const auto found = std::ranges::find_if(pieces, [&](const auto& piece) { return piece && (*piece).*name == id; });
    return found == pieces.end() ? nullptr : *found;
}

}  // namespace

DungeonMap::Room DungeonMap::GetRoomDataByID(int id) const {
    return mInfo ? Find(mInfo->Rooms, &Msg::MapRoomData::RoomID, id) : nullptr;
}

DungeonMap::Road DungeonMap::GetRoadDataByID(int id) const {
    return mInfo ? Find(mInfo->Roads, &Msg::MapRoadData::RoadID, id) : nullptr;
}

uint32_t DungeonMap::GetAroundRoomFlagByRoomID(int id) const {
    uint32_t flags = 0;
    if (const Room room = GetRoomDataByID(id))
        for (const auto& [direction, neighbour] : room->Direction2RoomID) flags |= 1u << (direction & 31);
    return flags;
}

bool DungeonMap::IsReachable() const {
    if (mRoom && mRoom->Direction2RoadID.Empty()) return false;  // a secret room: the floor may have unexplored rooms
    return !mInfo || std::ranges::all_of(mInfo->Rooms, [](const Room& room) { return !room || room->IsReachable; });
}

// ---- The party's room or road

bool DungeonMap::EnterRoom(int id) {
    const Room room = GetRoomDataByID(id);
    if (!room) return false;
    room->IsReachable = true;
    mRoom = room;
    mRoad = nullptr;
    return true;
}

bool DungeonMap::EnterRoad(int id, int fromRoomID, int toRoomID) {
    const Road road = GetRoadDataByID(id);
    if (!road) return false;
    mRoad = road;
    mRoom = nullptr;
    mFromRoomID = fromRoomID;
    mToRoomID = toRoomID;
    return true;
}

int DungeonMap::CurrentRoomID() const { return mRoom ? mRoom->RoomID : -1; }
int DungeonMap::CurrentRoadID() const { return mRoad ? mRoad->RoadID : -1; }

const std::vector<DungeonMap::Object>& DungeonMap::GetMapObjData() const {
    static const std::vector<Object> sNone;
    return mRoad ? mRoad->Obstacles : mRoom ? mRoom->Obstacles : sNone;
}

DungeonMap::Object DungeonMap::GetMapObjDataByID(int id) const {
    return Find(GetMapObjData(), &Msg::MapObjectData::MapObjectID, id);
}

int DungeonMap::TrueGrid(int screenGrid) const {
    return IsForward() ? screenGrid : MapHelper::Mirrored(screenGrid, GridLength());
}

int DungeonMap::GridLength() const {
    return mRoad ? ExtraParams::RoadSectionGridNum * std::max(mRoad->SectionNum, 1) : ExtraParams::RoomGridNum;
}

}  // namespace VurHotfixRunTime
