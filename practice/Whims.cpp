#include "practice/Whims.h"

#include <random>

#include "framework/messages/MessageType.h"
#include "practice/Clock.h"
#include "practice/Orders.h"
#include "practice/Results.h"
#include "practice/Server.h"

namespace practice {

namespace {

using std::chrono::milliseconds;

// Apart from Random, so that a seeded run stays the same.
size_t Roll(size_t sides) {
    static std::mt19937 sChance{static_cast<unsigned>(Random(0, std::numeric_limits<int>::max()))};
    return std::uniform_int_distribution<size_t>(0, sides - 1)(sChance);
}

constexpr Msg::ErrorCode kCodes[]{Msg::ErrorCode::Fail,       Msg::ErrorCode::ArgumentErr,
                                  Msg::ErrorCode::PackIsFull, Msg::ErrorCode::Insufficient,
                                  Msg::ErrorCode::CanNotUse,  Msg::ErrorCode::Levellimit};

// Orders, and what they are about.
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
    server.Later(milliseconds(Roll(kLongest)), [&server] {
        if (!server.whims.busy) return;
        StayBusy(server);
        const auto& [order, what] = kNews[Roll(std::size(kNews))];
        for (const auto& game : server.Games())
            for (Player* player : server.Playing(game.id)) Order::All().at(order)(*player, what);
    });
}

const Order sWhims("whims", [](Player& player, const std::string& what) {
    Whims& whims = player.server.whims;
    const bool wasBusy = whims.busy;
    const auto has = [&](std::string_view whim) { return what.find(whim) != what.npos; };
    whims = {has("slow"), has("stern"), has("late"), has("bare"), has("busy"), has("twice"), has("shaky")};
    if (whims.busy && !wasBusy) StayBusy(player.server);
});

void Strip(Msg::Message& message) {
    for (const Msg::Field& field : message.GetType().fields) {
        if (field.kind == Msg::FieldKind::Message && Roll(10) == 0)
            Msg::WriteField(message, field.name, std::shared_ptr<Msg::Message>());
        for (size_t index = 0; field.messages && index < Msg::CountField(message, field.name); ++index) {
            const auto part = Msg::ReadField(message, field.name, index);
            if (const auto& inner = std::get<std::shared_ptr<Msg::Message>>(part)) Strip(*inner);
        }
    }
}

}  // namespace

milliseconds Whims::Delay() const { return milliseconds(slow ? Roll(1000) : 0); }

bool Whims::Breaks() const { return shaky && Roll(400) == 0; }

// What tells of a state can be heard twice. A run and its fights are told step by step.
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
    if (!bare) return body;
    const auto copy = message.GetType().Make();
    copy->MergeFrom(body);
    Strip(*copy);
    body.clear();
    copy->WriteTo(body);
    return body;
}

void MayRefuse(const Player& player) {
    if (player.server.whims.stern && Roll(4) == 0) Refuse(static_cast<int32_t>(kCodes[Roll(std::size(kCodes))]));
}

}  // namespace practice
