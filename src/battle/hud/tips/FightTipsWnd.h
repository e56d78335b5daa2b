#pragma once
#include "battle/hud/tips/FightTips.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows the texts of FightTips.
class FightTipsWnd final : public WindowBase {
public:
    FightTipsWnd() { SetWindowType(EWindowType::Main); }  // stays open while other windows come and go
    const char* BundleName() const override { return "FightTipsWnd"; }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override { Refresh(); }
    void Update(float deltaTime) override;

private:
    friend struct FightTips;
    static constexpr auto kSpots = static_cast<size_t>(FightTips::EPos::Max);
    void Refresh();
    std::array<engine::Node*, kSpots> mSpots{};
    std::array<std::weak_ptr<const std::string>, kSpots> mTexts;
};

}  // namespace VurHotfixRunTime
