#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows a button for each event that is open.
class EventListWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
};

}  // namespace VurHotfixRunTime
