#include "login/ProcedureLogin.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/system/Application.h"
#include "features/shops/recharge/RechargeController.h"
#include "framework/assets/AudioManager.h"
#include "login/ConnectionController.h"
#include "login/Download.h"
#include "login/LoginController.h"
#include "login/ReconnectHelper.h"
#include "login/account/LoginWnd.h"
#include "login/account/PrivacyWnd.h"
#include "login/account/Sdk_BackgroundWnd.h"
#include "startup/Game.h"
#include "startup/GameSetup.h"
#include "startup/bundles/FileHelper.h"
#include "startup/bundles/ResourcesSystem.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Scenes.h"
#include "ui/boxes/LoadingWnd.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "world/camera/CameraHelper.h"

namespace VurHotfixRunTime {

namespace {

using VurBaseFramework::FileHelper;
using VurBaseFramework::PathHelper;
using SDK = PlatformBase::SDK;

const RegisterProcedure<ProcedureCheckVersion> sCheckVersion{EProcedureType::CheckVersion};
const RegisterProcedure<ProcedureLogin> sLogin{EProcedureType::Login};
const StartStep sFirst{StartStage::FirstProcedure,
                       [](engine::Node*) { Game::ProcedureMgr().StartProcedure<ProcedureCheckVersion>(); }};

enum Timer { CONNECTION, START_SDK };

PlatformBase& Platform() { return VurBaseFramework::Game::platform(); }

// Starts the game anew, which then updates itself. On a desk no host can do that: the player does it.
void Restart() {
    Platform().Restart();
    if (engine::Application::Platform() == "PC")
        MessageBoxWnd::ShowMsgBox(EStyle::Confirm, "游戏即将关闭，重新打开后自动更新。", &engine::Application::Quit);
}

// Returns the checksum of the file list that a version file names.
std::optional<uint32_t> ListChecksum(const std::optional<std::string>& versionFile) {
    if (!versionFile) return std::nullopt;
    const auto version = VersionData::LoadVersionData(*versionFile);
    if (!version.initalize) return std::nullopt;
    return version.ResDescCrc;
}

// Returns whether the server has another version than the package and the update folder; false when one is unknown.
engine::Task<bool> LookForUpdate(std::string file) {
    const auto package = ListChecksum(
        engine::Application::Fetch(engine::Format("{0}/{1}.bytes", PathHelper::AppStreamAssetsPath(), file)));
    const auto local =
        ListChecksum(engine::Application::Fetch(engine::Format("{0}/{1}", PathHelper::AppHotfixResPath(), file)));
    if (!package || !local) co_return false;
    const auto bytes = co_await Download(
        engine::Format("{0}{1}/{2}", GameSetup::instance().UpdateUrl, engine::Application::Platform(), file));
    const auto server = ListChecksum(bytes);
    const bool isNew = server && server != package && server != local;
    co_return isNew;
}

}  // namespace

void ProcedureCheckVersion::OnEnter(Machine& owner) {
    ProcedureBase::OnEnter(owner);
    mFrames = 0;
    // The id of the login's scene. Only the first login needs this: later ones begin with a scene change, which starts
    // the music.
    constexpr int kLogin = 6;
    if (const auto* scene = SceneBaseManager::instance().Find(kLogin)) Game::AudioMgr().PlayBackgroundMusic(scene->Bgm);
}

// Begins the login a few frames later, so that the loading screen and its texts are drawn first.
void ProcedureCheckVersion::OnUpdate(Machine& owner, float deltaTime) {
    constexpr int kFrames = 4;
    if (++mFrames == kFrames) ChangeState<ProcedureLogin>(owner);
}

void ProcedureLogin::OnInit(Machine& owner) {
    ProcedureBase::OnInit(owner);
    Platform().SetListingLogout(&ProcedureLogin::OnSdkLogout);
    Platform().SDKInit(&ProcedureLogin::OnSdkResult);
    Platform().RegistrerSDKEvent(
        [](const std::string& order) { Game::Get<RechargeController>().C2L_RechargeMissOrder(order); });
}

void ProcedureLogin::OnEnter(Machine& owner) {
    ProcedureBase::OnEnter(owner);
    if (CameraHelper::CameraRootGo) CameraHelper::CameraRootGo->SetLocalPosition({});  // dungeons move the camera
    Game::WindowsMgr().ShowWindow<sdk_Background>(false);
    CheckForUpdate().Forget();
    AccountInfo::CurrentAccount.clear();
    mTimer.Clear();
    Game::Get<ConnectionController>().StartConnect();
    mTimer.AddTimer(0, CONNECTION, [this](int) {
        if (Game::Get<ConnectionController>().IsConnected()) OnConnected();
    });
}

void ProcedureLogin::OnUpdate(Machine& owner, float deltaTime) {
    mTimer.Update();
    ProcedureBase::OnUpdate(owner, deltaTime);
}

void ProcedureLogin::OnLeave(Machine& owner, bool isShutdown) {
    ProcedureBase::OnLeave(owner, isShutdown);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
}

// Tells the player of an update. He may close the box and go on with the installed version.
engine::Task<> ProcedureLogin::CheckForUpdate() {
    co_await engine::NextFrame();  // lets the connection begin before the downloads
    bool hasUpdate = co_await LookForUpdate(FileHelper::CodeVersionFile());
    if (!hasUpdate) hasUpdate = co_await LookForUpdate(FileHelper::ResVersionFile());
    if (!hasUpdate) co_return;
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(30010, "请在wifi下更新游戏内容!!"), &Restart);
}

