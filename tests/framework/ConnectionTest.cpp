// Tests the connection over real sockets, against a server that does what servers should not.
#include <gmock/gmock.h>

#include <atomic>
#include <random>
#include <thread>

#include "Messages.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/NetworkManager.h"
#include "startup/log/LoggerBehavior.h"
#include "support/GameFixture.h"
#include "support/LoopbackServer.h"

namespace VurHotfixRunTime {

// Keeps the notes that arrive, one by one.
class InboxController final : public ControllerBase {
public:
    std::vector<int> arrived;

private:
    struct Replies;
};

struct InboxController::Replies {
    static inline const Handlers sAll{
        On<L2C_WriteNote>{[](InboxController& me, const auto& reply) { me.arrived.push_back(reply.MessageId); }}};
};

namespace {

using testing::ElementsAre;

// Puts the length of the body before it, high byte first and without counting its own two bytes:
// Note(5) becomes 0, 4, 200, 2, 8, 5. Two bytes can state at most 65535.
std::string Packet(std::string_view body) {
    return Bytes({static_cast<int>(body.size() >> 8), static_cast<int>(body.size() & 255)}).append(body);
}
// The number goes out as a single varint byte, so it has to stay below 128.
std::string Note(int number) { return Packet(Bytes({200, 2, 8, number})); }

class Connection : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        // The three handlers add to one string in the order in which the events come, so "+-"
        // means one success, then one loss and nothing else.
        Game::EventMgr().Subscribe<ServiceConnectSucceedEventArgs>([&] { told += "+"; });
        Game::EventMgr().Subscribe<ServiceConnectFailedEventArgs>([&] { told += "?"; });
        Game::EventMgr().Subscribe<ServiceDisConnectEventArgs>([&] { told += "-"; });
    }
    // Starts the record afresh, so a test that connects twice compares only what came since the
    // last call. It returns void because ASSERT_TRUE leaves the function in which it stands.
    void Connect(LoopbackServer& to) {
        told.clear();
        Game::NetworkMgr().ConnectServer(1, "127.0.0.1", to.Port());
        ASSERT_TRUE(to.Accept());
        ASSERT_TRUE(Told("+"));
    }
    bool Told(std::string_view what) {
        return Until([&] { return told == what; });
    }
    bool Arrived(size_t count) {
        // Several notes may come between two looks, so this accepts more than asked; the tests
        // then compare the exact list.
        return Until([&] { return arrived().size() >= count; });
    }
    std::vector<int>& arrived() { return Game::Get<InboxController>().arrived; }

    LoopbackServer server;
    std::string told;  // + connected, ? failed, - lost
};

}  // namespace

