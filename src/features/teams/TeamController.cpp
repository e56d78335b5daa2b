#include "features/teams/TeamController.h"

#include "clock/HeartBeatController.h"
#include "engine/ui/TextLayout.h"
#include "features/arena/competition/PVPUIController.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatRow.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/EmptyPack.h"
#include "features/teams/QuickMatchWnd.h"
#include "features/teams/TeamDungeon.h"
#include "features/teams/TeamWndEvent.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/ErrorCode.h"
#include "protocol/NewTeamCommands.h"
#include "scenes/procedures/SceneController.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Battles.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode, Msg::TeamJudgeMember, Msg::TeamJudgeUpdateType;

namespace {

constexpr int kRemoved = 320, kDissolved = 316, kInvitation = 267;  // ids of texts

// Numbers by which BeginRequest knows requests without an id; other requests use a battle's, team's or member's id.
constexpr int64_t kStarts = 0, kLeaves = -1, kEndsMatching = -2;

const Requests::Rare sResults{Requests::kOpcode<L2C_TeamJudgeOptMsgCommand>};

const InTown sBackInTown{[] { Game::Get<TeamController>().FindRoomAgain(); }};

// Functions that the chat calls (Provided.h).
const Provides sIsInTeam(Features::IsInTeam, [] { return !Game::Get<TeamController>().TeamState(); });
const Provides sJoin(Features::JoinTeam,
                     [](int64_t team, int battle) { Game::Get<TeamController>().Join(team, battle); });
const Provides sTitle(Features::TreasureTitle, TreasureTitle);

int64_t Me() { return Game::Get<CharacterDataController>().UUID(); }

void ForgetTalk() { Game::Get<ChatController>().ClearChatEnvMessage(ChannelType::Team); }

// Returns the type of the running guide, or 0. During a guide, the server opens a room for practice.
int GuideFlag() { return static_cast<int>(Game::Get<GuideController>().ActionGuideType()); }

// Shows another player's invitation, unless a guide or a run keeps the player busy.
void OnInvitation(const Msg::L2C_TeamJudgeAsk& invitation) {
    const auto* battle = BattleBaseManager::instance().Find(invitation.CheckPoint);
    if (!battle || Game::Get<GuideController>().IsGuideing() || !Game::Get<CharacterDataController>().IsInMainScene)
        return;
    const auto accept = [battle, teamId = invitation.TeamId] {
        if (CheckEntry(battle->id))
            SendCommand<C2L_TeamJudgeAskResponeCommand>([teamId](auto& request) { request.TeamId = teamId; });
    };
    MessageBoxWnd::ShowMsgBoxOf(
        invitation.PlayerId,
        CommonHelper::Format(kInvitation, engine::PlainWords(invitation.Name), battle->chapterName, battle->name),
        accept);
}

}  // namespace

struct TeamController::Replies {
    static void Refill(TeamController& me, const Msg::L2C_TeamJudgeList& list) {
        constexpr int kLastOther = 100;  // last id of the battles that are no dungeons
        me.mTeams.clear();
        for (const auto& team : list.Infos)
            if (me.mIsWhole || team->CheckPoint > kLastOther) me.mTeams.push_back(team);
        std::ranges::stable_sort(me.mTeams, {}, [](const auto& team) { return team->CheckPoint; });
        Game::EventMgr().Fire(TeamWndEvent::AllTeamInfoEvent{});
    }

    static void EndMatching(TeamController& me) {
        Game::WindowsMgr().CloseWindow<QuickMatchWnd>();
        me.MatchInfo.clear();
        Game::EventMgr().Fire(TeamWndEvent::CancelQuickMatchEvent{});
    }

