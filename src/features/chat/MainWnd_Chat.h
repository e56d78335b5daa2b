#pragma once
#include "features/chat/ChatList.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

namespace ChatEvent {
struct ChatBroadcastEvent;
}

// Shows the latest words of all channels in a strip at the foot of the town. A touch on the strip opens the chat, a
// touch on a line opens the chat with the line's channel; in a team, always with the team's.
class MainWnd_Chat final : public WindowBase {
public:
    void InitData(int position) { PosIndex = position; }  // 0 town; 1 beside a building's pages; 2 higher on the screen

protected:
    void AfterInit() override;
    void AfterShow() override;
    void ReSortOrder() override;

private:
    void OnBroadcast(const ChatEvent::ChatBroadcastEvent& event);
    void OnRow(engine::Node* row);

    int PosIndex = 0;
    engine::Ref<ChatList> mLines;
};

}  // namespace VurHotfixRunTime
