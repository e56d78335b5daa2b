#include "clock/HeartBeatController.h"

#include <gmock/gmock.h>

#include "framework/commands/SendCommand.h"
#include "framework/net/NetworkManager.h"
#include "protocol/HeartBeatCommands.h"
#include "startup/basics/Spans.h"
#include "startup/basics/TimeHelper.h"
#include "support/GameFixture.h"
#include "support/LoopbackServer.h"
#include "tables/catalogue/Tasks.h"
#include "tools/tables/TablePacker.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kNoon = 1'700'049'600'000;  // 2023-11-15 12:00

class HeartBeat : public GameFixture {
protected:
    HeartBeatController& clock() { return Game::Get<HeartBeatController>(); }
    void Pass(int seconds) {
        while (seconds-- > 0) Frame(1);
    }
    void Connect(LoopbackServer& server) {
        Game::NetworkMgr().ConnectServer(1, "127.0.0.1", server.Port());
        ASSERT_TRUE(server.Accept());
        ASSERT_TRUE(Until([&] { return SendCommand<C2L_ReqGameServerTimeClock>(); }));
        Game::EventMgr().Subscribe<ServiceDisConnectEventArgs>([&] { told += "lost"; });
    }
    std::string told;
};

}  // namespace

TEST_F(HeartBeat, CarriesTheServersTimeOn) {
    clock().ResetGameTime(1'999);
    EXPECT_EQ(HeartBeatController::MSecond(), 1'999);
    EXPECT_EQ(HeartBeatController::Second(), 1);
    clock().ResetGameTime(kNoon);
    Frame();
    EXPECT_GE(HeartBeatController::MSecond(), kNoon);
    EXPECT_LT(HeartBeatController::MSecond(), kNoon + 5'000);
}

TEST_F(HeartBeat, AsksEveryFifteenRealSeconds) {
    LoopbackServer server;
    Connect(server);
    EXPECT_EQ(server.Receive(4), Bytes({0, 2, 16, 3}));

    clock();
    Pass(14);
    clock().DebugStopHeart = true;
    Pass(2);
    clock().DebugStopHeart = false;
    Pass(10);
    Pass(4);
    EXPECT_EQ(server.Receive(4), Bytes({0, 2, 16, 3}));

    Pass(14);
    server.Send(Bytes({0, 6, 16, 4, 8, 0xD0, 0x8C, 0x01}));  // the server's time: 18,000 ms
    ASSERT_TRUE(
        Until([&] { return HeartBeatController::MSecond() >= 17'000 && HeartBeatController::MSecond() < kNoon; }));
    Pass(14);  // no request yet: the client waits fifteen seconds after the last answer
    Game::NetworkMgr().DisconnectServer(1);
    EXPECT_EQ(server.Receive(4), "");
}

TEST_F(HeartBeat, TakesASilentServerForLost) {
    LoopbackServer server;
    Connect(server);
    clock();
    Pass(15);
    server.Send(Bytes({0, 6, 16, 4, 8, 0xD0, 0x8C, 0x01}));
    ASSERT_TRUE(
        Until([&] { return HeartBeatController::MSecond() >= 17'000 && HeartBeatController::MSecond() < kNoon; }));
    for (int beat = 0; beat < 2; ++beat) Pass(15);
    Frame();
    EXPECT_EQ(told, "");
    Pass(15);
    Frame();
    EXPECT_EQ(told, "lost");
    EXPECT_FALSE(SendCommand<C2L_ReqGameServerTimeClock>());
}

// A client that has left a silent server is not told that its connection is lost.
TEST_F(HeartBeat, LosesNoServerThatWasGivenUp) {
    LoopbackServer server;
    Connect(server);
    clock();
    Pass(31);
    Game::NetworkMgr().DisconnectServer(1);
    Pass(60);
    EXPECT_EQ(told, "");
}

// A minute without frames, as while the player uses another application, doesn't count as the server's silence.
TEST_F(HeartBeat, AGapBetweenFramesIsNoSilence) {
    LoopbackServer server;
    Connect(server);
    clock();
    server.Receive(4);
    Pass(30);
    server.Receive(8);
    for (int gap = 0; gap < 3; ++gap) {
        Frame(60);
        EXPECT_EQ(server.Receive(4), Bytes({0, 2, 16, 3})) << "it is asked at once, and";
        Pass(10);
    }
    EXPECT_EQ(told, "");
    EXPECT_TRUE(SendCommand<C2L_ReqGameServerTimeClock>());
    EXPECT_EQ(server.Receive(4), Bytes({0, 2, 16, 3})) << "only once";
}

TEST_F(HeartBeat, RunsWhatIsTiedToATime) {
    clock().AddHandle(int64_t{0}, [&] { told += "never"; });  // an int64_t is a time, not the number of a module
    clock().AddHandle(kNoon + kHour, [&] { told += "c"; });
    clock().AddHandle(kNoon + kHour / 2, [&] { told += "b"; });
    clock().ResetGameTime(kNoon);
    clock().AddHandle(kNoon - 1, [&] { told += "never"; });
    clock().AddHandle(kNoon + 1, [&] { told += "a"; });  // earlier than all actions so far
    clock().AddHandle(kNoon + 1, [&] { told += "a"; });
    clock().ResetGameTime(kNoon);
    EXPECT_TRUE(Until([&] { return told == "aa"; }));
    clock().ResetGameTime(kNoon + kHour);
    Frame();
    EXPECT_EQ(told, "aabc");
    Frame();
    EXPECT_EQ(told, "aabc");
}

TEST_F(HeartBeat, RunsWhatIsTiedToTheHoursOfAModule) {
    constexpr int hour = 5;
    auto& modules = ModuleBaseManager::instance();
    ASSERT_TRUE(modules.Load(TablePacker::Pack(modules, R"([{"id": 3, "refresh": [5, 9]}])")));

    clock().AddHandle(-1, [&] { told += "never"; });
    clock().AddHandle(3, [&] { told += "a"; });
    clock().AddHandle(3, [&] { told += "b"; });                 // several features may use one module
    const int64_t before = kNoon + ((hour + 11) % 24) * kHour;  // the hour before the module's hour
    clock().ResetGameTime(before);
    clock().ResetGameTime(before + kHour);  // the next frame still runs the actions of this hour
    Frame();
    EXPECT_EQ(told, "ab");
    Frame();
    EXPECT_EQ(told, "ab");

    // After a phone has slept past the module's hour, the hour's actions run once.
    clock().ResetGameTime(before + kHour);
    clock().ResetGameTime(before + 7 * kHour);
    Frame();
    EXPECT_EQ(told, "abab");

    // The actions also run if the connection breaks just before the module's hour, and the server's next time comes
    // after it has begun.
    clock().ResetGameTime(before + kHour - 60'000);
    clock().Reset();
    clock().AddHandle(3, [&] { told += "c"; });
    Frame();
    clock().ResetGameTime(before + kHour);
    Frame();
    EXPECT_EQ(told, "ababc");
}

}  // namespace VurHotfixRunTime
