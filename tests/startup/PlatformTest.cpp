#include <gtest/gtest.h>

#include "startup/host/AndroidPlatform.h"

namespace {

struct Platform : testing::Test {
    AndroidPlatform platform;
    std::string calls;
    void SetUp() override {
        AndroidPlatform::SetHost([this] {
            return [this](const std::string& method, const std::vector<std::string>& arguments) {
                calls += method + "(" + (arguments.empty() ? "" : arguments[0]) + ")";
                if (method == "Start" || method == "Logout") throw std::runtime_error("the host fails");
            };
        });
    }
    void TearDown() override { AndroidPlatform::SetHost({}); }
};

}  // namespace

TEST_F(Platform, CallsTheHostAndBringsItsAnswers) {
    std::string answers;
    ReceiveHostMessage(platform, "onLoginResult", "nobody waits");
    platform.SDKLogin([&](const std::string& token) { answers += token; });
    platform.Pay("100", [&](const std::string& order) { answers += order; });
    platform.SDKInit(
        [&](PlatformBase::message code) { answers += code == PlatformBase::CODE_LOGIN_CANCEL ? "cancel" : "?"; });
    EXPECT_EQ(calls, "Login()Pay(100)");
    ReceiveHostMessage(platform, "onLoginResult", "token ");
    ReceiveHostMessage(platform, "onPayResult", "order ");
    ReceiveHostMessage(platform, "onResult", "40");
    ReceiveHostMessage(platform, "onResult", "forty");
    ReceiveHostMessage(platform, "onLogout", "");
    EXPECT_EQ(answers, "token order cancel");
    EXPECT_NO_THROW(platform.Start());
    EXPECT_THROW(platform.SDKLogout(), std::runtime_error);
}

// Missed orders are kept until the game takes them, as the player has paid for them.
TEST_F(Platform, KeepsMissedOrdersUntilTheGameHearsThem) {
    ReceiveHostMessage(platform, "missOrderInfo", "early ");
    std::string orders;
    platform.RegistrerSDKEvent([&](const std::string& order) { orders += order; });
    ReceiveHostMessage(platform, "missOrderInfo", "late");
    EXPECT_EQ(orders, "early late");
}

TEST_F(Platform, KnowsTheChannelByItsName) {
    const std::vector<std::tuple<std::string, int, int>> cases{{"SDK_QUICK", 13, 0},
                                                               {"SDK_QUICK,24", 13, 24},
                                                               {"SDK_NOBODY,7", 13, 24},
                                                               {"SDK_XIAOQI,x", 99, 0},
                                                               {"NULL,1", 0, 1}};
    for (const auto& [text, sdk, code] : cases) {
        ReceiveHostMessage(platform, "UserSDK", text);
        EXPECT_EQ(static_cast<int>(platform.SdkType), sdk) << text;
        EXPECT_EQ(platform.Code, code) << text;
    }
}
