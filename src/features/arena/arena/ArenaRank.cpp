#include "features/arena/arena/ArenaRank.h"

#include "features/arena/arena/ArenaRankRewardWnd.h"
#include "features/arena/arena/ArenaUIController.h"
#include "features/character/CharacterDataController.h"
#include "features/friends/FriendController.h"
#include "protocol/ArenaUI.h"
#include "protocol/CreateRole.h"
#include "rules/ArenaReward.h"
#include "ui/Window.h"
#include "ui/people/RankRow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ArenaRank, WindowBase>();

ArenaUIController& Arena() { return Game::Get<ArenaUIController>(); }

}  // namespace

void ArenaRank::AfterInit() {
    mPlayers.Use(Find("PlayerView"));
    mRewards = ItemBoxes(Find("RewardView"), Find("Item"));
    RegisterEventClick("TipsBtn", [] { Game::WindowsMgr().ShowWindow<ArenaRankRewardWnd>(); });
}

void ArenaRank::AfterShow() {
    Listen<ArenaWndEvent::ArenaRankingEvent>(&ArenaRank::OnRanking);
    Listen<ArenaWndEvent::ArenaSelfInfoEvent>(&ArenaRank::RefreshOwn);
    RefreshOwn();
    RefreshRankPlayer();
    SetActive("Nobody", false);
    Arena().ReqArenaSelfInfo();  // other players' fights may have changed the player's rank
    Arena().ReqArenaRanking();
}

void ArenaRank::RefreshOwn() {
    RefreshAvatarInfo();
    RefreshCurrentReward();
}

void ArenaRank::RefreshAvatarInfo() {
    const auto& info = Arena().Info();
    const auto character = Game::Get<CharacterDataController>().CharacterData();
    engine::Node* card = Find("AvatarInfo");
    if (character) PersonCell::Show(card, PersonInfo::Of(*character));
    ShowRank(card, ArenaUIController::IsRanked(info.RankNum) ? info.RankNum : RankRow::kNone);
    SetText("FightNum", info.FightVal, card);
}

void ArenaRank::RefreshCurrentReward() {
    constexpr int kToTheFirst = 562;  // text: how many ranks are missing to the best rank of the range
    const int rank = Arena().Info().RankNum;
    const auto* range = ArenaRewardOf(rank);
    const int above = range ? rank - range->minRank : 0;
    SetActive("DailyReward", range != nullptr);
    SetActive("RankTips", above > 0);
    SetText("RankTips", CommonHelper::Format(kToTheFirst, above));
    mRewards.ShowReward(range ? range->dayReward : 0);
}

void ArenaRank::OnRanking() {
    RefreshRankPlayer();
    SetActive("Nobody", Arena().ArenaRanking().empty());
}

void ArenaRank::RefreshRankPlayer() {
    mPlayers.Fill(
        Arena().ArenaRanking(), &Msg::RankData::PlayerId, [this](engine::Node* row, const Msg::RankData& player) {
            RankRow::Show(row, player.RankNum, PersonInfo::Of(player), engine::Format("{0}", player.FightVal));
            RegisterEventClick(row, [id = player.PlayerId] { Game::Get<FriendController>().ReqViewPlayerData(id); });
        });
}

}  // namespace VurHotfixRunTime
