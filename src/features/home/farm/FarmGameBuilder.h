#pragma once
#include "framework/events/EventListener.h"
#include "world/builders/GameBuilderBase.h"
#include "world/builders/PreLoader.h"
#include "world/units/Gathering.h"

namespace VurHotfixRunTime {

class HudLandTimer;
namespace ManorEvent {
struct UpdateFarmLandEvent;
}

// Builds the farm that the player stands on: its plots in a row, and before them all players who are there.
class FarmGameBuilder final : public GameBuilderBase, public VurHotfixFramework::EventListener {
public:
    engine::Task<> PreLoadRes() override;
    void Start();
    void Update(float deltaTime) override;
    void Release() override;

private:
    void AddLands(engine::Node* place);
    void RefreshFarm();
    void RefreshFarmPlayer();
    void RefreshLands();
    void OnUpdateFarmLand(const ManorEvent::UpdateFarmLandEvent& event);

    PreLoader mPreLoader;
    engine::Ref<engine::Node> mFarmRoot;
    std::vector<std::shared_ptr<HudLandTimer>> mLands;
    std::optional<Gathering> mPeople;
    int64_t mShownMaster = 0;
    float mDeltaTime = 0;
};

}  // namespace VurHotfixRunTime
