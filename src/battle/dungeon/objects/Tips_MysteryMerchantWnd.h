#pragma once
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

struct SceneStoreBase;

namespace Msg {
struct Item;
struct L2C_NoticeTriggerMapObj;
}  // namespace Msg

namespace VurHotfixRunTime {

// Sells three goods of a merchant whom the party meets. Windows of other merchants derive from this one and bring goods
// of their own.
class Tips_MysteryMerchantWnd : public WindowBase {
public:
    const char* BundleName() const override { return "Tips_MysteryMerchantWnd"; }
    void InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice);

protected:
    virtual void OnBuy(int index);  // buys these goods; an override has to send its request through SendPurchase
    virtual int GetObjID() const;
    virtual int GetCount() const;
    virtual int GetIndex(int slot) const;  // the goods' number in the merchant's list
    virtual std::shared_ptr<Msg::Item> GetEquip(int slot) const;
    virtual bool GetCanBuy(int slot) const;
    virtual int GetSceneStoreId() const;

    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mQuestion = nullptr; }
    template <class Reply>
    void SendPurchase(int index, const std::function<void()>& request) {
        mBuy.SendAwaiting<Reply>([&] {
            mWanted = index;
            request();
        });
    }
    // Marks the wanted goods as sold, once the server has agreed.
    template <class Goods>
    void MarkSold(std::vector<std::shared_ptr<Goods>>& offered) {
        Records::Change(offered, &Goods::Idx, mWanted, [](Goods& goods) { goods.CanBuy = false; });
        Refresh();
    }

    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> Data;

private:
    struct Offer {
        int index = 0, currency = 0, cost = 0, count = 0;
        std::string name;
        std::shared_ptr<ItemData> item;
    };
    std::optional<Offer> OfferOf(int slot) const;
    void OnSold();
    void Refresh();  // shows the goods anew
    void ShowMoney();
    void ShowGoods(int slot);
    void Buy(int slot);
    void Pay(const Offer& offer);

    std::vector<ItemBox> mBoxes;
    SendOnce mBuy;  // one purchase at a time
    int mWanted = -1;
    std::shared_ptr<const void> mQuestion;  // asks whether the player wants to pay
};

}  // namespace VurHotfixRunTime
