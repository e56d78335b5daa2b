// Module 42: the world's boss. At fixed hours everybody may enter; all players wound the same boss.
#include "practice/WorldBoss.h"

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Group.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Notices.h"
#include "practice/Pieces.h"
#include "practice/ShareExperience.h"
#include "practice/fight/Battle.h"
#include "practice/run/Party.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/Retinue.h"
#include "protocol/SceneCommands.h"
#include "protocol/Server.h"
#include "protocol/Units.h"
#include "protocol/WorldBossCommands.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Texts.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

using Msg::WorldBossFighter;

// kHealth is the full health that the damage of all fighters together is measured against; kFights
// limits the starts of one player in one opening.
constexpr int kBoss = 3301, kLevel = 50, kHealth = 400'000, kFights = 3, kModule = 19;

std::set<int64_t> sHere;  // players on the square, or in their fights

// Returns the world boss's present opening, or the last one if he cannot be fought now.
Msg::WorldBossOpening& OpeningOf(Server& server) { return Group(server, 0).State<Msg::WorldBossOpening>(); }

// Finds the player's entry in the present opening or adds one with no damage. UpdateOpening
// discards the entries when a new opening begins, so call it first and don't keep the reference
// across it.
WorldBossFighter& FighterOf(Player& player) {
    auto& fighters = OpeningOf(player.server).Fighters;
    if (const auto fighter = Find(fighters, &WorldBossFighter::PlayerId, player.id)) return *fighter;
    Add(fighters).PlayerId = player.id;
    return *fighters.back();
}

// Returns who has hurt the boss most, neighbours included.
std::vector<std::pair<int, Player*>> Ranking(Server& server) {
    // A divisor: a neighbour with a FightVal of 10,000 ranks with 5,000 damage. This takes nothing
    // from the boss's health, which counts the Fighters alone.
    constexpr int kShare = 2;
    std::vector<std::pair<int, Player*>> ranking;
    for (Player* other : Neighbours(server)) ranking.emplace_back(other->Character().FightVal / kShare, other);
    for (const auto& fighter : OpeningOf(server).Fighters)
        if (Player* other = fighter->HurtHp > 0 ? server.Find(fighter->PlayerId) : nullptr)
            ranking.emplace_back(fighter->HurtHp, other);
    // Stable, so equal damage keeps the order of insertion: neighbours come before players, and
    // players stay in the order of their entries.
    std::ranges::stable_sort(ranking, std::greater(), &std::pair<int, Player*>::first);
    return ranking;
}

// Mails the rewards of the present ranking once per opening. The flag is set before the first
// mail, so the several paths that lead here cannot send them twice.
void RewardRanks(Server& server) {
    constexpr int kMail = 4;
    if (std::exchange(OpeningOf(server).IsRewarded, true)) return;
    const std::string& boss = Need(UnitBaseManager::instance().Find(kBoss)).Name;
    int place = 0;
    for (const auto& [damage, player] : Ranking(server)) {
        ++place;
        // Neighbours get no mail but keep their place: a player behind one leading neighbour is
        // rewarded for place 2.
        if (player->IsNeighbour()) continue;
        for (const auto& row : WorldBossRankRewardManager::instance().Rows())
            if (row.minRank <= place && place <= row.maxRank)
                SendMail(*player, kMail, {boss, std::to_string(place)}, RewardOf(*player, row.rankReward));
    }
}

// Players who merely stand on the square don't hold the rewards back; one counts while his battle
// is against the boss.
bool IsAnybodyFighting(Server& server) {
    return std::ranges::any_of(sHere, [&](int64_t id) { return IsAtBoss(server.PlayerOf(id)); });
}

// Declared ahead because AwaitEnd and UpdateOpening call each other.
bool UpdateOpening(Server& server);
void AwaitEnd(Server& server) {
    // The extra second puts the call safely into the next hour. An opening of 20:00 is looked at
    // again at 21:00:01; a call still within its hour would find StartTime unchanged and send
    // nothing.
    constexpr int64_t kMoment = 1000;
    const int64_t end = OpeningOf(server).StartTime + kHour;
    server.DoLater(std::chrono::milliseconds(end - Now() + kMoment), [&server] { UpdateOpening(server); });
}

