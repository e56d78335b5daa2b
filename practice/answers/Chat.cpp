// Module 7: chat. Everybody on the server hears what is said to all; some neighbours answer.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Neighbours.h"
#include "practice/Server.h"
#include "protocol/ChatCommands.h"
#include "protocol/CreateRole.h"

namespace practice {

namespace {

using Msg::ChatEnv;

constexpr int kEmpty = 1;

const On<C2L_ReqChatCommand> sChat([](Player& player, const Msg::C2L_ChatMsg& request) {
    const bool isSaid = request.ChatMsg && (!request.ChatMsg->Text.empty() || request.ChatMsg->Item);
    player.Send<L2C_RspChatCommand>([&](auto& reply) { reply.RetCode = isSaid ? 0 : kEmpty; });
    if (!isSaid) return;
    auto& speaker = player.State<Msg::CharacterData>();
    Msg::L2C_ChatBroadcast line;
    line.ChatEnv = request.ChatEnv;
    line.PlayerId = speaker.PlayerId;
    line.RoleId = static_cast<int32_t>(speaker.UnitId);
    line.Lv = static_cast<int32_t>(speaker.Level);
    line.Name = speaker.Name;
    line.SendTime = Now();
    line.Uid = speaker.Uid;
    line.ChatMsg = request.ChatMsg;
    line.SkinId = speaker.SkinId;
    line.NorAttr = speaker.NorAttr;
    line.TarPlayerId = request.TarPlayerId;
    for (Player* hearer : player.server.Playing(player.Game())) {
        const bool isMeant = request.ChatEnv == ChatEnv::ChatWorld || hearer->id == request.TarPlayerId;
        if (hearer == &player || isMeant) hearer->SendMessage<L2C_RspChatBroadcastCommand>(line);
    }
    const auto neighbour = std::ranges::find(kNeighbours, request.TarPlayerId, &Neighbour::id);
    if (request.ChatEnv != ChatEnv::ChatPrivate || neighbour == std::end(kNeighbours)) return;
    line.PlayerId = neighbour->id;
    line.Uid = static_cast<int32_t>(neighbour->id);
    line.RoleId = neighbour->role;
    line.Lv = neighbour->level;
    line.Name = neighbour->name;
    line.SkinId = 0;
    line.TarPlayerId = speaker.PlayerId;
    line.ChatMsg = std::make_shared<Msg::ChatMessage>();
    line.ChatMsg->Text = "雾大，慢点走。回头半盏灯见。";
    player.SendMessage<L2C_RspChatBroadcastCommand>(line);
});

}  // namespace

}  // namespace practice
