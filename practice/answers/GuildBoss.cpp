// Module 43: the guild's boss. Every evening the members fight one chain of bosses, level by level; their wounds add
// up.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Guilds.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Notices.h"
#include "practice/Orders.h"
#include "practice/ShareExperience.h"
#include "practice/fight/Battle.h"
#include "practice/run/Party.h"
#include "protocol/Guild.h"
#include "protocol/GuildBossCommands.h"
#include "protocol/SceneCommands.h"
#include "tables/catalogue/Guild.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

using Msg::GuildBossLevelRank, Msg::GuildBossUserRank;

constexpr int kModule = 23, kFights = 3;

// A guild's boss fights of one evening, as all its members see them. Guildrank holds the levels that the guild has
// cleared, with their times, and LeftCount is 1 until the members' ranking was rewarded.
using Evening = Msg::L2C_GuildBossUIinfo;

struct Hours {
    int64_t begin, end;
};
// Returns the hours of today's boss fights once they have begun, else the hours of yesterday's.
Hours LastHours() {
    const auto& hours = Need(ModuleBaseManager::instance().Find(kModule)).refresh.Times;
    const int64_t midnight = Now() / kDay * kDay;
    const int64_t day = Now() < midnight + hours.front() * kHour ? midnight - kDay : midnight;
    return {day + hours.front() * kHour, day + hours.back() * kHour};
}

// ---- The chain of bosses

// One boss of the chain: his level, and his place among the bosses of this level.
struct Foe {
    int level, index;
    bool operator==(const Foe&) const = default;

    static Foe Of(const Evening& evening) { return {evening.CurLevel, evening.BossIndex}; }
    const GuildBossBase* Row() const { return GuildBossBaseManager::instance().Find(level); }
    size_t Place() const { return static_cast<size_t>(index); }
    int Kind() const { return Row()->Monster.monsterInfo[Place()].MonsterId; }
    std::string Name() const { return Need(UnitBaseManager::instance().Find(Kind())).Name; }
    bool IsLast() const { return Place() + 1 >= Row()->Monster.monsterInfo.size(); }
};

// Brings a boss before the guild. The tables' health is for a full guild: a smaller guild has to beat only its share.
void Meet(Evening& evening, Foe foe, double share) {
    evening.CurLevel = foe.level;
    evening.BossIndex = foe.index;
    evening.BossHp = evening.BossMaxHp = foe.Row() ? static_cast<int>(foe.Row()->bossHp * share) : 0;
}
double ShareOf(const Group& guild) {
    const auto& info = InfoOf(guild);
    const auto& level = Need(GuildBaseManager::instance().Find(info.Guildmsg->GuildLevel));
    return static_cast<double>(info.MemberList.size()) / level.memberSize;
}

void RewardShare(Player& member, Foe foe) {
    constexpr int kMail = 7;
    SendMail(member, kMail, {foe.Name()}, RewardOf(member, foe.Row()->killReward.RewardID[foe.Place()]));
}

// Rewards everybody who took part, and brings the next boss.
void OnDefeat(Server& server, Evening& evening, Foe foe, int64_t time) {
    const double share = static_cast<double>(evening.BossMaxHp) / foe.Row()->bossHp;
    for (const auto& rank : evening.Userrank)
        if (Player* member = server.Find(rank->Name); member && !member->IsNeighbour()) RewardShare(*member, foe);
    if (!foe.IsLast()) return Meet(evening, {foe.level, foe.index + 1}, share);
    int64_t before = evening.StartTime;
    for (const auto& level : evening.Guildrank) before += level->Time;
    Add(evening.Guildrank).Time = time - before;
    Meet(evening, {foe.level + 1, 0}, share);
}

// Returns the player's entry in the evening's ranking; null: he has not fought.
std::shared_ptr<GuildBossUserRank> RankOf(Player& player, const Evening& evening) {
    const auto rank =
        std::ranges::find(evening.Userrank, player.Character().Name, [](const auto& one) { return one->Name; });
    return rank == evening.Userrank.end() ? nullptr : *rank;
}

void Wound(Player& player, Evening& evening, Foe foe, int damage, int64_t time) {
    constexpr size_t kLongestLog = 20;
    const std::string& name = player.Character().Name;
    auto rank = RankOf(player, evening);
    const bool isNew = !rank;
    if (isNew) {
        rank = evening.Userrank.emplace_back(std::make_shared<GuildBossUserRank>());
        rank->Name = name;
    }
    rank->Hurt += damage;
    std::ranges::stable_sort(evening.Userrank, std::greater(), [](const auto& one) { return one->Hurt; });

    const auto hit = std::make_shared<Msg::GuildBossUserHurtInfo>();
    hit->Username = name;
    hit->Bossname = foe.Name();
    hit->Hurt = damage;
    hit->Time = time;
    evening.Hurtinfo.insert(evening.Hurtinfo.begin(), hit);
    evening.Hurtinfo.resize(std::min(evening.Hurtinfo.size(), kLongestLog));

    // Other members felled this boss during the player's fight: all who stood in the ranking then got the reward.
    if (foe != Foe::Of(evening)) {
        if (isNew) RewardShare(player, foe);
        return;
    }
    evening.BossHp = std::max(evening.BossHp - damage, 0);
    if (evening.BossHp == 0) OnDefeat(player.server, evening, foe, time);
}

