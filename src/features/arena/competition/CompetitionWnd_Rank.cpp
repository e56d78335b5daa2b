#include "features/arena/competition/CompetitionWnd_Rank.h"

#include "features/arena/competition/CompetitionRankRewardWnd.h"
#include "features/arena/competition/PVPUIController.h"
#include "features/character/CharacterDataController.h"
#include "features/friends/FriendController.h"
#include "protocol/CreateRole.h"
#include "protocol/PVPUI.h"
#include "tables/catalogue/Battles.h"
#include "ui/Window.h"
#include "ui/people/RankRow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<CompetitionWnd_Rank, WindowBase>();

PVPUIController& Competition() { return Game::Get<PVPUIController>(); }

// Fills a row of the ranking. The player's own row shows his present fight value in place of fightVal.
void ShowPlayer(engine::Node* row, int place, const PersonInfo& person, int segment, int fightVal) {
    const auto& own = Game::Get<CharacterDataController>();
    const auto* base = SegmentBaseManager::instance().FindOrLog(segment);
    RankRow::Show(row, place, person, base ? base->name : "");
    row->Find<engine::Text>("FightText")
        ->SetText(engine::Format("{0}", person.id == own.UUID() ? own.FightVal() : fightVal));
}

}  // namespace

void CompetitionWnd_Rank::AfterInit() {
    mPlayers.Use(Find("PlayerView"));
    RegisterEventClick("Button", [] { Game::WindowsMgr().ShowWindow<CompetitionRankRewardWnd>(); });
}

void CompetitionWnd_Rank::AfterShow() {
    Listen<PvpUIEvent::PvpRankEvent>(&CompetitionWnd_Rank::OnRanking);
    Refresh();
    SetActive("Nobody", false);
    Competition().ReqPvpRank();
}

void CompetitionWnd_Rank::OnRanking() {
    Refresh();
    SetActive("Nobody", Competition().PvpRankPlayers().empty());
}

void CompetitionWnd_Rank::Refresh() {
    std::vector<std::pair<int, std::shared_ptr<const Msg::PvpRankPlayer>>> players;
    for (const auto& player : Competition().PvpRankPlayers())
        players.emplace_back(static_cast<int>(players.size()) + 1, player);
    const auto id = [](const auto& ranked) { return ranked.second->PlayerId; };
    mPlayers.Fill(players, id, [this](engine::Node* row, const auto& ranked) {
        const auto& [place, player] = ranked;
        ShowPlayer(row, place, PersonInfo::Of(*player), player->SegmentLv, player->FightVal);
        SetText("PKexp", player->SegmentExp, row);
        RegisterEventClick(row, [id = player->PlayerId] { Game::Get<FriendController>().ReqViewPlayerData(id); });
    });
    const auto own = Game::Get<CharacterDataController>().CharacterData();
    if (!own) return;
    const auto& info = Competition().Info();
    ShowPlayer(Find("OwnInfo"), Competition().RankNum(), PersonInfo::Of(*own), info.SegmentLv, own->FightVal);
    SetText("PKexp", info.SegmentExp, Find("OwnInfo"));
}

}  // namespace VurHotfixRunTime
