#pragma once
#include "engine/Node.h"
#include "engine/world/Camera.h"

struct CloseupBase;

namespace VurHotfixRunTime {

class Unit;

// Holds the nodes of the template FightingRoot: where two sides meet, and the close view with its eight places.
struct CloseupObjs {
    static constexpr size_t kPlaces = 8;
    engine::Ref<engine::Node> Root, AttackerNode, DefencerNode, CameraNode;
    std::array<engine::Ref<engine::Node>, kPlaces> ActionNodes;
    engine::Ref<engine::Camera> ActionCamera, BlurCamera;

    engine::Node* ActionNode(int place) const;  // null outside of 0 to 7
};

// Keeps the units that a skill lifted into the close view, and puts them back where they stood.
class UnitCloseupMgr {
public:
    explicit UnitCloseupMgr(const CloseupObjs& objs) : mCloseupObjs(objs) {}

    // Moves a unit into the close view, unless it is there already. flip: puts it on the opposite side, mirrored.
    void AddUnit(Unit& unit, int place, float x, float y, bool flip);
    void RemoveUnit(int64_t uuid);
    // BeginReturn gives units back to their former parents; Return then moves them to their old places (part: 0 to 1).
    void BeginReturn();
    void Return(float part);
    void PutBack();  // returns all units at once

private:
    struct UnitPreData {
        int64_t uuid;
        engine::Ref<engine::Node> unit, parent;
        engine::Vec3 place, from;
    };
    void LeaveFront();

    const CloseupObjs& mCloseupObjs;
    std::vector<UnitPreData> mUnitPreDataList;
    std::vector<engine::Ref<engine::Node>> mInFront;  // models that stay on the close view's layer until the next one
};

// Moves the close view's camera: it zooms, shakes or follows a clip, and then gives the scene back to the main camera.
class CameraCloseupMgr {
public:
    explicit CameraCloseupMgr(const CloseupObjs& objs) : mCloseupObjs(objs) {}
    void Init();

    void StartCloseup(const CloseupBase& closeup);
    // Shows the close view as it is this many seconds after its start.
    void UpdateCloseup(const CloseupBase& closeup, float time);
    // Moves the camera back towards its view at rest. part: 0 at the beginning, 1 at the end.
    void Return(float part);
    void Reset();

private:
    struct View {
        float fieldOfView = 0;
        engine::Vec3 place;
        engine::Quaternion rotation;
    };
    View Now() const;
    void Show(const View& view);

    const CloseupObjs& mCloseupObjs;
    View mAtRest, mFrom;
    bool mIsShown = false;
    float mNextShake = 0;
};

// Keeps copies of map objects in the close view.
class GoCloseupMgr {
public:
    explicit GoCloseupMgr(const CloseupObjs& objs) : mCloseupObjs(objs) {}
    void AddGameObject(engine::Node* object, int place, float x, float y);
    void DestroyAll();

private:
    const CloseupObjs& mCloseupObjs;
    std::vector<engine::Ref<engine::Node>> mGoList;
};

// Holds the stage of fights and similar playbacks; each scene that has them owns one.
class CloseupMgr {
public:
    void Init();
    void Release();
    // Returns a hold to keep while something plays. When the last hold is gone, the stage is reset, whatever was
    // playing: units back in their rows, the scene's own camera on and straight, name plates shown, game time at normal
    // speed.
    std::shared_ptr<const void> Play();

    CloseupObjs Objs;
    UnitCloseupMgr Units{Objs};
    CameraCloseupMgr Camera{Objs};
    GoCloseupMgr Objects{Objs};

private:
    void Restore();
    std::weak_ptr<const void> mPlaying;
};

}  // namespace VurHotfixRunTime
