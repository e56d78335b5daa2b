#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/widgets/Selection.h"
#include "ui/widgets/UIGridTool.h"

struct FunctionBase;

namespace VurHotfixRunTime {

// Which features open next, what they are and what they take.
class FunctionMessageWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "FunctionMessageWnd"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void ShowNotice(const FunctionBase& row);

    UIGridTool mFunctions;
    Selection mSelection{"SelectBg"};
};

}  // namespace VurHotfixRunTime
