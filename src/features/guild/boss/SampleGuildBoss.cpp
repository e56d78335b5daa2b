// Fills the guild boss's windows with sample data, to look at without a server.
#include "clock/HeartBeatController.h"
#include "features/guild/boss/GuildBossRankWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/GuildBossCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

void FillGuilds(std::vector<std::shared_ptr<Msg::GuildBossLevelRank>>& ranks, int level) {
    for (const char* name : {"听潮阁", "半盏灯", "拾荒队"}) {
        auto& rank = Records::Add(ranks);
        rank.Name = name;
        rank.PlayerCount = 23 - 6 * static_cast<int>(ranks.size());
        rank.IsFinish = std::ssize(ranks) + level < 4;
        rank.Time = 3'723'000 * std::ssize(ranks);
        rank.Percent = 0.7f / static_cast<float>(ranks.size());
    }
}

const SampleData sBoss{[] {
    ReceiveCommand<L2C_GuildBossUIinfoCommand>([](Msg::L2C_GuildBossUIinfo& info) {
        info.CurLevel = 3;
        info.BossMaxHp = 300'000;
        info.BossHp = 192'000;
        info.LeftCount = 2;
        for (const char* name : {"沈三更", "燕小七", "苏合香", "听雨", "阿福"}) {
            const int hurt = 23'400 - 4300 * static_cast<int>(info.Userrank.size());
            auto& rank = Records::Add(info.Userrank);
            rank.Name = name;
            rank.Hurt = hurt;
            auto& hit = Records::Add(info.Hurtinfo);
            hit.Username = name;
            hit.Bossname = "铜蟾";
            hit.Hurt = hurt;
            hit.Time = HeartBeatController::MSecond() - 300 * hurt;
        }
        FillGuilds(info.Guildrank, info.CurLevel);
    });
}};

const SampleWindow<GuildBossRankWnd> sRanks{[] {
    ReceiveCommand<L2C_GuildBossAllRankInfoCommand>([](Msg::L2C_GuildBossAllRankInfo& reply) {
        for (int level = 1; level <= 3; ++level) {
            auto& info = Records::Add(reply.Infos);
            info.Level = level;
            FillGuilds(info.Guildrank, level);
        }
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
