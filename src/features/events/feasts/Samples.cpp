// Sample data: the celebration in its first days, the return on its last.
#include "clock/HeartBeatController.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Events.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

template <class Info, class Goals, class Rewards>
void Fill(Info& info, int daysLeft) {
    info.EndTime = (HeartBeatController::MSecond() / kDay + daysLeft) * kDay;
    info.Score = 130;
    for (const auto& row : Goals::instance().Rows()) {
        auto& goal = Records::Add(info.Item);
        goal.Id = row.id;
        goal.State = row.id % 3;
        goal.Count = goal.State ? row.param : 0;
    }
    for (const auto& row : Rewards::instance().Rows()) {
        auto& reward = Records::Add(info.ScoreReward);
        reward.Id = row.id;
        reward.State = row.id == 1 ? 2 : row.id == 2;
    }
}

const SampleData sFeasts{[] {
    ReceiveCommand<L2C_SevenDay2InfoCommand>(
        [](auto& info) { Fill<Msg::L2C_SevenDay2Info, SevenDay2EventManager, SevenDay2RewardBaseManager>(info, 12); });
    ReceiveCommand<L2C_SevenDay3InfoCommand>(
        [](auto& info) { Fill<Msg::L2C_SevenDay3Info, SevenDay3EventManager, SevenDay3RewardBaseManager>(info, 1); });
}};

}  // namespace

}  // namespace VurHotfixRunTime
