#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct DispatchTaskInfo;
}

namespace VurHotfixRunTime {

// Shows the reports that followers send from an errand, a line each.
class DispatchMessageWnd final : public WindowBase {
public:
    using Report = std::vector<std::shared_ptr<Msg::DispatchTaskInfo>>;
    DispatchMessageWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const Report& report) { mReport = report; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    Report mReport;
    Rows mLines;
};

}  // namespace VurHotfixRunTime
