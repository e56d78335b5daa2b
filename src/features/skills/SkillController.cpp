#include "features/skills/SkillController.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/home/BuildingController.h"
#include "features/inventory/BagController.h"
#include "features/remind/RemindController.h"
#include "features/skills/skillWndEvent.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/CreateRole.h"
#include "protocol/SkillCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kFight = SkillController::kFight, kCamp = SkillController::kCamp;
constexpr int kSlotChanged = 143, kTrained = 151, kClaimed = 154, kLevelFell = 179;  // ids of texts

int UseType(int skillID) {
    const SkillBase* row = SkillBaseManager::instance().Find(skillID);
    return row ? row->UseType : -1;
}

using Bar = std::vector<std::shared_ptr<Msg::SkillSlot>>;
// Returns the bar for this use of skills; null if there is no such bar.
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
                                          std::erase_if(*bar, [&](const auto& slot) {
                                              return slot->Slot == reply.Slot || slot->SkillId == reply.SkillId;
                                          });
                                          auto& slot = Records::Add(*bar);
                                          slot.SkillId = reply.SkillId;
                                          slot.Slot = reply.Slot;
                                      });
                                      if (!isHeld) return;
                                      me.TellChange(skillWndEvent::AddSkillSlot{reply.SkillId, useType});
                                  },
                                  [](SkillController& me, const auto&) { me.Return(); }},
        On<L2C_RspDelSkillSlot>{[](SkillController& me, const auto& reply) {
                                    const bool isHeld = me.Change([id = reply.SkillId](Msg::CharacterSkill& skills) {
                                        if (Bar* bar = BarOf(skills, UseType(id)))
                                            std::erase_if(*bar, [id](const auto& slot) { return slot->SkillId == id; });
                                    });
                                    if (!isHeld) return;
                                    me.TellChange(skillWndEvent::DelSkillSlot{});
                                },
                                [](SkillController& me, const auto&) { me.Return(); }},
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
        On<L2C_RspSkillTrainingHangUp>{[](SkillController& me, const auto& reply) {
            me.SetHangUp(reply.SkillId, reply.FinishTime);
            TipsWnd::ShowText(kTrained);
        }},
        On<L2C_RspCancelSkillTrainingHangUp>{[](SkillController& me, const auto&) { me.SetHangUp(0, 0); }},
        // Replaces all skills with those that the server sends.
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
            Game::EventMgr().Fire(skillWndEvent::SkillInfo{});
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

// Fires the event. Tells the player once, when all steps of the change are done.
template <class Event>
void SkillController::TellChange(const Event& event) {
    NextStep();
    if (!IsChanging()) TipsWnd::ShowText(kSlotChanged);
    Game::EventMgr().Fire(event);
}

// ---- The character's skills

std::shared_ptr<const Msg::SkillData> SkillController::Find(int skillID) const {
    const auto skills = Skills();
    return skills ? Records::Find(skills->SkillInfo, &Msg::SkillData::SkillId, skillID) : nullptr;
}

// Returns the skills of the character's class, each as it is now: a skill may have changed into another one. In a later
// life, another skill replaces the class's special skill.
std::vector<int> SkillController::FightSkills() const {
    const auto& character = Game::Get<CharacterDataController>();
    const auto* row = UnitSkillBaseManager::instance().Find(character.UnitID());
    if (!row) return {};
    std::vector<int> group = row->skillGroup.data;
    const auto known = Skills();
    if (!known) return group;
    for (int& skill : group)
        for (const auto& one : known->SkillInfo)
            if (one->SkillId == skill || one->OldSkillId == skill) {
                skill = one->SkillId;
                break;
            }
    if (character.IsTransfer() && Find(row->transferSkillID)) {
        std::erase_if(group, [](int skill) {
            const auto* one = SkillBaseManager::instance().Find(skill);
            return one && one->specialOrNot == 1;
        });
        group.push_back(row->transferSkillID);
    }
    return group;
}

int SkillController::SkillAt(int useType, int pos) const {
    const auto skills = Skills();
    const auto slot = skills ? Records::Find(*BarOf(*skills, useType), &Msg::SkillSlot::Slot, pos) : nullptr;
    return slot ? slot->SkillId : 0;
}

int SkillController::PlaceOf(int skillID) const {
    const auto skills = Skills();
    const Bar* bar = skills ? BarOf(*skills, UseType(skillID)) : nullptr;
    const auto slot = bar ? Records::Find(*bar, &Msg::SkillSlot::SkillId, skillID) : nullptr;
    return slot ? slot->Slot : -1;
}

bool SkillController::HasRoom(int useType) const {
    const auto skills = Skills();
    if (!skills) return false;
    const auto open = std::ranges::count_if(skills->SkillInfo, [useType](const auto& skill) {
        return skill->IsOpen && UseType(skill->SkillId) == useType;
    });
    return std::ssize(*BarOf(*skills, useType)) < std::min<int64_t>(kPlaces, open);
}

