#include "practice/run/Map.h"

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Orders.h"
#include "practice/run/Wonders.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

constexpr std::pair<int, int> kWays[]{{0, 1}, {1, 0}, {0, -1}, {-1, 0}};  // up, right, down, left

// Map objects, rows of SceneObjectBase.
constexpr int kEnemy = 10, kElite = 11, kBoss = 12;
constexpr int kFinds[]{20, 21, 22, 23, 30, 40, 1, 2, 3, 50, 51, 70, 80};

// For journeys: the next map has so many, and a battle about rooms is won when all are seen. There is food for the way.
int nextRooms = 0;
const Order sRooms("rooms", [](Player& player, int rooms) {
    constexpr int kRations = 106104, kRoomsADay = 4;
    nextRooms = rooms;
    Bag(player, Msg::BagTag::Pack).Add(MakeItem(kRations), rooms / kRoomsADay);
});

// Rooms on a grid, each joined by a road to one that was there before.
std::shared_ptr<Msg::MapInfo> Lay(const BattleBase& battle) {
    auto map = std::make_shared<Msg::MapInfo>();
    const auto* plan = MapBaseManager::instance().Find(battle.mapID);
    const int rooms = std::max(std::exchange(nextRooms, 0), plan ? std::max(plan->RoomNum, 2) : 3);
    std::map<std::pair<int, int>, std::shared_ptr<Msg::MapRoomData>> drawn;
    const auto add = [&](std::pair<int, int> place) {
        auto room = std::make_shared<Msg::MapRoomData>();
        room->RoomID = static_cast<int>(map->Rooms.size()) + 1;
        map->Rooms.push_back(room);
        return drawn[place] = room;
    };
    map->MapID = static_cast<uint32_t>(battle.mapID);
    map->BornRoomID = add({0, 0})->RoomID;
    map->BornPos = std::make_shared<Msg::MapPosition>();
    map->BornPos->XGrid = Sizes().BornGrid;
    while (static_cast<int>(map->Rooms.size()) < rooms) {
        auto start = std::next(drawn.begin(), Random(0, static_cast<int>(drawn.size()) - 1));
        const int way = Random(0, 3), back = (way + 2) % 4;
        const std::pair place{start->first.first + kWays[way].first, start->first.second + kWays[way].second};
        if (drawn.contains(place)) continue;
        const auto near = start->second, far = add(place);
        auto road = std::make_shared<Msg::MapRoadData>();
        road->RoadID = static_cast<int>(map->Roads.size()) + 1;
        road->SectionNum = Random(3, 4);
        map->Roads.push_back(road);
        near->Direction2RoadID[way] = far->Direction2RoadID[back] = road->RoadID;
        near->Direction2RoomID[way] = far->RoomID;
        far->Direction2RoomID[back] = near->RoomID;
    }
    return map;
}

// Enough enemies for the aim, the boss in the last room; finds in between.
void PutObjects(Msg::MapInfo& map) {
    int next = 1;
    const auto put = [&](auto& piece, int kind, int cell) {
        auto object = std::make_shared<Msg::MapObjectData>();
        object->MapObjectID = next++;
        object->SceneObjectID = static_cast<uint32_t>(kind);
        object->Pos = std::make_shared<Msg::MapPosition>();
        object->Pos->XGrid = cell;
        object->IsBoss = kind == kBoss;
        object->IsShow = true;
        piece.Obstacles.push_back(object);
    };
    const int middle = Sizes().RoomGridNum / 2;
    for (const auto& road : map.Roads) put(*road, kEnemy, Sizes().RoadSectionGridNum * road->SectionNum / 2);
    for (const auto& room : map.Rooms) {
        const bool isLast = room == map.Rooms.back();
        if (room->RoomID == map.BornRoomID)
            put(*room, NextKind(kFinds[0]), middle);
        else if (isLast || Random(0, 1))
            put(*room, isLast ? kBoss : kElite, middle);
        else
            put(*room, kFinds[Random(0, std::size(kFinds) - 1)], middle);
    }
}

}  // namespace

std::shared_ptr<Msg::MapInfo> DrawMap(const BattleBase& battle) {
    const auto map = Lay(battle);
    PutObjects(*map);
    return map;
}

int StepsToAim(const BattleBase& battle, const Msg::MapInfo& map) {
    const auto* plan = MapBaseManager::instance().Find(battle.mapID);
    const int rooms = static_cast<int>(map.Rooms.size());
    return plan && rooms > std::max(plan->RoomNum, 2) ? rooms - 1 : battle.mission.Num;
}

const ExtraParamBase& Sizes() {
    static const ExtraParamBase sNone;
    const auto& rows = ExtraParamBaseManager::instance().Rows();
    return rows.empty() ? sNone : rows.front();
}

}  // namespace practice
