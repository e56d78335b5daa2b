/*
 * Keeps the server's level reward records and works out, together with the character's level,
 * which rewards can be claimed. Replies and level changes both lead to Change(), which sets the
 * welfare reminder's sign and fires Levels for its listeners. A claim alters nothing until its
 * reply brings the new record.
 */
#include "features/events/welfare/LevelRewardController.h"

#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/events/welfare/WelfareEvents.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/LevelRewardCommands.h"
#include "tables/catalogue/Events.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

static const AtLogin<L2C_LevelRewardInfoCommand, &LevelRewardController::ReqLevelRewardInfo> sAtLogin{23};

struct LevelRewardController::Replies {
    static inline const Handlers sAll{
        On<L2C_LevelRewardInfoCommand>{[](LevelRewardController& me, const auto& reply) {
            me.mLvRewards.assign(reply.Info.begin(), reply.Info.end());
            me.Change();
        }},
        On<L2C_LevelRewardGetCommand>{[](LevelRewardController& me, const auto& reply) {
            // The new record must be in the list before Change() runs, or the sign would be worked
            // out from the old one.
            Records::Put(me.mLvRewards, &Msg::LvRewardInfo::Tid, reply.Info);
            RewardItemWnd::ShowRewards(reply.Oitem);
            me.Change();
        }},
    };
};

void LevelRewardController::Init() {
    ControllerBase::Init();
    // The records do not hold the character's level, so a new level can make a reward ready
    // without a reply from the server.
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&LevelRewardController::Change);
}

void LevelRewardController::Reset() {
    ControllerBase::Reset();
    mLvRewards.clear();
}

EClaim LevelRewardController::StateOf(const ::LevelRewardBase& row) const {
    const auto info = Records::Find(mLvRewards, &Msg::LvRewardInfo::Tid, row.ID);
    if (info && info->State != 0) return EClaim::Taken;
    // Without a record a reward is NotYet at any level. With a record of State 0 and row.level 10,
    // level 9 gives NotYet and level 10 gives Ready.
    return info && Game::Get<CharacterDataController>().Level() >= row.level ? EClaim::Ready : EClaim::NotYet;
}

void LevelRewardController::Change() {
    const bool isReady = std::ranges::any_of(LevelRewardBaseManager::instance().Rows(),
                                             [this](const auto& row) { return StateOf(row) == EClaim::Ready; });
    Game::Get<RemindController>().SetSign(isReady, Build_Bubble::Welfare, Build_Child::Subset_1);
    Game::EventMgr().Fire(WelfareEvents::Levels{});
}

void LevelRewardController::ReqLevelRewardInfo() { SendCommand<C2L_LevelRewardInfoCommand>(); }
void LevelRewardController::ReqLevelRewardGet(int id) {
    SendCommand<C2L_LevelRewardGetCommand>([id](auto& request) { request.Tid = id; });
}

}  // namespace VurHotfixRunTime
