#include "startup/host/PlatformBase.h"

#include "startup/basics/StringHelper.h"
#include "startup/log/Logger.h"

namespace {

std::optional<PlatformBase::SDK> SdkNamed(std::string_view name) {
#define CHANNEL_SDK(sdk, number) {#sdk, PlatformBase::SDK::sdk},
    static const std::unordered_map<std::string_view, PlatformBase::SDK> sdks{CHANNEL_SDKS(CHANNEL_SDK)};
#undef CHANNEL_SDK
    const auto found = sdks.find(name == "NULL" ? "None" : name);
    if (found == sdks.end()) return std::nullopt;
    return found->second;
}

// Reads an SDK's name and a code: "SDK_QUICK,24".
void ReceiveSdk(PlatformBase& platform, std::string_view text) {
    const std::string_view name = text.substr(0, text.find(','));
    std::string_view code = text.substr(std::min(name.size() + 1, text.size()));
    code = code.substr(0, code.find(','));
    if (const auto sdk = SdkNamed(name)) platform.UserSDK(*sdk, StringHelper::ToNumber(code).value_or(0));
}

}  // namespace

void PlatformBase::OnResult(message code) {
    if (handle) handle(code);
}

void PlatformBase::onLoginResult(const std::string& token) {
    if (ResultHandle) ResultHandle(token);
}

void PlatformBase::onLogout(const std::string&) {
    if (LogoutResult) LogoutResult();
}

void PlatformBase::onPayResult(const std::string& order) {
    if (PayResult) PayResult(order);
}

void PlatformBase::onPrivacyPolicy() {
    if (PrivacyPolicyResult) PrivacyPolicyResult();
}

void PlatformBase::UserSDK(SDK sdk, int code) {
    SdkType = sdk;
    Code = code;
}

void ReceiveHostMessage(PlatformBase& platform, std::string_view name, const std::string& text) {
    if (name == "onResult") {
        if (const auto code = StringHelper::ToNumber(text))
            return platform.OnResult(static_cast<PlatformBase::message>(*code));
        return Logger::LogErrorFormat("the host's result is no number: {0}", text);
    }
    if (name == "onLoginResult") return platform.onLoginResult(text);
    if (name == "onPayResult") return platform.onPayResult(text);
    if (name == "onLogout") return platform.onLogout(text);
    if (name == "UserSDK") return ReceiveSdk(platform, text);
    if (name == "missOrderInfo") return platform.missOrderInfo(text);
    if (name == "onPrivacyPolicy") return platform.onPrivacyPolicy();
    Logger::LogErrorFormat("unknown message of the host: {0}", name);
}
