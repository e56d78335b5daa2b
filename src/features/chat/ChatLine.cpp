#include "features/chat/ChatLine.h"

#include "engine/Node.h"

#include "protocol/Chat.h"
#include "protocol/Items.h"
#include "protocol/NewTeam.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Texts.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kInvites = 12101;    // text: a player asks others into his team
constexpr float kMemeSize = 1.5f;  // times the letters' size

// Turns spaces into unbreakable ones, so that all typed spaces show. Line breaks become spaces, too: somebody could
// send many, to push all other lines away.
std::string Unbroken(std::string_view text) {
    std::string unbroken;
    for (const char one : text)
        if (one == ' ' || one == '\n' || one == '\r')
            unbroken += "\u00A0";
        else
            unbroken += one;
    return unbroken;
}

// Writes the name as a link in the colour of the item's quality.
std::string ItemName(const ItemBase& item) {
    const ItemImageBase* look = CommonHelper::GetItemImageBase(item.quality);
    return "<link=item>" + (look ? engine::Format(look->color, item.name) : item.name) + "</link>";
}

}  // namespace

ChatLine ChatLine::OfText(std::string_view typed) {
    ChatLine line;
    line.mText = Game::Get<MemeHelper>().ReplaceText(Unbroken(typed), line.mMemes);
    return line;
}

ChatLine ChatLine::Of(const ChatMessage& entry) {
    if (!entry.Message) return Notice(entry);
    if (entry.Message->ChatMsgType != Msg::ChatMsgType::Team) return OfText(entry.Message->Text);
    const auto& team = entry.Message->Info;
    const BattleBase* battle = team ? BattleBaseManager::instance().Find(team->CheckPoint) : nullptr;
    ChatLine line;
    if (battle) line.mText = CommonHelper::Format(kInvites, battle->name);
    return line;
}

ChatLine ChatLine::Notice(const ChatMessage& entry) {
    ChatLine line;
    const SystemMessageBase* notice = SystemMessageBaseManager::instance().Find(entry.MessageId);
    if (!notice) {
        Logger::LogErrorFormat("can not find SystemMessageBaseManager ID={0}", entry.MessageId);
        return line;
    }
    std::vector<std::string> words;
    for (const std::string& argument : entry.Args) words.push_back(engine::PlainWords(argument));
    if (entry.Item) {
        const ItemBase* item = ItemBaseManager::instance().Find(entry.Item->ItemId);
        if (!item) Logger::LogErrorFormat("can not find ItemBaseManager ID={0}", entry.Item->ItemId);
        words.push_back(item ? ItemName(*item) : "");
    }
    line.mText = engine::FormatText(notice->content, std::vector<engine::FormatValue>(words.begin(), words.end()));
    return line;
}

ChatLine ChatLine::From(std::string_view name, std::string_view between) && {
    if (!IsEmpty()) mText.insert(0, engine::PlainWords(name) + std::string(between));
    return std::move(*this);
}

void ChatLine::ShowOn(engine::Text* label) const {
    if (!label) return;
    std::string text = mText;
    const std::string room = engine::Format(
        "<size={0}>{1}</size>", std::lround(static_cast<float>(label->fontSize) * kMemeSize), engine::kPictureRoom);
    for (size_t at = text.find(engine::kPictureRoom); at != std::string::npos;
         at = text.find(engine::kPictureRoom, at + room.size()))
        text.replace(at, engine::kPictureRoom.size(), room);
    label->SetText(std::move(text));
    if (!mMemes.empty() || label->node()->Get<MemeAnimation>())
        label->node()->GetOrAdd<MemeAnimation>()->shown = mMemes;
}

}  // namespace VurHotfixRunTime
