#include "features/teams/TeamCheckInfoWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamWndEvent.h"
#include "protocol/NewTeam.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TeamCheckInfoWnd, WindowBase>();

namespace {
TeamController& Teams() { return Game::Get<TeamController>(); }
}  // namespace

void TeamCheckInfoWnd::InitData(int64_t memberId, engine::Node* seat) {
    mMember = memberId;
    mSeat = seat;
}

void TeamCheckInfoWnd::AfterInit() {
    PersonCard::AfterInit();
    Use({.view = "Button_true1", .befriend = "Button_true2"});
    BindButton("Button_Leader", [this] { Teams().ReqTeamJudgeChangeLeader(mMember); });
    BindButton("Button_false1", [this] { Remove(); });
}

void TeamCheckInfoWnd::AfterShow() {
    Listen<TeamWndEvent::TeamInfoUpdateEvent>(&TeamCheckInfoWnd::Refresh);
    Refresh();
}

// Shows the card anew: the member may leave, or the leader change, while the card is open.
void TeamCheckInfoWnd::Refresh() {
    constexpr int kRemovePlayer = 442, kRemoveFollower = 441;
    const auto member = Teams().Find(mMember);
    if (!member) return Close();
    const bool isLeader = Teams().IsLeader();
    SetActive("Button_Leader", member->IsHuman && isLeader);
    SetActive("Button_true1", member->IsHuman);
    SetActive("Button_false1", isLeader);
    SetText("Text", CommonHelper::GetTranslate(member->IsHuman ? kRemovePlayer : kRemoveFollower),
            Find("Button_false1"));
    PersonInfo person = PersonInfo::Of(*member);
    if (!member->IsHuman) person.id = 0;
    ShowCard(std::move(person), mSeat.get());
}

void TeamCheckInfoWnd::Remove() {
    constexpr int kSure = 264;
    const auto member = Teams().Find(mMember);
    if (!member) return;
    const auto kick = [id = mMember] { Teams().ReqTeamJudgeKick(id); };
    if (!member->IsHuman) return kick();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kSure, engine::PlainWords(member->MemberName)), kick);
}

}  // namespace VurHotfixRunTime
