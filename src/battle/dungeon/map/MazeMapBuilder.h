#pragma once
#include "engine/Node.h"
#include "framework/assets/HeldBundle.h"

namespace engine {
class AssetList;
class TemplateAsset;
}  // namespace engine
namespace Msg {
struct MapInfo;
struct MapObjectData;
struct MapRoadData;
struct MapRoomData;
}  // namespace Msg

namespace VurHotfixRunTime {

// Draws the room or road where the party is, with its objects, out of the pieces of the dungeon's look. The floor's map
// decides which pieces: a place looks the same to everybody in the team, whenever they come back.
class MazeMapBuilder {
public:
    enum class EMapElemType {
        Invalid,
        Background1,
        Background2,
        Door,
        Wall,
        Room,
        Foreground,
        Object,
        Foreground2,
        Max
    };
    static constexpr float MAP_ROAD_SECTION_WIDTH = 3.8f, MAP_ROOM_WIDTH = 10.24f;
    static constexpr const char *MAZE_RES_NAME = "Maze", *MAZE_MAP_ROOT = "MazeMapRoot";
    static constexpr const char *SCENE_OBJ_NORMAL_STATE = "Normal", *SCENE_OBJ_CLEARED_STATE = "Cleared";
    struct Bounds {
        float left = 0, right = 0;
    };

    // Makes the map's empty root. maze: Type of the run's MapBase row. Root and pieces must be loaded before.
    void Init(int maze);
    void Release();
    void SetFloor(const Msg::MapInfo& map);

    void GenerateRoom(const Msg::MapRoomData& room);
    // Draws a road that the party walks from left to right. isForward: the road's first section is on the left.
    void GenerateRoad(const Msg::MapRoadData& road, bool isForward);
    void PutStartSign();  // puts a sign at the first door of the road

    // ---- Map objects
    const engine::TemplateAsset* GetSceneObjPrefabByName(const std::string& name) const;
    static void ChangeMapObjState(engine::Node* object, bool isNormal);
    void ChangeMapObjState(int id, bool isNormal) const { ChangeMapObjState(GetMapObjByID(id), isNormal); }
    std::optional<int> TryGetMapObjID(const engine::Node* object) const;
    engine::Node* GetMapObjByID(int id) const;
    void DisplayAllMapObj(bool display) const;
    void DisplayForeground(bool display) const;  // shows or hides the scenery in front of the party

    // ---- Layers that move past the party while it walks this distance
    void StartMoveBackground(float distance);
    void StopMoveBackground() { mBgMoveTime = 0; }
    void Update(float deltaTime);
    void UpdateMaskPos(float x) const;  // moves the light along with the party

    const Bounds& MapBoundingBox() const { return mMapBoundingBox; }
    engine::Node* MapGroundNodeGo() const { return mGround; }

private:
    void ClearMapElem();
    engine::Node* GenerateElem(EMapElemType type, int place, int slot, float x);
    int Choose(EMapElemType type, int place, int slot) const;
    void GenerateMapObjs(const std::vector<std::shared_ptr<Msg::MapObjectData>>& objects, int mirroredLength = 0);
    void GenerateMapObj(const Msg::MapObjectData& data, int mirroredLength);

    struct Passing {
        engine::Ref<engine::Node> piece;
        float speed;
    };
    engine::Ref<engine::Node> mMazeMapRootGo, mGround, mMaskGo, mFirstDoor;
    std::array<engine::Ref<engine::Node>, static_cast<size_t>(EMapElemType::Max)> mElemType2RootGo;
    const engine::AssetList* mMazeMapResData = nullptr;
    HeldBundle mStartSign;
    std::vector<engine::Ref<engine::Node>> mCurrentMapGoList;
    std::vector<Passing> mPassing;
    std::vector<std::pair<int, engine::Ref<engine::Node>>> mID2SceneObj;
    Bounds mMapBoundingBox;
    uint32_t mSeed = 0;  // number made from the floor's rooms; chooses the pieces
    float mBgMoveTime = 0, mBgMoveDirFlag = 0;
};

}  // namespace VurHotfixRunTime
