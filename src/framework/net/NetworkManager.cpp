/*
 * Turns commands into frames for the server connections, and what comes back into handler calls
 * and events. Update drives the receiving side: it gives the service Dispatch for frames and Tell
 * for changes of state, then updates the requests. Outgoing frames are built in one shared writer,
 * so each Send overwrites the frame before it. The service lives from the constructor to Shutdown;
 * connecting, disconnecting and sending need it.
 */
#include "framework/net/NetworkManager.h"

#include "engine/Log.h"
#include "engine/RealWait.h"
#include "framework/Game.h"
#include "framework/commands/Requests.h"
#include "framework/net/TcpService.h"
#include "startup/log/Logger.h"
#include "startup/log/LoggerBehavior.h"

namespace VurHotfixRunTime {

namespace {

// States other than Connected and ConnectFailed, so send and receive errors alike, are told as a
// lost connection.
void Tell(int server, TcpConnect::State state) {
    engine::RealWait::Answered();
    if (state == TcpConnect::State::Connected)
        Game::EventMgr().Fire(ServiceConnectSucceedEventArgs{server});
    else if (state == TcpConnect::State::ConnectFailed)
        Game::EventMgr().Fire(ServiceConnectFailedEventArgs{server});
    else
        Game::EventMgr().Fire(ServiceDisConnectEventArgs{server});
}

void Dispatch(Frame frame) {
    engine::RealWait::Answered();
    engine::RunGuarded("frame", [&] {
        BufferReader reader(std::move(frame));
        const auto command = CommandHelper::Process(reader);
        if (command && LoggerBehavior::IsOpen()) Logger::ServerLog(FullName(typeid(*command)));
    });
}

}  // namespace

NetworkManager::NetworkManager() {
    if (!CommandHelper::IsReady()) CommandHelper::Init();
    mTcpService = std::make_unique<TcpService>();
}

// Defined here because the unique_ptr needs the complete TcpService to delete it, and the header
// only declares that class.
NetworkManager::~NetworkManager() = default;

void NetworkManager::ConnectServer(int customSrvID, const std::string& ip, int port) {
    engine::RealWait::Expect(std::chrono::seconds(6));
    Requests::Forget();
    mTcpService->ConnectServer(customSrvID, ip, port);
}

void NetworkManager::DisconnectServer(int srvID) { mTcpService->DisconnectServer(srvID); }

bool NetworkManager::Send(int customSrvID, CommandBaseBase& command) {
    mWriter.Clear();
    mWriter.Write(uint16_t{0});
    CommandHelper::Serialize(mWriter, command);
    std::string& frame = mWriter.Bytes();
    if (frame.size() > MAX_BUFFER_SIZE) {
        Logger::LogErrorFormat("{0} is too long to be sent: {1} bytes", FullName(typeid(command)), frame.size());
        return false;
    }
    // The length leaves out its own two bytes and goes high byte first, unlike the writer's
    // numbers: a frame of 302 bytes gets 300, stored as 1 and 44.
    frame[0] = static_cast<char>((frame.size() - 2) >> 8);
    frame[1] = static_cast<char>(frame.size() - 2);
    const bool isSent = mTcpService->Send(customSrvID, frame);
    if (isSent) engine::RealWait::Expect(std::chrono::seconds(1));
    return isSent;
}

void NetworkManager::Update(float) {
    // The service is null after Shutdown.
    if (mTcpService) mTcpService->Process(Dispatch, Tell);
    Requests::Update();
}

void NetworkManager::Shutdown() { mTcpService.reset(); }

}  // namespace VurHotfixRunTime
