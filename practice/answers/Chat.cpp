// Module 7: chat. A line reaches everybody in its channel who has not turned that off; neighbours sometimes answer.
#include "practice/Notices.h"

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Friends.h"
#include "practice/Guilds.h"
#include "practice/Neighbours.h"
#include "practice/Orders.h"
#include "practice/Persons.h"
#include "practice/Teams.h"
#include "practice/Wording.h"
#include "protocol/ChatCommands.h"
#include "protocol/Items.h"
#include "protocol/SettingCommands.h"

namespace practice {

namespace {

using Msg::ChatEnv;

constexpr size_t kLongest = 600;  // bytes

bool Reaches(ChatEnv channel, Player& speaker, Player& hearer) {
    const auto& wishes = hearer.State<Msg::L2C_SettingInfo>().ChatSetting;
    switch (channel) {
        case ChatEnv::ChatWorld: return !wishes || wishes->ReceiveWorldMsg;
        case ChatEnv::ChatPrivate: return !wishes || wishes->ReceiveStrangerMsg || AreFriends(hearer, speaker);
        case ChatEnv::ChatTeam: return AreInOneTeam(speaker, hearer) && (!wishes || wishes->ReceiveTeamMsg);
        case ChatEnv::ChatGuild: return AreInOneGuild(speaker, hearer);
        default: return false;
    }
}

Msg::L2C_ChatBroadcast Line(Player& speaker, ChatEnv channel, std::shared_ptr<Msg::ChatMessage> said) {
    auto line = *PersonAs<Msg::L2C_ChatBroadcast>(speaker);
    line.ChatEnv = channel;
    line.SendTime = Now();
    line.ChatMsg = std::move(said);
    return line;
}
std::shared_ptr<Msg::ChatMessage> Words(std::string_view text) {
    auto said = std::make_shared<Msg::ChatMessage>();
    said->Text = text;
    return said;
}

// Sends a line to its speaker and its hearers. Neighbours live on all game servers.
void Tell(const std::string& game, Player& speaker, const Msg::L2C_ChatBroadcast& line) {
    for (Player* hearer : speaker.server.Playing(game))
        if (hearer == &speaker || Reaches(line.ChatEnv, speaker, *hearer))
            hearer->SendMessage<L2C_RspChatBroadcastCommand>(line);
}

void Whisper(Player& speaker, Player& hearer, std::shared_ptr<Msg::ChatMessage> said) {
    auto line = Line(speaker, ChatEnv::ChatPrivate, std::move(said));
    line.TarPlayerId = hearer.id;
    speaker.SendMessage<L2C_RspChatBroadcastCommand>(line);
    if (!Reaches(ChatEnv::ChatPrivate, speaker, hearer)) return;
    AddContact(hearer, speaker);
    hearer.SendMessage<L2C_RspChatBroadcastCommand>(line);
}

// ---- What neighbours answer

constexpr std::chrono::milliseconds kThinking{1500};

// A reply of neighbours to a line that holds `heard`; replies without it fit any line.
struct Reply {
    std::string_view heard, said;
};
constexpr Reply kReplies[]{
    {"你好", "你好呀！[#smile] 新来的？先去半盏灯喝口热茶。"},
    {"雾", "雾大的时候别往钟山走，我上次绕了一夜。[#sweat]"},
    {"组队", "人多灯就亮，带够火把就行。[#fight]"},
    {"谢", "客气什么。[#good]"},
    {"晚安", "晚安，别忘了把灯留着。[#sleep]"},
    {"[#", "[#laugh]"},
    {"？", "这个得问镇长，他什么都记在本子上。[#think]"},
    {"", "听说今晚沉钟又响了一声，你们听见没有？"},
    {"", "雾大，慢点走。回头半盏灯见。"},
    {"", "刚从古井上来，鞋里全是水。[#cry]"},
};

std::string_view ReplyTo(std::string_view heard, size_t turn) {
    for (const Reply& reply : kReplies)
        if (!reply.heard.empty() && heard.find(reply.heard) != std::string_view::npos) return reply.said;
    constexpr size_t kAny = 3;
    return std::end(kReplies)[-1 - static_cast<ptrdiff_t>(turn % kAny)].said;
}

// Returns the neighbour who answers: one called by name, else somebody for every third line.
Player* Answering(Player& speaker, ChatEnv channel, std::string_view heard, size_t turn) {
    std::vector<Player*> here;
    for (Player* one : Neighbours(speaker.server)) {
        if (!one->IsHere() || !Reaches(channel, speaker, *one)) continue;
        if (heard.find(one->Character().Name) != std::string_view::npos) return one;
        here.push_back(one);
    }
    return here.empty() || turn % 3 != 0 ? nullptr : here[turn / 3 % here.size()];
}

void LetNeighboursAnswer(Player& speaker, ChatEnv channel, const std::string& heard) {
    static size_t sLines = 0;
    const size_t turn = sLines++;
    const Player* answering = Answering(speaker, channel, heard, turn);
    if (!answering) return;
    Server& server = speaker.server;
    server.DoLater(kThinking, [&server, game = speaker.Game(), id = answering->id, channel, heard, turn] {
        Player& neighbour = server.PlayerOf(id);
        Tell(game, neighbour, Line(neighbour, channel, Words(ReplyTo(heard, turn))));
    });
}

// ---- The player's lines, whispers and system messages

const Empty<Msg::L2C_CanReceiveMsg> sListening;
const On<C2L_ReqChatCommand, L2C_RspChatCommand> sChat([](Player& player, const Msg::C2L_ChatMsg& request, auto&) {
    const auto& said = request.ChatMsg;
    if (!said || said->Text.size() > kLongest) Refuse(ErrorCode::ArgumentErr);
    if (said->ChatMsgType == Msg::ChatMsgType::Text && said->Text.empty()) Refuse(ErrorCode::ArgumentErr);
    if (request.ChatEnv == ChatEnv::ChatPrivate) {
        Player& hearer = Need(player.server.Find(request.TarPlayerId), ErrorCode::PlayerOffline);
        if (&hearer == &player || !hearer.IsHere()) Refuse(ErrorCode::PlayerOffline);
        Whisper(player, hearer, said);
        if (!hearer.IsNeighbour()) return;
        player.server.DoLater(
            kThinking, [&server = player.server, from = hearer.id, to = player.id, heard = said->Text] {
                Whisper(server.PlayerOf(from), server.PlayerOf(to), Words(ReplyTo(heard, heard.size())));
            });
        return;
    }
    if (request.ChatEnv == ChatEnv::ChatGuild && !GuildOf(player)) Refuse(ErrorCode::GuildIsNotExist);
    if (said->ChatMsgType == Msg::ChatMsgType::Team) {
        said->Info = ListedTeam(player.server, said->TeamId);
        Need(said->Info, ErrorCode::ArgumentErr);
    }
    Tell(player.Game(), player, Line(player, request.ChatEnv, said));
    LetNeighboursAnswer(player, request.ChatEnv, said->Text);
});

// For journeys: lets a neighbour say something to the player alone.
const Order sWhisper("whisper", [](Player& player, const std::string& text) {
    Whisper(NeighbourAt(player.server, 0), player, Words(text));
});

void Notify(Player& hearer, int row, const std::vector<std::string>& words, int item) {
    const auto& wishes = hearer.State<Msg::L2C_SettingInfo>().ChatSetting;
    if (wishes && !wishes->ReceiveSystemMsg) return;
    hearer.Send<L2C_RspSystemMessageCommand>([&](auto& message) {
        message.MessageId = row;
        message.Args = words;
        if (!item) return;
        message.Item = std::make_shared<Msg::Item>();
        message.Item->ItemId = item;
    });
}

// For journeys: shows a system message. "16,hero 106105" is a row of SystemMessageBase, words for its text, and an
// item.
const Order sNotice("notice", [](Player& player, const std::string& what) {
    const Wording notice(what);
    Notify(player, notice.row, notice.arguments, notice.goods.empty() ? 0 : notice.goods.front().id);
});

}  // namespace

void Announce(Player& player, int row, const std::string& what) {
    for (Player* hearer : player.server.Playing(player.Game()))
        Notify(*hearer, row, {player.Character().Name, what}, 0);
}

void AnnounceToAll(Server& server, int row, const std::vector<std::string>& words) {
    for (const auto& game : server.Games())
        for (Player* hearer : server.Playing(game.id)) Notify(*hearer, row, words, 0);
}

}  // namespace practice
