#include "features/arena/competition/PvPRealFinishWnd.h"

#include "features/arena/competition/Segments.h"
#include "protocol/Items.h"
#include "protocol/PVPReal.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PvPRealFinishWnd, WindowBase>();

void PvPRealFinishWnd::AfterInit() {
    mItems = ItemBoxes(Find("Content", Find("RewardList")), Find("Item"));
    RegisterEventClick("Button_Exit",
                       [] { Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::House}); });
}

void PvPRealFinishWnd::AfterShow() {
    const bool isWon = mSettleData && mSettleData->IsWin;
    SetActive("Success", isWon);
    SetActive("Fail", !isWon);
    SetActive("SegmentInfo", mSettleData != nullptr);
    SetActive("RewardList", false);
    if (!mSettleData) return;
    const auto& now = *mSettleData;
    const int gain = now.CurSegmentExp - now.PreSegmentExp;
    SetText("AddExp", engine::Format(gain < 0 ? "<color=#E37C6B>{0}</color>" : "+{0}", gain));
    SetText("TickCount", now.TickCount);
    ShowSegmentExp(Find("Bar"), now.CurSegmentLv, now.CurSegmentExp);
    if (const auto* segment = SegmentBaseManager::instance().FindOrLog(now.CurSegmentLv)) {
        SetText("SegmentName", segment->name);
        SetPicture("SegmentIcon", AtlasHelper::PvPAltas, segment->icon);
    }
    auto items = now.Oitem;
    items.insert(items.end(), now.FirstOitem.begin(), now.FirstOitem.end());
    SetActive("RewardList", !items.empty());  // only a day's first duels bring items
    mItems.Show(items);
    for (int index = 0; index < mItems.Count(); ++index)
        SetActive("FirstReward", index >= std::ssize(now.Oitem), mItems.Get(index)->ItemGo);
}

}  // namespace VurHotfixRunTime
