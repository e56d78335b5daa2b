#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/items/Picks.h"
#include "ui/shared/WaitButton.h"

namespace engine {
class Dropdown;
}

namespace VurHotfixRunTime {

class WndPlayEffectComponent;
struct ItemSysPackUpdateEvent;
struct RspTreasureMixEvent;
namespace BagWndEvent {
struct BagUpdateData;
}

// Mixes up to four materials into a better map, or all plain maps of a quality at once.
class InfiniteWnd_Ateliers final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    using Item = ItemList::Item;
    void Refresh();
    void OnPackUpdate(const ItemSysPackUpdateEvent& event);
    void OnBagUpdate(const BagWndEvent::BagUpdateData& event);
    void ListItems();
    void PutIn(const Item& item);
    void ShowPicks();
    void OnBlend();
    void Blend();
    void AskToMixAll();
    void OnMixed(const RspTreasureMixEvent& event);

    ItemList mList;
    Picks mPicks;
    std::array<ItemBox, 4> mAddItems;
    ItemBox mResult;
    engine::Dropdown* mQuality = nullptr;
    WndPlayEffectComponent* mEffects = nullptr;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
