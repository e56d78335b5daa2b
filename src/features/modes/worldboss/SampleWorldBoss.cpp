// Sample data for the world's boss.
#include "features/character/CharacterDataController.h"
#include "features/modes/worldboss/WorldBossFinishWnd.h"
#include "features/modes/worldboss/WorldBossWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/WorldBossCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

std::shared_ptr<Msg::Rank> Rank(const std::string& name, int hurt, int place) {
    auto rank = std::make_shared<Msg::Rank>();
    rank->Name = name;
    rank->HurtHp = hurt;
    rank->Index = place;
    return rank;
}

const SampleData sBoss{[] {
    ReceiveCommand<L2C_WbUIinfoCommand>([](Msg::L2C_WbUIinfo& info) {
        info.BossInfo = std::make_shared<Msg::BossInfo>();
        info.BossInfo->PercentHp = 0.64f;
        info.BossInfo->UnitID = 3301;
        info.BossInfo->Level = 50;
        info.Count = 2;
        for (const char* name : {"沈三更", "白露", "燕小七", "苏合香", "了尘", "弓长岭"})
            info.Ranks.push_back(
                Rank(name, 9800 - 700 * static_cast<int>(info.Ranks.size()), static_cast<int>(info.Ranks.size()) + 1));
        info.SelfRank = Rank(Game::Get<CharacterDataController>().Name(), 1200, 17);
    });
}};

const SampleWindow<WorldBossFinishWnd> sFinish{
    [] { Game::WindowsMgr().ShowWindow<WorldBossFinishWnd>(BossSettlement::Sample()); }};

}  // namespace

}  // namespace VurHotfixRunTime
