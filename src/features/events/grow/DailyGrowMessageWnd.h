#pragma once
#include "ui/framework/WindowBase.h"

struct DailyGrowBase;

namespace VurHotfixRunTime {

// Explains one of the ways to become stronger.
class DailyGrowMessageWnd final : public WindowBase {
public:
    DailyGrowMessageWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const ::DailyGrowBase* row) { mContentBase = row; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    const ::DailyGrowBase* mContentBase = nullptr;
};

}  // namespace VurHotfixRunTime
