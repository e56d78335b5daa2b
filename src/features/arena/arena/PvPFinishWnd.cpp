#include "features/arena/arena/PvPFinishWnd.h"

#include "features/arena/arena/ArenaUIController.h"
#include "protocol/Arena.h"
#include "protocol/SceneCommands.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PvPFinishWnd, WindowBase>();

void PvPFinishWnd::AfterInit() {
    RegisterEventClick("Button_Exit", [this] {
        mLeaving.SendAwaiting<L2C_NoticeTransSceneCommand>([] { Game::Get<ArenaUIController>().ReqExitPvp(); });
    });
}

void PvPFinishWnd::AfterShow() {
    if (!mSettleData) return;
    using Msg::EArenaRankType;
    const auto change = mSettleData->ArenaRankType;
    SetActive("Win", mSettleData->IsWin);
    SetActive("Lose", !mSettleData->IsWin);
    SetActive("RankText", change != EArenaRankType::Nochange);
    SetActive("NoChange", change == EArenaRankType::Nochange);
    SetText("RankText", mSettleData->Rank);
    SetActive("Image_Up", change == EArenaRankType::Up);
    SetActive("Image_Down", change == EArenaRankType::Down);
    SetText("BaseRewardText", mSettleData->PrestigeReward);
    SetText("OtherRewardText", mSettleData->PrestigeBonus);
}

}  // namespace VurHotfixRunTime
