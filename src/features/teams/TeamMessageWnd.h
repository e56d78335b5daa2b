#pragma once
#include "features/chat/ChatBox.h"
#include "ui/framework/WindowBase.h"

namespace Msg {
struct TeamJudgeMember;
}

namespace VurHotfixRunTime {

namespace TaskEvent {
struct GuideSkipEvent;
}
namespace TeamWndEvent {
struct TeamInfoUpdateEvent;
}

// The room in which a team gathers: who sits there, their chat, and the way out into the dungeon.
class TeamMessageWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void UpdateOneSecond(float time) override;

private:
    void OnUpdateTeamInfo(const TeamWndEvent::TeamInfoUpdateEvent& event);
    void OnGuideSkip(const TaskEvent::GuideSkipEvent& event);
    void Refresh();
    void RefreshPlayer();
    void ShowMember(engine::Node* seat, const Msg::TeamJudgeMember& member);
    void OnSeat(int seat);
    void OnFight();
    void OpenStateChange();

    ChatBox mTalk;
};

}  // namespace VurHotfixRunTime
