#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Lines over a fight or a run, each at a spot of its own, for as long as whoever shows one keeps what he was given:
//
//   mTip = FightTipsWnd::ShowAt(FightTipsWnd::EPos::CTTips, text);
//
// Another text at the same spot takes its place; letting go of the first one changes nothing then.
class FightTipsWnd final : public WindowBase {
public:
    enum class EPos { CTTips, CBTips, SkillTip_Left, SkillTip_Right, FightTips, MovingTips, AutoTips, Max };
    using Held = std::shared_ptr<const std::string>;

    FightTipsWnd() { SetWindowType(EWindowType::Main); }  // it stands while others come and go
    const char* BundleName() const override { return "FightTipsWnd"; }
    bool IsLoadAsync() const override { return false; }

    [[nodiscard]] static Held ShowAt(EPos pos, std::string text = {});  // AutoTips is a sign without words

protected:
    void AfterInit() override;
    void AfterShow() override { Refresh(); }
    void Update(float deltaTime) override;

private:
    void Refresh();
    std::array<engine::Node*, static_cast<size_t>(EPos::Max)> mSpots{};
    std::array<std::weak_ptr<const std::string>, static_cast<size_t>(EPos::Max)> mTexts;
};

}  // namespace VurHotfixRunTime
