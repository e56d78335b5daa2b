#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// What stands around a dungeon run, in and out of fights.
class FightMainBaseWnd final : public WindowBase {
public:
    FightMainBaseWnd() { SetWindowType(EWindowType::Main); }
    const char* BundleName() const override { return "FightMainBaseWnd"; }
};

}  // namespace VurHotfixRunTime
