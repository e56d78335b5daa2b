#pragma once
#include "standard.h"

// Every channel SDK that the game server knows by its number.
// clang-format off
#define CHANNEL_SDKS(SDK)                                                                                   \
    SDK(None, 0)         SDK(Sdk_6kw, 1)      SDK(Sdk_Tesmer, 2)    SDK(SDK_HUAWEI, 3)   SDK(SDK_OPPO, 4)    \
    SDK(SDK_TENCENT, 5)  SDK(SDK_VIVO, 6)     SDK(SDK_9GAME, 7)     SDK(SDK_4399, 8)     SDK(SDK_XIAOMI, 9)  \
    SDK(SDK_FLYME, 10)   SDK(SDK_BILIBILI, 11) SDK(SDK_IOS, 12)     SDK(SDK_QUICK, 13)   SDK(SDK_TAPTAP, 14) \
    SDK(SDK_HAOYOU, 15)  SDK(SDK_SHARK, 16)   SDK(SDK_LENOVO, 17)   SDK(SDK_YOFUN, 18)   SDK(SDK_QIHOO, 19)  \
    SDK(SDK_AM, 20)      SDK(SDK_NUBIA, 21)   SDK(SDK_COOLPAD, 22)  SDK(SDK_YESHEN, 23)  SDK(SDK_BAIDU, 24)  \
    SDK(SDK_YUEWEN, 25)  SDK(SDK_IQIYI, 26)   SDK(SDK_MEIZU, 27)    SDK(SDK_MOMOYU, 98)  SDK(SDK_XIAOQI, 99)
// clang-format on

// The client's side of the host application's SDK: login, payment, consent. Calls return nothing; answers come back
// later as the host's messages and go to the callback that was given last. Answers that nobody waits for are dropped.
class PlatformBase {
public:
    enum message {
        CODE_INIT_FAIL = -10,
        CODE_REGISTER_FAIL = -20,
        CODE_LOGIN_FAIL = -30,
        CODE_NO_LOGIN = -40,
        CODE_LOGIN_CANCEL = 40,
        CODE_PAY_FAIL = -50,
        CODE_PAY_CANCEL = 60,
        CODE_VERIFY_FAIL = -60,
        CODE_LOGOUT_FAIL = -70,
        CODE_SHARE_FAIL = 80,
    };
#define CHANNEL_SDK(name, number) name = number,
    enum class SDK { CHANNEL_SDKS(CHANNEL_SDK) };
#undef CHANNEL_SDK
    using TextAction = std::function<void(const std::string&)>;

    virtual ~PlatformBase() = default;

    // ---- What the game asks of the host
    void SDKInit(std::function<void(message)> result) { handle = std::move(result); }
    void SetPrivacyPolicy(std::function<void()> agreed) { PrivacyPolicyResult = std::move(agreed); }
    void SetListingLogout(std::function<void()> loggedOut) { LogoutResult = std::move(loggedOut); }
    virtual void SDKLogin(TextAction result) { ResultHandle = std::move(result); }
    virtual void SDKLogout() {}
    virtual void Start() {}
    virtual void Exit() {}
    virtual void Pay(const std::string& parameters, TextAction result) { PayResult = std::move(result); }
    virtual void PayError(const std::string& text) {}
    virtual void SetLight(float brightness) {}
    virtual void Restart() {}
    virtual void RegistrerSDKEvent(TextAction missedOrder) {}
    virtual void MissOrderComplete(const std::string& text) {}
    virtual void dispatchMessage(const std::string& text) {}
    virtual void privacyPolicy() {}

    // ---- What the host reports
    virtual void OnResult(message code);
    virtual void onLoginResult(const std::string& token);
    virtual void onLogout(const std::string& text);
    virtual void onPayResult(const std::string& order);
    virtual void onPrivacyPolicy();
    virtual void missOrderInfo(const std::string& text) {}
    void UserSDK(SDK sdk, int code);

    SDK SdkType = SDK::None;
    int Code = 0;

protected:
    std::function<void(message)> handle;
    TextAction ResultHandle, PayResult;
    std::function<void()> LogoutResult, PrivacyPolicyResult;
};

// Hands a message of the host, by its name ("onLoginResult"), to the platform. Logs and drops messages it can't read.
void ReceiveHostMessage(PlatformBase& platform, std::string_view name, const std::string& text);
