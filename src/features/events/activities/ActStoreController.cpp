#include "features/events/activities/ActStoreController.h"

#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "protocol/ActStoreCommands.h"
#include "tables/catalogue/Recharge.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

static const AtLogin<L2C_ActStoreInfo, &ActStoreController::ReqActStoreInfo> sAtLogin{47};

struct ActStoreController::Replies {
    static inline const Handlers sAll{
        On<L2C_ActStoreInfo>{[](ActStoreController& me, const Msg::L2C_ActStoreInfo& reply) {
            if (reply.IsOpen) me.mGoods.assign(reply.Good.begin(), reply.Good.end());
            me.mActivity.Set(reply.IsOpen, reply.Start, reply.End);
            Game::EventMgr().Fire(ActStoreInfoEvent{});
        }},
        On<L2C_ActStoreBuy>{[](ActStoreController& me, const Msg::L2C_ActStoreBuy& reply) {
            if (reply.Good && Records::Find(me.mGoods, &Msg::ActStoreItem::Id, reply.Good->Id))
                Records::Put(me.mGoods, &Msg::ActStoreItem::Id, reply.Good);
            me.mActivity.Refresh();
            RewardItemWnd::ShowRewards(reply.Oitem);
            Game::EventMgr().Fire(ActStoreInfoEvent{});
        }},
    };
};

void ActStoreController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
    mGoods.clear();
}

bool ActStoreController::HasFreeGift() const {
    return std::ranges::any_of(mGoods, [](const auto& goods) {
        const auto* row = RechargeStore2BaseManager::instance().Find(goods->Id);
        return row && row->group == kFree && goods->Count > 0;
    });
}

void ActStoreController::ReqActStoreInfo() { SendCommand<C2L_ActStoreInfo>(); }
void ActStoreController::ReqActStoreBuy(int id) {
    SendCommand<C2L_ActStoreBuy>([=](auto& request) { request.Id = id; });
}

}  // namespace VurHotfixRunTime
