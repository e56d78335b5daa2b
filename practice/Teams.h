#pragma once
#include "practice/Player.h"
#include "protocol/ErrorCode.h"
#include "protocol/NewTeam.h"

struct BattleBase;

namespace practice {

// A room in which players gather before they set out together. It lives in memory, and ends when the team sets out.
using TeamRoom = Msg::L2C_TeamJudgeInfo;

std::shared_ptr<TeamRoom> TeamRoomOf(const Player& player);    // null: the player is in none
bool AreInOneTeam(const Player& player, const Player& other);  // in one room, or in one dungeon run
// Returns a room as lists and chat lines show it; null: it is gone.
std::shared_ptr<Msg::TeamJudgeListInfo> ListedTeam(Server& server, int64_t id);
// Opens a room for the player, or refuses. After the time `end` the battle can no longer begin; 0: there is no limit.
void OpenTeamRoom(Player& player, const BattleBase& battle, int64_t end = 0);
// Returns why the player cannot set out into this battle with others; Ok: he can.
Msg::ErrorCode Hindrance(Player& player, const BattleBase& battle);
// Takes everybody in the room into the dungeon.
void SetOut(Server& server, const TeamRoom& room);

}  // namespace practice
