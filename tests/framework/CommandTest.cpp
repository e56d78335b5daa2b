/*
 * Feeds hand-made frames to CommandHelper and checks which controllers hear them, which frames are
 * refused and what bytes a request becomes. A frame is two opcode bytes and a message body;
 * Process reads it, calls the handlers and returns the command, or nothing if the frame is no
 * command. The handlers report through the shared sTold. Commands of module 201 take a second
 * step: BattleController holds them until ProcessCmd2Handler calls the handler of their opcode.
 */
#include <gmock/gmock.h>

#include "Messages.h"
#include "framework/commands/On.h"
#include "support/GameFixture.h"
#include "support/LoopbackServer.h"

namespace VurHotfixRunTime {

namespace {

std::vector<std::string> sTold;
bool sFail = false;

void Tell(const std::string& who, int number) { sTold.push_back(who + std::to_string(number)); }

}  // namespace

// Two classes handle the same command; they register in the reverse order of their names.
class ZebraController final : public ControllerBase {
    static inline const Handlers sAll{
        On<L2C_WriteNote>{[](ZebraController&, const auto& reply) { Tell("zebra", reply.MessageId); }}};
};
class AntController final : public ControllerBase {
    static inline const Handlers sAll{On<L2C_WriteNote>{[](AntController&, const auto& reply) {
        Tell("ant", reply.MessageId);
        if (sFail) throw std::runtime_error("on purpose");
    }}};
};

// Takes all commands of a module; the test then hands them on to the opcode handlers.
class BattleController final : public ControllerBase {
public:
    std::vector<CommandHelper::Command> held;

private:
    struct Replies;
};

// Defined after the class, so BattleController is a complete type where the handlers use its
// members.
struct BattleController::Replies {
    static inline const Handlers sAll{
        OnModule<201>{[](BattleController& me, const CommandHelper::Command& command) { me.held.push_back(command); }},
        On<L2C_NoteBattle>{[](BattleController&, const auto&) { Tell("battle", 0); }}};
};

class Commands : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        // Both variables outlive a test, and the first test leaves sFail set, so without this
        // reset the next one would start with its leftovers.
        sTold.clear();
        sFail = false;
    }
    // The reader ends with this call, so the returned command must not depend on it.
    static CommandHelper::Command Process(std::string frame) {
        BufferReader reader(std::move(frame));
        return CommandHelper::Process(reader);
    }
};

TEST_F(Commands, CallEveryHandlerInTheOrderOfTheirClasses) {
    const auto command = Process(Bytes({200, 2, 8, 5}));
    ASSERT_TRUE(command);
    EXPECT_EQ(static_cast<L2C_WriteNote&>(*command).Data->MessageId, 5);
    EXPECT_THAT(sTold, testing::ElementsAre("ant5", "zebra5"));
    sFail = true;
    EXPECT_TRUE(Process(Bytes({200, 2})));  // a command without a body: each field has its default
    // Two more entries, though the ant throws: it tells first and throws then, and the zebra still
    // has its turn.
    EXPECT_EQ(sTold.size(), 4u);
}

TEST_F(Commands, OfAModuleWithAHandlerGoThereOnly) {
    Process(Bytes({201, 1}));
    EXPECT_TRUE(sTold.empty());
    auto& held = Game::Get<BattleController>().held;
    ASSERT_EQ(held.size(), 1u);
    EXPECT_TRUE(CommandHelper::ProcessCmd2Handler(held[0]));
    EXPECT_THAT(sTold, testing::ElementsAre("battle0"));
}

TEST_F(Commands, DropWhatIsNoCommand) {
    // In turn: nothing, half an opcode, an unknown opcode, a field tag without its value, a text
    // of 200 bytes of which none follow, and the opcode of a request, which is not for receiving.
    for (const std::string& frame : {Bytes({}), Bytes({200}), Bytes({200, 99}), Bytes({200, 2, 8}),
                                     Bytes({200, 2, 18, 200, 1}), Bytes({200, 1, 8, 5})})
        EXPECT_FALSE(Process(frame)) << testing::PrintToString(frame);
    EXPECT_TRUE(sTold.empty());
}

TEST_F(Commands, ARequestIsItsOpcodeAndItsMessage) {
    BufferWriter writer;
    C2L_WriteNote request;
    EXPECT_TRUE(CommandHelper::Serialize(writer, request));
    EXPECT_EQ(writer.Bytes(), Bytes({200, 1}));
    writer.Clear();
    request.Data->MessageId = 300;
    EXPECT_TRUE(CommandHelper::Serialize(writer, request));
    // 300 is 2 * 128 + 44, so the low seven bits go first with the continuation bit, 44 + 128 =
    // 172, and then 2.
    EXPECT_EQ(writer.Bytes(), Bytes({200, 1, 8, 172, 2}));
    L2C_WriteNote response;
    writer.Clear();
    EXPECT_FALSE(CommandHelper::Serialize(writer, response));
    EXPECT_TRUE(writer.Bytes().empty());
}

TEST(Buffer, WritesWhatItReads) {
    BufferWriter writer;
    writer.Write(uint8_t{7}).Write(int16_t{-2}).Write(1.5f).Write(int64_t{1} << 40).Write(std::string(300, 'x'));
    // The numbers before it take 1 + 2 + 4 + 8 = 15 bytes. The length of the text follows, low
    // byte first: 44 + 1 * 256 = 300.
    EXPECT_EQ(writer.Bytes().substr(15, 2), Bytes({44, 1}));

    BufferReader reader(writer.Bytes());
    uint8_t first;
    int16_t second;
    float third;
    int64_t fourth;
    uint16_t length;
    std::string rest;
    // Reading a string looks for no length of its own, so the length is taken first.
    reader.Read(first).Read(second).Read(third).Read(fourth).Read(length).Read(rest);
    EXPECT_EQ(std::tuple(first, second, third, fourth, length), std::tuple(7, -2, 1.5f, int64_t{1} << 40, 300));
    EXPECT_EQ(rest, std::string(300, 'x'));
    EXPECT_THROW(reader.Read(length), std::out_of_range);
    int8_t missing;
    // At the end of the buffer a single signed byte reads as -1, where the longer number above
    // throws.
    reader.Read(missing);
    EXPECT_EQ(missing, -1);
}

}  // namespace VurHotfixRunTime
