#include "battle/dungeon/map/MazeMapBuilder.h"

#include "battle/dungeon/map/MapHelper.h"
#include "engine/system/Bundle.h"
#include "engine/world/Collider.h"
#include "rules/SceneObject.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "world/ExtraParams.h"
#include "world/builders/GameDefine.h"

namespace VurHotfixRunTime {

namespace {

using Type = MazeMapBuilder::EMapElemType;

// The nodes of the map's root that hold the elements of each type.
constexpr std::array kParents{"",     "Background1", "Background2", "Door",       "Wall",
                              "Room", "Foreground",  "SceneObj",    "Foreground2"};

std::string ListOf(Type type) { return "ElemsOfType" + std::to_string(static_cast<int>(type)); }

float SpeedOf(Type type) {
    switch (type) {
        case Type::Background1: return GameDefine::MapBgMoveSpeed;
        case Type::Background2: return GameDefine::MapBg2MoveSpeed;
        case Type::Foreground: return GameDefine::MapFgMoveSpeed;
        default: return 0;
    }
}

}  // namespace

void MazeMapBuilder::Init(int maze) {
    auto& resources = Game::ResourcesMgr();
    const auto* root = resources.GetAssetByType<engine::TemplateAsset>(EABType::Maze, MAZE_MAP_ROOT);
    if (!root) return Logger::LogErrorFormat("资源未加载 -> {0}", MAZE_MAP_ROOT);
    Release();
    mMazeMapRootGo = root->Instantiate();
    mMaskGo = mMazeMapRootGo->Find("mask");
    mGround = mMazeMapRootGo->Find("Ground");
    for (size_t type = 1; type < kParents.size(); ++type) mElemType2RootGo[type] = mMazeMapRootGo->Find(kParents[type]);
    mMazeMapResData = resources.GetAssetByType<engine::AssetList>(EABType::Maze, MAZE_RES_NAME + std::to_string(maze));
    if (!mMazeMapResData) Logger::LogErrorFormat("迷宫资源未加载  id = {0}", maze);
}

void MazeMapBuilder::Release() {
    ClearMapElem();
    if (mMazeMapRootGo) mMazeMapRootGo->Destroy();
    mMazeMapResData = nullptr;
    mStartSign.Release();
}

void MazeMapBuilder::ClearMapElem() {
    for (const auto& piece : std::exchange(mCurrentMapGoList, {}))
        if (piece) piece->Destroy();
    mPassing.clear();
    mID2SceneObj.clear();
    StopMoveBackground();
}

// ---- Pieces of rooms and roads

void MazeMapBuilder::SetFloor(const Msg::MapInfo& map) {
    mSeed = map.MapID;
    for (const auto& room : map.Rooms) {
        if (!room) continue;
        for (const auto& [way, next] : room->Direction2RoomID)
            mSeed += static_cast<uint32_t>(room->RoomID) * 7 + static_cast<uint32_t>(way) * static_cast<uint32_t>(next);
    }
}

// Returns the number of the piece for a place. The pieces take turns, so that neighbours differ; mSeed makes each
// floor begin with another piece.
int MazeMapBuilder::Choose(Type type, int place, int slot) const {
    const auto count = static_cast<uint32_t>(mMazeMapResData->Count(ListOf(type)));
    return count == 0 ? 0 : static_cast<int>((mSeed + static_cast<uint32_t>(place + slot)) % count);
}

engine::Node* MazeMapBuilder::GenerateElem(Type type, int place, int slot, float x) {
    if (!mMazeMapResData) return nullptr;
    const auto index = static_cast<size_t>(Choose(type, place, slot));
    const auto* look = mMazeMapResData->At<engine::TemplateAsset>(ListOf(type), index);
    engine::Node* parent = mElemType2RootGo[static_cast<size_t>(type)];
    if (!look || !parent) return nullptr;
    engine::Node* piece = look->Instantiate(parent);
    piece->SetLocalPosition({x, 0, 0});
    mCurrentMapGoList.emplace_back(piece);
    return piece;
}

void MazeMapBuilder::GenerateRoom(const Msg::MapRoomData& room) {
    ClearMapElem();
    MapHelper::Init(MAP_ROOM_WIDTH / static_cast<float>(ExtraParams::RoomGridNum));
    mMapBoundingBox = {0, GameDefine::DesignWidth};
    GenerateElem(Type::Room, room.RoomID, 0, 0);
    for (int section = 0; section < 3; ++section)
        for (const Type type : {Type::Foreground, Type::Foreground2})
            GenerateElem(type, room.RoomID, section, static_cast<float>(section) * MAP_ROAD_SECTION_WIDTH);
    GenerateMapObjs(room.Obstacles);
}

// Draws a road: a door at each end, walls between the doors and behind the far one. Background and foreground go on for
// one more section at both ends.
void MazeMapBuilder::GenerateRoad(const Msg::MapRoadData& road, bool isForward) {
    ClearMapElem();
    const int sections = std::max(road.SectionNum, 1);
    MapHelper::Init(MAP_ROAD_SECTION_WIDTH / static_cast<float>(ExtraParams::RoadSectionGridNum));
    mMapBoundingBox = {0, static_cast<float>(sections) * MAP_ROAD_SECTION_WIDTH};
    for (int section = -1; section <= sections; ++section) {
        const int slot = isForward ? section + 1 : sections - section;
        const float x = static_cast<float>(section) * MAP_ROAD_SECTION_WIDTH;
        for (const Type type : {Type::Background1, Type::Background2, Type::Foreground, Type::Foreground2}) {
            engine::Node* piece = GenerateElem(type, road.RoadID, slot, x);
            if (piece && SpeedOf(type) > 0) mPassing.push_back({piece, SpeedOf(type)});
        }
        const bool isDoor = section == 0 || section == sections - 1;
        if (section < 0) continue;
        engine::Node* front = GenerateElem(isDoor ? Type::Door : Type::Wall, road.RoadID, slot, x);
        if (section == 0) mFirstDoor = front;
    }
    GenerateMapObjs(road.Obstacles, isForward ? 0 : sections * ExtraParams::RoadSectionGridNum);
}

void MazeMapBuilder::PutStartSign() {
    constexpr const char* kSign = "maze_start";
    if (!mStartSign) mStartSign = HeldBundle(EABType::Maze, kSign);
    const auto* sign = mStartSign.Asset<engine::TemplateAsset>();
    if (sign && mFirstDoor) sign->Instantiate(mFirstDoor);
}

// ---- Map objects

void MazeMapBuilder::GenerateMapObjs(const std::vector<std::shared_ptr<Msg::MapObjectData>>& objects, int length) {
    for (const auto& object : objects)
        if (object) GenerateMapObj(*object, length);
}

void MazeMapBuilder::GenerateMapObj(const Msg::MapObjectData& data, int mirroredLength) {
    const auto* row = RowOf(data);
    if (!row) return Logger::LogErrorFormat("can not find SceneObjectBase  ID = {0}", data.SceneObjectID);
    if (row->Type == ESceneObjType::Monster) return;
    const auto* prefab = GetSceneObjPrefabByName(row->Prefab);
    if (!prefab) return Logger::LogErrorFormat("找不到场景物品预制 name = {0}", row->Prefab);
    engine::Node* object = prefab->Instantiate(mElemType2RootGo[static_cast<size_t>(Type::Object)]);
    const int cell = data.Pos ? data.Pos->XGrid : 0;
    object->SetLocalPosition(
        {MapHelper::Grid2PosX(mirroredLength > 0 ? MapHelper::Mirrored(cell, mirroredLength) : cell), 0, 0});
    ChangeMapObjState(object, !data.IsDestroy);
    mCurrentMapGoList.emplace_back(object);
    mID2SceneObj.emplace_back(data.MapObjectID, object);
}

const engine::TemplateAsset* MazeMapBuilder::GetSceneObjPrefabByName(const std::string& name) const {
    const std::string list = ListOf(Type::Object);
    for (size_t index = 0; mMazeMapResData && index < mMazeMapResData->Count(list); ++index)
        if (const auto* prefab = mMazeMapResData->At<engine::TemplateAsset>(list, index);
            prefab && prefab->Name() == name)
            return prefab;
    return nullptr;
}

void MazeMapBuilder::ChangeMapObjState(engine::Node* object, bool isNormal) {
    if (!object) return;
    if (auto* box = object->Get<engine::BoxCollider>()) box->SetEnabled(isNormal);
    Utility::GameObj::SetActive(object->Find(SCENE_OBJ_NORMAL_STATE), isNormal);
    Utility::GameObj::SetActive(object->Find(SCENE_OBJ_CLEARED_STATE), !isNormal);
}

std::optional<int> MazeMapBuilder::TryGetMapObjID(const engine::Node* object) const {
    for (const auto& [id, node] : mID2SceneObj)
        if (object && node == object) return id;
    return std::nullopt;
}

engine::Node* MazeMapBuilder::GetMapObjByID(int id) const {
    const auto found = std::ranges::find(mID2SceneObj, id, [](const auto& one) { return one.first; });
    return found == mID2SceneObj.end() ? nullptr : found->second.get();
}

void MazeMapBuilder::DisplayAllMapObj(bool display) const {
    for (const auto& [id, node] : mID2SceneObj) Utility::GameObj::SetActive(node, display);
}

void MazeMapBuilder::DisplayForeground(bool display) const {
    for (const Type type : {Type::Foreground, Type::Foreground2})
        Utility::GameObj::SetActive(mElemType2RootGo[static_cast<size_t>(type)], display);
}

// ---- Layers that pass by the party

void MazeMapBuilder::StartMoveBackground(float distance) {
    const bool isRight = distance > 0;
    mBgMoveDirFlag = isRight ? -1 : 1;
    mBgMoveTime = std::abs(distance / (isRight ? GameDefine::UnitMoveSpeed : GameDefine::UnitMoveBackSpeed));
}

// Moves the layers: a piece that has left the road at one end comes in again at the other.
void MazeMapBuilder::Update(float deltaTime) {
    if (mBgMoveTime <= 0) return;
    mBgMoveTime -= deltaTime;
    const float left = mMapBoundingBox.left - MAP_ROAD_SECTION_WIDTH;
    const float right = mMapBoundingBox.right + MAP_ROAD_SECTION_WIDTH;
    for (const auto& [piece, speed] : mPassing) {
        if (!piece) continue;
        const float x = piece->LocalPosition().x + speed * deltaTime * mBgMoveDirFlag;
        piece->SetLocalPosition({x > right ? left : x < left ? right : x, piece->LocalPosition().y, 0});
    }
}

void MazeMapBuilder::UpdateMaskPos(float x) const {
    if (!mMaskGo) return;
    const float half = GameDefine::HalfDesignWidth;
    const float place = std::max(std::min(x, mMapBoundingBox.right - half), mMapBoundingBox.left + half);
    mMaskGo->SetPosition({place, mMaskGo->Position().y, 0});
}

}  // namespace VurHotfixRunTime
