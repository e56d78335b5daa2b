#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Says that a round is being played: nothing can be chosen now.
class FightActionTipsWnd final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }
};

}  // namespace VurHotfixRunTime
