#pragma once
#include "engine/RealWait.h"
#include "framework/commands/CommandHelper.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/NetworkManager.h"
#include "support/LoopbackServer.h"
#include "support/WindowFixture.h"

// Runs the game, with the test in place of its servers.
//
//   Say<L2C_MailList>([](auto& message) { message.Mails.push_back(...); });
//   EXPECT_EQ(Asked<C2L_ReadMail>().MailId, 7);              // after Connect()
class ServerFixture : public WindowFixture {
protected:
    void TearDown() override {
        using namespace VurHotfixRunTime;
        for (const auto type : {EServerType::Platform, EServerType::Game})
            Game::NetworkMgr().DisconnectServer(static_cast<int>(type));
        engine::RealWait::Expect({});  // unanswered requests wait no longer: no server will answer
        Frame();
        WindowFixture::TearDown();
    }

    template <class Command>
    static constexpr int kOpcode = Command::kFirst << 8 | Command::kSecond;

    // Hands a message to its handlers at once, without running a frame: another message may follow in the same frame.
    template <class Command>
    static void Deliver(const std::function<void(typename Command::Message&)>& fill = {}) {
        typename Command::Message message;
        if (fill) fill(message);
        std::string bytes{static_cast<char>(Command::kFirst), static_cast<char>(Command::kSecond)};
        message.WriteTo(bytes);
        VurHotfixRunTime::BufferReader reader(bytes);
        EXPECT_TRUE(VurHotfixRunTime::CommandHelper::Process(reader));
    }
    // Delivers a message, and lets a frame pass: then the windows show it.
    template <class Command>
    static void Say(const std::function<void(typename Command::Message&)>& fill = {}) {
        Deliver<Command>(fill);
        Frame();
    }

    void Connect(VurHotfixRunTime::EServerType type = VurHotfixRunTime::EServerType::Game) {
        using namespace VurHotfixRunTime;
        bool isConnected = false;
        Game::EventMgr().Subscribe<ServiceConnectSucceedEventArgs>([&] { isConnected = true; });
        Game::NetworkMgr().ConnectServer(static_cast<int>(type), "127.0.0.1", server.Port());
        ASSERT_TRUE(server.Accept());
        ASSERT_TRUE(Until([&] { return isConnected; }));
        Game::EventMgr().Unsubscribe<ServiceConnectSucceedEventArgs>();
    }
    // Returns the next request, which has to be of this kind; requests for the time are skipped.
    template <class Command>
    typename Command::Message Asked() {
        constexpr int kTime = 16 << 8 | 3;
        typename Command::Message message;
        auto [opcode, body] = NextRequest();
        while (opcode == kTime && kOpcode<Command> != kTime) std::tie(opcode, body) = NextRequest();
        EXPECT_EQ(opcode, kOpcode<Command>);
        EXPECT_TRUE(message.MergeFrom(body));
        return message;
    }
    // Returns the next request of this kind, and skips all others before it.
    template <class Command>
    typename Command::Message Sent() {
        typename Command::Message message;
        auto [opcode, body] = NextRequest();
        while (opcode && opcode != kOpcode<Command>) std::tie(opcode, body) = NextRequest();
        EXPECT_EQ(opcode, kOpcode<Command>);
        EXPECT_TRUE(message.MergeFrom(body));
        return message;
    }
    // Returns the next request's opcode and message; 0 when none comes.
    std::pair<int, std::string> NextRequest() {
        const std::string head = server.Receive(4);
        if (head.size() < 4) return {};
        const auto number = [&](size_t index) {
            return static_cast<uint8_t>(head[index]) << 8 | static_cast<uint8_t>(head[index + 1]);
        };
        return {number(2), server.Receive(static_cast<size_t>(number(0) - 2))};
    }

    LoopbackServer server;
};
