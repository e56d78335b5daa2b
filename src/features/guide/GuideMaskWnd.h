#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Stops all touches while the next step of a guide is made ready.
class GuideMaskWnd final : public WindowBase {
public:
    GuideMaskWnd() { SetWindowType(EWindowType::Guide); }
    bool IsLoadAsync() const override { return false; }
};

}  // namespace VurHotfixRunTime
