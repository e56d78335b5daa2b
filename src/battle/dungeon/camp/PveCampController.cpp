#include "battle/dungeon/camp/PveCampController.h"

#include "clock/HeartBeatController.h"
#include "features/inventory/CellsInQuestion.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Bag.h"
#include "protocol/PVECampCommands.h"
#include "protocol/Units.h"

namespace VurHotfixRunTime {

namespace Events = PveCampCtrlEvents;

static const Requests::Rare sStart{Requests::kOpcode<L2C_PveCampStartCommand>};

struct PveCampController::Replies {
    // If the server refuses to end the rest, nothing changes: the party goes on resting.
    static inline const Handlers sAll{
        On<L2C_PveCampStartCommand>{[](PveCampController&, const auto&) {}},
        On<L2C_NotifyPveCampStartCommand>{[](PveCampController& me, const auto& notice) {
            me.InitStartCamp(notice.ActionPoint, notice.Skill, notice.Time);
            Game::EventMgr().FireNow(Events::SrvNotifyPveCampStartEvent{});
        }},
        On<L2C_PveCampStopCommand>{[](PveCampController& me, const auto&) { me.IsCamping = false; }},
        On<L2C_NotifyPveCampStopCommand>{[](PveCampController& me, const auto&) { me.End(); }},
        On<L2C_PveCampUseSkillCommand>{[](PveCampController& me, const auto& reply) {
            me.ActionPoint = reply.ActionPoint;
            const auto used =
                std::ranges::find(me.CampSkillList, reply.SkillId, [](const auto& skill) { return skill->SkillId; });
            if (used != me.CampSkillList.end()) {
                *used = std::make_shared<Msg::SkillData>(**used);
                (*used)->BattleCount = reply.SkillUseCount;
            }
            Game::EventMgr().FireNow(Events::SrvRspUseSkillResultEvent{});
        }},
        On<L2C_PveCampUseItemCommand>{
            [](PveCampController&, const auto&) { Game::EventMgr().FireNow(Events::SrvRspUseItemResultEvent{}); }},
        On<L2C_NotifyPveCampOperCommand>{
            [](PveCampController&, const std::shared_ptr<Msg::L2C_PveCampOperNotify>& notice) {
                Game::EventMgr().FireNow(Events::SrvNotifyOperEvent{notice});
            }},
    };
};

void PveCampController::Update(float deltaTime) {
    ControllerBase::Update(deltaTime);
    if (Time > 0) Time -= deltaTime;
}

void PveCampController::InitStartCamp(int actionPoint, std::vector<std::shared_ptr<Msg::SkillData>> campSkills,
                                      int64_t endTime) {
    ActionPoint = actionPoint;
    IsCamping = true;
    CampSkillList = std::move(campSkills);
    std::erase(CampSkillList, nullptr);
    Time = static_cast<float>(endTime - HeartBeatController::MSecond()) / 1000;
}

void PveCampController::End() {
    IsCamping = false;
    Game::EventMgr().FireNow(Events::SrvNotifyPveCampStopEvent{});
}

void PveCampController::ReqCampStart() { SendCommand<C2L_PveCampStartCommand>(); }
void PveCampController::ReqCampStop() { SendCommand<C2L_PveCampStopCommand>(); }
void PveCampController::ReqUseSkill(int skillID, int64_t targetUUID) {
    SendCommand<C2L_PveCampUseSkillCommand>([=](auto& request) {
        request.SkillId = skillID;
        request.PlayerId = targetUUID;
    });
}
void PveCampController::ReqUseItem(int slot, int64_t dstUUID) {
    if (!CellsInQuestion::Reserve({{Msg::BagTag::Pack, slot}})) return;
    SendCommand<C2L_PveCampUseItemCommand>([=](auto& request) {
        request.Slot = slot;
        request.DstPlayerId = dstUUID;
    });
}

}  // namespace VurHotfixRunTime
