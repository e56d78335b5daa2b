#include "framework/net/TcpService.h"

namespace VurHotfixRunTime {

namespace {
constexpr size_t kMostHeld = 8 << 20;  // bytes; nothing more is read until the game has caught up
constexpr int kAtOnce = 12;            // arrivals passed on in a frame: at midnight very many come at once
}  // namespace

TcpService::TcpService() : mKeepRunning(mWorker.get_executor()), mThread([this] { mWorker.run(); }) { sCurrent = this; }

TcpService::~TcpService() {
    sCurrent = nullptr;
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
    handlers.isBehind = [this] { return mHeld > kMostHeld; };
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
    mHeld += Size(arrival);
    mArrived.push_back(std::move(arrival));
}

std::optional<TcpService::Arrival> TcpService::Next() {
    const std::lock_guard guard(mLock);
    if (mArrived.empty() || mReady == 0) return std::nullopt;
    --mReady;
    Arrival next = std::move(mArrived.front());
    mArrived.pop_front();
    mHeld -= Size(next);
    return next;
}

std::vector<std::shared_ptr<TcpConnect>> TcpService::Connections() {
    std::vector<std::shared_ptr<TcpConnect>> lines;
    if (sCurrent)
        for (const auto& [server, connection] : sCurrent->mConnections) lines.push_back(connection);
    return lines;
}

void TcpService::HoldBack() {
    if (!sCurrent) return;
    const std::lock_guard guard(sCurrent->mLock);
    sCurrent->mReady = sCurrent->mArrived.size();
}

size_t TcpService::Size(const Arrival& arrival) {
    const auto* frame = std::get_if<Frame>(&arrival.what);
    return sizeof arrival + (frame ? frame->size() : 0);
}

void TcpService::Process(const std::function<void(Frame)>& frame,
                         const std::function<void(int server, TcpConnect::State)>& changed) {
    for (int count = 0; count < kAtOnce; ++count) {
        std::optional<Arrival> arrival = Next();
        if (!arrival) return;
        if (auto* bytes = std::get_if<Frame>(&arrival->what)) {
            frame(std::move(*bytes));
            continue;
        }
        const auto current = mConnections.find(arrival->server);
        if (current != mConnections.end() && current->second == arrival->from.lock())
            changed(arrival->server, std::get<TcpConnect::State>(arrival->what));
    }
}

}  // namespace VurHotfixRunTime
