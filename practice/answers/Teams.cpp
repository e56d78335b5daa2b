// Module 23: rooms in which teams gather. Neighbours come when they are asked, and whenever somebody looks for a team.
#include "practice/Teams.h"

#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Farms.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Orders.h"
#include "practice/Persons.h"
#include "practice/fight/Battle.h"
#include "practice/run/Answers.h"
#include "practice/run/Map.h"
#include "protocol/Friend.h"
#include "protocol/Gossip.h"
#include "protocol/NewTeamCommands.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"

namespace practice {

namespace {

using Msg::TeamJudgeMember;
using Update = Msg::TeamJudgeUpdateType;
using std::chrono::milliseconds;

constexpr int kSeats = 4;
constexpr milliseconds kAMoment{1200};

// Answers a request about the player's room. L2C_TeamJudgeOptMsg carries the refusals of all these requests.
template <class Command>
struct OnTeamRoom {
    template <class F>
    explicit OnTeamRoom(F answer)
        : mOn([answer](Player& player, const typename Command::Message& request) {
              const auto room = TeamRoomOf(player);
              if (!room) Refuse(ErrorCode::PlayerIsNotInTeam);
              answer(player, *room, request);
          }) {}

private:
    On<Command, L2C_TeamJudgeOptMsgCommand> mOn;
};

void MustLead(const Player& player, const TeamRoom& room) {
    if (room.LeaderId != player.id) Refuse(ErrorCode::PlayerIsNotLeader);
}

template <class Fill>
void Tell(Server& server, const TeamRoom& room, Update type, Fill fill) {
    Msg::L2C_TeamJudgeInfoUpdate update;
    update.Type = type;
    fill(update);
    for (const auto& member : room.TeamMember)
        if (member->IsHuman) server.PlayerOf(member->MemberId).SendMessage<L2C_TeamJudgeInfoUpdateCommand>(update);
}

std::shared_ptr<TeamRoom> FindRoom(const Server& server, int64_t id) {
    return Find(server.teamRooms, &TeamRoom::TeamId, id);
}

bool IsHidden(const Server& server, const TeamRoom& room) {
    const auto found = server.matching.find(room.TeamId);
    return found != server.matching.end() && found->second;
}

int FreeSeat(const TeamRoom& room) {
    for (int seat = 0; seat < kSeats; ++seat)
        if (!Find(room.TeamMember, &TeamJudgeMember::Index, seat)) return seat;
    Refuse(ErrorCode::TeamCountIsFull);
}

void ShowMood(TeamJudgeMember& member, const std::shared_ptr<Msg::UnitAttr>& attributes) {
    if (!attributes) return;
    member.Pressure = static_cast<int32_t>(attributes->Pressure);
    member.Satiation = static_cast<int32_t>(attributes->Satiation);
}

void ShowLook(TeamJudgeMember& member, const Msg::CharacterData& character) {
    member.MemberName = character.Name;
    member.MemberLv = static_cast<int32_t>(character.Level);
    member.RoleId = static_cast<int32_t>(character.UnitId);
    member.SkinId = character.SkinId;
    member.NorAttr = character.NorAttr;
}
void ShowLook(TeamJudgeMember& member, const Msg::RetinueData& follower) {
    member.MemberLv = static_cast<int32_t>(follower.Level);
    member.RoleId = static_cast<int32_t>(follower.RetinueId);
    member.SkinId = follower.SkinId;
}

std::shared_ptr<TeamJudgeMember> MemberFor(Player& player, int seat) {
    const Msg::CharacterData& character = player.Character();
    auto member = std::make_shared<TeamJudgeMember>();
    member->IsHuman = true;
    member->MemberId = player.id;
    member->Index = seat;
    ShowLook(*member, character);
    ShowMood(*member, character.UnitAttr);
    return member;
}

std::shared_ptr<Msg::TeamJudgeMatchInfo> Mate(const TeamJudgeMember& member) {
    auto mate = std::make_shared<Msg::TeamJudgeMatchInfo>();
    mate->RoleId = member.RoleId;
    mate->IsHuman = member.IsHuman;
    mate->Idx = member.Index;
    return mate;
}

// Returns the players to whom a search is shown: the room's leader, or, if the room is hidden, all players in it.
std::vector<Player*> Searching(Server& server, const TeamRoom& room) {
    if (!server.matching.contains(room.TeamId)) return {};
    if (!IsHidden(server, room)) return {&server.PlayerOf(room.LeaderId)};
    std::vector<Player*> players;
    for (const auto& member : room.TeamMember)
        if (!FindNeighbour(member->MemberId)) players.push_back(&server.PlayerOf(member->MemberId));
    return players;
}

// Tells of a member who has come or gone. Only the players to whom the search is shown hear of him.
template <class Fill>
void TellSearch(Server& server, const TeamRoom& room, Fill fill) {
    for (Player* player : Searching(server, room)) player->Send<L2C_TeamJudgeMatchUpdateCommand>(fill);
}

void Seat(Server& server, TeamRoom& room, const std::shared_ptr<TeamJudgeMember>& member) {
    if (!IsHidden(server, room)) Tell(server, room, Update::AddMember, [&](auto& update) { update.Member = member; });
    room.TeamMember.push_back(member);
    TellSearch(server, room, [&](auto& update) { update.Info = Mate(*member); });
}

void SetReady(Server& server, TeamRoom& room, TeamJudgeMember& member, bool isReady) {
    member.IsReady = isReady;
    Tell(server, room, Update::UpdReady, [&](auto& update) {
        update.Idx = member.Index;
        update.IsReady = isReady;
    });
}

void Close(Server& server, const TeamRoom& room) {
    server.matching.erase(room.TeamId);
    Remove(server.teamRooms, &TeamRoom::TeamId, int64_t{room.TeamId});
}

std::shared_ptr<TeamRoom> OpenRoom(Player& leader, const BattleBase& battle) {
    static int64_t sLast = 0;
    const auto room = leader.server.teamRooms.emplace_back(std::make_shared<TeamRoom>());
    room->TeamId = ++sLast;
    room->LeaderId = leader.id;
    room->CheckPoint = battle.id;
    room->TeamMember = {MemberFor(leader, 0)};
    return room;
}

// Returns when a neighbour gets his next treasure map: the day after he has used one.
int64_t& NextMap(Player& neighbour) {
    constexpr int kModule = 23;
    return neighbour.State<Msg::SystemRefreshTime>(kModule).NextUpdateTime;
}

void Start(Server& server, TeamRoom& room) {
    SetOut(server, room);
    if (room.TeamTreasureData) NextMap(server.PlayerOf(room.LeaderId)) = NextMidnight();
    Close(server, room);
}

// ---- What neighbours do

bool IsFree(const Player& player) {
    return player.IsHere() && !TeamRoomOf(player) && !player.server.runs.contains(player.id);
}

// Returns a free neighbour who may enter the room's battle; null: none.
Player* FreeNeighbour(Server& server, const TeamRoom& room) {
    const auto* battle = BattleBaseManager::instance().Find(room.CheckPoint);
    for (Player* neighbour : Neighbours(server))
        if (IsFree(*neighbour) && battle && static_cast<int>(neighbour->Character().Level) >= battle->levelLimit)
            return neighbour;
    return nullptr;
}

// Seats a neighbour in the room; a moment later he is ready.
void SeatNeighbour(Player& neighbour, TeamRoom& room) {
    Server& server = neighbour.server;
    Seat(server, room, MemberFor(neighbour, FreeSeat(room)));
    server.DoLater(kAMoment, [&server, team = room.TeamId, id = neighbour.id] {
        const auto room = FindRoom(server, team);
        const auto member = room ? Find(room->TeamMember, &TeamJudgeMember::MemberId, id) : nullptr;
        if (member) SetReady(server, *room, *member, true);
    });
}

// Takes a neighbour's room into its dungeon a moment later, if all other members are ready then.
void GoWhenReady(Server& server, const TeamRoom& room) {
    if (!FindNeighbour(room.LeaderId)) return;
    server.DoLater(kAMoment, [&server, team = room.TeamId] {
        const auto room = FindRoom(server, team);
        if (room && std::ranges::all_of(room->TeamMember, [&](const auto& member) {
                return member->IsReady || member->MemberId == room->LeaderId;
            }))
            Start(server, *room);
    });
}

// Opens rooms for neighbours who look for company, one of them with a treasure map.
void GatherNeighbours(Server& server) {
    constexpr std::pair<size_t, int> kPlans[]{{7, 1031}, {3, 2031}, {1, 11002}};  // a neighbour's index, and his battle
    for (const auto& [who, id] : kPlans) {
        Player& neighbour = NeighbourAt(server, who);
        const auto& battle = Need(BattleBaseManager::instance().Find(id));
        const bool hasMap = battle.levelType == BattleBase::TreasureMap;
        if (!IsFree(neighbour) || (hasMap && IsLaterToday(NextMap(neighbour)))) continue;
        const auto room = OpenRoom(neighbour, battle);
        if (!hasMap) continue;
        room->TeamTreasureData = std::make_shared<Msg::TeamTreasureData>();
        room->TeamTreasureData->TreasureQuality = 3;
        room->TeamTreasureData->TreasureLv = battle.monsterLv;
        room->TeamTreasureData->TreasureTag = static_cast<int>(Affix::Gold);
    }
}

// ---- The hall, where open rooms are listed

std::shared_ptr<Msg::TeamJudgeListInfo> Listed(Server& server, const TeamRoom& room) {
    auto info = std::make_shared<Msg::TeamJudgeListInfo>();
    const auto& leader = server.PlayerOf(room.LeaderId).Character();
    info->TeamId = room.TeamId;
    info->CheckPoint = room.CheckPoint;
    info->Name = leader.Name;
    info->Plv = static_cast<int32_t>(leader.Level);
    info->Num = static_cast<int32_t>(room.TeamMember.size());
    info->EndTime = room.EndTime;
    info->TeamTreasureData = room.TeamTreasureData;
    return info;
}

void List(Player& player, const std::function<bool(const BattleBase&)>& isWanted) {
    GatherNeighbours(player.server);
    player.Send<L2C_TeamJudgeListCommand>([&](auto& list) {
        for (const auto& room : player.server.teamRooms) {
            const auto* battle = BattleBaseManager::instance().Find(room->CheckPoint);
            if (battle && room->State == Msg::TeamState::TypePublic && !IsHidden(player.server, *room) &&
                room->TeamMember.size() < kSeats && isWanted(*battle))
                list.Infos.push_back(Listed(player.server, *room));
        }
    });
}

const On<C2L_TeamJudgeListCommand> sList([](Player& player, const Msg::C2L_TeamJudgeList& request) {
    List(player, [&](const auto& battle) { return request.CheckPoint < 1 || battle.id == request.CheckPoint; });
});
const On<C2L_TeamJudgeBossListCommand> sBosses([](Player& player, const Msg::C2L_TeamJudgeBossList& request) {
    List(player, [&](const auto& battle) {
        return std::ranges::any_of(BossBaseManager::instance().Rows(), [&](const BossBase& boss) {
            return boss.mission == battle.id && boss.bosstype == request.BossType;
        });
    });
});

// ---- Entering a room

void Enter(Player& player, const std::shared_ptr<TeamRoom>& room) {
    if (!room) Refuse(ErrorCode::TeamNotFound);
    if (TeamRoomOf(player) || RunOf(player)) Refuse(ErrorCode::IsInTeam);
    const auto& battle = Need(BattleBaseManager::instance().Find(room->CheckPoint));
    if (HighestLevel(player) < battle.levelLimit) Refuse(ErrorCode::Levellimit);
    Seat(player.server, *room, MemberFor(player, FreeSeat(*room)));
    player.SendMessage<L2C_TeamJudgeInfoCommand>(*room);
}

const On<C2L_TeamJudgeInfoCommand> sInfo([](Player& player, const auto&) {
    const auto room = TeamRoomOf(player);
    player.Send<L2C_TeamJudgeInfoCommand>([&](auto& info) {
        if (room) info = *room;
        info.IsNotExist = !room;
    });
});
const On<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeOptMsgCommand> sCreate([](Player& player,
                                                                            const Msg::C2L_TeamJudgeCreate& request) {
    const auto& battle = Need(BattleBaseManager::instance().Find(request.CheckPoint));
    // A room against a boss opens only for whoever has called him, by C2L_EliteBossChallenge.
    if (battle.levelType == BattleBase::Boss) Refuse(ErrorCode::EliteBossIsOverTime);
    OpenTeamRoom(player, battle);
});
const On<C2L_TeamJudgeApplyCommand, L2C_TeamJudgeOptMsgCommand> sApply([](Player& player,
                                                                          const Msg::C2L_TeamJudgeApply& request) {
    const auto room = FindRoom(player.server, request.TeamId);
    if (room && room->State == Msg::TeamState::TypePrivate) Refuse(ErrorCode::TeamIsPrivate);
    Enter(player, room);
});

// ---- Invitations

// Says where a player is: invitations reach only players in the town.
Msg::PlayerStateType WhereIs(const Player& player) {
    using State = Msg::PlayerStateType;
    if (!player.IsHere()) return State::PlayerInOffline;
    if (RunOf(player) || BattleOf(player) || player.server.outside.contains(player.id)) return State::PlayerInPve;
    if (TeamRoomOf(player)) return State::PlayerInTeam;
    return IsOnFarm(player) ? State::PlayerInManor : State::PlayerInFree;
}
const On<C2L_TeamJudgeGetFriendCommand> sFriends([](Player& player, const auto&) {
    player.Send<L2C_TeamJudgeGetFriendCommand>([&](auto& reply) {
        for (const auto& person : player.State<Msg::L2C_FriendData>().FriendList) {
            Player* other = player.server.Find(person->PlayerId);
            if (!other) continue;
            auto& one = Add(reply.Infos);
            one.PlayerId = other->id;
            one.Lv = static_cast<int32_t>(other->Character().Level);
            one.Type = WhereIs(*other);
        }
    });
});

// Refuses an invitation with the reason why the guest cannot come.
void MustBeFree(Player& guest, const TeamRoom& room) {
    using State = Msg::PlayerStateType;
    static const std::map<State, ErrorCode> sBusy{{State::PlayerInOffline, ErrorCode::PlayerOffline},
                                                  {State::PlayerInPve, ErrorCode::PlayerIsInPve},
                                                  {State::PlayerInManor, ErrorCode::PlayerIsInManor},
                                                  {State::PlayerInTeam, ErrorCode::PlayerHadTeam}};
    if (const auto busy = sBusy.find(WhereIs(guest)); busy != sBusy.end()) Refuse(busy->second);
    const auto* battle = BattleBaseManager::instance().Find(room.CheckPoint);
    if (battle && HighestLevel(guest) < battle->levelLimit) Refuse(ErrorCode::Levellimit);
}

const OnTeamRoom<C2L_TeamJudgeAskCommand> sAsk([](Player& player, TeamRoom& room,
                                                  const Msg::C2L_TeamJudgeAsk& request) {
    Server& server = player.server;
    for (const int64_t id : request.PlayerIdList) {
        Player& other = Need(server.Find(id), ErrorCode::PlayerNotExist);
        MustBeFree(other, room);
        other.Send<L2C_TeamJudgeAskCommand>([&](auto& question) {
            question.PlayerId = player.id;
            question.Name = player.Character().Name;
            question.TeamId = room.TeamId;
            question.CheckPoint = room.CheckPoint;
        });
        if (!other.IsNeighbour()) continue;
        server.DoLater(kAMoment, [&server, id, team = room.TeamId] {
            const auto room = FindRoom(server, team);
            if (room && room->TeamMember.size() < kSeats && IsFree(server.PlayerOf(id)))
                SeatNeighbour(server.PlayerOf(id), *room);
        });
    }
});
const On<C2L_TeamJudgeAskResponeCommand, L2C_TeamJudgeOptMsgCommand> sAccept(
    [](Player& player, const Msg::C2L_TeamJudgeAskRespone& request) {
        Enter(player, FindRoom(player.server, request.TeamId));
    });
const OnTeamRoom<C2L_TeamJudgeAddRetinueCommand> sFollower([](Player& player, TeamRoom& room,
                                                              const Msg::C2L_TeamJudgeAddRetinue& request) {
    MustLead(player, room);
    const auto& followers = player.State<Msg::L2C_RetinueListInfo>().RetinueList;
    const auto& follower = Need(Find(followers, &Msg::RetinueData::RId, request.RetinueId));
    if (Find(room.TeamMember, &TeamJudgeMember::MemberId, request.RetinueId)) Refuse(ErrorCode::RetinueIsInTeam);
    auto member = std::make_shared<TeamJudgeMember>();
    member->MemberId = request.RetinueId;
    member->IsReady = true;
    member->Index = FreeSeat(room);
    ShowLook(*member, follower);
    ShowMood(*member, follower.UnitAttr);
    Seat(player.server, room, member);
});

// Lets a neighbour who looks for company invite the player.
const Order sInvite("invite", [](Player& player, int) {
    GatherNeighbours(player.server);
    for (const auto& room : player.server.teamRooms) {
        if (!FindNeighbour(room->LeaderId)) continue;
        return player.Send<L2C_TeamJudgeAskCommand>([&](auto& question) {
            question.PlayerId = room->LeaderId;
            question.Name = player.server.PlayerOf(room->LeaderId).Character().Name;
            question.TeamId = room->TeamId;
            question.CheckPoint = room->CheckPoint;
        });
    }
});

// ---- In the room

void Empty(Server& server, TeamRoom& room, const std::vector<int>& seats) {
    std::erase_if(room.TeamMember, [&](const auto& member) { return std::ranges::count(seats, member->Index); });
    Tell(server, room, Update::DelMember, [&](auto& update) { update.Index = seats; });
    for (const int seat : seats)
        TellSearch(server, room, [seat](auto& update) {
            update.IsDel = true;
            update.Index = seat;
        });
}

void SetLeader(Server& server, TeamRoom& room, const TeamJudgeMember& member) {
    room.LeaderId = member.MemberId;
    Tell(server, room, Update::UpdLeaderid, [&](auto& update) {
        update.LeaderId = member.MemberId;
        update.LeaderName = member.MemberName;
    });
}

std::vector<int> SeatsOfFollowers(const TeamRoom& room) {
    std::vector<int> seats;
    for (const auto& member : room.TeamMember)
        if (!member->IsHuman) seats.push_back(member->Index);
    return seats;
}

// Takes a player out of a room, and a leader's followers with him. Closes a room that has no players, or a boss's room
// that has lost its leader.
void Leave(Player& player, TeamRoom& room) {
    Server& server = player.server;
    const bool wasLeader = room.LeaderId == player.id;
    std::vector<int> seats = wasLeader ? SeatsOfFollowers(room) : std::vector<int>();
    seats.push_back(Find(room.TeamMember, &TeamJudgeMember::MemberId, player.id)->Index);
    player.Send<L2C_TeamJudgeInfoUpdateCommand>([](auto& update) { update.Type = Update::ExitTeam; });
    Empty(server, room, seats);
    const auto isPlayer = [](const auto& member) { return !FindNeighbour(member->MemberId); };
    const auto next = std::ranges::find_if(room.TeamMember, isPlayer);
    const auto& battle = Need(BattleBaseManager::instance().Find(room.CheckPoint));
    const bool isOver = next == room.TeamMember.end() && !FindNeighbour(room.LeaderId);
    if (isOver || (wasLeader && battle.levelType == BattleBase::Boss)) {
        Tell(server, room, Update::ExitTeam, [](auto&) {});
        return Close(server, room);
    }
    if (wasLeader) SetLeader(server, room, **next);
}

const OnTeamRoom<C2L_TeamJudgeExitCommand> sExit([](Player& player, TeamRoom& room, const auto&) {
    Leave(player, room);
});

const OnTeamRoom<C2L_TeamJudgeKickCommand> sKick([](Player& player, TeamRoom& room,
                                                    const Msg::C2L_TeamJudgeKick& request) {
    MustLead(player, room);
    const auto member = Find(room.TeamMember, &TeamJudgeMember::Index, request.Index);
    if (!member || member->MemberId == player.id) Refuse(ErrorCode::PlayerIsNotInTeam);
    if (member->IsHuman)
        player.server.PlayerOf(member->MemberId).Send<L2C_TeamJudgeInfoUpdateCommand>([](auto& update) {
            update.Type = Update::UpdBekick;
        });
    Empty(player.server, room, {request.Index});
});
const OnTeamRoom<C2L_TeamJudgeChangeLeaderCommand> sLead([](Player& player, TeamRoom& room,
                                                            const Msg::C2L_TeamJudgeChangeLeader& request) {
    MustLead(player, room);
    const auto member = Find(room.TeamMember, &TeamJudgeMember::Index, request.Index);
    if (!member || !member->IsHuman) Refuse(ErrorCode::TargetIsNotPlayer);
    if (const auto seats = SeatsOfFollowers(room); !seats.empty()) Empty(player.server, room, seats);
    SetReady(player.server, room, *member, false);
    SetLeader(player.server, room, *member);
    GoWhenReady(player.server, room);
});
const OnTeamRoom<C2L_TeamJudgeStateChangeCommand> sState([](Player& player, TeamRoom& room,
                                                            const Msg::C2L_TeamJudgeStateChange& request) {
    MustLead(player, room);
    room.State = request.State;
    for (const auto& member : room.TeamMember)
        if (member->IsHuman)
            player.server.PlayerOf(member->MemberId).Send<L2C_TeamJudgeStateChangeCommand>([&](auto& reply) {
                reply.State = room.State;
            });
});
const OnTeamRoom<C2L_TeamJudgeMatchReadyCommand> sReady([](Player& player, TeamRoom& room,
                                                           const Msg::C2L_TeamJudgeMatchReady& request) {
    const auto hindrance = Hindrance(player, Need(BattleBaseManager::instance().Find(room.CheckPoint)));
    // Refuses now what would keep this player from setting out: later only the leader would hear of it.
    if (request.IsReady && hindrance != ErrorCode::Ok) Refuse(hindrance);
    SetReady(player.server, room, *Find(room.TeamMember, &TeamJudgeMember::MemberId, player.id), request.IsReady);
    GoWhenReady(player.server, room);
});
const OnTeamRoom<C2L_TeamJudgeStartGameCommand> sStart([](Player& player, TeamRoom& room, const auto&) {
    MustLead(player, room);
    for (const auto& member : room.TeamMember)
        if (!member->IsReady && member->MemberId != player.id) Refuse(ErrorCode::TeamIsNotReady);
    Start(player.server, room);
});

// ---- Quick matching: neighbours come one by one, until the team is full or nobody is left

void TellMatches(Player& player, const TeamRoom& room) {
    player.Send<L2C_TeamJudgeMatchInfoCommand>([&](auto& match) {
        for (const auto& member : room.TeamMember) match.Infos.push_back(Mate(*member));
    });
}

// Ends a search. If its room was hidden, the players now see it.
void EndMatching(Server& server, const TeamRoom& room) {
    const bool isHidden = IsHidden(server, room);
    const auto players = Searching(server, room);
    server.matching.erase(room.TeamId);
    for (Player* player : players) {
        player->Send<L2C_TeamJudgeMatchCancleCommand>();
        if (isHidden) player->SendMessage<L2C_TeamJudgeInfoCommand>(room);
    }
}

void FindNext(Server& server, int64_t team) {
    server.DoLater(kAMoment, [&server, team] {
        const auto room = FindRoom(server, team);
        if (!room || !server.matching.contains(team)) return;
        Player* neighbour = room->TeamMember.size() < kSeats ? FreeNeighbour(server, *room) : nullptr;
        if (!neighbour) return EndMatching(server, *room);
        const auto member = MemberFor(*neighbour, FreeSeat(*room));
        member->IsReady = true;
        Seat(server, *room, member);
        FindNext(server, team);
    });
}

// Returns another player's search for this battle, if it has a free seat; null: none.
std::shared_ptr<TeamRoom> FindSearch(const Server& server, int battle) {
    const auto found = std::ranges::find_if(server.teamRooms, [&](const auto& room) {
        return room->CheckPoint == battle && IsHidden(server, *room) && room->TeamMember.size() < kSeats;
    });
    return found == server.teamRooms.end() ? nullptr : *found;
}

const On<C2L_TeamJudgeMatchCommand, L2C_TeamJudgeOptMsgCommand> sMatch([](Player& player,
                                                                          const Msg::C2L_TeamJudgeMatch& request) {
    Server& server = player.server;
    if (const auto room = TeamRoomOf(player)) {
        MustLead(player, *room);
        if (!server.matching.emplace(room->TeamId, false).second) return;
        TellMatches(player, *room);
        return FindNext(server, room->TeamId);
    }
    const auto& battle = Need(BattleBaseManager::instance().Find(request.CheckPoint));
    if (HighestLevel(player) < battle.levelLimit) Refuse(ErrorCode::Levellimit);
    if (const auto search = FindSearch(server, battle.id)) {
        Seat(server, *search, MemberFor(player, FreeSeat(*search)));
        return TellMatches(player, *search);
    }
    const auto room = OpenRoom(player, battle);
    server.matching[room->TeamId] = true;
    TellMatches(player, *room);
    FindNext(server, room->TeamId);
});
const OnTeamRoom<C2L_TeamJudgeMatchCancleCommand> sCancel([](Player& player, TeamRoom& room, const auto&) {
    if (!IsHidden(player.server, room)) return EndMatching(player.server, room);
    player.Send<L2C_TeamJudgeMatchCancleCommand>();
    Leave(player, room);
});

const When sLeaves(Moment::Leaves, [](Player& player) {
    player.server.outside.erase(player.id);
    if (const auto room = TeamRoomOf(player)) Leave(player, *room);
});

// Tells everybody in the room of a member's new pressure and hunger.
void TellMood(Server& server, const TeamRoom& room, TeamJudgeMember& member,
              const std::shared_ptr<Msg::UnitAttr>& attributes) {
    const int pressure = member.Pressure, satiation = member.Satiation;
    ShowMood(member, attributes);
    if (member.Pressure != pressure)
        Tell(server, room, Update::UpdPressure, [&](auto& update) {
            update.Pidx = member.Index;
            update.Pressure = member.Pressure;
        });
    if (member.Satiation != satiation)
        Tell(server, room, Update::UpdSatiation, [&](auto& update) {
            update.Pidx = member.Index;
            update.Satiation = member.Satiation;
        });
}

// Calls `use` for the player's seat in his room, and for his followers' seats if he leads the room.
template <class Use>
void ForSeats(Player& player, Use use) {
    const auto room = TeamRoomOf(player);
    if (!room) return;
    const auto& followers = player.State<Msg::L2C_RetinueListInfo>().RetinueList;
    for (const auto& member : room->TeamMember) {
        if (member->MemberId == player.id) use(*room, member, player.Character());
        if (member->IsHuman || room->LeaderId != player.id) continue;
        if (const auto follower = Find(followers, &Msg::RetinueData::RId, member->MemberId))
            use(*room, member, *follower);
    }
}
const When sFeels(Moment::Feels, [](Player& player) {
    ForSeats(player, [&](const TeamRoom& room, const auto& member, const auto& who) {
        TellMood(player.server, room, *member, who.UnitAttr);
    });
});

// Shows everybody in the room how the player and his followers look now.
void TellLooks(Player& player) {
    ForSeats(player, [&](const TeamRoom& room, const auto& member, const auto& who) {
        ShowLook(*member, who);
        Tell(player.server, room, Update::UpdMember, [&](auto& update) { update.Member = member; });
    });
}
const When sRises(Moment::Rises, TellLooks), sChanges(Moment::Changes, TellLooks), sLooks(Moment::Looks, TellLooks);

}  // namespace

void OpenTeamRoom(Player& player, const BattleBase& battle, int64_t end) {
    if (TeamRoomOf(player) || RunOf(player)) Refuse(ErrorCode::IsInTeam);
    if (HighestLevel(player) < battle.levelLimit) Refuse(ErrorCode::Levellimit);
    const auto room = OpenRoom(player, battle);
    room->EndTime = end;
    player.SendMessage<L2C_TeamJudgeInfoCommand>(*room);
}

std::shared_ptr<TeamRoom> TeamRoomOf(const Player& player) {
    for (const auto& room : player.server.teamRooms)
        if (Find(room->TeamMember, &TeamJudgeMember::MemberId, player.id)) return room;
    return nullptr;
}

bool AreInOneTeam(const Player& player, const Player& other) {
    const auto room = TeamRoomOf(player);
    const auto run = RunOf(player);
    return (room && room == TeamRoomOf(other)) || (run && run == RunOf(other));
}

std::shared_ptr<Msg::TeamJudgeListInfo> ListedTeam(Server& server, int64_t id) {
    const auto room = FindRoom(server, id);
    return room ? Listed(server, *room) : nullptr;
}

}  // namespace practice
