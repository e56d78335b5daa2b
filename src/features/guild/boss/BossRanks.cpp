#include "features/guild/boss/BossRanks.h"

#include "engine/Format.h"
#include "engine/ui/Graphic.h"
#include "features/guild/hall/GuildController.h"
#include "framework/Game.h"
#include "protocol/Guild.h"
#include "protocol/GuildBoss.h"
#include "rules/Rules.h"
#include "startup/basics/Utility.h"
#include "ui/people/RankRow.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/Numeral.h"

namespace VurHotfixRunTime {

BossRank BossRank::OfMember(const std::string& name, const Msg::GuildBossUserRank* rank) {
    return {name, rank ? engine::Format("{0}", rank->Hurt) : "???", "", ""};
}

BossRank BossRank::OfGuild(const std::string& name, const Msg::GuildBossLevelRank* rank) {
    if (!rank) return {name, "0%", "0", "--:--"};
    return {name, Rules::WholePercent(rank->IsFinish ? 1 : rank->Percent), engine::Format("{0}", rank->PlayerCount),
            rank->IsFinish ? Utility::TimeStrBySecond(rank->Time / 1000) : "--:--"};
}

static void ShowBossRank(engine::Node* row, int place, const BossRank& rank) {
    RankRow::Show(row, place, rank.name, rank.score);
    for (const auto& [name, words] : {std::pair{"PopulationText", &rank.people}, {"TimeText", &rank.time}})
        if (auto* text = row->Find<engine::Text>(name)) text->SetText(*words);
}

void ShowBossRanks(Rows& rows, engine::Node* ownRow, std::vector<BossRank> ranks, const BossRank& own) {
    const auto isOwn = std::ranges::find(ranks, own.name, &BossRank::name);
    const int ownPlace = isOwn == ranks.end() ? RankRow::kNone : static_cast<int>(isOwn - ranks.begin()) + 1;
    std::vector<std::pair<int, BossRank>> places;
    for (BossRank& rank : ranks) places.emplace_back(static_cast<int>(places.size()) + 1, std::move(rank));
    rows.Fill(places, [](engine::Node* row, const auto& entry) { ShowBossRank(row, entry.first, entry.second); });
    ShowBossRank(ownRow, ownPlace, own);
}

std::string OwnGuild() {
    const auto guild = Game::Get<GuildController>().GetGuildInfo();
    return guild ? guild->GuildName : "";
}

std::string BossLevel(int level) {
    constexpr int kLevel = 31065;
    return CommonHelper::Format(kLevel, Numeral(level));
}

}  // namespace VurHotfixRunTime
