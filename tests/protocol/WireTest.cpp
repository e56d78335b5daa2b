#include <gmock/gmock.h>

#include "framework/messages/MessageType.h"
#include "protocol/Chat.h"
#include "protocol/CreateRole.h"
#include "protocol/Fight.h"
#include "protocol/HeartBeat.h"
#include "protocol/Items.h"
#include "protocol/LoginCommands.h"
#include "protocol/PVE.h"
#include "protocol/PVECommands.h"
#include "protocol/Setting.h"
#include "protocol/Units.h"

using namespace Msg;
using testing::ElementsAre;

namespace {

std::string Encoded(const Message& message) {
    std::string bytes;
    message.WriteTo(bytes);
    EXPECT_EQ(message.CalculateSize(), bytes.size());
    return bytes;
}

std::string Bytes(std::initializer_list<int> values) { return {values.begin(), values.end()}; }

template <class M>
M Decoded(std::string_view bytes) {
    M message;
    EXPECT_TRUE(message.MergeFrom(bytes));
    return message;
}

}  // namespace

TEST(Wire, LeavesOutDefaults) {
    L2C_SystemMessage message;
    EXPECT_EQ(Encoded(message), "");
    message.Item = std::make_shared<Item>();
    message.Args = {"", "a"};
    EXPECT_EQ(Encoded(message), Bytes({0x12, 0, 0x12, 1, 'a', 0x1A, 0}));  // item and first text: there, but empty
}

TEST(Wire, WritesNegativeNumbersInTenBytes) {
    L2C_ChatMsg message;
    message.RetCode = -1;
    EXPECT_EQ(Encoded(message), "\x08" + std::string(9, '\xFF') + "\x01");
    EXPECT_EQ(Decoded<L2C_ChatMsg>(Encoded(message)).RetCode, -1);
}

TEST(Wire, ReadsNumberListsPackedAndSingly) {
    auto message = Decoded<L2C_ChoseOperationNotify>(Bytes({8, 1, 0x0A, 3, 2, 0xAC, 2, 8, 5, 0x0A, 0}));
    EXPECT_THAT(message.PlayerId, ElementsAre(1, 2, 300, 5));
    EXPECT_EQ(Encoded(message), Bytes({0x0A, 5, 1, 2, 0xAC, 2, 5}));
}

TEST(Wire, MergesARepeatedSubMessageAndKeepsTheLastScalar) {
    // The bytes hold CharacterData twice: level 3 and name "a", then level 4.
    auto message = Decoded<L2C_EnterGame>(Bytes({0x12, 5, 0x1A, 1, 'a', 0x20, 3, 0x12, 2, 0x20, 4, 8, 1, 8, 2}));
    ASSERT_TRUE(message.CharacterData);
    EXPECT_EQ(message.CharacterData->Name, "a");
    EXPECT_EQ(message.CharacterData->Level, 4u);
    EXPECT_EQ(message.Result, 2u);
}

TEST(Wire, PassesOverWhatItDoesNotKnow) {
    std::string unknown =
        Bytes({0x50, 1,                                    // a varint
               0x51, 1,    2, 3,    4,    5,    6, 7,  8,  // eight bytes
               0x52, 2,    1, 2,                           // two bytes, by their length
               0x53, 0x08, 1, 0x5B, 0x5C, 0x54,            // a group with another inside
               0x55, 1,    2, 3,    4,    0x0A, 1, 'x'});  // four bytes; a known field with another type
    EXPECT_EQ(Decoded<L2C_ChatMsg>(unknown + Bytes({8, 7})).RetCode, 7);
}

TEST(Wire, KeepsTheOrderOfMaps) {
    auto message = Decoded<MapRoomData>(Bytes({0x1A, 4, 8, 9, 16, 1, 0x1A, 4, 8, 2, 16, 5, 0x1A, 2, 8, 9, 0x1A, 0}));
    using testing::Pair;
    EXPECT_THAT(message.Direction2RoadID, ElementsAre(Pair(9, 0), Pair(2, 5), Pair(0, 0)));
    EXPECT_EQ(Encoded(message), Bytes({0x1A, 2, 8, 9, 0x1A, 4, 8, 2, 16, 5, 0x1A, 0}));
}

TEST(Wire, KeepsEnumeratorsItDoesNotKnow) {
    auto message = Decoded<BuffReport>(Bytes({0x18, 77}));
    EXPECT_EQ(int(message.Type), 77);
    EXPECT_EQ(Encoded(message), Bytes({0x18, 77}));
}

