#include "features/character/TopGradeController.h"

#include "features/character/TopGradeEvents.h"
#include "framework/AtLogin.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/TopGradeCommands.h"
#include "startup/Logger.h"
#include "ui/shared/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {
const AtLogin<L2C_TopGradeInfoCommand, &TopGradeController::ReqTopGradeInfo> sTopGradeInfoAtLogin{31};
}  // namespace

struct TopGradeController::Replies {
    static inline const OnCommand<&TopGradeController::OnTopGradeInfo> sInfo;
    static inline const OnCommand<&TopGradeController::OnTopGradeAttrLvUp> sAttrLvUp;
    static inline const OnCommand<&TopGradeController::OnTopGradeAttrReset> sAttrReset;
    static inline const OnCommand<&TopGradeController::OnTopGradeUpdate> sUpdate;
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

void TopGradeController::OnTopGradeInfo(const L2C_TopGradeInfoCommand& reply) {
    const Msg::L2C_TopGradeInfo& info = *reply.Data;
    Lv = info.Lv;
    Exp = info.Exp;
    Point = info.Point;
    StageLv = info.StageLv;
    Attrs = info.Attrs;
    Game::EventMgr().Fire(TopGradeInfoEvent{});
}

// What a raise or a reset changes comes as an update.
void TopGradeController::OnTopGradeAttrLvUp(const L2C_TopGradeAttrLvUpCommand& reply) {
    if (reply.Data->RetCode != 0) return Logger::LogErrorFormat("OnTopGradeAttrLvUp RetCode={0}", reply.Data->RetCode);
    Game::EventMgr().Fire(TopGradeAttrLvUpEvent{});
}

void TopGradeController::OnTopGradeAttrReset(const L2C_TopGradeAttrResetCommand& reply) {
    if (reply.Data->RetCode != 0) return Logger::LogErrorFormat("OnTopGradeAttrReset RetCode={0}", reply.Data->RetCode);
    RewardItemWnd::ShowRewards(reply.Data->Oitem);
    Game::EventMgr().Fire(TopGradeAttrResetEvent{});
}

void TopGradeController::OnTopGradeUpdate(const L2C_TopGradeUpdateCommand& push) {
    using Msg::TopGradeType;
    const Msg::L2C_TopGradeUpdate& update = *push.Data;
    const auto has = [&](TopGradeType part) { return static_cast<int>(update.TgType) & static_cast<int>(part); };
    if (has(TopGradeType::TgExpLv)) {
        Lv = update.Lv;
        Exp = update.Exp;
        StageLv = update.StageLv;
    }
    if (has(TopGradeType::TgAttr))
        for (const auto& attr : update.Attrs) UpdateAttr(attr);
    if (has(TopGradeType::TgPoint)) Point = update.Point;
    Game::EventMgr().Fire(TopGradeUpdateEvent{update.TgType});
}

void TopGradeController::UpdateAttr(const std::shared_ptr<Msg::TopGradeAttr>& attr) {
    const auto held = std::ranges::find(Attrs, attr->Idx, [](const auto& one) { return one->Idx; });
    if (held == Attrs.end())
        Attrs.push_back(attr);
    else
        *held = attr;
}

}  // namespace VurHotfixRunTime
