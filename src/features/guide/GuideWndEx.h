#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Points the way in the tutorial dungeon: onwards along a road, or at a place of a room until it is touched.
class GuideWndEx final : public WindowBase {
public:
    GuideWndEx() { SetWindowType(EWindowType::Guide); }
    void InitData(bool isRoom) { room = isRoom; }

protected:
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    bool room = false;
};

}  // namespace VurHotfixRunTime
