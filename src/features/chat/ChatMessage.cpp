#include "features/chat/ChatMessage.h"

#include "engine/ui/TextLayout.h"
#include "protocol/ChatCommands.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr size_t kLongest = 200, kLongestName = 20;  // characters
constexpr size_t kMostArguments = 8;
constexpr int kSystem = 31127;  // text: the name that stands before the system's notices

std::string Cut(const std::string& text, size_t characters = kLongest) {
    std::string_view rest = text;
    while (!rest.empty() && characters-- > 0) engine::TakeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

}  // namespace

ChatEntry ChatMessage::Of(const Msg::L2C_ChatBroadcast& line) {
    auto entry = std::make_shared<ChatMessage>();
    auto message =
        line.ChatMsg ? std::make_shared<Msg::ChatMessage>(*line.ChatMsg) : std::make_shared<Msg::ChatMessage>();
    message->Text = Cut(message->Text);
    entry->Message = std::move(message);
    entry->ChatEnv = static_cast<ChannelType>(line.ChatEnv);
    entry->Name = Cut(line.Name, kLongestName);
    entry->PlayerId = line.PlayerId;
    entry->TarPlayerId = line.TarPlayerId;
    entry->TheTime = line.SendTime;
    entry->PlayerLv = line.Lv;
    entry->RoleId = line.RoleId;
    entry->Uid = line.Uid;
    entry->SkinId = line.SkinId;
    return entry;
}

ChatEntry ChatMessage::Of(const Msg::L2C_SystemMessage& notice) {
    auto entry = std::make_shared<ChatMessage>();
    entry->ChatEnv = ChannelType::System;
    entry->Name = CommonHelper::GetTranslate(kSystem);
    entry->MessageId = notice.MessageId;
    for (size_t index = 0; index < std::min(notice.Args.size(), kMostArguments); ++index)
        entry->Args.push_back(Cut(notice.Args[index]));
    entry->Item = notice.Item;
    return entry;
}

}  // namespace VurHotfixRunTime
