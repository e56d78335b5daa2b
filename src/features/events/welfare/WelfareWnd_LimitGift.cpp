#include "features/events/welfare/WelfareWnd_LimitGift.h"

#include "features/remind/RemindController.h"
#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "framework/Records.h"
#include "protocol/Recharge.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_LimitGift, WindowBase>();
static const TabPage sPage{
    "WelfareWnd_LimitGift", "WelfareWnd", 8, {.mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_7>}};

static RechargeController& Recharge() { return Game::Get<RechargeController>(); }

void WelfareWnd_LimitGift::AfterShow() {
    Listen<RechargeWndEvent::L2C_RechargeStoreInfoEvent>(&WelfareWnd_LimitGift::RefrenshData);
    Recharge().C2L_RechargeStoreInfo();
    RefrenshData();
}

void WelfareWnd_LimitGift::RefrenshData() {
    if (!Recharge().RechargeStoreInfo()) return;
    mGifts.Fill(RechargeStoreBaseManager::instance().Rows(), &RechargeStoreBase::id,
                [this](engine::Node* cell, const ::RechargeStoreBase& row) { ShowGift(cell, row); });
}

void WelfareWnd_LimitGift::ShowGift(engine::Node* cell, const ::RechargeStoreBase& row) {
    enum { Free = 1, Paid = 2 };
    const auto pack = Records::Find(Recharge().RechargeStoreInfo()->Grid, &Msg::RechargeStoreGrid::Id, row.id);
    const int left = std::max(row.num - (pack ? pack->Count : 0), 0);
    mItems.In(Find("ItemView", cell)).Show(ParsePairs(row.Items));
    SetText("LimitText", engine::Format(row.Limitdescript, left, row.num), cell);
    SetActive("DailyBg", row.type == Free, cell);
    SetActive("OtherBg", row.type == Paid, cell);
    SetActive("HadGet", left == 0, cell);
    engine::Node *free = Find("Button_Free", cell), *buy = Find("Button_Buy", cell);
    SetActive(free, row.type == Free && left > 0);
    SetActive(buy, row.type == Paid && left > 0);
    SetText("Text", row.price, buy);
    RegisterEventClick(free, [this] { mWait.Press([&] { Recharge().C2L_RechargeStoreGetFree(); }); });
    RegisterEventClick(buy, [&row] { Pay({row.id, row.ChangeType}); });
}

}  // namespace VurHotfixRunTime
