/*
 * Runs the window of a gathered team. It keeps no copy of the room: it reads TeamController anew
 * whenever it draws, and passes the player's clicks back to it. AfterInit wires the buttons, the
 * seats and the chat; AfterShow closes competing windows, subscribes to events and draws. Changes
 * of the room then lead back to Refresh, which sets the texts and buttons and goes on to the
 * seats. Drawing needs a room, since TeamInfo() is dereferenced without a test.
 */
#include "features/teams/TeamMessageWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/character/TopGradeController.h"
#include "features/modes/treasure/InfiniteController.h"
#include "features/settings/GMController.h"
#include "features/tasks/TaskEvent.h"
#include "features/teams/TeamCheckInfoWnd.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamDungeon.h"
#include "features/teams/TeamInfoWnd.h"
#include "features/teams/TeamInviteWnd.h"
#include "features/teams/TeamWnd.h"
#include "features/teams/TeamWndEvent.h"
#include "protocol/NewTeam.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"
#include "ui/widgets/TextColorHelper.h"

namespace VurHotfixRunTime {

using Msg::TeamJudgeMember, Msg::TeamJudgeUpdateType;

static const auto sType = Describe<TeamMessageWnd, WindowBase>();

namespace {

constexpr int kNotLeader = 549;

TeamController& Teams() { return Game::Get<TeamController>(); }

void CloseOthers() {
    auto& windows = Game::WindowsMgr();
    windows.CloseWindow<TeamInfoWnd>();
    windows.CloseWindow<TeamWnd>();
    // These two are looked up by name, so their headers are not needed here; a null result means
    // there is nothing to close.
    for (const char* name : {"BossWnd", "ChatWnd"})
        if (WindowBase* window = windows.FindWindowByName(name)) window->Close();
}

}  // namespace

void TeamMessageWnd::AfterInit() {
    mTalk.Use(Find("Chat"));
    // Words typed in a private room go to GMController along with the room's checkpoint. In a room
    // of another state the && stops first, so SetState is not called and the handler returns
    // false.
    mTalk.OnSend([](const std::string& words) {
        const auto& room = *Teams().TeamInfo();
        return room.State == Msg::TeamState::TypePrivate && Game::Get<GMController>().SetState(room.CheckPoint, words);
    });
    // Leaves the window but not the team: no request to leave is sent here, and TeamInfoWnd is
    // shown in its place.
    RegisterEventClick("Button_Close", [this] {
        Game::WindowsMgr().ShowWindow<TeamInfoWnd>();
        Close();
    });
    RegisterEventClick("Button_Fight", [this] { OnFight(); });
    RegisterEventClick("Button_Cancel", [] { Teams().ReqTeamJudgeMatchReady(); });
    RegisterEventClick("Button_Bag", [] { OpenWindow("PackWnd", 0, 0); });
    RegisterEventClick("Button_Match", [] { Teams().MatchTeam(Teams().TeamInfo()->CheckPoint); });
    RegisterEventClick("Button_LeaveTeam", [] { Teams().LeaveTeam(); });
    RegisterEventClick("RoomState", [this] { OpenStateChange(); });
    engine::Node* states = Find("RoomSetting");
    // The position of an entry in the menu is cast to TeamState, so the template must list the
    // entries in the order of the enum's values. Refresh and OpenStateChange index the menu in the
    // same way. The menu hides at once; the room's new name appears when TeamStateChangeEvent
    // calls Refresh.
    for (size_t state = 0; state < states->ChildCount(); ++state)
        RegisterEventClick(states->Child(state), [this, state] {
            Teams().ReqTeamJudgeStateChange(static_cast<Msg::TeamState>(state));
            SetActive("RoomSetting", false);
        });
    engine::Node* seats = Find("Players");
    for (int seat = 0; seat < TeamController::kSeats; ++seat)
        RegisterEventClick(seats->Child(seat), [this, seat] { OnSeat(seat); });
}

void TeamMessageWnd::AfterShow() {
    CloseOthers();
    Listen<TeamWndEvent::TeamInfoUpdateEvent>(&TeamMessageWnd::OnUpdateTeamInfo);
    Listen<TeamWndEvent::TeamStateChangeEvent>(&TeamMessageWnd::Refresh);
    Listen<TaskEvent::GuideSkipEvent>(&TeamMessageWnd::OnGuideSkip);
    Refresh();
    mTalk.Show(ChannelType::Team);
}

void TeamMessageWnd::BeforeClose() {
    mTalk.Close();
    // A menu left open would otherwise still be there when the window is shown again.
    SetActive("RoomSetting", false);
}

void TeamMessageWnd::UpdateOneSecond(float) { SetText("TimeText", Teams().TimeLeft()); }

void TeamMessageWnd::OnGuideSkip(const TaskEvent::GuideSkipEvent& event) {
    // The first test keeps a room without a guide (0) from matching an event whose type is 0 as
    // well.
    const bool isOpenedToLearn = Teams().RoomGuide() && Teams().RoomGuide() == event.ActionGuideType;
    if (isOpenedToLearn) Teams().ReqTeamJudgeExit();
}

void TeamMessageWnd::OnUpdateTeamInfo(const TeamWndEvent::TeamInfoUpdateEvent& event) {
    constexpr int kNewLeader = 269;
    // Returns before Refresh, so that a window about to close neither shows the tip nor reads the
    // room again.
    if (Teams().TeamState()) return Close();
    // If the new leader is not found among the members, just the tip is dropped; the redraw below
    // still happens.
    if (event.cmd->Type == TeamJudgeUpdateType::UpdLeaderid)
        if (const auto leader = Teams().Find(event.cmd->LeaderId))
            TipsWnd::ShowText(kNewLeader, engine::PlainWords(leader->MemberName));
    Refresh();
}

// Redraws everything that depends on the room. The battle and the player's own entry may be null
// and have fallbacks below; the room itself may not.
void TeamMessageWnd::Refresh() {
    constexpr int kStart = 547, kReady = 546;
    const auto& room = *Teams().TeamInfo();
    const auto* battle = Teams().Battle();
    const auto self = Teams().Self();
    SetText("ChapterName", battle ? battle->chapterName : "");
    SetText("MissionName", battle ? DungeonTitle(*battle, room.TeamTreasureData) : "");
    SetText("TimeText", Teams().TimeLeft());
    // A player who loses the lead while the menu is open must not keep it, as choosing a state is
    // left to the leader.
    if (!Teams().IsLeader()) SetActive("RoomSetting", false);
    SetActive("Button_Match", Teams().CanMatch());
    // Button_Cancel and Button_Fight exclude each other: the condition for Fight is the exact
    // negation of this one. A member who is ready sees Cancel; the leader, or a member who is not
    // ready, sees Fight.
    SetActive("Button_Cancel", !Teams().IsLeader() && self && self->IsReady);
    SetText("Text", CommonHelper::GetTranslate(Teams().IsLeader() ? kStart : kReady), Find("Button_Fight"));
    SetActive("Button_Fight", Teams().IsLeader() || !self || !self->IsReady);
    // Takes the room's name from the menu entry of the current state, so the wording is kept in
    // one place. Without such an entry the previous text stays.
    if (engine::Node* state = Find("RoomSetting")->Child(static_cast<size_t>(room.State)))
        SetText("RoomName", Find<engine::Text>("NormalTitle", state)->Value());
    RefreshPlayer();
}

// ---- The seats

void TeamMessageWnd::RefreshPlayer() {
    // A null member marks a free seat: its details are hidden and the add button appears.
    // ShowMember runs for taken seats alone, as it needs a member.
    for (int index = 0; index < TeamController::kSeats; ++index) {
        engine::Node* seat = Find("Players")->Child(index);
        const auto member = Teams().GetMember(index);
        SetActive("Info", member != nullptr, seat);
        SetActive("AddBtn", !member, seat);
        if (member) ShowMember(seat, *member);
    }
}

void TeamMessageWnd::ShowMember(engine::Node* seat, const TeamJudgeMember& member) {
    constexpr int kPressure = 754, kHunger = 755;
    const bool isSelf = member.MemberId == Game::Get<CharacterDataController>().UUID();
    const auto* skin = SkinOf(member.RoleId, member.SkinId);
    const auto* unit = UnitBaseManager::instance().Find(member.RoleId);
    SetIcon("Player_Icon", EIconType::Unit, skin ? skin->teamIcon : "", seat);
    SetActive("Inheritor_Bg", member.NorAttr && member.NorAttr->TransferCount > 0, seat);
    // A member who is not human is named from the unit table; the name that was sent serves for
    // humans, and as a fallback when the table has no such unit.
    SetText("PlayerName", member.IsHuman || !unit ? engine::PlainWords(member.MemberName) : unit->Name, seat);
    Find<engine::Text>("PlayerName", seat)->color =
        TextColorHelper::GetColour(isSelf ? Colours::Team_MyName : Colours::Team_OtherName);
    const int topGrade = member.NorAttr ? static_cast<int>(member.NorAttr->TopGrade) : 0;
    TopGradeController::RefreshTextFont(Find<engine::Text>("PlayerLevel", seat), member.MemberLv, topGrade, true);
    SetText("PressureText", CommonHelper::Format(kPressure, member.Pressure), seat);
    SetText("HungryText", CommonHelper::Format(kHunger, member.Satiation), seat);
    SetActive("TeamLeader", member.MemberId == Teams().TeamInfo()->LeaderId, seat);
    SetActive("Ready", member.IsReady, seat);
}

// On a free seat the leader gets the invitation window and others a tip. On a taken seat, the
// player's own does nothing, another human's opens the details for everyone, and a non-human's
// opens them for the leader only.
void TeamMessageWnd::OnSeat(int seat) {
    const auto member = Teams().GetMember(seat);
    if (!member && !Teams().IsLeader()) return TipsWnd::ShowText(kNotLeader);
    if (!member) Game::WindowsMgr().ShowWindow<TeamInviteWnd>();
    const bool isOther = member && member != Teams().Self();
    if (isOther && (Teams().IsLeader() || member->IsHuman))
        Game::WindowsMgr().ShowWindow<TeamCheckInfoWnd>(member->MemberId, Find("Players")->Child(seat));
}

// ---- Setting out, and opening the room to others

// Starts the run; asks before if it may bring more treasure maps than the bag holds.
void TeamMessageWnd::OnFight() {
    constexpr int kAlmostFull = 13520;
    // The bag is asked about only if the room has treasure data. When it is almost full, TeamJudge
    // is handed to the message box as its callback instead of being called at once.
    if (!Teams().TeamInfo()->TeamTreasureData || !Game::Get<InfiniteController>().IsAlmostFull())
        return Teams().TeamJudge();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kAlmostFull), [] { Teams().TeamJudge(); });
}

void TeamMessageWnd::OpenStateChange() {
    if (!Teams().IsLeader()) return TipsWnd::ShowText(kNotLeader);
    engine::Node* menu = Find("RoomSetting");
    // A second click closes the menu again. The marks are set in both cases, so they fit the
    // room's state whenever the menu opens: with state 1, child 1 alone gets its mark.
    SetActive(menu, !menu->ActiveSelf());
    for (size_t state = 0; state < menu->ChildCount(); ++state)
        SetActive("ActiveObj", state == static_cast<size_t>(Teams().TeamInfo()->State), menu->Child(state));
}

}  // namespace VurHotfixRunTime
