// Sample data: a season that is half over.
#include "clock/HeartBeatController.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/SeasonCommands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Draws.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sSeason{[] {
    ReceiveCommand<L2C_SeasonPassInfoCommand>([](Msg::L2C_SeasonPassInfo& season) {
        season.Level = 7;
        season.Exp = 90;
        season.ActId = 1;
        season.NormalRewardState = 0b1111110;
        season.StartTime = HeartBeatController::MSecond() - 12 * kDay;
        season.EndTime = HeartBeatController::MSecond() + 18 * kDay;
        for (const auto& row : SeasonPassEventBaseManager::instance().Rows()) {
            auto& goals = row.group == 1 ? season.DayEvent : row.group == 2 ? season.WeekEvent : season.FightEvent;
            auto& goal = Records::Add(goals);
            goal.EventId = row.id;
            goal.EventCount = row.id % 3;
        }
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