void SkillController::InitializeData() {
    if (!Skills()) return;
    for (const int useType : {kFight, kCamp})
        Game::Get<RemindController>().SetSign(HasRoom(useType), Build_Bubble::Skill, static_cast<Build_Child>(useType));
}

// ---- Training

int SkillController::LevelLimit() const {
    const BuildingInfo* hall = Game::Get<BuildingController>().GetBuildingInfo(ClientBuildingType::Skill);
    const SkillTrainingBase* row = SkillTrainingBaseManager::instance().Find(hall ? hall->Level : 1);
    return row ? row->skillLevelLimit : 0;
}

bool SkillController::CheckSkillUpgrade(int skillID, int skillLevel) const {
    const SkillAttributeBase* row = SkillAttributeBaseManager::instance().Find(skillID, skillLevel);
    return row && Game::Get<BagController>().GetArticleNum(row->tariningCost.ID) >= row->tariningCost.Num &&
           skillLevel < std::min(LevelLimit(), Game::Get<CharacterDataController>().Level());
}

int SkillController::WhyNotTrained(int skillID) const {
    constexpr int kNotLearnt = 148, kHallLimit = 150, kTrainsByItself = 308, kOwnLevel = 633;  // ids of texts
    const auto skill = Find(skillID);
    if (!skill || !skill->IsOpen || skill->Level < 1) return kNotLearnt;
    if (const auto& hangup = Skills()->Hangup; hangup && hangup->SkillId == skillID) return kTrainsByItself;
    if (skill->Level >= LevelLimit()) return kHallLimit;
    return skill->Level >= Game::Get<CharacterDataController>().Level() ? kOwnLevel : 0;
}

// ---- Changing the bars, a step at a time: a place is emptied before another skill of the bar comes there

bool SkillController::IsChanging() const { return Requests::IsOpen(mStep.Number()); }

void SkillController::PutSkill(int skillID, int pos) { Begin({{skillID, pos}}, {}); }
void SkillController::TakeOutSkill(int skillID) { Begin({{skillID, -1}}, {}); }

void SkillController::MoveSkill(int skillID, int pos) {
    const int from = PlaceOf(skillID), other = SkillAt(kFight, pos);
    if (from < 0 || from == pos) return;
    if (!other) return Begin({{skillID, -1}, {skillID, pos}}, {{skillID, from}});
    Begin({{skillID, -1}, {other, -1}, {other, from}, {skillID, pos}}, {{skillID, from}, {other, pos}});
}

void SkillController::Begin(std::deque<Step> steps, std::vector<Step> former) {
    if (IsChanging()) return mStep.TellIfOpen();  // the player reads why nothing changes
    mSteps = std::move(steps);
    mFormer = std::move(former);
    NextStep();
}

void SkillController::NextStep() {
    constexpr float kPatience = 3;  // seconds
    if (mSteps.empty()) return mFormer.clear();
    const Step step = mSteps.front();
    mSteps.pop_front();
    mStep.Begin(kPatience);
    step.pos < 0 ? ReqDelSkillSlot(step.skillID) : ReqAddSkillToSlot(step.skillID, step.pos);
}

// Puts all moved skills back after the server has refused a step. If it refuses again, the skills stay as the server
// has them.
void SkillController::Return() {
    mSteps.clear();
    for (const Step& former : mFormer)
        if (const int now = PlaceOf(former.skillID); now >= 0 && now != former.pos)
            mSteps.push_back({former.skillID, -1});
    for (const Step& former : mFormer)
        if (PlaceOf(former.skillID) != former.pos) mSteps.push_back(former);
    mFormer.clear();
    NextStep();
}

void SkillController::Reset() {
    ControllerBase::Reset();
    mSteps.clear();
    mFormer.clear();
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
    mLesson.SendAwaiting<L2C_RspSkillTraining>(
        [=] { SendCommand<C2L_ReqSkillTraining>([=](auto& request) { request.SkillId = skillID; }); });
}

bool SkillController::ReqSkillTrainingHangUp(int skillID, int hangUpType) {
    return mLesson.SendAwaiting<L2C_RspSkillTrainingHangUp>([=] {
        SendCommand<C2L_ReqSkillTrainingHangUp>([=](auto& request) {
            request.SkillId = skillID;
            request.HangUpType = hangUpType;
        });
    });
}

void SkillController::ReqCancelSkillTrainingHangUp() {
    mLesson.SendAwaiting<L2C_RspCancelSkillTrainingHangUp>([] { SendCommand<C2L_ReqCancelSkillTrainingHangUp>(); });
}
void SkillController::ReqSkillExp() {
    mLesson.SendAwaiting<L2C_RspSkillExp>([] { SendCommand<C2L_ReqSkillExp>(); });
}

}  // namespace VurHotfixRunTime
