#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Asks for how long a skill shall train by itself, and shows what that costs.
class SkillTariningBoxWnd final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }
    void InitData(int skillID) { mSkill = skillID; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    struct Offer {
        int item = 0;
        int64_t cost = 0;
        int hours = 0;
        int64_t exp = 0;
    };
    void Select(int index);
    void OnBtn();

    std::vector<Offer> mOffers;
    std::vector<engine::Node*> mTabs;
    int mSkill = 0, mChosen = 0;
};

}  // namespace VurHotfixRunTime
