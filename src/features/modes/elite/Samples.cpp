// Sample data for the elite bosses.
#include "clock/HeartBeatController.h"
#include "features/modes/elite/BossMessageWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/EliteBossCommands.h"
#include "tables/catalogue/Battles.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sBosses{[] {
    ReceiveCommand<L2C_EliteBossInfo>([](auto& info) {
        for (const auto& [boss, minutes] : {std::pair{1001, 24}, {1003, 7}, {0, 0}}) {
            auto& slot = Records::Add(info.Info);
            slot.BossId = boss;
            if (boss) slot.DeleteTime = HeartBeatController::MSecond() + minutes * kMinute + kMinute / 2;
        }
        info.Count = 4;
    });
}};

const SampleWindow<BossMessageWnd> sMessage{
    [] { Game::WindowsMgr().ShowWindow<BossMessageWnd>(&BossBaseManager::instance().Rows().front()); }};

}  // namespace

}  // namespace VurHotfixRunTime
