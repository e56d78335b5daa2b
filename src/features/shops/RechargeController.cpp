#include "features/shops/RechargeController.h"

#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "engine/system/Secret.h"
#include "engine/system/Storage.h"
#include "framework/On.h"
#include "framework/SendCommand.h"
#include "protocol/RechargeCommands.h"
#include "startup/Game.h"
#include "startup/Logger.h"
#include "startup/PlatformBase.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kMissOrders = "C2L_RechargeMissOrder";

// Oldest first. A text that is no list is a single order.
std::vector<std::string> ReadOrders() {
    const std::string text = engine::Storage::GetText(kMissOrders, "");
    if (text.empty()) return {};
    std::vector<std::string> orders;
    const auto list = nlohmann::json::parse(text, nullptr, false);
    if (!list.is_array()) return {engine::Secret::Open(text)};
    for (const auto& order : list)
        if (order.is_string()) orders.push_back(engine::Secret::Open(order.get<std::string>()));
    std::erase(orders, "");
    return orders;
}

void Store(const std::vector<std::string>& orders) {
    engine::Guarded("missed orders", [&] {
        auto list = nlohmann::json::array();
        for (const std::string& order : orders) list.push_back(engine::Secret::Seal(order));
        engine::Storage::SetText(kMissOrders, orders.empty() ? "" : list.dump());
        engine::Storage::Save();
    });
}

void Send(const std::string& order) {
    SendCommand<C2L_RechargeMissOrderCmd>([&](auto& message) { message.OrderData = order; });
}

}  // namespace

struct RechargeController::Replies {
    static inline const Handlers sAll{
        On<L2C_RechargeMissOrderCmd>{
            {.isAll = true},
            [](RechargeController& me, const auto& reply) {
                auto orders = ReadOrders();
                const auto confirmed = std::ranges::find(orders, reply.OrderData);
                if (!orders.empty()) orders.erase(confirmed == orders.end() ? orders.begin() : confirmed);
                Store(orders);
                VurBaseFramework::Game::platform().MissOrderComplete(reply.OrderData);
                me.SendMissOrder();
            },
        },
    };
};

void RechargeController::C2L_RechargeMissOrder(const std::string& order) {
    Logger::Log("C2L_RechargeMissOrder");
    if (order.empty()) return;
    auto orders = ReadOrders();
    if (!std::ranges::count(orders, order)) {
        orders.push_back(order);
        Store(orders);
    }
    Send(order);
}

void RechargeController::SendMissOrder() {
    const auto orders = ReadOrders();
    if (!orders.empty()) Send(orders.front());
}

}  // namespace VurHotfixRunTime
