#pragma once
#include "features/chat/ChatMessage.h"
#include "framework/ControllerBase.h"
#include "framework/Provided.h"
#include "framework/commands/Unanswered.h"

namespace VurHotfixRunTime {

// What the chat asks of other features.
namespace Features {
inline Provided<bool()> IsInTeam = OrPending("TeamController::TeamState");
}

// Keeps what was said in the public channels and what the system told, the newest last. Private talks are kept by
// FriendController.
class ChatController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr size_t kMostOfChannel = 100, kMostOfAll = 400;

    void Reset() override;

    // Returns a channel's entries; AllMessage means all channels together. Private has none.
    const RecordList<ChatMessage>& Messages(ChannelType channel) const;
    // Empties the channel; its entries stay in AllMessage.
    void ClearChatEnvMessage(ChannelType channel);

    // Says the message to the whole channel, or to one player. The words show once the server sends them to all, the
    // speaker too. Returns the request's number, as in its answer (ChatEvent::ChatMsgEvent); 0: not sent.
    int ReqChatMsg(ChannelType channel, std::shared_ptr<Msg::ChatMessage> message, int64_t playerId = 0);
    int ReqChatMsg(ChannelType channel, const std::string& words, int64_t playerId = 0);
    // Returns false while the answer to this request is due, and tells the player when it is late.
    bool CheckAnswered(int request) const {
        return mAsked.CheckReady([request](const auto& asked) { return asked.first == request; });
    }

    // Whether the player may say something in the channel at all; TellWhyShut tells him why not.
    static bool IsOpen(ChannelType channel);
    static void TellWhyShut(ChannelType channel);
    // Returns whether the player may speak now, and begins his next pause; if he may not, he is told why.
    bool TakeTurn(ChannelType channel);

    static void ShowAcrossScreen(const ChatEntry& entry);  // lets the entry's text run across the screen

    void ReqCanReceiveMsg();

private:
    struct Replies;
    void Keep(const ChatEntry& entry);
    void Drop(ChatEntry entry);

    std::map<ChannelType, RecordList<ChatMessage>> ChatChannel;
    RecordList<ChatMessage> MainChatMessage;
    Unanswered<std::pair<int, ChannelType>> mAsked;
    int mRequest = 0;
    int64_t m_LastTime = 0;  // when the player last spoke in the world channel
};

}  // namespace VurHotfixRunTime
