// Fills the guild war's windows with samples, to look at without a server.
#include "clock/HeartBeatController.h"
#include "features/guild/war/BattleInfoWnd_GuildFight.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/GuildWarCommands.h"
#include "startup/basics/Spans.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kGuilds[]{"半盏灯", "听潮阁", "拾荒队"};

std::shared_ptr<Msg::GuildWarBaseGuild> Guild(int index, bool isWinner) {
    auto guild = std::make_shared<Msg::GuildWarBaseGuild>();
    guild->GuildName = kGuilds[index];
    guild->GuildIcon = index;
    guild->IsGWin = isWinner;
    return guild;
}

void AddTeam(std::vector<std::shared_ptr<Msg::WarActionPInfo>>& team, const char* name, uint32_t role) {
    for (const uint32_t unit : {role, 2001u, 2003u}) {
        auto& info = Records::Add(team);
        info.UnitId = unit;
        info.Name = name;
        info.Level = 38;
    }
}

const SampleData sWar{[] {
    const int64_t now = HeartBeatController::MSecond();
    ReceiveCommand<L2C_GuildWarInfo>([&](Msg::L2C_GuildWarInfo& info) {
        info.GuildMoney = 1'240'000;
        info.OccupyInfo = std::make_shared<Msg::OccupyInfo>();
        info.OccupyInfo->CId = 1;
        info.OccupyInfo->Rate = 4;
        info.OccupyInfo->Earnings = 2040;
        info.DeclareWarInfo = std::make_shared<Msg::DeclareWarInfo>();
        info.DeclareWarInfo->CId = 2;
        info.DeclareWarSt = now - kHour;
        info.DeclareWarEt = now + 5 * kHour;
        info.DisplayList = {1, 0, 0, 0};
    });
    ReceiveCommand<L2C_GuildWarMapInfo>([](Msg::L2C_GuildWarMapInfo& map) {
        for (int chapter = 1; chapter <= 5; ++chapter) {
            auto& info = Records::Add(map.Info);
            info.CId = chapter;
            info.DeclareWarNum = 5 - chapter;
            if (chapter > 3) continue;
            info.GuildName = kGuilds[chapter - 1];
            info.GuildIcon = chapter;
            info.Rate = 2 + chapter;
        }
    });
    ReceiveCommand<L2C_GuildWarDeclareWarList>([](Msg::L2C_GuildWarDeclareWarList& list) {
        for (int chapter = 1; chapter <= 3; ++chapter) {
            auto& pairing = Records::Add(list.Info);
            pairing.CId = chapter;
            pairing.GuildName1 = kGuilds[chapter - 1];
            pairing.GuildName2 = kGuilds[chapter % 3];
        }
    });
    ReceiveCommand<L2C_GuildWarActionList>([](Msg::L2C_GuildWarActionList& report) {
        report.Tag = 1;
        report.GuildWarBaseGuild1 = Guild(0, true);
        report.GuildWarBaseGuild2 = Guild(1, false);
        for (int fight = 1; fight <= 4; ++fight) {
            auto& item = Records::Add(report.Item);
            item.No = fight;
            item.IsWin = fight != 2;
            AddTeam(item.Info1, "沈三更", 1010);
            AddTeam(item.Info2, "白露", 1020);
        }
    });
}};

const SampleWindow<BattleInfoWnd_GuildFight> sChapter{2};

}  // namespace

}  // namespace VurHotfixRunTime
