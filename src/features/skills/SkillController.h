#pragma once
#include <deque>

#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
struct CharacterSkill;
struct SkillData;
}  // namespace Msg

namespace VurHotfixRunTime {

// The character's skills, kept in his own record: which lie in the five places of the fight bar and of the camp bar,
// and how they are trained.
class SkillController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr int kFight = 0, kCamp = 1;  // SkillBase::UseType
    static constexpr int kPlaces = 5;            // of either bar

    // None outside the game, or for a skill that the character lacks.
    static std::shared_ptr<const Msg::CharacterSkill> Skills();
    std::shared_ptr<const Msg::SkillData> Find(int skillID) const;
    std::vector<int> FightSkills() const;     // those of his class, learnt or not
    int SkillAt(int useType, int pos) const;  // 0 for an empty place
    int PlaceOf(int skillID) const;           // in its bar; -1: it lies in none
    bool HasRoom(int useType) const;          // and a skill that could lie there

    void InitializeData();   // marks bars that have room for a skill
    int LevelLimit() const;  // the highest that the hall teaches
    // It can be trained, and the player owns what that costs.
    bool CheckSkillUpgrade(int skillID, int skillLevel) const;
    // Why it cannot be trained whatever the player pays: a text's id; 0 when nothing speaks against it.
    int WhyNotTrained(int skillID) const;

    // Into a place of its bar, in place of what lies there; out of it; to another place of the fight bar, where what
    // lies there comes to this one's, and all goes back if the server refuses. One at a time: until it is answered the
    // bars are not what they will be, and nothing else of them changes: who tries reads why.
    void PutSkill(int skillID, int pos);
    void TakeOutSkill(int skillID);
    void MoveSkill(int skillID, int pos);
    bool IsChanging() const;
    void Reset() override;

    // One thing at a time, whichever window asks for it. False while the last one is unanswered: the player was told.
    void ReqSkillTraining(int skillID);
    bool ReqSkillTrainingHangUp(int skillID, int hangUpType);  // trains by itself for a time
    void ReqCancelSkillTrainingHangUp();
    void ReqSkillExp();  // what that time has brought

private:
    struct Replies;
    struct Step {
        int skillID, pos;  // -1: out of the bar
    };
    template <class Event>
    void TellChange(const Event& event);
    void Begin(std::deque<Step> steps, std::vector<Step> former);
    void NextStep();
    void Return();
    void ReqAddSkillToSlot(int skillID, int pos);
    void ReqDelSkillSlot(int skillID);
    // False when there is no character.
    static bool Change(const std::function<void(Msg::CharacterSkill&)>& change);
    // The level before; none for a skill that he has not.
    template <class Reply>
    static std::optional<int> SetTrained(const Reply& reply);
    static void SetHangUp(int skillID, int64_t finishTime);

    std::deque<Step> mSteps;
    std::vector<Step> mFormer;  // where the moved ones lay
    Requests::Wait mStep;       // for the answer to the last one
    SendOnce mLesson{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
