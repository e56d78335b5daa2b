#pragma once
#include "tables/Codes.h"
#include "world/builders/GameBuilderBase.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Handles touches in the town: a building bounces and opens its window; if it is locked, a tip tells what unlocks it.
class HouseGameToucher final : public GameToucherBase {
public:
    void Update(float deltaTime) override;
    void Touched(engine::Vec2 position) override;

private:
    static constexpr float mClickNum = 0.5f;  // seconds after a touch in which others are ignored
    static void Bounce(engine::Node* building, ClientBuildingType type);
    static void Open(ClientBuildingType type);

    float mClickTime = 0;
};

}  // namespace VurHotfixRunTime
