// Tests the map of a dungeon run, with the game's own assets.
#include "battle/PlayerData.h"
#include "battle/dungeon/map/MapHelper.h"
#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/dungeon/map/PVEWayFinding.h"
#include "battle/dungeon/map/PartyWalk.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/Scene.h"
#include "framework/commands/CommandHelper.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Texts.h"
#include "world/ExtraParams.h"
#include "world/camera/CameraHelper.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kChest = 21, kStairs = 60;  // rows of SceneObjectBase
constexpr int64_t kOwn = 77;

struct Way {
    int from, to;
};

// Builds a map with rooms from 1 on; each way becomes a road with its own number.
std::shared_ptr<Msg::MapInfo> Map(int rooms, const std::vector<Way>& ways) {
    auto map = std::make_shared<Msg::MapInfo>();
    map->MapID = 101;
    map->BornRoomID = 1;
    for (int id = 1; id <= rooms; ++id) {
        map->Rooms.push_back(std::make_shared<Msg::MapRoomData>());
        map->Rooms.back()->RoomID = id;
    }
    for (const auto& [from, to] : ways) {
        auto road = std::make_shared<Msg::MapRoadData>();
        road->RoadID = static_cast<int>(map->Roads.size()) + 1;
        road->SectionNum = 3;
        map->Roads.push_back(road);
        for (const auto& [here, there] : {Way{from, to}, Way{to, from}}) {
            auto& room = *map->Rooms[static_cast<size_t>(here) - 1];
            const auto direction = static_cast<int>(room.Direction2RoadID.Count());
            room.Direction2RoadID[direction] = road->RoadID;
            room.Direction2RoomID[direction] = there;
        }
    }
    return map;
}

std::shared_ptr<Msg::MapObjectData> Put(std::vector<std::shared_ptr<Msg::MapObjectData>>& place, int kind, int cell) {
    auto object = place.emplace_back(std::make_shared<Msg::MapObjectData>());
    object->MapObjectID = 70 + kind;
    object->SceneObjectID = static_cast<uint32_t>(kind);
    object->Pos = std::make_shared<Msg::MapPosition>();
    object->Pos->XGrid = cell;
    return object;
}

// Returns the rooms through which a party walks that explores by itself, in order.
std::vector<int> Explore(DungeonMap& map, int room) {
    const PVEWayFinding finder(map);
    std::vector<int> rooms;
    while (const auto step = finder.NextAct(true, room)) {
        room = step->mToRoomID;
        map.EnterRoom(room);
        rooms.push_back(room);
        if (rooms.size() > 1000) break;
    }
    return rooms;
}

}  // namespace

TEST(WayFinding, SeesEveryRoom) {
    const auto tree = Map(5, {{1, 2}, {2, 3}, {2, 4}, {1, 5}});
    DungeonMap map(tree);
    map.EnterRoom(1);
    EXPECT_THAT(Explore(map, 1), ElementsAre(2, 3, 2, 4, 2, 1, 5));
    DungeonMap alone(Map(1, {}));
    alone.EnterRoom(1);
    EXPECT_THAT(Explore(alone, 1), IsEmpty());
}

TEST(WayFinding, RoomsInARingHaveAnEnd) {
    DungeonMap ring(Map(6, {{1, 2}, {2, 3}, {3, 4}, {4, 1}, {3, 5}, {5, 6}, {6, 3}}));
    ring.EnterRoom(1);
    EXPECT_LT(Explore(ring, 1).size(), 12u);
    EXPECT_TRUE(ring.IsReachable());
}

TEST(DungeonMaps, ARoadIsSeenFromWhereThePartyComesIn) {
    DungeonMap map(Map(3, {{1, 2}, {2, 3}}));
    EXPECT_EQ(map.GetAroundRoomFlagByRoomID(2), 3u);
    EXPECT_EQ(map.GetAroundRoomFlagByRoomID(9), 0u);
    ASSERT_TRUE(map.EnterRoad(1, 1, 2));
    EXPECT_EQ(map.TrueGrid(2), 2);
    ASSERT_TRUE(map.EnterRoad(1, 2, 1));
    EXPECT_EQ(map.TrueGrid(2), map.GridLength() - 1);
    EXPECT_EQ(map.TrueGrid(map.TrueGrid(7)), 7);
    EXPECT_FALSE(map.EnterRoom(9));
    EXPECT_EQ(map.CurrentRoadID(), 1);
}

namespace {

class Dungeon : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        CommandHelper::Init();
        ExtraParams::Init(ExtraParamBaseManager::instance().Get(0));
        for (const char* bundle : {"MazeMapRoot", "Maze1"})
            Game::ResourcesMgr().LoadBundleByType(EABType::Maze, bundle);
        CameraHelper::Init(Copy("MainCamera"));
        CameraHelper::InitHudCamera(Copy("HUD"));
        EnterAs(kOwn);
        map = Map(2, {{1, 2}});
        Put(map->Roads[0]->Obstacles, kChest, 10);
        walk.Start(map, 1, party);
        auto record = std::make_shared<Msg::BattleUnitData>();
        record->Uuid = kOwn;
        record->UnitId = 1010;
        party.Init({record}, walk.Scenery().MapGroundNodeGo());
    }
    void TearDown() override {
        party.Release();
        walk.Release();
        ExtraParamBase none;  // resets the values to those before the tables are read
        none.ActionCameraViewRotate = 5;
        ExtraParams::Init(&none);
        WindowFixture::TearDown();
    }
    int Cell() const { return walk.Map().TrueGrid(MapHelper::Position2Grid(party.HeadUnitPos())); }
    void Tell(int room, int road, int cell) {
        const auto notice = std::make_shared<Msg::L2C_NoticeMove>();
        notice->CurrentRoomId = room;
        notice->CurrentRoadId = road;
        notice->Pos = std::make_shared<Msg::MapPosition>();
        notice->Pos->XGrid = cell;
        Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeMoveEvent{notice});
    }
    std::shared_ptr<Msg::MapInfo> map;
    UnitGroup party;
    PartyWalk walk;
};

}  // namespace

