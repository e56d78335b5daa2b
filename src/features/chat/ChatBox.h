#pragma once
#include "features/chat/ChatList.h"
#include "framework/events/EventListener.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

namespace ChatEvent {
struct ChatBroadcastEvent;
struct ChatMsgEvent;
struct PrivateChatBroadcastEvent;
}  // namespace ChatEvent

// A talk with all that belongs to it: its lines, a sign for new ones below, the input with emoticons, and sending by
// the rules of its channel. The node is made from ui/shared/ChatBox.xml.
//
//   mTalk.Use(Find("ChatInfo"));                                  // in AfterInit
//   mTalk.Show(ChannelType::Team);                                // in AfterShow: follows the talk from now on
//   mTalk.ShowPrivate(friendId, linesSoFar);                      // with one player
//   mTalk.Close();                                                // in BeforeClose
class ChatBox final : public VurHotfixFramework::EventListener {
public:
    void Use(engine::Node* box);
    void Show(ChannelType channel) { Begin(channel, 0, nullptr); }
    void ShowPrivate(int64_t partner, const RecordList<ChatMessage>& lines) {
        Begin(ChannelType::Private, partner, &lines);
    }
    void Close();
    // Sets a function that gets the words before they are sent; if it returns true, they are not sent.
    void OnSend(std::function<bool(const std::string& words)> takes) { mTakes = std::move(takes); }

    ChannelType Channel() const { return mChannel; }

private:
    void Begin(ChannelType channel, int64_t partner, const RecordList<ChatMessage>* lines);
    ChatList* Lines() const;
    void Send();
    void PickMeme();
    void ShowUnread();
    void OnAnswer(const ChatEvent::ChatMsgEvent& event);
    void OnBroadcast(const ChatEvent::ChatBroadcastEvent& event);
    void OnPrivate(const ChatEvent::PrivateChatBroadcastEvent& event);

    engine::Ref<engine::Node> mBox;
    engine::Ref<ChatList> mBubbles, mNotes;  // mNotes lists entries of read-only channels; null if the box lacks it
    engine::Ref<engine::InputField> mInput;
    ChannelType mChannel = ChannelType::World;
    int64_t mPartner = 0, mSpeaker = 0;
    std::function<bool(const std::string& words)> mTakes;
    int mSent = 0;       // the request that has no answer yet
    std::string mWords;  // the words that were sent last
};

}  // namespace VurHotfixRunTime
