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
    void InitData(const ::ItemBase* item, int64_t needed);
    // Follows what the player owns by now.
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
