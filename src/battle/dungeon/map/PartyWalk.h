#pragma once
#include "battle/dungeon/map/DungeonMap.h"
#include "battle/dungeon/map/MazeMapBuilder.h"
#include "engine/Task.h"
#include "framework/events/EventListener.h"
#include "world/units/UnitTypes.h"

namespace Msg {
struct L2C_NoticeMove;
}
struct SceneObjectBase;

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;
namespace PVEGameCtrlEvents {
struct Touch2EnterNxRoomEvent;
struct TouchSceneEvent;
}  // namespace PVEGameCtrlEvents
namespace PveBattleCtrlEvents {
struct L2C_EnterRoomResultEvent;
struct SrvNoticeEnterRoadEvent;
struct SrvNoticeEnterRoomEvent;
struct SrvNoticeMoveEvent;
}  // namespace PveBattleCtrlEvents

// Takes the party through the rooms and roads of a run. The leader's touches send requests; the
// server's answers move the party for everybody.
class PartyWalk final : public VurHotfixFramework::EventListener {
public:
    void Start(std::shared_ptr<Msg::MapInfo> map, int maze, UnitGroup& party);
    void Update(float deltaTime);
    void Release();

    // Sets the map of the floor: for the run's first one, and for each new one.
    void SetMap(std::shared_ptr<Msg::MapInfo> map);
    // SetCanWalk allows or forbids walking. StandStill forbids it until the returned hold is dropped.
    void SetCanWalk(bool canWalk);
    std::shared_ptr<const void> StandStill();
    bool CanWalk() const { return mCanWalk && mHeld.expired(); }
    void Stop() const;  // stops the party, which then looks ahead

    void EnterRoom(int id, int cell);
    // Puts the party on a road, at the server's cell; without a cell, at the door where the party enters.
    void EnterRoad(int id, std::optional<int> cell, int fromRoomID, int toRoomID);

    // Sets whether the camera goes along with the party, or stays.
    void SetCameraFollows(bool follows);

    const DungeonMap& Map() const { return mMap; }
    MazeMapBuilder& Scenery() { return mScenery; }
    // Returns whether the party can reach the object from where it stands.
    bool IsNear(const Msg::MapObjectData& object) const;

private:
    void OnTouch(const PVEGameCtrlEvents::TouchSceneEvent& event);
    void OnTouchNextRoom(const PVEGameCtrlEvents::Touch2EnterNxRoomEvent& event);
    void OnEnterRoomResult(const PveBattleCtrlEvents::L2C_EnterRoomResultEvent& event);
    void OnMove(const PveBattleCtrlEvents::SrvNoticeMoveEvent& event);
    void OnEnterRoom(const PveBattleCtrlEvents::SrvNoticeEnterRoomEvent& event);
    void OnEnterRoad(const PveBattleCtrlEvents::SrvNoticeEnterRoadEvent& event);

    void RequestStep(EDirection direction);
    bool StopBefore(const Msg::MapObjectData& object, int distance, int& step);
    std::pair<DungeonMap::Object, int> NextObject() const;
    bool IsElsewhere(const Msg::L2C_NoticeMove& notice) const;
    void GoThere(const Msg::L2C_NoticeMove& notice);
    engine::Task<> Walk(int cell);
    engine::Task<> Change(std::function<void()> enter);
    bool TakeRoad(int id, int fromRoomID, int toRoomID);
    void Place(int screenGrid);
    void AttachCamera();
    void ShowWaysOut(float way);
    int ScreenGrid(const Unit* unit) const;
    int ScreenGrid(const Msg::MapObjectData& object) const;

    DungeonMap mMap;
    MazeMapBuilder mScenery;
    UnitGroup* mParty = nullptr;
    Unit* mLeading = nullptr;  // the unit that the camera follows
    int mCell = 0;             // cell on the screen where the party is for the server; its units may still walk there
    bool mCanWalk = true, mCameraFollows = true;
    std::weak_ptr<const void> mHeld;
    std::shared_ptr<const void> mWaysOut;   // the tip about ways out
    double mLastRequest = 0, mLastTip = 0;  // times in real seconds
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
