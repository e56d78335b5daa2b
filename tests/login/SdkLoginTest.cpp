// The login through the SDK of a host application.
#include <gmock/gmock.h>

#include "LoginFixture.h"
#include "framework/ProcedureManager.h"
#include "login/LoginController.h"
#include "login/ProcedureLogin.h"
#include "login/ReconnectHelper.h"
#include "protocol/LoginCommands.h"
#include "startup/AndroidPlatform.h"
#include "startup/Game.h"
#include "support/HttpServer.h"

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
    // Until the host has been asked for its login.
    void Start(SDK sdk, int code = 0) {
        Platform().UserSDK(sdk, code);
        GameSetup::instance().DNS = gateway.Address();
        GameSetup::instance().NoticeUrl.clear();
        Game::ProcedureMgr().StartProcedure<ProcedureLogin>();
        ASSERT_TRUE(Until([] { return std::ranges::find(asked, "Login") != asked.end(); }));
    }

    static inline std::vector<std::string> asked;  // of the host, which stays for the whole run
    const HttpServer gateway{
        [this](const std::string&) { return HttpServer::Reply("127.0.0.1:" + std::to_string(server.Port())); }};
};

TEST_F(SdkLogin, TakesTheHostsTokenToThePlatformServer) {
    Start(SDK::SDK_HUAWEI);
    EXPECT_THAT(asked, ElementsAre("Logout", "Login"));
    Platform().onLogout("");  // its report of that: nobody was logged in
    Platform().onLoginResult("token of the host");
    ASSERT_TRUE(server.Accept());
    const auto login = Asked<C2L_LoginCommand>();
    EXPECT_EQ(login.AppToken, "token of the host");
    EXPECT_EQ(static_cast<int>(login.SdkId), static_cast<int>(SDK::SDK_HUAWEI));

    // Logged out by the host: back to the start.
    ReconnectHelper::IsInGame = true;
    Platform().onLogout("");
    EXPECT_FALSE(ReconnectHelper::IsInGame);
    EXPECT_EQ(AccountInfo::CurrentAccount, "");
}

TEST_F(SdkLogin, ShowsTheHostsLoginAgainWhereThatHelps) {
    Start(SDK::SDK_TENCENT);
    EXPECT_THAT(asked, ElementsAre("Login"));  // this one logs out by itself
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

}  // namespace VurHotfixRunTime
