#include "login/ConnectionController.h"

#include <charconv>

#include "login/LoginController.h"
#include "login/ReconnectHelper.h"
#include "login/account/AnnouncementWnd.h"
#include "login/account/ServerSlecetWnd.h"
#include "login/roles/CreateRoleController.h"
#include "startup/Game.h"
#include "startup/GameSetup.h"
#include "startup/host/PlatformBase.h"
#include "startup/log/Logger.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {
constexpr float TRY_CONNECT_INTERVAL = 3;  // seconds between two tries
constexpr int TRY_CONNECT_TIME = 5;
constexpr float GATEWAY_PAUSE = 1;
}  // namespace

ConnectionController::ConnectionController() {
    Listen<ServiceConnectSucceedEventArgs>(&ConnectionController::OnServiceConnectSucceed);
    Listen<ServiceConnectFailedEventArgs>(&ConnectionController::OnServiceConnectFailed);
    Listen<ServiceDisConnectEventArgs>(&ConnectionController::OnServiceDisConnect);
    Listen<AnsweredEvent>(&ConnectionController::OnAnswered);
}

void ConnectionController::Stop() {
    ++mStarts;
    mCurrentState = EConnectState::Invalid;
    mIsAsked = false;
    Game::NetworkMgr().DisconnectServer(static_cast<int>(EServerType::Platform));
    Game::NetworkMgr().DisconnectServer(static_cast<int>(EServerType::Game));
}

void ConnectionController::StartConnect() {
    if (mSearching == mStarts) return;
    Stop();
    mSearching = mStarts;
    mReconnectTime = 0;
    mConnectingSrvType = EServerType::Platform;
    InnerStart().Forget();
}

engine::Task<> ConnectionController::InnerStart() {
    const int start = mStarts;
    ShowWaiting();
    const GameSetup& setup = GameSetup::instance();
    if (!setup.NoticeUrl.empty()) {
        const auto& platform = VurBaseFramework::Game::platform();
        const auto notice = co_await Fetch(
            engine::Format("{0}{1}_{2}.json", setup.NoticeUrl, static_cast<int>(platform.SdkType), platform.Code));
        if (start != mStarts) co_return;
        if (notice) mNoticeContent = *notice;
    }
    while (true) {
        const auto gateway = co_await Fetch(setup.DNS);
        if (start != mStarts || (gateway && ConnectGateway(*gateway))) co_return;
        if (gateway) Logger::LogErrorFormat("网关配置错误 -> {0}", *gateway);
        CountTry();
        co_await engine::Seconds(GATEWAY_PAUSE);
        if (start != mStarts) co_return;
    }
}

engine::Task<std::optional<std::string>> ConnectionController::Fetch(std::string url) {
    mWebRequestAsync = VurBaseFramework::Game::ObjectPool().Fetch<VurBaseFramework::WebRequestAsync>();
    std::optional<std::string> text;
    const bool hasCome = co_await mWebRequestAsync->DownloadAsync(url);
    if (hasCome && !VurBaseFramework::IsWebPage(mWebRequestAsync->Body()))
        text = mWebRequestAsync->Body();
    else
        Logger::LogErrorFormat("连接失败 -> {0}", url);
    mWebRequestAsync.reset();
    co_return text;
}

