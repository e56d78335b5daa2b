#include "features/shops/recharge/RandomRechargeWnd.h"

#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "framework/Records.h"
#include "protocol/Recharge.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RandomRechargeWnd, WindowBase>();

static RechargeController& Recharge() { return Game::Get<RechargeController>(); }

void RandomRechargeWnd::InitData(int giftId) {
    m_rechargeGift2Base = RechargeGift2BaseManager::instance().Find(giftId);
    if (!m_rechargeGift2Base) Logger::LogErrorFormat("can not find RechargeGift2BaseManager id={0}", giftId);
    Recharge().OnSeen(giftId);
}

void RandomRechargeWnd::AfterInit() {
    mRewards = ItemBoxes(Find("ItemGrid"));
    RegisterEventClick("Pay", [this] {
        if (m_rechargeGift2Base) Pay({m_rechargeGift2Base->ID, m_rechargeGift2Base->rType});
    });
    RegisterEventClick("Close", [this] {
        Close();
        Recharge().Popup();
    });
}

void RandomRechargeWnd::AfterShow() {
    Listen<RechargeWndEvent::LimitGiftEvent>(&RandomRechargeWnd::RefershInfo);
    RefershInfo();
}

// Shows the gift. Closes the window if the gift was bought or has ended.
void RandomRechargeWnd::RefershInfo() {
    const auto* row = m_rechargeGift2Base;
    const auto gift = row ? Records::Find(Recharge().LimitGifts(), &Msg::LimitGift::Id, row->ID) : nullptr;
    if (!gift) return Close();
    const auto& looks = Find("sundry")->Children();
    for (size_t look = 0; look < looks.size(); ++look)
        SetActive(looks[look].get(), static_cast<int>(look) == row->UIType);
    SetText("Text", row->price, Find("Pay"));
    CountDownTo(Find<engine::Text>("TimeText"), gift->EndTime, [this] { Close(); });
    if (const auto* reward = RewardBaseManager::instance().Find(row->reward))
        mRewards.Show(reward->CommonItems.data);
    else
        Logger::LogErrorFormat("can not find RewardBaseManager id={0}", row->reward);
}

}  // namespace VurHotfixRunTime
