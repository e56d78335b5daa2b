#include "features/events/activities/WishingWellController.h"

#include "features/events/list/ListedActivity.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "protocol/WishingWellCommands.h"
#include "rules/Rules.h"
#include "tables/catalogue/Draws.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_ActWishInfo, &WishingWellController::ReqActWishInfo> sAtLogin{43};
const ListedActivity sListed{"Button_WishingWell", "WishingWellWnd",
                             []() -> const Activity& { return Game::Get<WishingWellController>().GetActivity(); }};

}  // namespace

struct WishingWellController::Replies {
    static inline const Handlers sAll{
        On<L2C_ActWishInfo>{[](WishingWellController& me, const Msg::L2C_ActWishInfo& reply) {
            if (reply.IsOpen) {
                me.m_wishId = reply.WishId;
                me.m_cost = reply.Cost;
            }
            me.mActivity.Set(reply.IsOpen, reply.Start, reply.End);
            Game::EventMgr().Fire(ActWishOptEvent{});
        }},
        On<L2C_ActWishOpt>{[](WishingWellController& me, const Msg::L2C_ActWishOpt& reply) {
            if (!me.IsReceive(reply.WishId)) me.m_wishId.push_back(reply.WishId);
            me.m_cost = reply.Cost;
            RewardItemWnd::ShowRewards(reply.Oitem);
            Game::EventMgr().Fire(ActWishOptEvent{});
        }},
    };
};

void WishingWellController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
    m_wishId.clear();
    m_cost = nullptr;
}

bool WishingWellController::Adequate() const { return m_cost && Rules::IsEnough(m_cost->ItemId, m_cost->Cost); }
bool WishingWellController::IsReceive(int id) const { return std::ranges::count(m_wishId, id) > 0; }
bool WishingWellController::WishFinish() const {
    return std::ssize(m_wishId) >= ActivityWishBaseManager::instance().Size();
}

void WishingWellController::ReqActWishInfo() { SendCommand<C2L_ActWishInfo>(); }
void WishingWellController::ReqActWishOpt() { SendCommand<C2L_ActWishOpt>(); }

}  // namespace VurHotfixRunTime
