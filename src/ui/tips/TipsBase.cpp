/*
 * Finds the panel's parts and the closing touch area once, then fits the panel to its column and
 * has TipsHelper place it.
 */
#include "ui/tips/TipsBase.h"

#include "engine/RectTransform.h"
#include "engine/ui/Layout.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

void TipsBase::AfterInit() {
    mTipsObj = Find<engine::RectTransform>("Tips");
    mBg = Find<engine::RectTransform>("BgImage");
    mAdaptor = Find<engine::RectTransform>("Adapt");
    RegisterEventClick("Close", [this] { Close(); });
}

void TipsBase::PlaceBeside(engine::Node* aimsObj) {
    constexpr float kBorders = 40;
    // The column's height is right only after this.
    engine::RebuildLayout(mAdaptor->node());
    // A column 200 high gives a panel 240 high; the width stays.
    const engine::Vec2 size{mBg->Size().x, mAdaptor->Size().y + kBorders};
    mBg->SetSize(size);
    mTipsObj->SetSize(size);
    TipsHelper::AnchorPosition(mTipsObj, aimsObj);
}

}  // namespace VurHotfixRunTime
