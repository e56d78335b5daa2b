/*
 * Shows the pack and the carriage as two lists and turns touches into requests to BagController.
 * The handlers leave the lists alone; Refresh fills both again when a bag event arrives. UseBag
 * wires the two lists alike, with the tags swapped, so a touch in either one names the other as
 * the target.
 */
#include "features/inventory/BackPackWnd.h"

#include "battle/run/PveBattleController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagItems.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/LoopBagItem.h"
#include "protocol/Bag.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

static const auto sType = Describe<BackPackWnd, WindowBase>();

void BackPackWnd::AfterInit() {
    UseBag(mBag, "Bag", BagTag::Pack, BagTag::Gharry);
    UseBag(mCarriage, "Carriage", BagTag::Gharry, BagTag::Pack);
    RegisterEventClick("AutoFilter", [] {
        constexpr int kKeepTheBest = 25;
        const auto gather = [](bool isSave) { Game::Get<BagController>().ReqBagGather(isSave); };
        // The second answer does not cancel: both send the request to gather, and only isSave
        // differs.
        MessageBoxWnd::ShowMsgBox(
            EStyle::All, CommonHelper::GetTranslate(kKeepTheBest), [=] { gather(true); }, [=] { gather(false); });
    });
    RegisterEventClick("Leave", [] { Game::Get<PveBattleController>().ReqExitInstance(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void BackPackWnd::UseBag(ItemList& list, const char* node, BagTag own, BagTag other) {
    list.Use(Find("BagView", Find(node)));
    // The index is read at the touch, so it belongs to the stack that the box holds by then.
    list.OnClick(
        [=](ItemBox& box) { Game::Get<BagController>().ReqBagClickMove(own, other, box.ItemData->Index, true); });
    list.OnHold(
        0.4f, [=](ItemBox& box) { LoopBagItem::ShowItemTips(box.ItemGo, box.ItemData, own, LoopBagItem::Place::Run); });
}

void BackPackWnd::AfterShow() {
    Listen<BagWndEvent::BagUpdateData>(&BackPackWnd::Refresh);
    Listen<BagWndEvent::BagData>(&BackPackWnd::Refresh);
    Refresh();
}

void BackPackWnd::BeforeClose() {
    mBag.Clear();
    mCarriage.Clear();
}

void BackPackWnd::Refresh() {
    mBag.Show(BagItems(BagTag::Pack));
    mCarriage.Show(BagItems(BagTag::Gharry));
}

}  // namespace VurHotfixRunTime
