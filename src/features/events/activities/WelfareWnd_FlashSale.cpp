#include "features/events/activities/WelfareWnd_FlashSale.h"

#include "features/events/activities/ActStoreController.h"
#include "features/remind/RemindController.h"
#include "protocol/ActStore.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/framework/TabPage.h"
#include "ui/rewards/GoalRow.h"
#include "ui/shared/Checks.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static ActStoreController& Sale() { return Game::Get<ActStoreController>(); }

static const auto sType = Describe<WelfareWnd_FlashSale, WindowBase>();
static const TabPage sPage{"WelfareWnd_FlashSale",
                           "WelfareWnd",
                           10,
                           {.isShown = [] { return Sale().GetActivity().IsOpen(); },
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_9>}};

void WelfareWnd_FlashSale::AfterShow() {
    Listen<ActStoreInfoEvent>(&WelfareWnd_FlashSale::Refresh);
    Refresh();
}

void WelfareWnd_FlashSale::Refresh() {
    SetText("TimeText", DateRange(Sale().GetActivity().Begin(), Sale().GetActivity().End()));
    mGoods.Fill(Sale().Goods(), &Msg::ActStoreItem::Id,
                [this](engine::Node* cell, const Msg::ActStoreItem& goods) { ShowGift(cell, goods); });
}

void WelfareWnd_FlashSale::ShowGift(engine::Node* cell, const Msg::ActStoreItem& goods) {
    const auto* row = RechargeStore2BaseManager::instance().FindOrLog(goods.Id);
    if (!row) return;
    const bool isFree = row->group == ActStoreController::kFree, isLeft = goods.Count > 0;
    const auto* money = ItemBaseManager::instance().Find(row->price.id);
    GoalRow::Show(cell, {.reward = row->Reward});
    SetActive("Label", isFree, cell);
    SetActive("Button_Free", isFree && isLeft, cell);
    SetActive("Button_Buy", !isFree, cell);
    SetActive("HadGet", isFree && !isLeft, cell);
    SetText("LimitText", isFree ? row->Limitdescript : engine::Format(row->Limitdescript, goods.Count, row->num), cell);
    SetText("Price", row->price.num, cell);
    SetIcon("PriceIcon", EIconType::Item, money ? money->smallIcon : "", cell);
    UIHelper::GreyImage(Find<engine::Image>("Button_Buy", cell), !isLeft);
    for (const char* button : {"Button_Free", "Button_Buy"})
        RegisterEventClick(Find(button, cell), [this, row, left = goods.Count] { Buy(*row, left); });
}

void WelfareWnd_FlashSale::Buy(const ::RechargeStore2Base& row, int left) {
    constexpr int kSoldOut = 12110, kTooPoor = 12120, kQuestion = 12158;
    if (left < 1) return TipsWnd::ShowText(kSoldOut);
    const auto buy = [this, id = row.id] { mBuy.Press([&] { Sale().ReqActStoreBuy(id); }); };
    if (row.group == ActStoreController::kFree) return buy();
    if (!CheckAfford(row.price.id, row.price.num, kTooPoor)) return;
    mQuestion = HoldQuestion(CommonHelper::Format(kQuestion, row.price.num), buy);
}

}  // namespace VurHotfixRunTime
