// Module 32: bosses that players call with an item, the bell. Each stays for a while; whoever has called him gathers
// a team against him.
#include "practice/run/Bosses.h"

#include "practice/Answer.h"
#include "practice/Daily.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Teams.h"
#include "practice/run/Run.h"
#include "protocol/CreateRole.h"
#include "protocol/EliteBossCommands.h"
#include "tables/catalogue/Battles.h"

namespace practice {

namespace {

using Slots = Msg::L2C_EliteBossInfo;

constexpr int kModule = 32, kSlots = 3, kFights = 5;
constexpr int64_t kStay = kHour / 2;

const BattleBase& BattleAgainst(const BossBase& boss) { return Need(BattleBaseManager::instance().Find(boss.mission)); }

// Returns the slots of called bosses, after removing those whose time is over and counting the fights anew each day.
Slots& SlotsOf(Player& player) {
    auto& slots = player.State<Slots>();
    if (BeginNextDay(player, kModule)) slots.Count = kFights;
    for (const auto& slot : slots.Info)
        if (slot->DeleteTime <= Now()) *slot = {};
    return slots;
}

const InitialState<Slots> sFirst([](Player&, Slots& slots) {
    for (int slot = 0; slot < kSlots; ++slot) Add(slots.Info);
});
const On<C2L_EliteBossInfo> sInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_EliteBossInfo>(SlotsOf(player));
});

// Calls any boss of the player's level. Without a free slot, the boss who would leave first makes room.
const On<C2L_EliteBossCall, L2C_EliteBossCall> sCall([](Player& player, const auto&, auto& reply) {
    std::vector<int> bosses;
    for (const BossBase& boss : BossBaseManager::instance().Rows())
        if (BattleAgainst(boss).levelLimit <= static_cast<int>(player.Character().Level)) bosses.push_back(boss.ID);
    if (bosses.empty()) Refuse(ErrorCode::LevelErr);
    Pay(player, {{KnownItem::Bell, 1}});
    auto& slots = SlotsOf(player).Info;
    const auto place = std::ranges::min_element(slots, {}, &Msg::EliteBossInfo::DeleteTime);
    (*place)->BossId = bosses[static_cast<size_t>(Random(0, static_cast<int>(bosses.size()) - 1))];
    (*place)->DeleteTime = Now() + kStay;
    reply.Index = static_cast<int>(place - slots.begin());
    reply.Info = *place;
});

const On<C2L_EliteBossChallenge, L2C_EliteBossChallenge> sChallenge([](Player& player, const auto& request, auto&) {
    const auto& slots = SlotsOf(player);
    if (request.Index < 0 || request.Index >= std::ssize(slots.Info)) Refuse(ErrorCode::IdxErr);
    const auto& slot = *slots.Info[static_cast<size_t>(request.Index)];
    const auto& boss = Need(BossBaseManager::instance().Find(slot.BossId), ErrorCode::EliteBossIsOverTime);
    if (slots.Count < 1) Refuse(ErrorCode::ChallengeCountInsufficient);
    OpenTeamRoom(player, BattleAgainst(boss), slot.DeleteTime);
});

void TellOfChange(Player& player) {
    player.Send<L2C_EliteBossInfoUpdate>([](auto& push) { push.NeedUpdate = true; });
}

const When sSetsOut(Moment::SetsOut, [](Player& player) {
    const auto run = RunOf(player);
    const auto room = TeamRoomOf(player);
    if (!run || !room || !IsCalledBoss(run->battle)) return;
    run->bossSlotEnds = room->EndTime;
    --SlotsOf(player).Count;
    TellOfChange(player);
});
// Frees the slot of a beaten boss, whoever led the team against him.
const When sSucceeds(Moment::Succeeds, [](Player& player) {
    const auto run = RunOf(player);
    for (const auto& slot : SlotsOf(player).Info) {
        const auto* boss = BossBaseManager::instance().Find(slot->BossId);
        if (!boss || boss->mission != run->battle.id || slot->DeleteTime != run->bossSlotEnds) continue;
        *slot = {};
        return TellOfChange(player);
    }
});

}  // namespace

bool IsCalledBoss(const BattleBase& battle) { return battle.levelType == BattleBase::Boss; }

bool HasBossFight(Player& player) { return SlotsOf(player).Count > 0; }

}  // namespace practice
