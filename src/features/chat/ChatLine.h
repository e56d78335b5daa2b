#pragma once
#include "engine/Format.h"
#include "features/chat/ChatMessage.h"
#include "features/chat/MemeHelper.h"

namespace VurHotfixRunTime {

// What one entry of the chat says, ready for a text: words read as they were typed, their emoticons move, an item can
// be touched.
//
//   const ChatLine line = ChatLine::Of(*entry).From(entry->Name);       // "阿雾：……"
//   line.ShowOn(label);
//   if (ChatLine::IsItemAt(label, place)) ...
class ChatLine {
public:
    // Empty when the tables lack what it speaks of.
    static ChatLine Of(const ChatMessage& entry);
    static ChatLine Words(std::string_view typed);

    // With the speaker's name before it.
    ChatLine From(std::string_view name, std::string_view between = "：") &&;
    bool IsEmpty() const { return mText.empty(); }

    // Emoticons are a little larger than the text's letters.
    void ShowOn(engine::Text* label) const;
    // Whether an item's name stands at a place of the label, in its own space.
    static bool IsItemAt(const engine::Text& label, engine::Vec2 place) { return !label.LinkAt(place).empty(); }

private:
    static ChatLine Notice(const ChatMessage& entry);
    std::string mText;
    std::vector<const MemeHelper::Meme*> mMemes;
};

}  // namespace VurHotfixRunTime
