#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Shows what the player has just found: items, experience, copper. Closes by itself, as the party walks on meanwhile.
//
//   Game::WindowsMgr().ShowWindow<RewardWnd>(notice.Result->Items);
class RewardWnd final : public WindowBase {
public:
    using Received = std::vector<std::shared_ptr<Msg::ItemData>>;
    bool IsLoadAsync() const override { return false; }
    void InitData(const Received& items);
    void OnConfirmBtnClick() { Close(); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    ItemBoxes mItems;
    std::vector<ItemBoxes::Item> mItemDataList;
    int mExp = 0, mCopper = 0;
    float mTimeLeft = 0;  // seconds until the window closes
};

}  // namespace VurHotfixRunTime
