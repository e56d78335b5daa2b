#pragma once
#include "engine/Task.h"
#include "framework/events/EventListener.h"
#include "world/units/UnitTargets.h"

struct SkillBase;

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;
class WindowBase;
struct FightMode;
namespace FightingEvents {
struct IgnoreOperateCountdownEvent;
}
namespace FightMainBagWndEvent {
struct SelectItemEvent;
}
namespace FightMainSkillWndEvent {
struct SelectSkillEvent;
}

// Lets the player decide what one unit does: he picks a skill or an item on the fight's
// pages, then touches one of the units that light up.
class FightingOperateState final : public VurHotfixFramework::EventListener {
public:
    struct Choice {
        bool IsSkill = true;
        int SkillID = 0;    // id of the chosen skill, if IsSkill
        int SlotIndex = 0;  // cell of the item in the pack, if not IsSkill
        std::vector<int64_t> Targets;
    };
    using Answer = std::optional<Choice>;

    ~FightingOperateState() override { Release(); }
    // Returns the player's choice; no value when the time is up. After Release the caller's coroutine is not continued.
    engine::Task<Answer> Start(int64_t unit, UnitGroup& attacker, UnitGroup& defencer, const FightMode& mode);
    void Update();
    void Release();
    bool IsRunning() const { return mAnswer.has_value(); }

private:
    const SkillBase* ReadySkill() const;
    void OnSelectSkill(const FightMainSkillWndEvent::SelectSkillEvent& event);
    void OnSelectItem(const FightMainBagWndEvent::SelectItemEvent& event);
    void OnIgnoreCountdown(const FightingEvents::IgnoreOperateCountdownEvent& event);
    void OnModeChange();
    void OpenPages();
    void PutItemAway();
    void HighlightUnit(const UnitGroup& group, const std::vector<int>& positions, int aimOwner);
    void Touch(engine::Vec2 position);
    void LinkAims(const UnitGroup& group) const;
    void Finish(Answer answer);
    engine::Completion<Answer> End();
    void ResetDisplay();
    void Colour(engine::Color color) const;

    std::optional<engine::Completion<Answer>> mAnswer;
    int64_t mUnit = 0;  // the unit that is to act
    const FightMode* mMode = nullptr;
    UnitGroup *mAttacker = nullptr, *mDefencer = nullptr;
    Choice mChoice;
    const SkillBase* mSkillBase = nullptr;
    const WindowBase* mItemCard = nullptr;  // the chosen item's card, shown until a target is touched
    bool mIsOpen = false, mIsReadied = false;
    UnitTargets mTargets;
    double mEnd = 0;                                         // end of the countdown, in real seconds; 0: it's stopped
    std::unordered_map<int64_t, const SkillBase*> curSkill;  // the skill chosen last for each unit
};

}  // namespace VurHotfixRunTime
