#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"

namespace Msg {
enum class BagTag : int32_t;
}

namespace VurHotfixRunTime {

// Shows a run's pack and carriage side by side: a touch moves a stack over, a long touch shows the item's tip.
class BackPackWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void UseBag(ItemList& list, const char* node, Msg::BagTag own, Msg::BagTag other);
    void Refresh();
    ItemList mBag, mCarriage;
};

}  // namespace VurHotfixRunTime
