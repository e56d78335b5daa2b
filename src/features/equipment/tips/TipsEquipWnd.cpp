/*
 * Redraws the whole equipment tip from one stored EquipCompared each time a part of it changes, so
 * the buttons and the compared piece may come in either order once AfterShow has emptied the
 * state.
 */
#include "features/equipment/tips/TipsEquipWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TipsEquipWnd, WindowBase>();
static const auto sComparedType = Describe<TipsEquipComparedWnd, WindowBase>();

void TipsEquipWnd::AfterShow() {
    mCompared = {.comparison = false};
    Tips_EquipWnd::SetEquipCompared(mCompared);
}

void TipsEquipWnd::SetBtn(TipsAction putOn, TipsAction putOut, TipsAction forging, TipsAction sell) {
    mCompared.putOn = std::move(putOn);
    mCompared.putOut = std::move(putOut);
    mCompared.forging = std::move(forging);
    mCompared.sell = std::move(sell);
    Tips_EquipWnd::SetEquipCompared(mCompared);
}

void TipsEquipWnd::SetEquipCompared(EquipCompared compared) {
    // Actions, slots and unitId in the argument are dropped, so buttons given to SetBtn survive
    // this call.
    mCompared.comparedData = std::move(compared.comparedData);
    Tips_EquipWnd::SetEquipCompared(mCompared);
}

}  // namespace VurHotfixRunTime
