#include "battle/settlement/PveInstanceFinishWnd.h"

#include "battle/run/PveBattleController.h"
#include "features/inventory/BagController.h"
#include "protocol/Chapter.h"
#include "protocol/PVE.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {
const auto sRun = Describe<PveInstanceFinishWnd, WindowBase>();
const auto sSweep = Describe<FastInstanceFinishWnd, WindowBase>();
}  // namespace

void PveInstanceFinishWnd::AfterInit() {
    FinishWnd::AfterInit();
    RegisterEventClick("Button_Exit", [] { Game::Get<PveBattleController>().ReqExitInstance(); });
}

void PveInstanceFinishWnd::AfterShow() {
    if (!mSettleInfo) return;
    using enum Msg::L2C_NoticeSettleInfo::Types::InterfaceStatus;
    const auto status = mSettleInfo->InterfaceStatus;
    SetActive("Success", status == IsSuccess);
    SetActive("Fail", status == IsFailed || status == FailedWithoutCarriage);
    RefreshDisplay(mSettleInfo->Info, mSettleInfo->ItemData);
}

void FastInstanceFinishWnd::AfterInit() {
    FinishWnd::AfterInit();
    RegisterEventClick("Button_Exit", [this] {
        Game::Get<BagController>().C2L_BagSettle();
        Close();
    });
}

void FastInstanceFinishWnd::AfterShow() {
    if (mSettleInfo) RefreshDisplay(mSettleInfo->Info, mSettleInfo->ItemData);
}

}  // namespace VurHotfixRunTime
