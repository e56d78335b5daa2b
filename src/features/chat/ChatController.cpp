#include "features/chat/ChatController.h"

#include "battle/run/PveBattleController.h"
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatEvent.h"
#include "features/chat/ChatWnd.h"
#include "features/chat/SystemRadioWnd.h"
#include "features/chat/TeamRadioWnd.h"
#include "features/guide/FunctionController.h"
#include "features/settings/SettingController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/ChatCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/Setting.h"
#include "protocol/Units.h"
#include "rules/ItemPairs.h"
#include "scenes/procedures/SceneController.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Units.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/ShowError.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

using Msg::ChatEnv;

namespace {

constexpr int kTooSoon = 279, kWorldIsShut = 12136, kNoTeam = 31058, kNoGuild = 31059;  // ids of texts
constexpr int kNotSent = 284, kStrangersAreShutOut = 288;

const AtLogin<L2C_RspCanReceiveMsgCommand, &ChatController::ReqCanReceiveMsg> sAtLogin{24};

// Whether the dungeon run is a team's: its mission is for several players, or another player is in the party.
bool IsTeamInDungeon() {
    const auto& run = Game::Get<PveBattleController>();
    const auto isPlayer = [](const auto& unit) {
        const UnitBase* row = UnitBaseManager::instance().Find(static_cast<int>(unit->UnitId));
        return row && UnitHelper::IsRole(static_cast<EUnitType>(row->Type));
    };
    if (std::ranges::count_if(run.UnitDatas(), isPlayer) > 1) return true;
    const BattleBase* battle = BattleBaseManager::instance().Find(run.BattleID());
    return battle && battle->battleMode != 0;
}

bool HasTeam() {
    switch (Game::Get<SceneController>().SceneID) {
        case EProcedureType::House:
        case EProcedureType::Farm: return Features::IsInTeam();
        case EProcedureType::Pve: return IsTeamInDungeon();
        default: return false;
    }
}

// Returns the milliseconds that a player waits between two lines in the world channel. The table pairs levels with
// seconds: "30-20,60-10".
int64_t WorldPause() {
    constexpr int kByLevel = 87, kAbove = 88;  // rows of MessyBase
    const int level = Game::Get<CharacterDataController>().Level();
    for (const auto& [upTo, seconds] : ParsePairs(CommonHelper::GetMessyBase(kByLevel)))
        if (level <= upTo) return seconds * 1000;
    return static_cast<int64_t>(CommonHelper::GetNumber(kAbove, 0.0f) * 1000);
}

}  // namespace

struct ChatController::Replies {
    static void TellRefusal(ChannelType channel, int code) {
        constexpr int kNoGuildAnyMore = 545, kOffline = 199;
        constexpr std::array kPauses{16, 17, 18, 19};  // rows of MixedBase, by channel
        const auto place = static_cast<size_t>(channel);
        if (code == static_cast<int>(Msg::ErrorCode::ChatTimeLimit) && place < kPauses.size())
            return TipsWnd::ShowText(kTooSoon, CommonHelper::GetMixedBase(kPauses[place]));
        if (code == static_cast<int>(Msg::ErrorCode::GuildIsNotExist)) return TipsWnd::ShowText(kNoGuildAnyMore);
        if (code == static_cast<int>(Msg::ErrorCode::PlayerOffline)) return TipsWnd::ShowText(kOffline);
        ShowError(code);
    }

    static inline const Handlers sAll{
        On<L2C_RspChatCommand>{
            {.isQuiet = true, .isAll = true},
            [](ChatController& me, const auto& reply) {
                const auto asked = me.mAsked.Take();
                if (!asked) return;
                const auto [request, channel] = *asked;
                if (reply.RetCode) TellRefusal(channel, reply.RetCode);
                const bool isTooSoon = reply.RetCode == static_cast<int>(Msg::ErrorCode::ChatTimeLimit);
                if (reply.RetCode && !isTooSoon && channel == ChannelType::World)
                    me.m_LastTime = 0;  // nothing was said, so no pause is needed
                Game::EventMgr().Fire(ChatEvent::ChatMsgEvent{request, reply.RetCode});
            },
        },
        On<L2C_RspChatBroadcastCommand>{[](ChatController& me, const auto& line) {
            if (line.ChatEnv == ChatEnv::ChatPrivate) return;
            const ChatEntry entry = ChatMessage::Of(line);
            me.Keep(entry);
        }},
        On<L2C_RspSystemMessageCommand>{[](ChatController& me, const auto& notice) {
            const ChatEntry entry = ChatMessage::Of(notice);
            me.Keep(entry);
            Game::WindowsMgr().ShowWindow<SystemRadioWnd>(entry);
        }},
    };
};

