// Sample data: the third of the first seven days, and the fifth day of a login week.
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/LoginRewardCommands.h"
#include "protocol/SevenDayCommands.h"
#include "tables/catalogue/Events.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sWeeks{[] {
    ReceiveCommand<L2C_SevenDayInfoCommand>([](auto& info) {
        constexpr size_t kToday = 3;
        for (const auto& row : SevenDayRewardBaseManager::instance().Rows()) {
            // RewardInfo ends with three records, and PresentDay() counts them.
            if (info.RewardInfo.size() == kToday) break;
            auto& day = Records::Add(info.RewardInfo);
            day.Day = row.day;
            // Day 1 has State 1 and is taken, day 2 has all its steps and is ready, day 3 has one
            // step.
            day.Step = row.day == 3 ? 1 : row.step;
            day.State = row.day == 1;
            for (const int id : row.ids.id) {
                auto& task = Records::Add(info.TaskInfo);
                task.Tid = id;
                // On day 3 the id decides: id 7 gives Step 1 and State 0, id 8 gives Step 2 and
                // State 1, so it is taken.
                task.Step = row.day < 3 ? 5 : id % 3;
                task.State = row.day < 3 || id % 3 == 2;
            }
        }
    });
    ReceiveCommand<L2C_LoginRewardInfo>([](auto& week) {
        // Day 5 lies in the first week, so the window marks its fifth cell as today.
        week.Day = 5;
        week.TmpId = 105;
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
