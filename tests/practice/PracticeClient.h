#pragma once
#include <gtest/gtest.h>

#include <asio.hpp>
#include <filesystem>
#include <thread>

#include "engine/system/Web.h"
#include "framework/net/FrameReader.h"
#include "framework/registry/TypeName.h"
#include "practice/Clock.h"
#include "practice/Server.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/GMCommands.h"
#include "protocol/LoginCommands.h"
#include "startup/GameSetup.h"
#include "support/TestFolder.h"
#include "tables/TableLoader.h"

// A small client for tests: it sends a request, then waits for a reply.
class PracticeClient {
public:
    explicit PracticeClient(int port) {
        mSocket.connect({asio::ip::make_address("127.0.0.1"), static_cast<uint16_t>(port)});
        const timeval patience{60, 0};  // seconds to wait for a reply, as the machine may be busy
        setsockopt(mSocket.native_handle(), SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    }

    template <class Command>
    void Send(const std::function<void(typename Command::Message&)>& fill = {}) {
        typename Command::Message message;
        if (fill) fill(message);
        std::string frame{0, 0, static_cast<char>(Command::kFirst), static_cast<char>(Command::kSecond)};
        message.WriteTo(frame);
        frame[0] = static_cast<char>((frame.size() - 2) >> 8);
        frame[1] = static_cast<char>(frame.size() - 2);
        SendBytes(frame);
    }
    void SendBytes(const std::string& bytes) { mSaid += asio::write(mSocket, asio::buffer(bytes)); }
    // Returns the connection's port and the bytes sent on it, as practice/Pace.h reads them.
    std::string Line() const { return std::to_string(mSocket.local_endpoint().port()) + ':' + std::to_string(mSaid); }

    // Returns the next reply of this kind. Throws when the server hangs up, or sends nothing for a minute.
    template <class Command>
    std::shared_ptr<typename Command::Message> Receive() {
        while (const auto frame = Next()) {
            if (frame->at(0) != static_cast<char>(Command::kFirst) ||
                frame->at(1) != static_cast<char>(Command::kSecond))
                continue;
            auto message = std::make_shared<typename Command::Message>();
            if (message->MergeFrom(std::string_view(*frame).substr(2))) return message;
            break;
        }
        throw std::runtime_error("no " + VurHotfixFramework::FullName(typeid(Command)) + " has come");
    }
    template <class Command, class Reply>
    std::shared_ptr<typename Reply::Message> Request(const std::function<void(typename Command::Message&)>& fill = {}) {
        Send<Command>(fill);
        return Receive<Reply>();
    }

private:
    std::optional<std::string> Next() {
        while (mFrames.empty()) {
            const auto room = mReader.Room();
            const ssize_t count = ::recv(mSocket.native_handle(), room.data(), room.size(), 0);
            if (count <= 0) return std::nullopt;
            mReader.Received(static_cast<size_t>(count),
                             [this](const std::string& frame) { mFrames.push_back(frame); });
        }
        const std::string frame = mFrames.front();
        mFrames.erase(mFrames.begin());
        return frame;
    }

    asio::io_context mContext;
    asio::ip::tcp::socket mSocket{mContext};
    VurHotfixRunTime::FrameReader mReader;
    std::vector<std::string> mFrames;
    size_t mSaid = 0;
};

// While a ServerTime lives, the server's time passes only in Pass.
class ServerTime {
public:
    explicit ServerTime(const practice::Server& server) {
        mSocket.connect({asio::ip::make_address("127.0.0.1"), server.WebPort()});
        asio::write(mSocket, asio::buffer(std::string("GET /pace HTTP/1.1\r\n\r\n")));
        Await();
        std::this_thread::sleep_for(
            std::chrono::milliseconds(1500));  // now the server's work of each second also uses the stopped time
    }
    ~ServerTime() { practice::Stopped = 0; }
    // Lets seconds pass, each after the server has received all that these clients have sent.
    void Pass(int seconds, const std::vector<PracticeClient*>& clients) {
        for (; seconds > 0; --seconds) {
            std::string frame = std::to_string(mTime += 1000);
            for (const PracticeClient* client : clients) frame += ' ' + client->Line();
            asio::write(mSocket, asio::buffer(frame + '\n'));
            Await();
        }
    }

private:
    void Await() {
        std::string answer;
        asio::read_until(mSocket, asio::dynamic_buffer(answer), '\n');
    }

    asio::io_context mContext;
    asio::ip::tcp::socket mSocket{mContext};
    int mTime = 0;
};

// Runs a server with the game's own tables and without any accounts.
class PracticeTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        GameSetup::instance().IsPublish = false;
        TableLoader::LoadAll();
    }
    void SetUp() override { Start(); }
    void TearDown() override { Stop(); }

    void Start() {
        server = std::make_unique<practice::Server>(practice::Options{.port = 0, .data = folder / "practice.db"});
        mThread = std::thread([this] { server->Run(); });
    }
    void Stop() {
        if (!server) return;  // a test has failed between Stop and Start
        server->Stop();
        mThread.join();
        server.reset();
    }

    // Registers an account and returns the token of its login; empty when the login is refused.
    std::string Login(const std::string& account, const std::string& password = "secret") {
        using namespace VurHotfixRunTime;
        PracticeClient client(server->PlatformPort());
        const auto fill = [&](auto& message) {
            message.Account = account;
            message.Password = password;
        };
        client.Request<C2L_RegisterCommand, L2C_RegisterCommand>(fill);
        return client.Request<C2L_LoginCommand, L2C_LoginCommand>(fill)->Token;
    }
    std::unique_ptr<PracticeClient> Join(const std::string& token) {
        using namespace VurHotfixRunTime;
        auto client = std::make_unique<PracticeClient>(server->Games().front().port);
        client->Request<C2L_CheckLogin, L2C_CheckLogin>([&](auto& message) { message.Token = token; });
        return client;
    }
    static int64_t Create(PracticeClient& client, const std::string& name) {
        using namespace VurHotfixRunTime;
        return client
            .Request<C2L_CreateRoleCommand, L2C_CreateRoleCommand>([&](auto& message) {
                message.Role = 1010;
                message.Name = name;
            })
            ->PlayerId;
    }
    // Returns the character as it enters; null when it may not.
    static std::shared_ptr<Msg::CharacterData> Enter(PracticeClient& client, int64_t character) {
        using namespace VurHotfixRunTime;
        return client
            .Request<C2L_EnterGameCommand, L2C_EnterGameCommand>([&](auto& message) { message.PlayerId = character; })
            ->CharacterData;
    }

    // Gives the server an order, as journeys do; returns false when the server doesn't know it.
    bool Order(const std::string& what) const {
        const std::string place = "http://127.0.0.1:" + std::to_string(server->WebPort());
        const auto page = engine::WebRequest::Get(place + "/control/" + what, 5);
        while (!page->Done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return page->Error().empty();
    }

    const TestFolder folder;
    std::unique_ptr<practice::Server> server;

private:
    std::thread mThread;
};

// Runs a server with one character that has entered the game.
class OneCharacterTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        client = Join(Login("hero"));
        character = Enter(*client, Create(*client, "阿雾"));
    }
    void TearDown() override {
        client.reset();
        PracticeTest::TearDown();
    }
    void Command(const std::string& line) const {
        client->Send<VurHotfixRunTime::C2L_GMTool>([&](auto& request) { request.GmParam = line; });
    }

    std::unique_ptr<PracticeClient> client;
    std::shared_ptr<Msg::CharacterData> character;
};
