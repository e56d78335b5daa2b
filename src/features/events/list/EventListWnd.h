#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The events that are open, a button each.
class EventListWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
};

}  // namespace VurHotfixRunTime
