#include "startup/host/AndroidPlatform.h"

#include "startup/log/Logger.h"

namespace {

std::function<AndroidPlatform::HostActivity()>& Host() {
    static std::function<AndroidPlatform::HostActivity()> make;
    return make;
}

}  // namespace

void AndroidPlatform::SetHost(std::function<HostActivity()> make) { Host() = std::move(make); }

void AndroidPlatform::Call(const std::string& method, const std::vector<std::string>& arguments) {
    if (!jc && Host()) jc = Host()();
    if (jc) jc(method, arguments);
}

void AndroidPlatform::TryCall(const std::string& method, const std::vector<std::string>& arguments) {
    try {
        Call(method, arguments);
    } catch (const std::exception& error) {
        Logger::LogError(error.what());
    }
}

void AndroidPlatform::SDKLogin(TextAction result) {
    PlatformBase::SDKLogin(std::move(result));
    Call("Login");
}

void AndroidPlatform::Pay(const std::string& parameters, TextAction result) {
    PlatformBase::Pay(parameters, std::move(result));
    Call("Pay", {parameters});
}

void AndroidPlatform::RegistrerSDKEvent(TextAction missedOrder) {
    missOrderInfoEvent = std::move(missedOrder);
    for (const std::string& order : std::exchange(mMissedOrders, {})) missOrderInfo(order);
}

void AndroidPlatform::missOrderInfo(const std::string& text) {
    if (missOrderInfoEvent) return missOrderInfoEvent(text);
    mMissedOrders.push_back(text);
}
