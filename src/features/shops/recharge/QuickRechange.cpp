#include "features/shops/recharge/QuickRechange.h"

#include "features/shops/recharge/RechargeController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<QuickRechange, WindowBase>();
static const SampleWindow<QuickRechange> sSample{PaidOffer{1, 2, PaidOffer::Batch{"60元宝", "ingots_1", 6}}};

void QuickRechange::AfterInit() {
    mCount.Use(gameObject());
    mCount.OnChange([this](int) { SetText("CostText", Price()); });
    RegisterEventClick("Button_Mid", [this] { OnBuy(); });
    for (const char* button : {"Button_Cancel", "Button_Cloese"}) RegisterEventClick(button, [this] { Close(); });
}

void QuickRechange::AfterShow() {
    constexpr int kMostAtOnce = 999;
    SetIcon("Image_Icon", EIconType::Item, mOffer.batch->icon);
    SetText("Text_Name", mOffer.batch->title);
    SetActive("CostIcon", false);
    mCount.Show(0, kMostAtOnce, 1);
}

void QuickRechange::OnBuy() const {
    constexpr int kQuestion = 30008;
    if (mCount.Count() < 1) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kQuestion, Price()),
                              [id = mOffer.id, type = mOffer.type, count = mCount.Count()] {
                                  Game::Get<RechargeController>().C2L_RechargeGet(id, type, count);
                              });
}

}  // namespace VurHotfixRunTime
