#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows the chosen item while it waits for its target.
class UseTipsWnd final : public WindowBase {
public:
    void InitData(const std::string& icon, const std::string& text);
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    std::string IconName, TextContener;
};

}  // namespace VurHotfixRunTime
