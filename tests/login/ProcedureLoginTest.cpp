// Tests how the login begins: the search for a new version, and the login through the SDK of a host application.
#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "LoginFixture.h"
#include "engine/system/File.h"
#include "framework/ProcedureManager.h"
#include "login/LoginController.h"
#include "login/ProcedureLogin.h"
#include "login/ReconnectHelper.h"
#include "protocol/LoginCommands.h"
#include "startup/Game.h"
#include "startup/bundles/FileHelper.h"
#include "startup/host/AndroidPlatform.h"
#include "support/HttpServer.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

using testing::ElementsAre;
using SDK = PlatformBase::SDK;

class SdkLogin : public LoginFixture {
protected:
    void SetUp() override {
        LoginFixture::SetUp();
        asked.clear();
        AndroidPlatform::SetHost(
            [] { return [](const std::string& method, const std::vector<std::string>&) { asked.push_back(method); }; });
        Game::ProcedureMgr().Initialize(Game::FsmMgr());
        Game::ProcedureMgr().AddProcedure<ProcedureLogin>();
    }
    void TearDown() override {
        Platform().UserSDK(SDK::None, 0);
        ReconnectHelper::IsInGame = false;
        LoginFixture::TearDown();
    }
    static PlatformBase& Platform() { return VurBaseFramework::Game::platform(); }
    // Starts the login, and waits until the host has been asked to log in.
    void Start(SDK sdk, int code = 0) {
        Platform().UserSDK(sdk, code);
        GameSetup::instance().DNS = gateway.Address();
        GameSetup::instance().NoticeUrl.clear();
        Game::ProcedureMgr().StartProcedure<ProcedureLogin>();
        ASSERT_TRUE(Until([] { return std::ranges::find(asked, "Login") != asked.end(); }));
    }

    static inline std::vector<std::string> asked;  // what the game asked of the host, which stays for the whole run
    const HttpServer gateway{
        [this](const std::string&) { return HttpServer::Reply("127.0.0.1:" + std::to_string(server.Port())); }};
};

TEST_F(SdkLogin, TakesTheHostsTokenToThePlatformServer) {
    Start(SDK::SDK_HUAWEI);
    EXPECT_THAT(asked, ElementsAre("Logout", "Login"));
    Platform().onLogout("");  // the host reports the logout; nobody was logged in
    Platform().onLoginResult("token of the host");
    ASSERT_TRUE(server.Accept());
    const auto login = Asked<C2L_LoginCommand>();
    EXPECT_EQ(login.AppToken, "token of the host");
    EXPECT_EQ(static_cast<int>(login.SdkId), static_cast<int>(SDK::SDK_HUAWEI));

    // In the game another login changes nothing.
    ReconnectHelper::IsInGame = true;
    Platform().onLoginResult("another token");
    EXPECT_EQ(AccountInfo::CurrentAccount, "token of the host");

    // A logout by the host leads back to the start.
    Platform().onLogout("");
    EXPECT_FALSE(ReconnectHelper::IsInGame);
    EXPECT_EQ(AccountInfo::CurrentAccount, "");
}

TEST_F(SdkLogin, ShowsTheHostsLoginAgainWhereThatHelps) {
    Start(SDK::SDK_TENCENT);
    EXPECT_THAT(asked, ElementsAre("Login"));  // this SDK logs out by itself
    const auto asksAgain = [&](SDK sdk, int code, PlatformBase::message result) {
        Platform().UserSDK(sdk, code);
        asked.clear();
        Platform().OnResult(result);
        return !asked.empty();
    };
    EXPECT_TRUE(asksAgain(SDK::SDK_TENCENT, 0, PlatformBase::CODE_LOGIN_CANCEL));
    EXPECT_FALSE(asksAgain(SDK::SDK_TENCENT, 0, PlatformBase::CODE_LOGIN_FAIL));
    EXPECT_TRUE(asksAgain(SDK::SDK_QUICK, 3, PlatformBase::CODE_LOGIN_FAIL));
    EXPECT_FALSE(asksAgain(SDK::SDK_QUICK, 24, PlatformBase::CODE_LOGIN_FAIL));
}

// The checksums of the file lists in the package, in the update folder and on the server.
struct Versions {
    char package, folder, server;
    bool asks;
};
class NewVersion : public LoginFixture, public testing::WithParamInterface<Versions> {};

TEST_P(NewVersion, IsOfferedWhenNothingHereHasIt) {
    const auto [package, local, offered, asks] = GetParam();
    const auto version = [](char crc) { return std::string("\1\0\0\0\0\0\0\0\0", 9) + crc; };
    const std::string file = VurBaseFramework::FileHelper::CodeVersionFile();
    engine::WriteFile(folder / ("StreamingAssets/" + file + ".bytes"), version(package));
    if (local) engine::WriteFile(VurBaseFramework::PathHelper::AppHotfixResPath() + "/" + file, version(local));
    std::atomic<int> served = 0;
    const HttpServer updates([&](const std::string& request) {
        if (request.find("gateway") != std::string::npos)
            return HttpServer::Reply("127.0.0.1:" + std::to_string(server.Port()));
        served += request.find(file) != std::string::npos;
        return HttpServer::Reply(version(offered));
    });
    GameSetup::instance().DNS = updates.Address() + "gateway";
    GameSetup::instance().UpdateUrl = updates.Address();
    GameSetup::instance().NoticeUrl.clear();

    Game::ProcedureMgr().Initialize(Game::FsmMgr());
    Game::ProcedureMgr().AddProcedure<ProcedureLogin>();
    Game::ProcedureMgr().StartProcedure<ProcedureLogin>();
    EXPECT_TRUE(!local || Until([&] { return served > 0; }));
    int frames = 0;
    const auto* box = Game::WindowsMgr().CreateWindow<MessageBoxWnd>();
    Until([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return box->IsVisible() || ++frames > 100;
    });
    EXPECT_EQ(box->IsVisible(), asks);
    if (!asks) return;
    Shown<MessageBoxWnd>()->OnConfirm();
    EXPECT_THAT(TextOf(Shown<MessageBoxWnd>(), "Text_Content"), testing::HasSubstr("重新打开"));
}

INSTANTIATE_TEST_SUITE_P(Login, NewVersion,
                         testing::Values(Versions{1, 2, 3, true}, Versions{1, 3, 3, false}, Versions{3, 2, 3, false},
                                         Versions{1, 0, 3, false}));

}  // namespace VurHotfixRunTime
