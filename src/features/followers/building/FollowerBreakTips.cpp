#include "features/followers/building/FollowerBreakTips.h"

#include "features/character/TransferController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "protocol/Retinue.h"
#include "rules/Breakthrough.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FollowerBreakTips, WindowBase>();

static int MastersLimit() { return Game::Get<TransferController>().mLimitLv; }

void FollowerBreakTips::AfterInit() {
    mHead.emplace(Find("Head"));
    mCost.Use(Find("expend"));
    RegisterEventClick("bgmask", [this] { Close(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Add_Button", [this] { OnAdd(); });
}

void FollowerBreakTips::AfterShow() {
    Listen<RetinueEvent::RetinueBreachEvent>(&FollowerBreakTips::OnRetinueBreachEvent);
    Listen<OwnedEvent>(&FollowerBreakTips::RefreshInfo);
    RefreshInfo();
}

void FollowerBreakTips::RefreshInfo() {
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(mRId);
    if (!follower) return Close();
    const int limit = static_cast<int>(follower->mRetinueData->LvLimit);
    mHead->RefreshData(mRId);
    SetText("Name_Text", follower->mUnitBase ? follower->mUnitBase->Name : "");
    SetText("NowLvText", limit);
    SetText("NextLvText", std::clamp(limit + 1, 0, std::max(MastersLimit(), 0)));
    const auto* cost = BreakthroughCost(*follower->RetinueBase, limit, MastersLimit());
    mCost.Show(cost ? cost->ID : 0, cost ? cost->Num : 0);
    UIHelper::GreyImage(Find<engine::Image>("Add_Button"), !mCost.IsEnough() || limit >= MastersLimit());
}

void FollowerBreakTips::OnRetinueBreachEvent() {
    mWait.Free();
    RefreshInfo();
}

void FollowerBreakTips::OnAdd() {
    constexpr int kIsHighest = 13522, kLacksMaterial = 13523;  // ids of texts
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(mRId);
    if (!follower) return;
    if (!mCost.IsEnough()) return TipsWnd::ShowText(kLacksMaterial);
    if (static_cast<int>(follower->mRetinueData->LvLimit) >= MastersLimit()) return TipsWnd::ShowText(kIsHighest);
    mWait.Press([&] { Game::Get<RetinueController>().ReqRetinueBreach(mRId); });
}

}  // namespace VurHotfixRunTime
