#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct UnitSkillBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;
namespace skillWndEvent {
struct AddSkillSlot;
}

// What the pages of fight skills and of camp skills share: the skills to choose from, and their bar, to which they are
// dragged.
class SkillPage : public WindowBase {
protected:
    explicit SkillPage(int useType) : mUseType(useType) {}
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

    virtual std::vector<int> Group(const UnitSkillBase& row) const = 0;  // what is listed
    virtual void ShowChosen(int skillID) = 0;
    virtual bool CanTrain(int skillID) const { return false; }
    virtual bool MayMove(int place) const { return false; }  // to another place of the bar

    void Refresh();

    const int mUseType;  // SkillBase::UseType

private:
    void OnAdded(const skillWndEvent::AddSkillSlot& event);
    void ShowSkill(engine::Node* cell, int skillID);
    void ShowPlace(int place);
    bool MustStay(int place) const;
    int PlaceUnder(engine::Node* node) const;  // -1: none

    Rows mSkills;
    std::vector<engine::Node*> mPlaces;
    WndPlayEffectComponent* mEffects = nullptr;
    int mAdded = 0;  // the skill that has just come to the bar
};

}  // namespace VurHotfixRunTime
