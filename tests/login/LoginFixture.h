#pragma once
#include "engine/system/RealWait.h"
#include "engine/ui/Controls.h"
#include "framework/CommandHelper.h"
#include "framework/NetworkManager.h"
#include "framework/SendCommand.h"
#include "support/LoopbackServer.h"
#include "support/WindowFixture.h"

// The login with the game's own windows and tables, and a test in place of the servers. Pictures stay away: they take
// seconds to load.
class LoginFixture : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        const auto products = std::filesystem::canonical("/proc/self/exe").parent_path() / "products/RunTimeResources";
        std::filesystem::remove_all(folder / "products/RunTimeResources");
        std::filesystem::create_directory_symlink(products, folder / "products/RunTimeResources");
        TableLoader::LoadAll();
        log->lines.clear();
    }

    void TearDown() override {
        for (const int type : {0, 1}) VurHotfixRunTime::Game::NetworkMgr().DisconnectServer(type);
        engine::RealWait::Answered();                    // nobody will say more
        Until([] { return !engine::RealWait::Any(); });  // no load outlives its window
        WindowFixture::TearDown();
    }

    // Opens a connection to a server; what the client asks there is read with Asked.
    void Connect(VurHotfixRunTime::EServerType type) {
        using namespace VurHotfixRunTime;
        bool isConnected = false;
        Game::EventMgr().Subscribe<ServiceConnectSucceedEventArgs>([&] { isConnected = true; });
        Game::NetworkMgr().ConnectServer(static_cast<int>(type), "127.0.0.1", server.Port());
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
    // What a server says.
    template <class Command>
    static void Say(const std::function<void(typename Command::Message&)>& fill = {}) {
        const auto command = std::make_shared<Command>();
        command->First = Command::kFirst;
        command->Second = Command::kSecond;
        command->Opcode = static_cast<uint16_t>(Command::kFirst << 8 | Command::kSecond);
        if (fill) fill(*command->Data);
        VurHotfixRunTime::CommandHelper::ProcessCmd2Handler(command);
    }

    // The window once it stands still, or none.
    template <class Window>
    static Window* Shown() {
        using VurHotfixRunTime::Game;
        Window* window = nullptr;
        const bool isShown = Until([&] {
            window = Game::WindowsMgr().FindWindow<Window>();
            return window && window->IsVisible();
        });
        for (int frame = 0; frame < 20; ++frame) Frame();
        return isShown ? window : nullptr;
    }

    LoopbackServer server;
};