TEST_F(Dungeon, ExploringEndsAtTheWayDown) {
    Put(map->Rooms[1]->Obstacles, kStairs, 5);
    DungeonMap floor(map);
    floor.EnterRoom(2);
    floor.EnterRoom(1);
    EXPECT_THAT(Explore(floor, 1), ElementsAre(2));
}

TEST_F(Dungeon, ThePartyWalksWhereTheServerSays) {
    walk.EnterRoom(1, 4);
    EXPECT_EQ(Cell(), 4);
    Tell(1, -1, 6);
    for (int frame = 0; frame < 20; ++frame) Frame(0.05f);
    EXPECT_EQ(Cell(), 6);

    Tell(-1, 1, 20);  // the server has the party on the road already
    EXPECT_EQ(walk.Map().CurrentRoadID(), 1);
    EXPECT_EQ(Cell(), 20);
    walk.SetCanWalk(false);
    Tell(-1, 1, 25);
    for (int frame = 0; frame < 20; ++frame) Frame(0.05f);
    EXPECT_EQ(Cell(), 20);
}

TEST_F(Dungeon, TheMapOpensWhereThePartyMayLeaveARoom) {
    int opened = 0;
    Game::EventMgr().Subscribe<PveBattleCtrlEvents::PopupMapEvent>([&] { ++opened; });
    walk.EnterRoom(1, 4);
    for (const int cell : {6, walk.Map().GridLength() - 1}) {
        EXPECT_EQ(opened, 0) << "before cell " << cell;
        Tell(1, -1, cell);
        for (int frame = 0; frame < 100; ++frame) Frame(0.05f);
    }
    EXPECT_EQ(opened, 1);
}

TEST_F(Dungeon, ThingsStandOnTheirCellsFromEitherEnd) {
    const int chest = map->Roads[0]->Obstacles[0]->MapObjectID;
    const auto cell = [&] { return MapHelper::Position2Grid(walk.Scenery().GetMapObjByID(chest)->LocalPosition()); };
    walk.EnterRoad(1, 12, 1, 2);
    EXPECT_EQ(cell(), 10);
    EXPECT_TRUE(walk.IsNear(*map->Roads[0]->Obstacles[0]));
    walk.EnterRoad(1, 25, 2, 1);
    EXPECT_EQ(cell(), walk.Map().TrueGrid(10));
    EXPECT_EQ(Cell(), 25);
    EXPECT_FALSE(walk.IsNear(*map->Roads[0]->Obstacles[0]));

    Node* placed = walk.Scenery().GetMapObjByID(chest);
    EXPECT_EQ(walk.Scenery().TryGetMapObjID(placed), chest);
    walk.Scenery().ChangeMapObjState(chest, false);
    EXPECT_FALSE(placed->Find("Normal")->ActiveSelf());
    EXPECT_TRUE(placed->Find("Cleared")->ActiveSelf());
}

// In the notice that the party enters a road, cells count from the door where it enters. In all other notices they
// count from the room with the lower id.
TEST_F(Dungeon, ARoadBackBeginsAtTheNearDoor) {
    const auto notice = std::make_shared<Msg::L2C_NoticeEnterRoad>();
    notice->RoadID = 1;
    notice->FormRoomID = 2;
    notice->ToRoomID = 1;
    notice->InitPos = std::make_shared<Msg::MapPosition>();
    notice->InitPos->XGrid = 12;
    Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeEnterRoadEvent{notice});
    for (int frame = 0; frame < 20; ++frame) Frame(0.05f);
    EXPECT_EQ(MapHelper::Position2Grid(party.HeadUnitPos()), 12);

    // An object is in reach if it is near the party's place on the server, even while the party still walks there.
    const auto& chest = *map->Roads[0]->Obstacles[0];
    EXPECT_FALSE(walk.IsNear(chest));
    Tell(-1, 1, 12);
    EXPECT_TRUE(walk.IsNear(chest));
    for (int frame = 0; frame < 200; ++frame) Frame(0.05f);
    EXPECT_EQ(Cell(), 12);
}

TEST_F(Dungeon, APlaceLooksTheSameWhenThePartyComesBack) {
    const auto look = [&] {
        std::vector<std::string> pieces;
        for (const char* layer : {"Background1", "Door", "Wall", "Foreground"})
            for (const auto& piece : engine::Scene::Find("MazeMapRoot(Clone)")->Find(layer)->Children())
                pieces.push_back(piece->Name());
        return pieces;
    };
    walk.EnterRoad(1, 12, 1, 2);
    Frame();
    const auto first = look();
    EXPECT_GE(first.size(), 4u * 3);
    EXPECT_EQ(engine::Scene::Find("MazeMapRoot(Clone)")->Find("Door")->ChildCount(), 2u);
    walk.EnterRoom(2, 4);
    walk.EnterRoad(1, 12, 1, 2);
    Frame();
    EXPECT_EQ(look(), first);
}

}  // namespace VurHotfixRunTime
