#include "features/events/activities/ActTreeController.h"

#include "features/character/CharacterDataCtrlEvents.h"
#include "features/events/list/ListedActivity.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "protocol/ActTreeCommands.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_ActTreeInfo, &ActTreeController::ReqActTreeInfo> sAtLogin{37};
const ListedActivity sListed{"Button_MoneyTree", "MoneyTreeWnd",
                             []() -> const Activity& { return Game::Get<ActTreeController>().GetActivity(); }};

}  // namespace

struct ActTreeController::Replies {
    static inline const Handlers sAll{
        On<L2C_ActTreeInfo>{[](ActTreeController& me, const std::shared_ptr<Msg::L2C_ActTreeInfo>& reply) {
            me.mInfo = reply;
            me.mActivity.Set(reply->IsOpen, reply->Start, reply->End, reply->Level);
            Game::EventMgr().Fire(ActTreeInfoEvent{});
        }},
        On<L2C_ActTreePay>{[](ActTreeController& me, const std::shared_ptr<Msg::L2C_ActTreePay>& reply) {
            Records::Replace(me.mInfo, [&](auto& info) { info.InfoIdx = reply->InfoIdx; });
            me.mActivity.Refresh();
            RewardItemWnd::ShowRewards(reply->Oitem);
            Game::EventMgr().Fire(ActTreePayEvent{reply});
        }},
        On<L2C_ActTreeRecord>{[](ActTreeController& me, const Msg::L2C_ActTreeRecord& push) {
            me.mRecords.assign(push.Record.begin(), push.Record.end());
            Game::EventMgr().Fire(ActTreeRecordEvent{});
        }},
        On<L2C_ActTreeRefreshNotify>{[](ActTreeController& me, const auto&) {
            me.ActTreeRefreshNotify = true;
            me.ReqActTreeInfo();
        }},
    };
};

void ActTreeController::Init() {
    ControllerBase::Init();
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&ActTreeController::OnLevel);
}

void ActTreeController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
    mInfo = nullptr;
    mRecords.clear();
    ActTreeRefreshNotify = true;
}

std::shared_ptr<const Msg::GoldInfo> ActTreeController::Payable() const {
    return mInfo ? Records::At(mInfo->Info, mInfo->InfoIdx) : nullptr;
}

void ActTreeController::ReqActTreeInfo() {
    if (std::exchange(ActTreeRefreshNotify, false)) SendCommand<C2L_ActTreeInfo>();
}
void ActTreeController::ReqActTreePay(int card) {
    SendCommand<C2L_ActTreePay>([=](auto& request) { request.GoldIndex = card; });
}

}  // namespace VurHotfixRunTime
