#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct CharacterSkill;
struct SkillData;
}  // namespace Msg

namespace VurHotfixRunTime {

struct L2C_CharacterSkillChange;
struct L2C_RspAddSkillToSlot;
struct L2C_RspCancelSkillTrainingHangUp;
struct L2C_RspDelSkillSlot;
struct L2C_RspSkillExp;
struct L2C_RspSkillTraining;
struct L2C_RspSkillTrainingHangUp;
struct L2C_SkillOpenNotify;

// The character's skills, kept in his own record: which lie in the five places of the fight bar and of the camp bar,
// and how they are trained.
class SkillController final : public VurHotfixFramework::ControllerBase {
public:
    void InitializeData();  // marks bars that have room for a skill
    // The player owns what one training costs and is above the skill's level.
    bool CheckSkillUpgrade(int skillID, int skillLevel) const;

    void ReqAddSkillToSlot(int skillID, int pos);
    void ReqDelSkillSlot(int skillID);
    void ReqSkillTraining(int skillID);
    void ReqSkillTrainingHangUp(int skillID, int hangUpType);  // trains by itself for a time
    void ReqCancelSkillTrainingHangUp();
    void ReqSkillExp();  // what that time has brought

private:
    struct Replies;
    void OnRspAddSkillToSlot(const L2C_RspAddSkillToSlot& reply);
    void OnRspDelSkillSlot(const L2C_RspDelSkillSlot& reply);
    void OnRspSkillTraining(const L2C_RspSkillTraining& reply);
    void OnRspSkillTrainingHangUp(const L2C_RspSkillTrainingHangUp& reply);
    void OnRspCancelSkillTrainingHangUp(const L2C_RspCancelSkillTrainingHangUp& reply);
    void OnRspSkillExp(const L2C_RspSkillExp& reply);
    void OnSkillOpenNotify(const L2C_SkillOpenNotify& push);
    void OnCharacterSkillChange(const L2C_CharacterSkillChange& push);

    static std::shared_ptr<Msg::CharacterSkill> Skills();
    void SetHangUp(int skillID, int64_t finishTime);
};

}  // namespace VurHotfixRunTime
