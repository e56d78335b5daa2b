#include "login/DeskHost.h"

#include "features/shops/recharge/MissedOrders.h"
#include "login/Download.h"
#include "startup/Game.h"
#include "startup/host/AndroidPlatform.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

namespace {

void Report(std::string_view message, const std::string& text) {
    ReceiveHostMessage(VurBaseFramework::Game::platform(), message, text);
}

// Pays an order at the bank and reports the result. Stores the order until the bank has answered: if the game is killed
// meanwhile, its next login asks the server about it.
engine::Task<> TakePayment(std::string bank, std::string order) {
    MissedOrders::Keep(order);
    const auto answer = co_await Download(bank + order);
    if (answer) MissedOrders::Forget(order);
    if (!answer || *answer == "refused") {
        TipsWnd::ShowTips("支付没有完成，未扣款。");
        co_return Report("onResult", std::to_string(PlatformBase::CODE_PAY_FAIL));
    }
    Report("onPayResult", order);
    if (*answer == "lost") Report("missOrderInfo", order);
}

}  // namespace

void StartDeskHost(const std::string& server) {
    AndroidPlatform::SetHost([bank = "http://" + server + "/pay/"] {
        return [bank](const std::string& method, const std::vector<std::string>& texts) {
            if (method == "Pay") TakePayment(bank, texts.front()).Forget();
            if (method == "PayError") TipsWnd::ShowTips("订单没有成功，未扣款。");
        };
    });
}

}  // namespace VurHotfixRunTime
