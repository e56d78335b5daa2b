// Sample data for the daily challenges.
#include "framework/commands/ReceiveCommand.h"
#include "protocol/DailyChallengeCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

static const SampleData sChallenges{[] {
    ReceiveCommand<L2C_DailyChallengeInfo>([](auto& info) {
        info.State = {2, 2, 2, 2, 2, 2, 2, 1, 0, 2, 1, 0, 1, 0, 0, 1, 0, 0};
        info.DisplayList = {1, 0, 0, 0};
        info.CopperCount = std::make_shared<Msg::DailyCopyCount>();
        info.CopperCount->PlayCount = 2;
        info.CopperCount->BuyCount = 3;
        info.PotionCount = info.CopperCount;
    });
}};

}  // namespace VurHotfixRunTime
