/*
 * Sorts what was found into a list of items and the sums of experience and copper, then shows each
 * part only if it has something in it. InitData must run before AfterShow, which reads these
 * members. Closing empties the list, and InitData resets list and sums for the next find.
 */
#include "battle/settlement/RewardWnd.h"

#include "rules/AddTo.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RewardWnd, WindowBase>();

void RewardWnd::InitData(const Received& items) {
    enum { Copper = 1, Gold = 2, Exp = 3 };  // sub types of ItemMainType::Devise
    mItemDataList.clear();
    mExp = mCopper = 0;
    for (const auto& received : items) {
        const auto item = ItemData::Spawn();
        item->Init(received);
        const bool isThing = item->MainType() != static_cast<int>(ItemMainType::Devise);
        // Sub types count only within Devise, so a thing of sub type 3 is still listed. Gold is
        // listed as an item too; other sub types of Devise are dropped.
        if (isThing || item->SubType() == Gold)
            mItemDataList.push_back(item);
        else if (item->SubType() == Exp)
            AddTo(mExp, item->Count);
        else if (item->SubType() == Copper)
            AddTo(mCopper, item->Count);
    }
}

void RewardWnd::AfterInit() {
    mItems = ItemBoxes(Find("ItemGrid"), Find("ItemTemplate"));
    RegisterEventClick("Button_Mid", [this] { OnConfirmBtnClick(); });
}

void RewardWnd::AfterShow() {
    mTimeLeft = 10;
    mItems.Show(mItemDataList);
    SetActive("Exp", mExp > 0);
    SetText("ExpText", engine::Format("x {0}", mExp));
    // The nodes named "Gold" show the copper.
    SetActive("Gold", mCopper > 0);
    SetText("GoldText", engine::Format("x {0}", mCopper));
    const bool hasValues = mExp > 0 || mCopper > 0;
    SetActive("Values", hasValues);
    SetActive("Items", !mItemDataList.empty());
    SetActive("NoItem", mItemDataList.empty() && !hasValues);
}

void RewardWnd::BeforeClose() {
    mItems.Clear();
    mItemDataList.clear();
}

void RewardWnd::Update(float deltaTime) {
    mTimeLeft -= deltaTime;
    if (mTimeLeft <= 0) OnConfirmBtnClick();
}

}  // namespace VurHotfixRunTime
