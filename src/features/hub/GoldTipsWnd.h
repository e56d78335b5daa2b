#pragma once
#include "features/hub/MoneyTips.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Splits the ingots that the money bar shows into those of the player's own and those that were given.
class GoldTipsWnd final : public WindowBase {
public:
    GoldTipsWnd() { SetWindowType(EWindowType::Tips); }
    // A point of the world: where the player touched.
    void InitData(engine::Vec3 location) { mLocation = {location.x, location.y, 0}; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mTips.Clear(); }

private:
    void PlaceInside();

    engine::Node* m_offsetRect = nullptr;
    engine::Text *m_goldText = nullptr, *m_ubGoldText = nullptr;
    engine::Vec3 mLocation;
    MoneyTips mTips;
};

}  // namespace VurHotfixRunTime
