// Sample data: the draws while the festival lasts, and the results of one draw.
#include "clock/HeartBeatController.h"
#include "features/events/summon/ProbabilityPreviewWnd.h"
#include "features/events/summon/SummonPools.h"
#include "features/events/summon/SummonResultsWnd.h"
#include "features/events/summon/SummonWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Items.h"
#include "protocol/LuckyDrawCommands.h"
#include "startup/basics/Spans.h"
#include "ui/Window.h"
#include "ui/items/SampleItem.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sFestival{[] {
    ReceiveCommand<L2C_LuckyDrawInfo>([](auto& info) {
        info.Type2DrawCount = 27;
        info.IsOpen = true;
        info.Start = HeartBeatController::MSecond();
        info.End = info.Start + 7 * kDay;
    });
}};

const SampleWindow<SummonWnd> sDraws{kUsualPool};
const SampleWindow<ProbabilityPreviewWnd> sChances{kUsualPool};
// Ten prizes: the cards of two followers, whom the player has already, turn into tokens.
const SampleWindow<SummonResultsWnd> sResults{[] {
    auto draw = std::make_shared<Msg::L2C_LuckyDraw>();
    draw->Ltype = Msg::LuckyDrawType::Type2Draw10;
    for (const int id : {132001, 132002, 104001, 132003, 120015, 132005, 132006, 120017, 132007, 132004})
        draw->Oitem.push_back(SampleItem(id, id < 130000 ? 1 : 4));
    for (const int place : {4, 7}) {
        auto& change = Records::Add(draw->OitemChange);
        change.Index = place;
        change.Oitem = SampleItem(132005, 10);
    }
    Game::WindowsMgr().ShowWindow<SummonResultsWnd>(std::shared_ptr<const Msg::L2C_LuckyDraw>(draw));
}};

}  // namespace

}  // namespace VurHotfixRunTime
