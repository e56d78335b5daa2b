#pragma once
#include "engine/system/RealWait.h"
#include "engine/ui/Graphic.h"
#include "framework/CommandHelper.h"
#include "framework/NetworkManager.h"
#include "framework/SendCommand.h"
#include "support/LoopbackServer.h"
#include "support/WindowFixture.h"
#include "ui/boxes/TipsWnd.h"

// The game with its own windows and tables, and the test in place of the game server.
//
//   Say<L2C_MailList>([](auto& message) { message.Mails.push_back(...); });
//   EXPECT_EQ(Asked<C2L_ReadMail>().MailId, 7);              // after Connect()
//   Hear<MailEvents::ListChanged>("list changed");           // then heard tells what was fired, in order
class ServerFixture : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        log->lines.clear();
    }

    void TearDown() override {
        using namespace VurHotfixRunTime;
        Game::WindowsMgr().DestroyWindow<TipsWnd>();
        Game::NetworkMgr().DisconnectServer(static_cast<int>(EServerType::Game));
        engine::RealWait::Expect({});  // no server will answer
        Frame();
        Until([] { return !engine::RealWait::Any(); });  // no load outlives its window
        WindowFixture::TearDown();
    }

    // A message takes the way from its bytes to the handlers.
    template <class Command>
    static void Say(const std::function<void(typename Command::Message&)>& fill = {}) {
        typename Command::Message message;
        if (fill) fill(message);
        std::string bytes{static_cast<char>(Command::kFirst), static_cast<char>(Command::kSecond)};
        message.WriteTo(bytes);
        VurHotfixRunTime::BufferReader reader(bytes);
        EXPECT_TRUE(VurHotfixRunTime::CommandHelper::Process(reader));
    }

    void Connect() {
        using namespace VurHotfixRunTime;
        bool isConnected = false;
        Game::EventMgr().Subscribe<ServiceConnectSucceedEventArgs>([&] { isConnected = true; });
        Game::NetworkMgr().ConnectServer(static_cast<int>(EServerType::Game), "127.0.0.1", server.Port());
        ASSERT_TRUE(server.Accept());
        ASSERT_TRUE(Until([&] { return isConnected; }));
        Game::EventMgr().Unsubscribe<ServiceConnectSucceedEventArgs>();
    }
    // The next request, which has to be this one; the clock may ask for the time in between.
    template <class Command>
    typename Command::Message Asked() {
        constexpr int kOpcode = Command::kFirst << 8 | Command::kSecond, kTime = 16 << 8 | 3;
        typename Command::Message message;
        auto [opcode, body] = NextRequest();
        while (opcode == kTime && kOpcode != kTime) std::tie(opcode, body) = NextRequest();
        EXPECT_EQ(opcode, kOpcode);
        EXPECT_TRUE(message.MergeFrom(body));
        return message;
    }
    // Its opcode and message; 0 when none comes.
    std::pair<int, std::string> NextRequest() {
        const std::string head = server.Receive(4);
        if (head.size() < 4) return {};
        const auto number = [&](size_t index) {
            return static_cast<uint8_t>(head[index]) << 8 | static_cast<uint8_t>(head[index + 1]);
        };
        return {number(2), server.Receive(static_cast<size_t>(number(0) - 2))};
    }

    template <class Event>
    void Hear(const std::string& name) {
        VurHotfixRunTime::Game::EventMgr().Subscribe<Event>([this, name] { heard.push_back(name); });
    }
    // What was fired since the last time, the queued ones too.
    std::vector<std::string> Heard() {
        Frame();
        return std::exchange(heard, {});
    }

    // Whether the window stands; it is closed again.
    template <class Window>
    static bool Shown() {
        using VurHotfixRunTime::Game;
        const Window* window = Game::WindowsMgr().FindWindow<Window>();
        const bool isShown = window && Until([&] { return !window->IsLoading(); }) && window->IsVisible();
        if (isShown) Game::WindowsMgr().CloseWindow<Window>();
        return isShown;
    }

    // The lines that float over the screen; then they are gone.
    static std::vector<std::string> Tips() {
        using VurHotfixRunTime::Game, VurHotfixRunTime::TipsWnd;
        std::vector<std::string> tips;
        const TipsWnd* window = Game::WindowsMgr().FindWindow<TipsWnd>();
        if (!window || !window->IsVisible()) return tips;
        for (int frame = 0; frame < 10; ++frame) Frame(0.1f);  // they come one after the other
        for (const auto* text : window->gameObject()->GetAllBelow<engine::Text>())
            if (text->node()->ActiveInHierarchy()) tips.push_back(text->Value());
        Game::WindowsMgr().DestroyWindow<TipsWnd>();
        return tips;
    }

    LoopbackServer server;
    std::vector<std::string> heard;
};
