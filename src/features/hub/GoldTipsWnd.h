#pragma once
#include "features/hub/MoneyTips.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Shows separately the two kinds of ingots that the money bar adds up: the player's own and those given to him.
class GoldTipsWnd final : public WindowBase {
public:
    GoldTipsWnd() { SetWindowType(EWindowType::Tips); }
    // Takes the touched point in the coordinates of the world.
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
