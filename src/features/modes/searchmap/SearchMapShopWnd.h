#pragma once
#include "battle/dungeon/objects/Tips_MysteryMerchantWnd.h"

namespace Msg {
struct L2C_SearchMapTouch;
}

namespace VurHotfixRunTime {

struct SearchMapTouchOptionEvent;

// A shop on the search map.
class SearchMapShopWnd final : public Tips_MysteryMerchantWnd {
public:
    void InitData(std::shared_ptr<Msg::L2C_SearchMapTouch> a, const std::string& id);  // id: a row of SceneStoreBase

protected:
    void OnBuy(int index) override;
    int GetObjID() const override { return mSceneStoreId; }
    int GetCount() const override;
    int GetIndex(int slot) const override;
    std::shared_ptr<Msg::Item> GetEquip(int slot) const override;
    bool GetCanBuy(int slot) const override;
    int GetSceneStoreId() const override { return mSceneStoreId; }
    void AfterShow() override;

private:
    void OnBought(const SearchMapTouchOptionEvent& event);

    std::shared_ptr<Msg::L2C_SearchMapTouch> mData;
    int mSceneStoreId = 0;
};

}  // namespace VurHotfixRunTime
