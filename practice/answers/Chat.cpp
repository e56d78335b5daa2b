// Module 7: chat. Everybody on the server hears what is said to all; neighbours answer who speaks to them.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Friends.h"
#include "practice/Guilds.h"
#include "practice/Neighbours.h"
#include "practice/Persons.h"
#include "protocol/ChatCommands.h"
#include "protocol/SettingCommands.h"

namespace practice {

namespace {

using Msg::ChatEnv;

constexpr int kEmpty = 1, kNobody = 2;

// Who has shut the ear to strangers still hears friends.
bool Hears(Player& hearer, Player& speaker) {
    const auto& wishes = hearer.State<Msg::L2C_SettingInfo>().ChatSetting;
    return !wishes || wishes->ReceiveStrangerMsg || AreFriends(hearer, speaker);
}

std::shared_ptr<Msg::L2C_ChatBroadcast> Line(Player& speaker, const Msg::C2L_ChatMsg& request) {
    auto line = Show<Msg::L2C_ChatBroadcast>(speaker);
    line->ChatEnv = request.ChatEnv;
    line->SendTime = Now();
    line->ChatMsg = request.ChatMsg;
    line->TarPlayerId = request.TarPlayerId;
    return line;
}

void Whisper(Player& speaker, const Msg::C2L_ChatMsg& request) {
    Player& hearer = Need(speaker.server.Find(request.TarPlayerId), kNobody);
    if (&hearer == &speaker) Refuse(kNobody);
    const auto line = Line(speaker, request);
    speaker.SendMessage<L2C_RspChatBroadcastCommand>(*line);
    if (Hears(hearer, speaker)) {
        AddContact(hearer, speaker);
        hearer.SendMessage<L2C_RspChatBroadcastCommand>(*line);
    }
    if (!hearer.IsNeighbour()) return;
    Msg::C2L_ChatMsg answer;
    answer.ChatEnv = ChatEnv::ChatPrivate;
    answer.TarPlayerId = speaker.id;
    answer.ChatMsg = std::make_shared<Msg::ChatMessage>();
    answer.ChatMsg->Text = "雾大，慢点走。回头半盏灯见。";
    speaker.SendMessage<L2C_RspChatBroadcastCommand>(*Line(hearer, answer));
}

const On<C2L_ReqChatCommand, L2C_RspChatCommand> sChat([](Player& player, const Msg::C2L_ChatMsg& request, auto&) {
    const auto& said = request.ChatMsg;
    const bool isPost = said && (said->Item || said->Info || said->TeamId);
    if (!said || (said->Text.empty() && !isPost)) Refuse(kEmpty);
    if (request.ChatEnv == ChatEnv::ChatPrivate) return Whisper(player, request);
    const auto line = Line(player, request);
    for (Player* hearer : player.server.Playing(player.Game()))
        if (request.ChatEnv == ChatEnv::ChatWorld || hearer == &player ||
            (request.ChatEnv == ChatEnv::ChatGuild && AreInOneGuild(player, *hearer)))
            hearer->SendMessage<L2C_RspChatBroadcastCommand>(*line);
});

}  // namespace

}  // namespace practice
