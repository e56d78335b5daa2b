#pragma once
#include "framework/commands/CommandHelper.h"
#include "framework/objects/GameModule.h"

namespace VurHotfixRunTime {

class TcpService;

struct ServiceConnectSucceedEventArgs {
    int CustomServerID;
};
struct ServiceConnectFailedEventArgs {
    int CustomServerID;
};
struct ServiceDisConnectEventArgs {
    int CustomServerID;
};
// An answer to a request has come; its handlers are called next.
struct AnsweredEvent {};

// Keeps one connection for each server id. The events above tell that a connection was made, failed or was lost;
// replies go to their handlers at the start of every frame.
class NetworkManager final : public VurHotfixFramework::GameModuleBase {
public:
    NetworkManager();
    ~NetworkManager() override;

    // Connects to a server; before that, ends an open connection of the same id without an event.
    void ConnectServer(int customSrvID, const std::string& ip, int port);
    void DisconnectServer(int srvID);
    // Returns true when the connection has taken the whole frame.
    bool Send(int customSrvID, CommandBaseBase& command);

    int Priority() const override { return 200; }
    void Update(float deltaTime) override;
    void Shutdown() override;

private:
    std::unique_ptr<TcpService> mTcpService;
    BufferWriter mWriter;
};

}  // namespace VurHotfixRunTime