// Begins the boss's next opening at its hour. Sends the rewards of an ended one as soon as nobody fights any more, or,
// at the latest, when the next one begins. Returns whether the boss can be fought now.
bool UpdateOpening(Server& server) {
    constexpr int kAppears = 9;  // row of SystemMessageBase
    // Whole division cuts the time down to the full hour, 20:37 to 20:00, so StartTime also tells
    // one opening from another.
    const int64_t hour = Now() / kHour * kHour;
    auto& opening = OpeningOf(server);
    if (opening.StartTime != hour && !IsAnybodyFighting(server)) RewardRanks(server);
    // Comes after the rewards, so that an ended opening is settled even while the boss is closed.
    if (!IsOpenNow(kModule)) return false;
    if (opening.StartTime == hour) return true;
    // Must precede the reset, which drops the Fighters that the ranking is made from. This time
    // running fights don't delay it.
    RewardRanks(server);
    opening = {};
    opening.StartTime = hour;
    AwaitEnd(server);
    AnnounceToAll(server, kAppears, {Need(UnitBaseManager::instance().Find(kBoss)).Name});
    return true;
}

void Rank(Player& player, std::vector<std::shared_ptr<Msg::Rank>>& ranks, std::shared_ptr<Msg::Rank>& own) {
    own = std::make_shared<Msg::Rank>();
    own->Name = player.Character().Name;
    // Stays -1 for a player who isn't in the ranking; otherwise his entry is copied over it below.
    own->Index = -1;
    for (const auto& [damage, who] : Ranking(player.server)) {
        Msg::Rank& entry = Add(ranks);
        entry.Name = who->Character().Name;
        entry.HurtHp = damage;
        entry.Index = static_cast<int>(ranks.size());
        if (who->id == player.id) *own = entry;
    }
}

// Returns the boss's health as a share of his full health, at least 0.01.
float Health(Server& server) {
    float damage = 0;
    for (const auto& fighter : OpeningOf(server).Fighters) damage += static_cast<float>(fighter->HurtHp);
    // Damage of 100,000 in all leaves 0.75. The floor lets a new fight start with a boss of about
    // 4,000 health even when the damage has passed kHealth.
    return std::max(1 - damage / kHealth, 0.01f);
}

const Empty<Msg::L2C_WbReady> sReady;
const On<C2L_WbUIinfoCommand, L2C_WbUIinfoCommand> sInfo([](Player& player, const auto&, Msg::L2C_WbUIinfo& reply) {
    // Done first, so that health, fights left and ranking belong to a new opening if one has just
    // begun.
    UpdateOpening(player.server);
    reply.BossInfo = std::make_shared<Msg::BossInfo>();
    reply.BossInfo->PercentHp = Health(player.server);
    reply.BossInfo->UnitID = kBoss;
    reply.BossInfo->Level = kLevel;
    reply.Count = kFights - FighterOf(player).Fights;
    Rank(player, reply.Ranks, reply.SelfRank);
});

const On<C2L_WbRankCommand, L2C_WbRankCommand> sRank([](Player& player, const auto&, Msg::L2C_WbRank& reply) {
    Rank(player, reply.Rank, reply.SelfRank);
});

const On<C2L_BossInfoCommand, L2C_BossInfoCommand> sHealth([](Player& player, const auto&, Msg::L2C_BossInfo& reply) {
    // This reply carries 75 where the BossInfo of sInfo carries 0.75.
    constexpr float kPercent = 100;
    reply.PercentHp = Health(player.server) * kPercent;
});

