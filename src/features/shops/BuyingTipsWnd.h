#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

struct ItemBase;

namespace VurHotfixRunTime {

// What the player lacks, and the way to it: use, buy, or copper for gold. BuyingTipsController opens it.
class BuyingTipsWnd final : public WindowBase {
public:
    BuyingTipsWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "BuyingTips"; }
    bool IsLoadAsync() const override { return false; }
    void InitData(const ::ItemBase* item, int64_t count, bool exchangeCopper);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void ShowCopper();
    void ShowUse();
    void ShowPurchase(int64_t missing);
    void ShowItem(int itemId, const std::string& number);
    void ShowPrice(int currency, int64_t price, std::function<void()> buy);

    const ::ItemBase* UseItemBase = nullptr;
    int64_t mCount = 0;  // needed, of the item or of copper
    bool ExchangeCopper = false;
    ItemBox mItem;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
