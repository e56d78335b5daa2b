#include "framework/TcpService.h"

namespace VurHotfixRunTime {

TcpService::TcpService() : mKeepRunning(mWorker.get_executor()), mThread([this] { mWorker.run(); }) {}

TcpService::~TcpService() {
    for (const auto& [server, connection] : mConnections) connection->Close();
    mKeepRunning.reset();
    mThread.join();
}

void TcpService::ConnectServer(int server, const std::string& host, int port) {
    DisconnectServer(server);
    auto& connection = mConnections[server];
    // The handlers live as long as the connection, so they know it by a weak pointer.
    const auto self = std::make_shared<std::weak_ptr<TcpConnect>>();
    TcpConnect::Handlers handlers;
    handlers.frame = [this, server, self](Frame frame) { Add({server, *self, std::move(frame)}); };
    handlers.changed = [this, server, self](TcpConnect::State state) { Add({server, *self, state}); };
    connection = std::make_shared<TcpConnect>(mWorker, std::move(handlers));
    *self = connection;
    connection->Connect(host, port);
}

void TcpService::DisconnectServer(int server) {
    const auto found = mConnections.find(server);
    if (found == mConnections.end()) return;
    found->second->Close();
    mConnections.erase(found);
}

bool TcpService::Send(int server, std::string bytes) {
    const auto found = mConnections.find(server);
    return found != mConnections.end() && found->second->Send(std::move(bytes));
}

void TcpService::Add(Arrival arrival) {
    const std::lock_guard guard(mLock);
    mArrived.push_back(std::move(arrival));
}

void TcpService::Process(const std::function<void(Frame)>& frame,
                         const std::function<void(int server, TcpConnect::State)>& changed) {
    std::vector<Arrival> arrived;
    {
        const std::lock_guard guard(mLock);
        arrived.swap(mArrived);
    }
    for (Arrival& arrival : arrived) {
        if (auto* bytes = std::get_if<Frame>(&arrival.what)) {
            frame(std::move(*bytes));
            continue;
        }
        const auto current = mConnections.find(arrival.server);
        if (current != mConnections.end() && current->second == arrival.from.lock())
            changed(arrival.server, std::get<TcpConnect::State>(arrival.what));
    }
}

}  // namespace VurHotfixRunTime
