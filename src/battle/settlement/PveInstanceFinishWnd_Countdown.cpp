#include "battle/settlement/PveInstanceFinishWnd_Countdown.h"

#include "battle/run/PveBattleController.h"
#include "battle/settlement/PveInstanceFinishWnd.h"
#include "clock/HeartBeatController.h"
#include "protocol/PVECommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PveInstanceFinishWnd_Countdown, WindowBase>();

void PveInstanceFinishWnd_Countdown::AfterInit() {
    mMembers = UIGridTool(Find("TeamInfo"), nullptr);
    RegisterEventClick("Button_GoPack", [this] { SettleNow(); });
    RegisterEventClick("Button_Back2Pve", [this] { OnBack2Pve(); });
}

void PveInstanceFinishWnd_Countdown::AfterShow() {
    constexpr int kTimeLeft = 433;
    constexpr size_t kMostMembers = 4;
    if (!mSettleInfo) return;
    // Ends a second early, so that the player can't go back to a run that is closed.
    CountDownTo(
        Find<engine::Text>("CountdownText"), mSettleInfo->TimeStamp - 1000, [this] { mTasks.Run(RunOut()); },
        [](int64_t left) { return CommonHelper::Format(kTimeLeft, left); });

    auto members = mSettleInfo->Info;
    std::erase_if(members, [](const auto& member) {
        const bool isKnown = UnitBaseManager::instance().Find(member->RoleId);
        if (!isKnown) Logger::LogErrorFormat("no unit {0}", member->RoleId);
        return !isKnown;
    });
    members.resize(std::min(members.size(), kMostMembers));
    mMembers.Fill(members, [this](engine::Node* slot, const auto& member, int) {
        SetIcon("UnitIcon", EIconType::Unit, UnitBaseManager::instance().Find(member->RoleId)->ChatIcon, slot);
        SetActive("TeamMaster", member->IsLeader, slot);
    });
}

// Settles the run when the time is up, but first awaits the answer to a late request to go back.
engine::Task<> PveInstanceFinishWnd_Countdown::RunOut() {
    while (mBack.IsWaiting()) co_await engine::NextFrame();
    SettleNow();
}

// Opens the settlement and leaves the team, so that members who go on playing don't wait for this player.
void PveInstanceFinishWnd_Countdown::SettleNow() {
    const Notice settleInfo = mSettleInfo;
    Close();
    Game::WindowsMgr().ShowWindow<PveInstanceFinishWnd>(settleInfo);
    Game::Get<PveBattleController>().ReqLeaveTeam();
}

// Asks the server to let the player go back into the run. The window stays open until the answer closes it.
void PveInstanceFinishWnd_Countdown::OnBack2Pve() {
    mBack.SendAwaiting<L2C_Back2PveCommand>([] { Game::Get<PveBattleController>().ReqBack2Pve(); });
}

}  // namespace VurHotfixRunTime
