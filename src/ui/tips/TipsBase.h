#pragma once
#include "ui/framework/WindowBase.h"

namespace engine {
class RectTransform;
}

namespace VurHotfixRunTime {

// A tip that stands beside the touched node, as high as its contents; a touch anywhere closes it. Its template holds
// "Close", a touch area over the screen, and the panel "Tips" with its ground "BgImage" and the column "Adapt".
class TipsBase : public WindowBase {
public:
    TipsBase() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    // Fits the tip to its contents and puts it beside the node.
    void PlaceBeside(engine::Node* aimsObj);

private:
    engine::RectTransform *mTipsObj = nullptr, *mBg = nullptr, *mAdaptor = nullptr;
};

}  // namespace VurHotfixRunTime
