#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct UnitSkillBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;
namespace skillWndEvent {
struct AddSkillSlot;
}

// A page of the skill hall for one kind of skills, fight or camp: the list to choose from, and the bar to which skills
// are dragged.
class SkillPage : public WindowBase {
protected:
    explicit SkillPage(int useType) : mUseType(useType) {}
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

    virtual std::vector<int> ListedSkills(const UnitSkillBase& row) const = 0;  // the skills to list
    virtual void ShowChosen(int skillID) = 0;
    virtual bool CanTrain(int skillID) const { return false; }
    virtual bool MayMove(int place) const { return false; }  // true if a skill may move from or to this place

    void Refresh();

    const int mUseType;  // value of SkillBase::UseType

private:
    void OnAdded(const skillWndEvent::AddSkillSlot& event);
    void ShowSkill(engine::Node* cell, int skillID);
    void ShowPlace(int place);
    bool MustStay(int place) const;
    int PlaceUnder(engine::Node* node) const;  // the place of the bar that holds this node; -1: no place

    Rows mSkills;
    std::vector<engine::Node*> mPlaces;
    WndPlayEffectComponent* mEffects = nullptr;
    int mAdded = 0;  // the skill that has just come to the bar
};

}  // namespace VurHotfixRunTime
