#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/Requests.h"

struct BattleBase;

namespace Msg {
struct L2C_TeamJudgeInfo;
struct L2C_TeamJudgeInfoUpdate;
struct TeamJudgeListInfo;
struct TeamJudgeMatchInfo;
struct TeamJudgeMember;
enum class TeamState : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// The room in which players gather before they set out together, the list of open rooms, and quick matching. The server
// decides everything: only its messages open and close a room, never the player's request.
//
// if (!Game::Get<TeamController>().CheckAlone()) return;      // refuses a player who is in a team
class TeamController final : public VurHotfixFramework::ControllerBase {
public:
    using Room = std::shared_ptr<const Msg::L2C_TeamJudgeInfo>;
    using Member = std::shared_ptr<const Msg::TeamJudgeMember>;
    static constexpr int kSeats = 4;

    TeamController();
    void Reset() override;

    bool TeamState() const;   // true: the player is in no team
    bool CheckAlone() const;  // returns TeamState; tells a player in a team that he cannot do this

    // ---- The room. Without one, TeamInfo() is a room without members
    const Room& TeamInfo() const { return mRoom; }
    // The guide (EActionGuideType) that the room was opened with; 0 for none.
    int RoomGuide() const { return mRoomGuide; }
    const ::BattleBase* Battle() const;  // null: no room, or the tables lack its battle
    Member GetMember(int seat) const;
    Member Find(int64_t memberId) const;
    Member Self() const;
    bool IsLeader() const;
    int EmptyPosion() const;            // the first free seat; -1: all are taken
    bool InviteState(int level) const;  // whether a player of this level may be invited now
    bool CanMatch() const;              // whether the leader can look for more players
    std::string TimeLeft() const;       // time until the room closes; empty for rooms without a limit
    void ClearTeamInfo();
    void FindRoomAgain();  // asks for the player's room after a lost connection

    // Asks to join a team if the player may go to its battle. Tells him that he has asked, or why he may not go.
    void Join(int64_t teamId, int battle);
    void TeamJudge();  // the fight button: the leader starts, others get ready
    void MatchTeam(int checkPoint);
    void LeaveTeam();  // leaves the team if the player confirms

    // ---- The list of open teams
    const RecordList<Msg::TeamJudgeListInfo>& GetTeamInfo() const { return mTeams; }
    int TeamCheckPoint = 0;  // the battle whose teams were asked for last; -1: all

    // ---- Quick matching: the players found so far
    RecordList<Msg::TeamJudgeMatchInfo> MatchInfo;

    // ---- Requests. Members are named by their ids: seats change while the player thinks.
    void ReqTeamJudgeInfo();
    void ReqTeamJudgeList(int battleId, bool isWhole = false);  // isWhole: with teams for battles that are no dungeons
    void ReqTeamJudgeBossList(int bossType);
    void ReqTeamJudgeCreate(int battleId);
    void ReqTeamJudgeApply(int64_t teamId);
    void ReqTeamJudgeStateChange(Msg::TeamState state);
    void ReqTeamJudgeKick(int64_t memberId);
    void ReqTeamJudgeChangeLeader(int64_t memberId);
    void ReqTeamJudgeExit();
    void ReqTeamJudgeGetFriend();
    void ReqTeamJudgeAsk(std::vector<int64_t> playerIds);
    void ReqTeamJudgeAddRetinue(int64_t followerId, int seat);
    void ReqTeamJudgeStartGame();
    void ReqTeamJudgeMatch(int checkPoint);
    void ReqTeamJudgeMatchCancle();
    void ReqTeamJudgeMatchReady();  // switches between ready and not ready

private:
    struct Replies;
    void Apply(const Msg::L2C_TeamJudgeInfoUpdate& update);
    static void WithFood(int question, int goOnText, std::function<void()> request);
    void Start();
    bool BeginRequest(int64_t on);

    Room mRoom;  // never null
    RecordList<Msg::TeamJudgeListInfo> mTeams;
    bool mIsWhole = false;
    int mRoomGuide = 0;
    int64_t mLostRoom = 0;  // the room that the player was in when the connection was lost
    bool mIsLeaving = false;
    Requests::Wait mWait;
    int64_t mAskedFor = 0;  // the request that mWait waits for, as BeginRequest names it
};

}  // namespace VurHotfixRunTime
