#pragma once
#include "framework/Game.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/AnswerWait.h"
#include "framework/net/NetworkManager.h"
#include "startup/update/WebRequestAsync.h"

namespace VurHotfixRunTime {

// Leads the client to its servers: asks where the platform server is, connects, shows that it waits, and tries again
// when a connection fails or is lost. When that takes long, or an answer does, the player is asked whether to go on; it
// goes on behind the question, which closes when the connection is there.
class ConnectionController final : public ControllerBase {
public:
    ConnectionController();

    // The start of the login road, also after a log-out.
    void StartConnect();
    // Begins a new series of tries.
    void ConnectServer(EServerType type, const std::string& ip, int port);
    // No more connection, nor tries to have one.
    void Stop();
    // Connects to the game server again, going on with the present series of tries.
    void Reconnect();
    // Shows the notice that came with the start, if there was one.
    void NoticeContent();
    bool IsConnected() const { return mCurrentState == EConnectState::Connected; }
    static inline float Patience = 30;  // real seconds without any answer

    void Update(float deltaTime) override;
    // Never forgets its connection: a loss right after a reset would go unnoticed.
    void Reset() override {}

private:
    enum class EConnectState { Invalid, Connecting, Connected, Failed, DisConnect, BadResult };
    using Download = VurBaseFramework::Pooled<VurBaseFramework::WebRequestAsync>;

    void OnServiceConnectSucceed(const ServiceConnectSucceedEventArgs& event);
    void OnServiceConnectFailed(const ServiceConnectFailedEventArgs& event);
    void OnServiceDisConnect(const ServiceDisConnectEventArgs& event);
    void OnAnswered();

    engine::Task<> InnerStart();
    engine::Task<std::optional<std::string>> Fetch(std::string url);
    bool ConnectGateway(const std::string& address);
    void WatchAnswer();
    void Connect();
    void WaitFor(float seconds);
    void CountTry();
    static void AskToGoOn(std::function<void()> goOn);

    EConnectState mCurrentState = EConnectState::Invalid;
    EServerType mConnectingSrvType = EServerType::Platform;
    std::string mConnectingIP;
    int mConnectingPort = 0;
    float mReconnectWaitTime = 0;  // seconds until the next try
    int mReconnectTime = 0;        // tries in this series
    AnswerWait mWaiting;           // for the next answer, over a standing connection
    bool mIsAsked = false;         // whether to go on without an answer

    int mStarts = 0;  // a new start ends the work of the one before
    Download mWebRequestAsync;
    std::string mNoticeContent;
};

}  // namespace VurHotfixRunTime
