#include "features/shops/recharge/RechargeMoneyWnd.h"

#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RechargeMoneyWnd, WindowBase>();
const TabPage sPage{"RechargeMoneyWnd", "RechargeWnd", 0};

RechargeController& Recharge() { return Game::Get<RechargeController>(); }

}  // namespace

void RechargeMoneyWnd::AfterInit() {
    mPacks.Use(Find("Content"), Find("RechargeInfo"));
    mPacks.OnSelect([](int64_t id) {
        constexpr int kMoney = 2;
        const auto& row = *RechargeBaseManager::instance().Find(static_cast<int>(id));
        Pay({row.id, kMoney, BatchOf(row, row.batchIcon)});
    });
}

void RechargeMoneyWnd::AfterShow() {
    Listen<RechargeWndEvent::L2C_RechargeInfoEvent>(&RechargeMoneyWnd::RefreshUI);
    Recharge().C2L_RechargeInfo();
    RefreshUI();
}

void RechargeMoneyWnd::RefreshUI() {
    mPacks.Fill(RechargeBaseManager::instance().Rows(), &RechargeBase::id,
                [this](engine::Node* cell, const RechargeBase& row) {
                    const bool isFirst = Recharge().IsFirstPack(row.id);
                    SetIcon("Icon", EIconType::Item, row.icon, cell);
                    SetText("TitleText", row.title, cell);
                    SetText("BuyText", row.price, cell);
                    SetActive("FristBuy", isFirst, cell);
                    SetActive("Gift", !row.extra.empty() && !isFirst, cell);
                    SetText("Text", row.extra, Find("Gift", cell));
                });
}

}  // namespace VurHotfixRunTime
