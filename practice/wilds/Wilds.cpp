// Module 54: the wilds, which a party searches block by block. Each day brings new wilds, full stamina and no wounds.
#include "practice/wilds/Wilds.h"

#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Orders.h"
#include "practice/Server.h"
#include "practice/Teams.h"
#include "practice/fight/Wounds.h"
#include "practice/run/Party.h"
#include "practice/run/Run.h"
#include "protocol/Retinue.h"
#include "protocol/SearchMapCommands.h"
#include "protocol/Units.h"

namespace practice {

namespace {

using Msg::SceneCode, Msg::SMType;
using Member = Msg::SMTeamState;

constexpr auto kAtHome = SceneCode::CheckPlayerIsInNull, kInside = SceneCode::CheckPlayerIsInSearchMap;

// ---- The party. Members who stay at home keep their wounds.

std::vector<std::shared_ptr<Member>>& Wounded(Player& player) {
    // Holds the states of members met since the day began, whether they are in the party now or
    // not. Wilds::TeamState points to the same objects, so a wound or a cure noted there is kept
    // here.
    return player.State<Msg::L2C_UpdateSMTeamState>().TeamState;
}

std::shared_ptr<Member> StateOf(Player& player, const Msg::BattleUnitData& unit) {
    auto& known = Wounded(player);
    auto state = Find(known, &Member::Id, unit.Uuid);
    // Only a member not yet met today starts whole. A known one keeps health, pressure and
    // IsDeath, while level, look and attributes are taken from the unit below.
    if (!state) {
        state = known.emplace_back(std::make_shared<Member>());
        state->Id = unit.Uuid;
        state->PerHp = kWhole;
        state->Pressure = static_cast<int>(unit.UnitAttr->Pressure);
        state->SkillFlag = true;
    }
    state->RoleId = static_cast<int>(unit.UnitId);
    state->SkinId = unit.SkinId;
    state->Lv = static_cast<int>(unit.Level);
    state->NorAttr = unit.NorAttr;
    state->FightVal = FightValue(*unit.UnitAttr);
    return state;
}

void SetTeam(Player& player, Wilds& wilds, const std::vector<int64_t>& members) {
    wilds.TeamState.clear();
    for (const auto& unit : Team(player, members)) wilds.TeamState.push_back(StateOf(player, *unit));
}

// Gathers the party of the player's last visit, each member with his present level and look.
void Gather(Player& player, Wilds& wilds) {
    std::vector<int64_t> members;
    // Copies the ids first, because SetTeam empties TeamState. A player without an earlier party
    // gets the members in RIds.
    for (const auto& member : wilds.TeamState) members.push_back(member->Id);
    SetTeam(player, wilds, members.empty() ? player.State<Msg::L2C_RetinueTeam>().RIds : members);
}

// ---- Entering and leaving the wilds, which are new each day

void BeginDay(Player& player, Wilds& wilds) {
    wilds.Blocks = MakeWilds();
    wilds.CurIdx = 0;
    wilds.Vit = kStrength;
    wilds.IsOut = false;
    // Forgets the wounds. TeamState still points to the old states, but Gather, which has to run
    // after this, takes their ids and replaces them with fresh ones.
    Wounded(player).clear();
    player.State<Msg::L2C_SearchMapHistoryReward>().Oitem.clear();
    // Empties the offers of the new shops: they are kept by block number, and a shop that lands on
    // the number of an earlier one would show its goods.
    for (const auto& block : wilds.Blocks)
        if (block->DataType == SMType::DataTypeStore) player.State<Msg::L2C_SearchMapTouch>(block->Idx) = {};
}

// The first place that applies counts; the code of the wilds is used when there is neither a run,
// a battle nor a team room.
SceneCode WhereIs(Player& player) {
    if (RunOf(player)) return SceneCode::CheckPlayerIsInPve;
    if (BattleOf(player)) return SceneCode::CheckPlayerIsInPvp;
    if (TeamRoomOf(player)) return SceneCode::CheckPlayerIsInTeam;
    return player.State<Wilds>().SceneCode;
}

const On<C2L_SearchMapStartGameCommand, L2C_SearchMapStartGameCommand> sStart([](Player& player, const auto&,
                                                                                 Wilds& reply) {
    reply.SceneCode = WhereIs(player);
    if (reply.SceneCode != kAtHome) Refuse(ErrorCode::SearchMapStartError);
    auto& wilds = player.State<Wilds>();
    // On a second visit the same day, blocks, place, stamina and wounds are as the party left
    // them.
    if (BeginNextDay(wilds.UpdateTime)) BeginDay(player, wilds);
    Gather(player, wilds);
    // Copies the wilds into the reply before the code changes, so the reply still says kAtHome.
    reply = wilds;
    wilds.SceneCode = kInside;
    player.server.outside.insert(player.id);
    player.SendMessage<L2C_SearchMapHistoryRewardCommand>(player.State<Msg::L2C_SearchMapHistoryReward>());
});

const On<C2L_SearchMapLeaveGameCommand, L2C_SearchMapLeaveGameCommand> sLeave([](Player& player, const auto&, auto&) {
    WildsOf(player).SceneCode = kAtHome;
    player.server.outside.erase(player.id);
    LeaveFight(player);
});
// Puts a player who leaves during a fight back on the map, for his return.
const When sLeaves(Moment::Leaves, [](Player& player) {
    auto& wilds = player.State<Wilds>();
    if (wilds.SceneCode != kAtHome) wilds.SceneCode = kInside;
});

// ---- Walking, and touching what lies on the way

// Returns the wilds; refused during a fight.
Wilds& OnMap(Player& player) {
    // WildsOf refuses only players at home; walking, jumping and changing the party also need the
    // map scene.
    auto& wilds = WildsOf(player);
    if (wilds.SceneCode != kInside) Refuse(ErrorCode::MapIsNotOk);
    return wilds;
}

// Plans a way but does not move the party: sStop does that and takes the stamina.
const On<C2L_SearchMapMoveCommand, L2C_SearchMapMoveCommand> sMove([](Player& player,
                                                                      const Msg::C2L_SearchMapMove& request,
                                                                      Msg::L2C_SearchMapMove& reply) {
    auto& wilds = OnMap(player);
    if (wilds.Vit < 1) Refuse(ErrorCode::PlayerVpIsNotEnough);
    reply.Idxs = WayTo(wilds.Blocks, wilds.CurIdx, request.ToIdx);
    if (reply.Idxs.empty()) Refuse(ErrorCode::RoadIsNotFound);
    // A block costs one point, so the way ends where the stamina does: with 5 points left, a way
    // of 7 blocks is cut to 5. Since Vit is at least 1 and the way is not empty, back() has a
    // block to return.
    reply.Idxs.resize(std::min(reply.Idxs.size(), static_cast<size_t>(wilds.Vit)));
    reply.StopIdx = reply.Idxs.back();
    player.State<Msg::L2C_SearchMapMove>() = reply;
});
// Stops the party, at the end of the way or, when the player has changed his mind, before it.
const On<C2L_SearchMapStopCommand, L2C_SearchMapStopCommand> sStop([](Player& player,
                                                                      const Msg::C2L_SearchMapStop& request,
                                                                      auto& reply) {
    auto& wilds = OnMap(player);
    auto& way = player.State<Msg::L2C_SearchMapMove>().Idxs;
    const auto place = std::ranges::find(way, request.ToIdx);
    if (request.ToIdx != wilds.CurIdx && place == way.end()) Refuse(ErrorCode::IdxErr);
    // Charges for the blocks walked: on the way 1, 2, 3, a stop at 2 has position 1 and costs 2
    // points. A block that is not on the way is accepted only if the party stands there, and costs
    // nothing.
    if (place != way.end()) TakeStrength(player, wilds, static_cast<int>(place - way.begin()) + 1);
    // Forgets the way, so that it cannot be walked twice. `place` points into it and must not be
    // used after this.
    way.clear();
    reply.ToIdx = wilds.CurIdx = request.ToIdx;
});

const On<C2L_SearchMapTouchCommand, L2C_SearchMapTouchCommand> sTouch([](Player& player, const auto&, auto& reply) {
    TouchBlock(player, WildsOf(player), reply);
});
const On<C2L_SearchMapTouchOptionCommand, L2C_SearchMapTouchOptionCommand> sChoose(
    [](Player& player, const Msg::C2L_SearchMapTouchOption& request, auto& reply) {
        reply.DataType = request.DataType;
        reply.ResultChoose = request.ResultChoose;
        TakeOffer(player, WildsOf(player), request);
    });

const On<C2L_SearchMapChangeTeamCommand, L2C_SearchMapChangeTeamCommand> sTeam(
    [](Player& player, const Msg::C2L_SearchMapChangeTeam& request, auto& reply) {
        auto& wilds = OnMap(player);
        if (std::ranges::all_of(request.Id, std::logical_not())) Refuse(ErrorCode::PveFormationErr);
        SetTeam(player, wilds, LineUp(player, request.Id));
        reply.Id = request.Id;
        TellTeam(player, wilds);
    });

// ---- Jumps to an area's tea house, for copper, once the party has visited it

std::shared_ptr<Msg::Block> TeaHouse(const Wilds& wilds, int area) {
    for (const auto& block : wilds.Blocks)
        if (block->DataType == SMType::DataTypeTeashop && block->Area == area) return block;
    return nullptr;
}
bool IsKnown(const Msg::Block& house) { return house.State == Msg::Block::Types::BlockState::TeaShopState; }
int PriceTo(int area) { return 200 * area; }

const On<C2L_SearchMapTeleportInfoCommand, L2C_SearchMapTeleportInfoCommand> sPoints([](Player& player, const auto&,
                                                                                        auto& reply) {
    auto& wilds = WildsOf(player);
    // Counts up from 1 until an area has no tea house, so the loop needs no number of areas.
    for (int area = 1; const auto house = TeaHouse(wilds, area); ++area) {
        auto& point = Add(reply.Info);
        point.Id = area;
        point.IsLock = !IsKnown(*house);
        point.Price = PriceTo(area);
        if (house->Idx == wilds.CurIdx) reply.CurBuildId = area;
    }
});
const On<C2L_SearchMapTeleportCommand, L2C_SearchMapTeleportCommand> sTeleport(
    [](Player& player, const Msg::C2L_SearchMapTeleport& request, auto& reply) {
        auto& wilds = OnMap(player);
        const auto& house = Need(TeaHouse(wilds, request.Id));
        if (!IsKnown(house) || house.Idx == wilds.CurIdx) practice::Refuse();
        Pay(player, {{KnownItem::Copper, PriceTo(request.Id)}});
        reply.ToIdx = wilds.CurIdx = house.Idx;
        // Drops the planned way, which began at the old place; sStop would otherwise still accept
        // its blocks.
        player.State<Msg::L2C_SearchMapMove>().Idxs.clear();
    });

// ---- For journeys: puts the party where there is something of this kind (SMType).
const Order sWilds("wilds", [](Player& player, int type) {
    auto& wilds = WildsOf(player);
    // Takes the first such block in order of number, from the entrance on, and charges nothing for
    // the move. If there is none, the party stays where it is.
    const auto there = std::ranges::find_if(wilds.Blocks, [type](const auto& block) {
        return static_cast<int>(block->DataType) == type && !block->IsClear;
    });
    if (there == wilds.Blocks.end()) return;
    wilds.CurIdx = (*there)->Idx;
    player.Send<L2C_SearchMapStopCommand>([&](auto& stop) { stop.ToIdx = wilds.CurIdx; });
});

}  // namespace

// Lets a player in a fight pass, since Settle calls this while the fight's code is still set.
Wilds& WildsOf(Player& player) {
    auto& wilds = player.State<Wilds>();
    if (wilds.SceneCode == kAtHome) Refuse(ErrorCode::MapIsNotOk);
    return wilds;
}

Msg::Block& CurrentBlock(Wilds& wilds) { return *wilds.Blocks.at(static_cast<size_t>(wilds.CurIdx)); }

// Leaves DataType as it was, so code that looks at a block's contents has to check IsClear, too.
// The message gets a copy of the block, which later changes do not touch.
void ClearBlock(Player& player, Msg::Block& block) {
    block.IsClear = true;
    player.Send<L2C_UpdateBlockCommand>(
        [&](auto& push) { push.Blocks.push_back(std::make_shared<Msg::Block>(block)); });
}

// Keeps stamina between 0 and kStrength: 3 points less 5 leave 0. A negative amount gives points
// back, as Rest does.
void TakeStrength(Player& player, Wilds& wilds, int strength) {
    wilds.Vit = std::clamp(wilds.Vit - strength, 0, kStrength);
    player.Send<L2C_UpdateVitCommand>([&](auto& push) { push.Vit = wilds.Vit; });
}

// Tells the party's state. When all have fallen, the party cannot fight until it has rested.
void TellTeam(Player& player, Wilds& wilds) {
    player.Send<L2C_UpdateSMTeamStateCommand>([&](auto& push) { push.TeamState = wilds.TeamState; });
    const bool isOut = std::ranges::all_of(wilds.TeamState, &Member::IsDeath);
    // Stores the new state and compares it with the old one, so the message goes out only on a
    // change. all_of also holds for an empty party, which thus counts as fallen.
    if (std::exchange(wilds.IsOut, isOut) != isOut)
        player.Send<L2C_UpdateOutStateCommand>([isOut](auto& push) { push.IsOut = isOut; });
}

// For goods that the player has yet to receive. The other overload expects items already given: it
// records and reports them, but does not hand them over.
Received Reward(Player& player, SMType from, const std::vector<Goods>& goods) {
    return Reward(player, from, Give(player, goods));
}

Received Reward(Player& player, SMType from, const Received& received) {
    // Adds to the list that sStart sends on entering and BeginDay empties.
    auto& history = player.State<Msg::L2C_SearchMapHistoryReward>().Oitem;
    history.insert(history.end(), received.begin(), received.end());
    player.Send<L2C_SearchMapAddHistoryRewardCommand>([&](auto& push) { push.Oitem = received; });
    player.Send<L2C_SearchMapRewardCommand>([&](auto& push) {
        push.Oitem = received;
        push.DataType = from;
    });
    return received;
}

}  // namespace practice