void ChatController::Reset() {
    ControllerBase::Reset();
    mAsked.Clear();
    if (ReconnectHelper::IsInGame) return;  // all entries stay after a lost connection
    m_LastTime = 0;
    ChatChannel.clear();
    MainChatMessage.clear();
}

// ---- The entries of the channels

const RecordList<ChatMessage>& ChatController::Messages(ChannelType channel) const {
    static const RecordList<ChatMessage> kNone;
    if (channel == ChannelType::AllMessage) return MainChatMessage;
    const auto found = ChatChannel.find(channel);
    return found == ChatChannel.end() ? kNone : found->second;
}

void ChatController::ClearChatEnvMessage(ChannelType channel) { ChatChannel.erase(channel); }

void ChatController::Keep(const ChatEntry& entry) {
    RecordList<ChatMessage>& channel = ChatChannel[entry->ChatEnv];
    channel.push_back(entry);
    MainChatMessage.push_back(entry);
    if (channel.size() > kMostOfChannel) Drop(channel.front());
    if (MainChatMessage.size() > kMostOfAll) Drop(MainChatMessage.front());
    Game::EventMgr().Fire(ChatEvent::ChatBroadcastEvent{entry});
}

void ChatController::Drop(ChatEntry entry) {
    std::erase(ChatChannel[entry->ChatEnv], entry);
    std::erase(MainChatMessage, entry);
}

// ---- Sending the player's words

int ChatController::ReqChatMsg(ChannelType channel, std::shared_ptr<Msg::ChatMessage> message, int64_t playerId) {
    const bool isSent = mAsked.Send({++mRequest, channel}, [&] {
        return SendCommand<C2L_ReqChatCommand>([&](auto& request) {
            request.ChatEnv = static_cast<ChatEnv>(channel);
            request.ChatMsg = std::move(message);
            if (channel == ChannelType::Private) request.TarPlayerId = playerId;
        });
    });
    return isSent ? mRequest : 0;
}

int ChatController::ReqChatMsg(ChannelType channel, const std::string& words, int64_t playerId) {
    auto message = std::make_shared<Msg::ChatMessage>();
    message->Text = words;
    return ReqChatMsg(channel, std::move(message), playerId);
}

// Lets the entry's text run across the screen, unless the chat is open.
void ChatController::ShowAcrossScreen(const ChatEntry& entry) {
    const auto* chat = Game::WindowsMgr().FindWindow<ChatWnd>();
    if (!chat || !chat->IsVisible()) Game::WindowsMgr().ShowWindow<TeamRadioWnd>(entry);
}

void ChatController::ReqCanReceiveMsg() { SendCommand<C2L_ReqCanReceiveMsgCommand>(); }

bool ChatController::IsOpen(ChannelType channel) {
    switch (channel) {
        case ChannelType::World: return Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::WorldChat);
        case ChannelType::Private: {
            const auto& wishes = Game::Get<SettingController>().ChatSetting();
            return !wishes || wishes->ReceiveStrangerMsg != 0;
        }
        case ChannelType::Team: return HasTeam();
        case ChannelType::Guild: return Features::IsJoinGuild();
        default: return false;
    }
}

void ChatController::TellWhyShut(ChannelType channel) {
    switch (channel) {
        case ChannelType::World: return TipsWnd::ShowText(kWorldIsShut);
        case ChannelType::Private: return TipsWnd::ShowText(kNotSent, CommonHelper::GetTranslate(kStrangersAreShutOut));
        case ChannelType::Team: return TipsWnd::ShowText(kNoTeam);
        case ChannelType::Guild: return TipsWnd::ShowText(kNoGuild);
        default: return;
    }
}

bool ChatController::TakeTurn(ChannelType channel) {
    if (!IsOpen(channel)) {
        TellWhyShut(channel);
        return false;
    }
    if (channel != ChannelType::World) return true;
    const int64_t now = HeartBeatController::MSecond(), left = m_LastTime + WorldPause() - now;
    if (left >= 0) {
        TipsWnd::ShowText(kTooSoon, (std::max<int64_t>(left, 1) + 999) / 1000);
        return false;
    }
    m_LastTime = now;
    return true;
}

}  // namespace VurHotfixRunTime
