// Shows what lies on the carriage that follows the party.
#include "features/inventory/BagItems.h"
#include "protocol/Bag.h"
#include "ui/Window.h"
#include "ui/items/ItemList.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

// Builds its list anew from BagItems when it opens and at each OwnedEvent.
class CarriageWnd final : public WindowBase {
protected:
    void AfterInit() override {
        mItems.Use(Find("BagView"));
        mItems.SayWhenEmpty(Find("Empty"));
        for (const char* way : {"bgmask", "Close"}) RegisterEventClick(way, [this] { Close(); });
    }
    void AfterShow() override {
        Listen<OwnedEvent>(&CarriageWnd::GetBagRefresh);
        // The event tells only of later changes, so the first filling happens here.
        GetBagRefresh();
    }
    void BeforeClose() override { mItems.Clear(); }

private:
    // OwnedEvent names no bag, so changes in other bags rebuild this list too.
    void GetBagRefresh() { mItems.Show(BagItems(Msg::BagTag::Gharry), ItemList::kFullRows); }
    ItemList mItems;
};
static const auto sType = Describe<CarriageWnd, WindowBase>();

}  // namespace VurHotfixRunTime
