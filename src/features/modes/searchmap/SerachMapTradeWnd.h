#pragma once
#include "rules/ItemPairs.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace Msg {
struct L2C_SearchMapTouch;
}

namespace VurHotfixRunTime {

struct SearchMapTouchOptionEvent;

// A trade with somebody on the search map: he wants one item and gives others for it.
class SerachMapTradeWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "DiscoveryWnd_NpcDealTips"; }
    void InitData(std::shared_ptr<Msg::L2C_SearchMapTouch> a, const std::string& id);  // id: a row of AreaTradeBase

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }

private:
    ItemPair Wanted() const;
    void Trade();
    void OnAnswered(const SearchMapTouchOptionEvent& event);

    std::shared_ptr<Msg::L2C_SearchMapTouch> mData;
    int Id = 0;
    CostLine mWanted;
    ItemBoxes mRewards;
    WaitButton mTrade;
};

}  // namespace VurHotfixRunTime