    static inline const Handlers sAll{
        OnView<L2C_TeamJudgeListCommand>{[](TeamController& me, const auto& reply) { Refill(me, reply); }},
        On<L2C_TeamJudgeInfoCommand>{[](TeamController& me, const std::shared_ptr<Msg::L2C_TeamJudgeInfo>& room) {
            me.mWait.End();
            const int64_t lost = std::exchange(me.mLostRoom, 0);
            if (lost && lost != room->TeamId) ForgetTalk();
            if (room->IsNotExist && !Requests::Answering::IsPrompted()) {
                if (lost) TipsWnd::ShowText(kDissolved);
                return;
            }
            const bool isEntering = !room->IsNotExist && room->TeamId != me.mRoom->TeamId;
            if (!room->IsNotExist) me.mRoom = room;
            if (isEntering) {
                EndMatching(me);  // closes the search's window: the search may have found this room
                // Closes windows that would lie above the room, like the one in which the player accepted an
                // invitation, and drops the invitations that still wait.
                Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Tips);
                BoxWnd::ForgetWaiting();
                Game::Get<PVPUIController>().EndSearch();  // a duel would take the player out of the room
            }
            OpenWindow(room->IsNotExist ? "TeamWnd" : "TeamMessageWnd");
        }},
        On<L2C_TeamJudgeOptMsgCommand>{
            {.texts = {{ErrorCode::Levellimit, 556},
                       {ErrorCode::PlayerIsInTeam, 548},
                       {ErrorCode::TeamNotFound, 316},
                       {ErrorCode::PlayerIsNotLeader, 549},
                       {ErrorCode::TeamCountIsFull, 268},
                       {ErrorCode::PlayerVpIsNotEnough, 553},
                       {ErrorCode::IsInTeam, 548},
                       {ErrorCode::HadApplyTheTeam, 521},
                       {ErrorCode::RetinueIsInTeam, 551},
                       {ErrorCode::TargetIsNotPlayer, 552},
                       {ErrorCode::TeamIsNotReady, 526},
                       {ErrorCode::GuildbossCountNotEnough, 827},
                       {ErrorCode::EliteBossIsOverTime, 31083},
                       {ErrorCode::PlayerPveIsNotVaildLv, 961}}},
            [](TeamController&, const auto&) {},
            [](TeamController& me, const auto&) {
                me.mIsLeaving = false;
                me.mWait.End();
            },
        },
        On<L2C_TeamJudgeInfoUpdateCommand>{
            [](TeamController& me, const std::shared_ptr<Msg::L2C_TeamJudgeInfoUpdate>& update) {
                // Only a change of the room, its leader or the member whom the request names answers it.
                const auto state = [&] {
                    return std::tuple(me.TeamState(), me.mRoom->LeaderId, me.Find(me.mAskedFor) != nullptr);
                };
                const auto before = state();
                me.Apply(*update);
                if (!me.mIsLeaving && state() != before) me.mWait.End();
                Game::EventMgr().Fire(TeamWndEvent::TeamInfoUpdateEvent{update});
            }},
        On<L2C_TeamJudgeStateChangeCommand>{[](TeamController& me, const auto& reply) {
            Records::Replace(me.mRoom, [&](auto& room) { room.State = reply.State; });
            Game::EventMgr().Fire(TeamWndEvent::TeamStateChangeEvent{});
        }},
        On<L2C_TeamJudgeGetFriendCommand>{
            [](TeamController&, const std::shared_ptr<Msg::L2C_TeamJudgeGetFriend>& friends) {
                Game::EventMgr().Fire(TeamWndEvent::TeamJudgeGetFriendEvent{friends});
            }},
        On<L2C_TeamJudgeAskCommand>{[](const Msg::L2C_TeamJudgeAsk& invitation) { OnInvitation(invitation); }},
        On<L2C_TeamJudgeMatchInfoCommand>{[](TeamController& me, const auto& match) {
            me.mWait.End();
            me.MatchInfo.assign(match.Infos.begin(), match.Infos.end());
            const auto* window = Game::WindowsMgr().FindWindow<QuickMatchWnd>();
            // A window that is open already stays as it is: showing it again would restart its clock.
            if (!window || !window->IsVisible()) Game::WindowsMgr().ShowWindow<QuickMatchWnd>();
            Game::EventMgr().Fire(TeamWndEvent::QuickMatchEvent{});
        }},
        On<L2C_TeamJudgeMatchUpdateCommand>{[](TeamController& me, const auto& update) {
            if (update.IsDel)
                Records::Remove(me.MatchInfo, &Msg::TeamJudgeMatchInfo::Idx, update.Index);
            else
                Records::Put(me.MatchInfo, &Msg::TeamJudgeMatchInfo::Idx, update.Info);
            Game::EventMgr().Fire(TeamWndEvent::QuickMatchEvent{});
        }},
        On<L2C_TeamJudgeMatchCancleCommand>{[](TeamController& me, const auto&) {
            me.mWait.End();
            EndMatching(me);
        }},
    };
};