// ---- The course of an evening

void RewardRanks(Server& server, Evening& evening) {
    constexpr int kMail = 6;
    evening.LeftCount = 0;
    int place = 0;
    for (const auto& rank : evening.Userrank) {
        ++place;
        Player* member = server.Find(rank->Name);
        if (!member || member->IsNeighbour()) continue;
        for (const auto& row : GuildBossRankRewardManager::instance().Rows()) {
            if (place < row.minRank || row.maxRank < place) continue;
            auto reward = RewardOf(*member, row.rankReward);
            reward.push_back({KnownItem::Contribution, row.contribution});
            SendMail(*member, kMail, {std::to_string(place)}, reward);
        }
    }
}

// Begins an evening with the fights of the neighbours in the guild.
void Begin(const Group& guild, Evening& evening, int64_t time) {
    constexpr int kShare = 2;
    evening = Evening();
    evening.StartTime = time;
    evening.LeftCount = 1;
    Meet(evening, {1, 0}, ShareOf(guild));
    for (const auto& member : InfoOf(guild).MemberList) {
        if (!FindNeighbour(member->PlayerId)) continue;
        Player& neighbour = guild.server.PlayerOf(member->PlayerId);
        Wound(neighbour, evening, Foe::Of(evening), neighbour.Character().FightVal / kShare, time += kMinute);
    }
}

bool IsFighting(const Group& guild) {
    return std::ranges::any_of(MembersOf(guild), [](const Player* member) { return IsAtBoss(*member); });
}

// Returns the guild's evening of boss fights, and begins a new one at its hour. An evening's rewards are sent once its
// hours are over and no member fights any more, or when the next evening begins.
Evening& UpdatedEvening(const Group& guild) {
    Evening& evening = guild.State<Evening>();
    const auto [begin, end] = LastHours();
    const bool isOver = evening.StartTime != begin || (Now() >= end && !IsFighting(guild));
    if (evening.LeftCount && isOver) RewardRanks(guild.server, evening);
    if (evening.StartTime != begin) Begin(guild, evening, begin);
    static int64_t sAnnounced = 0;
    constexpr int kBegins = 11;
    if (Now() < end && std::exchange(sAnnounced, begin) != begin) AnnounceToAll(guild.server, kBegins);
    return evening;
}

// Returns how often the player may still fight this evening.
int& LeftCount(Player& player) {
    auto& own = player.State<Evening>();
    if (std::exchange(own.StartTime, LastHours().begin) != LastHours().begin) own.LeftCount = kFights;
    return own.LeftCount;
}

// ---- How far each guild has come

// Returns how much of this level a guild has cleared, or the time it took for all of it; null: not reached yet.
std::shared_ptr<GuildBossLevelRank> Standing(const Group& guild, int level) {
    const Evening& evening = UpdatedEvening(guild);
    if (level > evening.CurLevel || !GuildBossBaseManager::instance().Find(level)) return nullptr;
    auto standing = std::make_shared<GuildBossLevelRank>();
    const auto& info = *InfoOf(guild).Guildmsg;
    standing->Name = info.GuildName;
    standing->PlayerCount = static_cast<int>(InfoOf(guild).MemberList.size());
    standing->IsFinish = level < evening.CurLevel;
    if (standing->IsFinish) {
        standing->Time = evening.Guildrank[static_cast<size_t>(level) - 1]->Time;
    } else {
        const auto bosses = static_cast<float>(Foe::Of(evening).Row()->Monster.monsterInfo.size());
        const float left = static_cast<float>(evening.BossHp) / static_cast<float>(evening.BossMaxHp);
        standing->Percent = (static_cast<float>(evening.BossIndex) + 1 - left) / bosses;
    }
    return standing;
}

std::vector<std::shared_ptr<GuildBossLevelRank>> Ranking(Server& server, int level) {
    std::vector<std::shared_ptr<GuildBossLevelRank>> ranking;
    for (const int64_t id : server.store.Groups())
        if (const auto standing = Standing(Group(server, id), level)) ranking.push_back(standing);
    std::ranges::stable_sort(ranking, {},
                             [](const auto& one) { return std::tuple(!one->IsFinish, one->Time, -one->Percent); });
    return ranking;
}

// ---- Answers to requests

Group GuildToFight(Player& player) { return Need(GuildOf(player), ErrorCode::GuildbossNotInGuild); }

const Empty<Msg::L2C_GuildBossReady, Msg::L2C_GuildBossLeave> sReady;

// Returns the evening as this member sees it: with his own place, his guild's, and how often he may still fight.
Evening EveningFor(Player& member, const Group& guild) {
    Evening evening = UpdatedEvening(guild);
    evening.SelfUserRank = RankOf(member, evening);
    evening.Guildrank = Ranking(member.server, evening.CurLevel);
    evening.SelfLevelRank = Standing(guild, evening.CurLevel);
    evening.LeftCount = LeftCount(member);
    return evening;
}

