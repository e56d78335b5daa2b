#include "features/character/TopGradeController.h"

#include "features/character/TopGradeEvents.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/TopGradeCommands.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {
const AtLogin<L2C_TopGradeInfoCommand, &TopGradeController::ReqTopGradeInfo> sTopGradeInfoAtLogin{31};
}  // namespace

struct TopGradeController::Replies {
    static inline const Handlers sAll{
        On<L2C_TopGradeInfoCommand>{[](TopGradeController& me, const auto& info) {
            me.Lv = info.Lv;
            me.Exp = info.Exp;
            me.Point = info.Point;
            me.StageLv = info.StageLv;
            me.Attrs.assign(info.Attrs.begin(), info.Attrs.end());
            Game::EventMgr().Fire(TopGradeInfoEvent{});
        }},
        // The changed values come with L2C_TopGradeUpdateCommand.
        On<L2C_TopGradeAttrLvUpCommand>{
            [](TopGradeController&, const auto&) { Game::EventMgr().Fire(TopGradeAttrLvUpEvent{}); }},
        On<L2C_TopGradeAttrResetCommand>{[](TopGradeController&, const auto& reply) {
            RewardItemWnd::ShowRewards(reply.Oitem);
            Game::EventMgr().Fire(TopGradeAttrResetEvent{});
        }},
        On<L2C_TopGradeUpdateCommand>{[](TopGradeController& me, const auto& update) {
            using Msg::TopGradeType;
            const auto has = [&](TopGradeType part) {
                return static_cast<int>(update.TgType) & static_cast<int>(part);
            };
            if (has(TopGradeType::TgExpLv)) {
                me.Lv = update.Lv;
                me.Exp = update.Exp;
                me.StageLv = update.StageLv;
            }
            if (has(TopGradeType::TgAttr))
                for (const auto& attr : update.Attrs) Records::Put(me.Attrs, &Msg::TopGradeAttr::Idx, attr);
            if (has(TopGradeType::TgPoint)) me.Point = update.Point;
            Game::EventMgr().Fire(TopGradeUpdateEvent{update.TgType});
        }},
    };
};

void TopGradeController::Reset() {
    ControllerBase::Reset();
    Lv = Exp = Point = StageLv = 0;
    Attrs.clear();
}

float TopGradeController::ExpPercent() const {
    return Lv < MaxLv ? static_cast<float>(Exp) / static_cast<float>(MaxExp) : 1;
}

void TopGradeController::ReqTopGradeInfo() { SendCommand<C2L_TopGradeInfoCommand>(); }
void TopGradeController::ReqTopGradeAttrReset() { SendCommand<C2L_TopGradeAttrResetCommand>(); }
void TopGradeController::ReqTopGradeAttrLvUp(int idx) {
    SendCommand<C2L_TopGradeAttrLvUpCommand>([idx](auto& request) { request.Idx = idx; });
}

}  // namespace VurHotfixRunTime
