// Sample data: errands in all their states.
#include "clock/HeartBeatController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/dispatch/DispatchMessageWnd.h"
#include "features/followers/dispatch/DispatchTaskWnd.h"
#include "features/followers/dispatch/DispatchfinishWnd.h"
#include "features/followers/dispatch/RetinueDispatchController.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Items.h"
#include "protocol/RetinueDispatchCommands.h"
#include "ui/framework/WindowPreview.h"
#include "ui/items/SampleItem.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sErrands{[] {
    ReceiveCommand<L2C_RetinueDispatchTask>([](auto& reply) {
        const int64_t now = HeartBeatController::MSecond();
        for (const int64_t end : {int64_t{0}, now + 4'000'000, int64_t{0}, now - 1}) {
            Msg::RetinueDispatchTask& errand = Records::Add(reply.Task);
            errand.TId = static_cast<int>(reply.Task.size());
            if (!end) continue;
            errand.StartTime = 1;
            errand.EndTime = end;
            errand.RId = {end > now ? 2101 : 2103};
        }
    });
}};

const SampleWindow<DispatchTaskWnd> sPage{[] { return OpenWindow("TaskWnd", 1); }};
const SampleWindow<DispatchfinishWnd> sFinish{[] {
    ReceiveCommand<L2C_RetinueDispatchGetReward>([](auto& reply) {
        reply.TId = 4;
        reply.Exp = 300;
        reply.IsPerfect = true;
        for (auto* items : {&reply.Oitem, &reply.Extra})
            for (const int id : {101001, 105001, 106001}) items->push_back(SampleItem(id, 20));
    });
}};
const SampleWindow<DispatchMessageWnd> sReport{[] {
    ReceiveCommand<L2C_RetinueDispatchTaskInfo>([](auto& reply) {
        for (const int line : {1, 3, 6, 9}) {
            Msg::DispatchTaskInfo& news = Records::Add(reply.Info);
            news.RId = 2101;
            news.EId = line;
        }
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
