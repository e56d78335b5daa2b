#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Lines over a fight, each at a spot of its own: FightTipsWnd::ShowAt(FightTipsWnd::EPos::CTTips, text).
class FightTipsWnd final : public WindowBase {
public:
    enum class EPos { CTTips, CBTips, SkillTip_Left, SkillTip_Right, FightTips, MovingTips, AutoTips, Max };
    const char* BundleName() const override { return "FightTipsWnd"; }
    bool IsLoadAsync() const override { return false; }

    static void ShowAt(EPos pos, const std::string& text);
    static void HideAt(EPos pos);

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    std::array<engine::Node*, static_cast<size_t>(EPos::Max)> mSpots{};
    std::array<std::optional<std::string>, static_cast<size_t>(EPos::Max)> mTexts;
};

}  // namespace VurHotfixRunTime