// Connects to "address:port", and ignores what follows a second colon. Returns false for any other text.
bool ConnectionController::ConnectGateway(const std::string& address) {
    const size_t colon = address.find(':');
    if (colon == address.npos || address.find_first_of("< \t\r\n") < colon) return false;
    const size_t digits = address.find_first_not_of(" \t", colon + 1);
    int port = 0;
    if (digits == address.npos) return false;
    const auto end = std::from_chars(address.data() + digits, address.data() + address.size(), port);
    const size_t rest = address.find_first_not_of(" \t\r\n", static_cast<size_t>(end.ptr - address.data()));
    if (end.ec != std::errc() || port <= 0 || port > 65'535 || (rest != address.npos && address[rest] != ':'))
        return false;
    Logger::LogFormat("IP:Port = {0}", address);
    ConnectServer(EServerType::Platform, address.substr(0, colon), port);
    return true;
}

// Asks where the platform server is now. The tries at its former address go on meanwhile.
engine::Task<> ConnectionController::AskGatewayAgain() {
    const int start = mStarts;
    const auto gateway = co_await Fetch(GameSetup::instance().DNS);
    if (start == mStarts && gateway && !IsConnected()) ConnectGateway(*gateway);
}

void ConnectionController::ConnectServer(EServerType type, const std::string& ip, int port) {
    ++mStarts;
    if (type == EServerType::Game) Game::NetworkMgr().DisconnectServer(static_cast<int>(EServerType::Platform));
    mConnectingSrvType = type;
    mConnectingIP = ip;
    mConnectingPort = port;
    mReconnectTime = 0;
    Connect();
}

void ConnectionController::Connect() {
    mCurrentState = EConnectState::Connecting;
    Logger::LogFormat("ConnectServer -> {0}:{1}", mConnectingIP, mConnectingPort);
    Game::NetworkMgr().ConnectServer(static_cast<int>(mConnectingSrvType), mConnectingIP, mConnectingPort);
}

void ConnectionController::Reconnect() {
    mConnectingSrvType = EServerType::Game;
    mCurrentState = EConnectState::BadResult;
}

void ConnectionController::OnServiceConnectSucceed(const ServiceConnectSucceedEventArgs& event) {
    Logger::LogFormat("OnServiceConnectSucceed serviceID = {0}", event.CustomServerID);
    mCurrentState = EConnectState::Connected;
    if (!mIsAsked) NetTipsWnd::Withdraw();  // closes "go on trying?", but not "wait for an answer?"
    if (event.CustomServerID != static_cast<int>(EServerType::Game)) {
        Game::WindowsMgr().CloseWindow<WaitingWnd>();
        return Game::Get<LoginController>().SendUnsent();
    }
    // The waiting window stays open until the list of roles or the game can be shown.
    if (ReconnectHelper::IsInGame)
        ReconnectHelper::StartReEnterGame();
    else
        Game::Get<CreateRoleController>().ReqCheckLogin();
}

void ConnectionController::OnServiceConnectFailed(const ServiceConnectFailedEventArgs& event) {
    Logger::LogWarningFormat("连接服务器失败: {0}:{1}.", mConnectingIP, mConnectingPort);
    Logger::LogFormat("OnServiceConnectFailed serviceID = {0}", event.CustomServerID);
    if (mCurrentState == EConnectState::Invalid) return;  // the player left while the client was connecting
    mCurrentState = EConnectState::Failed;
    WaitFor(TRY_CONNECT_INTERVAL);
}

void ConnectionController::OnServiceDisConnect(const ServiceDisConnectEventArgs& event) {
    Logger::LogFormat("OnServiceDisConnect serviceID = {0}", event.CustomServerID);
    if (mCurrentState == EConnectState::Invalid) return;
    mCurrentState = EConnectState::DisConnect;
    mReconnectTime = 0;
    WaitFor(0);
}

bool ConnectionController::IsChoosing() const {
    const auto* servers = Game::WindowsMgr().FindWindow<ServerSlecetWnd>();
    return mConnectingSrvType == EServerType::Platform && servers && servers->IsVisible();
}

void ConnectionController::ShowWaiting() const {
    if (!IsChoosing()) Game::WindowsMgr().ShowWindow<WaitingWnd>();
}

void ConnectionController::WaitFor(float seconds) {
    ShowWaiting();
    mReconnectWaitTime = seconds;
}

void ConnectionController::Update(float deltaTime) {
    if (mWebRequestAsync) mWebRequestAsync->Update();
    WatchAnswer();
    if (mCurrentState < EConnectState::Failed) return;
    mReconnectWaitTime -= deltaTime;
    if (mReconnectWaitTime > 0) return;
    mReconnectWaitTime = TRY_CONNECT_INTERVAL;
    CountTry();
    Connect();
    const bool mayHaveMoved = mConnectingSrvType == EServerType::Platform && mReconnectTime > TRY_CONNECT_TIME;
    if (mayHaveMoved && !mWebRequestAsync) AskGatewayAgain().Forget();
}

// Counts a try to connect. After five tries, asks the player whether to go on.
void ConnectionController::CountTry() {
    if (++mReconnectTime > TRY_CONNECT_TIME && !IsChoosing()) AskToGoOn([this] { mReconnectTime = 0; });
}

// Watches a connection that is open but brings no answer, and connects again if the player wants that.
void ConnectionController::WatchAnswer() {
    const auto* waiting = Game::WindowsMgr().FindWindow<WaitingWnd>();
    if (!IsConnected()) {
        mWaiting = {};
        return;
    }
    if (!waiting || !waiting->IsVisible()) return OnAnswered();
    mWaiting.Update();
    if (mWaiting.Seconds() < Patience) return;
    mIsAsked = true;
    AskToGoOn([this] {
        mIsAsked = false;
        ConnectServer(mConnectingSrvType, mConnectingIP, mConnectingPort);
    });
}

void ConnectionController::OnAnswered() {
    mWaiting = {};
    if (std::exchange(mIsAsked, false)) NetTipsWnd::Withdraw();
}

// Asks the player whether he waits on or leaves. Before there are servers to choose from he can only wait.
void ConnectionController::AskToGoOn(std::function<void()> goOn) {
    const auto* question = Game::WindowsMgr().FindWindow<NetTipsWnd>();
    if (question && question->IsVisible()) return;
    NetTipsWnd::ShowNetBox(ReconnectHelper::CanGiveUp() ? EStyle::All : EStyle::Confirm,
                           CommonHelper::GetTranslate(31105), std::move(goOn), ReconnectHelper::GiveUp);
}

void ConnectionController::NoticeContent() {
    if (!mNoticeContent.empty()) Game::WindowsMgr().ShowWindow<AnnouncementWnd>(mNoticeContent);
}

}  // namespace VurHotfixRunTime
