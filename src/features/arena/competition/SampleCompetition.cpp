// Fills the competition's windows with sample data, to look at without a server.
#include "features/arena/competition/CompetitionWnd.h"
#include "features/arena/competition/CompetitionWnd_Loading.h"
#include "features/arena/competition/CompetitionWnd_Rank.h"
#include "features/arena/competition/PvPRealFinishWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/FightCommands.h"
#include "protocol/Items.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"
#include "protocol/Units.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sCompetition{[] {
    ReceiveCommand<L2C_PvpUIInfo>([](Msg::L2C_PvpUIInfo& info) {
        info.Displays = {1, 0, 0, 0};
        info.SegmentLv = 5;
        info.SegmentExp = 610;
        info.IsOpne = true;
    });
    ReceiveCommand<L2C_PvpRank>([](Msg::L2C_PvpRank& ranking) {
        for (const char* name : {"沈三更", "白露", "燕小七", "苏合香", "了尘"}) {
            auto& player = Records::Add(ranking.Infos);
            const int place = static_cast<int>(ranking.Infos.size());
            player.PlayerId = 9000 + place;
            player.Name = name;
            player.RoleId = 1010 + 10 * place;
            player.PlayerLv = 60 - place;
            player.SegmentLv = 13 - place;
            player.SegmentExp = 2600 - 310 * place;
            player.FightVal = 9000 / place;
        }
    });
}};

const SampleWindow<CompetitionWnd> sHub{0};
const SampleWindow<CompetitionWnd_Shop> sShop{[] { return OpenWindow("CompetitionWnd", 1); }};
const SampleWindow<CompetitionWnd_Rank> sRanks{[] { return OpenWindow("CompetitionWnd", 2); }};

std::shared_ptr<Msg::FighterInfoDef> Fighter(const std::string& name, int role, int segment) {
    auto fighter = std::make_shared<Msg::FighterInfoDef>();
    for (const int unit : {role, 2001, 2002, 2003}) {
        auto& member = Records::Add(fighter->BattleUnitDatas);
        member.UnitId = static_cast<uint32_t>(unit);
        member.Level = 46;
    }
    fighter->BattleOwnerInfo = std::make_shared<Msg::BattleOwnerInfo>();
    fighter->BattleOwnerInfo->Name = name;
    fighter->BattleOwnerInfo->Level = 46;
    fighter->BattleOwnerInfo->Segment = segment;
    fighter->BattleOwnerInfo->Point = 100 * segment;
    return fighter;
}

const SampleWindow<CompetitionWnd_Loading> sLoading{[] {
    ReceiveCommand<L2C_NoticeStartFightCommand>([](Msg::L2C_NoticeStartFight& notice) {
        notice.FightInfo = std::make_shared<Msg::FightInfoDef>();
        notice.FightInfo->Attacker = Fighter("阿雾", 1010, 5);
        notice.FightInfo->Defender = Fighter("白露", 1020, 6);
    });
    Game::WindowsMgr().ShowWindow<CompetitionWnd_Loading>();
}};

const SampleWindow<PvPRealFinishWnd> sFinish{[] {
    const auto settlement = std::make_shared<Msg::L2C_PvpSettle>();
    settlement->IsWin = true;
    settlement->PreSegmentExp = 610;
    settlement->CurSegmentExp = 635;
    settlement->CurSegmentLv = 5;
    settlement->TickCount = 7;
    for (auto* items : {&settlement->Oitem, &settlement->FirstOitem}) {
        auto& item = Records::Add(*items);
        item.Item = std::make_shared<Msg::Item>();
        item.Item->ItemId = 140001;
        item.Count = 40;
    }
    Game::WindowsMgr().ShowWindow<PvPRealFinishWnd>(settlement);
}};

}  // namespace

}  // namespace VurHotfixRunTime
