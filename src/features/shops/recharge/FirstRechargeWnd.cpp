#include "features/shops/recharge/FirstRechargeWnd.h"

#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWnd.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sFirst = Describe<FirstRechargeWnd, WindowBase>();
const auto sNext = Describe<ContinuousRechargeWnd, WindowBase>();

constexpr int kFirstGift = 1;

RechargeController& Offers() { return Game::Get<RechargeController>(); }

// Its rewards in the boxes; none when a table lacks it.
const RechargeGift3Base* ShowGift(ItemBoxes& boxes, int id) {
    const auto* gift = RechargeGift3BaseManager::instance().Find(id);
    if (!gift) Logger::LogErrorFormat("can not din RechargeGift3BaseManager ID:{0}", id);
    const auto* reward = gift ? RewardBaseManager::instance().Find(gift->reward) : nullptr;
    if (gift && !reward) Logger::LogErrorFormat("can not din RewardBaseManager ID:{0}", gift->reward);
    if (!reward) return nullptr;
    boxes.Show(reward->CommonItems.data);
    return gift;
}

void PayGift(int id) {
    if (const auto* gift = RechargeGift3BaseManager::instance().Find(id)) Pay({gift->ID, gift->rType});
}

}  // namespace

// ---- The first payment

void FirstRechargeWnd::AfterInit() {
    mRewards = ItemBoxes(Find("ItemGrid"), Find("Item"));
    RegisterEventClick("Pay", [this] {
        Game::WindowsMgr().ShowWindow<RechargeWnd>();
        Close();
    });
    RegisterEventClick("Reward", [this] {
        if (mTaking.Press()) Offers().ReqRechargeFirstGet();
    });
    RegisterEventClick("Pay2", [] { PayGift(kFirstGift); });
    RegisterEventClick("Close", [this] { Close(); });
}

void FirstRechargeWnd::AfterShow() {
    Listen<RechargeWndEvent::RechargeStateEvent>(&FirstRechargeWnd::Refresh);
    m_stage == 0 ? Recharge1() : Recharge2();
}

void FirstRechargeWnd::BeforeClose() {
    m_stage = 0;
    mRewards.Clear();
}

// It closes when its reward was taken, or no gift is left.
void FirstRechargeWnd::Refresh() {
    constexpr int kNoneLeft = 2;
    const bool isOver = m_stage == 0 ? Offers().mRechargeState == RechargeController::RewardTaken
                                     : Offers().mRechargeGiftState == kNoneLeft;
    if (isOver) return Close();
    m_stage == 0 ? Recharge1() : Recharge2();
}

void FirstRechargeWnd::Recharge1() {
    constexpr int kRewards = 53;
    SetActive("Type1", true);
    SetActive("Type2", false);
    SetActive("Pay", Offers().mRechargeState == RechargeController::NothingPaid);
    SetActive("Reward", Offers().mRechargeState == RechargeController::RewardWaits);
    mRewards.Show(ParsePairs(CommonHelper::GetMessyBase(kRewards)));
}

void FirstRechargeWnd::Recharge2() {
    SetActive("Type1", false);
    SetActive("Type2", true);
    if (const auto* gift = ShowGift(mRewards, kFirstGift)) SetText("Text", gift->price, Find("Pay2"));
}

// ---- The gifts after it

void ContinuousRechargeWnd::AfterInit() {
    mRewards = ItemBoxes(Find("ItemGrid"), Find("Item"));
    RegisterEventClick("Pay2", [] { PayGift(Offers().mRechargeGiftId); });
    RegisterEventClick("Close", [this] { Close(); });
}

void ContinuousRechargeWnd::AfterShow() {
    Listen<RechargeWndEvent::RechargeStateEvent>(&ContinuousRechargeWnd::Recharge);
    Recharge();
}

void ContinuousRechargeWnd::Recharge() {
    if (!Offers().RechargeGiftOpen()) return Close();
    const auto* gift = ShowGift(mRewards, Offers().mRechargeGiftId);
    if (!gift) return;
    const auto& steps = Find("Step")->Children();
    for (size_t step = 0; step < steps.size(); ++step)
        SetActive(steps[step].get(), static_cast<int>(step) == gift->Uiicon);
    SetText("Text", gift->price, Find("Pay2"));
}

}  // namespace VurHotfixRunTime
