#pragma once
#include "features/chat/ChatMessage.h"
#include "features/friends/PersonCard.h"

namespace VurHotfixRunTime {

// A card of buttons for the speaker of a chat line: view him, befriend him, talk to him, invite him.
class ChatInfoWnd final : public PersonCard {
public:
    void InitData(const ChatEntry& entry, engine::Node* portrait);

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    ChatEntry mChatMessage;
    engine::Ref<engine::Node> mPortrait;
};

}  // namespace VurHotfixRunTime
