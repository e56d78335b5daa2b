// Module 42: the world's boss. At its hours everybody may enter; all wound the same one.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Neighbours.h"
#include "practice/Orders.h"
#include "practice/Server.h"
#include "practice/fight/Battle.h"
#include "practice/run/Party.h"
#include "protocol/ErrorCode.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"
#include "protocol/WorldBossCommands.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

constexpr int kBoss = 3301, kLevel = 50, kFights = 3, kModule = 19;

// One opening: nothing of it outlasts the next.
struct Opening {
    int64_t begin = 0;
    std::map<int64_t, int> damage, fights;  // by player
};
Opening sOpening;

// Whether it is open just now; the last opening is remembered until the next.
bool IsOpen() {
    const int64_t hour = Now() / kHour;
    const auto& row = Need(ModuleBaseManager::instance().Find(kModule));
    if (!std::ranges::count(row.refresh.Times, static_cast<int>(hour % 24))) return false;
    if (sOpening.begin != hour) sOpening = {hour};
    return true;
}

// The neighbours have been there first.
void Rank(Player& player, std::vector<std::shared_ptr<Msg::Rank>>& ranks, std::shared_ptr<Msg::Rank>& own) {
    constexpr int kShare = 2;
    std::vector<std::pair<int, Player*>> hurt;
    for (Player* other : Neighbours(player.server)) hurt.emplace_back(other->Character().FightVal / kShare, other);
    for (const auto& [id, damage] : sOpening.damage)
        if (Player* other = player.server.Find(id)) hurt.emplace_back(damage, other);
    std::ranges::stable_sort(hurt, std::greater(), &std::pair<int, Player*>::first);
    own = std::make_shared<Msg::Rank>();
    own->Name = player.Character().Name;
    own->Index = -1;
    for (const auto& [damage, who] : hurt) {
        Msg::Rank& entry = Add(ranks);
        entry.Name = who->Character().Name;
        entry.HurtHp = damage;
        entry.Index = static_cast<int>(ranks.size());
        if (who->id == player.id) *own = entry;
    }
}

float Health() {
    constexpr float kWhole = 400'000;
    float damage = 0;
    for (const auto& [player, hurt] : sOpening.damage) damage += static_cast<float>(hurt);
    return std::max(1 - damage / kWhole, 0.01f);
}

const On<C2L_WbUIinfoCommand, L2C_WbUIinfoCommand> sInfo([](Player& player, const auto&, Msg::L2C_WbUIinfo& reply) {
    IsOpen();
    reply.BossInfo = std::make_shared<Msg::BossInfo>();
    reply.BossInfo->PercentHp = Health();
    reply.BossInfo->UnitID = kBoss;
    reply.BossInfo->Level = kLevel;
    reply.Count = kFights - sOpening.fights[player.id];
    Rank(player, reply.Ranks, reply.SelfRank);
});

const On<C2L_WbRankCommand, L2C_WbRankCommand> sRank(
    [](Player& player, const auto&, Msg::L2C_WbRank& reply) { Rank(player, reply.Rank, reply.SelfRank); });

const On<C2L_BossInfoCommand, L2C_BossInfoCommand> sHealth([](Player&, const auto&, Msg::L2C_BossInfo& reply) {
    constexpr float kPercent = 100;
    reply.PercentHp = Health() * kPercent;
});

const On<C2L_WbStartCommand, L2C_WbStartCommand> sStart([](Player& player, const auto&, Msg::L2C_WbStart& reply) {
    if (!IsOpen() || sOpening.fights[player.id] >= kFights)
        Refuse(static_cast<int>(Msg::ErrorCode::WorldBossStartError));
    ++sOpening.fights[player.id];
    reply.Data = Team(player).front();
    for (Player* other : Neighbours(player.server)) {
        auto& unit = Add(reply.BattleUnitDatas);
        unit.UnitID = static_cast<int>(other->Character().UnitId);
        unit.Name = other->Character().Name;
        unit.SkinId = other->Character().SkinId;
    }
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::WorldBoss; });
});

void Settle(Player& player, const Fight& fight) {
    constexpr int kExperience = 120;
    const auto& boss = *fight.Defenders().front()->UnitAttr;
    const int damage = static_cast<int>(boss.MaxHp - boss.Hp);
    sOpening.damage[player.id] += damage;
    const auto experience = static_cast<int>(player.Character().Exp);
    const Received rewards = Give(player, {{101001, 500 + damage}, {101002, 2}, {109001, 1}});
    player.Send<L2C_WbSettleCommand>([&](Msg::L2C_WbSettle& settlement) {
        settlement.Item = rewards;
        settlement.HurtHp = damage;
        for (const auto& unit : fight.Attackers()) {
            const bool isHero = unit->Uuid == player.id;
            auto& member = Add(settlement.List);
            member.RoleId = static_cast<int>(unit->UnitId);
            member.SkinId = unit->SkinId;
            member.Level = static_cast<int>(unit->Level);
            member.AddExp = isHero ? kExperience : 0;
            member.CurExp = isHero ? experience : 0;
        }
    });
    AddExperience(player, kExperience);
}

const On<C2L_WbFightCommand> sFight([](Player& player, const auto&) {
    if (BattleOf(player)) return;
    const auto boss = Monster(kBoss, kLevel, 1'000'000);
    LetFight(player, Team(player), {boss}, &Settle);
});

const On<C2L_WbSetModeCommand, L2C_WbSetModeCommand> sMode([](Player& player, const Msg::C2L_WbSetMode& request,
                                                              auto& reply) {
    if (const auto battle = BattleOf(player)) battle->Of(player).mode = request.SetMode;
    reply.SetMode = request.SetMode;
});

const On<C2L_LeaveWbCommand, L2C_LeaveWbCommand> sLeave([](Player& player, const auto&, auto&) { LeaveFight(player); });

// ---- For journeys: the clock goes on to just after this full hour.
const Order sHour("hour", [](Player& player, int hour) {
    constexpr int64_t kJustOver = 3000;
    const int64_t now = Now(), today = now / kDay * kDay + hour * kHour + kJustOver;
    Ahead += (today > now ? today : today + kDay) - now;
    player.Send<L2C_RspGameServerTimeClock>([](auto& clock) { clock.ServerTime = Now(); });
});

}  // namespace

}  // namespace practice
