#pragma once
#include "practice/Player.h"
#include "protocol/ErrorCode.h"
#include "protocol/NewTeam.h"

struct BattleBase;

namespace practice {

// Where players gather before they set out together. Rooms live in memory; a room ends when its team sets out.
using TeamRoom = Msg::L2C_TeamJudgeInfo;

std::shared_ptr<TeamRoom> TeamRoomOf(const Player& player);    // null: he is in none
bool AreInOneTeam(const Player& player, const Player& other);  // in a room, or on the way together
// A room as lists and posts show it; null: it is gone.
std::shared_ptr<Msg::TeamJudgeListInfo> ListedTeam(Server& server, int64_t id);
// The player opens a room; refused when he may not. A battle that ends at some time can only be begun until then.
void Gather(Player& player, const BattleBase& battle, int64_t end = 0);
// Why the player cannot set out for there with others; Ok: he can.
Msg::ErrorCode Hindrance(Player& player, const BattleBase& battle);
// All of them into the dungeon.
void SetOut(Server& server, const TeamRoom& room);

}  // namespace practice