void TellMembers(const Group& guild) {
    for (Player* member : MembersOf(guild))
        if (member->IsPlayed()) member->SendMessage<L2C_GuildBossUIinfoCommand>(EveningFor(*member, guild));
}

const On<C2L_GuildBossUIinfoCommand, L2C_GuildBossUIinfoCommand> sInfo([](Player& player, const auto&, Evening& reply) {
    reply = EveningFor(player, GuildToFight(player));
});

const On<C2L_GuildBossAllRankInfoCommand, L2C_GuildBossAllRankInfoCommand> sRanks([](Player& player, const auto&,
                                                                                     auto& reply) {
    const Group guild = GuildToFight(player);
    for (const auto& row : GuildBossBaseManager::instance().Rows()) {
        auto& level = Add(reply.Infos);
        level.Level = row.id;
        level.Guildrank = Ranking(player.server, row.id);
        level.SelfLevelRank = Standing(guild, row.id);
    }
});

const On<C2L_GuildBossStartCommand, L2C_GuildBossStartCommand> sStart([](Player& player, const auto&, auto&) {
    const Evening& evening = UpdatedEvening(GuildToFight(player));
    if (Now() >= LastHours().end) Refuse(ErrorCode::GuildBossNotInPlayTime);
    if (!Foe::Of(evening).Row()) Refuse(ErrorCode::GuildbossIsFinish);
    if (BattleOf(player)) Refuse(ErrorCode::GuildbossInFighting);
    if (LeftCount(player) < 1) Refuse(ErrorCode::GuildbossCountNotEnough);
    --LeftCount(player);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::GuildBoss; });
});

void Settle(Player& player, const Fight& fight, Foe foe) {
    constexpr int kExperience = 120;
    const auto guild = GuildOf(player);
    if (guild && fight.Damage() > 0) Wound(player, guild->State<Evening>(), foe, fight.Damage(), Now());
    if (guild) UpdatedEvening(*guild);
    Msg::L2C_GuildSettle settlement;
    if (fight.HasBegun()) {  // if no round was played, the player has only looked at the boss
        settlement.Item = GiveReward(player, foe.Row()->attendReward);
        settlement.HurtHp = fight.Damage();
        ShareExperience(player, fight.Attackers(), kExperience, settlement.List);
    }
    player.SendMessage<L2C_GuildBossSettleCommand>(settlement);
    if (guild) TellMembers(*guild);
}

// Begins a player's own fight against the boss, who begins with the health that all earlier fights have left him.
const On<C2L_GuildBossFightCommand> sFight([](Player& player, const auto&) {
    const Evening& evening = UpdatedEvening(GuildToFight(player));
    const Foe foe = Foe::Of(evening);
    if (BattleOf(player) || !foe.Row()) return;
    const auto boss = Monster(foe.Kind(), foe.Row()->bossLv.Lv[foe.Place()], 1'000'000);
    boss->UnitAttr->MaxHp = static_cast<uint32_t>(evening.BossMaxHp);
    boss->UnitAttr->Hp = static_cast<uint32_t>(evening.BossHp);
    LetFight(player, Team(player), {boss}, [foe](Player& fighter, const Fight& fight) { Settle(fighter, fight, foe); });
    BattleOf(player)->fight->bossLeaves = LastHours().end;
});

const On<C2L_GuildBossSetModeCommand, L2C_GuildBossSetModeCommand> sMode([](Player& player,
                                                                            const Msg::C2L_GuildBossSetMode& request,
                                                                            auto& reply) {
    if (const auto battle = BattleOf(player)) battle->Of(player).mode = request.SetMode;
    reply.SetMode = request.SetMode;
});

// Ends a fight early; the damage so far counts.
const On<C2L_ExitGuildBossCommand> sExit([](Player& player, const auto&) {
    if (!IsAtBoss(player)) return;
    const auto battle = BattleOf(player);
    battle->Finish(player, *std::exchange(battle->fight, nullptr));
});

void UpdateEvening(Player& player) {
    if (const auto guild = GuildOf(player)) UpdatedEvening(*guild);
}
const When sEnters(Moment::Enters, &UpdateEvening), sDisbands(Moment::Disbands, &UpdateEvening);
// Renames a player in the ranking, as rewards find players by name. His entry is the one whose name no character has.
const When sChanges(Moment::Changes, [](Player& player) {
    const auto guild = GuildOf(player);
    if (!guild || RankOf(player, UpdatedEvening(*guild))) return;
    for (const auto& rank : UpdatedEvening(*guild).Userrank)
        if (!player.server.Find(rank->Name)) rank->Name = player.Character().Name;
});

// ---- For journeys: gives the guild's boss this much health
const Order sHealth("guildboss", [](Player& player, int health) {
    const Group guild = GuildToFight(player);
    UpdatedEvening(guild).BossHp = health;
    TellMembers(guild);
});

}  // namespace

}  // namespace practice
