#include "features/shops/recharge/MissedOrders.h"

#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "engine/system/Secret.h"
#include "engine/system/Storage.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kKey = "C2L_RechargeMissOrder";

// Reads the stored orders. A text that is no list is a single order.
std::vector<std::string> Parse(const std::string& text) {
    if (text.empty()) return {};
    auto list = nlohmann::json::parse(text, nullptr, false);
    if (!list.is_array()) list = nlohmann::json::array({text});
    std::vector<std::string> orders;
    for (const auto& order : list)
        if (order.is_string()) orders.push_back(engine::Secret::Open(order.get<std::string>()));
    std::erase(orders, "");
    return orders;
}

void Change(const std::function<void(std::vector<std::string>& orders)>& change) {
    engine::RunGuarded("missed orders", [&] {
        engine::Storage::ChangeText(kKey, [change](const std::string& text) {
            auto orders = Parse(text);
            change(orders);
            auto list = nlohmann::json::array();
            for (const std::string& order : orders) list.push_back(engine::Secret::Seal(order));
            return orders.empty() ? "" : list.dump();
        });
        engine::Storage::Save();
    });
}

}  // namespace

std::vector<std::string> MissedOrders::All() { return Parse(engine::Storage::GetText(kKey)); }

void MissedOrders::Keep(const std::string& order) {
    Change([order](auto& orders) {
        if (!std::ranges::count(orders, order)) orders.push_back(order);
    });
}

void MissedOrders::Forget(const std::string& order) {
    Change([order](auto& orders) { std::erase(orders, order); });
}

}  // namespace VurHotfixRunTime
