#include "features/shops/RechargeController.h"

#include <gmock/gmock.h>

#include "engine/system/Storage.h"
#include "protocol/RechargeCommands.h"
#include "startup/AndroidPlatform.h"
#include "support/ServerFixture.h"

namespace VurHotfixRunTime {

// Money was paid: an order is forgotten only when the server says so.
TEST_F(ServerFixture, PaidOrdersAreKeptUntilTheServerConfirmsThem) {
    static std::vector<std::string> completed;
    completed.clear();
    AndroidPlatform::SetHost([] {
        return [](const std::string& method, const std::vector<std::string>& texts) {
            if (method == "MissOrderComplete") completed = texts;
        };
    });
    auto& recharge = Game::Get<RechargeController>();
    recharge.C2L_RechargeMissOrder("{\"order\": 1}");  // nobody is there
    recharge.C2L_RechargeMissOrder("second");
    recharge.C2L_RechargeMissOrder("second");
    EXPECT_EQ(engine::Storage::GetText("C2L_RechargeMissOrder", "").find("order"), std::string::npos);  // sealed

    Connect();
    recharge.SendMissOrder();
    EXPECT_EQ(Asked<C2L_RechargeMissOrderCmd>().OrderData, "{\"order\": 1}");
    Say<L2C_RechargeMissOrderCmd>([](auto& reply) { reply.OrderData = "{\"order\": 1}"; });
    EXPECT_THAT(completed, testing::ElementsAre("{\"order\": 1}"));
    EXPECT_EQ(Asked<C2L_RechargeMissOrderCmd>().OrderData, "second");
    Say<L2C_RechargeMissOrderCmd>();
    EXPECT_EQ(engine::Storage::GetText("C2L_RechargeMissOrder", ""), "");
}

}  // namespace VurHotfixRunTime
