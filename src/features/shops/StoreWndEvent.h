#pragma once
#include "standard.h"

namespace Msg {
struct L2C_FarmStoreBuy;
struct L2C_FarmStoreInfo;
struct L2C_RandomStoreBuy;
struct L2C_RandomStoreInfo;
struct L2C_RandomStoreOpenGrid;
struct L2C_RandomStoreRefresh;
struct L2C_StoreBuy;
struct L2C_StoreInfo;
struct RandomStoreGrid;
}  // namespace Msg

// Answers of the stores. Events of purchases, refreshes and new cells also come after refusals: see RetCode.
namespace VurHotfixRunTime::StoreWndEvent {

struct StoreInfoEvent {
    std::shared_ptr<const Msg::L2C_StoreInfo> Command;
};
struct StoreBuyEvent {
    std::shared_ptr<const Msg::L2C_StoreBuy> Command;
};

struct RandomStoreInfoEvent {
    std::shared_ptr<const Msg::L2C_RandomStoreInfo> Command;
};
struct RandomStoreBuyEvent {
    std::shared_ptr<const Msg::L2C_RandomStoreBuy> Command;
};
struct RandomStoreRefreshEvent {
    std::shared_ptr<const Msg::L2C_RandomStoreRefresh> Command;
};
struct RandomStoreOpenGridEvent {
    std::shared_ptr<const Msg::L2C_RandomStoreOpenGrid> Command;
};

struct FarmStoreInfoEvent {
    std::shared_ptr<const Msg::L2C_FarmStoreInfo> Command;
};
struct FarmStoreBuyEvent {
    std::shared_ptr<const Msg::L2C_FarmStoreBuy> Command;
};

struct RandomExchangeStoreInfoEvent {};
struct RandomExchangeStoreBuyWithNumEvent {
    int Index;  // place of the cell that changed; -1: none
    std::shared_ptr<const Msg::RandomStoreGrid> Grid;
};

}  // namespace VurHotfixRunTime::StoreWndEvent
