/*
 * Picks the window by the first test that matches, so abyss and treasure runs never reach the
 * countdown, and passes the notice on; a null notice opens nothing.
 */
#include "battle/settlement/OpenSettlement.h"

#include "features/guide/GuideController.h"
#include "protocol/PVE.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

void OpenSettlement(const std::shared_ptr<Msg::L2C_NoticeSettleInfo>& notice, bool isExplored) {
    if (!notice) return;
    if (notice->IsAbyss) {
        OpenWindow("AbyssFinishWnd", notice);
    } else if (notice->IsTreasure) {
        OpenWindow("InfiniteFinishWnd", notice);
    } else if (notice->InterfaceStatus == Msg::L2C_NoticeSettleInfo::Types::InterfaceStatus::IsSuccess &&
               notice->TimeStamp != 0 && !isExplored) {
        // Needs a time to count down to: a success with a TimeStamp of 0 gets the plain
        // settlement.
        OpenWindow("PveInstanceFinishWnd_Countdown", notice);
        Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::InstanceFinish);
    } else {
        OpenWindow("PveInstanceFinishWnd", notice);
    }
}

}  // namespace VurHotfixRunTime