TeamController::TeamController() : mRoom(std::make_shared<Msg::L2C_TeamJudgeInfo>()) {}

void TeamController::Reset() {
    ControllerBase::Reset();
    if (!ReconnectHelper::IsInGame)
        mLostRoom = 0;
    else if (!TeamState())
        mLostRoom = mRoom->TeamId;
    mIsLeaving = false;
    mRoom = std::make_shared<Msg::L2C_TeamJudgeInfo>();
    mTeams.clear();
    MatchInfo.clear();
    mRoomGuide = 0;
}

// ---- The room

bool TeamController::TeamState() const { return mRoom->TeamMember.empty(); }

bool TeamController::CheckAlone() const {
    constexpr int kNotInTeams = 555;
    if (!TeamState()) TipsWnd::ShowText(kNotInTeams);
    return TeamState();
}

const ::BattleBase* TeamController::Battle() const { return BattleBaseManager::instance().Find(mRoom->CheckPoint); }

TeamController::Member TeamController::GetMember(int seat) const {
    return Records::Find(mRoom->TeamMember, &TeamJudgeMember::Index, seat);
}

TeamController::Member TeamController::Find(int64_t memberId) const {
    return Records::Find(mRoom->TeamMember, &TeamJudgeMember::MemberId, memberId);
}

TeamController::Member TeamController::Self() const { return Find(Me()); }

bool TeamController::IsLeader() const { return !TeamState() && mRoom->LeaderId == Me(); }

int TeamController::EmptyPosion() const {
    for (int seat = 0; seat < kSeats; ++seat)
        if (!GetMember(seat)) return seat;
    return -1;
}

bool TeamController::InviteState(int level) const {
    const auto* battle = Battle();
    const bool isOpen = !TeamState() && Game::Get<SceneController>().IsAtHome();  // rooms close when the team sets out
    return isOpen && battle && battle->levelLimit <= level;
}

bool TeamController::CanMatch() const {
    const auto* battle = Battle();
    return battle && battle->levelType != BattleBase::Boss && battle->levelType != BattleBase::TreasureMap &&
           IsLeader() && EmptyPosion() >= 0 && mRoom->State == Msg::TeamState::TypePublic;
}

std::string TeamController::TimeLeft() const {
    constexpr int kOver = 31083, kMinutes = 695, kLastMinute = 31057;
    const auto* battle = Battle();
    if (!battle || battle->levelType != BattleBase::Boss || mRoom->EndTime < 1) return "";
    const int64_t left = mRoom->EndTime - HeartBeatController::MSecond();
    if (left < 1) return CommonHelper::GetTranslate(kOver);
    return left < kMinute ? CommonHelper::GetTranslate(kLastMinute) : CommonHelper::Format(kMinutes, left / kMinute);
}

// Asks for the room again: the server may have kept the player's place over a short loss of connection.
void TeamController::FindRoomAgain() {
    if (!mLostRoom) return;
    const Requests::Unprompted byItself;
    ReqTeamJudgeInfo();
}

void TeamController::ClearTeamInfo() {
    mRoomGuide = 0;
    mLostRoom = 0;
    mIsLeaving = false;
    ForgetTalk();
    Records::Replace(mRoom, [](auto& room) {
        room.TeamId = room.LeaderId = 0;
        room.CheckPoint = 0;
        room.TeamMember.clear();
    });
}

