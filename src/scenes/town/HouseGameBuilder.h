#pragma once
#include "world/builders/GameBuilderBase.h"
#include "world/builders/PreLoader.h"

namespace VurHotfixRunTime {

class MainHouseBuilder;
class TownPlayer;

// Loads and runs the town. Also loads the windows that players open most often from the town.
class HouseGameBuilder final : public GameBuilderBase {
public:
    HouseGameBuilder();
    ~HouseGameBuilder() override;
    engine::Task<> PreLoadRes() override;
    void Start();
    void Update(float deltaTime) override;
    void Release() override;

private:
    std::unique_ptr<MainHouseBuilder> mMainHouseBuilder;
    std::unique_ptr<TownPlayer> mPlayer;
    PreLoader mPreLoader;
};

}  // namespace VurHotfixRunTime
