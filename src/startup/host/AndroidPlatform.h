#pragma once
#include "startup/host/PlatformBase.h"

// Calls the methods of the host's activity object. Where there is no host, on a desk, the calls do nothing.
class AndroidPlatform final : public PlatformBase {
public:
    // The host's activity: runs its method of this name with these texts; may throw.
    using HostActivity = std::function<void(const std::string& method, const std::vector<std::string>& arguments)>;
    // Sets how the host's activity is made when it is first needed. The host calls this before the game starts.
    static void SetHost(std::function<HostActivity()> make);

    void SDKLogin(TextAction result) override;
    void SDKLogout() override { Call("Logout"); }
    void Start() override { TryCall("Start"); }
    void Pay(const std::string& parameters, TextAction result) override;
    void PayError(const std::string& text) override { Call("PayError", {text}); }
    void Restart() override { TryCall("triggerRebirth"); }
    void RegistrerSDKEvent(TextAction missedOrder) override;
    void missOrderInfo(const std::string& text) override;
    void MissOrderComplete(const std::string& text) override { TryCall("MissOrderComplete", {text}); }
    void dispatchMessage(const std::string& text) override { TryCall("dispatchMessage", {text}); }
    void privacyPolicy() override { Call("onPrivacyPolicy"); }

private:
    void Call(const std::string& method, const std::vector<std::string>& arguments = {});
    // Calls a method of the host; an error is logged instead of thrown.
    void TryCall(const std::string& method, const std::vector<std::string>& arguments = {});

    HostActivity jc;
    TextAction missOrderInfoEvent;
    std::vector<std::string> mMissedOrders;  // orders that the host reported before the game listened
};
