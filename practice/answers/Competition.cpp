// Modules 36 and 37: duels in real time. At its hours the competition finds everybody an opponent: whoever else waits,
// or after a while a neighbour.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Notices.h"
#include "practice/Persons.h"
#include "practice/Pieces.h"
#include "practice/Tasks.h"
#include "practice/fight/Battle.h"
#include "practice/run/Party.h"
#include "protocol/Fight.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"
#include "protocol/Retinue.h"
#include "protocol/SceneCommands.h"
#include "tables/Codes.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

using Info = Msg::L2C_PvpUIInfo;

constexpr int kModule = 15;    // row of ModuleBase, with the competition's hours
constexpr int kRewarded = 10;  // duels a day that bring a reward
constexpr size_t kPlaces = 4;

// ---- Segments: the ranks of the competition

void SetExperience(Info& info, int experience) {
    info.SegmentExp = std::max(experience, 0);
    info.SegmentLv = 1;
    for (const auto& row : SegmentBaseManager::instance().Rows())
        if (row.exp <= info.SegmentExp) info.SegmentLv = row.ID;
}

// Returns the level from which players take part.
int FirstLevel() {
    constexpr int kCompetition = static_cast<int>(ClientBuildingType::Competition);
    const auto& features = FunctionBaseManager::instance().Rows();
    const auto row = std::ranges::find(features, kCompetition, &FunctionBase::functionId);
    return row == features.end() ? 1 : row->limit;
}
int LevelOf(Player& player) { return static_cast<int>(player.Character().Level); }
bool IsBeginner(Player* player) { return LevelOf(*player) < FirstLevel(); }

const InitialState<Info> sState([](Player& player, Info& info) {
    constexpr int kALevel = 60;  // a neighbour's experience for each level above the first
    info.Displays = player.State<Msg::L2C_RetinueTeam>().RIds;
    info.Displays.resize(kPlaces);
    info.TickCount = kRewarded;
    info.TickUpdateTime = NextMidnight();
    SetExperience(info, player.IsNeighbour() ? kALevel * (LevelOf(player) - FirstLevel()) : 0);
});

// Weeks begin on Mondays, and four weeks are a season.
int64_t WeekOf(int64_t time) { return (time / kDay + 3) / 7; }
int64_t SeasonOf(int64_t time) { return WeekOf(time) / 4; }

bool& HasWonToday(Player& player) { return player.State<Msg::L2C_PvpSettle>().IsWin; }

Info& CompetitionOf(Player& player) {
    // kOfTheWeek and kOfTheSeason are rows of MailBase, kOpens is a row of SystemMessageBase.
    constexpr int kOfTheWeek = 10, kOfTheSeason = 11, kOpens = 12;
    auto& info = player.State<Info>();
    info.IsOpne = IsOpenNow(kModule);
    static int64_t sAnnounced = 0;
    if (info.IsOpne && std::exchange(sAnnounced, Now() / kHour) != Now() / kHour) AnnounceToAll(player.server, kOpens);
    const int64_t lastDay = info.TickUpdateTime - 1;
    if (!BeginNextDay(info.TickUpdateTime)) return info;
    info.TickCount = kRewarded;
    HasWonToday(player) = false;
    if (IsBeginner(&player)) return info;  // sends no letters to players who may not take part yet
    const auto& segment = Need(SegmentBaseManager::instance().Find(info.SegmentLv));
    if (WeekOf(lastDay) < WeekOf(Now()))
        SendMail(player, kOfTheWeek, {segment.name}, RewardOf(player, segment.weekReward));
    if (SeasonOf(lastDay) < SeasonOf(Now()))
        SendMail(player, kOfTheSeason, {segment.name}, RewardOf(player, segment.seasonReward));
    return info;
}

const On<C2L_PvpUIInfo> sInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_PvpUIInfo>(CompetitionOf(player));
});

const On<C2L_PvpDisplaySet, L2C_PvpDisplaySet> sLineUp([](Player& player, const Msg::C2L_PvpDisplaySet& request,
                                                          Msg::L2C_PvpDisplaySet& reply) {
    player.State<Info>().Displays = reply.Displays = LineUp(player, request.Displays);
});

