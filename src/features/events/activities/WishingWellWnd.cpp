#include "features/events/activities/WishingWellWnd.h"

#include "features/events/activities/WishingWellController.h"
#include "protocol/WishingWell.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WishingWellWnd, WindowBase>();

static WishingWellController& Well() { return Game::Get<WishingWellController>(); }

void WishingWellWnd::AfterInit() {
    mPrizes.clear();
    for (const auto& group : Find("Content")->Children()) mPrizes.emplace_back(Find("Items", group.get()));
    mCost.Use(Find("Cost"));
    RegisterEventClick("Close", [this] { Close(); });
    RegisterEventClick("Button_Buy", [this] { OnWishing(); });
}

void WishingWellWnd::AfterShow() {
    Listen<ActWishOptEvent>(&WishingWellWnd::RefreshRewardWnd);
    RefreshRewardWnd();
}

void WishingWellWnd::BeforeClose() {
    mQuestion = nullptr;
    for (ItemBoxes& group : mPrizes) group.Clear();
}

void WishingWellWnd::RefreshRewardWnd() {
    constexpr int kNotice = 31032;
    const Activity& event = Well().GetActivity();
    if (!event.IsOpen()) return Close();
    for (size_t group = 0; group < mPrizes.size(); ++group) ShowPrizes(mPrizes[group], static_cast<int>(group) + 1);
    const auto& cost = Well().Cost();
    mCost.Show(cost ? cost->ItemId : 0, cost ? cost->Cost : 0);
    SetActive("Cost", cost && !Well().WishFinish());
    SetText("Time", DateRange(event.Begin(), event.End()), Find("tips1"));
    SetText("Time", CommonHelper::GetTranslate(kNotice), Find("tips3"));
    UIHelper::GreyImage(Find<engine::Image>("Button_Buy"), Well().WishFinish());
}

// Shows at most four prizes: a group has no more room.
void WishingWellWnd::ShowPrizes(ItemBoxes& group, int quality) {
    constexpr size_t kRoom = 4;
    std::vector<RewardBase::ItemData> items;
    std::vector<bool> received;
    for (const auto& row : ActivityWishBaseManager::instance().Rows()) {
        if (row.quality != quality || items.size() == kRoom) continue;
        items.emplace_back();
        items.back().ItemID = row.items.ItemID;
        items.back().Count = row.items.Num;
        received.push_back(Well().IsReceive(row.id));
    }
    group.Show(items);
    for (size_t index = 0; index < items.size(); ++index)
        SetActive("Get", received[index], group.Get(static_cast<int>(index))->ItemGo);
}

void WishingWellWnd::OnWishing() {
    constexpr int kTooPoor = 360, kQuestion = 31094;
    if (Well().WishFinish() || !mWish.CheckReady()) return;
    if (!Well().Adequate()) return TipsWnd::ShowText(kTooPoor);
    mQuestion = HoldQuestion(CommonHelper::Format(kQuestion, Well().Cost()->Cost),
                             [this] { mWish.Press([] { Well().ReqActWishOpt(); }); });
}

}  // namespace VurHotfixRunTime
