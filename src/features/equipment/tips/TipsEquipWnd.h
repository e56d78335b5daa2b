#pragma once
#include "features/equipment/tips/Tips_EquipWnd.h"

namespace VurHotfixRunTime {

// The same tip for who tells its buttons and the compared piece one after the other.
class TipsEquipWnd : public Tips_EquipWnd {
public:
    const char* BundleName() const override { return "Tips_EquipWnd"; }
    void SetBtn(TipsAction putOn, TipsAction putOut, TipsAction forging, TipsAction sell);
    void SetEquipCompared(EquipCompared compared) override;  // only the piece counts, or none

protected:
    void AfterShow() override;

private:
    EquipCompared mCompared;
};

// A piece alone, without buttons.
class TipsEquipComparedWnd final : public TipsEquipWnd {};

}  // namespace VurHotfixRunTime
