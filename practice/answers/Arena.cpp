// Modules 24 and 25: the arena. Its ranks are one ladder for neighbours and players: the winner over somebody higher
// swaps ranks with him.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Daily.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Neighbours.h"
#include "practice/Notices.h"
#include "practice/Orders.h"
#include "practice/Persons.h"
#include "practice/Pieces.h"
#include "practice/Tasks.h"
#include "practice/fight/Battle.h"
#include "practice/run/Party.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/Retinue.h"
#include "protocol/SceneCommands.h"
#include "rules/ArenaReward.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

using Info = Msg::L2C_ArenaSelfInfo;

constexpr size_t kPlaces = 4;
constexpr int kFights = 5, kMostForSale = 43, kPrices = 44;  // fights a day; rows of MessyBase: fights for sale, prices
constexpr int kUnranked = 3001;
constexpr int kOpenGoods = 2;  // goods that the shop sells to players without a rank

// ---- The ladder of ranks, and the opponents that it offers

const InitialState<Info> sArena([](Player& player, Info& info) {
    constexpr int kRanks[]{1, 2, 3, 8, 21, 64, 180, 420, 1100, 2600}, kLevelsAFollower = 8;
    const auto* neighbour = FindNeighbour(player.id);
    info.RankNum = neighbour ? kRanks[neighbour - kNeighbours] : kUnranked;
    info.Displays = player.State<Msg::L2C_RetinueTeam>().RIds;
    if (neighbour) info.Displays.resize(1 + static_cast<size_t>(neighbour->level / kLevelsAFollower));
    info.Displays.resize(kPlaces);
    info.ShopNum = kOpenGoods;
    info.FreeCount = kFights;
    info.PlayCount = Setting(kMostForSale);
    info.RefreshTime = NextMidnight();
});

int RankOf(Player& player) { return player.State<Info>().RankNum; }

// Returns everybody who has a rank, the best first.
std::vector<Player*> Ladder(Player& player) {
    std::vector<Player*> ladder = Neighbours(player.server);
    for (Player* other : player.server.AllPlayers(player.Game())) ladder.push_back(other);
    std::erase_if(ladder, [](Player* one) { return RankOf(*one) >= kUnranked; });
    std::ranges::stable_sort(ladder, {}, [](Player* one) { return RankOf(*one); });
    return ladder;
}

// Returns the units of the line-up that others see.
std::vector<int> UnitsOf(Player& player) {
    std::vector<int> units;
    for (const int64_t member : player.State<Info>().Displays) {
        const auto follower =
            Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, member);
        units.push_back(follower ? static_cast<int>(follower->RetinueId) : static_cast<int>(member));
    }
    return units;
}

int Strength(Player& player) {
    int strength = 0;
    for (const int64_t member : player.State<Info>().Displays) {
        const auto follower =
            Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, member);
        strength += follower ? follower->FightVal : member ? player.Character().FightVal : 0;
    }
    return strength;
}

// Offers three opponents near the player's rank, the lowest rank last.
void OfferOpponents(Player& player, Info& info, bool isAnyNear) {
    constexpr size_t kOffered = 3, kNear = 6;
    std::vector<Player*> near = Ladder(player);
    std::erase(near, &player);
    std::ranges::stable_sort(near, {}, [&](Player* one) {
        return RankOf(*one) < info.RankNum ? info.RankNum - RankOf(*one) : kUnranked + RankOf(*one);
    });
    near.resize(std::min(near.size(), isAnyNear ? kNear : kOffered));
    while (near.size() > kOffered) near.erase(near.begin() + Random(0, static_cast<int>(near.size()) - 1));
    std::ranges::sort(near, {}, [](Player* one) { return RankOf(*one); });
    info.RkPlayer.clear();
    for (Player* other : near) {
        const auto& shown = info.RkPlayer.emplace_back(PersonAs<Msg::RankedPlayer>(*other));
        shown->RankNum = RankOf(*other);
        shown->FightVal = Strength(*other);
        shown->RoleId = UnitsOf(*other);
    }
}

