#pragma once
#include "engine/Task.h"
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace Msg {
struct L2C_NoticeSettleInfo;
}

namespace VurHotfixRunTime {

// Offers the team to go back in for a while, when the aim is met but there are rooms that nobody has seen. After that,
// or when the player has had enough, the run is settled.
class PveInstanceFinishWnd_Countdown final : public WindowBase {
public:
    using Notice = std::shared_ptr<Msg::L2C_NoticeSettleInfo>;
    void InitData(Notice settleInfo) { mSettleInfo = std::move(settleInfo); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mTasks.Clear(); }

private:
    engine::Task<> RunOut();
    void SettleNow();
    void OnBack2Pve();

    Notice mSettleInfo;
    UIGridTool mMembers;
    SendOnce mBack;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
