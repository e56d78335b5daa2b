#pragma once
#include <deque>

#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
struct CharacterSkill;
struct SkillData;
}  // namespace Msg

namespace VurHotfixRunTime {

// Handles the character's skills, which his own record holds: what lies in the five places of the fight bar and of the
// camp bar, and how skills are trained.
class SkillController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr int kFight = 0, kCamp = 1;  // values of SkillBase::UseType
    static constexpr int kPlaces = 5;            // places of either bar

    // Return the character's skills, or one of them; null outside the game, or for a skill that he lacks.
    static std::shared_ptr<const Msg::CharacterSkill> Skills();
    std::shared_ptr<const Msg::SkillData> Find(int skillID) const;
    std::vector<int> FightSkills() const;     // skills of the character's class, learnt or not
    int SkillAt(int useType, int pos) const;  // 0 for an empty place
    int PlaceOf(int skillID) const;           // the skill's place in its bar; -1: none
    bool HasRoom(int useType) const;          // true if a place is free and a skill is left for it

    void InitializeData();   // lights the red dot of each bar that has room for a skill
    int LevelLimit() const;  // highest level to which the skill hall trains skills
    // Returns whether the skill can be trained and the player can pay for it.
    bool CheckSkillUpgrade(int skillID, int skillLevel) const;
    // Returns the id of a text that says why the skill cannot be trained, whatever the player pays; 0: it can.
    int WhyNotTrained(int skillID) const;

    // Put a skill into a place of its bar, in place of what lies there; take it out; move it within the fight bar,
    // where two skills change places. If the server refuses, all skills go back. Only one change runs at a time: until
    // it is answered, the player reads why nothing else changes.
    void PutSkill(int skillID, int pos);
    void TakeOutSkill(int skillID);
    void MoveSkill(int skillID, int pos);
    bool IsChanging() const;
    void Reset() override;

    // Train skills. While one of these four requests is unanswered, the next sends nothing and tells the player so.
    void ReqSkillTraining(int skillID);
    bool ReqSkillTrainingHangUp(int skillID, int hangUpType);  // lets a skill train by itself; false: not sent
    void ReqCancelSkillTrainingHangUp();
    void ReqSkillExp();  // claims what a skill has learnt by itself

private:
    struct Replies;
    struct Step {
        int skillID, pos;  // pos -1: takes the skill out of the bar
    };
    template <class Event>
    void TellChange(const Event& event);
    void Begin(std::deque<Step> steps, std::vector<Step> former);
    void NextStep();
    void Return();
    void ReqAddSkillToSlot(int skillID, int pos);
    void ReqDelSkillSlot(int skillID);
    // Changes the character's skills. Returns false without a character.
    static bool Change(const std::function<void(Msg::CharacterSkill&)>& change);
    // Notes a skill's new level and experience. Returns its former level; none if the character lacks the skill.
    template <class Reply>
    static std::optional<int> SetTrained(const Reply& reply);
    static void SetHangUp(int skillID, int64_t finishTime);

    std::deque<Step> mSteps;
    std::vector<Step> mFormer;  // where the moved skills lay before
    Requests::Wait mStep;       // waits for the answer to the last step
    SendOnce mLesson{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