// ---- The arena's days and rewards

Info& ArenaOf(Player& player) {
    constexpr int kDailyReward = 2;  // row of MailBase
    auto& info = player.State<Info>();
    info.FightVal = Strength(player);
    if (info.RkPlayer.empty()) OfferOpponents(player, info, false);
    const int days = DaysOver(info.RefreshTime);
    if (!BeginNextDay(info.RefreshTime)) return info;
    info.FreeCount = kFights;
    info.PlayCount = Setting(kMostForSale);
    const auto* range = VurHotfixRunTime::ArenaRewardOf(info.RankNum);
    for (int day = 0; range && day < days; ++day)
        SendMail(player, kDailyReward, {std::to_string(info.RankNum)}, RewardOf(player, range->dayReward));
    return info;
}

// Sells one more of the shop's goods for each range of ranks that the player has reached, and rewards new ranges.
void RewardNewRanges(Player& player, Info& info) {
    constexpr int kFirstTime = 3;  // row of MailBase
    const auto& ranges = ArenaRankRewardBaseManager::instance().Rows();
    int reached = 0, reward = 0;
    for (auto range = ranges.rbegin(); range != ranges.rend() && info.RankNum <= range->maxRank; ++range)
        if (++reached + kOpenGoods > info.ShopNum) reward += range->onceReward.Num;
    info.ShopNum = std::max(info.ShopNum, reached + kOpenGoods);
    if (reward)
        SendMail(player, kFirstTime, {std::to_string(info.RankNum)}, std::vector<Goods>{{KnownItem::Gold, reward}});
}

// Sends the arena's state. Offers new opponents if one of those offered has another rank by now.
const On<C2L_ReqArenaSelfInfo> sInfo([](Player& player, const auto&) {
    auto& info = ArenaOf(player);
    const auto hasMoved = [&](const auto& one) { return RankOf(player.server.PlayerOf(one->PId)) != one->RankNum; };
    if (std::ranges::any_of(info.RkPlayer, hasMoved)) OfferOpponents(player, info, false);
    player.SendMessage<L2C_RspArenaSelfInfo>(info);
});

const On<C2L_ReqArenaChange, L2C_RspArenaChange> sOthers([](Player& player, const auto&, Msg::L2C_ArenaChange& reply) {
    auto& info = ArenaOf(player);
    OfferOpponents(player, info, true);
    reply.RkPlayer = info.RkPlayer;
    reply.RankNum = info.RankNum;
    reply.ShopNum = info.ShopNum;
});

const On<C2L_ReqArenaDisplaySet, L2C_RspArenaDisplaySet> sLineUp([](Player& player,
                                                                    const Msg::C2L_ArenaDisplaySet& request,
                                                                    Msg::L2C_ArenaDisplaySet& reply) {
    auto& info = ArenaOf(player);
    info.Displays = LineUp(player, request.Displays);
    info.FightVal = Strength(player);
    reply.Displays = info.Displays;
    reply.FightVal = info.FightVal;
});

const On<C2L_ReqArenaRanking, L2C_RspArenaRanking> sRanking([](Player& player, const auto&,
                                                               Msg::L2C_ArenaRanking& reply) {
    reply.Version = 1;
    for (Player* other : Ladder(player)) {
        const auto& entry = reply.Datas.emplace_back(PersonAs<Msg::RankData>(*other));
        entry->RankNum = RankOf(*other);
        entry->FightVal = Strength(*other);
    }
});

const On<C2L_ReqArenaBuyFreeCount, L2C_RspArenaCount> sBuy([](Player& player, const auto&, Msg::L2C_ArenaCount& reply) {
    auto& info = ArenaOf(player);
    if (info.PlayCount < 1) Refuse(ErrorCode::PayCountInsufficient);
    const auto prices = VurHotfixRunTime::ParsePairs(Need(MessyBaseManager::instance().Find(kPrices)).content);
    const size_t number = static_cast<size_t>(std::max(Setting(kMostForSale) - info.PlayCount, 0));
    Pay(player, {{KnownItem::Gold, prices.at(std::min(number, prices.size() - 1)).count}});
    --info.PlayCount;
    reply.FreeCount = ++info.FreeCount;
    reply.PlayCount = info.PlayCount;
    reply.RefreshTime = info.RefreshTime;
});