const On<C2L_PvpRank, L2C_PvpRank> sRanking([](Player& player, const auto&, Msg::L2C_PvpRank& reply) {
    std::vector<Player*> players = Neighbours(player.server);
    for (Player* other : player.server.AllPlayers(player.Game())) players.push_back(other);
    std::erase_if(players, &IsBeginner);
    std::ranges::stable_sort(players, std::greater(), [](Player* one) { return one->State<Info>().SegmentExp; });
    for (Player* other : players) {
        const auto& entry = reply.Infos.emplace_back(PersonAs<Msg::PvpRankPlayer>(*other));
        entry->SegmentLv = other->State<Info>().SegmentLv;
        entry->SegmentExp = other->State<Info>().SegmentExp;
    }
});

// ---- A duel

struct Match final : Battle {
    Match(Player& one, Player& other) : mServer(one.server), mOpponents{one.id, other.id} {}
    Share& Of(const Player& player) override { return mShares[player.id]; }
    std::vector<Player*> Players() const override {
        std::vector<Player*> players;
        for (const int64_t id : mOpponents)
            if (Player& player = mServer.PlayerOf(id); !player.IsNeighbour()) players.push_back(&player);
        return players;
    }
    void Finish(Player&, const Fight& fight) override {
        End(fight.GetState() == Fight::State::Won ? mOpponents.front() : mOpponents.back(), false);
    }
    void GiveUp(Player& player) override { End(OpponentOf(player), true); }
    std::shared_ptr<Msg::BattleOwnerInfo> LeaderOf(const Fight::Side& side) const override;
    void GoOn() override {
        BeginIfReady();
        Battle::GoOn();
    }
    // Begins the duel once the scenes of all present players are loaded.
    void BeginIfReady();
    void End(int64_t winner, bool isLeft);
    int64_t OpponentOf(const Player& player) const {
        return mOpponents.front() == player.id ? mOpponents.back() : mOpponents.front();
    }

    std::set<int64_t> ready;

private:
    Server& mServer;
    const std::array<int64_t, 2> mOpponents;
    std::map<int64_t, Share> mShares;
};

std::shared_ptr<Match> MatchOf(const Player& player) { return std::dynamic_pointer_cast<Match>(BattleOf(player)); }

std::shared_ptr<Msg::BattleOwnerInfo> Match::LeaderOf(const Fight::Side& side) const {
    Player& player = mServer.PlayerOf(side.front()->OwnerId);
    auto leader = std::make_shared<Msg::BattleOwnerInfo>();
    leader->Name = player.Character().Name;
    leader->Level = player.Character().Level;
    leader->RoleId = static_cast<int>(player.Character().UnitId);
    leader->Point = player.State<Info>().SegmentExp;
    leader->Segment = player.State<Info>().SegmentLv;
    return leader;
}

void Match::BeginIfReady() {
    const auto isReady = [this](const Player* player) { return ready.contains(player->id); };
    if (const auto present = Present(); !present.empty() && std::ranges::all_of(present, isReady))
        Send<L2C_PvpReadyCommand>();
}

void Settle(Player& player, bool isWon, bool isLeft) {
    constexpr int kWon = 25, kLost = -10, kForWinning = 40, kForLosing = 15, kForTheFirst = 60;
    auto& info = CompetitionOf(player);
    Msg::L2C_PvpSettle settlement;
    settlement.IsWin = isWon;
    settlement.IsLeaveTrigger = isLeft;
    settlement.PreSegmentLv = info.SegmentLv;
    settlement.PreSegmentExp = info.SegmentExp;
    SetExperience(info, info.SegmentExp + (isWon ? kWon : kLost));
    settlement.CurSegmentLv = info.SegmentLv;
    settlement.CurSegmentExp = info.SegmentExp;
    if (info.TickCount > 0) {
        --info.TickCount;
        settlement.Oitem = Give(player, {{KnownItem::DuelCoin, isWon ? kForWinning : kForLosing}});
    }
    settlement.TickCount = info.TickCount;
    if (isWon && !std::exchange(HasWonToday(player), true))
        settlement.FirstOitem = Give(player, {{KnownItem::DuelCoin, kForTheFirst}});
    player.SendMessage<L2C_PvpSettleCommand>(settlement);
    Progress(player, Deed::Duel);
}

void Match::End(int64_t winner, bool isLeft) {
    for (Player* player : Players()) {
        mServer.duels.erase(player->id);
        Settle(*player, player->id == winner, isLeft);
    }
}

const On<C2L_PvpReadyCommand> sReady([](Player& player, const auto&) {
    const auto match = MatchOf(player);
    if (!match) return;
    match->ready.insert(player.id);
    match->BeginIfReady();
});

