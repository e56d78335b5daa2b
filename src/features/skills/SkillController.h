#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct CharacterSkill;
struct SkillData;
}  // namespace Msg

namespace VurHotfixRunTime {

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
    static std::shared_ptr<const Msg::CharacterSkill> Skills();
    // False when there is no character.
    static bool Change(const std::function<void(Msg::CharacterSkill&)>& change);
    // The level before; none for a skill that he has not.
    template <class Reply>
    static std::optional<int> SetTrained(const Reply& reply);
    static void SetHangUp(int skillID, int64_t finishTime);
};

}  // namespace VurHotfixRunTime
