#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Lists the features that are unlocked next, what they are and what they require.
class FunctionMessageWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void ShowNotice(int functionId);

    Rows mFunctions;
};

}  // namespace VurHotfixRunTime