const On<C2L_PvpSetModeCommand, L2C_PvpSetModeCommand> sMode([](Player& player, const Msg::C2L_PvpSetMode& request,
                                                                auto& reply) {
    if (const auto match = MatchOf(player)) match->Of(player).mode = request.SetMode;
    reply.SetMode = request.SetMode;
});

const On<C2L_PvpInfoCommand, L2C_PvpInfoCommand> sOther([](Player& player, const auto&, Msg::L2C_PvpInfo& reply) {
    const auto match = MatchOf(player);
    if (!match || !match->fight) return;
    const auto seen = match->SeenBy(player);
    for (const auto& unit : seen->Defender->BattleUnitDatas) {
        auto& shown = Add(reply.BattleUnitDatas);
        shown.Uuid = unit->Uuid;
        shown.UnitID = static_cast<int>(unit->UnitId);
        shown.Name = unit->Name;
        shown.Level = static_cast<int>(unit->Level);
        shown.FightVal = FightValue(*unit->UnitAttr);
        shown.NorAttr = unit->NorAttr;
    }
});

// ---- Leaving a duel, and coming back

void GiveUp(Player& player) {
    if (MatchOf(player)) LeaveFight(player);
}
const On<C2L_LeavePvpCommand, L2C_LeavePvpCommand> sLeave([](Player& player, const auto&, auto&) { GiveUp(player); });
const On<C2L_CancelPvpBattleCommand, L2C_CancelPvpBattleCommand> sCancel([](Player& player, const auto&, auto&) {
    GiveUp(player);
});
const On<C2L_IsInPvpBattleCommand, L2C_IsInPvpBattleCommand> sIsIn([](Player& player, const auto&, auto&) {
    if (!MatchOf(player)) Refuse();
});
// Shows the duel again. The reply has no fight if the duel ended before the player decided to come back.
const On<C2L_ReenterLastPvpBattleCommand, L2C_LastPvpBattleInfoCommand> sReenter([](Player& player, const auto&,
                                                                                    auto& reply) {
    const auto match = MatchOf(player);
    if (!match || !match->fight) return;
    match->Of(player).isPaused = false;
    reply.Info = match->SeenBy(player);
});

// ---- Finding an opponent

std::vector<int64_t> sWaiting;

void Meet(Player& one, Player& other) {
    for (const Player* player : {&one, &other}) {
        std::erase(sWaiting, player->id);
        // Lets invitations reach the player again: they did not if he watched a recorded fight while he waited.
        one.server.outside.erase(player->id);
    }
    const auto match = std::make_shared<Match>(one, other);
    for (Player* player : match->Players()) one.server.duels[player->id] = match;
    match->Begin(one.server, Team(one, one.State<Info>().Displays), Team(other, other.State<Info>().Displays));
    match->Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::PvpReal; });
}

Player& NearestNeighbour(Player& player) {
    auto neighbours = Neighbours(player.server);
    std::erase_if(neighbours, &IsBeginner);
    return **std::ranges::min_element(neighbours, {}, [&](Player* other) {
        return std::abs(other->State<Info>().SegmentExp - player.State<Info>().SegmentExp);
    });
}

const On<C2L_PvpMatchStart, L2C_PvpMatchStart> sStart([](Player& player, const auto&) {
    constexpr std::chrono::seconds kPatience{10};
    if (!CompetitionOf(player).IsOpne) Refuse(ErrorCode::PvpIsClose);
    if (BattleOf(player) || std::ranges::count(sWaiting, player.id)) Refuse(ErrorCode::PlayerIsInPvpmath);
    player.Send<L2C_PvpMatchStart>();
    if (!sWaiting.empty()) return Meet(player.server.PlayerOf(sWaiting.front()), player);
    sWaiting.push_back(player.id);
    player.server.DoLater(kPatience, [&server = player.server, id = player.id] {
        if (!std::ranges::count(sWaiting, id)) return;
        Player& player = server.PlayerOf(id);
        Meet(player, NearestNeighbour(player));
    });
});
const On<C2L_PvpMatchCancle, L2C_PvpMatchCancle> sStop([](Player& player, const auto&, auto&) {
    std::erase(sWaiting, player.id);
});
const When sLeaves(Moment::Leaves, [](Player& player) { std::erase(sWaiting, player.id); });

}  // namespace

}  // namespace practice
