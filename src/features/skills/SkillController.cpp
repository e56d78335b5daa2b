#include "features/skills/SkillController.h"

#include "features/character/CharacterDataController.h"
#include "features/skills/skillWndEvent.h"
#include "features/inventory/BagController.h"
#include "features/remind/RemindController.h"
#include "framework/OnCommand.h"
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
Bar* BarOf(Msg::CharacterSkill& skills, int useType) {
    if (useType == kFight) return &skills.BattleSlot;
    return useType == kCamp ? &skills.CampSlot : nullptr;
}

std::shared_ptr<Msg::SkillData>* FindSkill(Msg::CharacterSkill& skills, int skillID) {
    const auto found = std::ranges::find(skills.SkillInfo, skillID, [](const auto& skill) { return skill->SkillId; });
    return found == skills.SkillInfo.end() ? nullptr : &*found;
}

}  // namespace

struct SkillController::Replies {
    static inline const OnCommand<&SkillController::OnRspAddSkillToSlot> sAddSkillToSlot;
    static inline const OnCommand<&SkillController::OnRspDelSkillSlot> sDelSkillSlot;
    static inline const OnCommand<&SkillController::OnRspSkillTraining> sTraining;
    static inline const OnCommand<&SkillController::OnRspSkillTrainingHangUp> sTrainingHangUp;
    static inline const OnCommand<&SkillController::OnRspCancelSkillTrainingHangUp> sCancelHangUp;
    static inline const OnCommand<&SkillController::OnRspSkillExp> sExp;
    static inline const OnCommand<&SkillController::OnSkillOpenNotify> sOpenNotify;
    static inline const OnCommand<&SkillController::OnCharacterSkillChange> sChange;
};

std::shared_ptr<Msg::CharacterSkill> SkillController::Skills() {
    const auto& character = Game::Get<CharacterDataController>().CharacterData();
    return character ? character->SkillInfo : nullptr;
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

// ---- The bars

void SkillController::OnRspAddSkillToSlot(const L2C_RspAddSkillToSlot& reply) {
    const Msg::L2C_AddSkillToSlot& answer = *reply.Data;
    const auto skills = Skills();
    if (answer.Result != 0 || !skills) return;
    const int useType = UseType(answer.SkillId);
    if (Bar* bar = BarOf(*skills, useType)) {
        std::erase_if(*bar, [&](const auto& slot) { return slot->Slot == answer.Slot; });
        bar->push_back(std::make_shared<Msg::SkillSlot>());
        bar->back()->SkillId = answer.SkillId;
        bar->back()->Slot = answer.Slot;
    }
    TipsWnd::ShowText(kSlotChanged);
    Game::EventMgr().Fire(skillWndEvent::AddSkillSlot{answer.SkillId, useType});
}

void SkillController::OnRspDelSkillSlot(const L2C_RspDelSkillSlot& reply) {
    const int skillID = reply.Data->SkillId;
    const auto skills = Skills();
    if (reply.Data->Result != 0 || !skills) return;
    if (Bar* bar = BarOf(*skills, UseType(skillID)))
        std::erase_if(*bar, [skillID](const auto& slot) { return slot->SkillId == skillID; });
    TipsWnd::ShowText(kSlotChanged);
    Game::EventMgr().Fire(skillWndEvent::DelSkillSlot{});
}

// ---- Training

void SkillController::OnRspSkillTraining(const L2C_RspSkillTraining& reply) {
    const auto skills = Skills();
    if (reply.Data->Result != 0 || !skills) return;
    if (const auto* found = FindSkill(*skills, reply.Data->SkillId)) {
        Msg::SkillData& skill = **found;
        TipsWnd::ShowText(reply.Data->Level < skill.Level ? kLevelFell : kTrained);
        skill.Exp = reply.Data->Exp;
        skill.Level = reply.Data->Level;
    }
    Game::EventMgr().Fire(skillWndEvent::SkillTraining{});
}

void SkillController::OnRspSkillExp(const L2C_RspSkillExp& reply) {
    const auto skills = Skills();
    if (reply.Data->Result != 0 || !skills) return;
    if (const auto* found = FindSkill(*skills, reply.Data->SkillId)) {
        Msg::SkillData& skill = **found;
        if (reply.Data->Level < skill.Level) TipsWnd::ShowText(kLevelFell);
        skill.Exp = reply.Data->Exp;
        skill.Level = reply.Data->Level;
    }
    TipsWnd::ShowText(kClaimed);
    SetHangUp(0, 0);
}

void SkillController::OnRspSkillTrainingHangUp(const L2C_RspSkillTrainingHangUp& reply) {
    if (reply.Data->Result == 0) SetHangUp(reply.Data->SkillId, reply.Data->FinishTime);
}

void SkillController::OnRspCancelSkillTrainingHangUp(const L2C_RspCancelSkillTrainingHangUp& reply) {
    if (reply.Data->Result == 0) SetHangUp(0, 0);
}

void SkillController::SetHangUp(int skillID, int64_t finishTime) {
    const auto skills = Skills();
    if (!skills) return;
    if (!skills->Hangup) skills->Hangup = std::make_shared<Msg::SkillHangUp>();
    skills->Hangup->SkillId = skillID;
    skills->Hangup->FinishTime = finishTime;
    Game::EventMgr().Fire(skillWndEvent::SkillTraining{});
}

// ---- The server changes skills

void SkillController::OnSkillOpenNotify(const L2C_SkillOpenNotify& push) {
    const auto& character = Game::Get<CharacterDataController>().CharacterData();
    if (!character) return;
    character->SkillInfo = push.Data->Skill;
    Game::EventMgr().Fire(skillWndEvent::SkillInfo{});
}

// A skill turns into another one and keeps its place in the fight bar.
void SkillController::OnCharacterSkillChange(const L2C_CharacterSkillChange& push) {
    const Msg::L2C_CharacterSkillChange& change = *push.Data;
    if (change.Rid != 0) return Pending("RetinueController::GetRetinueInfo");  // its RetinueData::SkillInfo
    const auto skills = Skills();
    auto* skill = skills && change.SkillInfo ? FindSkill(*skills, change.SkillId) : nullptr;
    if (!skill) return;
    const auto slot =
        std::ranges::find(skills->BattleSlot, change.SkillId, [](const auto& one) { return one->SkillId; });
    if (slot != skills->BattleSlot.end()) (*slot)->SkillId = change.SkillInfo->SkillId;
    *skill = change.SkillInfo;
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
