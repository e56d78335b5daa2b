#include "features/chat/ChatBox.h"

#include "engine/Node.h"
#include "engine/ui/Controls.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatEvent.h"
#include "features/chat/EmojiTipsWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kNew = 188;  // id of a text

ChatController& Chat() { return Game::Get<ChatController>(); }
bool IsReadOnly(ChannelType channel) { return channel == ChannelType::AllMessage || channel == ChannelType::System; }

}  // namespace

void ChatBox::Use(engine::Node* box) {
    mBox = box;
    mBubbles = ChatList::UseIn(box->Find("Scroll View"));
    mNotes = ChatList::UseIn(box->Find("WholeChatView"));
    mInput = box->Find<engine::InputField>("InputField");
    for (ChatList* list : {mBubbles.get(), mNotes.get()})
        if (list) list->onUnread.Add([this] { ShowUnread(); });
    PointerListener::SetClick(box->Find("Button_Send"), [this] { Send(); });
    PointerListener::SetClick(box->Find("Emoji"), [this] { PickMeme(); });
    PointerListener::SetClick(box->Find("NotCheck"), [this] { Lines()->GoToEnd(); });
}

ChatList* ChatBox::Lines() const { return mNotes && IsReadOnly(mChannel) ? mNotes : mBubbles; }

void ChatBox::Begin(ChannelType channel, int64_t partner, const RecordList<ChatMessage>* lines) {
    Listen<ChatEvent::ChatMsgEvent>(&ChatBox::OnAnswer);
    Listen<ChatEvent::ChatBroadcastEvent>(&ChatBox::OnBroadcast);
    Listen<ChatEvent::PrivateChatBroadcastEvent>(&ChatBox::OnPrivate);
    const int64_t speaker = Game::Get<CharacterDataController>().UUID();  // may be another character after a log-out
    if (channel != mChannel || partner != mPartner || speaker != mSpeaker) {
        mInput->SetText("");
        mSent = 0;
    }
    mChannel = channel;
    mPartner = partner;
    mSpeaker = speaker;
    for (const char* part : {"InputField", "Emoji", "Button_Send"}) mBox->Find(part)->SetActive(!IsReadOnly(channel));
    mInput->interactable = channel != ChannelType::World || ChatController::IsOpen(channel);
    if (mNotes) {
        mNotes->node()->SetActive(Lines() == mNotes);
        mBubbles->node()->SetActive(Lines() == mBubbles);
    }
    Lines()->Begin(lines ? *lines : Chat().Messages(channel));
    ShowUnread();
}

// Stops following the talk. The answer to the words sent last is still handled.
void ChatBox::Close() {
    StopListening<ChatEvent::ChatBroadcastEvent>();
    StopListening<ChatEvent::PrivateChatBroadcastEvent>();
    for (ChatList* list : {mBubbles.get(), mNotes.get()})
        if (list) list->Begin({});
}

void ChatBox::ShowUnread() {
    engine::Node* sign = mBox->Find("NotCheck");
    const int unread = Lines()->Unread();
    sign->SetActive(unread > 0);
    sign->Find<engine::Text>("Text")->SetText(CommonHelper::Format(kNew, unread));
}

// ---- New lines of the talk

void ChatBox::OnBroadcast(const ChatEvent::ChatBroadcastEvent& event) {
    if (mChannel == ChannelType::AllMessage || mChannel == event.Message->ChatEnv) Lines()->Add(event.Message);
}

void ChatBox::OnPrivate(const ChatEvent::PrivateChatBroadcastEvent& event) {
    if (mChannel == ChannelType::Private && mPartner == event.Playerid) Lines()->Add(event.Message);
}

// ---- Sending the player's words

void ChatBox::Send() {
    const std::string words = mInput->Value();
    if (mTakes && mTakes(words)) return mInput->SetText("");
    if (!mInput->interactable) return ChatController::TellWhyShut(mChannel);
    const bool saysNothing = words.find_first_not_of(" 　") == std::string::npos;  // narrow and wide spaces
    if (!Chat().CheckAnswered(mSent) || saysNothing || !Chat().TakeTurn(mChannel)) return;
    mSent = Chat().ReqChatMsg(mChannel, words, mPartner);
    mWords = words;
}

// Removes the sent words from the input once the server has taken them; what was typed behind them stays.
void ChatBox::OnAnswer(const ChatEvent::ChatMsgEvent& event) {
    if (event.Request != mSent || !mInput) return;
    mSent = 0;
    const std::string typed = mInput->Value();
    if (event.RetCode == 0 && typed.starts_with(mWords)) mInput->SetText(typed.substr(mWords.size()));
}

void ChatBox::PickMeme() {
    if (!mInput->interactable) return ChatController::TellWhyShut(mChannel);
    Game::WindowsMgr().ShowWindow<EmojiTipsWnd>(mBox->Find("Emoji"), [input = mInput](const std::string& code) {
        const bool fits =
            input && engine::CharacterCount(input->Value()) + code.size() <= static_cast<size_t>(input->characterLimit);
        if (fits) input->Insert(code);
    });
}

}  // namespace VurHotfixRunTime
