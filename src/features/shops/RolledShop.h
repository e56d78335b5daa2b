#pragma once
#include "engine/Task.h"
#include "features/shops/StoreController.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// A store whose goods the server chooses by chance. They lie on cards, which turn over when new goods come. Its
// template has the cards in "Content", "RefreshBtn" with "CostText" and "Icon", and "Text_Time".
class RolledShop : public WindowBase {
protected:
    static constexpr int kRenewed = 134;  // id of the text for new goods

    // ---- What each store defines
    virtual const StoreController::Offers& Store() const = 0;
    virtual void ReqRefresh() const = 0;
    virtual void ReqBuy(int index) const = 0;  // index: the number that the server gave the goods
    virtual std::shared_ptr<ShopData> GoodsAt(int index) const;
    // Some cards may have no goods yet.
    virtual int CardCount() const { return static_cast<int>(Store().grids.size()); }
    virtual int UnlockedCount() const { return static_cast<int>(Store().grids.size()); }
    virtual void ShowLock(engine::Node* card, int place) {}
    virtual void OnTimeUp() {}  // called when new goods are due

    void AfterInit() override;
    void AfterShow() override { RefreshUI(); }
    void BeforeClose() override;

    void RefreshUI();
    void RefreshSoon() { mTurning.Run(RefreshNext()); }  // refreshes in the next frame, when the message was handled
    void ReversalCard();                                 // shows new goods while the cards turn over one by one

private:
    const Msg::RandomStoreGrid* GridAt(int place) const;
    void RefreshHead();
    void RefreshItem(engine::Node* card, int place);
    void OnRefreshBtn();
    void OnBuyBtn(int place);
    bool IsOnOffer(int index, const ShopData& asked) const;
    engine::Task<> RefreshNext();
    engine::Task<> Turn(int place);

    Rows mCards;
    WaitButton mBuying, mRefreshing;
    std::shared_ptr<const void> mQuestion;  // asks whether the player is sure to buy; closes with this window
    engine::TaskScope mTurning;
};

}  // namespace VurHotfixRunTime
