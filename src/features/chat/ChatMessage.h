#pragma once
#include "framework/Records.h"

namespace Msg {
struct ChatMessage;
struct Item;
struct L2C_ChatBroadcast;
struct L2C_SystemMessage;
}  // namespace Msg

namespace VurHotfixRunTime {

// The server uses the first four numbers. System marks the system's notices, AllMessage a view of all channels.
enum class ChannelType { World = 0, Private = 1, Team = 2, Guild = 3, System = 4, AllMessage = 5 };

struct ChatMessage;
// An entry never changes, and lives as long as somebody shows it.
using ChatEntry = std::shared_ptr<const ChatMessage>;

// An entry of the chat: what a player said, or what the system tells everybody. Its texts may be other people's words:
// ChatLine makes them fit to be shown, and overlong ones are cut.
struct ChatMessage {
    static ChatEntry Of(const Msg::L2C_ChatBroadcast& line);
    static ChatEntry Of(const Msg::L2C_SystemMessage& notice);

    ChannelType ChatEnv = ChannelType::World;
    std::string Name;  // who says it

    // ---- A player's line
    std::shared_ptr<const Msg::ChatMessage> Message;  // null in a notice of the system
    int64_t PlayerId = 0, TarPlayerId = 0;
    int64_t TheTime = 0;  // by the server's clock
    int32_t PlayerLv = 0, RoleId = 0, Uid = 0;
    uint32_t SkinId = 0;

    // ---- A notice of the system
    int32_t MessageId = 0;
    std::vector<std::string> Args;
    std::shared_ptr<const Msg::Item> Item;
};

}  // namespace VurHotfixRunTime
