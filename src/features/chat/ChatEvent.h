#pragma once
#include "features/chat/ChatMessage.h"

namespace VurHotfixRunTime::ChatEvent {

// The server has taken or refused what was said; Request is what ChatController::ReqChatMsg returned for it.
struct ChatMsgEvent {
    int Request;
    int RetCode;
};

// A new entry of a channel.
struct ChatBroadcastEvent {
    ChatEntry Message;
};

// A new line of a private talk with this player, whoever of the two said it.
struct PrivateChatBroadcastEvent {
    int64_t Playerid;
    ChatEntry Message;
};

}  // namespace VurHotfixRunTime::ChatEvent
