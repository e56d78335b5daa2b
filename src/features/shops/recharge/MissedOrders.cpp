#include "features/shops/recharge/MissedOrders.h"

#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "engine/system/Secret.h"
#include "engine/system/Storage.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kKey = "C2L_RechargeMissOrder";

void Store(const std::vector<std::string>& orders) {
    engine::Guarded("missed orders", [&] {
        auto list = nlohmann::json::array();
        for (const std::string& order : orders) list.push_back(engine::Secret::Seal(order));
        engine::Storage::SetText(kKey, orders.empty() ? "" : list.dump());
        engine::Storage::Save();
    });
}

}  // namespace

// A text that is no list is a single order.
std::vector<std::string> MissedOrders::All() {
    const std::string text = engine::Storage::GetText(kKey, "");
    if (text.empty()) return {};
    auto list = nlohmann::json::parse(text, nullptr, false);
    if (!list.is_array()) list = nlohmann::json::array({text});
    std::vector<std::string> orders;
    for (const auto& order : list)
        if (order.is_string()) orders.push_back(engine::Secret::Open(order.get<std::string>()));
    std::erase(orders, "");
    return orders;
}

void MissedOrders::Keep(const std::string& order) {
    auto orders = All();
    if (std::ranges::count(orders, order)) return;
    orders.push_back(order);
    Store(orders);
}

void MissedOrders::Forget(const std::string& order) {
    auto orders = All();
    if (std::erase(orders, order)) Store(orders);
}

}  // namespace VurHotfixRunTime
