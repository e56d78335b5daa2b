/*
 * Fills the windows that settle a run, a mystery realm or a sweep. In each of them AfterInit lets
 * FinishWnd prepare itself before it binds the exit button, and AfterShow passes members and
 * rewards to RefreshDisplay. InitData has to deliver the notice before that, since AfterShow does
 * nothing without one. Runs and realms leave through a request to PveBattleController, while a
 * sweep settles the bags and closes its own window.
 */
#include "battle/settlement/PveInstanceFinishWnd.h"

#include "battle/run/PveBattleController.h"
#include "features/inventory/BagController.h"
#include "protocol/Chapter.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "rules/AddTo.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {
const auto sRun = Describe<PveInstanceFinishWnd, WindowBase>();
const auto sAbyss = Describe<AbyssFinishWnd, WindowBase>();
const auto sTreasure = Describe<InfiniteFinishWnd, WindowBase>();
const auto sMystery = Describe<PveMysteryFinishWnd, WindowBase>();
const auto sSweep = Describe<FastInstanceFinishWnd, WindowBase>();

// Only sends the request and leaves the window open.
void GoHome() { Game::Get<PveBattleController>().ReqExitInstance(); }

}  // namespace

void PveInstanceFinishWnd::AfterInit() {
    FinishWnd::AfterInit();
    RegisterEventClick("Button_Exit", GoHome);
}

void PveInstanceFinishWnd::AfterShow() {
    using Status = Msg::L2C_NoticeSettleInfo::Types::InterfaceStatus;
    if (!mSettleInfo) return;
    const Status status = mSettleInfo->InterfaceStatus;
    SetActive("Success", status == Status::IsSuccess);
    SetActive("Fail", status == Status::IsFailed || status == Status::FailedWithoutCarriage);
    // A defeat hides the rewards unless the derived window overrides HasRewardInDefeat, as the
    // abyss does and treasure maps inherit.
    SetActive("Reward", status == Status::IsSuccess || HasRewardInDefeat());
    RefreshDisplay(mSettleInfo->Info, mSettleInfo->ItemData);
}

// ---- The settlement of a mystery realm

void PveMysteryFinishWnd::AfterInit() {
    FinishWnd::AfterInit();
    RegisterEventClick("Button_Exit", GoHome);
}

void PveMysteryFinishWnd::AfterShow() {
    constexpr int kReached = 533, kBest = 532;
    if (!mSettleInfo) return;
    SetActive("Success", !mSettleInfo->Items.empty());  // only a cleared floor gives items
    SetActive("Fail", mSettleInfo->Items.empty());
    SetText("PresentLevelNum", CommonHelper::Format(kReached, mSettleInfo->CurrentLevel));
    SetText("HistoryLevelNum", CommonHelper::Format(kBest, mSettleInfo->HistoryBestLevel));
    RefreshDisplay(mSettleInfo->Info, Merged(mSettleInfo->Items));
}

// Keeps the order within both groups. If A stacks and B doesn't, then A x3, B x1, A x2 becomes B
// x1, A x5.
PveMysteryFinishWnd::Rewards PveMysteryFinishWnd::Merged(const Rewards& items) {
    Rewards single, merged;
    for (const auto& entry : items) {
        // Also keeps the search below from reading through a null Item.
        if (!entry || !entry->Item) continue;
        const int id = entry->Item->ItemId;
        const auto* row = ItemBaseManager::instance().Find(id);
        const auto same = std::ranges::find(merged, id, [](const auto& one) { return one->Item->ItemId; });
        // Items without a table row are treated like those that don't stack, so they are still
        // listed.
        if (!row || row->addNum <= 1)
            single.push_back(entry);
        else if (same == merged.end())
            merged.push_back(std::make_shared<Msg::ItemData>(*entry));
        else
            AddTo((*same)->Count, entry->Count);
    }
    single.insert(single.end(), merged.begin(), merged.end());
    return single;
}

// ---- The settlement of a sweep

void FastInstanceFinishWnd::AfterInit() {
    FinishWnd::AfterInit();
    RegisterEventClick("Button_Exit", [this] {
        Game::Get<BagController>().C2L_BagSettle();
        Close();
    });
}

// Shows neither victory nor defeat: only battles that were won before can be swept.
void FastInstanceFinishWnd::AfterShow() {
    if (mSettleInfo) RefreshDisplay(mSettleInfo->Info, mSettleInfo->ItemData);
}

}  // namespace VurHotfixRunTime