const On<C2L_WbStartCommand, L2C_WbStartCommand> sStart([](Player& player, const auto&, Msg::L2C_WbStart& reply) {
    // The opening is updated before the fights are counted, because a new one starts the count
    // again.
    if (!UpdateOpening(player.server) || FighterOf(player).Fights >= kFights) Refuse(ErrorCode::WorldBossStartError);
    // Counted on entering the square, whether or not a fight follows.
    ++FighterOf(player).Fights;
    reply.Data = Find(Team(player), &Msg::BattleUnitData::Uuid, player.id);  // the player himself, not his followers
    std::vector<Player*> present{&player};
    for (Player* other : player.server.Playing(player.Game()))
        if (other != &player && sHere.contains(other->id)) present.push_back(other);
    std::ranges::copy(Neighbours(player.server), std::back_inserter(present));
    sHere.insert(player.id);
    player.server.outside.insert(player.id);
    for (Player* each : present) {
        auto& unit = Add(reply.BattleUnitDatas);
        unit.UnitID = static_cast<int>(each->Character().UnitId);
        unit.Name = each->Character().Name;
        unit.SkinId = each->Character().SkinId;
    }
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::WorldBoss; });
});

// Runs as the duel's outcome, after Duel::Finish has taken the duel out of the server's list. This
// fight therefore no longer counts as running when UpdateOpening looks, and its damage is already
// in the ranking.
void Settle(Player& player, const Fight& fight) {
    constexpr int kExperience = 120, kReward = 59;  // kReward: row of MessyBase with the items for a fight
    FighterOf(player).HurtHp += fight.Damage();
    Msg::L2C_WbSettle settlement;
    std::vector<Goods> reward;
    for (const auto& [id, count] :
         VurHotfixRunTime::ParsePairs(Need(MessyBaseManager::instance().Find(kReward)).content))
        reward.push_back({id, count});
    settlement.Item = Give(player, reward);
    settlement.HurtHp = fight.Damage();
    ShareExperience(player, fight.Attackers(), kExperience, settlement.List);
    player.SendMessage<L2C_WbSettleCommand>(settlement);
    UpdateOpening(player.server);  // sends the ranking's rewards if the boss's hour is over and nobody fights any more
}

const On<C2L_WbFightCommand> sFight([](Player& player, const auto&) {
    // A request during another battle or outside the opening gets no answer.
    if (BattleOf(player) || !UpdateOpening(player.server)) return;
    const auto boss = Monster(kBoss, kLevel, 1'000'000);
    boss->UnitAttr->MaxHp = kHealth;
    // The health is a snapshot: fights at the same time each wound their own copy of the boss, and
    // their damage meets in Fighters when they end.
    boss->UnitAttr->Hp = static_cast<uint32_t>(kHealth * Health(player.server));
    LetFight(player, Team(player), {boss}, &Settle);
    // Set after LetFight, which creates the battle. From this time on, IsWaitedFor lets a silent
    // player's line be closed, since the ranking waits for his fight.
    BattleOf(player)->fight->bossLeaves = OpeningOf(player.server).StartTime + kHour;
});

const On<C2L_WbSetModeCommand, L2C_WbSetModeCommand> sMode([](Player& player, const Msg::C2L_WbSetMode& request,
                                                              auto& reply) {
    // The mode is kept in the running battle; without one the request is merely echoed.
    if (const auto battle = BattleOf(player)) battle->Of(player).mode = request.SetMode;
    reply.SetMode = request.SetMode;
});

// Leaves the boss; the damage so far counts.
const On<C2L_LeaveWbCommand, L2C_LeaveWbCommand> sLeave([](Player& player, const auto&, auto&) {
    sHere.erase(player.id);
    player.server.outside.erase(player.id);
    const auto battle = BattleOf(player);
    // Read before LeaveFight, which takes the duel away. UpdateOpening comes last, so that the
    // departure of the last fighter can release the rewards.
    if (battle && battle->fight && battle->fight->Damage() > 0) FighterOf(player).HurtHp += battle->fight->Damage();
    LeaveFight(player);
    UpdateOpening(player.server);
});
// Covers players who go without a leave request, so that IsAnybodyFighting stops asking about
// them.
const When sLeaves(Moment::Leaves, [](Player& player) { sHere.erase(player.id); });

}  // namespace

// Resumes an opening already in the server's state, whose end may have no timer. For one of 20:00,
// a call at 20:40 sets the timer and a call at 21:10 sends the rewards at once.
void AwaitWorldBoss(Server& server) {
    const auto& opening = OpeningOf(server);
    if (opening.Fighters.empty() || opening.IsRewarded) return;
    Now() < opening.StartTime + kHour ? AwaitEnd(server) : RewardRanks(server);
}

}  // namespace practice