TEST_F(Connection, CutsFramesHoweverTheyArrive) {
    Connect(server);
    server.Send(Note(1) + Note(2));
    for (const char byte : Note(3)) {
        server.Send({&byte, 1});
        Frame();
    }
    // The body has 8 + 0xFFF5 = 65533 bytes, the longest length accepted here; 65534 already ends
    // a connection in a later test. The bytes 0xF5, 0xFF, 3 are the varint of 0xFFF5: 117 + 127 *
    // 128 + 3 * 16384 = 65525.
    const std::string largest = Packet(Bytes({200, 2, 8, 4, 18, 0xF5, 0xFF, 3}) + std::string(0xFFF5, 'x'));
    server.Send(largest.substr(0, 40'000));
    // The end of one frame and the whole of the next go out in one call, so what follows a
    // finished frame must be kept.
    server.Send(largest.substr(40'000) + Note(5));
    ASSERT_TRUE(Arrived(5));
    EXPECT_THAT(arrived(), ElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(told, "+");
}

TEST_F(Connection, ShowsWhatArrivesOnTheLogPanel) {
    // The panel is there before the connection, so the single line expected below also shows that
    // connecting adds none.
    const auto* panel = engine::Node::Create("LogPanel")->Add<LoggerBehavior>();
    Connect(server);
    server.Send(Note(1));
    ASSERT_TRUE(Arrived(1));
    ASSERT_EQ(panel->Lines().size(), 1u);
    EXPECT_THAT(panel->Lines().front().message, testing::HasSubstr("L2C_WriteNote"));
}

TEST_F(Connection, DropsBrokenFramesAndKeepsTheRest) {
    Connect(server);
    // Between the notes come an empty body, half an opcode, an unknown opcode and a message cut
    // off after its tag. Their lengths are true, so the start of the next frame is still known and
    // the connection can go on.
    server.Send(Note(1) + Packet("") + Packet("a") + Packet(Bytes({99, 99})) + Packet(Bytes({200, 2, 8})) + Note(2));
    ASSERT_TRUE(Arrived(2));
    EXPECT_THAT(arrived(), ElementsAre(1, 2));
    EXPECT_EQ(told, "+");
}

TEST_F(Connection, ALengthThatCannotBeTrueEndsIt) {
    for (const int low : {254, 255}) {
        Connect(server);
        // The length says 65534 or 65535, but two bytes follow. The connection has to end on the
        // length alone, without waiting for the rest.
        server.Send(Note(1) + Bytes({255, low, 200, 2}));
        EXPECT_TRUE(Told("+-"));
    }
    EXPECT_THAT(arrived(), ElementsAre(1, 1));
}

TEST_F(Connection, TellsItsLossOnceAndWhatCameBefore) {
    Connect(server);
    // The second note breaks off after its length and the first byte of its opcode.
    server.Send(Note(1) + Note(2).substr(0, 3));
    server.Drop();
    EXPECT_TRUE(Told("+-"));
    // There is no waiting here: once the loss is told, the whole note before it must have been
    // handled.
    EXPECT_THAT(arrived(), ElementsAre(1));
    EXPECT_FALSE(SendCommand<C2L_WriteNote>());
    Frame();
    EXPECT_EQ(told, "+-");
    Connect(server);
    EXPECT_TRUE(SendCommand<C2L_WriteNote>());
    EXPECT_EQ(server.Receive(4), Bytes({0, 2, 200, 1}));
}

TEST_F(Connection, TellsAFailedConnect) {
    const int port = server.Port();
    server.Close();
    Game::NetworkMgr().ConnectServer(1, "127.0.0.1", port);
    EXPECT_TRUE(Told("?"));
    Game::NetworkMgr().ConnectServer(1, "no such place", port);
    EXPECT_TRUE(Told("??"));
}

TEST_F(Connection, EndedOnPurposeTellsNothing) {
    Connect(server);
    EXPECT_TRUE(SendCommand<C2L_WriteNote>());
    Game::NetworkMgr().DisconnectServer(1);
    Game::NetworkMgr().DisconnectServer(1);
    // Asks for one byte more than the four sent, so the answer also shows that the stream ended
    // after them.
    EXPECT_EQ(server.Receive(5), Bytes({0, 2, 200, 1}));  // the sent command still goes out before the connection ends
    LoopbackServer next;
    Connect(server);
    // The same id is still connected, so this replaces the old connection: "++" has no "-" in
    // between, and the old server then receives nothing more.
    Game::NetworkMgr().ConnectServer(1, "127.0.0.1", next.Port());
    ASSERT_TRUE(next.Accept());
    EXPECT_TRUE(Told("++"));
    EXPECT_EQ(server.Receive(1), "");
}

TEST_F(Connection, ReadsNoMoreThanTheGameCanHandle) {
    Connect(server);
    constexpr size_t chunk = 1 << 20, most = 64;  // the system's own buffers hold a few megabytes
    std::atomic<size_t> taken = 0;
    std::thread talker([&] {
        // Whole packets are added until the text reaches a megabyte, so it ends on a frame
        // boundary and can be sent again and again as one valid stream.
        const std::string notes = [] {
            std::string text;
            while (text.size() < chunk) text += Packet(Bytes({200, 2, 8, 1, 18, 0x80, 8}) + std::string(1024, 'x'));
            return text;
        }();
        for (size_t count = 0; count < most; ++count, ++taken) server.Send(notes);
    });
    // No frame runs during this sleep, so no note is handled. The client must stop reading, which
    // holds the talker up in Send well before its 64 pieces are out.
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    EXPECT_LT(taken, most / 2);
    EXPECT_TRUE(Arrived(100));  // the notes still arrive: nothing is lost
    // This comes before the join because the talker may still wait in Send for room. The checks
    // above are EXPECT, not ASSERT: leaving early would destroy a thread that is not joined and
    // end the program.
    Game::NetworkMgr().DisconnectServer(1);
    talker.join();
}

TEST_F(Connection, WaitsForAPeerThatReadsSlowly) {
    Connect(server);
    C2L_WriteNote note;
    note.Data->Args.push_back(std::string(60'000, 'x'));
    constexpr size_t count = 200;
    // About 12 MB are handed over before the server reads anything, and still each call has to
    // succeed.
    for (size_t i = 0; i < count; ++i) ASSERT_TRUE(SendCommand(note));
    // Two bytes of length and two of opcode come before the message.
    const size_t size = 4 + note.Data->CalculateSize();
    EXPECT_EQ(server.Receive(count * size).size(), count * size);
    EXPECT_EQ(told, "+");
    // Together the texts now have 66,000 bytes, more than the two length bytes can state.
    note.Data->Args.push_back(std::string(6'000, 'x'));
    EXPECT_FALSE(SendCommand(note));  // the note is longer than a frame may be
}

TEST_F(Connection, PlaysOnThroughAThousandRandomStreams) {
    // The fixed seed gives the same streams on every run, so a failing stream number can be
    // reproduced.
    std::mt19937 random(2026);
    const auto pick = [&](int from, int to) { return std::uniform_int_distribution(from, to)(random); };
    for (int stream = 0; stream < 1000; ++stream) {
        Connect(server);
        std::string bytes;
        for (int part = pick(1, 6); part > 0; --part) {
            std::string body(static_cast<size_t>(pick(0, 60)), 0);
            for (char& byte : body) byte = static_cast<char>(pick(0, 255));
            // About half the bodies get a known opcode, so that random bytes also reach the
            // parsing of the message. One part in five then goes out without a length, which
            // shifts the frame boundaries for all that follows.
            if (pick(0, 1)) body = Bytes({200, 2}) + body;
            bytes += pick(0, 4) ? Packet(body) : body;
        }
        while (!bytes.empty()) {
            const auto cut = static_cast<size_t>(pick(1, 80));
            server.Send(bytes.substr(0, cut));
            bytes.erase(0, cut);
        }
        server.Drop();
        // The client may have ended the connection itself over a bad length, or the server by
        // dropping it; either way one loss is told.
        ASSERT_TRUE(Told("+-")) << "stream " << stream;
    }
    // Some random bodies may have been valid notes, so they are cleared before the last check.
    arrived().clear();
    Connect(server);
    server.Send(Note(9));
    ASSERT_TRUE(Arrived(1));
    EXPECT_THAT(arrived(), ElementsAre(9));
}

}  // namespace VurHotfixRunTime
