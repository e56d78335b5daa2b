// Fills the arena's windows with sample data, to look at without a server.
#include "clock/HeartBeatController.h"
#include "features/arena/arena/ArenaRank.h"
#include "features/arena/arena/ArenaWnd.h"
#include "features/arena/arena/PvPFinishWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUICommands.h"
#include "startup/basics/Spans.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

constexpr std::array kNames{"沈三更", "白露", "燕小七", "苏合香", "了尘", "弓长岭"};

const SampleData sArena{[] {
    ReceiveCommand<L2C_RspArenaSelfInfo>([](Msg::L2C_ArenaSelfInfo& info) {
        info.Displays = {1, 0, 0, 0};
        info.FightVal = 1240;
        info.RankNum = 128;
        info.FreeCount = 3;
        info.PlayCount = 5;
        info.ShopNum = 5;
        for (const int place : {0, 1, 2}) {
            auto& opponent = Records::Add(info.RkPlayer);
            opponent.PId = 9001 + place;
            opponent.Name = kNames[static_cast<size_t>(place)];
            opponent.RankNum = 96 + 11 * place;
            opponent.FightVal = 1500 - 130 * place;
            opponent.PRoleId = 1010 + 10 * place;
            opponent.Plv = 24;
            opponent.RoleId = {1, 2001, 2002 + place, 0};
        }
    });
    ReceiveCommand<L2C_RspArenaRanking>([](Msg::L2C_ArenaRanking& ranking) {
        for (const char* name : kNames) {
            auto& player = Records::Add(ranking.Datas);
            const int place = static_cast<int>(ranking.Datas.size());
            player.PlayerId = 9000 + place;
            player.Name = name;
            player.RankNum = place;
            player.FightVal = 90'000 / place;
            player.RoleId = 1010 + 10 * (place % 5);
            player.Plv = 60 - place;
        }
    });
    ReceiveCommand<L2C_RspArenaReport>([](Msg::L2C_ArenaReport& report) {
        for (const char* name : kNames) {
            auto& fight = Records::Add(report.Msg);
            const int place = static_cast<int>(report.Msg.size());
            fight.Time = HeartBeatController::MSecond() - kHour * place;
            fight.Name = name;
            fight.State = place % 2;
            fight.Result = place % 3;
            fight.Val = 120 + 3 * place;
        }
    });
}};

const SampleWindow<ArenaWnd> sFights{0};
const SampleWindow<ArenaShopWnd> sShop{[] { return OpenWindow("ArenaWnd", 1); }};
const SampleWindow<ArenaRank> sRanks{[] { return OpenWindow("ArenaWnd", 2); }};
const SampleWindow<PvPFinishWnd> sFinish{[] {
    const auto settlement = std::make_shared<Msg::L2C_ArenaSettle>();
    settlement->IsWin = true;
    settlement->Rank = 96;
    settlement->PrestigeReward = 30;
    settlement->PrestigeBonus = 10;
    Game::WindowsMgr().ShowWindow<PvPFinishWnd>(settlement);
}};

}  // namespace

}  // namespace VurHotfixRunTime
