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

// The time in which the player decides what one unit does: a skill or an item from the fight's pages, then a touch on
// one of those who light up.
class FightingOperateState final : public VurHotfixFramework::EventListener {
public:
    struct Choice {
        bool IsSkill = true;
        int SkillID = 0;    // or
        int SlotIndex = 0;  // in the pack
        std::vector<int64_t> Targets;
    };
    using Answer = std::optional<Choice>;

    ~FightingOperateState() override { Release(); }
    // None when the time is over. Whoever waits is dropped by Release.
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
    int64_t mUnit = 0;  // whose turn it is
    const FightMode* mMode = nullptr;
    UnitGroup *mAttacker = nullptr, *mDefencer = nullptr;
    Choice mChoice;
    const SkillBase* mSkillBase = nullptr;
    const WindowBase* mItemCard = nullptr;  // shown as long as an item waits for somebody
    bool mIsOpen = false, mIsReadied = false;
    UnitTargets mTargets;
    double mEnd = 0;                                         // real seconds; 0: the countdown stands still
    std::unordered_map<int64_t, const SkillBase*> curSkill;  // the last one of each unit
};

}  // namespace VurHotfixRunTime
