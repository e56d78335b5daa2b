#include "features/teams/TeamCheckInfoWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/teams/TeamController.h"
#include "protocol/NewTeam.h"
#include "ui/Window.h"
#include "ui/framework/PlayerAsks.h"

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
    TipsBase::AfterInit();
    const auto bind = [this](std::string_view button, auto action) {
        RegisterEventClick(button, [this, action] {
            Close();
            action();
        });
    };
    bind("Button_Leader", [this] { Teams().ReqTeamJudgeChangeLeader(mMember); });
    bind("Button_true1", [] { PlayerAsks::Miss("FriendController::ReqViewPlayerData"); });
    bind("Button_true2", [] { PlayerAsks::Miss("FriendController::ReqAskBeFriendData"); });
    bind("Button_false1", [this] { Remove(); });
}

void TeamCheckInfoWnd::AfterShow() {
    constexpr int kRemovePlayer = 442, kRemoveFollower = 441;
    const auto member = Teams().Find(mMember);
    if (!member) return Close();
    const bool isLeader = Teams().IsLeader();
    SetActive("Button_Leader", member->IsHuman && isLeader);
    SetActive("Button_true1", member->IsHuman);
    SetActive("Button_true2", member->IsHuman);
    SetActive("Button_false1", isLeader);
    SetText("Text", CommonHelper::GetTranslate(member->IsHuman ? kRemovePlayer : kRemoveFollower),
            Find("Button_false1"));
    PlaceBeside(mSeat);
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
