#pragma once
#include "engine/RealWait.h"
#include "framework/commands/CommandHelper.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/NetworkManager.h"
#include "protocol/HeartBeatCommands.h"
#include "support/LoopbackServer.h"
#include "support/WindowFixture.h"

// Runs the game, with the test in place of its servers.
//
//   Say<L2C_MailList>([](auto& message) { message.Mails.push_back(...); });
//   EXPECT_EQ(Asked<C2L_ReadMail>().MailId, 7);              // after Connect()
//   EXPECT_THAT(Unread(), IsEmpty());                        // and nothing else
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
        constexpr int kTime = kOpcode<VurHotfixRunTime::C2L_ReqGameServerTimeClock>;
        typename Command::Message message;
        auto [opcode, body] = NextRequest();
        while (opcode == kTime && kOpcode<Command> != kTime) std::tie(opcode, body) = NextRequest();
        EXPECT_EQ(opcode, kOpcode<Command>);
        EXPECT_TRUE(message.MergeFrom(body));
        return message;
    }
    // Skips all requests before the next one of this kind, and returns that one.
    template <class Command>
    typename Command::Message SkipTo() {
        typename Command::Message message;
        auto [opcode, body] = NextRequest();
        while (opcode && opcode != kOpcode<Command>) std::tie(opcode, body) = NextRequest();
        EXPECT_EQ(opcode, kOpcode<Command>);
        EXPECT_TRUE(message.MergeFrom(body));
        return message;
    }
    // Reads all requests that have come by now. Returns those of this kind.
    template <class Command>
    std::vector<typename Command::Message> AllAsked() {
        std::vector<typename Command::Message> messages;
        for (const auto& [opcode, body] : Unread()) {
            if (opcode != kOpcode<Command>) continue;
            EXPECT_TRUE(messages.emplace_back().MergeFrom(body));
        }
        return messages;
    }
    // Reads all requests that have come by now. Returns their opcodes and messages, without the requests for the time.
    std::vector<std::pair<int, std::string>> Unread() {
        using namespace VurHotfixRunTime;
        using End = C2L_ReqLoginServerTimeClock;  // the game never asks a game server for this
        SendCommand<End>();
        std::vector<std::pair<int, std::string>> unread;
        for (auto request = NextRequest(); request.first != kOpcode<End>; request = NextRequest()) {
            if (!request.first) return ADD_FAILURE() << "the client is not connected", unread;
            if (request.first != kOpcode<C2L_ReqGameServerTimeClock>) unread.push_back(std::move(request));
        }
        return unread;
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