void ProcedureLogin::CloseLoading() {
    auto* loading = Game::WindowsMgr().FindWindow<LoadingWnd>();
    if (loading && loading->IsVisible()) loading->SetIsResLoaded(true);
}

void ProcedureLogin::OnConnected() {
    mTimer.RemoveTimer(CONNECTION);
    if (Platform().SdkType == SDK::None) return ShowLogin();
    CloseLoading();
    Game::WindowsMgr().ShowWindow<sdk_Background>(true);
    mTimer.AddTimer(1, START_SDK, [this](int) { StartSdk(); });
}

// Shows the game's own login; before the first one, the player has to consent. A host's SDK asks for that itself.
void ProcedureLogin::ShowLogin() {
    const auto show = [] { Game::WindowsMgr().ShowWindow<LoginWnd>(); };
    if (PrivacyWnd::IsAccepted())
        show();
    else
        Game::WindowsMgr().ShowWindow<PrivacyWnd>(show);
}

void ProcedureLogin::StartSdk() {
    mTimer.RemoveTimer(START_SDK);
    // The player may have logged in already, by a tap on the background.
    if (!AccountInfo::CurrentAccount.empty()) return Game::Get<LoginController>().ReqLogin(AccountInfo::CurrentAccount);
    const SDK sdk = Platform().SdkType;
    if (sdk != SDK::SDK_TENCENT && sdk != SDK::SDK_BILIBILI) Platform().SDKLogout();
    ShowSdkLogin();
}

void ProcedureLogin::ShowSdkLogin() { Platform().SDKLogin(&ProcedureLogin::Loginhandle); }

void ProcedureLogin::Loginhandle(const std::string& token) {
    Logger::Log("the host's login has returned");
    if (ReconnectHelper::IsInGame) return;  // a login that the game has not asked for
    AccountInfo::CurrentAccount = token;
    Game::Get<LoginController>().ReqLogin(token);
}

void ProcedureLogin::OnSdkResult(PlatformBase::message code) {
    if (code == PlatformBase::CODE_PAY_FAIL || code == PlatformBase::CODE_PAY_CANCEL)
        return Game::Get<RechargeController>().OnPayFailed();
    const bool isRefused =
        code == PlatformBase::CODE_LOGIN_FAIL && Platform().SdkType == SDK::SDK_QUICK && Platform().Code != 24;
    if (code == PlatformBase::CODE_LOGIN_CANCEL || isRefused) ShowSdkLogin();
}

// Leaves the game, unless nobody is logged in: the host also reports the log-outs that the game asked for.
void ProcedureLogin::OnSdkLogout() {
    if (!AccountInfo::CurrentAccount.empty()) ReconnectHelper::LeaveGame();
}

}  // namespace VurHotfixRunTime
