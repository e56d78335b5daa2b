#include "features/skills/SkillController.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/inventory/BagController.h"
#include "features/remind/RemindController.h"
#include "features/skills/skillWndEvent.h"
#include "framework/On.h"
#include "framework/SendCommand.h"
#include "protocol/CreateRole.h"
#include "protocol/SkillCommands.h"
#include "protocol/Units.h"
#include "startup/Pending.h"
#include "tables/catalogue/Skills.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kFight = 0, kCamp = 1;  // SkillBase::UseType
constexpr size_t kPlaces = 5;
constexpr int kSlotChanged = 143, kTrained = 151, kClaimed = 154, kLevelFell = 179;  // texts

int UseType(int skillID) {
    const SkillBase* row = SkillBaseManager::instance().Find(skillID);
    return row ? row->UseType : -1;
}

using Bar = std::vector<std::shared_ptr<Msg::SkillSlot>>;
// None for a skill that belongs to neither.
template <class Skills>
auto* BarOf(Skills& skills, int useType) {
    if (useType == kFight) return &skills.BattleSlot;
    return useType == kCamp ? &skills.CampSlot : nullptr;
}

void TellTraining() { Game::EventMgr().Fire(skillWndEvent::SkillTraining{}); }

}  // namespace

struct SkillController::Replies {
    static inline const Handlers sAll{
        On<L2C_RspAddSkillToSlot>{[](SkillController& me, const auto& reply) {
            const int useType = UseType(reply.SkillId);
            const bool isHeld = me.Change([&](Msg::CharacterSkill& skills) {
                Bar* bar = BarOf(skills, useType);
                if (!bar) return;
                std::erase_if(*bar, [&](const auto& slot) { return slot->Slot == reply.Slot; });
                auto& slot = Records::Add(*bar);
                slot.SkillId = reply.SkillId;
                slot.Slot = reply.Slot;
            });
            if (!isHeld) return;
            TipsWnd::ShowText(kSlotChanged);
            Game::EventMgr().Fire(skillWndEvent::AddSkillSlot{reply.SkillId, useType});
        }},
        On<L2C_RspDelSkillSlot>{[](SkillController& me, const auto& reply) {
            const bool isHeld = me.Change([id = reply.SkillId](Msg::CharacterSkill& skills) {
                if (Bar* bar = BarOf(skills, UseType(id)))
                    std::erase_if(*bar, [id](const auto& slot) { return slot->SkillId == id; });
            });
            if (!isHeld) return;
            TipsWnd::ShowText(kSlotChanged);
            Game::EventMgr().Fire(skillWndEvent::DelSkillSlot{});
        }},
        On<L2C_RspSkillTraining>{[](SkillController& me, const auto& reply) {
            if (!me.Skills()) return;
            if (const auto level = me.SetTrained(reply))
                TipsWnd::ShowText(reply.Level < *level ? kLevelFell : kTrained);
            TellTraining();
        }},
        On<L2C_RspSkillExp>{[](SkillController& me, const auto& reply) {
            if (!me.Skills()) return;
            if (const auto level = me.SetTrained(reply); level && reply.Level < *level) TipsWnd::ShowText(kLevelFell);
            TipsWnd::ShowText(kClaimed);
            me.SetHangUp(0, 0);
        }},
        On<L2C_RspSkillTrainingHangUp>{
            [](SkillController& me, const auto& reply) { me.SetHangUp(reply.SkillId, reply.FinishTime); }},
        On<L2C_RspCancelSkillTrainingHangUp>{[](SkillController& me, const auto&) { me.SetHangUp(0, 0); }},
        // The server changes skills.
        On<L2C_SkillOpenNotify>{[](SkillController&, const auto& push) {
            auto& character = Game::Get<CharacterDataController>();
            if (!character.CharacterData()) return;
            character.SetSkills(push.Skill);
            Game::EventMgr().Fire(skillWndEvent::SkillInfo{});
        }},
        // A skill turns into another one and keeps its place in the fight bar.
        On<L2C_CharacterSkillChange>{[](SkillController& me, const auto& change) {
            if (!change.SkillInfo) return;
            if (change.Rid != 0)
                return Game::Get<RetinueController>().SetSkill(change.Rid, change.SkillId, change.SkillInfo);
            me.Change([&](Msg::CharacterSkill& skills) {
                const auto skill = Records::Place(skills.SkillInfo, &Msg::SkillData::SkillId, change.SkillId);
                if (skill == skills.SkillInfo.end()) return;
                *skill = change.SkillInfo;
                Records::Change(skills.BattleSlot, &Msg::SkillSlot::SkillId, change.SkillId,
                                [&](auto& slot) { slot.SkillId = change.SkillInfo->SkillId; });
            });
        }},
    };
};

