#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

struct ItemBase;

namespace VurHotfixRunTime {

// Shows what the player lacks, and how to get it: use, buy, or copper for gold. BuyingTipsController opens this window.
class BuyingTipsWnd final : public WindowBase {
public:
    BuyingTipsWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "BuyingTips"; }
    bool IsLoadAsync() const override { return false; }
    void InitData(const ::ItemBase* item, int64_t needed);
    // Shows the offer anew, for what the player owns now.
    void Refresh();

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void ShowCopper(int64_t missing);
    void ShowUse();
    void ShowPurchase(int64_t missing);
    void ShowItem(const std::string& number);
    void ShowPrice(int currency, int64_t price, std::function<void()> buy);

    const ::ItemBase* UseItemBase = nullptr;
    int64_t mNeeded = 0;
    ItemBox mItem;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
