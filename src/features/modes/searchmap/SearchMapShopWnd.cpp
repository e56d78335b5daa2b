#include "features/modes/searchmap/SearchMapShopWnd.h"

#include "features/modes/searchmap/SearchMapController.h"
#include "protocol/SearchMapCommands.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SearchMapShopWnd, WindowBase>();

void SearchMapShopWnd::InitData(std::shared_ptr<Msg::L2C_SearchMapTouch> a, const std::string& id) {
    mData = std::move(a);
    mSceneStoreId = std::atoi(id.c_str());
}

int SearchMapShopWnd::GetCount() const { return mData ? static_cast<int>(mData->Goods.size()) : 0; }
int SearchMapShopWnd::GetIndex(int slot) const { return mData->Goods[static_cast<size_t>(slot)]->Idx; }
bool SearchMapShopWnd::GetCanBuy(int slot) const { return mData->Goods[static_cast<size_t>(slot)]->CanBuy; }
std::shared_ptr<Msg::Item> SearchMapShopWnd::GetEquip(int slot) const {
    return mData->Goods[static_cast<size_t>(slot)]->Equip;
}

void SearchMapShopWnd::AfterShow() {
    Tips_MysteryMerchantWnd::AfterShow();
    Listen<SearchMapTouchOptionEvent>(&SearchMapShopWnd::OnBought);
}

void SearchMapShopWnd::OnBuy(int index) {
    SendPurchase<L2C_SearchMapTouchOptionCommand>(
        index, [this, index] { Game::Get<SearchMapController>().C2L_SearchMapTouchOption(mData->DataType, index, 0); });
}

void SearchMapShopWnd::OnBought(const SearchMapTouchOptionEvent& event) {
    if (event.cmd->RetCode == 0 && event.cmd->DataType == mData->DataType) MarkSold(mData->Goods);
}

}  // namespace VurHotfixRunTime
