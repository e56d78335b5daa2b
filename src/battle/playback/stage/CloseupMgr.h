#pragma once
#include "engine/Node.h"
#include "engine/world/Camera.h"

struct CloseupBase;

namespace VurHotfixRunTime {

class Unit;

// The nodes of the template FightingRoot: where two sides meet, and the close view with its eight places.
struct CloseupObjs {
    static constexpr size_t kPlaces = 8;
    engine::Ref<engine::Node> Root, AttackerNode, DefencerNode, CameraNode;
    std::array<engine::Ref<engine::Node>, kPlaces> ActionNodes;
    engine::Ref<engine::Camera> ActionCamera, BlurCamera;

    engine::Node* ActionNode(int place) const;  // none outside of 0 to 7
};

// The units that a skill lifted into the close view. They can always go back to where they stood.
class UnitCloseupMgr {
public:
    explicit UnitCloseupMgr(const CloseupObjs& objs) : mCloseupObjs(objs) {}

    // A unit is lifted once; one that faces the other way takes the place seen from the other end.
    void AddUnit(Unit& unit, int place, float x, float y, bool flip);
    void RemoveUnit(int64_t uuid);
    // Back below their former parents, still standing where they are; they return part by part.
    void BeginReturn();
    void Return(float part);
    void PutBack();  // at once, all of them

private:
    struct UnitPreData {
        int64_t uuid;
        engine::Ref<engine::Node> unit, parent;
        engine::Vec3 place, from;
    };
    void LeaveFront();

    const CloseupObjs& mCloseupObjs;
    std::vector<UnitPreData> mUnitPreDataList;
    std::vector<engine::Ref<engine::Node>> mInFront;  // of the veil over all others, until the next close view
};

// The close view's camera: it zooms, shakes or follows a clip, and gives the scene back to its own camera.
class CameraCloseupMgr {
public:
    explicit CameraCloseupMgr(const CloseupObjs& objs) : mCloseupObjs(objs) {}
    void Init();

    void StartCloseup(const CloseupBase& closeup);
    // Seconds since its start.
    void UpdateCloseup(const CloseupBase& closeup, float time);
    // On the way back to the view at rest: 0 to 1.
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

// Copies of map objects in the close view.
class GoCloseupMgr {
public:
    explicit GoCloseupMgr(const CloseupObjs& objs) : mCloseupObjs(objs) {}
    void AddGameObject(engine::Node* object, int place, float x, float y);
    void DestroyAll();

private:
    const CloseupObjs& mCloseupObjs;
    std::vector<engine::Ref<engine::Node>> mGoList;
};

// The stage of fights and of what plays like them; one for each scene that has them.
class CloseupMgr {
public:
    void Init();
    void Release();
    // Whoever plays on it holds this meanwhile. When nobody does any more, it is as it was before anything played,
    // whatever was under way: units in their rows, the scene's camera straight and on, name plates shown, time at its
    // own pace.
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
