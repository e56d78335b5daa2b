#pragma once
#include "features/chat/ChatMessage.h"
#include "framework/ControllerBase.h"
#include "framework/Provided.h"
#include "framework/commands/Unanswered.h"

namespace VurHotfixRunTime {

// What it asks of the features beside it.
namespace Features {
inline Provided<bool()> IsInTeam = OrPending("TeamController::TeamState");
}

// What was said in the public channels and what the system told, the newest last. Private talks are kept with the
// friends.
class ChatController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr size_t kMostOfChannel = 100, kMostOfAll = 400;

    void Reset() override;

    // AllMessage: of all channels together. Private has none.
    const RecordList<ChatMessage>& Messages(ChannelType channel) const;
    // They stay among all messages.
    void ClearChatEnvMessage(ChannelType channel);

    // Says it to everybody in the channel, or to one player. It shows once the server sends it to all, the speaker too.
    // The number tells its answer from others (ChatEvent::ChatMsgEvent); 0: it could not be sent.
    int ReqChatMsg(ChannelType channel, std::shared_ptr<Msg::ChatMessage> message, int64_t playerId = 0);
    int ReqChatMsg(ChannelType channel, const std::string& words, int64_t playerId = 0);
    // The answer to that number is still due.
    bool IsAwaited(int request) const {
        return mAsked.IsDue([request](const auto& asked) { return asked.first == request; });
    }

    // Whether the player may say something there at all; why not.
    static bool IsOpen(ChannelType channel);
    static void TellShut(ChannelType channel);
    // The same for this moment: who may not is told. For who may, the pause before his next words begins.
    bool TakeTurn(ChannelType channel);

    static void ShowOverRun(const ChatEntry& entry);  // crosses the screen

    void ReqCanReceiveMsg();

private:
    struct Replies;
    void Keep(const ChatEntry& entry);
    void Drop(ChatEntry entry);

    std::map<ChannelType, RecordList<ChatMessage>> ChatChannel;
    RecordList<ChatMessage> MainChatMessage;
    Unanswered<std::pair<int, ChannelType>> mAsked;
    int mRequest = 0;
    int64_t m_LastTime = 0;  // of the last words to the world
};

}  // namespace VurHotfixRunTime