void TeamController::Apply(const Msg::L2C_TeamJudgeInfoUpdate& update) {
    const bool isRemoved = update.Type == TeamJudgeUpdateType::UpdBekick;
    const bool isOver = update.Type == TeamJudgeUpdateType::ExitTeam;
    if (isRemoved) TipsWnd::ShowText(kRemoved);
    if (isOver && !mIsLeaving && !TeamState()) TipsWnd::ShowText(kDissolved);  // the leader has left the team
    if (isRemoved || isOver) return ClearTeamInfo();
    if (TeamState()) return;  // no room yet: the message that brings it will contain this change
    Records::Replace(mRoom, [&](Msg::L2C_TeamJudgeInfo& room) {
        const auto change = [&](int seat, auto F) {
            Records::Change(room.TeamMember, &TeamJudgeMember::Index, seat, F);
        };
        switch (update.Type) {
            case TeamJudgeUpdateType::AddMember:
                Records::Put(room.TeamMember, &TeamJudgeMember::Index, update.Member);
                break;
            case TeamJudgeUpdateType::DelMember:
                std::erase_if(room.TeamMember,
                              [&](const auto& member) { return std::ranges::count(update.Index, member->Index); });
                break;
            case TeamJudgeUpdateType::UpdMember:
                if (update.Member && Find(update.Member->MemberId))
                    Records::Put(room.TeamMember, &TeamJudgeMember::MemberId, update.Member);
                break;
            case TeamJudgeUpdateType::UpdLeaderid: room.LeaderId = update.LeaderId; break;
            case TeamJudgeUpdateType::UpdReady:
                change(update.Idx, [&](auto& member) { member.IsReady = update.IsReady; });
                break;
            case TeamJudgeUpdateType::UpdPressure:
                change(update.Pidx, [&](auto& member) { member.Pressure = update.Pressure; });
                break;
            case TeamJudgeUpdateType::UpdSatiation:  // here, Pidx names the seat
                change(update.Pidx, [&](auto& member) { member.Satiation = update.Satiation; });
                break;
            default: break;
        }
    });
}

void TeamController::Join(int64_t teamId, int battle) {
    constexpr int kApplied = 520;
    if (!Game::Get<SceneController>().CheckAtHome() || !CheckEntry(battle)) return;
    ReqTeamJudgeApply(teamId);
    TipsWnd::ShowText(kApplied);
}

void TeamController::WithFood(int question, int goOnText, std::function<void()> request) {
    if (!IsPackEmpty()) return request();
    AskToPack(question, goOnText, [request] {
        Game::Get<BagController>().ReqSupplementaryFood();
        request();
    });
}

// Starts the run, or makes the player ready. Only a fight against a boss needs no food.
void TeamController::TeamJudge() {
    constexpr int kFewMembers = 271, kNoFood = 756, kPackAndReady = 31114;
    const auto* battle = Battle();
    if (!battle) return;
    const bool isBoss = battle->levelType == BattleBase::Boss;
    if (!IsLeader()) {
        if (isBoss) return ReqTeamJudgeMatchReady();
        return WithFood(kNoFood, kPackAndReady, [this] { ReqTeamJudgeMatchReady(); });
    }
    if (isBoss) return ReqTeamJudgeStartGame();
    if (EmptyPosion() < 0) return Start();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kFewMembers), [this] { Start(); });
}

void TeamController::Start() {
    constexpr int kNoFood = 736, kPackAndGo = 31103;
    WithFood(kNoFood, kPackAndGo, [this] { ReqTeamJudgeStartGame(); });
}

void TeamController::MatchTeam(int checkPoint) {
    constexpr int kNoFood = 757, kPackAndMatch = 31113;
    WithFood(kNoFood, kPackAndMatch, [this, checkPoint] { ReqTeamJudgeMatch(checkPoint); });
}

void TeamController::LeaveTeam() {
    constexpr int kLeave = 270, kDissolve = 690, kDissolveLate = 691;
    const auto* battle = Battle();
    const bool isOver = mRoom->EndTime > 0 && mRoom->EndTime <= HeartBeatController::MSecond();
    const bool isBossLeader = battle && battle->levelType == BattleBase::Boss && IsLeader();
    const int question = !isBossLeader ? kLeave : isOver ? kDissolveLate : kDissolve;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(question), [this] {
        if (!TeamState()) ReqTeamJudgeExit();  // the player may have been removed before he answered
    });
}

// ---- Requests

void TeamController::ReqTeamJudgeInfo() { SendCommand<C2L_TeamJudgeInfoCommand>(); }

void TeamController::ReqTeamJudgeList(int battleId, bool isWhole) {
    TeamCheckPoint = battleId;
    mIsWhole = isWhole;
    SendCommand<C2L_TeamJudgeListCommand>([battleId](auto& request) {
        request.CheckPoint = battleId;
        request.GuideFlag = GuideFlag();
    });
}