// Times so far ahead that they mean "never" are limited, so that sums with them don't overflow.
TEST(Wire, TimesStayWhereTheyCanBeReckonedWith) {
    constexpr int64_t kNow = 1'800'000'000'000, kMost = std::numeric_limits<int64_t>::max();
    for (const auto& [sent, least, most] : {std::tuple{kMost, kNow, kNow + (int64_t{1} << 31) * 1000},
                                            {-kMost, int64_t{-1}, int64_t{-1}},
                                            {kNow, kNow, kNow}}) {
        L2C_GameServerTimeClock clock;
        clock.ServerTime = sent;
        const int64_t read = Decoded<L2C_GameServerTimeClock>(Encoded(clock)).ServerTime;
        EXPECT_GE(read, least) << sent;
        EXPECT_LE(read, most) << sent;
    }
    CharacterData character;
    character.PlayerId = kMost;
    EXPECT_EQ(Decoded<CharacterData>(Encoded(character)).PlayerId, kMost);
}

TEST(Wire, RefusesWhatIsNoMessage) {
    const std::string broken[] = {
        Bytes({8}),                                                    // a field without a value
        Bytes({8, 0x80}),                                              // half a value
        Bytes({8, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255}),  // a value without end
        Bytes({0, 1}),                                                 // field 0
        Bytes({0x12, 5, 'a'}),                                         // a text longer than the bytes left
        Bytes({0x12, 255, 255, 255, 255, 255, 255, 255, 255, 255, 1}),
        Bytes({0x54}),        // the end of a group that never began
        Bytes({0x53, 8, 1}),  // a group without end
        Bytes({0x53, 0x5C}),  // another group's end
        Bytes({0x56}),        // no such wire type
    };
    for (auto& bytes : broken) EXPECT_FALSE(L2C_SystemMessage().MergeFrom(bytes)) << testing::PrintToString(bytes);
}

TEST(Wire, BoundsTheDepth) {
    auto nested = [](int depth) {
        BuffReport outermost;
        for (int i = 0; i < depth; i++) {
            auto inner = std::make_shared<BuffReport>(std::move(outermost));
            outermost = {};
            outermost.EffectReport = {inner};
        }
        return Encoded(outermost);
    };
    EXPECT_TRUE(BuffReport().MergeFrom(nested(64)));
    EXPECT_FALSE(BuffReport().MergeFrom(nested(65)));
    EXPECT_FALSE(BuffReport().MergeFrom(std::string(100'000, '\x7B')));  // groups nested too deeply
}

TEST(MessageFields, AreReadAndWrittenByName) {
    L2C_SystemMessage message;
    EXPECT_TRUE(WriteField(message, "MessageId", 12.0));
    EXPECT_FALSE(WriteField(message, "MessageId", 12.5));
    EXPECT_FALSE(WriteField(message, "MessageId", int64_t(1) << 40));
    EXPECT_FALSE(WriteField(message, "MessageId", std::string("12")));
    EXPECT_FALSE(WriteField(message, "Nothing", true));
    EXPECT_EQ(std::get<int64_t>(ReadField(message, "MessageId")), 12);

    EXPECT_TRUE(WriteField(message, "Args", std::string("a"), 0));
    EXPECT_FALSE(WriteField(message, "Args", std::string("c"), 2));
    EXPECT_EQ(CountField(message, "Args"), 1u);
    EXPECT_EQ(ReadField(message, "Args", 1), FieldValue());

    std::shared_ptr<Message> item = FindMessageType("Item")->Make();
    EXPECT_TRUE(WriteField(*item, "ItemId", int64_t(5)));
    EXPECT_TRUE(WriteField(message, "Item", item));
    EXPECT_FALSE(WriteField(message, "Item", std::make_shared<NorAttr>()));
    EXPECT_EQ(message.Item->ItemId, 5);
    EXPECT_EQ(message.ToJson(), R"({"MessageId":12,"Args":["a"],"Item":{"ItemId":5}})");
}

TEST(MessageFields, SecretsStayOutOfLogs) {
    C2L_Login login;
    login.Account = "hero\xFF";
    login.Password = "open sesame";
    EXPECT_EQ(login.ToJson(), "{\"Account\":\"hero\xEF\xBF\xBD\",\"Password\":\"***\"}");
}

TEST(Commands, NoOpcodeIsBoundTwice) {
    std::map<std::pair<int, int>, std::string_view> names;
    for (auto& table : VurHotfixRunTime::CommandRegistration::All()) {
        for (auto& command : table) {
            auto [other, isNew] = names.try_emplace({command.first, command.second}, command.name);
            EXPECT_TRUE(isNew) << command.name << " and " << other->second << " share an opcode";
            EXPECT_EQ(command.make()->Body()->GetType().name, command.message);
        }
    }
    EXPECT_GT(names.size(), 800u);
    EXPECT_EQ((names[{5, 2}]), "L2C_PveBattleCommand");
}
