#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemPages.h"

namespace VurHotfixRunTime {

// Shows what a payment has brought. Goods that come while the window is open are added.
class RechargeTipsWnd final : public WindowBase {
public:
    RechargeTipsWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const std::vector<std::shared_ptr<Msg::ItemData>>& received);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    ItemPages::Items mReceived;
    ItemPages mPages;
};

}  // namespace VurHotfixRunTime