void TeamController::ReqTeamJudgeBossList(int bossType) {
    mIsWhole = true;
    SendCommand<C2L_TeamJudgeBossListCommand>([bossType](auto& request) { request.BossType = bossType; });
}

// Returns false while the same request is unanswered: if it were sent again, the server would refuse it, although the
// first one may succeed. Else begins to wait for its answer.
bool TeamController::BeginRequest(int64_t on) {
    constexpr float kPatience = 3;  // seconds after which the answer is late
    if (mAskedFor == on && mWait.IsOn()) {
        mWait.TellIfLate();
        return false;
    }
    mAskedFor = on;
    mWait.End();
    mWait.Begin(kPatience);
    return true;
}

void TeamController::ReqTeamJudgeCreate(int battleId) {
    if (!BeginRequest(battleId)) return;
    mRoomGuide = GuideFlag();
    SendCommand<C2L_TeamJudgeCreateCommand>([&](auto& request) {
        request.CheckPoint = battleId;
        request.GuideFlag = mRoomGuide;
    });
}

void TeamController::ReqTeamJudgeApply(int64_t teamId) {
    if (!BeginRequest(teamId)) return;
    SendCommand<C2L_TeamJudgeApplyCommand>([teamId](auto& request) { request.TeamId = teamId; });
}

void TeamController::ReqTeamJudgeStateChange(Msg::TeamState state) {
    if (state != mRoom->State)
        SendCommand<C2L_TeamJudgeStateChangeCommand>([state](auto& request) { request.State = state; });
}

void TeamController::ReqTeamJudgeKick(int64_t memberId) {
    if (const Member member = Find(memberId); member && BeginRequest(memberId))
        SendCommand<C2L_TeamJudgeKickCommand>([&](auto& request) { request.Index = member->Index; });
}

void TeamController::ReqTeamJudgeChangeLeader(int64_t memberId) {
    constexpr int kNotForBosses = 841, kNotForMaps = 12187;
    const auto* battle = Battle();
    const Member member = Find(memberId);
    if (!battle || !member) return;
    if (battle->levelType == BattleBase::Boss) return TipsWnd::ShowText(kNotForBosses);
    if (battle->levelType == BattleBase::TreasureMap) return TipsWnd::ShowText(kNotForMaps);
    if (!BeginRequest(memberId)) return;
    SendCommand<C2L_TeamJudgeChangeLeaderCommand>([&](auto& request) { request.Index = member->Index; });
}

void TeamController::ReqTeamJudgeExit() {
    if (!BeginRequest(kLeaves)) return;
    mIsLeaving = true;
    SendCommand<C2L_TeamJudgeExitCommand>();
}

void TeamController::ReqTeamJudgeGetFriend() { SendCommand<C2L_TeamJudgeGetFriendCommand>(); }

void TeamController::ReqTeamJudgeAsk(std::vector<int64_t> playerIds) {
    SendCommand<C2L_TeamJudgeAskCommand>([&](auto& request) { request.PlayerIdList = std::move(playerIds); });
}

void TeamController::ReqTeamJudgeAddRetinue(int64_t followerId, int seat) {
    if (!BeginRequest(followerId)) return;
    SendCommand<C2L_TeamJudgeAddRetinueCommand>([&](auto& request) {
        request.RetinueId = followerId;
        request.Index = seat;
        request.GuideFlag = GuideFlag();
    });
}

void TeamController::ReqTeamJudgeStartGame() {
    if (BeginRequest(kStarts)) SendCommand<C2L_TeamJudgeStartGameCommand>();
}

void TeamController::ReqTeamJudgeMatch(int checkPoint) {
    if (!BeginRequest(checkPoint)) return;
    SendCommand<C2L_TeamJudgeMatchCommand>([checkPoint](auto& request) { request.CheckPoint = checkPoint; });
}

void TeamController::ReqTeamJudgeMatchCancle() {
    if (BeginRequest(kEndsMatching)) SendCommand<C2L_TeamJudgeMatchCancleCommand>();
}

void TeamController::ReqTeamJudgeMatchReady() {
    if (const Member self = Self())
        SendCommand<C2L_TeamJudgeMatchReadyCommand>([&](auto& request) { request.IsReady = !self->IsReady; });
}

}  // namespace VurHotfixRunTime
