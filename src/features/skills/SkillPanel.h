#pragma once
#include "ui/items/CostLine.h"

namespace Msg {
struct SkillData;
}

namespace VurHotfixRunTime {

// Shows what a skill does now and after the next training, whom it strikes, and what the training costs. The panel is
// made from the shared template SkillPanel.
//
//   mPanel.Use(Find("Skilldetailed"), [this] { Train(); });                  // in AfterInit
//   mPanel.Show(id, skill.get());
class SkillPanel : public IconOwner {
public:
    void Use(engine::Node* panel, std::function<void()> train);
    // Without a record the skill counts as not learnt. At the level taughtTo the panel says that this is the limit, and
    // has no button; without taughtTo the button stays, and its handler tells why nothing happens.
    static constexpr int kToTheEnd = std::numeric_limits<int>::max();
    void Show(int skillID, const Msg::SkillData* skill, int taughtTo = kToTheEnd);

private:
    void ShowOrHideText(const char* name, const std::string& words);

    engine::Ref<engine::Node> mPanel;
    CostLine mCost;
};

}  // namespace VurHotfixRunTime
