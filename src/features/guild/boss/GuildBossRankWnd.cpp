#include "features/guild/boss/GuildBossRankWnd.h"

#include "features/guild/boss/BossRanks.h"
#include "features/guild/boss/GuildBossController.h"
#include "protocol/GuildBoss.h"
#include "tables/catalogue/Guild.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuildBossRankWnd, WindowBase>();

void GuildBossRankWnd::AfterInit() {
    mTags.emplace(Find("Tag"), [this](auto&) { ShowPage(mTags->GetSelectTagIndex()); });
    mRanks.Use(Find("Content"), Find("Rank"));
    mRewards.Use(Find("RankRewards"), Find("RankReward"));
    mLevels.Use(Find("MissionTag"));
    mLevels.OnSelect([this](int64_t level) {
        mRanks.Clear();  // another ranking begins at its first place
        ShowLevel(static_cast<int>(level));
    });
    mLevels.Fill(GuildBossBaseManager::instance().Rows(), &GuildBossBase::id,
                 [this](engine::Node* row, const GuildBossBase& level) { SetText("Text", BossLevel(level.id), row); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void GuildBossRankWnd::AfterShow() {
    mRewards.Show(GuildBossRankRewardManager::instance().Rows());
    mTags->Select(0);
    ShowPage(0);
    mLevels.SelectFirst();
}

void GuildBossRankWnd::ShowPage(int page) {
    SetActive("Guilds", page == 0);
    SetActive("Rewards", page == 1);
}

void GuildBossRankWnd::ShowLevel(int level) {
    const auto info = Game::Get<GuildBossController>().GetRankInfo(level);
    std::vector<BossRank> ranks;
    if (info)
        for (const auto& rank : info->Guildrank) ranks.push_back(BossRank::OfGuild(rank->Name, rank.get()));
    SetActive("Nobody", ranks.empty());
    ShowBossRanks(mRanks, Find("OurUnionRank"), std::move(ranks),
                  BossRank::OfGuild(OwnGuild(), info ? info->SelfLevelRank.get() : nullptr));
}

}  // namespace VurHotfixRunTime
