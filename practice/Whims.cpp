#include "practice/Whims.h"

#include <random>

#include "framework/messages/MessageType.h"
#include "practice/Clock.h"
#include "practice/Orders.h"
#include "practice/Results.h"
#include "practice/Server.h"
#include "protocol/Build.h"

namespace practice {

namespace {

using std::chrono::milliseconds;

// Returns a random number below `sides`. Its own generator leaves the numbers that Random gives for a seed unchanged.
size_t Roll(size_t sides) {
    static std::mt19937 sChance{static_cast<unsigned>(Random(0, std::numeric_limits<int>::max()))};
    return std::uniform_int_distribution<size_t>(0, sides - 1)(sChance);
}

constexpr ErrorCode kCodes[]{ErrorCode::Fail,         ErrorCode::ArgumentErr, ErrorCode::PackIsFull,
                             ErrorCode::Insufficient, ErrorCode::CanNotUse,   ErrorCode::Levellimit};

// Orders (Orders.h) that the server gives itself under the whim "busy", each with its value.
constexpr std::pair<const char*, const char*> kNews[]{
    {"mail", "18,hero+106105-3"},
    {"mail", "21,x"},
    {"notice", "16,hero+106105"},
    {"tasks", ""},
    {"gift", "2-30"},
    {"coupons", "1"},
    {"give", "101001-10"},
    {"errands", "1"},
    {"friend", "1"},
    {"friend", "3"},
    {"invite", ""},
    {"whisper", "在吗？"},
};

void StayBusy(Server& server) {
    constexpr size_t kLongest = 3000;
    server.DoLater(milliseconds(Roll(kLongest)), [&server] {
        if (!server.whims.busy) return;
        StayBusy(server);
        const auto& [order, what] = kNews[Roll(std::size(kNews))];
        for (const auto& game : server.Games())
            for (Player* player : server.Playing(game.id)) Order::All().at(order)(*player, what);
    });
}

void StallAgain(Server& server) {
    server.CallLater(milliseconds(300 + Roll(4000)), [&server] {
        if (!server.whims.stall) return;
        const milliseconds time(2000 + Roll(10'000));
        server.Stall(time);
        server.CallLater(time, [&server] { StallAgain(server); });
    });
}

const Order sWhims("whims", [](Player& player, const std::string& what) { SetWhims(player.server, what); });

// Fields that clients can do without: they know the value, or don't show it.
constexpr std::pair<std::string_view, std::string_view> kNeedless[]{
    {"L2C_ArenaCount", "RefreshTime"},
    {"L2C_ArenaSelfInfo", "RefreshTime"},
    {"L2C_ArenaSettle", "OldRank"},
    {"L2C_CheckPointStart", "Checkpoint"},
    {"L2C_ChoseOperationResult", "OperInfo"},
    {"L2C_CreateRole", "Role"},
    {"L2C_DailyChallengeInfo", "UpdateTime"},
    {"L2C_DailyTaskReward", "UpdateTime"},
    {"L2C_DailyTowerInfo", "HadPlay"},
    {"L2C_DailyTowerInfo", "ExtraId"},
    {"L2C_EquipInlay", "Success"},
    {"L2C_GuildMemberModify", "OfflineTime"},
    {"L2C_NoticeAttrTestResult", "IsFinish"},
    {"L2C_NoticeEndFight", "ResultType"},
    {"L2C_OrnamentBatchWash", "Rid"},
    {"L2C_OrnamentIntensify", "Success"},
    {"L2C_OrnamentWash", "Success"},
    {"L2C_PlantDel", "ManorPlayerId"},
    {"L2C_PveBattleFast", "IsFinish"},
    {"L2C_PveBattleFast", "TimeStamp"},
    {"L2C_PveBattleFast", "InterfaceStatus"},
    {"L2C_PveBattleFast", "IsAbyss"},
    {"L2C_PvpSetMode", "SetMode"},
    {"L2C_PvpSettle", "PreSegmentLv"},
    {"L2C_PvpUIInfo", "TickCount"},
    {"L2C_RetinueCharacterChange", "Cid"},
    {"L2C_RetinueListUpdate", "SrcIdx"},
    {"L2C_RetinueSkillTraining", "RId"},
    {"L2C_RetinueSkillTraining", "SkillId"},
    {"L2C_TeamJudgeAsk", "PlayerId"},
    {"L2C_TeamJudgeInfoUpdate", "LeaderName"},
    {"L2C_TeamJudgeInfoUpdate", "CheckPoint"},
    {"L2C_TreasureMixBatch", "MixBatchType"},
    {"RankedPlayer", "Plv"},
    {"RankedPlayer", "NorAttr"},
    {"StartReport", "OwnerUUID"},
    {"TeamJudgeListInfo", "EndTime"},
    {"TeamJudgeMatchInfo", "IsHuman"},
    {"TowerSettleInfo", "Isfollow"},
    {"TransferInfoItem", "LimitLv"},
    {"TransferInfoItem", "EquipLv"},
};

void Shorten(Msg::Message& message) {
    for (const auto& [type, field] : kNeedless)
        if (type == message.GetType().name)
            Msg::WriteField(message, field, Msg::ReadField(*message.GetType().Make(), field));
    if (auto* tavern = dynamic_cast<Msg::RestaurantInfo*>(&message))
        for (auto* counts : {&tavern->Counts, &tavern->EatTimes})
            while (!counts->empty() && counts->back() == 0) counts->pop_back();
}

void Strip(Msg::Message& message, const Whims& whims) {
    if (whims.terse) Shorten(message);
    for (const Msg::Field& field : message.GetType().fields) {
        if (whims.bare && field.kind == Msg::FieldKind::Message && Roll(10) == 0)
            Msg::WriteField(message, field.name, std::shared_ptr<Msg::Message>());
        for (size_t index = 0; field.messages && index < Msg::CountField(message, field.name); ++index) {
            const auto part = Msg::ReadField(message, field.name, index);
            if (const auto& inner = std::get<std::shared_ptr<Msg::Message>>(part)) Strip(*inner, whims);
        }
    }
}

}  // namespace

void SetWhims(Server& server, const std::string& what) {
    Whims& whims = server.whims;
    const bool wasBusy = whims.busy, wasStalling = whims.stall;
    const auto has = [&](std::string_view whim) { return what.find(whim) != what.npos; };
    const bool staysMute = whims.mute;
    whims = {has("slow"), has("stern"), has("late"),  has("bare"), has("terse"), has("zero"),
             has("busy"), has("twice"), has("shaky"), has("deaf"), has("mute"),  has("stall")};
    whims.mute |= staysMute;
    if (whims.busy && !wasBusy) StayBusy(server);
    if (whims.stall && !wasStalling) StallAgain(server);
}

milliseconds Whims::Delay() const { return milliseconds(slow ? Roll(1000) : 0); }

bool Whims::Breaks() const { return shaky && Roll(400) == 0; }
bool Whims::Ignores() const { return deaf && Roll(8) == 0; }

// Says whether a message is sent twice: news of states sometimes, steps of runs and fights never.
bool Whims::Repeats(uint8_t module, const Msg::Message& message) const {
    constexpr uint8_t kRun = 5, kFight = 6;
    constexpr std::string_view kWords[]{"Notify", "Notice", "Update", "Modify"};
    const std::string_view name = message.GetType().name;
    const bool isNews = std::ranges::any_of(kWords, [&](auto word) { return name.find(word) != name.npos; });
    return twice && isNews && module != kRun && module != kFight && Roll(4) == 0;
}

std::string Whims::Write(const Msg::Message& message) const {
    std::string body;
    message.WriteTo(body);
    if (!bare && !terse) return body;
    const auto copy = message.GetType().Make();
    copy->MergeFrom(body);
    Strip(*copy, *this);
    body.clear();
    copy->WriteTo(body);
    return body;
}

void RefuseAtTimes(const Player& player) {
    if (player.server.whims.stern && Roll(4) == 0) Refuse(kCodes[Roll(std::size(kCodes))]);
}

void RefuseAtTimes(const Player& player, const CommandInfo& request) {
    const CommandInfo* answer = AnswerTo(request);
    if (!answer) return;
    try {
        RefuseAtTimes(player);
    } catch (Refusal& refusal) {
        const auto reply = answer->make()->Body()->GetType().Make();
        for (const Msg::Field& field : reply->GetType().fields) {
            const bool isCode = field.name == "RetCode" || field.name == "Result";
            if (!isCode || (field.kind != Msg::FieldKind::Int32 && field.kind != Msg::FieldKind::UInt32)) continue;
            Msg::WriteField(*reply, field.name, int64_t{refusal.code});
            refusal.first = answer->first;
            refusal.second = answer->second;
            refusal.reply = reply;
            throw;
        }
    }
}

}  // namespace practice
