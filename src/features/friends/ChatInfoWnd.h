#pragma once
#include "features/chat/ChatMessage.h"
#include "features/friends/PersonCard.h"

namespace VurHotfixRunTime {

// What the player can do with whoever said something.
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
