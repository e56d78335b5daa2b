#pragma once
#include "engine/Component.h"
#include "features/chat/ChatMessage.h"
#include "framework/Provided.h"
#include "ui/pictures/IconOwner.h"

namespace engine {
class Node;
class Text;
}  // namespace engine

namespace Msg {
struct TeamTreasureData;
}

namespace VurHotfixRunTime {

// What a row asks of other features.
namespace Features {
// Shows, beside the speaker's portrait, what the player may do with him.
inline Provided<void(const ChatEntry& entry, engine::Node* portrait)> ShowSender = OrPending("ChatInfoWnd::Show");
inline Provided<void(int64_t teamId, int battle)> JoinTeam = OrPending("TeamController::ReqTeamJudgeApply");
inline Provided<std::string(const Msg::TeamTreasureData& treasure, const std::string& battle)> TreasureTitle =
    OrPending("TeamController::GetTreasureTitle");
}  // namespace Features

// A row that shows an entry of the chat. Its template says how: ui/shared/ChatLineRow.xml, one line behind the sign of
// its channel, or ChatBubble.xml, the words in a bubble beside the speaker, the player's own on the other side. A touch
// on an item's name shows the item, a touch on a portrait what can be done with that player.
class ChatRow final : public engine::Component, IconOwner {
public:
    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<ChatRow>(); }
    void OnDisable() override;

    // Shows the entry; does nothing if the row shows it already.
    void Show(const ChatEntry& entry);
    const ChatEntry& Entry() const { return mEntry; }

private:
    void Find();
    void ShowLine();
    void ShowBubble();
    void ShowInvitation();
    void SetIsOwn(bool isOwn);
    void ShowItem();
    void Join();

    ChatEntry mEntry;
    engine::Text* mText = nullptr;
    engine::Node *mBubble = nullptr, *mInvite = nullptr;  // null in a row of one line
    bool mIsOwn = false;                                  // the player himself is the speaker
};

}  // namespace VurHotfixRunTime
