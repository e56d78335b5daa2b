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
//   mPanel.Show(id, skill.get());
class SkillPanel : public IconOwner {
public:
    void Use(engine::Node* panel, std::function<void()> train);
    // Without a record nobody has learnt it yet. At the level to which it is taught here, the panel says so and has no
    // button; left out, the button stays and whoever handles it tells why nothing comes of it.
    static constexpr int kToTheEnd = std::numeric_limits<int>::max();
    void Show(int skillID, const Msg::SkillData* skill, int taughtTo = kToTheEnd);

private:
    void Say(const char* name, const std::string& words);

    engine::Ref<engine::Node> mPanel;
    CostLine mCost;
};

}  // namespace VurHotfixRunTime
