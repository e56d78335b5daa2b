#include "ui/items/HoldToFeed.h"

#include "engine/ui/Controls.h"
#include "rules/Player.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/PointerListener.h"
#include "ui/items/ItemData.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/PressAndHold.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

// ---- The button that feeds

void HoldToFeed::Use(engine::Node* button, Feed feed) {
    mFeed = std::move(feed);
    if (!button) return;
    constexpr float kHasStayed = 0.4f;
    const bool mayScroll = button->GetAbove<engine::ScrollView>();
    PointerListener::Get(button)->down.Set([this, mayScroll](auto&) {
        Begin();
        if (!mayScroll) Press();
    });
    if (mayScroll) PointerListener::SetClick(button, [this] { Press(); });
    OnHoldRepeat(button, mayScroll ? kHasStayed : kInterval, kInterval, [this] { Step(); });
}

void HoldToFeed::Open() {
    if (!Requests::IsOpen(mWait.Number())) TakeEaten();
}

void HoldToFeed::Begin() {
    mPortion = 1;
    mHeld = mPause = 0;
    mHasEnded = false;
}

void HoldToFeed::Press() {
    mWait.TellIfLate();
    Step();
}

void HoldToFeed::Step() {
    mHeld += kInterval;
    mPause -= kInterval;
    constexpr float kPatience = 3;
    if (mWait.IsOn() || mHasEnded || mPause > 0) return;
    mWait.Begin(kPatience);
    const int fed = mFeed(mPortion);
    mHasEnded = fed == 0;
    if (mHasEnded) return mWait.End();
    mEaten = fed;
    Listen<RefusedEvent>(&HoldToFeed::OnRefused);
    if (mHeld < kGrows) return;
    ++mPortion;
    mHeld = 0;
}

int HoldToFeed::TakeEaten() {
    mWait.End();
    StopListening();
    return std::exchange(mEaten, 0);
}

// Goes back to a portion of one after a pause: the finger may still hold the button.
void HoldToFeed::OnRefused(const RefusedEvent& event) {
    constexpr float kAfterRefusal = 1;  // seconds without a new portion
    if (event.request != mWait.Number()) return;
    TakeEaten();
    mPortion = 1;
    mHeld = 0;
    mPause = kAfterRefusal;
}

// ---- The cell of one food

ExpItem::ExpItem(engine::Node* itemGo)
    : mItemGo(itemGo),
      mIcon(Utility::GameObj::Find<engine::Image>(itemGo, "Icon")),
      mNum_Text(Utility::GameObj::Find<engine::Text>(itemGo, "Num_Text")),
      mSelect(Utility::GameObj::Find(itemGo, "Select")) {}

void ExpItem::RefreshData(int id, int exp) {
    const auto* row = ItemBaseManager::instance().Find(id);
    if (!row) {
        Logger::LogErrorFormat("can not find itembase ID:{0}", id);
        return;
    }
    mItemBase = row;
    SetIcon(mIcon, EIconType::Item, row->icon);
    RefreshNum();
    ExpNum = exp;
    constexpr int kExperience = 812;
    mExpNumTips = CommonHelper::Format(kExperience, exp);
}

void ExpItem::RefreshNum() {
    if (!mItemBase) return;
    Num = Features::GetArticleNum(mItemBase->itemId);
    if (mNum_Text) mNum_Text->SetText(Num < 1 ? "" : std::to_string(Num));
    UIHelper::GreyImage(mIcon, Num < 1);
}

ExpItem& ExpItem::OnSelect(bool active) {
    Utility::GameObj::SetActive(mSelect.get(), active);
    return *this;
}

void ExpItem::Dispose() {
    ReleaseIcons();
    Utility::GameObj::SetActive(mSelect.get(), false);
}

// ---- The row of foods

void FoodRow::Use(engine::Node* place, std::function<void()> chosen) {
    mIds.clear();
    mFoods.clear();
    mRows.Use(place);
    mRows.OnSelect([chosen = std::move(chosen)](int64_t) {
        if (chosen) chosen();
    });
}

void FoodRow::ShowAll(const std::vector<Food>& foods) {
    mIds.clear();
    for (const Food& food : foods) mIds.push_back(food.itemId);
    mRows.Fill(foods, &Food::itemId, [this](engine::Node* cell, const Food& food) {
        auto& item = mFoods[food.itemId];
        if (!item || item->mItemGo != cell) item = std::make_unique<ExpItem>(cell);
        item->RefreshData(food.itemId, food.exp);
        OnHold(cell, 0.5f, [cell, id = food.itemId] {
            const auto tip = ItemData::Spawn();
            tip->Init(id);
            TipsHelper::ShowItemTips(cell, tip, OpenBuildingType::Store);
        });
    });
    if (mRows.Selected() == Rows::kNone) mRows.SelectFirst();
    Listen<OwnedEvent>(&FoodRow::RefreshNums);
}

void FoodRow::RefreshNums() {
    for (const auto& [id, food] : mFoods) food->RefreshNum();
}

void FoodRow::Select(int index) {
    if (const ExpItem* food = Get(index)) mRows.Select(food->mItemBase->itemId);
}

int FoodRow::SelectedIndex() const {
    const auto found = std::ranges::find(mIds, mRows.Selected());
    return found == mIds.end() ? -1 : static_cast<int>(found - mIds.begin());
}

const ExpItem* FoodRow::Get(int index) const {
    if (index < 0 || index >= std::ssize(mIds)) return nullptr;
    const auto food = mFoods.find(mIds[static_cast<size_t>(index)]);
    return food == mFoods.end() || !food->second->mItemBase ? nullptr : food->second.get();
}

}  // namespace VurHotfixRunTime
