#pragma once
#include "engine/Task.h"
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace Msg {
struct L2C_NoticeSettleInfo;
}

namespace VurHotfixRunTime {

// Asks whether to go back into the run, if the aim is met but some rooms were not seen. When the time is up or the
// player declines, the run is settled.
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
