#pragma once
#include "ui/items/CostLine.h"

namespace Msg {
struct SkillData;
}

namespace VurHotfixRunTime {

// What a skill does now and after the next training, whom it strikes, and what the training costs. Its node is made
// from the shared template SkillPanel.
//
//   mPanel.Use(Find("Skilldetailed"), [this] { Train(); });                  // in AfterInit
//   mPanel.Show(id, skill.get(), limit);
class SkillPanel : public IconOwner {
public:
    void Use(engine::Node* panel, std::function<void()> train);
    // Skills at the limit cannot be trained. Without a record nobody has learnt it yet.
    void Show(int skillID, const Msg::SkillData* skill, int levelLimit);

private:
    void Say(const char* name, const std::string& words);

    engine::Ref<engine::Node> mPanel;
    CostLine mCost;
};

}  // namespace VurHotfixRunTime
