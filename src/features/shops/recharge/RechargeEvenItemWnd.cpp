#include "features/shops/recharge/RechargeEvenItemWnd.h"

#include "clock/HeartBeatController.h"
#include "features/events/activities/ExchangeController.h"
#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RechargeEvenItemWnd, WindowBase>();

const SampleWindow<RechargeEvenItemWnd> sSample{[] { return OpenWindow("RechargeWnd", 2); }};

BootyExchangeController& Exchange() { return Game::Get<BootyExchangeController>(); }

const TabPage sPage{"RechargeEvenItemWnd", "RechargeWnd", 2, {.isShown = [] { return Exchange().IsDropTime(); }}};

// Returns today's packs. Each day of the activity, from the hour of its beginning, has a template of packs; days beyond
// the list keep the last template.
std::vector<const RechargeDropBase*> TodaysPacks() {
    const auto* row = Exchange().Row();
    if (!row || row->rTemTime.rTem.empty()) return {};
    const int64_t day = (HeartBeatController::MSecond() - Exchange().GetActivity().Begin()) / kDay;
    const int today =
        row->rTemTime.rTem[static_cast<size_t>(std::clamp<int64_t>(day, 0, std::ssize(row->rTemTime.rTem) - 1))];
    std::vector<const RechargeDropBase*> packs;
    for (const auto& pack : RechargeDropBaseManager::instance().Rows())
        if (pack.rTem == today) packs.push_back(&pack);
    return packs;
}

}  // namespace

void RechargeEvenItemWnd::AfterInit() {
    mPacks.Use(Find("Content"), Find("RechargeInfo"));
    mPacks.OnSelect([](int64_t id) {
        const auto& row = *RechargeDropBaseManager::instance().Find(static_cast<int>(id));
        Pay({row.id, row.rType, BatchOf(row, row.batchIcon)});
    });
}

void RechargeEvenItemWnd::AfterShow() {
    constexpr int kIsOver = 13507;
    SetText("TimeNum", Exchange().IsDropTime() ? DateRange(Exchange().GetActivity().Begin(), Exchange().GetDropTime())
                                               : CommonHelper::GetTranslate(kIsOver));
    Listen<RechargeWndEvent::L2C_RechargeInfoEvent>(&RechargeEvenItemWnd::RefreshUI);
    Game::Get<RechargeController>().C2L_RechargeInfo();
    RefreshUI();
}

void RechargeEvenItemWnd::RefreshUI() {
    mPacks.Fill(TodaysPacks(), &RechargeDropBase::id, [this](engine::Node* cell, const RechargeDropBase& row) {
        SetText("TitleText", row.title, cell);
        SetText("BuyText", row.price, cell);
        SetIcon("Icon", EIconType::Item, row.icon, cell);
        SetActive("discount", row.discount != 0, cell);
        SetActive("OriginalPrice", row.discount != 0, cell);
        if (!row.discount) return;
        SetText("discount_Num", row.discount, cell);
        SetPicture("OriginalPrice", "RechargeAltas3", row.priceImage, cell);
    });
}

}  // namespace VurHotfixRunTime
