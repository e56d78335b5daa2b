#include "features/guild/boss/GuildBossWnd_RankWnd.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/guild/boss/BossRanks.h"
#include "features/guild/boss/GuildBossController.h"
#include "protocol/GuildBoss.h"
#include "startup/basics/Spans.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<GuildBossWnd_RankWnd, WindowBase>();
GuildBossController& Boss() { return Game::Get<GuildBossController>(); }

std::string Age(int64_t time) {
    constexpr int kHours = 31068, kMinutes = 31069;
    const int64_t age = std::max<int64_t>(HeartBeatController::MSecond() - time, 0);
    return age >= kHour ? CommonHelper::Format(kHours, age / kHour) : CommonHelper::Format(kMinutes, age / kMinute);
}

// Makes an entry for rows with one column of results: a guild that has beaten the level shows its time there.
BossRank Brief(const std::string& guild, const Msg::GuildBossLevelRank* rank) {
    BossRank entry = BossRank::OfGuild(guild, rank);
    if (!rank || rank->IsFinish) entry.score = entry.time;
    return entry;
}

}  // namespace

void GuildBossWnd_RankWnd::AfterInit() {
    mRanks.Use(Find("Content"), Find("RankInfo"));
    mHits.Use(Find("Log"), Find("HarmMessage"));
    mTags.emplace(Find("Tag"), [this](auto&) {
        mRanks.Clear();  // another ranking begins at its first place
        RefreshRank();
    });
    RegisterEventClick("RankWndBtn", [] { Boss().ReqGuildBossAllRankInfo(); });
}

void GuildBossWnd_RankWnd::AfterShow() {
    Listen<GuildBossUIinfoEvent>(&GuildBossWnd_RankWnd::Refresh);
    mTags->Select(0);
    Refresh();
}

void GuildBossWnd_RankWnd::Refresh() {
    RefreshRank();
    RefreshHarmInfo();
}

void GuildBossWnd_RankWnd::RefreshRank() {
    const auto info = Boss().GuildBossUIinfo();
    const bool isOfMembers = mTags->GetSelectTagIndex() == 0;
    const std::string& self = Game::Get<CharacterDataController>().Name();
    std::vector<BossRank> ranks;
    if (info && isOfMembers)
        for (const auto& rank : info->Userrank) ranks.push_back(BossRank::OfMember(rank->Name, rank.get()));
    if (info && !isOfMembers)
        for (const auto& rank : info->Guildrank) ranks.push_back(Brief(rank->Name, rank.get()));
    SetActive("Nobody", ranks.empty());
    ShowBossRanks(mRanks, Find("MySelfRankInfo"), std::move(ranks),
                  isOfMembers ? BossRank::OfMember(self, info ? info->SelfUserRank.get() : nullptr)
                              : Brief(OwnGuild(), info ? info->SelfLevelRank.get() : nullptr));
}

void GuildBossWnd_RankWnd::RefreshHarmInfo() {
    constexpr int kHit = 31066, kDamage = 31067;
    const auto info = Boss().GuildBossUIinfo();
    mHits.Fill(info ? info->Hurtinfo : decltype(info->Hurtinfo)(), [this](engine::Node* row,
                                                                          const Msg::GuildBossUserHurtInfo& hit) {
        SetText("Name", engine::PlainWords(hit.Username), row);
        SetText("Time", Age(hit.Time), row);
        SetText("Describe", CommonHelper::Format(kHit, hit.Bossname) + "，" + CommonHelper::Format(kDamage, hit.Hurt),
                row);
    });
}

}  // namespace VurHotfixRunTime