std::shared_ptr<const Msg::CharacterSkill> SkillController::Skills() {
    const auto& character = Game::Get<CharacterDataController>().CharacterData();
    return character ? character->SkillInfo : nullptr;
}

bool SkillController::Change(const std::function<void(Msg::CharacterSkill&)>& change) {
    auto skills = Skills();
    if (!skills) return false;
    Records::Replace(skills, change);
    Game::Get<CharacterDataController>().SetSkills(std::move(skills));
    return true;
}

template <class Reply>
std::optional<int> SkillController::SetTrained(const Reply& reply) {
    std::optional<int> former;
    Change([&](Msg::CharacterSkill& skills) {
        Records::Change(skills.SkillInfo, &Msg::SkillData::SkillId, reply.SkillId, [&](Msg::SkillData& skill) {
            former = std::exchange(skill.Level, reply.Level);
            skill.Exp = reply.Exp;
        });
    });
    return former;
}

void SkillController::SetHangUp(int skillID, int64_t finishTime) {
    const bool isHeld = Change([&](Msg::CharacterSkill& skills) {
        skills.Hangup = std::make_shared<Msg::SkillHangUp>();
        skills.Hangup->SkillId = skillID;
        skills.Hangup->FinishTime = finishTime;
    });
    if (isHeld) TellTraining();
}

void SkillController::InitializeData() {
    const auto skills = Skills();
    if (!skills) return;
    for (const int useType : {kFight, kCamp}) {
        const auto open = std::ranges::count_if(skills->SkillInfo, [useType](const auto& skill) {
            return skill->IsOpen && UseType(skill->SkillId) == useType;
        });
        const size_t filled = BarOf(*skills, useType)->size();
        const bool hasRoom = filled < kPlaces && filled < static_cast<size_t>(open);
        Game::Get<RemindController>().SetSign(hasRoom, Build_Bubble::Skill, static_cast<Build_Child>(useType));
    }
}

bool SkillController::CheckSkillUpgrade(int skillID, int skillLevel) const {
    const SkillAttributeBase* row = SkillAttributeBaseManager::instance().Find(skillID, skillLevel);
    return row && Game::Get<BagController>().GetArticleNum(row->tariningCost.ID) >= row->tariningCost.Num &&
           skillLevel < Game::Get<CharacterDataController>().Level();
}

// ---- Requests

void SkillController::ReqAddSkillToSlot(int skillID, int pos) {
    SendCommand<C2L_ReqAddSkillToSlot>([&](auto& request) {
        request.SkillId = skillID;
        request.Slot = pos;
    });
}

void SkillController::ReqDelSkillSlot(int skillID) {
    SendCommand<C2L_ReqDelSkillSlot>([&](auto& request) { request.SkillId = skillID; });
}

void SkillController::ReqSkillTraining(int skillID) {
    SendCommand<C2L_ReqSkillTraining>([&](auto& request) { request.SkillId = skillID; });
}

void SkillController::ReqSkillTrainingHangUp(int skillID, int hangUpType) {
    SendCommand<C2L_ReqSkillTrainingHangUp>([&](auto& request) {
        request.SkillId = skillID;
        request.HangUpType = hangUpType;
    });
}

void SkillController::ReqCancelSkillTrainingHangUp() { SendCommand<C2L_ReqCancelSkillTrainingHangUp>(); }
void SkillController::ReqSkillExp() { SendCommand<C2L_ReqSkillExp>(); }

}  // namespace VurHotfixRunTime
