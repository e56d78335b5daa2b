#pragma once
#include "features/chat/ChatMessage.h"
#include "features/friends/PersonCard.h"

namespace VurHotfixRunTime {

// Offers what can be done with the speaker of a line.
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