// ---- Fights in the arena, and reports of them

const InitialState<Msg::L2C_ArenaReport> sNoFights([](Player&, auto&) {});

// Adds a fight to the player's reports, before the older ones.
void Record(Player& player, bool isAttack, bool isWon, Player& other) {
    constexpr size_t kKept = 20;
    auto& fights = player.State<Msg::L2C_ArenaReport>().Msg;
    const auto fight = std::make_shared<Msg::ArenaReportMsg>();
    fight->Time = Now();
    fight->State = isAttack;
    fight->Result = isWon;
    fight->Val = RankOf(player);
    fight->Name = other.Character().Name;
    fights.insert(fights.begin(), fight);
    if (fights.size() > kKept) fights.resize(kKept);
}

// Settles a fight: ranks, rewards, and a report for each of the two players.
void Settle(Player& player, Player& other, const Fight& fight) {
    constexpr int kForWinning = 30, kForLosing = 10, kForAStrongerOne = 10;
    auto &info = player.State<Info>(), &theirs = ArenaOf(other);  // ArenaOf first rewards finished days by the old rank
    Msg::L2C_ArenaSettle settlement;
    settlement.IsWin = fight.GetState() == Fight::State::Won;
    settlement.OldRank = info.RankNum;
    const bool isAbove = theirs.RankNum < info.RankNum;
    if (settlement.IsWin && isAbove) {
        std::swap(info.RankNum, theirs.RankNum);
        // Keeps the opponents that were offered to `other`: he may be choosing one of them.
        other.SendMessage<L2C_RspArenaSelfInfo>(theirs);
    }
    settlement.Rank = info.RankNum;
    settlement.ArenaRankType =
        info.RankNum < settlement.OldRank ? Msg::EArenaRankType::Up : Msg::EArenaRankType::Nochange;
    settlement.PrestigeReward = settlement.IsWin ? kForWinning : kForLosing;
    settlement.PrestigeBonus = settlement.IsWin && isAbove ? kForAStrongerOne : 0;
    Give(player, {{KnownItem::Prestige, settlement.PrestigeReward + settlement.PrestigeBonus}});
    Record(player, true, settlement.IsWin, other);
    Record(other, false, !settlement.IsWin, player);
    RewardNewRanges(player, info);
    OfferOpponents(player, info, false);
    player.SendMessage<L2C_NoticeArenaSettle>(settlement);
    constexpr int kHighUp = 6, kBest = 3;
    if (settlement.Rank < settlement.OldRank && settlement.Rank <= kBest)
        Announce(player, kHighUp, std::to_string(settlement.Rank));
    player.SendMessage<L2C_RspArenaSelfInfo>(info);
}

const On<C2L_ArenaStart, L2C_ArenaStart> sStart([](Player& player, const Msg::C2L_ArenaStart& request) {
    auto& info = ArenaOf(player);
    if (info.FreeCount < 1) Refuse(ErrorCode::ChallengeCountInsufficient);
    if (BattleOf(player) || request.Index < 0 || request.Index >= std::ssize(info.RkPlayer)) Refuse();
    Player& other = player.server.PlayerOf(info.RkPlayer[static_cast<size_t>(request.Index)]->PId);
    --info.FreeCount;
    player.Send<L2C_ArenaStart>();
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::Pvp; });
    LetWatch(player, Team(player, info.Displays), Team(other, other.State<Info>().Displays),
             [&other](Player& player, const Fight& fight) { Settle(player, other, fight); });
    Progress(player, Deed::Duel);
    player.server.outside.insert(player.id);
});

const On<C2L_ArenaExit> sExit([](Player& player, const auto&) {
    player.server.outside.erase(player.id);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::House; });
});

}  // namespace

}  // namespace practice
