#pragma once
#include "engine/Node.h"
#include "engine/Tween.h"
#include "framework/events/EventListener.h"
#include "scenes/town/ShakeTheTree.h"

namespace engine {
class Particles;
}

namespace VurHotfixRunTime {

namespace TaskEvent {
struct TaskDoneEvent;
}

// Puts the town into the scene: its buildings, locked or unlocked for the player, by day and in the evening.
class MainHouseBuilder final : public VurHotfixFramework::EventListener {
public:
    void Init();
    void Start();
    void Update(float deltaTime);
    void Release();

private:
    void PlaceBuildings();
    void RefeshBuilding();
    void RefreshTransferGo();
    void SetHouseMorning();
    void PlayParticles();
    void OnEventTaskDone(const TaskEvent::TaskDoneEvent& event);

    engine::Ref<engine::Node> mHouseRootGO, mHouseEveningBG;
    std::vector<engine::Ref<engine::Node>> mBuildingObj;
    std::vector<engine::Ref<engine::Particles>> Particles;  // shown in the evening
    int mLevel = 0;  // the character's level for which the buildings were placed; a new life begins at 1
    ShakeTheTree m_ShakeTheTree;
    bool mIsMonrning = true;
    float mDaytime = 0, mNighttime = 0, mDoTime = 0;  // seconds: the day, the evening, the change between them
    float mDownTime = 0;                              // seconds of the present day or evening that have passed
};

}  // namespace VurHotfixRunTime
