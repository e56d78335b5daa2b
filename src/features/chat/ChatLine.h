#pragma once
#include "engine/Format.h"
#include "features/chat/ChatMessage.h"
#include "features/chat/MemeHelper.h"

namespace VurHotfixRunTime {

// Makes a label's text from one entry of the chat: words appear as they were typed, emoticons move, an item can be
// touched.
//
//   const ChatLine line = ChatLine::Of(*entry).From(entry->Name);       // "阿雾：……"
//   line.ShowOn(label);
//   if (ChatLine::IsItemAt(label, place)) ...
class ChatLine {
public:
    // Returns an empty line if the tables lack what the entry speaks of.
    static ChatLine Of(const ChatMessage& entry);
    static ChatLine OfText(std::string_view typed);

    // Puts the speaker's name before the words.
    ChatLine From(std::string_view name, std::string_view between = "：") &&;
    bool IsEmpty() const { return mText.empty(); }

    // Writes the line on the label. Emoticons are a little larger than the label's letters.
    void ShowOn(engine::Text* label) const;
    // Whether an item's name stands at this place of the label, in the label's own space.
    static bool IsItemAt(const engine::Text& label, engine::Vec2 place) { return !label.LinkAt(place).empty(); }

private:
    static ChatLine Notice(const ChatMessage& entry);
    std::string mText;
    std::vector<const MemeHelper::Meme*> mMemes;
};

}  // namespace VurHotfixRunTime
