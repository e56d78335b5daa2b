#pragma once
#include "features/chat/ChatBox.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The chat at the left side of the screen: a tab for all that is said, one for the system and one for each channel.
class ChatWnd final : public WindowBase {
public:
    ChatWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(int tab) { mTab = tab; }  // sets the tab to open; in a team, the team's tab opens instead
    static int TabOf(ChannelType channel);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static bool IsOpen(int tab);
    void ChannelTab(int tab);
    void Slide(bool in);
    void OnPressBeside();

    ChatBox mTalk;
    int mTab = TabOf(ChannelType::World);
    float mHidden = 0;  // where the panel stands before it slides in
};

}  // namespace VurHotfixRunTime
