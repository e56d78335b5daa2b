#pragma once
#include "framework/Game.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/AnswerWait.h"
#include "framework/net/NetworkManager.h"
#include "startup/update/WebRequestAsync.h"

namespace VurHotfixRunTime {

// Connects the client to its servers: asks where the platform server is, connects, shows that the player has to wait,
// and tries again when a connection fails or is lost. When connecting or an answer takes long, the player is asked
// whether to go on. The tries continue while this question is shown; it closes once a connection is made.
class ConnectionController final : public ControllerBase {
public:
    ConnectionController();

    // Begins the login from its start, also after a log-out. Changes nothing while an earlier call still looks for the
    // platform server.
    void StartConnect();
    // Connects to a server, with a new series of tries.
    void ConnectServer(EServerType type, const std::string& ip, int port);
    // Ends all connections, and all tries to connect.
    void Stop();
    // Connects to the game server again, going on with the present series of tries.
    void Reconnect();
    // Shows the notice that StartConnect has fetched, if there was one.
    void NoticeContent();
    bool IsConnected() const { return mCurrentState == EConnectState::Connected; }
    // Shows that the player has to wait, unless he can choose from the list of servers meanwhile.
    void ShowWaiting() const;
    static inline float Patience = 30;  // real seconds without an answer until the player is asked whether to go on

    void Update(float deltaTime) override;
    // Keeps the connection's state: else a loss right after a reset would go unnoticed.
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
    engine::Task<> AskGatewayAgain();
    bool IsChoosing() const;  // whether the player looks at the list of servers: then he waits for nothing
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
    AnswerWait mWaiting;           // measures the wait for an answer over an open connection
    bool mIsAsked = false;         // the player is asked whether to go on without an answer

    int mStarts = 0;      // counts starts: a new one ends the work of the one before
    int mSearching = -1;  // the last start that looked for the platform server
    Download mWebRequestAsync;
    std::string mNoticeContent;
};

}  // namespace VurHotfixRunTime
